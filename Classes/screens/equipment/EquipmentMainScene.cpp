// The smithy.
#include "Classes/screens/equipment/EquipmentMainScene.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/equipment/Smithy.h"
#include "Classes/ui/Screen.h"

void EquipmentMainScene::bind(Bindings& file) {
    file.member("headPic", m_headPic);
    constexpr std::pair<const char*, SCENE_ID> kWays[] = {
        {"button1CallBack", SCENE_EQUIP_BAG},       {"button2CallBack", SCENE_EQUIP_UPGRADE},
        {"button3CallBack", SCENE_EQUIP_CATALOGUE}, {"button4CallBack", SCENE_EQUIP_PAPERS},
        {"dressCallback", SCENE_EQUIP_ARMY},        {"returnCallback", SCENE_HOME}};
    for (const auto& [handler, scene] : kWays)
        file.button(handler, [scene = scene] {
            playClick();
            if (scene == SCENE_EQUIP_UPGRADE)
                equipUpgradeState() = {};
            JumpScene(scene);
        });
}

bool EquipmentMainScene::init() {
    loadDesignerFile(*this, "fit_out_ccbi");
    if (m_headPic) {
        m_headPic->setVisible(false);
        addSparks(*this, m_headPic->position());
    }
    hearReplies(*this);
    return true;
}

void EquipmentMainScene::OnRequestComposedEquipmentListCallBack(AckEquipSign& reply) {
    EquipCatalogueState& catalogue = equipCatalogueState();
    catalogue.composedOnce = {reply.composedConfigIds.begin(), reply.composedConfigIds.end()};
    catalogue.composedListKnown = true;
    JumpScene(SCENE_EQUIP_CATALOGUE);
}
