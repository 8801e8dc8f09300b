// A row of a list of cards: head, name, level and power.
//     m_list->rows<CardRow>([this](CardRow& row, int index) { row.show(m_cards[index]); ... },
//                           "card_sell_item_ccbi", CardRow::Buttons{{"OnHeadButtonClicked", lookAt}});
#pragma once

#include "Classes/ui/ListRow.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/CardRecords.h"

class CardRow : public ListRow {
public:
    using ListRow::ListRow;
    // Returns null and hides the row if the player has no card `cardId`, or the card table lacks the card.
    const S_CardConfig* show(std::uint32_t cardId);
    const S_CardConfig* show(const CardData& card);
    // Shows the entry that takes a card out of the team.
    void showNone(const std::string& name);

private:
    Ref<SuperCard> m_head;
};
