// Shows who fights whom before the replay of a league battle.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Runs its private steps in the order of their declaration; each one starts the next after a
// delay, so a changed step must still pass control on, or EndShow is never reached.
class LeagureBattleStart : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

private:
    void BeginMoveCard();
    void BeginMoveName();
    void BeginStampVS();
    void BeginLighting();
    static void EndShow();

    Ref<Label> m_leftName, m_rightName;
    Ref<Sprite> m_leftBig, m_leftSmall, m_rightBig, m_rightSmall, m_vs;
    Ref<Node> m_lighting;
};
