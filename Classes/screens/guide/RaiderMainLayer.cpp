// The cover of the guide.
#include "Classes/screens/guide/RaiderMainLayer.h"

#include "Classes/ui/Screen.h"

void RaiderMainLayer::bind(Bindings& file) {
    // Layouts call their way back by one name or the other.
    for (const char* const back : {"addCallback", "returnCallback"})
        file.button(back, [] {
            playClick();
            JumpScene(SCENE_HOME);
        });
    file.button("exchangeCertificateClicked", [] {
        playClick();
        JumpScene(SCENE_GIFT_CODE);
    });
}

bool RaiderMainLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "raiders_ccbi");
    return true;
}
