// Orders for real money. The platform's side can't tell this server that somebody has paid, so every order is
// delivered at once.
#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "localserver/Answers.h"
#include "localserver/Events.h"

namespace {

constexpr std::uint32_t kMonth = 30;

struct Recharge {                           // of one player
    bool hasPaid = false, hasGems = false;  // the first gems are doubled
    std::uint32_t orders = 0;
    static constexpr const char* kName = "recharge";
    static bool fields(auto& io, auto& record) { return io(record.hasPaid, record.hasGems, record.orders); }
};

struct Product {
    int gems = 0;
    float price = 0;
    bool isMonthCard = false;
};

// Null for one that isn't on offer.
std::optional<Product> findProduct(const World& world, std::uint32_t id) {
    const auto file =
        nlohmann::json::parse(engine::readFile(world.config + "product.json").value_or(""), nullptr, false);
    if (!file.is_object() || !file.contains("product") || id >= file["product"].size())
        return std::nullopt;
    const auto& product = file["product"][id];
    return Product{.gems = product.value("GameCurrencyCount", 0),
                   .price = product.value("price", 0.0f),
                   .isMonthCard = product.value("type", 0) == 1};
}

void order(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    const std::uint32_t id = request.as<ReqStoreItemOrder>().itemId;
    const auto product = findProduct(world, id);
    if (!product || (product->isMonthCard && player.monthCardDays > 0))
        return session.refuse(1);
    Recharge& recharge = player.own.of<Recharge>();
    const std::string name = "order-" + std::to_string(++recharge.orders);
    session.send(
        e_command::storeItemOrder,
        StoreItemOrder{.orderId = name, .price = product->price, .value5 = product->price, .value6 = 1});

    const auto before = static_cast<std::uint32_t>(player.info.gems);
    const bool isDoubled = !product->isMonthCard && !std::exchange(recharge.hasGems, true);
    player.info.gems += isDoubled ? 2 * product->gems : product->gems;
    player.info.vipExp += product->gems;
    recharge.hasPaid = true;
    player.own.of<LastRecharge>().gems = product->gems;
    session.send(e_command::notifyVipExp,
                 NotifyVipExp{.vipExp = static_cast<std::uint32_t>(player.info.vipExp)});
    if (product->isMonthCard) {
        player.monthCardDays = kMonth;
        session.send(e_command::monthCard, AckMonthlyAwardLastDay{.lastDay = kMonth});
    }
    session.send(
        e_command::orderPaySuccess,
        OrderPaySuccess{
            .orderId = name, .oldGems = before, .newGems = static_cast<std::uint32_t>(player.info.gems)});
}

}  // namespace

void rechargeAnswers(Answers& on) {
    on(e_command::orderStoreItem, order);
    on(e_command::getFirstRecharge, [](World&, Session& session, const Message&) {
        const Recharge& recharge = session.player->own.of<Recharge>();
        session.send(
            e_command::ackDoubleRechargeStatus,
            AckDoubleRechargeStatus{.firstRechargeDone = recharge.hasPaid, .flag2 = recharge.hasGems});
    });
}
