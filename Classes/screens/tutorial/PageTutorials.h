// Tutorials on the first visit to a screen: the friends' gifts, and the arena's own team. Those screens
// save that the tutorial was shown.
#pragma once

#include "Classes/screens/tutorial/Lesson.h"

class FriendGiftTutorial : public Lesson {
public:
    FriendGiftTutorial();
};

class PVPTeamTutorial : public Lesson {
public:
    PVPTeamTutorial();
};
