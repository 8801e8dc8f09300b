// A letter with its gifts.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/SocialRecords.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

// The screen of a single letter, held as a copy so that it stays complete while the mailbox
// changes. A new list of letters reaches it through OnMailListCallback, which loads the copy
// again.
class MailDetail : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnReceiveMailAnnexCallback(AckMailAnnex& reply) override;
    void OnDelMailCallback(AckDeleteMail& reply) override;
    void OnMailListCallback(AckMailList&) override { showMailAgain(); }

private:
    void getMailDetails();
    void showMailDetails();
    void showMailAgain();  // refreshes the letter from the list
    void setMailContent();
    void showAnnex();
    void hidenIcon();
    void moveButton(float seconds);
    void receiveButtonClick();
    void delButtonClick();
    void returnButtonClick();
    std::size_t attached(std::uint32_t kind) const;

    MailStruct m_mail;
    Ref<ControlButton> m_receiveButton, m_delButton;
    Ref<TextLabel> m_sender, m_title, m_content;
    std::string m_text;  // the text that is shown
    // Null while the text fits into the box of m_content.
    Ref<Node> m_longContent;
    // Where the designer file puts the receive button; showMailDetails returns it here after
    // moveButton has moved it.
    Point m_receivePlace;
};
