// The page where cards are fed to a hero.
#include "Classes/screens/growth/StrengLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/Precious.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "share/include/Numbers.h"

namespace {

// Lets the player pick a hero, set cards aside as his food and feed them to him for gold. The hero
// and the fodder are kept in strengthenState(), and refresh() rebuilds the page from there: it
// ends in choose(), which ends in showNumbers(). strengthen() checks the purchase and feed() sends
// it. When the reply comes, the meal is played from m_shown, the copy of the hero as he was last
// drawn, to the card as it is now.
constexpr Point kStrip{22, 778};
constexpr float kStripWidth = 596;
constexpr Color kGained{0, 142, 0};  // green that can be read on this page's bright ground
constexpr float kSkillScale = 0.45f;
constexpr int kOverBar = 2;

// Returns the shared choice itself and not a copy, so assigning to it or clearing it changes what
// the state holds.
Fodder& fodder() {
    return strengthenState().materials;
}

// Gives no scale for a null card or an unknown kind, so callers can pass the result of a lookup
// without checking it.
std::optional<ExperienceScale> scaleOf(const CardData* card) {
    const S_CardConfig* const config =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    return config ? std::optional(experienceScale(*config, static_cast<int>(card->star))) : std::nullopt;
}

}  // namespace

void StrengLayer::bind(Bindings& file) {
    m_bench.bind(file);
    m_bar.bind(file);
    for (std::size_t i = 0; i < m_skills.size(); ++i)
        file.member(formatText("skillPic_0%d", i + 1), m_skills[i]);
    for (Row& row : m_rows) {
        file.member(row.nowName, row.now);
        file.member(row.nextName, row.next);
        file.member(row.arrowName, row.arrow);
    }
    for (Growth& growth : m_growths)
        file.member(growth.name, growth.label);
    m_arrows.bind(file);
    file.member("empty", m_empty);
    file.member("selectPic", m_stage.place);
    file.member("name", m_name);
    file.member("level", m_level);
    file.member("levelText", m_levelText);
    file.member("fullExp", m_missing);
    file.member("expAdd", m_gained);
    file.member("goldCost", m_price.price);
    file.member("goldNow", m_price.purse);
    file.button("useCardCallback", leadTo(SCENE_SWALLOW_CARDS));
    file.button("autoFillMaterialCallback", [this] { fill(); });
    file.button("strengCallback", [this] { strengthen(); });
    file.button("OnEvolutionButtonClicked", [this] { evolve(); });
    file.button("returnCallback", [this] { goBack(); });
}

// The strip has to exist before the bench starts with it, and the bench has to be started before
// refresh() shows anything on it.
bool StrengLayer::init() {
    loadDesignerFile(*this, "select_card_developon_ccbi");
    strengthenState().marks.reset();
    const auto strip = create<CardStrip>(
        kStrip, [this](std::uint32_t cardId) { choose(cardId); },
        Size{kStripWidth, HeadStrip::usualSize().height});
    strip->setArrows(m_arrows);
    m_bench.start(
        *this, strip, strengthenState().offset, {}, [this](int level) { reachLevel(level); },
        [this] { showNumbers(); });
    // Keeps the level text in front of the experience bar.
    m_levelText->setZ(kOverBar);
    hearReplies(*this);
    refresh();
    return true;
}

// Looks the hero up at each call, so the result follows the latest card data. It is null if nobody
// is chosen or the card is gone.
const CardData* StrengLayer::card() const {
    return my_card_data_manager.GetByID(strengthenState().selectCardId);
}

// --- display

void StrengLayer::refresh() {
    // The fodder is brought up to date first, because the list of heroes, the heads and the costs
    // are all worked out from it.
    keepListed(fodder(), fodderFor(strengthenState().selectCardId));
    IdList heroes = GetUpgradeableAllID();
    // A card that is set aside as food must not be offered as the hero who eats it.
    std::erase_if(heroes, [](std::uint32_t id) { return fodder().contains(id); });
    std::vector<Ref<Node>> heads;
    for (const std::uint32_t id : fodder())
        if (const CardData* eaten = my_card_data_manager.GetByID(id))
            heads.push_back(
                SuperCard::CreateHead(static_cast<int>(eaten->configId), static_cast<int>(eaten->star)));
    // The hero whom the bench returns becomes the choice, which need not be the one passed in.
    choose(m_bench.show(*this, heads, heroes, strengthenState().selectCardId));
}

