// The pages of events. Whoever builds one puts its maker into the table (EventPages.cpp); the hub shows its
// tab and opens it:
//
//     {EVENT_TASKS, "act_icon_top8_png", "acticity_task_reward", make<ActivityTaskRewardMenu>, always,
//     finished},
//
// A page is a layer of the window's size that hears the replies by itself. It is seen, and can be touched, in
// the room below the tabs, y 134 to 766.
#pragma once

#include <functional>
#include <span>

#include "Classes/core/names.h"
#include "Classes/core/state/ActivityState.h"
#include "engine/sprite.h"

struct EventPage {
    ActivityType type;
    const char* icon;                 // key of its picture
    const char* title;                // key of its name
    std::function<Ref<Node>()> make;  // empty: a tab without a page
    bool (*shows)();                  // its tab; an event that has ended loses it
    int (*rewards)() = nullptr;       // how many wait to be taken; the tab tells
    bool (*mayOpen)() = nullptr;      // says to the player why not
};

// Over this the page asks and waits, so that the tabs are covered too.
inline Node& hubOf(Node& page) {
    return page.parent() ? *page.parent() : page;
}

// In the order of the tabs.
std::span<const EventPage> eventPages();
const EventPage* findEventPage(int type);
Ref<Sprite> iconOf(const EventPage& page);
