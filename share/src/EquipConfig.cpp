// Kinds of equipment.
#include "share/include/EquipConfig.h"

#include <algorithm>
#include <cstdlib>

#include "share/include/Numbers.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Holds the equipment kinds, level thresholds, quality rules and bag settings, each read from a
// table by its own loader. A loader fills a local copy and moves it in once the load has
// succeeded, so a failure keeps the earlier data. Getters that take an id go through
// FindEquipConfig and turn an unknown id into a fixed fallback, which differs from getter to
// getter. GetLevel joins two sources: the thresholds turn experience into a level, and GetLevelMax
// caps it for the piece of equipment.
S_EquipConfig readEquip(const XmlRow& row) {
    // Reads a pair of attributes: "life" takes the base value from life and the growth from
    // life_growth.
    const auto growing = [&row](const char* base) {
        return S_Growing{row.real(base), row.real((std::string(base) + "_growth").c_str())};
    };
    S_EquipConfig equip;
    equip.id = row.integer("ID");
    equip.quality = row.integer("quality");
    equip.extraExp = row.integer("extra_exp");
    equip.name = row.text("name");
    equip.sellGold = row.integer("sell_gold");
    equip.icon = row.text("icon");
    equip.strength = growing("strength");
    equip.agile = growing("agile");
    equip.wisdom = growing("wisdom");
    equip.attack = growing("attack");
    equip.advance = growing("advance");
    equip.attackSpeed = growing("attackspeed");
    equip.life = growing("life");
    equip.defend = growing("defend");
    equip.magicAttack = growing("magic_attack");
    equip.magicDefend = growing("magic_defend");
    equip.hpRecover = growing("hp_recover");
    equip.description = row.text("desc");
    equip.source = row.text("source");
    equip.upgradeFor = row.text("upgradeFor");
    equip.skillText = row.text("skill_id");
    // The numbers come from the same text that GetSkills hands out, so both forms stay in step.
    equip.skills = another_parse_ints(equip.skillText);
    equip.type = row.integer("type");
    equip.mutexNum = row.integer("mutex_num");
    return equip;
}

}  // namespace

bool EquipConfig::LoadEquipConfig(const std::string& path) {
    std::map<int, S_EquipConfig> rows;
    const bool loaded = loadRows(path, [&rows](const XmlRow& row) {
        S_EquipConfig equip = readEquip(row);
        // A repeated id keeps its last row.
        rows[equip.id] = std::move(equip);
    });
    if (loaded)
        m_rows = std::move(rows);
    return loaded;
}

// Maps each level to the experience at which that level is left; GetLevel and GetLevelNeedExp both
// depend on this meaning.
bool EquipConfig::LoadEquipLevelConfig(const std::string& path) {
    std::map<int, int> thresholds;
    const bool loaded = loadRows(
        path, [&](const XmlRow& row) { thresholds[row.integer("lv")] = row.integer("base_up_exp"); });
    if (loaded)
        m_thresholds = std::move(thresholds);
    return loaded;
}

bool EquipConfig::LoadEquipQualityCfg(const std::string& path) {
    std::map<int, S_EquipQuality> qualities;
    const bool loaded = loadRows(path, [&qualities](const XmlRow& row) {
        const int quality = row.integer("Quality");
        qualities[quality] = {quality, row.integer("Maxlevel"), row.integer("EvolveExpBase"),
                              row.integer("EvolveCostBase"), row.integer("composecost")};
    });
    if (loaded)
        m_qualities = std::move(qualities);
    return loaded;
}

// Works on a full copy of the object, because the assignment at the end also replaces the rows,
// thresholds and qualities, which this file doesn't contain.
bool EquipConfig::LoadEquipGlobal(const std::string& path) {
    // A setting that the file lacks keeps its value, except the prices of bag places.
    EquipConfig fresh = *this;
    fresh.m_bagTokens.clear();
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        const std::string key = row.text("key", "");
        // A row without a value leaves its setting as it is; a key that the chain below doesn't
        // know is ignored too.
        if (!row.has("value"))
            return;
        if (key == "EvolvePlayerLevel")
            fresh.m_evolvePlayerLevel = row.integer("value");
        else if (key == "EquipBagSize")
            fresh.m_bagSize = row.integer("value");
        else if (key == "EquipBagBuyCount")
            fresh.m_bagBuyCount = row.integer("value");
        else if (key == "EquipBagBuyMaxTime")
            fresh.m_bagBuyMaxTime = row.integer("value");
        else if (key == "EquipBagBuyNeedToken")
            fresh.m_bagTokens = row.integers("value");
        else if (key == "EquipExpRatio")
            fresh.m_expRatio = row.real("value");
    });
    if (loaded)
        *this = std::move(fresh);
    return loaded;
}

