// The page where a hero evolves.
#include "Classes/screens/growth/EvolutionFactory.h"

#include "Classes/core/Colours.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"

namespace {

// Shows the chosen hero beside his next form, with the materials and the price, and lets him
// evolve. `g_selected_evolution_id` names the hero, and `showCard` rebuilds the whole page from
// the current cards. `evolve` warns about valuable materials and sends the request; a successful
// reply sets `m_isEvolved` and starts `EvolveAnimation`, which ends in `AbsorbAnimation`. From
// then on the page is no longer rebuilt when new cards arrive, because the animation has turned it
// into the view of the result.
constexpr int kCardShare = 0;
constexpr float kSkillScale = 0.45f, kFade = 0.2f;
constexpr float kShareDelay = 4;  // seconds; the share dialog opens after the animation
constexpr Color kNotYet{100, 100, 100};

// Null if the player doesn't own the chosen hero any more.
const CardData* chosenCard() {
    return my_card_data_manager.GetByID(static_cast<std::uint32_t>(g_selected_evolution_id));
}

// Without a hero the result is an empty `Evolution`, so callers can read its fields without asking
// for the card first.
Evolution chosenEvolution() {
    const CardData* card = chosenCard();
    return card ? evolutionOf(*card) : Evolution{};
}

// The factors 1.1 and 1 / 1.1 cancel each other, so the node ends at the scale it had before.
void pulseOnce(Node& node) {
    node.runAction(sequence({scaleBy(kFade, 1.1f), scaleBy(kFade, 1 / 1.1f)}));
}

// The warning before a valuable card is used up: a team member, or a card of level 20 or more that was raised
// further than needed. Empty if no such card is used up.
std::string warningOf(const std::vector<Evolution::Cards>& materials) {
    // A team member ends the search at once, so this warning wins over that for a raised card,
    // wherever the two stand in the lists. Of several raised cards the last one is named. If level
    // 10 is wanted, the limit is max(20, 11) = 20; if level 30 is wanted, it is 31, and a card of
    // exactly level 30 gives no warning.
    constexpr int kRaised = 20;
    const std::vector<int> members = g_team_manager.getAllTeamMember();
    std::string raised;
    for (const auto& [wanted, found] : materials)
        for (const std::uint32_t id : found) {
            const CardData* card = my_card_data_manager.GetByID(id);
            if (!card)
                continue;
            const std::string name = CardConfig::GetInstance()->GetName(static_cast<int>(card->configId));
            if (std::ranges::find(members, static_cast<int>(id)) != members.end())
                return formatText(LocalizedText("evolve_uses_member"), name);
            if (static_cast<int>(card->level) >= std::max(kRaised, wanted.level + 1))
                raised = formatText(LocalizedText("evolve_uses_raised"), name, card->level);
        }
    return raised;
}

}  // namespace

// --- the hero before and after

void EvolutionFactory::Evo_Card_Info::bind(Bindings& file, const std::string& side) {
    // The names in the layout are the side plus the part, for example `beforeLevel1` or
    // `afterLife`.
    file.member(side + "HeadIco", place);
    const std::pair<const char*, Ref<TextLabel>*> labels[] = {{"Quality", &caption},
                                                              {"LevelPrefix", &levelPrefix},
                                                              {"Level1", &level},
                                                              {"Level2", &maxLevel},
                                                              {"Life", &life},
                                                              {"Damage", &attack},
                                                              {"Defense", &defence},
                                                              {"Strength", &strength},
                                                              {"StrengthAdd", &strengthGrowth},
                                                              {"Agility", &agility},
                                                              {"AgilityAdd", &agilityGrowth},
                                                              {"Intelligence", &wisdom},
                                                              {"IntelligenceAdd", &wisdomGrowth}};
    for (const auto& [name, label] : labels)
        file.member(side + name, *label);
}

