// The frame and the menu of the developer's tests.
#include "Classes/screens/developer/TechDemoFrameScene.h"

#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/ui/Screen.h"
#include "engine/director.h"
#include "engine/menu.h"

namespace {

// Makes the menu of the tests and the frame around a running test from one table. The menu uses
// `entry` and `scene` of each row; the frame finds its row by `title` and shows the `purpose`.
// Control goes from a menu item through `JumpScene` to a test's scene, and the hook set by
// `registerTestFrame` wraps the test's screen in the frame, whose button leads back to the menu.
struct Test {
    const char *entry, *title;
    SCENE_ID scene;
    const char* purpose;
};
// `title` must equal the title that the hook receives, while `entry` is free: the item "Net" opens
// the test titled "Network".
constexpr Test kTests[] = {
    {"CCB", "CCB", SCENE_DEMO_CCB, "Members and buttons of a designer file"},
    {"Table", "Table", SCENE_DEMO_TABLE, "A list that slides in and out"},
    {"Net", "Network", SCENE_DEMO_NETWORK, "A request every 20 seconds"},
    {"Audio", "Audio", SCENE_DEMO_AUDIO, "All that the device can do with sounds"},
    {"XML", "XML", SCENE_DEMO_XML, "What the reader finds in Test.xml"},
    {"Language", "MultiLanguage", SCENE_DEMO_LANGUAGES, "A text from the platform's own table"},
    {"Particle", "Particle", SCENE_DEMO_PARTICLES, "Sparks and pictures that fly to the target"}};

}  // namespace

Ref<ControlButton> cornerButton(const std::string& title, Point corner, std::function<void()> handler) {
    auto button = ControlButton::make(title, "Arial", 30);
    button->setAnchor({1, 1});
    button->setPosition(corner);
    // The handler came by value, so it can be moved on into the button without another copy.
    button->onClick(std::move(handler));
    return button;
}

Ref<TextLabel> plainText(const std::string& text, Point place, Point anchor, float size) {
    auto label = TextLabel::make(text, "Arial", size);
    label->setAnchor(anchor);
    label->setPosition(place);
    return label;
}

bool TechDemoMenuScene::init() {
    const Size window = director().designSize();
    addChild(plainText("Tech Menu", {0, window.height}, {0, 1}));
    addChild(cornerButton("return", {window.width, window.height}, [] { JumpScene(SCENE_COVER); }));
    const auto menu = create<Menu>();
    // Each handler keeps its own copy of the scene's id and doesn't depend on the loop variable.
    for (const Test& test : kTests)
        menu->addChild(MenuItem::make(TextLabel::make(test.entry, "Arial", 30),
                                      [scene = test.scene](MenuItem&) { JumpScene(scene); }));
    menu->alignVertically(40);
    menu->setPosition(window.width / 2, window.height / 2);
    addChild(menu);
    return true;
}

bool TechDemoFrameScene::init() {
    const Size window = director().designSize();
    addChild(plainText(m_title, {0, window.height}, {0, 1}));
    addChild(cornerButton("return", {window.width, window.height}, [] { JumpScene(SCENE_DEMO_MENU); }));
    // A title that matches no row only leaves out the line with the purpose; the rest of the frame
    // is still built.
    for (const Test& test : kTests)
        if (m_title == test.title)
            addChild(plainText(test.purpose, {window.width / 2, 60}, {0.5f, 0.5f}, 22));
    // Without content the frame still shows its title and the way back.
    if (m_content)
        addChild(m_content);
    return true;
}

void registerTestFrame() {
    // The frame takes over the reference to the screen and is returned in its place, so the caller
    // has to show the result and not the screen that it passed in.
    noticeHooks().frameTestScreen = [](Ref<Layer> screen, const std::string& title) -> Ref<Layer> {
        return create<TechDemoFrameScene>(title, std::move(screen));
    };
}
