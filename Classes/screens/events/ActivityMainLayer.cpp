// The hub of the events.
#include "Classes/screens/events/ActivityMainLayer.h"

#include "Classes/core/NewDay.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"

namespace {

// Keeps a strip of tabs for the events that can be shown now, and one page below it. Entering the
// hub asks the questions on which the tabs depend; each answer or refusal sets a bit, and the
// strip is built when all bits are set. After that a timer compares the tabs with the events every
// second and redraws them only on a change. The type of the opened page is kept in the shared
// state, so that it is tried first on a later visit.
const Rect kStrip{26, 778, 586, 154};
const Rect kRoom{0, 134, 640, 632};
constexpr int kHidden = 2, kTitle = 3;  // tags of a tab's parts
constexpr float kTitleShift = 15;
constexpr Point kBadge{93, 134};  // where the badge isn't cut off on the last visible tab

// The order fixes the bits of `Question`: index i belongs to 1 << i, so the rebates at index 2
// have the bit 4. A new question needs its bit at the same place and a larger `kAll`.
std::vector<e_command> tabQuestions() {
    return {e_command::getSingleRecharge, e_command::getFirstRecharge, e_command::getRebates,
            e_command::getOfflinePower};
}

}  // namespace

void ActivityMainLayer::bind(Bindings& file) {
    m_arrows.bind(file);
    file.member("pic2", m_pic2);
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("rechargeCallback", leadTo(SCENE_RECHARGE));
}

bool ActivityMainLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "activity_ccbi");
    m_pic2->setVisible(false);
    hearReplies(*this);
    hearRenewal(*this, [this] { askAgain(); });
    return true;
}

void ActivityMainLayer::onEnter() {
    Layer::onEnter();
    askAgain();
    if (!m_strip)
        m_wait = WaitProgress::cover(*this);
}

void ActivityMainLayer::askAgain() {
    for (const e_command question : tabQuestions())
        ask(*this, question);
    ask(*this, e_command::getHotSpring);  // for the number on the hot spring's tab
}

// Counts a refused request as answered, so that the page opens anyway.
void ActivityMainLayer::OnQuestErrorCallback(ErrorNo&) {
    const auto questions = tabQuestions();
    for (std::size_t i = 0; i < questions.size(); ++i)
        if (isReplyTo(questions[i]))
            markAnswered(static_cast<Question>(1 << i));
}

// Answers 1, 2 and 8 add up to 11, not 15, so the page still waits for the rebates. Bits are never
// cleared: once all are set, each further answer updates the tabs at once.
void ActivityMainLayer::markAnswered(Question which) {
    m_answered |= which;
    if (m_answered != kAll)
        return;
    if (!m_strip)
        initialize();
    updateTime();
}

void ActivityMainLayer::initialize() {
    m_wait->end();
    // The strip starts empty and is filled by the `updateTime` that follows in `markAnswered`. Its
    // callbacks receive an index into `m_tabs`, so the strip and `m_tabs` must change together.
    m_strip = create<HeadStrip>(kStrip.size());
    m_strip->dress = [this](Node& head, int index) { dress(head, m_tabs[static_cast<std::size_t>(index)]); };
    m_strip->chosen = [this](int index) { choose(index); };
    m_strip->setPosition(kStrip.corner());
    m_strip->setArrows(m_arrows);
    addChild(m_strip, 1);
    startTimer("time", {.interval = 1}, [this](float) { updateTime(); });
}

// --- the tabs

void ActivityMainLayer::dress(Node& head, const Tab& tab) const {
    HeadStrip::dressWith(head, iconOf(*tab.page), "");
    if (Node* const hidden = head.childByTag(kHidden))
        hidden->setVisible(false);
    if (auto* const title = head.child<TextLabel>(kTitle)) {
        title->setPositionX(title->position().x + kTitleShift);
        title->setText(LocalizedText(tab.page->title));
    }
    const auto badge = create<CountBadge>(tab.rewards);
    badge->setPosition(kBadge);
    badge->setScale(0.7f);
    head.addChild(badge, 2);
}

int ActivityMainLayer::indexOf(int type) const {
    const auto tab = std::ranges::find(m_tabs, type, [](const Tab& one) { return one.page->type; });
    return tab == m_tabs.end() ? -1 : static_cast<int>(tab - m_tabs.begin());
}

// Redraws the tabs if an event has ended or begun, or if an event's number of rewards has changed.
void ActivityMainLayer::updateTime() {
    std::vector<Tab> tabs;
    for (const EventPage& page : eventPages())
        if (page.shows())
            tabs.push_back({&page, page.rewards ? page.rewards() : 0});
    // Must be read before the exchange, which stores the new tabs and hands back the old ones for
    // the comparison.
    const bool isFirst = m_tabs.empty();
    if (std::exchange(m_tabs, tabs) == tabs)
        return;
    // Needs the new `m_tabs`, since both the check and the search for another page go through
    // `indexOf`.
    if (!m_shown || indexOf(m_shown->type) < 0)
        openFirstAvailable();
    const int chosen = m_shown ? indexOf(m_shown->type) : -1;
    if (isFirst)
        m_strip->show(static_cast<int>(m_tabs.size()), chosen);
    else
        m_strip->refresh(static_cast<int>(m_tabs.size()), chosen);
}

// --- the page

void ActivityMainLayer::openFirstAvailable() {
    // Tries the page opened last, then the tasks, then the rockets. A candidate needs a page, a
    // tab and, if it has a condition, permission to open.
    for (const int type : {activityState().childType, int{EVENT_TASKS}, int{EVENT_ROCKETS}}) {
        const EventPage* const page = findEventPage(type);
        if (page && page->make && indexOf(type) >= 0 && (!page->mayOpen || page->mayOpen()))
            return createChildLayer(*page);
    }
}

void ActivityMainLayer::choose(int index) {
    const EventPage& page = *m_tabs[static_cast<std::size_t>(index)].page;
    if (!page.make)
        ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    if (page.make && (!page.mayOpen || page.mayOpen()))
        return createChildLayer(page);
    // The tapped page can't open, so the strip is told again which tab belongs to the page still
    // shown.
    m_strip->refresh(static_cast<int>(m_tabs.size()), m_shown ? indexOf(m_shown->type) : -1);
}

void ActivityMainLayer::createChildLayer(const EventPage& page) {
    activityState().childType = page.type;
    if (m_page)
        m_page->removeFromParent();
    m_shown = &page;
    m_page = page.make();
    if (!m_page)
        return;
    m_page->setClip(kRoom);
    addChild(m_page, -1);
    m_pic2->setVisible(page.type == EVENT_BIG_RECHARGE);
}
