// The reward for three stars in all stages of a place, and buying further tries of a stage.
#include <algorithm>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/GlobalConfig.h"
#include "share/include/VIPConfig.h"

namespace {

// Compared for equality in `isMastered`, so a battle counts only with exactly this many stars.
constexpr int kAllStars = 3;

// Whether all battles of this type in the place have three stars. False if there are no such battles.
bool isMastered(const Player& player, const FieldConfig& field, int type) {
    // The battles of a place are of several types, and each type is judged by itself.
    const auto isMeant = [type](const auto& battle) { return battle.second.battle_type == type; };
    // `all_of` is true for an empty selection, so without `any_of` a place with no battle of this
    // type would count as mastered.
    return std::ranges::any_of(field.battles, isMeant) &&
           std::ranges::all_of(field.battles, [&](const auto& battle) {
               // Battles of other types pass whatever their result. One that the player hasn't
               // finished is absent from `finishedBattles` and fails, as does one with two stars.
               const auto done = player.finishedBattles.find(battle.first);
               return !isMeant(battle) ||
                      (done != player.finishedBattles.end() && done->second.stars == kAllStars);
           });
}

void reward(World&, Session& session, const Message& request) {
    Player& player = *session.player;
    GetFieldRewardsResult reply{.request = request.as<GetFieldRewards>()};
    // This record identifies a reward by map, place and battle type. It serves both to search the
    // rewards already taken and as the new entry in that list.
    const FieldsRewardData wanted{.mapId = static_cast<std::int32_t>(reply.request.mapId),
                                  .fieldId = static_cast<std::int32_t>(reply.request.fieldId),
                                  .battleType = static_cast<std::int32_t>(reply.request.battleType)};
    const FieldConfig* const field =
        BattleConfigClient::GetInstance()->findField(wanted.mapId, wanted.fieldId);
    const bool isTaken = std::ranges::any_of(player.fieldRewards, [&wanted](const FieldsRewardData& taken) {
        return taken.mapId == wanted.mapId && taken.fieldId == wanted.fieldId &&
               taken.battleType == wanted.battleType;
    });
    // Awards exist for types 0 and 1. Other types stop here, so the choice below can treat
    // everything but 0 as type 1.
    const bool hasReward = wanted.battleType == 0 || wanted.battleType == 1;
    // `field` is tested first because `isMastered` gets a reference to it.
    if (field && hasReward && !isTaken && isMastered(player, *field, wanted.battleType)) {
        earn(player.info.gems, wanted.battleType == 0 ? field->type_0_award : field->type_1_award);
        // Noted together with the payment, so that a repeated request finds the entry and earns
        // nothing.
        player.fieldRewards.push_back(wanted);
        reply.success = true;
    }
    fillIn(reply, player);
    session.send(e_command::getFieldRewardsResult, reply);
}

void reset(World&, Session& session, const Message& request) {
    Player& player = *session.player;
    // The same signed number looks up both the battle's configuration and the player's record of
    // it.
    const auto id = static_cast<int>(request.as<ReqResetBattle>().battleId);
    const BattleConfigStruct* const battle = BattleConfigClient::GetInstance()->FindBattle(id);
    const auto done = player.finishedBattles.find(id);
    ResetBattleResult reply{.battleId = static_cast<std::uint32_t>(id)};
    // Tested before the limit and the price, so this case succeeds without using up one of the
    // day's resets.
    if (done != player.finishedBattles.end() && done->second.battleCount == 0) {
        // No try is used yet, for example because a new day has begun, so the player needn't pay.
        reply.resetCount = static_cast<std::uint32_t>(done->second.resetCount);
        reply.success = true;
    } else if (battle && done != player.finishedBattles.end() &&
               done->second.resetCount <
                   VIPConfig::GetInstance()->GetFieldResetCount(player.info.vipExp, battle->battle_type)) {
        // Asks for the price of the coming reset: with none bought yet it is the price of number
        // 1, after two that of number 3.
        const int price = GlobalConfig::GetInstance()->GetResetBattleToken(battle->battle_type,
                                                                           done->second.resetCount + 1);
        // A negative price counts as free. If the payment fails, the player gets a refusal instead
        // of a `ResetBattleResult`, and both counts stay as they were.
        if (const Lack lack = take(player, {.gems = std::max(0, price)}); lack != Lack::nothing)
            return session.refuse(codeFor(lack));
        done->second.battleCount = 0;
        // Increases the count before copying it, so the answer includes this reset.
        reply.resetCount = static_cast<std::uint32_t>(++done->second.resetCount);
        reply.success = true;
    }
    fillIn(reply, player);
    session.send(e_command::resetBattleResult, reply);
}

}  // namespace

void stagesAnswers(Answers& on) {
    // Clears the tries and the paid resets but leaves the stars, so a mastered place stays
    // mastered. Prices start again from the first reset.
    on.eachDay([](World&, Player& player) {
        for (auto& [id, battle] : player.finishedBattles)
            battle.battleCount = battle.resetCount = 0;
    });
    on(e_command::claimFieldReward, reward);
    on(e_command::resetBattle, reset);
}
