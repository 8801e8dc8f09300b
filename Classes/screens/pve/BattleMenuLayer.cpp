// The list of a place's stages.
#include "Classes/screens/pve/BattleMenuLayer.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/pve/MapLayer.h"
#include "Classes/screens/pve/StageGuides.h"
#include "Classes/ui/ActivityHours.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/StageChances.h"
#include "Classes/ui/TalkBox.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/GlobalConfig.h"
#include "share/include/PlotDialogueConfig.h"

namespace {

// Lists the stages of the place selected in pveState(), highest id first, and leads a touched
// stage to the choice of a helper. showKind() sets the kind of stages and their row layout, then
// findStages() works out m_showBattles and m_hasReward. fill() and touched() both turn a row index
// into a stage with these two, so the list must be told the new row count whenever they change.
// Requests for a reset or the reward come back through the On... callbacks, and fetchProgress()
// asks for fresh state and lists the stages again.
const Rect kList{15, 248, 594, 664};
constexpr Size kRow{594, 158};

const FieldConfig* chosenField() {
    return BattleConfigClient::GetInstance()->findField(pveState().selectMapId, pveState().selectFieldId);
}

FieldsRewardData chosenReward() {
    return {.mapId = pveState().selectMapId,
            .fieldId = pveState().selectFieldId,
            .battleType = pveState().battleType};
}

}  // namespace

void BattleMenuLayer::bind(Bindings& file) {
    file.member("difficultyBtn_01", m_normalBtn);
    file.member("difficultyText_01", m_normalText);
    file.member("difficultyBtn_02", m_eliteBtn);
    file.member("difficultyText_02", m_eliteText);
    file.member("emptyTipLabel", m_emptyTip);
    const auto turnTo = [this](int battleType) { return [this, battleType] { showKind(battleType); }; };
    file.button("difficultyClickCallback_01", turnTo(kNormalStages));
    file.button("difficultyClickCallback_02", turnTo(kEliteStages));
    file.button("returnCallback", leaveToMap);
}

bool BattleMenuLayer::init() {
    PveState& pve = pveState();
    // Cleared before the rows are made, because fill() sets it again when it meets an unfinished
    // stage.
    pve.plotDialogueId = 0;
    addBackground(*this);
    loadDesignerFile(*this, "pve_ccbi");
    m_list = create<RowList>(kList, kRow);
    m_list->touched = [this](int index) { touched(index); };
    addChild(m_list, -1);
    hearReplies(*this);
    showKind(pve.battleType);
    return true;
}

void BattleMenuLayer::onEnter() {
    Layer::onEnter();
    // The advice after a defeat is handed to the unlock guide as its continuation, and runs
    // directly only if PopupUnlockGuide returns false.
    const auto advise = [this] { PopupLoseGuide(*this); };
    if (!PopupUnlockGuide(*this, advise))
        advise();
}

// --- the list

void BattleMenuLayer::showKind(int battleType) {
    pveState().battleType = battleType;
    // Each button shows only while the other kind is listed, so for event stages both pairs are
    // hidden.
    for (Node* const node : std::initializer_list<Node*>{m_normalBtn, m_normalText})
        node->setVisible(battleType == kEliteStages);
    for (Node* const node : std::initializer_list<Node*>{m_eliteBtn, m_eliteText})
        node->setVisible(battleType == kNormalStages);
    // The row maker must be set before show(). Event stages share the layout of the normal ones.
    m_list->rows<BattleMenuCell>([this](BattleMenuCell& row, int index) { fill(row, index); },
                                 battleType == kEliteStages ? "pve_elite_tiem_ccbi" : "pve_normal_tiem_ccbi");
    findStages();
    m_list->show(countRows());
}

int BattleMenuLayer::countRows() const {
    // The flag counts as 0 or 1: seven stages and a reward make eight rows, with the reward in row
    // 0.
    return static_cast<int>(m_showBattles.size()) + m_hasReward;
}

void BattleMenuLayer::listStages() {
    findStages();
    m_list->refresh(countRows());
}

