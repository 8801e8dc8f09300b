// The smithy: which gear may be fed or used up, and what its pages remember.
#include "Classes/core/Precious.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/Stay.h"
#include "Classes/screens/equipment/EquipmentCompositeLayer.h"
#include "Classes/screens/equipment/EquipmentPaperLayer.h"
#include "Classes/screens/equipment/EquipmentSignLayer.h"
#include "Classes/screens/equipment/EquipmentUpgradeScene.h"
#include "Classes/screens/equipment/Feeding.h"
#include "Classes/ui/HeadStrip.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/UiKit.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

// Checks how the smithy chooses gear to feed or use up, and what its pages remember between
// visits. The rules are tested directly through recipes and lists of pieces, the pages through
// global state that is set before they open and read afterwards. That state holds the chosen gear
// and the result of the page for selecting pieces. In the numbers used here, a plan is its gear's
// number plus 10,000: plan 10014 belongs to gear 14.
constexpr int kSword = 13, kRuneSword = 14, kRunePlan = 10014;

class SmithyScreensTest : public UiTest {
protected:
    // Leaves the sample player without gear, so the ids that a test expects are those it adds
    // itself.
    SmithyScreensTest() {
        registerUiKit();
        becomeSamplePlayer();
        giveSampleGear(0);
    }
    static void own(std::uint32_t id, int kind, std::uint32_t exp = 0) {
        my_equip_data_manager.AddByID(
            id, EquipData{.id = id, .configId = static_cast<std::uint32_t>(kind), .exp = exp});
    }
    // Uses one fixed place of the first hero and doesn't check the kind of gear. A second call
    // replaces the first piece.
    static void wear(std::uint32_t id) {
        g_team_manager.getTeamByType(TEAM_PVE)->members[0].equips.equipIds[0] = id;
    }
    template <class Screen>
    void open() {
        stage->removeAllChildren();
        // Begins a new stay before the page is created, as a real visit would, so choices that are
        // valid for one visit run out here.
        beginStay();
        stage->addChild(create<Screen>());
        play(0.1);
    }
    static std::vector<std::int32_t> usedUpFor(int recipe, const std::set<std::uint32_t>& chosen = {}) {
        return recipeFor(recipe, chosen).request().materialEquipIds;
    }
};

TEST_F(SmithyScreensTest, ARecipeTakesWhatThePlayerChose) {
    own(1, kRunePlan);
    // The experience grows with the id, from 200 for sword 2 to 500 for sword 5, so sword 2 is the
    // least valuable.
    for (const std::uint32_t id : {2u, 3u, 4u, 5u})
        own(id, kSword, id * 100);
    holdItems({{161, 12}, {191, 3}});
    wear(4);
    using Ids = std::vector<std::int32_t>;
    // Of the swords, the one that a hero wears is used first.
    EXPECT_EQ(usedUpFor(kRuneSword), (Ids{1, 4, 2}));
    // The chosen swords replace both that the recipe would take, even the worn one. The plan stays
    // first.
    EXPECT_EQ(usedUpFor(kRuneSword, {3, 5}), (Ids{1, 3, 5}));
    // A chosen piece doesn't exist any more, so too few are chosen: the recipe chooses by itself.
    EXPECT_EQ(usedUpFor(kRuneSword, {3, 99}), (Ids{1, 4, 2}));

    Recipe recipe = recipeFor(kRuneSword, {3, 5});
    // Item 191 is the part that falls short: 3 are held, and the recipe can be made below once
    // there are 4.
    EXPECT_EQ(recipe.partsMet(), 3);
    EXPECT_FALSE(recipe.canBeMade());
    EXPECT_EQ(recipe.experience(), 640);  // four fifths of the experience of swords 3 and 5
    holdItems({{191, 4}});
    // The gold must exceed the price. Exactly the price, tried next, isn't enough.
    g_my_player_info.gold = recipe.price + 1;
    EXPECT_TRUE(recipeFor(kRuneSword).canBeMade());
    g_my_player_info.gold = recipe.price;
    EXPECT_FALSE(recipeFor(kRuneSword).canBeMade());

    bool isMade = false;
    // Without a choice, the recipe takes sword 4, which is worn. The callback must not run before
    // the question is answered.
    confirmMaking(*stage, recipeFor(kRuneSword), [&isMade] { isMade = true; });
    EXPECT_TRUE(sight::sees(LocalizedText("composeEquipmentTip2")))
        << "a question must warn that a hero wears the piece";
    EXPECT_FALSE(isMade);
}

