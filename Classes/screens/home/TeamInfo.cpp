// The home page.
#include "Classes/screens/home/TeamInfo.h"

#include "Classes/core/GameHelpers.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/Gifts.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/EventHooks.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/director.h"
#include "engine/nine_slice.h"
#include "share/include/GlobalConfig.h"
#include "share/include/client_res_config.h"

namespace {

constexpr int kChestTasks = 2, kActivityTasks = 1;  // `Task_entrance` of the chest's and the events' tasks
constexpr int kLoginShare = 3;

}  // namespace

void TeamInfo::bind(Bindings& file) {
    file.member("dailyActivity", m_dailyActivity);
    file.member("baoxiang", m_baoxiang);
    file.member("powerNum", m_powerNum);
    file.member("id", m_id);
    file.button("OnStrengthenButtonClicked", leadTo(SCENE_STRENGTHEN, [] { strengthenState().select(0); }));
    file.button("OnEquipmentButtonClicked", leadTo(SCENE_EQUIPMENT));
    file.button("OnEvolutionButtonClicked", leadTo(SCENE_EVOLUTION_CARDS));
    file.button("OnSkillButtonClicked", leadTo(SCENE_SKILLS, [] { skillState() = {}; }));
    file.button("OnHeroButtonClicked", leadTo(SCENE_MY_CARDS, [] { myCardsState().page = 1; }));
    file.button("dailylevel", leadTo(SCENE_ACTIVITIES, [] { activityState().childType = 3; }));
    file.button("chargeTaskButtonClicked", leadTo(SCENE_GIFTS));
    file.button("OnRewardButtonClicked", [this] { openAlbum(); });
    file.button("taskRewardCallback", [] { GameSceneManager::taskPopUp(); });
    file.button("worldBossButtonClicked", [] {});
}

bool TeamInfo::init() {
    hearEverything(*this, *this);
    return true;
}

void TeamInfo::onEnter() {
    Layer::onEnter();
    loadDesignerFile(*this, "middle_ccbi");

    m_chest = makeCounter("lingjiangbaoxiang", *m_baoxiang);
    m_activity = makeCounter("huodong", *m_dailyActivity);
    showNumbers();
    startUpdates();

    showTeam();
    write(m_id, formatText("%d", g_my_player_info.playerId));
    if (!showTodaysGift())
        showWebview();
    ShowReturnRewardInfo(this);
    addInviteButton();
    if (std::exchange(teamState().skillTutorialDue, false))
        suggestSkills();

    startTimer("share", {.interval = 2}, [this](float) {
        const Node* root = this;
        while (root->parent())
            root = root->parent();
        if (isBoxOpen() || root != director().runningScene())  // a box or another page is open
            return;
        stopTimer("share");
        socialHooks().share(kLoginShare, 0, "");
    });
}

void TeamInfo::onExit() {
    stopAllActions();
    teamState().skillTutorialDue = false;
    removeAllChildren();
    Layer::onExit();
}

// --- finished tasks

TeamInfo::Counter TeamInfo::makeCounter(const char* animation, const Node& place) {
    Counter counter;
    counter.animation = CreateAnimation(LookupAnimationConfigByName(animation), 0, 0);
    if (!counter.animation)
        return counter;
    counter.animation->setPosition(place.position());
    addChild(counter.animation, 1001);
    counter.badge = create<CountBadge>();
    counter.badge->setPosition(30, 20);
    counter.animation->addChild(counter.badge);
    return counter;
}

// `beforeMessage` comes before the books update the player's data, so the numbers are written a frame later.
void TeamInfo::update(float) {
    if (std::exchange(m_needsRecount, false))
        showNumbers();
}

