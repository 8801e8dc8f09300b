// A row that shows a skill's name, effect and rounds, as far as its layout has them; and skills' pictures.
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
    // `stars`: of the skill's owner. Without a skill, or with one that the table doesn't have, the row looks
    // as in its layout.
    void show(const SkillData& skill, int stars = 0, bool isLocked = false);
    // Shows `round` in place of the table's first round.
    void setFirstRound(int round);

private:
    const std::string m_layoutKey;
    bool m_isFilled = false;
    Ref<Sprite> m_icon, m_mark, m_star;
    Ref<TextLabel> m_name, m_level, m_description, m_function, m_scheduleCaption, m_first, m_every, m_starNum;
};

// Whether the card's level is too low for the skill, which then has no effect in battle.
bool isLevelTooLowFor(const SkillData& skill, const CardData& card);

// The picture of a skill; a general one if the skill has none of its own.
std::string skillIcon(int skillId);

// Shows a card's skills as a row of pictures, as far as there are places. Skills for which the card's level
// is too low are dark.
void showSkillIcons(std::span<const Ref<Sprite>> places, const CardData& card, float scale);
