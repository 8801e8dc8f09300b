// The part of a hero's page that composes him from fragments: his own fragments first, then universal
// fragments if the player has owned him before.
#include "Classes/core/CardLists.h"
#include "Classes/core/Colours.h"
#include "Classes/core/Rewards.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/cards/CardInfoLayer.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperAnimation.h"
#include "share/include/ItemConfig.h"

namespace {

// Asks before fragments are spent.
class CustomPopMessageBox : public PopBox {
public:
    CustomPopMessageBox()
        : PopBox([] {
              // Static, so that the names outlive the lambda that builds the layout.
              static constexpr ButtonNames kButtons[] = {{"sureBtn", "OnSureClicked"},
                                                         {"cancelBtn", "OnCancelClicked"}};
              return Layout{"synthesis_ccbi", "TextLabel", 440, kButtons};
          }()) {}
    void bind(Bindings& file) override {
        PopBox::bind(file);
        file.member("goddessName", m_name);
        file.member("goddessSoulNum", m_special);
        file.member("commonSoulCount", m_universal);
    }
    void setTipInfoOfExchange(const std::string& name, int special, int universal) {
        write(m_name, name);
        write(m_special, formatText("%d", special));
        write(m_universal, formatText("%d", universal));
    }

private:
    Ref<TextLabel> m_name, m_special, m_universal;
};

// The key of the text that says what a monster's card is good for.
const char* useOfMonster(int kind) {
    // Gold is tested first, so a card with both extras is one to sell. A card with neither, or one
    // that the tables don't know, gets the last text.
    const S_CardConfig* const config = CardConfig::GetInstance()->FindCardConfig(kind);
    return config && config->m_extra_gold > 0  ? "monster_to_sell"
           : config && config->m_extra_exp > 0 ? "wisp_to_feed"
                                               : "monster_to_feed";
}

}  // namespace

// Called at the end of bind, so that these parts are filled by the same load of the layout as the
// rest of the page.
void CardInfoLayer::bindCompose(Bindings& file) {
    file.member("compose_ground", m_composeGround);
    file.member("facts", m_facts);
    file.member("exchange_btn", m_exchange_btn);
    file.member("is_active_label", m_is_active_label);
    file.member("fragment_desc_label", m_fragment_desc_label);
    file.member("fragment_label", m_fragment_label);
    file.member("star2_text1", m_star2_text1);
    file.member("star2_text2", m_star2_text2);
    file.member("star2_sprite", m_star2_sprite);
    file.member("monster_text", m_monster_text);
    file.button("exchange_click", [this] { askToCompose(); });
}

// The hero's config id is also the item id of his own fragments, while the universal ones share
// one id. For a hero who isn't active, the universal count is 0 however many the player holds.
CardInfoLayer::Fragments CardInfoLayer::fragments() const {
    const int kind = static_cast<int>(m_state.configId);
    return {.needed = CardConfig::GetInstance()->GetCardComposeNum(kind),
            .special = heldItems(kind),
            .universal = IsActiveCard(kind) ? heldItems(S_ItemConfig::kAnyPiece) : 0};
}

// Runs at the end of init, after a successful reply and when the animation ends, because the card,
// the fragments or m_composing may have changed by then.
void CardInfoLayer::updateComposeState() {
    // An id of 0 marks the placeholder from chooseCard. As soon as findCard returns a real card,
    // that card replaces it, and later calls skip the search.
    if (const CardData* made = m_card.id == 0 ? findCard() : nullptr)
        m_card = *made;  // the buttons for growth need the new card's id
    showWaysToGrow();
    const int kind = static_cast<int>(m_state.configId);
    const bool isEvolved = m_state.star >= 2;  // fragments make heroes of one star
    const bool isMonster = is_monster_card(kind);
    // In exchange mode a hero of one star shows the fragment labels, and one of three stars the
    // star2 parts instead. A monster shows neither, just its own text.
    const bool shows = m_state.exchangeMode && !isEvolved && !isMonster;
    for (const auto& label : {m_is_active_label, m_fragment_desc_label, m_fragment_label})
        label->setVisible(shows);
    for (Node* part : std::initializer_list<Node*>{m_star2_text1, m_star2_text2, m_star2_sprite})
        part->setVisible(isEvolved && !isMonster);
    write(m_monster_text, LocalizedText(useOfMonster(kind)));
    m_monster_text->setVisible(isMonster);
    const bool hasGround = shows || isEvolved || isMonster;
    m_composeGround->setVisible(hasGround);
    m_facts->setPositionY(hasGround ? 0.0f : 50.0f);  // the facts move up when the ground is hidden

    const Fragments have = fragments();
    const bool isActive = IsActiveCard(kind), canBeMade = have.needed > 0;
    // Without canBeMade, a hero who needs 0 fragments would pass as 0 == 0. The equality relies on
    // usable() stopping at needed: with 30 needed, a result of 31 would disable the button.
    m_exchange_btn->setEnabled(shows && canBeMade && !m_composing && have.usable() == have.needed);
    write(m_is_active_label, LocalizedText(isActive ? "compose_active" : "compose_inactive"));
    write(m_fragment_desc_label, LocalizedText(!canBeMade ? "compose_not_exchangable"
                                               : isActive ? "compose_exchangable_universal"
                                                          : "compose_exchangable_special"));
    write(m_fragment_label, canBeMade ? formatText("%d/%d", have.usable(), have.needed) : " ");
    m_is_active_label->setColor(colours::enough(isActive));
    m_fragment_label->setColor(colours::enough(have.usable() == have.needed));
}

