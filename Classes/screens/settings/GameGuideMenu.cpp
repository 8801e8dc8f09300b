// The options page.
#include "Classes/screens/settings/GameGuideMenu.h"

#include "Classes/core/JNIProxy.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/screens/battle/ReplayBattleScene.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/Screen.h"
#include "engine/director.h"
#include "engine/java_host.h"
#include "share/include/GlobalConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Shows a list whose first rows belong to the game and whose other rows come from the Java side.
// `rowCount`, `fill` and `touch` all use the same index: below `kOwnRows` the game supplies the
// picture, text and action, and from there on `JNIProxy` does. The page also keeps a pointer to
// the instance on stage, through which the box of social accounts can be opened.
enum Row { kSettingsRow, kGuideRow, kOwnRows };
constexpr int kAccountsLevel = 10;
constexpr int kReplayedBattle = 10100101;

// The Java side adds rows to the page and counts all rows. Without it, there are only the game's own.
int rowCount() {
    return engine::javaEnvironment() ? JNIProxy::numberOfCellsInTableView() : kOwnRows;
}

void fill(ListRow& row, int index) {
    std::string picture, text;
    if (index < kOwnRows) {
        constexpr const char *kPictures[] = {"system_setup_png", "expl_png"},
                             *kTexts[] = {"Setting", "RaiderTitle"};
        picture = client_res_config::GetInstance()->FindByKey(kPictures[index]);
        text = LocalizedText(kTexts[index]);
    } else {
        // Java gets the index within the whole page, not within its own rows: its first row is 2.
        // A missing answer counts as an empty text.
        picture = JNIProxy::tableCellPicAtIdx(index).value_or("");
        text = JNIProxy::tableCellStringAtIdx(index).value_or("");
    }
    // Without a picture the icon stays as it is.
    if (auto* const icon = row.part<Sprite>("icon"); icon && !picture.empty())
        icon->setFile(picture);
    row.setText("text", text);
}

// Opens the row's page. Two switches in the tables open a battle or the tutorial instead.
void touch(int index) {
    const auto isOn = [](const char* key) { return GlobalConfig::GetInstance()->FindByKeyAsInt(key) == 1; };
    // Must be tested before the plain settings row, since both conditions hold for the same index.
    if (index == kSettingsRow && isOn("replay_pve_battle")) {
        battleState().replayBattleId = kReplayedBattle;
        battleState().replayWaves = {LoadBattleProgressFromFile("tutorial_4_4_1.wv")};
        JumpScene(SCENE_REPLAY);
    } else if (index == kSettingsRow) {
        JumpScene(SCENE_SETTINGS);
    } else if (index == kGuideRow) {
        JumpScene(isOn("play_tutorial_demo") ? SCENE_TUTORIAL : SCENE_GUIDE_ARTICLE);
    } else {
        JNIProxy::tableCellTouched(index);
    }
}

}  // namespace

void GameGuideMenu::bind(Bindings& file) {
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("exchangeCertificateClicked", leadTo(SCENE_GIFT_CODE));
}

bool GameGuideMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "raiders_ccbi");
    m_list = create<RowList>(Rect{20, 248, 594, 647}, Size{584, 148});
    m_list->rows<ListRow>(fill, "raiders_item_ccbi");
    m_list->touched = touch;
    addChild(m_list, -1);
    // Comes last, when the list already knows how to fill its rows and what a tap does.
    m_list->show(rowCount());
    return true;
}

void GameGuideMenu::onEnter() {
    Layer::onEnter();
    m_instance = this;
}

// The next options page may have entered before this one leaves.
void GameGuideMenu::onExit() {
    if (m_instance == this)
        m_instance = nullptr;
    Layer::onExit();
}

void GameGuideMenu::showSocialLayer() {
    // The pointer is weak, so it is null once the box has been deleted. A box that is still open
    // is kept, and no second one is laid over it.
    if (m_accounts && m_accounts->isOnStage())
        return;
    // `std::exchange` returns the old flag. The first box of a visit thus gets true and closes at
    // one tap beside it; later ones get false and need two.
    const auto accounts = create<SocialSettingLayer>(!std::exchange(m_hadAccounts, true));
    m_accounts = accounts;
    // `init` of the box fails if its layout can't be loaded.
    if (accounts)
        director().runningScene()->addChild(accounts, kAccountsLevel);  // over the bars, too
}
