// Fills the groups of settings from the keys of the global table.
#include "share/include/GlobalSettings.h"

#include <cstdlib>

#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "share/include/CardFormula.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/VaskUtility.h"

// Turns the texts of the global table into typed groups of settings. Each setter looks up its keys
// and fills one or more groups, and some of them append to lists and sets, so they count on an
// object that was just made, as LoadConfig provides. All rows must be there before a setter runs,
// and the experience sums need the card level table as well. The friend pools take two steps:
// their limits are read first, and the table from level to pool is then built from them.
double GlobalConfig::real(std::string_view textKey) const {
    return engine::leadingReal(FindByKey(textKey));
}

// Reading stops at the first character that doesn't belong to the number: "12abc" gives 12, and a
// text without a leading number gives 0. The value is read with 64 bits and then converted by
// toInt.
int GlobalConfig::integer(std::string_view textKey) const {
    return toInt(std::strtoll(FindByKey(textKey).c_str(), nullptr, 10));
}

std::vector<int> GlobalConfig::integers(std::string_view textKey) const {
    return another_parse_ints(FindByKey(textKey));
}

void GlobalConfig::SetVipBagConfig() {
    // The values are handed over by position, here and in the other groups filled with braces, so
    // their order must follow the struct and not the names of the keys.
    m_bag = {FindByKeyAsInt("vip_bag_add_size"), FindByKeyAsInts("vip_bag_expend_rmb"),
             FindByKeyAsInt("vip_bag_max_size")};
}

void GlobalConfig::SetPowerConfig() {
    m_power = {FindByKeyAsInt("power_max_buy_count"), FindByKeyAsInt("power_add_time"),
               FindByKeyAsInt("power_add"), FindByKeyAsInt("power_max"), FindByKeyAsInts("power_expend_rmb")};
}

void GlobalConfig::SetRewardTokenConfig() {
    // The switch is stored as a number in the table; each value other than 0 turns it on.
    m_rewardToken = {FindByKeyAsInt("reward_token_open") != 0, FindByKeyAsInt("reward_token_give"),
                     FindByKeyAsInt("reward_token_maxcount"), FindByKeyAsInt("reward_token_days")};
}

void GlobalConfig::SetCardTransform() {
    // isCardAbleToTransform searches this list for cards that are shut out.
    m_noTransformCards = FindByKeyAsInts("card_transform_filtrate");
    m_transformCost = FindByKeyAsInts("card_transform_cost");
}

void GlobalConfig::InitABCFormula() {
    m_attackSpeed = {real("attack_speed_param_a"), real("attack_speed_param_b"),
                     real("attack_speed_param_c")};
    m_defend = {real("defend_param_a"), real("defend_param_b"), real("defend_param_c")};
    m_magicDefend = {real("magic_defend_param_a"), real("magic_defend_param_b"),
                     real("magic_defend_param_c")};
    m_magicAttack = {real("magic_attack_param_a"), real("magic_attack_param_b"),
                     real("magic_attack_param_c")};
    // Nine ratios by position: three for power, three for agile and three for wisdom. Two swapped
    // lines would still compile but mix up the attributes.
    m_attributeRatios = {
        real("power_to_attack"),  real("power_to_life_recover"),  real("power_to_life"),
        real("agile_to_attack"),  real("agile_to_defend"),        real("agile_to_attack_speed"),
        real("wisdom_to_attack"), real("wisdom_to_magic_attack"), real("wisdom_to_magic_defend")};
    m_battle.bossAttackScale = real("boss_attack_scale");
    m_battle.bossLifeScale = real("boss_life_scale");
    // A number that is listed twice is kept once, as the buffs form a set.
    for (const int buff : integers("pre_release_buffs"))
        m_battle.preReleaseBuffs.insert(static_cast<unsigned>(buff));
}

