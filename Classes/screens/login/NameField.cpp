// The text field for a player's name, with dice for a random one.
#include "Classes/screens/login/NameField.h"

#include "engine/base/utf8.h"
#include "share/include/LocaleConfig.h"
#include "share/include/NameConfig.h"
#include "share/include/client_res_config.h"

// Keeps a text field supplied with a name: a random one goes in at the start and after each roll,
// and the last one is remembered so that a blank field still yields a name. `open` must run before
// the other methods, because it creates the field and stores the dice.
void NameField::open(Layer& screen, Point place, const Ref<ControlButton>& sure,
                     const Ref<ControlButton>& dice) {
    m_dice = dice;
    m_field = SCTextField::textFieldWithPlaceHolder(LocalizedText("inputYourName"), "Thonburi", 30);
    m_field->setBgImg(client_res_config::GetInstance()->FindByKey("user_name_box_png"));
    m_field->setPosition(place);
    m_field->setTextCompose(2);
    m_field->setOnTextChanged([this, sure] { sure->setEnabled(!trimmed(m_field->getString()).empty()); });
    screen.addChild(m_field);
    pickRandomName();
}

void NameField::pickRandomName() {
    m_random = NameConfig::GetInstance()->GetCfgName();
    setName(m_random);
}

void NameField::roll(std::function<void()> rolled) {
    // The dice stay disabled during the half second, so a second roll can't start while one is
    // pending.
    m_dice->setEnabled(false);
    m_field->after(0.5f, [this, rolled] {
        m_dice->setEnabled(true);
        pickRandomName();
        if (rolled)
            rolled();
    });
}

std::string NameField::name() const {
    const std::string typed = trimmed(m_field->getString());
    return typed.empty() ? m_random : typed;
}
