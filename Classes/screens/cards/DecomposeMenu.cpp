// The list of heroes that can be broken up.
#include "Classes/screens/cards/DecomposeMenu.h"

#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/screens/cards/Decomposing.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Screen.h"
#include "share/include/ItemConfig.h"

namespace {

// Lists the heroes that `whyNotDecomposed` has nothing against and lets the player break them up.
// `reload_show_cards` collects their ids in `m_cards` and redraws the list; it runs on opening,
// when cards arrive and after an answer. Rows find their card by index in `m_cards`, so the ids
// and the length of the list must change together.
IdList decomposableCards() {
    IdList cards = GetHeroSortedAllID(false, false);
    std::erase_if(cards, [](std::uint32_t id) {
        const CardData* card = my_card_data_manager.GetByID(id);
        return !card || !whyNotDecomposed(*card).empty();
    });
    return cards;
}

void fill(CardRow& row, std::uint32_t cardId) {
    // The card is dereferenced below without a check, which relies on `show` returning false for
    // an id that isn't found.
    if (!row.show(cardId))
        return;
    const CardData& card = *my_card_data_manager.GetByID(cardId);
    row.setText("fragment_num_label",
                formatText("%d", CardConfig::GetInstance()->GetMaxDecomposeFragment(
                                     static_cast<int>(card.quality), static_cast<int>(card.star))));
}

}  // namespace

void DecomposeMenu::bind(Bindings& file) {
    m_signs.bind(file, "page_bmf");
    file.member("fragment_num_ttf", m_fragments);
    file.button("return_click", leadBack());
}

bool DecomposeMenu::init() {
    addBackground(*this);
    if (!loadDesignerFile(*this, "decompose_table_ccbi"))
        return false;
    m_list = create<PagedList>(decomposeState().page, Point{15, 258}, Size{20, 48});
    m_list->setSigns(m_signs);
    const auto breakUp = [this](std::uint32_t card) {
        askToDecompose(*this, card, [this] { reload_show_cards(); });
    };
    // The row reads `m_cards` through `this` when it is filled, so it follows the latest reload.
    m_list->rows<CardRow>([this](CardRow& row, int index) { fill(row, m_cards[index]); },
                          "decompose_cell_ccbi",
                          CardRow::Buttons{{"head_click", openMyCard}, {"decompose_click", breakUp}});
    addChild(m_list, -1);
    hearReplies(*this);
    // Comes last because it needs both `m_list` and the bound label.
    reload_show_cards();
    return true;
}

void DecomposeMenu::reload_show_cards() {
    m_cards = decomposableCards();
    write(m_fragments, formatText("%d", heldItems(S_ItemConfig::kAnyPiece)));
    // Must follow the new `m_cards`: with an older, higher count, rows would read past its end.
    m_list->refresh(static_cast<int>(m_cards.size()));
}

void DecomposeMenu::OnCardDecomposeResultCallback(CardDecomposeResult& reply) {
    // A refusal needs no reload here, since the function given to `askToDecompose` redraws the
    // list then.
    if (!isRefused(reply))
        reload_show_cards();
}
