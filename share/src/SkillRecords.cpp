// A skill's numbers by level, and its description.
#include "share/include/SkillRecords.h"

#include "engine/base/text_format.h"

namespace {

// Finds the entry with the highest level that isn't above `level`, by binary search, so the
// entries must be sorted by rising level. A level below the first entry still gets the first one.
// With entries for 1, 5 and 10, level 7 gives the entry for 5 and level 0 the entry for 1. Null
// comes back only for an empty list.
const auto* levelAtOrBelow(const auto& levels, int level) {
    using Level = typename std::decay_t<decltype(levels)>::value_type;
    if (levels.empty())
        return static_cast<const Level*>(nullptr);
    const auto above = std::ranges::upper_bound(levels, level, {}, &Level::level);
    return above == levels.begin() ? &levels.front() : &*std::prev(above);
}

void replaceAll(std::string& text, std::string_view place, const std::string& value) {
    // The search resumes behind the inserted value, so a value that itself contains `place` can't
    // cause an endless loop.
    for (std::size_t at = text.find(place); at != std::string::npos; at = text.find(place, at + value.size()))
        text.replace(at, place.size(), value);
}

std::string percent(double value) {
    return engine::formatText("%.1f%%", value);
}

std::string roundsOf(const S_BuffLevelConfig& numbers) {
    return std::to_string(numbers.rounds);
}

std::string paramOf(const S_BuffLevelConfig& numbers) {
    // A non-zero buff_param_mean shows the number as a percentage, so 12.5 becomes "12.5%" instead
    // of "12.5".
    return numbers.buff_param_mean != 0 ? percent(numbers.param) : engine::formatText("%.1f", numbers.param);
}

std::string triggerOf(const S_BuffLevelConfig& numbers) {
    return percent(numbers.trigger);
}

// Fills every placeholder made of `prefix`, the number of a buff (one digit) and `suffix`. If there is no
// such buff, the placeholder is removed.
void fillBuffPlaces(std::string& text, std::string_view prefix, std::string_view suffix,
                    const std::vector<S_Buff>& buffs, int level,
                    std::string (*show)(const S_BuffLevelConfig&)) {
    for (std::size_t at = text.find(prefix); at != std::string::npos; at = text.find(prefix, at + 1)) {
        const std::size_t number = at + prefix.size();
        // The first test keeps number + 1 within the text, as compare throws beyond its end. A
        // placeholder with another suffix stays for the call that handles that suffix.
        if (number >= text.size() || text.compare(number + 1, suffix.size(), suffix) != 0)
            continue;
        // Buffs are numbered from 1, so '1' gives index 0. A character below '1' wraps to a huge
        // index and counts as a missing buff.
        const std::size_t index = static_cast<std::size_t>(text[number] - '1');
        const S_BuffLevelConfig* numbers =
            index < buffs.size() ? buffs[index].GetBuffLevelConfig(level) : nullptr;
        text.replace(at, prefix.size() + 1 + suffix.size(), numbers ? show(*numbers) : "");
    }
}

}  // namespace

const S_BuffLevelConfig* S_Buff::GetBuffLevelConfig(int level) const {
    return levelAtOrBelow(levels, level);
}

const S_SkillLevelConfig* S_SkillConfig::GetSkillLevelConfig(int level) const {
    return levelAtOrBelow(levels, level);
}

// Works on its own copy of the text. A skill without levels keeps <param>, <cd> and <attack> as
// they are, but its buff placeholders are still handled.
std::string S_SkillConfig::GetSkillDescription(std::string text, int level) const {
    if (const S_SkillLevelConfig* numbers = GetSkillLevelConfig(level)) {
        replaceAll(text, "<param>", std::to_string(numbers->param));
        replaceAll(text, "<cd>", std::to_string(numbers->frequence));
        replaceAll(text, "<attack>", std::to_string(numbers->attack));
    }
    fillBuffPlaces(text, "<buff_", "_rounds>", buffs, level, roundsOf);
    fillBuffPlaces(text, "<buff_", "_param>", buffs, level, paramOf);
    fillBuffPlaces(text, "<buff_", "_trigger>", buffs, level, triggerOf);
    fillBuffPlaces(text, "<debuff_", "_trigger>", debuffs, level, triggerOf);
    fillBuffPlaces(text, "<debuff_", "_rounds>", debuffs, level, roundsOf);
    fillBuffPlaces(text, "<debuff_", "_param>", debuffs, level, paramOf);
    return text;
}
