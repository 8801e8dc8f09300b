// What a player is told when the server refuses something, and what he can do about it.
#include "Classes/ui/Refusals.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/StoreMessages.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the reasons for refused requests on top of the scene they belong to. The setup functions
// bring the player into a fitting state, then tell shows the refusal on the current scene's layer;
// refuse wraps tell for the table, where it runs later.
void tell(const Refusal& refusal) {
    showReason(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer(), refusal, {.cards = 1});
}
std::function<void()> refuse(const Refusal& refusal) {
    // The refusal is captured by value, because those written directly in the table are
    // temporaries that are gone when the function runs.
    return [refusal] { tell(refusal); };
}
void haveNoBag() {
    becomeSamplePlayer();
    // With a size of 0 there is no free place, whatever cards the player owns.
    g_my_player_info.cardBagSize = 0;
}

constexpr Refusal kFullBag{e_command::buyVipGift, e_command::buyVipGiftResult,
                           buy_vip_gift_result::bagIsFull};

const Pictures kRefused{
    "refused",
    {{"evolution", SCENE_EVOLUTION,
      [] {
          becomeSamplePlayer();
          g_selected_evolution_id = 1;
          g_my_player_info.gold = 0;
      },
      1, refuse({e_command::evolve, e_command::evolveResult})},
     {"full_bag", SCENE_VIP, haveNoBag, 1, refuse(kFullBag)},
     {"largest_bag", SCENE_VIP,
      [] {
          constexpr std::uint32_t kLargest = 200;
          becomeSamplePlayer();
          // Gives out ids 1 to 200, one card for each place of the bag size set below.
          for (std::uint32_t id = 1; id <= kLargest; ++id)
              my_card_data_manager.AddByID(id, sampleCard(id, 111014, 1));
          g_my_player_info.cardBagSize = kLargest;
      },
      1, refuse(kFullBag)},
     {"missing_places", SCENE_VIP, haveNoBag, 1,
      [] {
          // The message has to be up first, since the button tapped next belongs to it.
          tell(kFullBag);
          tapButton("Larger bag");
      }},
     {"gems", SCENE_STORE, [] { becomeSamplePlayer(); }, 1,
      refuse({e_command::buyItem, e_command::buyItemResult, BuyItemResult::tooFewGems})},
     {"revenge", SCENE_PVP_REVENGE, [] { becomeSamplePlayer(); }, 1,
      refuse({e_command::startRevenge, e_command::pvpBattleProgress, BattleProgress::shielded})}}};

}  // namespace
