// The box that asks for confirmation before a bet is placed; it names the chosen player, stake and reward.
#pragma once

#include <functional>
#include <string>

#include "Classes/ui/PopBox.h"

struct LeagueGambleData {
    std::string playerName, stake, reward;
};

class LeagueGambleBox : public ModalLayer, public DesignerOwner {
public:
    bool init() override;  // false if the layout is missing; `create` then returns null
    void bind(Bindings& file) override;
    void setFunc(std::function<void()> sure, const LeagueGambleData& data);

private:
    void close(const std::function<void()>& then);
    void DrawContent(const LeagueGambleData& data);

    std::function<void()> m_sure;
    Ref<ControlButton> m_sureBtn, m_cancelBtn;
    Ref<Label> m_playerName1, m_playerName2, m_playerName3, m_gambleFund, m_reward;
    Ref<Label> m_ttf1, m_ttf2, m_ttf3, m_ttf4;  // texts placed right after a value
};