void CardInfoLayer::askToCompose() {
    // A full bag has no place for the new card, so the question isn't even asked.
    if (isCardBagFull(*this))
        return;
    const Fragments have = fragments();
    // The hero's own fragments go first. With 30 needed and 20 held, the box names 20 special and
    // 10 universal; with 40 held it names 30 and 0. The button is enabled only when both kinds
    // together suffice, so the rest is covered.
    const int special = std::min(have.special, have.needed);
    auto box = create<CustomPopMessageBox>();
    box->setTipInfoOfExchange(CardConfig::GetInstance()->GetName(static_cast<int>(m_state.configId)), special,
                              have.needed - special);
    box->setHandler(0, [this] {
        // The request names the hero by his config id, because he has no card id yet.
        requestOnce(*this, e_command::composeCard, CardCompose{.cardConfigId = m_state.configId},
                    {.room = {.cards = 1}}, [this] { updateComposeState(); });
    });
    addChild(box, 1000);
}

void CardInfoLayer::OnCardComposeResultCallback(CardComposeResult& reply) {
    if (!reply.success)
        return;
    // The animation has to start before the update: it sets m_composing, which keeps the button
    // disabled while the new hero is on his way.
    ComposeAnimation(reply.card);
    updateComposeState();
}

// The new hero appears out of the light, flies to the page's picture and fades into it.
void CardInfoLayer::ComposeAnimation(const CardData& card) {
    const Point centre{contentSize().width / 2, contentSize().height / 2};
    // Cleared by the last step of flyToPlace.
    m_composing = true;
    playSound(kDrawSound);
    for (const auto& [name, wait] : {std::pair{"compose_1", 0.0f}, {"compose_2", 1.0f}})
        if (const auto light = CreateAnimation(LookupAnimationConfigByName(name), 0, wait)) {
            light->setPosition(centre);
            addChild(light, 100);
        }
    // The picture is made after 1 s, starts to move at 2.5 s, arrives at 2.6 s and is removed at
    // 3.1 s. The card is captured by value, since the reply may be gone by then.
    runAction(sequence({delay(1), call([this, card] { flyToPlace(card); })}));
}

// Builds the second half of the animation from two steps, arrived and done, and one sequence that
// times them. The steps hold the picture themselves, so it lasts until done has removed it.
void CardInfoLayer::flyToPlace(const CardData& card) {
    const int kind = static_cast<int>(card.configId);
    const Point centre{contentSize().width / 2, contentSize().height / 2}, place = m_headPic->position();
    const Ref<SuperCard> picture = SuperCard::CreateCard(kind, static_cast<int>(card.star));
    picture->setPosition(centre);
    picture->setScale(0.5f);
    addChild(picture, 1);
    const auto arrived = [this, picture, place] {
        if (const auto shine = CreateAnimation(LookupAnimationConfigByName("gold_frame"))) {
            shine->setPosition(place);
            addChild(shine, 100);
        }
        // Fading and growing take 0.3 s, which fits into the 0.5 s before done removes the
        // picture.
        picture->RunActionForEverySpriteWithoutStars(fadeOut(0.3f));
        picture->runAction(scaleTo(0.3f, 0.55f));
    };
    const auto done = [this, picture, kind, quality = card.quality] {
        picture->removeFromParent();
        // Has to come before the update, or the button would stay disabled even with enough
        // fragments left for another composing.
        m_composing = false;
        updateComposeState();
        ShowAlertView(
            formatText(LocalizedText("compose_success"), LocalizedText(formatText("quality%d", quality)),
                       CardConfig::GetInstance()->GetName(kind)),
            {{LocalizedText("alertview_confirm"), nullptr}});
    };
    // The picture runs the move as its own action, so this sequence doesn't wait for it. The delay
    // of 0.1 s matches the move's length and lets arrived start when the picture is in place.
    runAction(sequence({delay(1.5f), call([picture, place] { picture->runAction(moveTo(0.1f, place)); }),
                        delay(0.1f), call(arrived), delay(0.5f), call(done)}));
}
