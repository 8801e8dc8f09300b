// What gear adds to its hero, what its skills cost, and the page on which heroes put on gear.
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/EquipSkills.h"
#include "Classes/screens/equipment/EquipmentDetailLayer.h"
#include "Classes/screens/equipment/EquipmentEquipArmy.h"
#include "Classes/screens/equipment/HeroInGear.h"
#include "Classes/ui/ArmyChangeController.h"
#include "share/include/GlobalConfig.h"
#include "share/include/SkillConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

// Ids of single pieces that the player owns. They aren't the kinds in the gear table, which own
// takes as its second argument.
constexpr std::uint32_t kSword = 900, kCharm = 901, kStranger = 902;

// Starts from the sample player but with exactly three pieces of gear, all without experience and
// so at level 1. The third is of a kind that the table doesn't contain, as may come from a server
// with newer data.
struct GearTest : UiTest {
    GearTest() {
        becomeSamplePlayer();
        my_equip_data_manager.Clean();
        own(kSword, 14, 0);
        own(kCharm, 74, 0);
        own(kStranger, 987654, 0);
    }
    static void own(std::uint32_t id, std::uint32_t kind, std::uint32_t exp) {
        my_equip_data_manager.AddByID(id, EquipData{.id = id, .configId = kind, .exp = exp});
    }
};

// Compares the hero without gear and with it, so the expected gain can be taken from the table and
// doesn't depend on the sample hero's own numbers.
TEST_F(GearTest, GearAddsToItsHerosAttributes) {
    const CardData& hero = *my_card_data_manager.GetByID(1);
    const HeroInGear bare = heroInGear(hero, {});
    EXPECT_EQ(bare.power, static_cast<int>(GetCardProperty::getCardFighting(&hero)));
    EXPECT_EQ(bare.advance, CardConfig::GetInstance()->FindCardConfig(153048)->m_advance);

    // The sword's strength raises the hero's life too.
    const S_EquipConfig& sword = *EquipConfig::GetInstance()->FindEquipConfig(14);
    // Entry 1 of each column belongs to level 1, the sword's level here.
    const int strength = static_cast<int>(sword.strength.at(1)),
              attack = static_cast<int>(sword.attack.at(1));
    ASSERT_GT(strength, 0);
    // One worn piece, empty places, one piece of unknown kind and one id that the player doesn't
    // own. Only the first may add anything; the others have to be passed over.
    const std::uint32_t worn[] = {kSword, 0, 0, 0, kStranger, 12345};
    const HeroInGear armed = heroInGear(hero, worn);
    EXPECT_EQ(armed.power, bare.power + GetCardProperty::getEquipmentFighting(kSword));
    EXPECT_EQ(armed.strength, bare.strength + strength);
    EXPECT_EQ(armed.life, bare.life + GetCardProperty::getStrengthToLife(strength));
    // Strength adds no attack to a hero whose type is wisdom.
    EXPECT_EQ(armed.attack, bare.attack + attack);
    EXPECT_EQ(armed.wisdom, bare.wisdom);
    EXPECT_EQ(armed.magicDefence, bare.magicDefence);

    // Training raises the hero's own attributes, not those of his gear.
    CardData trained = hero;
    trained.trainLevel2 = 40;
    // The difference cancels out what the hero has by himself. If training multiplied the gear's
    // share too, the sword would add more to the trained hero than to the other.
    EXPECT_EQ(heroInGear(trained, worn).attack - heroInGear(trained, {}).attack, armed.attack - bare.attack);
    EXPECT_GT(heroInGear(trained, {}).attack, bare.attack);
}

// Each attribute is followed by two spaces, and each second one also by a line break. A single
// attribute therefore ends without a break, and gear without attributes or without an entry in the
// table gives an empty text.
TEST_F(GearTest, AttributesStandTwoToALine) {
    const auto number = [](float value) { return formatText("%d", static_cast<int>(value)); };
    const EquipConfig& table = *EquipConfig::GetInstance();
    EXPECT_EQ(attributeText(14, 10), "Strength+" + number(table.GetStrength(14, 10)) + "  Attack+" +
                                         number(table.GetAttack(14, 10)) + "  \n");
    EXPECT_EQ(attributeText(201, 1), "Experience:500  ");
    EXPECT_EQ(attributeText(10014, 1), "");
    EXPECT_EQ(attributeText(987654, 1), "");
}

