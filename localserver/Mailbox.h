// The players' letters, the newest first.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "Classes/net/records/SentByLetter.h"
#include "localserver/World.h"

inline bool holdsGift(const MailStruct& mail) {
    return !mail.annexTaken && !mail.annex.cells.empty();
}
// After some weeks letters leave, and the oldest also when there are too many. A gift that nobody has taken
// keeps its letter from that, but not for ever.
void clearOut(Player& player);

// What he had earned and not taken in time comes after him, all in one letter.
struct Untaken {
    std::string name;  // of the reward
    std::vector<MailAccessoryCell> things;
};
void sendUntaken(World& world, Player& player, std::string title, const std::vector<Untaken>& rewards);
// The names of those that came today: an older page may still show them.
std::set<std::string>& sentToday(Player& player);
// What lies in the mailbox of somebody who has played for weeks.
std::vector<MailStruct> oldLetters();
