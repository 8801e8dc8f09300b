// Plays a lesson step by step: a page appears, a character may speak, a finger points at the place to tap,
// and the tap may start an animation. All timers and callbacks belong to the lesson's nodes, so a screen can
// remove the lesson at any time.
//     const auto lesson = create<Lesson>(std::vector<LessonStep>{
//         {.page = "boot_5.22_0", .talk = {"5_22_0"}},
//         {.page = "boot_5.22_1", .tap = {.button = {"done_btn"}}},
//     });
//     lesson->ended = lesson->skipped = [] { JumpScene(SCENE_FRIENDS); };
//     addChild(lesson);
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/screens/tutorial/LessonPage.h"

class Lesson;

struct LessonStep {
    std::string page = {};                        // key in "boot_pages.xml"; empty: the old page stays
    std::vector<std::string> talk = {};           // keys in "tutorial.xml", said before the tap
    std::function<void(LessonPage&)> draw = {};   // changes the page at the step's beginning
    std::function<void(LessonPage&)> ready = {};  // changes the page after the talk
    LessonTap tap = {};                           // none: the lesson goes on without a tap
    // Runs after the tap. It must call `done` to begin the next step; further calls do nothing.
    std::function<void(Lesson&, std::function<void()> done)> act = {};
};

// Makes a talk box. "tutorial.xml" gives the speaker and the text for each key.
Ref<Node> makeTalk(const std::vector<std::string>& keys, std::function<void()> ended);

class Lesson : public Layer {
public:
    explicit Lesson(std::vector<LessonStep> steps) : m_steps(std::move(steps)) {}
    void onEnter() override;
    bool touchBegan(Touch& touch) override {
        m_touchedStep = m_step;
        return isPlaceToTap(touch);
    }
    void touchEnded(Touch& touch) override;

    std::function<void()> ended;    // called after the last step
    std::function<void()> skipped;  // called when the player presses "Skip"
    MockPlayer player;              // shown in the player bar; steps may change it

    LessonPage* page() const { return m_page; }
    int step() const { return static_cast<int>(m_step); }
    Node* target() const;  // the node to tap now; null while no tap is awaited

private:
    void begin(std::size_t step);
    void turnTo(const std::string& page);
    void awaitTap();
    void press();
    void act();
    bool isPlaceToTap(Touch& touch) const;
    void stop(const std::function<void()>& then);

    const std::vector<LessonStep> m_steps;
    std::size_t m_step = 0, m_touchedStep = 0;
    bool m_hasBegun = false, m_isOver = false;
    bool m_awaitsTap = false;
    bool m_isAnywhere = false;  // a tap anywhere counts
    Ref<LessonPage> m_page;
};
