// The player's friends, and the power that friends give each other.
#include "Classes/core/Friends.h"

#include <algorithm>
#include <array>

#include "Classes/core/CountDown.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/state/FriendState.h"
#include "engine/base/text_format.h"
#include "engine/settings.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlayerLevelConfig.h"

using engine::formatText;

namespace {

// A number that the device stores for each friend. The friend's name, a text, has the key `kNameKey`.
struct Remembered {
    // Only the beginning of the key. The player's id is appended, so the leader's level for player
    // 42 is stored under "leader_level_42".
    const char* key;
    // Refers to a field of the friend himself, so the same entry serves for reading the field and
    // for filling it.
    std::uint32_t& value;
};
// The one table behind both `rememberFriends` and `rememberedFriend`, so that the two can't
// disagree about keys. A number added here is stored and read back without further changes. The
// entries point into `one`, which must outlive the returned array and can't be const.
auto rememberedNumbers(FriendDetail& one) {
    CardData& leader = one.leaderCard;
    return std::to_array<Remembered>({{"friend_friend_exp_", one.exp},
                                      {"friend_last_login_time_", one.lastLoginTime},
                                      {"friend_add_type_", one.bonusKind},
                                      {"friend_add_value_", one.bonusValue},
                                      {"friend_give_me_power_", one.powerWaiting},
                                      {"leader_id_", leader.id},
                                      {"leader_config_id_", leader.configId},
                                      {"leader_life_", leader.life},
                                      {"leader_exp_", leader.exp},
                                      {"leader_quality_", leader.quality},
                                      {"leader_star_", leader.star},
                                      {"leader_level_", leader.level}});
}
constexpr const char* kNameKey = "friend_friend_name_";

// Serves both kinds of reply, as they share the names of the fields used here. The localized text
// must take the friend's name first and the number left second.
std::string friendText(const char* text, const auto& reply) {
    return reply.result != 0
               ? ""
               : formatText(LocalizedText(text), reply.friend_.name, reply.counters.leftOfThisKind());
}

void putFriend(const FriendDetail& one) {
    // A friend whose data is now known must leave the list of bare ids, or `friendCountText`,
    // which adds the sizes of both lists, would count him twice.
    std::erase(g_friendList.idList, one.playerId);
    if (FriendDetail* const known = findFriend(one.playerId))
        *known = one;
    else
        g_friendList.friends.push_back(one);
}

// Adds a new friend to the list of helpers. An empty list stays empty until the server sends the helpers.
void addToHelpers(const FriendDetail& one) {
    HelperState& helpers = helperState();
    if (helpers.isEmpty() || isFriend(one.playerId))
        return;
    // He may already be among the helpers as a stranger. Removing that entry first avoids a
    // duplicate and brings in the newer data.
    helpers.remove(one.playerId);
    helpers.m_friendList.push_back(one);
}

// Removes former friends from the helpers.
void removeFormerFriends() {
    std::erase_if(helperState().m_friendList,
                  [](const FriendDetail& one) { return !isFriend(one.playerId); });
}

}  // namespace

void rememberFriends(const std::vector<FriendDetail>& friends) {
    std::vector<std::string> keys, values;
    // Copies each friend, because `rememberedNumbers` needs one that it may refer to for writing.
    for (FriendDetail one : friends) {
        const std::string id = std::to_string(one.playerId);
        keys.push_back(kNameKey + id);
        values.push_back(one.name);
        // `keys` and `values` must stay in step, since an entry is matched to its value by
        // position. All friends then go to the Java side in a single call.
        for (const auto& [key, value] : rememberedNumbers(one)) {
            keys.push_back(key + id);
            values.push_back(std::to_string(value));
        }
    }
    JNIProxy::saveDatasToSqlite(keys, values);
}

