// The page "Trade", where two heroes exchange all that they have learned.
#include "Classes/screens/growth/HeroTransform.h"

#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "Classes/ui/SuperAnimation.h"
#include "share/include/CardFormula.h"
#include "share/include/TrainConfig.h"
#include "share/include/TransformCost.h"

namespace {

// Lays two chosen heroes side by side and exchanges what they have learned for a price in gems.
// The ids of both heroes live in transformState(), so the choice outlasts this layer and the
// selection page can fill it in. Each redraw looks the cards up again through heroAt(). start()
// checks the heroes and the gems, asks the player and sends the request; a good reply runs through
// OnCardTransformCallback() to startTransformAnimation(), which redraws both panels.
constexpr Size kProgressBar{169, 24}, kTrainingBar{187, 24};
constexpr Point kArrows[] = {{615, 773}, {24, 388}};
constexpr int kArrowOrder = 2;
constexpr float kFlight = 1;  // seconds

// Counts places from 0, while entrancePos and the names in the designer's file count from 1. The
// result is null if no hero has been chosen or if his card is gone, so callers have to check it.
const CardData* heroAt(std::size_t place) {
    return my_card_data_manager.GetByID(place == 0 ? transformState().hero1Id : transformState().hero2Id);
}

// The price in gems; 0 until both heroes have been chosen, -1 if the table has no price for these two.
int price() {
    const CardData *first = heroAt(0), *second = heroAt(1);
    return first && second ? compute_transform_cost(*first, *second) : 0;
}

}  // namespace

// --- one hero

void HeroTransformLayer::Panel::Bar::create(Size size) {
    // Needs the place that bind() fills in, because the bar is hung beside it.
    bar = engine::create<LevelProgressBar>(size, designerFileOf("card_st_green_t_blue_png"));
    addBeside(*place, bar);
}

// Turns both shares into whole thousandths, the unit in which the bar counts: value 0.25 and most
// 0.5 give a bar that ends at 500 and stands at 250. Negative shares count as 0, since they could
// not be cast to unsigned. A value above most just fills the bar, and a most below one thousandth
// hides it.
void HeroTransformLayer::Panel::Bar::show(double value, double most) const {
    const auto thousandths = [](double share) { return static_cast<unsigned>(std::max(0.0, share) * 1000); };
    const unsigned full = thousandths(most);
    bar->setVisible(full > 0);
    bar->setProgress(0, full, std::min(thousandths(value), full));
}

void HeroTransformLayer::Panel::bind(Bindings& file, int number) {
    // The name is a pattern with one %d, filled with numbers that run upwards from first.
    const auto each = [&file](auto& parts, const char* name, int first) {
        for (std::size_t i = 0; i < parts.size(); ++i)
            file.member(formatText(name, first + static_cast<int>(i)), parts[i]);
    };
    const int before = number - 1;
    file.member(formatText("ttfhero%dname", number), name);
    file.member(formatText("ttfherolv%d", number), level);
    file.member(formatText("ttfherobar%d", number), progress.text);
    file.member(formatText("sptherobar%d", number), progress.place);
    file.member(formatText("spthero%d", number), stage.place);
    each(skillLevels, "ttfskill%d", 1 + before * static_cast<int>(kSkills));
    each(skills, "sptskill%d", 1 + before * static_cast<int>(kSkills));
    for (std::size_t i = 0; i < kTrainings; ++i) {
        // The numbers run on from hero 1 to hero 2. For hero 2 the first bar is 1 + 1 * 3 + 0 = 4,
        // so he has bars 4 to 6, and by the same rule skills 5 to 8.
        const int bar = 1 + before * static_cast<int>(kTrainings) + static_cast<int>(i);
        file.member(formatText("ttfbar%d", bar), trainings[i].text);
        file.member(formatText("sptbar%d", bar), trainings[i].place);
    }
    stage.scale = 0.4f;
}

