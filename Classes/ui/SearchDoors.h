// Two doors that shut over a screen during a search for an opponent, or an attack in the camp war. Some
// screens let the player cancel; nothing else on the page gets touches until the doors have opened again.
#pragma once

#include <functional>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/ui/Effects.h"
#include "engine/control_button.h"
#include "engine/node.h"

// Adds a mirrored copy above (`side` 1) or below (-1) a door, for displays that are taller than the game.
void lengthen(Sprite& door, float side, bool isFlipped = false);

// Calls `shaken` when the device is shaken: once for each shake, however long it lasts.
void hearShakes(Layer& page, std::function<void()> shaken);

class SearchDoors : public Layer {
public:
    explicit SearchDoors(std::function<void()> cancelled = {}) : m_cancelled(std::move(cancelled)) {}
    bool init() override;
    // The doors must be children of this layer.
    void setDoors(SlidingDoors::Door first, SlidingDoors::Door second);
    void setUsualDoors();  // each covers half of the window, and slides out below or above

    void shut(float seconds);
    // Opens the doors after `wait` seconds. If they are still shutting, the wait begins when they are shut.
    void open(float wait, float seconds, std::function<void()> done = {});
    // Calls `change` at once, or, if the doors are still shutting, as soon as they hide the screen.
    void behind(std::function<void()> change);
    bool isOpen() const { return m_state == opened; }
    ControlButton& cancelButton() const { return *m_cancel; }

    bool isModal() const override { return !isOpen(); }

private:
    void showText(bool isShown);

    const std::function<void()> m_cancelled;
    SlidingDoors m_doors;
    Ref<Node> m_text;
    Ref<ControlButton> m_cancel;
    enum { opened, shutting, closed } m_state = opened;
    std::vector<std::function<void()>> m_next;  // changes that wait until the doors are shut
};
