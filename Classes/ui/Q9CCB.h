// Shows a layout file that has no class of its own: gives access to the file's nodes by kind and name, and
// sets a handler for each button.
#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "Classes/core/names.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class Q9CCB : public Layer, public DesignerOwner {
public:
    using Selector = std::function<void(ControlButton& sender, int event)>;

    // `file`: the file's name. If there is no such file, the widget stays empty.
    explicit Q9CCB(std::string file) : m_file(std::move(file)) {}
    bool init() override;
    void bind(Bindings& file) override;
    Node* root() const { return m_root; }

    // Null if the file has no node of that kind and name.
    TextLabel* label(const std::string& name) const { return find(m_labels, name); }
    BitmapLabel* bmlabel(const std::string& name) const { return find(m_bmlabels, name); }
    Sprite* sprite(const std::string& name) const { return find(m_sprites, name); }
    ControlButton* button(const std::string& name) const { return find(m_buttons, name); }
    Layer* layer(const std::string& name) const { return find(m_layers, name); }
    // A button's handler, by the button's name.
    Selector& selector_of(const std::string& button) { return m_selectors[button]; }
    void setSelector(const std::string& button, std::function<void()> handler);

    // Setting a node that the file lacks does nothing.
    void setLabelString(const std::string& name, const std::string& text);
    void setBmlabelString(const std::string& name, const std::string& text);
    void setSpritePic(const std::string& name, const std::string& picture);
    void setSpriteScale(const std::string& name, float x, float y);
    void setSpriteVisible(const std::string& name, bool visible) { show(sprite(name), visible); }
    void setLabelVisible(const std::string& name, bool visible) { show(label(name), visible); }
    void setBmlabelVisible(const std::string& name, bool visible) { show(bmlabel(name), visible); }
    void setButtonVisible(const std::string& name, bool visible) { show(button(name), visible); }
    void setButtonEnable(const std::string& name, bool enabled);

private:
    template <class T>
    using ByName = std::unordered_map<std::string, Ref<T>>;
    template <class T>
    static T* find(const ByName<T>& members, const std::string& name) {
        const auto member = members.find(name);
        return member == members.end() ? nullptr : member->second.get();
    }
    static void show(Node* node, bool visible) {
        if (node)
            node->setVisible(visible);
    }
    void clicked(ControlButton& sender, int event);

    const std::string m_file;
    Ref<Node> m_root;
    ByName<TextLabel> m_labels;
    ByName<BitmapLabel> m_bmlabels;
    ByName<Sprite> m_sprites;
    ByName<ControlButton> m_buttons;
    ByName<Layer> m_layers;
    std::unordered_map<std::string, Selector> m_selectors;
};

// Whether the card shows a small figure, which pages place differently.
inline bool is_small_card(int cardConfigId) {
    return static_cast<unsigned>(cardConfigId) / 10000 % 10 == 1;
}

// Part of the fixed interface, though the game doesn't call it: `setSpriteScale`.
