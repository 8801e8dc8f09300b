// A fixture for tests of widgets: a stage with the game's own tables and pictures.
#pragma once

#include "Classes/core/names.h"
#include "tests/support/afresh.h"
#include "tests/support/game_tables.h"
#include "tests/support/stage.h"

class UiTest : public StageTest {
protected:
    UiTest() {
        engine::setWritablePath(testing::TempDir());  // some widgets store settings there
        startAfresh();
    }

private:
    TableSet::Use m_use{gameTables()};
};
