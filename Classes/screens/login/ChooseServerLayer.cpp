// The page of game servers.
#include "Classes/screens/login/ChooseServerLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Lander.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/screens/login/CoverScene.h"
#include "engine/notifications.h"
#include "engine/particles.h"
#include "engine/settings.h"
#include "engine/touch.h"
#include "share/include/client_res_config.h"

namespace {

// Lists the game servers in a table, one designer row per server, and lets a tap choose one. The
// page works on its own copy of the server list, taken when it is built and replaced when
// kServersCame is posted. A row's index is also the server's index in that copy. Choosing a row
// passes the server to CoverScene, saves it in the settings and returns to the title; a touch that
// starts outside the list returns without saving.
struct ChooseServerCell : DesignerOwner {
    Ref<TextLabel> zone, name, state;
    void bind(Bindings& file) override {
        file.member("zone", zone);
        file.member("name", name);
        file.member("state", state);
    }
};

}  // namespace

void ChooseServerLayer::bind(Bindings& file) {
    file.member("background", m_background);
    file.member("mask", m_mask);
}

bool ChooseServerLayer::init() {
    listenToTouches(-1, false);
    // Loaded before the table is placed, since listPlace reads the position of m_background.
    loadDesignerFile(*this, "select_the_server_ccbi");

    auto table = create<TableView>(this, kList);
    table->setDelegate(this);
    table->setBounces(false);
    table->setPosition(listPlace().x, listPlace().y);
    addChild(table);
    table->reloadData();
    listenTo(kServersCame, this, [this, table = table.get()] {
        // Copy and table change together: rows and taps index m_servers, so rows of the old list
        // could point to the wrong server.
        m_servers = ServerListConfig::GetInstance()->servers();
        table->reloadData();
    });

    if (const auto back = create_sprite("ssback_png")) {
        back->setPosition(m_mask->position());
        addChild(back, 10);
    }
    for (const char* key : {"UI_Effects_0021_plist", "UI_Effects_0022_plist"})
        if (const auto light = Particles::fromFile(client_res_config::GetInstance()->FindByKey(key))) {
            light->setPosition(330, 30);
            addChild(light, 11);
        }
    return true;
}

Rect ChooseServerLayer::listPlace() const {
    // Subtracting half the list's height of 280 centres it vertically on the background, while its
    // left edge lies at half the background's x. A background at (320, 480) gives x from 160 to
    // 450 and y from 340 to 620.
    const Point middle = m_background->position();
    return Rect({middle.x / 2, middle.y - 140}, kList);
}

Ref<TableCell> ChooseServerLayer::cellAt(TableView& table, int index) {
    static constexpr Color kNames[] = {{240, 255, 255}, {255, 255, 0}, colours::good,   colours::bad,
                                       {255, 0, 255},   {255, 127, 0}, {255, 255, 255}, {0, 255, 255}};
    auto cell = table.freeCell();
    if (!cell)
        cell = create<TableCell>();
    // A reused cell still holds the nodes of its former row, which would show through the new one.
    cell->removeAllChildren();

    const S_ServerConfig& server = m_servers[static_cast<std::size_t>(index)];
    ChooseServerCell row;
    if (const auto root = Load_CCBI_File(designerFileOf("select_the_server_item_ccbi"), &row))
        cell->addChild(root);
    row.zone->setText(server.zone);
    row.name->setText(server.name);
    // Rows past the eighth have no entry here and keep the colour of the design.
    if (index < static_cast<int>(std::size(kNames)))
        row.name->setColor(kNames[index]);
    row.state->setText(parseServerState(server.state));
    row.state->setColor(parseServerColor(server.state));
    return cell;
}

void ChooseServerLayer::cellTouched(TableView&, TableCell& cell, bool outOfView) {
    if (outOfView)
        return;
    playClick();
    const S_ServerConfig& server = m_servers[static_cast<std::size_t>(cell.index())];
    CoverScene::setServer(server);
    g_lander.waitLonger(0);  // resets the time to wait for answers: the previous server may have been slower
    // The title reads this index only while no server id is saved; the id below takes precedence.
    settings().setInteger("Default_Server_Idx", cell.index());
    settings().setInteger("Cur_Selected_Server_Id", server.id);
    settings().flush();
    JumpScene(SCENE_COVER);
}

void ChooseServerLayer::touchEnded(Touch& touch) {
    // The start of the touch decides, so a drag that begins on the list and ends beside it doesn't
    // leave the page.
    if (!listPlace().contains(touch.start(*this)))
        JumpScene(SCENE_COVER);
}
