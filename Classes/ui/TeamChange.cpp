// Changing a team.
#include "Classes/ui/TeamChange.h"

#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"

namespace {

constexpr unsigned kWornTwice = 13, kLeadershipExceeded = 5;

}  // namespace

void sendTeam(Node& screen, const OneTeam& team) {
    request(screen, e_command::setTeam, team);
}

bool isTeamChanged(const SetTeamResult& reply) {
    if (reply.result != 0)
        ShowLightweightNotification(LocalizedText(reply.result == kWornTwice ? "equip_mutex_tip" : "failed"));
    return reply.result == 0;
}

void tellTeamError(const ErrorNo& error) {
    if (error.code == kLeadershipExceeded)
        showNotice(LocalizedText("error_leadership"));
}
