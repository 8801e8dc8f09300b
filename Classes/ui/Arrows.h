// The two arrows beside something with pages: a title, a strip, a page number. A tap on one turns to the next
// or previous page; an arrow without a page to turn to is hidden.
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

    // Calls `turned` with -1 or 1 at each tap, as long as `subject` exists.
    void turn(Node& subject, const std::function<void(int step)>& turned) const;
    void show(bool left, bool right) const;
    void blink() const;

private:
    Ref<Sprite> m_left, m_right;
};
