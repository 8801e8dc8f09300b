// The page where heroes are trained.
#include "Classes/screens/cards/CardTrainLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/LightweightNotification.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Screen.h"
#include "share/include/CardConfig.h"
#include "share/include/GlobalConfig.h"

namespace {

// Lets the player pick a hero, an attribute and a type of training, and shows what the next step
// gives and costs. Each choice leads to `showNumbers`, which redraws from the current card and
// records it in `m_trainee`. `train` sends the request, and `OnTrainCardCallback` compares the
// outcome with the recorded card, then lets the bars grow from the old values to the new ones.
constexpr Point kStrip{10, 778};
constexpr Size kBar{225, 24};
constexpr int kFrameOrder = 1000;

// The share in thousandths, since progress bars take whole numbers.
unsigned inBar(double share) {
    // A negative share is raised to 0 before the cast, since an unsigned number can't hold it.
    // Fractions are cut off: 0.1234 gives 123.
    return static_cast<unsigned>(std::max(0.0, share) * 1000);
}

}  // namespace

void CardTrainLayer::bind(Bindings& file) {
    // There must be a name for each row, in the order of `kTrainedAttributes`, because one index
    // later serves both the rows and that table.
    const char* const bonuses[] = {"lifeAdd", "physicAdd", "damageAdd"};
    for (std::size_t i = 0; i < m_rows.size(); ++i)
        bindRow(file, i, bonuses[i]);
    m_arrows.bind(file);
    file.member("selectPic", m_stage.place);
    file.member("name", m_name);
    file.member("selectSign", m_normalSign);
    file.member("selectSign2", m_specialSign);
    file.member("trainText", m_typeText);
    file.member("percent", m_chance);
    file.member("costText", m_priceText);
    file.member("goldCost", m_price.price);
    file.member("haveText", m_purseText);
    file.member("goldNow", m_price.purse);
    file.member("trainBtn", m_trainBtn);
    file.button("returnCallback", [] {
        myCardsState() = {};
        BackToScene(SCENE_MY_CARDS);
    });
    file.button("buttonCallback", [this](ControlButton& sender, int) {
        m_attribute = rowOf(sender);
        showNumbers();
    });
    file.button("picCallback", [this](ControlButton& sender, int) {
        openDetails(Thing::item,
                    GlobalConfig::GetInstance()->FindByKeyAsInt(kTrainedAttributes[rowOf(sender)].book),
                    From::album);
    });
    file.button("normalClickCallback", [this] { chooseType(TRAIN_NORMAL); });
    file.button("especialClickCallback", [this] { chooseType(TRAIN_SPECIAL); });
    file.button("trainCallback", [this] { train(); });
    file.button("onLevelUpButtonClicked", [this] {
        strengthenState().select(m_cardId);
        JumpScene(SCENE_STRENGTHEN);
    });
}

void CardTrainLayer::bindRow(Bindings& file, std::size_t index, const char* bonusName) {
    Row& row = m_rows[index];
    // Names in the designer file count from 1, rows from 0: the row at index 0 binds "gain1",
    // "num1" and so on.
    const auto named = [number = index + 1](const char* what) { return formatText("%s%d", what, number); };
    file.member(bonusName, row.bonus);
    file.member(named("gain"), row.gain);
    file.member(named("num"), row.books);
    file.member(named("background"), row.chosen);
    file.member(named("bar"), row.barPlace);
    file.member(named("progressMask"), row.barFrame);
    file.member(named("button"), row.button);
    file.member(named("picBtn"), row.book);
}

// Finds the row that owns this button, be it the one that chooses the attribute or the book's
// picture. Callers use the result as an index without a check, so the button must be one that
// `bindRow` has bound; for another one the result would be `m_rows.size()`.
std::size_t CardTrainLayer::rowOf(const ControlButton& button) const {
    const auto row = std::ranges::find_if(
        m_rows, [&button](const Row& one) { return one.button == &button || one.book == &button; });
    return static_cast<std::size_t>(row - m_rows.begin());
}

