// A layer filled with one colour, transparent by default.
#pragma once

#include "engine/canvas.h"
#include "engine/node.h"

namespace engine {

class ColorLayer : public Layer {
public:
    explicit ColorLayer(Color fill = {0, 0, 0}, int fillOpacity = 0) {
        setColor(fill);
        setOpacity(fillOpacity);
    }
    bool takesColour() const override { return true; }
    void draw(Canvas& canvas) override {
        if (opacity() > 0)
            canvas.fillRect(Rect(Point{}, contentSize()), color(), opacity());
    }
};

}  // namespace engine
