// The page of an item: its use, and where it is found. `itemDetailState()` says which item.
#pragma once

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class ItemDetailLayer : public Layer, public DesignerOwner {
public:
    // A panel is part of another page and has no back button.
    enum class Use { screen, panel };
    explicit ItemDetailLayer(Use use = Use::screen) : m_use(use) {}
    bool init() override;
    void bind(Bindings& file) override;

private:
    const Use m_use;
    Ref<Sprite> m_itemIcon;
    Ref<TextLabel> m_itemName, m_itemDescription, m_ItemSource;
    Ref<Node> m_wayBack[3];
};
