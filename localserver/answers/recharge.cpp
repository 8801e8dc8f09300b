// Purchases for real money: the player orders, the platform takes the money and reports the payment, and the
// server delivers.
#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "localserver/Answers.h"
#include "localserver/Events.h"
#include "localserver/Trade.h"

using nlohmann::json;

namespace {

constexpr std::uint32_t kMonth = 30;

struct Recharge {
    bool hasPaid = false, hasGems = false;  // hasGems: has bought gems; the first purchase of gems is doubled
    std::uint32_t orders = 0;
    static constexpr const char* kName = "recharge";
    static bool fields(auto& io, auto& record) { return io(record.hasPaid, record.hasGems, record.orders); }
};

struct PaidMeanwhile {  // payments that were reported while the player was offline
    std::vector<OrderPaySuccess> waiting;
    static constexpr const char* kName = "paid meanwhile";
    static bool fields(auto& io, auto& record) { return io(record.waiting); }
};

struct Product {
    int gems = 0;
    float price = 0;
    bool isMonthCard = false;
};

// Finds the first product in the table for which `fits` returns true.
std::optional<Product> findProduct(const World& world,
                                   const std::function<bool(const json&, std::size_t id)>& fits) {
    const auto file =
        json::parse(engine::readFile(world.config + "product.json").value_or(""), nullptr, false);
    if (!file.is_object() || !file.contains("product"))
        return {};
    const json& products = file["product"];
    for (std::size_t id = 0; id < products.size(); ++id)
        if (fits(products[id], id))
            return Product{.gems = products[id].value("GameCurrencyCount", 0),
                           .price = products[id].value("price", 0.0f),
                           .isMonthCard = products[id].value("type", 0) == 1};
    return {};
}

// Refuses only unknown products: the client has already opened the platform's payment window, so a refusal
// wouldn't stop the payment. The gems may even have been delivered already.
void order(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    const auto product = findProduct(world, [id = request.as<ReqStoreItemOrder>().itemId](
                                                const json&, std::size_t place) { return place == id; });
    if (!product)
        return session.refuse(1);
    session.send(e_command::storeItemOrder,
                 StoreItemOrder{.orderId = "order-" + std::to_string(++player.own.of<Recharge>().orders),
                                .price = product->price,
                                .value5 = product->price,
                                .value6 = 1});
}

void deliver(World& world, Session& session, const Message& notice) {
    Player& player = *session.player;
    const std::string paid = notice.as<OrderPaySuccess>().orderId;
    const auto product = findProduct(
        world, [&paid](const json& one, std::size_t) { return one.value("productIdentifier", "") == paid; });
    if (!product)
        return;
    Recharge& recharge = player.own.of<Recharge>();
    const auto before = static_cast<std::uint32_t>(player.info.gems);
    const bool isDoubled = !product->isMonthCard && !std::exchange(recharge.hasGems, true);
    earn(player.info.gems, isDoubled ? 2LL * product->gems : product->gems);
    earn(player.info.vipExp, product->gems);
    recharge.hasPaid = true;
    player.own.of<LastRecharge>().gems = product->gems;
    session.send(e_command::notifyVipExp,
                 NotifyVipExp{.vipExp = static_cast<std::uint32_t>(player.info.vipExp)});
    if (product->isMonthCard) {
        player.monthCardDays += kMonth;
        session.send(e_command::monthCard, AckMonthlyAwardLastDay{.lastDay = player.monthCardDays});
    }
    const OrderPaySuccess end{
        .orderId = paid, .oldGems = before, .newGems = static_cast<std::uint32_t>(player.info.gems)};
    // Sent even if the player is offline: events and tasks count this reply.
    session.send(e_command::orderPaySuccess, end);
    if (!world.isOnline(idOf(player)))
        player.own.of<PaidMeanwhile>().waiting.push_back(end);
}

// Sends the payments that were reported while the player was offline. The client shows `newGems` as the
// player's gems, so `newGems` becomes their present number, and `oldGems` moves by the same amount.
void sendWaiting(World&, Session& session, const Message&) {
    const auto gems = static_cast<std::uint32_t>(session.player->info.gems);
    for (OrderPaySuccess& end : std::exchange(session.player->own.of<PaidMeanwhile>().waiting, {})) {
        end.oldGems += gems - end.newGems;
        end.newGems = gems;
        session.send(e_command::orderPaySuccess, end);
    }
}

}  // namespace

void rechargeAnswers(Answers& on) {
    on(e_command::orderStoreItem, order);
    on(e_command::orderPaySuccess, deliver);  // the platform sends this, not the client
    on.after(e_command::getPlayerInfo, sendWaiting);
    on(e_command::getFirstRecharge, [](World&, Session& session, const Message&) {
        const Recharge& recharge = session.player->own.of<Recharge>();
        session.send(
            e_command::ackDoubleRechargeStatus,
            AckDoubleRechargeStatus{.firstRechargeDone = recharge.hasPaid, .flag2 = recharge.hasGems});
    });
}
