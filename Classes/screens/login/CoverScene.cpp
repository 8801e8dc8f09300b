// The title screen and the steps from there into the game.
#include "Classes/screens/login/CoverScene.h"

#include "Classes/core/Colours.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "engine/base/log.h"
#include "engine/color_layer.h"
#include "engine/java_host.h"
#include "engine/notifications.h"
#include "engine/particles.h"
#include "engine/settings.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocalLog.h"
#include "share/include/MultiPlatformString.h"
#include "share/include/SequencePackageConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Takes the player from the title into the game. The server list is fetched over HTTP, and one
// server from it is copied into the login state, which the title displays. The enter button
// connects through g_lander, which reports back through the delegate methods: version check first,
// then the resource update, then the login and the jump to the main scene or the tutorial. At most
// one wait cover is held in m_wait during the network steps, and failures of the connection or
// login go through cancelLogin, which clears everything up for another try.
constexpr const char *kServersKey = "serverlist_25", *kChosenKey = "Cur_Selected_Server_Id";
// The values index m_buttons, so their order and number must match that array.
enum Button { enter, tech, serverChoice, serverName, status };

LoginState& login() {
    return loginState();
}

void showMessage(const char* key, std::function<void()> confirmed = {}) {
    ShowAlertView(LocalizedText(key), {{LocalizedText("alertview_confirm"), std::move(confirmed)}});
}

// Returns the id it saved, so that a caller can save and look up in one expression.
int remember(int serverId) {
    settings().setInteger(kChosenKey, serverId);
    settings().flush();
    return serverId;
}

// Returns the server that the player chose last, else the default one. Null if the list is empty or no longer
// has the chosen server.
const S_ServerConfig* chosenServer() {
    const auto& servers = ServerListConfig::GetInstance()->servers();
    if (servers.empty())
        return nullptr;
    const int last = static_cast<int>(servers.size()) - 1;
    int id = settings().getInteger(kChosenKey);
    // An id of 0 counts as no choice yet. The saved index is clamped to the list: with three
    // servers, 7 becomes 2. The id found is saved at once, so later calls no longer depend on the
    // index.
    if (id == 0)
        id = remember(servers[static_cast<std::size_t>(
                                  std::clamp(settings().getInteger("Default_Server_Idx"), 0, last))]
                          .id);
    return ServerListConfig::GetInstance()->getServerConfigById(id);
}

}  // namespace

CoverScene::CoverScene() {
    g_lander.reportTo(*this, *this);
}

// --- the title's buttons

bool CoverScene::init() {
    const Size window = contentSize();
    const Point centre{window.width / 2, window.height / 2};
    const std::string background = JNIProxy::getBgPngName();
    if (const auto picture = Sprite::fromFile(background.empty() ? "title.png" : background)) {
        picture->setPosition(centre);
        addChild(picture);
    }
    if (const auto plate = create_sprite("s_b2_png")) {
        plate->setPosition(centre.x, centre.y - 320);
        addChild(plate);
    }
    const auto choose = leadTo(SCENE_CHOOSE_SERVER);
    m_buttons[enter] = addButton(LocalizedText("EnterGame"), 30, {centre.x - 10, centre.y - 345},
                                 [this] { OnEnterBtnClicked(); });
    // The button exactly covers the picture of a button on the plate.
    constexpr Size kEnter{270, 78};
    m_buttons[enter]->setPreferredSize(kEnter);
    // The button is placed 10 left of the centre, and this anchor makes up for it: 0.5 - 10/270 is
    // about 0.463, which puts 125 of the width left of that point and 145 right of it. The button
    // thus spans 135 to each side of the centre.
    m_buttons[enter]->setAnchor({0.5f - 10 / kEnter.width, 0.5f});
    m_buttons[tech] = addButton("Enter Tech", 20, {100, window.height - 30}, [] {});
    m_buttons[tech]->setVisible(!is_q9_publish());
    m_buttons[serverChoice] =
        addButton(LocalizedText("SelectServer"), 30, {centre.x + 160, centre.y - 280}, choose);
    m_buttons[serverName] = addButton("", 30, {centre.x - 140, centre.y - 280}, choose);
    m_buttons[status] = addButton("", 30, {centre.x, centre.y - 280}, choose);
    m_buttons[serverName]->setTitleColor(colours::good);
    // Fixed widths, so that the buttons stay side by side whatever their texts are.
    m_buttons[serverName]->setPreferredSize({194, 60});
    m_buttons[status]->setPreferredSize({84, 60});
    m_buttons[serverChoice]->setPreferredSize({160, 60});
    const auto about = readPropertyList(client_res_config::GetInstance()->FindByKey("Info_plist"));
    if (const auto version = about.find("CFBundleShortVersionString"); version != about.end()) {
        const auto label = TextLabel::make(version->second, "Arial", 25);
        label->setPosition(50, 1024);
        addChild(label, 100);
    }
    // Shows what the login state holds already, such as a server just picked on the page of
    // servers, without waiting for a list.
    showServer();

    for (const char* key : {"UI_Effects_0021_plist", "UI_Effects_0022_plist"})
        if (const auto light = Particles::fromFile(client_res_config::GetInstance()->FindByKey(key))) {
            light->setPosition(330, 30);
            addChild(light, 10);
        }
    return true;
}

