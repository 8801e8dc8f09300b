// Plays a lesson, step by step: a page appears, somebody may speak, a finger shows one place to tap, and the
// tap may set something in motion. Whatever belongs to a lesson goes with it, so a screen may leave it or
// replace it at any time.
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
    std::string page = {};                        // its key in "boot_pages.xml"; empty: the one before stays
    std::vector<std::string> talk = {};           // keys of "tutorial.xml": this is said first
    std::function<void(LessonPage&)> draw = {};   // what the page shows in this step
    std::function<void(LessonPage&)> ready = {};  // what changes when everything is said
    LessonTap tap = {};                           // none: it goes on by itself
    // What the tap sets in motion. The next step begins with `done`; only the first call counts.
    std::function<void(Lesson&, std::function<void()> done)> act = {};
};

// "tutorial.xml" tells who says it, and what.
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

    std::function<void()> ended;    // after the last step
    std::function<void()> skipped;  // a press on "Skip"
    MockPlayer player;              // that the pages show; steps may change it

    LessonPage* page() const { return m_page; }
    int step() const { return static_cast<int>(m_step); }
    Node* target() const;  // what is to be tapped now; null while nothing is

private:
    void begin(std::size_t step);
    void turnTo(const std::string& page);
    void ask();
    void press();
    void act();
    bool isPlaceToTap(Touch& touch) const;
    void stop(const std::function<void()>& then);

    const std::vector<LessonStep> m_steps;
    std::size_t m_step = 0, m_touchedStep = 0;
    bool m_hasBegun = false, m_isOver = false;
    bool m_isAsking = false;    // a tap is awaited
    bool m_isAnywhere = false;  // and every place is right
    Ref<LessonPage> m_page;
};
