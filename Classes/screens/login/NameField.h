// A player's name, typed or thrown with the dice. The registration and the renaming ask for one.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "Classes/ui/SCTextField.h"
#include "engine/control_button.h"

class NameField {
public:
    // Lays the field over the screen with a random name in it. The sure button works while there is a text.
    void open(Layer& screen, Point place, const Ref<ControlButton>& sure, const Ref<ControlButton>& dice);
    // Half a second later another name is there.
    void roll(std::function<void()> rolled = {});

    std::string name() const;  // what was typed, else the last random name
    void setName(const std::string& name) { m_field->setString(name); }
    SCTextField& field() { return *m_field; }

private:
    void draw();
    Ref<SCTextField> m_field;
    Ref<ControlButton> m_dice;
    std::string m_random;
};
