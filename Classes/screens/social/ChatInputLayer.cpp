// The input field over the chat window.
#include "Classes/screens/social/ChatInputLayer.h"

#include "Classes/core/Lander.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/SocketClient.h"
#include "Classes/screens/social/ChatHelper.h"
#include "Classes/ui/Screen.h"
#include "engine/touch.h"

namespace {

// Replaces the text's bracketed link with `link`. Without a bracketed link, appends `link`.
std::string withLink(std::string text, const std::string& link) {
    const std::size_t from = text.find('['), to = from == std::string::npos ? from : text.find(']', from);
    return to == std::string::npos ? text + link : text.replace(from, to + 1 - from, link);
}

}  // namespace

void ChatInputLayer::bind(Bindings& file) {
    file.member("bgPic", m_bgPic);
    file.member("heading", m_heading);
    file.member("cancelButton", m_cancelButton);
    file.member("sendButton", m_sendButton);
    file.member("showButton", m_showButton);
    file.member("worldBg", m_worldBg);
    file.member("fairyButton", m_fairyButton);
    file.member("equipButton", m_equipButton);
    file.button("cancelButtonCallBack", [this] { cancel(); });
    file.button("sendButtonCallBack", [this] { send(); });
    file.button("showButtonCallBack", [this] { setAddedButtonVisble(!m_worldBg->isVisible()); });
    file.button("fairyButtonCallBack", [this] { pick(SCENE_MY_CARDS); });
    file.button("equipButtonCallBack", [this] { pick(SCENE_EQUIP_BAG); });
}

bool ChatInputLayer::init() {
    loadDesignerFile(*this, "chat_input_ccbi");
    m_bgPic->setVisible(false);
    setAddedButtonVisble(false);
    m_text = create<DeviceTextBox>(DeviceTextBox::Look{.x = 0.835, .y = 0.12, .style = "the_war_chat_box"},
                                   Size{534, 136});
    m_text->setPosition(320, 812);
    m_text->onReturn([this] { send(); });
    addChild(m_text);
    setVisible(false);
    listenToTouches(0, true);
    return true;
}

void ChatInputLayer::open(bool isPrivate) {
    const ChatState& chat = chatState();
    const std::string unsent = isPrivate ? ChatHelper::takeBack(CHAT_PRIVATE, chat.selectId)
                                         : ChatHelper::takeBack(ChatHelper::getDisplayedChannelType(), 0);
    m_isPrivate = isPrivate;
    chatState().hasClickSpeak = true;
    setVisible(true);
    setAddedButtonVisble(false);
    m_showButton->setVisible(!isPrivate);
    write(m_heading,
          isPrivate ? formatText(LocalizedText("chat_to"), chat.selectName) : LocalizedText("chat_to_all"));
    const std::string& link = chat.showOff.name;
    // If `link` is empty, the text in brackets is removed from `inputText`, where it was a link, but not from
    // `unsent`, where the player has typed the brackets himself.
    m_text->open(isPrivate      ? unsent
                 : link.empty() ? unsent + withLink(chat.inputText, link)
                                : withLink(unsent + chat.inputText, link));
}

void ChatInputLayer::close() {
    if (!isVisible())
        return;
    setVisible(false);
    m_text->close();
    chatState().hasClickSpeak = false;
    m_closed();
}

void ChatInputLayer::setAddedButtonVisble(bool visible) {
    m_worldBg->setVisible(visible);
}

// Takes only touches on the field and its buttons, so that the messages around it can still be scrolled.
bool ChatInputLayer::touchBegan(Touch& touch) {
    const Point point = touch.point(*this);
    if (m_worldBg->isVisible() && m_worldBg->boundingBox().contains(point))
        return true;
    if (!m_showButton->boundingBox().contains(point))
        setAddedButtonVisble(false);
    return m_bgPic->boundingBox().contains(point);
}

// --- buttons

void ChatInputLayer::cancel() {
    chatState().inputText.clear();
    chatState().showOff = {};
    close();
}

void ChatInputLayer::send() {
    ChatState& chat = chatState();
    SendChat message{.channel = CHAT_PRIVATE, .text = m_text->content(), .receiverId = chat.selectId};
    if (!m_isPrivate) {
        message.channel = ChatHelper::getDisplayedChannelType();
        message.text += chat.showOff.tag;
        message.receiverId = 0;
    }
    if (message.channel == CHAT_NONE)
        return;
    if (message.text.empty())
        return ShowLightweightNotification(LocalizedText("weibo_empty"));
    if (!SocketClient::GetInstance()->isOpen())  // the text stays in the field
        return g_lander.askToConnectAgain();
    ChatHelper::sendMessage(message);
    chat.inputText.clear();
    if (!m_isPrivate)
        chat.showOff = {};
    close();
}

// Opens the list of heroes or gear, to pick one. The list leads back to the chat through
// `ChatHelper::reopen`.
void ChatInputLayer::pick(SCENE_ID list) {
    chatState().inputText = m_text->content();
    GameSceneManager::SharedGameSceneManager()->lookAside(list, [list] {
        if (list == SCENE_MY_CARDS)
            myCardsState() = {.pickForChat = true};
        else
            equipBagState() = {.pickForChat = true};
    });
}