void CoverScene::onEnter() {
    Layer::onEnter();
    changeMusic(kTitleMusic);  // a logout during the tutorial's opening leaves its music playing
    // The exchange sets the flag and yields its old value, so the notice board opens only the
    // first time, even if the title is built again.
    if (!std::exchange(login().noticeShown, true))
        noticeHooks().showNoticeBoard(this, 0);
    // The flag is set only after a valid list, so each return to the title asks again until one
    // has come.
    if (!login().gotServerList)
        requesetServerList(0);
}

Ref<ControlButton> CoverScene::addButton(const std::string& title, float size, Point place,
                                         std::function<void()> clicked) {
    auto button = ControlButton::make(title, "Helvetica-Bold", size);
    // The outline needs a TextLabel; a title label of another type is left as it is.
    if (auto* const words = dynamic_cast<TextLabel*>(button->titleLabel()))
        words->setOutline({0x1d, 0x0f, 0x07}, 2);
    button->setPosition(place);
    button->onClick(std::move(clicked));
    addChild(button);
    return button;
}

void CoverScene::showServer() {
    m_buttons[serverName]->setTitle(login().serverName);
    m_buttons[status]->setTitle(login().statusName);
    m_buttons[status]->setTitleColor(login().statusColor);
}

void CoverScene::enableAllBtns(bool enabled) {
    for (const auto& button : m_buttons)
        button->setEnabled(enabled);
}

// --- the list of servers

void CoverScene::setServer(const S_ServerConfig& server) {
    LoginState& state = login();
    state.CurrentServerId = server.id;
    state.address = server.ip;
    state.port = server.port;
    state.serverName = server.name;
    state.statusName = parseServerState(server.state);
    state.statusColor = parseServerColor(server.state);
}

// The number selects one of the configured addresses: 0 for a normal request, 1 for the retry
// after the failure message.
void CoverScene::requesetServerList(int address) {
    httpGet(GlobalConfig::GetInstance()->FindByKey(kServersKey, address), this,
            [this](const HttpAnswer& answer) { requestServerListCompleted(answer); });
    // The request has been sent by now; only a second cover is avoided, since m_listWaiting can
    // hold just one.
    if (m_listWaiting)
        return;
    m_listWaiting = create<ColorLayer>(Color{0, 0, 0}, 100);
    const Size window = contentSize();
    if (const auto panel = create_sprite("loading_png")) {
        panel->setPosition(window.width / 2, window.height / 2 - 100);
        m_listWaiting->addChild(panel);
    }
    if (const auto spinner = create_sprite("Progress_png")) {
        spinner->setPosition(window.width / 2 - 30, window.height / 2 - 165);
        spinner->runAction(forever(rotateBy(1, 360)));
        m_listWaiting->addChild(spinner);
    }
    addChild(m_listWaiting, 50);
}

