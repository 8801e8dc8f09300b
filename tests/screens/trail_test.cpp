// "Back" from every page, pages that open at a higher level, and the buttons of a hero's details.
#include <map>
#include <set>

#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/screens/social/ChatLayer.h"
#include "Classes/ui/Things.h"
#include "engine/sprite.h"
#include "engine/table_view.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"

namespace {

constexpr int kHero = 153048;

SCENE_ID here() {
    return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
}

class TrailTest : public ScreenTest {
protected:
    // Refuses all open requests: a page that waits for an answer can't be left.
    void settle() {
        answer(e_command::errorNo, ErrorNo());
        play(0.5);
    }
    void comeHome() {
        becomeSamplePlayer();  // results of battles change the player
        ServerRecord::GetInstance()->setIntegerForKey("pvp_team_tutorial_played", 1);
        pvpState().rivalUntil = engine::wallSeconds() + 60;  // the arena has an opponent: no search begins
        g_my_player_info.exp = 9'000'000;                    // enough for a level at which every page is open
        go(SCENE_HOME);
    }
    // Opens a page. A hero's details are opened as by a link in the chat, and his skills from the details.
    void go(SCENE_ID page) {
        if (page == SCENE_CARD_INFO_SKILL && here() != SCENE_CARD_INFO)
            go(SCENE_CARD_INFO);
        if (page == SCENE_CARD_INFO)
            openDetails(Thing::card, kHero, From::chat);
        else
            JumpScene(page);
        settle();
    }
    // All texts and pictures on the screen with their places, except those that move.
    using Look = std::set<std::tuple<std::string, int, int>>;
    Look look() {
        const auto lookOnce = [] {
            Look all;
            sight::visit(*engine::director().runningScene(), [&all](engine::Node& node) {
                const auto* const label = dynamic_cast<engine::Label*>(&node);
                const engine::Point at = fingers::centreOf(node);
                if (label || dynamic_cast<engine::Sprite*>(&node))
                    all.emplace(label ? label->text() : std::to_string(node.contentSize().width),
                                static_cast<int>(at.x), static_cast<int>(at.y));
            });
            return all;
        };
        play(1);  // lists slide in
        const Look first = lookOnce();
        play(0.3);
        Look still;
        std::ranges::set_intersection(first, lookOnce(), std::inserter(still, still.end()));
        return still;
    }
    // The round "back" button in the upper left corner; null if it is missing or disabled.
    static engine::ControlButton* backButton() {
        engine::ControlButton* found = nullptr;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            const engine::Point at = fingers::centreOf(node);
            auto* const button = dynamic_cast<engine::ControlButton*>(&node);
            if (button && button->isEnabled() && std::abs(at.x - 52) < 8 && at.y > 900)
                found = button;
        });
        return found;
    }
    // Presses the "back" button, if there is one, and closes the chat. Returns the page that is open
    // afterwards.
    SCENE_ID back() {
        if (engine::ControlButton* const button = backButton())
            button->sendEvents(engine::ButtonEvent::upInside);  // not by a tap, since a box may cover it
        settle();
        if (auto* const chat = sight::find<ChatLayer>())
            chat->removeFromParent();
        return here();
    }
};

