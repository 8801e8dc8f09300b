// The menu of the developer's tests, and the frame that each of them runs in.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/control_button.h"
#include "engine/node.h"

// Makes a button that is only text, with its upper right corner at `corner`.
Ref<ControlButton> cornerButton(const std::string& title, Point corner, std::function<void()> handler);
Ref<TextLabel> plainText(const std::string& text, Point place, Point anchor = {0.5f, 0.5f}, float size = 30);

class TechDemoMenuScene : public Layer {
public:
    bool init() override;
};

// Shows a test's title and purpose, a button back to the menu, and the test itself.
class TechDemoFrameScene : public Layer {
public:
    TechDemoFrameScene(std::string title, Ref<Layer> content)
        : m_title(std::move(title)), m_content(std::move(content)) {}
    bool init() override;

private:
    const std::string m_title;
    const Ref<Layer> m_content;
};

// Makes the scene manager put each test into this frame.
void registerTestFrame();
