// The arena's main page.
#include "Classes/screens/pvp/PVPMain.h"

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/PVPSeasonRewardBox.h"
#include "Classes/ui/Screen.h"
#include "engine/particles.h"
#include "share/include/client_res_config.h"

namespace {

// Runs the arena's main page with the player's data, the season's countdown and the way into the
// league. onEnter() sends four requests and at once paints what the client already knows; the
// answer about the player's own rank then starts the countdown and fills in the rest. A timer
// compares m_seasonEnd with the server's clock and lights the chest when the time is up, after
// which a click can claim the reward. If leagueState() can't yet settle a click on the league,
// m_wantsLeague remembers it until the answer or a refusal comes.
constexpr int kOverPage = 10000;
// This range only decides whether the league's entrance is lit. openLeague() has no upper limit
// and opens the page for any stage from 0 on.
constexpr int kFirstStage = 0, kLastStage = 6;  // the range of `LeagureInfo::stage` during a season

}  // namespace

void PVPMainLayer::bind(Bindings& file) {
    m_swords->bind(file, "MySwordNum");
    file.member("MyName", m_name);
    file.member("MyLevel", m_level);
    file.member("MyCoinNum", m_gold);
    file.member("MyPower", m_power);
    file.member("MyRank", m_rank);
    file.member("MyRankScore", m_score);
    file.member("HeroIcon", m_leader.place);
    file.member("HeroLevel", m_leaderLevel);
    file.member("treasureBox", m_treasure);
    file.member("Countdown", m_countdown);
    file.member("seasonRuns", m_seasonRuns);
    file.member("CoinNum", m_seasonGold);
    file.member("rmbNum", m_seasonGems);
    file.member("patchNum", m_seasonPieces);
    file.member("bookNum", m_seasonBooks);
    file.member("leagure_btn", m_league);
    file.button("OnBackButtonClicked", leadTo(SCENE_HOME));
    file.button("OnCost1ButtonClicked", leadTo(SCENE_PVP_LOG));
    file.button("OnCost2ButtonClicked", leadTo(SCENE_PVP_FIND));
    file.button("OnRankListButtonClicked", leadTo(SCENE_TOP_PLAYERS));
    file.button("OnMissionButtonClicked", leadTo(SCENE_PVP_RULES));
    file.button("OnRuleButtonClicked", leadTo(SCENE_PVP_MISSIONS));
    file.button("OnNearbyButtonClicked", leadTo(SCENE_EXPLORE));
    file.button("OnSeasonRewardButtonClicked", [this] { OnSeasonRewardButtonCallback(); });
    file.button("leagure_click", [this] { leagueButtonCallBack(); });
}

bool PVPMainLayer::init() {
    if (const auto root = loadDesignerFile(*this, "explore_ccbi"))
        root->setZ(1);  // the light effects of the chest lie behind the layout
    addChild(m_swords);
    m_leagueBadge = create<CountBadge>();
    // The badge belongs to the page and not to the button, so its place is worked out from the
    // button's, which must have been loaded by now: a button at (500, 800) puts it at (545, 830).
    m_leagueBadge->setPosition(m_league->position() + Point{45, 30});
    addChild(m_leagueBadge, kOverPage);
    hearReplies(*this);
    hearRenewal(*this, [this] { refreshArena(); });
    return true;
}

void PVPMainLayer::onEnter() {
    Layer::onEnter();
    // The search page starts a search by itself when it finds 0 here. An end that equals the
    // present second is kept, since the opponent can still be attacked then.
    if (pvpState().rivalUntil < serverNow())
        pvpState().rivalUntil = 0;  // the opponent found can't be attacked any more
    refreshArena();
    initPaintInterface();
    // A blank covers the layout's own text until the answer about the rank starts the countdown.
    write(m_countdown, " ");
    lightTreasure(false);
}

// Called when the page opens, after each reconnect, and when the day may have changed.
void PVPMainLayer::refreshArena() {
    for (const auto question :
         {e_command::getBets, e_command::getLeague, e_command::getLeagueAwards, e_command::getOwnRank})
        ask(*this, question);
}

// Paints what is known without waiting for the arena's answers. It runs again when the equipment
// list arrives, so that the team's power is worked out anew.
void PVPMainLayer::initPaintInterface() {
    const MyPlayerInfo& player = g_my_player_info;
    write(m_name, player.name);
    write(m_level, std::to_string(player.level));
    const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVP);  // the player's defending team
    write(m_power, std::to_string(GetCardProperty::getTeamFighting(team)));
    write(m_score, std::to_string(player.pvpScore));
    write(m_gold, TransformNumberIntoDigit(player.gold));

    // Without a leader the picture and its level stay as they are. This comes last, so the labels
    // above are written in any case.
    const CardData* const leader = leaderOf(team);
    if (!leader)
        return;
    m_leader.show(*leader);
    write(m_leaderLevel, std::to_string(leader->level));
}

void PVPMainLayer::paintInterface() {
    const AckSelfRankInfo& own = pvpState().m_selfInfo;
    write(m_gold, TransformNumberIntoDigit(g_my_player_info.gold));
    // Ranks are counted from 0, so 0 is shown as 1. The sum is made in 64 bits, so that the
    // highest value of a 32-bit rank doesn't overflow.
    write(m_rank, std::to_string(own.rank + 1LL));
    write(m_score, std::to_string(own.score));
    write(m_seasonGold, std::to_string(own.seasonGold));
    write(m_seasonGems, std::to_string(own.seasonGems));
    write(m_seasonPieces, std::to_string(own.seasonPieces));
    write(m_seasonBooks, std::to_string(own.seasonBooks));
}

