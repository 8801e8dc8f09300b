// What the arena's pages share: the swords left (a fight costs one) with a button that refills them, how long
// the player's shield lasts, and the start of a fight. A page adds this node, and binds it in its own `bind`:
//     m_swords->bind(file, "SwordNum");
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "engine/designer.h"
#include "engine/label.h"

class ArenaSwords : public Node, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file, const char* count);
    void onEnter() override;
    void refresh();

    // Opens the formation, or offers swords to a player who has none. `from` tells the kind of fight:
    // SCENE_PVP_BATTLE, or SCENE_PVP_REVENGE for a revenge.
    void attack(std::uint32_t playerId, SCENE_ID from);

    void OnAckSelfRankInfoCallback(AckSelfRankInfo&) override { refresh(); }
    void OnMyItemsCallback(MyItems&) override { refresh(); }
    void OnAckFillPvpSwordCallback(AckFillPvpSword& reply) override;

private:
    // Returns the callback that updates the arena's numbers if a purchase was refused or its answer lost.
    std::function<void()> afterPurchase();

    Ref<Label> m_count, m_shieldTime;
    Ref<Node> m_shield;
};
