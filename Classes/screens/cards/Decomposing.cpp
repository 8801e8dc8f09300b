// Breaks a card up into fragments.
#include "Classes/screens/cards/Decomposing.h"

#include "Classes/core/CardLists.h"
#include "Classes/core/Precious.h"
#include "Classes/core/TeamManager.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/CardConfig.h"

// Decides whether a card may be broken up and leads the player from the question to the request.
// `askToDecompose` looks the card up, stops with a notice if `whyNotDecomposed` gives a reason,
// and otherwise opens an alert. Its confirm button goes through `payAsShown` to `requestOnce`, and
// can also lead back to the question.
std::string whyNotDecomposed(const CardData& card) {
    const std::vector<int> members = g_team_manager.getAllTeamMember();
    if (std::ranges::find(members, static_cast<int>(card.id)) != members.end())
        return "decompose_in_team";
    const int fragments = CardConfig::GetInstance()->GetCardDecomposePatch(static_cast<int>(card.quality),
                                                                           static_cast<int>(card.star));
    // A card that yields no fragments and a monster card share one reason. The empty key means
    // that nothing stands in the way.
    return fragments <= 0 || isMonsterCard(card.id) ? "decompose_nothing" : "";
}

void askToDecompose(Node& screen, std::uint32_t cardId, std::function<void()> refresh) {
    const CardData* card = my_card_data_manager.GetByID(cardId);
    const S_CardConfig* config =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    if (!config)
        return;
    if (const std::string refusal = whyNotDecomposed(*card); !refusal.empty())
        return ShowLightweightNotification(LocalizedText(refusal));
    const int fragments = CardConfig::GetInstance()->GetMaxDecomposeFragment(card->quality, card->star);
    // The id is captured, not the `card` pointer, because the player's cards can change while the
    // alert is open. `screen` is held by reference and has to outlive the alert.
    const auto decompose = [&screen, cardId, refresh] {
        requestOnce(screen, e_command::decomposeCard, CardDecompose{.cardId = cardId}, {}, refresh);
    };
    const auto isDear = [cardId] { return isPrecious(cardId, UseUp::consumeCard); };
    // `shown` is fixed when the alert opens, while `isDear` can be asked again on confirming. That
    // lets the warning the player saw be compared with how things stand by then.
    const auto agree = [&screen, cardId, refresh, decompose, isDear, shown = isDear()] {
        payAsShown(screen, shown, isDear, decompose,
                   [&screen, cardId, refresh] { askToDecompose(screen, cardId, refresh); });
    };
    ShowAlertView(
        (isDear() ? LocalizedText("sell_card_tipWarning") : "") +
            formatText(LocalizedText("decompose_confirm_info"), config->m_name, fragments),
        {{LocalizedText("alertview_confirm"), agree}, {LocalizedText("alertview_cancel"), nullptr}});
}
