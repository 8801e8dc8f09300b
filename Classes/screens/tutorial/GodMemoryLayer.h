// The story shown on the first visit to skills or equipment. Afterwards the feature's page opens.
#pragma once

#include "Classes/screens/tutorial/Lesson.h"

enum ENUM_GOD_MEMORY { GOD_MEMORY_SKILL, GOD_MEMORY_EQUIPMENT };

class GodMemoryLayer : public Lesson {
public:
    GodMemoryLayer();
    // Sets which story the next instance tells.
    static void setMainStage(ENUM_GOD_MEMORY stage);
};
