// Friends, friend requests, and gifts of power. Made-up players accept requests at once, and half of them
// give power each day.
#include "localserver/Answers.h"
#include "localserver/Stages.h"
#include "localserver/Trade.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/PlayerLevelConfig.h"

namespace {

// A limit that depends on the level, so a list counts as full from the limit upwards: with a limit
// of 20, a player with 20 or 21 friends is full. Nothing here shortens a list that is too long, it
// only stops growing.
bool isFull(const Player& player) {
    const int most = PlayerLevelConfig::GetInstance()->GetLevelFriendMaxCount(player.info.level);
    return std::ssize(player.friends) >= most;
}

// Resets the day's counts, and lets made-up friends give power. Gifts of power that haven't been taken stay.
void beginDay(World& world, Player& player) {
    // The counters are set to the full daily numbers and counted down by `givePower` and
    // `acceptPower`; a count of 0 means no more today.
    const S_FriendConfigs& rules = GlobalConfig::GetInstance()->GetFriendConfigs();
    player.powerGifts = {.giveCount = static_cast<std::uint32_t>(rules.maxGivePowerTimes),
                         .receiveCount = static_cast<std::uint32_t>(rules.maxReceivePowerTimes)};
    for (auto& [id, ties] : player.friends) {
        const Player* const other = world.find(id);
        // An empty account marks a made-up player. The even ids give: 10 does, 11 doesn't. A
        // friend who isn't found in the world gives nothing, but a gift of his that already waits
        // is kept.
        const bool givesDaily = other && other->account.empty() && id % 2 == 0;
        // Writes the whole record anew, which clears `powerGiven` and `powerAccepted`, so that
        // both can happen again today. The old `powerWaiting` is read before it is overwritten.
        ties = {.powerWaiting = givesDaily || ties.powerWaiting};
    }
}

// Ids that the world doesn't know are skipped, so the list can be shorter than `player.friends`,
// while `isFull` still counts them.
FriendsList friendsOf(World& world, const Player& player) {
    FriendsList list{.counters = player.powerGifts};
    for (const auto& [id, ties] : player.friends)
        if (const Player* other = world.find(id))
            list.friends.push_back(describe(*other, ties));
    return list;
}

FriendsList requestsTo(World& world, const Player& player) {
    FriendsList list;
    for (const std::uint32_t id : player.friendRequests)
        if (const Player* other = world.find(id))
            list.friends.push_back(describe(*other));
    return list;
}

// Sends a player his list of friends after a change: he may have the page open.
void sendFriends(World& world, const Player& player) {
    world.sendTo(idOf(player), message(e_command::friendsList, friendsOf(world, player)));
}

void sendRequests(World& world, const Player& player) {
    world.sendTo(idOf(player), message(e_command::friendRequests, requestsTo(world, player)));
}

// Keeps friendship mutual: each change is made on both sides. It can be repeated for players who
// are friends already, since `[]` adds only a missing entry and leaves the ties of an existing one
// as they are. `offerHelp` lets each help the other in battle before a new list of helpers is
// sent.
void befriend(Player& one, Player& other) {
    one.friendRequests.erase(idOf(other));
    other.friendRequests.erase(idOf(one));
    one.friends[idOf(other)];
    other.friends[idOf(one)];
    offerHelp(one, other);
    offerHelp(other, one);
}

// --- requests

void addFriend(World& world, Session& session, const Message& request) {
    const std::uint32_t id = request.as<AddFriend>().playerId;
    Player& me = *session.player;
    Player* const other = world.find(id);
    if (!other)
        return session.refuse(noSuchPlayer);
    if (other == &me)
        return session.refuse(notOneself);
    if (me.friends.contains(id))
        return session.refuse(friendFailed);
    if (isFull(me))
        return session.refuse(ownFriendsAreFull);
    if (isFull(*other))
        return session.refuse(theirFriendsAreFull);
    // A made-up player has nobody to answer a request, so the friendship begins here. The player
    // gets the same notice as for a real request, and then his new list.
    if (other->account.empty()) {
        befriend(me, *other);
        session.refuse(friendRequestSent);
        return sendFriends(world, me);
    }
    if (other->friendRequests.contains(idOf(me)))
        return session.refuse(friendRequestAlreadySent);
    // A request that the other player has already sent to this one doesn't count as acceptance:
    // both requests then stay until one of the two accepts.
    other->friendRequests.insert(idOf(me));
    session.refuse(friendRequestSent);
    sendRequests(world, *other);
}

// The order of the checks matters. Friendship comes before the missing request, because `befriend`
// erases the requests on both sides: a late acceptance then still gets `added`. The limits come
// last, the player's own first.
std::uint32_t judge(const Player& me, const Player* other, std::uint32_t id) {
    using enum AgreeAddFriendResult::Verdict;
    constexpr std::uint32_t kNotAskedAnyMore = 4;
    if (!other)
        return AgreeAddFriendResult::noSuchPlayer;
    if (me.friends.contains(id))  // `other` has accepted this player's request meanwhile
        return added;
    if (!me.friendRequests.contains(id))
        return kNotAskedAnyMore;
    return isFull(me) ? ownListIsFull : isFull(*other) ? theirListIsFull : added;
}

void acceptFriend(World& world, Session& session, const Message& request) {
    Player& me = *session.player;
    AgreeAddFriendResult reply{.playerId = request.as<AgreeAddFriend>().playerId};
    Player* const other = world.find(reply.playerId);
    reply.result = judge(me, other, reply.playerId);
    if (reply.result == reply.added) {
        // Must be read before `befriend`, which erases this request. If it was there, the other
        // player's list of requests has changed too and is sent again.
        const bool haveBothAsked = other->friendRequests.contains(idOf(me));
        // `other` can't be null here, since `judge` returns `added` only for a player who was
        // found.
        befriend(me, *other);
        reply.friend_ = describe(*other);
        sendFriends(world, *other);
        if (haveBothAsked)
            sendRequests(world, *other);
    }
    session.send(e_command::agreeAddFriendResult, reply);
}

void deleteFriend(World& world, Session& session, const Message& request) {
    Player& me = *session.player;
    DelFriend reply = request.as<DelFriend>();
    // An id of 0 in the reply tells that nobody was deleted. Otherwise the id goes back unchanged,
    // even if the world no longer knows that player.
    if (me.friends.erase(reply.playerId) == 0)
        reply.playerId = 0;
    else if (Player* const other = world.find(reply.playerId)) {
        // Removes the other side as well, so that friendship stays mutual.
        other->friends.erase(idOf(me));
        sendFriends(world, *other);
    }
    session.send(e_command::friendDeleted, reply);
}

// --- power

void givePower(World& world, Session& session, const Message& request) {
    const std::uint32_t id = request.as<GivePowerToFriend>().playerId;
    Player& me = *session.player;
    Player* const other = world.find(id);
    const auto ties = me.friends.find(id);
    // Stands for a refusal until all conditions hold; a refusal changes nothing but still reports
    // the current counters.
    GivePowerToFriendResult reply{.result = 1};
    // One gift to each friend a day. The check against `end()` must come before `ties->second` is
    // read, and the count must be above 0, since an unsigned 0 would wrap around when lowered.
    if (other && ties != me.friends.end() && !ties->second.powerGiven && me.powerGifts.giveCount > 0) {
        const S_FriendConfigs& rules = GlobalConfig::GetInstance()->GetFriendConfigs();
        earn(me.info.friendPoints, rules.givePowerAwardFriendPoint);
        earn(me.info.gems, rules.givePowerAwardToken);
        ties->second.powerGiven = true;
        reply.result = 0;
        reply.friend_ = describe(*other, ties->second);
        // `value3` gets the count that is left after this gift: from 5, both become 4.
        // `acceptPower` uses the same field for its own count.
        me.powerGifts.value3 = --me.powerGifts.giveCount;
        // Only a flag, not a number: a second gift on top of one that still waits doesn't add up.
        other->friends[idOf(me)].powerWaiting = true;
        world.sendTo(id,
                     message(e_command::notifyFriendGivePower, NotifyFriendGivePower{.playerId = idOf(me)}));
    }
    fillIn(reply, me);
    reply.counters = me.powerGifts;
    session.send(e_command::givePowerToFriendResult, reply);
}

void acceptPower(World& world, Session& session, const Message& request) {
    const std::uint32_t id = request.as<ReceivePowerFromFriend>().playerId;
    Player& me = *session.player;
    const int most = InitialPlayerConfig::GetInstance()->GetPower();
    const Player* const other = world.find(id);
    const auto ties = me.friends.find(id);
    ReceivePowerFromFriendResult reply{.result = 1};
    // A player whose power is at `most` or above is refused, and the gift goes on waiting.
    // `powerAccepted` allows one gift from each friend a day; one that arrives after that waits
    // until `beginDay` clears the flag.
    if (other && ties != me.friends.end() && ties->second.powerWaiting && !ties->second.powerAccepted &&
        me.powerGifts.receiveCount > 0 && me.info.power < most) {
        gainPower(me, GlobalConfig::GetInstance()->GetFriendConfigs().givePowerCount);
        // Leaves out `powerWaiting`, which uses up the gift, and carries `powerGiven` over, so
        // that accepting doesn't allow another gift to the same friend today.
        ties->second = {.powerAccepted = true, .powerGiven = ties->second.powerGiven};
        reply.result = 0;
        reply.friend_ = describe(*other, ties->second);
        me.powerGifts.value3 = --me.powerGifts.receiveCount;
    }
    reply.value2 = static_cast<std::uint32_t>(me.info.power);
    reply.counters = me.powerGifts;
    session.send(e_command::receivePowerFromFriendResult, reply);
}

}  // namespace

void friendsAnswers(Answers& on) {
    on.eachDay(beginDay);
    on(e_command::getFriends, [](World& world, Session& session, const Message&) {
        session.send(e_command::friendsList, friendsOf(world, *session.player));
    });
    on(e_command::getFriendRequests, [](World& world, Session& session, const Message&) {
        session.send(e_command::friendRequests, requestsTo(world, *session.player));
    });
    on(e_command::addFriend, addFriend);
    on(e_command::acceptFriend, acceptFriend);
    // Only the refusing player gets an answer; the one who asked isn't told. Without the entry he
    // can ask again.
    on(e_command::refuseFriend, [](World&, Session& session, const Message& request) {
        const auto refused = request.as<DenyAddFriend>();
        session.player->friendRequests.erase(refused.playerId);
        session.send(e_command::friendRefused, refused);
    });
    on(e_command::deleteFriend, deleteFriend);
    on(e_command::getPowerCounters, [](World&, Session& session, const Message&) {
        session.send(e_command::powerCounters, session.player->powerGifts);
    });
    on(e_command::givePower, givePower);
    on(e_command::acceptPower, acceptPower);
}
