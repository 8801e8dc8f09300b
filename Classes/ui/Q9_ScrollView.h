// A scroll view that places its children by their lower left corner.
#pragma once

#include "Classes/core/names.h"
#include "engine/scroll_view.h"

class Q9_ScrollView : public ScrollView {
public:
    using ScrollView::ScrollView;

    // Also changes the child's anchor to that corner.
    void addChild(Node* child, int z, int tag) override {
        if (child) {
            child->setRespectsAnchor(true);
            child->setAnchor({0, 0});
        }
        ScrollView::addChild(child, z, tag);
    }
    using ScrollView::addChild;

    bool isNodeVisible(const Node& child) const {
        return Rect(Point{-offset().x, -offset().y}, viewSize()).intersects(child.boundingBox());
    }
    // The view's rectangle in the window's coordinates.
    Rect getFrameRect() const { return {toWorld(Point{}), viewSize()}; }
};

// Part of the fixed interface, though the game doesn't call them: `isNodeVisible`, `getFrameRect`.
