// The page with the skills of the player's heroes.
#include "Classes/screens/cards/SkillLayer.h"

#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/ui/Screen.h"

// Supplies a skill board with the heroes' data: the strip of cards, the rows for the chosen card's
// skills and the reaction to a tap. The chosen card and the strip's offset come from skillState. A
// tap passes the checks in `open`, then leaves the skill's id in that state for the page that
// raises it.
SkillLayer::SkillLayer()
    : SkillBoard("skill_board_ccbi", "skill_board_item_ccbi", skillState().selectCardId,
                 skillState().offset) {}

void SkillLayer::bind(Bindings& file) {
    file.member("empty", m_empty);
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("to_equip_skill_click", leadTo(SCENE_EQUIP_SKILLS));
}

Ref<OwnedStrip> SkillLayer::makeStrip(Point place, OwnedStrip::Chosen chosen, Size view) const {
    return create<CardStrip>(place, std::move(chosen), view);
}

std::size_t SkillLayer::skillCount() const {
    return kCardSkills;
}

void SkillLayer::fill(SkillRow& row, std::size_t skill) const {
    const CardData* card = my_card_data_manager.GetByID(owner());
    // The board asks for a fixed number of rows, but a card may have fewer skills; the surplus
    // rows are shown empty.
    if (!card || skill >= card->skills.size())
        return row.show({});
    row.show(card->skills[skill], static_cast<int>(card->star), isLevelTooLowFor(card->skills[skill], *card));
}

void SkillLayer::open(std::size_t skill) {
    const CardData* card = my_card_data_manager.GetByID(owner());
    if (!card || skill >= card->skills.size())
        return;
    // A locked skill is reported first, so the player learns the needed level before anything
    // about the maximum.
    if (const int level = unlockLevelOf(*card, skill); static_cast<int>(card->level) < level)
        return ShowLightweightNotification(LocalizedText("CardlevelGetTo") + formatText("%d", level) +
                                           LocalizedText("unlock"));
    if (upgradeOf(*card, skill).isLast)
        return ShowLightweightNotification(LocalizedText("MaxLevelWaring"));
    // SkillUpLayer reads this id in its constructor, so it must be stored before the jump.
    skillState().selectSkillId = card->skills[skill].skillId;
    JumpScene(SCENE_SKILL_UP);
}
