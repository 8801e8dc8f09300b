// The player's mailbox: the letters last received, the badge for new ones, and the letter being read.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/net/records/SocialRecords.h"
#include "share/include/SingleInstance.h"

inline bool isRefused(const AckDeleteMail& reply) {
    return reply.result == reply.holdsGift || reply.result == reply.stays;
}
inline bool isRefused(const AckDeleteReadMail& reply) {
    return reply.result == reply.holdsGift;
}
// A reply that contains a gift is no refusal, whatever its `result` says.
inline bool isRefused(const AckMailAnnex& reply) {
    return reply.result != reply.taken && reply.gold == 0 && reply.gems == 0 && reply.honor == 0 &&
           reply.cards.empty() && reply.items.empty() && reply.equips.empty();
}

class MailManager : public SingleInstance<MailManager> {
public:
    // --- the list
    void addMail(std::vector<MailStruct> mails);
    void sortMailList();  // unread letters first, then by date, the newest first
    const std::vector<MailStruct>& getMails() const { return m_mails; }
    bool has(const std::string& id) const;
    void MarkMailHasReading(const std::string& id);  // also tells the server
    void MarkAnnexHasReceive(const std::string& id);
    void removeMailById(const std::string& id);
    void removeAllReadedMail(const AckDeleteReadMail& reply);
    const std::string& getIsReadingMailId() const { return m_readingId; }
    void setIsReadingMailId(const std::string& id) { m_readingId = id; }

    // --- the badge
    void setHasNewMail();
    bool getHasNewMail() const { return m_hasNewMail; }
    void getNewMail();  // called when the server reports new mail
    void registerWithTarget(std::function<void()> badge) { m_badge = std::move(badge); }
    void unRegister() { m_badge = nullptr; }
    // Sets the callback with which an open page updates itself when new letters have arrived.
    void whenMailComes(std::function<void()> ask) { m_askForMails = std::move(ask); }

    // Adds an attachment's contents to the player's possessions and names one of them in a toast.
    void updatePlayerData(const AckMailAnnex& reply);
    // The name of the first attachment.
    static std::string getAnnexName(const MailStruct& mail);

    void clearMailManager();

private:
    MailStruct* find(const std::string& id);
    std::vector<MailStruct> m_mails;
    std::string m_readingId;
    bool m_hasNewMail = false;
    bool m_isOutdated = false;  // new mail has come since the list was received
    std::function<void()> m_badge, m_askForMails;
};

// Part of the fixed interface, though the game doesn't call them: `sortMailList`, `getAnnexName`.
