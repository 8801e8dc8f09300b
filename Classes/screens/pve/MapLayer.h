// The map: each page shows a land, with the places that lead to its stages. Buttons switch between the
// ordinary and the event maps.
#pragma once

#include "Classes/core/names.h"
#include "Classes/ui/PageBook.h"
#include "engine/label.h"

// Leaves the stages or the tower for the page that opened them: the map, or the events.
void leaveToMap();

class MapLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    // Disables the switch between the kinds of maps, for a map inside another page.
    void disableBtn();

private:
    void makeBook();
    Ref<Node> makeLand(int page);
    void showName(int page);
    int& lastPage() const;  // where the player left these maps
    void activityCallback();

    int m_mapType = 0;
    std::vector<int> m_maps;  // ids of the open maps
    Ref<PageBook> m_book;
    Arrows m_arrows;
    Ref<ControlButton> m_normalBtn, m_activityBtn;
    Ref<TextLabel> m_normalText, m_activityText, m_mapName;
};