// Draws one hero into this half of the page. A card whose kind is not in the configuration changes
// nothing, so the panel keeps what it showed before.
void HeroTransformLayer::Panel::show(const CardData& card) {
    const S_CardConfig* kind = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    if (!kind)
        return;
    stage.show(card);
    write(name, kind->m_name);
    write(level, formatText("%d", card.level));
    showProgress(card, kind->m_quality);
    // The smaller of the two counts is the limit, so neither the four slots nor the card's own
    // list is read past its end.
    for (std::size_t i = 0; i < std::min(kSkills, card.skills.size()); ++i) {
        write(skillLevels[i], formatText("%d", card.skills[i].skillLevel));
        skills[i]->setFile(skillIcon(static_cast<int>(card.skills[i].skillId)));
    }
    // The order here decides which bar stands for which training: the first pair goes to the first
    // bar, and so on.
    const std::pair<e_TrainAttr, std::uint32_t> levels[] = {{TRAIN_LIFE, card.trainLevel1},
                                                            {TRAIN_ATTACK, card.trainLevel2},
                                                            {TRAIN_MAGIC_ATTACK, card.trainLevel3}};
    for (std::size_t i = 0; i < kTrainings; ++i) {
        const auto shareAt = [attribute = levels[i].first](std::uint32_t at) {
            return TrainConfig::GetInstance()->GetTrainScale(attribute, static_cast<int>(at));
        };
        // The text gives the bonus itself, while the bar measures it against the bonus that
        // training would give at the hero's own level. A bonus of 0.25 where 0.5 is the measure
        // reads 25.0% and fills half of the bar.
        const double bonus = shareAt(levels[i].second);
        write(trainings[i].text, formatText("%0.1f%%", bonus * 100));
        trainings[i].show(bonus, shareAt(card.level));
    }
}

// Experience is a running total, so the amount at which the present level starts is taken off
// first. If this level starts at 1000 and the next at 1500, a total of 1200 is 200 out of 500: the
// text reads 40.0% and the bar stands at 400 of 1000.
void HeroTransformLayer::Panel::showProgress(const CardData& card, int quality) const {
    const int level = static_cast<int>(card.level);
    double gained = 0, span = 0;
    // At the highest level the span stays 0, which gives the text 0% and hides the bar.
    if (level < compute_card_max_level(quality, static_cast<int>(card.star))) {
        const int start = compute_card_upgrade_deduction(quality, level);
        // The span is kept from going below 0 because std::clamp needs its lower bound to be no
        // greater than its upper one.
        span = std::max(0, compute_card_upgrade_deduction(quality, level + 1) - start);
        gained = std::clamp(static_cast<double>(card.exp) - start, 0.0, span);
    }
    write(progress.text, span > 0 ? formatText("%0.1f%%", gained * 100 / span) : "0%");
    progress.show(span > 0 ? gained / span : 0, span > 0);
}

// --- the screen

void HeroTransformLayer::bind(Bindings& file) {
    // Takes a function instead of a fixed scene, so that a button can also set state at the moment
    // it is pressed, just before the jump.
    const auto leadsTo = [&file](const char* handler, std::function<SCENE_ID()> scene) {
        file.button(handler, [scene = std::move(scene)] { JumpScene(scene()); });
    };
    for (const int number : {1, 2}) {
        m_panels[static_cast<std::size_t>(number - 1)].bind(file, number);
        leadsTo(formatText("hero%dcallback", number).c_str(), [number] {
            // Tells the selection page which of the two places it is to fill, so it has to be set
            // before the jump.
            transformState().entrancePos = number;
            return SCENE_TRANSFORM_SELECT;
        });
    }
    file.button("returncallback", leadBack());
    leadsTo("explaincallback", [] { return SCENE_TRANSFORM_RULES; });
    file.member("ttfneedrmb", m_price.price);
    file.member("ttfrmb", m_price.purse);
    file.button("startcallback", [this] { start(); });
}

