// Raising the skills of cards and equipment, and buying the materials that the player lacks.
#include <algorithm>
#include <string>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/MaterialPrice.h"
#include "share/include/SkillConfig.h"

namespace {

// The limit of 30 holds for cards alone. Equipment gets its limit from the global configuration,
// by quality.
constexpr int kHighestSkill = 30, kGearLessons = 5;  // `kGearLessons`: the cost table's type for equipment

// A skill and what its next level costs.
struct Step {
    // Points into the player's own list of skills, so raising the level through it changes the
    // player. It becomes invalid if that list grows or shrinks.
    SkillData* skill = nullptr;  // null: the card, the equipment or the table doesn't have the skill
    const S_SkillLevelUpMaterial* cost = nullptr;
    // Set only after `cost` has been found, so true also means that `skill` and `cost` aren't
    // null.
    bool isAllowed = false;  // the skill has a next level, and the card's or equipment's level allows it

    // Reads `cost` without a check, so call it only after `isAllowed` has proved true.
    Cost price() const { return {.gold = cost->gold, .items = cost->materials}; }
};

// Finds the skill and the cost of its next level but leaves `isAllowed` false, since cards and
// equipment have different rules for that. The cost is looked up by the present level: going from
// 4 to 5 reads the entry for 4.
Step step(std::vector<SkillData>& skills, std::uint32_t skillId, int type) {
    const auto skill = std::ranges::find(skills, skillId, &SkillData::skillId);
    const S_SkillConfig* kind = SkillConfig::GetInstance()->FindSkill(static_cast<int>(skillId));
    if (skill == skills.end() || !kind)
        return {};
    return {.skill = &*skill,
            .cost = SkillConfig::GetInstance()->FindSkillUpMaterialConfig(static_cast<int>(skill->skillLevel),
                                                                          kind->quality, type)};
}

Step cardStep(Player& player, std::uint32_t cardId, std::uint32_t skillId) {
    CardData* card = findCard(player, cardId);
    const S_CardConfig* kind = card ? kindOf(*card) : nullptr;
    Step next = kind ? step(card->skills, skillId, kind->m_type) : Step();
    // Returns `next` rather than an empty step, so that the answer can still tell the present
    // level of a skill that has no further cost.
    if (!next.cost)
        return next;
    const int level = static_cast<int>(next.skill->skillLevel);
    // The needed card level is in the row of the level to be reached, whereas the cost came from
    // the row of the present one.
    const S_SkillLevelUpConfig* needs = SkillConfig::GetInstance()->FindSkillUpConfig(level + 1);
    // At level 29 the skill can still rise to 30; at 30 it is refused. `needs` is tested before it
    // is read.
    next.isAllowed = level < kHighestSkill && needs &&
                     static_cast<int>(card->level) >= needs->ofQuality(next.cost->skillno);
    return next;
}

Step equipStep(Player& player, std::uint32_t equipId, std::uint32_t skillId) {
    EquipData* equip = findEquip(player, equipId);
    Step next = equip ? step(equip->skills, skillId, kGearLessons) : Step();
    if (!next.cost)
        return next;
    const EquipConfig& equips = *EquipConfig::GetInstance();
    const SkillConfig& skills = *SkillConfig::GetInstance();
    const int kind = static_cast<int>(equip->configId), level = static_cast<int>(next.skill->skillLevel);
    // For equipment of quality 3 this reads the key `max_equip_skill_lv_Q3`.
    const int highest = GlobalConfig::GetInstance()->FindByKeyAsInt("max_equip_skill_lv_Q" +
                                                                    std::to_string(equips.GetQuality(kind)));
    // Past the end of the table its last row goes on applying. If rows are defined up to 10, a
    // skill at level 12 is judged by row 10, not by a row 13.
    const S_SkillLevelUpConfig* needs =
        skills.FindEquipSkillupConfig(std::min(level + 1, skills.GetMaxDefinedEquipSkillLevel()));
    // Like the client, reads the needed level from the column after that of the skill's quality.
    next.isAllowed =
        level < highest && needs && equips.GetLevel(*equip) >= needs->ofQuality(next.cost->skillno + 1);
    return next;
}

void raiseCardSkill(World&, Session& session, const Message& message) {
    const auto request = message.as<ReqSkillUp>();
    Player& player = *session.player;
    SkillUpResult reply{.cardId = request.cardId, .skillId = request.skillId};
    const Step next = cardStep(player, request.cardId, request.skillId);
    // The order matters: `isAllowed` guards the null `cost` in `price()`, and `take` comes last
    // because it charges the player. Nothing after it can refuse the raise.
    if (next.isAllowed && take(player, next.price()) == Lack::nothing) {
        reply.success = 1;
        // Counted after the payment, so the client gets what is left of each material.
        reply.itemCounts = countsOf(player, next.cost->materials);
        ++next.skill->skillLevel;
    }
    reply.skillLevel = next.skill ? next.skill->skillLevel : 0;
    fillIn(reply, player);
    session.send(e_command::skillUpResult, reply);
}

void raiseEquipSkill(World&, Session& session, const Message& message) {
    using enum AckEquipSkillUp::Verdict;
    const auto request = message.as<ReqEquipSkillUp>();
    Player& player = *session.player;
    // The verdict stays `atItsLimit` for each case that `equipStep` doesn't allow, including
    // unknown equipment, an unknown skill or too low an equipment level.
    AckEquipSkillUp reply{.result = atItsLimit, .equipId = request.equipId, .skillId = request.skillId};
    const Step next = equipStep(player, request.equipId, request.skillId);
    if (next.isAllowed) {
        const Lack lack = take(player, next.price());
        reply.result = lack == Lack::nothing ? raised : lack == Lack::gold ? tooLittleGold : materialsMissing;
        // Unlike the answer for cards, this one lists the materials after a failed payment too.
        reply.itemCounts = countsOf(player, next.cost->materials);
        // Adds 1 if the verdict is `raised`, otherwise 0.
        next.skill->skillLevel += reply.result == raised;
    }
    reply.skillLevel = next.skill ? next.skill->skillLevel : 0;
    fillIn(reply, player);
    session.send(e_command::ackEquipSkillUp, reply);
}

// Uses the same step as raising does, so it sells exactly the materials that the next level takes.
// The gold for that level isn't part of the purchase.
void buyMaterials(World& world, Session& session, const Message& message) {
    using enum AckAddMaterial::Verdict;
    const auto request = message.as<ReqAddMaterial>();
    Player& player = *session.player;
    const Step next = request.targetKind == ReqAddMaterial::ofEquip
                          ? equipStep(player, request.targetId, request.skillId)
                          : cardStep(player, request.targetId, request.skillId);
    AckAddMaterial reply{.result = notNeeded};
    if (next.isAllowed) {
        Cost cost;
        std::vector<MailAccessoryCell> missing;
        for (const ItemData& item : next.cost->materials) {
            // If 10 are needed and the player has 7, 3 are bought. With 12 in stock the difference
            // is -2, which becomes 0 so that a surplus doesn't lower the price.
            const int count = std::max(0, item.count - countOf(player, item.itemId));
            // Widened before the multiplication, so that a large count times a high price doesn't
            // overflow an `int`.
            cost.gems +=
                static_cast<long long>(count) * CMaterialPrice::GetInstance()->GetMaterialPrice(item.itemId);
            missing.push_back({.kind = giftItems,
                               .configId = static_cast<std::uint32_t>(item.itemId),
                               .count = static_cast<std::uint32_t>(count)});
        }
        // One payment covers all the materials together, and they are given only once it has
        // succeeded.
        reply.result = take(player, cost) == Lack::nothing ? bought : AckAddMaterial::tooFewGems;
        if (reply.result == bought)
            reply.itemCounts = world.give(player, missing).items;
    }
    fillIn(reply, player);
    session.send(e_command::ackAddMaterial, reply);
}

}  // namespace

void skillsAnswers(Answers& on) {
    on(e_command::skillUp, raiseCardSkill);
    on(e_command::equipSkillUp, raiseEquipSkill);
    on(e_command::buyMaterials, buyMaterials);
}
