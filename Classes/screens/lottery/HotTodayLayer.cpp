// The page "draw of the day".
#include "Classes/screens/lottery/HotTodayLayer.h"

#include "Classes/ui/Screen.h"

// Fits the draw page to the draw of the day, paid in gems. The flag is read from drawState() here
// because the base class is constructed before m_isEquipment has its value.
HotTodayLayer::HotTodayLayer()
    : DrawPage({drawState().todayIsEquipment ? "zhuangbeiniudan_ccbi" : "zuanshiniudan_ccbi", "gemNow",
                "gemCostNum", nullptr}) {}

bool HotTodayLayer::init() {
    if (!DrawPage::init())
        return false;
    const LotteryModeInfo& today = m_isEquipment ? g_lotteryEquipInfo : g_lotteryCardInfo;
    if (today.price() != 0)  // 0 until the server has sent the price
        write(m_title, today.title());
    return true;
}

void HotTodayLayer::bind(Bindings& file) {
    DrawPage::bind(file);
    file.member("title", m_title);
}

int HotTodayLayer::purse() const {
    return g_my_player_info.gems;
}
