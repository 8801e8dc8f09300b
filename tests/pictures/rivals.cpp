// Pages about other players: war reports, the ranking, rules, explorers nearby.
#include "Classes/core/PlayerState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/TopPlayerInfo.h"
#include "engine/accelerometer.h"
#include "engine/base/clock.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Fills the pages about other players with made-up server replies. A setup prepares the sample
// player and the globals a page reads; once the scene is open, a second function builds a reply
// and passes it through hear to the same observer callbacks that real answers use. Where rows or
// cards follow, untilRowsStand then runs frames until they have settled. Pictures of a page still
// waiting get no reply.
void begin() {
    becomeSamplePlayer();
}

// --- war reports

void untilRowsStand() {
    // A fixed number of frames, not a check: rows that need more than 100 frames to arrive would
    // be caught in motion.
    for (int i = 0; i < 100; ++i)
        fingers::frame();
}

void tell(std::vector<PvpWarReportData> reports) {
    AckPvpWarReport reply{.reports = std::move(reports)};
    // The reply is captured by reference and lives only in this function, so the callback has to
    // run before hear returns.
    hear([&reply](IEventObserver& screen) { screen.OnAckPVPReportCallback(reply); });
    untilRowsStand();
}

// The last number of each report is its age in seconds. The ages lie at or near the steps between
// units, such as 3540 for 59 minutes, 86400 for exactly one day and one second more than two days.
// Long names and large scores try the width of the rows.
void tellReports() {
    tell({{{}, 1, "Night Queen", 0, 0, 31, -12, 2140, 153048, 1, 2310, 0, 12 * 60},
          {{}, 2, "青龙在天", 1, 0, 28, 24, 1987, 141047, 4, 2055, 0, 3 * 3600 + 1},
          {{}, 3, "Windrunner", 0, 1, 29, -8, 1830, 122051, 3, 2120, 0, 86400},
          {{}, 4, "无畏的灯火守护者大人", 0, 0, 120, -1284, 1'284'060, 143034, 2, 9'840'500, 0, 3540},
          {{}, 5, "Bartholomew the Undaunted", 1, 1, 8, 0, 96, 121014, 1, 310, 0, 128 * 86400},
          {{}, 6, "Old Matti", 1, 0, 27, 31, 1790, 152036, 2, 1960, 0, 2 * 86400 + 1},
          {{}, 7, "Pell", 0, 0, 19, -3, 1240, 141045, 1, 1105, 0, 4 * 86400}});
}

// --- the ranking

void beginRanked() {
    begin();
    // Lies outside the 100 places sent by tellRanking, so the player is not in the list himself.
    g_my_player_info.pvpRank = 411;
    g_my_player_info.pvpScore = 1640;
}

