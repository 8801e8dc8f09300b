// The guide's cover.
#include "Classes/screens/guide/RaiderMainLayer.h"

#include "Classes/ui/Screen.h"

void RaiderMainLayer::bind(Bindings& file) {
    file.member("title", m_title);
    file.member("cover", m_cover);
    // Depending on the layout, the button "back" calls `addCallback` or `returnCallback`.
    for (const char* const back : {"addCallback", "returnCallback"})
        file.button(back, leadTo(SCENE_HOME));
    file.button("exchangeCertificateClicked", leadTo(SCENE_GIFT_CODE));
}

bool RaiderMainLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "raiders_ccbi");
    write(m_title, LocalizedText("RaiderTitle"));
    m_cover->setVisible(true);
    return true;
}
