// The page where a hero's skill is raised.
#include "Classes/screens/cards/SkillUpLayer.h"

#include "Classes/core/state/CardState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"

// Raises one skill of one card, both picked on the page before and read from skillState at
// construction. The state of the upgrade is looked up afresh each time through upgrade(), so a
// change in the card data shows at the next showUpgrade.
SkillUpLayer::SkillUpLayer()
    : SkillBench("skill_up_ccbi",
                 ReqAddMaterial{.targetKind = ReqAddMaterial::ofCard,
                                .targetId = skillState().selectCardId,
                                .skillId = skillState().selectSkillId},
                 SCENE_SKILLS) {}

// The skill is found by its id, while upgradeOf needs its position in the card's list. A missing
// card or skill gives a default SkillUpgrade.
SkillUpgrade SkillUpLayer::upgrade() const {
    const CardData* card = my_card_data_manager.GetByID(whose().targetId);
    if (!card)
        return {};
    const auto skill = std::ranges::find(card->skills, whose().skillId, &SkillData::skillId);
    return skill == card->skills.end()
               ? SkillUpgrade{}
               : upgradeOf(*card, static_cast<std::size_t>(skill - card->skills.begin()));
}

void SkillUpLayer::askToRaise() {
    // The page's button needs enough gold, but a purchase of materials calls this function too.
    if (g_my_player_info.gold < upgrade().gold)
        return showReason(
            *this, {e_command::equipSkillUp, e_command::ackEquipSkillUp, AckEquipSkillUp::tooLittleGold});
    requestOnce(*this, e_command::skillUp, ReqSkillUp{.cardId = whose().targetId, .skillId = whose().skillId},
                {}, [this] { showUpgrade(); });
}

void SkillUpLayer::OnSkillUpCallback(SkillUpResult& reply) {
    // Any value but 0 counts as success.
    if (reply.success != 0)
        showRaised();
    else
        forbid();
}