void CoverScene::requestServerListCompleted(const HttpAnswer& answer) {
    if (m_listWaiting)
        m_listWaiting->removeFromParent();
    // Cleared so that the next request builds a new cover.
    m_listWaiting = nullptr;
    // A public network may answer with its login page, so success alone doesn't mean a server list.
    std::vector<S_ServerConfig> servers;
    if (!answer.succeeded || !parseServerList(answer.body, servers) || servers.empty()) {
        logWarning("no valid server list was received: %s", answer.error);
        noticeHooks().closeNoticeBoard();
        return serverListFailed();
    }
    // The order matters: updateServerInfo reads the new list, and kServersCame comes last because
    // its listeners fetch that list at once.
    ServerListConfig::GetInstance()->setServerList(std::move(servers));
    updateServerInfo();
    login().gotServerList = true;
    post(kServersCame);
}

void CoverScene::serverListFailed() {
    // Off stage no message is shown. If an earlier list exists, it stays in use and nothing else
    // happens.
    if (!isOnStage()) {
        // The page of servers would stay empty: the title asks again, and tells the player if that fails too.
        const bool isEmpty = ServerListConfig::GetInstance()->servers().empty();
        if (isEmpty && GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == SCENE_CHOOSE_SERVER)
            JumpScene(SCENE_COVER);
        return;
    }
    ShowAlertView({.text = LocalizedText("alterview_server_list_fail"),
                   .parent = this,
                   .z = 99,
                   .buttons = {{LocalizedText("alertview_confirm"), [this] { requesetServerList(1); }}}});
}

void CoverScene::updateServerInfo() {
    const ServerListConfig& list = *ServerListConfig::GetInstance();
    if (list.servers().empty())
        return;
    const S_ServerConfig* server = chosenServer();
    // Falls back from the player's choice to the recommended server, then to the first of the
    // list. Each fallback is saved as the new choice. The last one finds its server because the id
    // comes from the list itself, so the pointer is set when it is used below.
    if (!server)
        server = list.getServerConfigById(remember(list.getRecommendServerId()));
    if (!server)
        server = list.getServerConfigById(remember(list.servers().front().id));
    setServer(*server);
    showServer();
    JNIProxy::setServerName(server->name);
}

// --- entering the game

void CoverScene::OnEnterBtnClicked() {
    if (ServerListConfig::GetInstance()->servers().empty())
        return;
    const S_ServerConfig* const server = chosenServer();
    // Fetches a fresh list instead of connecting when the chosen server has gone from the list or,
    // in the publish build, is under maintenance. The player then has to press enter again.
    if (!server || (is_q9_publish() && server->state == SERVER_MAINTENANCE))
        return requesetServerList(0);
    ResetGamePlay();  // a login that was broken off may have left data of another account
    const bool connects = g_lander.connect();
    logcat(formatText("enter button click! sucess status is %d", connects));
    if (!connects)
        enterFail();
    else if (javaEnvironment() && !JNIProxy::IsThirdPartyPlatformLogin())
        JNIProxy::LoginThirdPartyPlatform();  // the Java side starts the version check afterwards
    else
        g_lander.StartCheckVersion();
}

// Takes the method to run if the wait fails. A wait still running is ended first, so its failure
// handler can't be left behind to break off the new step.
void CoverScene::wait(void (CoverScene::*failed)()) {
    endWait();
    m_wait = WaitProgress::cover(*this, [this, failed] { (this->*failed)(); });
}

void CoverScene::endWait() {
    // Without a wait this does nothing, so callers needn't check whether one is running.
    if (m_wait)
        m_wait->end();
    m_wait = nullptr;
}

void CoverScene::OnCheckVersionStart() {
    wait(&CoverScene::enterFail);
}

void CoverScene::enterFail() {
    cancelLogin();
    showMessage("server_conerror");
}

