// What every page of the arena has beside its rival: the swords with the button that fills them up, the
// shield, and the way to the fight.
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

    // On to the formation, when a sword is left. `from`: SCENE_PVP_BATTLE for the arena, or the revenge.
    void attack(std::uint32_t playerId, SCENE_ID from);

    void OnAckSelfRankInfoCallback(AckSelfRankInfo&) override;
    void OnMyItemsCallback(MyItems&) override { refresh(); }
    void OnAckFillPvpSwordCallback(AckFillPvpSword& reply) override;
    void OnQuestErrorCallback(ErrorNo&) override { m_offer = nullptr; }

private:
    void buy();
    void askToFillUp();
    void offer(std::function<void()> show);

    std::function<void()> m_offer;  // waits for the price
    Ref<Label> m_count, m_shieldTime;
    Ref<Node> m_shield;
};
