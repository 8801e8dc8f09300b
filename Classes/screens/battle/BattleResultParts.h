// What the screens after a battle share: the kind of battle and the boss.
#pragma once

#include <string>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/names.h"
#include "Classes/ui/LevelProgressBar.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Name and kind of the battle that was fought.
void writeBattleName(const Ref<TextLabel>& name, const Ref<TextLabel>& kind);
// Where the experience stands in its level; in the highest one the bar is full.
void showExperience(LevelProgressBar& bar, int experience);
// The stage's boss where the layout has its marker.
void showStageBoss(Node& screen, const Ref<Sprite>& marker);

inline void write(const Ref<TextLabel>& label, int number) {
    write(label, std::to_string(number));
}
