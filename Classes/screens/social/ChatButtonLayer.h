// The floating button that opens the chat. Once the player has dragged the button, it keeps that place on all
// screens. New messages make it blink until the chat is opened (`ChatHelper::playNewMessageAction`).
#pragma once

#include "Classes/core/names.h"
#include "engine/control_button.h"

class ChatButtonLayer : public Layer {
public:
    bool init() override;
    void onEnter() override;
    void startNewMessageAction();
    void stopNewMessageAction();

    void visit(Canvas& canvas) override;
    bool wantsTouches() const override { return m_button && isVisibleWithAncestors() && !isCovered(); }
    bool isHit(const Touch& touch) const override;
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;

private:
    bool isCovered() const;

    Ref<ControlButton> m_button;
    bool m_isBlinking = false;
    bool m_isDragged = false;  // the current touch has moved the button
};
