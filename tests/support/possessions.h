// Writes what a player of the local server owns in one line, so that tests can compare it; and reads from a
// reply whether the request was granted.
#pragma once

#include <string>

#include "engine/base/text_format.h"
#include "localserver/World.h"

// "111014 L20*2 t0/1/0 s121:3" is a card of level 20 with two stars, one training and skill 121 at level 3.
// Skills of level 1 are left out, and so is the training of an untrained card.
inline std::string textOf(const CardData& card) {
    std::string text = engine::formatText("%d L%d*%d", card.configId, card.level, card.star);
    if (card.trainLevel1 + card.trainLevel2 + card.trainLevel3 > 0)
        text += engine::formatText(" t%d/%d/%d", card.trainLevel1, card.trainLevel2, card.trainLevel3);
    for (const SkillData& skill : card.skills)
        if (skill.skillLevel > 1)
            text += engine::formatText(" s%d:%d", skill.skillId, skill.skillLevel);
    return text;
}

inline std::string textOf(const EquipData& equip) {
    std::string text = engine::formatText("%d+%d", equip.configId, equip.exp);
    for (const SkillData& skill : equip.skills)
        if (skill.skillLevel > 1)
            text += engine::formatText(" s%d:%d", skill.skillId, skill.skillLevel);
    return text;
}

// A player's gold, gems, items, cards and gear, in one line.
inline std::string textOf(const Player& player) {
    std::string text = engine::formatText("gold %d, gems %d", player.info.gold, player.info.gems);
    for (const auto& [id, count] : player.items)
        if (count != 0)
            text += engine::formatText(", %dx%d", count, id);
    for (const auto& [id, card] : player.cards)
        text += " | " + textOf(card);
    for (const auto& [id, equip] : player.equips)
        text += " | " + textOf(equip);
    return text;
}

// Whether a reply tells the client that its request was granted. False for replies that aren't listed here.
inline bool tellsSuccess(const Message& reply) {
    switch (reply.command) {
        case e_command::strengthenResult:
            return reply.as<StrengthenResult>().success;
        case e_command::evolveResult:
            return reply.as<EvolveResult>().success;
        case e_command::trainCardResult:
            return reply.as<TrainCardResult>().result == 0;
        case e_command::cardsTransformed:
            return reply.as<AckTranslateCardAttr>().result == 0;
        case e_command::skillUpResult:
            return reply.as<SkillUpResult>().success;
        case e_command::sellCardResult:
            return reply.as<SellCardResult>().success;
        case e_command::cardDecomposeResult:
            return reply.as<CardDecomposeResult>().success;
        case e_command::cardComposeResult:
            return reply.as<CardComposeResult>().success;
        case e_command::cardExchangeResponse:
            return reply.as<CardExchangeResponse>().success;
        case e_command::ackAddMaterial:
            return reply.as<AckAddMaterial>().result == 0;
        case e_command::ackEquipEvolve:
            return reply.as<AckEquipEvolve>().result == 5;
        case e_command::sellEquipResult:
            return !reply.as<SellEquipResult>().soldEquipIds.empty();
        case e_command::equipComposeResponse:
            return reply.as<EquipComposeResponse>().success;
        case e_command::ackEquipSkillUp:
            return reply.as<AckEquipSkillUp>().result == 0;
        default:
            return false;
    }
}
