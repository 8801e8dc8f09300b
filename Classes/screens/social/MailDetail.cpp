// A letter with its gifts.
#include "Classes/screens/social/MailDetail.h"

#include <algorithm>
#include <limits>

#include "Classes/core/Colours.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/Q9CCB.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/ScrollLabel.h"
#include "Classes/ui/Things.h"
#include "engine/action.h"

namespace {

// Shows one letter with its text and gifts, and lets the player take the gifts or delete the
// letter. The screen works on its own copy of the letter, which getMailDetails finds in the
// mailbox by the id stored there as being read. showMailDetails then draws either the gift slots
// or, without gifts to take, the disabled receive button in their place. A reply about taken gifts
// changes only the copy, while a new list of letters makes the screen read its letter again and
// leave if it is gone. Slots are found again by tags counted up from kAnnexTag.
constexpr int kAnnexTag = 1000;
constexpr std::size_t kMostShown = 24;  // further gifts aren't drawn, but the player receives them
constexpr Point kGifts{320, 330};       // centre of the gifts
constexpr float kGiftSize = 114;

MailManager& mailbox() {
    return *MailManager::GetInstance();
}

// Puts the gift's picture into the slot and, except for gold and gems, its count. An unknown gift leaves the
// slot empty. In small slots the count is enlarged to stay readable.
void fillSlot(const Q9CCB& slot, const MailAccessoryCell& gift, float scale) {
    constexpr float kHalfBadge = 24;
    // The count grows as the slot shrinks, up to 1.6 times. At scale 1 it keeps its size; at 0.58
    // the quotient is about 1.72, so 1.6 is used.
    const float grown = std::min(1.6f, 1 / scale);
    const std::optional<Thing> thing = thingOfGift(gift.kind);
    Sprite* const icon = slot.sprite("annex_icon");
    if (!icon || !thing)
        return;
    // The slot's icon only holds the picture, as a child. Without a picture the count below is
    // still written.
    if (const auto picture = pictureOf(*thing, static_cast<int>(gift.configId))) {
        picture->setPosition(kGiftSize / 2, kGiftSize / 2);
        icon->addChild(picture);
    }
    const bool isCounted = *thing != Thing::gems && *thing != Thing::gold;
    for (Node* const part :
         {static_cast<Node*>(slot.sprite("annex_num_s")), static_cast<Node*>(slot.label("annex_num"))})
        if (part) {
            part->setVisible(isCounted);
            part->setScale(grown);
            // Moves the enlarged part left by 24 for each whole unit of growth, so 14.4 at the
            // largest size.
            part->setPosition(part->position() - Point{kHalfBadge * (grown - 1), 0});
        }
    // The count is unsigned. It is capped before the cast, since a value above the range of int
    // would turn negative.
    constexpr std::uint32_t kMost = std::numeric_limits<int>::max();
    write(slot.label("annex_num"), TransformNumberIntoDigit(static_cast<int>(std::min(gift.count, kMost))));
}

// Where a gift is drawn. Up to four gifts are spread wide; more gifts are smaller, in two rows from eight on.
struct Place {
    Point centre;
    float scale = 1;
};
// `count` must be at least 1, because it indexes the tables as count - 1; showAnnex's loop doesn't
// get here without gifts. Three gifts lie at -1.5, 0 and 1.5 gift sizes from the middle, at x =
// 149, 320 and 491.
Place placeOf(int index, int count) {
    constexpr float kFirst[] = {0, 1, 1.5f, 1.9f}, kStep[] = {0, 2, 1.5f, 1.2f};
    if (count <= 4)
        return {{kGifts.x + kGiftSize * (kStep[count - 1] * static_cast<float>(index) - kFirst[count - 1]),
                 kGifts.y}};
    constexpr float kWidth = 540, kGap = 1.16f, kTwoRows = 0.58f, kRowStep = 37;
    constexpr int kInOneRow = 7;
    // Rounds up, so an odd gift goes to the upper row: nine gifts make five columns, with four
    // gifts left for the lower row.
    const int rows = count > kInOneRow ? 2 : 1, columns = (count + rows - 1) / rows;
    // Shrinks the gifts until a full row fits into kWidth. Five gifts get 540 / (1.16 * 114 * 5),
    // about 0.82; 24 gifts in twelve columns get about 0.34.
    const float scale =
        std::min(rows == 2 ? kTwoRows : 1, kWidth / (kGap * kGiftSize * static_cast<float>(columns)));
    const int row = index / columns, inRow = row == 0 ? columns : count - columns;
    // Centres each row by its own length. Of nine gifts, index 6 is in column 1 of a lower row of
    // four, so x is 1 - 1.5 = -0.5 steps from the middle.
    const float x = static_cast<float>(index % columns) - static_cast<float>(inRow - 1) / 2;
    const float y = rows == 1 ? 0 : row == 0 ? kRowStep : -kRowStep;
    return {{kGifts.x + x * kGap * kGiftSize * scale, kGifts.y + y}, scale};
}

}  // namespace

