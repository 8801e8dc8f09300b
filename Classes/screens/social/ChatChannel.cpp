// The messages of one channel.
#include "Classes/screens/social/ChatChannel.h"

#include <algorithm>

#include "Classes/core/Friends.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Replies.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"

namespace {

constexpr Size kView{600, 600};
constexpr float kLeft = 5, kRowWidth = 580, kGap = 18;
constexpr std::size_t kMostRows = 50;
constexpr float kNearTheEnd = 20;  // a list scrolled up by less counts as being at the bottom

void openLink(const ChatLine::Target& target) {
    if (chatState().hasClickSpeak || target.kind == ChatLine::Target::nothing)
        return;
    openDetails(target.kind == ChatLine::Target::card ? Thing::card : Thing::equipment, target.configId,
                From::chat);
}

}  // namespace

ChatChannel::ChatChannel(e_ChatChannel channel, std::function<void()> write)
    : ScrollView(kView), m_channel(channel), m_write(std::move(write)) {
    setDirection(ScrollDirection::vertical);
    for (const ChatMessage& message : chatState().messages)
        if (message.channel == channel)
            addMessage(message);
    startUpdates();
}

void ChatChannel::addMessage(const ChatMessage& message) {
    const auto row = create<ChatMessageCell>(message, kRowWidth);
    if (row->children().empty())  // message of an unknown kind
        return;
    row->nameTouched = [this](ChatMessageCell& touched) { openMenu(touched); };
    row->linkTouched = [](const ChatMessageCell& touched) { openLink(touched.target()); };
    const bool readsFurtherUp = offset().y < -kNearTheEnd;
    m_scrollsLater |= !readsFurtherUp && isTouched();
    content()->addChild(row);
    m_rows.push_back(row);
    if (m_rows.size() > kMostRows) {
        m_rows.front()->removeFromParent();
        m_rows.pop_front();
    }
    layOut();
    if (readsFurtherUp || m_scrollsLater)
        shiftContent({0, -row->contentSize().height - kGap});
    else
        scrollToEnd();
}

void ChatChannel::scrollToEnd() {
    if (scrollSize().height > kView.height)
        countAsNew();
    setOffset({});
}

// True while the list is dragged or a name's menu is open. New messages don't move the list then.
bool ChatChannel::isTouched() const {
    return isDragging() || (m_menu && m_menu->parent());
}

void ChatChannel::update(float) {
    // A hidden channel closes its menu: when the channel is shown again, the menu would act on the name
    // tapped last, maybe in another channel.
    if (m_menu && !isVisibleWithAncestors())
        m_menu->hide();
    if (m_scrollsLater && !isTouched()) {
        m_scrollsLater = false;
        scrollToEnd();
    }
}

// Places the messages from the top down.
void ChatChannel::layOut() {
    float total = 0;
    for (const auto& row : m_rows)
        total += row->contentSize().height + kGap;
    float y = std::max(total, kView.height);
    setScrollSize({kView.width, y});
    for (const auto& row : m_rows) {
        y -= row->contentSize().height + kGap;
        row->setPosition(kLeft, y + kGap / 2);
    }
}

// --- the menu of a name

bool ChatChannel::touchBegan(Touch& touch) {
    if (m_menu && m_menu->parent() && !m_menu->contains(touch))
        m_menu->hide();
    return ScrollView::touchBegan(touch);
}

void ChatChannel::touchMoved(Touch& touch) {
    m_scrollsLater = false;  // the list stays where the player drags it
    ScrollView::touchMoved(touch);
}

void ChatChannel::openMenu(ChatMessageCell& row) {
    const int sender = row.message().senderId;
    if (chatState().hasClickSpeak || sender == g_my_player_info.playerId)
        return;
    if (!m_menu)
        m_menu = create<ChatNameMenu>();
    if (!m_menu)
        return;
    m_menu->write = m_write;
    chatState().selectId = sender;
    chatState().selectName = row.message().senderName;
    if (isFriend(static_cast<std::uint32_t>(sender)))  // the sender may have ended the friendship
        ask(*this, e_command::getFriends, FriendsList{});
    m_menu->showAt(row);
}
