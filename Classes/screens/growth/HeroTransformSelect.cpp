// The list of heroes that can be chosen for "Trade".
#include "Classes/screens/growth/HeroTransformSelect.h"

#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/Screen.h"

namespace {

// Lists the heroes who can fill the place that transformState().entrancePos names. listCards()
// collects their ids in m_cards, and fill() draws the row for one of them, with the skill levels
// joined by commas, such as 5,3,1. Touching a row returns to the trade page and writes the id into
// the first or the second place.
void fill(CardRow& row, std::uint32_t cardId) {
    if (!row.show(cardId))
        return;
    const CardData& card = *my_card_data_manager.GetByID(cardId);
    std::string skills;
    for (const SkillData& skill : card.skills)
        skills += (skills.empty() ? "" : ",") + formatText("%d", skill.skillLevel);
    row.setText("skill", skills);
    row.setText("exp", formatText("%d", card.exp));
}

}  // namespace

void HeroTransSelectMenu::bind(Bindings& file) {
    m_signs.bind(file);
    file.button("returncallback", leadBack(SCENE_TRANSFORM));
}

bool HeroTransSelectMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "property_hero_conversion_ccbi");
    const bool isFirst = transformState().entrancePos == 1;
    m_list = create<PagedList>(transformChoiceState().page, Point{0, 128}, Size{10, 10}, 6);
    m_list->setSigns(m_signs);
    m_list->rows<CardRow>([this](CardRow& row, int index) { fill(row, m_cards[index]); },
                          "property_hero_conversion_item_ccbi",
                          CardRow::Buttons{{"headCallback", openMyCard}});
    // The id is copied at the touch, so the choice does not depend on m_cards, which listCards()
    // may refill, or on this layer still being there.
    m_list->touched = [this, isFirst](int index) {
        GameSceneManager::SharedGameSceneManager()->goBack(SCENE_TRANSFORM, [isFirst, hero = m_cards[index]] {
            (isFirst ? transformState().hero1Id : transformState().hero2Id) = hero;
        });
    };
    addChild(m_list, -1);
    hearReplies(*this);
    // Comes after the list has been created, since listCards() refreshes it.
    listCards();
    return true;
}

void HeroTransSelectMenu::listCards() {
    const bool isFirst = transformState().entrancePos == 1;
    const std::uint32_t other = isFirst ? transformState().hero2Id : transformState().hero1Id;
    m_cards = GetTransformAllID();
    // Removes the hero in the other place, so that nobody can be traded with himself, along with
    // ids that have no card and kinds that cannot take part.
    std::erase_if(m_cards, [other](std::uint32_t id) {
        const CardData* card = my_card_data_manager.GetByID(id);
        return !card || id == other ||
               !CardConfig::GetInstance()->isCardAbleToTransform(static_cast<int>(card->configId));
    });
    // Rows read m_cards by index, so the count is passed on only after the filtering.
    m_list->refresh(static_cast<int>(m_cards.size()), PagedList::GonePage::first);
}
