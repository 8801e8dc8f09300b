// The honor store: each player has six offers. They change every six hours, or at once for gems.
#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/TableLoader.h"

namespace {

// An upper limit: a shorter table or `forgetUnknown` leaves fewer offers.
constexpr std::size_t kOffers = 6;
// In seconds, 21600.
constexpr int kRenewal = 6 * 3600;
// The price rises by 20 with each paid refresh of the day, so the first costs 20 gems and the
// tenth 200.
constexpr int kRefreshPrice = 20, kRefreshesADay = 10;

using enum RandStoreItem::Goods;
using enum RandStoreItem::Currency;
using enum BuyRandStoreItemResult::Verdict;

// Loads all possible offers.
std::vector<RandStoreItem> goodsOf(const World& world) {
    std::vector<RandStoreItem> goods;
    loadRows(world.config + "honor_store.xml", [&goods](const XmlRow& row) {
        // A row with a `gold` attribute is sold for gold. Any other row is sold for honor and
        // takes its price from `honor`.
        const bool isForGold = row.has("gold");
        goods.push_back({.goodsKind = row.integer("kind"),
                         .configId = row.integer("id"),
                         .value4 = row.integer("count"),
                         .priceKind = isForGold ? gold : honor,
                         .price = row.integer(isForGold ? "gold" : "honor")});
    });
    return goods;
}

// Puts an offer into the form that `World::give` takes. `forgetUnknown` uses the same form to test
// whether the goods exist.
MailAccessoryCell contentOf(const RandStoreItem& offer) {
    return {.kind = offer.goodsKind == cards    ? giftCards
                    : offer.goodsKind == equips ? giftEquips
                                                : giftItems,
            .configId = static_cast<std::uint32_t>(offer.configId),
            .count = static_cast<std::uint32_t>(offer.value4)};
}

struct HonorStore {
    std::vector<RandStoreItem> offers;
    std::int64_t renewsAt = 0;
    // The latest offer's number. Each offer gets a new one, so that a late request can't buy a newer offer.
    std::int32_t lastOffer = 0;
    // Raises the price of the next refresh as well as counting towards the daily limit.
    int refreshes = 0;  // paid refreshes today
    static constexpr const char* kName = "honor store";
    static bool fields(auto& io, auto& record) {
        return io(record.offers, record.renewsAt, record.lastOffer, record.refreshes);
    }

