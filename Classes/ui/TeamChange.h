// Changing a team: the server is asked, and what it accepts is the player's.
#pragma once

#include "Classes/core/names.h"
#include "Classes/net/records/TeamRecords.h"
#include "engine/node.h"

struct ErrorNo;

void sendTeam(Node& screen, const OneTeam& team);
// False, with the reason, when the server has refused.
bool isTeamChanged(const SetTeamResult& reply);
// What a change may be refused for.
void tellTeamError(const ErrorNo& error);
