// Boxes in which a character speaks.
#include "Classes/ui/TalkBox.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/CardHooks.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/ui/Q9CCB.h"
#include "Classes/ui/SuperCard.h"
#include "engine/base/log.h"

namespace {

// Shows a speaker's card beside a text, in a box that pages through several texts or in one that
// asks a question. `TalkBox` gets its pages by `setFunc` before it enters the scene; `onEnter`
// shows the first, and each tap goes through `clickSureCallback` to the next or to the end.
// `TalkBox2` shows a single text and passes its two buttons on to stored handlers. Both place the
// card at a hidden marker of the layout, using `putCard`.
constexpr float kSmallCardRise = 50;

// Some speaker numbers stand for a role that depends on the player; any other number is itself the
// card's id.
int cardOf(int speaker) {
    switch (speaker) {
        case _TalkBoxContent::kLeader:
            return leaderKind();
        case _TalkBoxContent::kFirstFormOfLeader: {
            // 0 means that no first form is known, and the present leader speaks instead.
            const int first = cardHooks().firstFormOf(leaderKind());
            return first != 0 ? first : leaderKind();
        }
        case _TalkBoxContent::kChosenHero:
            return loginState().selectRoleId;
        default:
            return speaker;
    }
}

// Adds the speaker's card `rise` points above the layout's marker.
Ref<Node> putCard(Node& box, const Ref<Sprite>& marker, int kind, float rise) {
    // With 0 stars the card gets the plain edge, without a plate for stars.
    const Ref<Node> card = SuperCard::CreateCard(kind, 0);
    card->setPosition(marker->position() + Point{0, rise});
    box.addChild(card);
    return card;
}

}  // namespace

int leaderKind() {
    const CardData* const leader = leaderOf(g_team_manager.getNowTeam());
    // 0 stands for a team without a leader, so callers needn't check for null.
    return leader ? static_cast<int>(leader->configId) : 0;
}

Ref<Node> showSpeaker(Node& box, const Ref<Sprite>& marker, int cardConfigId) {
    return putCard(box, marker, cardConfigId, is_small_card(cardConfigId) ? kSmallCardRise : 0);
}

void TalkBox::bind(Bindings& file) {
    file.member("sureBtn", m_sureBtn);
    file.member("ico", m_ico);
    file.member("name", m_name);
    file.member("text", m_text);
    file.button("sureCallback", [this] { clickSureCallback(); });
}

bool TalkBox::init() {
    // The order of 100 keeps the layout's text and button above the card, which is added later
    // without an order.
    if (const Ref<Node> root = Load_CCBI_File(designerFileOf("boot_tock_box_ccbi"), this))
        addChild(root, 100);
    m_sureBtn->setTouchNumber(kBoxButtonTouch);
    // The marker only lends its position to the card.
    m_ico->setVisible(false);
    return true;
}

void TalkBox::setFunc(std::function<void()> ended, std::vector<_TalkBoxContent> pages) {
    m_ended = std::move(ended);
    m_contents = std::move(pages);
}

void TalkBox::onEnter() {
    // The empty node makes this branch run only once, even if the box enters again. With the pages
    // cleared, the timer's call goes straight to the end and the handlers still run.
    if (children().empty()) {  // the layout is missing: the box closes by itself, since it has no button
        setVisible(false);
        m_contents.clear();
        addChild(create<Node>());
        startTimer("end", {.interval = 0, .repeats = 0}, [this](float) { clickSureCallback(); });
    }
    ModalLayer::onEnter();
    showContent();
}

void TalkBox::showContent() {
    if (m_curIndex >= m_contents.size())
        return;
    const _TalkBoxContent& page = m_contents[m_curIndex];
    // The fifth digit from the right is the size: 4120035 / 10000 is 412, and 412 % 10 is 2, so
    // this card is raised by 50.
    const int kind = cardOf(page.speaker), size = kind / 10000 % 10;
    // Each page adds a new card, so the previous speaker's has to go first.
    if (m_card)
        m_card->removeFromParent();
    m_card = putCard(*this, m_ico, kind, size == 1 || size == 2 ? kSmallCardRise : 0);
    write(m_name, CardConfig::GetInstance()->GetName(kind));
    m_text->setBox({580, 137});
    write(m_text, page.text);
}

void TalkBox::clickSureCallback() {
    // With three pages, the first two taps show pages 1 and 2, and the third makes the index 3 and
    // ends the talk. An empty list ends at the first tap.
    if (++m_curIndex < m_contents.size())
        return showContent();
    // The braces copy both handlers, so one of them may replace the stored functions while it
    // runs. The box leaves its parent only after both.
    for (const auto& handler : {m_ended, m_finished})
        if (handler)
            handler();
    setVisible(false);
    removeFromParent();
}

// --- TalkBox2, which asks a question

void TalkBox2::bind(Bindings& file) {
    const auto press = [](const std::function<void()>& stored) {
        // Runs a copy, since the handler may close the box and destroy the stored function with
        // it.
        if (const auto handler = stored)
            handler();
    };
    file.member("confirm_btn", m_confirmBtn);
    file.member("cancel_btn", m_cancelBtn);
    file.member("figure", m_figure);
    file.member("name", m_name);
    file.member("text", m_text);
    // The member is read at the tap, so a handler set after the layout was loaded still counts.
    file.button("confirm_click", [this, press] { press(m_confirm); });
    file.button("cancel_click", [this, press] { press(m_cancel); });
}

bool TalkBox2::init() {
    if (const Ref<Node> root = Load_CCBI_File(designerFileOf("talk_box_confirm_cancel_ccbi"), this))
        addChild(root, 100);
    for (const auto& button : {m_confirmBtn, m_cancelBtn})
        button->setTouchNumber(kBoxButtonTouch);
    m_figure->setVisible(false);
    return true;
}

void TalkBox2::onEnter() {
    ModalLayer::onEnter();
    // The id must be set before the box enters the scene: name and card both depend on it, and so
    // are filled in here and not in `init`.
    require(m_configId != 0, "config_id");
    write(m_name, CardConfig::GetInstance()->GetName(m_configId));
    write(m_text, m_content);
    showSpeaker(*this, m_figure, m_configId);
}
