// A page of a lesson: the picture of a screen, with a finger that points at the one place to tap.
//     const auto page = create<LessonPage>("boot_4.12_2");
//     page->pressed = [this] { next(); };
//     page->showPlayer({.name = "Emberhand", .gold = 300});
//     page->showTapPlace({.button = {"done_btn"}});
// `Lesson` plays whole lessons.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/ui/NamedParts.h"
#include "Classes/ui/SuperCard.h"

// The values in a lesson's player bar: an example, or the player's own.
struct MockPlayer {
    int level = 1;
    std::string name;
    int gold = 0, gems = 0;
    int opacity = 255;
};
// The player's real values, for lessons that don't use an example.
MockPlayer playerHimself();

// Where the player has to tap.
struct LessonTap {
    std::vector<std::string> button = {};  // the button's name, then the names of the nodes on it
    int frame = 1;                         // number of the pulsing frame (1 to 3); 0: none
    bool fromAbove = false;                // the finger points down from above
    std::vector<std::string> seen = {};    // other buttons that are visible but disabled
    bool anywhere = false;

    bool isNone() const { return button.empty() && !anywhere; }
};

class LessonPage : public Layer, public DesignerOwner, public NamedParts {
public:
    // The page's key in "boot_pages.xml".
    explicit LessonPage(std::string key) : m_key(std::move(key)) {}
    bool init() override;
    void bind(Bindings& file) override;

    std::function<void()> pressed, skipped;

    // Shows only this tap's buttons, with finger and frame. Returns false if the layout lacks the button.
    bool showTapPlace(const LessonTap& tap);
    // Hides the finger, the frame, and all buttons except "Skip": while a character speaks or an animation
    // runs, there is nothing to tap.
    void hideTapPlace();
    void showFrame(int frame);              // shows this pulsing frame and hides the others; 0: hides all
    bool isOnTapPlace(Touch& touch) const;  // whether the touch is on a visible frame or the finger
    void showPlayer(const MockPlayer& player);

    // --- what lessons change on the page; names that the layout lacks are ignored
    Point placeOf(std::string_view name) const;  // centre of the page if there is no such node
    std::vector<Point> placesOf(std::span<const std::string_view> names) const;  // leaves out missing nodes
    void show(std::initializer_list<std::string_view> names, bool visible = true);
    void hide(std::initializer_list<std::string_view> names) { show(names, false); }
    void writeOn(std::string_view label, const std::string& text);
    void setPicture(std::string_view sprite, const std::string& file);
    // Adds the picture to the marker node, so that masks above the marker darken the picture too. Removes the
    // picture added there before. A null picture changes nothing.
    void put(Node* picture, std::string_view marker, float scale = 1, Point offset = {});
    void bounce(std::string_view name);
    // Adds the green experience bar. `corner`: its lower left corner.
    Ref<Sprite> addBar(Point corner, Point scale);
    // Adds an experience bar that fills from the left, calls `done` when it is full, and removes the bar.
    void growBar(Point corner, Point scale, float seconds, std::function<void()> done);
    // A white flash; `hidden` is called while the screen is all white.
    void flash(std::function<void()> hidden);

private:
    const std::string m_key;
    Ref<Node> m_root;
};
