// The arena: its front page, the search, revenge, and what follows a fight; and boxes of rewards.
#include "Classes/battle/Battle.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/PVPSeasonRewardBox.h"
#include "engine/base/clock.h"
#include "engine/director.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_battle.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"

namespace {

// The id under which the swords are held and which the arena is told as swordItemId. Both must
// agree, or the count would belong to another item.
constexpr int kSword = 125;

// Prepares the arena's pages for a player who already has a rank.
void comeToArena(int swords = 3, unsigned shield = 7182) {
    // The sample player comes first, since the lines below change parts of it.
    becomeSamplePlayer();
    holdItems({{kSword, swords}});
    g_my_player_info.pvpScore = 1830;
    g_protectSheild = shield;
    // The states are shared by all pictures, so they are replaced as a whole rather than field by
    // field.
    leagueState() = {};
    // Score and swords repeat what the player holds, so that the page and the player's own data
    // agree. The 61,542 seconds are 17 hours, 5 minutes and 42 seconds.
    pvpState() = {.m_selfInfo = {.rank = 127,
                                 .score = 1830,
                                 .swordItemId = kSword,
                                 .swordCount = swords,
                                 .swordMax = 10,
                                 .refillPrice = 20,
                                 .matchGold = 500,
                                 .seasonGold = 15'000,
                                 .seasonGems = 50,
                                 .seasonPieces = 4,
                                 .seasonBooks = 2,
                                 .seasonSeconds = 61'542}};
}

// The front page with long texts and large numbers. comeToArena must run first, because it
// replaces both states that are filled here.
void becomeFamous() {
    comeToArena(20, 0);
    g_my_player_info.name = "Keeper of the Last Lantern";
    g_my_player_info.level = 120;
    g_my_player_info.gold = 1'284'006'000;
    AckSelfRankInfo& own = pvpState().m_selfInfo;
    // Fields that aren't named, such as matchGold and seasonSeconds, go back to their defaults
    // instead of keeping the values from comeToArena.
    own = {.rank = 128'405,
           .score = 1'284'060,
           .swordItemId = kSword,
           .swordCount = 20,
           .swordMax = 20,
           .seasonGold = 1'500'000,
           .seasonGems = 12'000,
           .seasonPieces = 120,
           .seasonBooks = 120};
    leagueState().awards.resize(3);
}

// Plays the server's three answers to the open screen. The rank is a copy of the state, so the
// numbers agree with those prepared. The picture front_waits leaves this out and shows the page
// before the answers.
void tellRank() {
    AckSelfRankInfo own = pvpState().m_selfInfo;
    AckLeagureAwardList awards;
    LeagureInfo league{.stage = 2};
    hear([&](IEventObserver& screen) {
        screen.OnAckSelfRankInfoCallback(own);
        screen.OnLeagueRewardInfoCallback(awards);
        screen.OnLeagueInfoCallback(league);
    });
}

void takeSeason() {
    // The season must be over before the screen is told, since the message is copied from this
    // state.
    pvpState().m_selfInfo.seasonSeconds = 0;
    tellRank();
    fingers::tap(Point{100, 472});  // the chest
    // An item that comes several times is listed several times. The 604,800 seconds are seven
    // days. Gold and gems are new totals: what the player has plus the 15,000 and 50 that
    // comeToArena promised.
    AckReceiveSeasonAward reply{.nextGold = 14'000,
                                .nextGems = 20,
                                .itemIds = {21, 21, 22, 40, 153048, 153048, 153048},
                                .nextPieces = 4,
                                .nextBooks = 2,
                                .nextSeconds = 604'800,
                                .gold = static_cast<std::uint32_t>(g_my_player_info.gold) + 15'000,
                                .gems = g_my_player_info.gems + 50};
    hear([&](IEventObserver& screen) { screen.OnAckReceiveSeasonAwardCallback(reply); });
}

void tellLeagueReward() {
    const auto box = create<PVPSeasonRewardBox>(RwardBoxType::league);
    // The box gets its contents before it joins the scene. The high order puts it above the page.
    box->setRewardInfo(1'284'000, 2650, {{153048, 120}, {40, 1'284'000}}, {11, 11});
    director().runningScene()->addChild(box, 10000);
}

void offerTenDraws() {
    const auto box = create<PVPSeasonRewardBox>(RwardBoxType::pvp);
    box->setTenTimesAward({{153048, 5, 1}, {0, 3, 1'284'000}, {11, 4, 2}, {121033, 2, 120}}, false, {});
    director().runningScene()->addChild(box, 10000);
}

// --- rivals

AckPVPMatch sampleRival(const char* name = "Night Queen", std::uint32_t rank = 96) {
    // The formation has nine places that hold the ids of the cards below, with 0 for an empty one.
    // Cards 4, 5, 1 and 2 are placed; card 3 stays out.
    AckPVPMatch rival{.enemyId = 2002,
                      .name = name,
                      .level = 31,
                      .rank = rank,
                      .rankValue = 2140,
                      .formation = {4, 0, 5, 1, 0, 0, 0, 2, 0},
                      .winRank = 24,
                      .loseRank = -12,
                      .winGold = 1800,
                      .loseGold = 300,
                      .gold = 127'900,
                      .changeSeconds = 58,
                      .power = 2310};
    for (const std::uint32_t kind : {153048, 121014, 143034, 122051, 152036}) {
        // Counted before the card is added, so the ids run from 1 to 5. Card 1 gets 29 and 2 as
        // its last arguments, card 4 gets 26 and 1.
        const auto id = static_cast<std::uint32_t>(rival.cards.size()) + 1;
        rival.cards.push_back(sampleCard(id, kind, 30 - id, 1 + id % 4));
    }
    return rival;
}

// The rival stays until a fixed moment plus the given seconds; a negative number, as in
// rival_gone, puts the end before that moment. comeToArena clears the arena's state and so must
// come first.
void meet(const AckPVPMatch& rival, std::int64_t seconds) {
    comeToArena();
    pvpState().rival = rival;
    pvpState().rivalUntil = 1'400'000'000 + seconds;
}

// Revenge on a target with a long name and large numbers, told to the open screen as the server's
// answer.
void tellTarget() {
    AckPVPMatch target = sampleRival("Bartholomew the Undaunted", 128'406);
    target.rankValue = 1'284'060;
    target.power = 9'840'500;
    hear([&](IEventObserver& screen) { screen.OnAckPVPRevengeBattleArrayCallback(target); });
}

// --- results

void fightOut(bool won, int spoils, SCENE_ID kind = SCENE_PVP_BATTLE) {
    comeToArena();
    // Both are set, so a duel finds its opponent whether it came from the search or from revenge.
    pvpState().rival = pvpState().revengeTarget = sampleRival();
    formationState() = {.previous_scene = kind};
    battleState() = {};
    BattleProgress battle = sampleBattle(won);
    BattleResult& result = battle.result;
    // The result carries new totals, not differences: 1830 becomes 1854 after a victory and 1818
    // after a defeat. The steps match those promised in sampleRival.
    result.attr_update.pvpScore = g_my_player_info.pvpScore + (won ? 24 : -12);
    result.attr_update.gold = g_my_player_info.gold + (won ? 1800 : 300);
    // The sample battle's own spoils go, so that exactly the requested number is left.
    result.new_cards.clear();
    result.item_update.items.clear();
    if (!won)
        result.battle_star = 0;
    // Every third spoil is a card, the others are items. Three spoils give one sword, two of
    // 153048 and card 902. Eleven give three cards and eight item entries, in which kinds repeat.
    for (int i = 0; i < spoils; ++i) {
        constexpr int kKinds[] = {kSword, 153048, 40, 121033, 21};
        if (i % 3 == 2)
            result.new_cards.push_back(sampleCard(900 + static_cast<std::uint32_t>(i), 141047, 1, 2));
        else
            result.item_update.items.push_back({.itemId = kKinds[i % 5], .count = i + 1});
    }
    // The result must be complete by now; later changes to battle.result would come after the
    // player's data were updated.
    takeDuel(result);
    EndPVPBattle(battle);
}

void exploreSite() {
    fightOut(true, 3, SCENE_FROM_NEARBY_SITE);
    g_select_LBS_player = {.kind = 1, .name = "Mushroom Market I", .headConfigId = 211028, .headGrade = 1};
}

void endCampWarFight() {
    fightOut(true, 0);
    // Set after fightOut, which replaces the battle's state and would clear the flag.
    battleState().isCampWar = true;
    g_ancient_battle_progress = {.value2 = 3400, .value4 = 4, .value7 = 120};
}

void tapOn() {
    fingers::tap(Point{320, 900});
}

// Pictures of one page differ by what has reached it. The number is the wait in seconds:
// search_shutting uses 0.3 to catch a movement halfway, and the results wait 2. Steps after the
// number need the open screen.
const Pictures kArena{"arena",
                      {{"front", SCENE_PVP, [] { comeToArena(); }, 1, tellRank},
                       {"front_famous", SCENE_PVP, becomeFamous, 1, tellRank},
                       {"front_waits", SCENE_PVP, [] { comeToArena(0, 0); }},
                       {"season", SCENE_PVP, [] { comeToArena(); }, 1, takeSeason},
                       {"league_reward", SCENE_HOME, [] { comeToArena(); }, 1, tellLeagueReward},
                       {"ten_draws", SCENE_HOME, [] { comeToArena(); }, 1, offerTenDraws},
                       {"rival", SCENE_PVP_FIND, [] { meet(sampleRival(), 58); }},
                       {"rival_gone", SCENE_PVP_FIND, [] { meet(sampleRival(), -5); }},
                       {"search", SCENE_PVP_FIND, [] { comeToArena(); }},
                       {"search_shutting", SCENE_PVP_FIND, [] { comeToArena(); }, 0.3f},
                       {"search_called_off", SCENE_PVP_FIND, [] { meet({}, 43); }},
                       {"revenge", SCENE_PVP_REVENGE, [] { comeToArena(); }, 1, tellTarget},
                       {"revenge_waits", SCENE_PVP_REVENGE, [] { comeToArena(); }},
                       {"won", SCENE_PVP_BATTLE_OVER, [] { fightOut(true, 3); }, 2},
                       {"lost", SCENE_PVP_BATTLE_OVER, [] { fightOut(false, 0); }, 2},
                       {"camp_war_won", SCENE_PVP_BATTLE_OVER, endCampWarFight, 2, tapOn},
                       {"duel_won", SCENE_PVP_WIN, [] { fightOut(true, 3); }},
                       {"duel_rich", SCENE_PVP_WIN, [] { fightOut(true, 11, SCENE_PVP_REVENGE); }},
                       {"duel_site", SCENE_PVP_WIN, exploreSite},
                       {"duel_lost", SCENE_PVP_WIN, [] { fightOut(false, 0); }}}};

}  // namespace