// The pointer refers into m_rows, so it is valid until LoadEquipConfig next succeeds.
const S_EquipConfig* EquipConfig::FindEquipConfig(int id) const {
    const auto row = m_rows.find(id);
    return row == m_rows.end() ? nullptr : &row->second;
}

int EquipConfig::GetQuality(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->quality : -1;
}

int EquipConfig::GetEquipSellGold(int id, int level) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    // The product is formed in long long, so that a high price times a high level doesn't overflow
    // before toInt takes it.
    return row ? toInt(static_cast<long long>(row->sellGold) * level) : -1;
}

std::string EquipConfig::GetName(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->name : "";
}

std::string EquipConfig::GetIconPath(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->icon : "";
}

std::string EquipConfig::GetDescript(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->description : "";
}

std::string EquipConfig::GetSource(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->source : "";
}

std::string EquipConfig::GetUpgradeFor(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->upgradeFor : "";
}

std::string EquipConfig::GetSkills(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    // An unknown id still gives text in list form, four pairs of zeros, rather than an empty
    // string.
    return row ? row->skillText : "0,0;0,0;0,0;0,0";
}

int EquipConfig::GetEquipType(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->type : 3;
}

int EquipConfig::GetEquipMutexNum(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->mutexNum : 0;
}

int EquipConfig::GetEvolveExtraExp(int id) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? row->extraExp : 0;
}

// The member pointer picks the attribute to evaluate, so one function can serve the whole group of
// growing values. An unknown id gives -1.
float EquipConfig::attribute(int id, int level, S_Growing S_EquipConfig::*which) const {
    const S_EquipConfig* row = FindEquipConfig(id);
    return row ? (row->*which).at(level) : -1;
}

// The map is walked in ascending level order until a threshold lies above the experience. With
// thresholds 100, 300 and 600 for levels 1 to 3, 150 passes level 1 and stops at level 2, and 1000
// ends at level 3. Reaching a threshold exactly already counts as the next level, and an empty
// table gives level 1 before the cap.
int EquipConfig::GetLevel(int exp, int id) const {
    int level = 1;
    for (const auto& [passed, threshold] : m_thresholds) {
        level = passed;
        if (exp < threshold)
            break;
    }
    return std::min(level, GetLevelMax(id));
}

// The experience at which a level begins is the threshold of the level before it: with 100 stored
// for level 1, level 2 needs 100. Level 1 needs 0, and a level whose predecessor has no row gives
// -1.
int EquipConfig::GetLevelNeedExp(int level) const {
    if (level == 1)
        return 0;
    const auto threshold = m_thresholds.find(level - 1);
    return threshold == m_thresholds.end() ? -1 : threshold->second;
}

const S_EquipQuality& EquipConfig::ofQuality(int quality) const {
    // A static default lets the function return a reference even for a quality that has no row.
    static const S_EquipQuality none;
    const auto row = m_qualities.find(quality);
    return row == m_qualities.end() ? none : row->second;
}

// An extra experience above 0 on the equipment itself takes precedence over the base value of its
// quality.
int EquipConfig::GetEvolveExpBase(int id) const {
    const int extra = GetEvolveExtraExp(id);
    return extra > 0 ? extra : GetEvolveExpBaseByQuality(GetQuality(id));
}

// Prices are indexed from 0, and purchases beyond the list cost as much as the last entry: with
// 10, 20 and 50, times 0 costs 10 and times 5 costs 50. An empty list makes the price 0.
int EquipConfig::GetBuyEquipBagNeedToken(int times) const {
    if (m_bagTokens.empty())
        return 0;
    return m_bagTokens[std::min(static_cast<std::size_t>(times), m_bagTokens.size() - 1)];
}
