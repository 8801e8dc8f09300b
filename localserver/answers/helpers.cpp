// Helpers in the battles of stages: friends and strangers ("travellers"), and the friend points for their
// help.
#include <algorithm>
#include <cstdlib>
#include <functional>
#include <map>

#include "Classes/net/records/PveMessages.h"
#include "localserver/Answers.h"
#include "localserver/Stages.h"
#include "localserver/Trade.h"
#include "share/include/GlobalConfig.h"

namespace {

// The client's page shows at most 48 helpers: friends and five travellers. The other travellers are for later
// battles, since the client removes each helper from its list after his battle.
constexpr std::size_t kTravellers = 8;
constexpr std::size_t kFriends = 43;

struct Helped {  // the friend points for help in the player's latest battle
    int points = 0;
    std::uint32_t battle = 0;  // `LastWave::begun` when the points were given
    static constexpr const char* kName = "helped";
    static bool fields(auto& io, auto& record) { return io(record.points, record.battle); }
};

// The list of helpers that was last sent to a player. The client keeps it for several battles, so each helper
// gives what the list says, even if he has chosen another leader since.
struct Offered {
    std::map<std::uint32_t, Help> help;  // by the id of the helper's leader
    static constexpr const char* kName = "helpers";
    static bool fields(auto& io, auto& record) { return io(record.help); }
};

int pointsFor(bool isFriend) {
    const S_FriendPushConfig& rules = GlobalConfig::GetInstance()->GetFriendPushConfig();
    return rules.friendPointAwardWithRandomFriend * (isFriend ? rules.friendPointMultiplyWithFriend : 1);
}

Help helpOf(const FriendDetail& helper, bool isFriend) {
    return {.bonusKind = helper.bonusKind, .bonusValue = helper.bonusValue, .points = pointsFor(isFriend)};
}

// Sends the list of helpers: friends, and made-up players of about the player's level.
void offerHelpers(World& world, Session& session, const Message&) {
    Player& me = *session.player;
    PushBattleFriend reply;
    std::vector<const Player*> travellers;
    for (const auto& [id, player] : world.players) {
        const auto ties = me.friends.find(id);
        if (ties != me.friends.end())
            reply.friends.push_back(describe(player, ties->second));
        else if (player.account.empty())
            travellers.push_back(&player);
    }
    if (reply.friends.size() > kFriends) {  // keeps the friends with the highest bonus
        std::ranges::stable_sort(reply.friends, std::greater(), &FriendDetail::bonusValue);
        reply.friends.resize(kFriends);
    }
    std::ranges::stable_sort(
        travellers, {}, [&me](const Player* other) { return std::abs(other->info.level - me.info.level); });
    travellers.resize(std::min(travellers.size(), kTravellers));
    Offered& offered = me.own.of<Offered>() = {};
    for (const Player* const other : travellers)
        reply.randomPlayers.push_back(describe(*other));
    for (const FriendDetail& one : reply.randomPlayers)
        offered.help[one.leaderCard.id] = helpOf(one, false);
    for (const FriendDetail& one : reply.friends)
        offered.help[one.leaderCard.id] = helpOf(one, true);
    session.send(e_command::pushBattleFriend, reply);
}

// Gives the friend points with a battle's first wave, and writes them into the record of each wave.
void thankForHelp(World&, Session& session, const Message& request) {
    const auto battle = request.as<StartBattle>();
    Player& me = *session.player;
    auto& [points, thankedIn] = me.own.of<Helped>();
    for (Message& reply : session.replies) {
        if (reply.command != e_command::battleProgress)
            continue;
        auto record = reply.as<BattleProgress>();
        if (record.error_code != 0)
            continue;
        if (const std::uint32_t begun = me.own.of<LastWave>().begun; thankedIn != begun) {
            thankedIn = begun;
            const S_BattleConfig* const stage =
                BattleConfig::GetInstance()->FindBattle(static_cast<int>(battle.battleId));
            points = stage ? helpIn(*stage, me, battle.helperCardId).points : 0;
            earn(me.info.friendPoints, points);
        }
        record.attr_add.add_point = static_cast<std::int16_t>(points);
        record.result.attr_update.friendPoints = me.info.friendPoints;
        reply = message(e_command::battleProgress, record);
    }
}

}  // namespace

Help helpIn(const S_BattleConfig& battle, Player& me, std::uint32_t cardId) {
    const auto& offered = me.own.of<Offered>().help;
    const auto help = offered.find(cardId);
    return isTowerFloor(battle) || cardId == 0 || help == offered.end() ? Help() : help->second;
}

void offerHelp(Player& me, const Player& helper) {
    const FriendDetail told = describe(helper);
    me.own.of<Offered>().help[told.leaderCard.id] = helpOf(told, true);
}

void helpersAnswers(Answers& on) {
    on(e_command::getHelpers, offerHelpers);
    on.after(e_command::startBattle, thankForHelp);
}
