// Draws: the pages where they are bought, the animation, and the results.
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/StoreMessages.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the pages where draws are bought, the animation of a draw and its results. Each setup
// gives the sample player a chosen purse and fills the draw and store states that the pages read.
// For the animation the result arrives later as a reply, while the result pages find the same kind
// of reply already unpacked in the draw state. Both use one builder, which turns counts of heroes,
// fragments and gear into a reply.
constexpr std::uint32_t kHeroes[] = {153048, 141047, 152036, 143034, 131031, 122051, 121014, 111001};

// Sets all three purses at once, so a page never shows an amount left from the sample player.
// Callers pass 0 for the ones they don't need.
void player(int gold, int gems, int friendPoints) {
    becomeSamplePlayer();
    giveSampleGear(8);
    g_my_player_info.gold = gold;
    g_my_player_info.gems = gems;
    g_my_player_info.friendPoints = friendPoints;
}

LotteryResponse brings(std::size_t heroes, std::size_t fragments = 0, std::size_t pieces = 0) {
    // Copies the player as it is now, so the purses must be set before this is called.
    LotteryResponse reply{.success = true, .player = g_my_player_info};
    // The eight kinds repeat when more heroes are wanted: the ninth is again 153048. The ids start
    // at 500 and those of gear at 700, which keeps them apart.
    for (std::uint32_t id = 0; id < heroes; ++id)
        reply.cards.push_back(sampleCard(500 + id, kHeroes[id % std::size(kHeroes)], 1, 1 + id % 3));
    // The last fragment belongs to hero 141047 and those before it are item 40. A single one is
    // thus the hero's, and two give one of each.
    for (std::uint32_t i = 0; i < fragments; ++i)
        reply.items.push_back({.itemId = i + 1 < fragments ? 40 : 141047, .count = 3});
    // The first piece differs from the rest, so ten pieces show one of kind 16 and nine of kind
    // 11.
    for (std::uint32_t i = 0; i < pieces; ++i)
        reply.equips.push_back({.id = 700 + i, .configId = i == 0 ? 16u : 11u});
    return reply;
}

