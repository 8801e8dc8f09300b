// Parts that the screens after a battle share: the stage's name, the experience bar, the boss's picture.
#pragma once

#include <string>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/names.h"
#include "Classes/ui/LevelProgressBar.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Writes name and kind of the stage that was fought.
void writeBattleName(const Ref<TextLabel>& name, const Ref<TextLabel>& kind);
// Shows the progress within the player's level; at the highest level the bar is full.
void showExperience(LevelProgressBar& bar, int experience);
// Adds the picture of the stage's last boss at the layout's marker, if the stage has a boss.
void showStageBoss(Node& screen, const Ref<Sprite>& marker);

inline void write(const Ref<TextLabel>& label, int number) {
    write(label, std::to_string(number));
}
