// A page of a lesson: the picture of a screen on which a finger shows the one place to tap.
//     const auto page = create<LessonPage>("boot_4.12_2");
//     page->pressed = [this] { next(); };
//     page->showPlayer({.name = "Emberhand", .gold = 300});
//     page->ask({.button = {"done_btn"}});
// Whole lessons are played by `Lesson`.
#pragma once

#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/ui/SuperCard.h"
#include "engine/designer.h"

// What the player's bar shows in lessons: an example, not what he owns.
struct MockPlayer {
    int level = 1;
    std::string name;
    int gold = 0, gems = 0;
    int opacity = 255;
};
// What he really owns, for lessons that aren't examples.
MockPlayer playerHimself();

// Where to tap next.
struct LessonTap {
    std::vector<std::string> button = {};  // its member, then what lies on it
    int frame = 1;                         // of three, the one that pulses around it; 0: none
    bool fromAbove = false;                // the finger comes from there
    std::vector<std::string> seen = {};    // other buttons that show, but can't be pressed now
    bool anywhere = false;                 // the whole page is the place

    bool isNone() const { return button.empty() && !anywhere; }
};

class LessonPage : public Layer, public DesignerOwner {
public:
    // Its key in "boot_pages.xml".
    explicit LessonPage(std::string key) : m_key(std::move(key)) {}
    bool init() override;
    void bind(Bindings& file) override;

    std::function<void()> pressed, skipped;

    // Of all buttons only that one, with the finger and the frame. False when the layout has none of that
    // name.
    bool ask(const LessonTap& tap);
    // No button but the way out, no finger and no frame: somebody speaks, or something happens.
    void rest();
    void light(int frame);             // the other two go out
    bool isShown(Touch& touch) const;  // by a frame that is lit, or by the finger
    void showPlayer(const MockPlayer& player);

    // --- what single lessons draw; names that the layout lacks are passed over
    template <class T = Node>
    T* part(std::string_view name) const {
        const auto found = m_parts.find(name);
        return found == m_parts.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }
    Point placeOf(std::string_view name) const;  // the middle of the page without it
    std::vector<Point> placesOf(std::span<const std::string_view> names) const;  // of those that are there
    void show(std::initializer_list<std::string_view> names, bool visible = true);
    void hide(std::initializer_list<std::string_view> names) { show(names, false); }
    void writeOn(std::string_view label, const std::string& text);
    void setPicture(std::string_view sprite, const std::string& file);
    // In the marker's place and order, so that a mask above it darkens it too, and instead of the picture
    // that was put there before. May be null.
    void put(Node* picture, std::string_view marker, float scale = 1, Point offset = {});
    void bounce(std::string_view name);
    // The green bar of experience, from its lower left corner.
    Ref<Sprite> addBar(Point corner, Point scale);
    // It grows from its left end; nothing stays of it.
    void growBar(Point corner, Point scale, float seconds, std::function<void()> done);
    // A white flash; `hidden` is called while it covers everything.
    void flash(std::function<void()> hidden);

private:
    const std::string m_key;
    Ref<Node> m_root;
    std::map<std::string, Ref<Node>, std::less<>> m_parts;
};
