// The player's details, opened from the bar at the top. Closing only hides them.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/names.h"
#include "engine/base/text_format.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class PlayerInfoPopBox : public Layer, public DesignerOwner {
public:
    // `rename` opens the change of name, which costs gems unless a free change is left.
    explicit PlayerInfoPopBox(std::function<void()> rename) : m_rename(std::move(rename)) {}
    bool init() override;
    void bind(Bindings& file) override;
    bool isModal() const override { return m_isShowing; }
    bool wantsTouches() const override { return m_isShowing; }
    bool touchBegan(Touch&) override { return m_isShowing; }

    void setIsShowing(bool showing);
    bool getIsShowing() const { return m_isShowing; }

    void setCurrentExperience(const std::string& text) { write(m_currentExperience, text); }
    void setNeedExperience(const std::string& text) { write(m_needExperience, text); }
    void setCurrentPower(const std::string& text) { write(m_currentPower, text); }
    void setRecoverTime(const std::string& text) {
        write(m_recoverTime, text);
        m_recoverTime->setVisible(!text.empty());  // hides its caption too
    }
    void setPowerAdd(const std::string& text) { write(m_powerAdd, text); }
    void setAgileAdd(const std::string& text) { write(m_agileAdd, text); }
    void setIntelligenceAdd(const std::string& text) { write(m_intelligenceAdd, text); }
    void setPlayerGold(const std::string& text) { write(m_currentGold, text); }
    void setPlayerDiamond(const std::string& text) { write(m_currentDiamond, text); }
    void setPlayerName(const std::string& text) { write(m_playerName, text); }
    void setPlayerLevel(const std::string& text) { write(m_playerLevel, text); }
    void setId(int id) { write(m_id, formatText("%d", id)); }
    void setLastDay(int days);  // days left of the month card, today included; 0: no card

private:
    void modifyNameBtnClicked();

    const std::function<void()> m_rename;
    Ref<TextLabel> m_recoverTime, m_id, m_currentExperience, m_needExperience, m_currentPower, m_powerAdd,
        m_agileAdd, m_intelligenceAdd, m_haveBuy, m_noBuy, m_lastDay, m_currentDiamond, m_currentGold,
        m_playerName, m_playerLevel;
    Ref<ControlButton> m_modifyPlayerNameBtn, m_returnBtn;
    bool m_isShowing = false;
};

// Part of the fixed interface, though the game doesn't call it: `getIsShowing`.
