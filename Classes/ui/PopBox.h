// Message boxes: a text and one to four buttons over a dimmed screen. A button calls its handler and closes
// the box; until then nothing beneath it gets touches.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/color_layer.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/nine_slice.h"

// Touch priorities: boxes come before everything beneath them, their buttons before the boxes.
inline constexpr int kBoxTouch = -2147483644, kBoxButtonTouch = -2147483645;

// A layer that dims the screen and takes every touch. Without contents the layer closes at once.
class ModalLayer : public ColorLayer {
public:
    ModalLayer();
    void onEnter() override;
    bool isModal() const override { return isVisibleWithAncestors(); }
    bool coversAll() const override { return true; }  // the frame's bars get no touches either
    bool wantsTouches() const override { return isVisibleWithAncestors(); }
    void setTouchNumber(int) override {}  // keeps the priority of boxes
    bool touchBegan(Touch&) override { return true; }
};

// Whether a node that takes every touch lies over the screen, such as a box, the chat or a request's cover.
// `except` doesn't count.
bool isBoxOpen(const Node* except = nullptr);

class PopBox : public ModalLayer, public DesignerOwner {
public:
    using Handler = std::function<void()>;

    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void setTexts(const std::string& text);
    void setTitle(std::size_t button, const std::string& title);
    void setHandler(std::size_t button, Handler handler) { m_handlers.at(button) = std::move(handler); }

protected:
    struct ButtonNames {
        const char *button, *handler;
    };
    struct Layout {
        const char* key;
        const char* message;
        float width;  // at which the message wraps
        std::span<const ButtonNames> buttons;
    };
    explicit PopBox(const Layout& layout, std::vector<std::string> titles = {});

private:
    void press(std::size_t button);
    void fitPanel();
    void avoidLastTap();

    const Layout m_layout;
    const std::vector<std::string> m_titles;  // "" keeps the title that the layout gives the button
    Ref<TextLabel> m_message;
    Ref<NineSlice> m_panel;
    float m_grown = 0;  // by how much the panel has grown for its message
    std::vector<Ref<ControlButton>> m_buttons;
    std::vector<Handler> m_handlers;
};

class SurePopBox : public PopBox {
public:
    SurePopBox();
    void setBtnText(const std::string& title) { setTitle(0, title); }
    void setFunc(Handler sure) { setHandler(0, std::move(sure)); }
    // Shows a text over the running scene.
    static void show(const std::string& text);
};

class PopBoxYesOrNo : public PopBox {
public:
    explicit PopBoxYesOrNo(const std::string& yes = "", const std::string& no = "");
    void setBtnTexts(const std::string& yes, const std::string& no);
    void setFunc(Handler yes, Handler no = {});
};

class PopBox_3 : public PopBox {
public:
    explicit PopBox_3(const std::string& first = "", const std::string& second = "",
                      const std::string& third = "");
    void setFunc(Handler first, Handler second, Handler third);
};

class PopBox_4 : public PopBox {
public:
    PopBox_4();
    void setFunc(Handler expand, Handler swallow, Handler sell, Handler cancel = {});
};

// Part of the fixed interface, though the game doesn't call it: `setBtnTexts`.
