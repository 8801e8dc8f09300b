// The player's friends as the server tells them, and the power that they give each other.
#pragma once

#include <string>

#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/SocialRecords.h"

void takeFriends(const FriendsList& list);  // all of them
void takeFriend(const FriendDetail& newOne);
void forgetFriend(std::uint32_t playerId);
bool isFriend(std::uint32_t playerId);  // even if just his number is known
std::string friendCountText();          // "12/60"

// Of a friend who has been away for long the server tells the number alone. The device remembers the rest;
// without a card it has never heard of him.
void rememberFriends(const std::vector<FriendDetail>& friends);
FriendDetail rememberedFriend(std::uint32_t playerId);

// --- power
void takeGivenPower(const GivePowerToFriendResult& reply);
void takeReceivedPower(const ReceivePowerFromFriendResult& reply);
// The friend, and what is left for today. Empty: the server has refused, and nothing changes.
std::string newsOf(const GivePowerToFriendResult& reply);
std::string newsOf(const ReceivePowerFromFriendResult& reply);
bool hasRoomForPower();
