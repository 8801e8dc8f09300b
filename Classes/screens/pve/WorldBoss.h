// The page of the world boss. He can't be fought yet.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/core/names.h"
#include "engine/designer.h"

class WorldBossLayer : public Layer, public DesignerOwner {
public:
    void bind(Bindings& file) override;
    bool init() override;
    // Heroes outside the team, who may go on when it has lost.
    static IdList getAvailableCardList();
};
