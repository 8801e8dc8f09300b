// The map of the camp war.
#include "Classes/screens/pvp/WorldWarMainPage.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/screens/battle/WinTheAncientBattle.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "share/include/AncientRuinsConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Shows the three lanes of the camp war with towers, scores and clocks, and lets the player attack
// a lane or buy his revival. Each state of the war goes through `refreshPage`, which turns the
// seconds in the message into moments of the server's clock, so that a timer can count down
// between answers. An attack first asks for the current state, and the formation opens only if the
// answer still allows it. The chosen lane stays in `g_ancient_attack_tower`, where
// `fightOnInCampWar` finds it for the next fight.
constexpr const char* kLanes[] = {"up", "mid", "down"};
constexpr const char* kSides[] = {"self", "enemy"};  // the layout's names for the camps, Aurel and Noxen
// Pictures are indexed like `kSides`: 0 for Aurel, 1 for Noxen.
constexpr const char* kTowers[] = {"war_tower_aurel.png", "war_tower_noxen.png"};
constexpr const char* kRuins[] = {"war_ruin_aurel.png", "war_ruin_noxen.png"};
constexpr int kLaneCount = 3;
constexpr const char* kAttacks[] = {"%s_tower_btn", "%s_tower_sign"};  // a tower's sign is a button too

int lifeAt(const std::vector<std::int32_t>& lives, int lane) {
    // A lane missing from the message counts as life 0. A negative lane becomes a huge number in
    // the cast and gives 0 as well.
    return static_cast<std::size_t>(lane) < lives.size() ? lives[static_cast<std::size_t>(lane)] : 0;
}

// One fallen tower, of either camp, ends the fight for the lane.
bool isStanding(const AncientRuinsBattleInfo& war, int lane) {
    return lifeAt(war.aurelLives, lane) > 0 && lifeAt(war.noxenLives, lane) > 0;
}

std::string lifeText(int life, std::uint32_t fullLife) {
    const int left = std::max(0, life);
    // Tenths of a percent, rounded down: 1234 of 5000 gives 246, shown as "(24.6%)". The product
    // is 64 bits wide so that large lives do not overflow, and a full life of 0 gives 0 instead of
    // a division by zero.
    const std::int64_t thousandths = fullLife == 0 ? 0 : std::int64_t{1000} * left / fullLife;
    return TransformNumberIntoDigit(left) + formatText("(%d.%d%%)", thousandths / 10, thousandths % 10);
}

void openFormation() {
    // Replaces the whole state, so nothing of an earlier formation remains, and does so before the
    // page opens.
    formationState() = {.previous_scene = SCENE_CAMP_WAR, .finish_handler = [] { startPlayerBattle(true); }};
    JumpScene(SCENE_FORMATION);
}

}  // namespace

// Continues in the lane attacked last, without a new choice on the map. If the war is over or a
// tower of that lane has fallen, the map opens instead.
void fightOnInCampWar(const AncientRuinsBattleInfo& war) {
    if (war.state == war.goesOn && isStanding(war, g_ancient_attack_tower))
        openFormation();
    else
        BackToScene(SCENE_CAMP_WAR);
}

bool WorldWarMainPage::init() {
    m_ccb = create<Q9CCB>(designerFileOf("the_war_map_ccbi"));
    // Both buttons of a lane lead to the same attack: "up_tower_btn" and "up_tower_sign" pass 0.
    for (int lane = 0; lane < kLaneCount; ++lane)
        for (const char* const button : kAttacks)
            m_ccb->setSelector(formatText(button, kLanes[lane]), [this, lane] { attack(lane); });
    // Both icons get the handler, but `showClocks` enables only that of the player's own camp, and
    // only while he is dead.
    for (const char* const side : kSides)
        m_ccb->setSelector(formatText("%s_icon_btn", side), [this] { resurrectionPlayer(); });
    m_ccb->setSelector("refersh_btn", [this] { request(*this, e_command::getCampBattle); });
    addChild(m_ccb);
    hearReplies(*this);
    startTimer("clocks", {.interval = 1}, [this](float) {
        showClocks();
        refreshAfterWar();
    });
    // A state already at hand fills the page until the answer to the request in `onEnter` arrives.
    if (g_ancient_battle_info)
        refreshPage(*g_ancient_battle_info);
    return true;
}

