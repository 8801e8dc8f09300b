// One land of the map.
#include "Classes/screens/pve/MapScrollViewCell.h"

#include <algorithm>

#include "Classes/core/ServerClock.h"
#include "Classes/core/state/PveState.h"
#include "Classes/ui/ActivityHours.h"
#include "Classes/ui/Screen.h"
#include "share/include/client_res_config.h"

namespace {

// Builds one land from the layout named in its map, and marks its places as open, closed or won.
// gather() collects the layout's nodes by tag, and showOrdinary() or showActivity() then finds
// them with numbered(). A button has the id of its place as its tag, and the marks of that place
// have ten times the id plus a Part. An empty m_next means that this is the last open map, which
// affects the gate and the light on the newest place. Touching a place stores the choice in
// pveState() and opens its stages.
constexpr Color kClosed{100, 100, 100};
constexpr int kLightZ = 10, kTouchLightZ = 100;
// For place 4 the tags are 40 for the waiting time, 43 for won and 44 for mastered. kParts is the
// step between places, not the number of names here.
enum Part { kWait = 0, kWon = 3, kMastered = 4, kParts = 10 };

Ref<Particles> lightAt(const Node& button, const char* key, int z) {
    auto light = Particles::fromFile(client_res_config::GetInstance()->FindByKey(key));
    if (!light)
        return nullptr;
    light->setPosition(button.position());
    // Added beside the button and not inside it, because position() counts within the button's
    // parent.
    button.parent()->addChild(light, z);
    return light;
}

}  // namespace

MapScrollViewCell::MapScrollViewCell(const MapConfig& map, std::function<void()> next)
    : m_mapId(map.id), m_next(std::move(next)) {}

void MapScrollViewCell::bind(Bindings& file) {
    bindParts(file);
    file.button("mapClickCallback", [this](ControlButton& button, int) { mapClickCallback(button.tag()); });
    file.button("babelTowerCallback", leadTo(SCENE_TOWER));
    // m_next is empty on the last open map and must not be called then; showGate() disables the
    // gate there.
    file.button("nextMapCallback", [this] { m_next(); });
}

bool MapScrollViewCell::init() {
    const MapConfig* const map = BattleConfigClient::GetInstance()->getMapConfig(m_mapId);
    const Ref<Node> root = map ? Load_CCBI_File(map->ccbiName, this) : nullptr;
    // A land that can't be loaded still counts as made, and gives an empty page.
    if (!root)
        return true;
    addChild(root);
    // Must come before the places are shown, because numbered() finds only what has been gathered.
    gather(*root);
    write(part<Label>("mapName"), map->name);
    if (map->map_type == kActivityMaps)
        showActivity(*map);
    else
        showOrdinary(*map);
    showGate();
    return true;
}

// --- places

// Shows the open places and, darkened, the next one. Later places stay hidden.
void MapScrollViewCell::showOrdinary(const MapConfig& map) {
    int newest = 0;
    for (const auto& [id, field] : map.fields) {
        ControlButton* const button = numbered<ControlButton>(id);
        if (!button)
            continue;
        if (pveState().ifFieldCanOpen(field)) {
            lightWhilePressed(*button);
            showProgress(field);
            newest = std::max(newest, id);
            continue;
        }
        // Closed places are hidden with all their marks, tags 10 * id to 10 * id + 9.
        button->setVisible(false);
        for (int part = 0; part < kParts; ++part)
            setShown(id, part, false);
    }
    // Only the last open map lights its newest place. With no open place `newest` is 0, a tag that
    // gather() never stores.
    if (ControlButton* const button = numbered<ControlButton>(newest); button && !m_next)
        lightAt(*button, "UI_Effects_0049_plist", kLightZ);
    // Must follow the loop, which has just hidden this place. With places 1 to 3 open, 4 appears
    // darkened; with none open, 1 does.
    if (ControlButton* const button = numbered<ControlButton>(newest + 1)) {
        button->setVisible(true);
        button->setEnabled(false);
        button->setColor(kClosed);
    }
}

