// The page of a bet on a league battle: who will win, and how much is at stake.
#pragma once

#include <array>

#include "Classes/core/names.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/LeagueMessages.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Lets the player pick one of two sides and a stake for a league battle. Its network callbacks for
// player info, the bet list and league info ignore the message they carry and just call showState,
// so the page is redrawn from state held outside the message.
class LeagureBet : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    void OnPlayInfoCallBack(MyPlayerInfo&) override { showState(); }
    void OnBetResult(BetResult& reply) override;
    void OnLeagueBettedListCallBack(AckBetLeagureList&) override { showState(); }
    void OnLeagueInfoCallback(LeagureInfo&) override { showState(); }

private:
    struct Side {
        Ref<Sprite> check_sp, profile;
        Ref<Label> name, level, score, fight;
        Ref<ControlButton> check_btn;
    };
    void bindSide(Bindings& file, int side);
    void showSide(const Side& side, const LeagurePlayer& player);
    void showState();
    static bool isClosed();
    static std::string stakeInfo();
    static std::string rewardsWait();

    static int min_value() { return 10; }
    static int get_max_stake();
    static int max_value();
    // Both limits are included: 10 passes and 9 doesn't. If max_value() is below 10, no stake is
    // valid, and change then ignores whatever it is given.
    static bool is_valid(int value) { return value >= min_value() && value <= max_value(); }
    // Being static, it can't read the page's own members, so the current stake isn't kept in this
    // object.
    static int value();
    void update_value(int value);
    void change(int value);  // ignores a stake that isn't valid
    void chooseStep(std::size_t step);
    void select_player(int side);
    void fresh_bet_btn();
    void disable_all_btn();

    void bet_click();
    void confirm_bet(const BetOnLeagureBattle& bet);

    std::array<Side, 2> m_sides;
    std::array<Ref<ControlButton>, 2> m_steps;
    Ref<ControlButton> m_minus, m_plus, m_min, m_max, m_bet;
    Ref<Label> m_playerToken, m_maxStake, m_curStake;
    std::size_t m_step = 0;
};
