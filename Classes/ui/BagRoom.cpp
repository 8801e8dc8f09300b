// Checks the room in the bags, and sells larger bags.
#include "Classes/ui/BagRoom.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"

namespace {

struct Bag {
    int kind = 0;  // 0: cards, 1: equipment; for `getBagAndEquipmentBagsTimes`
    std::int32_t MyPlayerInfo::*size = nullptr;
    e_command purchase{};
    const char *full = "", *expand = "", *question = "";
    int room = 0, left = 0;  // places of one extension; how many extensions can still be bought
    std::function<int(int bought)> price;
};

Bag cardBag() {
    const S_VIPBagConfig& rules = GlobalConfig::GetInstance()->GetVipBagConfig();
    return {.kind = 0,
            .size = &MyPlayerInfo::cardBagSize,
            .purchase = e_command::buyCardBag,
            .full = "battle_menu_bag_is_full",
            .expand = "alertview_expand_bag",
            .question = "expand_bag_tip",
            .room = rules.addSize,
            .left = toInt(1LL * rules.maxSize - g_my_player_info.cardBagSize) / std::max(1, rules.addSize),
            .price = [](int bought) {
                return priceAfter(GlobalConfig::GetInstance()->GetVipBagConfig().expendRmb, bought);
            }};
}

Bag gearBag() {
    const EquipConfig& rules = *EquipConfig::GetInstance();
    const int room = rules.GetEquipBagBuyCount();
    const int bought =
        toInt(1LL * g_my_player_info.equipBagSize - rules.GetEquipBagSize()) / std::max(1, room);
    return {.kind = 1,
            .size = &MyPlayerInfo::equipBagSize,
            .purchase = e_command::buyEquipBag,
            .full = "battle_equip_bag_is_full",
            .expand = "alertview_expand_equip_bag",
            .question = "expand_equip_bag_tip",
            .room = room,
            .left = rules.GetEquipBagBuyMaxTime() - bought,
            .price = [](int times) { return EquipConfig::GetInstance()->GetBuyEquipBagNeedToken(times); }};
}

// The number of extensions that it takes to add `places` places to the bag.
int extensionsFor(const Bag& bag, std::size_t places) {
    return (static_cast<int>(places) + bag.room - 1) / std::max(1, bag.room);
}

int priceOf(const Bag& bag, int extensions) {
    constexpr int kLastStep = 4;  // after so many extensions the price rises no more
    const int bought = getBagAndEquipmentBagsTimes(bag.kind);
    int sum = 0;
    for (int i = 0; i < extensions; ++i)
        sum += bag.price(std::min(bought + i, kLastStep));
    return sum;
}

// Buys the extensions one after the other. Stops if an extension is refused or its answer is lost.
class BagPurchase : public Node, public IEventObserver {
public:
    BagPurchase(const Bag& bag, int extensions, std::function<void()> refresh)
        : m_bag(bag), m_left(extensions), m_refresh(std::move(refresh)) {
        hearReplies(*this);
    }
    void buy() {
        --m_left;
        requestOnce(*parent(), m_bag.purchase, ReqBuyBag(), {"buy_bag_success"},
                    [purchase = Weak<BagPurchase>(this), refresh = m_refresh] {
                        if (purchase)
                            purchase->removeFromParent();
                        if (refresh)
                            refresh();
                    });
    }
    void OnBuyBagResultCallback(BuyBagResult& reply) override { goOn(reply.success); }
    void OnBuyEquipBagResultCallback(AckEquipBuyBag& reply) override { goOn(reply.result == reply.bought); }

private:
    void goOn(bool isBought) {
        if (!isBought)  // after a refusal, the function given to `requestOnce` removes this node
            return;
        if (m_left > 0)
            buy();
        else
            removeFromParent();
    }