void MapScrollViewCell::showActivity(const MapConfig& map) {
    int openFields = 0;
    for (const auto& [id, field] : map.fields) {
        ControlButton* const button = numbered<ControlButton>(id);
        if (!button)
            continue;
        // A result means that the place is closed now and tells how long to wait; no result means
        // that it is open.
        if (const auto wait = checkTimeInActivity(field, localTime(serverNow()))) {
            showWait(id, *button, *wait);
            continue;
        }
        lightWhilePressed(*button);
        setShown(id, kWait, false);
        // Counts open places, not ids: if only the second and third are open, their names go to
        // activeField1 and activeField2.
        write(part<Label>(formatText("activeField%d", ++openFields)), field.name);
    }
}

void MapScrollViewCell::showProgress(const FieldConfig& field) {
    const FieldProgress progress = pveState().progressIn(field, kNormalStages);
    // A mastered place is also won, so the first mark is held back and only one of the two shows.
    // Elite stages don't count here.
    setShown(field.id, kWon, progress.isWon && !progress.isMastered);
    setShown(field.id, kMastered, progress.isMastered);
}

void MapScrollViewCell::showWait(int fieldId, ControlButton& button, const TimeWait& wait) {
    button.setEnabled(false);
    button.setColor(kClosed);
    if (const auto mask = create_sprite("level_button_mask_png")) {
        mask->setPosition(button.position());
        button.parent()->addChild(mask);
    }
    auto* const label = numbered<Label>(kParts * fieldId + kWait);
    if (!label)
        return;
    // The text is written in any case, but a count of 0 stays hidden. A count of 3 in days gives
    // "3" followed by the texts for days and for opening.
    label->setVisible(wait.count > 0);
    label->setZ(kLightZ);
    label->setText(formatText("%d", wait.count) +
                   LocalizedText(wait.unit == TimeWait::days ? "battle_day" : "battle_hour") +
                   LocalizedText("battle_open"));
}

void MapScrollViewCell::showGate() {
    auto* const button = part<ControlButton>("gateBtn");
    // Not every layout needs a gate. Where a further map is open, the gate stays usable.
    if (!button || m_next)
        return;
    button->setEnabled(false);
    button->setColor(kClosed);
}

// --- touches

void MapScrollViewCell::lightWhilePressed(ControlButton& button) {
    using namespace ButtonEvent;
    button.addHandler(touchDown | upInside | cancel, [this](ControlButton& place, int event) {
        // The old light goes on each of the three events, and only a press makes a new one. So at
        // most one place is lit, and none after release or cancel.
        if (m_touchLight)
            m_touchLight->removeFromParent();
        m_touchLight =
            event == ButtonEvent::touchDown ? lightAt(place, "UI_Effects_0042_plist", kTouchLightZ) : nullptr;
    });
}

void MapScrollViewCell::mapClickCallback(int fieldId) {
    PveState& pve = pveState();
    // The choice must be complete before the jump, because the stage list reads map, place and
    // kind from pveState() as it opens. An ordinary place starts with its normal stages, even if
    // elite ones were viewed last.
    pve.selectField(m_mapId, fieldId);
    const MapConfig* const map = BattleConfigClient::GetInstance()->getMapConfig(m_mapId);
    pve.battleType = map && map->map_type == kActivityMaps ? kActivityStages : kNormalStages;
    JumpScene(SCENE_BATTLE_MENU);
}

// --- nodes of the layout

void MapScrollViewCell::gather(Node& node) {
    for (const Ref<Node>& child : node.children()) {
        // Nodes without a positive tag aren't stored, but their children are still searched.
        if (child->tag() > 0)
            m_numbered.emplace(child->tag(), child.get());
        gather(*child);
    }
}

void MapScrollViewCell::setShown(int fieldId, int part, bool isShown) {
    // A layout may lack some marks; these are passed over.
    if (Node* const node = numbered<Node>(kParts * fieldId + part))
        node->setVisible(isShown);
}
