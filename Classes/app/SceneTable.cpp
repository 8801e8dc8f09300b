// The table of all screens, with the class, the frame and the unlock level of each screen.
#include "Classes/app/SceneTable.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/screens/battle/LevelUpLayer.h"
#include "Classes/screens/battle/PVEBattleScene.h"
#include "Classes/screens/battle/PVPBattleScene.h"
#include "Classes/screens/battle/ReplayBattleScene.h"
#include "Classes/screens/battle/RewardLayer.h"
#include "Classes/screens/battle/WinLayer.h"
#include "Classes/screens/cards/CardInfoLayer.h"
#include "Classes/screens/cards/CardInfoSkillLayer.h"
#include "Classes/screens/cards/CardTrainLayer.h"
#include "Classes/screens/cards/DecomposeMenu.h"
#include "Classes/screens/cards/MyCardMenu.h"
#include "Classes/screens/cards/SellCardsMenu.h"
#include "Classes/screens/cards/SignCardsLayer.h"
#include "Classes/screens/cards/SkillLayer.h"
#include "Classes/screens/cards/SkillUpLayer.h"
#include "Classes/screens/developer/Q9CCBTest.h"
#include "Classes/screens/developer/TechDemoAudioScene.h"
#include "Classes/screens/developer/TechDemoFrameScene.h"
#include "Classes/screens/developer/TechDemoParticle.h"
#include "Classes/screens/developer/TechDemos.h"
#include "Classes/screens/equipment/EquipSkillMenu.h"
#include "Classes/screens/equipment/EquipSkillUp.h"
#include "Classes/screens/equipment/EquipSwallowScene.h"
#include "Classes/screens/equipment/EquipmentBagLayer.h"
#include "Classes/screens/equipment/EquipmentCompositeLayer.h"
#include "Classes/screens/equipment/EquipmentDetailLayer.h"
#include "Classes/screens/equipment/EquipmentEquipArmy.h"
#include "Classes/screens/equipment/EquipmentMainScene.h"
#include "Classes/screens/equipment/EquipmentPaperLayer.h"
#include "Classes/screens/equipment/EquipmentReloadingMenu.h"
#include "Classes/screens/equipment/EquipmentSellLayer.h"
#include "Classes/screens/equipment/EquipmentSignLayer.h"
#include "Classes/screens/equipment/EquipmentUpgradeScene.h"
#include "Classes/screens/events/ActivityMainLayer.h"
#include "Classes/screens/events/HalloweenLayer.h"
#include "Classes/screens/events/TaskRewardMenu.h"
#include "Classes/screens/growth/EvolutionCardsLayer.h"
#include "Classes/screens/growth/EvolutionFactory.h"
#include "Classes/screens/growth/HeroTransform.h"
#include "Classes/screens/growth/HeroTransformSelect.h"
#include "Classes/screens/growth/StrengLayer.h"
#include "Classes/screens/growth/SwallowCardMenu.h"
#include "Classes/screens/guide/GameGuideLayer.h"
#include "Classes/screens/guide/RaiderMainLayer.h"
#include "Classes/screens/home/TeamInfo.h"
#include "Classes/screens/league/LeagueBetRewardMenu.h"
#include "Classes/screens/league/LeagueRewardLayer.h"
#include "Classes/screens/league/LeagueStatusLayer.h"
#include "Classes/screens/league/LeagureBattleEnd.h"
#include "Classes/screens/league/LeagureBattleStart.h"
#include "Classes/screens/league/LeagureBet.h"
#include "Classes/screens/login/ChooseRole.h"
#include "Classes/screens/login/ChooseServerLayer.h"
#include "Classes/screens/login/CoverScene.h"
#include "Classes/screens/login/RegisterName.h"
#include "Classes/screens/lottery/HotTodayLayer.h"
#include "Classes/screens/lottery/LotterAnimationLayer.h"
#include "Classes/screens/lottery/LotterFriendLayer.h"
#include "Classes/screens/lottery/LotterGemLayer.h"
#include "Classes/screens/lottery/LotterGoldLayer.h"
#include "Classes/screens/lottery/LotterResultLayer.h"
#include "Classes/screens/lottery/PubActivityLayer.h"
#include "Classes/screens/pve/BabelTowerMain.h"
#include "Classes/screens/pve/BabelTowerTop100.h"
#include "Classes/screens/pve/BattleMenuLayer.h"
#include "Classes/screens/pve/ChoosePeopleFighting.h"
#include "Classes/screens/pve/MapLayer.h"
#include "Classes/screens/pve/WorldBoss.h"
#include "Classes/screens/pvp/ExploreTheWorld.h"
#include "Classes/screens/pvp/LBSFormation.h"
#include "Classes/screens/pvp/PVPBattleOver.h"
#include "Classes/screens/pvp/PVPFindOpponents.h"
#include "Classes/screens/pvp/PVPLog.h"
#include "Classes/screens/pvp/PVPMain.h"
#include "Classes/screens/pvp/PVPRevenge.h"
#include "Classes/screens/pvp/PVPRule.h"
#include "Classes/screens/pvp/PVPWin.h"
#include "Classes/screens/pvp/TopPlayer.h"
#include "Classes/screens/pvp/WorldWarEntrance.h"
#include "Classes/screens/pvp/WorldWarMainPage.h"
#include "Classes/screens/settings/GameGuideMenu.h"
#include "Classes/screens/settings/GameSetting.h"
#include "Classes/screens/settings/ItemDetailLayer.h"
#include "Classes/screens/settings/exchangeCertificate.h"
#include "Classes/screens/social/AddFriendLayer.h"
#include "Classes/screens/social/AddFriendMenu.h"
#include "Classes/screens/social/FirendDemandMenu.h"
#include "Classes/screens/social/FriendBattle.h"
#include "Classes/screens/social/FriendInfoLayer.h"
#include "Classes/screens/social/MailDetail.h"
#include "Classes/screens/social/MailSys.h"
#include "Classes/screens/social/MyFriendMenu.h"
#include "Classes/screens/store/ChargeMenuLayer.h"
#include "Classes/screens/store/StoreLayer.h"
#include "Classes/screens/store/VipLayer.h"
#include "Classes/screens/team/FormationInfo.h"
#include "Classes/screens/team/TeamCardChoice.h"
#include "Classes/screens/tutorial/GodMemoryLayer.h"
#include "Classes/screens/tutorial/PageTutorials.h"
#include "Classes/screens/tutorial/TutorialsManagerLayer.h"
#include "Classes/ui/TalkBox.h"
#include "Classes/ui/TopPlayerInfo.h"
#include "share/include/LocaleConfig.h"

