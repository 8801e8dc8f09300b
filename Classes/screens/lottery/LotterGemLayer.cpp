// The page where heroes or equipment are drawn for gems.
#include "Classes/screens/lottery/LotterGemLayer.h"

#include "Classes/core/NewDay.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/PVPSeasonRewardBox.h"
#include "Classes/ui/Screen.h"

namespace {

// Runs the gem draw page in two variants, fixed at construction by `drawState().gemLotteryType`.
// The hero variant adds a free draw and a stamp count; the equipment variant skips both. Stamps
// are asked for on entry, on renewal and from the chest box, and the reply updates both the label
// and `m_stamps`, which the box is given as a yes or no.
constexpr int kStampsForChest = 3;

}  // namespace

LotterGemLayer::LotterGemLayer()
    : DrawPage(drawState().gemLotteryType == GEM_DRAWS_EQUIPMENT
                   ? Names{"money_lottery_equipment_ccbi", "gemNow", "gemCostNum", "miniNum"}
                   : Names{"money_lottery_ccbi", "gemNow", "gemCostNum", "miniNum", true}) {}

bool LotterGemLayer::init() {
    hearRenewal(*this, [this] { askForStamps(); });
    return DrawPage::init();
}

void LotterGemLayer::bind(Bindings& file) {
    DrawPage::bind(file);
    // `m_tenClickTimes` stays unbound for equipment, so `askForStamps` must keep the same guard.
    if (m_isEquipment)
        return;
    file.member("tenClickTimes", m_tenClickTimes);
    file.button("claimCallback", [this] { claimCallback(); });
}

void LotterGemLayer::onEnter() {
    DrawPage::onEnter();
    askForStamps();
}

LotterType LotterGemLayer::drawType(bool ten) const {
    if (m_isEquipment)
        return DRAW_GEM_EQUIP;
    // A ten is never free, even while a free single draw is ready.
    return !ten && storeState().isGemDrawFree() ? DRAW_FREE_GEM : DRAW_GEM;
}

int LotterGemLayer::purse() const {
    return g_my_player_info.gems;
}

void LotterGemLayer::updateFreeDisplay() {
    if (!m_isEquipment)
        showFree(storeState().gemFreeCount.seconds(), formatText(LocalizedText("todayFreeTimes"), 1));
}

// --- the chest for stamps

void LotterGemLayer::askForStamps() {
    if (!m_isEquipment)
        ask(*this, e_command::getTenDraws);
}

void LotterGemLayer::OnReqTenLotteryCallback(TokenFreeLottery10Times& reply) {
    m_stamps = static_cast<int>(reply.count);
    write(m_tenClickTimes, formatText("%d/%d", m_stamps, kStampsForChest));
}

void LotterGemLayer::claimCallback() {
    const auto box = create<PVPSeasonRewardBox>(RwardBoxType::pvp);
    if (!box)
        return;
    // Two stamps pass false here, three or more pass true.
    box->setTenTimesAward(Lotterry10RewardConfig::GetInstance()->getReward(), m_stamps >= kStampsForChest,
                          [this] { ask(*this, e_command::getTenDraws); });
    addChild(box, 10000);
}
