// The page with the skills of the player's equipment.
#include "Classes/screens/equipment/EquipSkillMenu.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/EquipSkills.h"
#include "Classes/ui/Screen.h"

namespace {

// Supplies a skill board with the player's equipment: `owners` picks the pieces, `skillCount` and
// `fill` describe the rows of the chosen one, and `open` leads to the upgrade. Skills are looked
// up by id at each call, and a piece that no longer exists counts as one without skills. The
// selection lives in `equipSkillState`, outside the page.
std::vector<SkillData> skillsOfPiece(std::uint32_t equipId) {
    const EquipData* equip = my_equip_data_manager.GetByID(equipId);
    return equip ? skillsOf(*equip) : std::vector<SkillData>();
}

}  // namespace

EquipSkillMenu::EquipSkillMenu()
    : SkillBoard("fit_up_skill_board_ccbi", "fit_up_skill_board_item_ccbi", equipSkillState().selectEquipId,
                 equipSkillState().offset) {}

void EquipSkillMenu::bind(Bindings& file) {
    file.member("no_equip_with_skill_tip", m_empty);
    // Both ways out clear the stored selection and offset, so the next visit starts afresh; the
    // jump in `open` keeps them.
    const auto reset = [] { equipSkillState() = {}; };
    file.button("returnCallback", leadTo(SCENE_HOME, reset));
    file.button("toCardSkills", leadTo(SCENE_SKILLS, reset));
}

Ref<OwnedStrip> EquipSkillMenu::makeStrip(Point place, OwnedStrip::Chosen chosen, Size view) const {
    return create<EquipStrip>(place, std::move(chosen), view);
}

IdList EquipSkillMenu::owners() const {
    IdList pieces = GetEquipmentAllSortedId(true, false, false);
    // Leaves only pieces with at least one skill, so a chosen owner has a row to show.
    std::erase_if(pieces, [](std::uint32_t id) { return skillsOfPiece(id).empty(); });
    return pieces;
}

std::size_t EquipSkillMenu::skillCount() const {
    return skillsOfPiece(owner()).size();
}

void EquipSkillMenu::fill(SkillRow& row, std::size_t skill) const {
    const std::vector<SkillData> skills = skillsOfPiece(owner());
    // A row beyond the last skill gets an empty record instead of reading past the end.
    row.show(skill < skills.size() ? skills[skill] : SkillData());
}

void EquipSkillMenu::open(std::size_t skill) {
    const EquipData* equip = my_equip_data_manager.GetByID(owner());
    const std::vector<SkillData> skills = skillsOfPiece(owner());
    if (!equip || skill >= skills.size())
        return;
    // A skill on its last level only brings a notice; the stored choice and the page stay as they
    // are.
    if (upgradeOf(*equip, skills[skill].skillId).isLast)
        return ShowLightweightNotification(LocalizedText("MaxLevelWaring"));
    equipSkillState().selectSkillId = skills[skill].skillId;
    JumpScene(SCENE_EQUIP_SKILL_UP);
}
