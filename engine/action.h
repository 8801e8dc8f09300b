// Actions change a node over time: `node.runAction(sequence({fadeIn(0.3f), call([this] { open(); })}))`.
//
// The first step of an action comes before the next drawing and takes no time: it reads the start values and
// applies what has no duration (place, show, hide), but makes no calls. In a sequence, an action that ends
// leaves the rest of the frame's time to the next. An action is copied when it is run again.
#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

#include "engine/node.h"

namespace engine {

class Animation;

// One action running on one node.
struct ActionRun {
    Node* node = nullptr;
    bool isFirstStep = false;  // the first step: sets values, makes no calls
    bool stopped = false;      // a call has stopped the action: it must not go on
};

class Action : public Object {
public:
    int tag = -1;

    virtual Ref<Action> copy() const = 0;
    // Sets the action back to its beginning. The node does not change until the next `step`.
    virtual void restart() = 0;
    // Advances by `seconds`. Returns the time left over if the action has ended, else `kGoesOn`.
    virtual double step(ActionRun& run, double seconds) = 0;

    static constexpr double kGoesOn = -1;

    // Returns the action itself the first time, later a copy: each run needs an object of its own.
    static Ref<Action> own(const Ref<Action>& action);

private:
    bool m_owned = false;
};

// An action of a fixed length. `progress` gets the part that is done: 0 to 1, or beyond with `elasticInOut`.
class TimedAction : public Action {
public:
    explicit TimedAction(double seconds) : m_length(seconds) {}
    double length() const { return m_length; }
    void restart() override { m_begun = false; }
    double step(ActionRun& run, double seconds) override;

    // Reads the node's start values.
    virtual void begin(Node&) {}
    virtual void progress(Node& node, float part) = 0;

private:
    double m_length;
    double m_elapsed = 0;
    bool m_begun = false;
};

// Plays an action at another speed. `factor` may be changed while the action runs.
class Speed : public Action {
public:
    Speed(const Ref<Action>& inner, float factor) : factor(factor), m_inner(own(inner)) {}
    float factor;
    Ref<Action> copy() const override;
    void restart() override;
    double step(ActionRun& run, double seconds) override;

private:
    Ref<Action> m_inner;
};

// Calls a function with the node that runs the action. `execute` calls the function at once.
class Call : public Action {
public:
    explicit Call(std::function<void(Node*)> work) : m_work(std::move(work)) {}
    void execute(Node* node = nullptr) const;
    Ref<Action> copy() const override;
    void restart() override {}
    double step(ActionRun& run, double seconds) override;

private:
    std::function<void(Node*)> m_work;
};

// --- flow
Ref<Action> delay(float seconds);
Ref<Call> call(std::function<void()> work);
Ref<Call> callWithNode(std::function<void(Node*)> work);
Ref<Action> sequence(std::vector<Ref<Action>> actions);
Ref<Action> together(std::vector<Ref<Action>> actions);
Ref<Action> repeat(Ref<Action> action, int times);
Ref<Action> forever(Ref<Action> action);
Ref<Speed> speed(Ref<Action> action, float factor);

// --- place, scale, turn. Actions whose names end in "By" add up when several run on one node.
Ref<Action> moveTo(float seconds, Point position);
Ref<Action> moveBy(float seconds, Point offset);
Ref<Action> place(Point position);
Ref<Action> jumpBy(float seconds, Point offset, float height, int hops);
// Control points and end are offsets from the start.
Ref<Action> bezierBy(float seconds, Point control1, Point control2, Point end);
Ref<Action> scaleTo(float seconds, float x, float y);
Ref<Action> scaleBy(float seconds, float x, float y);  // a second one with 1 / x and 1 / y undoes it
inline Ref<Action> scaleTo(float seconds, float scale) {
    return scaleTo(seconds, scale, scale);
}
inline Ref<Action> scaleBy(float seconds, float scale) {
    return scaleBy(seconds, scale, scale);
}
Ref<Action> rotateTo(float seconds, float degrees);
Ref<Action> rotateBy(float seconds, float degrees);

// --- look
Ref<Action> fadeIn(float seconds);   // from 0 to 255, whatever the opacity was
Ref<Action> fadeOut(float seconds);  // from 255 to 0
Ref<Action> fadeTo(float seconds, int opacity);
Ref<Action> tintTo(float seconds, Color color);
Ref<Action> show();
Ref<Action> hide();
Ref<Action> removeSelf();
Ref<Action> animate(Ref<Animation> animation);

// --- pace
Ref<Action> easeOut(Ref<Action> action, float rate);  // progress = (part of the time) ^ (1 / rate)
Ref<Action> elasticInOut(Ref<Action> action, float period = 0.3f);
Ref<Action> bounceInOut(Ref<Action> action);

}  // namespace engine
