// The arena's main page: rank, swords, shield and the season's reward, with buttons to the fights, the
// reports, the ranking and the league.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/pvp/ArenaSwords.h"
#include "Classes/ui/Things.h"
#include "Classes/ui/Workshop.h"
#include "engine/control_button.h"
#include "engine/sprite.h"

// Keeps the parts of the arena's main page and the little state that must last between the
// server's answers. Loading the layout fills the references through bind(), and the callbacks then
// repaint: the player's own rank and the season's award restart the countdown, the equipment list
// renews the player's data, and the league's answers update its badge or its entrance.
class PVPMainLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    void OnMyEquipListCallback(AckMyEquip&) override { initPaintInterface(); }
    void OnAckSelfRankInfoCallback(AckSelfRankInfo& reply) override;
    void OnAckReceiveSeasonAwardCallback(AckReceiveSeasonAward& reply) override;
    void OnLeagueInfoCallback(LeagureInfo& reply) override;
    void OnQuestErrorCallback(ErrorNo&) override;
    // This answer and the one about bets both lead to a new count from leagueState(), so they may
    // arrive in either order.
    void OnLeagueRewardInfoCallback(AckLeagureAwardList&) override { updateLeagueRewardNumber(); }
    void OnLeagueBettedListCallBack(AckBetLeagureList&) override { updateLeagueRewardNumber(); }

private:
    void refreshArena();
    void initPaintInterface();
    void paintInterface();

    void startSeason(std::uint32_t seconds);
    void seasonCountDown();
    void lightTreasure(bool isReady);
    void OnSeasonRewardButtonCallback();

    void updateLeagueRewardNumber();
    // Static because it needs only leagueState(); what happens after a false is left to the
    // caller.
    static bool openLeague();
    void leagueButtonCallBack();

    Ref<ArenaSwords> m_swords = create<ArenaSwords>();
    Ref<Label> m_name, m_level, m_gold, m_power, m_rank, m_score, m_leaderLevel;
    CardStage m_leader{.scale = 0.7f};

    Ref<ControlButton> m_treasure;
    Ref<Label> m_countdown, m_seasonGold, m_seasonGems, m_seasonPieces, m_seasonBooks;
    Ref<Sprite> m_seasonRuns;
    std::optional<std::int64_t> m_seasonEnd;  // empty until the server has sent it
    // Empty until lightTreasure() first runs, so that its first call is never taken for a
    // repetition.
    std::optional<bool> m_isReady;
    std::vector<Ref<Node>> m_lights;  // light effects around the chest

    Ref<ControlButton> m_league;
    Ref<CountBadge> m_leagueBadge;
    // The first stays set once the entrance effect has been started. The second is set while a
    // click on the league waits for an answer.
    bool m_isLeagueLit = false, m_wantsLeague = false;
};
