// A place of a workshop for one material: its picture on a button, and how many there are of how many needed.
#pragma once

#include "Classes/ui/Things.h"
#include "engine/control_button.h"
#include "engine/label.h"

struct MaterialSlot {
    Ref<ControlButton> button;
    Ref<TextLabel> count;
    float fill = 1;  // so much of the button's size the picture takes at most

    // Answers how many are missing.
    int show(Thing kind, int id, int have, int needed) { return show(pictureOf(kind, id), have, needed); }
    int show(const Ref<Node>& picture, int have, int needed);
    void clear();
};

// How many the player has of an item.
int heldItems(int itemId);
