// A whole battle as the server has computed it, from the teams to the rewards.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/PlayerInfo.h"
#include "share/include/CardRecords.h"

// Describes a fought or refused battle as nested records, with BattleProgress at the top. It holds
// both teams, then rounds made of attacks, targets, life changes and buffs, and after them the
// drops, kills and result. The teams carry full card data, while the records of the rounds name
// cards by id alone. Each record hands its members to io in one list, and that list, not the order
// of declaration, sets the sequence io sees, so both ends of the connection must agree on it.
struct BattleCardData : Record<BattleCardData> {
    CardData card_data;
    std::uint32_t max_life = 0;
    static bool fields(auto& io, auto& record) { return io(record.card_data, record.max_life); }
};

// The change is signed but the life is not, so adding them directly is unsigned arithmetic: 100
// and -150 give 4294967246 instead of -50. Convert to a signed type first.
struct LifeChange : Record<LifeChange> {
    enum Status : std::uint8_t { alive, dead, down };
    std::uint32_t card_id = 0;
    std::uint32_t current_life = 0;
    std::int32_t change_value = 0;
    // Held as a plain byte, so it can take a value outside Status; code that switches on it needs
    // a default.
    std::uint8_t life_status = alive;
    static bool fields(auto& io, auto& record) {
        return io(record.card_id, record.current_life, record.change_value, record.life_status);
    }
};

// The giver and the holder are separate cards, and every entry of life_side_effect names its own
// card as well, so don't assume that the three agree.
struct BuffEffect : Record<BuffEffect> {
    std::uint32_t releaser_card_id = 0;
    std::uint8_t give_or_clear = 0;  // 1 gives the buff, 0 clears it
    std::uint32_t buff_uid = 0;
    std::uint16_t buff_config_id = 0;
    std::uint32_t holder_card_id = 0;
    std::vector<LifeChange> life_side_effect;
    static bool fields(auto& io, auto& record) {
        return io(record.releaser_card_id, record.give_or_clear, record.buff_uid, record.buff_config_id,
                  record.holder_card_id, record.life_side_effect);
    }
};

// The life change goes to io whatever the kind is, so a dodged or missed hit has the same layout
// as a critical one.
struct CritOrDodge : Record<CritOrDodge> {
    enum Kind : std::uint8_t { ordinary, critical, dodged, missed };
    std::uint8_t kind = ordinary;
    LifeChange life_change;
    static bool fields(auto& io, auto& record) { return io(record.kind, record.life_change); }
};

// Life changes sit in two places: one inside crit_or_dodge and any number in life_changes. Code
// that follows a card's life has to look at both.
struct OneAttackTarget : Record<OneAttackTarget> {
    std::uint32_t to_card_id = 0;
    CritOrDodge crit_or_dodge;
    std::vector<LifeChange> life_changes;
    std::vector<BuffEffect> buff_side_effect;
    static bool fields(auto& io, auto& record) {
        return io(record.to_card_id, record.crit_or_dodge, record.life_changes, record.buff_side_effect);
    }
};

struct OneAttack : Record<OneAttack> {
    std::uint16_t skill_config_id = 0;  // 10000: a normal attack
    std::uint32_t from_card_id = 0;
    std::uint8_t skip_ready = 0;
    std::vector<OneAttackTarget> attack_targets;
    static bool fields(auto& io, auto& record) {
        return io(record.skill_config_id, record.from_card_id, record.skip_ready, record.attack_targets);
    }
};

// Despite its name, buff_effects holds life changes; the records of type BuffEffect are in
// clear_buffs.
struct OneBattleRound : Record<OneBattleRound> {
    std::vector<LifeChange> life_recovers;
    std::vector<LifeChange> buff_effects;
    std::vector<OneAttack> attacks;
    std::vector<BuffEffect> clear_buffs;
    static bool fields(auto& io, auto& record) {
        return io(record.life_recovers, record.buff_effects, record.attacks, record.clear_buffs);
    }
};

struct CardDrop : Record<CardDrop> {
    // The values count from 0, so gold is 2. Inserting a kind before the end would renumber those
    // after it.
    enum Type : std::uint8_t { card, item, gold, equip };
    std::uint8_t drop_type = card;
    std::uint32_t drop_item = 0;
    std::uint32_t drop_count = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.drop_type, record.drop_item, record.drop_count);
    }
};

