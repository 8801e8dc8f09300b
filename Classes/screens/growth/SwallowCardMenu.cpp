// The list where the player chooses cards to feed to a hero.
#include "Classes/screens/growth/SwallowCardMenu.h"

#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/screens/growth/Strengthening.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/Screen.h"

void SwallowCardMenu::bind(Bindings& file) {
    m_signs.bind(file, "page", "emptyTipLabel");
    file.member("cardsCount", m_count);
    file.member("exp", m_experience);
    file.member("goldCost", m_price);
    file.button("returnCallback", leadBack(SCENE_STRENGTHEN));
    file.button("sureCallback", [this] {
        GameSceneManager::SharedGameSceneManager()->goBack(
            SCENE_STRENGTHEN, [chosen = m_marks.ids] { strengthenState().materials = chosen; });
    });
}

bool SwallowCardMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "the_card_is_consumed_ccbi");
    StrengthenState& state = strengthenState();
    // `materials` stays empty until "OK", so that nothing is chosen if the player leaves by the lower bar.
    m_marks.ids = state.marks.value_or(std::exchange(state.materials, {}));

    m_list = create<PagedList>(m_page, Point{20, 248}, Size{10, 60});
    m_list->setSigns(m_signs);
    m_list->rows<CardRow>(
        [this](CardRow& row, int index) {
            const std::uint32_t id = m_cards[static_cast<std::size_t>(index)];
            if (!row.show(id))
                return;
            row.setText("exp", formatText("%d", experienceIn(*my_card_data_manager.GetByID(id))));
            m_marks.show(row, id, "tag");
        },
        "select_captain_item_ccbi", CardRow::Buttons{{"headCallback", openMyCard}});
    m_list->touched = [this](int index) { toggle(m_cards[static_cast<std::size_t>(index)]); };
    addChild(m_list, -1);
    hearReplies(*this);
    listCards();
    return true;
}

void SwallowCardMenu::listCards() {
    StrengthenState& state = strengthenState();
    m_cards = fodderFor(state.selectCardId);
    keepListed(m_marks.ids, m_cards);
    state.marks = m_marks.ids;
    m_list->refresh(static_cast<int>(m_cards.size()));
    write(m_count, formatText("%d/%d", m_cards.size(), g_my_player_info.cardBagSize));
    showSum();
}

void SwallowCardMenu::toggle(std::uint32_t cardId) {
    if (!m_marks.toggle(cardId))
        return;
    strengthenState().marks = m_marks.ids;
    m_list->forEachInSight<CardRow>([this](CardRow& row, int index) {
        m_marks.show(row, m_cards[static_cast<std::size_t>(index)], "tag");
    });
    showSum();
}

void SwallowCardMenu::showSum() {
    const CardData* eater = my_card_data_manager.GetByID(strengthenState().selectCardId);
    const int price = eater ? priceOfFeeding(*eater, m_marks.ids.size()) : 0;
    write(m_experience, formatText("%d", experienceIn(m_marks.ids)));
    write(m_price, TransformNumberIntoDigit(price));
}
