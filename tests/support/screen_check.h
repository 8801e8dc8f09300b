// Checks a finished screen for visible faults, one line a finding: members that a layout lacks, buttons
// without a callback, keys without a text, texts that are cut or that leave their panel, their button or the
// window, texts that only a tall display shows, texts that overlap, and buttons that don't take touches
// everywhere they are visible.
//
// What is intended is marked in the layout, for an element and all in it: allows="outside", "overlap",
// "idle", "press", or, at the root, the names of members that the layout does without.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/director.h"
#include "engine/label.h"
#include "engine/window.h"

class ScreenCheck : engine::DesignerWatcher {
public:
    explicit ScreenCheck(engine::Window& window);
    ~ScreenCheck() override;
    ScreenCheck(const ScreenCheck&) = delete;

    // Must be given every line of the log, debug lines too: they name keys without a text.
    void hearLog(std::string_view line);
    // Returns what layouts and tables lacked since the last call, and the faults of the scene as it is now.
    // Moving texts may cross others for a moment: `wait` plays on, and only faults that remain are returned.
    std::vector<std::string> takeFindings(const std::function<void()>& wait);

private:
    struct Origin {
        engine::Weak<engine::Node> node;  // null once the node is gone: a new node may get its address
        std::string file, name, allows;
    };
    // Drawn texts, backgrounds and buttons, in the window's space; `order` is the drawing order.
    struct Text {
        engine::Label* label;
        engine::Node* owner;       // the button whose title it is, or the label itself
        engine::Rect whole, seen;  // what its characters cover, and the part that isn't clipped
        float line;                // the height of one line
        std::size_t order;
    };
    struct Ground {
        const engine::Node* node;
        engine::Rect place;
        const char* kind;  // "button" or "panel": texts may not cross its edge; null: they may
        std::size_t order;
    };
    struct Button {
        engine::Ref<engine::ControlButton> node;
        engine::Rect place;  // the button's visible part
        std::size_t order;
    };

    void built(std::string_view file, std::string_view name, engine::Node& node) override;
    void allowed(engine::Node& node, const std::string& faults) override;
    void lacked(std::string_view file, std::string_view member, engine::Node& root) override;
    Origin& originOf(engine::Node& node);
    bool isMeant(const engine::Node& node, std::string_view fault) const;
    void tell(const engine::Node& node, std::string_view fault, std::string_view what);
    void tell(const Text& text, std::string_view fault, std::string_view what);

    std::vector<std::string> lookAtTexts();
    void gather(engine::Node& node, engine::Rect clip);
    void gatherOwn(engine::Node& node, const engine::Rect& clip);
    void addText(engine::Label& label, engine::Node& owner, const engine::Transform& space,
                 const engine::Rect& clip);
    void addGround(const engine::Node& owner, const engine::Node& picture, const engine::Transform& space,
                   const engine::Rect& clip, const char* kind);
    void checkPlace(const Text& text);
    void checkOverlaps();
    static bool isShadow(const Text& below, const Text& above);
    bool collide(const Text& below, const Text& above, const engine::Rect& common);
    void forPixels(const engine::Rect& part,
                   const std::function<void(std::size_t at, std::size_t row)>& call) const;

    bool isSeenOn(const engine::Node& taker, const Button& button, engine::Point place) const;
    void press(const Button& button);

    engine::Image paint() const;
    // Marks the pixels that change when the text is hidden: none where something covers it.
    const std::vector<bool>& pixelsOf(const Text& text);

    engine::Window& m_window;
    std::map<const engine::Node*, Origin> m_origins;
    std::vector<std::string> m_findings;
    std::vector<Text> m_texts;
    std::vector<Ground> m_grounds;
    std::vector<Button> m_buttons;
    std::size_t m_order = 0;
    engine::Image m_picture;
    std::map<const engine::Label*, std::vector<bool>> m_pixels;
};
