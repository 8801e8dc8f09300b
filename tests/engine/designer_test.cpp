// Layout files, also broken ones: the nodes that they build and the members that they bind.
#include "engine/designer.h"

#include <random>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/sprite.h"
#include "tests/support/fingers.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

// Holds one mismatch on purpose: `wrong` is a plain node, while Row wants a sprite. "badge 1" has
// no member of its own and reaches the callback for other names.
constexpr const char* kRow = R"(<Layer size="640 100">
  <TextLabel name="title" text="Ann" fontSize="24" at="20 50" anchor="0 0.5" color="#ffeec2"/>
  <Node name="wrong" tag="7" z="-2"/>
  <ControlButton name="go" on="goClick" at="500 50" size="120 64" title="Go" touch="-1000">
    <Node name="badge 1"/>
  </ControlButton>
  <Node at="0 0"><Track property="at" keys="0: 10 10; 1: 110 10"/></Node>
</Layer>)";

// An owner of a layout: readDesignerFile() calls bind(), which says what member or callback
// belongs to what name.
struct Row : DesignerOwner {
    Ref<TextLabel> title;
    Ref<Sprite> wrong;
    Ref<ControlButton> go;
    int clicks = 0;
    std::string others;
    void bind(Bindings& file) override {
        // Either name will do; kRow uses the second.
        file.member({"heading", "title"}, title);
        file.member("wrong", wrong);
        file.member("go", go);
        file.button("goClick", [this] { ++clicks; });
        // The comma expression appends the name and then returns true, which tells the reader that
        // the name is taken.
        file.members([this](std::string_view name, Node&) { return others += name, true; });
    }
};

// Collects the log lines and writes kRow to a file. Tests that need another layout overwrite the
// same file.
struct DesignerTest : StageTest {
    std::vector<std::string> log;
    std::string file = testing::TempDir() + "row.xml";
    DesignerTest() {
        setLogSink([this](LogLevel, std::string_view line) { log.emplace_back(line); });
        // Layouts are remembered by file name, and the tests share one name. Without this, a test
        // could get the layout of the one before.
        forgetDesignerFiles();
        writeFile(file, kRow);
    }
    ~DesignerTest() override { setLogSink(nullptr); }
};

}  // namespace

TEST_F(DesignerTest, BuildsNodesAndBindsMembersAndCallbacks) {
    Row row;
    const Ref<Node> root = readDesignerFile(file, &row);
    ASSERT_TRUE(root && row.title && row.go);
    EXPECT_FALSE(row.wrong->parent()) << "an empty one, shown nowhere";
    EXPECT_EQ(log.size(), 1u);  // the line says that `wrong` isn't a sprite
    EXPECT_EQ(row.others, "badge 1");
    EXPECT_EQ(row.title->text(), "Ann");
    // The node that didn't fit the member is still built into the tree, with its tag and z.
    EXPECT_EQ(root->childByTag(7)->z(), -2);
    stage->addChild(root);
    fingers::tap(*row.go);
    EXPECT_EQ(row.clicks, 1);
    // Runs past the track's last key at 1 s, so the node must rest at x = 110.
    play(1.2);
    EXPECT_EQ(root->children().back()->position().x, 110);
    Row second;
    // Reading the same file again must build new nodes, since a node can't have two parents.
    EXPECT_NE(readDesignerFile(file, &second).get(), root.get());
    EXPECT_NE(second.title.get(), row.title.get());
}

TEST_F(DesignerTest, BlocksAreRepeatedAndLayoutsIncluded) {
    // The names in braces are filled in from the attributes of the <Include> that brings this file
    // in. Its own <Include> fails on purpose.
    writeFile(
        testing::TempDir() + "fact.xml",
        "<Node at='1 1'><TextLabel name='{key}' text='{caption}'/><Include file='nowhere.xml'/></Node>");
    writeFile(file, formatText(R"(<Layer>
      <Repeat count="5" columns="2" step="100 -50"><Node name="slot{i}" at="10 200"/></Repeat>
      <Repeat from="0" step="0 -30" word="Attack; Life">
        <Include file="%s" at="20 90" key="fact{i}" caption="{word}:"/>
      </Repeat></Layer>)",
                               testing::TempDir() + "fact.xml"));
    struct : DesignerOwner {
        std::map<std::string, Ref<Node>> nodes;
        void bind(Bindings& file) override {
            file.members([this](std::string_view name, Node& node) {
                nodes[std::string(name)] = &node;
                return true;
            });
        }
    } owner;
    const Ref<Node> root = readDesignerFile(file, &owner);
    ASSERT_TRUE(root);
    // Five slots and one included node for each of the two words.
    ASSERT_EQ(root->children().size(), 7u);
    ASSERT_EQ(owner.nodes.size(), 7u);
    // Counting starts at 1 here, so slot4 is the fourth node: second column, second row. That
    // gives 10 + 100 and 200 - 50.
    EXPECT_EQ(owner.nodes["slot4"]->position(), (Point{110, 150}));
    EXPECT_EQ(dynamic_cast<Label&>(*owner.nodes["fact1"]).text(), "Life:");
    // This block counts from 0, so fact1 is the second word. The place of the <Include>, 20 and 90
    // - 30, is added to the file's own 1 and 1.
    EXPECT_EQ(owner.nodes["fact1"]->parent()->position(), (Point{21, 61}));
    EXPECT_EQ(log.size(), 3u);  // one line for the missing file, one for each place that includes it
}