void WorldWarMainPage::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getCampBattle);
}

// --- display

void WorldWarMainPage::refreshPage(const AncientRuinsBattleInfo& war) {
    const bool goesOn = war.state == war.goesOn;
    for (const char* const label :
         {"kill_record_label", "aurrel_kill_record_label", "noxen_kill_record_label", "glory_value_label",
          "aurrel_glory_value_label", "noxen_glory_value_label"})
        m_ccb->setLabelVisible(label, goesOn);
    for (const char* const lane : kLanes)
        for (const char* const side : kSides) {
            const std::string life = formatText("%s_%s_tower_life", side, lane);
            m_ccb->setLabelVisible(life, goesOn);
            m_ccb->setSpriteVisible(life + "_mask", goesOn);
        }
    const std::int64_t now = serverNow();
    // The members from here to `m_end` have to be set before `showClocks`, which reads them. With
    // the clock at 1000 and 30 seconds to revival, `m_revival` is 1030 and the page counts down
    // from 30.
    m_camp = war.camp;
    m_goesOn = goesOn;
    // Outside the war 0 makes the player count as alive, so no countdown is shown.
    m_revival = goesOn ? now + war.reviveSeconds : 0;
    m_end = now + war.endSeconds;
    showClocks();
    // If the war is out of reach, the message lacks the lives, and the score shown stays.
    if (!war.aurelLives.empty() || !war.noxenLives.empty()) {
        // A camp scores with the fallen towers of the other one: Noxen lives of 0, 500 and 0 give
        // Aurel 2.
        m_ccb->setBmlabelString("aurrel_score", formatText("%d", std::ranges::count(war.noxenLives, 0)));
        m_ccb->setBmlabelString("noxen_score", formatText("%d", std::ranges::count(war.aurelLives, 0)));
    }
    showTowers(war);
    // The labels for kills and glory are hidden now, so their values need no update.
    if (!goesOn)
        return;
    for (const auto& [label, value] : {std::pair("aurrel_kill_record_label", war.aurelKills),
                                       {"aurrel_glory_value_label", war.aurelGlory},
                                       {"noxen_kill_record_label", war.noxenKills},
                                       {"noxen_glory_value_label", war.noxenGlory}})
        m_ccb->setLabelString(label, formatText("%d", value));
}

void WorldWarMainPage::showTowers(const AncientRuinsBattleInfo& war) {
    // Only lanes with a life for both camps are drawn; a message without lives leaves the towers
    // as they are.
    const int lanes = std::min(
        {kLaneCount, static_cast<int>(war.aurelLives.size()), static_cast<int>(war.noxenLives.size())});
    for (int lane = 0; lane < lanes; ++lane) {
        const int aurel = lifeAt(war.aurelLives, lane), noxen = lifeAt(war.noxenLives, lane);
        m_ccb->setLabelString(formatText("self_%s_tower_life", kLanes[lane]), lifeText(aurel, war.fullLife));
        m_ccb->setLabelString(formatText("enemy_%s_tower_life", kLanes[lane]), lifeText(noxen, war.fullLife));
        // The life chooses between tower and ruin, then `camp` picks that side's picture.
        for (std::size_t camp = 0; camp < std::size(kSides); ++camp)
            m_ccb->setSpritePic(formatText("%s_%s_tower", kSides[camp], kLanes[lane]),
                                ((camp == 0 ? aurel : noxen) > 0 ? kTowers : kRuins)[camp]);
        const bool stands = isStanding(war, lane), canAttack = stands && war.state == war.goesOn;
        for (const char* const attack : kAttacks) {
            const std::string button = formatText(attack, kLanes[lane]);
            m_ccb->setButtonEnable(button, canAttack);
            m_ccb->setButtonVisible(button, canAttack);
        }
        const std::string sign = formatText("%s_tower_spr", kLanes[lane]);
        Node* const clash = m_ccb->sprite(sign);
        if (!clash)
            continue;
        // Each refresh comes through here, so without the stop a new pulse would be added to the
        // one still running.
        clash->stopAllActions();
        if (stands) {
            clash->runAction(forever(sequence({scaleTo(0.5f, 1.03f, 1.03f), scaleTo(1, 0.85f, 0.85f)})));
            continue;
        }
        // The pulse may have stopped at another size, so a fallen lane gets a fixed one.
        clash->setScale(0.9f);
        m_ccb->setSpritePic(sign, client_res_config::GetInstance()->FindByKey(
                                      aurel < 1 ? "ancientRuinsAurelLogo_png" : "ancientRuinsNoxenLogo_png"));
    }
}

