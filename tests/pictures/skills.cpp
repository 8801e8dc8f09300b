// Heroes' skills and raising them.
#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardSkills.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"

namespace {

// Brings a hero's skills into a chosen condition for the skill list, the page that raises a skill
// and the skills in the card details. The preparations change the card held by
// my_card_data_manager and then select it through skillState, or hand it over in cardSkillsState.
// skillsOf is the base: lesson calls it first and then adjusts the fourth skill and the materials.
// One picture goes further and gives the open screen a reply about a raised skill.
constexpr std::uint32_t kGreenHero = 5;

void skillsOf(std::uint32_t cardId, std::uint32_t level = 25) {
    becomeSamplePlayer();
    // The card is dereferenced without a check, so cardId must belong to a hero that the sample
    // player holds.
    my_card_data_manager.GetByID(cardId)->level = level;
    // Assigning a whole new state also resets the selected skill that an earlier picture may have
    // left.
    skillState() = {.selectCardId = cardId};
}

// Prepares the page of a hero's fourth skill. Of each material the player has what the next level takes, plus
// `more`, which may be negative.
void lesson(std::uint32_t skillLevel, std::uint32_t cardLevel, int more) {
    skillsOf(1, cardLevel);
    SkillData& skill = my_card_data_manager.GetByID(1)->skills[3];
    skill.skillLevel = skillLevel;
    skillState().selectSkillId = skill.skillId;
    // The level has to be set before this, because upgradeOf reads it from the card. With `more`
    // at -4, a material that needs 10 is held 6 times, and one that needs 3 is held 0 times
    // instead of -1.
    for (const ItemData& item : upgradeOf(*my_card_data_manager.GetByID(1), 3).materials)
        holdItems({{item.itemId, std::max(0, item.count + more)}});
}

const Pictures kSkills{"skills",
                       {{"usual", SCENE_SKILLS, [] { skillsOf(1); }, 2},
                        {"locked", SCENE_SKILLS, [] { skillsOf(kGreenHero, 12); }, 2},
                        {"few", SCENE_SKILLS,
                         [] {
                             skillsOf(2);
                             my_card_data_manager.GetByID(2)->skills.resize(1);
                         },
                         2},
                        {"none", SCENE_SKILLS,
                         [] {
                             becomeSamplePlayer(0);
                             my_card_data_manager.Clean();
                         }},
                        {"raise", SCENE_SKILL_UP, [] { lesson(6, 60, 30); }},
                        {"raise_done", SCENE_SKILL_UP, [] { lesson(9, 60, 30); }, 1,
                         [] {
                             // The level 10 follows from the 9 that lesson set, and the skill id
                             // is the one that lesson selected.
                             SkillUpResult reply{.success = 1,
                                                 .cardId = 1,
                                                 .skillId = skillState().selectSkillId,
                                                 .skillLevel = 10,
                                                 .gold = 80'000};
                             hear([&reply](IEventObserver& screen) { screen.OnSkillUpCallback(reply); });
                         }},
                        {"raise_poor", SCENE_SKILL_UP,
                         [] {
                             lesson(25, 60, -4);
                             // Set after lesson, which installs the sample player and could
                             // otherwise overwrite the gold.
                             g_my_player_info.gold = 90;
                         }},
                        {"raise_last", SCENE_SKILL_UP, [] { lesson(30, 110, 0); }},
                        {"detail", SCENE_CARD_INFO_SKILL,
                         [] {
                             becomeSamplePlayer();
                             cardSkillsState().card = *my_card_data_manager.GetByID(1);
                             // This page gets a whole card instead of an id, so the cut to three
                             // skills is made on the page's card.
                             cardSkillsState().card.skills.resize(3);
                         },
                         2}}};

}  // namespace