// Fills one side for a form, a level and a star, and returns the highest level there, which
// `showCard` compares with the hero's own level and passes on to `showNext`.
int EvolutionFactory::Evo_Card_Info::show(const S_CardConfig& kind, int atLevel, int star) {
    const int highest = compute_card_max_level(kind.m_quality, star);
    const CardStats stats = cardStatsAt(kind, atLevel, star);
    showHead(kind.m_id, star);
    write(level, formatText("%d/", atLevel));
    write(maxLevel, formatText(" %d", highest));
    // The width of the level changes with its digits, so the second label is moved behind it after
    // the text is written. Two labels allow the two numbers to have different colours.
    maxLevel->setPositionX(level->position().x + level->contentSize().width);
    const std::tuple<Ref<TextLabel>, const char*, int> numbers[] = {
        {life, "%d", stats.life},
        {attack, "%d", stats.attack},
        {defence, "%d", stats.defence},
        {strength, "%d", stats.strength},
        {agility, "%d", stats.agile},
        {wisdom, "%d", stats.wisdom},
        {strengthGrowth, "(+%d)", stats.strengthGrowth},
        {agilityGrowth, "(+%d)", stats.agileGrowth},
        {wisdomGrowth, "(+%d)", stats.wisdomGrowth}};
    for (const auto& [label, format, value] : numbers)
        write(label, formatText(format, value));
    return highest;
}

void EvolutionFactory::Evo_Card_Info::showHead(int cardConfigId, int star) {
    removeHead();
    head = SuperCard::CreateHead(cardConfigId, star);
    // `head` may be null here, so users of it have to check.
    if (head)
        addBeside(*place, head);
}

void EvolutionFactory::Evo_Card_Info::removeHead() {
    // The field is emptied first, while the returned reference holds the head until it is removed.
    // A second call finds nothing to do.
    if (head)
        std::exchange(head, nullptr)->removeFromParent();
}

// Empties the texts but leaves the head, which `AbsorbAnimation` still fades out after this call.
void EvolutionFactory::Evo_Card_Info::clear() {
    for (const auto& label : {caption, levelPrefix, level, maxLevel})
        write(label, "");
    for (TextLabel* label : numbers())
        write(label, "");
}

// `showNext` compares the two sides index by index, so the order must be the same for both.
std::array<TextLabel*, 9> EvolutionFactory::Evo_Card_Info::numbers() const {
    return {life, attack, defence, strength, agility, wisdom, strengthGrowth, agilityGrowth, wisdomGrowth};
}

// --- the screen

void EvolutionFactory::bind(Bindings& file) {
    m_before.bind(file, "before");
    m_after.bind(file, "after");
    file.member("beforeName", m_name);
    file.member("before", m_beforeSide);
    file.member("after", m_afterSide);
    file.member("arrows", m_arrows);
    file.member("takes", m_takes);
    file.member("lastForm", m_lastForm);
    file.member("evolved", m_evolved);
    file.member("afterImage", m_stage.place);
    file.member("goldCost", m_price.price);
    file.member("goldHave", m_price.purse);
    file.member("evolutionButton", m_evolutionButton);
    for (std::size_t i = 0; i < m_skills.size(); ++i)
        file.member(formatText("beforeSkill_%d", i), m_skills[i]);
    // The number in the name is the slot's index, from which `openMaterialDetails` finds the
    // material.
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        file.member(formatText("needMaterialIcon_%d", i), m_slots[i].button);
        file.member(formatText("needMaterialLabel_%d", i), m_slots[i].count);
    }
    for (const char* handler : {"OnBackButtonClicked", "OnHeadButtonClicked"})
        file.button(handler, leadBack(SCENE_EVOLUTION_CARDS));
    file.button("onLevelUpButtonClicked", [] {
        // The strengthening page has its own selection, which must be set before the jump.
        strengthenState().select(static_cast<std::uint32_t>(g_selected_evolution_id));
        JumpScene(SCENE_STRENGTHEN);
    });
    file.button("clickItemCallBack", [this](ControlButton& slot, int) { openMaterialDetails(slot); });
    file.button("OnEvolutionButtonClicked", [this] { evolve(); });
}

bool EvolutionFactory::init() {
    loadDesignerFile(*this, "card_evo_ccbi");
    hearReplies(*this);
    showCard();
    return true;
}

