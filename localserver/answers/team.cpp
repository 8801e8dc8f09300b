// Teams and what their members wear.
#include <set>

#include "localserver/Answers.h"
#include "share/include/EquipConfig.h"

namespace {

enum TeamVerdict : std::uint32_t { saved = 0, notOwned = 1, wornTogether = 13 };

TeamVerdict judge(const Player& player, const OneTeam& team) {
    std::set<std::uint32_t> worn;
    for (const CardEquips& member : team.members) {
        if (member.cardId != 0 && !player.cards.contains(member.cardId))
            return notOwned;
        std::set<int> groups;  // a hero wears one piece of each
        for (const std::uint32_t id : member.equips.equipIds) {
            if (id == 0)
                continue;
            const auto equip = player.equips.find(id);
            if (equip == player.equips.end())
                return notOwned;
            const int group =
                EquipConfig::GetInstance()->GetEquipMutexNum(static_cast<int>(equip->second.configId));
            if (!worn.insert(id).second || (group > 0 && !groups.insert(group).second))
                return wornTogether;
        }
    }
    return saved;
}

}  // namespace

void teamAnswers(Answers& on) {
    on(e_command::getBattleTeam, [](World&, Session& session, const Message&) {
        session.send(e_command::myBattleTeam, MyBattleTeam{.formation = session.player->battleTeam});
    });
    on(e_command::getTeams, [](World&, Session& session, const Message&) {
        MyTeams reply;
        for (const auto& [type, team] : session.player->teams)
            reply.teams.push_back(team);
        session.send(e_command::myTeams, reply);
    });
    on(e_command::setTeam, [](World&, Session& session, const Message& request) {
        Player& player = *session.player;
        const auto team = request.as<OneTeam>();
        const TeamVerdict verdict = judge(player, team);
        if (verdict == saved)
            player.teams[team.teamType] = team;
        session.send(e_command::setTeamResult,
                     SetTeamResult{.result = verdict, .team = player.teams[team.teamType]});
    });
}
