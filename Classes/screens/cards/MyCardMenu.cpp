// The list of all the player's cards.
#include "Classes/screens/cards/MyCardMenu.h"

#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/screens/cards/Decomposing.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/CardFormula.h"
#include "share/include/GlobalConfig.h"
#include "share/include/VIPConfig.h"

namespace {

// Fills a paged list with the player's cards and routes each tap to an action. Whether the chat
// asked for a card is settled once in init and kept in m_picksForChat, which then decides both
// what a tap does (open details or link the card) and where the back button leads. showCards
// rebuilds m_cards, and rows and taps refer to cards by their index in it, so the list must be
// refreshed whenever m_cards changes. Fresh card data and successful decompose replies both end in
// showCards.
constexpr int kTransformQuality = 4;

void fill(CardRow& row, std::uint32_t cardId) {
    const S_CardConfig* config = row.show(cardId);
    if (!config)
        return;
    // The price uses the quality from the configuration, while the experience and the transform
    // button use the quality stored in the player's own card.
    const CardData& card = *my_card_data_manager.GetByID(cardId);
    const int level = static_cast<int>(card.level), quality = static_cast<int>(card.quality);
    const OneTeam* team = g_team_manager.getNowTeam();
    row.setShown("memberLogo", team && team->leaderCardId == cardId);
    row.setText("price", formatText("%d", GlobalConfig::GetInstance()->CalcCardPrice(config->m_quality, level,
                                                                                     config->m_extra_gold)));
    row.setText("cardUseDes", config->m_useDes);
    row.setText("exp",
                formatText("%d", VIPConfig::GetInstance()->RaiseExperience(
                                     g_my_player_info.vipExp, compute_strengthen_exp_contribution(
                                                                  quality, level, config->m_extra_exp))));
    // Both conditions must hold: a card of quality 3 never shows the button, and one of quality 4
    // shows it only if its configuration can be transformed.
    row.setShown("btntransform", quality >= kTransformQuality &&
                                     CardConfig::GetInstance()->isCardAbleToTransform(config->m_id));
}

// The transform page gets its hero through the shared state, so the state is written before the
// jump. Assigning a whole new value also drops whatever an earlier visit left in its other fields.
void transform(std::uint32_t cardId) {
    transformState() = {.hero1Id = cardId};
    JumpScene(SCENE_TRANSFORM);
}

}  // namespace

void MyCardMenu::bind(Bindings& file) {
    m_signs.bind(file);
    file.member("cardsCount", m_cardsCount);
    file.button("OnBackButtonClicked", [this] { goBack(); });
    file.button("OnSellButtonClicked", leadTo(SCENE_SELL_CARDS));
}

bool MyCardMenu::init() {
    // `pickForChat` is reset at once, so that it isn't valid for the next visit if the player leaves by the
    // lower bar.
    m_picksForChat = std::exchange(myCardsState().pickForChat, false);
    addBackground(*this);
    // The signs and labels are bound while this file loads, so it has to come before setSigns and
    // showCards, which use them.
    loadDesignerFile(*this, "hero_noun_ccbi");
    m_list = create<PagedList>(myCardsState().page, Point{15, 258}, Size{20, 48});
    m_list->setSigns(m_signs);
    const auto breakUp = [this](std::uint32_t card) { askToDecompose(*this, card, [this] { showCards(); }); };
    m_list->rows<CardRow>([this](CardRow& row, int index) { fill(row, m_cards[index]); },
                          "hero_list_item_ccbi",
                          CardRow::Buttons{{"OnHeroButtonClicked", {}},
                                           {"cultureBtnClick", trainCard},
                                           {"transformcallback", transform},
                                           {"OnDecomposeButtonClicked", breakUp}});
    m_list->touched = [this](int index) { open(m_cards[index]); };
    addChild(m_list, -1);
    hearReplies(*this);
    showCards();
    return true;
}

void MyCardMenu::showCards() {
    m_cards = GetHeroSortedAllID(true, true);
    write(m_cardsCount, formatText("%d/%d", my_card_data_manager.size(), g_my_player_info.cardBagSize));
    m_list->refresh(static_cast<int>(m_cards.size()));
}

// Does nothing if the card is no longer among the player's cards.
void MyCardMenu::open(std::uint32_t cardId) {
    const CardData* card = my_card_data_manager.GetByID(cardId);
    if (!card)
        return;
    if (!m_picksForChat)
        return openDetails(Thing::card, cardId, From::bag);
    const S_CardConfig* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId));
    GameSceneManager::SharedGameSceneManager()->goBack();
    // The link carries a visible name and a code. A card of quality 4 with config id 123 gives
    // "@quality4@type0@id000123", the id being padded to six digits. Without a configuration there
    // is no name to show, so the player only returns to the page before.
    if (config)
        socialHooks().reopenChat(
            ChatLink{formatText("[%s]", config->m_name),
                     formatText("@quality%d@type0@id%06d", config->m_quality, card->configId)});
}

// If the chat opened the list, leaving without a choice still reopens the chat, with an empty
// link.
void MyCardMenu::goBack() {
    if (!m_picksForChat)
        return JumpScene(SCENE_HOME);
    GameSceneManager::SharedGameSceneManager()->goBack();
    socialHooks().reopenChat(ChatLink{});
}

void MyCardMenu::OnCardDecomposeResultCallback(CardDecomposeResult& reply) {
    // A failed decomposition leaves the list as it is.
    if (reply.success)
        showCards();
}
