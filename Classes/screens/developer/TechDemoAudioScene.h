// A developer test of music and sounds: a menu that plays, pauses and stops them, and changes their volumes.
#pragma once

#include "Classes/core/names.h"
#include "engine/menu.h"

class TechDemoAudioScene : public Layer {
public:
    bool init() override;
    void onExit() override;
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;

private:
    Ref<Menu> m_itemMenu;
    Point m_beginPos;
    int m_soundId = 0;
};
