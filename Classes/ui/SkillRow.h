// What a skill is, does, and when it acts: a row of a list, by a layout that has any of these parts.
#pragma once

#include <span>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "share/include/CardRecords.h"

class SkillRow : public Layer, public DesignerOwner {
public:
    explicit SkillRow(std::string layoutKey) : m_layoutKey(std::move(layoutKey)) {}
    bool init() override;
    void bind(Bindings& file) override;
    // The stars are the owner's. Without a skill, or with one that the table doesn't know, the row looks as
    // the layout has it.
    void show(const SkillData& skill, int stars = 0, bool isLocked = false);
    // In place of the table's.
    void setFirstRound(int round);

private:
    const std::string m_layoutKey;
    bool m_isFilled = false;
    Ref<Sprite> m_icon, m_mark, m_star;
    Ref<TextLabel> m_name, m_level, m_description, m_function, m_scheduleCaption, m_first, m_every, m_starNum;
};

// Until then the hero fights without it.
bool isTooYoungFor(const SkillData& skill, const CardData& card);

// The picture of a skill; one for all whose own is missing.
std::string skillIcon(int skillId);

// A card's skills as a row of pictures, as far as there are places. Those it is too young for are dark.
void showSkillIcons(std::span<const Ref<Sprite>> places, const CardData& card, float scale);
