// Against other players, page by page: war reports, rules.
#include "Classes/net/SocketClient.h"
#include "Classes/net/records/PvpMessages.h"
#include "localserver/LocalServer.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// The server never answers: each state brings its own replies.
void begin() {
    static const LocalServer server;
    becomeSamplePlayer();
    SocketClient::GetInstance()->changeTo("127.0.0.1", server.port());
}

// --- war reports

void untilRowsStand() {
    for (int i = 0; i < 100; ++i)
        fingers::frame();
}

void tell(std::vector<PvpWarReportData> reports) {
    AckPvpWarReport reply{.reports = std::move(reports)};
    hear([&reply](IEventObserver& screen) { screen.OnAckPVPReportCallback(reply); });
    untilRowsStand();
}

void tellReports() {
    tell({{{}, 1, "Night Queen", 0, 0, 31, -12, 2140, 153048, 1, 2310, 0, 12 * 60},
          {{}, 2, "青龙在天", 1, 0, 28, 24, 1987, 141047, 4, 2055, 0, 3 * 3600 + 1},
          {{}, 3, "Windrunner", 0, 1, 29, -8, 1830, 122051, 3, 2120, 0, 86400},
          {{}, 4, "无畏的灯火守护者大人", 0, 0, 120, -1284, 1'284'060, 143034, 2, 9'840'500, 0, 3540},
          {{}, 5, "Bartholomew the Undaunted", 1, 1, 8, 0, 96, 121014, 1, 310, 0, 128 * 86400},
          {{}, 6, "Old Matti", 1, 0, 27, 31, 1790, 152036, 2, 1960, 0, 2 * 86400 + 1},
          {{}, 7, "Pell", 0, 0, 19, -3, 1240, 141045, 1, 1105, 0, 4 * 86400}});
}

const Pictures kRivals{"rivals",
                       {{"reports", SCENE_PVP_LOG, begin, 1, tellReports},
                        {"reports_none", SCENE_PVP_LOG, begin, 1, [] { tell({}); }},
                        {"rules", SCENE_PVP_RULES, begin}}};

}  // namespace
