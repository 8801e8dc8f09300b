// Plays a lesson step by step.
#include "Classes/screens/tutorial/Lesson.h"

#include "Classes/core/Sounds.h"
#include "Classes/ui/TalkBox.h"
#include "engine/touch.h"

namespace {

constexpr int kTalkOrder = 1000;
constexpr std::string_view kSkipButton = "skipBtn";

}  // namespace

Ref<Node> makeTalk(const std::vector<std::string>& keys, std::function<void()> ended) {
    const auto talk = create<TalkBox>();
    std::vector<_TalkBoxContent> pages;
    for (const std::string& key : keys)
        pages.push_back(FresherConfig::GetInstance()->GetLocaleContent(key));
    talk->setFunc(std::move(ended), std::move(pages));
    return talk;
}

void Lesson::onEnter() {
    Layer::onEnter();
    listenToTouches(1, false);  // gets touches after the page's buttons
    if (!std::exchange(m_hasBegun, true))
        begin(0);
}

void Lesson::begin(std::size_t number) {
    m_step = number;
    m_awaitsTap = m_isAnywhere = false;
    if (number >= m_steps.size())
        return stop(ended);
    const LessonStep& step = m_steps[number];
    if (!step.page.empty() || !m_page)
        turnTo(step.page);
    m_page->hideTapPlace();
    m_page->showPlayer(player);
    if (step.draw)
        step.draw(*m_page);
    if (step.talk.empty())
        return awaitTap();
    m_page->hide({kSkipButton});  // "Skip" can't be pressed while the talk covers it
    addChild(makeTalk(step.talk, [this] { awaitTap(); }), kTalkOrder);
}

void Lesson::turnTo(const std::string& page) {
    if (m_page)
        m_page->removeFromParent();
    m_page = create<LessonPage>(page);
    m_page->pressed = [this] { press(); };
    m_page->skipped = [this] { stop(skipped); };
    addChild(m_page);
}

void Lesson::awaitTap() {
    const LessonStep& step = m_steps[m_step];
    m_page->show({kSkipButton});
    if (step.ready)
        step.ready(*m_page);
    if (step.tap.isNone())
        return act();
    m_awaitsTap = true;
    // If the layout lacks the button, a tap anywhere begins the next step, so that the player isn't stuck.
    m_isAnywhere = !m_page->showTapPlace(step.tap) || step.tap.anywhere;
}

Node* Lesson::target() const {
    if (!m_awaitsTap)
        return nullptr;
    return m_isAnywhere ? m_page.get() : m_page->part(m_steps[m_step].tap.button.front());
}

void Lesson::press() {
    if (!m_awaitsTap)
        return;
    m_awaitsTap = m_isAnywhere = false;
    m_page->hideTapPlace();
    act();
}

void Lesson::act() {
    auto done = [self = Weak<Lesson>(this), number = m_step] {
        if (self && self->m_step == number)
            self->begin(number + 1);
    };
    if (const auto& motion = m_steps[m_step].act)
        motion(*this, std::move(done));
    else
        done();
}

// The whole frame and the pointing finger take the tap, not only the button.
bool Lesson::isPlaceToTap(Touch& touch) const {
    return m_isAnywhere || (m_awaitsTap && m_page->isOnTapPlace(touch));
}

void Lesson::touchEnded(Touch& touch) {
    if (m_touchedStep != m_step || !isPlaceToTap(touch))  // the touch must have begun in this step
        return;
    playClick();
    press();
}

// Ends the lesson and calls `then`, which normally removes the lesson. Does nothing if `then` is empty or the
// lesson has already ended.
void Lesson::stop(const std::function<void()>& then) {
    if (!then || std::exchange(m_isOver, true))
        return;
    m_step = m_steps.size();
    m_awaitsTap = m_isAnywhere = false;
    const auto handler = then;
    handler();
}
