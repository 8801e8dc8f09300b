// Sends power to friends and accepts theirs, for the list of friends and a friend's page.
#pragma once

#include "Classes/core/names.h"
#include "engine/node.h"

// Without a connection, these functions cover the screen. Otherwise the player can tap row after row.
void sendPower(Node& screen, std::uint32_t friendId);
void receivePower(Node& screen, std::uint32_t friendId);

// Requests the list of friends, and how often the player can still send and accept power today.
void askForFriends(Node& page);