// Finds the open stages, and whether the reward is listed: all stages of this kind must be won, and the
// reward not claimed yet. Event stages have no reward.
void BattleMenuLayer::findStages() {
    const PveState& pve = pveState();
    m_showBattles.clear();
    m_hasReward = false;
    if (const FieldConfig* const field = chosenField()) {
        for (const auto& [id, battle] : field->battles)
            if (battle.battle_type == pve.battleType && pve.ifBattleCanOpen(id))
                m_showBattles.push_back(id);
        std::ranges::sort(m_showBattles, std::greater());
        const FieldProgress progress = pve.progressIn(*field, pve.battleType);
        // If the place isn't found this keeps its old value, but it is read only for the reward
        // row, which m_hasReward then rules out.
        m_isAllStarFull = progress.isMastered;
        m_hasReward = pve.battleType != kActivityStages && progress.isWon && !pve.hasRewardOf(chosenReward());
    }
    m_emptyTip->setVisible(m_showBattles.empty());
}

void BattleMenuLayer::fill(BattleMenuCell& row, int index) {
    if (m_hasReward && index == 0) {
        const FieldConfig* const field = chosenField();
        const bool isNormal = pveState().battleType == kNormalStages;
        // Event stages never have the reward row, so whatever isn't normal here is elite. A place
        // that isn't found shows 0 gems.
        return row.showReward(!field     ? 0
                              : isNormal ? field->type_0_award
                                         : field->type_1_award,
                              m_isAllStarFull);
    }
    // The reward shifts the stages down by one: with it, row 1 is m_showBattles[0]; without it,
    // row 0 is. touched() must use the same shift.
    const int id = m_showBattles[static_cast<std::size_t>(index - m_hasReward)];
    const BattleConfigStruct* const stage = BattleConfigClient::GetInstance()->FindBattle(id);
    if (!stage)
        return;
    // Remembers the unfinished stage for choose(), which looks for a dialogue only if the touched
    // stage has this id. If several such rows are filled, the last one counts.
    if (!pveState().finishedBattles.contains(id))
        pveState().plotDialogueId = id;
    row.showStage(*stage);
}

// --- starting a battle

void BattleMenuLayer::touched(int index) {
    if (m_hasReward && index == 0)
        return claimReward();
    const int id = m_showBattles[static_cast<std::size_t>(index - m_hasReward)];
    const BattleConfigStruct* const stage = BattleConfigClient::GetInstance()->FindBattle(id);
    if (!stage)
        return;
    if (g_my_player_info.level < stage->need_level)
        return ShowLightweightNotification(LocalizedText("dengjibuzu"));
    // Set before the remaining checks, so it keeps this id even if one of them ends the touch.
    g_selected_battle_id = id;
    if (isClosedNow(*stage))  // the stage may have closed since the page was opened
        return showReason(*this, {e_command::startBattle, e_command::battleProgress, BattleProgress::closed});
    // hasChance() has already shown its own box or notice when it returns false.
    if (!hasChance(*stage))
        return;
    if (CountDown::GetInstance()->get_player_power() < stage->need_power)
        return offerPower(*this, [this] { fetchProgress(); });
    if (!isCardBagFull(*this))
        choose(*stage);
}

// A stage that is new to the player may begin with a dialogue.
void BattleMenuLayer::choose(const BattleConfigStruct& stage) {
    // Drops the helper of an earlier battle, so that none is carried into this one.
    g_battle_friend = {};
    // Captures nothing, so it can run after the dialogue without depending on this page.
    const auto goOn = [] { JumpScene(SCENE_CHOOSE_HELPER); };
    const auto* const lines = pveState().plotDialogueId == stage.id
                                  ? PlotDialogueConfig::GetInstance()->GetLocaleContentBefore(stage.id)
                                  : nullptr;
    if (!lines)
        return goOn();
    auto talk = create<TalkBox>();
    talk->setFunc(goOn, *lines);
    parent()->addChild(talk, 1000);  // above the bars around the page
}

// --- stages without tries left

