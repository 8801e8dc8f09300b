// Giving friends power and taking theirs, from the list of friends and from a friend's own page.
#pragma once

#include "Classes/core/names.h"
#include "engine/node.h"

// Nothing covers the screen meanwhile: one tap follows another down the list.
void sendPower(Node& screen, std::uint32_t friendId);
void receivePower(Node& screen, std::uint32_t friendId);

// What others did since the login.
void askForFriends(Node& page);
