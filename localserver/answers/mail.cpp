// The mailbox and the things that mails bring.
#include <algorithm>

#include "localserver/Answers.h"

namespace {

MailStruct* findMail(Player& player, const std::string& id) {
    const auto mail = std::ranges::find(player.mails, id, &MailStruct::mailId);
    return mail == player.mails.end() ? nullptr : &*mail;
}

void takeAnnex(World& world, Session& session, const Message& request) {
    AckMailAnnex reply{.result = 1};
    MailStruct* mail = findMail(*session.player, request.as<ReqMailAnnex>().mailId);
    if (mail && !mail->annexTaken) {
        mail->annexTaken = mail->isRead = true;
        reply.result = 0;
        book(reply, *session.player, world.give(*session.player, mail->annex.cells));
    }
    session.send(e_command::ackMailAnnex, reply);
}

}  // namespace

void mailAnswers(Answers& on) {
    on(e_command::getMails, [](World&, Session& session, const Message&) {
        session.send(e_command::ackMailList, AckMailList{.mails = session.player->mails});
    });
    on(e_command::markMailRead, [](World&, Session& session, const Message& request) {
        if (MailStruct* mail = findMail(*session.player, request.as<ReqMailHasRead>().mailId))
            mail->isRead = true;
    });
    on(e_command::takeMailAnnex, takeAnnex);
    on(e_command::deleteMail, [](World&, Session& session, const Message& request) {
        const std::string id = request.as<ReqDeleteMail>().mailId;
        const auto deleted =
            std::erase_if(session.player->mails, [&id](const MailStruct& mail) { return mail.mailId == id; });
        session.send(e_command::ackDeleteMail, AckDeleteMail{.result = deleted ? 0 : 1, .mailId = id});
    });
    on(e_command::deleteReadMails, [](World&, Session& session, const Message&) {
        AckDeleteReadMail reply;
        std::erase_if(session.player->mails, [&reply](const MailStruct& mail) {
            const bool done = mail.isRead && (mail.annexTaken || mail.annex.cells.empty());
            if (done)
                reply.mailIds.push_back(mail.mailId);
            return done;
        });
        session.send(e_command::ackDeleteReadMail, reply);
    });
}
