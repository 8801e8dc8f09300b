// Which file fills which table.
#include "share/include/AllTables.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "share/include/Activity.h"
#include "share/include/AncientRuinsConfig.h"
#include "share/include/AnimationConfig.h"
#include "share/include/AnnounceConfig.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/BattleEffectConfig.h"
#include "share/include/BetDataConfig.h"
#include "share/include/BuffConfig.h"
#include "share/include/CardConfig.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/EffectConfig.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/EvolveConfig.h"
#include "share/include/ExchangeConfig.h"
#include "share/include/FresherConfig.h"
#include "share/include/FriendGift.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LeagureRewardConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Lotterry10RewardConfig.h"
#include "share/include/MaterialPrice.h"
#include "share/include/NameConfig.h"
#include "share/include/PerformConfigManager.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/PlotDialogueConfig.h"
#include "share/include/PvpConfig.h"
#include "share/include/SequencePackageConfig.h"
#include "share/include/SkillConfig.h"
#include "share/include/SkillMaxLevelConfig.h"
#include "share/include/SkillTutorialConfig.h"
#include "share/include/SocialConfig.h"
#include "share/include/SoundConfig.h"
#include "share/include/TaskConfig.h"
#include "share/include/TrainConfig.h"
#include "share/include/TujianPlusConfig.h"
#include "share/include/VIPConfig.h"
#include "share/include/client_res_config.h"

namespace {

template <class T, bool (T::*load)(const std::string&)>
bool into(const std::string& path) {
    return (T::GetInstance()->*load)(path);
}

struct TableFile {
    const char* name;
    bool (*load)(const std::string& path);
    bool isNeeded = false;  // its absence is worth a line in the log
};

// clang-format off
constexpr TableFile kFiles[] = {
    {"battle.xml", into<BattleConfigClient, &BattleConfigClient::LoadBattleConfig>},
    {"client_res_config.xml", into<client_res_config, &client_res_config::LoadConfig>},
    {"card.xml", into<CardConfig, &CardConfig::LoadCardConfig>},
    {"CardDecompose.xml", into<CardConfig, &CardConfig::LoadCardDecompose>},
    {"CardCompose.xml", into<CardConfig, &CardConfig::LoadCardCompose>},
    {"equip.xml", into<EquipConfig, &EquipConfig::LoadEquipConfig>},
    {"equipGlobal.xml", into<EquipConfig, &EquipConfig::LoadEquipGlobal>},
    {"equipLevel.xml", into<EquipConfig, &EquipConfig::LoadEquipLevelConfig>},
    {"equipQuality.xml", into<EquipConfig, &EquipConfig::LoadEquipQualityCfg>},
    {"card_upgrade.xml", into<CardUpgradeConfig, &CardUpgradeConfig::LoadConfig>},
    {"global.xml", into<GlobalConfig, &GlobalConfig::LoadConfig>},
    {"random_name.xml", into<NameConfig, &NameConfig::LoadNameConfig>},
    {"player_level.xml", into<PlayerLevelConfig, &PlayerLevelConfig::InitPlayerLevelConfig>},
    {"effect.xml", into<EffectConfig, &EffectConfig::LoadConfig>},
    {"effect_optim.xml", into<EffectConfig, &EffectConfig::LoadOptimConfig>},
    {"effect_low.xml", into<EffectConfig, &EffectConfig::LoadLowestConfig>},
    {"skill.xml", into<SkillConfig, &SkillConfig::LoadSkillConfig>},
    {"EquipLevel2SkillLeve.xml", into<SkillConfig, &SkillConfig::LoadEquipSkillLevelupConfig>},
    {"SkillMaxLevel.xml", into<SkillMaxLevelConfig, &SkillMaxLevelConfig::LoadSkillMaxLevelConfig>},
    {"sequence_package.xml", into<SequencePackageConfig, &SequencePackageConfig::LoadConfig>, true},
    {"animation.xml", into<AnimationConfig, &AnimationConfig::LoadConfig>},
    {"CardLevel2SkillLeve.xml", into<SkillConfig, &SkillConfig::LoadSkillLevelUpConfig>, true},
    {"SkillLevelMaterial.xml", into<SkillConfig, &SkillConfig::LoadSkillMaterial>, true},
    {"item.xml", into<CItemConfig, &CItemConfig::LoadItemConfig>, true},
    {"initial_player.xml", into<InitialPlayerConfig, &InitialPlayerConfig::LoadInitialPlayerConfig>, true},
    {"buff.xml", into<BuffConfig, &BuffConfig::LoadBuffConfig>, true},
    {"buff_low.xml", into<BuffConfig, &BuffConfig::LoadLowBuffConfig>, true},
    {"sound.xml", into<SoundConfig, &SoundConfig::LoadConfig>, true},
    {"TaskConfig.xml", into<CTaskConfig, &CTaskConfig::LoadTaskConfig>, true},
    {"perform.xml", into<PerformConfigManager, &PerformConfigManager::LoadConfig>, true},
    {"train.xml", into<TrainConfig, &TrainConfig::LoadTrainConfig>, true},
    {"chs.xml", into<LocaleConfig, &LocaleConfig::LoadConfig>},
    {"tutorial.xml", into<FresherConfig, &FresherConfig::LoadConfig>},
    {"text_story.xml", into<PlotDialogueConfig, &PlotDialogueConfig::LoadConfig>},
    {"betData.xml", into<CBetDataConfig, &CBetDataConfig::LoadBetDataConfig>},
    {"vip.xml", into<VIPConfig, &VIPConfig::LoadVIPConfig>, true},
    {"exchange.xml", into<ExchangeConfig, &ExchangeConfig::LoadExchangeConfig>, true},
    {"Activity.xml", into<CActivity, &CActivity::LoadActivity>, true},
    {"announce.xml", into<AnnounceConfig, &AnnounceConfig::LoadAnnounceConfig>, true},
    {"compose.xml", into<EquipComposeConfig, &EquipComposeConfig::LoadConfig>, true},
    {"leagure_reward.xml", into<CLeagureRewardConfig, &CLeagureRewardConfig::LoadLeagureReward>, true},
    {"tujian_plus.xml", into<TujianPlusConfig, &TujianPlusConfig::LoadTujianPlusConfig>, true},
    {"pvp.xml", into<PvpConfig, &PvpConfig::LoadPvpConfigClient>, true},
    {"material_price.xml", into<CMaterialPrice, &CMaterialPrice::LoadMaterialPriceConfig>, true},
    {"friend_gift.xml", into<FriendGift, &FriendGift::LoadFriendGift>, true},
    {"social_config.xml", into<SocialConfig, &SocialConfig::LoadSocialconfig>, true},
    {"lottery10_reward.xml", into<Lotterry10RewardConfig, &Lotterry10RewardConfig::LoadLotterry10Reward>, true},
    {"skill_tutorial_config.xml", into<SkillTutorialConfig, &SkillTutorialConfig::LoadConfig>, true},
    {"battle_scene_effect.xml", into<BattleEffectConfig, &BattleEffectConfig::LoadConfig>, true},
    {"ancient_ruins.xml", into<AncientRuinsConfig, &AncientRuinsConfig::LoadAncientRuinsConfig>, true},
};
// clang-format on

}  // namespace

void loadAllTables() {
    engine::forgetFoundPaths();
    for (const TableFile& file : kFiles)
        if (!file.load(engine::fullPath(file.name)) && file.isNeeded)
            engine::logError("Error with %s", file.name);
    EvolveConfig::GetInstance()->LoadConfig();
}
