// A message as it is read: its pieces in their colours, without the tags that travel at its end. Whatever a
// stranger has typed becomes plain characters here.
#pragma once

#include <string>
#include <vector>

#include "Classes/net/records/SocialRecords.h"
#include "engine/geometry.h"

struct ChatLine {
    struct Piece {
        std::string text;
        engine::Color color;
        enum { plain, name, link } role = plain;
    };
    // What the link in brackets leads to, by the tables; nothing for any id that they don't know.
    struct Target {
        enum { nothing, card, equipment } kind = nothing;
        int configId = 0;
    };

    std::vector<Piece> pieces;
    Target target;
};

// Nothing for messages of an unknown kind.
ChatLine readChatMessage(const ChatMessage& message, int ownId);