TEST_F(SmithyScreensTest, GearThatHeroesWearIsNeverFed) {
    for (const std::uint32_t id : {1u, 2u, 3u, 4u, 5u, 6u, 7u})
        own(id, 11, id);
    own(8, kSword);
    own(9, 201);
    wear(2);
    // Piece 1 is the one being fed and a hero wears piece 2. Pieces 8 and 9 aren't proposed,
    // though the player may choose them, as the check of the chosen pieces shows.
    EXPECT_EQ(worstPieces(1), (Pieces{3, 4, 5, 6, 7}));
    // One point below the highest level, so the piece with the least experience suffices. That is
    // piece 1, which is free here because piece 10 is the one being fed.
    own(10, 11, static_cast<std::uint32_t>(EquipConfig::GetInstance()->GetLevelMaxNeedExp(11)) - 1);
    EXPECT_EQ(worstPieces(10), Pieces{1}) << "one piece is enough for the highest level";
    my_equip_data_manager.RemoveById(10);
    Pieces chosen{1, 2, 3, 8, 9, 77};
    // Drops what can't be fed to piece 1: the piece itself, the worn piece 2, and 77, which
    // doesn't exist.
    keepListed(chosen, piecesToFeed(1));
    EXPECT_EQ(chosen, (Pieces{3, 8, 9}));
    EXPECT_TRUE(isPrecious(8, UseUp::feedEquip));
    EXPECT_FALSE(isPrecious(1, UseUp::feedEquip));

    equipUpgradeState() = {.selectEquipId = 1};
    // Of these, only piece 3 can still be fed. It is enough for the button to appear.
    equipSwallowState() = {.selected = {2, 3, 77}, .isConfirmed = true};
    open<EquipmentUpgradeScene>();
    EXPECT_TRUE(sight::button("Strengthen"));
    open<EquipmentUpgradeScene>();  // the choice is valid for one visit
    EXPECT_FALSE(sight::button("Strengthen"));
}

TEST_F(SmithyScreensTest, ANewPieceReplacesWhatWasUsedUp) {
    own(1, kRunePlan);
    own(2, kSword);
    wear(2);
    EquipComposeResponse reply{.success = 1,
                               .gold = 77,
                               .newEquip = {.id = 9, .configId = kRuneSword, .exp = 5},
                               .consumedEquipIds = {1, 2},
                               .itemCounts = {{.itemId = 161, .count = 3}}};
    gearBook().OnEquipComposeCallback(reply);
    EXPECT_EQ(my_equip_data_manager.GetAllID(), (IdList{9}));
    // The hero wore sword 2, which is used up. The place must become empty and not keep the id of
    // a piece that is gone.
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(0, 0), 0);
    EXPECT_EQ(heldItems(161), 3);
    EXPECT_EQ(g_my_player_info.gold, 77);
    reply = {.success = 1, .gold = 0, .newEquip = {.id = 10, .configId = kRunePlan}};
    gearBook().OnEquipComposeCallback(reply);
    EXPECT_EQ(g_my_player_info.gold, 77);  // a plan costs no gold: its reply may lack the player's gold
    // Making the plan adds no entry: the catalogue remembers the finished sword alone.
    EXPECT_EQ(equipCatalogueState().composedOnce, (std::set<std::uint32_t>{kRuneSword}));
}