bool CardTrainLayer::init() {
    loadDesignerFile(*this, "card_hero_train_ccbi");
    for (Row& row : m_rows) {
        row.bar = create<LevelProgressBar>(kBar, designerFileOf("card_st_green_t_blue_png"));
        addBeside(*row.barPlace, row.bar);
        // The bar is added after the frame has been loaded, so the frame needs a high order to
        // stay in front of it.
        row.barFrame->setZ(kFrameOrder);
    }
    m_strip = create<CardStrip>(kStrip, [this](std::uint32_t cardId) { choose(cardId); });
    m_strip->setArrows(m_arrows);
    addChild(m_strip, 1);
    hearReplies(*this);
    // Takes over the hero that another screen asked for and clears the request, so that it works
    // for one visit only. Without a request, the hero remembered in `m_cardId` stays.
    if (const std::uint32_t chosen = std::exchange(trainState().selectCardId, 0))
        m_cardId = chosen;
    choose(m_strip->showOwned(GetTrainableAllID(), m_cardId));
    return true;
}

// Cards also arrive after each refusal. If there was no hero to train and there still is none, the player
// isn't told again.
void CardTrainLayer::OnMyCardsCallBack(MyCards&) {
    const std::uint32_t card = m_strip->showOwned(GetTrainableAllID(), m_cardId);
    // When the last hero goes, `card` is 0 but `m_cardId` isn't yet, so `choose` runs once more,
    // shows the empty page and sets `m_cardId` to 0. The next call then stops here.
    if (card != 0 || m_cardId != 0)
        choose(card);
}

void CardTrainLayer::choose(std::uint32_t cardId) {
    m_cardId = cardId;
    const CardData* card = my_card_data_manager.GetByID(cardId);
    if (!card)
        return showEmpty();
    m_stage.show(*card);
    write(m_name, CardConfig::GetInstance()->GetName(static_cast<int>(card->configId)));
    showNumbers();
    // The current card is passed as the old one too, so each bar starts where it ends and shows
    // its value without growing.
    growBars(*card);
}

