// Training: books, and gold or gems, buy a chance to raise one of a card's three attributes by a level.
#pragma once

#include <array>

#include "Classes/core/names.h"
#include "share/include/CardRecords.h"
#include "share/include/TrainConfig.h"

struct TrainCard;
struct TrainCardResult;

struct TrainedAttribute {
    e_TrainAttr id;
    std::uint32_t CardData::*level;
    int S_TrainLevelConfig::*books;
    const char *book, *name;  // the keys of the book's id (`GlobalConfig`) and of the attribute's name
};
inline constexpr std::array<TrainedAttribute, 3> kTrainedAttributes{{
    {TRAIN_LIFE, &CardData::trainLevel1, &S_TrainLevelConfig::need_life_book, "train_life_item",
     "equip_attr_life"},
    {TRAIN_ATTACK, &CardData::trainLevel2, &S_TrainLevelConfig::need_attack_book, "train_attack_item",
     "equip_attr_attack"},
    {TRAIN_MAGIC_ATTACK, &CardData::trainLevel3, &S_TrainLevelConfig::need_magic_attack_book,
     "train_magic_attack_item", "equip_attr_magic_attack"},
}};

struct TrainingStep {
    double bonus = 0, cap = 0;  // the bonus now, and its limit at the card's level; 0.1 is 10%
    double gain = 0;            // what the next training level adds to the bonus; 0 if the bonus can't rise
    bool isLast = true;         // there is no next level
    int book = 0, booksHeld = 0, booksNeeded = 0;
    int chance = 0, price = 0;  // chance in per cent; price in gold or gems

    bool isAtCap() const;
    // The key of the text that says why the attribute can't be trained; empty if it can.
    std::string refusal(e_TrainType type) const;
};
TrainingStep nextTraining(const CardData& card, const TrainedAttribute& attribute, e_TrainType type);

// The player's gold or gems, whichever this kind of training costs.
int purseFor(e_TrainType type);

// A card and the number of books before a training, to compare with the result.
struct Trainee {
    CardData card;
    int books = 0;  // books that the player has for the trained attribute
};
// Works out the result of a training whose answer was lost, from what the card is like now.
TrainCardResult resultOf(const TrainCard& order, const Trainee& before);
// Tells in a toast whether the training succeeded; shows nothing if it was refused.
void showTrainingResult(const TrainCardResult& reply, const Trainee& before);
