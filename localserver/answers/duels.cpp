// Friendly fights against friends and other players: a few a day, without any gain or loss.
#include <algorithm>

#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "localserver/Trade.h"

namespace {

// Both the number of fights left that `sendTeam` reports and the refusal in `fightFriendly` depend
// on this limit.
constexpr int kFightsADay = 10;

struct FriendlyFights {
    int fought = 0;
    static constexpr const char* kName = "friendly fights";
    static bool fields(auto& io, auto& record) { return io(record.fought); }
};

// Returns a reference, so that a fight can add to the stored count and the daily reset can clear
// it.
int& foughtToday(Player& player) {
    return player.own.of<FriendlyFights>().fought;
}

// Builds the answer for both friends and strangers, which differ only in the command of the reply.
// The lambda keeps its own copy of `reply`, because it runs long after this function has returned.
Answer sendTeam(e_command reply) {
    return [reply](World& world, Session& session, const Message& request) {
        const Player* const enemy = world.find(request.as<ReqFriendBattleInfo>().playerId);
        if (!enemy || enemy == session.player)
            return session.refuse(enemy ? notOneself : noSuchPlayer);
        // The fights left are kept at 0 or above before the cast, since a negative number would
        // turn into a huge unsigned one.
        session.send(reply,
                     ResFriendBattleInfo{.value1 = static_cast<std::uint32_t>(
                                             std::max(0, kFightsADay - foughtToday(*session.player))),
                                         .formation = {.playerId = idOf(*enemy),
                                                       .name = enemy->info.name,
                                                       .level = static_cast<std::uint32_t>(enemy->info.level),
                                                       .formation = defenceFormation(*enemy),
                                                       .cards = defenceCards(*enemy),
                                                       .power = defencePower(*enemy)}});
    };
}

// For a fight against a stranger, which begins in the chat, the client sends the team for stages.
void fightFriendly(World& world, Session& session, const Message& request) {
    const std::uint32_t type = request.command == e_command::startFriendBattle ? TEAM_PVP : TEAM_PVE;
    const auto wanted = request.as<StartPvpBattle>();
    Player& player = *session.player;
    int& fought = foughtToday(player);
    // Once the limit is reached, the client only gets the error code, and no battle is computed.
    if (fought >= kFightsADay)
        return session.send(e_command::pvpBattleProgress,
                            BattleProgress{.error_code = BattleProgress::tooOften});
    sendPoints(session);
    const BattleProgress record =
        playerBattle(player, fightersInFormation(player, wanted.formation, type), world.find(wanted.enemyId));
    // Adds 1 only if the battle took place, so a fight that ends in an error costs no attempt.
    // After nine fights a successful one makes ten, and the next request is refused. Friends and
    // strangers share this count.
    fought += record.error_code == 0;
    session.send(e_command::pvpBattleProgress, record);
}

}  // namespace

void duelsAnswers(Answers& on) {
    on.eachDay([](World&, Player& player) { foughtToday(player) = 0; });
    on(e_command::getFriendFormation, sendTeam(e_command::friendFormation));
    on(e_command::getStrangerFormation, sendTeam(e_command::strangerFormation));
    // Both start commands lead to the same function, which picks the type of team by the command
    // of the request.
    on(e_command::startFriendBattle, fightFriendly);
    on(e_command::startStrangerBattle, fightFriendly);
}
