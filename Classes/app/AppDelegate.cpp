// Launches, pauses, resumes and ends the game.
#include "Classes/app/AppDelegate.h"

#include "Classes/app/JavaView.h"
#include "Classes/app/SceneTable.h"
#include "Classes/battle/Battle.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/DeviceSettings.h"
#include "Classes/core/FileHelpers.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/Lander.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ResourceFolders.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/hooks/BattleHooks.h"
#include "Classes/core/hooks/CardHooks.h"
#include "Classes/core/hooks/GuideHooks.h"
#include "Classes/core/hooks/LoginHooks.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/SocketClient.h"
#include "Classes/screens/developer/TechDemoFrameScene.h"
#include "Classes/screens/events/TaskHooks.h"
#include "Classes/screens/login/RenameLayer.h"
#include "Classes/screens/login/ResourceUpdater.h"
#include "Classes/screens/settings/Announcement.h"
#include "Classes/screens/settings/GameGuideMenu.h"
#include "Classes/screens/settings/WebViewLayer.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/screens/social/SocialHelper.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/screens/tutorial/GodMemoryLayer.h"
#include "Classes/ui/UiKit.h"
#include "engine/audio.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/director.h"
#include "engine/window.h"
#include "share/include/AllTables.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocalLog.h"
#include "share/include/ResVersion.h"

using namespace engine;

namespace {

// At launch, prepares logs, settings, folders, tables and hooks, then opens the first screen;
// later pauses, resumes and ends what it started. Launch order matters: old settings are read
// before the store is replaced, search paths are set before tables are looked up, and the scene
// table is handed over before the first jump. Entering the background and returning from it work
// as a pair on animation, the power countdown and audio. The network timer is tied to this object,
// so the destructor stops it by the same owner.
bool useConnectionKeys(const std::string& path) {
    const auto keys = loadConnectionKeys(path);
    if (keys)
        SocketClient::GetInstance()->setKeys(*keys);
    return keys.has_value();
}

}  // namespace

bool AppDelegate::launchFinished() {
    emptyRecorderLog();
    emptyBattleLog();
    director().setDesignSize(kDesignSize);

    // This must come before `setStore`: the copy reads through `settings()`, which still uses the
    // earlier store at this point. After the next line the same calls would read from
    // `DeviceSettings`.
    if (!JNIProxy::isDBExist())
        loadDataFromUserDefault();
    settings().setStore(std::make_unique<DeviceSettings>());
    DeviceSettings::setFirstTime(false);

    removeFolder(writablePath() + "../q9_res");
    ResourceUpdater::removeLeftovers();
    // The folder has to exist, and leftovers have to be gone, before `setSearchPaths` lists its
    // subfolders.
    createFolder(ResourceUpdater::installedFolder());
    setSearchPaths();
    loadFirstTables();
    registerOwners();

    audio().findDevice();
    // The setting is a plain switch, so the volume is either 1 or 0. Music stays on when nothing
    // has been saved yet.
    audio().setMusicVolume(settings().getBool("BackgroundMusic", true) ? 1 : 0);
    audio().setEffectsVolume(settings().getBool("GameSoundEffect", true) ? 1 : 0);
    engine::letScreenSleep(GetShouldScreenIdle());
    // In a published build the first condition is already false, so `show_fps` is not even looked
    // up.
    director().setShowsStatistics(!is_q9_publish() &&
                                  GlobalConfig::GetInstance()->FindByKeyAsInt("show_fps") != 0);
    director().setFrameInterval(1.0 / 60);
    // Tries the files in the order of `allPaths` and stops at the first that yields keys, which
    // `useConnectionKeys` hands to the socket client on the way. An empty list also counts as
    // failure. Launch goes on after the error.
    if (!std::ranges::any_of(allPaths("connection.xml"), useConnectionKeys))
        logError("Error with connection.xml");
    director().timers().start(this, "network", {.realTime = true},
                              [](float) { SocketClient::GetInstance()->processMsg(); });

    // The manager needs the table before the jump below, which asks for a screen by number.
    GameSceneManager::setTable(sceneTable(), sceneBeginnings(), scenePassages());
    JumpScene(SCENE_COVER);
    logInfo("writablePath %s", writablePath());
    emptyAndroidLog();
    return true;
}

