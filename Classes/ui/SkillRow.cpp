// A row that shows a skill, and skills' pictures.
#include "Classes/ui/SkillRow.h"

#include "Classes/core/FileHelpers.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/TextHelpers.h"
#include "engine/base/text_format.h"
#include "share/include/SkillConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Fills a row, loaded from a designer layout, with one skill's data, and gives skill pictures to
// other views. `show` finds the skill in the SkillConfig table and either fills the row from that
// entry or puts the bare layout back. `setFirstRound` has to follow `show`, which writes the same
// label. `showSkillIcons` needs no row: it works on the caller's sprites and gets each picture and
// its shade from `skillIcon` and `isLevelTooLowFor`.
constexpr Size kDescription{380, 80};
constexpr Color kNotYet{64, 64, 64};

}  // namespace

bool SkillRow::init() {
    return loadDesignerFile(*this, m_layoutKey) != nullptr;
}

void SkillRow::bind(Bindings& file) {
    // The layouts for cards and for equipment have different names for the same parts.
    file.member({"skill_pic", "skill_icon"}, m_icon);
    file.member("mark", m_mark);
    file.member("star", m_star);
    file.member("skill_name", m_name);
    file.member({"level_num", "skill_level"}, m_level);
    file.member({"skill_descript", "skill_description"}, m_description);
    file.member("func_text", m_function);
    file.member("skill_descript2", m_scheduleCaption);
    file.member({"firstTime", "release_round"}, m_first);
    file.member({"roundTime", "release_cycle"}, m_every);
    file.member("starNum", m_starNum);
}

void SkillRow::show(const SkillData& skill, int stars, bool isLocked) {
    const int level = static_cast<int>(skill.skillLevel);
    const S_SkillConfig* config = SkillConfig::GetInstance()->FindSkill(static_cast<int>(skill.skillId));
    // Only a row that has been filled is rebuilt. `exchange` clears the flag too, so a second call
    // without a skill doesn't load the layout again.
    if (!config && std::exchange(m_isFilled, false)) {
        removeAllChildren();
        init();
    }
    // Set after the possible rebuild, which would undo it, and before the return, so it counts
    // without a skill too.
    m_mark->setVisible(isLocked);
    if (!config)
        return;
    m_isFilled = true;
    m_icon->setFile(skillIcon(config->id));
    write(m_name, config->name);
    write(m_level, formatText("%d", level));
    std::string text = config->GetSkillDescription(config->desc, level);
    TTFMac2Android(text);
    m_description->setBox(kDescription);
    m_description->setText(std::move(text));

    // A `start_at` of 0 marks a skill without a schedule: the function text then takes the place
    // of the rounds and the star.
    const bool isScheduled = config->start_at != 0;
    // Null if the skill has no entry for this level; the cycle is then written as 0.
    const S_SkillLevelConfig* numbers = config->GetSkillLevelConfig(level);
    write(m_first, formatText("%d", std::max(1, config->start_at)));  // negative numbers mean the first round
    write(m_every, formatText("%d", numbers ? numbers->frequence : 0));
    write(m_starNum, formatText("%d", stars));
    for (Node* part : std::initializer_list<Node*>{m_scheduleCaption, m_first, m_every, m_starNum, m_star})
        part->setVisible(isScheduled);
    m_function->setVisible(!isScheduled);
}

void SkillRow::setFirstRound(int round) {
    write(m_first, formatText("%d", round));
}

bool isLevelTooLowFor(const SkillData& skill, const CardData& card) {
    // Checks skill level 1 instead of the skill's own level: after two heroes have exchanged their skill
    // levels, a skill may be above its card's limit, and works nevertheless.
    constexpr int kFirst = 1;
    const SkillConfig& table = *SkillConfig::GetInstance();
    const S_SkillConfig* config = table.FindSkill(static_cast<int>(skill.skillId));
    // An unknown skill gives false, so it never counts as locked by level.
    return config && !table.isSkillOpen(static_cast<int>(card.level), kFirst, config->quality);
}

std::string skillIcon(int skillId) {
    const S_SkillConfig* config = SkillConfig::GetInstance()->FindSkill(skillId);
    // The file is checked as well, so an entry whose picture is missing also gets the general one.
    return config && isResourceFileExist(config->icon)
               ? config->icon
               : client_res_config::GetInstance()->FindByKey("skill_icon_000_png");
}

void showSkillIcons(std::span<const Ref<Sprite>> places, const CardData& card, float scale) {
    for (std::size_t i = 0; i < places.size(); ++i) {
        // A place beyond the card's skills looks up an empty record. With two skills and four
        // places, the last two are hidden unless the table knows that record's id.
        const SkillData skill = i < card.skills.size() ? card.skills[i] : SkillData{};
        const S_SkillConfig* config = SkillConfig::GetInstance()->FindSkill(static_cast<int>(skill.skillId));
        places[i]->setVisible(config != nullptr);
        if (!config)
            continue;
        places[i]->setFile(skillIcon(config->id));
        places[i]->setScale(scale);
        // The colour is set in both cases, so a sprite that was dark for an earlier card becomes
        // normal again.
        places[i]->setColor(isLevelTooLowFor(skill, card) ? kNotYet : Color{});
    }
}
