// Kinds of equipment, their levels and qualities, and what is paid for them ("equip.xml", "equipGlobal.xml",
// "equipLevel.xml", "equipQuality.xml").
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/TableSet.h"

// An attribute's value at level 1, and its gain with each further level.
struct S_Growing {
    double base = 0, growth = 0;
    float at(int level) const { return static_cast<float>(base + (level - 1) * growth); }
};

struct S_EquipConfig {
    int id = 0;
    int quality = 0;
    std::string name;
    int sellGold = 0;  // for each level
    std::string icon;
    int extraExp = 0;  // experience that a fed piece gives for each of its levels; 0: by its quality
    S_Growing strength, agile, wisdom, attack, advance, attackSpeed, life, defend, magicAttack, magicDefend,
        hpRecover;
    std::string description, upgradeFor, source;
    int type = 0;      // 2: a blueprint
    int mutexNum = 0;  // a hero wears only one piece with the same number; 0: no limit
    std::string skillText;
    std::vector<int> skills;  // 0: no skill in that place
};

struct S_EquipQuality {
    int quality = 0;
    int maxLevel = 0;
    int evolveExpBase = 0;   // experience that a fed piece gives, for each of its levels
    int evolveCostBase = 0;  // gold for feeding one piece, for each level of the piece that gets it
    int composeCost = 0;
};

class EquipConfig : public Table<EquipConfig> {
public:
    static constexpr int kPaper = 2;

    bool LoadEquipConfig(const std::string& path);
    bool LoadEquipGlobal(const std::string& path);
    bool LoadEquipLevelConfig(const std::string& path);
    bool LoadEquipQualityCfg(const std::string& path);

    // --- by kind
    const S_EquipConfig* FindEquipConfig(int id) const;  // null when absent
    const std::map<int, S_EquipConfig>& GetAllEquipConfig() const { return m_rows; }
    bool IsCfgIdExist(int id) const { return FindEquipConfig(id) != nullptr; }
    int GetQuality(int id) const;  // -1 when absent
    int GetEquipSellGold(int id, int level) const;
    std::string GetName(int id) const;
    std::string GetIconPath(int id) const;
    std::string GetDescript(int id) const;
    std::string GetSource(int id) const;
    std::string GetUpgradeFor(int id) const;
    std::string GetSkills(int id) const;
    int GetEquipType(int id) const;  // 3 when absent
    int GetEquipMutexNum(int id) const;
    int GetEvolveExtraExp(int id) const;
    // Attributes at a level; -1 when the kind is absent.
    float GetStrength(int id, int level) const { return attribute(id, level, &S_EquipConfig::strength); }
    float GetAgile(int id, int level) const { return attribute(id, level, &S_EquipConfig::agile); }
    float GetWisdom(int id, int level) const { return attribute(id, level, &S_EquipConfig::wisdom); }
    float GetAttack(int id, int level) const { return attribute(id, level, &S_EquipConfig::attack); }
    float GetAdvance(int id, int level) const { return attribute(id, level, &S_EquipConfig::advance); }
    float GetAttackSpeed(int id, int level) const {
        return attribute(id, level, &S_EquipConfig::attackSpeed);
    }
    float GetLife(int id, int level) const { return attribute(id, level, &S_EquipConfig::life); }
    float GetDefense(int id, int level) const { return attribute(id, level, &S_EquipConfig::defend); }
    float GetMagicAttack(int id, int level) const {
        return attribute(id, level, &S_EquipConfig::magicAttack);
    }
    float GetMagicDefense(int id, int level) const {
        return attribute(id, level, &S_EquipConfig::magicDefend);
    }
    float GetHPRecover(int id, int level) const { return attribute(id, level, &S_EquipConfig::hpRecover); }

    // --- levels and experience
    int GetLevel(int exp, int id) const;
    int GetLevel(const EquipData& equip) const {
        return GetLevel(static_cast<int>(equip.exp), static_cast<int>(equip.configId));
    }
    bool IsLevelMax(int id, int exp) const { return GetLevel(exp, id) >= GetLevelMax(id); }
    int GetLevelNeedExp(int level) const;  // the experience at which the level begins; -1 beyond the table
    int GetLevelMax(int id) const { return GetLevelMaxByQuality(GetQuality(id)); }
    int GetLevelMaxNeedExp(int id) const { return GetLevelNeedExp(GetLevelMax(id)); }

    // --- by quality or by kind; 0 if the tables don't have it
    int GetLevelMaxByQuality(int quality) const { return ofQuality(quality).maxLevel; }
    int GetEvolveExpBaseByQuality(int quality) const { return ofQuality(quality).evolveExpBase; }
    int GetEvolveCostBaseByQuality(int quality) const { return ofQuality(quality).evolveCostBase; }
    int GetComposeCostByQuality(int quality) const { return ofQuality(quality).composeCost; }
    int GetEvolveExpBase(int id) const;
    int GetEvolveCostBase(int id) const { return GetEvolveCostBaseByQuality(GetQuality(id)); }
    int GetComposeCost(int id) const { return GetComposeCostByQuality(GetQuality(id)); }

    // --- settings
    int GetEvolvePlayerLevelFactor() const { return m_evolvePlayerLevel; }
    int GetEquipBagSize() const { return m_bagSize; }
    int GetEquipBagBuyCount() const { return m_bagBuyCount; }
    int GetEquipBagBuyMaxTime() const { return m_bagBuyMaxTime; }
    int GetBuyEquipBagNeedToken(int times) const;
    double GetEquipExpRate() const { return m_expRatio; }

private:
    float attribute(int id, int level, S_Growing S_EquipConfig::*which) const;
    const S_EquipQuality& ofQuality(int quality) const;

    std::map<int, S_EquipConfig> m_rows;
    std::map<int, int> m_thresholds;  // level: the total experience at which the next level begins
    std::map<int, S_EquipQuality> m_qualities;
    int m_evolvePlayerLevel = 0, m_bagSize = 0, m_bagBuyCount = 0, m_bagBuyMaxTime = 0;
    std::vector<int> m_bagTokens;
    double m_expRatio = 0;
};

// Part of the fixed interface, though the game doesn't call them: `GetSkills`, `IsLevelMax`.