void CardTrainLayer::showEmpty() {
    // Without a card this still writes the texts, a chance of 0% and a price of 0, but leaves the
    // rows alone. That's why they are switched off separately below.
    showNumbers();
    for (const Row& row : m_rows) {
        row.button->setEnabled(false);
        row.chosen->setVisible(false);
    }
    m_trainBtn->setEnabled(false);
    ShowAlertView({.text = LocalizedText("train_error_no_card"),
                   .parent = this,
                   .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
}

void CardTrainLayer::chooseType(e_TrainType type) {
    m_type = type;
    showNumbers();
}

void CardTrainLayer::showNumbers() {
    const bool isNormal = m_type == TRAIN_NORMAL;
    m_normalSign->setVisible(isNormal);
    m_specialSign->setVisible(!isNormal);
    write(m_typeText, LocalizedText(isNormal ? "noramal_train_text" : "especial_train_text"));
    write(m_priceText, LocalizedText(isNormal ? "train_cost_gold" : "train_cost_gem"));
    write(m_purseText, LocalizedText(isNormal ? "train_have_gold" : "train_have_gem"));
    // Chance and price start at zero, so that nothing of the previous hero remains if there is no
    // card. The loop overwrites them when it reaches the chosen attribute.
    write(m_chance, "0%");
    m_price.show(0, purseFor(m_type));
    const CardData* card = my_card_data_manager.GetByID(m_cardId);
    for (std::size_t i = 0; card && i < m_rows.size(); ++i) {
        const TrainingStep step = nextTraining(*card, kTrainedAttributes[i], m_type);
        showRow(m_rows[i], step);
        m_rows[i].chosen->setVisible(i == m_attribute);
        if (i != m_attribute)
            continue;
        // This is a copy of the card, not a pointer, so it keeps the old values when the player's
        // cards are updated.
        m_trainee = {*card, step.booksHeld};
        write(m_chance, formatText("%d%%", step.chance));
        m_price.show(step.price, purseFor(m_type));
    }
}

void CardTrainLayer::showRow(Row& row, const TrainingStep& step) const {
    write(row.bonus, formatText("%g%%", 100 * step.bonus));
    // Without a gain the label is emptied, not set to "+0%". `%g` drops trailing zeros, so 0.025
    // becomes "+2.5%".
    write(row.gain, step.gain > 0 ? formatText("+%g%%", 100 * step.gain) : "");
    write(row.books, formatText("%d/%d", step.booksHeld, step.booksNeeded));
    // At the last step the number needed isn't compared, and only an empty stock counts as short.
    // Before that, 3 of 5 books are short and 5 of 5 are not.
    const bool isShort = step.isLast ? step.booksHeld == 0 : step.booksHeld < step.booksNeeded;
    row.books->setColor(isShort ? colours::bad : colours::text);
}

void CardTrainLayer::growBars(const CardData& before) {
    // The new values are read from the player's cards, so these must be up to date before the
    // call; `before` supplies only the starting points.
    const CardData* card = my_card_data_manager.GetByID(m_cardId);
    if (!card)
        return;
    for (std::size_t i = 0; i < m_rows.size(); ++i) {
        const TrainingStep now = nextTraining(*card, kTrainedAttributes[i], m_type);
        // The bar ends at its cap: with a cap of 200 and a bonus of 250, `to` is 200.
        const unsigned cap = inBar(now.cap), to = std::min(inBar(now.bonus), cap);
        const unsigned from = inBar(nextTraining(before, kTrainedAttributes[i], m_type).bonus);
        // If the old bonus is above the new one, the bar starts at the new one, so it never has to
        // run backwards.
        m_rows[i].bar->runIncreaseAction(std::min(from, to), cap, to);
    }
}

void CardTrainLayer::train() {
    const CardData* card = my_card_data_manager.GetByID(m_cardId);
    if (!card)
        return;
    const TrainedAttribute& attribute = kTrainedAttributes[m_attribute];
    // An empty refusal means that the training may go ahead; otherwise it is the key of the text
    // to show.
    if (const std::string refusal = nextTraining(*card, attribute, m_type).refusal(m_type); !refusal.empty())
        return ShowLightweightNotification(LocalizedText(refusal));
    const TrainCard order{.cardId = m_cardId,
                          .trainType = static_cast<std::uint32_t>(m_type),
                          .trainSlot = static_cast<std::uint32_t>(attribute.id)};
    // `order` and `before` are captured as they are on sending. The result is thus worked out for
    // the attribute that was asked for, even if the player has picked another row since.
    requestOnce(*this, e_command::trainCard, order,
                {.show =
                     [this, order, before = m_trainee](const Gained&) {
                         m_trainee = before;  // a refresh has overwritten `m_trainee` meanwhile
                         TrainCardResult result = resultOf(order, before);
                         OnTrainCardCallback(result);
                     }},
                [this] { choose(m_cardId); });
    // Plays on the chosen row at once, without waiting for the answer.
    showAnimation(*this, "strengthen_swallow", m_rows[m_attribute].button->position());
}

void CardTrainLayer::OnTrainCardCallback(TrainCardResult& reply) {
    // Must be copied before `showNumbers`, which writes the new card into `m_trainee`; otherwise
    // `growBars` would have no old values to start from.
    const Trainee before = m_trainee;
    showTrainingResult(reply, before);
    showNumbers();
    // Any result but 0 leaves the page with fresh numbers, but without the animation and the
    // growing bars.
    if (reply.result != 0)
        return;
    showAnimation(*this, "strengthen_no_up", m_stage.place->position());
    growBars(before.card);
    LightweightNotification::moveUp();  // so that the toast doesn't cover the bars
}
