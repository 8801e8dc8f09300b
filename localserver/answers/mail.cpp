// Letters: listing, reading and deleting them, and taking their gifts.
#include <algorithm>

#include "localserver/Answers.h"
#include "localserver/Mailbox.h"
#include "localserver/Trade.h"

namespace {

// Returns a pointer into the player's list, or null for an unknown id. Adding or removing letters
// can invalidate it, so it must not be kept across such a change.
MailStruct* findMail(Player& player, const std::string& id) {
    const auto mail = std::ranges::find(player.mails, id, &MailStruct::mailId);
    return mail == player.mails.end() ? nullptr : &*mail;
}

// Adds up the counts, not the cells: two cells of the same kind with counts 2 and 3 give 5.
std::size_t attached(const MailStruct& mail, GiftKind kind) {
    std::size_t count = 0;
    for (const MailAccessoryCell& gift : mail.annex.cells)
        count += gift.kind == kind ? gift.count : 0;
    return count;
}

// A bag matters only if the letter holds something for it. Without the tests for 0, a full card
// bag could block a letter that contains nothing but gold.
bool hasRoomFor(const Player& player, const MailStruct& mail) {
    const std::size_t cards = attached(mail, giftCards), equips = attached(mail, giftEquips);
    return (cards == 0 || hasRoomForCards(player, cards)) &&
           (equips == 0 || hasRoomForEquips(player, equips));
}

// Gives all gifts of a letter, or none if the bags are too full. Balances that don't change are sent as 0.
void takeAnnex(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    MailStruct* const mail = findMail(player, request.as<ReqMailAnnex>().mailId);
    // An unknown letter and one with nothing left to take get the same answer.
    if (!mail || !holdsGift(*mail))
        return session.send(e_command::ackMailAnnex, AckMailAnnex{.result = AckMailAnnex::refused});
    // Checked before the letter is marked or anything is given, so the player can make room and
    // try again.
    if (!hasRoomFor(player, *mail))
        return session.send(e_command::ackMailAnnex, AckMailAnnex{.result = AckMailAnnex::bagIsFull});
    AckMailAnnex reply;
    // Taking the gifts also counts as reading, so deleteReadMails, which passes over unread
    // letters, can then remove this one.
    mail->annexTaken = mail->isRead = true;
    fillIn(reply, player, world.give(player, mail->annex.cells));
    // These lines must come after fillIn, which would otherwise put the balances back.
    if (attached(*mail, giftGold) == 0)
        reply.gold = 0;
    if (attached(*mail, giftGems) == 0)
        reply.gems = 0;
    if (attached(*mail, giftHonor) == 0)
        reply.honor = 0;
    session.send(e_command::ackMailAnnex, reply);
}

// A letter whose gift is still waiting is kept, and the reply says why. An unknown id deletes
// nothing and is answered like a successful deletion.
void deleteMail(World&, Session& session, const Message& request) {
    std::vector<MailStruct>& mails = session.player->mails;
    AckDeleteMail reply{.mailId = request.as<ReqDeleteMail>().mailId};
    if (const MailStruct* const mail = findMail(*session.player, reply.mailId); mail && holdsGift(*mail))
        reply.result = reply.holdsGift;
    else
        std::erase_if(mails, [&reply](const MailStruct& one) { return one.mailId == reply.mailId; });
    session.send(e_command::ackDeleteMail, reply);
}

// Deletes read letters without an untaken gift. If all read letters hold untaken gifts, the reply says so.
void deleteReadMails(World&, Session& session, const Message&) {
    AckDeleteReadMail reply;
    bool isKept = false;
    // The predicate also gathers the reply: it notes whether a gift kept a letter back, and copies
    // the id of each letter before that letter is removed.
    std::erase_if(session.player->mails, [&](const MailStruct& mail) {
        if (!mail.isRead)
            return false;
        if (holdsGift(mail)) {
            isKept = true;
            return false;
        }
        reply.mailIds.push_back(mail.mailId);
        return true;
    });
    // One deleted letter is enough for the normal result. If two are deleted and one is kept for
    // its gift, the client just gets the two ids.
    if (isKept && reply.mailIds.empty())
        reply.result = reply.holdsGift;
    session.send(e_command::ackDeleteReadMail, reply);
}

}  // namespace

void mailAnswers(Answers& on) {
    on.eachDay([](World&, Player& player) { clearOut(player); });
    on(e_command::getMails, [](World&, Session& session, const Message&) {
        session.send(e_command::ackMailList, AckMailList{.mails = session.player->mails});
    });
    // Sends no reply, and ignores an unknown id.
    on(e_command::markMailRead, [](World&, Session& session, const Message& request) {
        if (MailStruct* mail = findMail(*session.player, request.as<ReqMailHasRead>().mailId))
            mail->isRead = true;
    });
    on(e_command::takeMailAnnex, takeAnnex);
    on(e_command::deleteMail, deleteMail);
    on(e_command::deleteReadMails, deleteReadMails);
}
