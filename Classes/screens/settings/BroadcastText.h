// The texts of broadcasts: plain for the chat, and with coloured words for the strip.
#pragma once

#include <string>

#include "engine/node.h"

struct OneBroadcast;

// The plain text, and the text with font tags; empty if the tables lack the hero or gear in the broadcast.
std::string getDisplayPureTextWithBrocast(const OneBroadcast& news);
std::string getDisplayTextWithBrocast(const OneBroadcast& news);

// Makes one line of labels. Words between <font color="#rrggbb"> and </font> get that colour. Other tags are
// shown as text, and line breaks become spaces.
engine::Ref<engine::Node> makeMarkedLine(const std::string& marked);
