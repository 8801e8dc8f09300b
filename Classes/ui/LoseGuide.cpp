// Advice after a defeat.
#include "Classes/ui/LoseGuide.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/TalkBox.h"
#include "engine/touch.h"
#include "share/include/CardConfig.h"

// Fills a box with one piece of advice and turns taps and swipes into the callbacks that came with
// it. `init` loads the layout with the box as owner, which connects the members used after that.
// Arrows and swipes share `turn`, which takes this box away and lets the callback bring the next
// advice.
void LoseGuide::bind(Bindings& file) {
    file.member("figure", m_figure);
    file.member("name", m_name);
    file.member("confirm_btn", m_confirmBtn);
    file.member("cancel_btn", m_cancelBtn);
    file.member("left_btn", m_leftBtn);
    file.member("right_btn", m_rightBtn);
    file.button("confirm_click", [this] {
        m_advice.confirm();  // opens the advised page; the box goes with this scene
    });
    file.button("cancel_click", [this] { removeFromParent(); });
    file.button("left_click", [this] { turn(m_advice.left); });
    file.button("right_click", [this] { turn(m_advice.right); });
}

bool LoseGuide::init() {
    if (const Ref<Node> root = Load_CCBI_File(designerFileOf(m_advice.layoutKey), this))
        addChild(root, 1);
    // Has to follow the loading, because the buttons are null until then.
    for (const auto& button : {m_confirmBtn, m_cancelBtn, m_leftBtn, m_rightBtn})
        button->setTouchNumber(kBoxButtonTouch);
    m_leftBtn->setVisible(m_advice.left != nullptr);
    m_rightBtn->setVisible(m_advice.right != nullptr);
    m_figure->setVisible(false);
    write(m_name, CardConfig::GetInstance()->GetName(m_advice.speaker));
    showSpeaker(*this, m_figure, m_advice.speaker);
    addDots();
    return true;
}

void LoseGuide::addDots() {
    constexpr float kStep = 28;
    constexpr Color kHere{0xff, 0xd9, 0x8a}, kElsewhere{0x7a, 0x5a, 0x3c};
    // Centres the row of dots: with a width of 640 and three pages, they stand at 292, 320 and
    // 348.
    const float first = contentSize().width / 2 - kStep * static_cast<float>(m_advice.pages - 1) / 2;
    for (std::size_t page = 0; page < m_advice.pages; ++page) {
        const auto dot = TextLabel::make("•", "Helvetica-Bold", 40);
        dot->setColor(page == m_advice.page ? kHere : kElsewhere);
        dot->setPosition(first + kStep * static_cast<float>(page), 143);
        addChild(dot, 1);
    }
}

// --- turning

void LoseGuide::turn(const std::function<void()>& next) {
    // An arrow without advice is hidden, but a swipe to that side still arrives here; the box then
    // stays.
    if (!next)
        return;
    removeFromParent();
    next();
}

void LoseGuide::touchEnded(Touch& touch) {
    constexpr float kFar = 50;
    // Positive to the right. A swipe from 300 to 240 gives -60 and turns to the right advice; up
    // to 50 points either way count as no swipe.
    const float way = touch.point().x - touch.start().x;
    if (way > kFar)
        turn(m_advice.left);
    else if (way < -kFar)
        turn(m_advice.right);
}
