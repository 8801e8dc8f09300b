// The text field for a player's name, with dice for a random one. Used by registration and renaming.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "Classes/ui/SCTextField.h"
#include "engine/control_button.h"

class NameField {
public:
    // Adds the field to the screen, with a random name in it. `sure` is enabled while the field isn't blank.
    void open(Layer& screen, Point place, const Ref<ControlButton>& sure, const Ref<ControlButton>& dice);
    // Puts another random name into the field after half a second, then calls `rolled`.
    void roll(std::function<void()> rolled = {});

    std::string name() const;  // the field's text; if it is blank, the last random name
    void setName(const std::string& name) { m_field->setString(name); }
    SCTextField& field() { return *m_field; }

private:
    void pickRandomName();
    Ref<SCTextField> m_field;
    Ref<ControlButton> m_dice;
    std::string m_random;
};
