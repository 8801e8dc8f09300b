// Changing a team.
#include "Classes/ui/TeamChange.h"

#include "Classes/core/TeamManager.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "share/include/GlobalConfig.h"

namespace {

constexpr unsigned kWornTwice = 13, kLeadershipExceeded = 5;

}  // namespace

void sendTeam(Node& screen, const OneTeam& team) {
    request(screen, e_command::setTeam, team);
}

bool storeTeam(const SetTeamResult& reply) {
    if (reply.result != 0) {
        ShowLightweightNotification(LocalizedText(reply.result == kWornTwice ? "equip_mutex_tip" : "failed"));
        return false;
    }
    g_team_manager.setOneTeam(reply.team);
    if (g_my_player_info.level < GlobalConfig::GetInstance()->FindByKeyAsInt("pvp_team_open_level")) {
        OneTeam other = reply.team;
        other.teamType = reply.team.teamType == TEAM_PVE ? TEAM_PVP : TEAM_PVE;
        g_team_manager.setOneTeam(std::move(other));
    }
    return true;
}

void tellTeamError(const ErrorNo& error) {
    if (error.code == kLeadershipExceeded)
        showNotice(LocalizedText("error_leadership"));
}
