// The scroll view of texts and descriptions, with what screens ask about its content.
#pragma once

#include "Classes/core/names.h"
#include "engine/scroll_view.h"

class Q9_ScrollView : public ScrollView {
public:
    using ScrollView::ScrollView;

    bool isNodeVisible(const Node& child) const {
        return Rect(Point{-offset().x, -offset().y}, viewSize()).intersects(child.boundingBox());
    }
    // In the window.
    Rect getFrameRect() const { return {toWorld(Point{}), viewSize()}; }
};
