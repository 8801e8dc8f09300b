// Runs broadcasts through a strip near the top of the screen, one after another, the most important first.
// They are also written into the chat at once. A change of screens doesn't restart a running text; where a
// screen shows no broadcasts, they wait.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>

#include "Classes/core/names.h"
#include "Classes/net/records/TaskMessages.h"
#include "engine/node.h"
#include "share/include/SingleInstance.h"

class Announcement : public SingleInstance<Announcement> {
public:
    void addAnnounceMent(const Broadcasts& news);
    // Sets the screen that shows the strip. The screen may be deleted without `unregister`.
    void registerWithTarget(Layer* host);
    void unregister();
    void clearAllData();

    bool hasAnnounce() const { return !m_queue.empty(); }
    bool isShowing() const { return m_strip != nullptr; }

private:
    OneBroadcast shouldDisplayAnnounce();
    void displayContent();
    void displayDone();
    void showStrip();
    void updateTextPos(float seconds);

    Weak<Layer> m_host;
    std::map<int, std::deque<OneBroadcast>, std::greater<>> m_queue;  // by priority; no queue is empty
    std::string m_curShowingText;  // the unfinished text, kept across screens
    Weak<Node> m_strip, m_line;
    float m_curPos = 0;
};

// Sets the functions with which scenes show the strip, and the one that gets the server's broadcasts.
void registerMarquee();