TEST_F(TrailTest, BackLeadsToThePageBefore) {
    using Pages = std::vector<SCENE_ID>;
    const struct {
        Pages there, back;
    } journeys[] = {
        {{SCENE_GIFTS, SCENE_RECHARGE}, {SCENE_GIFTS, SCENE_HOME}},
        {{SCENE_GIFTS, SCENE_VIP}, {SCENE_GIFTS, SCENE_HOME}},
        {{SCENE_STORE, SCENE_VIP, SCENE_RECHARGE}, {SCENE_VIP, SCENE_STORE, SCENE_HOME}},
        {{SCENE_STORE, SCENE_VIP, SCENE_CARD_INFO}, {SCENE_VIP, SCENE_STORE, SCENE_HOME}},
        {{SCENE_EQUIPMENT, SCENE_EQUIP_UPGRADE, SCENE_LOTTERY_GOLD},
         {SCENE_EQUIP_UPGRADE, SCENE_EQUIPMENT, SCENE_HOME}},
        {{SCENE_STORE, SCENE_LOTTERY_GOLD, SCENE_CARD_INFO}, {SCENE_LOTTERY_GOLD, SCENE_STORE, SCENE_HOME}},
        {{SCENE_MY_CARDS, SCENE_SELL_CARDS, SCENE_CARD_INFO}, {SCENE_SELL_CARDS, SCENE_MY_CARDS, SCENE_HOME}},
        {{SCENE_MY_CARDS, SCENE_CARD_INFO, SCENE_DECOMPOSE, SCENE_CARD_INFO},
         {SCENE_DECOMPOSE, SCENE_CARD_INFO, SCENE_MY_CARDS, SCENE_HOME}},
        {{SCENE_STORE, SCENE_LOTTERY_GEM, SCENE_STRENGTHEN, SCENE_SWALLOW_CARDS, SCENE_CARD_INFO},
         {SCENE_SWALLOW_CARDS, SCENE_STRENGTHEN, SCENE_LOTTERY_GEM, SCENE_STORE}},
        {{SCENE_LOTTERY_GEM, SCENE_LOTTERY_RESULT, SCENE_SELL_CARDS}, {SCENE_STORE, SCENE_HOME}},
        {{SCENE_LOTTERY_GOLD, SCENE_EQUIP_SELL, SCENE_EQUIP_DETAIL},
         {SCENE_EQUIP_SELL, SCENE_LOTTERY_GOLD, SCENE_HOME}},
        {{SCENE_LOTTERY_GOLD, SCENE_LOTTERY_RESULT, SCENE_EQUIP_SELL}, {SCENE_LOTTERY_GOLD, SCENE_HOME}},
        {{SCENE_EQUIPMENT, SCENE_EQUIP_BAG, SCENE_EQUIP_SELL},
         {SCENE_EQUIP_BAG, SCENE_EQUIPMENT, SCENE_HOME}},
        {{SCENE_PVP, SCENE_PVP_MISSIONS, SCENE_CARD_INFO}, {SCENE_PVP_MISSIONS, SCENE_PVP, SCENE_HOME}},
        {{SCENE_MAP, SCENE_TOWER, SCENE_TOWER_RANKING}, {SCENE_TOWER, SCENE_MAP, SCENE_HOME}},
        {{SCENE_MAP, SCENE_BATTLE_MENU, SCENE_REWARD, SCENE_BATTLE_MENU}, {SCENE_MAP, SCENE_HOME}},
        {{SCENE_TOWER}, {SCENE_ACTIVITIES, SCENE_HOME}},
        {{SCENE_ACTIVITIES, SCENE_BATTLE_MENU, SCENE_MAP, SCENE_BATTLE_MENU}, {SCENE_MAP, SCENE_HOME}},
        {{SCENE_EQUIPMENT, SCENE_EQUIP_COMPOSE, SCENE_EQUIP_SWALLOW, SCENE_EQUIP_DETAIL, SCENE_EQUIP_UPGRADE,
          SCENE_EQUIP_SWALLOW},
         {SCENE_EQUIP_UPGRADE, SCENE_EQUIPMENT, SCENE_HOME}},
        {{SCENE_EQUIPMENT, SCENE_EQUIP_RELOAD, SCENE_LOTTERY_GOLD, SCENE_STORE, SCENE_LOTTERY_GOLD},
         {SCENE_STORE, SCENE_HOME}},
        {{SCENE_LEAGUE, SCENE_LEAGUE_BET_REWARDS}, {SCENE_LEAGUE, SCENE_PVP}},
    };
    for (const auto& [there, way] : journeys) {
        comeHome();
        for (const SCENE_ID page : there) {
            go(page);
            ASSERT_EQ(here(), page);
        }
        Pages seen;
        while (seen.size() < way.size())
            seen.push_back(back());
        EXPECT_EQ(seen, way) << "from " << there.back();
    }
}

