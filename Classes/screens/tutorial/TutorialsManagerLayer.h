// Plays the tutorial from the opening to the map, and later the album's tutorial. Resumes at the stage that
// the server has saved.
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
