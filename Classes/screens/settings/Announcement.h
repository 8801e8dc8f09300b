// Broadcasts run through a strip near the top of the screens, one after another and the most important first.
// They also go into the chat, at once. A text that is interrupted by a change of screens goes on from where
// it was; where no screen takes them they wait.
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
    // The screen to run over from now on. It may leave without a word.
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
    std::map<int, std::deque<OneBroadcast>, std::greater<>> m_queue;  // by priority; none is empty
    std::string m_curShowingText;                                     // kept while it waits for a screen
    Weak<Node> m_strip, m_line;
    float m_curPos = 0;
};

// The scenes and the server's broadcasts reach the announcements from now on.
void registerMarquee();
