// The numbers and the picture on a hero's page.
#include "Classes/core/AlbumBonus.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/screens/cards/CardInfoLayer.h"
#include "Classes/ui/Screen.h"
#include "share/include/CardFormula.h"

namespace {

// Fills the labels of a hero's page and puts his picture on it. Both methods read `m_card` and
// `m_config` without checking the pointer, so the two must be set before either runs. The numbers
// come ready from `cardStatsAt` for the card's level and star, and the picture is a new node laid
// over a placeholder.
constexpr float kPictureScale = 0.5f;

}  // namespace

void CardInfoLayer::showAttributes() {
    const int level = static_cast<int>(m_card.level), star = static_cast<int>(m_card.star);
    const CardStats stats = cardStatsAt(*m_config, level, star);
    // The album bonus counts only for the player's own card, and only towards life. In the other
    // modes it is 0.
    const int albumLife =
        m_state.enterMode == ENTER_MODE_MY_CARD ? GetSignAdditionAttribute(m_config->m_type).life_plus : 0;
    const S_CardAttribute& base = m_config->m_attribute;

    const auto number = [](const Ref<TextLabel>& label, int value) { write(label, formatText("%d", value)); };
    number(m_power, stats.strength);
    number(m_agile, stats.agile);
    number(m_intelligence, stats.wisdom);
    number(m_life, stats.life + albumLife);
    number(m_attrack, stats.attack);
    number(m_defense, stats.defence);
    number(m_skillDefense, stats.magicDefence);
    number(m_firstHand, m_config->m_advance);
    number(m_fighting, static_cast<int>(GetCardProperty::getCardFighting(&m_card)));

    const S_CardStarAward& award = m_config->GetStarAward(star);
    // The growth shown is that of the kind of card plus what its star adds: 2.0 and 0.5 give
    // "(+2.5)".
    write(m_addPower, formatText("(+%.1f)", base.strength_growth + award.strength));
    write(m_agileAdd, formatText("(+%.1f)", base.agile_growth + award.agile));
    write(m_addIntelligence, formatText("(+%.1f)", base.wisdom_growth + award.wisdom));
    write(m_name, m_config->m_name);
    write(m_useText, m_config->m_comefrom);
    write(m_useDes, m_config->m_useDes);
    // For a kind of card the page shows level 1 whatever `m_card` holds, so with a highest level
    // of 40 it reads "1/40".
    write(m_level, formatText("%d/%d", m_state.enterMode == ENTER_MODE_CARD_TYPE ? 1 : level,
                              compute_card_max_level(m_config->m_quality, star)));
}

void CardInfoLayer::showPicture() {
    const auto picture = SuperCard::CreateCard(m_config->m_id, static_cast<int>(m_card.star));
    if (!picture)
        return;
    // The placeholder is made transparent but stays, since its position is needed next. This comes
    // after the null check, so that without a picture the placeholder remains visible.
    m_headPic->setOpacity(0);
    picture->setPosition(m_headPic->position());
    picture->setScale(kPictureScale);
    if (m_panel == Panel::fragment)
        picture->ShowBigFragment();
    addChild(picture);
}
