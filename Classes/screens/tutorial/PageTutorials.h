// What a screen explains on the first visit, before it opens: the friends' gifts, and the arena's own team.
// The screens remember that it was told.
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