void MailDetail::bind(Bindings& file) {
    file.member("receiveButton", m_receiveButton);
    file.member("delButton", m_delButton);
    file.member("mailSender", m_sender);
    file.member("mailTitle", m_title);
    file.member("mailContent", m_content);
    file.button("backButton", [this] { returnButtonClick(); });
    file.button("receiveButton", [this] { receiveButtonClick(); });
    file.button("delButton", [this] { delButtonClick(); });
}

bool MailDetail::init() {
    if (!loadDesignerFile(*this, "details_of_mail_ccbi"))
        return false;
    // Kept because moveButton takes the button away from here. It can be read only after the
    // designer file is loaded, which binds the button.
    m_receivePlace = m_receiveButton->position();
    hearReplies(*this);
    getMailDetails();
    showMailDetails();
    return true;
}

void MailDetail::getMailDetails() {
    const auto& mails = mailbox().getMails();
    const auto mail = std::ranges::find(mails, mailbox().getIsReadingMailId(), &MailStruct::mailId);
    // If the mailbox doesn't have the letter, the copy becomes an empty one. showMailAgain
    // recognises this by the empty mailId.
    m_mail = mail == mails.end() ? MailStruct() : *mail;
}

void MailDetail::showMailDetails() {
    write(m_sender, m_mail.sender);
    write(m_title, m_mail.title);
    setMailContent();
    // Removes the slots of an earlier display; otherwise showAnnex would put new ones on top of
    // them.
    hidenIcon();
    const bool hasGifts = !m_mail.annex.cells.empty() && !m_mail.annexTaken;
    // The delete button is only ever enabled here, not disabled. With gifts left it keeps its
    // state, which a refused deletion may have changed.
    m_receiveButton->setEnabled(hasGifts);
    if (!hasGifts)
        m_delButton->setEnabled(true);
    // A move started by moveButton may still be running and would carry the button away from the
    // place set next.
    m_receiveButton->stopAllActions();
    m_receiveButton->setPosition(m_receivePlace);
    if (hasGifts)
        showAnnex();
    else
        moveButton(0);
}

// A long text scrolls. An unchanged text is not set again, so that the scroll position stays.
void MailDetail::setMailContent() {
    TTFLineFeed(m_mail.content);
    // Stores the new text and compares the former one in a single step. m_text starts empty, so an
    // empty letter returns here at its first display.
    if (std::exchange(m_text, m_mail.content) == m_mail.content)
        return;
    const Size box = m_content->box();
    // A trial label with the box's width and an open height, made only to measure how tall the
    // wrapped text is.
    const auto whole =
        TextLabel::make(m_mail.content, m_content->fontName(), m_content->fontSize(), {box.width, 0});
    const bool isLong = whole->contentSize().height > box.height;
    // Only one of the two shows the text: the plain label is emptied when the scrolling one takes
    // over.
    m_content->setText(isLong ? "" : m_mail.content);
    if (m_longContent)
        m_longContent->removeFromParent();
    m_longContent = nullptr;
    if (!isLong)
        return;
    m_longContent = create<ScrollLabel>(m_mail.content, m_content->fontName(), m_content->fontSize(),
                                        HorizontalAlignment::left, box, colours::text);
    // The label's position is the upper edge of the box, but the scrolling label is placed by its
    // lower edge, hence the step down by the height.
    m_longContent->setPosition(m_content->position() - Point{0, box.height});
    addChild(m_longContent, 12);
}

