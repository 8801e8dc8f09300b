// A long text in a window, scrolled by dragging.
#pragma once

#include <algorithm>
#include <string>

#include "Classes/core/names.h"
#include "engine/label.h"
#include "engine/scroll_view.h"

// Lays the text out at the window's width less `airAtRight`, as tall as it needs to be, and puts
// it in a vertical scroll view that opens at the top of the text.
class ScrollLabel : public Node {
public:
    ScrollLabel(const std::string& text, const std::string& font, float fontSize,
                HorizontalAlignment alignment, Size window, Color color = {69, 34, 0}, float airAtRight = 0) {
        auto label = TextLabel::make(text, font, fontSize, {window.width - airAtRight, 0}, alignment);
        label->setColor(color);
        const float height = std::max(window.height, label->contentSize().height);
        auto view = create<ScrollView>(window);
        view->setDirection(ScrollDirection::vertical);
        view->setScrollSize({window.width, height});
        // Heights count upwards, so the start of the text needs a negative offset: window 300,
        // text 500 gives -200. A short text gives 0.
        view->setOffset({0, window.height - height});
        label->setAnchor({0, 1});
        label->setPosition(0, height);
        view->addChild(label);
        addChild(view);
    }
};
