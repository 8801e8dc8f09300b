// The notice boards.
#include "Classes/screens/settings/WebViewLayer.h"

#include "Classes/core/JNIProxy.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/screens/settings/PageWords.h"
#include "Classes/ui/DownBarCell.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "engine/director.h"
#include "share/include/GlobalConfig.h"

namespace {

constexpr int kCampWar = 1, kHonorStore = 2;  // tags of two buttons; the third button does nothing
constexpr int kBoardLevel = 101, kBoardTag = 1001;

struct Board {
    const char *layout, *address;
    int x, y, width, height;  // place of the web page
};
constexpr Board kBoards[] = {{"dictionary_ccbi", "notice_android", 48, 70, 461, 597},
                             {"bulletin_ccbi", "notice_activity", 46, 255, 565, 298}};

std::string addressOf(const Board& board) {
    return GlobalConfig::GetInstance()->FindByKey(board.address);
}

}  // namespace

void WebViewLayer::bind(Bindings& file) {
    file.member("closeWebViewButton", m_close);
    file.button("closeWebViewButtonClicked", [this] { removeFromParent(); });
    if (m_kind == news)
        return;
    constexpr const char* kButtons[] = {"hongdong1", "huodong2", "huodong3"};
    for (int i = 0; i < 3; ++i) {
        file.member(kButtons[i], m_entrances[i]);
        file.member(formatText("entrance%d", i + 1), m_pictures[i]);
        file.button(formatText("activity%dClicked", i + 1),
                    [this](ControlButton& sender, int) { activityClicked(sender.tag()); });
    }
}

bool WebViewLayer::init() {
    const Board& board = kBoards[m_kind];
    if (!loadDesignerFile(*this, board.layout))
        return false;
    for (const auto& button : {m_close, m_entrances[0], m_entrances[1], m_entrances[2]})
        if (button)  // the page of news has no entrances
            button->setTouchNumber(kBoxButtonTouch);
    const auto words = create<PageWords>(
        addressOf(board), Size{static_cast<float>(board.width), static_cast<float>(board.height)});
    words->setPosition(static_cast<float>(board.x), static_cast<float>(board.y));
    addChild(words);
    hearReplies(*this);
    return true;
}

void WebViewLayer::onEnter() {
    ModalLayer::onEnter();
    openPage();
    startUpdates();
    if (m_kind == activities)
        runAction();
}

// The device draws the web page above the game, and so above a box or a request's cover that opens over the
// board: the page is closed until they are gone.
void WebViewLayer::update(float) {
    if (isBoxOpen(this))
        closePage();
    else
        openPage();
}

// Closes the web page also when a change of screen removes the board.
void WebViewLayer::onExit() {
    closePage();
    ModalLayer::onExit();
}

void WebViewLayer::openPage() {
    if (std::exchange(m_isPageOpen, true))
        return;
    const Board& board = kBoards[m_kind];
    JNIProxy::showWebView(addressOf(board), board.x, board.y, board.width, board.height);
}

void WebViewLayer::closePage() {
    if (std::exchange(m_isPageOpen, false))
        JNIProxy::closeWebView();
}

void WebViewLayer::runAction() {
    for (const auto& button : m_entrances)
        button->setZoomsOnTouch(false);
    m_pictures[2]->setVisible(false);
    for (int i = 0; i < 2; ++i)
        m_pictures[i]->runAction(forever(sequence({scaleBy(0.5f, 1.3f), scaleBy(0.5f, 1 / 1.3f)})));
}

void WebViewLayer::activityClicked(int tag) {
    if (tag != kCampWar && tag != kHonorStore)
        return;
    if (tag == kCampWar)
        return DownBarCell::enterCampWar(*this);  // the reply opens the camp war's page
    storeState().tabType = STORE_TAB_HONOR;
    JumpScene(SCENE_STORE);
    removeFromParent();
}

void WebViewLayer::OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp&) {
    JumpScene(SCENE_CAMP_WAR_ENTRANCE);
}

void registerNoticeBoard() {
    noticeHooks().closeNoticeBoard = [] { director().runningScene()->removeChildByTag(kBoardTag); };
    noticeHooks().showNoticeBoard = [](Node* parent, int kind) {
        while (parent && parent->parent())  // up to the scene, so that the board covers the bars, too
            parent = parent->parent();
        if (parent)
            parent->addChild(create<WebViewLayer>(kind), kBoardLevel, kBoardTag);
    };
}
