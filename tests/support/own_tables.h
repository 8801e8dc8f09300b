// A fixture with its own set of tables, so that tests don't see each other's data.
#pragma once

#include <string>

#include "engine/base/text_format.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/TableSet.h"
#include "tests/support/table_file.h"

// One row of the global table.
inline std::string globalRow(std::string_view key, const engine::TextValue& value,
                             std::string_view type = "int") {
    const engine::TextValue values[] = {key, value, type};
    return engine::fillText("<row key=\"%s\" value=\"%s\" type=\"%s\"/>", values);
}

class OwnTablesTest : public testing::Test {
protected:
    // 120 levels. Experience needed: 3 points from level 1 to 2, then 10 x L from each level L to the next.
    static void loadLevels() {
        std::string rows;
        for (int level = 1; level <= 120; ++level)
            rows +=
                engine::formatText("<row lv=\"%d\" base_up_exp=\"%d\"/>", level, level == 1 ? 3 : 10 * level);
        ASSERT_TRUE(CardUpgradeConfig::GetInstance()->LoadConfig(tableFile(rows, "max_lv=\"120\"")));
    }
    static void loadGlobal(const std::string& rows) {
        ASSERT_TRUE(GlobalConfig::GetInstance()->LoadConfig(tableFile(rows)));
    }

private:
    TableSet m_tables;
    TableSet::Use m_use{m_tables};
};
