// A stage without a window: frames update the scene and prepare its drawing, but nothing is sent to the
// graphics card.
#pragma once

#include "engine/canvas.h"
#include "engine/director.h"

struct PixellessStage {
    PixellessStage() {
        engine::resetDirector();
        engine::director().setDrawer([this](engine::Scene* scene, engine::Transition*) {
            canvas.begin(engine::kDesignSize, engine::kDesignSize, 1);
            scene->visit(canvas);
            canvas.end();
        });
    }
    ~PixellessStage() { engine::resetDirector(); }
    PixellessStage(const PixellessStage&) = delete;

    engine::Canvas canvas;
};
