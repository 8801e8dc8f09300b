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

// Lists the heroes that have a further form and opens the evolution page when one is tapped.
// `listCards` copies the ids, cards and items together, and `fill` judges each row by these
// copies, with the current gold. A reply with the player's cards runs `listCards` again.
constexpr int kLevelTooLow = 1;

}  // namespace

void EvolutionCardsLayer::bind(Bindings& file) {
    m_signs.bind(file);
    file.button("returnCallback", leadTo(SCENE_HOME));
}

bool EvolutionCardsLayer::init() {
    addBackground(*this);
    // Must come before the list is created: loading binds `m_signs`, which the list receives
    // below.
    loadDesignerFile(*this, "select_card_evo_ccbi");
    m_list = create<PagedList>(m_page, Point{20, 248}, Size{10, 60});
    m_list->setSigns(m_signs);
    m_list->rows<CardRow>([this](CardRow& row, int index) { fill(row, m_cards[index]); },
                          "card_evo_select_item_ccbi",
                          CardRow::Buttons{{"OnItemButtonClicked", {}}, {"OnHeadButtonClicked", openMyCard}});
    m_list->touched = [this](int index) {
        // The evolution page reads its hero from this global, so it has to be set before the jump.
        g_selected_evolution_id = static_cast<int>(m_cards[index]);
        JumpScene(SCENE_EVOLUTION);
    };
    addChild(m_list, -1);
    hearReplies(*this);
    listCards();
    return true;
}

void EvolutionCardsLayer::listCards() {
    m_cards = GetHeroSortedAllIDForEvolution(true);
    m_owned = my_card_data_manager.GetAllItemCopy();
    m_items = my_item_data_manager.GetAllItemCopy();
    // Comes last, because filling the rows reads `m_cards`, `m_owned` and `m_items`.
    m_list->refresh(static_cast<int>(m_cards.size()));
}

void EvolutionCardsLayer::fill(CardRow& row, std::uint32_t cardId) const {
    const S_CardConfig* config = row.show(cardId);
    if (!config)
        return;
    const CardData& card = *my_card_data_manager.GetByID(cardId);
    const int star = static_cast<int>(card.star), level = static_cast<int>(card.level);
    int cost = 0, reason = 0;
    // `can_evolve` also writes `reason`, from which both labels below are made.
    const bool can = can_evolve(static_cast<int>(card.id), config->m_id, config->m_quality, star, level,
                                g_my_player_info.gold, m_owned, m_items, cost, reason);
    row.setText("canEvoOrNot", ParseErrorCodeOfEvo(static_cast<unsigned>(reason)), colours::enough(can));
    // The level is marked only if it is the obstacle. A hero who lacks something else has a marked
    // `canEvoOrNot` but a normal level.
    row.setText("curAndMaxLevel", formatText("%d/%d", level, compute_card_max_level(config->m_quality, star)),
                colours::enough(reason != kLevelTooLow));
}
