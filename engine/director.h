// Runs the frames and knows what is on stage.
//
// Order in a frame: input; work from `runOnMainThread`; timers; actions; scene swap; first step of new
// actions; drawing; destroying objects without references. `run` and `replace` only note a scene: at the next
// swap the scene on stage exits, then the scene that was noted last enters.
#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/action.h"
#include "engine/node.h"
#include "engine/timers.h"
#include "engine/touch.h"

namespace engine {

class Canvas;
class Transition;

inline constexpr Size kDesignSize{640, 1136};

class Director {
public:
    // --- scenes
    void run(Ref<Scene> scene) { replace(std::move(scene)); }
    void replace(Ref<Scene> scene, Ref<Transition> transition = nullptr);
    // The scene that will come on stage at the next swap, or else the scene on stage.
    Scene* runningScene() const { return m_next ? m_next.get() : m_stage.get(); }
    Scene* sceneOnStage() const { return m_stage; }
    // Whether the scene on stage will be replaced later in this frame.
    bool isChangingScene() const { return m_stage && m_next && m_next != m_stage; }

    // --- frames
    void frame();                // the clock tells the frame's length
    void frame(double seconds);  // for tests: stops the clock and advances it by `seconds`
    void startAnimation();
    void stopAnimation();
    bool isAnimating() const { return m_animating; }
    // Ends the game at the end of the frame: the scene on stage exits, then `hasEnded` is true.
    void end() { m_ending = true; }
    bool hasEnded() const { return m_ended; }

    float timeScale() const { return m_timeScale; }
    void setTimeScale(float scale) { m_timeScale = scale; }
    void setFrameInterval(double seconds) { m_frameInterval = seconds; }
    double frameInterval() const { return m_frameInterval; }
    void setShowsStatistics(bool shows) { m_showsStatistics = shows; }
    bool showsStatistics() const { return m_showsStatistics; }

    // --- the window
    Size frameSize() const { return m_frameSize; }
    void setFrameSize(Size pixels);
    // Sets the size of the design window, which is scaled evenly to fit into the display and centred there.
    // Nodes beside the design window are drawn, too.
    void setDesignSize(Size points);
    Size designSize() const { return m_designSize; }
    float pixelsPerPoint() const;
    Point fromFrame(Point pixels) const;  // from pixels, y down, to design points, y up
    Point toFrame(Point points) const;

    // --- the parts that nodes talk to
    Timers& timers() { return m_timers; }
    TouchDispatcher& touches() { return m_touches; }

    // Draws the scene on stage and above it the running transition. Either may be null.
    using Drawer = std::function<void(Scene* scene, Transition* transition)>;
    // Returns the previous drawer.
    Drawer setDrawer(Drawer drawer) { return std::exchange(m_drawer, std::move(drawer)); }
    // `poll` is called at the start of each frame, to take the window's events.
    void setInput(std::function<void()> poll) { m_pollInput = std::move(poll); }

private:
    friend class Node;
    friend void resetDirector();
    struct Running {
        ActionRun run;
        Ref<Action> action, asked;  // `asked` was passed by the caller; `action` runs, and may be a copy
        bool hasBegun = false, isNew = true;
    };
    Action* startAction(Node* node, const Ref<Action>& action);
    template <class Matches>
    void stopActions(Matches matches);
    void runFrame();
    void swapScenes();
    void endNow();
    void stepActions(double gameSeconds, double realSeconds, double sinceShown);
    void beginNewActions();

    Ref<Scene> m_stage, m_next;
    Ref<Transition> m_transition, m_nextTransition;
    std::vector<std::unique_ptr<Running>> m_actions;
    std::vector<std::unique_ptr<Running>> m_spareActions;  // records of ended actions, for reuse
    Timers m_timers;
    TouchDispatcher m_touches;
    Drawer m_drawer;
    std::function<void()> m_pollInput;
    Size m_frameSize = kDesignSize, m_designSize = kDesignSize;
    double m_lastFrame = -1, m_shownAt = 0, m_frameInterval = 1.0 / 60;
    float m_timeScale = 1;
    bool m_animating = true, m_freshStart = true, m_freshScene = false, m_ending = false, m_ended = false;
    bool m_showsStatistics = false;
};

// The only director. Tests replace it with a new one by `resetDirector`.
Director& director();
void resetDirector();

}  // namespace engine
