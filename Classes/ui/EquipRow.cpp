// A row of a list of equipment.
#include "Classes/ui/EquipRow.h"

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/ui/Things.h"
#include "engine/base/log.h"
#include "engine/base/text_format.h"
#include "share/include/EquipConfig.h"

// Fills a list's row from the player's own piece and the equipment table, or with a fixed entry
// for taking a piece off. A piece that the player lacks gets kind 0, so a single look into the
// table covers both failures. This relies on the table having no kind 0, as the lines after the
// check read the piece.
const EquipData* EquipRow::show(std::uint32_t equipId) {
    m_id = equipId;
    const EquipConfig& table = *EquipConfig::GetInstance();
    const EquipData* equip = my_equip_data_manager.GetByID(equipId);
    const int kind = equip ? static_cast<int>(equip->configId) : 0;
    // Set in both directions, so a row hidden for one piece reappears for the next.
    setVisible(table.IsCfgIdExist(kind));
    if (!isVisible()) {
        logWarning("a list hides the row of equipment %d: its kind %d isn't in the tables", equipId, kind);
        return nullptr;
    }
    if (auto* const icon = part<Sprite>("icon"))
        icon->setFile(table.GetIconPath(kind));
    setText("name", table.GetName(kind));
    setText("level", formatText("%d/%d", table.GetLevel(*equip), table.GetLevelMax(kind)));
    const std::string power =
        formatText("%d", GetCardProperty::getEquipmentFighting(static_cast<int>(equipId)));
    // Layouts name this label differently, so three names are offered.
    write(partOf<Label>({"battleValue", "power", "fightValue"}), power);
    return equip;
}

void EquipRow::showNone(const std::string& name, const std::string& picture) {
    // 0 marks the row as having no piece. The level and power labels aren't written here.
    m_id = 0;
    setVisible(true);
    setText("name", name);
    if (auto* const icon = part<Sprite>("icon"))
        icon->setFile(picture);
}

void openMyEquip(std::uint32_t equipId) {
    openDetails(Thing::equipment, equipId, From::bag);
}
