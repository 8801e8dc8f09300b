// Registers the widgets and messages that the core shows.
#include "Classes/ui/UiKit.h"

#include "Classes/core/Sounds.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/ui/LightweightNotification.h"
#include "Classes/ui/MainFrameScene.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/control_button.h"
#include "engine/director.h"

namespace {

// Connects the core's hooks to the widgets that show alerts, toasts, refusals, waits and framed
// screens. An alert passes through `showAlert`, which finds the node to cover, and `makeBox`,
// which chooses the box by the number of buttons.
Ref<PopBox> makeBox(const AlertRequest& request) {
    const auto& buttons = request.buttons;
    switch (buttons.size()) {
        case 1: {
            auto box = create<SurePopBox>();
            box->setBtnText(buttons[0].title);
            return box;
        }
        case 2:
            return create<PopBoxYesOrNo>(buttons[0].title, buttons[1].title);
        case 3:
            return create<PopBox_3>(buttons[0].title, buttons[1].title, buttons[2].title);
        // No buttons, or more than three, lead here, and no titles are passed on.
        default:
            return create<PopBox_4>();
    }
}

void showAlert(const AlertRequest& request) {
    // Without a parent the box goes on the running scene; without a scene the alert is dropped.
    Node* parent = request.parent ? request.parent : director().runningScene();
    if (!parent)
        return;
    if (dynamic_cast<MainFrameScene*>(parent->parent()))
        parent = parent->parent();  // so that the box dims the frame's bars too
    const Ref<PopBox> box = makeBox(request);
    box->setTexts(request.text);
    // Handlers go by index, in the same order as the titles in `makeBox`.
    for (std::size_t i = 0; i < request.buttons.size(); ++i)
        box->setHandler(i, request.buttons[i].callback);
    parent->addChild(box, request.z);
}

}  // namespace

void registerUiKit() {
    ControlButton::clicked = playClick;
    UiHooks& hooks = uiHooks();
    hooks.toast = [](const std::string& text, int style) { LightweightNotification::show(text, style); };
    hooks.alert = showAlert;
    hooks.refused = showRefusal;
    hooks.showWaiting = [](Node* parent, float spinnerDelay) {
        // Replaces the delay of 2 seconds that the cover sets for itself.
        WaitProgress::cover(*parent)->setDelayTime(spinnerDelay);
    };
    hooks.frameScreen = [](Ref<Layer> screen, FrameParts parts) -> Ref<Layer> {
        return create<MainFrameScene>(std::move(screen), parts);
    };
}
