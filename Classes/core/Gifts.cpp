// What mails and prizes bring.
#include "Classes/core/Gifts.h"

#include "Classes/core/PlatformServices.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/State.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

struct ReturnRewardInfo {
    bool m_shown = true;
    int m_amount = 0;
    int m_gems = 0;
};
ReturnRewardInfo& g_returnRewardInfo = state<ReturnRewardInfo>();

std::string cardName(int configId) {
    return CardConfig::GetInstance()->GetName(configId);
}

std::string itemName(int itemId) {
    const CItemConfig& items = *CItemConfig::GetInstance();
    const S_ItemConfig* const kind = items.FindItemConfigByID(itemId);
    return kind && kind->isCardPiece() ? cardName(itemId) + LocalizedText("mail_annex_name")
                                       : items.GetItemNameById(itemId);
}

}  // namespace

void takeGift(const Gift& gift) {
    std::string message;
    const auto tell = [&message](const std::string& name, long long count) {
        message = formatText(LocalizedText("receive_annex"), name, count);
    };
    const auto takeBalance = [&tell](std::uint32_t total, std::int32_t& balance, const char* name) {
        if (total == 0 || static_cast<std::int32_t>(total) == balance)
            return;
        tell(currencyTitle(name), static_cast<long long>(total) - balance);
        balance = static_cast<std::int32_t>(total);
    };
    takeBalance(gift.gems, g_my_player_info.gems, "rmbText");
    takeBalance(gift.gold, g_my_player_info.gold, "goldText");
    takeBalance(gift.honor, g_my_player_info.honor, "honorText");
    if (!gift.cards.empty())
        tell(cardName(static_cast<int>(gift.cards[0].configId)), std::ssize(gift.cards));
    if (!gift.equips.empty())
        tell(EquipConfig::GetInstance()->GetName(static_cast<int>(gift.equips[0].configId)),
             std::ssize(gift.equips));
    if (!gift.items.empty()) {
        const ItemData& first = gift.items[0];
        const ItemData* const held = my_item_data_manager.GetByID(static_cast<std::uint32_t>(first.itemId));
        const long long gained = first.count - (held ? held->count : 0LL);
        if (gained > 0)
            tell(itemName(first.itemId), gained);
    }
    gainCards(gift.cards);
    gainEquips(gift.equips);
    setItemCounts(gift.items);
    ShowLightweightNotification(message);
}

void SetReturnRewardInfo(int amount, int gems) {
    if (amount <= 0)
        return;
    g_my_player_info.gems = gems;
    g_returnRewardInfo = {false, amount, gems};
}

void ShowReturnRewardInfo(engine::Node* layer) {
    if (g_returnRewardInfo.m_shown || !layer)
        return;
    constexpr int kOverTasks = 20'000;  // whose list may open on the same page
    g_returnRewardInfo.m_shown = true;
    while (layer->parent())
        layer = layer->parent();
    ShowAlertView({.text = formatText(LocalizedText("return_reward_tip"), g_returnRewardInfo.m_amount),
                   .parent = layer,
                   .z = kOverTasks,
                   .buttons = {{LocalizedText("alertview_confirm"), nullptr}}});
}
