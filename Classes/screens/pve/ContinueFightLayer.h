// After a defeat by the world boss: up to five heroes are chosen to fight on. That fight doesn't exist yet.
#pragma once

#include <array>

#include "Classes/core/CardLists.h"
#include "Classes/core/names.h"
#include "Classes/ui/SuperCard.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class ContinueFightLayer : public Layer, public DesignerOwner {
public:
    class CardCell;

    ContinueFightLayer();
    void bind(Bindings& file) override;
    bool init() override;
    bool touchBegan(Touch&) override { return true; }
    bool isModal() const override { return true; }  // takes all touches

private:
    struct Place {
        Ref<ControlButton> button;
        std::uint32_t cardId = 0;
        Ref<SuperCard> card;
    };
    void add(std::uint32_t cardId);
    void clear(Place& place);

    const IdList m_offered;
    std::array<Place, 5> m_places;
};
