// The arena's swords and the shield.
#include "Classes/ui/Swords.h"

#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "Classes/ui/TodaysPrice.h"

namespace {

// Waits for the answer with the player's rank in the arena and the price of swords, then calls `show`.
class PriceQuestion : public Node, public IEventObserver {
public:
    explicit PriceQuestion(std::function<void()> show) : m_show(std::move(show)) { hearReplies(*this); }
    void OnAckSelfRankInfoCallback(AckSelfRankInfo&) override {
        removeFromParent();
        m_show();
    }
    void OnQuestErrorCallback(ErrorNo&) override { removeFromParent(); }

private:
    const std::function<void()> m_show;
};

// Calls `show` when the price is known. Requests the price first if a new day, or a purchase on another
// device, may have changed it.
void withPrice(Node& screen, std::function<void()> show) {
    if (!pvpState().isPriceOld)
        return show();
    screen.addChild(create<PriceQuestion>(std::move(show)));
    request(screen, e_command::getOwnRank);
}

bool hasAllSwords() {
    return swordsHeld() >= std::max(1, pvpState().m_selfInfo.swordMax);
}

int shownPrice() {
    return pvpState().m_selfInfo.refillPrice;
}

// Returns the callback for the "buy" button of a box that shows the present price. If the price has changed
// by the time the player taps the button, a new box shows the new price.
std::function<void()> purchase(Node& screen, std::function<void()> refresh) {
    const auto pay = [&screen, refresh = std::move(refresh), shown = shownPrice()] {
        if (shownPrice() != shown || hasAllSwords())
            return refillSwords(screen, refresh);
        if (g_my_player_info.gems < shown)
            return offerGems();
        requestOnce(screen, e_command::refillSwords, {}, refresh);
    };
    return [&screen, pay] {
        payAsShown(
            screen, true, [] { return !pvpState().isPriceOld; }, pay,
            [&screen, pay] { withPrice(screen, pay); });
    };
}

}  // namespace

void offerSwords(Node& screen, std::function<void()> refresh) {
    const auto findSome = [] { openMap(kOrdinaryMaps); };  // whose bosses drop swords
    withPrice(screen, [&screen, findSome, refresh = std::move(refresh)] {
        ShowAlertView(LocalizedText("PVPSowrdNotEnought") + amountOf(Thing::gems, shownPrice()),
                      {{LocalizedText("PVPSowrdRechargeBtn1"), findSome},
                       {LocalizedText("PVPSowrdRechargeBtn2"), purchase(screen, refresh)},
                       {LocalizedText("alertview_cancel"), nullptr}});
    });
}

void refillSwords(Node& screen, std::function<void()> refresh) {
    if (hasAllSwords())
        return showNotice(LocalizedText("ReStoreChallengeSwordMax"));
    withPrice(screen, [&screen, refresh = std::move(refresh)] {
        ShowAlertView(LocalizedText("ReStoreChallengeSword") + amountOf(Thing::gems, shownPrice()),
                      {{LocalizedText("alertview_confirm"), purchase(screen, refresh)},
                       {LocalizedText("alertview_cancel"), nullptr}});
    });
}

void showShield(Node* sign, Label* time) {
    for (Node* const part : std::initializer_list<Node*>{sign, time})
        if (part)
            part->setVisible(g_protectSheild > 0);
    write(time, getProtectSheildTimeStr());
}