TEST_F(GearTest, GearShowsTheLevelsOfItsOwnSkills) {
    const std::vector<int>& skills = EquipConfig::GetInstance()->FindEquipConfig(14)->skills;
    ASSERT_EQ(skills.size(), 2u);
    const auto first = static_cast<std::uint32_t>(skills[0]), second = static_cast<std::uint32_t>(skills[1]);
    // The server may list the skills in another order than the table, and with gaps.
    my_equip_data_manager.GetByID(kSword)->skills = {
        {}, SkillData{.skillId = second, .skillLevel = 7}, SkillData{.skillId = first, .skillLevel = 3}};
    const auto sees = [](int skill, int level) {
        const S_SkillConfig& kind = *SkillConfig::GetInstance()->FindSkill(skill);
        return sight::sees(
            formatText("%s  Lv.%d       %s", kind.name, level, kind.GetSkillDescription(kind.desc, level)));
    };
    // The page takes its piece of gear from this state, so it has to be set before the page is
    // created. It stays set for the panel further down.
    equipDetailState() = {.equipId = kSword};
    const auto page = create<EquipmentDetailLayer>();
    stage->addChild(page);
    play(0.1);
    EXPECT_TRUE(sees(skills[0], 3));
    fingers::tap(Point{194, 490});
    EXPECT_TRUE(sees(skills[1], 7));
    fingers::tap(Point{308, 490});  // there is no third skill
    EXPECT_TRUE(sees(skills[1], 7));
    EXPECT_TRUE(sight::button("Strengthen"));
    // Otherwise the searches below would find the texts and buttons of this page.
    page->removeFromParent();

    // Shown as a part of another page, the details have no buttons to change the gear.
    stage->addChild(create<EquipmentDetailLayer>(EquipmentDetailLayer::Use::panel));
    EXPECT_TRUE(sees(skills[0], 3));
    EXPECT_FALSE(sight::button("Strengthen"));
    EXPECT_FALSE(sight::sees("Back"));
    EXPECT_FALSE(sight::sees("Improve skills"));
}

// Goes through the whole gear table, so it also guards the data: a skill that costs nothing, or
// that needs a higher level than its gear can reach, fails here by name.
TEST_F(GearTest, EachSkillGrowsAsFarAsItsGearAllows) {
    for (const auto& [kind, config] : EquipConfig::GetInstance()->GetAllEquipConfig())
        for (const int skill : config.skills) {
            // 0 marks a place in the table without a skill.
            if (skill == 0)
                continue;
            const auto id = static_cast<std::uint32_t>(skill);
            // The highest skill level depends only on the quality of the gear, through a key that
            // ends in its number.
            const int highest = GlobalConfig::GetInstance()->FindByKeyAsInt(
                formatText("max_equip_skill_lv_Q%d", config.quality));
            // The empty entry in front must not be counted as a skill, hence the size of 1 below.
            EquipData equip{.configId = static_cast<std::uint32_t>(kind),
                            .skills = {SkillData(), SkillData{.skillId = id, .skillLevel = 1}}};
            EXPECT_EQ(skillsOf(equip).size(), 1u);
            // The reference raises the level inside equip itself, so each call of upgradeOf sees
            // the next one. Every level below the highest must allow another step.
            for (std::uint32_t& level = equip.skills[1].skillLevel; static_cast<int>(level) < highest;
                 ++level) {
                const SkillUpgrade upgrade = upgradeOf(equip, id);
                EXPECT_FALSE(upgrade.isLast) << config.name << " " << skill << " " << level;
                EXPECT_GT(upgrade.gold, 0);
                EXPECT_LE(upgrade.neededLevel, EquipConfig::GetInstance()->GetLevelMax(kind));
            }
            // At the highest level there is nothing more to buy. A skill that the gear doesn't
            // have is answered in the same way.
            EXPECT_TRUE(upgradeOf(equip, id).isLast);
            EXPECT_TRUE(upgradeOf(equip, 99999).isLast);
        }
}

// --- the team's gear

TEST_F(GearTest, SlotsAndPlacesOpenWithThePlayersLevel) {
    // The levels at which the slots open: down the left side, then down the right one.
    constexpr int kSlots[] = {28, 40, 50, 35, 45, 55};
    // Pairs just below and exactly at a limit: at 27 the text "Level 28" is still there, at 28 it
    // is gone while the other five remain.
    for (const int level : {1, 27, 28, 39, 40, 54, 55}) {
        g_my_player_info.level = level;
        const auto screen = create<EquipmentEquipArmy>();
        stage->addChild(screen);
        for (const int opens : kSlots)
            EXPECT_EQ(sight::sees(formatText("Level %d", opens)), level < opens) << level;
        // Each level gets a new page, and the old one has to go first because its texts would be
        // found as well.
        screen->removeFromParent();
    }
}

