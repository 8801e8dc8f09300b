// The game's tuning values ("global.xml"), by key, and the settings made of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "share/include/GlobalSettings.h"
#include "share/include/TableSet.h"
#include "share/include/TypedValues.h"

class GlobalConfig : public Table<GlobalConfig>, public TypedValues {
public:
    // Needs the table of card levels, which must be loaded already.
    bool LoadConfig(const std::string& path);

    const S_VIPBagConfig& GetVipBagConfig() const { return m_bag; }
    const S_PowerConfig& GetPowerConfig() const { return m_power; }
    const S_BattleGlobalConfig& GetBattleGlobalConfig() const { return m_battle; }
    const S_LotteryLevel& GetLotteryLevel() const { return m_lottery; }
    const S_FriendConfigs& GetFriendConfigs() const { return m_friends; }
    const S_FriendPushConfig& GetFriendPushConfig() const { return m_friendPush; }
    const S_OfflineReward& GetOfflineReward() const { return m_offlineReward; }
    const S_ABCFormula& GetAttackSpeedFormula() const { return m_attackSpeed; }
    const PowAgiWisFormula& GetPowAgiWisFormula() const { return m_attributeRatios; }
    const S_BattlePowerConfig* GetBattlePowerConfig() const { return &m_battlePower; }

    // Gems that the n-th reset of a stage's fights costs; -1 if the table has no price for it.
    int GetResetBattleToken(int battleType, int resetNumber) const;
    // Price of the tower's paid reset `index` (0: the day's first): gems for each floor won. -1: none left.
    int getDeadModeResetExpend(int index) const;
    int getDeadModeNeedLevel() const { return FindByKeyAsInt("auto_deadmode_needlevel"); }

    // False for cards that the table excludes from the hero transform.
    bool isCardAbleToTransform(int cardId) const;
    const std::vector<int>& GetCardTransformCost() const { return m_transformCost; }

    // What a card sells for: `fixedPrice`, or if that is 0, a price by its quality (1 to 6) and level.
    int CalcCardPrice(int quality, int level, int fixedPrice) const;
    // All experience from level 1 up to `level`, from a table for qualities 1 to 6 and levels 1 to 120.
    int compute_card_upgrade_deduction_fast(int quality, int level) const;

private:
    double real(std::string_view textKey) const;
    int integer(std::string_view textKey) const;
    std::vector<int> integers(std::string_view textKey) const;

    void SetVipBagConfig();
    void SetPowerConfig();
    void SetRewardTokenConfig();
    void SetCardTransform();
    void InitABCFormula();
    void init_compute_card_upgrade_deduction();
    void InitFriendConfigs();
    void InitBattlePowerConfig();
    void InitLotteryConfig();
    void LoadDeadModeResetExpensive();
    void InitOfflineReward();

    S_VIPBagConfig m_bag;
    S_PowerConfig m_power;
    S_BattleGlobalConfig m_battle;
    S_LotteryLevel m_lottery;
    std::vector<int> m_deadModeResetExpend;
    S_RewardToken m_rewardToken;
    std::vector<int> m_noTransformCards;
    std::vector<int> m_transformCost;
    S_ABCFormula m_attackSpeed;
    S_ABCFormula m_defend;
    S_ABCFormula m_magicDefend;
    S_ABCFormula m_magicAttack;
    PowAgiWisFormula m_attributeRatios;
    // The experience at which a card's level begins, by quality 1 to 6 and level 1 to 120.
    std::array<std::array<int, kHighestTableLevel + 1>, 7> m_upgradeExp{};
    S_FriendConfigs m_friends;
    S_FriendPushConfig m_friendPush;
    S_OfflineReward m_offlineReward;
    S_BattlePowerConfig m_battlePower;
};

// Part of the fixed interface, though the game doesn't call it: `compute_card_upgrade_deduction_fast`.
