// What a won battle gave: experience, gold and up to 15 drops.
#pragma once

#include <array>

#include "Classes/core/BattleGains.h"
#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

// A page that takes the touches that reach it and shows what a battle gave. Its node members are
// filled through bind while onEnter loads the layout, so they can't be used before that.
class RewardLayer : public Layer, public DesignerOwner {
public:
    RewardLayer();
    void onEnter() override;
    void onExit() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch&) override;

private:
    void showTexts();
    void showSlot(std::size_t place, const BattleGains::Thing& thing);
    void addSlotButton(std::size_t place, std::function<void()> clicked);
    void showLevel();
    void suggestArena();
    static void goToArena();
    void plotDialogue();
    static void leave();

    // The size has to match the number of itemN sprites in the layout, since bind asks for each of
    // them by name.
    std::array<Ref<Sprite>, 15> m_slots;
    std::array<Ref<Sprite>, 3> m_stars;
    Ref<TextLabel> m_battleName, m_battleType, m_goldNum, m_attributeNum, m_rewardAdd, m_levelNum;
    Ref<Sprite> m_bossIco, m_levelBarBg;
    Ref<Node> m_places, m_nothing;
    // Set once sharing has returned true; the next touch then leaves.
    bool m_hasAskedToShare = false;
};
