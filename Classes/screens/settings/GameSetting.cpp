// The settings page.
#include "Classes/screens/settings/GameSetting.h"

#include "Classes/ui/ListRow.h"
#include "Classes/ui/Screen.h"
#include "engine/audio.h"
#include "engine/settings.h"
#include "engine/window.h"
#include "share/include/client_res_config.h"

namespace {

// Each entry of `kSwitches` describes one row of the list: its picture and text, the key under
// which its value is stored, and what a change does at once. `fill` reads the stored value and
// shows it, and `flip` reverses it, stores it, applies it and refreshes the list. The device's
// settings hold the only copy of a value, so both functions must read it with the same key and
// default.
struct Switch {
    const char *picture, *text;
    const char* key;    // in the device's settings
    bool defaultValue;  // used until the device has stored a value
    bool tickedWhen;    // the value for which the row shows a tick
    void (*apply)(bool isOn) = nullptr;
};

constexpr Switch kSwitches[] = {
    {"musicSetting_png", "BackgroundMusic", "BackgroundMusic", true, true,
     [](bool isOn) { audio().setMusicVolume(isOn ? 1 : 0); }},
    {"soundSetting_png", "GameSoundEffect", "GameSoundEffect", true, true,
     [](bool isOn) { audio().setEffectsVolume(isOn ? 1 : 0); }},
    {"BattleHighEffect_png", "GameSkillEffect", "GameSkillEffect", true, false},
    {"BattleEffectOff_png", "GameSkillEffectOff", "GameSkillEffectOff", false, true},
    {"screenLock_png", "ScreenIdle", "GameShouldScreenIdle", true, false, engine::letScreenSleep},
    {"screenRotate_png", "ScreenRotate", "GameShouldScreenRotate", true, false}};
// An index into `kSwitches`: it must change with the table if rows are inserted or moved before
// this one.
constexpr int kEffectsOffRow = 3;

void store(const Switch& one, bool isOn) {
    settings().setBool(one.key, isOn);
    settings().flush();
}

// Also stores the default value of a switch that is shown for the first time.
void fill(ListRow& row, int index) {
    const Switch& one = kSwitches[index];
    const bool isOn = settings().getBool(one.key, one.defaultValue);
    store(one, isOn);
    if (auto* const icon = row.part<Sprite>("icon"))
        icon->setFile(client_res_config::GetInstance()->FindByKey(one.picture));
    row.setText("text", LocalizedText(one.text));
    // A tick doesn't always mean true. "GameShouldScreenIdle" starts as true and is ticked for
    // false, so the row has no tick at first; a tap stores false, and the tick appears.
    row.setShown("checkBox", isOn == one.tickedWhen);
    row.setShown("item_tip", index == kEffectsOffRow);
}

}  // namespace

void GameSetting::bind(Bindings& file) {
    file.button("returnCallback", leadBack(SCENE_OPTIONS));
}

bool GameSetting::init() {
    addBackground(*this);
    loadDesignerFile(*this, "system_setup_ccbi");
    m_list = create<RowList>(Rect{20, 248, 594, 652}, Size{584, 148});
    m_list->rows<ListRow>(fill, "system_setup_item_ccbi");
    m_list->touched = [this](int index) { flip(index); };
    addChild(m_list, -1);
    m_list->show(static_cast<int>(std::size(kSwitches)));
    return true;
}

void GameSetting::flip(int index) {
    const Switch& one = kSwitches[index];
    // With nothing stored yet, this reverses the default that the row shows.
    const bool isOn = !settings().getBool(one.key, one.defaultValue);
    store(one, isOn);
    // Switches without a function are only stored here.
    if (one.apply)
        one.apply(isOn);
    m_list->refresh();
}