TEST_F(GearTest, TheLastHeadTappedWinsWhileTheRingTurns) {
    g_my_player_info.level = 55;
    ServerRecord::GetInstance()->setIntegerForKey("pvp_team_tutorial_played", 1);
    // Only the second hero wears something, so "Lv.1" on the screen means that he is the one
    // shown.
    g_team_manager.getNowTeam()->members[1].equips.equipIds[0] = kSword;
    g_team_manager.setNowTeamType(TEAM_PVE);
    stage->addChild(create<EquipmentEquipArmy>());
    play(0.1);
    EXPECT_FALSE(sight::sees("Lv.1"));
    // Sets the ring turning towards another hero. The tap on the second hero follows after a tenth
    // of a second, while it still moves.
    fingers::tap(Point{442, 966});
    play(0.1);
    fingers::tap(Point{198, 966});
    EXPECT_TRUE(sight::sees("Lv.1"));  // the tapped hero's gear is shown at once
    play(2);
    // The stored place and the ring have to agree once it rests; the end of the first turn must
    // not overwrite the later choice.
    EXPECT_EQ(equipmentState().selectHeroPlace, 1);
    EXPECT_EQ(sight::find<Carousel>()->middleMember(), 1);
    // A swipe on the ring chooses a hero too.
    fingers::drag(Point{320, 600}, Point{140, 600});
    play(2);
    EXPECT_EQ(equipmentState().selectHeroPlace, sight::find<Carousel>()->middleMember());
    EXPECT_NE(equipmentState().selectHeroPlace, 1);
    EXPECT_FALSE(sight::sees("Lv.1"));
}

TEST_F(GearTest, BothTeamsCanPutOnGear) {
    g_my_player_info.level = 55;
    ServerRecord::GetInstance()->setIntegerForKey("pvp_team_tutorial_played", 1);
    OneTeam arena = *g_team_manager.getTeamByType(TEAM_PVE);
    arena.teamType = TEAM_PVP;
    // Only the arena's first hero has the sword, so "Lv.1" shows that the page has changed to that
    // team.
    arena.members[0].equips.equipIds[0] = kSword;
    g_team_manager.setOneTeam(arena);
    // A place other than the first, to prove that changing the team goes back to place 0.
    equipmentState().selectHeroPlace = 3;
    stage->addChild(create<EquipmentEquipArmy>());
    // Opens the choice of teams, waits until it has appeared and taps the given point. The choice
    // has to close after any tap, also one that hits neither team.
    const auto choose = [](Point where) {
        fingers::tap(Point{250, 1092});
        play(0.5);
        EXPECT_TRUE(sight::find<ArmyChangeController>());
        fingers::tap(where);
        play(0.1);
        EXPECT_FALSE(sight::find<ArmyChangeController>());
    };
    play(0.1);
    choose({320, 880});
    EXPECT_EQ(g_team_manager.getNowTeamType(), TEAM_PVP);
    EXPECT_EQ(equipmentState().selectHeroPlace, 0);
    EXPECT_TRUE(sight::sees("Lv.1"));
    choose({320, 400});  // a tap beside the choice changes nothing
    EXPECT_EQ(g_team_manager.getNowTeamType(), TEAM_PVP);
    choose({320, 984});
    EXPECT_EQ(g_team_manager.getNowTeamType(), TEAM_PVE);
    EXPECT_FALSE(sight::sees("Lv.1"));
}

TEST_F(GearTest, ATeamOfUnknownHeroesCanBeOpened) {
    // No teams at all, and a current type that is neither of the two used here: the page must show
    // its placeholder instead of looking up a hero who doesn't exist.
    g_team_manager = {};
    g_team_manager.setNowTeamType(static_cast<e_TeamType>(7));
    stage->addChild(create<EquipmentEquipArmy>());
    play(0.1);
    EXPECT_TRUE(sight::sees("???"));
    fingers::tap(Point{320, 500});  // neither this tap nor the next may crash the page
    fingers::tap(Point{72, 806});
    play(0.1);
}

}  // namespace
