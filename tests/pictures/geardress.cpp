// The details of a piece of gear, the gear that a team wears, and skills of gear.
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/EquipSkills.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Registers picture states for four gear scenes: the details of a piece, the gear of a team, the
// list of skills, and raising a skill. Each state has a function that fills the global managers
// and the state object of its screen before the picture run opens the scene, so the screen finds
// its data when it is built. Those functions start from the sample player and then change what
// their state needs. The piece with id 1 links the helpers: own creates it, owning points the
// detail page at it, and lesson reads its skills back.
constexpr int kKitchenKnife = 11, kRuneSword = 14, kLongDay = 86, kPlan = 10014;

// Gives the player a piece of gear with the skills of its kind.
void own(std::uint32_t id, int kind, std::uint32_t exp, std::uint32_t skillLevel) {
    // The kind must have a configuration, since the result of the lookup is used without a check.
    // A skill id of 0 marks an empty slot and is skipped, and the skills that remain share one
    // level.
    EquipData equip{.id = id, .configId = static_cast<std::uint32_t>(kind), .exp = exp};
    for (const int skill : EquipConfig::GetInstance()->FindEquipConfig(kind)->skills)
        if (skill != 0)
            equip.skills.push_back({.skillId = static_cast<std::uint32_t>(skill), .skillLevel = skillLevel});
    my_equip_data_manager.AddByID(id, equip);
}

// Leaves exactly one piece of gear, always with id 1. lesson relies on that id, and the skill list
// uses the same setup for its state with a single piece.
void owning(int kind, std::uint32_t exp, std::uint32_t skillLevel = 1) {
    becomeSamplePlayer();
    my_equip_data_manager.Clean();
    own(1, kind, exp, skillLevel);
    equipDetailState() = {.equipId = 1};
}

// --- the team

void team(int level, unsigned members, int places) {
    // The level and the number of places are set after the sample player is made, so that these
    // values are the ones that stay.
    becomeSamplePlayer(members);
    giveSampleGear();
    g_my_player_info.level = level;
    g_my_player_info.extra = places;
    g_team_manager.setNowTeamType(TEAM_PVE);
    // The picture run starts each state with empty settings, so this mark has to be set again
    // every time.
    ServerRecord::GetInstance()->setIntegerForKey("pvp_team_tutorial_played", 1);
    equipmentState() = {};
}

void richTeam() {
    team(120, 5, 5);
    // This is a copy of the PvE team. Changes to it reach the team manager only through setOneTeam
    // below.
    OneTeam arena = *g_team_manager.getTeamByType(TEAM_PVE);
    arena.teamType = TEAM_PVP;
    for (std::uint32_t slot = 0; slot < 6; ++slot) {
        const std::uint32_t id = 100 + slot;
        // The six slots get the kinds 16, 26, 36, 46, 56 and 66, with the ids 100 to 105.
        own(id, static_cast<int>(16 + slot * 10), 100'000'000, 30);
        arena.members[2].equips.equipIds[slot] = id;
    }
    g_team_manager.setOneTeam(arena);
    g_team_manager.setNowTeamType(TEAM_PVP);
    *my_card_data_manager.GetByID(3) = sampleCard(3, 152036, 120, 3);
    // Places count from zero, so 2 selects the member who has just received the six pieces.
    equipmentState().selectHeroPlace = 2;
}

// --- skills

void pieces(std::uint32_t count) {
    becomeSamplePlayer();
    my_equip_data_manager.Clean();
    // Ids 1 to 8 give eight different kinds, then the kinds repeat: id 1 gives kind 24, id 8 gives
    // 13, and ids 4 and 12 both give 53. Skill levels run from 1 to 4.
    for (std::uint32_t id = 1; id <= count; ++id)
        own(id, static_cast<int>(10 * (1 + id % 8) + 3 + id % 4), id * id * 900, 1 + id % 4);
    equipSkillState() = {};
}

// Prepares the page of a rune sword's skill. Of each material the player has what the next level takes, plus
// `more`, which may be negative.
void lesson(std::uint32_t skillLevel, std::uint32_t exp, int more) {
    // The sword must exist before its materials can be looked up, because upgradeOf works from the
    // piece and its current skill level. The kind needs at least one skill, as the first one is
    // selected.
    owning(kRuneSword, exp, skillLevel);
    const EquipData& sword = *my_equip_data_manager.GetByID(1);
    equipSkillState() = {.selectEquipId = 1, .selectSkillId = sword.skills[0].skillId};
    for (const ItemData& item : upgradeOf(sword, sword.skills[0].skillId).materials)
        holdItems({{item.itemId, std::max(0, item.count + more)}});
}

// The group and the state's name are joined with an underscore, as in geardress_detail, and that
// is the name by which a run selects states.
const Pictures kPictures{"geardress",
                         {{"detail", SCENE_EQUIP_DETAIL, [] { owning(kRuneSword, 40'000, 3); }},
                          {"detail_full", SCENE_EQUIP_DETAIL, [] { owning(kLongDay, 100'000'000, 30); }},
                          {"detail_plain", SCENE_EQUIP_DETAIL, [] { owning(kKitchenKnife, 0); }},
                          {"detail_plan", SCENE_EQUIP_DETAIL, [] { owning(kPlan, 0); }},
                          {"detail_kind", SCENE_EQUIP_DETAIL,
                           [] {
                               becomeSamplePlayer();
                               equipDetailState() = {.configId = kLongDay};
                           }},
                          {"detail_unknown", SCENE_EQUIP_DETAIL,
                           [] {
                               becomeSamplePlayer();
                               equipDetailState() = {.configId = 987654};
                           }},
                          {"team", SCENE_EQUIP_ARMY, [] { team(45, 5, 5); }},
                          {"team_full", SCENE_EQUIP_ARMY, richTeam},
                          {"team_new", SCENE_EQUIP_ARMY, [] { team(7, 2, 2); }},
                          {"team_gap", SCENE_EQUIP_ARMY,
                           [] {
                               // Three members in five places: place 3, counted from zero, is the
                               // first one without a member.
                               team(45, 3, 5);
                               equipmentState().selectHeroPlace = 3;
                           }},
                          {"team_choice", SCENE_EQUIP_ARMY, [] { team(45, 5, 5); }, 1,
                           [] {
                               fingers::tap(engine::Point{250, 1092});
                           }},
                          {"skills", SCENE_EQUIP_SKILLS, [] { pieces(12); }, 2},
                          {"skills_one", SCENE_EQUIP_SKILLS, [] { owning(kLongDay, 100'000'000, 30); }, 2},
                          {"skills_none", SCENE_EQUIP_SKILLS, [] { pieces(0); }},
                          {"raise", SCENE_EQUIP_SKILL_UP, [] { lesson(3, 40'000, 12); }},
                          {"raise_poor", SCENE_EQUIP_SKILL_UP,
                           [] {
                               // One too few of each material. The gold is set afterwards because
                               // lesson begins by making a new sample player.
                               lesson(12, 40'000, -1);
                               g_my_player_info.gold = 90;
                           }},
                          {"raise_young", SCENE_EQUIP_SKILL_UP, [] { lesson(12, 3000, 0); }},
                          {"raise_last", SCENE_EQUIP_SKILL_UP, [] { lesson(20, 400'000, 0); }}}};

}  // namespace
