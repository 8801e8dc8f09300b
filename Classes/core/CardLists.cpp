// The lists of cards, equipment and tasks that screens show.
//
// The sort keys of cards and equipment are computed once for each entry, not at every comparison: lists of
// 2,000 cards are sorted while a screen opens.
#include "Classes/core/CardLists.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <tuple>

#include "Classes/core/PlayerState.h"
#include "Classes/core/TeamManager.h"
#include "Classes/net/records/TaskMessages.h"
#include "engine/base/log.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "share/include/EquipConfig.h"
#include "share/include/EvolveFormula.h"
#include "share/include/GlobalConfig.h"
#include "share/include/TaskConfig.h"
#include "share/include/VaskUtility.h"

namespace {

// Builds lists of ids by filtering and sorting what the player owns. `GetHeroSortedAllID` makes
// the basic card list, with team members in front; the other card lists start from it, directly or
// through another list, and then remove groups of ids or move them to an end. Equipment lists work
// the same way with worn pieces in front, while tasks are filtered and sorted in place. Removing a
// group keeps the order of the rest, so sorting can come first.
constexpr std::array<std::uint32_t, 5> kExperienceCards = {213098, 223099, 213104, 213105, 213107};
constexpr std::array<std::uint32_t, 5> kChickenCards = {211100, 221101, 211102, 211103, 221106};
constexpr std::array<std::uint32_t, 2> kExperienceEquipment = {201, 202};

bool isOneOf(const auto& ids, std::uint32_t id) {
    return std::ranges::find(ids, id) != ids.end();
}

const CardData* cardOf(std::uint32_t id) {
    return my_card_data_manager.GetByID(id);
}

bool hasQuality(std::uint32_t cardId, std::uint32_t quality) {
    const CardData* card = cardOf(cardId);
    return card && card->quality == quality;
}

void remove(IdList& ids, const auto& unwanted) {
    std::erase_if(ids, unwanted);
}

// Moves the ids for which `wanted` is true out of the list, and keeps their order.
IdList takeOut(IdList& ids, const auto& wanted) {
    IdList taken;
    std::ranges::copy_if(ids, std::back_inserter(taken), wanted);
    // `wanted` runs a second time on the ids here, so it must give the same answer both times;
    // otherwise an id could be lost or end up in both lists.
    std::erase_if(ids, wanted);
    return taken;
}

void prepend(IdList& ids, const IdList& front) {
    ids.insert(ids.begin(), front.begin(), front.end());
}

void append(IdList& ids, const IdList& back) {
    ids.insert(ids.end(), back.begin(), back.end());
}

// Calls `keyOf` once for each id, sorts by ascending key, and writes the ids back in place. A
// caller gets a descending order by negating numbers in the key. Ids with equal keys keep their
// earlier order.
template <class KeyOf>
void sortByKey(IdList& ids, KeyOf keyOf) {
    using Key = std::invoke_result_t<KeyOf, std::uint32_t>;
    std::vector<std::pair<Key, std::uint32_t>> keyed;
    keyed.reserve(ids.size());
    for (const std::uint32_t id : ids)
        keyed.emplace_back(keyOf(id), id);
    std::ranges::stable_sort(keyed, {}, [](const auto& entry) { return entry.first; });
    std::ranges::transform(keyed, ids.begin(), [](const auto& entry) { return entry.second; });
}

// Puts cards that the player doesn't own first. Sorts the others by quality, level, and (always ascending)
// config id.
void sortCards(IdList& ids, bool descending) {
    // The factor must be signed and wide, as an unsigned quality times an `int` of -1 would wrap
    // around. In descending order quality 5 becomes -5 and sorts before -3.
    const long long sign = descending ? -1 : 1;
    sortByKey(ids, [sign](std::uint32_t id) {
        const CardData* card = cardOf(id);
        return card ? std::tuple(1, sign * card->quality, sign * card->level, card->configId)
                    : std::tuple(0, 0ll, 0ll, 0u);
    });
}

bool isTeamMember(const std::vector<int>& members, std::uint32_t cardId) {
    return std::ranges::find(members, static_cast<int>(cardId)) != members.end();
}

void removeTeamMembers(IdList& ids) {
    const std::vector<int> members = g_team_manager.getAllTeamMember();
    remove(ids, [&members](std::uint32_t id) { return isTeamMember(members, id); });
}

}  // namespace

