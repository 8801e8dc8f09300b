// A first look at the engine and the art: a panel, cards, a list, moving sprites, text in two scripts.
#include "engine/action.h"
#include "engine/color_layer.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/director.h"
#include "engine/particles.h"
#include "engine/sprite.h"
#include "engine/table_view.h"
#include "tests/support/pictures.h"

using namespace engine;

namespace {

// Shows a designed panel together with a scrolling list of twelve friends, without any player
// data. The table asks its data source for cells, and each cell is filled from a row file whose
// named labels are bound while it is read. The scene is complete and the list loaded before the
// director switches to it.
struct Friends : Object, TableDataSource {
    int numberOfCells(TableView&) override { return 12; }
    Size cellSize(TableView&) override { return {600, 104}; }
    Ref<TableCell> cellAt(TableView& table, int index) override {
        static constexpr const char* kNames[] = {"Emberhand", "\xE9\x9D\x92\xE9\xBE\x99", "Windrunner",
                                                 "Night Queen"};
        // Takes a cell that is no longer in use, and makes a new one if there is none.
        auto cell = table.freeCell();
        if (!cell)
            cell = create<TableCell>();
        // A reused cell still holds its former row, which would otherwise lie under the new one.
        cell->removeAllChildren();
        struct Row : DesignerOwner {
            Ref<TextLabel> name, level;
            void bind(Bindings& file) override {
                file.member("name", name);
                file.member("level", level);
            }
        } row;
        // The labels are bound during this call, so they can be set only after it succeeds. If the
        // file can't be read, the cell stays empty.
        if (const auto root = readDesignerFile("demo_row.xml", &row)) {
            // Four names serve twelve rows, while the levels run from 28 down to 17.
            row.name->setText(kNames[index % 4]);
            row.level->setText("Lv." + std::to_string(28 - index));
            cell->addChild(root);
        }
        return cell;
    }
};

void showDemo() {
    // Static, because the table gets a bare pointer and goes on asking for cells after this
    // function has returned.
    static const auto friends = create<Friends>();
    auto scene = create<Scene>();
    if (const auto root = readDesignerFile("demo.xml"))
        scene->addChild(root);
    auto list = create<TableView>(friends.get(), Size{600, 330});
    list->setPosition(20, 150);
    scene->addChild(list);
    list->reloadData();
    director().replace(scene);
}

const Pictures kDemo{"demo", {{"engine", SCENE_NONE, showDemo}}};

}  // namespace