void EvolutionFactory::showCard() {
    const CardData* card = chosenCard();
    const Evolution evolution = chosenEvolution();
    // The slots are cleared first, because the returns below skip `showMaterials` and old
    // materials would remain.
    for (MaterialSlot& slot : m_slots)
        slot.clear();
    showSkillIcons(m_skills, card ? *card : CardData{}, kSkillScale);
    m_price.show(evolution.price, g_my_player_info.gold);
    // Depends only on there being a further form. Missing gold or materials don't disable the
    // button.
    m_evolutionButton->setEnabled(evolution.next && !evolution.isLast);
    m_arrows->setVisible(evolution.now);
    if (!evolution.now) {  // the player no longer has the hero, who may have been used up
        m_stage.clear();
        write(m_name, LocalizedText("tap_to_chose_member"));
        m_before.removeHead();
        m_after.removeHead();
        m_before.clear();
        // Must follow `clear`, which would wipe the dashes again.
        for (const auto& number : {m_before.life, m_before.attack, m_before.defence, m_before.strength,
                                   m_before.agility, m_before.wisdom})
            write(number, "-");
        return m_after.clear();
    }
    const int level = GetCardProperty::getCardLevel(card, evolution.now);
    m_stage.show(*card);
    write(m_name, evolution.now->m_name);
    const int highest = m_before.show(*evolution.now, level, static_cast<int>(card->star));
    // Below the highest level both numbers are marked: at level 25 of 30 the hero still has to be
    // raised before he can evolve.
    for (const auto& label : {m_before.level, m_before.maxLevel})
        if (level < highest)
            label->setColor(colours::bad);
    // The hero stays visible on the left, and only the right side is emptied. A last form that has
    // `next` set doesn't end here but goes on to `showNext`.
    if (!evolution.next) {
        logWarning("card %d has no next evolution in the tables", card->configId);
        return m_after.clear();
    }
    showNext(evolution, highest);
    showMaterials(evolution);
}

// Shows the next form at the level from which the hero can evolve.
void EvolutionFactory::showNext(const Evolution& evolution, int level) {
    const int highest = m_after.show(*evolution.next, level, evolution.nextStar);
    // The new form is darkened as long as it isn't reached; `AbsorbAnimation` gives the head its
    // normal colour.
    if (m_after.head)
        m_after.head->SetColor(kNotYet);
    // If the next form can't rise above this level, its highest level is no gain and takes the
    // plain colour of the level.
    if (highest <= level)
        m_after.maxLevel->setColor(m_after.level->color());
    const auto now = m_before.numbers(), next = m_after.numbers();
    // A hero in his last form is shown unchanged on both sides: no number is marked as a gain.
    for (std::size_t i = 0; evolution.isLast && i < next.size(); ++i)
        next[i]->setColor(now[i]->color());
}

void EvolutionFactory::showMaterials(const Evolution& evolution) {
    if (evolution.isLast)
        hideMaterials(m_lastForm);
    // Cards fill the slots first, then items follow. `openMaterialDetails` counts in the same
    // order, so both must be changed together. Materials beyond the last slot are not shown.
    std::size_t place = 0;
    for (const auto& [wanted, found] : evolution.cards)
        if (place < m_slots.size())
            m_slots[place++].show(SuperCard::CreateHead(wanted.config_id, wanted.star),
                                  static_cast<int>(found.size()), wanted.count);
    for (const ItemLimited& item : evolution.items)
        if (place < m_slots.size())
            m_slots[place++].show(Thing::item, item.config_id, heldItems(item.config_id), item.count);
}

// `because` is the text shown in place of the materials: that the hero is in his last form, or
// that he has evolved.
void EvolutionFactory::hideMaterials(const Ref<TextLabel>& because) {
    for (const MaterialSlot& slot : m_slots)
        slot.button->setVisible(false);
    m_takes->setVisible(false);
    if (because)
        because->setVisible(true);
}

void EvolutionFactory::openMaterialDetails(const ControlButton& slot) const {
    const Evolution evolution = chosenEvolution();
    // Finds the slot by the address of its button. With two cards and one item, slots 0 and 1 open
    // the cards, slot 2 opens item 2 - 2 = 0, and slot 3 opens nothing.
    const auto index = static_cast<std::size_t>(
        std::ranges::find(m_slots, &slot, [](const MaterialSlot& one) { return one.button.get(); }) -
        m_slots.begin());
    if (index >= evolution.cards.size()) {
        if (index - evolution.cards.size() < evolution.items.size())
            openDetails(Thing::item, evolution.items[index - evolution.cards.size()].config_id, From::album);
        return;
    }
    // A wanted star or level of 0 is raised to 1, so the details show a card that has at least the
    // first of each.
    const CardLimited& wanted = evolution.cards[index].wanted;
    openDetails(CardData{.configId = static_cast<std::uint32_t>(wanted.config_id),
                         .star = static_cast<std::uint32_t>(std::max(1, wanted.star)),
                         .level = static_cast<std::uint32_t>(std::max(1, wanted.level))},
                From::field);
}

