// A row of a list of equipment: picture, name, level and power.
#pragma once

#include "Classes/ui/ListRow.h"

struct EquipData;

class EquipRow : public ListRow {
public:
    using ListRow::ListRow;
    // Null, and an empty row, for a piece that is not held or that the table doesn't know.
    const EquipData* show(std::uint32_t equipId);
    // The entry that takes a piece off.
    void showNone(const std::string& name, const std::string& picture);
};
