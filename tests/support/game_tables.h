// Loads the game's own tables once for a whole test program, and sets the folders of the game's files.
#pragma once

#include "Classes/core/ResourceFolders.h"
#include "engine/base/files.h"
#include "share/include/AllTables.h"
#include "share/include/TableSet.h"

inline TableSet& gameTables() {
    static TableSet tables = [] {
        TableSet loaded;
        TableSet::Use use(loaded);
        engine::setAssetFolders({SOURCE_FOLDER "assets/", SOURCE_FOLDER "build/art/"});
        engine::setSearchPaths({std::begin(kResourceFolders), std::end(kResourceFolders)});
        loadAllTables();
        return loaded;
    }();
    return tables;
}
