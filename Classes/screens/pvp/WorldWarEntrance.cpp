// The entrance of the camp war, and the page of its rules.
#include "Classes/screens/pvp/WorldWarEntrance.h"

#include "Classes/core/NewDay.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/screens/battle/WinTheAncientBattle.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "share/include/AncientRuinsConfig.h"

namespace {

constexpr int kGateCloses = 300;  // seconds before the war

// Before the war `mayJoin` shows whether the player has joined; later his camp shows it.
bool hasJoined() {
    const AncientRuinsInitCamp* const war = g_ancient_ruins_info.get();
    if (!war || war->secondsToStart != 0)
        return war && war->mayJoin == 0;
    return war->camp == war->aurel || war->camp == war->noxen;
}

}  // namespace

bool WorldWarEntrance::init() {
    m_ccb = create<Q9CCB>(designerFileOf("the_war_ccbi"));
    m_ccb->setSelector("returnBtn", [] { JumpScene(SCENE_HOME); });
    m_ccb->setSelector("rulesBtn", [] { JumpScene(SCENE_CAMP_WAR_RULES); });
    m_ccb->setSelector("join_ancient_battle_btn", [this] { join(); });
    for (const char* const button : {"velan_startWar_Btn", "morro_startWar_Btn"})
        m_ccb->setSelector(button, [this] { request(*this, e_command::getCampBattle); });
    addChild(m_ccb);
    hearReplies(*this);
    hearRenewal(*this, [this] { ask(*this, e_command::getCampWar); });
    if (g_ancient_ruins_info)
        setInterfaceState(*g_ancient_ruins_info);
    return true;
}

void WorldWarEntrance::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getCampWar);
}

std::int64_t WorldWarEntrance::secondsLeft() const {
    return std::max<std::int64_t>(0, m_start - serverNow());
}

// Before the war all players wait. In the war each camp has its own button to enter, and players without a
// camp can still join.
void WorldWarEntrance::setInterfaceState(const AncientRuinsInitCamp& war) {
    const bool waits = war.secondsToStart != 0;
    const bool isAurel = !waits && war.camp == war.aurel, isNoxen = !waits && war.camp == war.noxen;
    const bool isOutside = !isAurel && !isNoxen, mayJoin = isOutside && (!waits || war.mayJoin != 0);
    m_ccb->setSpriteVisible("velan_startWar_Btn_Parent", isAurel);
    m_ccb->setSpriteVisible("morro_startWar_Btn_Parent", isNoxen);
    m_ccb->setSpriteVisible("jion_btn_parent", isOutside);
    m_ccb->setSpriteVisible("jion_spr", mayJoin);
    m_ccb->setSpriteVisible("has_join_spr", !mayJoin);
    if (war.camp == war.aurel || war.camp == war.noxen)
        m_ccb->setLabelString("joined_tip",
                              LocalizedText(war.camp == war.aurel ? "joined_aurel" : "joined_noxen"));
    m_ccb->setButtonEnable("velan_startWar_Btn", isAurel);
    m_ccb->setButtonEnable("morro_startWar_Btn", isNoxen);
    m_ccb->setButtonEnable("join_ancient_battle_btn", mayJoin);
    m_start = waits ? serverNow() + war.secondsToStart : 0;
    if (!waits) {
        m_ccb->setLabelString("jion_count_down", LocalizedText("camp_war_is_on"));
        return stopTimer("start");
    }
    startTimer("start", {.interval = 1}, [this](float) { countDownAncientStart(); });
    countDownAncientStart();
}

void WorldWarEntrance::countDownAncientStart() {
    const std::int64_t minutes = (secondsLeft() + 59) / 60;
    m_ccb->setLabelString("jion_count_down",
                          formatText(LocalizedText("count_down_tip"), minutes / 60, minutes % 60));
    if (minutes > 0 || !g_ancient_ruins_info)
        return;
    g_ancient_ruins_info->secondsToStart = 0;
    const bool hasJoined = g_ancient_ruins_info->mayJoin == 0;
    setInterfaceState(*g_ancient_ruins_info);
    if (hasJoined)
        after(1, [this] { enterWithoutBoxes(); });  // a second later, so that the server has begun the war
}

// Waits until no box is open: the player may be writing in the chat.
void WorldWarEntrance::enterWithoutBoxes() {
    if (isBoxOpen())
        return after(1, [this] { enterWithoutBoxes(); });
    request(*this, e_command::getCampBattle);
}

// In the last five minutes before the war nobody can join: shows a toast and returns true.
bool WorldWarEntrance::refuseIfClosed() const {
    const std::int64_t left = secondsLeft();
    if (left <= 0 || left >= kGateCloses)
        return false;
    ShowLightweightNotification(
        formatText(LocalizedText("AncientJoinTimeOutTip"), AncientRuinsConfig::GetInstance()->start_time));
    return true;
}

void WorldWarEntrance::join() {
    if (refuseIfClosed())
        return;
    const auto confirmed = [this] {
        if (!refuseIfClosed())
            requestOnce(*this, e_command::joinCampWar,
                        {.isThere = hasJoined, .question = {e_command::getCampWar}}, {});
    };
    ShowAlertView(LocalizedText("ancientBattleJionTip"), {{LocalizedText("alertview_confirm"), confirmed},
                                                          {LocalizedText("alertview_cancel"), nullptr}});
}

// --- answers

void WorldWarEntrance::OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) {
    setInterfaceState(reply);
}

void WorldWarEntrance::OnJoinAncientBattleCallback(AncientRuinsInitCamp& reply) {
    OnReqAncientPlayerInfoCallback(reply);
}

void WorldWarEntrance::OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) {
    if (campWarGoesOn(*this, reply))
        JumpScene(SCENE_CAMP_WAR);
}

// --- the rules

bool WorldWarRule::init() {
    const auto page = create<Q9CCB>(designerFileOf("the_war_rule_ccbi"));
    page->setSelector("ruleReturnButton",
                      [] { GameSceneManager::SharedGameSceneManager()->goBack(SCENE_CAMP_WAR_ENTRANCE); });
    addChild(page);
    return true;
}
