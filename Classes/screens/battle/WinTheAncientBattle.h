// The box that says how the camp war ended for the player's camp, and the check that opens it.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Q9CCB.h"
#include "share/include/LocaleConfig.h"

class WinTheAncientBattle : public ModalLayer {
public:
    bool init() override {
        m_file = create<Q9CCB>(designerFileOf("win_the_war_ccbi"));
        m_file->setSelector("confirm_btn", [this] {
            removeFromParent();
            JumpScene(SCENE_MAIL);
        });
        addChild(m_file);
        return !m_file->children().empty();  // without a layout, no button could close the box
    }
    void setDisplayInfo(bool won) {
        m_file->setSpriteVisible("win_the_war", won);
        m_file->setSpriteVisible("lose_the_war", !won);
        if (!won)
            m_file->setLabelString("battle_complete_tip", LocalizedText("ancientBattleFailTip"));
    }

private:
    Ref<Q9CCB> m_file;
};

// Returns whether the camp war goes on for the player. If it doesn't, shows him how his last war ended or, if
// he has already seen that, a notice.
inline bool campWarGoesOn(Node& page, const AncientRuinsBattleInfo& war) {
    constexpr int kOverPage = 20, kResult = 1071;
    if (war.state == war.goesOn)
        return true;
    if (war.state != war.isOver) {
        showNotice(LocalizedText("ancientRuinsBattleInterfaceErr"));
        return false;
    }
    Node& scene = sceneOf(page);
    if (Node* const old = scene.childByTag(kResult))
        old->removeFromParent();
    if (const auto result = create<WinTheAncientBattle>()) {
        result->setDisplayInfo(war.won);
        scene.addChild(result, kOverPage, kResult);
    }
    return false;
}
