// The device's own text box, opened at a place that the layout leaves free. On a desktop, which has no such
// box, the player types into this field instead. The Java side, if there is one, stores the text.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/text_field.h"

class DeviceTextBox : public TextField {
public:
    // How the device is asked to show the text box.
    struct Look {
        double x = 0, y = 0;
        std::string style;
        int color = -1;
        int length = 64;    // the limit that the device is given
        int most = length;  // the limit of this field, in characters
    };
    DeviceTextBox(Look look, Size size, float fontSize = 24);

    void open(const std::string& text = "");
    void close();
    bool isOpen() const { return m_isOpen; }
    std::string content() const;
    // Sets what the return key does.
    void onReturn(std::function<void()> call) { m_return = std::move(call); }

    void setText(std::string text) override;
    void insertText(const std::string& typed) override;
    void compose(const std::string& text) override;
    void onExit() override;

private:
    void shownTextChanged() override;
    std::string fitting(const std::string& text) const;

    Look m_look;
    std::function<void()> m_return;
    Ref<Node> m_cursor;
    bool m_isOpen = false;
};
