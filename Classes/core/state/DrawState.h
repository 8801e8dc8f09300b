// The current draw and what it brought.
#pragma once

#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/StoreMessages.h"
#include "share/include/CardRecords.h"

// The kinds of draws, by their numbers in the tables.
enum LotterType {
    DRAW_FRIEND = 3,       // heroes for friend points
    DRAW_GEM = 4,          // heroes for gems
    DRAW_GOLD = 5,         // equipment for gold
    DRAW_TODAY_HERO = 6,   // the draw of the day, for a hero
    DRAW_TODAY_EQUIP = 7,  // the draw of the day, for a piece of equipment
    DRAW_TAVERN = 8,       // a hero from the tavern's guests
    DRAW_GEM_EQUIP = 9,    // equipment for gems
    DRAW_ROCKET = 10,
    DRAW_FREE_FRIEND = 11,
    DRAW_FREE_GEM = 12
};

enum GemLotteryType { GEM_DRAWS_HEROES = 1, GEM_DRAWS_EQUIPMENT };

struct DrawState {
    LotterType m_lotterType = DRAW_FRIEND;
    bool tenAtOnce = false;
    int gemLotteryType = GEM_DRAWS_HEROES;
    bool todayIsEquipment = false;  // the page "draw of the day" draws equipment
    bool isWanted = false;          // the draw is still to be requested; set only by `startDraw`
    // What the last draw brought, in the order shown; kept until the next draw is answered,
    // since the player may return to these results if no answer comes.
    std::vector<CardData> m_new_cards;
    std::vector<ItemData> m_new_items;
    std::vector<EquipData> m_new_equips;
    void take(std::vector<CardData> cards, std::vector<ItemData> items, std::vector<EquipData> equips);
};
inline DrawState& drawState() {
    return state<DrawState>();
}

inline MyLotteryPool& g_lotteryPool = state<MyLotteryPool>();
inline LotteryModeInfo& g_lotteryCardInfo = state<LotteryModeInfo, struct CardDraws>();    // today's hero
inline LotteryModeInfo& g_lotteryEquipInfo = state<LotteryModeInfo, struct EquipDraws>();  // today's gear
