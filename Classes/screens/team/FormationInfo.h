// The formation page, where the player arranges his team before a battle, or only to save the formation.
#pragma once

#include <memory>
#include <vector>

#include "Classes/battle/CombatFieldManager.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/screens/team/BattleStart.h"
#include "Classes/ui/NamedParts.h"

class FormationInfo : public Layer, public DesignerOwner, public NamedParts, public IEventObserver {
public:
    FormationInfo();
    void bind(Bindings& file) override;
    bool init() override;
    void onEnter() override;

    // --- dragging cards
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;

    void OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) override;

private:
    void showTeam();
    void showHelper();
    void refreshAncientDisplay();
    void hide(std::initializer_list<const char*> parts);

    void start_battle_click();
    void save_array_click();
    void return_click();

    const BattleKind& m_kind;
    const bool m_isBattle, m_isCampWar;
    std::unique_ptr<CombatFieldManager> m_field;
    std::vector<std::uint32_t> m_formation;  // card ids by place of the field; 0: empty
    Ref<BattleStart> m_start;
};
