// Raising a skill of equipment.
#include "Classes/screens/equipment/EquipSkillUp.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/equipment/EquipSkills.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"

namespace {

// Empty for what the player isn't told.
const char* refusalOf(int result) {
    switch (result) {
        case 15:
            return "EquipSkillMaterialErr";
        case 16:
            return "EquipSkillLevelErr";
        case 17:
            return "EquipSkillGoldErr";
        default:
            return "";
    }
}

}  // namespace

EquipSkillUp::EquipSkillUp()
    : SkillBench("fit_up_skill_up_ccbi",
                 ReqAddMaterial{.targetKind = ReqAddMaterial::ofEquip,
                                .targetId = equipSkillState().selectEquipId,
                                .skillId = equipSkillState().selectSkillId},
                 SCENE_EQUIP_SKILLS) {}

SkillLesson EquipSkillUp::lesson() const {
    const EquipData* equip = my_equip_data_manager.GetByID(whose().targetId);
    return equip ? lessonOf(*equip, whose().skillId) : SkillLesson{};
}

void EquipSkillUp::askToRaise() {
    requestOnce(*this, e_command::equipSkillUp,
                ReqEquipSkillUp{.equipId = whose().targetId, .skillId = whose().skillId},
                [this] { showLesson(); });
}

void EquipSkillUp::OnEquipSkillUpCallback(AckEquipSkillUp& reply) {
    if (reply.result != 0) {
        showLesson();  // it may be tried again
        if (const std::string refusal = refusalOf(reply.result); !refusal.empty())
            showNotice(LocalizedText(refusal));
        return;
    }
    showRaised();
}

void EquipSkillUp::OnMyEquipListCallback(AckMyEquip&) {
    showLesson();
}