// Stores the id first, since card() and everything drawn below read it from the state. With no
// such card the stage is left alone here and is cleared by showEmpty(), which showNumbers() calls.
void StrengLayer::choose(std::uint32_t cardId) {
    strengthenState().selectCardId = cardId;
    const CardData* const chosen = card();
    if (chosen)
        m_stage.show(*chosen);
    m_bench.showEater(scaleOf(chosen), chosen ? toInt(chosen->exp) : 0);
    showNumbers();
}

// Draws the hero's present values and those he would have after eating the fodder. Without a hero
// or his configuration it switches to the empty page.
void StrengLayer::showNumbers() {
    const CardData* chosen = card();
    const S_CardConfig* config =
        chosen ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(chosen->configId)) : nullptr;
    m_empty->setVisible(!config);
    m_level->setVisible(config);
    if (!config)
        return showEmpty();
    // A copy is needed, as the stored card changes with the feeding. OnStrengResultCallback()
    // compares the two to find out what was gained.
    m_shown = *chosen;
    const int star = static_cast<int>(chosen->star), level = GetCardProperty::getCardLevel(chosen, config);
    const int last = compute_card_max_level(config->m_quality, star);
    write(m_name, config->m_name);
    write(m_level, formatText("%d", level));
    showLevel(static_cast<int>(chosen->level));
    write(m_missing, formatText("%d", experienceMissing(*chosen)));
    showSkillIcons(m_skills, *chosen, kSkillScale);
    showCosts();
    // Feeding needs at least one card and a hero below his last level. The second argument tells
    // the bench separately that he has reached that level.
    m_bench.enableFeeding(!fodder().empty() && level < last, level >= last);
    // Tries the meal on a copy, so the real card stays untouched. A hero with 1200 experience and
    // fodder worth 300 is rated at 1500, and the level for that total is used for the preview.
    CardData fed = *chosen;
    fed.exp += static_cast<std::uint32_t>(experienceIn(fodder()));
    showGrowth(*config, star, level, GetCardProperty::getCardLevel(&fed, config));
}

// The price depends on the hero and on the number of cards, so without a hero only the experience
// is written.
void StrengLayer::showCosts() {
    write(m_gained, formatText("%d", experienceIn(fodder())));
    if (const CardData* chosen = card())
        m_price.show(priceOfFeeding(*chosen, fodder().size()), g_my_player_info.gold);
}

// Compares the hero at two levels, with the same kind and stars. A value that goes from 120 to 135
// turns green and gets an arrow; one that stays at 120 keeps the ink colour and has none.
void StrengLayer::showGrowth(const S_CardConfig& config, int star, int level, int later) {
    const bool isLast = level >= compute_card_max_level(config.m_quality, star);
    const CardStats before = cardStatsAt(config, level, star), after = cardStatsAt(config, later, star);
    // At the last level the growth reads (+0), since no further level will add anything.
    for (const Growth& growth : m_growths)
        write(growth.label, formatText("(+%d)", isLast ? 0 : before.*growth.value));
    for (const Row& row : m_rows) {
        const int was = before.*row.value, becomes = after.*row.value;
        write(row.now, formatText("%d", was));
        write(row.next, formatText("%d", becomes));
        row.next->setColor(becomes > was ? kGained : colours::ink);
        row.arrow->setVisible(becomes > was);
    }
}

// Wipes what the last hero left on the page and blocks feeding. The purse is still shown, beside a
// price of 0.
void StrengLayer::showEmpty() {
    m_stage.clear();
    for (const Row& row : m_rows) {
        write(row.now, "-");
        write(row.next, "");
        row.arrow->setVisible(false);
    }
    for (const Growth& growth : m_growths)
        write(growth.label, "");
    for (Label* label : std::initializer_list<Label*>{m_name, m_level, m_levelText})
        write(label, "");
    write(m_missing, "-");
    showSkillIcons(m_skills, {}, kSkillScale);
    write(m_gained, "0");
    m_price.show(0, g_my_player_info.gold);
    m_bench.enableFeeding(false);
}

// The level is passed in because reachLevel() also shows levels on the way up, while the highest
// one comes from the card. Level 12 of 40 reads 12/40.
void StrengLayer::showLevel(int level) {
    if (const CardData* chosen = card())
        write(m_levelText, formatText("%d/%d", level,
                                      compute_card_max_level(CardConfig::GetInstance()->getCardQuality(
                                                                 static_cast<int>(chosen->configId)),
                                                             static_cast<int>(chosen->star))));
}

