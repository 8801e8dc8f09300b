// Rules of training a card's attributes.
#include "Classes/screens/cards/Training.h"

#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"

namespace {

// Works out what the next training step of an attribute brings and costs, why it may be refused,
// and how a finished one is reported. nextTraining gathers the figures into a TrainingStep, whose
// refusal() checks them against the player's purse and books. After an order, resultOf compares
// the card with its state before, and showTrainingResult turns that difference into a
// notification.
constexpr double kSame = 0.00001;
constexpr int kBadNews = 1, kGoodNews = 2;  // colours of a toast

}  // namespace

TrainingStep nextTraining(const CardData& card, const TrainedAttribute& attribute, e_TrainType type) {
    const TrainConfig& table = *TrainConfig::GetInstance();
    // Adding 1LL makes the sum a 64-bit one, so the highest int level doesn't overflow before
    // toInt narrows it.
    const int level = toInt(card.*attribute.level), following = toInt(level + 1LL);
    TrainingStep step{.bonus = table.GetTrainScale(attribute.id, level),
                      .cap = table.GetTrainScale(attribute.id, static_cast<int>(card.level)),
                      .book = GlobalConfig::GetInstance()->FindByKeyAsInt(attribute.book)};
    step.booksHeld = heldItems(step.book);
    // Without a row for the following level, the step keeps its defaults for gain, books, chance
    // and price, and isLast isn't cleared.
    if (const S_TrainLevelConfig* next = table.FindTrainLevelConfig(following)) {
        const bool isNormal = type == TRAIN_NORMAL;
        step.isLast = false;
        step.gain = step.isAtCap() ? 0 : table.GetTrainScale(attribute.id, following) - step.bonus;
        step.booksNeeded = next->*attribute.books;
        step.chance = isNormal ? next->normal_rate : next->special_rate;
        step.price = isNormal ? next->normal_need_gold : next->special_need_token;
    }
    return step;
}

// Returns the text key of the first reason that applies, or an empty string if there is none. The
// last level is checked first, because such a step has no real price or need of books.
std::string TrainingStep::refusal(e_TrainType type) const {
    if (isLast)
        return "train_error_max";
    if (purseFor(type) < price)
        return type == TRAIN_NORMAL ? "train_error_gold" : "train_error_gem";
    if (booksHeld < booksNeeded)
        return "train_error_material";
    return isAtCap() ? "train_error_max" : "";
}

bool TrainingStep::isAtCap() const {
    // Compares with a small tolerance, since the bonuses are fractions: with a cap of 0.05, a
    // bonus of 0.049995 already counts as reached.
    return bonus > cap - kSame;
}

int purseFor(e_TrainType type) {
    return type == TRAIN_NORMAL ? g_my_player_info.gold : g_my_player_info.gems;
}

// Builds a result by comparing the card as it is now with `before`, so the player's data must be
// up to date by then. It counts as unlucky unless the attribute's level has risen. If the card
// can't be found, the earlier copy stands in and no rise is seen.
TrainCardResult resultOf(const TrainCard& order, const Trainee& before) {
    TrainCardResult result{.request = order, .result = TrainCardResult::unlucky, .card = before.card};
    if (const CardData* const card = my_card_data_manager.GetByID(order.cardId))
        result.card = *card;
    for (const TrainedAttribute& attribute : kTrainedAttributes) {
        if (static_cast<std::uint32_t>(attribute.id) != order.trainSlot)
            continue;
        if (result.card.*attribute.level > before.card.*attribute.level)
            result.result = TrainCardResult::trained;
        const int book = GlobalConfig::GetInstance()->FindByKeyAsInt(attribute.book);
        result.itemId = static_cast<std::uint32_t>(book);
        result.itemCount = static_cast<std::uint32_t>(heldItems(book));
    }
    return result;
}

void showTrainingResult(const TrainCardResult& reply, const Trainee& before) {
    if (reply.result != reply.trained && reply.result != reply.unlucky)
        return;
    // itemCount is what remains, not what was spent: 10 books before and 7 now mean 3 used.
    const int used = before.books - static_cast<int>(reply.itemCount);
    const std::string name = nameOf(Thing::item, static_cast<int>(reply.itemId));
    if (reply.result == reply.unlucky)
        return ShowLightweightNotification(formatText(LocalizedText("train_bad_luck"), used, name), kBadNews);
    playSound(kStrengthenedSound);
    for (const TrainedAttribute& attribute : kTrainedAttributes) {
        if (static_cast<std::uint32_t>(attribute.id) != reply.request.trainSlot)
            continue;
        // The table holds fractions and the message tells percentage points: a rise from 0.05 to
        // 0.08 is told as 3.
        const auto bonus = [&](const CardData& card) {
            return 100 * TrainConfig::GetInstance()->GetTrainScale(attribute.id,
                                                                   static_cast<int>(card.*attribute.level));
        };
        ShowLightweightNotification(
            formatText(LocalizedText("train_sucess"), used, name, bonus(reply.card) - bonus(before.card),
                       LocalizedText(attribute.name)),
            kGoodNews);
    }
}
