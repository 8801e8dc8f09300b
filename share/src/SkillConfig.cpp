// Reads and finds skills.
#include "share/include/SkillConfig.h"

#include <algorithm>
#include <array>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text_format.h"
#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Reads skills with their levels, buffs and card change, and keeps them by id. LoadSkillConfig
// lets readSkill build each skill from a row and its child elements, and stores them only once the
// whole file has been read. Later files add skills or replace those with the same id. Beside the
// map, m_ids lists each id once, so that RandOneSkill can choose by position.
enum SkillType { FIXED_AREA = 1, SHAPE = 2 };

constexpr int kMostCells = 9;
constexpr int kMostShapeCells = 64;

S_Buff readBuff(const XmlRow& row) {
    S_Buff buff = {row.integer("id"), {}};
    row.children("level", [&buff](const XmlRow& child) {
        S_BuffLevelConfig level = {child.integer("level"), child.integer("rounds"), child.real("param"),
                                   child.real("trigger"), child.integer("buff_param_mean")};
        // A trigger of 0 is taken as 100, so a row can't use 0 to switch a buff off.
        if (level.trigger == 0)
            level.trigger = 100;
        buff.levels.push_back(level);
    });
    // Puts the levels in ascending order whatever their order in the file; equal levels keep their
    // order.
    std::ranges::stable_sort(buff.levels, {}, &S_BuffLevelConfig::level);
    return buff;
}

// Cells are numbered 1 to 9 along the rows of a 3 by 3 grid, and become a row and a column from 0.
// Cell 6 gives 5 / 3 = 1 and 5 % 3 = 2. Numbers out of range are dropped, and so is whatever
// follows the ninth cell.
std::vector<S_BattleGrid> readFixedArea(const XmlRow& row) {
    std::vector<S_BattleGrid> cells;
    for (const int number : row.integers("fixed_area", {}))
        if (row.check(number >= 1 && number <= kMostCells, "a cell's number is 1 to 9") &&
            cells.size() < kMostCells)
            cells.push_back({(number - 1) / 3, (number - 1) % 3});
    return cells;
}

std::vector<S_BattleGrid> readShape(const XmlRow& row) {
    std::vector<S_BattleGrid> cells;
    for (const auto& [down, right] : parse_int_pairs(row.text("shape", ""), kMostShapeCells))
        cells.push_back({down, right});
    return cells;
}

// The attributes are written as names, which GetAttrAddType turns into enum values.
S_CardChange readChange(const XmlRow& row) {
    S_CardChange change = {row.integer("to_card"), row.integer("rounds"), {}};
    row.children("attr_add", [&change](const XmlRow& child) {
        change.adds.push_back({SkillConfig::GetAttrAddType(child.text("attr")), child.integer("add")});
    });
    return change;
}

S_SkillConfig readSkill(const XmlRow& row) {
    S_SkillConfig skill;
    skill.id = row.integer("id");
    skill.name = row.text("name");
    skill.icon = row.text("icon");
    skill.desc = row.text("desc");
    skill.func = row.text("func");
    skill.type = row.integer("type");
    skill.start_at = row.integer("start_at");
    skill.target_type = row.integer("target_type");
    skill.target_rand_count = row.integer("target_rand_count");
    skill.self_target_type = row.integer("self_target_type");
    skill.self_target_rand_count = row.integer("self_target_rand_count");
    skill.self_target_row = row.integer("self_target_row");
    skill.attack_seq = row.integer("attack_seq");
    skill.attack_type = row.integer("attack_type");
    skill.hurt_measure = row.integer("hurt_measure");
    skill.param_mean = row.integer("param_mean");
    skill.quality = row.integer("quality");
    // Type 1 depends on the cells of fixed_area and type 2 on those of shape, so a row without its
    // own attribute is rejected.
    if (skill.type == FIXED_AREA && !row.has("fixed_area"))
        row.reject("a skill of type 1 needs \"fixed_area\"");
    if (skill.type == SHAPE && !row.has("shape"))
        row.reject("a skill of type 2 needs \"shape\"");
    skill.fixed_area = readFixedArea(row);
    skill.shape = readShape(row);
    row.children("level", [&skill](const XmlRow& child) {
        skill.levels.push_back({child.integer("level"), child.integer("attack"), child.integer("param"),
                                child.integer("frequence")});
    });
    // Levels out of order fail the check and are then sorted, so the list ascends either way.
    if (!row.check(std::ranges::is_sorted(skill.levels, {}, &S_SkillLevelConfig::level),
                   "a skill's levels ascend"))
        std::ranges::stable_sort(skill.levels, {}, &S_SkillLevelConfig::level);
    row.children("self_buff", [&skill](const XmlRow& child) { skill.buffs.push_back(readBuff(child)); });
    row.children("enemy_buff", [&skill](const XmlRow& child) { skill.debuffs.push_back(readBuff(child)); });
    bool hasChange = false;
    // The exchange gives false only the first time, so the first change element counts and further
    // ones are ignored.
    row.children("change", [&](const XmlRow& child) {
        if (!std::exchange(hasChange, true))
            skill.change = readChange(child);
    });
    // A skill that carries an opening buff, on either side, must have a start_at of at least 1.
    const auto opens = [](const S_Buff& buff) { return buff == BUFF_OPENING; };
    if (std::ranges::any_of(skill.buffs, opens) || std::ranges::any_of(skill.debuffs, opens))
        row.check(skill.start_at >= 1,
                  engine::formatText("skill [%d] m_start_at=[%d] error!", skill.id, skill.start_at));
    return skill;
}

}  // namespace

bool SkillConfig::LoadSkillConfig(const std::string& path) {
    std::vector<S_SkillConfig> fresh;
    if (!loadRows(path, [&fresh](const XmlRow& row) { fresh.push_back(readSkill(row)); }))
        return false;
    for (S_SkillConfig& skill : fresh) {
        const int id = skill.id;
        // The insertion reports true only for a new id. Without that test, a skill loaded twice
        // would stand twice in m_ids and be drawn more often.
        if (m_skills.insert_or_assign(id, std::move(skill)).second)
            m_ids.push_back(id);
    }
    return true;
}

const S_SkillConfig* SkillConfig::FindSkill(int id) const {
    const auto found = m_skills.find(id);
    return found == m_skills.end() ? nullptr : &found->second;
}

// With no skills the upper bound of the draw would be -1, so the empty list is caught first and
// gives null.
const S_SkillConfig* SkillConfig::RandOneSkill() const {
    if (!engine::report(!m_ids.empty(), "there are skills to choose from"))
        return nullptr;
    return FindSkill(m_ids[engine::randomInteger(0, static_cast<int>(m_ids.size()) - 1)]);
}

// The value is the name's position plus one, so "attack" is 1 and "attack_rate" is 12. The list
// must keep the order of e_AttrAddType, and an unknown name gives ATTR_ADD_NONE.
e_AttrAddType SkillConfig::GetAttrAddType(std::string_view name) {
    static constexpr std::array<std::string_view, 12> kNames = {
        "attack",       "life_recover", "life",  "defend",   "attack_per_round", "magic_attack",
        "magic_defend", "advance",      "dodge", "critical", "critical_hurt",    "attack_rate"};
    const auto found = std::ranges::find(kNames, name);
    return found == kNames.end() ? ATTR_ADD_NONE : static_cast<e_AttrAddType>(found - kNames.begin() + 1);
}
