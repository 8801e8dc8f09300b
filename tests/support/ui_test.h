// A stage with the game's own tables and pictures, for widgets.
#pragma once

#include <optional>

#include "Classes/core/ResourceFolders.h"
#include "Classes/core/names.h"
#include "engine/base/files.h"
#include "share/include/AllTables.h"
#include "share/include/TableSet.h"
#include "tests/support/stage.h"

class UiTest : public StageTest {
protected:
    UiTest() {
        setAssetFolders({SOURCE_FOLDER "assets/", SOURCE_FOLDER "build/art/"});
        setSearchPaths({std::begin(kResourceFolders), std::end(kResourceFolders)});
        static TableSet tables = [] {
            TableSet filled;
            TableSet::Use use(filled);
            loadAllTables();
            return filled;
        }();
        m_use.emplace(tables);
    }

private:
    std::optional<TableSet::Use> m_use;
};