void CoverScene::OnCheckVersionFinish(bool accepted, const std::string&) {
    // Ended before the update starts, as the update has its own layer and the version check's wait
    // would otherwise lead to enterFail.
    endWait();
    if (accepted)
        startCheckResourceUpdate();
    else if (!JNIProxy::updateVersion())
        showMessage("versionupdateinfo");
}

void CoverScene::startCheckResourceUpdate() {
    enableAllBtns(false);
    // The layer is kept between attempts, so a retry after an update error reuses it; cancelLogin
    // drops it, and the next check then makes a new one.
    if (!m_update) {
        m_update = create<UpdateResourceLayer>(*this);
        addChild(m_update, 5000);
    }
    m_update->checkUpdate();
}

void CoverScene::onUpdateError(ErrorCode code) {
    // Only these two errors bring a message, and confirming it runs the check again. Other codes
    // just hide the layer.
    if (code == ErrorCode::UpdateFailed || code == ErrorCode::DiskFull)
        showMessage(code == ErrorCode::DiskFull ? "updateDiskFullTip" : "updateFailTip",
                    [this] { startCheckResourceUpdate(); });
    m_update->setVisible(false);
}

void CoverScene::onUpdateSuccess() {
    m_update->reloadConfigAndPictures();
}

void CoverScene::reloadResourceCompleteCallback() {
    const SequencePackageConfig* const packages = SequencePackageConfig::GetInstance();
    // The picture sheets are loaded again before the login begins, so that the screens after it
    // find the updated ones.
    for (const int id : packages->GetAllID())
        loadSheet(packages->FindConfig(id)->filename + ".plist");
    m_update->setResourceUpTip(LocalizedText("enterGame"));
    enableAllBtns(true);
    loginGame();
}

void CoverScene::loginGame() {
    wait(&CoverScene::loginGameFail);
    // On a retry from loginGameFail the update layer has been removed, so this time the wait cover
    // itself is visible.
    m_wait->setVisible(!m_update);  // the update layer shows already that the game is being entered
    // Connects anew if the game was in the background or the socket has closed since enter was
    // pressed. A retry comes through here too, as cancelLogin closed the connection.
    if (login().m_enterBackGround || !SocketClient::GetInstance()->isOpen())
        g_lander.connect();
    g_lander.BeginLogin();
}

// Uncovers the title, and closes the connection, so that no late answer continues the login.
void CoverScene::cancelLogin() {
    // The lander stops first, so that it no longer reports to a title whose wait and update layer
    // are being taken away.
    g_lander.cancelLogin();
    endWait();
    if (m_update)
        m_update->removeFromParent();
    m_update = nullptr;
}

void CoverScene::loginGameFail() {
    cancelLogin();
    // The retry resumes at the login; the version check and the resource update aren't repeated.
    showMessage("networkDisconnect", [this] { loginGame(); });
}

void CoverScene::OnLandFinish() {
    // Must end before the jump, or the wait could still run loginGameFail after a successful
    // login.
    endWait();
    TryJumpToMainScene();
}

void CoverScene::OnNewGuideCallback() {
    ServerRecord* const records = ServerRecord::GetInstance();
    const int stage = records->getIntegerForKey("tutorialsScene");
    // A saved stage above 3 starts the tutorial over: 2 stays 2, while 4 becomes 0. It is stored
    // before the jump, so the tutorial scene can read the corrected value.
    records->setIntegerForKey("tutorialsScene", stage > 3 ? 0 : stage);
    JumpScene(SCENE_TUTORIAL);
    records->setIntegerForKey("rookies_guid", 0);
}

void CoverScene::DealWithLoginError(LoginResult& reply) {
    // Clears the covers first, so that the refusal appears over a usable title and no wait fails
    // later with a second message.
    cancelLogin();
    SurePopBox::show(Lander::refusal(reply));
}

void CoverScene::EmptyAccountCallBack() {
    cancelLogin();
    showMessage("BindingTip_empty");
}
