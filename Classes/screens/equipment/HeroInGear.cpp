// A hero's attributes and power, with all the equipment that he wears.
#include "Classes/screens/equipment/HeroInGear.h"

#include "Classes/core/AlbumBonus.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/PlayerState.h"
#include "share/include/CardConfig.h"
#include "share/include/Numbers.h"

// Adds the power of each worn piece to the hero's own, and collects the pieces' records for the
// calculation of his attributes. Ids without a record are skipped in both.
HeroInGear heroInGear(const CardData& hero, std::span<const std::uint32_t> wornEquipIds) {
    std::vector<EquipData> worn;
    // Summed in 64 bits and converted at the end, so the additions can't overflow an int.
    long long power = toInt(GetCardProperty::getCardFighting(&hero));
    for (const std::uint32_t id : wornEquipIds)
        if (const EquipData* equip = my_equip_data_manager.GetByID(id)) {
            worn.push_back(*equip);
            power += GetCardProperty::getEquipmentFighting(static_cast<int>(id));
        }
    const S_CardConfig* config = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(hero.configId));
    // A hero without a configuration gets the album bonus of type 0.
    const PlayerBonus bonus{.album = GetSignAdditionAttribute(config ? config->m_type : 0)};
    return {statsOf(hero, worn, bonus), toInt(power)};
}
