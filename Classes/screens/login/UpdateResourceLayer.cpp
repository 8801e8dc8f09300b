// Shows the progress of a resource update, and reloads the tables.
#include "Classes/screens/login/UpdateResourceLayer.h"

#include "Classes/core/FileHelpers.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/action.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/color_layer.h"
#include "share/include/AllTables.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PvpConfig.h"

namespace {

// Leads the player from the version check to an installed package, and separately reloads the
// tables. checkUpdate asks the updater; if a package is wanted, checkNetwork starts the download,
// asks first or gives up. The updater then reports through the delegate functions, which move the
// bar and pass the outcome to the title. reloadConfigAndPictures is started from outside: a thread
// fills a copy of the tables, and tablesLoaded makes it live on the main thread before the title
// is told.
double megabytes(std::uint32_t bytes) {
    return bytes / 1024.0 / 1024.0;
}

}  // namespace

void UpdateResourceLayer::bind(Bindings& file) {
    file.member("progressText", m_progressText);
    file.member("progressBar", m_progressBar);
}

bool UpdateResourceLayer::init() {
    m_panel = create<ColorLayer>(Color{0, 0, 0}, 200);
    addChild(m_panel);
    if (const Ref<Node> file = Load_CCBI_File(designerFileOf("select_the_server_slip_ccbi"), this))
        m_panel->addChild(file);
    setResourceUpTip(" ");
    // The horizontal scale is the progress, from 0 to 1. The bar is set only by bind, so the
    // layout has to be loaded before this line.
    m_progressBar->setScaleX(0);
    return true;
}

void UpdateResourceLayer::checkUpdate() {
    setVisible(true);
    m_panel->setVisible(false);  // no progress to show yet
    const auto wait = WaitProgress::cover(*this);
    wait->setDelayTime(0.3f);       // darkens soon: the player has already waited for the connection
    wait->setManuallyRemove(true);  // switches off the time limit: the updater has its own
    m_updater.checkUpdate([this, wait](bool answered) {
        // With its time limit off, the cover has to be ended here, before the outcomes part;
        // otherwise it would stay over the alerts and the title.
        wait->end();
        if (!answered) {
            onError(ErrorCode::VersionCheckFailed);
        } else if (m_updater.needUpdateResource()) {
            logInfo("start download at %s:", getCustomLocalTime());
            checkNetwork();
        } else {
            m_delegate.onUpdateSuccess();
        }
    });
}

void UpdateResourceLayer::checkNetwork() {
    // Results of getNetState that need care. Any number but 0 and 1 starts the download without a
    // question.
    enum { none, mobile };
    const std::string& confirm = LocalizedText("alertview_confirm");
    switch (getNetState()) {
        case none:
            ShowAlertView(LocalizedText("networkDisconnect"), {{confirm, [this] { declined(); }}});
            break;
        case mobile:
            // The size is shown so that the player can judge the cost: 5242880 bytes are passed on
            // as 5.0.
            ShowAlertView(formatText(LocalizedText("networkSwitch"), megabytes(m_updater.packageSize())),
                          {{confirm, [this] { updateResource(); }},
                           {LocalizedText("alertview_cancel"), [this] { declined(); }}});
            break;
        default:
            updateResource();
    }
}

// Makes the title usable again.
void UpdateResourceLayer::declined() {
    setVisible(false);
    m_delegate.enableAllBtns(true);
}

void UpdateResourceLayer::updateResource() {
    setResourceUpTip("");
    m_progressText->setColor({255, 255, 0});
    m_panel->setVisible(true);
    m_updater.update();
}

// Called by checkUpdate as well as by the updater. Only a failed version check offers another try
// here, but the title hears of that error like the others.
void UpdateResourceLayer::onError(ErrorCode code) {
    if (code == ErrorCode::VersionCheckFailed)
        ShowAlertView(LocalizedText("checkUpdateFail"),
                      {{LocalizedText("alertview_confirm"), [this] { checkUpdate(); }}});
    m_delegate.onUpdateError(code);
}

void UpdateResourceLayer::onProgress(int percent, std::uint32_t size) {
    setResourceUpTip(formatText(LocalizedText("resourceUpTipText"), megabytes(size), percent));
    m_progressBar->setScaleX(static_cast<float>(percent) / 100);
}

void UpdateResourceLayer::onSuccess() {
    // The paths change first, so that whatever the title loads on hearing of the success is looked
    // for in the installed folders too.
    addNewFolderToSearchPath();
    m_delegate.onUpdateSuccess();
}

void UpdateResourceLayer::addNewFolderToSearchPath() {
    std::vector<std::string> paths;
    // Installed folders go in front, followed by the former paths that aren't among them.
    // Installed A, B and former C, A give A, B, C, so a second call adds no duplicates.
    getAllSubFolders(ResourceUpdater::installedFolder(), paths);
    for (std::string& before : searchPaths())
        if (std::ranges::find(paths, before) == paths.end())
            paths.push_back(std::move(before));
    setSearchPaths(std::move(paths));
}

void UpdateResourceLayer::setResourceUpTip(const std::string& text) {
    write(m_progressText, text);
}

void UpdateResourceLayer::showLoadingAnimate() {
    const auto show = [this](const char* name, float seconds, Point place) {
        loadSheet(std::string(name) + ".plist");
        if (const auto animation = MakeAnimation(name, seconds)) {
            auto picture = create<Sprite>();
            picture->setPosition(place);
            picture->runAction(forever(animate(animation)));
            addChild(picture, 10);
        }
    };
    show("loading_captain", 3.6f, {292, 313});
    show("loading_txt", 0.5f, {320, 190});
}

void UpdateResourceLayer::reloadConfigAndPictures() {
    // The thread object stays joinable until tablesLoaded resets it, even when its work is done.
    // So a second call has no effect until the new tables are live.
    if (m_reload.joinable())
        return;
    setVisible(true);
    m_panel->setVisible(true);
    setResourceUpTip(LocalizedText("reloadResources"));
    showLoadingAnimate();
    // The tables are copied here, on the main thread, so that nothing changes them during the copying.
    m_reload = std::jthread(
        [this, tables = std::make_shared<TableSetPointer>(std::make_unique<TableSet>(TableSet::current()))] {
            {
                // loadAllTables isn't told which set to fill; this object directs it to the copy.
                // It must live during the loading and be gone before the set is handed over, hence
                // the block.
                const TableSet::Use filling(**tables);
                loadAllTables();
            }
            // A lambda that held the unique pointer itself couldn't be copied, so the set travels
            // in a shared one. m_reload is declared after m_posts and is therefore destroyed, and
            // joined, first; the thread never posts to a dead box.
            m_posts.post([this, tables] { tablesLoaded(std::move(*tables)); });
        });
}

void UpdateResourceLayer::tablesLoaded(TableSetPointer tables) {
    m_reload = {};  // joins the thread, which has done its work
    TableSet::makeLive(std::move(tables));
    forgetDesignerFiles();
    // The arena state keeps its own copies of these numbers, so they are refreshed here, after the
    // new set has become live.
    const PvpConfig& arena = *PvpConfig::GetInstance();
    AckSelfRankInfo& own = pvpState().m_selfInfo;
    own.swordMax = arena.need_item_max_count;
    own.refillPrice = arena.need_token_count_fill_pvpsword;
    own.swordItemId = arena.need_item_id;
    m_delegate.reloadResourceCompleteCallback();
}
