// The table of event pages. A new page needs an `ActivityType` and a row in EventPages.cpp, from which the
// hub makes the page and its tab:
//
//     {EVENT_TASKS, "act_icon_top8_png", "acticity_task_reward", make<ActivityTaskRewardMenu>, always,
//      ActivityTaskRewardMenu::countFinished},
//
// A page is a layer of the window's size that listens to replies itself. Only the part below the tabs, from
// y 134 to 766, is visible and can be touched.
#pragma once

#include <functional>
#include <span>

#include "Classes/core/names.h"
#include "Classes/core/state/ActivityState.h"
#include "engine/sprite.h"

struct EventPage {
    ActivityType type;
    const char* icon;                 // key of the tab's picture; null: `iconOf()` finds it
    const char* title;                // key of the tab's text
    std::function<Ref<Node>()> make;  // empty: a tab without a page
    bool (*shows)();                  // whether the page has a tab now
    int (*rewards)() = nullptr;       // number on the page's tab: rewards that can be taken; null: none
    bool (*mayOpen)() = nullptr;      // whether the page may open; if not, shows a toast; null: always
};

// The node that a page's requests cover while they wait: the hub, so that its tabs are covered too.
inline Node& hubOf(Node& page) {
    return page.parent() ? *page.parent() : page;
}

// All event pages, in the order of their tabs.
std::span<const EventPage> eventPages();
const EventPage* findEventPage(int type);
Ref<Sprite> iconOf(const EventPage& page);
