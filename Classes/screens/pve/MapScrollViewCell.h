// One land of the map, with its own layout. In it, the tag of a place's button is the place's id (in
// `FieldConfig`); the tags of the place's other nodes are ten times that id plus a `Part` (in the .cpp file).
#pragma once

#include <functional>
#include <map>

#include "Classes/ui/ActivityHours.h"
#include "Classes/ui/NamedParts.h"
#include "engine/particles.h"
#include "share/include/BattleConfigClient.h"

class MapScrollViewCell : public Layer, public DesignerOwner, public NamedParts {
public:
    // `next` turns to the next land; empty if no further land is open.
    explicit MapScrollViewCell(const MapConfig& map, std::function<void()> next = {});
    bool init() override;
    void bind(Bindings& file) override;

private:
    void showOrdinary(const MapConfig& map);
    void showActivity(const MapConfig& map);
    void showProgress(const FieldConfig& field);
    void showWait(int fieldId, ControlButton& button, const TimeWait& wait);
    void showGate();
    void lightWhilePressed(ControlButton& button);
    void mapClickCallback(int fieldId);

    void gather(Node& node);
    void setShown(int fieldId, int part, bool isShown);
    template <class T>
    T* numbered(int number) const {
        const auto node = m_numbered.find(number);
        return node == m_numbered.end() ? nullptr : dynamic_cast<T*>(node->second);
    }

    const int m_mapId;
    const std::function<void()> m_next;
    std::map<int, Node*> m_numbered;  // nodes by tag
    Ref<Particles> m_touchLight;
};