// Called for each level that the experience bar passes.
void StrengLayer::reachLevel(int level) {
    const CardData* chosen = card();
    const S_CardConfig* config =
        chosen ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(chosen->configId)) : nullptr;
    if (!config)
        return;
    write(m_level, formatText("%d", level));
    showLevel(level);
    // Compares the level just passed with the one the card has now, so the preview shrinks as the
    // bar climbs. When both are the same, the arrows disappear.
    showGrowth(*config, static_cast<int>(chosen->star), level, GetCardProperty::getCardLevel(chosen, config));
}

// --- buttons

void StrengLayer::fill() {
    // Replaces the whole earlier choice and does not add to it. The page is refreshed even if
    // nothing was found, so that the old heads go away.
    fodder() = worstFodderFor(strengthenState().selectCardId);
    if (fodder().empty())
        ShowLightweightNotification(LocalizedText("FillMaterialFailTip"));
    refresh();
}

void StrengLayer::evolve() {
    // The id is stored before the jump, for the page that opens next. Without a hero the player is
    // led to the list of cards instead.
    g_selected_evolution_id = static_cast<int>(strengthenState().selectCardId);
    JumpScene(card() ? SCENE_EVOLUTION : SCENE_EVOLUTION_CARDS);
}

// Leaving the page drops the fodder. A player who came from the gem draws returns there, with the
// draws for heroes selected beforehand; everyone else goes home.
void StrengLayer::goBack() {
    fodder().clear();
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    if (scenes.pageBefore() != SCENE_LOTTERY_GEM)
        return JumpScene(SCENE_HOME);
    drawState().gemLotteryType = GEM_DRAWS_HEROES;
    scenes.goBack();
}

// Does nothing without a hero or fodder. Gold equal to the price is enough, and precious cards are
// used up only after the player has confirmed.
void StrengLayer::strengthen() {
    const CardData* chosen = card();
    if (!chosen || fodder().empty())
        return;
    if (g_my_player_info.gold < priceOfFeeding(*chosen, fodder().size()))
        return showNotice(LocalizedText("GoldInsufficient"));
    // Holds its own list of the cards, so a later change of the fodder does not alter what the
    // player is asked to confirm.
    const Strengthen meal{.cardId = chosen->id, .materialCardIds = {fodder().begin(), fodder().end()}};
    // A single precious card among the fodder is enough to bring up the question; otherwise the
    // meal is sent at once.
    if (std::ranges::none_of(fodder(), preciousTo(UseUp::consumeCard)))
        return feed(meal);
    ShowAlertView(LocalizedText("sell_card_tipWarning") + LocalizedText("strenthWaring1"),
                  {{LocalizedText("alertview_confirm"), [this, meal] { feed(meal); }},
                   {LocalizedText("alertview_cancel"), nullptr}});
}

// Both ways through strengthen() end here, with or without the question.
void StrengLayer::feed(const Strengthen& meal) {
    requestOnce(*this, e_command::strengthen, meal, {}, [this] { refresh(); });
}

// --- replies

void StrengLayer::OnStrengResultCallback(StrengthenResult& reply) {
    if (isRefused(reply)) {
        // The choice stays if a card in it fights in the camp war: the player can take that card out.
        if (reply.result != reply.inCampWar)
            fodder().clear();
        return;
    }
    // Emptied before showCosts() runs, so that the costs no longer count the eaten cards.
    fodder().clear();
    const CardData* const eater = card();
    // A scale exists only if the eater does, so he can be used unchecked inside. If 1200
    // experience was shown and the card now has 1500, the bar starts at 1200 and gains 300.
    if (const auto scale = scaleOf(eater))
        m_bench.playMeal(*this, {.animations = "strengthen",
                                 .eater = m_stage.place->position(),
                                 .isLevelGained = eater->level > m_shown.level,
                                 .scale = *scale,
                                 .experience = toInt(m_shown.exp),
                                 .gained = toInt(eater->exp) - toInt(m_shown.exp)});
    // Only the costs are redrawn at this point. The level and the values follow the bar through
    // reachLevel() and would otherwise jump ahead of it.
    showCosts();
}
