// The album's box of bonuses: each hero that the player has ever owned strengthens all heroes of his type.
#pragma once

#include "Classes/core/AlbumBonus.h"
#include "Classes/core/names.h"
#include "Classes/ui/RowList.h"
#include "engine/color_layer.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class SignAdditionLayer : public ColorLayer, public DesignerOwner {
public:
    explicit SignAdditionLayer(std::function<void()> closed);
    bool init() override;
    void bind(Bindings& file) override;
    bool isModal() const override { return isVisibleWithAncestors(); }
    bool touchBegan(Touch&) override { return isVisibleWithAncestors(); }

private:
    void showType(std::size_t type);

    const std::function<void()> m_closed;
    const SignAmountInfo m_counts = countAlbum();
    int m_type = 1;  // 1 strength, 2 agility, 3 wisdom
    std::array<Ref<ControlButton>, 3> m_types;
    Ref<RowList> m_list;
};
