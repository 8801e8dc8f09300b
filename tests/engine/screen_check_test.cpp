// The check of finished screens: which faults it reports, and what it accepts.
#include "tests/support/screen_check.h"

#include "engine/base/files.h"
#include "engine/nine_slice.h"
#include "engine/touch.h"
#include "tests/support/drawn_stage.h"

using namespace engine;

namespace {

// Binds what the layers of these tests always have: the member "place", which findingsOf writes
// into each file, and a handler for "go". A button without on="go" therefore has no handler.
struct Owner : DesignerOwner {
    Ref<Node> place;
    void bind(Bindings& file) override {
        file.member("place", place);
        file.button("go", [] {});
    }
};

struct ScreenCheckTest : DrawnStageTest {
    ScreenCheck check{*window};
    ScreenCheckTest() {
        // 3 * 3 pixels of 4 bytes are 36 bytes. All are 255, so the picture is opaque and can
        // cover what lies behind it.
        writeImage(Image{3, 3, std::vector<std::uint8_t>(36, 255)}, testing::TempDir() + "ground.png");
        setAssetFolders({testing::TempDir()});
        forgetDesignerFiles();
    }
    // The asset folders outlive the fixture, so they are emptied for the tests that follow.
    ~ScreenCheckTest() override { setAssetFolders({}); }

    // Wraps the content in a layer of the window's design size, reads it as a designer file and
    // shows it. Then it returns what the check finds during one more second, long enough for a
    // Track of half a second to end.
    std::vector<std::string> findingsOf(const std::string& content, const std::string& rootAttributes = "") {
        const std::string file = "checked.xml";
        writeFile(testing::TempDir() + file, "<Layer size=\"640 1136\" " + rootAttributes +
                                                 "><Node name=\"place\"/>" + content + "</Layer>");
        // Each case writes the same file name, so a remembered file would bring back the content
        // of the case before.
        forgetDesignerFiles();
        stage->removeAllChildren();
        Owner owner;
        stage->addChild(readDesignerFile(file, &owner));
        play(0.1);
        return check.takeFindings([] { play(1); });
    }
};

TEST_F(ScreenCheckTest, FindsVisibleFaultsOfTexts) {
    const std::string panel = R"(<NineSlice picture="ground.png" at="320 500" size="200 60"/>)";
    const std::string ann = R"(<TextLabel name="ann" text="Ann of the Hill" fontSize="30" at="320 500"/>)";
    const struct {
        // "found" is a part of the expected message. Empty means that the check must report
        // nothing.
        std::string content, found;
    } cases[] = {
        {panel + ann, ""},
        {panel + R"(<TextLabel text="Ann of the Long Hill" fontSize="30" at="320 500"/>)",
         "leaves its panel"},
        {panel + R"(<TextLabel allows="outside" text="Ann of the Long Hill" fontSize="30" at="320 500"/>)",
         ""},
        {R"(<ControlButton on="go" picture="ground.png" at="320 500" size="100 50">
              <TextLabel text="Ann of the Hill" fontSize="20" at="50 25"/></ControlButton>)",
         "leaves its button"},
        {R"(<TextLabel text="Ann of the Hill" fontSize="30" at="600 500"/>)", "leaves the window"},
        {R"(<TextLabel text="Ann of the Hill" fontSize="30" at="320 1200"/>)", "on a tall display"},
        {R"(<TextLabel text="Ann of the Hill" fontSize="30" at="900 500"/>)", ""},
        {R"(<TextLabel text="Ann of the Hill" fontSize="30" box="110 40" at="320 500"/>)", "is cut"},
        {R"(<TextLabel text="Ann of the Hill" fontSize="30" box="110 40" fit="shrink" at="320 500"/>)", ""},
        // Overlapping texts: visible, marked as intended, covered by a panel, a shadow, and a text that only
        // moves past.
        {ann + R"(<TextLabel text="Bob" fontSize="30" at="330 510"/>)",
         "\"Bob\" lies over \"Ann of the Hill\""},
        {ann + R"(<TextLabel text="Bob" fontSize="30" at="330 510" allows="overlap"/>)", ""},
        {ann + panel + R"(<TextLabel text="Bob" fontSize="30" at="330 510"/>)", ""},
        {ann + R"(<TextLabel text="Ann of the Hill" fontSize="30" at="322 498"/>)", ""},
        {ann + R"(<TextLabel text="Bob" fontSize="30">
                    <Track property="at" keys="0: 320 500; 0.5: 320 700"/></TextLabel>)",
         ""},
        {R"(<ControlButton name="gone" title="Go" at="320 500"/>)",
         "gone \"Go\" is a button that nobody handles"},
    };
    for (const auto& [content, found] : cases) {
        const std::vector<std::string> findings = findingsOf(content);
        // Exactly one finding is wanted for a fault, so one that is reported twice fails too. It
        // must be an ASSERT, because the next check reads findings[0].
        ASSERT_EQ(findings.size(), found.empty() ? 0u : 1u)
            << content << (findings.empty() ? "" : findings[0]);
        EXPECT_TRUE(found.empty() || findings[0].find(found) != std::string::npos) << findings[0];
    }
}

TEST_F(ScreenCheckTest, PressesTheWholeVisibleButton) {
    struct Thief : Node {
        Thief() { listenToTouches(-1, true); }
        // Takes a touch only to the right of x = 330 and leaves the rest to the button, so only a
        // part of the button is blocked.
        bool touchBegan(Touch& touch) override { return touch.point().x > 330; }
    };
    const std::string button = R"(<ControlButton on="go" picture="ground.png" at="320 500" size="100 50"/>)";
    // This call also leaves the button on the stage for the checks below. Another call of
    // findingsOf would remove it, and the thief with it.
    EXPECT_EQ(findingsOf(button), std::vector<std::string>{});
    const auto thief = create<Thief>();
    stage->addChild(thief);
    fingers::look();
    // The point at x = 336 is right of 330, so the thief gets it. Nothing is played here: the
    // check looks at the screen as it stands.
    EXPECT_EQ(check.takeFindings([] {}),
              std::vector<std::string>{"checked.xml: go \"\" isn't pressed at 336, 483: something else is"});
    const auto seen = NineSlice::fromFile("ground.png");
    seen->setPreferredSize({100, 50});
    // With a width of 100 around x = 380 the picture begins at 330, just where the thief begins to
    // take touches.
    seen->setPosition(380, 500);
    thief->addChild(seen);  // now the node that takes the touch is visible
    EXPECT_EQ(check.takeFindings([] {}), std::vector<std::string>{});
}

TEST_F(ScreenCheckTest, ReportsMissingMembersAndTexts) {
    struct Asking : Owner {
        Ref<Node> other;
        // Doesn't call Owner::bind, so "place" isn't asked for and can't be reported as missing.
        void bind(Bindings& file) override { file.member("other", other); }
    } owner;
    writeFile(testing::TempDir() + "lacking.xml", R"(<Layer size="640 1136"/>)");
    // Lacks the same member as the other file, but names it in "allows", so it must not appear
    // among the findings.
    writeFile(testing::TempDir() + "allowed.xml", R"(<Layer size="640 1136" allows="idle other"/>)");
    readDesignerFile("lacking.xml", &owner);
    readDesignerFile("allowed.xml", &owner);
    check.hearLog("find locale key title fail");
    // The whole list is compared, so its order counts: the missing text comes first, though it was
    // heard last.
    EXPECT_EQ(check.takeFindings([] {}), (std::vector<std::string>{"chs.xml: has no text \"title\"",
                                                                   "lacking.xml: lacks the member other"}));
}

}  // namespace
