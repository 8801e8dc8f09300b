// One chat message: its lines, with buttons over the name and the link.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/screens/social/ChatLine.h"
#include "engine/label.h"

// Holds its own copy of a chat message and the line parsed from it, and lays everything out once,
// in the constructor, for the given width. The owner can set the two handlers afterwards, because
// the buttons read them only when tapped; an empty handler makes the tap do nothing.
class ChatMessageCell : public Node {
public:
    explicit ChatMessageCell(const ChatMessage& message, float width);

    const ChatMessage& message() const { return m_message; }
    const ChatLine::Target& target() const { return m_line.target; }
    float nameWidth() const { return m_nameWidth; }

    std::function<void(ChatMessageCell&)> nameTouched, linkTouched;

private:
    void layOut(float width);
    void addButton(const engine::Label& label, const std::function<void(ChatMessageCell&)>& pressed);

    ChatMessage m_message;
    ChatLine m_line;
    // Right edge of the name in the cell, which places the name menu; 0 without a name piece.
    float m_nameWidth = 0;
};
