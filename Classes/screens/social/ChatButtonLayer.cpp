// The floating button that opens the chat.
#include "Classes/screens/social/ChatButtonLayer.h"

#include <algorithm>
#include <climits>

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/ui/MainFrameScene.h"
#include "engine/director.h"
#include "engine/touch.h"

namespace {

constexpr int kTouch = INT_MIN + 10;  // gets touches before the page, but after the cover of a request

// Returns the button's default place: on most pages in the title line, next to the back button where there is
// room. On pages with a player bar the title line lies lower.
Point usualPlace(SCENE_ID scene) {
    if (scene == SCENE_HOME)  // next to the heroes
        return {417, 723};
    if (scene == SCENE_MAP)  // the map's title line is lower than that of other pages
        return {96, 900};
    if (scene == SCENE_BATTLE_MENU)  // level with this page's back button
        return {96, 914};
    if (scene == SCENE_CAMP_WAR)  // the title line shows the camps' scores
        return {18, 144};
    if (scene == SCENE_FRIEND_INFO)  // the title line shows the friend's name
        return {555, 53};
    if (scene >= SCENE_DEMO_MENU && scene <= SCENE_DEMO_SOCKET)  // below the test screen's title
        return {8, 1020};
    const auto* const frame = dynamic_cast<const MainFrameScene*>(
        GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer());
    const float y = frame && frame->hasPlayerBar() ? 918 : 1052;
    return {scene == SCENE_EQUIP_ARMY ? 458.0f : 96.0f, y};  // the team's name is next to the back button
}

// True if `page`, or a node on it, is modal and visible: a box, the doors that hide the search for an
// opponent, or the cover of a request.
bool hasCover(const Node& page) {
    return page.isVisible() &&
           ((page.isModal() && page.opacity() > 0) ||
            std::ranges::any_of(page.children(), [](const Ref<Node>& part) { return hasCover(*part); }));
}

}  // namespace

bool ChatButtonLayer::init() {
    const auto normal = create_sprite("chat_button_png_1");
    if (!normal)
        return true;
    m_button = create<ControlButton>();
    m_button->setPreferredSize(normal->contentSize());
    m_button->setBackground(normal);
    if (const auto pressed = create_sprite("chat_button_png_2"))
        m_button->setBackground(pressed, ButtonState::highlighted);
    m_button->setAnchor({0, 0});
    m_button->setPosition(chatState().buttonPlace);
    m_button->stopTouches();  // the layer handles touches itself, to tell a tap from a drag
    m_button->onClick([this] {
        stopNewMessageAction();
        ChatHelper::chatButtonCallBack();
    });
    addChild(m_button, 1);
    listenToTouches(kTouch, true);
    if (chatState().hasUnread)
        startNewMessageAction();
    return true;
}

void ChatButtonLayer::onEnter() {
    constexpr SCENE_ID kHiddenOn[] = {SCENE_FORMATION,         SCENE_REWARD,
                                      SCENE_LEVEL_UP,          SCENE_LOTTERY_ANIMATION,
                                      SCENE_LOTTERY_RESULT,    SCENE_BATTLE_WIN,
                                      SCENE_PVP_BATTLE_OVER,   SCENE_PVP_WIN,
                                      SCENE_BEFRIEND_HELPER,   SCENE_LEAGUE_BATTLE_START,
                                      SCENE_LEAGUE_BATTLE_END, SCENE_STORY,
                                      SCENE_ALBUM_TUTORIAL,    SCENE_FRIEND_GIFT_TUTORIAL,
                                      SCENE_PVP_TEAM_TUTORIAL, SCENE_COVER,
                                      SCENE_CHOOSE_SERVER,     SCENE_REGISTER_NAME,
                                      SCENE_CHOOSE_ROLE,       SCENE_LOADING};
    Layer::onEnter();
    const SCENE_ID scene = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
    setVisible(std::ranges::find(kHiddenOn, scene) == std::end(kHiddenOn));
    if (!chatState().isButtonMoved)
        chatState().buttonPlace = usualPlace(scene);
    if (m_button)
        m_button->setPosition(chatState().buttonPlace);
}

// The button is drawn after the page and its boxes, so it must hide itself while a box is open.
void ChatButtonLayer::visit(Canvas& canvas) {
    if (!isCovered())
        Layer::visit(canvas);
}

bool ChatButtonLayer::isCovered() const {
    return parent() && std::ranges::any_of(parent()->children(), [this](const Ref<Node>& page) {
               return page->z() < z() && hasCover(*page);
           });
}

void ChatButtonLayer::startNewMessageAction() {
    if (m_isBlinking || !m_button)
        return;
    m_isBlinking = true;
    startTimer("blink", {.interval = 1}, [this](float) {
        m_button->setHighlighted(!m_button->isHighlighted());
        if (!chatState().hasUnread)  // the chat was opened without this button
            stopNewMessageAction();
    });
}

void ChatButtonLayer::stopNewMessageAction() {
    stopTimer("blink");
    m_isBlinking = false;
    m_button->setHighlighted(false);
    chatState().hasUnread = false;
}

// --- touches

bool ChatButtonLayer::isHit(const Touch& touch) const {
    return m_button->boundingBox().contains(touch.point(*this));
}

bool ChatButtonLayer::touchBegan(Touch& touch) {
    if (!isHit(touch))
        return false;
    m_button->setHighlighted(true);
    m_isDragged = false;
    return true;
}

void ChatButtonLayer::touchMoved(Touch& touch) {
    if (!m_isDragged && touch.isNearStart())  // a thumb moves a little during a tap
        return;
    m_isDragged = true;
    const Size size = m_button->contentSize(), window = director().designSize();
    const Point place = m_button->position() + touch.step();
    chatState().isButtonMoved = true;
    chatState().buttonPlace = {std::clamp(place.x, 0.0f, window.width - size.width),
                               std::clamp(place.y, size.height, window.height - size.height)};
    m_button->setPosition(chatState().buttonPlace);
}

void ChatButtonLayer::touchEnded(Touch&) {
    m_button->setHighlighted(false);
    if (!m_isDragged)
        m_button->sendEvents(ButtonEvent::upInside);
}

void ChatButtonLayer::touchCancelled(Touch&) {
    m_button->setHighlighted(false);
}