TEST_F(DesignerTest, ATitleOfAStateKeepsItsStylesColour) {
    writeFile(file, R"(<Layer><ControlButton name="go" title="Take" titleDisabled="Taken" titleColor="#102030"
        titleColorDisabled="#405060"/></Layer>)");
    Row row;
    ASSERT_TRUE(readDesignerFile(file, &row) && row.go);
    // The states have different colours, so a mix-up of the two titles would show.
    EXPECT_EQ(row.go->titleLabel()->color(), (Color{0x10, 0x20, 0x30}));
    EXPECT_EQ(row.go->title(ButtonState::disabled), "Taken");
    EXPECT_EQ(row.go->titleLabel(ButtonState::disabled)->color(), (Color{0x40, 0x50, 0x60}));
}

TEST_F(DesignerTest, ARowClosesUpAndATrackLoops) {
    writeFile(file, R"(<Layer><Row name="title" at="100 50" anchor="0 0.5" gap="10">
        <Node size="20 10"/><Node size="30 30" anchor="0.5 0.5"/><Node size="40 20" scale="2"/></Row>
        <Node><Track property="at" keys="0: 0 0; 1: 100 0" loop="true"/></Node></Layer>)");
    const Ref<Node> root = readDesignerFile(file);
    stage->addChild(root);
    play(0.1);
    Node& row = *root->children()[0];
    // The widths 20, 30 and 40 * 2 with two gaps of 10 make 150; the tallest child is 20 * 2 = 40
    // high. The anchor puts half of this height below y = 50.
    EXPECT_EQ(row.boundingBox(), Rect(100, 30, 150, 40));
    // The second child begins at 20 + 10 = 30. Its anchor is its middle, so it stands at 45.
    EXPECT_EQ(row.children()[1]->position(), (Point{45, 20}));
    EXPECT_EQ(row.children()[2]->position(), (Point{70, 0}));
    // A hidden child gives up its place and its gap: the second one now begins at 0 and has its
    // middle at 15.
    row.children()[0]->setVisible(false);
    play(2.4);
    EXPECT_EQ(row.children()[1]->position(), (Point{15, 20}));
    // After 2.5 s the loop of 1 s is halfway through its third round. The tolerance of 4 points is
    // 0.04 s of movement.
    EXPECT_NEAR(root->children()[1]->position().x, 50, 4);
}

TEST_F(DesignerTest, MistakesAreReportedWithTheirLine) {
    const struct {
        const char *content, *told;
    } cases[] = {{"<Layer>\n <Sprit/></Layer>", "row.xml:2: <Sprit> is no kind"},
                 {"<Layer>\n\n<Node att='1 2'/></Layer>", "row.xml:3: <Node> has no attribute \"att\""},
                 {"<Layer><Node at='1'/></Layer>", "at: \"1\" should be 2 number(s)"},
                 {"<Layer><Node></Layer>", "not well-formed"},
                 {"<Layer><Node name='{i}'/></Layer>", "nothing is given for \"{i}\""},
                 {"<Layer><Node color='red'/></Layer>", "should be a colour"}};
    // Each mistake must give one message and no further ones that follow from it. `told` is looked
    // for as a part of the line.
    for (const auto& [content, told] : cases) {
        log.clear();
        forgetDesignerFiles();
        writeFile(file, content);
        readDesignerFile(file);
        ASSERT_EQ(log.size(), 1u) << content;
        EXPECT_NE(log[0].find(told), std::string::npos) << log[0];
    }
    EXPECT_FALSE(readDesignerFile("nowhere.xml"));
}

// Short files that would take hours or all memory to build.
TEST_F(DesignerTest, NothingIsBuiltWithoutEnd) {
    // The layout includes itself. The tag is left open so that the cases can add attributes.
    const std::string self = "<Include file='" + file + "' ";
    // Counts beyond memory or beyond the range of integers, a repeated track that makes no nodes,
    // a file that includes itself twice, and an attribute that triples its length at each level.
    for (const std::string& content :
         {std::string("<Layer><Repeat count='99999999'/></Layer>"),
          std::string("<Layer><Repeat count='1e30'><Repeat count='1e8'><Nothing/></Repeat></Repeat></Layer>"),
          std::string("<Layer><Repeat count='1e8'><Track property='at' keys='1: 2 3'/></Repeat></Layer>"),
          "<Layer>" + self + "/>" + self + "/></Layer>",
          "<Layer>" + self + "a='{a}{a}{a}'/><Repeat a='longer and longer'>" + self +
              "a='{a}{a}{a}'/></Repeat></Layer>"}) {
        log.clear();
        forgetDesignerFiles();
        writeFile(file, content);
        readDesignerFile(file);
        // The limit must be reported, but not once for each of the countless nodes or levels.
        EXPECT_TRUE(!log.empty() && log.size() <= 20) << log.size() << " lines about " << content;
    }
}

TEST_F(DesignerTest, DamagedFilesNeverCrash) {
    std::mt19937 random(3);
    for (int i = 0; i < 400; ++i) {
        std::string bad = kRow;
        // Overwrites four bytes with values below 128, which include the quotes and brackets of
        // the markup as well as zero bytes.
        for (int k = 0; k < 4; ++k)
            bad[random() % bad.size()] = static_cast<char>(random() % 128);
        forgetDesignerFiles();
        writeFile(file, bad);
        Row row;
        // A layout that can still be read is shown for a frame, so that odd sizes, colours and
        // tracks are also used.
        if (const Ref<Node> root = readDesignerFile(file, &row)) {
            stage->addChild(root);
            director().frame(0.02);
            // The button's callback refers to `row`, which ends with this round, so the tree must
            // leave the stage before.
            root->removeFromParent();
        }
    }
}
