// A strip of heads at the top of a screen.
#include "Classes/ui/HeadStrip.h"

#include <algorithm>
#include <cmath>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/SuperCard.h"
#include "engine/base/text_format.h"

namespace {

// Keeps a horizontal table of heads in which one is framed as the choice. The strip is its own
// data source and delegate: a reload asks it for the count and the cells, and the page's `dress`
// callback fills each head. Count and choice must be set before a reload, since the cells read
// them. A tap moves the one shared frame and reports through `chosen`, without a reload.
constexpr int kPicture = 1, kText = 2, kHead = 1;  // tags

Size headSize() {
    static const auto picture = create_sprite("card_icon_png");
    return picture ? picture->contentSize() : Size{114, 114};
}

}  // namespace

// Five cells take five heads plus 25 points, so 25 points of the sixth stay in view: with heads
// 114 wide, 620 against 595.
Size HeadStrip::usualSize() {
    return {headSize().width * 5 + 50, headSize().height + 40};
}

HeadStrip::HeadStrip(Size view) : TableView(nullptr, view), m_frame(create_sprite("card_icon_higlight_png")) {
    setDirection(ScrollDirection::horizontal);
    setDataSource(this);
    setDelegate(this);
}

void HeadStrip::dressWith(Node& head, const Ref<Node>& picture, const std::string& text) {
    const Node* const place = head.childByTag(kPicture);
    if (picture && place) {
        picture->setPosition(place->position());
        picture->setScale(0.8f);
        head.addChild(picture);
    }
    if (auto* const label = head.child<TextLabel>(kText))
        label->setText(text);
}

void HeadStrip::dressAsCard(Node& head, const CardData& card) {
    dressWith(head, SuperCard::CreateHead(static_cast<int>(card.configId), static_cast<int>(card.star)),
              formatText("%d", card.level));
}

void HeadStrip::show(int count, int choice) {
    // `m_choice` may be -1 for no choice; the offset then starts at the first head.
    refresh(count, choice);
    setOffset(withinBounds({-static_cast<float>(std::max(0, choice)) * cellSize(*this).width, 0}));
}

void HeadStrip::returnTo(Point offset) {
    const Point place = withinBounds(offset);
    const float head = cellSize(*this).width, left = place.x + static_cast<float>(m_choice) * head;
    // A partly visible head counts as in sight. With cells 119 wide, offset -238 and choice 1,
    // `left` is -119, so the strip stays where it is.
    if (left > -head && left < viewSize().width)
        setOffset(place);
}

void HeadStrip::refresh(int count, int choice) {
    m_count = count;
    m_choice = choice;
    reloadData();
    showArrows();
}

void HeadStrip::setArrows(const Arrows& arrows) {
    constexpr float kSeconds = 0.3f;
    m_arrows = arrows;
    const auto turned = [this](int step) {
        const float head = cellSize(*this).width,
                    inSight = std::max(1.0f, std::floor(viewSize().width / head));
        // Pages by whole heads from the nearest one: at offset -238, with cells of 119 and a view
        // of 620, step 1 leads from head 2 to head 7.
        const float first = std::round(-offset().x / head) + static_cast<float>(step) * inSight;
        setOffset(withinBounds({-first * head, 0}), kSeconds);
    };
    m_arrows.turn(*this, turned);
}

void HeadStrip::showArrows() {
    constexpr float kHidden = 10;  // an arrow is shown if more points than this are hidden on its side
    m_arrows.show(offset().x<-kHidden, offset().x> smallestOffset().x + kHidden);
}

Size HeadStrip::cellSize(TableView&) {
    return {headSize().width + 5, headSize().height + 30};
}

Ref<TableCell> HeadStrip::cellAt(TableView&, int index) {
    auto cell = freeCell();
    if (!cell)
        cell = create<TableCell>();
    // A reused cell still holds another entry's head, perhaps with the frame on it.
    cell->removeAllChildren();
    if (const auto head = Load_CCBI_File(designerFileOf("top_head_item_ccbi"))) {
        cell->addChild(head, 0, kHead);
        if (dress)
            dress(*head, index);
    }
    if (index == m_choice)
        mark(*cell);
    return cell;
}

void HeadStrip::mark(TableCell& cell) {
    Node* const head = cell.childByTag(kHead);
    const Node* const place = head ? head->childByTag(kPicture) : nullptr;
    if (!m_frame || !place)
        return;
    // The frame is a single node and can have only one parent, so it leaves the old head first.
    m_frame->removeFromParent(false);
    m_frame->setPosition(place->position());
    m_frame->setScale(0.8f);
    head->addChild(m_frame, 1);
}

void HeadStrip::cellTouched(TableView&, TableCell& cell, bool outOfView) {
    if (outOfView)
        return;
    playClick();
    // Set before the callback, so that `choice()` is already right inside it.
    m_choice = cell.index();
    mark(cell);
    if (chosen)
        chosen(m_choice);
}
