// Message boxes with one to four buttons.
#include "Classes/ui/PopBox.h"

#include <algorithm>

#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/LightweightNotification.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"

namespace {

// Builds modal boxes from designer layouts. A subclass passes a layout with its node names, `init`
// loads the layout's file, and `bind` ties the message, the panel and the buttons to the members
// that the other methods work on. `setTexts` writes the message and has `fitPanel` size the panel
// around it; `onEnter` then shifts the contents away from the player's last tap. A press runs the
// handler with the button's index and removes the box. Texts and titles go through the bound
// nodes, so they can be set only after `init`.
constexpr float kTextSize = 30;
constexpr float kAir = 20;  // the least space above and below a message, or a whole box
constexpr float kTallestPanel = 1000;
constexpr float kThumb = 30, kStep = 10;  // the margin around a button; the step by which a box moves

// Searches the tree depth first. An invisible node ends the search of its branch, so a modal node
// below it doesn't count. `except` is passed over only as a node of its own: a modal child inside
// it still counts.
bool isCovered(const Node& node, const Node* except) {
    const auto coversBy = [except](const Ref<Node>& child) { return isCovered(*child, except); };
    return node.isVisible() &&
           ((&node != except && node.isModal()) || std::ranges::any_of(node.children(), coversBy));
}

}  // namespace

ModalLayer::ModalLayer() : ColorLayer({0, 0, 0}, 100) {
    listenToTouches(kBoxTouch, true);
}

bool isBoxOpen(const Node* except) {
    const Scene* const scene = director().runningScene();
    return scene && isCovered(*scene, except);
}

void ModalLayer::onEnter() {
    // The layer's position is relative to its parent, so the window's origin has to be converted
    // first. Under a parent that is merely shifted by (50, 20), the layer goes to (-50, -20).
    setPosition(parent()->fromWorld({}));  // dims the whole window, wherever the parent is
    ColorLayer::onEnter();
    if (children().empty())  // without a layout, no button could close the box
        removeFromParent();
}

// Buttons and handlers get one place for each button of the layout, and both are addressed by the
// button's index there. The list of titles may be shorter.
PopBox::PopBox(const Layout& layout, std::vector<std::string> titles)
    : m_layout(layout),
      m_titles(std::move(titles)),
      m_buttons(layout.buttons.size()),
      m_handlers(layout.buttons.size()) {}

void PopBox::bind(Bindings& file) {
    file.member(m_layout.message, m_message);
    file.member("panel", m_panel);
    for (std::size_t i = 0; i < m_layout.buttons.size(); ++i) {
        const ButtonNames& names = m_layout.buttons[i];
        file.member(names.button, m_buttons[i]);
        // Captures the index by value, because the press comes long after this loop. The handler
        // itself is looked up at the press, so `setHandler` may still be called after the file is
        // bound.
        file.button(names.handler, [this, i] { press(i); });
    }
}

bool PopBox::init() {
    const Ref<Node> root = Load_CCBI_File(designerFileOf(m_layout.key), this);
    if (root)
        addChild(root, 100);
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        // The layer accepts every touch, so the buttons must be asked before it, or no press would
        // reach them.
        m_buttons[i]->setTouchNumber(kBoxButtonTouch);
        // Buttons beyond the end of the list keep the layout's title too, as in `SurePopBox`,
        // which passes no titles.
        if (i < m_titles.size() && !m_titles[i].empty())
            setTitle(i, m_titles[i]);
    }
    return true;
}

void PopBox::onEnter() {
    LightweightNotification::moveUp();
    ModalLayer::onEnter();
    // Has to follow the base call, which places the layer: the rectangles are compared with the
    // touch in window coordinates.
    avoidLastTap();
}

// Moves the box so that none of its buttons lies where the player has just tapped: a second tap must not
// answer a question that he hasn't read.
void PopBox::avoidLastTap() {
    const Touch* const touch = director().touches().current();
    if (!touch || !m_panel->parent())
        return;
    Node& contents = *m_panel->parent();
    // Gives a part's rectangle in the window as if the contents had already risen by `rise`, so
    // places can be tried without moving anything.
    const auto placeOf = [&contents](const Node& part, float rise) {
        Rect place = contents.toWorld().apply(part.boundingBox());
        place.y += rise;
        return place;
    };
    const auto isFree = [&](float rise) {
        const Rect panel = placeOf(*m_panel, rise);
        return panel.y >= kAir && panel.top() <= director().designSize().height - kAir &&
               std::ranges::none_of(m_buttons, [&](const Ref<ControlButton>& button) {
                   // The margin is added on all four sides: a button at x 100 with width 120
                   // blocks touches from x 70 to 250.
                   const Rect place = placeOf(*button, rise);
                   return Rect(place.x - kThumb, place.y - kThumb, place.width + 2 * kThumb,
                               place.height + 2 * kThumb)
                       .contains(touch->start());
               });
    };
    // Tries the present place first, then 10 down, 10 up, 20 down and so on, so the smallest shift
    // wins, and down before up. If no place is free, the box stays where it is.
    for (float way = 0; way < kTallestPanel; way += kStep)
        for (const float rise : {-way, way})
            if (isFree(rise))
                return contents.setPositionY(contents.position().y + rise);
}

void PopBox::setTexts(const std::string& text) {
    // An earlier long text may have left a fixed height and `Fit::shrink`. Both are reset, so that
    // `fitPanel` measures the new text at its full size.
    m_message->setFontSize(kTextSize);
    m_message->setBox({m_layout.width, 0});
    m_message->setFit(Fit::none);
    m_message->setText(text);
    fitPanel();
}