    const Bag m_bag;
    int m_left;
    const std::function<void()> m_refresh;
};

// Offers all the extensions needed, at their total price. A player who agrees without enough gems is offered
// gems.
void offerRoom(Node& screen, const Bag& bag, std::size_t missing, const std::function<void()>& refresh) {
    const int extensions = extensionsFor(bag, missing), price = priceOf(bag, extensions);
    const auto buy = [&screen, bag, extensions, price, refresh] {
        if (g_my_player_info.gems < price)
            return offerGems();
        const auto purchase = create<BagPurchase>(bag, extensions, refresh);
        screen.addChild(purchase);
        purchase->buy();
    };
    const auto agree = [&screen, bag, missing, extensions, price, refresh, buy] {
        payAsShown(
            screen, price, [bag, extensions] { return priceOf(bag, extensions); }, buy,
            [&screen, bag, missing, refresh] { offerRoom(screen, bag, missing, refresh); });
    };
    ShowAlertView({.text = (extensions > 1 ? formatText(LocalizedText("bag_places_missing"), missing) : "") +
                           formatText(LocalizedText(bag.question), price, extensions * bag.room),
                   .parent = &screen,
                   .buttons = {{LocalizedText("alertview_confirm"), agree},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

// Returns true if the bag has fewer than `needed` places. A box then offers ways to make room: `ways`, and a
// larger bag if enough extensions can still be bought.
bool isFull(Node& screen, const Bag& bag, std::size_t needed, const char* words,
            std::vector<AlertButton> ways) {
    const auto places = static_cast<std::size_t>(std::max(0, g_my_player_info.*bag.size));
    if (needed <= places)
        return false;
    const std::size_t missing = needed - places;
    if (extensionsFor(bag, missing) <= bag.left)
        ways.insert(ways.begin(), {LocalizedText(bag.expand),
                                   [&screen, bag, missing] { offerRoom(screen, bag, missing, {}); }});
    ways.push_back({LocalizedText("alertview_cancel"), nullptr});
    ShowAlertView({.text = formatText(LocalizedText("bag_places_missing"), missing) +
                           LocalizedText(words ? words : bag.full),
                   .parent = &screen,
                   .buttons = std::move(ways)});
    return true;
}

}  // namespace

bool canCardBagGrow() {
    return cardBag().left > 0;
}

bool canEquipBagGrow() {
    return gearBag().left > 0;
}

int priceOfCardRoom() {
    return priceOf(cardBag(), 1);
}

int priceOfEquipRoom() {
    return priceOf(gearBag(), 1);
}

void offerCardRoom(Node& screen, std::function<void()> refresh) {
    offerRoom(screen, cardBag(), 1, refresh);
}

void offerEquipRoom(Node& screen, std::function<void()> refresh) {
    offerRoom(screen, gearBag(), 1, refresh);
}

bool isCardBagFull(Node& screen, std::size_t more, const char* words) {
    return isFull(screen, cardBag(), my_card_data_manager.size() + more, words,
                  {{LocalizedText("alertview_swallow_card"),
                    [] {
                        strengthenState().select(0);
                        JumpScene(SCENE_STRENGTHEN);
                    }},
                   {LocalizedText("alertview_sell_card"), [] { JumpScene(SCENE_SELL_CARDS); }}});
}

bool lacksRoom(Node& screen, const Room& needed, const char* words) {
    return (needed.cards > 0 && isCardBagFull(screen, needed.cards, words)) ||
           (needed.equips > 0 && isEquipBagFull(screen, needed.equips, words));
}

// Offers to feed gear only if the player's level has opened the page for it: he may own gear before that.
bool isEquipBagFull(Node& screen, std::size_t more, const char* words) {
    std::vector<AlertButton> ways;
    if (!should_be_locked(SCENE_EQUIP_UPGRADE))
        ways.push_back({LocalizedText("alertview_swallow_equip"), [] {
                            equipUpgradeState() = {};
                            JumpScene(SCENE_EQUIP_UPGRADE);
                        }});
    ways.push_back({LocalizedText("alertview_sell_equip"), [] {
                        equipSellState() = {};
                        JumpScene(SCENE_EQUIP_SELL);
                    }});
    return isFull(screen, gearBag(), my_equip_data_manager.size() + more, words, std::move(ways));
}
