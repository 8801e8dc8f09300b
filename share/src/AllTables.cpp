// Which file fills which table.
#include "share/include/AllTables.h"

#include <algorithm>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "share/include/Activity.h"
#include "share/include/AncientRuinsConfig.h"
#include "share/include/AnimationConfig.h"
#include "share/include/AnnounceConfig.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/BattleEffectConfig.h"
#include "share/include/BetDataConfig.h"
#include "share/include/BootPagesConfig.h"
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

// Ties each table file to the member function that reads it, and loads one file or all of them.
// The list is a compile-time constant; its entries fetch the table's instance only when they are
// called. loadFrom tries the possible places of a file until one loads, and both loadTable and
// loadAllTables go through it. Several files may fill the same table through different loaders, as
// with cards, equipment, skills and effects. The evolve table is not in the list and is loaded
// separately after it.
constexpr bool kNeeded = true;

// The class is deduced from the type of the member pointer, whose value is not used. A loader that
// is merely inherited would have the base class in its type, so each table in the list has to
// declare its loader itself.
template <class T>
T* tableOf(bool (T::*)(const std::string&)) {
    return T::GetInstance();
}

// The loader is a template argument, so the lambdas below need no capture and the entry can be a
// compile-time constant. Each loader gets its own pair of functions.
template <auto loader>
constexpr TableFile tableFile(const char* name, bool isNeeded = false) {
    return {name, isNeeded, [](const std::string& path) { return (tableOf(loader)->*loader)(path); },
            [] {
                // The view covers the bytes of the live table object itself, not a copy, so it
                // shows later changes too. What the table's containers keep on the heap lies
                // outside these bytes.
                const auto* const table = tableOf(loader);
                return std::string_view(reinterpret_cast<const char*>(table), sizeof *table);
            }};
}

// clang-format off
constexpr TableFile kFiles[] = {
    tableFile<&BattleConfigClient::LoadBattleConfig>("battle.xml"),
    tableFile<&client_res_config::LoadConfig>("client_res_config.xml"),
    tableFile<&CardConfig::LoadCardConfig>("card.xml"),
    tableFile<&CardConfig::LoadCardDecompose>("CardDecompose.xml"),
    tableFile<&CardConfig::LoadCardCompose>("CardCompose.xml"),
    tableFile<&EquipConfig::LoadEquipConfig>("equip.xml"),
    tableFile<&EquipConfig::LoadEquipGlobal>("equipGlobal.xml"),
    tableFile<&EquipConfig::LoadEquipLevelConfig>("equipLevel.xml"),
    tableFile<&EquipConfig::LoadEquipQualityCfg>("equipQuality.xml"),
    tableFile<&CardUpgradeConfig::LoadConfig>("card_upgrade.xml"),
    tableFile<&GlobalConfig::LoadConfig>("global.xml"),
    tableFile<&NameConfig::LoadNameConfig>("random_name.xml"),
    tableFile<&PlayerLevelConfig::InitPlayerLevelConfig>("player_level.xml"),
    tableFile<&EffectConfig::LoadConfig>("effect.xml"),
    tableFile<&EffectConfig::LoadOptimConfig>("effect_optim.xml"),
    tableFile<&EffectConfig::LoadLowestConfig>("effect_low.xml"),
    tableFile<&SkillConfig::LoadSkillConfig>("skill.xml"),
    tableFile<&SkillConfig::LoadEquipSkillLevelupConfig>("EquipLevel2SkillLeve.xml"),
    tableFile<&SkillMaxLevelConfig::LoadSkillMaxLevelConfig>("SkillMaxLevel.xml"),
    tableFile<&SequencePackageConfig::LoadConfig>("sequence_package.xml", kNeeded),
    tableFile<&AnimationConfig::LoadConfig>("animation.xml"),
    tableFile<&SkillConfig::LoadSkillLevelUpConfig>("CardLevel2SkillLeve.xml", kNeeded),
    tableFile<&SkillConfig::LoadSkillMaterial>("SkillLevelMaterial.xml", kNeeded),
    tableFile<&CItemConfig::LoadItemConfig>("item.xml", kNeeded),
    tableFile<&InitialPlayerConfig::LoadInitialPlayerConfig>("initial_player.xml", kNeeded),
    tableFile<&BuffConfig::LoadBuffConfig>("buff.xml", kNeeded),
    tableFile<&BuffConfig::LoadLowBuffConfig>("buff_low.xml", kNeeded),
    tableFile<&SoundConfig::LoadConfig>("sound.xml", kNeeded),
    tableFile<&CTaskConfig::LoadTaskConfig>("TaskConfig.xml", kNeeded),
    tableFile<&PerformConfigManager::LoadConfig>("perform.xml", kNeeded),
    tableFile<&TrainConfig::LoadTrainConfig>("train.xml", kNeeded),
    tableFile<&LocaleConfig::LoadConfig>("chs.xml"),
    tableFile<&FresherConfig::LoadConfig>("tutorial.xml"),
    tableFile<&PlotDialogueConfig::LoadConfig>("text_story.xml"),
    tableFile<&CBetDataConfig::LoadBetDataConfig>("betData.xml"),
    tableFile<&VIPConfig::LoadVIPConfig>("vip.xml", kNeeded),
    tableFile<&ExchangeConfig::LoadExchangeConfig>("exchange.xml", kNeeded),
    tableFile<&CActivity::LoadActivity>("Activity.xml", kNeeded),
    tableFile<&AnnounceConfig::LoadAnnounceConfig>("announce.xml", kNeeded),
    tableFile<&EquipComposeConfig::LoadConfig>("compose.xml", kNeeded),
    tableFile<&CLeagureRewardConfig::LoadLeagureReward>("leagure_reward.xml", kNeeded),
    tableFile<&TujianPlusConfig::LoadTujianPlusConfig>("tujian_plus.xml", kNeeded),
    tableFile<&PvpConfig::LoadPvpConfigClient>("pvp.xml", kNeeded),
    tableFile<&CMaterialPrice::LoadMaterialPriceConfig>("material_price.xml", kNeeded),
    tableFile<&FriendGift::LoadFriendGift>("friend_gift.xml", kNeeded),
    tableFile<&SocialConfig::LoadSocialconfig>("social_config.xml", kNeeded),
    tableFile<&SkillTutorialConfig::LoadConfig>("skill_tutorial_config.xml", kNeeded),
    tableFile<&BattleEffectConfig::LoadConfig>("battle_scene_effect.xml", kNeeded),
    tableFile<&AncientRuinsConfig::LoadAncientRuinsConfig>("ancient_ruins.xml", kNeeded),
    tableFile<&Lotterry10RewardConfig::LoadLotterry10Reward>("lottery10_reward.xml", kNeeded),
    tableFile<&BootPagesConfig::LoadConfig>("boot_pages.xml", kNeeded),
};
// clang-format on

