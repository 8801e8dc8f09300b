// The page where a skill of equipment is raised.
#include "Classes/screens/equipment/EquipSkillUp.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/equipment/EquipSkills.h"
#include "Classes/ui/Screen.h"

// Raises one skill of one piece of equipment. The piece and the skill are read from
// `equipSkillState()` when the page is built; after that, the methods take both from `whose()`.
EquipSkillUp::EquipSkillUp()
    : SkillBench("fit_up_skill_up_ccbi",
                 ReqAddMaterial{.targetKind = ReqAddMaterial::ofEquip,
                                .targetId = equipSkillState().selectEquipId,
                                .skillId = equipSkillState().selectSkillId},
                 SCENE_EQUIP_SKILLS) {}

// Looks the piece up anew at each call, so a renewed list counts at once. A piece that is gone
// gives an empty upgrade.
SkillUpgrade EquipSkillUp::upgrade() const {
    const EquipData* equip = my_equip_data_manager.GetByID(whose().targetId);
    return equip ? upgradeOf(*equip, whose().skillId) : SkillUpgrade{};
}

void EquipSkillUp::askToRaise() {
    requestOnce(*this, e_command::equipSkillUp,
                ReqEquipSkillUp{.equipId = whose().targetId, .skillId = whose().skillId}, {},
                [this] { showUpgrade(); });
}

void EquipSkillUp::OnEquipSkillUpCallback(AckEquipSkillUp& reply) {
    // Any other result changes nothing here.
    if (reply.result == reply.raised)
        showRaised();
}
