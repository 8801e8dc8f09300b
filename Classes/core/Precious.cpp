// Decides which cards and gear are so valuable that the player is asked before they are used up.
#include "Classes/core/Precious.h"

#include <algorithm>

#include "Classes/core/CardLists.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/PlayerState.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"

namespace {

constexpr int kNever = 99;  // above every quality, since an exchange itself names the quality that it takes

// The player is asked from `quality` on, or from `level` on. Forging uses up plans without asking.
constexpr struct Limits {
    UseUp use;
    int quality, level;
} kLimits[] = {{UseUp::sellCard, 3, 20},  {UseUp::consumeCard, 4, 20}, {UseUp::exchangeCard, kNever, 20},
               {UseUp::sellEquip, 3, 20}, {UseUp::feedEquip, 3, 20},   {UseUp::forgeEquip, 3, 41}};

bool reaches(UseUp use, int quality, int level) {
    const auto* const limits = std::ranges::find(kLimits, use, &Limits::use);
    return quality >= limits->quality || level >= limits->level;
}

}  // namespace

bool isPrecious(std::uint32_t id, UseUp use) {
    if (use == UseUp::sellCard || use == UseUp::consumeCard || use == UseUp::exchangeCard) {
        const CardData* card = my_card_data_manager.GetByID(id);
        if (use == UseUp::sellCard && isExperienceCard(id))  // worth little gold, but much experience
            return true;
        return card && reaches(use, static_cast<int>(card->quality),
                               GetCardProperty::getCardLevel(card, CardConfig::GetInstance()->FindCardConfig(
                                                                       static_cast<int>(card->configId))));
    }
    const EquipConfig& table = *EquipConfig::GetInstance();
    const EquipData* equip = my_equip_data_manager.GetByID(id);
    return equip && !(use == UseUp::forgeEquip && isEquipmentPaper(id)) &&
           reaches(use, table.GetQuality(static_cast<int>(equip->configId)), table.GetLevel(*equip));
}
