// A row of a list of cards: head, name, level and power, by a layout with any of these parts. What else a
// list tells about a card it writes itself, and it says what the row's buttons do.
//     m_list->rows<CardRow>([this](CardRow& row, int index) { row.show(m_cards[index]); ... },
//                           "card_sell_item_ccbi", CardRow::Buttons{{"OnHeadButtonClicked", lookAt}});
#pragma once

#include <functional>
#include <map>

#include "Classes/core/names.h"
#include "Classes/ui/SuperCard.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "share/include/CardRecords.h"

class CardRow : public Layer, public DesignerOwner {
public:
    // What a button does with the row's card, by the name of its handler. Where the whole row is a button, it
    // only lights up: the tap belongs to the list.
    using Buttons = std::vector<std::pair<std::string, std::function<void(std::uint32_t cardId)>>>;
    explicit CardRow(std::string layoutKey, Buttons buttons = {})
        : m_layoutKey(std::move(layoutKey)), m_buttons(std::move(buttons)) {}
    bool init() override;
    void bind(Bindings& file) override;

    // Null, and an empty row, for a card that is not held or that the table doesn't know.
    const S_CardConfig* show(std::uint32_t cardId);
    const S_CardConfig* show(const CardData& card);
    void setText(const std::string& part, const std::string& text);
    void setText(const std::string& part, const std::string& text, Color color);
    void setShown(const std::string& part, bool isShown);

private:
    Node* part(std::initializer_list<const char*> names) const;

    const std::string m_layoutKey;
    const Buttons m_buttons;
    std::uint32_t m_cardId = 0;
    std::map<std::string, Ref<Node>, std::less<>> m_parts;
    Ref<SuperCard> m_head;
};
