// The list of heroes that can evolve.
#include "Classes/screens/growth/EvolutionCardsLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/Screen.h"
#include "share/include/CardFormula.h"
#include "share/include/EvolveFormula.h"

namespace {

constexpr int kLevelTooLow = 1;

}  // namespace

void EvolutionCardsLayer::bind(Bindings& file) {
    m_signs.bind(file);
    file.button("returnCallback", leadTo(SCENE_HOME));
}

bool EvolutionCardsLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "select_card_evo_ccbi");
    m_cards = GetHeroSortedAllIDForEvolution(true);
    auto list = create<PagedList>(m_page, Point{20, 248}, Size{10, 60});
    list->setSigns(m_signs);
    // All cards and items are copied once, not for every row.
    const auto fill = [this, cards = my_card_data_manager.GetAllItemCopy(),
                       items = my_item_data_manager.GetAllItemCopy()](CardRow& row, int index) {
        const S_CardConfig* config = row.show(m_cards[index]);
        if (!config)
            return;
        const CardData& card = *my_card_data_manager.GetByID(m_cards[index]);
        const int star = static_cast<int>(card.star), level = static_cast<int>(card.level);
        int cost = 0, reason = 0;
        const bool can = can_evolve(static_cast<int>(card.id), config->m_id, config->m_quality, star, level,
                                    g_my_player_info.gold, cards, items, cost, reason);
        row.setText("canEvoOrNot", ParseErrorCodeOfEvo(static_cast<unsigned>(reason)), colours::enough(can));
        row.setText("curAndMaxLevel",
                    formatText("%d/%d", level, compute_card_max_level(config->m_quality, star)),
                    colours::enough(reason != kLevelTooLow));
    };
    list->rows<CardRow>(fill, "card_evo_select_item_ccbi",
                        CardRow::Buttons{{"OnItemButtonClicked", {}}, {"OnHeadButtonClicked", openMyCard}});
    list->touched = [this](int index) {
        g_selected_evolution_id = static_cast<int>(m_cards[index]);
        JumpScene(SCENE_EVOLUTION);
    };
    addChild(list, -1);
    list->show(static_cast<int>(m_cards.size()));
    return true;
}