// Lets the panel grow with its message. If the panel would become too tall, the text shrinks.
void PopBox::fitPanel() {
    if (!m_panel->parent())
        return;
    const float middle = m_message->position().y;
    // Growing by 40 makes the panel 40 taller, moves the parts below the message 20 down and the
    // others 20 up; the message stays. No part crosses `middle` by growing, so the same amount
    // with a minus sign undoes it exactly.
    const auto grow = [&](float points) {
        m_panel->setPreferredSize({m_panel->preferredSize().width, m_panel->preferredSize().height + points});
        for (const Ref<Node>& part : m_panel->parent()->children())
            if (part.get() != m_panel && part.get() != m_message)
                part->setPositionY(part->position().y +
                                   (part->position().y < middle ? -points / 2 : points / 2));
        m_grown += points;
    };
    // Takes back the growth for the previous text. Otherwise the growth of several texts would add
    // up.
    grow(-m_grown);
    float highest = m_panel->boundingBox().y;
    for (const auto& button : m_buttons)
        highest = std::max(highest, button->boundingBox().top());
    // The text spreads equally up and down from `middle`, so the nearer obstacle limits both
    // halves. With the panel's top at 300, the middle at 200 and the highest button's top at 120,
    // the room is 2 * 80 - 40 = 120.
    const float room = 2 * std::min(m_panel->boundingBox().top() - middle, middle - highest) - 2 * kAir;
    const float most = kTallestPanel - m_panel->preferredSize().height;
    // `most` is what the panel can still grow: 700 if it is 300 high. A text that needs more is
    // confined to that height and shrinks.
    if (m_message->contentSize().height > room + most) {
        m_message->setBox({m_layout.width, room + most});
        m_message->setFit(Fit::shrink);
    }
    // A text of 150 with room for 120 adds 30. A short text adds nothing, so the panel doesn't
    // fall below its designed height.
    grow(std::max(0.0f, m_message->contentSize().height - room));
}

void PopBox::setTitle(std::size_t button, const std::string& title) {
    m_buttons[button]->setTitle(title);
}

void PopBox::press(std::size_t button) {
    // The copy keeps the function alive while it runs, even if it sets another handler for this
    // button. An empty handler just closes the box.
    if (const Handler handler = m_handlers[button])
        handler();
    setVisible(false);
    // Comes last, since it may drop the last reference to the box.
    removeFromParent();
}

// --- one to four buttons

SurePopBox::SurePopBox()
    : PopBox([] {
          // The layout holds only a span of these names, so the array must outlive the box;
          // `static` ensures that.
          static constexpr ButtonNames kButtons[] = {{"sureBtn", "sureCallback"}};
          return Layout{"card_popup_box_ccbi", "TextLabel", 400, kButtons};
      }()) {}

void SurePopBox::show(const std::string& text) {
    auto box = create<SurePopBox>();
    box->setTexts(text);
    box->setBtnText(LocalizedText("alertview_confirm"));
    // Without a running scene the box is dropped and the text isn't shown.
    if (Scene* scene = director().runningScene())
        scene->addChild(box, 100);
}

PopBoxYesOrNo::PopBoxYesOrNo(const std::string& yes, const std::string& no)
    : PopBox(
          [] {
              static constexpr ButtonNames kButtons[] = {{"sureBtn", "OnSureClicked"},
                                                         {"cancelBtn", "OnCancelClicked"}};
              return Layout{"the_popup_box_ccbi", "TextLabel", 440, kButtons};
          }(),
          {yes, no}) {}

// Unlike in the constructor, an empty string doesn't keep the layout's title here: it is set as
// the title.
void PopBoxYesOrNo::setBtnTexts(const std::string& yes, const std::string& no) {
    setTitle(0, yes);
    setTitle(1, no);
}

// The indices follow the order of `kButtons` in the constructor. Changing one without the other
// would swap the answers.
void PopBoxYesOrNo::setFunc(Handler yes, Handler no) {
    setHandler(0, std::move(yes));
    setHandler(1, std::move(no));
}

PopBox_3::PopBox_3(const std::string& first, const std::string& second, const std::string& third)
    : PopBox(
          [] {
              static constexpr ButtonNames kButtons[] = {
                  {"btn1", "btn1callback"}, {"btn2", "btn2callback"}, {"btn3", "btn3callback"}};
              return Layout{"pvp_popbox_2_ccbi", "ttf4", 440, kButtons};
          }(),
          {first, second, third}) {}

void PopBox_3::setFunc(Handler first, Handler second, Handler third) {
    setHandler(0, std::move(first));
    setHandler(1, std::move(second));
    setHandler(2, std::move(third));
}

PopBox_4::PopBox_4()
    : PopBox([] {
          static constexpr ButtonNames kButtons[] = {{"expandBtn", "OnExpandClicked"},
                                                     {"swallowBtn", "OnSwallowClicked"},
                                                     {"sellBtn", "OnSellClicked"},
                                                     {"cancelBtn", "OnCancelClicked"}};
          return Layout{"the_popup_box3_ccbi", "TextLabel", 540, kButtons};
      }()) {}

void PopBox_4::setFunc(Handler expand, Handler swallow, Handler sell, Handler cancel) {
    setHandler(0, std::move(expand));
    setHandler(1, std::move(swallow));
    setHandler(2, std::move(sell));
    setHandler(3, std::move(cancel));
}
