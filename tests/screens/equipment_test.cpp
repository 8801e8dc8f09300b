// The gear screens and the choice of heroes, with any gear and teams that the server may send.
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/screens/equipment/EquipSkillMenu.h"
#include "Classes/screens/equipment/EquipSkillUp.h"
#include "Classes/screens/equipment/EquipSwallowScene.h"
#include "Classes/screens/equipment/EquipmentBagLayer.h"
#include "Classes/screens/equipment/EquipmentCompositeLayer.h"
#include "Classes/screens/equipment/EquipmentDetailLayer.h"
#include "Classes/screens/equipment/EquipmentEquipArmy.h"
#include "Classes/screens/equipment/EquipmentPaperLayer.h"
#include "Classes/screens/equipment/EquipmentReloadingMenu.h"
#include "Classes/screens/equipment/EquipmentSellLayer.h"
#include "Classes/screens/equipment/EquipmentSignLayer.h"
#include "Classes/screens/equipment/EquipmentUpgradeScene.h"
#include "Classes/screens/equipment/Forging.h"
#include "Classes/screens/team/TeamCardChoice.h"
#include "Classes/ui/UiKit.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"
#include "tests/support/tap_all.h"
#include "tests/support/tells.h"
#include "tests/support/ui_test.h"

namespace {

// Builds the gear screens and the two hero menus directly on a stage and checks how they bear odd
// data. Gear, heroes, teams and the state of the screens are global, so a test sets them first,
// creates the screen, lets it play, and then taps it or passes replies to it through hear(). The
// first test sends its screens through endure(), and the later ones check one rule each. These
// constants are ids of gear that becomeOdd() hands out; kHuge also serves as an extreme skill,
// leader, level and amount.
constexpr std::uint32_t kHuge = 0xFFFFFFFF, kSword = 900, kStranger = 901, kOfNoKind = 902, kPlan = 903;

class EquipmentScreensTest : public UiTest {
protected:
    EquipmentScreensTest() {
        registerUiKit();
        becomeSamplePlayer();
    }
    // Skills are copies of the first one that kind 14 knows, whatever the gear's own kind, so the
    // table must hold kind 14 with at least one skill. The experience doubles as the skill level.
    // With 9 skills, eight are alike and the ninth gets the id kHuge; a single skill keeps its
    // known id.
    static void hold(std::uint32_t id, std::uint32_t kind, std::uint32_t exp, std::size_t skills) {
        EquipData equip{.id = id, .configId = kind, .exp = exp};
        const std::vector<int>& known = EquipConfig::GetInstance()->FindEquipConfig(14)->skills;
        equip.skills.assign(skills, {.skillId = static_cast<std::uint32_t>(known[0]), .skillLevel = exp});
        if (skills > 1)
            equip.skills.back().skillId = kHuge;
        my_equip_data_manager.AddByID(id, equip);
    }
    // Gives the player gear of known and unknown kinds. With `hasTeam`, he has a team in which some heroes,
    // and some of the gear that they wear, are unknown.
    static void becomeOdd(bool hasTeam) {
        becomeSamplePlayer();
        hold(kSword, 14, 1, 9);
        hold(kStranger, 987'654, 0, 2);
        hold(kOfNoKind, 0, 0, 0);
        hold(kPlan, 10014, kHuge, 1);
        hold(kHuge, 14, kHuge, 1);
        g_my_player_info.level = 60;
        OneTeam team{.teamType = TEAM_PVE, .leaderCardId = kHuge};
        if (hasTeam) {
            team = *g_team_manager.getTeamByType(TEAM_PVE);
            // The sample team is copied, changed here and stored again below. Places missing up to
            // the seventh are filled with hero 5555, and all seven wear the same eight pieces, so
            // one sword is on several heroes at once.
            team.members.resize(7, {.cardId = 5555});
            for (CardEquips& member : team.members)
                member.equips.equipIds = {12345, kSword, kStranger, kHuge, kOfNoKind, kPlan, 7, 8};
        }
        g_team_manager.setOneTeam(team);
        g_team_manager.setNowTeamType(TEAM_PVE);
    }
    static void hearAll(std::uint32_t id) {
        AckEquipSkillUp taught{.equipId = id, .skillId = kHuge, .skillLevel = kHuge};
        AckEquipSkillUp refused{.result = 15};
        AckAddMaterial bought{};
        SellEquipResult sold{.soldEquipIds = {id, 5}, .gold = kHuge};
        SetTeamResult dressed{}, worn{.result = 13};
        AckEquipEvolve fed{.result = 5, .equipId = id, .exp = kHuge, .consumedEquipIds = {id, 5, 0}};
        EquipComposeResponse made{.success = 1, .newEquip = {.id = 77, .configId = 987'654}};
        made.consumedEquipIds = {id, 5};
        ErrorNo error{.code = 5};
        hear([&](IEventObserver& screen) { screen.OnEquipSkillUpCallback(taught); });
        hear([&](IEventObserver& screen) { screen.OnEquipSkillUpCallback(refused); });
        hear([&](IEventObserver& screen) { screen.OnReqMaterialCallback(bought); });
        hear([&](IEventObserver& screen) { screen.OnSellEquipmentCallback(sold); });
        hear([&](IEventObserver& screen) { screen.OnSetOneTeamCallback(worn); });
        hear([&](IEventObserver& screen) { screen.OnSetOneTeamCallback(dressed); });
        hear([&](IEventObserver& screen) { screen.OnEquipStrengCallback(fed); });
        hear([&](IEventObserver& screen) { screen.OnEquipComposeCallback(made); });
        // The second time, gear 77 arrives though it has come before, and the same parts are
        // reported as used up again.
        hear([&](IEventObserver& screen) { screen.OnEquipComposeCallback(made); });
        hear([&](IEventObserver& screen) { screen.OnQuestErrorCallback(error); });
    }
    // The state is set before the screen is created, with pages such as 9 and 99 and selections
    // that may name gear the player doesn't hold. For kHuge the cast to int gives -1. If create()
    // yields nothing, the stage is played empty.
    template <class Screen>
    void open(std::uint32_t id, bool hasTeam) {
        becomeOdd(hasTeam);
        equipDetailState() = {.equipId = id};
        equipmentState() = {.heroId = 5, .selectHeroPlace = 4, .selectEquipPos = 5};
        equipSkillState() = {.selectEquipId = id, .selectSkillId = kHuge};
        equipSellState() = {.page = 9, .selected = {id, 5}};
        equipUpgradeState() = {.selectEquipId = id};
        equipComposeState() = {.selectEquipId = static_cast<int>(id), .chosen = {id, 5}};
        equipCatalogueState() = {.tab = 9, .page = 99};
        stage->removeAllChildren();
        if (const auto screen = create<Screen>())
            stage->addChild(screen);
        play(1);
    }
    // Opens the screen twice: to tap everything, and to deliver replies that it hasn't asked for.
    template <class Screen>
    void endure() {
        // The last id, 5555, is not among the gear that becomeOdd() adds. The stranger is tapped
        // without the full team, and the plan hears replies without it; in the other cases the
        // team is there.
        for (const std::uint32_t id : {kSword, kStranger, kOfNoKind, kPlan, kHuge, 5555u}) {
            SCOPED_TRACE(id);
            open<Screen>(id, id != kStranger);
            fingers::tapAll();
            // Opened again because the taps may have changed the player's gear and the screen's
            // state, and the replies should meet the odd data in full.
            open<Screen>(id, id != kPlan);
            hearAll(id);
            play(2);
        }
    }
};

TEST_F(EquipmentScreensTest, SurviveAnyReply) {
    endure<EquipmentBagLayer>();
    endure<EquipmentDetailLayer>();
    endure<EquipmentEquipArmy>();
    endure<EquipmentReloadingMenu>();
    endure<EquipmentSellLayer>();
    endure<EquipSkillMenu>();
    endure<EquipSkillUp>();
    endure<EquipmentUpgradeScene>();
    endure<EquipSwallowScene>();
    endure<EquipmentCompositeLayer>();
    endure<EquipmentPaperLayer>();
    endure<EquipmentSignLayer>();
    endure<TeamLeaderMenu>();
    endure<TeamMemberMenu>();
}

// The player has fewer heroes than at his last visit.
TEST_F(EquipmentScreensTest, AChoiceOfHeroesWhosePageIsGoneOpensAtTheFirst) {
    for (std::uint32_t id = 20; id < 28; ++id)
        my_card_data_manager.AddByID(id, sampleCard(id, 121014, 20));
    // With the eight heroes added above there are two pages, so a remembered page 3 lies beyond
    // the end.
    teamState().leaderPage = teamState().memberPage = 3;
    equipmentState() = {.heroId = 2};
    for (const Ref<Layer>& choice :
         {Ref<Layer>(create<TeamLeaderMenu>()), Ref<Layer>(create<TeamMemberMenu>())}) {
        // Takes the leader menu away before the member menu is checked; otherwise the "1/2" that
        // is found could belong to the former.
        stage->removeAllChildren();
        stage->addChild(choice);
        EXPECT_TRUE(sight::sees("1/2"));
    }
}

TEST_F(EquipmentScreensTest, GearOfAnUnknownKindIsNotSold) {
    const auto sellsWhatIsTapped = [this](std::uint32_t kind) {
        my_equip_data_manager.Clean();
        hold(kSword, kind, 0, 0);
        // A selection kept from the earlier call would already contain kSword and make the answer
        // true without a tap.
        equipSellState() = {};
        stage->removeAllChildren();
        stage->addChild(create<EquipmentSellLayer>());
        play(1);  // the rows slide in
        const auto* const row = sight::find<engine::TableCell>();
        if (!row)
            return false;
        fingers::tap(fingers::cornerOf(*row));
        return equipSellState().selected.contains(kSword);
    };
    // The known kind goes first as proof that the tap hits the row; without it, a missed tap would
    // pass for a refusal below.
    EXPECT_TRUE(sellsWhatIsTapped(14));
    EXPECT_FALSE(sellsWhatIsTapped(987'654));  // a kind that the table doesn't know
}

TEST_F(EquipmentScreensTest, ValuableGearIsSoldAfterAWarning) {
    constexpr std::uint32_t kKnife = 11, kRuneSword = 14;
    const EquipConfig& table = *EquipConfig::GetInstance();
    // The knife becomes precious between levels 19 and 20, while the rune sword is so at level 1
    // already. The list takes its type from the first entry, which is why that one alone spells
    // out the tuple.
    for (const auto& [kind, level, isPrecious] :
         {std::tuple(kKnife, 19, false), {kKnife, 20, true}, {kRuneSword, 1, true}}) {
        SCOPED_TRACE(engine::formatText("%d on level %d", kind, level));
        my_equip_data_manager.Clean();
        hold(kSword, kind, static_cast<std::uint32_t>(table.GetLevelNeedExp(level)), 0);
        equipSellState() = {.selected = {kSword}};
        stage->removeAllChildren();
        stage->addChild(create<EquipmentSellLayer>());
        play(1);
        const std::string price =
            engine::formatText("%d", table.GetEquipSellGold(static_cast<int>(kind), level));
        int prices = 0;  // how often the price is shown: in the row, and as the sum
        sight::visit(*stage, [&](engine::Node& node) {
            const auto* const label = dynamic_cast<engine::Label*>(&node);
            prices += label && label->text() == price;
        });
        // One would mean that the row and the sum disagree, or that one of them is missing.
        EXPECT_EQ(prices, 2);
        fingers::tap(*sight::button("Sell"));
        play(0.5);
        EXPECT_EQ(sight::seesFilled(LocalizedText("preciousEquipmentTip")), isPrecious);
    }
}

TEST_F(EquipmentScreensTest, ARecipeChosenWhileAnotherIsMadeKeepsItsParts) {
    std::uint32_t id = 1000;
    // Gives the player a plan for each recipe that can be made, with ids from 1001 on, so that
    // there is a second recipe to switch to.
    for (const int recipe : EquipComposeConfig::GetInstance()->getComposableAllId())
        hold(++id, static_cast<std::uint32_t>(planFor(recipe)), 0, 0);
    equipComposeState() = {};
    stage->addChild(create<EquipmentCompositeLayer>());
    play(0.1);
    const int first = equipComposeState().selectEquipId;
    EquipComposeResponse made{.success = 1, .newEquip = {.id = 77, .configId = 14}};
    hear([&](IEventObserver& screen) { screen.OnEquipComposeCallback(made); });
    std::vector<engine::TableCell*> heads;
    sight::visit(*stage, [&heads](engine::Node& node) {
        if (auto* const head = dynamic_cast<engine::TableCell*>(&node))
            heads.push_back(head);
    });
    ASSERT_GT(heads.size(), 1u);
    fingers::tap(*heads[1]);
    // Without a real change of recipe, the rest would check the parts that were shown from the
    // start.
    ASSERT_NE(equipComposeState().selectEquipId, first);
    const Recipe::Part part = recipeFor(equipComposeState().selectEquipId).parts.at(0);
    const std::string count = engine::formatText("%d/%d", part.owned, part.wanted.count);
    // The count has to be there before the wait as well. The animation of the old parts, started
    // by the reply above, is still running, and its end must not take the new count away.
    ASSERT_TRUE(sight::sees(count));
    play(0.6);  // until the animation of the old parts is over
    EXPECT_TRUE(sight::sees(count));
}

}  // namespace