// --- gifts

void MailDetail::showAnnex() {
    const int count = static_cast<int>(std::min(m_mail.annex.cells.size(), kMostShown));
    for (int i = 0; i < count; ++i) {
        const auto slot = create<Q9CCB>(designerFileOf("details_of_mail_bottom_node_ccbi"));
        const Place place = placeOf(i, count);
        fillSlot(*slot, m_mail.annex.cells[static_cast<std::size_t>(i)], place.scale);
        slot->setAnchor({0, 0});
        slot->setScale(place.scale);
        // The gift is drawn around kGifts in the slot's own coordinates. Scaling from the corner
        // moves that point to kGifts * scale, so subtracting it lands the gift on its centre. A
        // single gift at full scale gives position 0, 0.
        slot->setPosition(place.centre - kGifts * place.scale);
        addChild(slot, 1, kAnnexTag + i);
    }
}

void MailDetail::hidenIcon() {
    // Goes through all gifts of the current copy, so it must run before m_mail is replaced by a
    // letter that may have fewer. Gifts beyond kMostShown have no slot, which the null check
    // covers.
    for (std::size_t i = 0; i < m_mail.annex.cells.size(); ++i)
        if (Node* const slot = childByTag(kAnnexTag + static_cast<int>(i)))
            slot->removeFromParent();
}

// Disables the "receive" button and moves it to the place where gifts are shown, which is empty now.
void MailDetail::moveButton(float seconds) {
    m_receiveButton->setEnabled(false);
    if (seconds > 0)
        m_receiveButton->runAction(moveTo(seconds, kGifts));
    else
        m_receiveButton->setPosition(kGifts);
}

// Adds up the counts of all gifts of one kind, including those that aren't drawn, since they need
// room too.
std::size_t MailDetail::attached(std::uint32_t kind) const {
    std::size_t count = 0;
    for (const MailAccessoryCell& gift : m_mail.annex.cells)
        count += gift.kind == kind ? gift.count : 0;
    return count;
}

void MailDetail::receiveButtonClick() {
    // Only cards and equipment are checked for room. If there is too little, nothing is sent and
    // the gifts stay in the letter.
    const Room room{.cards = attached(giftCards), .equips = attached(giftEquips)};
    if (lacksRoom(*this, room))
        return;
    requestOnce(*this, e_command::takeMailAnnex, ReqMailAnnex{.mailId = m_mail.mailId}, {.room = room},
                [this] { showMailAgain(); });
}

void MailDetail::OnReceiveMailAnnexCallback(AckMailAnnex& reply) {
    if (isRefused(reply))
        return;
    // The gifts stay listed in the copy; annexTaken is what marks them as gone. The delete button
    // is enabled again because an earlier refusal may have disabled it.
    hidenIcon();
    m_mail.annexTaken = true;
    moveButton(0.5f);
    m_delButton->setEnabled(true);
}

void MailDetail::showMailAgain() {
    // The old slots must go first: hidenIcon counts by the gifts of the old copy, which the next
    // line replaces.
    hidenIcon();
    getMailDetails();
    if (m_mail.mailId.empty())  // the letter has been deleted meanwhile
        return BackToScene(SCENE_MAIL);
    showMailDetails();
}

// --- deleting, and back

void MailDetail::delButtonClick() {
    // The id is captured by value, so the check still asks for this letter after m_mail has been
    // replaced.
    requestOnce(*this, e_command::deleteMail, ReqDeleteMail{.mailId = m_mail.mailId},
                {.isThere = [id = m_mail.mailId] { return !mailbox().has(id); }},
                [this] { showMailAgain(); });
}

void MailDetail::OnDelMailCallback(AckDeleteMail& reply) {
    // Must come before the check for a refusal, which leaves the function.
    if (reply.result == reply.holdsGift)
        m_delButton->setEnabled(false);  // until the gift is taken
    if (isRefused(reply))
        return;
    mailbox().setIsReadingMailId("");
    BackToScene(SCENE_MAIL);
}

void MailDetail::returnButtonClick() {
    mailbox().setIsReadingMailId("");
    BackToScene(SCENE_MAIL);
}
