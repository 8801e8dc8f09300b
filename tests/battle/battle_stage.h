// A battle field with the game's own tables and two teams, on which records are played.
#pragma once

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattlePlayer.h"
#include "Classes/core/names.h"
#include "engine/base/files.h"
#include "share/include/CardConfig.h"
#include "share/include/SkillConfig.h"
#include "tests/support/battle_field.h"
#include "tests/support/game_tables.h"
#include "tests/support/stage.h"

class BattleStageTest : public StageTest, public BattlePlayerDelegate {
protected:
    static constexpr std::uint32_t kMine = 100, kTheirs = 200;  // a card's id minus its slot

    BattleStageTest() {
        setWritablePath(testing::TempDir());
        ResetBattle();
        const auto heroes = CardConfig::GetInstance()->GetAllID();
        BattleProgress teams{.enemy_team_cards = std::vector<BattleCardData>(9),
                             .player_team_cards = std::vector<BattleCardData>(9)};
        for (const std::uint32_t slot : {0u, 2u, 3u, 5u, 7u}) {
            teams.player_team_cards[slot].card_data = hero(kMine + slot, heroes[slot]);
            teams.enemy_team_cards[slot].card_data = hero(kTheirs + slot, heroes[slot + 10]);
        }
        setField(teams);
    }
    ~BattleStageTest() override { ResetHolder(); }

    void OnFinishBattlePlayer(const BattleProgress&) override { ++finished; }

    // Replaces the field by a new one with the teams of a record.
    void setField(const BattleProgress& record) {
        if (layer)
            layer->removeFromParent();
        layer = create<BattleLayer>();
        stage->addChild(layer);
        takePlaces(*layer, record);
        m_childrenAtRest = layer->children().size();
    }
    // Plays a record quickly until it has ended or `seconds` of game time have passed.
    void playToTheEnd(const BattleProgress& record, double seconds = 3000) {
        finished = 0;
        director().setTimeScale(5);
        player.Play(record, layer);
        for (; seconds > 0 && !finished; seconds -= 0.5)
            director().frame(0.1);
        director().setTimeScale(1);
    }
    HeroCard& card(std::uint32_t id) const { return *layer->GetHeroCard(id); }
    // Whether all effects have been removed from the field.
    bool isTidy() {
        play(10);
        return layer->children().size() <=
               m_childrenAtRest + 3;  // the last killer's head and number of kills stay
    }

    Ref<BattleLayer> layer;
    BattlePlayer player{this};
    int finished = 0;

private:
    static CardData hero(std::uint32_t id, int kind) {
        return {.id = id, .configId = static_cast<std::uint32_t>(kind), .life = 1000, .star = 1};
    }
    TableSet::Use m_use{gameTables()};
    std::size_t m_childrenAtRest = 0;
};
