// What a broadcast says: in the chat, and with coloured words on the screens.
#pragma once

#include <string>

#include "engine/node.h"

struct OneBroadcast;

// Empty when the broadcast names something that the tables don't know.
std::string getDisplayPureTextWithBrocast(const OneBroadcast& news);
std::string getDisplayTextWithBrocast(const OneBroadcast& news);

// One line of text. Words between <font color="#rrggbb"> and </font> have that colour; all else stands as it
// is, except that line breaks become blanks.
engine::Ref<engine::Node> makeMarkedLine(const std::string& marked);
