// A page with the team of a player in a ranking, and with buttons for the players ranked before and after
// him. The page covers the ranking, which stays beneath:
//     showRankedPlayer(*this, playerIds, index);
#pragma once

#include <cstdint>
#include <vector>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/EnemyTeam.h"
#include "Classes/ui/PopBox.h"

// `players`: the whole ranking, in its order. `place`: the index of the player to show first.
void showRankedPlayer(Node& ranking, std::vector<std::uint32_t> players, std::size_t place);

class TopPlayerInfoLayer : public ModalLayer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnAckTop100PlayerInfoCallback(ResPVPFormat& reply) override;
    void OnQuestErrorCallback(ErrorNo& error) override;

private:
    void ask();
    void step(int places);
    void enableSteps();
    void OnBackButtonCallback();

    EnemyTeam m_team;
    Ref<Label> m_name, m_rank, m_score, m_power;
    Ref<ControlButton> m_before, m_after;
};
