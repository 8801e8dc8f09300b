// The map.
#include "Classes/screens/pve/MapLayer.h"

#include <algorithm>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/screens/pve/MapScrollViewCell.h"
#include "Classes/ui/Screen.h"

namespace {

// Shows the open maps of one kind as the pages of a book, and keeps the page reached for each kind
// in pveState(). init() settles the kind and the list of maps, and makeBook() connects the book to
// makeLand(), which builds a page, and showName(), which records and names it. Page numbers are
// indexes into m_maps, which isn't changed after init().
constexpr float kRoomAbove = 170;  // a page is this much higher than its picture
constexpr Point kPlace{10, 48};

bool ifMapCanOpen(const MapConfig& map) {
    // One open place is enough to open the map.
    return std::ranges::any_of(map.fields,
                               [](const auto& field) { return pveState().ifFieldCanOpen(field.second); });
}

std::vector<int> openMaps(int type) {
    const BattleConfigClient& table = *BattleConfigClient::GetInstance();
    std::vector<int> maps =
        type == kActivityMaps ? table.getActivityMapIdList() : table.getOrdinaryMapIdList();
    // Maps that are closed or have no entry in the table get no page: of the ids 1, 2 and 3 with 2
    // closed, page 1 shows map 3.
    std::erase_if(maps, [&table](int id) {
        const MapConfig* const map = table.getMapConfig(id);
        return !map || !ifMapCanOpen(*map);
    });
    return maps;
}

}  // namespace

void leaveToMap() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    // Going back is enough if the map came before. Otherwise the events are opened, with childType
    // reset first so that no earlier choice remains.
    if (scenes.pageBefore() == SCENE_MAP)
        return scenes.goBack();
    activityState().childType = 0;
    scenes.goBack(SCENE_ACTIVITIES);
}

void MapLayer::bind(Bindings& file) {
    m_arrows.bind(file);
    file.member("normalBtn", m_normalBtn);
    file.member("normalText", m_normalText);
    file.member("activityBtn", m_activityBtn);
    file.member("activityText", m_activityText);
    file.member("mapName", m_mapName);
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("activityCallback", [this] { activityCallback(); });
    file.button("normalCallback", [] { openMap(kOrdinaryMaps); });
}

bool MapLayer::init() {
    // Any other value counts as ordinary, so m_mapType is one of two known kinds when lastPage()
    // uses it as an index.
    m_mapType = pveState().mapType == kActivityMaps ? kActivityMaps : kOrdinaryMaps;
    m_maps = openMaps(m_mapType);
    addBackground(*this);
    loadDesignerFile(*this, "bigmap_box_ccbi");
    for (Node* const node : std::initializer_list<Node*>{m_normalBtn, m_normalText})
        node->setVisible(m_mapType == kActivityMaps);
    for (Node* const node : std::initializer_list<Node*>{m_activityBtn, m_activityText})
        node->setVisible(m_mapType == kOrdinaryMaps);
    // Comes after the layout is loaded, because the book needs its arrows and showName() writes to
    // its label.
    makeBook();
    if (m_mapType == kActivityMaps)
        hearRenewal(*this, [this] { m_book->reloadData(); });  // their places open and close on the hour
    return true;
}

void MapLayer::disableBtn() {
    for (const auto& button : {m_normalBtn, m_activityBtn})
        button->setEnabled(false);
}

void MapLayer::activityCallback() {
    if (should_be_locked(SCENE_ACTIVITY_MAP))
        return ShowLightweightNotification(LocalizedText("map_activity_limit_tip"));
    openMap(kActivityMaps);
}

// --- the pages

void MapLayer::makeBook() {
    // Pages are sized by the picture of one map: a picture 800 high gives pages 970 high. If it
    // can't be loaded, the size of the layer is used.
    Size land = contentSize();
    if (const auto measure = create_sprite("map_01_jpg"))
        land = {measure->contentSize().width, measure->contentSize().height + kRoomAbove};
    m_book = create<PageBook>(land);
    // Both callbacks must be set before show(), which opens the book at the page where the player
    // left it.
    m_book->make = [this](int page) { return makeLand(page); };
    m_book->turned = [this](int page) { showName(page); };
    m_book->setPosition(kPlace);
    addChild(m_book, -1);
    m_book->setArrows(m_arrows);
    m_book->show(static_cast<int>(m_maps.size()), lastPage());
}

Ref<Node> MapLayer::makeLand(int page) {
    const MapConfig* const map = BattleConfigClient::GetInstance()->getMapConfig(m_maps[page]);
    // Stays empty on the last page. MapScrollViewCell takes an empty `next` as the sign that no
    // open map follows.
    std::function<void()> next;
    if (page + 1 < std::ssize(m_maps))
        next = [this] { m_book->turn(1); };
    return map ? create<MapScrollViewCell>(*map, next) : nullptr;
}

void MapLayer::showName(int page) {
    // Without any open map there is no page to name, and m_maps[page] would be out of range.
    if (page >= std::ssize(m_maps))
        return;
    // lastPage() returns a reference, so this writes straight into pveState(), separately for each
    // kind of map.
    lastPage() = page;
    write(m_mapName, BattleConfigClient::GetInstance()->getMapName(m_maps[page]));
}

int& MapLayer::lastPage() const {
    return pveState().mapPages[static_cast<std::size_t>(m_mapType)];
}