// A choice on a page is still there after a look at other pages and "back", but not on a new visit.
TEST_F(TrailTest, AChoiceIsStillThereAfterBack) {
    const auto tapHead = [] {
        std::vector<engine::TableCell*> heads;
        sight::visit(*engine::director().runningScene(), [&heads](engine::Node& node) {
            if (auto* const cell = dynamic_cast<engine::TableCell*>(&node))
                heads.push_back(cell);
        });
        fingers::tap(heads.at(1)->toWorld(engine::Point{60, 100}));
    };
    const struct {
        SCENE_ID page;
        std::function<void()> choose;
    } pages[] = {{SCENE_SELL_CARDS,
                  [] {
                      fingers::tap(engine::Point{400, 800});
                  }},
                 {SCENE_CARD_TRAIN, tapHead},
                 {SCENE_CARD_TRAIN, [] { fingers::tap(*sight::button("Special")); }},
                 {SCENE_EQUIP_BAG,
                  [] {
                      fingers::drag({300, 400}, {300, 700});
                  }},
                 {SCENE_EQUIP_UPGRADE, [] { fingers::tap(*sight::button("Fill for me")); }},
                 {SCENE_EXPLORE,
                  [this] {
                      askAndAnswer(
                          e_command::findNearby, e_command::ackLBSList,
                          AckLBSList{.result = AckLBSList::found, .players = {{.name = "Somebody"}}});
                  }},
                 {SCENE_FRIEND_WISHES,
                  [] {
                      fingers::tap(engine::Point{222, 948});
                  }},
                 {SCENE_FORMATION, [] {
                      fingers::drag({213, 756}, {320, 442});
                  }}};
    for (const auto& [page, choose] : pages) {
        comeHome();
        giveSampleGear();
        for (const std::uint32_t id : {6u, 7u})  // so that all heads fit without scrolling
            my_card_data_manager.RemoveById(id);
        my_card_data_manager.AddByID(8, sampleCard(8, 211028, 1));  // a card that can be sold
        go(page);
        const Look before = look();
        choose();
        settle();
        Look chosen = look();
        std::erase_if(chosen, [&before](const auto& part) { return before.contains(part); });
        const auto isChosen = [this, &chosen] { return std::ranges::includes(look(), chosen); };
        EXPECT_FALSE(chosen.empty()) << page;
        go(SCENE_CARD_INFO);
        EXPECT_EQ(back(), page);
        EXPECT_TRUE(isChosen()) << page;
        go(SCENE_HOME);
        go(page);
        EXPECT_FALSE(isChosen()) << page;
    }
}

// A friendly fight from the chat interrupts a stage's reward page, which must come back unchanged.
TEST_F(TrailTest, AFriendlyFightLeavesTheRewardPageUnchanged) {
    int ended = 0;
    comeHome();
    battleState().rewardFinished = [&ended] { ++ended; };
    battleGains().exp = 4711;
    go(SCENE_REWARD);
    openDetails(Thing::card, kHero, From::field);
    settle();
    GameSceneManager::SharedGameSceneManager()->lookAside(SCENE_FRIEND_BATTLE, [] {});
    settle();
    formationState() = {.previous_scene = SCENE_FROM_CHAT_CHALLENGE};
    go(SCENE_FORMATION);
    battleState() = {};
    battleGains() = {};
    go(SCENE_PVP_WIN);
    fingers::tapAtOnce({320, 300});
    settle();
    ASSERT_EQ(here(), SCENE_CARD_INFO);
    EXPECT_EQ(back(), SCENE_REWARD);
    EXPECT_TRUE(sight::sees("4711"));
    fingers::tapAtOnce({320, 70});
    EXPECT_EQ(ended, 1);
}

TEST_F(TrailTest, BackNeverLeadsInACircle) {
    int ways = 0;
    std::map<SCENE_ID, std::set<SCENE_ID>> elsewhere;  // where "back" leads, if not to `entrance`
    for (const SCENE_ID entrance : {SCENE_HOME, SCENE_STORE, SCENE_EQUIP_UPGRADE, SCENE_VIP, SCENE_CARD_INFO})
        for (const SceneRow& page : sceneTable()) {
            if (page.frame != SceneRow::framed || page.id == entrance)
                continue;
            comeHome();
            go(entrance);
            go(page.id);
            for (std::set<SCENE_ID> seen; here() != SCENE_HOME && backButton(); ++ways) {
                ASSERT_TRUE(seen.insert(here()).second) << page.name << " from " << entrance;
                if (back() != entrance && seen.size() == 1)
                    elsewhere[page.id].insert(here());
            }
        }
    for (const auto& [page, places] : elsewhere)
        EXPECT_EQ(places.size(), 1u) << page
                                     << " must lead back to the page before, or always to the same page";
    EXPECT_GT(ways, 500);
}

