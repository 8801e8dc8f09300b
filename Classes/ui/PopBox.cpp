// The family of message boxes.
#include "Classes/ui/PopBox.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "engine/director.h"
#include "share/include/LocaleConfig.h"

namespace {

std::vector<ModalLayer*>& openBoxes() {
    static std::vector<ModalLayer*> boxes;  // the last one is on top
    return boxes;
}

void letButtonsRest(Node& node, bool rest) {
    for (const Ref<Node>& child : node.children()) {
        if (dynamic_cast<ModalLayer*>(child.get()))
            continue;
        if (auto* const button = dynamic_cast<ControlButton*>(child.get()))
            button->setTouchEnabled(!rest);
        letButtonsRest(*child, rest);
    }
}

}  // namespace

void ModalLayer::onEnter() {
    if (!openBoxes().empty())
        letButtonsRest(*openBoxes().back(), true);
    openBoxes().push_back(this);
    ColorLayer::onEnter();
}

void ModalLayer::onExit() {
    const bool wasOnTop = !openBoxes().empty() && openBoxes().back() == this;
    std::erase(openBoxes(), this);
    if (wasOnTop && !openBoxes().empty())
        letButtonsRest(*openBoxes().back(), false);
    ColorLayer::onExit();
}

ModalLayer::ModalLayer(int touchNumber) : ColorLayer({0, 0, 0}, 100) {
    listenToTouches(touchNumber, true);
}

PopBox::PopBox(const Layout& layout, std::vector<std::string> titles)
    : ModalLayer(layout.touchNumber),
      m_layout(layout),
      m_titles(std::move(titles)),
      m_buttons(layout.buttons.size()),
      m_captions(layout.buttons.size()),
      m_handlers(layout.buttons.size()) {}

void PopBox::bind(Bindings& file) {
    file.member(m_layout.message, m_message);
    for (std::size_t i = 0; i < m_layout.buttons.size(); ++i) {
        const ButtonNames& names = m_layout.buttons[i];
        file.member(names.button, m_buttons[i]);
        file.member(names.caption, m_captions[i]);
        file.button(names.handler, [this, i] { press(i); });
    }
}

bool PopBox::init() {
    const Ref<Node> root = Load_CCBI_File(designerFileOf(m_layout.key), this);
    if (root)
        addChild(root, 100);
    if (m_message)
        m_message->setBox({m_layout.width, 0});
    for (std::size_t i = 0; i < m_buttons.size(); ++i) {
        if (m_buttons[i])
            m_buttons[i]->setTouchNumber(kBoxButtonTouch);
        if (i < m_titles.size() && !m_titles[i].empty())
            setTitle(i, m_titles[i]);
    }
    return true;
}

void PopBox::setTexts(const std::string& text) {
    if (!m_message)
        return;
    m_message->setFontSize(30);
    m_message->setText(text);
}

void PopBox::setTitle(std::size_t button, const std::string& title) {
    if (m_captions[button])
        m_captions[button]->setText(title);
    else if (m_buttons[button])
        m_buttons[button]->setTitle(title);
}

void PopBox::press(std::size_t button) {
    playClick();
    if (const Handler handler = m_handlers[button])
        handler();
    setVisible(false);
    removeFromParent();
}

// --- one to four buttons

SurePopBox::SurePopBox()
    : PopBox([] {
          static constexpr ButtonNames kButtons[] = {{"sureBtn", "sureCallback", "textBack"}};
          return Layout{"card_popup_box_ccbi", "TextLabel", 400, kButtons, -2147483638};
      }()) {}

void SurePopBox::show(const std::string& text) {
    auto box = create<SurePopBox>();
    box->setTexts(text);
    box->setBtnText(LocalizedText("alertview_confirm"));
    if (Scene* scene = director().runningScene())
        scene->addChild(box, 100);
}

PopBoxYesOrNo::PopBoxYesOrNo(const std::string& yes, const std::string& no)
    : PopBox(
          [] {
              static constexpr ButtonNames kButtons[] = {{"sureBtn", "OnSureClicked", "button1"},
                                                         {"cancelBtn", "OnCancelClicked", "button2"}};
              return Layout{"the_popup_box_ccbi", "TextLabel", 440, kButtons};
          }(),
          {yes, no}) {}

void PopBoxYesOrNo::setBtnTexts(const std::string& yes, const std::string& no) {
    setTitle(0, yes);
    setTitle(1, no);
}

void PopBoxYesOrNo::setFunc(Handler yes, Handler no) {
    setHandler(0, std::move(yes));
    setHandler(1, std::move(no));
}

PopBox_3::PopBox_3(const std::string& first, const std::string& second, const std::string& third)
    : PopBox(
          [] {
              static constexpr ButtonNames kButtons[] = {{"btn1", "btn1callback", "ttf1"},
                                                         {"btn2", "btn2callback", "ttf2"},
                                                         {"btn3", "btn3callback", "ttf3"}};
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
          static constexpr ButtonNames kButtons[] = {{"expandBtn", "OnExpandClicked", "buttonText1"},
                                                     {"swallowBtn", "OnSwallowClicked", "buttonText2"},
                                                     {"sellBtn", "OnSellClicked", "buttonText3"},
                                                     {"cancelBtn", "OnCancelClicked", "buttonText4"}};
          return Layout{"the_popup_box3_ccbi", "TextLabel", 540, kButtons};
      }()) {}

void PopBox_4::setFunc(Handler expand, Handler swallow, Handler sell, Handler cancel) {
    setHandler(0, std::move(expand));
    setHandler(1, std::move(swallow));
    setHandler(2, std::move(sell));
    setHandler(3, std::move(cancel));
}
