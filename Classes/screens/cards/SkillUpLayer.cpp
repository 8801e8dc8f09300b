// Raising a hero's skill.
#include "Classes/screens/cards/SkillUpLayer.h"

#include "Classes/core/Rewards.h"
#include "Classes/core/state/CardState.h"
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/ui/Screen.h"

namespace {

constexpr int kOfCard = 0;

SkillData* findSkill(std::uint32_t cardId, std::uint32_t skillId) {
    CardData* card = my_card_data_manager.GetByID(cardId);
    if (!card)
        return nullptr;
    const auto skill = std::ranges::find(card->skills, skillId, &SkillData::skillId);
    return skill == card->skills.end() ? nullptr : &*skill;
}

}  // namespace

SkillUpLayer::SkillUpLayer()
    : SkillBench("skill_up_ccbi",
                 ReqAddMaterial{.targetKind = kOfCard,
                                .targetId = skillState().selectCardId,
                                .skillId = skillState().selectSkillId},
                 SCENE_SKILLS) {}

SkillLesson SkillUpLayer::lesson() const {
    const CardData* card = my_card_data_manager.GetByID(whose().targetId);
    const SkillData* skill = findSkill(whose().targetId, whose().skillId);
    return skill ? lessonOf(*card, static_cast<std::size_t>(skill - card->skills.data())) : SkillLesson{};
}

void SkillUpLayer::askToRaise() {
    requestOnce(*this, e_command::skillUp, ReqSkillUp{.cardId = whose().targetId, .skillId = whose().skillId},
                [this] { showLesson(); });
}

void SkillUpLayer::OnSkillUpCallback(SkillUpResult& reply) {
    if (reply.success == 0)
        return;
    applyReward(reply);
    if (SkillData* skill = findSkill(reply.cardId, reply.skillId))
        skill->skillLevel = reply.skillLevel;
    showRaised();
}
