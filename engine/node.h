// All that is drawn is a tree of nodes. A node has children, actions, timers and touches.
//
// Life: `init` once; `onEnter` each time it comes on stage; `onExit` when it leaves; `cleanup`; destructor.
// Overrides call the base first in `onEnter`, and anywhere in `onExit`. The constructor may already add
// children, start timers and listen to touches. On stage are the running scene and all nodes in it.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

namespace engine {

class Action;
class Canvas;
class QuickTaps;
class Touch;

// When and how often a timer calls.
struct TimerPlan {
    float interval = 0;     // seconds between two calls; 1/60 s or less means every frame
    int repeats = -1;       // further calls after the first; -1 for ever
    float delay = 0;        // seconds until the first call; 0: `interval`
    bool realTime = false;  // ignores the time scale, and counts long frames in full
};

class Node : public Object {
public:
    Node();
    ~Node() override;
    virtual bool init() { return true; }

    // --- tree
    virtual void addChild(Node* child, int z, int tag);
    void addChild(Node* child, int z) { addChild(child, z, child ? child->tag() : -1); }
    void addChild(Node* child) { addChild(child, child ? child->z() : 0); }
    // With clean-up, the actions and timers of the whole subtree end. Otherwise they pause until the subtree
    // is on stage again.
    void removeFromParent(bool withCleanup = true);
    void removeChild(Node* child, bool withCleanup = true);
    void removeChildByTag(int tag, bool withCleanup = true);
    virtual void removeAllChildren(bool withCleanup = true);

    Node* parent() const { return m_parent; }
    // The children in drawing order: by z, then in order of adding.
    const std::vector<Ref<Node>>& children() const;
    Node* childByTag(int tag) const;
    template <class T>
    T* child(int tag) const {
        return dynamic_cast<T*>(childByTag(tag));
    }
    int z() const { return m_z; }
    void setZ(int z);
    int tag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }

    // --- life
    virtual void onEnter();
    virtual void onExit();
    virtual void cleanup();
    bool isOnStage() const { return m_onStage; }
    // Calls `follow` with true each time the node comes on stage (at once if it is already there), and
    // with false when it leaves.
    void followStage(std::function<void(bool onStage)> follow);

