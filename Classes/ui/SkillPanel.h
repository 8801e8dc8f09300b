// Up to four skills as pictures. A tap on a picture describes its skill: what it does, and in which rounds.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "share/include/CardRecords.h"

class SkillPanel {
public:
    static constexpr std::size_t kPlaces = 4;

    void bind(Bindings& file);
    // Describes the first of these skills. `stars`: those of the skills' owner. The caller sets the pictures,
    // since only the caller knows which skills the owner can't use yet.
    void show(std::vector<SkillData> skills, int stars = 0);
    std::span<const Ref<Sprite>> pictures() const { return m_pictures; }

private:
    void choose(std::size_t index);
    void describe(const SkillData& skill);

    std::vector<SkillData> m_skills;
    int m_stars = 0;
    std::array<Ref<Sprite>, kPlaces> m_pictures, m_frames;
    Ref<Sprite> m_star;
    Ref<TextLabel> m_description, m_none, m_alwaysAtWork, m_scheduleCaption, m_first, m_every, m_starNum;
};
