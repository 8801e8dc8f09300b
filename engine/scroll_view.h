// A view of a larger content, which a finger can drag and throw, and which springs back at its ends.
// `addChild` adds to the content.
#pragma once

#include <functional>

#include "engine/node.h"

namespace engine {

enum class ScrollDirection { horizontal, vertical, both };

class ScrollView : public Layer {
public:
    // Without `content`, a plain node as large as the view becomes the content.
    explicit ScrollView(Size view, Node* content = nullptr);

    Size viewSize() const { return m_view; }
    virtual void setViewSize(Size size);
    Node* content() const { return m_content; }
    virtual void setScrollSize(Size size);  // the content's size
    Size scrollSize() const { return m_content->contentSize(); }
    void setDirection(ScrollDirection direction) { m_direction = direction; }
    ScrollDirection direction() const { return m_direction; }
    void setBounces(bool bounces) { m_bounces = bounces; }
    bool bounces() const { return m_bounces; }
    // With pages side by side, each `width` wide, a drag ends at a whole page. 0: no pages.
    void setPageWidth(float width) { m_page = width; }
    // Whether drawing and touches are cropped to the view (true by default).
    void setClips(bool clips);

    // The content's position. If the view bounces, code may also set an offset outside of the bounds.
    Point offset() const { return m_content->position(); }
    virtual void setOffset(Point offset);
    void setOffset(Point offset, float seconds);
    // The bounds of the offset; both are 0 in a direction that doesn't scroll.
    virtual Point smallestOffset() const;
    virtual Point largestOffset() const { return {}; }
    Point withinBounds(Point offset) const;  // the smallest offset if the content is smaller than the view
    // The offset at which a running slide will end, else the current offset.
    Point goal() const { return m_motion == Motion::slide ? m_slideTo : offset(); }

    bool isDragging() const { return m_touch != nullptr; }
    // Whether `touch` holds the list and hasn't dragged it.
    bool staysUnder(const Touch& touch) const {
        return !m_moved && (&touch == m_touch || &touch == m_secondTouch);
    }
    // Whether the list moves by itself, and too fast to aim at its rows: a touch then only stops it.
    bool isFlying() const;
    std::function<void(ScrollView&)> onScrolled;

    // False drops touches, drag and glide, and lets the list spring back. Buttons inside still work.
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
    // Adds a child to the view itself instead of the content, such as a scroll bar.
    void addToView(Node* child, int z, int tag) { Layer::addChild(child, z, tag); }
    // Called after changes of the offset, but not by `shiftContent`. The base class calls `onScrolled`.
    virtual void scrolled();
    void moveContent(Point offset);
    // Call after a change of the content's size: moves the content by `shift`, so that the same rows stay in
    // view. A running slide goes on.
    void shiftContent(Point shift);
    // Whether a tap picks what lies under it: false if the touch has stopped a glide, and after `dropTap`.
    bool mayPick() const { return m_mayPick; }
    void dropTap() { m_mayPick = false; }

private:
    enum class Motion { none, glide, slide };
    void step(float seconds);
    void startMotion(Motion motion);
    void stopMotion();
    void release(const Touch& touch);
    Point alongDirection(Point offset, Size slack) const;
    void springBack();
    Size slack() const;

    Ref<Node> m_content;
    Size m_view;
    ScrollDirection m_direction = ScrollDirection::both;
    float m_page = 0;
    Touch* m_touch = nullptr;              // the dispatcher keeps it alive
    const Touch* m_secondTouch = nullptr;  // began while `m_touch` rested
    Point m_speed;                         // the glide's speed, in points a second
    Point m_slideFrom, m_slideTo;
    float m_slideSeconds = 0, m_slideElapsed = 0;
    Motion m_motion = Motion::none;
    bool m_bounces = true, m_touchable = true, m_moved = false, m_mayPick = true;
    // The drag's direction in x, and the furthest offset that it has reached.
    bool m_towardsLargerX = false;
    float m_furthestX = 0;
    float m_notFollowed = 0;  // how far the finger moved in x before the drag began
};

}  // namespace engine
