// The navigation at the bottom of framed screens.
#include "Classes/ui/DownBar.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Replies.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/DownBarCell.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"
#include "engine/director.h"
#include "engine/nine_slice.h"
#include "share/include/LocaleConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Runs a navigation bar whose buttons and arrow come from a designer file; a press jumps to
// another scene or adds a DownBarCell on top. bind() ties the buttons to press() by index. init()
// adds the badges after loading the file, because they are placed by the buttons. onEnter() adds
// the light, decides on the arrow and starts a timer that refreshes the store badge every second.
// Badges and light may be null, so they are tested before use.
constexpr int kButtonTouch = -9985, kArenaLevel = 16;
constexpr int kKnowsTheMap = 5;  // from this level on, no arrow points to the map
constexpr int kLight = 1000, kOverLight = 1001;

}  // namespace

// Returns null if the image isn't found. The badge becomes a child of the layer, not of the
// button, so it takes the button's position at the time of the call and doesn't follow it later.
Ref<Node> addBadge(Node& layer, const Ref<ControlButton>& button, const std::string& letter, int z) {
    const auto badge = NineSlice::fromFile(client_res_config::GetInstance()->FindByKey("tasknumber_s_png"));
    if (!badge)
        return nullptr;
    badge->setPreferredSize({30, 30});
    badge->setPosition(button->position() + Point{-30, 30});
    const auto text = TextLabel::make(letter, "Helvetica-Bold", 22);
    text->setPosition(15, 15);
    badge->addChild(text);
    layer.addChild(badge, z);
    return badge;
}

void DownBar::bind(Bindings& file) {
    constexpr struct {
        const char *member, *handler;
    } kNames[] = {{"mainBtn", "mainWinCallback"},     {"pveBtn", "mapWinCallback"},
                  {"pvpBtn", "pvpWinCallback"},       {"storeBtn", "storeWinCallback"},
                  {"friendBtn", "friendWinCallback"}, {"methodBtn", "methodBtn"}};
    // Row i becomes button i, and press() receives the same number as a Button, so the rows have
    // to keep the order of that enumeration.
    for (int i = 0; i < buttons; ++i) {
        file.member(kNames[i].member, m_buttons[i]);
        file.button(kNames[i].handler, [this, i] { press(static_cast<Button>(i)); });
    }
    file.member("down_bar_jt", m_arrow);
}

bool DownBar::init() {
    loadDesignerFile(*this, "downbar_ccbi");
    for (const auto& button : m_buttons)
        button->setTouchNumber(kButtonTouch);
    // draws the arrow above the map button's light
    m_arrow->removeFromParent();
    addChild(m_arrow, kOverLight);
    m_mailBadge = addBadge(*this, m_buttons[more], "N", 11);
    m_storeBadge = addBadge(*this, m_buttons[store], "!", 110);
    getNewMail();
    // Stays hidden until onEnter() has asked storeState() about a free draw.
    if (m_storeBadge)
        m_storeBadge->setVisible(false);
    return true;
}

void DownBar::onEnter() {
    Layer::onEnter();
    m_highlight = CreateAnimation(LookupAnimationConfigByName("pve_btn"));
    if (m_highlight) {
        m_highlight->setPosition(m_buttons[map]->position());
        addChild(m_highlight, kLight);
    }
    showGuideArrow();
    ask(*this, e_command::getFreeFriendDraws);
    ask(*this, e_command::getFreeGemDraws);
    timeCountDownForFreeLottery();  // shows the badge at once, not only after the timer's first second
    startTimer("free draws", {.interval = 1, .realTime = true},
               [this](float) { timeCountDownForFreeLottery(); });
}

void DownBar::onExit() {
    // onEnter() makes a new light on each entry; without this they would pile up on the map
    // button.
    if (m_highlight)
        m_highlight->removeFromParent();
    Layer::onExit();
}

// Points a new player to the map button.
void DownBar::showGuideArrow() {
    // press() sets this flag to 1 when the map button is used, so from the next entry on the arrow
    // stays away, even below level 5.
    const bool isNew = g_my_player_info.level < kKnowsTheMap &&
                       ServerRecord::GetInstance()->getIntegerForKey("rookies_guid") == 0 &&
                       GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == SCENE_HOME;
    m_arrow->setVisible(isNew);
    if (!isNew)
        return;
    // Each round starts 20 points up, sinks to the arrow's place in half a second and rises again,
    // so it ends where the next one begins.
    const Point low = m_arrow->position(), high = low + Point{0, 20};
    m_arrow->runAction(forever(sequence({place(high), moveTo(0.5f, low), moveTo(0.5f, high)})));
}

void DownBar::timeCountDownForFreeLottery() {
    if (m_storeBadge)
        m_storeBadge->setVisible(storeState().haveChanceToFreeLottery());
}

void DownBar::getNewMail() {
    if (m_mailBadge)
        m_mailBadge->setVisible(DownBarCell::shouldShowTipOnDownBar());
}

void DownBar::press(Button button) {
    if (!canClicked)
        return;
    const auto go = [this, button](SCENE_ID scene) {
        const Scene* const before = director().runningScene();
        JumpScene(scene);
        // A disabled button looks lit: this one stays lit while its page opens, unless the page is locked.
        m_buttons[button]->setEnabled(director().runningScene() == before);
    };
    switch (button) {
        case home:
            return JumpScene(SCENE_HOME);
        case map:
            // Set before the jump, so that the value already holds when the page opens. The store
            // tab and the card page below keep the same order.
            pveState().mapType = kOrdinaryMaps;
            go(SCENE_MAP);
            if (ServerRecord::GetInstance()->getIntegerForKey("rookies_guid") == 0)
                ServerRecord::GetInstance()->setIntegerForKey("rookies_guid", 1);
            return;
        case arena:
            // Level 15 still gets the notice; 16 is the first that may enter.
            if (g_my_player_info.level < kArenaLevel)
                return ShowLightweightNotification(LocalizedText("levelnotreachfifteen"));
            return go(SCENE_PVP);
        case store:
            storeState().tabType = STORE_TAB_CARDS;
            return go(SCENE_STORE);
        case friends:
            myCardsState().page = 1;
            return go(SCENE_FRIENDS);
        default:
            if (const auto box = create<DownBarCell>())
                addChild(box);
    }
}
