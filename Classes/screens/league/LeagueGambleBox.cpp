// The box that asks for confirmation before a bet is placed.
#include "Classes/screens/league/LeagueGambleBox.h"

#include "Classes/ui/Screen.h"

void LeagueGambleBox::bind(Bindings& file) {
    file.member("sureBtn", m_sureBtn);
    file.member("cancelBtn", m_cancelBtn);
    file.member("playerName1", m_playerName1);
    file.member("playerName2", m_playerName2);
    file.member("playerName3", m_playerName3);
    file.member("gambleFund", m_gambleFund);
    file.member("reward", m_reward);
    file.member("ttf1", m_ttf1);
    file.member("ttf2", m_ttf2);
    file.member("ttf3", m_ttf3);
    file.member("ttf4", m_ttf4);
    file.button("OnSureClicked", [this] { close(m_sure); });
    file.button("OnCancelClicked", [this] { close({}); });
}

bool LeagueGambleBox::init() {
    if (!loadDesignerFile(*this, "pvp_challenge_the_popup_box_ccbi"))
        return false;
    for (const auto& button : {m_sureBtn, m_cancelBtn})
        button->setTouchNumber(kBoxButtonTouch);
    return true;
}

void LeagueGambleBox::setFunc(std::function<void()> sure, const LeagueGambleData& data) {
    m_sure = std::move(sure);
    DrawContent(data);
}

void LeagueGambleBox::DrawContent(const LeagueGambleData& data) {
    for (const auto& label : {m_playerName1, m_playerName2, m_playerName3})
        write(label, data.playerName);
    write(m_gambleFund, data.stake);
    write(m_reward, data.reward);
    constexpr float kGap = 6;
    for (const auto& [words, value] : {std::pair(m_ttf1, m_gambleFund), std::pair(m_ttf2, m_playerName2),
                                       std::pair(m_ttf3, m_reward), std::pair(m_ttf4, m_playerName3)})
        words->setPositionX(value->position().x + value->contentSize().width + kGap);
}

void LeagueGambleBox::close(const std::function<void()>& then) {
    removeFromParent();
    if (then)
        then();
}
