// A row of a list of equipment: picture, name, level and power.
#pragma once

#include "Classes/ui/ListRow.h"

struct EquipData;

class EquipRow : public ListRow {
public:
    using ListRow::ListRow;
    // Returns null and hides the row if the player doesn't own the piece, or the table lacks it.
    const EquipData* show(std::uint32_t equipId);
    // Shows the entry that takes a piece of equipment off.
    void showNone(const std::string& name, const std::string& picture);
};

// Opens the details of the player's piece. For taps on a row's picture.
void openMyEquip(std::uint32_t equipId);
