// What surrounds most screens: background, fireflies, the player's bar at the top and the navigation at the
// bottom.
#pragma once

#include "Classes/core/hooks/UiHooks.h"

class MainFrameScene : public Layer {
public:
    static constexpr int kPlayerBar = 8193, kDownBar = 8194;

    MainFrameScene(Ref<Layer> content, FrameParts parts) : m_content(std::move(content)), m_parts(parts) {}
    void onEnter() override;
    void onExit() override;
    bool hasPlayerBar() const { return m_parts.playerBar; }
    bool surrounds(const Node& screen) const { return m_content.get() == &screen; }

private:
    Ref<Layer> m_content;
    const FrameParts m_parts;
};
