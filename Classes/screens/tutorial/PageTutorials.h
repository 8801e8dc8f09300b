// Two tutorials: about gifts, on the first visit to the list of friends; and about the arena's own team, on
// the team page, from a certain level on. Both pages save that their tutorial was shown.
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
