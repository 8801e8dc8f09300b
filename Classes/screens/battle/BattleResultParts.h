// What the screens after a battle share: the star bonus, the gold split by it, the kind of battle and the
// boss.
#pragma once

#include <string>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/names.h"
#include "Classes/net/records/BattleRecord.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Stars that the game can show.
int starsOf(const BattleResult& result);
std::string starBonusText(int stars);

// Part of the gold is a bonus for the stars.
struct GoldSplit {
    int base = 0, bonus = 0;
};
GoldSplit splitGold(int gain, int stars);

// Name and kind of the battle that was fought.
void writeBattleName(const Ref<TextLabel>& name, const Ref<TextLabel>& kind);
// The stage's boss where the layout has its marker.
void showStageBoss(Node& screen, const Ref<Sprite>& marker);

inline void write(const Ref<TextLabel>& label, int number) {
    write(label, std::to_string(number));
}
