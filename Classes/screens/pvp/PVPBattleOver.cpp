// The result of a battle between players.
#include "Classes/screens/pvp/PVPBattleOver.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/screens/pvp/WorldWarMainPage.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "engine/audio.h"
#include "engine/color_layer.h"

namespace {

// Shows the outcome of the fight in g_battle_info and leads on from it by touch. onEnter() darkens
// the page, fills in three numbers and opens the view of victory or defeat. A defeat can be left
// at once, while a victory first slides in its texts and shows its stars; touches have no effect
// until EnableSkip() sets m_mayLeave. A touch then opens the next scene or, in the camp war, a box
// built from g_ancient_battle_progress, whose button to continue requests the next battle's data.
constexpr float pvp_show_interval = 0.15f, pvp_text_movein_time = 0.2f;

void returnToCampWar() {
    BackToScene(SCENE_CAMP_WAR);
}

}  // namespace

// After a victory the player may attack again at once.
void PVPBattleOverLayer::showCampWarResult() {
    const AncientRuinsBattleProgress& war = g_ancient_battle_progress;
    // A result other than 0 skips the box and leads straight back to the camp war.
    if (war.result != 0)
        return returnToCampWar();
    const int glory = war.glory(), inARow = war.inARow(), honor = war.honorGained();
    // The text keys are numbered from 1 to 10, and the sign of inARow picks the set: 14 gives
    // victory text 10, -3 gives defeat text 3, and 0 gives defeat text 1.
    const int step = std::clamp(std::abs(inARow), 1, 10);
    if (inARow < 1)
        return ShowAlertView(
            formatText(LocalizedText(formatText("ancientRuinsBattleLoseTip_%d", step)), glory),
            {{LocalizedText("ancientRuinsLoseBackToBaseBtn"), returnToCampWar}});
    ShowAlertView(
        formatText(LocalizedText(formatText("ancientRuinsBattleWinTip_%d", step)), inARow, honor, glory),
        {{LocalizedText("ancientRuinsWinContinueBtn"), [this] { request(*this, e_command::getCampBattle); }},
         {LocalizedText("ancientRuinsWinBackToBaseBtn"), returnToCampWar}});
}

void PVPBattleOverLayer::OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) {
    fightOnInCampWar(reply);
}

void PVPBattleOverLayer::onEnter() {
    Layer::onEnter();
    listenToTouches(0, false);
    addChild(create<ColorLayer>(Color{0, 0, 0}, 200), -1);
    loadDesignerFile(*this, "win_pvp_ccbi");
    hearReplies(*this);
    const BattleResult& result = g_battle_info.result;
    m_show.write({result.total_round, mostKills(g_battle_info), result.total_fall});
    const bool won = isWon(g_battle_info);
    m_show.open(*this, won);
    if (!won)
        return EnableSkip();
    m_show.slideIn(pvp_show_interval, pvp_text_movein_time);
    // A victory gets at least one star, even if starsOf() gives 0. showStars() relies on this, as
    // it takes its last delay from count - 1.
    showStars(std::max(1, starsOf(result)));
}

void PVPBattleOverLayer::showStars(int count) {
    constexpr float kTitle = 0.25f;  // seconds until the title has landed
    for (int star = 0; star < count; ++star)
        ResultShow::showStar(*this, star, kTitle + static_cast<float>(star) * pvp_show_interval);
    // This is the delay of the last star: with three stars they are due at 0.25, 0.40 and 0.55
    // seconds, and the page can be left from 0.55 on.
    after(kTitle + static_cast<float>(count - 1) * pvp_show_interval, [this] { EnableSkip(); });
}

void PVPBattleOverLayer::EnableSkip() {
    m_mayLeave = true;
    m_show.showSkipTip();
}

void PVPBattleOverLayer::onExit() {
    audio().stopMusic();
    // onEnter() builds the page anew each time, so without this a second entry would stack another
    // set of children on the old one.
    removeAllChildren();
    Layer::onExit();
}

void PVPBattleOverLayer::touchEnded(Touch&) {
    if (!m_mayLeave || isBoxOpen())  // the box may have opened while a second finger touched the page
        return;
    if (battleState().isCampWar)
        showCampWarResult();
    else
        JumpScene(SCENE_PVP_WIN);
}
