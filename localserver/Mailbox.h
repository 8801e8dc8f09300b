// What lies in the mailbox of somebody who has played for weeks, the newest first.
#pragma once

#include <vector>

#include "Classes/net/records/SocialRecords.h"

std::vector<MailStruct> oldLetters();
