// A player who hurries through pages by tapping one place again and again must not buy or delete anything.
#include "Classes/core/NodeHelpers.h"
#include "engine/designer.h"
#include "tests/support/fingers.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

using PlacesTest = UiTest;

// Checks pairs of pages that a player passes by tapping a button on the first. Both pages are
// built from their designer files without being run as scenes, and their visible buttons are
// collected here, disabled ones too. The place of the tapped button is then compared with that of
// each button on the next page that costs something.
std::vector<Ref<ControlButton>> buttonsOf(Node& page) {
    std::vector<Ref<ControlButton>> found;
    sight::visit(page, [&](Node& node) {
        if (auto* const button = dynamic_cast<ControlButton*>(&node))
            found.emplace_back(button);
    });
    return found;
}

TEST_F(PlacesTest, ButtonsThatCostLieElsewhereThanThoseThatLeadThere) {
    struct Way {
        const char *from, *title, *to;
    };
    for (const auto& [from, title, to] : {Way{"explore_pvp_rule_ccbi", "Got it", "explore_ccbi"},
                                          Way{"explore_ccbi", "Find a rival", "find_opponents_ccbi"},
                                          Way{"find_opponents_ccbi", "Attack", "deploy_troops_ccbi"},
                                          Way{"revenge_ccbi", "Take revenge", "deploy_troops_ccbi"},
                                          Way{"lbs_depoly_ccbi", "Attack", "deploy_troops_ccbi"},
                                          Way{"lbs_depoly_pve_ccbi", "Explore it", "deploy_troops_ccbi"},
                                          Way{"myfriend_learn_ccbi", "Fight", "deploy_troops_ccbi"},
                                          Way{"select_fit_out_ccbi", "Get more", "gold_lottery_ccbi"},
                                          Way{"details_of_mail_ccbi", "Take all", "mail_ccbi"}}) {
        const Ref<Node> page = readDesignerFile(designerFileOf(from)),
                        next = readDesignerFile(designerFileOf(to));
        ASSERT_TRUE(page && next) << from;
        const auto buttons = buttonsOf(*page);
        // Takes the first button with this title, so a title that occurs twice on a page would
        // leave the second one unchecked.
        const auto button = std::ranges::find(buttons, title, [](const auto& one) { return one->title(); });
        ASSERT_NE(button, buttons.end()) << title;
        int costly = 0;
        for (const auto& other : buttonsOf(*next)) {
            if (!other->costsSomething())
                continue;
            ++costly;
            // Buttons that merely touch at an edge pass, because their common area is 0.
            const Rect both = fingers::seenOf(**button).intersection(fingers::seenOf(*other));
            EXPECT_EQ(both.width * both.height, 0) << title << ", then " << other->title() << " in " << to;
        }
        // Without this, a next page that has lost its costly buttons, or their mark, would pass
        // with nothing compared.
        EXPECT_GT(costly, 0) << to;
    }
}

}  // namespace