TEST_F(TrailTest, AClosedPageNamesTheLevelThatOpensIt) {
    std::map<std::string, int> levels{{"levelnotreachfifteen", unlock_level(SCENE_PVP)},
                                      {"map_activity_limit_tip", unlock_level(SCENE_ACTIVITY_MAP)},
                                      {"EquipmentLevelLimit", unlock_level(SCENE_EQUIPMENT)}};
    for (const SceneRow& page : sceneTable())
        if (page.lockedText)
            levels[page.lockedText] = page.unlockLevel;
    EXPECT_GT(levels.size(), 8u);
    for (const auto& [text, level] : levels)
        EXPECT_TRUE(LocalizedText(text).ends_with(engine::formatText(" level %d.", level))) << text;
}

TEST_F(TrailTest, EachTapOnBackLeadsFurtherBack) {
    comeHome();
    go(SCENE_EQUIPMENT);
    go(SCENE_EQUIP_BAG);
    go(SCENE_EQUIP_SELL);
    play(1);
    for (const SCENE_ID page : {SCENE_EQUIP_BAG, SCENE_EQUIPMENT, SCENE_HOME}) {
        fingers::tapAtOnce(fingers::centreOf(*backButton()));
        play(0.5);
        EXPECT_EQ(here(), page);
    }
}

// Quick taps on "back" must not open the box with the player's details, though a tap at the same place opens
// it on the page to which "back" leads.
TEST_F(TrailTest, QuickTapsOnBackOpenNothingElse) {
    const auto opensHisCard = [this](double pause) {
        comeHome();
        go(SCENE_EQUIPMENT);
        go(SCENE_EQUIP_UPGRADE);
        const engine::Point place = fingers::centreOf(*backButton());
        fingers::tapAtOnce(place);
        play(pause);
        fingers::tapAtOnce(place);
        EXPECT_EQ(here(), SCENE_EQUIPMENT);
        return sight::sees("Rename");
    };
    EXPECT_FALSE(opensHisCard(0.6));
    EXPECT_TRUE(opensHisCard(1.2));

    comeHome();
    go(SCENE_EQUIPMENT);  // not by "back", so the box opens at once
    fingers::tapAtOnce({52, 1088});
    EXPECT_TRUE(sight::sees("Rename"));
}

// For a hero that the player doesn't own, "Strengthen" would open the page with another hero.
TEST_F(TrailTest, OnlyOwnHeroesOfferStrengthening) {
    constexpr int kOwnId = 1, kStranger = 131014;
    const struct {
        std::int64_t id;
        From from;
        bool grows, unites, tellsFragments;
    } looks[] = {{kOwnId, From::bag, true, true, true},          {kHero, From::album, true, true, true},
                 {kStranger, From::album, false, true, true},    {kStranger, From::field, false, true, true},
                 {kStranger, From::reward, false, false, false}, {kHero, From::reward, false, false, false},
                 {kStranger, From::chat, false, false, true}};
    for (const auto& [id, from, grows, unites, tellsFragments] : looks) {
        SCOPED_TRACE(testing::Message() << id << " from " << static_cast<int>(from));
        go(SCENE_HOME);
        openDetails(Thing::card, id, from);
        play(0.5);
        ASSERT_EQ(here(), SCENE_CARD_INFO);
        for (const char* const way : {"Strengthen", "Train", "Trade", "Break up"})
            EXPECT_EQ(sight::sees(way), grows) << way;
        EXPECT_EQ(sight::sees("   Combine"), unites);
        EXPECT_EQ(
            sight::sees(LocalizedText("compose_active")) || sight::sees(LocalizedText("compose_inactive")),
            tellsFragments);
        EXPECT_FALSE(sight::sees("Evolving brings more stars"));
    }
}

}  // namespace
