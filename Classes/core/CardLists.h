// Sorted lists of the cards, equipment and tasks that screens show, and tests for kinds of cards.
#pragma once

#include <cstdint>
#include <vector>

struct TaskData;

using IdList = std::vector<std::uint32_t>;

// --- cards (false or 0 for an id that the player doesn't own)
int heroOf(std::uint32_t cardId);  // the same number for all evolutions of a hero
bool isMonsterCard(std::uint32_t cardId);
bool isHighestQualityCard(std::uint32_t cardId);
bool isWhiteCard(std::uint32_t cardId);
bool isGreenCard(std::uint32_t cardId);
bool isBlueCard(std::uint32_t cardId);
bool isPurpleCard(std::uint32_t cardId);
bool isOrangeCard(std::uint32_t cardId);
bool isMaxLevelCard(std::uint32_t cardId);
bool isExperienceCard(std::uint32_t cardId);
bool cannotTrain(std::uint32_t cardId);  // `isTrainCard` returns the same, despite its name
inline bool isTrainCard(std::uint32_t cardId) {
    return cannotTrain(cardId);
}
bool isChickenCard(std::uint32_t cardId);  // a hen: only good for selling

// Team members first, then the other cards by quality, level and config id. Monsters count as the weakest.
IdList GetHeroSortedAllID(bool descending, bool withMonsters);
IdList GetSellableAllID();
IdList GetTransformAllID();
IdList GetUpgradeableAllID();
IdList GetTrainableAllID();
// Material for strengthening. Experience cards: first with mode 1, last with mode 2, else left out.
IdList GetSwallowableAllID(int mode);
IdList GetAutoSwallowableAllID();
// Heroes that can evolve now come first.
IdList GetHeroSortedAllIDForEvolution(bool descending);
IdList getCardsForWorldBoss(bool withoutPveTeam);

// --- equipment
bool isEquipmentArmed(std::uint32_t equipId);
bool isEquipmentArmedNowTeam(std::uint32_t equipId);
bool isEquipmentPaper(std::uint32_t equipId);
bool isExperienceEquipment(std::uint32_t equipId);

void SortSpecifiedEquipmentId(IdList& ids, bool descending, bool byConfigId);
IdList GetEquipmentAllSortedId(bool descending, bool keepPapers, bool currentTeamOnly);
IdList GetSellableEquipmentAllId(bool keepPapers);
IdList GetAutoFillEquipmentUpAllId();
IdList GetSpecifiedEquipmentAllId(int configId, bool withoutWorn);

// --- tasks: finished ones first, then by priority; removes rewarded tasks and those without a priority
void sortTaskList(std::vector<TaskData>& tasks);

// Part of the fixed interface, though the game doesn't call them: `isPurpleCard`, `isOrangeCard`,
// `isMaxLevelCard`, `isTrainCard`.
