// A page that demonstrates layout files: it binds a node of each kind, and its two buttons change the nodes.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/menu.h"
#include "engine/sprite.h"

class CCBOwner : public Layer, public DesignerOwner {
public:
    // False if the file can't be loaded.
    bool LoadCCBFile(const std::string& file);
    void bind(Bindings& file) override;

private:
    void show(float scale, const std::string& text);

    Ref<Sprite> m_sprite;
    Ref<BitmapLabel> m_bitmapLabel;
    Ref<TextLabel> m_textLabel;
    Ref<MenuItem> m_imageItem;
    Ref<ControlButton> m_controlButton;
};