bool loadFrom(const TableFile& file) {
    // The preferred path gets the first try. The other places are only searched when its loader
    // returns false, whether the file was absent or could not be read.
    const std::string first = engine::fullPath(file.name);
    if (file.load(first))
        return true;
    // Stops at the first path that loads. The preferred path is skipped because it has already
    // failed: if A is preferred and the places are A, B and C, then B is tried next, and C only if
    // B fails too. Without a good path the result is false.
    return std::ranges::any_of(engine::allPaths(file.name),
                               [&](const std::string& path) { return path != first && file.load(path); });
}

}  // namespace

// The span refers to a constant array that lives as long as the program, so callers may keep it.
// Its order is the order of loading.
std::span<const TableFile> allTableFiles() {
    return kFiles;
}

// Loads a single table again. The result is false both for a name that is not in the list and for
// a file that could not be loaded. The evolve table is not refreshed here; only loadAllTables does
// that.
bool loadTable(std::string_view fileName) {
    // Comparing with a string_view compares the characters, not the addresses, and the name must
    // match exactly, including upper and lower case.
    const auto* const file = std::ranges::find(kFiles, fileName, &TableFile::name);
    return file != std::end(kFiles) && loadFrom(*file);
}

void loadAllTables(const std::function<void(std::size_t done, std::size_t all)>& progress) {
    // Comes before the loop because loadFrom looks up paths for every entry.
    engine::forgetFoundPaths();
    std::size_t done = 0;
    for (const TableFile& file : kFiles) {
        // loadFrom has to stand on the left of the &&, otherwise files that are not needed would
        // never be loaded. A failure doesn't end the loop: a needed file is logged, an optional
        // one is passed over without a message.
        if (!loadFrom(file) && file.isNeeded)
            engine::logError("Error with %s", file.name);
        // Failed files count as done too, so the last call reports as many files done as there are
        // in all. The callback may be empty.
        if (progress)
            progress(++done, std::size(kFiles));
    }
    // Runs after the loop, when every file in the list has had its attempt to load. It takes no
    // path, and its outcome has no effect on the caller.
    EvolveConfig::GetInstance()->LoadConfig();
}
