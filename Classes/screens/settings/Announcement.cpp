// Runs broadcasts through a strip near the top of the screen.
#include "Classes/screens/settings/Announcement.h"

#include <algorithm>

#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/net/records/TaskMessages.h"
#include "Classes/screens/settings/BroadcastText.h"
#include "Classes/ui/MainFrameScene.h"
#include "engine/director.h"
#include "engine/sprite.h"

namespace {

// Broadcasts enter through `addAnnounceMent`, which writes each one with a text into the chat and
// queues it by priority. While a host layer is registered, `displayContent` takes the next one
// that yields a text, and `showStrip` builds the nodes and the timer that moves the line. When the
// line has left the strip, `displayDone` starts the next round. The current text and its position
// are kept apart from the strip, so another host can go on with a half-read text.
// `registerMarquee` connects all this to the scenes' hooks and the server's pushes.
constexpr int kStripLevel = 1000, kStripTag = 1100100;
constexpr float kPointsPerSecond = 64;
constexpr float kMargin = 12;
// On screens with a player bar the strip lies on the bar's lower rim, between the numbers and the page's
// title. On other screens it is a thin transparent band at the top, where it covers no text.
constexpr float kHeight = 24, kBelowTop = 150;
constexpr float kLowHeight = 20, kFromRim = 18;
constexpr int kThin = 110;

float stripWidth() {
    return director().designSize().width - 2 * kMargin;
}

}  // namespace

// --- queue

void Announcement::addAnnounceMent(const Broadcasts& news) {
    for (const OneBroadcast& one : news.broadcasts) {
        m_queue[one.priority].push_back(one);
        ChatMessage message{
            .channel = CHAT_WORLD, .kind = ChatMessage::bySystem, .text = getDisplayPureTextWithBrocast(one)};
        if (!message.text.empty())  // empty for a hero or gear that the client's tables lack
            pushHandlers().chatMessage(message);
    }
    // An unfinished text is never interrupted, not even by a higher priority; the new broadcasts
    // wait for `displayDone`.
    if (m_curShowingText.empty())
        displayContent();
}

// The queue must not be empty: `displayContent` checks `hasAnnounce` first. The map sorts its keys
// downwards, so the first list has the highest priority, and within it the oldest broadcast goes
// first. An emptied list is erased, because `hasAnnounce` looks only at the map.
OneBroadcast Announcement::shouldDisplayAnnounce() {
    const auto first = m_queue.begin();
    OneBroadcast next = std::move(first->second.front());
    first->second.pop_front();
    if (first->second.empty())
        m_queue.erase(first);
    return next;
}

void Announcement::clearAllData() {
    // This forgets the host as well, so later broadcasts only queue up until a screen registers
    // again.
    unregister();
    m_queue.clear();
    m_curShowingText.clear();
}

// --- screen

void Announcement::registerWithTarget(Layer* host) {
    unregister();
    m_host = host;
    if (m_curShowingText.empty())
        displayContent();
    else
        showStrip();
}

void Announcement::unregister() {
    if (m_strip)
        m_strip->removeFromParent();
    m_strip = nullptr;
    m_host = nullptr;
}

// --- display

void Announcement::displayContent() {
    if (!m_host)
        return;
    // Broadcasts without a text are dropped here, so one of them can't hold up those behind it.
    while (m_curShowingText.empty() && hasAnnounce())
        m_curShowingText = getDisplayTextWithBrocast(shouldDisplayAnnounce());
    if (m_curShowingText.empty())
        return;
    // The left end of the line starts at the right end of the strip, where the clip hides it.
    m_curPos = stripWidth();
    showStrip();
}

void Announcement::showStrip() {
    if (!m_host)
        return;
    const auto* const frame = dynamic_cast<const MainFrameScene*>(m_host.get());
    const bool hasBar = frame && frame->hasPlayerBar();
    const float height = hasBar ? kHeight : kLowHeight;
    const auto strip = create<Node>();
    strip->setContentSize({stripWidth(), height});
    if (const auto band = Sprite::fromFile("toast.png")) {  // a band with soft ends
        band->setScale(stripWidth() / band->contentSize().width, height / band->contentSize().height);
        band->setPosition(stripWidth() / 2, height / 2);
        if (!hasBar)
            band->setOpacity(kThin);
        strip->addChild(band);
    }
    strip->setClip(Rect(Point{}, strip->contentSize()));
    strip->setPosition(kMargin, director().designSize().height - (hasBar ? kBelowTop : kFromRim));
    const auto line = makeMarkedLine(m_curShowingText);
    line->setScale(std::min(1.0f, height / line->contentSize().height));
    line->setPosition(m_curPos, (height - line->boundingBox().height) / 2);
    strip->addChild(line);
    strip->startTimer("scroll", {}, [this](float seconds) { updateTextPos(seconds); });
    m_host->addChild(strip, kStripLevel, kStripTag);
    m_strip = strip;
    m_line = line;
}

void Announcement::updateTextPos(float seconds) {
    m_curPos -= kPointsPerSecond * seconds;
    m_line->setPositionX(m_curPos);
    // The position is that of the line's left end, so the text has gone once it lies a full scaled
    // width below zero. In a strip 600 wide, a line of 200 travels 800 points, which takes 12.5
    // seconds.
    if (m_curPos < -m_line->boundingBox().width)
        displayDone();
}

void Announcement::displayDone() {
    m_strip->removeFromParent();
    m_strip = nullptr;
    // Must come before `displayContent`, which takes a new broadcast only if the current text is
    // empty; otherwise the same text would run again.
    m_curShowingText.clear();
    displayContent();
}

void registerMarquee() {
    Announcement::ReleaseInstance();
    NoticeHooks& hooks = noticeHooks();
    // The functions ask for the instance at each call instead of keeping a pointer, so they don't
    // depend on the one that existed at registration.
    hooks.attachMarquee = [](Layer* host) { Announcement::GetInstance()->registerWithTarget(host); };
    hooks.detachMarquee = [] { Announcement::GetInstance()->unregister(); };
    hooks.clearMarquee = [] { Announcement::GetInstance()->clearAllData(); };
    pushHandlers().broadcasts = [](Broadcasts& news) { Announcement::GetInstance()->addAnnounceMent(news); };
}
