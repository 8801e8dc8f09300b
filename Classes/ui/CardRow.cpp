// A row of a list of cards.
#include "Classes/ui/CardRow.h"

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "engine/base/log.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"

// Fills a list row from a card, found by id or given directly, and returns its table entry so that
// the caller can add more. A missing card becomes an empty CardData and takes the same path as one
// that the table lacks. Rows can be filled again, so each call drops the previous head and sets
// the visibility anew.
const S_CardConfig* CardRow::show(std::uint32_t cardId) {
    const CardData* card = my_card_data_manager.GetByID(cardId);
    return show(card ? *card : CardData{});
}

const S_CardConfig* CardRow::show(const CardData& card) {
    // The id is set before the table lookup, so even a hidden row carries the id of its card.
    m_id = card.id;
    if (m_head)
        m_head->removeFromParent();
    m_head = nullptr;
    const S_CardConfig* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    setVisible(config != nullptr);
    if (!config) {
        logWarning("a list hides the row of card %d: its kind %d isn't in the tables", card.id,
                   card.configId);
        return nullptr;
    }
    // Layouts name the same part differently, hence the lists of names here and below. The part
    // found only lends its position to the new head.
    const Node* const place = partOf({"icon", "spthead", "head_sprite", "headIco"});
    m_head = SuperCard::CreateHead(config->m_id, static_cast<int>(card.star));
    if (m_head && place) {
        m_head->setPosition(place->position());
        addChild(m_head);
    }
    const auto fillIn = [this](std::initializer_list<const char*> names, const std::string& text) {
        write(partOf<Label>(names), text);
    };
    fillIn({"name", "name_label"}, config->m_name);
    fillIn({"level", "lv_bmf", "lv"}, formatText("%d", card.level));
    fillIn({"fighting", "power", "battleValue", "atk"},
           formatText("%d", static_cast<unsigned>(GetCardProperty::getCardFighting(&card))));
    return config;
}

void CardRow::showNone(const std::string& name) {
    m_id = 0;
    // An earlier call of show may have hidden this row.
    setVisible(true);
    if (m_head)
        m_head->removeFromParent();
    m_head = nullptr;
    setText("name", name);
}
