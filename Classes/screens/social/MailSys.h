// The list of the player's letters. He can delete one, or all that he has read, but none with untaken gifts.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/PagedList.h"

class MailSys : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;
    void OnMailListCallback(AckMailList& reply) override;
    void OnDelMailCallback(AckDeleteMail& reply) override;
    void OnDelReadMailCallback(AckDeleteReadMail& reply) override;

private:
    void askForMails();
    void showMails();
    void openMail(int index);
    void delMail(std::uint32_t index);

    unsigned& m_page = stay<ListPage, MailSys>().number;
    std::vector<MailStruct> m_mails;
    Ref<PagedList> m_list;
    Ref<TextLabel> m_mailCount;
    Ref<ControlButton> m_delAllReaded;
    PagedList::Signs m_signs;
};

// A row of the list of letters.
class MailCell : public ListRow {
public:
    using ListRow::ListRow;
    void show(const MailStruct& mail, int index);

    // Returns the days between two dates; the time of day doesn't count.
    static int daysSub(std::int64_t from, std::int64_t to);
};
