// Up to four skills as pictures, one of them described.
#include "Classes/ui/SkillPanel.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/TextHelpers.h"
#include "engine/action.h"
#include "engine/base/text_format.h"
#include "share/include/SkillConfig.h"

namespace {

// Lets the player pick one of several skills and describes it. `show` stores the skills and
// chooses the first; a tap on a picture also ends in `choose`, which moves the frame and passes
// the skill to `describe`. The parts must be bound before `show`, which writes to them.
constexpr float kFadeTime = 0.25f;

// Hiding is immediate; only showing fades.
void appear(const Ref<Node>& part, bool isShown = true) {
    part->setVisible(isShown);
    if (isShown)
        part->runAction(fadeIn(kFadeTime));
}

}  // namespace

void SkillPanel::bind(Bindings& file) {
    for (std::size_t i = 0; i < kPlaces; ++i) {
        file.member(formatText("skill%d", i + 1), m_pictures[i]);
        file.member(formatText("skillframe%d", i + 1), m_frames[i]);
        file.button(formatText("onSkill%dBtnClicked", i + 1), [this, i] { choose(i); });
    }
    file.member("skill_descript", m_description);
    file.member("none_skill_descript", m_none);
    file.member("passivitySkill", m_alwaysAtWork);
    file.member("skill_descript2", m_scheduleCaption);
    file.member("firstTime", m_first);
    file.member("roundTime", m_every);
    file.member("star", m_star);
    file.member("starNum", m_starNum);
}

void SkillPanel::show(std::vector<SkillData> skills, int stars) {
    m_skills = std::move(skills);
    m_stars = stars;
    for (const auto& frame : m_frames)
        frame->setVisible(false);
    m_none->setVisible(m_skills.empty());
    // Blanks the description left by earlier skills. `choose(0)` then returns at once, since 0 is
    // not below the count of 0.
    if (m_skills.empty())
        describe({});
    choose(0);
}

void SkillPanel::choose(std::size_t index) {
    // A tap on a place without a skill does nothing: with two skills, index 2 is refused. The
    // smaller bound also protects `m_frames` if more skills are passed than there are places.
    if (index >= std::min(kPlaces, m_skills.size()))
        return;
    for (std::size_t i = 0; i < kPlaces; ++i)
        appear(m_frames[i], i == index);
    describe(m_skills[index]);
}

void SkillPanel::describe(const SkillData& skill) {
    // May be null; each text from the skill then becomes a single space.
    const S_SkillConfig* kind = SkillConfig::GetInstance()->FindSkill(static_cast<int>(skill.skillId));
    const int level = static_cast<int>(skill.skillLevel);
    std::string text = kind ? formatText("%s  Lv.%d       ", kind->name, skill.skillLevel) +
                                  kind->GetSkillDescription(kind->desc, level)
                            : " ";
    TTFMac2Android(text);
    write(m_description, text);
    appear(m_description);

    const bool isScheduled = kind && kind->start_at != 0;
    const S_SkillLevelConfig* numbers = kind ? kind->GetSkillLevelConfig(level) : nullptr;
    write(m_first, kind ? formatText("%d", kind->start_at) : " ");
    write(m_every, numbers ? formatText("%d", numbers->frequence) : " ");
    write(m_starNum, formatText("%d", m_stars));
    // A known skill shows either this caption (`start_at` 0) or the schedule (`start_at` 3, say);
    // an unknown one shows neither.
    appear(m_alwaysAtWork, kind && !isScheduled);
    for (const Ref<Node>& part :
         std::initializer_list<Ref<Node>>{m_scheduleCaption, m_first, m_every, m_star, m_starNum})
        appear(part, isScheduled);
}
