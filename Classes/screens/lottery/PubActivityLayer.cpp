// The tavern.
#include "Classes/screens/lottery/PubActivityLayer.h"

#include "Classes/ui/Boxes.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Refusals.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TodaysPrice.h"
#include "engine/base/clock.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/VaskUtility.h"

namespace {

// Seats the guests of `g_lotteryPool` at the table and lets the player pay to change them or to
// draw one. `m_pool` is the copy that is on show, while the global pool may move on, so both
// payments first go through `payForThese`, which compares the two numbers. A successful draw sets
// `m_isBusy`, finds the hero's seat, runs the light there and leaves for the result page. While
// the flag is set, the buttons for paying and the pool replies do nothing, which keeps seats and
// guests matched to the light.
constexpr int kItemOfCard = 10'000;  // a guest's `cardValue` is his card's id plus this number
constexpr float kGuestSize = 0.4f;
constexpr int kRounds = 4;
constexpr std::uint32_t kTavernDraw = 7;
constexpr Point kAbove{0, 68};

int cardOf(const pool_one_item& guest) {
    // A `cardValue` of 10025 gives card 25.
    return toInt(static_cast<long long>(guest.cardValue) - kItemOfCard);
}

}  // namespace

bool PubActivityLayer::init() {
    const Ref<Node> root = loadDesignerFile(*this, "nvshengdaletou_ccbi");
    if (!root)
        return false;
    // Leaves room at -1 for the back light, which must lie over the page's picture but under the
    // guests at 0.
    root->setZ(-2);
    showGuests();
    updateTime();
    startTimer("time", {.interval = 1}, [this](float) { updateTime(); });
    hearReplies(*this);
    return true;
}

void PubActivityLayer::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_seats.size(); ++i)
        file.member("card" + std::to_string(i), m_seats[i].marker);
    file.member("nextCost", m_nextCost);
    file.member("lotterCost", m_lotterCost);
    file.member("time", m_time);
    file.button("backCallback", [] { leaveDraw(SCENE_STORE); });
    file.button("nextCallback", [this] { nextCallback(); });
    file.button("lotterCallback", [this] { lotterCallback(); });
}

void PubActivityLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getLotteryPool);
}

// If the player leaves while the light runs, a toast tells him which hero has joined.
void PubActivityLayer::onExit() {
    Layer::onExit();
    // Leaving for the result page is the normal end of the light and needs no toast.
    if (!m_isBusy || GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == SCENE_LOTTERY_RESULT)
        return;
    Gained drawn;
    drawn.cards = drawState().m_new_cards;
    ShowLightweightNotification(drawn.news());
}

// Shows the time until midnight by the device's own clock.
void PubActivityLayer::updateTime() {
    const std::int64_t left = atHour(wallSeconds(), 0, 1) - wallSeconds();
    // 3725 seconds left are written as 01:02:05.
    write(m_time, formatText("%02d:%02d:%02d", left / 3600, left / 60 % 60, left % 60));
}

void PubActivityLayer::showGuests() {
    // A copy, so that a later change of the global pool can be told from what the player sees.
    m_pool = g_lotteryPool;
    for (std::size_t i = 0; i < m_seats.size(); ++i) {
        auto& [marker, guest] = m_seats[i];
        if (guest)
            guest->removeFromParent();
        guest = nullptr;
        if (i < m_pool.pool_items.size())
            guest = SuperCard::CreateCard(cardOf(m_pool.pool_items[i]), 1);
        // The marker stands in for a seat without a guest, either because the pool is shorter than
        // the table or because no card could be made.
        marker->setVisible(!guest);
        if (!guest)
            continue;
        guest->setScale(kGuestSize);
        guest->setPosition(marker->position());
        addChild(guest);
    }
    write(m_nextCost, formatText("%d", m_pool.changePrice()));
    write(m_lotterCost, formatText("%d", m_pool.drawPrice()));
}

void PubActivityLayer::OnGetMyLotteryPoolCallback(MyLotteryPool& reply) {
    // The same number means the same guests, so the table isn't rebuilt for them.
    if (!m_isBusy && reply.number() != m_pool.number())
        showGuests();
}

// --- new guests

void PubActivityLayer::nextCallback() {
    if (m_isBusy)
        return;
    if (g_my_player_info.gems < toInt(g_lotteryPool.changePrice()))
        return offerGems();
    payForThese([this] {
        // New guests may also have come at midnight, when their price falls to the day's first one. Only
        // fewer gems, or new guests with a higher price than that, prove that the player has paid.
        const auto isPaid = [gems = g_my_player_info.gems, guests = g_lotteryPool.number()] {
            const S_LotteryLevel& rules = GlobalConfig::GetInstance()->GetLotteryLevel();
            return g_my_player_info.gems < gems ||
                   (g_lotteryPool.number() != guests &&
                    toInt(g_lotteryPool.changePrice()) > rules.get_change_lottery_need(0).second);
        };
        // `isPaid` copied the gems and the pool's number before this request, so it compares
        // against the state before paying.
        requestOnce(*this, e_command::changeLotteryPool,
                    {.isThere = isPaid, .question = {e_command::getLotteryPool}}, {});
    });
}

