// A chat message prepared for display: pieces of text with their colours, without the message's tags.
// Control characters and piled-up accents are removed, since they could spoil the display.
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
    // What the link in brackets opens; `nothing` if the message's tags name no known hero or gear.
    struct Target {
        enum { nothing, card, equipment } kind = nothing;
        int configId = 0;
    };

    std::vector<Piece> pieces;
    Target target;
};

// Returns no pieces for a message of an unknown kind.
ChatLine readChatMessage(const ChatMessage& message, int ownId);