    // --- place and look
    Point position() const { return m_position; }
    virtual void setPosition(Point position);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    void setPositionX(float x) { setPosition(Point{x, m_position.y}); }
    void setPositionY(float y) { setPosition(Point{m_position.x, y}); }
    Point anchor() const { return m_anchor; }
    void setAnchor(Point anchor);
    // False for layers, unless set: their position is that of their lower left corner, and the anchor is only
    // the centre of scaling and rotation.
    bool respectsAnchor() const { return m_respectsAnchor; }
    void setRespectsAnchor(bool respects);
    float scaleX() const { return m_scaleX; }
    float scaleY() const { return m_scaleY; }
    float scale() const { return m_scaleX; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    void setScaleX(float x) { setScale(x, m_scaleY); }
    void setScaleY(float y) { setScale(m_scaleX, y); }
    float rotation() const { return m_rotation; }  // degrees, clockwise
    void setRotation(float degrees);
    bool isVisible() const { return m_visible; }
    virtual void setVisible(bool visible);
    bool isVisibleWithAncestors() const;
    virtual Size contentSize() const { return m_contentSize; }
    virtual void setContentSize(Size size);
    Rect boundingBox() const;  // in the parent's space

    // Opacity and colour apply to a node's own picture, not to its children. Nodes without a picture store
    // both without effect.
    virtual bool takesColour() const { return false; }
    int opacity() const { return m_opacity; }
    virtual void setOpacity(int opacity) {
        m_opacity = static_cast<std::uint8_t>(std::clamp(opacity, 0, 255));
    }
    Color color() const { return m_color; }
    virtual void setColor(Color color) { m_color = color; }

    // --- spaces
    const Transform& toParent() const;
    Transform toWorld() const;
    Point toWorld(Point own) const { return toWorld().apply(own); }
    Point fromWorld(Point world) const { return toWorld().inverse().apply(world); }
    Point anchorInPoints() const;

    // --- drawing
    virtual void draw(Canvas&) {}
    // A hash of what a picture, text or button shows, regardless of place, size, colour and opacity; 0 for
    // other nodes.
    virtual std::size_t look() const { return 0; }
    // Draws children with z < 0, the node's own picture, then the other children.
    virtual void visit(Canvas& canvas);
    // Crops drawing and touches of the whole subtree to a rectangle in the node's own space.
    void setClip(const Rect& rect);
    void removeClip() { m_clips = false; }
    bool clips() const { return m_clips; }
    const Rect& clip() const { return m_clip; }

    // --- actions (engine/action.h makes them)
    Action* runAction(Action* action);
    Action* actionByTag(int tag) const;
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    void stopAllActions();
    int runningActions() const;

    // --- timers. A new timer replaces the node's timer of the same name.
    void startTimer(std::string_view name, const TimerPlan& plan, std::function<void(float)> call);
    void stopTimer(std::string_view name);
    void stopAllTimers();
    // Calls `update` every frame.
    void startUpdates();
    void stopUpdates();
    virtual void update(float) {}
    // Calls `call` once after `seconds`, unless the node's timers are stopped first, as `cleanup` does.
    void after(float seconds, std::function<void()> call);

    // Pause and resume affect the node's timers and actions. Leaving the stage pauses, entering the stage
    // resumes. Outside of the stage, timers and actions run only after an explicit `resume`.
    void pause();
    void resume();
    bool isPaused() const { return m_paused; }
    // If true, actions of this node, and timers started from now on, ignore the time scale.
    void setRealTime(bool real) { m_realTime = real; }
    bool usesRealTime() const { return m_realTime; }

    // --- touches (`touch.h` has the rules)
    // Listens to touches. Handlers with lower numbers are asked first; a swallowing handler hides the
    // touches that it claims from later handlers. Another call replaces both values.
    void listenToTouches(int number, bool swallows);
    virtual void stopTouches();
    virtual void setTouchNumber(int number);
    int touchNumber() const { return m_touchNumber; }
    bool swallowsTouches() const { return m_swallows; }
    bool listensToTouches() const { return m_listens; }
    virtual bool touchBegan(Touch&) { return false; }
    virtual void touchMoved(Touch&) {}
    virtual void touchEnded(Touch&) {}
    virtual void touchCancelled(Touch&) {}
    // Whether the touch is at a place that belongs to the node: by default, within its size.
    virtual bool isHit(const Touch& touch) const;
    // Whether the node is offered touches. Controls and lists decline while hidden or not `isTouchEnabled`.
    virtual bool wantsTouches() const { return true; }
    // Whether a tap pays at once, or does what the player would have to undo (`quick_taps.h` has the rules).
    virtual bool costsSomething() const { return false; }
    // Whether the node is a list: lists may scroll although a control in them has claimed the touch.
    virtual bool isList() const { return false; }
    // While a modal node is on stage, no node drawn before it gets touches. If `coversAll` is also true,
    // nodes drawn after its subtree get none either, except modal nodes and their children.
    virtual bool isModal() const { return false; }
    virtual bool coversAll() const { return false; }
    // Call this when a button or a list turns into something else for the player, as when the rows change.
    // For a moment the button, or the list with all that it contains, then takes no taps: they would be
    // meant for the old one.
    void countAsNew() { m_sight.picture = 0; }

private:
    friend class Director;
    friend class QuickTaps;
    void moved();
    void enterStage();
    void exitStage();
    void detach(Node& child, bool withCleanup);

    Node* m_parent = nullptr;
    mutable std::vector<Ref<Node>> m_children;
    mutable bool m_sorted = true;
    mutable bool m_transformKnown = false;
    mutable Size m_transformSize;  // some nodes change their size without a call of `setContentSize`
    mutable Transform m_toParent;
    Point m_position, m_anchor;
    Size m_contentSize;
    float m_scaleX = 1, m_scaleY = 1, m_rotation = 0;
    int m_z = 0, m_tag = -1;
    std::uint64_t m_arrival = 0;
    Rect m_clip;
    Color m_color;
    std::uint8_t m_opacity = 255;
    bool m_respectsAnchor = true, m_visible = true, m_clips = false;
    bool m_onStage = false, m_leaving = false, m_paused = true, m_realTime = false;
    bool m_hasActions = false, m_hasTimers = false;
    int m_calls = 0;  // numbers the timers of `after`
    std::vector<std::function<void(bool)>> m_stageFollowers;
    bool m_listens = false, m_swallows = false;
    int m_touchNumber = 0;
    // For `QuickTaps`: the latest picture in which the player could press this node, the node's place
    // in it, and since when he could press the node: at all, and at this place.
    struct Sight {
        std::uint64_t picture = 0;
        Point place;
        double since = 0, placed = 0;
    };
    Sight m_sight;
};

// A node of the director's design size, unless it gets another size.
class Layer : public Node {
public:
    Layer();
};

// The root of the tree on stage.
class Scene : public Layer {};

}  // namespace engine