void AppDelegate::loadDataFromUserDefault() {
    // All flags are on by default, except `GameSkillEffectOff`.
    constexpr const char* kFlags[] = {"GameSkillEffectOff",   "BackgroundMusic",       "GameSoundEffect",
                                      "GameSkillEffect",      "unlock_skill_up",       "unlock_equipment",
                                      "unlock_pvp",           "unlock_illustration",   "unlock_map_active",
                                      "GameShouldScreenIdle", "GameShouldScreenRotate"};
    constexpr const char* kNumbers[] = {"tutorialsScene", "rookies_guid", "Default_Server_Idx",
                                        "Cur_Selected_Server_Id"};
    // Parallel lists: the value at an index belongs to the key at the same index. The loops below
    // add 11 flags, 4 numbers and 5 team positions, 20 pairs in all.
    std::vector<std::string> keys, values;
    const auto take = [&](const std::string& key, const char* otherwise) {
        keys.push_back(key);
        values.push_back(settings().getText(key, otherwise));
    };
    // The test compares pointers, not text, and works because `key` is taken from this very array.
    // `GameSkillEffectOff` must therefore stay first.
    for (const char* key : kFlags)
        take(key, key == kFlags[0] ? "false" : "true");
    for (const char* key : kNumbers)
        take(key, "0");
    // Only the current server's teams are copied. For server 3 the keys run from
    // `ServerId_3_Team_0_Pos` to `ServerId_3_Team_4_Pos`.
    for (int team = 0; team < 5; ++team)
        take(formatText("ServerId_%d_Team_%d_Pos", loginState().CurrentServerId, team), "-1");
    JNIProxy::saveDatasToSqlite(keys, values);
}

// Makes the engine look for resources in the downloaded folders first, then in the shipped ones.
void AppDelegate::setSearchPaths() {
    std::vector<std::string> paths;
    getAllSubFolders(ResourceUpdater::installedFolder(), paths);
    const std::vector<std::string> before = searchPaths();
    // The paths that were already set go between the downloaded and the shipped folders, so they
    // are kept and not replaced.
    paths.insert(paths.end(), before.begin(), before.end());
    paths.insert(paths.end(), std::begin(kResourceFolders), std::end(kResourceFolders));
    engine::setSearchPaths(std::move(paths));
}

void AppDelegate::loadFirstTables() {
    // A table that fails is logged by name, and the loop goes on with the next one.
    for (const char* table :
         {"chs.xml", "card_upgrade.xml", "global.xml", "client_res_config.xml", "sound.xml"})
        if (!loadTable(table))
            logError("Error with %s", table);
    ResVersion::GetInstance()->LoadResVersionConfig(fullPath(ResVersion::getFileName()));
}

// Registers the functions of screens and widgets that the core and the Java side call.
void AppDelegate::registerOwners() {
    registerUiKit();
    openBooks();
    registerTasks();
    ChatHelper::registerOwner();
    registerSharing();
    registerNoticeBoard();
    registerMarquee();
    registerTestFrame();
    javaCalls().showSocialShare = [] {
        // There may be no such menu when Java calls; the request is then dropped.
        if (GameGuideMenu* const hub = GameGuideMenu::SharedInstance())
            hub->showSocialLayer();
    };
    javaCalls().shared = SocialHelper::displayShareResult;
    javaCalls().accountBound = [](bool bound) { SocialHelper::GetInstance()->bindSinaWeiboResult(bound); };
    javaCalls().accountToken = [](const std::string& token, double expiry) {
        SocialHelper::GetInstance()->updateSinaToken(token, expiry);
    };
    loginHooks().openRename = [](Node* frame, std::function<void()> renamed) {
        // Chosen each time the layer opens, so a change of `g_canChangeName` takes effect without
        // registering again.
        const e_ChangeNameType type = g_canChangeName ? RENAME_FREE : RENAME_BY_TOKEN;
        frame->addChild(create<RenameLayer>(type, std::move(renamed)), 20);
    };
    battleHooks().resetBattle = ResetBattle;
    cardHooks().firstFormOf = getOriginalLeaderConfig;
    guideHooks().setStoryStage = [](int stage) {
        GodMemoryLayer::setMainStage(static_cast<ENUM_GOD_MEMORY>(stage));
    };
}

void AppDelegate::enteredBackground() {
    director().stopAnimation();
    CountDown::GetInstance()->pausePowerCountDown();
    audio().pauseMusic();
    audio().pauseAllEffects();
    loginState().m_enterBackGround = true;
}

void AppDelegate::willEnterForeground() {
    director().startAnimation();
    CountDown::GetInstance()->resumePowerCountDown();
    // The device has to be found again before music and effects resume on it.
    audio().findDevice();  // a phone call may have taken the audio device
    audio().resumeMusic();
    audio().resumeAllEffects();
    g_lander.resume();
}

AppDelegate::~AppDelegate() {
    audio().end();
    GameSceneManager::CleanSharedOne();
    CountDown::ReleaseInstance();
    director().timers().stopAll(this);
    // Comes last, so that lines logged during the steps above are written too.
    flushLocalLogs();
}
