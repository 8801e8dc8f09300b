// The holiday's exchange.
#include "Classes/screens/events/HalloweenLayer.h"

#include <algorithm>

#include "Classes/core/Colours.h"
#include "Classes/core/Precious.h"
#include "Classes/core/TeamManager.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/events/EventPages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/CardConfig.h"
#include "share/include/GlobalConfig.h"

namespace {

// Trades several heroes for a new one by a single recipe from the config. `init()` loads the
// layout and the recipe, and `updateCards()` compares the recipe with the heroes held to enable
// the button. A press leads to `exchangeCallback()`, which refuses, asks or sends the request, and
// a successful reply starts the animation. `m_isComposing` keeps the button off from that reply
// until `endComposing()`, so each way through the animation has to end there.
constexpr int kRecipe = 1;
constexpr Point kMiddle{320, 568};
constexpr Color kMissing{100, 100, 100};

std::vector<CardData> heldCards(int cardConfigId) {
    // This is a local list, so erasing from it leaves the player's own cards alone.
    std::vector<CardData> cards = my_card_data_manager.GetAllItemCopy();
    std::erase_if(cards, [cardConfigId](const CardData& card) {
        return static_cast<int>(card.configId) != cardConfigId;
    });
    return cards;
}

// The cards of a kind that can be given away, least experience first: no cards that are in a team.
std::vector<CardData> spareCards(int cardConfigId) {
    const std::vector<int> team = g_team_manager.getAllTeamMember();
    std::vector<CardData> cards = heldCards(cardConfigId);
    std::erase_if(cards, [&team](const CardData& card) {
        return std::ranges::find(team, static_cast<int>(card.id)) != team.end();
    });
    // The order matters to `takesPrecious()`, which looks only at the first cards. Cards with
    // equal experience keep their order.
    std::ranges::stable_sort(cards, {}, &CardData::exp);
    return cards;
}

// The button counts team members too, so it can be enabled when this is true. With 3 needed and 4
// held, 2 of them in a team, 2 are spare and the exchange is refused.
bool needsTeamMember(const S_ExchangeConfig& recipe) {
    return std::ranges::any_of(recipe.materials, [](const S_ExchangeMatiral& material) {
        return static_cast<int>(spareCards(material.configId).size()) < material.num;
    });
}

bool takesPrecious(const S_ExchangeConfig& recipe) {
    return std::ranges::any_of(recipe.materials, [](const S_ExchangeMatiral& material) {
        std::vector<CardData> cards = spareCards(material.configId);
        // Keeps the cards with the least experience: the first 3 if 5 are spare and 3 are needed.
        // The limits matter because `resize()` would turn a negative number into a huge size, and
        // would add blank cards if too few are spare.
        cards.resize(std::min(cards.size(), static_cast<std::size_t>(std::max(0, material.num))));
        return std::ranges::any_of(cards, preciousTo(UseUp::exchangeCard), &CardData::id);
    });
}

}  // namespace

void HalloweenLayer::bind(Bindings& file) {
    file.member("bigCard", m_bigCard);
    file.member("headline", m_headline);
    file.member("exchangeBtn", m_exchangeBtn);
    for (std::size_t i = 0; i < kSlots; ++i) {
        const std::string number = std::to_string(i + 1);
        file.member("button_0" + number, m_slots[i].button);
        file.member("num_0" + number, m_slots[i].number);
        file.member("numPic" + number, m_slots[i].picture);
    }
    file.button("returnCallback", leadBack());
    file.button("exchangeCallback", [this] { exchangeCallback(); });
    file.button("bigCardClick", [this] { showDetails(m_recipe.result.configId); });
    file.button("clickCallback", [this](ControlButton& sender, int) {
        // The slots share this callback, so the sender tells which one was tapped. The recipe may
        // have fewer materials than there are slots, or more.
        for (std::size_t i = 0; i < std::min(kSlots, m_recipe.materials.size()); ++i)
            if (m_slots[i].button.get() == &sender)
                showDetails(m_recipe.materials[i].configId);
    });
}

bool HalloweenLayer::init() {
    if (m_kind == screen)
        addBackground(*this);
    m_root = Load_CCBI_File(GlobalConfig::GetInstance()->FindByKey("activity_holiday_ccbi"), this);
    // Leaves before the members that the layout fills are used.
    if (!m_root)
        return false;
    addChild(m_root);
    m_headline->setVisible(m_kind == screen);
    // `updateCards()` adds the heads at z 1, so the pictures and numbers are raised to stay in
    // front of them.
    for (const Slot& slot : m_slots)
        for (Node* const part : std::initializer_list<Node*>{slot.picture, slot.number})
            part->setZ(10);
    m_recipe = ExchangeConfig::GetInstance()->GetExchangeById(kRecipe);
    // An `exId` of 0 stands for no recipe: there is then no card on offer, no details and no
    // exchange.
    if (m_recipe.exId != 0)
        m_offer = SuperCard::CreateCard(m_recipe.result.configId, 1);
    if (m_offer) {
        m_offer->setScale(0.65f);
        m_offer->setPosition(m_bigCard->position());
        addChild(m_offer);
    }
    updateCards();
    // Replies can call `updateCards()`, which needs the recipe and the slots to be ready.
    hearReplies(*this);
    return true;
}