// The designer's file has to be loaded first, as the bars are attached to its parts. Stale ids are
// cleared before the arrows and the price are worked out from them.
bool HeroTransformLayer::init() {
    loadDesignerFile(*this, "property_conversion_ccbi");
    hearReplies(*this);
    // Clears a chosen hero who has been sold or used up meanwhile.
    for (std::uint32_t* id : {&transformState().hero1Id, &transformState().hero2Id})
        if (!my_card_data_manager.GetByID(*id))
            *id = 0;
    for (std::size_t i = 0; i < m_panels.size(); ++i) {
        m_panels[i].progress.create(kProgressBar);
        for (Panel::Bar& bar : m_panels[i].trainings)
            bar.create(kTrainingBar);
        // Raises the text so that the new bar does not cover it.
        m_panels[i].progress.text->setZ(1);
        // A place without a hero gets no arrow, and a missing animation is passed over in the same
        // way.
        const auto arrow = heroAt(i) ? CreateAnimation(LookupAnimationConfigByName("turnflash")) : nullptr;
        if (!arrow)
            continue;
        arrow->setPosition(kArrows[i]);
        arrow->setRotation(i == 0 ? 0 : 180);
        addChild(arrow, kArrowOrder);
    }
    showHeroes();
    return true;
}

// Draws the places that hold a hero and leaves an empty one as it is. The price is worked out anew
// each time, because it depends on the state of both cards.
void HeroTransformLayer::showHeroes() {
    for (std::size_t i = 0; i < m_panels.size(); ++i)
        if (const CardData* hero = heroAt(i))
            m_panels[i].show(*hero);
    m_price.show(price(), g_my_player_info.gems);
}

// Nothing is sent until both heroes are there, the gems suffice and the player has confirmed. A
// purse that holds exactly the price is enough.
void HeroTransformLayer::start() {
    if (!heroAt(0) || !heroAt(1))
        return ShowLightweightNotification(LocalizedText("transform_messagebox_tip2"));
    const int cost = price();
    if (cost > g_my_player_info.gems)
        return ShowLightweightNotification(LocalizedText("train_error_gem"));
    // The ids are copied when the question opens, so the request names the two heroes whose price
    // the player was shown.
    const auto trade = [this, first = transformState().hero1Id, second = transformState().hero2Id] {
        requestOnce(*this, e_command::transformCards,
                    AckTranslateCardAttr{.hero1 = {.id = first}, .hero2 = {.id = second}}, {},
                    [this] { showHeroes(); });
    };
    ShowAlertView(
        formatText(LocalizedText("transform_messagebox_tip"), cost),
        {{LocalizedText("alertview_confirm"), trade}, {LocalizedText("alertview_cancel"), nullptr}});
}

// A result other than 0 ends here without any animation. Otherwise an effect starts at each hero's
// place, and the redraw waits until kFlight has passed.
void HeroTransformLayer::OnCardTransformCallback(AckTranslateCardAttr& reply) {
    if (reply.result != 0)
        return;
    const char* const flights[] = {"card_transform_particle2", "card_transform_particle"};
    for (std::size_t i = 0; i < m_panels.size(); ++i)
        showAnimation(*this, flights[i], m_panels[i].stage.place->position());
    after(kFlight, [this] { startTransformAnimation(); });
}

// The redraw belongs to the closing effect, so the exchanged values appear together with it,
// unless a new list of cards has already brought them in.
void HeroTransformLayer::startTransformAnimation() {
    playSound(kStrengthenedSound);
    for (const Panel& panel : m_panels)
        showAnimation(*this, "evo_after", panel.stage.place->position());
    showHeroes();
}

// --- the rules

void HeroTransformRuleLayer::bind(Bindings& file) {
    file.button("ruleReturnCallBack", leadBack(SCENE_TRANSFORM));
}

// Passes a failed load on to the caller: without a node from the designer's file the result is
// false.
bool HeroTransformRuleLayer::init() {
    return loadDesignerFile(*this, "property_conversion_rule_ccbi") != nullptr;
}
