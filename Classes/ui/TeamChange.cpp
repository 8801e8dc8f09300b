// Changing a team.
#include "Classes/ui/TeamChange.h"

#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"

// Sends a team to the server and tells the player of a refusal: `wornTwice` has its own toast,
// other refused results the general one.
void sendTeam(Node& screen, const OneTeam& team) {
    request(screen, e_command::setTeam, team);
}

bool isTeamChanged(const SetTeamResult& reply) {
    if (reply.result != reply.saved)
        ShowLightweightNotification(
            LocalizedText(reply.result == reply.wornTwice ? "equip_mutex_tip" : "failed"));
    return reply.result == reply.saved;
}

void tellTeamError(const ErrorNo& error) {
    // Other error codes pass without a notice here.
    if (error.code == error.leadershipExceeded)
        showNotice(LocalizedText("error_leadership"));
}
