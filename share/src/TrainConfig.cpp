// The card training table.
#include "share/include/TrainConfig.h"

#include "engine/base/random.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/TableLoader.h"

bool TrainConfig::LoadTrainConfig(const std::string& path) {
    auto levels = m_levels;  // keeps levels that the file doesn't have
    const bool loaded = loadRows(path, [&levels](const XmlRow& row) {
        const S_TrainLevelConfig config = {row.integer("level"),
                                           row.real("add_life"),
                                           row.real("add_attack"),
                                           row.real("add_magic_attack"),
                                           row.integer("need_life_book"),
                                           row.integer("need_attack_book"),
                                           row.integer("need_magic_attack_book"),
                                           row.integer("normal_rate"),
                                           row.integer("normal_need_gold"),
                                           row.integer("special_rate"),
                                           row.integer("special_need_token")};
        // The later row wins if a level appears twice or was loaded before.
        levels[config.level] = config;
    });
    if (loaded)
        m_levels = std::move(levels);
    return loaded;
}

const S_TrainLevelConfig* TrainConfig::FindTrainLevelConfig(int level) const {
    static const S_TrainLevelConfig untrained;
    // Level 0 has a default record of its own, so it works without a table, and a row for level 0
    // in the file is never returned.
    if (level == 0)
        return &untrained;
    const auto found = m_levels.find(level);
    return found == m_levels.end() ? nullptr : &found->second;
}

// The scale is a fraction of the base value: 0.5 adds half. An unknown level or attribute gives 0,
// which leaves the value in GetFinalAttr without a bonus.
double TrainConfig::GetTrainScale(e_TrainAttr attr, int level) const {
    const S_TrainLevelConfig* config = FindTrainLevelConfig(level);
    if (!config)
        return 0;
    switch (attr) {
        case TRAIN_LIFE:
            return config->add_life;
        case TRAIN_ATTACK:
            return config->add_attack;
        case TRAIN_MAGIC_ATTACK:
            return config->add_magic_attack;
    }
    return 0;
}

int TrainConfig::GetFinalAttr(int base, e_TrainAttr attr, int level) const {
    // The scale comes on top of the full base: a base of 200 with a scale of 0.5 gives 300.
    return toInt(base * (1 + GetTrainScale(attr, level)));
}

// Works out the price and the outcome of one training but takes nothing from the player. Use
// `result` only if this returns true: an unknown type leaves it untouched, while an unknown
// attribute leaves it partly filled.
bool S_TrainLevelConfig::BuildTrainResult(e_TrainType type, e_TrainAttr attr, S_TrainResult& result) const {
    if (type != TRAIN_NORMAL && type != TRAIN_SPECIAL)
        return false;
    const bool normal = type == TRAIN_NORMAL;
    // Normal training costs only gold and special training only tokens. Both need the books as
    // well.
    result.token = normal ? 0 : special_need_token;
    result.gold = normal ? normal_need_gold : 0;
    // The roll succeeds if it isn't above the rate, so a rate of 30 succeeds for 1 to 30. A rate
    // of 0 never succeeds and 100 always does.
    result.success = engine::randomInteger(1, 100) <= (normal ? normal_rate : special_rate);
    result.attr = attr;
    const S_LotteryLevel& items = GlobalConfig::GetInstance()->GetLotteryLevel();
    // The attribute decides which book is needed and how many. The count is set whether or not the
    // roll succeeded.
    switch (attr) {
        case TRAIN_LIFE:
            result.bookId = items.trainLifeItem;
            result.bookCount = need_life_book;
            return true;
        case TRAIN_ATTACK:
            result.bookId = items.trainAttackItem;
            result.bookCount = need_attack_book;
            return true;
        case TRAIN_MAGIC_ATTACK:
            result.bookId = items.trainMagicAttackItem;
            result.bookCount = need_magic_attack_book;
            return true;
    }
    return false;
}
