// The map.
#include "Classes/screens/pve/MapLayer.h"

#include <algorithm>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/screens/pve/MapScrollViewCell.h"
#include "Classes/ui/Screen.h"

namespace {

constexpr float kRoomAbove = 170;  // a page is this much higher than its picture
constexpr Point kPlace{10, 48};
constexpr float kTurnSeconds = 0.3f;

bool ifMapCanOpen(const MapConfig& map) {
    return std::ranges::any_of(map.fields,
                               [](const auto& field) { return pveState().ifFieldCanOpen(field.second); });
}

std::vector<int> openMaps(int type) {
    const BattleConfigClient& table = *BattleConfigClient::GetInstance();
    std::vector<int> maps =
        type == kActivityMaps ? table.getActivityMapIdList() : table.getOrdinaryMapIdList();
    std::erase_if(maps, [&table](int id) {
        const MapConfig* const map = table.getMapConfig(id);
        return !map || !ifMapCanOpen(*map);
    });
    return maps;
}

int hourNow() {
    const std::tm now = engine::localTime(serverNow());
    return now.tm_yday * 24 + now.tm_hour;
}

}  // namespace

void leaveToMap() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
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
    m_mapType = pveState().mapType == kActivityMaps ? kActivityMaps : kOrdinaryMaps;
    m_maps = openMaps(m_mapType);
    addBackground(*this);
    loadDesignerFile(*this, "bigmap_box_ccbi");
    const auto show = [](Node* node, bool isShown) {
        if (node)
            node->setVisible(isShown);
    };
    for (Node* const node : std::initializer_list<Node*>{m_normalBtn, m_normalText})
        show(node, m_mapType == kActivityMaps);
    for (Node* const node : std::initializer_list<Node*>{m_activityBtn, m_activityText})
        show(node, m_mapType == kOrdinaryMaps);
    createTableView();
    if (m_mapType == kActivityMaps)
        hearRenewal(*this, [this, hour = hourNow()]() mutable {
            // The places on event maps open and close on the hour.
            if (const auto now = hourNow(); std::exchange(hour, now) != now)
                m_table->reloadData();
        });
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

void MapLayer::createTableView() {
    if (const auto measure = create_sprite("map_01_jpg"))
        m_page = {measure->contentSize().width, measure->contentSize().height + kRoomAbove};
    m_table = create<TableView>(this, m_page);
    m_table->setDirection(ScrollDirection::horizontal);
    m_table->setBounces(false);
    m_table->setPageWidth(m_page.width);
    m_table->setPosition(kPlace);
    m_table->setDelegate(this);
    m_table->setTouchEnabled(m_maps.size() > 1);
    addChild(m_table, -1);
    m_arrows.turn(*m_table, [this](int step) { turnTo(m_current + static_cast<unsigned>(step)); });
    const auto last = static_cast<unsigned>(std::max<std::size_t>(1, m_maps.size()) - 1);
    showPage(std::min(pveState().mapPages[static_cast<std::size_t>(m_mapType)], last));
    m_table->setOffset({-m_page.width * static_cast<float>(m_current), 0});
    m_table->reloadData();
}

Ref<TableCell> MapLayer::cellAt(TableView& table, int index) {
    Ref<TableCell> cell = table.freeCell();
    if (!cell)
        cell = create<TableCell>();
    cell->removeAllChildren();
    const MapConfig* const map = BattleConfigClient::GetInstance()->getMapConfig(m_maps[index]);
    if (!map)
        return cell;
    const auto next = static_cast<unsigned>(index) + 1;
    std::function<void()> turn;
    if (next < m_maps.size())
        turn = [this, next] { turnTo(next); };
    cell->addChild(create<MapScrollViewCell>(*map, turn));
    return cell;
}

void MapLayer::tableScrolled(TableView& table) {
    const float page = (m_page.width / 2 - table.offset().x) / std::max(1.0f, m_page.width);
    if (const auto index = static_cast<unsigned>(std::max(0.0f, page)); index != m_current)
        showPage(index);
}

void MapLayer::showPage(unsigned page) {
    m_current = page;
    m_arrows.show(page > 0, page + 1 < m_maps.size());
    if (page >= m_maps.size())
        return;
    pveState().mapPages[static_cast<std::size_t>(m_mapType)] = page;
    write(m_mapName, BattleConfigClient::GetInstance()->getMapName(m_maps[page]));
}

void MapLayer::turnTo(unsigned page) {
    m_table->setOffset({-m_page.width * static_cast<float>(page), 0}, kTurnSeconds);
}