void HalloweenLayer::updateCards() {
    // An empty list of materials has to be ruled out here, since the loop below would find nothing
    // lacking.
    bool canExchange = m_recipe.exId != 0 && !m_recipe.materials.empty() &&
                       CardConfig::GetInstance()->FindCardConfig(m_recipe.result.configId);
    for (std::size_t i = 0; i < kSlots; ++i) {
        Slot& slot = m_slots[i];
        // Each call makes the heads anew, so the old one has to go or they would pile up.
        if (slot.head)
            slot.head->removeFromParent();
        const bool isUsed = i < m_recipe.materials.size();
        slot.button->setEnabled(isUsed);
        for (Node* const part : std::initializer_list<Node*>{slot.picture, slot.number})
            part->setVisible(isUsed);
        if (!isUsed)
            continue;
        const S_ExchangeMatiral& material = m_recipe.materials[i];
        const int count = static_cast<int>(heldCards(material.configId).size());
        const bool isEnough = count >= material.num;
        // One shortage is enough: after "3/2" and then "1/2" this stays false to the end. It is
        // settled before the head is made, so a missing picture doesn't change the result.
        canExchange = canExchange && isEnough;
        write(slot.number, formatText("%d/%d", count, material.num));
        slot.number->setColor(colours::enough(isEnough));
        const auto head = SuperCard::CreateHead(material.configId, 1);
        slot.head = head;
        if (!head)
            continue;
        head->setScale(0.87f);
        head->setPosition(slot.button->position());
        if (!isEnough)
            head->SetColor(kMissing);
        m_root->addChild(head, 1);
    }
    // New card data can arrive in the middle of the animation and lead here, which would otherwise
    // enable the button too early.
    m_exchangeBtn->setEnabled(canExchange && !m_isComposing);
}

void HalloweenLayer::showDetails(int cardConfigId) {
    if (m_recipe.exId == 0)
        return;
    openDetails(Thing::card, cardConfigId,
                cardConfigId == m_recipe.result.configId ? From::reward : From::album);
}

// --- the exchange

void HalloweenLayer::exchangeCallback() {
    if (needsTeamMember(m_recipe))
        return ShowLightweightNotification(LocalizedText("exchange_in_team"));
    Node& screen = m_kind == page ? hubOf(*this) : *this;
    // This may run later, from the alert's button, and its reply later still. It therefore copies
    // the recipe's id and holds the layer weakly, so that a layer already gone is not updated.
    const auto exchange = [&screen, id = static_cast<std::uint32_t>(m_recipe.exId),
                           layer = Weak<HalloweenLayer>(this)] {
        requestOnce(screen, e_command::exchangeCards, CardExchange{.exchangeId = id}, {"exchange_sucess"},
                    [layer] {
                        if (layer)
                            layer->updateCards();
                    });
    };
    if (!takesPrecious(m_recipe))
        return exchange();
    ShowAlertView({.text = LocalizedText("sell_card_tipWarning") + LocalizedText("strenthWaring1"),
                   .parent = &screen,
                   .buttons = {{LocalizedText("alertview_confirm"), exchange},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

void HalloweenLayer::OnExchangeCardCallback(CardExchangeResponse& reply) {
    if (reply.success == 0)
        return;
    // Set before `updateCards()`, which reads it to disable the button.
    m_isComposing = true;
    updateCards();
    ComposeAnimation();
}

void HalloweenLayer::ComposeAnimation() {
    playSound(kDrawSound);
    showAnimation(*this, "compose_1", kMiddle);
    showAnimation(*this, "compose_2", kMiddle);
    after(1, [this] { ShowComposedCard(); });
}

// Shows the new hero in the middle. He flies to the place of the card on offer and fades out there. That card
// is hidden until he arrives.
void HalloweenLayer::ShowComposedCard() {
    m_composed = SuperCard::CreateCard(m_recipe.result.configId, 1);
    // Without this call `m_isComposing` would stay true and the button would stay off.
    if (!m_composed)
        return endComposing();
    if (m_offer)
        m_offer->setVisible(false);
    m_composed->setPosition(kMiddle);
    m_composed->setScale(0.5f);
    addChild(m_composed, 50);
    // The hero waits 1.5 seconds and arrives at 1.6. The fade then takes 0.3 seconds, and he is
    // removed at 2.1. Keep the last delay longer than the fade, or he vanishes before it ends.
    m_composed->runAction(
        sequence({delay(1.5f), moveTo(0.1f, m_bigCard->position()), call([this] { EnlargeAndFadeOut(); }),
                  delay(0.5f), call([this] { endComposing(); }), removeSelf()}));
}

void HalloweenLayer::endComposing() {
    // Cleared first, so that `updateCards()` can enable the button again if the remaining heroes
    // suffice.
    m_isComposing = false;
    updateCards();
    ShowLightweightNotification(LocalizedText("exchange_sucess"));
}

void HalloweenLayer::EnlargeAndFadeOut() {
    // The hero now lies at the offer's place, so the offer can reappear while he fades.
    if (m_offer)
        m_offer->setVisible(true);
    showAnimation(*this, "gold_frame", m_composed->position());
    m_composed->RunActionForEverySpriteWithoutStars(fadeOut(0.3f));
    m_composed->runAction(scaleTo(0.3f, 0.55f, 0.55f));
}
