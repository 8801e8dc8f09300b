// All actions except `animate`: flow, movement, look and pace.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/action.h"
#include "engine/base/log.h"

namespace engine {
namespace {

// Turns passing time into changes of a node. `restart` sets an action back and `step` advances it;
// containers such as `Sequence` hand the seconds down to their parts, and a part hands back what
// it didn't use, or `kGoesOn` if it isn't done. Timed actions read the node's start values in
// their first step after a restart, then set the node from the part of the time that is done. The
// functions at the end build these objects. Progress is stored in the action itself, so
// `Action::own` keeps two users from sharing one object.
constexpr double kNearly = 1e-5;  // seconds: sums of frame times may miss the exact length by rounding

// --- flow

std::vector<Ref<Action>> ownAll(const std::vector<Ref<Action>>& actions) {
    // Missing parts are reported and left out, so the containers can call their parts without
    // testing for null.
    std::vector<Ref<Action>> owned;
    owned.reserve(actions.size());
    for (const Ref<Action>& action : actions)
        if (report(action != nullptr, "a part of an action is missing"))
            owned.push_back(Action::own(action));
    return owned;
}

std::vector<Ref<Action>> copyAll(const std::vector<Ref<Action>>& actions) {
    std::vector<Ref<Action>> copies;
    copies.reserve(actions.size());
    for (const Ref<Action>& action : actions)
        copies.push_back(action->copy());
    return copies;
}

class Sequence : public Action {
public:
    explicit Sequence(std::vector<Ref<Action>> actions) : m_actions(std::move(actions)) {}
    Ref<Action> copy() const override { return create<Sequence>(copyAll(m_actions)); }
    void restart() override {
        m_next = 0;
        if (!m_actions.empty())
            m_actions.front()->restart();
    }
    double step(ActionRun& run, double seconds) override {
        while (m_next < m_actions.size()) {
            // The time left over goes straight to the next part: with parts of 0.3 and 0.5
            // seconds, a step of 0.4 ends the first and moves the second on by 0.1.
            seconds = m_actions[m_next]->step(run, seconds);
            if (seconds < 0 || run.stopped)
                return kGoesOn;
            // A part is reset only when its turn comes. It then reads its start values from the
            // node as the part before has left it.
            if (++m_next < m_actions.size())
                m_actions[m_next]->restart();
        }
        return seconds;
    }

private:
    std::vector<Ref<Action>> m_actions;
    std::size_t m_next = 0;
};

// Gives each part the same seconds. `m_ended` remembers which parts are done, so that they aren't
// stepped again while longer ones go on.
class Together : public Action {
public:
    explicit Together(std::vector<Ref<Action>> actions)
        : m_actions(std::move(actions)), m_ended(m_actions.size()) {}
    Ref<Action> copy() const override { return create<Together>(copyAll(m_actions)); }
    void restart() override {
        m_ended.assign(m_actions.size(), false);
        for (const Ref<Action>& action : m_actions)
            action->restart();
    }
    double step(ActionRun& run, double seconds) override {
        bool goesOn = false;
        double left = seconds;
        for (std::size_t i = 0; i < m_actions.size(); ++i) {
            if (m_ended[i])
                continue;
            const double rest = m_actions[i]->step(run, seconds);
            if (run.stopped)
                return kGoesOn;
            m_ended[i] = rest >= 0;
            goesOn = goesOn || rest < 0;
            // Parts of 0.2 and 0.5 seconds in a step of 0.6 leave 0.4 and 0.1, so 0.1 is handed
            // on. A part that goes on makes this -1, but then `goesOn` decides the result.
            left = std::min(left, rest);
        }
        return goesOn ? kGoesOn : left;  // the longest action decides how much time is left
    }

private:
    std::vector<Ref<Action>> m_actions;
    std::vector<bool> m_ended;
};

class Repeat : public Action {
public:
    Repeat(Ref<Action> inner, int times) : m_inner(std::move(inner)), m_times(times) {}
    Ref<Action> copy() const override { return create<Repeat>(m_inner->copy(), m_times); }
    void restart() override {
        m_done = 0;
        m_inner->restart();
    }
    double step(ActionRun& run, double seconds) override {
        // One step can hold several rounds: an inner action of 0.1 seconds in a step of 0.25 ends
        // twice and is 0.05 into its third round. With 0 times the loop is skipped and all the
        // time is handed back.
        while (m_times < 0 || m_done < m_times) {
            const double rest = m_inner->step(run, seconds);
            if (rest < 0 || run.stopped)
                return kGoesOn;
            // For an endless repeat the short circuit leaves `m_done` untouched, so it can't
            // overflow however long the action runs.
            if (m_times < 0 || ++m_done < m_times)
                m_inner->restart();
            // `rest >= seconds` means that the round took no time. The last round of a counted
            // repeat doesn't stop here, so what follows it in a sequence starts in the same step.
            if (rest >= seconds && (m_times < 0 || m_done < m_times))
                return kGoesOn;  // an action without a duration runs once a frame: else `forever` would hang
            seconds = rest;
        }
        return seconds;
    }

private:
    Ref<Action> m_inner;
    int m_times;  // -1: for ever
    int m_done = 0;
};

class Delay : public TimedAction {
public:
    using TimedAction::TimedAction;
    Ref<Action> copy() const override { return create<Delay>(length()); }
    void progress(Node&, float) override {}
};

// --- actions that are a function of their progress

// Calls `progress` with the part that is done and with what `begin` has read from the node.
template <class Start>
class Follow : public TimedAction {
public:
    using Begin = std::function<Start(Node&)>;
    using Progress = std::function<void(Node&, const Start&, float)>;
    Follow(double seconds, Begin begin, Progress progress)
        : TimedAction(seconds), m_begin(std::move(begin)), m_progress(std::move(progress)) {}
    // The start value isn't copied: the copy reads its own when it begins.
    Ref<Action> copy() const override { return create<Follow>(length(), m_begin, m_progress); }
    void begin(Node& node) override { m_start = m_begin(node); }
    void progress(Node& node, float part) override { m_progress(node, m_start, part); }

private:
    Begin m_begin;
    Progress m_progress;
    Start m_start{};
};

// The type of the start value is whatever `begin` returns: a `Point` for `moveTo`, an `int` for
// `fadeTo`.
template <class Begin, class Progress>
Ref<Action> follow(double seconds, Begin begin, Progress progress) {
    using Start = std::invoke_result_t<Begin, Node&>;
    return create<Follow<Start>>(seconds, std::move(begin), std::move(progress));
}

// Moves a node along a path, given as offsets from the start. Keeps what other actions add to the position.
class MoveAlong : public TimedAction {
public:
    using Way = std::function<Point(float)>;
    MoveAlong(double seconds, Way way) : TimedAction(seconds), m_way(std::move(way)) {}
    Ref<Action> copy() const override { return create<MoveAlong>(length(), m_way); }
    void begin(Node& node) override { m_start = m_last = node.position(); }
    void progress(Node& node, float part) override {
        // A position other than the one set last time means that something else has moved the
        // node, and the start is shifted by as much. If this action left x at 125 and it is now
        // 135, a start of 100 becomes 110, and the path goes on from there.
        if (const Point now = node.position(); now != m_last)
            m_start = m_start + (now - m_last);
        m_last = m_start + m_way(part);
        node.setPosition(m_last);
    }

private:
    Way m_way;
    Point m_start, m_last;
};

class ScaleBy : public TimedAction {
public:
    ScaleBy(double seconds, Point factor) : TimedAction(seconds), m_factor(factor) {}
    Ref<Action> copy() const override { return create<ScaleBy>(length(), m_factor); }
    void begin(Node& node) override { m_start = m_last = {node.scaleX(), node.scaleY()}; }
    void progress(Node& node, float part) override {
        const Point now{node.scaleX(), node.scaleY()};
        // Scales combine by multiplying, so a foreign change is taken as a ratio: if 1.5 was set
        // and 3 is found, a start of 1 becomes 2. From a scale of 0 no ratio can be formed, so the
        // start stays as it is.
        if (now.x != m_last.x && m_last.x != 0)
            m_start.x *= now.x / m_last.x;
        if (now.y != m_last.y && m_last.y != 0)
            m_start.y *= now.y / m_last.y;
        // The factor itself grows evenly from 1: with a factor of 3, half the time gives twice the
        // start scale.
        m_last = {m_start.x * (1 + (m_factor.x - 1) * part), m_start.y * (1 + (m_factor.y - 1) * part)};
        node.setScale(m_last.x, m_last.y);
    }

private:
    Point m_factor, m_start, m_last;
};

class RotateBy : public TimedAction {
public:
    RotateBy(double seconds, float degrees) : TimedAction(seconds), m_degrees(degrees) {}
    Ref<Action> copy() const override { return create<RotateBy>(length(), m_degrees); }
    void begin(Node& node) override { m_start = m_last = node.rotation(); }
    void progress(Node& node, float part) override {
        // Adds what others have turned the node since the last step; the difference is 0 if nobody
        // has.
        m_start += node.rotation() - m_last;
        m_last = m_start + m_degrees * part;
        node.setRotation(m_last);
    }

private:
    float m_degrees, m_start = 0, m_last = 0;
};

// An action without a duration. Unlike `Call`, it also works in the first step, before the next drawing.
class Instant : public Action {
public:
    // Hands back all the seconds, so a sequence goes on to its next part within the same step.
    explicit Instant(std::function<void(Node&)> work) : m_work(std::move(work)) {}
    Ref<Action> copy() const override { return create<Instant>(m_work); }
    void restart() override {}
    double step(ActionRun& run, double seconds) override {
        m_work(*run.node);
        return seconds;
    }

private:
    std::function<void(Node&)> m_work;
};

// --- pace

class Ease : public TimedAction {
public:
    using Pace = std::function<float(float)>;
    // The base class is initialised before the members, so the length is read before `inner` is
    // moved away.
    Ease(Ref<TimedAction> inner, Pace pace)
        : TimedAction(inner->length()), m_inner(std::move(inner)), m_pace(std::move(pace)) {}
    Ref<Action> copy() const override {
        return create<Ease>(Ref<TimedAction>(static_cast<TimedAction*>(m_inner->copy().get())), m_pace);
    }
    void begin(Node& node) override { m_inner->begin(node); }
    // Only `begin` and `progress` of the inner action are used, never its `step`: the clock is
    // that of `Ease`. At the end the curve is bypassed, so the inner action gets exactly 1 and
    // reaches its target without a rounding error.
    void progress(Node& node, float part) override { m_inner->progress(node, part >= 1 ? 1 : m_pace(part)); }

private:
    Ref<TimedAction> m_inner;
    Pace m_pace;
};

// Needs a `TimedAction`, whose `progress` can be driven from outside. A sequence, a repeat or a
// `Speed` is reported and comes back uneased, so it still runs at its plain pace.
Ref<Action> ease(const Ref<Action>& action, Ease::Pace pace) {
    const Ref<Action> owned = Action::own(action);
    auto* timed = dynamic_cast<TimedAction*>(owned.get());
    if (!report(timed != nullptr, "only an action with one length of its own can be eased"))
        return owned;
    return create<Ease>(Ref<TimedAction>(timed), std::move(pace));
}

// Four parabolas that meet at height 1, since k * third * third is 1. The later ones dip to 0.75,
// 0.9375 and 0.984375, each halfway through its arc. At t = third, for example, the second gives
// 0.25 + 0.75 = 1, and the last is back at 1 when t is 1.
float bounceOut(float t) {
    constexpr float k = 7.5625f, third = 1 / 2.75f;
    if (t < third)
        return k * t * t;
    if (t < 2 * third)
        return k * (t - 1.5f * third) * (t - 1.5f * third) + 0.75f;
    if (t < 2.5f * third)
        return k * (t - 2.25f * third) * (t - 2.25f * third) + 0.9375f;
    return k * (t - 2.625f * third) * (t - 2.625f * third) + 0.984375f;
}

// The four weights add up to 1; t = 0 gives `start` and t = 1 gives `end`.
Point bezier(Point start, Point control1, Point control2, Point end, float t) {
    const float u = 1 - t;
    return start * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
}

std::uint8_t blend(int from, int to, float part) {
    // Rounds to the nearest step instead of cutting off: halfway from 0 to 255 is 127.5 and
    // becomes 128.
    return static_cast<std::uint8_t>(std::lround(from + (to - from) * part));
}

}  // namespace

Ref<Action> Action::own(const Ref<Action>& action) {
    const Ref<Action> owned = action->m_owned ? action->copy() : action;
    // `copy` builds a new object whose tag is -1, so the tag must be carried over here.
    owned->tag = action->tag;
    owned->m_owned = true;
    return owned;
}

double TimedAction::step(ActionRun& run, double seconds) {
    // Start values are read here and not in `restart`, which has no node.
    if (!m_begun) {
        m_begun = true;
        m_elapsed = 0;
        begin(*run.node);
    }
    m_elapsed += seconds;
    // Ten steps of 0.1 add up to slightly less than 1, and the tolerance still ends a one-second
    // action there. An action of length 0 also ends here, before the division below.
    if (m_elapsed + kNearly >= m_length) {
        progress(*run.node, 1);
        // Within the tolerance the difference can be slightly negative, which the caller would
        // take for `kGoesOn`.
        return std::max(0.0, m_elapsed - m_length);
    }
    progress(*run.node, static_cast<float>(m_elapsed / m_length));
    return kGoesOn;
}

Ref<Action> Speed::copy() const {
    return create<Speed>(m_inner->copy(), factor);
}

void Speed::restart() {
    m_inner->restart();
}

double Speed::step(ActionRun& run, double seconds) {
    const double rest = m_inner->step(run, seconds * factor);
    // The rest is in the inner action's time and is turned back into real time. With factor 2, a
    // step of 0.5 gives the inner action 1 second; if it needs 0.8, the rest of 0.2 is 0.1 real
    // seconds. The test of `factor` avoids a division by 0 while the action is halted.
    return rest < 0 || factor <= 0 ? rest : rest / factor;
}

void Call::execute(Node* node) const {
    if (m_work)
        m_work(node);
}

Ref<Action> Call::copy() const {
    return create<Call>(m_work);
}

double Call::step(ActionRun& run, double seconds) {
    // Reporting `kGoesOn` keeps the call pending, so a sequence waits at this part and makes the
    // call in its next step.
    if (run.isFirstStep)
        return kGoesOn;
    // The work may stop the running action, which is why the containers test `run.stopped` after
    // stepping a part.
    execute(run.node);
    return seconds;
}

Ref<Action> delay(float seconds) {
    return create<Delay>(seconds);
}

Ref<Call> call(std::function<void()> work) {
    return create<Call>([work = std::move(work)](Node*) { work(); });
}

Ref<Call> callWithNode(std::function<void(Node*)> work) {
    return create<Call>(std::move(work));
}

Ref<Action> sequence(std::vector<Ref<Action>> actions) {
    return create<Sequence>(ownAll(actions));
}

Ref<Action> together(std::vector<Ref<Action>> actions) {
    return create<Together>(ownAll(actions));
}

Ref<Action> repeat(Ref<Action> action, int times) {
    // A negative count would mean "for ever" to `Repeat`, so it becomes 0 here.
    return create<Repeat>(Action::own(action), std::max(times, 0));
}

Ref<Action> forever(Ref<Action> action) {
    return create<Repeat>(Action::own(action), -1);
}

Ref<Speed> speed(Ref<Action> action, float factor) {
    return create<Speed>(action, factor);
}

Ref<Action> moveTo(float seconds, Point position) {
    return follow(
        seconds, [](Node& node) { return node.position(); },
        [position](Node& node, Point start, float part) {
            // Sets the target itself at the end, free of rounding errors. Each step computes the
            // place from the start alone, so, unlike `moveBy`, it overrides what other actions
            // add.
            node.setPosition(part >= 1 ? position : start + (position - start) * part);
        });
}

Ref<Action> moveBy(float seconds, Point offset) {
    return create<MoveAlong>(seconds, [offset](float part) { return offset * part; });
}

Ref<Action> place(Point position) {
    return create<Instant>([position](Node& node) { node.setPosition(position); });
}

Ref<Action> jumpBy(float seconds, Point offset, float height, int hops) {
    return create<MoveAlong>(seconds, [=](float part) {
        // `hop` runs from 0 to 1 within each hop, and 4 * hop * (1 - hop) peaks at 1 in its
        // middle. With 2 hops, a part of 0.25 gives hop 0.5 and so the full height; at the end the
        // height is 0.
        const float hop = part >= 1 ? 0 : std::fmod(part * static_cast<float>(hops), 1.0f);
        return offset * part + Point{0, height * 4 * hop * (1 - hop)};
    });
}

Ref<Action> bezierBy(float seconds, Point control1, Point control2, Point end) {
    // The curve starts at the origin because `MoveAlong` adds the node's start position.
    return create<MoveAlong>(seconds, [=](float part) { return bezier({}, control1, control2, end, part); });
}

Ref<Action> scaleTo(float seconds, float x, float y) {
    return follow(
        seconds,
        [](Node& node) {
            return Point{node.scaleX(), node.scaleY()};
        },
        [x, y](Node& node, Point start, float part) {
            const Point now = part >= 1 ? Point{x, y} : start + (Point{x, y} - start) * part;
            node.setScale(now.x, now.y);
        });
}

Ref<Action> scaleBy(float seconds, float x, float y) {
    return create<ScaleBy>(seconds, Point{x, y});
}

Ref<Action> rotateTo(float seconds, float degrees) {
    return follow(
        seconds, [](Node& node) { return node.rotation(); },
        [degrees](Node& node, float start, float part) {
            // Follows the plain numbers, not the shorter way round: from 350 to 10 the node turns
            // back by 340 degrees.
            node.setRotation(start + (degrees - start) * part);
        });
}

Ref<Action> rotateBy(float seconds, float degrees) {
    return create<RotateBy>(seconds, degrees);
}

Ref<Action> fadeIn(float seconds) {
    // The start value is a dummy: the fade runs between fixed ends, so a half-transparent node
    // jumps to 0 first. `fadeTo` starts from the current opacity.
    return follow(
        seconds, [](Node&) { return 0; },
        [](Node& node, int, float part) { node.setOpacity(blend(0, 255, part)); });
}

Ref<Action> fadeOut(float seconds) {
    return follow(
        seconds, [](Node&) { return 0; },
        [](Node& node, int, float part) { node.setOpacity(blend(255, 0, part)); });
}

Ref<Action> fadeTo(float seconds, int opacity) {
    return follow(
        seconds, [](Node& node) { return node.opacity(); },
        [opacity](Node& node, int start, float part) { node.setOpacity(blend(start, opacity, part)); });
}

Ref<Action> tintTo(float seconds, Color color) {
    return follow(
        seconds, [](Node& node) { return node.color(); },
        [color](Node& node, Color start, float part) {
            node.setColor({blend(start.red, color.red, part), blend(start.green, color.green, part),
                           blend(start.blue, color.blue, part)});
        });
}

Ref<Action> show() {
    return create<Instant>([](Node& node) { node.setVisible(true); });
}

Ref<Action> hide() {
    return create<Instant>([](Node& node) { node.setVisible(false); });
}

Ref<Action> removeSelf() {
    // A `Call` and not an `Instant`, so the node is never removed in the first step.
    return callWithNode([](Node* node) { node->removeFromParent(); });
}

Ref<Action> easeOut(Ref<Action> action, float rate) {
    // With rate 2, a quarter of the time already gives half of the way; a rate of 1 changes
    // nothing.
    return ease(action, [rate](float part) { return std::pow(part, 1 / rate); });
}

Ref<Action> elasticInOut(Ref<Action> action, float period) {
    return ease(action, [period](float part) {
        // The curve itself isn't quite 0 here: with a period of 0.3 it gives about -0.0002, and
        // the node would start slightly off its place.
        if (part <= 0)
            return 0.0f;
        const float t = part * 2 - 1;
        // `t` runs from -1 to 1. At 0 the wave is -1 for any period, so both halves of the formula
        // give 0.5 and join without a jump.
        const float wave = std::sin((t - period / 4) * 2 * std::numbers::pi_v<float> / period);
        return t < 0 ? -0.5f * std::pow(2.0f, 10 * t) * wave : std::pow(2.0f, -10 * t) * wave * 0.5f + 1;
    });
}

Ref<Action> bounceInOut(Ref<Action> action) {
    return ease(action, [](float part) {
        // The first half is the bounce turned round in time and height, the second the plain
        // bounce, each at half size. They meet at 0.5, where `bounceOut` gets 0.
        return part < 0.5f ? (1 - bounceOut(1 - part * 2)) / 2 : bounceOut(part * 2 - 1) / 2 + 0.5f;
    });
}

}  // namespace engine
