// Writes a battle record as text.
#include "Classes/battle/BattleRecordText.h"

#include <type_traits>

namespace {

// Collects the text. `put` appends texts and whole numbers, `write` the fields of a structure.
class RecordText {
public:
    std::string text;

    // The fold appends the parts from left to right, so the text has the order of the arguments.
    void put(const auto&... parts) { (putOne(parts), ...); }

    void write(const CardData& card) {
        put("id=", card.id, ",config_id=", card.configId, ",life=", card.life, ",exp=", card.exp,
            ",level=", card.level, ",star=", card.star);
    }
    void write(const LifeChange& change) {
        put("card_id=", change.card_id, ",current_life=", change.current_life,
            ",life_status=", change.life_status);
    }
    void write(const CardDrop& drop) {
        put("drop_type=", drop.drop_type, ",drop_item=", drop.drop_item, ",drop_count=", drop.drop_count);
    }
    void write(const KillRecord& kill) {
        put("dead_card_id=", kill.dead_card_id, ",killer=", kill.killer,
            ",killer_record=", kill.killer_record);
    }
    void write(const MultiKill& kill) {
        put("dead_card_id=", kill.dead_card_id, ",killer=", kill.killer, ",kill_count=", kill.kill_count);
    }
    void write(const ItemData& item) { put("config_id=", item.itemId, ",number=", item.count); }
    void write(const BattleCardData& card) {
        put(" max_life=", card.max_life, ",card_data:");
        write(card.card_data);
    }
    // This line break and the one from `entries` together leave an empty line after each boss.
    void write(const BossCard& boss) {
        put("card_config_id=", boss.card_config_id, ",card_id=", boss.card_id, "\n");
    }

    void write(const BuffEffect& buff) {
        put("releaser_card_id=", buff.releaser_card_id, ",give_or_clear=", buff.give_or_clear,
            ",buff_uid=", buff.buff_uid, ",buff_config_id=", buff.buff_config_id,
            ",holder_card_id=", buff.holder_card_id, "\n");
        list("life_side_effect", buff.life_side_effect);
    }
    // The heading is written by hand because it says "count=" where `list` would say "size=", and
    // the entries close with "] = ".
    void write(const DeadDrop& drop) {
        put("drop_card_id=", drop.drop_card_id, "\n", "card_drops count=", drop.card_drops.size(), "\n");
        entries("card_drops", "] = ", drop.card_drops);
    }
    void write(const OneAttackTarget& target) {
        put("to_card_id=", target.to_card_id, "\n");
        list("life_changes", target.life_changes);
        list("buff_side_effect", target.buff_side_effect);
    }
    // The list's heading follows on the same line, as in "from_card_id=7,attack_targets size=2".
    // Each target then starts a line of its own.
    void write(const OneAttack& attack) {
        put("skill_config_id=", attack.skill_config_id, ",from_card_id=", attack.from_card_id, ",");
        list("attack_targets", attack.attack_targets);
    }
    void write(const OneBattleRound& round) {
        list("life_recovers", round.life_recovers);
        list("buff_effects", round.buff_effects);
        list("attacks", round.attacks);
        list("clear_buffs", round.clear_buffs);
    }
    // The items begin on the line of the attributes, but `list` ends its text with a line break.
    // So the stars stand on a new line that starts with a comma: ",battle_star=3".
    void write(const BattleResult& result) {
        const PlayerBasicAttributesUpdate& player = result.attr_update;
        put("winner_id=", result.winner_id, ",finish_battle_id=", result.finish_battle_id,
            ",attr_update=level=", player.level, ",exp=", player.exp, ",gold=", player.gold,
            ",rmb=", player.gems, ",power=", player.power, ",item_update=");
        list("items", result.item_update.items);
        put(",battle_star=", result.battle_star, "\n");
    }
    void write(const BattleProgress& battle) {
        put("enemy_user_id=", battle.enemy_user_id, "\n");
        list("enemy_team_cards", battle.enemy_team_cards);
        list("player_team_cards", battle.player_team_cards);
        list("rounds", battle.rounds);
        put("result = ");
        write(battle.result);
        put("\n");
        list("drops", battle.drops);
        // From here on the lists close with a bare "]", so an entry reads "kill_record
        // [0]dead_card_id=5", without the equals sign that the lists above have.
        list("kill_record", battle.kill_record, "]");
        put("\n");
        list("multi_kill", battle.multi_kill, "]");
        put("\n");
        list("bosses", battle.bosses, "]");
        put("\n");
    }

private:
    template <class T>
    void putOne(const T& part) {
        // Numbers must be converted first: `+=` with an integer would append the single character
        // of that code, not its digits.
        if constexpr (std::is_integral_v<T>)
            text += std::to_string(part);
        else
            text += part;
    }
    // Two changes of life give "life_changes size=2", then "life_changes [0]=card_id=..." and
    // "life_changes [1]=card_id=...". An empty list still leaves its heading with size=0.
    template <class T>
    void list(const char* name, const std::vector<T>& items, const char* closing = "]=") {
        put(name, " size=", items.size(), "\n");
        entries(name, closing, items);
    }
    template <class T>
    void entries(const char* name, const char* closing, const std::vector<T>& items) {
        for (std::size_t i = 0; i < items.size(); ++i) {
            put(name, " [", i, closing);
            // The element's type picks the `write` overload, which may call `list` again for
            // nested records. A new kind of record needs its own overload before it can be listed.
            write(items[i]);
            put("\n");
        }
    }
};

}  // namespace

std::string textOf(const BattleProgress& record) {
    RecordText text;
    text.write(record);
    // `text.text` is a member and not a local variable, so without the move the whole text would
    // be copied.
    return std::move(text.text);
}