// --- cards

int heroOf(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    return card ? heroOfKind(static_cast<int>(card->configId)) : 0;
}

// The first decimal digit of the config id decides: 213098 starts with 2 and is a monster. All ids
// in `kExperienceCards` and `kChickenCards` start with 2, so those cards are monsters too. A digit
// other than 1, 2, 4, 5 or 9 fails the reported check and counts as no monster.
bool isMonsterCard(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    if (!card)
        return false;
    const char family = std::to_string(card->configId)[0];
    const bool monster = family == '2' || family == '9';
    engine::report(monster || family == '1' || family == '4' || family == '5',
                   "Unknow card type in isMosterCard");
    return monster;
}

bool isHighestQualityCard(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    return card && card->quality == 6 && card->star == 3;
}
bool isWhiteCard(std::uint32_t cardId) {
    return hasQuality(cardId, 1);
}
bool isGreenCard(std::uint32_t cardId) {
    return hasQuality(cardId, 2);
}
bool isBlueCard(std::uint32_t cardId) {
    return hasQuality(cardId, 3);
}
bool isPurpleCard(std::uint32_t cardId) {
    return hasQuality(cardId, 4);
}
bool isOrangeCard(std::uint32_t cardId) {
    return hasQuality(cardId, 5);
}

bool isMaxLevelCard(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    return card && static_cast<int>(card->level) ==
                       compute_card_max_level(static_cast<int>(card->quality), static_cast<int>(card->star));
}

bool isExperienceCard(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    return card && isOneOf(kExperienceCards, card->configId);
}

// Two of the experience cards are barred by config id at any level; other cards are barred only
// below `min_train_level`. False for an id without a card.
bool cannotTrain(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    return card &&
           (card->configId == 213098 || card->configId == 223099 ||
            static_cast<int>(card->level) < GlobalConfig::GetInstance()->FindByKeyAsInt("min_train_level"));
}

bool isChickenCard(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    return card && isOneOf(kChickenCards, card->configId);
}

// Team members come first, in the order of the teams, and aren't sorted. Behind them, monsters
// form a block of their own: after the heroes if descending, before them if ascending. Without
// `withMonsters`, a monster still appears if it is in a team.
IdList GetHeroSortedAllID(bool descending, bool withMonsters) {
    IdList heroes = my_card_data_manager.GetAllID();
    IdList monsters = takeOut(heroes, isMonsterCard);
    sortCards(heroes, descending);
    if (withMonsters) {
        sortCards(monsters, descending);
        descending ? append(heroes, monsters) : prepend(heroes, monsters);
    }
    // Members must leave the sorted part before they are put in front, or they would be listed
    // twice.
    removeTeamMembers(heroes);
    const std::vector<int> teams = g_team_manager.getAllTeamMember();
    IdList members(teams.begin(), teams.end());
    remove(members, [](std::uint32_t id) { return !cardOf(id); });
    prepend(heroes, members);
    return heroes;
}

// The result is chickens, other monsters, heroes, and experience cards last, each group in
// ascending order. Team members are left out.
IdList GetSellableAllID() {
    IdList ids = GetHeroSortedAllID(false, true);
    removeTeamMembers(ids);
    // Quality protects only heroes: a purple hero is removed, a purple monster stays. `cardOf`
    // can't be null here, because the basic list holds only ids of owned cards.
    remove(ids, [](std::uint32_t id) { return cardOf(id)->quality >= ECQ_PURPLE && !isMonsterCard(id); });
    IdList chickens = takeOut(ids, isChickenCard), experience = takeOut(ids, isExperienceCard);
    sortCards(chickens, false);
    sortCards(experience, false);
    prepend(ids, chickens);
    append(ids, experience);
    return ids;
}

IdList GetTransformAllID() {
    IdList ids = GetHeroSortedAllID(true, false);
    remove(ids, [](std::uint32_t id) { return isWhiteCard(id) || isGreenCard(id) || isBlueCard(id); });
    return ids;
}

IdList GetUpgradeableAllID() {
    IdList ids = GetHeroSortedAllID(true, false);
    // Experience cards are monsters, which the basic list leaves out, so this affects only those
    // in a team.
    remove(ids, isExperienceCard);
    return ids;
}

