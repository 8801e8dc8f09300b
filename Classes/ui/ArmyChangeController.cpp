// The box in which the player chooses between his team for stages and his team for the arena.
#include "Classes/ui/ArmyChangeController.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/TeamManager.h"
#include "engine/action.h"

namespace {

// Switches the team type held by g_team_manager. init loads the layout, hides its buttons and
// unfolds the frame, and paintButton then shows the buttons that match the current team. A tap on
// a button goes to choose, which stores the team, tells the owner through m_changed and closes the
// box.
constexpr float kStepTime = 0.1f;

}  // namespace

void ArmyChangeController::bind(Bindings& file) {
    file.member("pve", m_pve);
    file.member("pvehighlight", m_pvehighlight);
    file.member("pvp", m_pvp);
    file.member("pvphighlight", m_pvphighlight);
    file.member("arrows", m_arrows);
    file.member("frame", m_frame);
    file.button("pvecallback", [this] { choose(TEAM_PVE); });
    file.button("pvpcallback", [this] { choose(TEAM_PVP); });
}

bool ArmyChangeController::init() {
    const Ref<Node> root = Load_CCBI_File(designerFileOf("fit_out_deploy_troops_lineup_ccbi"), this);
    if (!root)
        return false;
    addChild(root, 100);
    // These stay hidden while the frame unfolds; paintButton reveals the right ones afterwards.
    for (Node* part : std::initializer_list<Node*>{m_pve, m_pvehighlight, m_pvp, m_pvphighlight, m_arrows})
        part->setVisible(false);
    for (const auto& button : {m_pve, m_pvehighlight, m_pvp, m_pvphighlight})
        button->setTouchNumber(kBoxButtonTouch);
    m_frame->setScaleY(0);
    m_frame->runAction(sequence({scaleTo(kStepTime, 1), call([this] { paintButton(); })}));
    return true;
}

// The current team gets its highlighted button and the other team its plain one: for TEAM_PVE,
// m_pvehighlight and m_pvp are shown.
void ArmyChangeController::paintButton() {
    const bool isPve = g_team_manager.getNowTeamType() == TEAM_PVE;
    const auto show = [](const Ref<ControlButton>& button, bool isShown) {
        button->setVisible(isShown);
        if (isShown)
            button->runAction(fadeIn(kStepTime));
    };
    show(m_pve, !isPve);
    show(m_pvehighlight, isPve);
    show(m_pvp, isPve);
    show(m_pvphighlight, !isPve);
    // The arrows keep their place from the layout for the stage team. They never have to move
    // back, since the box is painted once and closes after a choice.
    if (!isPve)
        m_arrows->setPositionY(m_pvp->position().y);
    m_arrows->setVisible(true);
}

void ArmyChangeController::choose(int teamType) {
    // Choosing the current team again just closes the box, without calling m_changed.
    if (static_cast<int>(g_team_manager.getNowTeamType()) != teamType) {
        // The team is stored first, so that m_changed already finds the new one.
        g_team_manager.setNowTeamType(static_cast<e_TeamType>(teamType));
        if (m_changed)
            m_changed();
    }
    // Removal comes last because it may destroy this box.
    removeFromParent();
}

bool ArmyChangeController::touchBegan(Touch&) {
    removeFromParent();
    return true;
}
