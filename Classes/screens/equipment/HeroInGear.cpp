// What a hero is worth with all that he wears. What he gains from his equipment's strength, agility and
// wisdom isn't trained: training grows only what is his own.
#include "Classes/screens/equipment/HeroInGear.h"

#include "Classes/core/AlbumBonus.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/PlayerState.h"
#include "share/include/CardAttributeFormula.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"
#include "share/include/TrainConfig.h"

namespace {

// All pieces together; each counts in whole numbers.
HeroInGear sumOf(std::span<const std::uint32_t> equipIds) {
    HeroInGear sum;
    const EquipConfig& table = *EquipConfig::GetInstance();
    for (const std::uint32_t id : equipIds) {
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        const S_EquipConfig* kind =
            equip ? table.FindEquipConfig(static_cast<int>(equip->configId)) : nullptr;
        if (!kind)
            continue;
        const int level = table.GetLevel(*equip);
        const auto addWhole = [](int& total, long long value) { total = toInt(total + value); };
        const auto add = [&](int& total, const S_Growing& value) { addWhole(total, toInt(value.at(level))); };
        addWhole(sum.power, GetCardProperty::getEquipmentFighting(static_cast<int>(id)));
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
    }
    return sum;
}

}  // namespace

HeroInGear heroInGear(const CardData& hero, std::span<const std::uint32_t> wornEquipIds) {
    const HeroInGear gear = sumOf(wornEquipIds);
    const S_CardConfig* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(hero.configId));
    if (!config)
        return gear;
    const int level = static_cast<int>(hero.level);
    const CardStats own = cardStatsAt(*config, level, static_cast<int>(hero.star));
    const S_CardAttribute& base = config->m_attribute;
    const S_TujianPlus album = GetSignAdditionAttribute(config->m_type);
    const auto trained = [](int value, e_TrainAttr attribute, std::uint32_t trainLevel) {
        return TrainConfig::GetInstance()->GetFinalAttr(value, attribute, static_cast<int>(trainLevel));
    };
    const int magicAttack =
        ShareGetWisdomToMAttack(own.wisdom) + album.fashang_plus +
        static_cast<int>(calc_card_attribute(base.magic_attack, base.magic_attack_growth, level));

    return {.power = static_cast<int>(gear.power + GetCardProperty::getCardFighting(&hero)),
            .strength = gear.strength + own.strength,
            .agile = gear.agile + own.agile,
            .wisdom = gear.wisdom + own.wisdom,
            .advance = gear.advance + config->m_advance,
            .attackSpeed =
                ShareGetAgileToAttackPerRound(own.agile + gear.agile) + album.gongsu_plus + gear.attackSpeed,
            .life = trained(own.life + album.life_plus, TRAIN_LIFE, hero.trainLevel1) +
                    ShareGetStrengthToLife(gear.strength) + gear.life,
            .attack = trained(own.attack, TRAIN_ATTACK, hero.trainLevel2) +
                      ShareGetBaseAttToAttack(config->m_type, gear.strength, gear.agile, gear.wisdom) +
                      gear.attack,
            .defence = own.defence + ShareGetAgileToDefend(gear.agile) + gear.defence,
            .magicAttack = trained(magicAttack, TRAIN_MAGIC_ATTACK, hero.trainLevel3) +
                           ShareGetWisdomToMAttack(gear.wisdom) + gear.magicAttack,
            .magicDefence = own.magicDefence + ShareGetWisdomToMDefend(gear.wisdom) + gear.magicDefence};
}
