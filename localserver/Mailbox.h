// The players' letters, the newest first.
#pragma once

#include <vector>

#include "Classes/net/records/SocialRecords.h"

inline bool holdsGift(const MailStruct& mail) {
    return !mail.annexTaken && !mail.annex.cells.empty();
}
// After some weeks letters leave, and the oldest also when there are too many. A gift that nobody has taken
// keeps its letter from that, but not for ever.
void clearOut(std::vector<MailStruct>& mails);
// What lies in the mailbox of somebody who has played for weeks.
std::vector<MailStruct> oldLetters();
