// Writes and deletes the letters in players' mailboxes. Letters are kept newest first.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "Classes/net/records/SentByLetter.h"
#include "localserver/World.h"

inline bool holdsGift(const MailStruct& mail) {
    return !mail.annexTaken && !mail.annex.cells.empty();
}
// Deletes letters that are some weeks old, and the oldest ones if there are still too many, but none with an
// untaken gift.
void clearOut(Player& player);

// A reward that a player has earned and not claimed in time. `sendUntaken` sends several in one letter.
struct Untaken {
    std::string name;
    std::vector<MailAccessoryCell> things;
};
void sendUntaken(World& world, Player& player, std::string title, const std::vector<Untaken>& rewards);
// The names of the rewards that were sent today: the client may still offer to claim them.
std::set<std::string>& sentToday(Player& player);
// The letters in the mailbox of a veteran (`World::addVeteran`).
std::vector<MailStruct> oldLetters();
