// Draws, the tavern and the store, with any answer of the server, even a repeated one.
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/Boxes.h"
#include "share/include/CardConfig.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

// Follows a draw or a store offer from the server's reply to the page that comes next, with
// replies that are empty, repeated, refused or full of extreme values. A test puts what it needs
// into global state such as drawState() or storeState(), opens a scene, feeds a reply with
// answer(), lets time pass with play(), then checks the scene and the visible text. The state has
// to be set before the scene that uses it opens. This string joins format directives, two bytes
// that UTF-8 doesn't allow, and ten thousand letters.
const std::string kWild = "%s%n%d \xff\xfe" + std::string(10'000, 'W');
constexpr std::int32_t kMost = 2'147'483'647;

class DrawScreensTest : public ScreenTest {
protected:
    // Replaces the whole state, so cards and flags left by an earlier draw go back to their
    // defaults before the scene opens.
    void openDraw(LotterType type, bool ten) {
        drawState() = {.m_lotterType = type, .tenAtOnce = ten, .isWanted = true};
        show(SCENE_LOTTERY_ANIMATION);
    }
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    // Builds a reply that succeeds but mixes ordinary and extreme values. With count 4, cards 900
    // and 903 have the kind 153048 and the two between them 0xffffffff, items alternate between 40
    // and -1, and gear between 11 and 0. With count 0 it is a success that brings nothing.
    static LotteryResponse strange(std::size_t count) {
        LotteryResponse reply{.success = true};
        for (std::uint32_t i = 0; i < count; ++i) {
            reply.cards.push_back({.id = 900 + i, .configId = i % 3 ? 0xffff'ffff : 153048});
            reply.items.push_back({.itemId = i % 2 ? -1 : 40, .count = kMost});
            reply.equips.push_back({.id = 900 + i, .configId = i % 2 ? 0u : 11u});
        }
        return reply;
    }
};

TEST_F(DrawScreensTest, ADrawsAnswerCountsOnceWhateverItContains) {
    for (const LotterType type : {DRAW_GEM, DRAW_FRIEND, DRAW_GOLD, DRAW_ROCKET, DRAW_FREE_GEM})
        for (const std::size_t count : {0, 1, 40}) {
            openDraw(type, count > 1);
            answer(e_command::lotteryResponse, strange(count));
            answer(e_command::lotteryResponse, strange(count));  // a repeated answer, which must not count
            play(25);
            ASSERT_EQ(scene(), SCENE_LOTTERY_RESULT) << type << ' ' << count;
            fingers::drag({500, 600}, {100, 600});
            fingers::tapAll();
            play(1);
        }
}

// Requests of another page may be refused while the draw waits for its answer.
TEST_F(DrawScreensTest, ARefusalOfAnotherRequestStopsNoDraw) {
    show(SCENE_SETTINGS);
    send(e_command::addFriend, AddFriend{.playerId = 7});
    // Counted before the jump, so the draw's own request is not among those that the loop refuses
    // with one error frame each.
    const std::size_t others = client.questions().size();
    drawState() = {.m_lotterType = DRAW_GEM, .tenAtOnce = true, .isWanted = true};
    JumpScene(SCENE_LOTTERY_ANIMATION);
    play(0.7);
    for (std::size_t i = 0; i < others; ++i) {
        peer.write(peer.frame(Peer::message(e_command::errorNo, {})));
        client.processMsg();
    }
    play(0.5);
    EXPECT_FALSE(sight::button(LocalizedText("alertview_confirm")));
    answer(e_command::lotteryResponse, strange(10));
    // Ten cards count although six of them, those whose index isn't a multiple of 3, have the kind
    // 0xffffffff.
    EXPECT_EQ(drawState().m_new_cards.size(), 10u);
    play(25);
    EXPECT_EQ(scene(), SCENE_LOTTERY_RESULT);
}

TEST_F(DrawScreensTest, AFreeDrawIsOfferedOnce) {
    storeState().take(TokenFreeLotteryInfo{});
    storeState().take(FriendFreeLotteryInfo{.freeTimes = 2});
    show(SCENE_OPTIONS);
    EXPECT_TRUE(sight::sees("!")) << "each page says so at once";
    for (const LotterType type : {DRAW_FREE_GEM, DRAW_FREE_FRIEND}) {
        // Must hold on both passes: once the free gem draw is used, the friend draw is still open.
        // After the loop both must be gone, even though the server named freeTimes as 2.
        EXPECT_TRUE(storeState().haveChanceToFreeLottery());
        openDraw(type, false);
        answer(e_command::lotteryResponse, strange(1));
    }
    EXPECT_FALSE(storeState().haveChanceToFreeLottery())
        << "a used free draw must not be offered until the server names the next one";
}

TEST_F(DrawScreensTest, ARefusedDrawSaysWhyAndReturnsToThePage) {
    for (const std::uint32_t code : {2u, 8u, 16u, 4711u}) {
        openDraw(DRAW_GEM, false);
        answer(e_command::errorNo, ErrorNo{.code = code});
        play(0.5);
        ASSERT_TRUE(sight::button(LocalizedText("alertview_confirm"))) << code;
        EXPECT_FALSE(sight::sees("unknow error"));
        fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
        play(0.7);
        EXPECT_EQ(scene(), SCENE_LOTTERY_GEM);
    }
}

TEST_F(DrawScreensTest, NoGuestsBreakTheTavern) {
    for (const std::uint32_t guest : {0u, 163'048u, 0xffff'ffffu})
        for (const std::size_t guests : {0, 2, 9}) {
            // The pool is global, and without this the guests of the previous pass would still be
            // there when the page opens.
            g_lotteryPool = {};
            show(SCENE_PUB_ACTIVITY);
            // The first value is computed in 32 unsigned bits, so 7 + 0xffffffff wraps round to 6.
            // The guests of one pool are copies of one another, so the page also meets duplicates.
            answer(e_command::myLotteryPool,
                   MyLotteryPool{.value1 = 7 + guest,
                                 .pool_items = std::vector<pool_one_item>(guests, {.cardValue = guest})});
            play(0.1);
            // The two draws follow each other with no play() between them, and both bring card
            // 5000. The change of the pool then arrives before the animation has had time to run.
            for (int times = 0; times < 2; ++times)
                askAndAnswer(e_command::drawLottery, e_command::lotteryResponse,
                             LotteryResponse{.success = true, .cards = {{.id = 5'000, .configId = 153048}}});
            askAndAnswer(e_command::changeLotteryPool, e_command::changeMyLotteryPoolResult,
                         ChangeMyLotteryPoolResult{});
            play(6);
            EXPECT_EQ(scene(), SCENE_LOTTERY_RESULT) << guest << ' ' << guests;
        }
}

TEST_F(DrawScreensTest, TheTavernsAnimationWaitsForAnOpenBox) {
    show(SCENE_PUB_ACTIVITY);
    answer(e_command::myLotteryPool, MyLotteryPool{.value1 = 8, .pool_items = {{.cardValue = 163'048}}});
    askAndAnswer(e_command::drawLottery, e_command::lotteryResponse, LotteryResponse{.success = true});
    play(0.5);
    EXPECT_TRUE(sight::sees(LocalizedText("failed"))) << "a draw without a card must be reported as failed";
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    play(0.5);
    askAndAnswer(e_command::drawLottery, e_command::lotteryResponse,
                 LotteryResponse{.success = true, .cards = {{.id = 5'000, .configId = 153048}}});
    play(0.5);
    showNotice("Somebody wants to tell you something");
    // Longer than the 6 that are enough in the test above, so it is the open box that holds the
    // page back; confirming it lets the result follow.
    play(8);
    EXPECT_EQ(scene(), SCENE_PUB_ACTIVITY);
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    play(1);
    EXPECT_EQ(scene(), SCENE_LOTTERY_RESULT);

    // If the player leaves during the animation, a toast names the new hero.
    show(SCENE_PUB_ACTIVITY);
    askAndAnswer(e_command::drawLottery, e_command::lotteryResponse,
                 LotteryResponse{.success = true, .cards = {{.id = 5'001, .configId = 153048}}});
    JumpScene(SCENE_STORE);
    play(0.1);
    EXPECT_TRUE(sight::sees(
        formatText(LocalizedText("receive_annex"), CardConfig::GetInstance()->GetName(153048), 1)));
}

TEST_F(DrawScreensTest, NoOffersBreakTheStore) {
    show(SCENE_RECHARGE);
    answerPacked(e_command::storeItems,
                 StoreItems{.items = {{.itemId = 9, .name = kWild, .price = -1e30f, .description = kWild},
                                      {.itemId = 0, .name = "", .description = "%d%d%s%n"},
                                      {.itemId = 0xffff'ffff, .name = "x", .price = 1, .kind = -5}}});
    answer(e_command::monthCard, AckMonthlyAwardLastDay{.lastDay = 0xffff'ffff});
    play(0.2);
    // The third offer is looked for, which shows that the odd price of the first and the empty
    // name of the second don't end the list early.
    EXPECT_TRUE(sight::sees("x"));
    fingers::tapAll();
    show(SCENE_STORE);
    for (int tab = STORE_TAB_CARDS; tab <= STORE_TAB_HONOR; ++tab) {
        storeState().tabType = tab;
        show(SCENE_STORE);
        answer(e_command::myRandStoreItems,
               MyRandStoreItems{.items = std::vector<RandStoreItem>(
                                    50, {.slot = -1, .goodsKind = kMost, .configId = -1, .price = -kMost}),
                                .value2 = 0xffff'ffff,
                                .value3 = -1});
        answer(e_command::friendFreeLotteryInfo,
               FriendFreeLotteryInfo{.freeTimes = 0xffff'ffff, .freeCount = 0xffff'ffff});
        play(0.2);
        EXPECT_GT(honorStoreState().timeLeft.seconds(), 0);
        fingers::tapAll();
    }
    show(SCENE_VIP);
    answer(e_command::myVipGiftInfo, my_vip_gift_info{.gifts = {{.vipLevel = 0xffff'ffff, .bought = 7}}});
    // Nothing has been tapped on this page yet, so this result comes unasked.
    answerPacked(e_command::buyVipGiftResult, buy_vip_gift_result{.result = 0xffff'ffff});
    play(0.2);
    fingers::tapAll();
}

}  // namespace
