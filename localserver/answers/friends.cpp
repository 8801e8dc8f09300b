// Friends, their requests, and the power that they give each other.
#include "localserver/Answers.h"
#include "localserver/Trade.h"

namespace {

void addFriend(World& world, Session& session, const Message& request) {
    const std::uint32_t id = request.as<AddFriend>().playerId;
    const auto me = static_cast<std::uint32_t>(session.player->info.playerId);
    Player* other = world.find(id);
    if (!other)
        return session.refuse(noSuchPlayer);
    if (id == me)
        return session.refuse(notOneself);
    session.refuse(other->friendRequests.insert(me).second ? friendRequestSent : friendRequestAlreadySent);
}

void acceptFriend(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    AgreeAddFriendResult reply{.result = 3, .playerId = request.as<AgreeAddFriend>().playerId};
    Player* other = world.find(reply.playerId);
    if (other && player.friendRequests.erase(reply.playerId)) {
        player.friends[reply.playerId];
        other->friends[static_cast<std::uint32_t>(player.info.playerId)];
        reply.result = 0;
        reply.friend_ = describe(*other);
    }
    session.send(e_command::agreeAddFriendResult, reply);
}

}  // namespace

void friendsAnswers(Answers& on) {
    on(e_command::getFriends, [](World& world, Session& session, const Message&) {
        FriendsList reply{.counters = session.player->powerGifts};
        for (const auto& [id, ties] : session.player->friends)
            if (const Player* other = world.find(id)) {
                reply.friends.push_back(describe(*other, ties));
                reply.idList.push_back(id);
            }
        session.send(e_command::friendsList, reply);
    });
    on(e_command::getFriendRequests, [](World& world, Session& session, const Message&) {
        FriendsList reply;
        for (const std::uint32_t id : session.player->friendRequests)
            if (const Player* other = world.find(id)) {
                reply.friends.push_back(describe(*other));
                reply.idList.push_back(id);
            }
        session.send(e_command::friendRequests, reply);
    });
    on(e_command::addFriend, addFriend);
    on(e_command::acceptFriend, acceptFriend);
    on(e_command::refuseFriend, [](World&, Session& session, const Message& request) {
        const auto refused = request.as<DenyAddFriend>();
        session.player->friendRequests.erase(refused.playerId);
        session.send(e_command::friendRefused, refused);
    });
    on(e_command::deleteFriend, [](World& world, Session& session, const Message& request) {
        const auto deleted = request.as<DelFriend>();
        session.player->friends.erase(deleted.playerId);
        if (Player* other = world.find(deleted.playerId))
            other->friends.erase(static_cast<std::uint32_t>(session.player->info.playerId));
        session.send(e_command::friendDeleted, deleted);
    });
    on(e_command::getPowerCounters, [](World&, Session& session, const Message&) {
        session.send(e_command::powerCounters, session.player->powerGifts);
    });
}
