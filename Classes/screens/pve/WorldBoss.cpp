// The page of the world boss.
#include "Classes/screens/pve/WorldBoss.h"

#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/screens/pve/ContinueFightLayer.h"
#include "Classes/ui/Screen.h"
#include "engine/director.h"

namespace {

// Connects the page's buttons and leads a fight through its stages. The fight button stores a
// handler in the formation's state and opens the formation; that handler starts the battle. A
// victory leads back to this page, while a defeat first offers the heroes who can still fight.
constexpr float kHealthLeft = 0.8f;
constexpr int kPickerTag = 43228910;

void leave() {
    BackToScene(SCENE_WORLD_BOSS);
}

void offerToGoOn() {
    Scene* const scene = director().runningScene();
    const auto picker =
        WorldBossLayer::getAvailableCardList().empty() ? nullptr : create<ContinueFightLayer>();
    if (!picker || !scene)
        return leave();
    // Removes a picker left from an earlier defeat, so that the scene holds one at most.
    scene->removeChildByTag(kPickerTag);
    scene->addChild(picker, 10, kPickerTag);
}

void fightBoss() {
    // The state is filled before the jump, for the formation to find. The handlers capture
    // nothing, so they don't depend on this page still existing.
    formationState() = {
        .previous_scene = SCENE_WORLD_BOSS, .finish_handler = [] {
            startStageBattle({.showsRewardsAfterLevelUp = false, .won = leave, .lost = offerToGoOn});
        }};
    JumpScene(SCENE_FORMATION);
}

}  // namespace

IdList WorldBossLayer::getAvailableCardList() {
    return getCardsForWorldBoss(true);
}

void WorldBossLayer::bind(Bindings& file) {
    file.members([](std::string_view name, Node& node) {
        if (name == "recoverButtonBg")
            node.setVisible(false);
        else if (name == "progressBar")
            node.setScaleX(kHealthLeft);
        return true;
    });
    file.button("returnButtonCallBack", leadTo(SCENE_HOME));
    file.button("ruleButtonCallBack", [] {});
    file.button("recoverButtonCallBack", [] {
        ShowAlertView("hehe", {{"sure", nullptr}, {"cancel", nullptr}});
    });
    file.button("fightButtonCallBack", fightBoss);
}

bool WorldBossLayer::init() {
    loadDesignerFile(*this, "world_boss_ccbi");
    return true;
}
