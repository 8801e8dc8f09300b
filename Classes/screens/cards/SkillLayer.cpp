// The skills of the player's heroes.
#include "Classes/screens/cards/SkillLayer.h"

#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"

namespace {

constexpr Point kStrip{25, 778};
constexpr Size kStripSize{590, 154};
const Rect kRows{20, 248, 604, 540};
constexpr Size kRow{604, 160};

}  // namespace

void SkillLayer::bind(Bindings& file) {
    file.member("empty", m_empty);
    file.button("returnCallback", [] {
        playClick();
        JumpScene(SCENE_HOME);
    });
    file.button("to_equip_skill_click", [] {
        playClick();
        JumpScene(SCENE_EQUIP_SKILLS);
    });
}

bool SkillLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "skill_board_ccbi");
    m_list = create<RowList>(kRows, kRow);
    m_list->rows<SkillRow>(
        [](SkillRow& row, int index) {
            const CardData* card = my_card_data_manager.GetByID(skillState().selectCardId);
            const auto skill = static_cast<std::size_t>(index);
            if (!card || skill >= card->skills.size())
                return row.show({});
            row.show(card->skills[skill], static_cast<int>(card->star),
                     static_cast<int>(card->level) < unlockLevelOf(*card, skill));
        },
        "skill_board_item_ccbi");
    m_list->touched = [this](int index) { open(static_cast<std::size_t>(index)); };
    addChild(m_list, -1);

    m_strip = create<CardStrip>(
        kStrip,
        [this](std::uint32_t cardId) {
            skillState().offset = m_strip->offset();
            if (cardId != skillState().selectCardId)
                showSkills(cardId);
        },
        kStripSize);
    addChild(m_strip, 1);
    // A hero who has gone meanwhile leaves his place to the first.
    const std::uint32_t chosen =
        m_strip->showOwned(GetHeroSortedAllID(true, false), skillState().selectCardId);
    if (m_strip->choice() > 0)
        m_strip->setOffset(m_strip->withinBounds(skillState().offset));
    showSkills(chosen);
    return true;
}

void SkillLayer::showSkills(std::uint32_t cardId) {
    skillState().selectCardId = cardId;
    const bool hasHero = my_card_data_manager.GetByID(cardId) != nullptr;
    m_list->show(hasHero ? kCardSkills : 0);
    if (m_empty)
        m_empty->setVisible(!hasHero);
}

void SkillLayer::open(std::size_t skill) {
    const CardData* card = my_card_data_manager.GetByID(skillState().selectCardId);
    if (!card || skill >= card->skills.size())
        return;
    if (const int level = unlockLevelOf(*card, skill); static_cast<int>(card->level) < level)
        return ShowLightweightNotification(LocalizedText("CardlevelGetTo") + formatText("%d", level) +
                                           LocalizedText("unlock"));
    if (lessonOf(*card, skill).isLast)
        return ShowLightweightNotification(LocalizedText("MaxLevelWaring"));
    skillState().selectSkillId = card->skills[skill].skillId;
    JumpScene(SCENE_SKILL_UP);
}
