// The opening as a picture book, which the game doesn't use: each press shows the next picture, and after the
// last one the player chooses his hero.
#pragma once

#include <array>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class StartCinema : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    void nextStep();

    std::array<Ref<Sprite>, 12> m_pictures;
    Ref<Node> m_root, m_curtain;
    std::size_t m_step = 0;
};
