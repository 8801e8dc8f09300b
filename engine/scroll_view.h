// A window onto a larger content that a finger drags, throws and lets spring back. Children go into the
// content.
#pragma once

#include <functional>

#include "engine/node.h"

namespace engine {

enum class ScrollDirection { horizontal, vertical, both };

class ScrollView : public Layer {
public:
    // The content may be given; else it is a plain node as large as the view.
    explicit ScrollView(Size view, Node* content = nullptr);

    Size viewSize() const { return m_view; }
    virtual void setViewSize(Size size);
    Node* content() const { return m_content; }
    virtual void setScrollSize(Size size);  // of the content
    Size scrollSize() const { return m_content->contentSize(); }
    void setDirection(ScrollDirection direction) { m_direction = direction; }
    ScrollDirection direction() const { return m_direction; }
    void setBounces(bool bounces) { m_bounces = bounces; }
    bool bounces() const { return m_bounces; }
    // 0: none; else a release settles on whole pages in x.
    void setPageWidth(float width) { m_page = width; }
    // Drawing and touches end at the view's edges (default).
    void setClips(bool clips);

    // The content's position. With bounce an offset set by code is taken as it is, also outside the bounds.
    Point offset() const { return m_content->position(); }
    virtual void setOffset(Point offset);
    void setOffset(Point offset, float seconds);
    // Across the direction both bounds are 0.
    virtual Point smallestOffset() const;
    virtual Point largestOffset() const { return {}; }
    Point withinBounds(Point offset) const;  // the smallest wins where they cross
    // Where it comes to lie when it slides there.
    Point goal() const { return m_motion == Motion::slide ? m_slideTo : offset(); }

    bool isDragging() const { return m_touch != nullptr; }
    // Whether the list has stayed since that touch came down.
    bool staysUnder(const Touch& touch) const {
        return !m_moved && (&touch == m_touch || &touch == m_secondTouch);
    }
    // Thrown or rolling by itself, and so fast that nobody can aim at what it holds: a touch presses nothing.
    bool isFlying() const;
    std::function<void(ScrollView&)> onScrolled;

    // Off forgets touches, drag and glide, and lets pulled content home; buttons inside stay alive.
    virtual void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return m_touchable; }

    // --- Node
    void addChild(Node* child, int z, int tag) override;
    using Layer::addChild;
    bool isList() const override { return true; }
    bool wantsTouches() const override { return m_touchable && isVisibleWithAncestors(); }
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;
    void stopTouches() override;
    void onExit() override;
    void cleanup() override;

protected:
    // Past the content, to the view itself (scroll bars).
    void addToView(Node* child, int z, int tag) { Layer::addChild(child, z, tag); }
    // Every change of the offset ends here; the base tells `onScrolled`.
    virtual void scrolled();
    void moveContent(Point offset);
    // The content has another size, and what was in sight now lies `shift` further: a slide under way goes
    // on.
    void shiftContent(Point shift);
    bool stoppedGlide() const { return m_stopped; }

private:
    enum class Motion { none, glide, slide };
    void step(float seconds);
    void startMotion(Motion motion);
    void stopMotion();
    void release(const Touch& touch);
    Point alongDirection(Point offset, Size slack) const;
    void goHome();
    Size slack() const;

    Ref<Node> m_content;
    Size m_view;
    ScrollDirection m_direction = ScrollDirection::both;
    float m_page = 0;
    Touch* m_touch = nullptr;              // the dispatcher keeps it alive
    const Touch* m_secondTouch = nullptr;  // came down while that one rested
    Point m_speed;                         // of a glide, in points a second
    Point m_slideFrom, m_slideTo;
    float m_slideSeconds = 0, m_slideElapsed = 0;
    Motion m_motion = Motion::none;
    bool m_bounces = true, m_touchable = true, m_moved = false, m_stopped = false;
    // Where the drag goes, and how far it has come that way.
    bool m_towardsLargerX = false;
    float m_furthestX = 0;
    float m_notFollowed = 0;  // of the finger's way, before it counted as a drag
};

}  // namespace engine
