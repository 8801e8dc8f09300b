// A hero's values with everything that he wears. Training raises his own life, attack and magic attack and
// the album's bonus for these, but not what his gear, the player's level and a helper add.
#include "share/include/HeroStats.h"

#include "share/include/CardAttributeFormula.h"
#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"
#include "share/include/TrainConfig.h"

namespace {

// Adds up the worn pieces and the bonus without the album's part. Each value of a piece is cut to a whole
// number.
HeroStats sumOf(const std::vector<EquipData>& worn, const PlayerBonus& bonus) {
    // Only the three basic attributes of the bonus are taken here; statsOf adds the album's values
    // itself, because some of them go through training.
    HeroStats sum{.strength = bonus.strength, .agile = bonus.agile, .wisdom = bonus.wisdom};
    const EquipConfig& table = *EquipConfig::GetInstance();
    for (const EquipData& equip : worn) {
        const S_EquipConfig* kind = table.FindEquipConfig(static_cast<int>(equip.configId));
        // A piece whose kind is not in the table adds nothing, and the others still count.
        if (!kind)
            continue;
        const int level = table.GetLevel(equip);
        // Cutting before adding matters: two pieces worth 10.6 each give 20, while cutting their
        // sum would give 21. The total is widened to 64 bits so that the addition can't overflow
        // an int.
        const auto add = [level](int& total, const S_Growing& value) {
            total = toInt(static_cast<long long>(total) + toInt(value.at(level)));
        };
        add(sum.strength, kind->strength);
        add(sum.agile, kind->agile);
        add(sum.wisdom, kind->wisdom);
        add(sum.advance, kind->advance);
        add(sum.attackSpeed, kind->attackSpeed);
        add(sum.life, kind->life);
        add(sum.attack, kind->attack);
        add(sum.defence, kind->defend);
        add(sum.magicAttack, kind->magicAttack);
        add(sum.magicDefence, kind->magicDefend);
        add(sum.lifeRecover, kind->hpRecover);
    }
    return sum;
}

// Starting the sum with 0LL makes each addition 64 bits wide, so the parts may exceed the range of
// an int until toInt converts the result.
int together(std::integral auto... parts) {
    return toInt((0LL + ... + parts));
}

}  // namespace

// Keeps two sets of values until the end: `more` from gear and bonus, and `own` from the card at
// its level and stars. The attributes in `more` are converted to life, attack and the like apart
// from the hero's own, since the own results have to pass through training first.
HeroStats statsOf(const CardData& hero, const std::vector<EquipData>& worn, const PlayerBonus& bonus) {
    const HeroStats more = sumOf(worn, bonus);
    const S_CardConfig* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(hero.configId));
    // Without a card there is nothing to train or convert, so the plain sums of gear and bonus are
    // the result.
    if (!config)
        return more;
    const int level = static_cast<int>(hero.level);
    const CardStats own = cardStatsAt(*config, level, static_cast<int>(hero.star));
    const S_CardAttribute& base = config->m_attribute;
    const S_TujianPlus& album = bonus.album;
    // The hero's three training levels belong to life, attack and magic attack, in this order.
    const auto trained = [](int value, e_TrainAttr attribute, std::uint32_t trainLevel) {
        return TrainConfig::GetInstance()->GetFinalAttr(value, attribute, static_cast<int>(trainLevel));
    };
    // Everything that training raises must be in this sum. Wisdom from gear is converted
    // separately below, so it stays untrained.
    const int magicAttack =
        together(ShareGetWisdomToMAttack(own.wisdom), album.fashang_plus,
                 toInt(calc_card_attribute(base.magic_attack, base.magic_attack_growth, level)));

    // With an own life of 1000, 50 from the album and 200 from gear, 1050 is trained and the 200
    // is added afterwards. Attack speed differs from the other conversions: its formula gets the
    // own and the added agility as one sum. Life recovery takes nothing from the card.
    return {
        .strength = together(more.strength, own.strength),
        .agile = together(more.agile, own.agile),
        .wisdom = together(more.wisdom, own.wisdom),
        .advance = together(more.advance, config->m_advance),
        .attackSpeed = together(ShareGetAgileToAttackPerRound(together(own.agile, more.agile)),
                                album.gongsu_plus, more.attackSpeed),
        .life = together(trained(together(own.life, album.life_plus), TRAIN_LIFE, hero.trainLevel1),
                         ShareGetStrengthToLife(more.strength), more.life),
        .attack = together(trained(own.attack, TRAIN_ATTACK, hero.trainLevel2),
                           ShareGetBaseAttToAttack(config->m_type, more.strength, more.agile, more.wisdom),
                           more.attack),
        .defence = together(own.defence, ShareGetAgileToDefend(more.agile), more.defence),
        .magicAttack = together(trained(magicAttack, TRAIN_MAGIC_ATTACK, hero.trainLevel3),
                                ShareGetWisdomToMAttack(more.wisdom), more.magicAttack),
        .magicDefence = together(own.magicDefence, ShareGetWisdomToMDefend(more.wisdom), more.magicDefence),
        .lifeRecover = more.lifeRecover};
}