TEST_F(SmithyScreensTest, ARecipeWithoutItsPlanStaysOpen) {
    // The player owns the plan of gear 24, not that of the Rune Sword. The chosen recipe must
    // still open, on the second visit too.
    own(1, 10024);
    equipComposeState() = {.selectEquipId = kRuneSword};
    for (int visit = 0; visit < 2; ++visit) {
        open<EquipmentCompositeLayer>();
        EXPECT_TRUE(sight::sees("Rune Sword"));
    }
    equipComposeState() = {.selectEquipId = 12345};  // no such recipe: the first one is opened
    open<EquipmentCompositeLayer>();
    EXPECT_EQ(equipComposeState().selectEquipId, 24);
}

TEST_F(SmithyScreensTest, AnEmptyChoiceIsKeptToo) {
    own(1, kRunePlan);
    for (const std::uint32_t id : {2u, 3u, 4u, 5u})
        own(id, kSword);
    equipComposeState() = {.selectEquipId = kRuneSword, .chosen = {4, 5}};
    // Imitates the return from the page for selecting pieces. No pieces are named, so the
    // selection is empty. Without confirmation the old choice stays; with it, the empty selection
    // replaces the old one.
    const auto comeBack = [this](bool isConfirmed) {
        equipSwallowState() = {
            .type = EquipSwallowState::compose, .composeInfo = {kSword, 2, 2}, .isConfirmed = isConfirmed};
        open<EquipmentCompositeLayer>();
        return equipComposeState().chosen;
    };
    EXPECT_EQ(comeBack(false), (Pieces{4, 5}));
    EXPECT_EQ(comeBack(true), Pieces());
}

TEST_F(SmithyScreensTest, TheCatalogueOpensWhereItWasLeft) {
    open<EquipmentSignLayer>();
    EXPECT_TRUE(sight::sees("1/4"));
    // Each drag to the left turns one page, and the second after it allows the page to settle:
    // from 1 to 3.
    fingers::drag({500, 600}, {150, 600});
    play(1);
    fingers::drag({500, 600}, {150, 600});
    play(1);
    EXPECT_TRUE(sight::sees("3/4"));
    open<EquipmentSignLayer>();
    EXPECT_TRUE(sight::sees("3/4"));
    // The filter leaves a single page, so the catalogue can't stay on page 3. The filter is
    // remembered as well.
    fingers::tap(*sight::button("Red"));
    EXPECT_TRUE(sight::sees("1/1"));
    open<EquipmentSignLayer>();
    EXPECT_TRUE(sight::sees("1/1"));
}

TEST_F(SmithyScreensTest, OnlyPlansWithAScrapAreListed) {
    // An item held zero times counts as missing. Plan 10013 therefore isn't listed, and the page
    // moves the choice to 10014.
    holdItems({{171, 0}, {182, 1}});
    equipPaperState() = {.selectEquipId = 10013};
    open<EquipmentPaperLayer>();
    EXPECT_EQ(equipPaperState().selectEquipId, kRunePlan);  // the player has no scrap of the chosen plan
    EXPECT_TRUE(sight::sees("0/15"));
    EXPECT_FALSE(sight::button("Make the plan"));
    holdItems({{182, 0}});
    open<EquipmentPaperLayer>();
    EXPECT_TRUE(sight::sees("No torn plans yet. Win some in the stages."));
}

TEST_F(SmithyScreensTest, PlansKeepTheirPlacesWhenTheGearIsReceivedAgain) {
    for (int scrap = 161; scrap < 200; ++scrap)
        holdItems({{scrap, 1}});
    open<EquipmentPaperLayer>();
    const auto& strip = *sight::find<HeadStrip>();
    fingers::tap(engine::Point{354, 818});
    // Without this choice, the comparison after the reply would prove nothing.
    ASSERT_EQ(strip.choice(), 2);
    AckMyEquip gear;
    // The reference to the strip is used again afterwards, so the page has to update the strip and
    // may not build a new one. Neither the choice nor the scroll position may change.
    sight::find<EquipmentPaperLayer>()->OnMyEquipListCallback(gear);
    EXPECT_EQ(strip.choice(), 2);
    EXPECT_EQ(strip.offset().x, 0);
}

}  // namespace
