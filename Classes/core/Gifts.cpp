// Adds the contents of letters and prizes to the player's possessions, and shows what he gets for returning.
#include "Classes/core/Gifts.h"

#include "Classes/core/Belongings.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/State.h"
#include "Classes/net/SocketClient.h"
#include "engine/base/text_format.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"

namespace {

// Applies gifts to the player's possessions and holds the notice for a returning player until a
// page shows it. The server sends new totals, not differences, so `takeGift` works out what was
// gained before it overwrites the old values. The notice starts as shown, so nothing appears until
// `SetReturnRewardInfo` has stored one.
struct ReturnRewardInfo {
    bool m_shown = true;
    int m_amount = 0;
    int m_gems = 0;
};
ReturnRewardInfo& g_returnRewardInfo = state<ReturnRewardInfo>();

}  // namespace

void takeGift(const Gift& gift) {
    Gained gained;
    // With a balance of 100 and a total of 150 the gain is 50, and the balance becomes 150.
    const auto takeBalance = [](std::uint32_t total, std::int32_t& balance, long long& gain) {
        if (total == 0)
            return;
        gain = static_cast<long long>(total) - balance;
        balance = static_cast<std::int32_t>(total);
    };
    takeBalance(gift.gems, g_my_player_info.gems, gained.gems);
    takeBalance(gift.gold, g_my_player_info.gold, gained.gold);
    takeBalance(gift.honor, g_my_player_info.honor, gained.honor);
    gained.cards = gift.cards;
    gained.equips = gift.equips;
    if (!gift.items.empty()) {
        const ItemData& first = gift.items[0];
        // Has to be read before `setItemCounts` stores the new counts, or the difference would be
        // 0. Holding 3 with a new count of 5 gives 2. Only the gift's first item is considered for
        // the toast.
        const ItemData* const held = my_item_data_manager.GetByID(static_cast<std::uint32_t>(first.itemId));
        if (const int more = toInt(first.count - (held ? held->count : 0LL)); more > 0)
            gained.items = {{.itemId = first.itemId, .count = more}};
    }
    gainCards(gift.cards);
    gainEquips(gift.equips);
    setItemCounts(gift.items);
    if (SocketClient::GetInstance()->answered())  // null for a duplicate of an earlier answer
        ShowLightweightNotification(gained.news());
}

void SetReturnRewardInfo(int amount, int gems) {
    // Without a positive amount the gem balance stays unchanged too.
    if (amount <= 0)
        return;
    g_my_player_info.gems = gems;
    g_returnRewardInfo = {false, amount, gems};
}

void ShowReturnRewardInfo(engine::Node* layer) {
    if (g_returnRewardInfo.m_shown || !layer)
        return;
    constexpr int kOverTasks = 20'000;  // above the task list, which may open on the same page
    g_returnRewardInfo.m_shown = true;
    // Climbs to the scene, because `kOverTasks` only orders the alert among children of the same
    // node.
    while (layer->parent())
        layer = layer->parent();
    ShowAlertView({.text = formatText(LocalizedText("return_reward_tip"), g_returnRewardInfo.m_amount),
                   .parent = layer,
                   .z = kOverTasks,
                   .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
}
