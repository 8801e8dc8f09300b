// The smithy's main page.
#include "Classes/screens/equipment/EquipmentMainScene.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/Smithy.h"
#include "Classes/ui/Screen.h"

// Leads from the smithy to its other screens by button, or to the catalogue when its reply
// arrives, while init() loads the layout and places the sparks.
void EquipmentMainScene::bind(Bindings& file) {
    file.member("headPic", m_headPic);
    file.button("button1CallBack", leadTo(SCENE_EQUIP_BAG));
    // The upgrade state is emptied, so that page doesn't start with choices from an earlier visit.
    file.button("button2CallBack", leadTo(SCENE_EQUIP_UPGRADE, [] { equipUpgradeState() = {}; }));
    file.button("button3CallBack", leadTo(SCENE_EQUIP_CATALOGUE));
    file.button("button4CallBack", leadTo(SCENE_EQUIP_PAPERS));
    file.button("dressCallback", leadTo(SCENE_EQUIP_ARMY));
    file.button("returnCallback", leadTo(SCENE_HOME));
}

bool EquipmentMainScene::init() {
    loadDesignerFile(*this, "fit_out_ccbi");
    m_headPic->setVisible(false);
    addSparks(*this, m_headPic->position());
    hearReplies(*this);
    return true;
}

void EquipmentMainScene::OnRequestComposedEquipmentListCallBack(AckEquipSign&) {
    JumpScene(SCENE_EQUIP_CATALOGUE);
}
