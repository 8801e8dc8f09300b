// The player's friends as received from the server, and the power that friends give each other.
#pragma once

#include <string>

#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/SocialRecords.h"

void takeFriends(const FriendsList& list);  // replaces the whole list
void takeFriend(const FriendDetail& newOne);
void forgetFriend(std::uint32_t playerId);
bool isFriend(std::uint32_t playerId);  // also true for a friend of whom only the id is known
std::string friendCountText();          // "12/60"

// For a friend who has been away for long, the server may send only the id. These functions store his other
// data on the device and read it. If nothing was stored, the returned friend has no leader's card.
void rememberFriends(const std::vector<FriendDetail>& friends);
FriendDetail rememberedFriend(std::uint32_t playerId);

// --- power
void takeGivenPower(const GivePowerToFriendResult& reply);
void takeReceivedPower(const ReceivePowerFromFriendResult& reply);
// The text of a toast: the friend, and how many such gifts of power are left today. Empty after a refusal.
std::string toastTextOf(const GivePowerToFriendResult& reply);
std::string toastTextOf(const ReceivePowerFromFriendResult& reply);
bool hasRoomForPower();