// Shows the team's power and how many tasks are finished. The chest is animated only while there are rewards
// in it.
void TeamInfo::showNumbers() {
    write(m_powerNum, formatText("%d", GetCardProperty::getPlayerFighting()));
    int chest = 0, events = 0;
    isTaskHasCompleteWithEnterance(chest, kChestTasks);
    isTaskHasCompleteWithEnterance(events, kActivityTasks);
    if (m_chest.animation) {
        m_chest.badge->setCount(chest);
        m_chest.animation->setVisible(chest > 0);
        m_baoxiang->setVisible(chest == 0);
    }
    if (m_activity.badge)
        m_activity.badge->setCount(events);
}

// --- the team

void TeamInfo::showTeam() {
    constexpr unsigned kPlaces = 5;
    if (m_ring)
        m_ring->removeFromParent();
    m_ring = Carousel::create({640, 500}, {320, 75}, 272, 75, kPlaces);
    m_ring->set_delegate(this);
    m_ring->setPosition(0, 250);
    addChild(m_ring, -10);
    unsigned members = 0;
    for (const auto& member : g_team_manager.getZeroRejectNowTeam().members)
        if (member.cardId != 0 && members < kPlaces) {
            m_ring->addMemberWithCardId(static_cast<int>(member.cardId), false, 0, 0, true);
            ++members;
        }
    for (; members < kPlaces; ++members)
        m_ring->addMemberWithCardId(-1, false, 0, 0, false);
}

void TeamInfo::memberNodeTouched(int cardId, unsigned place) {
    playClick();
    equipmentState() = {.heroId = static_cast<std::uint32_t>(std::max(0, cardId)),
                        .selectHeroPlace = static_cast<int>(place)};
    JumpScene(SCENE_EQUIP_ARMY);
}

void TeamInfo::openAlbum() {
    if (!checkSwitch("signCard"))
        return ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    const int stage = ServerRecord::GetInstance()->getIntegerForKey("tutorialsScene");
    LoadingScene::SetNextScene(stage == 10 ? SCENE_ALBUM_TUTORIAL : SCENE_CARD_ALBUM);
    GameSceneManager::SharedGameSceneManager()->RunSceneWithSceneID(SCENE_LOADING, this);
}

// --- what opens with the page

bool TeamInfo::showTodaysGift() {
    if (eventHooks().beginnerAwardDay() == 0)
        return false;
    eventHooks().showBeginnerAward(parent(), [page = Weak<TeamInfo>(this)] {
        if (page && !page->showTodaysGift())  // after a refusal, the gift may still be due
            page->showWebview();
    });
    return true;
}

// Opens the board of activities once after the game's start, as soon as neither a box nor a task list lies
// over the page. Players of low levels don't see the board.
void TeamInfo::showWebview() {
    startTimer("activities", {.interval = 0.1f}, [this](float) {
        if (isBoxOpen() || engine::director().runningScene()->childByTag(kTaskOverlayTag))
            return;
        stopTimer("activities");
        const bool isFirst = !std::exchange(loginState().activitiesShown, true);
        if (isFirst &&
            g_my_player_info.level > GlobalConfig::GetInstance()->FindByKeyAsInt("bulletin_level_limit"))
            noticeHooks().showNoticeBoard(parent(), 1);
    });
}

void TeamInfo::addInviteButton() {
    const auto picture =
        NineSlice::fromFile(client_res_config::GetInstance()->FindByKey("invite_friend_png"));
    if (!picture)
        return;
    auto button = ControlButton::make(nullptr, picture);
    button->setPreferredSize({100, 100});
    button->setCosts(true);  // other pages have "back" here: a second tap on it must not open a browser
    button->onClick([] { zeph_eng_open_web(GlobalConfig::GetInstance()->FindByKey("community_page")); });
    addBeside(*m_baoxiang, button);  // into the layout, which has the button's caption
    button->setPosition(m_baoxiang->position() - Point{124, 0});
}

void TeamInfo::suggestSkills() {
    ShowAlertView({.text = LocalizedText("skillUpgradeTip"),
                   .parent = this,
                   .z = 9999,
                   .buttons = {{LocalizedText("alertview_confirm"), [] { JumpScene(SCENE_SKILLS); }},
                               {LocalizedText("alertview_cancel"), {}}}});
}
