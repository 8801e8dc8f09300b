// A place for one material on a workshop's page: the material's picture on a button, and how many the player
// has and needs.
#pragma once

#include "Classes/ui/Things.h"
#include "engine/control_button.h"
#include "engine/label.h"

struct MaterialSlot {
    Ref<ControlButton> button;
    Ref<TextLabel> count;
    float fill = 1;  // the picture takes at most this part of the button's size

    // Returns how many are missing.
    int show(Thing kind, int id, int have, int needed) { return show(pictureOf(kind, id), have, needed); }
    int show(const Ref<Node>& picture, int have, int needed);
    void clear();
};

// How many of an item the player has.
int heldItems(int itemId);