// Stores for each quality the experience that all levels below a given one take together, so that
// compute_card_upgrade_deduction_fast needs no loop. Counted from 0 at level 1, steps of 10 and 15
// give sums[2] = 10 and sums[3] = 25.
void GlobalConfig::init_compute_card_upgrade_deduction() {
    const int highest = CardUpgradeConfig::GetInstance()->GetMaxLevel();
    // A table that is too short is reported, but the load goes on with the levels that are there.
    engine::report(highest >= kHighestTableLevel, "the card level table is loaded and reaches level 120");
    for (int quality = 1; quality <= 6; ++quality) {
        const float ratio = FindByKeyAsFloat(str_n("upgrade_exp_ratio_Q%d", quality));
        auto& sums = m_upgradeExp[quality];
        // Starts at 2 because each sum builds on the one before it. Levels beyond the card table
        // add 0: if its highest level is 100, the sums for 101 to 120 all equal the one for 100.
        for (int level = 2; level <= kHighestTableLevel; ++level)
            sums[level] =
                toInt(sums[level - 1] + (level <= highest ? upgradeExpOfLevel(level - 1, ratio) : 0LL));
    }
}

void GlobalConfig::InitFriendConfigs() {
    m_friends = {integer("max_give_friend_power_times"), integer("max_receive_friend_power_times"),
                 integer("give_friend_power_count"), integer("give_friend_power_award_token"),
                 integer("give_friend_power_award_friend_point")};
    m_friendPush.poolMaxLoginTime = FindByKeyAsInt("pool_max_login_time");
    m_friendPush.poolRefreshTime = FindByKeyAsInt("pool_refresh_time");
    // Readers of the refresh time can count on a value of at least 1.
    if (m_friendPush.poolRefreshTime < 1)
        m_friendPush.poolRefreshTime = 30;
    m_friendPush.pushNum = FindByKeyAsInt("push_num");
    m_friendPush.cachePlayerHours = FindByKeyAsInt("cache_player_hours");
    m_friendPush.friendPointAwardWithRandomFriend = FindByKeyAsInt("friend_point_award_with_random_friend");
    m_friendPush.friendPointAwardWhenAssist = FindByKeyAsInt("friend_point_award_when_assist");
    m_friendPush.friendPointMultiplyWithFriend = FindByKeyAsInt("friend_point_multiply_with_friend");
    m_friendPush.friendPointMultiplyTimesOneDay = FindByKeyAsInt("friend_point_multiply_times_one_day");
    m_friendPush.friendUsingCdInHour = FindByKeyAsInt("friend_using_cd_in_hour");
    // Each level has a key of its own, such as "level_7_to_pool".
    for (int level = 1; level <= kHighestTableLevel; ++level)
        m_friendPush.levelToPool[level] = FindByKeyAsInt(str_n("level_%d_to_pool", level));
    // The pools are numbered from 1 without a gap, and the table holds no count of them. The first
    // pool with a limit below 1 ends the list: if pool 3 has a highest level of 0, pool 4 is not
    // looked at.
    for (int number = 1;; ++number) {
        const S_PoolLevelConfig pool = {FindByKeyAsInt(str_n("pool_%d_min_level", number)),
                                        FindByKeyAsInt(str_n("pool_%d_max_level", number))};
        if (pool.minLevel < 1 || pool.maxLevel < 1)
            break;
        m_friendPush.pools.push_back(pool);
    }
    // Has to come after the loop, as it goes through the finished list of pools.
    m_friendPush.BuildPlayerBelongToPool();
}

// Writes each pool's id to all levels of its range, so that a level finds its pool by index. Where
// ranges overlap, the later pool wins: with 1 to 20 and 15 to 30, level 18 belongs to the second.
// A level outside all ranges keeps the value it had.
void S_FriendPushConfig::BuildPlayerBelongToPool() {
    for (std::size_t i = 0; i < pools.size(); ++i)
        for (int level = pools[i].minLevel; level <= pools[i].maxLevel; ++level) {
            // Checked before the level is used as an index. The return leaves both loops, so the
            // levels up to 120 are kept, but the pools after this one are not entered.
            if (!engine::report(level <= kHighestTableLevel, "a friend pool ends at level 120"))
                return;
            belongsToPool[level] = PoolIndexToId(static_cast<int>(i));
        }
}