// Delivers the ranking's five pages.
void tellRanking() {
    // The pages start at places 0, 20, 40, 60 and 80, and ranks count from 0. Level, value and
    // power fall with the place but stay positive: the last entry, 99, has level 21 and power
    // 138'500.
    for (int place = 0; place < 100; place += 20) {
        AckRankList page;
        for (int i = place; i < place + 20; ++i)
            page.players.push_back({.name = i % 3 ? "Night Queen" : "Bartholomew the Undaunted",
                                    .playerId = 2000 + i,
                                    .level = 120 - i,
                                    .rank = i,
                                    .rankValue = 1'284'060 - i * 12'000,
                                    .leadConfigId = i % 2 ? 153048 : 141047,
                                    .leadGrade = 1 + i % 4,
                                    .power = 9'840'500 - i * 98'000});
        hear([&page](IEventObserver& screen) { screen.OnAckPVPRankListCallback(page); });
    }
    untilRowsStand();
}

void lookAtTeam(std::size_t place, std::vector<std::uint32_t> formation, const char* name) {
    // The list comes first, as the team is opened on top of it.
    tellRanking();
    // No ids are known, so the page sends no request.
    showRankedPlayer(*engine::director().runningScene(), {}, place);
    // Filled in only after the page was opened without ids. There are 100 entries, so place has to
    // stay between 0 and 99.
    pvpState().rankedPlayers.assign(100, 2000);
    ResPVPFormat reply{.name = name,
                       .level = 31,
                       .rank = static_cast<std::uint32_t>(place),
                       .rankValue = 1'284'060,
                       .formation = std::move(formation),
                       .power = 9'840'500};
    for (const std::uint32_t kind : {153048, 121014, 143034, 122051, 152036}) {
        // Ids run from 1 to 5 in the order of the kinds, and the formations passed in refer to
        // these numbers. Levels run from 120 down to 116, grades are 2, 3, 4, 1 and 2.
        const auto id = static_cast<std::uint32_t>(reply.cards.size()) + 1;
        reply.cards.push_back(sampleCard(id, kind, 121 - id, 1 + id % 4));
    }
    hear([&reply](IEventObserver& screen) { screen.OnAckTop100PlayerInfoCallback(reply); });
    untilRowsStand();
}

// --- nearby

void addCards(LBSPlayerInfoData& entry, std::initializer_list<std::uint32_t> kinds) {
    // The numbers are the ids given out below, 1 to 5. Card 3 is left out, so the entry has five
    // cards but only four of them are placed.
    entry.formation = {4, 0, 5, 1, 0, 0, 0, 2, 0};
    for (const std::uint32_t kind : kinds) {
        // The id comes from the position, not the kind, so a kind listed twice, like 212029 in
        // nearbySite, still gives two distinct cards.
        const auto id = static_cast<std::uint32_t>(entry.cards.size()) + 1;
        entry.cards.push_back(sampleCard(id, kind, 30 - id, 1 + id % 4));
    }
}

// The age is turned into a time stamp counted back from the present clock, so the entry is equally
// old whenever the pictures are taken. An age beyond the clock's value would wrap around, as the
// stamp is unsigned.
LBSPlayerInfoData nearbyPlayer(const char* name, int level, int attack, std::uint32_t ago,
                               std::uint32_t distance) {
    LBSPlayerInfoData entry{.targetId = 2002,
                            .name = name,
                            .level = level,
                            .headConfigId = 153048,
                            .headGrade = 3,
                            .attackValue = attack,
                            .time = static_cast<std::uint32_t>(engine::wallSeconds()) - ago,
                            .distance = distance};
    addCards(entry, {153048, 121014, 143034, 122051, 152036});
    return entry;
}

// Unlike a player, a site has kind 1 and a needed power, but no level, attack value or time. Its
// target is a stage id, the one that stageOf(1, 1, 1) gives in map.cpp.
LBSPlayerInfoData nearbySite(const char* name, std::uint32_t power, std::uint32_t distance) {
    LBSPlayerInfoData entry{.targetId = 10100101,
                            .kind = 1,
                            .name = name,
                            .headConfigId = 211028,
                            .headGrade = 1,
                            .distance = distance,
                            .needPower = power};
    addCards(entry, {211028, 212029, 212029, 211011, 212012});
    return entry;
}

void lookAround() {
    // Players and sites are mixed and not sorted by distance, with very short and very long names
    // and distances.
    AckLBSList reply{
        .result = 1,
        .gold = 127'500,
        .players = {nearbyPlayer("Night Queen", 31, 2310, 60, 120), nearbySite("Acorn Gate I", 5, 340),
                    nearbyPlayer("无畏的灯火守护者大人", 120, 9'840'500, 90'000, 128'406),
                    nearbySite("The Hollow Road Behind the Elder Stones", 120, 99'999),
                    nearbyPlayer("Bartholomew the Undaunted", 8, 310, 86'400 * 128, 7),
                    nearbyPlayer("Pell", 19, 1105, 7200, 860)}};
    hear([&reply](IEventObserver& screen) { screen.OnAskLBSListCallBack(reply); });
    untilRowsStand();
}

void shake() {
    // No reply follows, so the picture shows the search and not its result.
    engine::feedAccelerometer({.x = 1.7f});
}

void stand(const LBSPlayerInfoData& entry) {
    begin();
    g_select_LBS_player = entry;
}

const Pictures kRivals{
    "rivals",
    {{"reports", SCENE_PVP_LOG, begin, 1, tellReports},
     {"reports_none", SCENE_PVP_LOG, begin, 1, [] { tell({}); }},
     {"rules", SCENE_PVP_RULES, begin},
     {"ranking_awaited", SCENE_TOP_PLAYERS, beginRanked, 2},
     {"ranking", SCENE_TOP_PLAYERS, beginRanked, 1, tellRanking},
     {"ranked_team", SCENE_TOP_PLAYERS, begin, 1,
      [] {
          lookAtTeam(41, {4, 0, 5, 1, 0, 3, 0, 2, 0}, "Bartholomew the Undaunted");
      }},
     {"ranked_best", SCENE_TOP_PLAYERS, begin, 1,
      [] {
          lookAtTeam(0, {0, 0, 0, 1}, "Pell");
      }},
     {"nearby", SCENE_EXPLORE, begin},
     {"nearby_search", SCENE_EXPLORE, begin, 1, shake},
     {"nearby_list", SCENE_EXPLORE, begin, 1, lookAround},
     {"nearby_none", SCENE_EXPLORE, begin, 1,
      [] {
          // The result is the same as in lookAround; only the list of players is empty. With no
          // rows to come, no frames are awaited.
          AckLBSList nobody{.result = 1, .gold = 127'500};
          hear([&nobody](IEventObserver& screen) { screen.OnAskLBSListCallBack(nobody); });
      }},
     {"nearby_player", SCENE_NEARBY_FORMATION,
      [] { stand(nearbyPlayer("Night Queen", 31, 2310, 7200, 120)); }},
     {"nearby_famous", SCENE_NEARBY_FORMATION,
      [] { stand(nearbyPlayer("Bartholomew the Undaunted", 120, 2310, 86'400 * 128, 128'406)); }},
     {"nearby_site", SCENE_NEARBY_FORMATION,
      [] { stand(nearbySite("The Hollow Road Behind the Elder Stones", 120, 99'999)); }}}};

}  // namespace