IdList GetTrainableAllID() {
    IdList ids = GetHeroSortedAllID(true, false);
    remove(ids, cannotTrain);
    return ids;
}

IdList GetSwallowableAllID(int mode) {
    IdList ids = GetHeroSortedAllID(false, true);
    removeTeamMembers(ids);
    remove(ids, isChickenCard);
    IdList experience = takeOut(ids, isExperienceCard);
    sortCards(experience, false);
    // Mode 1 puts experience cards first and mode 2 puts them last; with any other mode they are
    // missing from the list.
    if (mode == 1)
        prepend(ids, experience);
    else if (mode == 2)
        append(ids, experience);
    return ids;
}

IdList GetAutoSwallowableAllID() {
    IdList ids = GetSwallowableAllID(2);
    // Experience cards need their own test because they also pass as monsters. What remains are
    // monsters outside the teams that are neither chickens nor experience cards.
    remove(ids, [](std::uint32_t id) { return !isMonsterCard(id) || isExperienceCard(id); });
    return ids;
}

// From the quality orange on, a hero with all stars has no further evolution.
static bool isFullyEvolved(std::uint32_t cardId) {
    const CardData* card = cardOf(cardId);
    const int quality =
        card ? CardConfig::GetInstance()->getCardQuality(static_cast<int>(card->configId)) : 0;
    return quality >= ECQ_ORANGE && static_cast<int>(card->star) >= compute_card_max_star(quality);
}

// Cards that can evolve now come first, and `descending` applies only to them. The others keep the
// basic list's order, best first behind the team members. A team member that is ready is sorted
// among the ready cards.
IdList GetHeroSortedAllIDForEvolution(bool descending) {
    IdList ids = GetHeroSortedAllID(true, false);
    remove(ids, [](std::uint32_t id) {
        return isMonsterCard(id) || isHighestQualityCard(id) || isExperienceCard(id) || isFullyEvolved(id);
    });
    // Both copies are made once, outside the test, because `takeOut` runs the test twice for each
    // id.
    const std::vector<CardData> cards = my_card_data_manager.GetAllItemCopy();
    const std::vector<ItemData> items = my_item_data_manager.GetAllItemCopy();
    IdList ready = takeOut(ids, [&](std::uint32_t id) {
        const CardData* card = cardOf(id);
        if (!card)
            return false;
        const int configId = static_cast<int>(card->configId);
        int cost = 0, reason = 0;
        return can_evolve(static_cast<int>(id), configId, CardConfig::GetInstance()->getCardQuality(configId),
                          static_cast<int>(card->star), static_cast<int>(card->level), g_my_player_info.gold,
                          cards, items, cost, reason);
    });
    sortCards(ready, descending);
    prepend(ids, ready);
    return ids;
}

IdList getCardsForWorldBoss(bool withoutPveTeam) {
    IdList ids = GetHeroSortedAllID(true, false);
    // Without a PvE team nothing is removed. Members of other teams stay in the list.
    if (const OneTeam* team = withoutPveTeam ? g_team_manager.getTeamByType(TEAM_PVE) : nullptr)
        remove(ids, [team](std::uint32_t id) {
            return std::ranges::find(team->members, id, &CardEquips::cardId) != team->members.end();
        });
    remove(ids, [](std::uint32_t id) {
        const CardData* card = cardOf(id);
        return card && (card->level == 0 || card->quality == 0);
    });
    return ids;
}

// --- equipment

bool isEquipmentArmed(std::uint32_t equipId) {
    int position = 0, slot = 0;
    // The position and slot found are discarded; it only matters whether one of the two teams
    // wears the piece.
    const auto wears = [&](e_TeamType type) {
        return TeamManager::findEquipPlaceAndPosByEquipId(g_team_manager.getTeamByType(type), position, slot,
                                                          static_cast<int>(equipId));
    };
    return wears(TEAM_PVE) || wears(TEAM_PVP);
}

bool isEquipmentArmedNowTeam(std::uint32_t equipId) {
    int position = 0, slot = 0;
    return TeamManager::findEquipPlaceAndPosByEquipId(g_team_manager.getNowTeam(), position, slot,
                                                      static_cast<int>(equipId));
}