void wish(LotterType type, bool ten) {
    player(10'000, 10'000, 10'000);
    drawState() = {.m_lotterType = type, .tenAtOnce = ten, .isWanted = true};
}

// Delivers the draw's result at once. The picture shows the animation after `seconds`.
std::function<void()> answered(std::size_t heroes, std::size_t fragments, std::size_t pieces,
                               double seconds) {
    // Captures by value, because the arguments are gone by the time the picture is taken.
    return [=] {
        uncover();
        LotteryResponse reply = brings(heroes, fragments, pieces);
        hear([&reply](IEventObserver& screen) { screen.OnLotterResultCallback(reply); });
        // Skips all but the last half second: 3.6 plays 3.1 seconds unseen, and 0.5 plays none. A
        // smaller value would ask for negative time.
        playUnseen(seconds - 0.5);
    };
}

std::function<void()> result(LotterType type, std::size_t heroes, std::size_t fragments, std::size_t pieces) {
    return [=] {
        // Has to come before the reply is built, since the reply copies the player.
        player(10'000, 10'000, 10'000);
        const LotteryResponse reply = brings(heroes, fragments, pieces);
        // Writes the three lists where the result page looks for them, so no reply needs to be
        // delivered. With all counts at 0 they are empty, which is the "nothing" picture.
        drawState() = {.m_lotterType = type,
                       .m_new_cards = reply.cards,
                       .m_new_items = reply.items,
                       .m_new_equips = reply.equips};
    };
}

// Prepares the page of draws for gems. `kind`: 1 heroes, 2 gear.
void gems(int count, int kind, std::uint32_t secondsToFree) {
    player(0, count, 0);
    drawState() = {.gemLotteryType = kind};
    // Despite its name, freeCount takes the seconds until the next free draw. 0 means it is free
    // now, and 18,753 is 5 hours, 12 minutes and 33 seconds.
    storeState().take(TokenFreeLotteryInfo{.freeCount = secondsToFree});
}

void tellStamps(std::uint32_t count) {
    TokenFreeLottery10Times reply{.count = count};
    hear([&reply](IEventObserver& screen) { screen.OnReqTenLotteryCallback(reply); });
}

void today(bool isEquipment) {
    player(0, 2'650, 0);
    // This switch is what differs between the two pictures of today's draw; the records for heroes
    // and for gear are both filled each time.
    drawState() = {.todayIsEquipment = isEquipment};
    g_lotteryCardInfo = {.mode = 4, .text3 = "Heroes of the day", .value4 = 200};
    g_lotteryEquipInfo = {.mode = 5, .text3 = "Forged today", .value4 = 150};
}

void guests() {
    player(0, 2'650, 0);
    g_lotteryPool = {.value1 = 1, .value3 = 100, .value5 = 200};
    // Uses the first five of the eight kinds. The pool names a hero by its kind plus 10,000, so
    // 153048 becomes 163048.
    for (std::size_t i = 0; i < 5; ++i)
        g_lotteryPool.pool_items.push_back({.value1 = 1, .cardValue = kHeroes[i] + 10'000});
}

// The "moment" states pair a wish with an answer: the wish says which draw was made and whether it
// was ten at once, and the answer says what came and how far the animation has run. The two have
// to agree, as in "moment_ten", where 7 heroes, 2 fragments and 1 piece make ten.
const Pictures kDraws{
    "draws",
    {{"gold", SCENE_LOTTERY_GOLD, [] { player(128'400, 0, 0); }},
     {"gold_rich", SCENE_LOTTERY_GOLD, [] { player(1'999'999'999, 0, 0); }},
     {"gems", SCENE_LOTTERY_GEM, [] { gems(2'650, 1, 0); }},
     {"gems_stamps", SCENE_LOTTERY_GEM, [] { gems(99'999'999, 1, 18'753); }, 1, [] { tellStamps(3); }},
     {"gems_gear", SCENE_LOTTERY_GEM, [] { gems(0, 2, 0); }},
     {"gems_chest", SCENE_LOTTERY_GEM, [] { gems(2'650, 1, 18'753); }, 1,
      [] {
          // The stamps have to be known before the button is pressed, so the chest opens with
          // three of them.
          tellStamps(3);
          tapButton("Look");
      }},
     {"friends", SCENE_LOTTERY_FRIEND,
      [] {
          player(0, 0, 2'450);
          storeState().take(FriendFreeLotteryInfo{.freeTimes = 2, .freeCount = 0});
      }},
     {"friends_later", SCENE_LOTTERY_FRIEND,
      [] {
          player(0, 0, 99'999'999);
          // The wait is 1 hour, 2 minutes and 5 seconds; the picture before has 0 here, so its
          // free draw is ready.
          storeState().take(FriendFreeLotteryInfo{.freeTimes = 2, .freeCount = 3725});
      }},
     {"friends_none", SCENE_LOTTERY_FRIEND,
      [] {
          player(0, 0, 0);
          storeState().take(FriendFreeLotteryInfo{});
      }},
     {"today_hero", SCENE_HOT_TODAY, [] { today(false); }},
     {"today_gear", SCENE_HOT_TODAY, [] { today(true); }},
     {"tavern", SCENE_PUB_ACTIVITY, guests},
     {"tavern_light", SCENE_PUB_ACTIVITY, guests, 0.3f,
      [] {
          // Here the reply goes to the tavern page itself and not to the animation.
          LotteryResponse reply{
              .success = true, .cards = {sampleCard(500, 152036, 1)}, .player = g_my_player_info};
          hear([&reply](IEventObserver& screen) { screen.OnLotterResultCallback(reply); });
      }},
     {"moment_rare", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_GEM, false); }, 0.02f, answered(1, 0, 0, 3.6)},
     {"moment_late", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_GEM, false); }, 5, answered(1, 0, 0, 1.3)},
     {"moment_fragment", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_GEM, false); }, 0.02f,
      answered(0, 1, 0, 3.6)},
     {"moment_turning", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_GEM, true); }, 0.02f,
      answered(10, 0, 0, 3.2)},
     {"moment_ten", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_FRIEND, true); }, 0.02f, answered(7, 2, 1, 5.5)},
     {"moment_ten_gear", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_GEM_EQUIP, true); }, 0.02f,
      answered(0, 0, 10, 8)},
     {"moment_cups", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_FRIEND, false); }, 0.02f,
      answered(1, 0, 0, 0.5)},
     {"moment_gear", SCENE_LOTTERY_ANIMATION, [] { wish(DRAW_GOLD, false); }, 0.02f, answered(0, 0, 1, 3.6)},
     {"result", SCENE_LOTTERY_RESULT, result(DRAW_GEM, 10, 0, 0)},
     {"result_free", SCENE_LOTTERY_RESULT, result(DRAW_FREE_GEM, 1, 0, 0)},
     {"result_today", SCENE_LOTTERY_RESULT, result(DRAW_TODAY_EQUIP, 0, 0, 1)},
     {"result_rockets", SCENE_LOTTERY_RESULT, result(DRAW_ROCKET, 0, 2, 1)},
     {"result_nothing", SCENE_LOTTERY_RESULT, result(DRAW_GEM, 0, 0, 0)}}};

}  // namespace
