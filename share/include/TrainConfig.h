// What each training level of a card adds and costs ("train.xml").
#pragma once

#include <string>
#include <unordered_map>

#include "share/include/TableSet.h"

enum e_TrainType {
    TRAIN_NORMAL = 1,   // for gold
    TRAIN_SPECIAL = 2,  // for gems
};

enum e_TrainAttr {
    TRAIN_LIFE = 1,
    TRAIN_ATTACK = 2,
    TRAIN_MAGIC_ATTACK = 3,
};

struct S_TrainResult {
    int token = 0;
    int gold = 0;
    bool success = false;
    int attr = 0;
    int bookId = 0;
    int bookCount = 0;
};

struct S_TrainLevelConfig {
    int level = 0;
    // By how much all training up to this level raises the attribute: 0.1 is ten per cent.
    double add_life = 0;
    double add_attack = 0;
    double add_magic_attack = 0;
    // What one attempt to reach this level takes; the rates are the chances of success in per cent.
    int need_life_book = 0;
    int need_attack_book = 0;
    int need_magic_attack_book = 0;
    int normal_rate = 0;
    int normal_need_gold = 0;
    int special_rate = 0;
    int special_need_token = 0;

    // For the server: draws the outcome of one attempt to reach this level. False: unknown type or attribute.
    bool BuildTrainResult(e_TrainType type, e_TrainAttr attr, S_TrainResult& result) const;
};

class TrainConfig : public Table<TrainConfig> {
public:
    bool LoadTrainConfig(const std::string& path);
    // Level 0 always has a record, which adds nothing.
    const S_TrainLevelConfig* FindTrainLevelConfig(int level) const;
    double GetTrainScale(e_TrainAttr attr, int level) const;
    // Returns `base` with the bonus of the training level.
    int GetFinalAttr(int base, e_TrainAttr attr, int level) const;

private:
    std::unordered_map<int, S_TrainLevelConfig> m_levels;
};