namespace {

// Describes the screens as data: each row joins a scene number to a name, a maker function, a
// frame kind and, where needed, frame parts, a switch, a level and a refusal text. The small
// templates turn screen classes into functions of one common type, so that a single column can
// hold them. Two further lists pick out scene numbers with a special role in navigation. The three
// functions at the end give read-only views of this data, which the app hands to
// `GameSceneManager` at launch, before the first jump.
template <class Screen>
Ref<Layer> make() {
    // Works for a class that `create` can build without arguments and whose reference converts to
    // `Ref<Layer>`. The table stores only the function's address, so listing a screen does not
    // build it; a screen comes into being when its maker is called. A screen that needs arguments
    // or further setup needs a maker of its own, such as `makeTasks` or `talkBoxAlone`.
    return create<Screen>();
}

// The entrance is a template argument because the makers in the table take no parameters, which
// leaves no other place to pass it. `makeTasks<TASK_BOX>`, `makeTasks<TASK_GIFTS>` and
// `makeTasks<TASK_ARENA>` are thus three separate functions, used by the rows for `SCENE_TASKS`,
// `SCENE_GIFTS` and `SCENE_PVP_MISSIONS`. All three rows carry the name `TaskRewardMenu`, so the
// name alone does not tell them apart; the scene number does.
template <E_ShowTaskEntranceType entrance>
Ref<Layer> makeTasks() {
    return create<TaskRewardMenu>(entrance);
}

// Most bare rows end right here, and the columns left out take the defaults of `SceneRow`. Columns
// are filled by position, though, so a row that needs a later one must fill those before it. That
// is why `SCENE_ACTIVITY_MAP` and `SCENE_ALBUM_TUTORIAL` spell out `none` and `nullptr`: only so
// can they reach their levels, 18 and 22.
constexpr auto bare = SceneRow::bare;
// Each framed row also names its frame parts, even when these are `none`. `SCENE_FORMATION`, for
// example, is framed without bars or fireflies, which is not the same row kind as a bare screen
// such as `SCENE_COVER`. Keep naming the parts in new framed rows, so that a reader need not look
// up the default.
constexpr auto framed = SceneRow::framed;
// Used by seven of the developer demos. Their second column holds a short label, such as `CCB` for
// `TechDemoCCB`, where other rows repeat the class name. The demo menu itself, `Q9CCBTest` and
// `Q9SocketClientTest` are bare instead, so being a developer screen does not by itself decide the
// kind.
constexpr auto test = SceneRow::test;

// Makes a screen with nothing but a talk box. Both buttons of the box open the home screen.
Ref<Layer> talkBoxAlone() {
    // The number given to the box when `leaderKind()` yields 0. With 0 the box gets 121014; with
    // any other value it gets that value unchanged.
    constexpr int kGuide = 121014;
    // Kept as a `TalkBox2` while it is set up, because the setters below belong to that class and
    // `Ref<Layer>` would hide them. The conversion to `Ref<Layer>` happens at the return, which
    // gives this function the same type as the makers built from templates. `make<TalkBox2>` would
    // not do for this row: it would return a box without background, text or handlers.
    auto box = create<TalkBox2>();
    addBackground(*box);
    box->SetConfigId(leaderKind() != 0 ? leaderKind() : kGuide);
    // The text is looked up by key, so the wording lives in the language data and can change
    // without touching this code.
    box->SetText(LocalizedText("talk_box_alone"));
    // The row for this screen is bare, so it asks for no lower bar by which the player could
    // leave, and the buttons have to lead onward. The handler captures nothing, in particular not
    // `box`, so the box does not hold a reference to itself through its own handler. `SCENE_HOME`
    // is also one of the beginnings, so the jump clears the history for "back".
    box->SetConfirmHandler([] { JumpScene(SCENE_HOME); });
    // Set separately from the confirm handler, but with the same target. If the way out of this
    // screen changes, change both, or the two buttons will lead to different places.
    box->SetCancelHandler([] { JumpScene(SCENE_HOME); });
    return box;
}

// The parts of the frame that a screen shows: player bar, lower bar, fireflies.
constexpr FrameParts all{true, true, true}, bars{true, true, false}, none{false, false, false};
// The order of the flags is player bar, lower bar, fireflies. `top` therefore gives only the
// player bar, as in `SCENE_SELL_CARDS`; `down` only the lower bar, as in `SCENE_VIP`; and `flies`
// only the fireflies, as in `SCENE_STRENGTHEN`. Swapping two flags still compiles, since all three
// are plain booleans, but it would change each screen that uses the name.
constexpr FrameParts top{true, false, false}, down{false, true, false}, flies{false, false, true};
// With these two, the eight names cover all combinations of the three flags, so a new row can pick
// an existing one. In the table below, related rows repeat their limits and must be changed
// together: `SCENE_SKILLS` and `SCENE_SKILL_UP` both have level 8, `SCENE_EQUIPMENT` and
// `SCENE_EQUIP_UPGRADE` 28, `SCENE_TOWER` and `SCENE_TOWER_RANKING` 28, and `SCENE_CARD_ALBUM` and
// its tutorial 22. The evolution rows fill in level 1 merely to reach the column for the refusal
// text.
constexpr FrameParts topFlies{true, false, true}, downFlies{false, true, true};

// clang-format off
const SceneRow kScenes[] = {
    // number                    class                       maker                           frame   parts      switch           level  what a refusal says
    {SCENE_COVER,                "CoverScene",               make<CoverScene>,               bare},
    {SCENE_HOME,                 "TeamInfo",                 make<TeamInfo>,                 framed, all},
    {SCENE_MAP,                  "MapLayer",                 make<MapLayer>,                 framed, bars},
    {SCENE_ACTIVITY_MAP,         "",                         nullptr,                        bare,   none,      nullptr,            18},  // only the level of this row is used
    {SCENE_STORE,                "StoreLayer",               make<StoreLayer>,               framed, bars},
    {SCENE_PUB_ACTIVITY,         "PubActivityLayer",         make<PubActivityLayer>,         framed, bars,      "pubActivity"},
    {SCENE_HOT_TODAY,            "HotTodayLayer",            make<HotTodayLayer>,            framed, bars,      "hotToday"},
    {SCENE_HALLOWEEN,            "HalloweenLayer",           make<HalloweenLayer>,           framed, all},
    {SCENE_BATTLE_MENU,          "BattleMenuLayer",          make<BattleMenuLayer>,          framed, bars},
    {SCENE_FORMATION,            "FormationInfo",            make<FormationInfo>,            framed, none},
    {SCENE_REWARD,               "RewardLayer",              make<RewardLayer>,              framed, none},
    {SCENE_LEVEL_UP,             "LevelUpLayer",             make<LevelUpLayer>,             framed, none},
    {SCENE_STRENGTHEN,           "StrengLayer",              make<StrengLayer>,              framed, flies},
    {SCENE_CARD_TRAIN,           "CardTrainLayer",           make<CardTrainLayer>,           framed, flies,     "trainCard"},
    {SCENE_SWALLOW_CARDS,        "SwallowCardMenu",          make<SwallowCardMenu>,          framed, top},
    {SCENE_TEAM_LEADER,          "TeamLeaderMenu",           make<TeamLeaderMenu>,           framed, bars},
    {SCENE_TEAM_MEMBER,          "TeamMemberMenu",           make<TeamMemberMenu>,           framed, bars},
    {SCENE_MY_CARDS,             "MyCardMenu",               make<MyCardMenu>,               framed, bars},
    {SCENE_SELL_CARDS,           "SellCardsMenu",            make<SellCardsMenu>,            framed, top},
    {SCENE_EVOLUTION_CARDS,      "EvolutionCardsLayer",      make<EvolutionCardsLayer>,      framed, bars,      nullptr,             1, "evolution_limit_tip"},
    {SCENE_EVOLUTION,            "EvolutionFactory",         make<EvolutionFactory>,         framed, flies,     nullptr,             1, "evolution_limit_tip"},
    {SCENE_TASKS,                "TaskRewardMenu",           makeTasks<TASK_BOX>,            framed, bars,      "task"},
    {SCENE_GIFTS,                "TaskRewardMenu",           makeTasks<TASK_GIFTS>,          framed, bars,      "gift"},
    {SCENE_LOTTERY_FRIEND,       "LotterFriendLayer",        make<LotterFriendLayer>,        framed, bars},
    {SCENE_LOTTERY_GEM,          "LotterGemLayer",           make<LotterGemLayer>,           framed, bars},
    {SCENE_LOTTERY_GOLD,         "LotterGoldLayer",          make<LotterGoldLayer>,          framed, bars,      nullptr,            10, "lotterGold_limit_tip"},
    {SCENE_LOTTERY_ANIMATION,    "LotterAnimationLayer",     make<LotterAnimationLayer>,     bare},
    {SCENE_LOTTERY_RESULT,       "LotterResultLayer",        make<LotterResultLayer>,        framed, none},
    {SCENE_RECHARGE,             "ChargeMenuLayer",          make<ChargeMenuLayer>,          framed, bars},
    {SCENE_VIP,                  "VipLayer",                 make<VipLayer>,                 framed, down},
    {SCENE_SKILLS,               "SkillLayer",               make<SkillLayer>,               framed, down,      nullptr,             8, "skill_up_limit_tip"},
    {SCENE_SKILL_UP,             "SkillUpLayer",             make<SkillUpLayer>,             framed, none,      nullptr,             8, "skill_up_limit_tip"},
    {SCENE_PVP,                  "PVPMainLayer",             make<PVPMainLayer>,             framed, none,      nullptr,            16},
    {SCENE_PVP_RULES,            "PVPRuleLayer",             make<PVPRuleLayer>,             framed, none},
    {SCENE_PVP_FIND,             "PVPFindOpponentsLayer",    make<PVPFindOpponentsLayer>,    framed, none},
    {SCENE_PVP_MISSIONS,         "TaskRewardMenu",           makeTasks<TASK_ARENA>,          framed, bars},
    {SCENE_PVP_LOG,              "PVPLogLayer",              make<PVPLogLayer>,              framed, none},
    {SCENE_PVP_REVENGE,          "PVPRevenge",               make<PVPRevenge>,               framed, none},
    {SCENE_TOP_PLAYER_INFO,      "TopPlayerInfoLayer",       make<TopPlayerInfoLayer>,       framed, none},
    {SCENE_CHOOSE_SERVER,        "ChooseServerLayer",        make<ChooseServerLayer>,        bare},
    {SCENE_CARD_INFO,            "CardInfoLayer",            make<CardInfoLayer>,            framed, none},
    {SCENE_CARD_INFO_SKILL,      "CardInfoSkillLayer",       make<CardInfoSkillLayer>,       framed, none},
    {SCENE_CARD_ALBUM,           "SignCardsLayer",           make<SignCardsLayer>,           framed, none,      "signCard",         22, "sign_card_limit_tip"},
    {SCENE_FRIENDS,              "MyFriendMenu",             make<MyFriendMenu>,             framed, bars},
    {SCENE_ADD_FRIEND,           "AddFriendMenu",            make<AddFriendMenu>,            framed, bars},
    {SCENE_FRIEND_INFO,          "FriendInfoLayer",          make<FriendInfoLayer>,          framed, none},
    {SCENE_FRIEND_WISHES,        "FirendDemandMenu",         make<FirendDemandMenu>,         framed, down},
    {SCENE_CHOOSE_HELPER,        "ChoosePeopleFighting",     make<ChoosePeopleFighting>,     framed, bars},
    {SCENE_BEFRIEND_HELPER,      "AddFriendLayer",           make<AddFriendLayer>,           framed, none},
    {SCENE_RAIDERS,              "RaiderMainLayer",          make<RaiderMainLayer>,          framed, bars},
    {SCENE_GUIDE_ARTICLE,        "GameGuideLayer",           make<GameGuideLayer>,           framed, all},
    {SCENE_OPTIONS,              "GameGuideMenu",            make<GameGuideMenu>,            framed, bars},
    {SCENE_SETTINGS,             "GameSetting",              make<GameSetting>,              framed, bars},
    {SCENE_GIFT_CODE,            "exchangeCertificate",      make<exchangeCertificate>,      framed, all,       "exchange"},
    {SCENE_MAIL,                 "MailSys",                  make<MailSys>,                  framed, all},
    {SCENE_MAIL_DETAIL,          "MailDetail",               make<MailDetail>,               framed, all},
    {SCENE_CAMP_WAR_ENTRANCE,    "WorldWarEntrance",         make<WorldWarEntrance>,         framed, bars},  // the level is in the camp war's table
    {SCENE_CAMP_WAR,             "WorldWarMainPage",         make<WorldWarMainPage>,         framed, down},
    {SCENE_CAMP_WAR_RULES,       "WorldWarRule",             make<WorldWarRule>,             framed, down},
    {SCENE_ACTIVITIES,           "ActivityMainLayer",        make<ActivityMainLayer>,        framed, downFlies, "activity"},
    {SCENE_DEMO_MENU,            "TechDemoMenuScene",        make<TechDemoMenuScene>,        bare},
    {SCENE_DEMO_CCB,             "CCB",                      make<TechDemoCCB>,              test},
    {SCENE_DEMO_TABLE,           "Table",                    make<TechDemoTable>,            test},
    {SCENE_DEMO_NETWORK,         "Network",                  make<TechDemoNetScene>,         test},
    {SCENE_DEMO_AUDIO,           "Audio",                    make<TechDemoAudioScene>,       test},
    {SCENE_DEMO_XML,             "XML",                      make<TechDemoXMLScene>,         test},
    {SCENE_DEMO_LANGUAGES,       "MultiLanguage",            make<TechDemoMultiLanguage>,    test},
    {SCENE_DEMO_PARTICLES,       "Particle",                 make<TechDemoParticle>,         test},
    {SCENE_DEMO_CCB_TEST,        "Q9CCBTest",                make<Q9CCBTest>,                bare},
    {SCENE_DEMO_SOCKET,          "Q9SocketClientTest",       make<Q9SocketClientTest>,       bare},
    {SCENE_PVE_BATTLE,           "PVEBattleScene",           make<PVEBattleScene>,           bare},
    {SCENE_PVP_BATTLE,           "PVPBattleScene",           make<PVPBattleScene>,           bare},
    {SCENE_EXPLORE,              "ExploreTheWorld",          make<ExploreTheWorld>,          bare},
    {SCENE_NEARBY_FORMATION,     "LBSFormation",             make<LBSFormation>,             bare},
    {SCENE_NEARBY_LIST,          "LBSResultListLayer",       make<LBSResultListLayer>,       bare},
    {SCENE_CHOOSE_ROLE_AGAIN,    "ChooseRole",               make<ChooseRole>,               bare},
    {SCENE_REGISTER_NAME,        "RegisterName",             make<RegisterName>,             bare},
    {SCENE_CHOOSE_ROLE,          "ChooseRole",               make<ChooseRole>,               bare},
    {SCENE_TUTORIAL,             "TutorialsManagerLayer",    make<TutorialsManagerLayer>,    bare},
    {SCENE_DECOMPOSE,            "DecomposeMenu",            make<DecomposeMenu>,            framed, bars},
    {SCENE_BATTLE_WIN,           "WinLayer",                 make<WinLayer>,                 bare},
    {SCENE_PVP_BATTLE_OVER,      "PVPBattleOverLayer",       make<PVPBattleOverLayer>,       bare},
    {SCENE_PVP_WIN,              "PVPWinLayer",              make<PVPWinLayer>,              framed, none},
    {SCENE_EQUIPMENT,            "EquipmentMainScene",       make<EquipmentMainScene>,       framed, bars,      "equip",            28, "equipment_limit_tip"},
    {SCENE_EQUIP_ARMY,           "EquipmentEquipArmy",       make<EquipmentEquipArmy>,       framed, none},
    {SCENE_EQUIP_RELOAD,         "EquipmentReloadingMenu",   make<EquipmentReloadingMenu>,   framed, bars,      "equip"},
    {SCENE_EQUIP_BAG,            "EquipmentBagLayer",        make<EquipmentBagLayer>,        framed, bars,      "equip"},
    {SCENE_EQUIP_DETAIL,         "EquipmentDetailLayer",     make<EquipmentDetailLayer>,     framed, none},
    {SCENE_EQUIP_UPGRADE,        "EquipmentUpgradeScene",    make<EquipmentUpgradeScene>,    framed, flies,     "equip",            28, "equipment_limit_tip"},
    {SCENE_EQUIP_SWALLOW,        "EquipSwallowScene",        make<EquipSwallowScene>,        framed, topFlies,  "equip"},
    {SCENE_EQUIP_SELL,           "EquipmentSellLayer",       make<EquipmentSellLayer>,       framed, top,       "equip"},
    {SCENE_EQUIP_CATALOGUE,      "EquipmentSignLayer",       make<EquipmentSignLayer>,       framed, downFlies, "equip"},
    {SCENE_EQUIP_COMPOSE,        "EquipmentCompositeLayer",  make<EquipmentCompositeLayer>,  framed, flies,     "equip"},
    {SCENE_EQUIP_PAPERS,         "EquipmentPaperLayer",      make<EquipmentPaperLayer>,      framed, downFlies},
    {SCENE_EQUIP_PAPER_RULES,    "EquipmentPaperRuleLayer",  make<EquipmentPaperRuleLayer>,  framed, flies},
    {SCENE_LEAGUE,               "LeagueStatusLayer",        make<LeagueStatusLayer>,        framed, none},
    {SCENE_LEAGUE_BET,           "LeagureBet",               make<LeagureBet>,               framed, none},
    {SCENE_LEAGUE_REWARDS,       "LeagueRewardLayer",        make<LeagueRewardLayer>,        framed, none},
    {SCENE_TOP_PLAYERS,          "TopPlayerLayer",           make<TopPlayerLayer>,           framed, none},
    {SCENE_ITEM_DETAIL,          "ItemDetailLayer",          make<ItemDetailLayer>,          framed, none},
    {SCENE_LOADING,              "LoadingScene",             make<LoadingScene>,             bare},
    {SCENE_REPLAY,               "ReplayBattleScene",        make<ReplayBattleScene>,        bare},
    {SCENE_TALK_BOX,             "TalkBox2",                 talkBoxAlone,                   bare},
    {SCENE_ALBUM_TUTORIAL,       "TutorialsManagerLayer",    make<TutorialsManagerLayer>,    bare,   none,      nullptr,            22, "sign_card_limit_tip"},
    {SCENE_STORY,                "GodMemoryLayer",           make<GodMemoryLayer>,           bare},
    {SCENE_LEAGUE_BATTLE_START,  "LeagureBattleStart",       make<LeagureBattleStart>,       bare},
    {SCENE_LEAGUE_BET_REWARDS,   "LeagueBetRewardMenu",      make<LeagueBetRewardMenu>,      framed, none},
    {SCENE_LEAGUE_BATTLE_END,    "LeagureBattleEnd",         make<LeagureBattleEnd>,         bare},
    {SCENE_TOWER,                "BabelTowerMainLayer",      make<BabelTowerMainLayer>,      framed, none,      nullptr,            28, "babel_tower_limit_tip"},
    {SCENE_TOWER_RANKING,        "BabelTowerTopPlayerLayer", make<BabelTowerTopPlayerLayer>, framed, none,      nullptr,            28, "babel_tower_limit_tip"},
    {SCENE_EQUIP_SKILLS,         "EquipSkillMenu",           make<EquipSkillMenu>,           framed, downFlies},
    {SCENE_EQUIP_SKILL_UP,       "EquipSkillUp",             make<EquipSkillUp>,             framed, flies},
    {SCENE_TRANSFORM,            "HeroTransformLayer",       make<HeroTransformLayer>,       framed, none,      "cardTransform"},
    {SCENE_TRANSFORM_SELECT,     "HeroTransSelectMenu",      make<HeroTransSelectMenu>,      framed, none},
    {SCENE_TRANSFORM_RULES,      "HeroTransformRuleLayer",   make<HeroTransformRuleLayer>,   framed, none},
    {SCENE_FRIEND_GIFT_TUTORIAL, "FriendGiftTutorial",       make<FriendGiftTutorial>,       bare},
    {SCENE_PVP_TEAM_TUTORIAL,    "PVPTeamTutorial",          make<PVPTeamTutorial>,          bare},
    {SCENE_FRIEND_BATTLE,        "FriendBattle",             make<FriendBattle>,             framed, none},
    {SCENE_WORLD_BOSS,           "WorldBossLayer",           make<WorldBossLayer>,           framed, down},
};
// clang-format on

// The title, and the screens that the lower bar and its pop-up box open. Opening such a screen clears the
// history for "back".
constexpr SCENE_ID kBeginnings[] = {SCENE_COVER, SCENE_HOME,    SCENE_MAP,
                                    SCENE_PVP,   SCENE_STORE,   SCENE_FRIENDS,
                                    SCENE_MAIL,  SCENE_OPTIONS, SCENE_CAMP_WAR_ENTRANCE};

// Screens that the player passes through on the way to another one. No number here is also in
// `kBeginnings`, and each has a row in the table. None of them shows a bar: four of the results
// are framed with `none`, and the other fifteen screens are bare. The frame does not decide
// membership, however: `SCENE_EXPLORE` is bare but not listed, and neither is
// `SCENE_LOTTERY_RESULT`, although the animation before it is. A new battle, story or result
// screen therefore has to be added here by hand, besides getting its row.
constexpr SCENE_ID kPassages[] = {
    // loading, stories, lessons, animations and battles
    SCENE_LOADING, SCENE_STORY, SCENE_TUTORIAL, SCENE_ALBUM_TUTORIAL, SCENE_FRIEND_GIFT_TUTORIAL,
    SCENE_PVP_TEAM_TUTORIAL, SCENE_TALK_BOX, SCENE_LOTTERY_ANIMATION, SCENE_PVE_BATTLE, SCENE_PVP_BATTLE,
    SCENE_REPLAY, SCENE_LEAGUE_BATTLE_START, SCENE_LEAGUE_BATTLE_END,
    // results of a battle
    SCENE_BATTLE_WIN, SCENE_LEVEL_UP, SCENE_REWARD, SCENE_BEFRIEND_HELPER, SCENE_PVP_BATTLE_OVER,
    SCENE_PVP_WIN};

}  // namespace

std::span<const SceneRow> sceneTable() {
    // The view takes its length from the array, so a new row needs no count to be updated. Nothing
    // is copied: the view points at the array itself, which lasts until the program ends, so the
    // receiver may keep it.
    return kScenes;
}

// These numbers only mark screens; what a screen is and how it is made stays in its row of the
// table. A scene number added to the list therefore needs a row as well.
std::span<const SCENE_ID> sceneBeginnings() {
    return kBeginnings;
}

std::span<const SCENE_ID> scenePassages() {
    // As with the other two views, the caller can read the list but not change it, because the
    // elements are constant.
    return kPassages;
}