    // Removes offers without replacing them; the gaps last until the next `change`.
    void forgetUnknown() {
        std::erase_if(offers, [](const RandStoreItem& offer) { return !isKnown(contentOf(offer)); });
    }
    // Shuffles only as far as needed: each of the first places is swapped with a random one from
    // itself onwards. With 40 rows the bounds are 0 and 39, then 1 and 39, and so on, so no row is
    // drawn twice. An empty table skips the loop.
    void change(const World& world) {
        offers = goodsOf(world);
        for (std::size_t i = 0; i < std::min(kOffers, offers.size()); ++i) {
            const auto chosen = engine::randomInteger(static_cast<std::int64_t>(i), std::ssize(offers) - 1);
            std::swap(offers[i], offers[static_cast<std::size_t>(chosen)]);
            // The first six offers get the numbers 1 to 6, the next six 7 to 12. `change` must
            // therefore not reset `lastOffer`.
            offers[i].slot = ++lastOffer;
        }
        offers.resize(std::min(kOffers, offers.size()));
    }
    // Runs when a player uses the store, not by a timer. However many periods have passed, the
    // offers change once.
    void refresh(const World& world) {
        if (secondsLeft(renewsAt, kRenewal) > 0)
            return;
        // Rounds up to the next multiple of six hours, so that all players' stores change at the
        // same moments. At second 50000 the division gives 2, and the next change is at 3 * 21600
        // = 64800.
        renewsAt = (worldSeconds() / kRenewal + 1) * kRenewal;
        change(world);
    }
    int price() const { return kRefreshPrice * (1 + refreshes); }
    MyRandStoreItems asMessage() const {
        // The time left is sent as at least 1 second, even if the moment of renewal passes while a
        // request is being answered.
        return {.items = offers,
                .value2 = static_cast<std::uint32_t>(std::max<std::int64_t>(1, renewsAt - worldSeconds())),
                .value3 = price(),
                .value4 = refreshes};
    }
};

// Requests get the store through this function, so that they see offers of the current period.
HonorStore& storeOf(const World& world, Player& player) {
    HonorStore& store = player.own.of<HonorStore>();
    store.refresh(world);
    return store;
}

// Cards and equipment take up limited room; other goods are accepted in any number.
bool hasRoomFor(const Player& player, const RandStoreItem& offer) {
    const auto count = static_cast<std::size_t>(offer.value4);
    return offer.goodsKind == cards    ? hasRoomForCards(player, count)
           : offer.goodsKind == equips ? hasRoomForEquips(player, count)
                                       : true;
}

// Takes the price of an offer, unless it is sold out or there is no room for it.
BuyRandStoreItemResult::Verdict pay(Player& player, const RandStoreItem& offer) {
    // Payment is the last step, so a refusal for another reason costs nothing.
    if (offer.soldOut)
        return boughtAlready;
    if (!hasRoomFor(player, offer))
        return failed;
    const bool isForGold = offer.priceKind == gold;
    const Cost cost = isForGold ? Cost{.gold = offer.price} : Cost{.honor = offer.price};
    if (take(player, cost) != Lack::nothing)
        return isForGold ? tooLittleGold : tooLittleHonor;
    return bought;
}

void buy(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    // This may replace the offers before the search below. A number from the former period then
    // isn't found, and the answer is `notOffered`.
    HonorStore& store = storeOf(world, player);
    const auto offer =
        std::ranges::find(store.offers, request.as<BuyRandStoreItem>().slot, &RandStoreItem::slot);
    BuyRandStoreItemResult reply{.result = notOffered};
    Gains gains;
    if (offer != store.offers.end()) {
        reply.result = pay(player, *offer);
        if (reply.result == bought) {
            // The offer stays in the list, marked as sold out, so a second request for it gets
            // `boughtAlready`.
            offer->soldOut = 1;
            gains = world.give(player, {contentOf(*offer)});
        }
    }
    // `gains` is empty unless something was bought.
    fillIn(reply, player, gains);
    reply.store = store.asMessage();
    session.send(e_command::buyRandStoreItemResult, reply);
}

void refresh(World& world, Session& session, const Message&) {
    Player& player = *session.player;
    HonorStore& store = storeOf(world, player);
    RandMyStoreResult reply;
    // The limit is tested before the payment, so an eleventh attempt costs nothing.
    if (store.refreshes >= kRefreshesADay) {
        reply.result = reply.noMoreToday;
    } else if (take(player, {.gems = store.price()}) != Lack::nothing) {
        reply.result = reply.tooFewGems;
    } else {
        // Counted after `price()` has been read, so the player pays the price shown before.
        // `renewsAt` stays as it is: a paid refresh doesn't delay the regular one.
        ++store.refreshes;
        store.change(world);
    }
    fillIn(reply, player);
    reply.store = store.asMessage();
    session.send(e_command::randMyStoreResult, reply);
}

}  // namespace

void storeAnswers(Answers& on) {
    // Resets the price and the daily limit but leaves the present offers, which follow their own
    // six-hour rhythm.
    on.eachDay([](World&, Player& player) { player.own.of<HonorStore>().refreshes = 0; });
    on(e_command::getHonorStore, [](World& world, Session& session, const Message&) {
        session.send(e_command::myRandStoreItems, storeOf(world, *session.player).asMessage());
    });
    on(e_command::buyHonorItem, buy);
    on(e_command::refreshHonorStore, refresh);
}
