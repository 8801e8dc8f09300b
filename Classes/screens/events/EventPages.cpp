// The table of event pages.
#include "Classes/screens/events/EventPages.h"

#include <algorithm>

#include "Classes/core/state/PveState.h"
#include "Classes/screens/events/ActivityFirecrackerLayer.h"
#include "Classes/screens/events/ActivityFirstRechargeLayer.h"
#include "Classes/screens/events/ActivityHotSpringLayer.h"
#include "Classes/screens/events/ActivityMonthCardLayer.h"
#include "Classes/screens/events/ActivityOfflinePower.h"
#include "Classes/screens/events/ActivityRebateLayer.h"
#include "Classes/screens/events/ActivityRecommendLayer.h"
#include "Classes/screens/events/ActivitySingleCharge.h"
#include "Classes/screens/events/ActivityTaskRewardMenu.h"
#include "Classes/screens/events/HalloweenLayer.h"
#include "Classes/screens/pve/MapLayer.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"

namespace {

// Ties each type of event to its icon, its title, the maker of its page and the checks that decide
// on its tab, its number and whether it may open. The small functions before the table are what
// its rows point to. They take no arguments and read the shared state or the config at each call,
// so their answers change along with it. Lookups by type search the same table.
template <class Page>
Ref<Node> make() {
    return create<Page>();
}

// Marks a tab without a page. Test `make` before calling it, since calling an empty
// `std::function` throws.
const std::function<Ref<Node>()> noPage;

// Scales the map, which is made for a whole screen, to fit below the tabs.
Ref<Node> makeMap() {
    constexpr float kScale = 0.875f;
    constexpr Point kPlace{0, -54};
    pveState().mapType = kActivityMaps;
    const auto map = create<MapLayer>();
    map->disableBtn();
    for (const auto& part : map->children())
        if (part->z() < -1)  // the map's background: the events' screen has its own
            part->setVisible(false);
    map->setScale(kScale);
    map->setPosition(kPlace);
    // The map sits in a plain layer, so that the page itself keeps its normal scale and position
    // and only the map inside is shrunk and moved.
    const auto page = create<Layer>();
    page->addChild(map);
    return page;
}

// Has a maker of its own because `make()` passes no arguments, and the layer's default kind is
// `screen`, which adds a background and shows the headline.
Ref<Node> makeExchange() {
    return create<HalloweenLayer>(HalloweenLayer::page);
}

// --- whether a page has a tab

bool always() {
    return true;
}
bool isEnabled(const char* key) {
    return GlobalConfig::GetInstance()->FindByKeyAsInt(key) != 0;
}
bool hasMonthCard() {
    return isEnabled("enable_activity_month_card");
}
bool hasRecommend() {
    return isEnabled("enable_activity_recommend");
}
bool hasNews() {
    return isEnabled("enable_activity_web");
}

// Exactly 0 seconds left counts as over, so the tab goes at that moment.
bool rebateRuns() {
    return activityState().g_consumeRecord.timeLeft.seconds() > 0;
}
bool bigRechargeRuns() {
    return activityState().g_singleRechargeRecord.timeLeft.seconds() > 0;
}

// --- how many rewards can be taken

template <class Info, class Tiers>
int countRewards(const Info& info, const Tiers& tiers) {
    // The tiers are pairs of a key and a tier, hence `second`. If the record lets the player take
    // two tiers out of five, the result is 2.
    return static_cast<int>(
        std::ranges::count_if(tiers, [&info](const auto& tier) { return info.canTake(tier.second); }));
}
int rebates() {
    return countRewards(activityState().g_consumeRecord,
                        CActivity::GetInstance()->GetConsumeTokenInfo().tiers);
}
int bigRecharges() {
    return countRewards(activityState().g_singleRechargeRecord,
                        CActivity::GetInstance()->GetSingleRechargeInfo().tiers);
}
int firstRecharge() {
    // The yes or no becomes the tab's number, 1 or 0.
    return isFirstRechargeRewardReady();
}
int hotSpring() {
    return activityState().hotSpring.canTake();
}

// --- whether a page may open; if not, a toast says why

bool mapIsOpen() {
    const bool isLocked = should_be_locked(SCENE_ACTIVITY_MAP);
    if (isLocked)
        ShowLightweightNotification(LocalizedText("map_activity_limit_tip"));
    return !isLocked;
}

// Each call that fails shows the toast, so ask this when the player tries to open a page, not to
// decide whether a tab is shown.
bool isOn(const char* feature) {
    const bool on = checkSwitch(feature);
    if (!on)
        ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    return on;
}
bool hotSpringIsOpen() {
    return isOn("hotSpring");
}
bool recommendIsOpen() {
    return isOn("Recommend");
}

// Rows that stop early leave `rewards` and `mayOpen` null. A row with only the last of them, like
// EVENT_RECOMMEND, must write the `nullptr` before it. Give each type one row, since the search by
// type stops at the first match.
const EventPage kPages[] = {
    // clang-format off
    {EVENT_MAP,            "act_icon_top1_png",  "acticity_pve",              makeMap, always, nullptr, mapIsOpen},
    {EVENT_ROCKETS,        "act_icon_top9_png",  "acticity_firecracker",      make<ActivityFirecrackerLayer>, always},
    {EVENT_REBATE,         "act_icon_top10_png", "acticity_rebate",           make<ActivityRebateLayer>, rebateRuns, rebates},
    {EVENT_TASKS,          "act_icon_top8_png",  "acticity_task_reward",      make<ActivityTaskRewardMenu>, always, ActivityTaskRewardMenu::countFinished},
    {EVENT_FIRST_RECHARGE, "act_icon_top2_png",  "acticity_first_charge",     make<ActivityFirstRechargeLayer>, always, firstRecharge},
    {EVENT_BIG_RECHARGE,   "act_icon_top4_png",  "acticity_single_charge",    make<ActivitySingleCharge>, bigRechargeRuns, bigRecharges},
    {EVENT_MONTH_CARD,     "act_icon_top3_png",  "acticity_month_card",       make<ActivityMonthCardLayer>, hasMonthCard},
    {EVENT_MISSED_POWER,   "act_icon_top13_png", "acticity_offline_title",    make<ActivityOfflinePower>, always},
    {EVENT_HOT_SPRING,     "act_icon_top5_png",  "acticity_hot_spring",       make<ActivityHotSpringLayer>, always, hotSpring, hotSpringIsOpen},
    {EVENT_RECOMMEND,      "act_icon_top12_png", "acticity_recommend",        make<ActivityRecommendLayer>, hasRecommend, nullptr, recommendIsOpen},
    {EVENT_EXCHANGE,       nullptr,              "acticity_holiday",          makeExchange, always},
    {EVENT_NEWS,           nullptr,              "activity_jingcaihuodong",   noPage, hasNews},
    // clang-format on
};

}  // namespace

// The span views a static table, so it and the pointers from `findEventPage()` stay valid while
// the game runs.
std::span<const EventPage> eventPages() {
    return kPages;
}

// Returns null for a type that has no row.
const EventPage* findEventPage(int type) {
    const auto* const page = std::ranges::find(kPages, type, &EventPage::type);
    return page == std::end(kPages) ? nullptr : page;
}

Ref<Sprite> iconOf(const EventPage& page) {
    if (page.icon)
        return create_sprite(page.icon);
    // Reached by rows without an icon key. The exchange takes its file name from the config, so
    // its picture can change without a change here; a further row without a key would get the
    // fixed picture.
    return Sprite::fromFile(page.type == EVENT_EXCHANGE
                                ? GlobalConfig::GetInstance()->FindByKey("activity_holiday_pic")
                                : "act_icon_top18.png");
}
