// The two arrows that turn the pages of a map, a list or a strip. `show` tells which arrows are visible:
// usually those with a page on their side.
//     m_arrows.bind(file);  // the members "left" and "right"
//     m_arrows.turn(*m_book, [this](int step) { m_book->turn(step); });
//     m_arrows.show(page > 0, page + 1 < pages);
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/sprite.h"

class Arrows {
public:
    Arrows() = default;
    Arrows(Ref<Sprite> left, Ref<Sprite> right) : m_left(std::move(left)), m_right(std::move(right)) {}
    void bind(Bindings& file);

    // Calls `turned` at each tap, as long as `subject` exists: with -1 for the left arrow, 1 for the right.
    void turn(Node& subject, const std::function<void(int step)>& turned) const;
    void show(bool left, bool right) const;
    void blink() const;

private:
    Ref<Sprite> m_left = create<Sprite>(), m_right = create<Sprite>();  // shown nowhere unless bound
};
