// Cards on a ring seen from above: the one in front is the largest. Dragging turns the ring, which comes to
// rest with a member in front. A tap on another member brings it to the front.
#pragma once

#include <vector>

#include "Classes/core/names.h"
#include "engine/node.h"
#include "engine/sprite.h"

struct CarouselDelegate {
    virtual ~CarouselDelegate() = default;
    virtual void memberNodeTouched(int id, unsigned index) = 0;    // the front member was tapped
    virtual void middleMemberChanged(int id, unsigned index) = 0;  // the ring rests with this member in front
    virtual void turnsTo(int, unsigned) {}                         // this member will come to rest in front
};

class Carousel : public Layer {
public:
    static Ref<Carousel> create(Size view, Point centre, float horizontalRadius, float verticalRadius,
                                unsigned places);
    Carousel(Size view, Point centre, float horizontalRadius, float verticalRadius, unsigned places);

    void set_delegate(CarouselDelegate* delegate) { m_delegate = delegate; }
    void setMinimumScaleValue(float scale) { m_smallest = scale; }

    // `id` -1: an empty or locked place. Otherwise an id of the player's cards, or with `isKind` a config id.
    void addMemberWithCardId(int id, bool isKind, int stars, int level, bool showsLevel);
    void addMemberWithNormalSprite(const Ref<Sprite>& sprite);  // the sprite's tag becomes the member's id
    void removeMember(int id);
    void setMiddleMember(int index, bool animated);
    int middleMember() const { return m_middle; }
    void turn(int step) { setMiddleMember(neighbour(m_target - m_middle + step), true); }
    int memberCount() const { return static_cast<int>(m_members.size()); }
    Node* memberNode(int index) const { return m_members[static_cast<std::size_t>(index)].node; }

    void onExit() override;
    void update(float seconds) override;
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;

private:
    struct Member {
        int id = -1;
        Ref<Node> node;
        int sample = 0;  // position on the ring: an index in `m_samples`
        bool isPlain = false;
    };
    Ref<Node> makeCard(int id, bool isKind, int stars, int level, bool showsLevel) const;
    Ref<Node> makeEmptyPlace();
    void add(Member member);
    void updateMemberPosition();
    void updateMemberOffset(int steps);
    void place(Member& member);
    int neighbour(int step) const;
    int toFront(int index) const;
    void aimAt(int index);
    void settle();
    void autoMove(float seconds);
    void rest();
    int memberAt(Point point) const;

    const Point m_centre, m_radius;
    const Size m_view;
    const unsigned m_places;
    std::vector<Point> m_samples;
    std::vector<Member> m_members;
    Weak<CarouselDelegate> m_delegate;
    float m_smallest = 0.2f;
    int m_locked = 0, m_middle = 0, m_target = 0;  // `m_middle`: last in front; `m_target`: next in front
    // --- dragging
    int m_finger = -1;
    int m_dragged = 0;  // samples turned since the finger came down or the middle member changed
    float m_left = 0;   // points dragged since the last whole sample
    bool m_isDrag = false;
    bool m_isSettling = false;
    // --- turning by itself
    int m_pending = 0;
    float m_elapsed = 0;
    std::vector<int> m_from;
};

// Sets the vertical anchor of all descendants of `node`.
void setNodeChildrenAnchorPointY(Node& node, float y);
void setNodeChildrenColor(Node& node, Color color);

// Part of the fixed interface, though the game doesn't call them: `addMemberWithNormalSprite`,
// `removeMember`.