bool BattleMenuLayer::hasChance(const BattleConfigStruct& stage) {
    // Besides answering, this tells the player what to do when the tries are gone: buy a reset if
    // one is left, or else read a notice. The reset is numbered from 1, so after two used ones the
    // third is offered at its own price.
    const StageChances chances = chancesOn(stage);
    if (!chances.isUsedUp())
        return true;
    if (chances.resets > 0)
        resetCountPopbox(stage, chances.resetsUsed + 1);
    else
        showNotice(LocalizedText("numNotEnough"));
    return false;
}

void BattleMenuLayer::resetCountPopbox(const BattleConfigStruct& stage, int resetNumber) {
    const int price = GlobalConfig::GetInstance()->GetResetBattleToken(stage.battle_type, resetNumber);
    // Runs only once the player has agreed. The gems are compared with the price here, and if they
    // fall short no request is sent.
    const auto reset = [this, price, resetNumber, id = stage.id] {
        if (g_my_player_info.gems < price)
            return offerGems();
        requestOnce(*this, e_command::resetBattle, ReqResetBattle{.battleId = static_cast<std::uint32_t>(id)},
                    {.isThere =
                         [id, resetNumber, before = Belongings()] {
                             // At midnight the reset vanishes from `resetCounts`; the gems spent on it still
                             // prove it.
                             return pveState().resetCounts[id] == resetNumber || before.haveChanged();
                         }},
                    [this] { fetchProgress(); });
    };
    // The number that a reset would have now: 3 after two used ones, or 0 if the stage has tries
    // again and needs none.
    const auto used = [&stage] { return chancesOn(stage).isUsedUp() ? chancesOn(stage).resetsUsed + 1 : 0; };
    // `stage` is held by reference here and in `used`, so it must outlive the box. The last
    // callback asks hasChance() again, which either opens a new box with the current number and
    // price or finds tries, and then the new day is announced.
    const auto agree = [this, resetNumber, used, reset, &stage] {
        payAsShown(*this, resetNumber, used, reset, [this, &stage] {
            if (hasChance(stage))
                showNewDayMessage();
        });
    };
    ShowAlertView({.text = price > 0 ? formatText(LocalizedText("battle_sure_reset"), price)
                                     : LocalizedText("battle_sure_reset_2"),
                   .parent = this,
                   .buttons = {{LocalizedText("alertview_confirm"), agree},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

void BattleMenuLayer::OnResetBattleCallback(ResetBattleResult& reply) {
    // A reset changes the tries but not which stages are listed, so the rows are drawn again
    // without findStages().
    if (reply.success)
        m_list->refresh();
}

// --- the reward

void BattleMenuLayer::claimReward() {
    const FieldsRewardData reward = chosenReward();
    // Until all stars are won, touching the reward row does nothing.
    if (m_isAllStarFull)
        requestOnce(*this, e_command::claimFieldReward,
                    GetFieldRewards{.mapId = static_cast<std::uint32_t>(reward.mapId),
                                    .fieldId = static_cast<std::uint32_t>(reward.fieldId),
                                    .battleType = static_cast<std::uint32_t>(reward.battleType)},
                    {"task_success"}, [this] { fetchProgress(); });
}

void BattleMenuLayer::OnGetFieldRewardsCallback(GetFieldRewardsResult& reply) {
    if (!reply.success)
        return;
    ShowLightweightNotification(LocalizedText("task_success"));
    // Once the state knows the reward as claimed, its row goes and the stages move up by one, so
    // m_hasReward and the row count must be renewed together.
    listStages();
}

// --- refresh after a request that was refused or whose answer was lost

void BattleMenuLayer::fetchProgress() {
    // The list is drawn at once from the state at hand, and again in OnGetHasRewardField() when
    // the answer arrives.
    ask(*this, e_command::getFieldsWithReward);
    ask(*this, e_command::getPowerBuyCount, PowerBuyCount());
    listStages();
}

void BattleMenuLayer::OnGetHasRewardField(GetHasFieldsRewardResult&) {
    listStages();
}
