// Answers requests that no feature answers: with a reply that reports success, but changes nothing, or with a
// refusal if the reply would have to contain something new.
#include "engine/base/log.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"

namespace {

// The ids in a request, which its reply repeats.
struct Named {
    std::uint32_t cardId = 0, equipId = 0, skillId = 0;
};

Named namedBy(const Message& message) {
    Named named;
    visitRequests([&]<class R>(e_command command) {
        if (command != message.command)
            return;
        const R request = message.as<R>();
        if constexpr (requires { request.cardId; })
            named.cardId = request.cardId;
        if constexpr (requires { request.equipId; })
            named.equipId = static_cast<std::uint32_t>(request.equipId);
        if constexpr (requires { request.skillId; })
            named.skillId = request.skillId;
    });
    return named;
}

// The command of the reply: mostly the request's number plus one.
e_command replyTo(e_command request) {
    switch (request) {
        case e_command::startPvpBattle:
        case e_command::startRevenge:
        case e_command::startFriendBattle:
        case e_command::startStrangerBattle:
            return e_command::pvpBattleProgress;
        case e_command::uploadReceipt:
            return e_command::appleReceiptInfoReceived;
        default:
            return static_cast<e_command>(static_cast<int>(request) + 1);
    }
}

template <class R>
R plainReply(const Player& player, const Message& message) {
    R reply;
    fillIn(reply, player);
    const Named named = namedBy(message);
    if constexpr (requires { reply.request; })
        reply.request = message.as<decltype(reply.request)>();
    if constexpr (requires { reply.success; })
        reply.success = true;
    if constexpr (requires { reply.power; })
        reply.power = static_cast<std::uint32_t>(player.info.power);
    if constexpr (requires { reply.cardId; })
        reply.cardId = named.cardId;
    if constexpr (requires { reply.equipId; })
        reply.equipId = named.equipId;
    if constexpr (requires { reply.skillId; })
        reply.skillId = named.skillId;
    // Most replies report success with a result of 0, but AckEquipEvolve with 5 and AckLBSList with 1.
    if constexpr (std::is_same_v<R, AckEquipEvolve>)
        reply.result = 5;
    if constexpr (std::is_same_v<R, AckLBSList>)
        reply.result = 1;
    if constexpr (std::is_same_v<R, BattleProgress>)
        reply.result.winner_id = idOf(player);
    if constexpr (requires { reply.card.configId; })
        if (const auto card = player.cards.find(named.cardId); card != player.cards.end())
            reply.card = card->second;
    return reply;
}

// Whether the reply has a field for a card, equipment, item or friend, and the field is empty.
template <class R>
bool isMissingSomething(const R& reply) {
    if constexpr (requires { reply.card.configId; })
        return reply.card.configId == 0;
    else if constexpr (requires { reply.hero1.configId; })
        return reply.hero1.configId == 0;
    else if constexpr (requires { reply.newEquip.configId; })
        return reply.newEquip.configId == 0;
    else if constexpr (requires { reply.item.itemId; })
        return reply.item.itemId == 0;
    else if constexpr (requires { reply.friend_.playerId; })
        return reply.friend_.playerId == 0;
    else
        return false;
}

}  // namespace

void answerPlainly(Session& session, const Message& request) {
    const e_command wanted = replyTo(request.command);
    bool answered = false;
    visitReplies([&]<class R>(e_command command) {
        if (command != wanted)
            return;
        if (const R reply = plainReply<R>(*session.player, request); isMissingSomething(reply))
            session.refuse(refused);
        else
            session.send(command, reply);
        answered = true;
    });
    if (!answered)
        engine::logInfo("request %d gets no reply: no feature answers it", request.command);
}
