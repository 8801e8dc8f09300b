// The skills of one card.
#include "Classes/screens/cards/CardInfoSkillLayer.h"

#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "share/include/SkillConfig.h"

namespace {

// Shows the skills of the card in `cardSkillsState()` as a list, one row for each skill. `init`
// gives the list a function that fills a row by its index, then asks for `kCardSkills` rows
// however many skills the card has.
const Rect kRows{20, 138, 604, 780};
constexpr Size kRow{596, 245};

}  // namespace

void CardInfoSkillLayer::bind(Bindings& file) {
    file.button("returnCallback", leadBack(SCENE_CARD_INFO));
}

bool CardInfoSkillLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "skill_detail_ccbi");
    const auto list = create<RowList>(kRows, kRow);
    // The card is captured by copy, so rows filled later don't depend on the shared state.
    list->rows<SkillRow>(
        [card = cardSkillsState().card](SkillRow& row, int index) {
            const auto place = static_cast<std::size_t>(index);
            // A card with two skills leaves the rows at index 2 and 3 empty.
            if (place >= card.skills.size())
                return row.show({});
            const SkillData& skill = card.skills[place];
            // Stars also bring the first round forward: `start_at` 3 with two stars gives 3 - 2 +
            // 1 = 2, and the result never falls below 0.
            const int stars = static_cast<int>(card.star);
            row.show(skill, stars);
            // Each star after the first lets the skill start a round earlier.
            if (const auto* kind = SkillConfig::GetInstance()->FindSkill(static_cast<int>(skill.skillId)))
                row.setFirstRound(std::max(0, kind->start_at - stars + 1));
        },
        "skill_detail_item_ccbi");
    addChild(list, 1);
    list->show(kCardSkills);
    return true;
}
