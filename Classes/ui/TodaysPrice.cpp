// Checks an order's terms before the order is sent.
#include "Classes/ui/TodaysPrice.h"

#include <memory>

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NewDay.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/WaitProgress.h"
#include "share/include/LocaleConfig.h"

// Compares the terms that the player saw with the current ones, at once or after a covered wait
// for the new day's values. Both paths end in `settle`, which calls `terms` only then, so 50 shown
// against 60 now leads to `offer`.
void payAsShown(Node& page, int shown, std::function<int()> terms, std::function<void()> pay,
                std::function<void()> offer) {
    const auto settle = [shown, terms = std::move(terms), pay = std::move(pay), offer = std::move(offer)] {
        if (terms() == shown)
            pay();
        else
            offer();
    };
    g_lander.noticeActivity();
    makeSureOfToday();
    if (!awaitsToday())
        return settle();
    // The callback needs the cover before `cover` has returned it, hence a shared slot that is
    // filled afterwards.
    const auto cover = std::make_shared<Weak<WaitProgress>>();
    const auto wait = WaitProgress::cover(sceneOf(page), [cover] { (*cover)->askToConnectAgain(); });
    *cover = wait.get();
    GameSceneManager::SharedGameSceneManager()->hold(*wait);
    wait->startTimer("today", {.realTime = true},
                     [wait = wait.get(), page = Weak<Node>(&page), settle](float) {
                         if (awaitsToday())
                             return;
                         const auto goOn = settle;  // a copy, since `wait->end()` destroys this function
                         // Read before `wait->end()`, which destroys `page` with this function. If
                         // the page has gone, neither `pay` nor `offer` is called.
                         const bool isHere = page && page->isOnStage();
                         wait->end();
                         if (isHere)
                             goOn();
                     });
}

void showNewDayMessage() {
    ShowLightweightNotification(LocalizedText("new_day"));
}
