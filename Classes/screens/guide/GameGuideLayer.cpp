// The guide's page, its topics, and the positions of its articles.
#include "Classes/screens/guide/GameGuideLayer.h"

#include "Classes/ui/Screen.h"

namespace {

constexpr Size kWindow{640, 580}, kPage{640, 4486};
constexpr Point kWindowCorner{0, 255}, kPageCorner{0, 200};
constexpr int kPageOrder = 2, kMenuOrder = 4;
constexpr float kRollTime = 0.15f;

constexpr struct {
    const char* button;
    float offset;
} kTopics[] = {{"heroTypeButtonClicked", -3177},   {"heroSkillButtonClicked", -2950},
               {"heroPosButtonClicked", -2747},    {"heroQualityButtonClicked", -2589},
               {"gameLevelButtonClicked", -2443},  {"heroScrapButtonClicked", -2235},
               {"heroUpButtonClicked", -2036},     {"heroEvoButtonClicked", -1891},
               {"skillUpButtonClicked", -1712},    {"friendHelpButtonClicked", -1511},
               {"taskButtonClicked", -1212},       {"gameStoreButtonClicked", -1025},
               {"equipmentDetailClicked", -851},   {"bagExternButtonClicked", -533},
               {"equipQualityClaimClicked", -144}, {"equipUpgradeButtonClicked", -10}};

// By how much each part of an article is moved from its position in the layout; positive: up.
constexpr struct {
    float title, text, rest;  // `rest`: the button "Top", the button's caption, and the line
} kShifts[] = {{0, 10, 0},         {-17, -10, 0},      {-33, -30, -30},    {-47, -40, -40},
               {-57, -55, -55},    {-87, -90, -90},    {-117, -100, -100}, {-94, -80, -80},
               {-77, -80, -80},    {-117, -110, -110}, {-147, -145, -145}, {-167, -170, -170},
               {-197, -195, -195}, {-227, -215, -215}, {-157, -150, -150}, {-207, -200, -200}};

}  // namespace

void GameGuideLayer::bind(Bindings& file) {
    bindParts(file);
    file.button("returnCallback", leadBack(SCENE_OPTIONS));
    file.button("backToTopButtonClicked", [this] { scrollTo(m_scrollView->smallestOffset().y); });
    for (const auto& topic : kTopics)
        file.button(topic.button, [this, offset = topic.offset] { scrollTo(offset); });
}

bool GameGuideLayer::init() {
    addBackground(*this);
    m_scrollView = create<Q9_ScrollView>(kWindow);
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollView->setScrollSize(kPage);
    m_scrollView->setPosition(kWindowCorner);
    m_scrollView->setOffset(m_scrollView->smallestOffset());
    addChild(m_scrollView, kPageOrder);
    if (const Ref<Node> page = Load_CCBI_File(designerFileOf("raiders_detail_ccbi"), this)) {
        m_scrollView->addChild(page);
        page->setPosition(kPageCorner);
    }
    int article = 0;
    for (const auto& [title, text, rest] : kShifts) {
        const std::string number = std::to_string(++article);
        shift("title" + number, title);
        shift("content" + number, text);
        for (const char* const part : {"div", "top", "line"})
            shift(part + number, rest);
    }
    if (const Ref<Node> menu = Load_CCBI_File(designerFileOf("raiders_menu_ccbi"), this))
        addChild(menu, kMenuOrder);
    return true;
}

void GameGuideLayer::scrollTo(float offset) {
    m_scrollView->setOffset({0, offset}, kRollTime);
}

void GameGuideLayer::shift(const std::string& member, float up) {
    if (Node* const node = part(member))
        node->setPosition(node->position() + Point{0, up});
}