struct DeadDrop : Record<DeadDrop> {
    std::uint32_t drop_card_id = 0;
    std::vector<CardDrop> card_drops;
    static bool fields(auto& io, auto& record) { return io(record.drop_card_id, record.card_drops); }
};

struct KillRecord : Record<KillRecord> {
    std::uint32_t dead_card_id = 0;
    std::uint32_t killer = 0;
    std::uint8_t killer_record = 0;  // how many cards the killer has beaten by now
    static bool fields(auto& io, auto& record) {
        return io(record.dead_card_id, record.killer, record.killer_record);
    }
};

// It has the same member types as KillRecord, so mixing up the two in a handler that reads only
// these numbers is easy to overlook.
struct MultiKill : Record<MultiKill> {
    std::uint32_t dead_card_id = 0;
    std::uint32_t killer = 0;
    std::uint8_t kill_count = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.dead_card_id, record.killer, record.kill_count);
    }
};

struct BossCard : Record<BossCard> {
    std::uint32_t card_id = 0;
    std::uint32_t card_config_id = 0;
    static bool fields(auto& io, auto& record) { return io(record.card_id, record.card_config_id); }
};

struct AttrAddAfterBattle : Record<AttrAddAfterBattle> {
    std::int16_t add_point = 0;
    // Passed to io like the other members, although nothing here uses it; leaving it out would
    // shift whatever follows.
    std::int16_t reserved = 0;
    static bool fields(auto& io, auto& record) { return io(record.add_point, record.reserved); }
};

// Losses are listed by id, while gained cards and equipment come as complete records that can be
// stored without a further request.
struct BattleResult : Record<BattleResult> {
    std::uint32_t winner_id = 0;
    std::vector<std::uint32_t> dead_card_ids;
    std::uint32_t finish_battle_id = 0;
    std::vector<CardData> new_cards;
    std::vector<EquipData> new_equips;
    PlayerBasicAttributesUpdate attr_update;
    ItemCountUpdate item_update;
    std::uint8_t battle_star = 0;
    std::uint8_t total_round = 0;
    std::uint8_t reserved = 0;
    std::uint8_t total_fall = 0;
    std::uint32_t total_point = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.winner_id, record.dead_card_ids, record.finish_battle_id, record.new_cards,
                  record.new_equips, record.attr_update, record.item_update, record.battle_star,
                  record.total_round, record.reserved, record.total_fall, record.total_point);
    }
};

struct BattleProgress : Record<BattleProgress> {
    // Why a battle is refused. The camp war has its own reasons (`AncientRuinsBattleProgress::Verdict`).
    enum Refusal : std::uint32_t {
        // Starts at 1 because 0 in error_code stands for a battle that was fought.
        noSuchBattle = 1,
        nobodyToFight = 2,
        tooLittlePower = 3,
        closed = 4,
        tooOften = 5,
        shielded = 6
    };
    std::uint32_t enemy_user_id = 0;
    // The position in the list is the slot, so dropping the empty entries would move later cards
    // to wrong slots.
    std::vector<BattleCardData> enemy_team_cards;  // one for each slot; card id 0: an empty slot
    std::vector<BattleCardData> player_team_cards;
    // With four entries, rounds[1] to rounds[3] are played. Check for an empty list before
    // computing size() - 1, which would wrap around.
    std::vector<OneBattleRound> rounds;  // the first one holds the passive buffs and isn't played
    std::vector<DeadDrop> drops;
    std::vector<KillRecord> kill_record;
    std::vector<MultiKill> multi_kill;
    BattleResult result;
    std::vector<BossCard> bosses;
    AttrAddAfterBattle attr_add;
    std::string left_name;
    std::string right_name;
    std::uint32_t battle_id = 0;
    std::uint32_t reserved = 0;
    std::uint32_t left_config_id = 0;
    std::uint32_t right_config_id = 0;
    std::uint32_t error_code = 0;  // a `Refusal`; 0: the battle was fought
    // The list has no conditions and error_code comes last, so a refusal passes through every
    // other member too. A handler has to look at error_code before it uses the teams or the
    // result.
    static bool fields(auto& io, auto& record) {
        return io(record.enemy_user_id, record.enemy_team_cards, record.player_team_cards, record.rounds,
                  record.drops, record.kill_record, record.multi_kill, record.result, record.bosses,
                  record.attr_add, record.left_name, record.right_name, record.battle_id, record.reserved,
                  record.left_config_id, record.right_config_id, record.error_code);
    }
};
