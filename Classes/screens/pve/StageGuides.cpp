// The hints that the team's leader gives on the list of stages.
#include "Classes/screens/pve/StageGuides.h"

#include <algorithm>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/GuideHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/LoseGuide.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TalkBox.h"
#include "engine/base/random.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/GlobalConfig.h"
#include "share/include/UnlockLevels.h"

namespace {

constexpr int kAdviceZ = 5;  // on the scene: above the chat button and the bars around the page

// --- new features

struct Unlock {
    std::string flag;  // saved on the server when the player has answered
    int level = 0;
    const char* text = nullptr;
    std::function<void()> lead;
};

void playStory(int stage) {
    guideHooks().setStoryStage(stage);
    JumpScene(SCENE_STORY);
}

// Whether the team already has a hero for its new place, so that no hint is needed. Only their number counts,
// since they may stand anywhere in the formation.
bool isPlaceUsed(std::size_t place) {
    return g_team_manager.getZeroRejectNowTeam().members.size() > place;
}

// If one level opens several features, the first in this list is offered first.
std::vector<Unlock> unlocks() {
    std::vector<Unlock> list = {
        {"unlock_skill_up", unlock_level(SCENE_SKILLS), "unlock_skill_up", [] { playStory(0); }},
        {"unlock_equipment", unlock_level(SCENE_EQUIPMENT), "unlock_equipment", [] { playStory(1); }},
        {"unlock_pvp", unlock_level(SCENE_PVP), "unlock_pvp", [] { JumpScene(SCENE_PVP); }},
        {"unlock_map_active", unlock_level(SCENE_ACTIVITY_MAP), "unlock_map_active",
         [] { openMap(kActivityMaps); }}};
    constexpr int kFirstLockedPlace = 2;  // players begin at level 2, with two open places
    for (int place = kFirstLockedPlace; place < static_cast<int>(std::size(g_unlock_team_slot_level));
         ++place)
        if (!isPlaceUsed(static_cast<std::size_t>(place)))
            list.push_back({formatText("unlock_team_slot_%d", place), g_unlock_team_slot_level[place],
                            "unlock_team_slot_info", [place] {
                                equipmentState() = {.selectHeroPlace = place};
                                JumpScene(SCENE_EQUIP_ARMY);
                            }});
    for (int slot = 0; slot < static_cast<int>(std::size(g_unlock_equip_slot_level)); ++slot)
        list.push_back({formatText("unlock_equip_slot_%d", slot), g_unlock_equip_slot_level[slot],
                        "unlock_equip_slot_info", [] { JumpScene(SCENE_EQUIP_ARMY); }});
    return list;
}

// --- advice after a defeat

// True for a normal stage of an ordinary map; false for the tower, event stages and elite stages.
bool isOnTheRoad(int battleId) {
    const BattleConfigClient& table = *BattleConfigClient::GetInstance();
    const BattleConfigStruct* const stage = table.FindBattle(battleId);
    const MapConfig* const map = stage ? table.getMapConfig(stage->mapId) : nullptr;
    return map && map->map_type == kOrdinaryMaps && stage->battle_type == kNormalStages;
}

// Returns the highest id of a normal stage that the player has won with all stars; 0 if there is none.
int easyStage() {
    const auto& stars = pveState().stars;
    for (auto stage = stars.rbegin(); stage != stars.rend(); ++stage)
        if (pveState().isMastered(stage->first) && isOnTheRoad(stage->first))
            return stage->first;
    return 0;
}

void replayEasyStage() {
    const BattleConfigStruct* const stage = BattleConfigClient::GetInstance()->FindBattle(easyStage());
    if (!stage)
        return;
    PveState& pve = pveState();
    pve.mapType = kOrdinaryMaps;
    pve.selectField(stage->mapId, stage->fieldId);
    pve.battleType = kNormalStages;
    JumpScene(SCENE_BATTLE_MENU);
}

struct Advice {
    const char* layoutKey;
    SCENE_ID screen;  // the advice is shown only if this screen is open to the player
    void (*lead)();
};
constexpr Advice kAdvice[] = {
    {"lose_guide_1_ccbi", SCENE_BATTLE_MENU, replayEasyStage},
    {"lose_guide_2_ccbi", SCENE_STRENGTHEN, [] { JumpScene(SCENE_STRENGTHEN); }},
    {"lose_guide_3_ccbi", SCENE_SKILLS, [] { JumpScene(SCENE_SKILLS); }},
    {"lose_guide_4_ccbi", SCENE_LOTTERY_GEM,
     [] {
         drawState().gemLotteryType = GEM_DRAWS_HEROES;
         JumpScene(SCENE_LOTTERY_GEM);
     }},
    {"lose_guide_5_ccbi", SCENE_EVOLUTION_CARDS, [] { JumpScene(SCENE_EVOLUTION_CARDS); }}};

// Leaves out advice that the player can't follow yet.
std::vector<Advice> usefulAdvice() {
    std::vector<Advice> useful;
    for (const Advice& advice : kAdvice)
        if (!should_be_locked(advice.screen) && (advice.lead != replayEasyStage || easyStage() != 0))
            useful.push_back(advice);
    return useful;
}

void showAdvice(Layer& screen, std::size_t page) {
    const std::vector<Advice> useful = usefulAdvice();
    const auto turnTo = [&screen](std::size_t next) { return [&screen, next] { showAdvice(screen, next); }; };
    LoseGuide::Advice advice{.layoutKey = useful[page].layoutKey,
                             .speaker = leaderKind(),
                             .confirm = useful[page].lead,
                             .page = page,
                             .pages = useful.size()};
    if (page > 0)
        advice.left = turnTo(page - 1);
    if (page + 1 < useful.size())
        advice.right = turnTo(page + 1);
    sceneOf(screen).addChild(create<LoseGuide>(std::move(advice)), kAdviceZ);
}

}  // namespace

bool PopupUnlockGuide(Layer& screen, std::function<void()> closed) {
    const std::vector<Unlock> all = unlocks();
    const auto unlock = std::ranges::find_if(all, [](const Unlock& one) {
        return one.level == g_my_player_info.level && !get_unlocked_flag(one.flag);
    });
    if (unlock == all.end() || leaderKind() == 0 || !screen.parent())
        return false;
    const auto box = create<TalkBox2>();
    box->SetConfigId(leaderKind());
    box->SetText(formatText(LocalizedText(unlock->text), unlock->level));
    box->SetConfirmHandler([unlock = *unlock] {
        mark_unlocked_flag(unlock.flag);
        unlock.lead();
    });
    box->SetCancelHandler([box = box.get(), flag = unlock->flag, closed = std::move(closed)] {
        mark_unlocked_flag(flag);
        box->RemoveSelf();
        closed();
    });
    sceneOf(screen).addChild(box, kAdviceZ + 1);
    return true;
}

void PopupLoseGuide(Layer& screen) {
    const int expertLevel =
        GlobalConfig::GetInstance()->FindByKeyAsInt("enable_lose_guide_when_lv_less_than");
    if (g_my_player_info.level >= expertLevel || !battleState().isLosed)
        return;
    battleState().isLosed = false;
    if (leaderKind() != 0 && screen.parent())
        showAdvice(screen,
                   static_cast<std::size_t>(engine::randomInteger(0, std::ssize(usefulAdvice()) - 1)));
}
