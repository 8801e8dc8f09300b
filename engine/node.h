// A node: a place in the tree of things on screen, with children, actions, timers and touches.
//
// Life: `init` once; `onEnter` each time it comes on stage; `onExit` when it leaves; `cleanup`; destructor.
// Overrides call the base first in `onEnter`, and anywhere in `onExit`. A node works from its constructor on,
// so whoever builds one without `create` may add children, start timers and switch touches on at once.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

namespace engine {

class Action;
class Canvas;
class Touch;
class TouchDispatcher;

// When and how often a timer calls.
struct TimerPlan {
    float interval = 0;     // seconds between two calls; 1/60 s or less means every frame
    int repeats = -1;       // further calls after the first; -1 for ever
    float delay = 0;        // instead of the first interval
    bool realTime = false;  // ignores the time scale and the cap of long frames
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
    // With clean-up the actions and timers of the whole subtree end; without, they pause until it is added
    // again.
    void removeFromParent(bool withCleanup = true);
    void removeChild(Node* child, bool withCleanup = true);
    void removeChildByTag(int tag, bool withCleanup = true);
    virtual void removeAllChildren(bool withCleanup = true);

    Node* parent() const { return m_parent; }
    // In drawing order: by z, then in order of adding.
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
    // Calls with true each time the node comes on stage (at once when it is there), with false when it
    // leaves.
    void followStage(std::function<void(bool onStage)> follow);

    // --- place and look
    Point position() const { return m_position; }
    virtual void setPosition(Point position);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    void setPositionX(float x) { setPosition(Point{x, m_position.y}); }
    void setPositionY(float y) { setPosition(Point{m_position.x, y}); }
    Point anchor() const { return m_anchor; }
    void setAnchor(Point anchor);
    // Layers stand with their lower left corner at their position; the anchor is then only the centre of
    // scale and rotation.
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

    // Opacity and colour belong to a node's own picture and never pass to children. Kinds without a picture
    // of their own take and keep them without effect.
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
    // A number that changes with the node's own picture, as far as place, size, colour and opacity do not
    // tell.
    virtual std::size_t look() const { return 0; }
    // How often any node has come, gone, moved or changed its look or what it takes: as long as it stays the
    // same, so does all that a player can press. Colours don't count, and neither does what moves only in
    // drawing.
    static std::uint64_t changes() { return s_changes; }
    // Draws children with z < 0, the node's own picture, then the other children.
    virtual void visit(Canvas& canvas);
    // Cuts drawing and touches of the whole subtree to a rectangle of the node's own space.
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

    // --- timers: the same name again replaces the plan and never doubles
    void startTimer(std::string_view name, const TimerPlan& plan, std::function<void(float)> call);
    void stopTimer(std::string_view name);
    void stopAllTimers();
    // Calls `update` every frame.
    void startUpdates();
    void stopUpdates();
    virtual void update(float) {}
    // "After t seconds, call f"; it goes down with the node.
    void after(float seconds, std::function<void()> call);

    // Pause and resume take timers and actions together. Leaving the stage pauses, entering resumes; an
    // explicit resume lets a node outside every scene tick.
    void pause();
    void resume();
    bool isPaused() const { return m_paused; }
    // Actions and timers of this node ignore the time scale.
    void setRealTime(bool real) { m_realTime = real; }
    bool usesRealTime() const { return m_realTime; }

    // --- touches (engine/touch.h tells the rule)
    // Registers for touches: lower numbers are served first; a swallowing handler hides what it claims from
    // those after it. On stage it counts at once, else from the next enter. Again replaces number and
    // swallowing.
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
    // Controls, menus and lists are not asked while hidden or switched off; plain layers always are.
    virtual bool wantsTouches() const { return true; }
    // Takes no tap from whoever only taps on; see `touch.h`.
    virtual bool costsSomething() const { return false; }
    // Lists may scroll although a control inside them has taken the touch.
    virtual bool isList() const { return false; }
    // Nothing that it is drawn over is asked while it is on stage; if it covers all, nothing around it
    // either.
    virtual bool isModal() const { return false; }
    virtual bool coversAll() const { return false; }

protected:
    // For changes that the base knows nothing of.
    static void noteChange() { ++s_changes; }

private:
    friend class Director;
    friend class TouchDispatcher;
    void moved();
    void enterStage();
    void exitStage();
    void detach(Node& child, bool withCleanup);

    static inline std::uint64_t s_changes = 0;
    Node* m_parent = nullptr;
    mutable std::vector<Ref<Node>> m_children;
    mutable bool m_sorted = true;
    mutable bool m_transformKnown = false;
    mutable Size m_transformSize;  // some kinds change theirs without being told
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
    int m_calls = 0;  // names the timers of `after`
    std::vector<std::function<void(bool)>> m_stageFollowers;
    bool m_listens = false, m_swallows = false;
    int m_touchNumber = 0;
};

// A node that fills the window.
class Layer : public Node {
public:
    Layer();
};

// The root of what is on stage.
class Scene : public Layer {};

}  // namespace engine