bool isEquipmentPaper(std::uint32_t equipId) {
    const EquipData* equip = my_equip_data_manager.GetByID(equipId);
    return equip &&
           EquipConfig::GetInstance()->GetEquipType(static_cast<int>(equip->configId)) == EquipConfig::kPaper;
}

bool isExperienceEquipment(std::uint32_t equipId) {
    const EquipData* equip = my_equip_data_manager.GetByID(equipId);
    return equip && isOneOf(kExperienceEquipment, equip->configId);
}

// With `byConfigId` the ids are config ids, which have no level, so 0 takes its place in the key.
// Otherwise they are ids of owned pieces, and unknown ones come first. `descending` reverses
// quality and level, but equal pieces are still ordered by ascending config id.
void SortSpecifiedEquipmentId(IdList& ids, bool descending, bool byConfigId) {
    const int sign = descending ? -1 : 1;
    const EquipConfig& table = *EquipConfig::GetInstance();
    sortByKey(ids, [&](std::uint32_t id) {
        if (byConfigId)
            return std::tuple(1, sign * table.GetQuality(static_cast<int>(id)), 0, id);
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        if (!equip)
            return std::tuple(0, 0, 0, 0u);
        const int configId = static_cast<int>(equip->configId);
        return std::tuple(1, sign * table.GetQuality(configId), sign * table.GetLevel(*equip),
                          equip->configId);
    });
}

// Worn pieces come first, sorted separately. They are taken out before papers are removed, so a
// worn paper would stay even without `keepPapers`. With `currentTeamOnly`, pieces worn only by
// another team are sorted among the unworn ones.
IdList GetEquipmentAllSortedId(bool descending, bool keepPapers, bool currentTeamOnly) {
    IdList ids = my_equip_data_manager.GetAllID();
    IdList worn = takeOut(ids, currentTeamOnly ? isEquipmentArmedNowTeam : isEquipmentArmed);
    if (!keepPapers)
        remove(ids, isEquipmentPaper);
    SortSpecifiedEquipmentId(ids, descending, false);
    SortSpecifiedEquipmentId(worn, descending, false);
    prepend(ids, worn);
    return ids;
}

IdList GetSellableEquipmentAllId(bool keepPapers) {
    IdList ids = my_equip_data_manager.GetAllID();
    remove(ids, [keepPapers](std::uint32_t id) {
        return isEquipmentArmed(id) || (!keepPapers && isEquipmentPaper(id));
    });
    SortSpecifiedEquipmentId(ids, false, false);
    return ids;
}

// Offers unworn pieces up to quality 2, lowest quality first: a piece of quality 2 stays, one of
// quality 3 is dropped. Papers and experience equipment are never chosen automatically.
IdList GetAutoFillEquipmentUpAllId() {
    constexpr int kBestMaterial = 2;  // the best quality that is chosen automatically
    IdList ids = GetSellableEquipmentAllId(false);
    remove(ids, [](std::uint32_t id) {
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        return isExperienceEquipment(id) || (equip && EquipConfig::GetInstance()->GetQuality(
                                                          static_cast<int>(equip->configId)) > kBestMaterial);
    });
    return ids;
}

IdList GetSpecifiedEquipmentAllId(int configId, bool withoutWorn) {
    // Papers must be kept here, because `configId` may be that of a paper.
    IdList ids = GetEquipmentAllSortedId(false, true, false);
    remove(ids, [=](std::uint32_t id) {
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        return !equip || equip->configId != static_cast<std::uint32_t>(configId) ||
               (withoutWorn && isEquipmentArmed(id));
    });
    return ids;
}

// --- tasks

void sortTaskList(std::vector<TaskData>& tasks) {
    const auto priority = [](const TaskData& task) {
        const S_TaskConfig* config = CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
        return config ? config->Task_Priority : 0;
    };
    // A task without a config has priority 0, so it is dropped here along with tasks whose state
    // is above 1.
    std::erase_if(tasks, [&](const TaskData& task) { return task.state > 1 || priority(task) == 0; });
    // State outranks priority: a task in state 1 with priority 2 comes before one in state 0 with
    // priority 9.
    std::ranges::stable_sort(tasks, [&](const TaskData& a, const TaskData& b) {
        return a.state != b.state ? a.state > b.state : priority(a) > priority(b);
    });
}