// --- evolving

void EvolutionFactory::evolve() {
    // The id is copied at the tap, so a confirmation given later concerns the hero the warning was
    // about.
    const auto ask = [this, id = static_cast<std::uint32_t>(g_selected_evolution_id)] {
        requestOnce(*this, e_command::evolve, Evolve{.cardId = id}, {}, [this] { showCard(); });
    };
    const Evolution evolution = chosenEvolution();
    // The warning is made only if the evolution is possible now. Otherwise no card would be used
    // up, and the request is sent without a question.
    const std::string warning = evolution.reason == EVOLVE_POSSIBLE ? warningOf(evolution.cards) : "";
    if (warning.empty())
        return ask();
    ShowAlertView(warning,
                  {{LocalizedText("alertview_confirm"), ask}, {LocalizedText("alertview_cancel"), nullptr}});
}

void EvolutionFactory::OnEvolutionResultCallback(EvolveResult& reply) {
    if (!reply.success)
        return;
    // Must be set before further cards arrive: `OnMyCardsCallBack` would otherwise rebuild the
    // page in the middle of the animation.
    m_isEvolved = true;
    const std::string name = CardConfig::GetInstance()->GetName(static_cast<int>(reply.card.configId));
    // The new form is put on the stage at once but stays veiled until the materials have arrived.
    m_stage.show(reply.card);
    m_stage.veil();
    m_evolutionButton->setEnabled(false);
    playSound(kEvolvedSound);
    EvolveAnimation(name);
    // Name and quality are copied, since the reply can't be relied on after the delay.
    after(kShareDelay, [name, quality = static_cast<int>(reply.card.quality)] {
        socialHooks().share(kCardShare, quality, name);
    });
}

void EvolutionFactory::OnMyCardsCallBack(MyCards&) {
    if (!m_isEvolved)
        showCard();
}

// The materials fly into the hero, then the new form appears.
void EvolutionFactory::EvolveAnimation(const std::string& newName) {
    // Collects the places of the enabled slots, which are the ones that take part. Disabling them
    // afterwards also stops taps on materials that are fading away.
    std::vector<Point> places;
    for (const MaterialSlot& slot : m_slots) {
        if (!slot.button->isEnabled())
            continue;
        places.push_back(slot.button->position());
        slot.button->setEnabled(false);
        RunFadeOutAction_recursion(slot.button);
        slot.count->runAction(fadeOut(kFade));
    }
    takeIn(*this, places, m_before.place->position(),
           {.swallow = "evo_swallow",
            .flight = "evo_swallow_to",
            .shine = "evo_before",
            .flightAfter = 0.3f,
            .onFlight = {},
            .onArrival = [this, newName] {
                // Picture and name change together at the moment of arrival; until then the page
                // still shows the old name.
                m_stage.unveil();
                write(m_name, newName);
                AbsorbAnimation();
            }});
}

void EvolutionFactory::AbsorbAnimation() {
    for (MaterialSlot& slot : m_slots)
        slot.clear();
    // The caption has to be copied before `m_before.clear` empties it.
    write(m_after.caption, m_before.caption->text());
    m_before.clear();
    m_arrows->setVisible(false);
    hideMaterials(m_evolved);
    // Nothing more is to be paid, and the purse shows the player's gold as it is now.
    write(m_price.price, "0");
    write(m_price.purse, TransformNumberIntoDigit(g_my_player_info.gold));
    if (m_before.head) {
        m_before.head->RunActionForEvery(fadeOut(kFade));
        pulseOnce(*m_before.head);
    }
    // Without a head for the new form there is nothing to present, so both sides stay where they
    // are.
    if (!m_after.head)
        return;
    // Takes away the dark colour that `showNext` gave to the form not yet reached.
    m_after.head->SetColor({});
    pulseOnce(*m_after.head);
    showAnimation(*this, "evo_after", m_after.place->position());
    showAnimation(*this, "evo_after", m_stage.place->position());
    constexpr float kShine = 0.8f, kToMiddle = -170;  // the new form stays alone, centred
    // Both sides wait the same 0.8 seconds: the old side vanishes just as the new one starts to
    // move 170 to the left.
    m_beforeSide->runAction(sequence({delay(kShine), hide()}));
    m_afterSide->runAction(sequence({delay(kShine), easeOut(moveBy(0.4f, {kToMiddle, 0}), 2)}));
}
