// Small developer tests of single services.
#include "Classes/screens/developer/TechDemos.h"

#include <tinyxml2.h>

#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/screens/developer/TechDemoFrameScene.h"
#include "Classes/ui/CCBOwner.h"
#include "Classes/ui/Screen.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/director.h"
#include "engine/menu.h"
#include "share/include/MultiPlatformString.h"

namespace {

// Holds five independent screens, each of which tries one service and puts the outcome on its own
// layer. The layout, XML and language tests do all their work in `init`. The list test is its own
// data source and delegate, so the table calls back into it for cells and touches, and the network
// test goes on by timers.
constexpr int kNumberTag = 123;

// `above` shifts the point up from the centre, or down if it is negative.
Point middle(float above = 0) {
    const Size window = director().designSize();
    return {window.width / 2, window.height / 2 + above};
}

}  // namespace

// --- a layout

bool TechDemoCCB::init() {
    const auto owner = create<CCBOwner>();
    owner->LoadCCBFile(designerFileOf("TechDemoCCB_ccbi"));
    addChild(owner);
    return true;
}

// --- a list

bool TechDemoTable::init() {
    addChild(plainText("tip:click item will reload the tableView", middle(200), {0.5f, 0.5f}, 30));
    // `work` is copied into the item's handler because the parameter itself ends with this call.
    const auto item = [](const char* title, std::function<void()> work) {
        return MenuItem::make(TextLabel::make(title, "Arial", 24), [work](MenuItem&) { work(); });
    };
    const auto menu = Menu::make({item("ShowTableView", [this] { showTableView(); }),
                                  item("RemoveTableView", [this] { removeTabelView(); })});
    menu->alignVertically(40);
    menu->setPosition(middle());
    addChild(menu);
    showTableView();
    return true;
}

void TechDemoTable::showTableView() {
    // A set `m_tableView` means that the list is on the screen, so a second press doesn't add
    // another.
    if (m_tableView)
        return;
    // The view is 280 high and a cell 60, so between four and five of the 20 cells fit, and the
    // rest must be scrolled to.
    m_tableView = create<Q9_tableView>(this, Size{60, 280});
    m_tableView->setDirection(ScrollDirection::vertical);
    m_tableView->setPosition(0, middle(-100).y);
    m_tableView->setDelegate(this);
    addChild(m_tableView, 1, 100);
    m_tableView->reloadData();
}

void TechDemoTable::removeTabelView() {
    // The member is cleared first, which lets `showTableView` make a new list. The local reference
    // keeps the old one alive until it has left its parent. With no list shown, nothing happens.
    if (const auto table = std::exchange(m_tableView, nullptr))
        table->removeSelf();
}

Ref<TableCell> TechDemoTable::cellAt(TableView& table, int index) {
    // A cell that the table no longer needs is used again; the icon and the label are created only
    // when there is none.
    Ref<TableCell> cell = table.freeCell();
    if (!cell) {
        cell = create<TableCell>();
        if (const auto icon = create_sprite("Icon_png")) {
            icon->setAnchor({0, 0});
            cell->addChild(icon);
        }
        const auto number = TextLabel::make("", "Helvetica", 20);
        number->setAnchor({0, 0});
        cell->addChild(number, 0, kNumberTag);
    }
    // Must run for reused cells too, or they would keep the number of their former row.
    write(cell->child<TextLabel>(kNumberTag), std::to_string(index));
    return cell;
}

void TechDemoTable::cellTouched(TableView& table, TableCell&, bool outOfView) {
    // The reload asks `cellAt` for the cells again, with the same numbers.
    if (!outOfView)
        table.reloadData();
}

// --- requests

bool TechDemoNetScene::init() {
    m_count = plainText("Requests sent: 0", middle());
    addChild(m_count);
    startTimer("send", {.interval = 20}, [this](float) { sendMessage(); });
    // Runs `processMsg` once a second, independently of the slower timer that sends.
    startTimer("receive", {.interval = 1}, [](float) { SocketClient::GetInstance()->processMsg(); });
    return true;
}

void TechDemoNetScene::sendMessage() {
    constexpr const char* kTestAccount = "42";
    send(e_command::login, Login{.account = kTestAccount});
    logInfo("sendMessage");
    // Counts the calls to `send`, not the answers; the first one already shows 1.
    write(m_count, formatText("Requests sent: %d", ++m_sent));
}

// --- XML

bool TechDemoXMLScene::init() {
    addChild(plainText(parseXML("Test.xml"), middle(), {0.5f, 0.5f}, 24));
    return true;
}

std::string TechDemoXMLScene::parseXML(const std::string& file) {
    std::string lines;
    // tinyxml2 returns null for a missing attribute or text. Such a line is added empty, so each
    // element still has its line in the report.
    const auto addLine = [&lines](const char* line) {
        logInfo("%s", line ? line : "");
        lines.append(line ? line : "").append("\n");
    };
    addLine("xml parse test begin:........");
    // An unreadable file is parsed as empty text, which has no root element and so ends in the
    // error line below.
    const std::string content = readFile(file).value_or("");
    tinyxml2::XMLDocument document;
    document.Parse(content.data(), content.size());
    const tinyxml2::XMLElement* const root = document.RootElement();
    if (!root) {
        addLine("LoadFile test.xml is wrong!");
        return lines;
    }
    // The walk starts at the first child called "node" but then takes each following sibling,
    // whatever its name. A node of type "a" with children holding 1 and 2 gives the lines a, 1 and
    // 2.
    for (auto* node = root->FirstChildElement("node"); node; node = node->NextSiblingElement()) {
        addLine(node->Attribute("type"));
        for (auto* child = node->FirstChildElement(); child; child = child->NextSiblingElement())
            addLine(child->GetText());
    }
    return lines;
}

// --- the platform's texts

bool TechDemoMultiLanguage::init() {
    // The argument is a key; the text shown is what the lookup returns for it.
    addChild(plainText(MultiPlatformString::GetInstance()->localizedString("chinese1"), middle(200)));
    return true;
}
