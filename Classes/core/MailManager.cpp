// The player's mail box.
#include "Classes/core/MailManager.h"

#include <algorithm>

#include "Classes/core/Rewards.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/net/Send.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Sender and title of the system's mails, by type; an empty sender keeps the one that came.
struct SystemMail {
    const char *sender, *title;
};
constexpr SystemMail kSystemMails[] = {{"mail_sender", "mail_gm_title"},
                                       {"", "mail_friend_give_title"},
                                       {"", "mail_referrer_title"},
                                       {"mail_sender", "mail_referral_bonuses_title"},
                                       {"mail_sender", "mail_referral_bonuses_title"},
                                       {"mail_sender", "mail_referral_recharge_title"},
                                       {"mail_sender", "mail_honor_bonuses_title"}};

std::string cardName(std::uint32_t configId) {
    return CardConfig::GetInstance()->GetName(static_cast<int>(configId));
}

}  // namespace

void MailManager::askForMailList() {
    send(e_command::getMails);
}
void MailManager::askForMailAnnex() {
    send(e_command::takeMailAnnex, ReqMailAnnex{.mailId = m_readingId});
}
void MailManager::askForDelMailById(const std::string& id) {
    send(e_command::deleteMail, ReqDeleteMail{.mailId = id});
}
void MailManager::askForDelReadMail() {
    send(e_command::deleteReadMails);
}
void MailManager::askForMailHasRead(const std::string& id) {
    send(e_command::markMailRead, ReqMailHasRead{.mailId = id});
}

MailStruct* MailManager::find(const std::string& id) {
    const auto mail = std::ranges::find(m_mails, id, &MailStruct::mailId);
    return mail == m_mails.end() ? nullptr : &*mail;
}

void MailManager::addMail(std::vector<MailStruct> mails) {
    m_mails = std::move(mails);
    for (MailStruct& mail : m_mails) {
        if (mail.senderId != 0 || mail.type >= std::size(kSystemMails))
            continue;
        const SystemMail& texts = kSystemMails[mail.type];
        mail.title = LocalizedText(texts.title);
        if (*texts.sender)
            mail.sender = LocalizedText(texts.sender);
    }
}

void MailManager::sortMailList() {
    std::ranges::stable_sort(m_mails, [](const MailStruct& a, const MailStruct& b) {
        return a.isRead != b.isRead ? b.isRead : a.date > b.date;
    });
}

void MailManager::MarkMailHasReading(const std::string& id) {
    if (MailStruct* mail = find(id)) {
        mail->isRead = true;
        askForMailHasRead(id);
    }
}

void MailManager::MarkAnnexHasReceive(const std::string& id) {
    if (MailStruct* mail = find(id))
        mail->annexTaken = true;
}

void MailManager::removeMailById(const std::string& id) {
    if (const MailStruct* mail = find(id))
        m_mails.erase(m_mails.begin() + (mail - m_mails.data()));
}

void MailManager::removeAllReadedMail(const AckDeleteReadMail& reply) {
    for (const std::string& id : reply.mailIds) {
        const auto mail =
            std::ranges::find_if(m_mails, [&id](const MailStruct& m) { return m.isRead && m.mailId == id; });
        if (mail != m_mails.end())
            m_mails.erase(mail);
    }
}

void MailManager::setHasNewMail() {
    m_hasNewMail = std::ranges::find(m_mails, false, &MailStruct::isRead) != m_mails.end();
}

void MailManager::getNewMail() {
    if (m_badge)
        m_badge();
    m_hasNewMail = true;
}

void MailManager::updatePlayerData(const AckMailAnnex& reply) {
    // Each kind that came replaces the message: the toast tells the last one.
    std::string message;
    const auto tell = [&message](const std::string& name, long long count) {
        message = formatText(LocalizedText("receive_annex"), name, count);
    };
    const auto takeBalance = [&tell](std::uint32_t total, std::int32_t& balance, const char* name) {
        if (total == 0)
            return;
        tell(LocalizedText(name), static_cast<long long>(total) - balance);
        balance = static_cast<std::int32_t>(total);
    };
    takeBalance(reply.gems, g_my_player_info.gems, "rmbText");
    takeBalance(reply.gold, g_my_player_info.gold, "goldText");
    takeBalance(reply.honor, g_my_player_info.honor, "honorText");
    if (!reply.cards.empty())
        tell(cardName(reply.cards[0].configId), static_cast<long long>(reply.cards.size()));
    gainCards(reply.cards);
    if (!reply.equips.empty())
        tell(EquipConfig::GetInstance()->GetName(static_cast<int>(reply.equips[0].configId)),
             static_cast<long long>(reply.equips.size()));
    gainEquips(reply.equips);
    if (!reply.items.empty()) {
        const ItemData& first = reply.items[0];
        const S_ItemConfig* kind = CItemConfig::GetInstance()->FindItemConfigByID(first.itemId);
        const ItemData* held = my_item_data_manager.GetByID(static_cast<std::uint32_t>(first.itemId));
        const std::string name =
            kind && kind->isCardPiece()
                ? cardName(static_cast<std::uint32_t>(first.itemId)) + LocalizedText("mail_annex_name")
                : CItemConfig::GetInstance()->GetItemNameById(first.itemId);
        tell(name, first.count - (held ? held->count : 0));
    }
    setItemCounts(reply.items);
    ShowLightweightNotification(message);
}

std::string MailManager::getAnnexName(const MailStruct& mail) {
    if (mail.annex.cells.empty())
        return "";
    const MailAccessoryCell& cell = mail.annex.cells[0];
    const int configId = static_cast<int>(cell.configId);
    switch (cell.kind) {
        case 1:
            return LocalizedText("rmbText");
        case 2: {
            const S_ItemConfig* item = CItemConfig::GetInstance()->FindItemConfigByID(configId);
            return item && item->isCardPiece() ? cardName(cell.configId)
                                               : CItemConfig::GetInstance()->GetItemNameById(configId);
        }
        case 3:
            return LocalizedText("goldText");
        case 4:
            return EquipConfig::GetInstance()->GetName(configId);
        case 5:
            return cardName(cell.configId);
        case 6:
            return LocalizedText("honorText");
        default:
            return "";
    }
}

void MailManager::clearMailManager() {
    m_mails.clear();
    m_readingId.clear();
    m_hasNewMail = false;
    m_badge = nullptr;
}
