// A hero in full: its numbers, its picture and its skills.
#include "Classes/core/AlbumBonus.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/screens/cards/CardInfoLayer.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "share/include/CardFormula.h"
#include "share/include/GlobalConfig.h"
#include "share/include/SkillConfig.h"

namespace {

constexpr float kPictureScale = 0.5f, kSkillScale = 0.8f, kFadeTime = 0.25f;
constexpr Size kDescription{556, 100};

void appear(const Ref<TextLabel>& label) {
    if (label)
        label->runAction(fadeIn(kFadeTime));
}

}  // namespace

void CardInfoLayer::showAttributes() {
    const int level = static_cast<int>(m_card.level), star = static_cast<int>(m_card.star);
    const CardStats stats = cardStatsAt(*m_config, level, star);
    const int albumLife =
        m_state.enterMode == ENTER_MODE_MY_CARD ? GetSignAdditionAttribute(m_config->m_type).life_plus : 0;
    const S_CardAttribute& base = m_config->m_attribute;
    const int magicDefence =
        base.magic_defend +
        static_cast<int>(stats.wisdom *
                         GlobalConfig::GetInstance()->FindByKeyAsFloat("wisdom_to_magic_defend")) +
        static_cast<int>(calc_card_attribute(base.magic_defend, base.magic_defend_growth, level));

    const auto number = [](const Ref<TextLabel>& label, int value) { write(label, formatText("%d", value)); };
    number(m_power, stats.strength);
    number(m_agile, stats.agile);
    number(m_intelligence, stats.wisdom);
    number(m_life, stats.life + albumLife);
    number(m_attrack, stats.attack);
    number(m_defense, stats.defence);
    number(m_skillDefense, magicDefence);
    number(m_firstHand, m_config->m_advance);
    number(m_fighting, static_cast<int>(GetCardProperty::getCardFighting(&m_card)));

    const S_CardStarAward& award = m_config->GetStarAward(star);
    write(m_addPower, formatText("(+%.1f)", base.strength_growth + award.strength));
    write(m_agileAdd, formatText("(+%.1f)", base.agile_growth + award.agile));
    write(m_addIntelligence, formatText("(+%.1f)", base.wisdom_growth + award.wisdom));
    write(m_name, m_config->m_name);
    write(m_useText, m_config->m_comefrom);
    write(m_useDes, m_config->m_useDes);
    write(m_level, formatText("%d/%d", m_state.enterMode == ENTER_MODE_CARD_TYPE ? 1 : level,
                              compute_card_max_level(m_config->m_quality, star)));
}

void CardInfoLayer::showPicture() {
    const auto picture = SuperCard::CreateCard(m_config->m_id, static_cast<int>(m_card.star));
    if (!m_headPic || !picture)
        return;
    m_headPic->setOpacity(0);
    picture->setPosition(m_headPic->position());
    picture->setScale(kPictureScale);
    if (m_panel == Panel::fragment)
        picture->ShowBigFragment();
    addChild(picture);
}

void CardInfoLayer::showSkills() {
    showSkillIcons(m_skills, m_card, kSkillScale);
    for (const auto& frame : m_skillFrames)
        if (frame)
            frame->setVisible(false);
}

void CardInfoLayer::showSkillDescriptionByIndex(std::size_t index) {
    if (index >= std::min(kSkills, m_card.skills.size()))
        return;
    const SkillData& skill = m_card.skills[index];
    const S_SkillConfig* config = SkillConfig::GetInstance()->FindSkill(static_cast<int>(skill.skillId));
    if (!config)
        return;
    for (std::size_t i = 0; i < kSkills; ++i)
        if (m_skillFrames[i])
            m_skillFrames[i]->setVisible(i == index);
    if (m_skillFrames[index])
        m_skillFrames[index]->runAction(fadeIn(kFadeTime));

    std::string text = formatText("%s  Lv.%d       ", config->name, skill.skillLevel) +
                       config->GetSkillDescription(config->desc, 1);
    TTFMac2Android(text);
    if (m_skill_descript)
        m_skill_descript->setBox(kDescription);
    write(m_skill_descript, text);
    appear(m_skill_descript);

    const S_SkillLevelConfig* numbers = config->GetSkillLevelConfig(1);
    write(m_roundTime, formatText("%d", numbers ? numbers->frequence : 0));
    write(m_firstTime, formatText("%d", config->start_at));
    write(m_starNum, formatText("%d", m_card.star));
    const bool isActive = config->start_at != 0;
    if (m_star)
        m_star->setVisible(isActive);
    if (m_passivitySkill)
        m_passivitySkill->setVisible(!isActive);
    appear(m_passivitySkill);
    for (const auto& part : {m_skill_descript2, m_roundTime, m_firstTime, m_starNum})
        if (part) {
            part->setVisible(isActive);
            appear(part);
        }
}
