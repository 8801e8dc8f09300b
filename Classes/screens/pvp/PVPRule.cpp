// The rules of the arena.
#include "Classes/screens/pvp/PVPRule.h"

#include "Classes/core/Colours.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/ScrollLabel.h"
#include "engine/director.h"

// Joins two labels of the layout into one scrolling text. Both labels must be bound by the time
// the layout has been loaded, since `init` reads them and then takes them off the page.
void PVPRuleLayer::bind(Bindings& file) {
    file.member("textTop", m_top);
    file.member("textDown", m_down);
    file.button("OnBackButtonClicked", leadBack(SCENE_PVP));
}

bool PVPRuleLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "explore_pvp_rule_ccbi");
    std::string rules;
    for (const auto& part : {m_top, m_down}) {
        rules += part->text();
        part->removeFromParent();
    }
    const Size window = engine::director().designSize();
    constexpr float kRightMargin = 25;  // with 15 beside the label: 40 in all, as on the left
    // The width leaves out 55: 40 at the left, where the text is placed, and 15 at the right.
    const auto text =
        create<ScrollLabel>(rules, "Thonburi", 24.0f, HorizontalAlignment::left,
                            Size{window.width - 55, window.height - 380}, colours::ink, kRightMargin);
    text->setPosition(40, 150);
    addChild(text, 1);
    return true;
}
