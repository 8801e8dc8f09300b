// The page where a skill of equipment is raised.
#pragma once

#include "Classes/ui/SkillBench.h"

class EquipSkillUp : public SkillBench {
public:
    EquipSkillUp();
    void OnEquipSkillUpCallback(AckEquipSkillUp& reply) override;
    void OnMyEquipListCallback(AckMyEquip&) override { showUpgrade(); }

protected:
    SkillUpgrade upgrade() const override;
    void askToRaise() override;
    std::string buyTitle() const override { return "EquipmentAutoFillMaterialTip"; }
};
