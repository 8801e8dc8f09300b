// The player's mail box: the mails last received, the badge for new ones, and the mail being read.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/net/records/SocialRecords.h"
#include "share/include/SingleInstance.h"

class MailManager : public SingleInstance<MailManager> {
public:
    // --- requests; the screens take the replies
    void askForMailList();
    void askForMailAnnex();  // of the mail being read
    void askForDelMailById(const std::string& id);
    void askForDelReadMail();
    void askForMailHasRead(const std::string& id);

    // --- the list
    void addMail(std::vector<MailStruct> mails);
    void sortMailList();  // unread first, then newest
    const std::vector<MailStruct>& getMails() const { return m_mails; }
    void MarkMailHasReading(const std::string& id);
    void MarkAnnexHasReceive(const std::string& id);
    void removeMailById(const std::string& id);
    void removeAllReadedMail(const AckDeleteReadMail& reply);
    const std::string& getIsReadingMailId() const { return m_readingId; }
    void setIsReadingMailId(const std::string& id) { m_readingId = id; }

    // --- the badge
    void setHasNewMail();
    bool getHasNewMail() const { return m_hasNewMail; }
    void getNewMail();  // the server says that some has come
    void registerWithTarget(std::function<void()> badge) { m_badge = std::move(badge); }
    void unRegister() { m_badge = nullptr; }

    // Takes over what an annex gave and tells it in a toast.
    void updatePlayerData(const AckMailAnnex& reply);
    // The first thing attached.
    static std::string getAnnexName(const MailStruct& mail);

    void clearMailManager();

private:
    MailStruct* find(const std::string& id);
    std::vector<MailStruct> m_mails;
    std::string m_readingId;
    bool m_hasNewMail = false;
    std::function<void()> m_badge;
};