bool WorldWarMainPage::isAlive() const {
    // The second of revival itself already counts as alive, so a countdown never shows 0.
    return m_revival <= serverNow();
}

void WorldWarMainPage::showClocks() {
    const std::int64_t now = serverNow(), left = std::max<std::int64_t>(0, m_end - now);
    // Minutes and seconds are separate labels: 125 seconds give "02" and "05".
    m_ccb->setLabelString("ancient_deadline_miu", formatText("%02d", left / 60));
    m_ccb->setLabelString("ancient_deadline_sec", formatText("%02d", left % 60));
    for (std::uint32_t camp = 0; camp < std::size(kSides); ++camp) {
        // The page knows only the player's own revival, so the other camp's icon stays disabled
        // and without a countdown.
        const bool isDead = camp == m_camp && !isAlive();
        const std::string time = formatText("%s_born_time", kSides[camp]);
        m_ccb->setButtonEnable(formatText("%s_icon_btn", kSides[camp]), isDead);
        m_ccb->setBmlabelVisible(time, isDead);
        if (isDead)
            m_ccb->setBmlabelString(
                time, formatText(LocalizedText("ancientRuinsResurrectionTip"), m_revival - now));
    }
}

// Asks for the result when the war ends while the page is open.
void WorldWarMainPage::refreshAfterWar() {
    constexpr int kPause = 15;
    const std::int64_t now = serverNow();
    // While the answers still report a running war, the question is repeated, but at most every 15
    // seconds. `refreshPage` ends this by clearing `m_goesOn`.
    if (!m_goesOn || now <= m_end || now < m_nextAsked)
        return;
    m_nextAsked = now + kPause;
    ask(*this, e_command::getCampBattle);
}

// --- attacking

void WorldWarMainPage::attack(int lane) {
    if (!isAlive())
        return ShowLightweightNotification(LocalizedText("AncientPlayerDeadReqBattleTip"));
    g_ancient_attack_tower = lane;
    // Tells the answer to an attack from those to a refresh, which only update the page. Lane and
    // flag are set before the request, since the answer reads both.
    m_attackPending = true;
    request(*this, e_command::getCampBattle);
}

// If a tower of the lane has fallen meanwhile, no formation opens.
void WorldWarMainPage::OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) {
    refreshPage(reply);
    // Cleared by the first answer, even if the attack is no longer possible; otherwise a later
    // refresh could open the formation unasked.
    const bool attacks = std::exchange(m_attackPending, false);
    // `campWarGoesOn` stands first so that it is called for each answer, not just for attacks.
    if (campWarGoesOn(*this, reply) && attacks && isStanding(reply, g_ancient_attack_tower))
        openFormation();
}

// --- reviving

void WorldWarMainPage::resurrectionPlayer() {
    const auto confirmed = [this] {
        // The player may have revived while the box was open, and then nothing is requested.
        if (!isAlive())
            requestOnce(*this, e_command::reviveInCampWar, {"AncientBattleReviveSuccess"},
                        [this] { request(*this, e_command::getCampBattle); });
    };
    ShowAlertView(
        formatText(LocalizedText("ancientRuinsBuyResurrection"), AncientRuinsConfig::GetInstance()->mai_huo),
        {{LocalizedText("alertview_confirm"), confirmed}, {LocalizedText("alertview_cancel"), nullptr}});
}

void WorldWarMainPage::OnReqAncientReviveCallback(ReqAncientRevive& reply) {
    if (reply.result != reply.revived)
        return;
    ShowLightweightNotification(LocalizedText("AncientBattleReviveSuccess"));
    // 0 lies before any server time, so `isAlive` holds at once, and `showClocks` removes the
    // countdown without waiting for the timer or the next state.
    m_revival = 0;
    showClocks();
}
