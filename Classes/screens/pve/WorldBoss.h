// The page of the world boss. Nothing in the game opens it yet.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/core/names.h"
#include "engine/designer.h"

class WorldBossLayer : public Layer, public DesignerOwner {
public:
    void bind(Bindings& file) override;
    bool init() override;
    // The heroes outside the team, who can go on fighting after the team's defeat.
    static IdList getAvailableCardList();
};
