// What raising a skill needs: the owner's level, gold and materials.
#include <algorithm>

#include "share/include/SkillConfig.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Keeps what raising a skill needs in three tables: required levels for cards, the same for
// equipment, and rows of gold and materials for ranges of skill levels. Loading merges into what
// is held: a new row replaces the one with the same key, the others stay, and a failed load
// changes nothing. The look-ups give null when no row fits, and isSkillOpen builds on the card
// table.
constexpr int kMostMaterials = 5;

// Keeps the material text as written and also splits it into items here, so that look-ups need no
// parsing.
S_SkillLevelUpMaterial readMaterial(const XmlRow& row) {
    S_SkillLevelUpMaterial material;
    material.skillno = row.integer("skillno");
    material.clientshow = row.integer("clientshow");
    material.skilllevelMax = row.integer("skilllevelMax");
    material.skilllevelMin = row.integer("skilllevelMin");
    material.gold = row.integer("gold");
    material.material = row.text("material");
    material.type = row.integer("type");
    for (const auto& [itemId, count] : parse_int_pairs(material.material, kMostMaterials)) {
        ItemData& item = material.materials.emplace_back();
        item.itemId = itemId;
        item.count = count;
    }
    return material;
}

// Both ends of the range belong to the key, so rows whose ranges merely overlap are different rows
// and both stay.
bool sameKey(const S_SkillLevelUpMaterial& left, const S_SkillLevelUpMaterial& right) {
    return left.skillno == right.skillno && left.type == right.type &&
           left.skilllevelMin == right.skilllevelMin && left.skilllevelMax == right.skilllevelMax;
}

const S_SkillLevelUpConfig* find(const std::map<int, S_SkillLevelUpConfig>& levels, int skillLevel) {
    const auto found = levels.find(skillLevel);
    return found == levels.end() ? nullptr : &found->second;
}

}  // namespace

// An unknown quality gives 0, which would look like a requirement that level 0 meets, so
// isSkillOpen checks the quality itself.
int S_SkillLevelUpConfig::ofQuality(int quality) const {
    switch (quality) {
        case 1:
            return white;
        case 2:
            return green;
        case 3:
            return blue;
        case 4:
            return purple;
    }
    return 0;
}

// Serves the card and the equipment table alike, changing the one passed in only after a
// successful load.
bool SkillConfig::loadLevels(const std::string& path, LevelRows& levels) {
    LevelRows fresh = levels;
    const bool loaded = loadRows(path, [&fresh](const XmlRow& row) {
        const int level = row.integer("skilllevel");
        fresh[level] = {level, row.integer("white"), row.integer("green"), row.integer("blue"),
                        row.integer("purple")};
    });
    if (loaded)
        levels = std::move(fresh);
    return loaded;
}

bool SkillConfig::LoadSkillLevelUpConfig(const std::string& path) {
    return loadLevels(path, m_cardLevels);
}

bool SkillConfig::LoadEquipSkillLevelupConfig(const std::string& path) {
    return loadLevels(path, m_equipLevels);
}

bool SkillConfig::LoadSkillMaterial(const std::string& path) {
    std::vector<S_SkillLevelUpMaterial> rows;
    if (!loadRows(path, [&rows](const XmlRow& row) { rows.push_back(readMaterial(row)); }))
        return false;
    // A look-up returns the first row that matches, so older rows go behind the newer ones.
    for (const S_SkillLevelUpMaterial& old : m_materials)
        if (std::ranges::none_of(rows, [&old](const auto& row) { return sameKey(row, old); }))
            rows.push_back(old);
    m_materials = std::move(rows);
    return true;
}

const S_SkillLevelUpConfig* SkillConfig::FindSkillUpConfig(int skillLevel) const {
    return find(m_cardLevels, skillLevel);
}

const S_SkillLevelUpConfig* SkillConfig::FindEquipSkillupConfig(int skillLevel) const {
    return find(m_equipLevels, skillLevel);
}

// The map is ordered by skill level, so its last key is the highest.
int SkillConfig::GetMaxDefinedEquipSkillLevel() const {
    return m_equipLevels.empty() ? 0 : m_equipLevels.rbegin()->first;
}

// Both ends of the range count. If rows for levels 1 to 5 and 5 to 9 both match at level 5, the
// one that stands first is returned.
const S_SkillLevelUpMaterial* SkillConfig::FindSkillUpMaterialConfig(int skillLevel, int skillno,
                                                                     int type) const {
    const auto found = std::ranges::find_if(m_materials, [=](const S_SkillLevelUpMaterial& row) {
        return row.skilllevelMin <= skillLevel && skillLevel <= row.skilllevelMax && row.skillno == skillno &&
               row.type == type;
    });
    return found == m_materials.end() ? nullptr : &*found;
}

// The pointer leads into m_materials, so it must not be kept across a call of LoadSkillMaterial,
// which replaces that list.
const std::vector<ItemData>* SkillConfig::FindMaterials(int skillLevel, int skillno, int type) const {
    const S_SkillLevelUpMaterial* row = FindSkillUpMaterialConfig(skillLevel, skillno, type);
    return row ? &row->materials : nullptr;
}

// If a row asks 10 for white and 20 for green, a card of level 15 opens the skill with quality 1
// but not with quality 2. A skill level without a row stays closed.
bool SkillConfig::isSkillOpen(int cardLevel, int skillLevel, int quality) const {
    const S_SkillLevelUpConfig* row = FindSkillUpConfig(skillLevel);
    return row && quality >= 1 && quality <= 4 && cardLevel >= row->ofQuality(quality);
}
