// Two doors shut over a screen while somebody is looked for. The player may call it off, where that is
// possible; until they have opened again he touches nothing else.
#pragma once

#include <functional>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/ui/Effects.h"
#include "engine/control_button.h"
#include "engine/node.h"

// A door goes on above (1) or below (-1) the window, as in a mirror: a tall display shows it.
void lengthen(Sprite& door, float side, bool isFlipped = false);

// A search begins with a shake of the device: one, however long it lasts.
void hearShakes(Layer& page, std::function<void()> shaken);

class SearchDoors : public Layer {
public:
    explicit SearchDoors(std::function<void()> cancelled = {}) : m_cancelled(std::move(cancelled)) {}
    bool init() override;
    // Children of this layer.
    void setDoors(SlidingDoors::Door first, SlidingDoors::Door second);
    void setUsualDoors();  // halves of the window that slide out below and above

    void shut(float seconds);
    // Once they are shut, `wait` seconds later.
    void open(float wait, float seconds, std::function<void()> done = {});
    // What changes behind them: nobody sees it, however early it comes.
    void behind(std::function<void()> change);
    bool isOpen() const { return m_state == opened; }

    bool isModal() const override { return !isOpen(); }

private:
    void showText(bool isShown);

    const std::function<void()> m_cancelled;
    SlidingDoors m_doors;
    Ref<Node> m_text;
    Ref<ControlButton> m_cancel;
    enum { opened, shutting, closed } m_state = opened;
    std::vector<std::function<void()>> m_next;  // what came while they were shutting
};
