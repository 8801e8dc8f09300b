// The rewards of a battle between players: both players, the arena's score, gold and things. A touch leads
// back to the page where the player found his opponent.
#pragma once

#include <array>
#include <string>

#include "Classes/core/BattleGains.h"
#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class PVPWinLayer : public Layer, public DesignerOwner {
public:
    PVPWinLayer();
    bool init() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch&) override;

private:
    struct Side {
        Ref<Label> name, level;
        Ref<Sprite> head, laurels;
        void show(const std::string& playerName, int playerLevel, int cardConfigId, int stars) const;
    };
    void showEnemy();
    void showResult();
    void showSlot(std::size_t place, const BattleGains::Thing& thing);

    Side m_own, m_enemy;
    Ref<Label> m_gold, m_score, m_starBonus;
    std::array<Ref<Sprite>, 3> m_stars;
    std::array<Ref<Sprite>, 8> m_slots;
    bool m_hasLeft = false;
};
