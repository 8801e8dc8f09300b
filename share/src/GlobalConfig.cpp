// The global table: its rows and look-ups.
#include "share/include/GlobalConfig.h"

#include <algorithm>

#include "engine/base/log.h"
#include "share/include/LayeredRows.h"
#include "share/include/Numbers.h"
#include "share/include/VaskUtility.h"

namespace {

// Whether the row has the address of the server list or of newer resources. Without these addresses, the game
// could never download a mended table.
bool isAddress(const XmlRow& row) {
    // A row without a key is read as an empty text and so is no address.
    const std::string key = row.text("key", "");
    return key == "serverlist_25" || key == "dynamic_res_url_8";
}

}  // namespace

// Builds the whole table in a fresh object and moves it over the present one only after the file
// was read, so a failed load leaves the old settings in use. The setters look their values up by
// key, so they have to run after the last row was added.
bool GlobalConfig::LoadConfig(const std::string& path) {
    GlobalConfig fresh;
    const bool loaded = loadLayeredRows(path, [&fresh](const XmlRow& row, bool isHidden) {
        if (isHidden && !isAddress(row))
            return;  // the file at `path` is newer: it may have left this row out on purpose
        if (row.check(row.has("key") && row.has("value") && row.has("type"), "key, value and type are there"))
            fresh.addRow(row);
    });
    if (!loaded)
        return false;
    fresh.SetVipBagConfig();
    fresh.SetPowerConfig();
    fresh.SetRewardTokenConfig();
    fresh.SetCardTransform();
    fresh.InitABCFormula();
    // Asks the card level table for its highest level, so that table has to be loaded before this
    // one.
    fresh.init_compute_card_upgrade_deduction();
    fresh.InitFriendConfigs();
    fresh.InitBattlePowerConfig();
    fresh.InitLotteryConfig();
    fresh.LoadDeadModeResetExpensive();
    fresh.InitOfflineReward();
    *this = std::move(fresh);
    return true;
}

// Gives -1 if the key has no text, which keeps a missing cost apart from a cost of 0. Battle type
// 2 and reset 3 look for "reset_battle_tokenB2C3".
int GlobalConfig::GetResetBattleToken(int battleType, int resetNumber) const {
    const std::string key = str_nn("reset_battle_tokenB%dC%d", battleType, resetNumber);
    return FindByKey(key).empty() ? -1 : integer(key);
}

int GlobalConfig::getDeadModeResetExpend(int index) const {
    if (index < 0 || static_cast<std::size_t>(index) >= m_deadModeResetExpend.size())
        return -1;
    return m_deadModeResetExpend[index];
}

// The list names the exceptions: if it is empty, each card can be transformed.
bool GlobalConfig::isCardAbleToTransform(int cardId) const {
    return std::ranges::find(m_noTransformCards, cardId) == m_noTransformCards.end();
}

// A fixed price wins over the formula, but a quality or level out of range gives 0 even then. With
// a base of 100 and 20 for each level, a card of level 5 costs 100 + 4 * 20 = 180.
int GlobalConfig::CalcCardPrice(int quality, int level, int fixedPrice) const {
    if (quality < 1 || quality > 6 || level < 1)
        return 0;
    if (fixedPrice != 0)
        return fixedPrice;
    // Both parts are 64 bits wide, so the product can't overflow an int before toInt converts the
    // sum.
    const long long base = FindByKeyAsInt(str_n("card_sell_price_Q%d_base", quality));
    const long long perLevel = FindByKeyAsInt(str_n("card_sell_price_Q%d_multi", quality));
    return toInt(base + (level - 1) * perLevel);
}

// Only reads the sums that init_compute_card_upgrade_deduction has filled in. The check comes
// first because quality and level are used as indices.
int GlobalConfig::compute_card_upgrade_deduction_fast(int quality, int level) const {
    if (!engine::report(quality >= 1 && quality <= 6 && level >= 1 && level <= kHighestTableLevel,
                        "quality and level are in the experience table"))
        return 0;
    return m_upgradeExp[quality][level];
}