void PVPMainLayer::OnAckSelfRankInfoCallback(AckSelfRankInfo& reply) {
    // Only the seconds are taken from the reply. paintInterface() reads pvpState() and the
    // player's global data, so these must hold the new values before this callback runs.
    startSeason(reply.seasonSeconds);
    paintInterface();
}

// --- the season's reward

void PVPMainLayer::startSeason(std::uint32_t seconds) {
    // The server sends a duration, which is turned into a fixed end: 90 seconds received at 1000
    // give 1090. Late or missed ticks therefore don't make the countdown drift.
    m_seasonEnd = serverNow() + seconds;
    startTimer("season", {.interval = 1}, [this](float) { seasonCountDown(); });
    // Paints at once instead of after the first second. It must follow startTimer(), because with
    // 0 seconds left this call stops the timer again.
    seasonCountDown();
}

void PVPMainLayer::seasonCountDown() {
    // startSeason() sets m_seasonEnd before it starts the timer, so there is a value to read here.
    const std::int64_t left = *m_seasonEnd - serverNow();
    lightTreasure(left <= 0);
    m_seasonRuns->setVisible(left > 0);
    if (left <= 0) {
        stopTimer("season");
        return write(m_countdown, LocalizedText("PVPTouchToGetReward"));
    }
    // Hours aren't split into days: 90061 seconds read as 25:01:01.
    write(m_countdown, formatText("%d:%02d:%02d", left / 3600, left / 60 % 60, left % 60));
}

void PVPMainLayer::lightTreasure(bool isReady) {
    // Stores the new state and compares it with the old one, so the calls made each second don't
    // restart the effects. On the first call m_isReady is empty, which equals neither true nor
    // false, so the lights are always set up then.
    if (std::exchange(m_isReady, isReady) == isReady)
        return;
    for (const auto& light : m_lights)
        light->removeFromParent();
    m_lights.clear();
    constexpr const char* kWaits[] = {"UI_Effects_0064_plist"};
    constexpr const char* kReady[] = {"UI_Effects_0065_plist", "UI_Effects_0066_plist",
                                      "UI_Effects_0067_plist"};
    // One effect is used while waiting and three when the reward is ready. An effect whose file
    // can't be loaded is left out.
    for (const char* const key : isReady ? std::span<const char* const>(kReady) : kWaits)
        if (const auto light = Particles::fromFile(client_res_config::GetInstance()->FindByKey(key))) {
            light->setPosition(m_treasure->position());
            addChild(light);
            m_lights.push_back(light);
        }
}

void PVPMainLayer::OnSeasonRewardButtonCallback() {
    // No claim is sent before the season's end is known and reached. The limit matches
    // seasonCountDown(): in the very second of the end the chest is lit and the claim goes out.
    if (!m_seasonEnd || *m_seasonEnd > serverNow())
        return showNotice(LocalizedText("PVPRewardReceiveFailed"));
    const auto show = [this](const Gained& award) {
        showGained(*this, RwardBoxType::pvp, award);
        m_swords->refresh();
    };
    requestOnce(*this, e_command::claimSeasonAward, {.question = {e_command::getOwnRank}, .show = show}, {});
}

void PVPMainLayer::OnAckReceiveSeasonAwardCallback(AckReceiveSeasonAward& reply) {
    if (const auto box = create<PVPSeasonRewardBox>(RwardBoxType::pvp)) {
        box->setAckReceiveSeasonAward(reply);
        addChild(box, kOverPage);
    }
    // The reply brings the time until the next reward, so the countdown begins again, and the
    // chest goes back to waiting if that time isn't 0.
    startSeason(reply.nextSeconds);
    paintInterface();
    m_swords->refresh();  // the reward may contain swords
}

// --- the league

void PVPMainLayer::OnLeagueInfoCallback(LeagureInfo& reply) {
    const bool goesOn = reply.stage >= kFirstStage && reply.stage <= kLastStage;
    // The flag changes only when the stage is in range, and it is never reset, so the effect is
    // added once however many answers follow.
    if (goesOn && !std::exchange(m_isLeagueLit, true))
        showAnimation(*this, "league_entrance_effect", m_league->position());
    // The wish is cleared as it is read, so one click opens the league at most once, and answers
    // to the page's routine requests don't open it unasked.
    if (std::exchange(m_wantsLeague, false) && !openLeague())
        ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
}

// A refusal of another request doesn't end the wait for the league.
void PVPMainLayer::OnQuestErrorCallback(ErrorNo&) {
    m_wantsLeague = m_wantsLeague && !isReplyTo(e_command::getLeague);
}

void PVPMainLayer::updateLeagueRewardNumber() {
    m_leagueBadge->setCount(leagueState().waitingRewards());
}

// Opens the league, or tells when it will open. Returns false if the client doesn't know that.
bool PVPMainLayer::openLeague() {
    const LeagureInfo& league = leagueState().info;
    // From stage 0 on the scene changes; below 0 the opening time decides. A notice about a future
    // opening also counts as handled and gives true.
    if (league.stage >= 0)
        JumpScene(SCENE_LEAGUE);
    else if (league.openTime > serverNow())
        ShowLightweightNotification(LocalizedText("season_open_tip1") +
                                    secondConvertTimeString(league.openTime) +
                                    LocalizedText("season_open_tip2"));
    else
        return false;
    return true;
}

void PVPMainLayer::leagueButtonCallBack() {
    if (openLeague())
        return;
    // Set before the request, so that the answer finds the wish whenever it comes.
    m_wantsLeague = true;
    request(*this, e_command::getLeague);
}
