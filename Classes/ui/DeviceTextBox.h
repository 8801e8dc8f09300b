// The device's own text box, opened where a layout leaves room for it. On a device without one, such as a
// desktop, the keyboard writes into the game's field here, and the device keeps the text.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/text_field.h"

class DeviceTextBox : public TextField {
public:
    // As the device wants to be told about it.
    struct Look {
        double x = 0, y = 0;
        std::string style;
        int color = -1;
        int length = 64;    // as the device takes it
        int most = length;  // characters that fit in here
    };
    DeviceTextBox(Look look, Size size, float fontSize = 24);

    void open(const std::string& text = "");
    void close();
    bool isOpen() const { return m_isOpen; }
    std::string content() const;
    // The return key.
    void onReturn(std::function<void()> call) { m_return = std::move(call); }

    void setText(std::string text) override;
    void insertText(const std::string& typed) override;
    void compose(const std::string& text) override;
    void onExit() override;

private:
    void moveCursor();

    Look m_look;
    std::function<void()> m_return;
    Ref<Node> m_cursor;
    bool m_isOpen = false;
};
