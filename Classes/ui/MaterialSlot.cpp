// A place for one material.
#include "Classes/ui/MaterialSlot.h"

#include "Classes/core/Colours.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "engine/base/text_format.h"

// Shows a material's picture on a button with the held and needed numbers, and returns how many
// are missing: 3 of 5 gives 2, 7 of 5 gives 0. `clear` empties and disables the place until the
// next `show`.
int MaterialSlot::show(const Ref<Node>& picture, int have, int needed) {
    const int missing = std::max(0, needed - have);
    write(count, formatText("%s/%d", TransformNumberIntoDigit(have), needed));
    count->setVisible(true);
    count->setColor(colours::enough(missing == 0));
    button->removeAllChildren();
    button->setEnabled(true);
    if (picture) {
        const Size place = button->contentSize(), size = picture->contentSize();
        // A picture is only ever shrunk, and a size of zero would divide by zero. If `fill` were
        // 0.8, a 200 by 160 picture on a 100 by 100 button would get the scale 0.4.
        if (size.width > 0 && size.height > 0)
            picture->setScale(
                std::min({1.0f, fill * place.width / size.width, fill * place.height / size.height}));
        picture->setAnchor({0.5f, 0.5f});
        picture->setPosition(place.width / 2, place.height / 2);
        button->addChild(picture);
    }
    return missing;
}

void MaterialSlot::clear() {
    count->setVisible(false);
    button->removeAllChildren();
    button->setEnabled(false);
}

// An item without an entry in the player's data counts as 0.
int heldItems(int itemId) {
    const ItemData* item = my_item_data_manager.GetByID(static_cast<std::uint32_t>(itemId));
    return item ? item->count : 0;
}