void GlobalConfig::InitBattlePowerConfig() {
    // Puts the quality into both key patterns: quality 3 reads "skill_battle_q3_base_value" and
    // "skill_battle_q3_level_value". The quality is also the index in the arrays, which are filled
    // from 1 to 6.
    const auto weights = [this](const char* baseKey, const char* levelKey, int quality) {
        return S_BaseAndLevel{real(str_n(baseKey, quality)), real(str_n(levelKey, quality))};
    };
    for (int quality = 1; quality <= 6; ++quality) {
        m_battlePower.skill[quality] =
            weights("skill_battle_q%d_base_value", "skill_battle_q%d_level_value", quality);
        m_battlePower.item[quality] =
            weights("item_battle_q%d_base_value", "item_battle_q%d_level_value", quality);
    }
    m_battlePower.strength = real("card_battle_strength_value");
    m_battlePower.agile = real("card_battle_agile_value");
    m_battlePower.wisdom = real("card_battle_wisdom_value");
}

void GlobalConfig::InitLotteryConfig() {
    m_lottery.friendLevel = FindByKeyAsInt("Friend_lottery_level");
    m_lottery.friendTenLevel = FindByKeyAsInt("Friend_ten_lottery_level");
    m_lottery.rmbLevel = FindByKeyAsInt("Rmb_lottery_level");
    m_lottery.rmbTenLevel = FindByKeyAsInt("Rmb_ten_lottery_level");
    m_lottery.equipLevel = FindByKeyAsInt("equip_lottery_level");
    m_lottery.equipTenLevel = FindByKeyAsInt("equip_ten_lottery_level");
    m_lottery.equipPurpleLevel = FindByKeyAsInt("equip_purple_lottery_level");
    m_lottery.defaultPoolId = FindByKeyAsInt("lottery_default_pool_id");
    m_lottery.needToken = FindByKeyAsInt("lottery_need_token");
    m_lottery.trainLifeItem = FindByKeyAsInt("train_life_item");
    m_lottery.trainAttackItem = FindByKeyAsInt("train_attack_item");
    m_lottery.trainMagicAttackItem = FindByKeyAsInt("train_magic_attack_item");
    m_lottery.minTrainLevel = FindByKeyAsInt("min_train_level");
    m_lottery.receiveGiftTimes = FindByKeyAsInt("receive_gift_times");
    m_lottery.giveGiftTimes = FindByKeyAsInt("give_gift_times");
    m_lottery.pvpLifeScale = real("pvp_life_scale");
    m_lottery.pvpHurtScale = real("pvp_hurt_scale");
    m_lottery.pvpTeamOpenLevel = integer("pvp_team_open_level");
    // 0 stands for no card, so a list that holds just 0 shuts nothing out.
    for (const int card : integers("not_lottery_card"))
        if (card != 0)
            m_lottery.notLotteryCard.insert(card);
    std::vector<std::string> entries;
    SplitString(entries, FindByKey("lottery_change_needs"), ';');
    // An entry counts only if it holds exactly two numbers. Others are left out without a message,
    // and the entries after them move up: if the second of three is malformed, index 1 gets the
    // third.
    for (const std::string& entry : entries) {
        const std::vector<int> pair = another_parse_ints(entry);
        if (pair.size() == 2)
            m_lottery.changeNeeds.push_back({pair[0], pair[1]});
    }
}

// The last need holds for all further changes: with three entries, index 5 gives the third one.
// With no entries the result is a default need.
S_MyPoolChangeNeed S_LotteryLevel::get_change_lottery_need(unsigned index) const {
    // Must come before the return below, as back() may not be called on an empty list.
    if (!engine::report(!changeNeeds.empty(), "there are lottery change needs"))
        return {};
    return index < changeNeeds.size() ? changeNeeds[index] : changeNeeds.back();
}

// The place in the list, counted from 0, is the index that getDeadModeResetExpend takes.
void GlobalConfig::LoadDeadModeResetExpensive() {
    m_deadModeResetExpend = integers("reset_battle_shilianzhita");
}

void GlobalConfig::InitOfflineReward() {
    m_offlineReward = {integer("max_offline_power_buy_times"), integer("give_times_per_day"),
                       integer("per_buy_token")};
}
