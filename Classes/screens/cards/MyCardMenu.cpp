// All heroes of the player.
#include "Classes/screens/cards/MyCardMenu.h"

#include "Classes/core/CardLists.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/screens/cards/Decomposing.h"
#include "Classes/screens/cards/MyCardCell.h"
#include "Classes/ui/Screen.h"

void MyCardMenu::bind(Bindings& file) {
    file.member("cardsCount", m_cardsCount);
    file.member("page", m_signs.page);
    file.member("left", m_signs.left);
    file.member("right", m_signs.right);
    file.button("OnBackButtonClicked", [this] { goBack(); });
    file.button("OnSellButtonClicked", [] {
        playClick();
        JumpScene(SCENE_SELL_CARDS);
    });
}

bool MyCardMenu::init() {
    loadDesignerFile(*this, "hero_noun_ccbi");
    m_list = create<PagedList>(myCardsState().page, Point{15, 258}, Size{20, 48});
    m_list->setSigns(m_signs);
    m_list->rows<MyCardCell>([this](MyCardCell& row, int index) {
        row.opened = [this](std::uint32_t card) { open(card); };
        row.decomposed = [this](std::uint32_t card) { askToDecompose(*this, card, [this] { showCards(); }); };
        row.show(m_cards[static_cast<std::size_t>(index)]);
    });
    m_list->touched = [this](int index) { open(m_cards[static_cast<std::size_t>(index)]); };
    addChild(m_list, -1);
    hearReplies(*this);
    showCards();
    return true;
}

void MyCardMenu::showCards() {
    m_cards = GetHeroSortedAllID(true, true);
    write(m_cardsCount, formatText("%d/%d", my_card_data_manager.size(), g_my_player_info.cardBagSize));
    m_list->show(static_cast<int>(m_cards.size()));
}

void MyCardMenu::open(std::uint32_t cardId) {
    const CardData* card = my_card_data_manager.GetByID(cardId);
    if (!card)
        return;
    if (!std::exchange(myCardsState().pickForChat, false))
        return openMyCard(*card, SCENE_MY_CARDS);
    const auto* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId));
    JumpScene(myCardsState().originalScene);
    if (config)
        socialHooks().reopenChat(
            ChatLink{formatText("[%s]", config->m_name),
                     formatText("@quality%d@type0@id%06d", config->m_quality, card->configId)});
}

void MyCardMenu::goBack() {
    playClick();
    if (!std::exchange(myCardsState().pickForChat, false))
        return JumpScene(SCENE_HOME);
    JumpScene(myCardsState().originalScene);
    socialHooks().reopenChat(ChatLink{});
}

void MyCardMenu::OnCardDecomposeResultCallback(CardDecomposeResult& reply) {
    if (applyDecompose(reply))
        showCards();
}