void takeFriends(const FriendsList& list) {
    // Has to run while the old list is still in place: `addToHelpers` passes over everyone who is
    // already a friend, so after the replacement nobody would count as new.
    std::ranges::for_each(list.friends, addToHelpers);
    // Takes over the ids and counters but leaves `friends` empty, and the loop below fills it.
    g_friendList = {.idList = list.idList, .counters = list.counters};
    for (const FriendDetail& one : list.friends)
        if (!findFriend(one.playerId))
            putFriend(one);
    // Comes last, because `isFriend` must judge the helpers by the new list.
    removeFormerFriends();
}

void takeFriend(const FriendDetail& newOne) {
    rememberFriends({newOne});
    // Before `putFriend`, which makes him a friend and would thereby keep him out of the helpers.
    addToHelpers(newOne);
    putFriend(newOne);
}

void forgetFriend(std::uint32_t playerId) {
    std::erase_if(g_friendList.friends,
                  [playerId](const FriendDetail& one) { return one.playerId == playerId; });
    // He may be known by his id alone, so both lists are cleared of him before the helpers are
    // checked against them.
    std::erase(g_friendList.idList, playerId);
    removeFormerFriends();
}

bool isFriend(std::uint32_t playerId) {
    return findFriend(playerId) ||
           std::ranges::find(g_friendList.idList, playerId) != g_friendList.idList.end();
}

std::string friendCountText() {
    return formatText("%d/%d", g_friendList.friends.size() + g_friendList.idList.size(),
                      PlayerLevelConfig::GetInstance()->GetLevelFriendMaxCount(g_my_player_info.level));
}

FriendDetail rememberedFriend(std::uint32_t playerId) {
    const std::string id = std::to_string(playerId);
    FriendDetail one{.playerId = playerId, .name = engine::settings().getText(kNameKey + id)};
    // `value` refers to a field of `one`, so the assignment fills in the friend that is returned.
    for (const auto& [key, value] : rememberedNumbers(one))
        value = static_cast<std::uint32_t>(engine::settings().getInteger(key + id));
    return one;
}

// --- power

void takeGivenPower(const GivePowerToFriendResult& reply) {
    // A refused gift changes nothing, neither the counters nor the player's own data.
    if (reply.result != 0)
        return;
    g_giveAndRecivePowerInfo = reply.counters;
    const PlayerBasicAttributesUpdate& now = reply.update;
    MyPlayerInfo& me = g_my_player_info;
    me.level = now.level;
    me.exp = now.exp;
    me.gold = now.gold;
    me.gems = now.gems;
    me.power = now.power;
    me.cardBagSize = now.cardBagSize;
    me.extra = now.extra;
    me.friendPoints = now.friendPoints;
    me.powerTimeBase = now.powerTimeBase;
    me.serverTime = now.serverTime;
    me.pvpScore = now.pvpScore;
    me.pvpRank = now.pvpRank;
    // The countdown keeps its own power and must be told. Since `currentPower` takes the larger of
    // the two numbers, a countdown left at 25 would hide a new power of 20.
    CountDown::GetInstance()->up_server_time(me.powerTimeBase, me.serverTime, me.power);
    // Replaces the stored friend, so that `whetherHasGivePower` answers from the reply's data.
    putFriend(reply.friend_);
}

void takeReceivedPower(const ReceivePowerFromFriendResult& reply) {
    if (reply.result != 0)
        return;
    g_giveAndRecivePowerInfo = reply.counters;
    g_my_player_info.power = static_cast<std::int32_t>(reply.newPower());
    CountDown::GetInstance()->up_server_time(0, 0, g_my_player_info.power);
    // Likewise lets `whetherHasAcceptPower` see the friend as he is after the gift.
    putFriend(reply.friend_);
}

std::string toastTextOf(const GivePowerToFriendResult& reply) {
    return friendText("givePowerTipInfo", reply);
}

std::string toastTextOf(const ReceivePowerFromFriendResult& reply) {
    return friendText("acceptPowerTipInfo", reply);
}

bool hasRoomForPower() {
    // Goes by the countdown's number, which includes the points regained since the last reply. At
    // the cap the answer is false.
    return roomForPower() > 0;
}
