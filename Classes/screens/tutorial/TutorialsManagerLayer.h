// Leads a newcomer from the opening over the first battles to the map, and later through the album: one stage
// after another, going on where the server remembers him.
#pragma once

#include "Classes/screens/tutorial/FresherStages.h"

class TutorialsManagerLayer : public Layer {
public:
    bool init() override;
    void runFresherScene(FRESHER_STAGE stage);

    FRESHER_STAGE stage() const { return m_stage; }
    Lesson* lesson() const { return m_lesson; }

private:
    void finish(const FresherStage& stage);
    void skip(const FresherStage& stage);

    FRESHER_STAGE m_stage = FRESHER_NONE;
    Ref<Lesson> m_lesson;
};