void PubActivityLayer::payForThese(std::function<void()> pay) {
    // The first number belongs to the guests on show, while the function reads the current pool's
    // number each time it is called.
    payAsShown(
        *this, toInt(m_pool.number()), [] { return toInt(g_lotteryPool.number()); }, std::move(pay),
        showNewDayMessage);
}

void PubActivityLayer::OnChangeLotteryPoolCallback(ChangeMyLotteryPoolResult& reply) {
    if (reply.result != 0 || m_isBusy)
        return;  // refused, or the light still runs round the old guests
    showGuests();
    for (const Seat& seat : m_seats)
        if (seat.guest)
            showAnimation(*this, "boss_march_in", seat.guest->position() - Point{0, 100});
}

// --- the draw

void PubActivityLayer::lotterCallback() {
    if (m_isBusy)
        return;
    if (!canDraw(*this, DRAW_TAVERN, false))
        return;
    // The result page reads the type while it is being constructed, so it must be set before that
    // scene opens.
    drawState().m_lotterType = DRAW_TAVERN;
    drawState().tenAtOnce = false;
    payForThese([this] {
        requestOnce(*this, e_command::drawLottery, LotteryRequest{.lotteryType = kTavernDraw, .count = 1},
                    {.show =
                         [](const Gained& drawn) {
                             // Stored before the scene changes, because the result page builds its
                             // first panel from these lists.
                             drawState().take(drawn.cards, drawn.items, drawn.equips);
                             leaveDraw(SCENE_LOTTERY_RESULT);
                         }},
                    {});
    });
}

void PubActivityLayer::OnLotterResultCallback(LotteryResponse& reply) {
    if (m_isBusy || !reply.success)
        return;
    if (reply.cards.empty())
        return showReason(*this, {e_command::drawLottery, e_command::lotteryResponse, reply.success});
    // Set before the light starts and not cleared again here, since each way on from `runLight`
    // leaves the page.
    m_isBusy = true;
    runLight(seatOf(static_cast<int>(reply.cards[0].configId)));
}

int PubActivityLayer::seatOf(int cardConfigId) const {
    // Compares hero types instead of card ids, so a drawn card whose id differs from the guest's
    // still finds the seat if both ids have the same type.
    for (std::size_t i = 0; i < m_seats.size() && i < m_pool.pool_items.size(); ++i)
        if (m_seats[i].guest && GetHeroType(cardOf(m_pool.pool_items[i])) == GetHeroType(cardConfigId))
            return static_cast<int>(i);
    return -1;
}

// Each step of the light takes longer than the one before, with a tick at each seat.
void PubActivityLayer::runLight(int target) {
    const auto light = create_sprite("pvp_light_png"), backLight = create_sprite("pvp_lightback_png");
    // Without a seat or a picture there is nothing to animate, so the result opens at once.
    if (target < 0 || !light || !backLight)
        return leaveDraw(SCENE_LOTTERY_RESULT);
    addChild(light, 1);
    addChild(backLight, -1);
    const int seats = static_cast<int>(m_seats.size());
    // Captures the sprites by value, since the steps run after this function has returned.
    const auto shineOn = [this, light, backLight](int seat) {
        for (const auto& part : {light, backLight})
            part->setPosition(m_seats[static_cast<std::size_t>(seat)].marker->position() + kAbove);
    };
    shineOn(0);  // at once, since actions begin a frame later
    std::vector<Ref<Action>> steps;
    // Four full rounds and then on to the target: with five seats and target 2 the last step is
    // 22, and 22 % 5 = 2. Those 23 steps wait 0.01 + 0.02 + ... + 0.23 = 2.76 seconds in all.
    for (int step = 0; step <= kRounds * seats + target; ++step) {
        steps.push_back(call([shineOn, seat = step % seats] {
            playSound(kTickSound);
            shineOn(seat);
        }));
        steps.push_back(delay(0.01f * static_cast<float>(step + 1)));
    }
    steps.push_back(call([this, target] { showJoining(target); }));
    runAction(sequence(std::move(steps)));
}

void PubActivityLayer::showJoining(int seat) {
    playSound(kFlashSound);
    // `seatOf` returns only seats that have a guest, and `m_isBusy` has kept the reply handlers
    // from rebuilding the table since.
    SuperCard& guest = *m_seats[static_cast<std::size_t>(seat)].guest;
    guest.setZ(2);
    // Grows the guest from 0.4 to 0.52. The sequence lasts 0.8 seconds, so it is over when the
    // page leaves at 0.9.
    guest.runAction(sequence({scaleTo(0.2f, kGuestSize * 1.3f), delay(0.6f)}));
    showAnimation(*this, "firecracker_particle", guest.position());
    after(0.9f, [this] { leaveDrawUncovered(*this, SCENE_LOTTERY_RESULT); });
}
