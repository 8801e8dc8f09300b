// The story that a feature tells on the player's first visit: how a skill grows, or what gear is good for.
// Then the feature itself opens.
#pragma once

#include "Classes/screens/tutorial/Lesson.h"

enum ENUM_GOD_MEMORY { GOD_MEMORY_SKILL, GOD_MEMORY_EQUIPMENT };

class GodMemoryLayer : public Lesson {
public:
    GodMemoryLayer();
    // Which of them comes next.
    static void setMainStage(ENUM_GOD_MEMORY stage);
};
