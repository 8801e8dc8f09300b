// The player's heroes: lists, details, selling, and making a hero of fragments.
#include "Classes/core/Rewards.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/net/records/CardMessages.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows lists of heroes and the details of one hero. The setup functions fill the card manager,
// the items and the page states, each beginning with the sample player, so additions and overrides
// must follow that call. One setup lengthens the sample's list, another empties it, and a third
// chooses the hero whose details are opened. Some states then go on with taps or with a delivered
// reply.
void holdCards(std::uint32_t count) {
    becomeSamplePlayer();
    myCardsState().page = 1;
    // Ids 1 to 7 belong to the sample player's own heroes, so new ones start at 8 and a count
    // below 8 adds none.
    for (std::uint32_t id = 8; id <= count; ++id) {
        // Borrows the kind of one of the first seven heroes, which must therefore exist. Id 8
        // takes the kind of hero 2, with level 9 and a last argument of 3; id 60 takes that of
        // hero 5, with level 1 and a last argument of 1.
        const std::uint32_t kind = my_card_data_manager.GetByID(1 + id % 7)->configId;
        my_card_data_manager.AddByID(id, sampleCard(id, kind, 1 + id % 30, 1 + id % 3));
    }
}

void manyCards() {
    holdCards(60);
}

// Prepares a hero's details. `state` says which hero, and from where the page is opened.
void detailsOf(CardDetailState state) {
    becomeSamplePlayer();
    // Set here for every details picture, whatever the caller passed.
    state.exchangeMode = true;
    cardDetailState() = state;
}

void manyFragments() {
    detailsOf({.configId = 143065});
    ActiveCard(143065);
    // The first item id equals the hero's configId, so the seven pieces belong to the hero on the
    // page.
    holdItems({{143065, 7}, {40, 250}});
}

void noCards() {
    becomeSamplePlayer(0);
    // Comes after the sample player is set up, so the manager ends up empty whatever that call put
    // there.
    my_card_data_manager.Clean();
}

const Pictures kLists{"cardlists",
                      {{"sell", SCENE_SELL_CARDS, manyCards},
                       {"sell_chosen", SCENE_SELL_CARDS, manyCards, 2,
                        [] {
                            // The taps share one x and lie 148 apart, which picks three different
                            // rows.
                            for (const float y : {826.0f, 678.0f, 530.0f})
                                fingers::tap(engine::Point{350, y});
                        }},
                       {"sell_question", SCENE_SELL_CARDS, manyCards, 2,
                        [] {
                            // Chooses a hero first, so that Sell has something to ask about.
                            fingers::tap(engine::Point{350, 826});
                            tapButton("Sell");
                        }},
                       {"sell_none", SCENE_SELL_CARDS, noCards},
                       {"decompose", SCENE_DECOMPOSE, manyCards},
                       {"decompose_none", SCENE_DECOMPOSE, noCards},
                       {"evolve", SCENE_EVOLUTION_CARDS, manyCards},
                       {"evolve_none", SCENE_EVOLUTION_CARDS, noCards},
                       {"transform", SCENE_TRANSFORM_SELECT, manyCards},
                       {"transform_none", SCENE_TRANSFORM_SELECT, noCards}}};

const Pictures kCards{
    "cards",
    {{"list", SCENE_MY_CARDS, manyCards},
     {"list_full", SCENE_MY_CARDS,
      [] {
          holdCards(300);
          // Equal to the number of heroes, which makes the bag exactly full.
          g_my_player_info.cardBagSize = 300;
          // Must follow holdCards, which sets the page back to 1.
          myCardsState().page = 30;
      }},
     {"list_one", SCENE_MY_CARDS, [] { becomeSamplePlayer(1); }},
     {"list_none", SCENE_MY_CARDS, noCards},
     {"detail", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 153048, .cardId = 1, .enterMode = ENTER_MODE_MY_CARD}); }},
     {"detail_unknown", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 141050, .enterMode = ENTER_MODE_CARD_TYPE}); }},
     {"detail_star", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 141047, .cardId = 2, .enterMode = ENTER_MODE_MY_CARD, .star = 3}); }},
     // Opened by a link in the chat.
     {"detail_chat", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 131014, .enterMode = ENTER_MODE_CHAT, .level = 9}); }},
     {"detail_monster", SCENE_CARD_INFO,
      [] {
          detailsOf({.configId = 211028, .cardId = 70, .enterMode = ENTER_MODE_MY_CARD});
          // Added after detailsOf, which sets up the player anew. The id has to match the cardId
          // given above, or the page would look for another hero.
          my_card_data_manager.AddByID(70, sampleCard(70, 211028, 3));
      }},
     {"detail_extreme", SCENE_CARD_INFO,
      [] {
          detailsOf({.configId = 151014, .cardId = 70, .enterMode = ENTER_MODE_MY_CARD});
          CardData best = sampleCard(70, 151014, 120, 3);
          best.quality = 6;
          // Raises the skills on the local hero before it is handed to the manager, so the stored
          // hero is complete from the start.
          for (SkillData& skill : best.skills)
              skill.skillLevel = 30;
          my_card_data_manager.AddByID(best.id, best);
          ActiveCard(151014);
          holdItems({{151014, 9999}, {40, 99'999}});
      }},
     {"detail_fragments", SCENE_CARD_INFO, manyFragments},
     {"unite", SCENE_CARD_INFO, manyFragments, 1, [] { tapButton("   Combine"); }},
     {"united", SCENE_CARD_INFO, manyFragments, 1, [] {
          CardComposeResult reply{.success = true, .card = sampleCard(90, 143065, 1)};
          // The reply is a local captured by reference, so it has to stay alive until the screen
          // has been told.
          hear([&reply](IEventObserver& screen) { screen.OnCardComposeResultCallback(reply); });
          // Lets 60 frames pass, so that whatever the reply sets in motion has moved on before the
          // picture.
          for (int i = 0; i < 60; ++i)
              fingers::frame();
      }}}};

}  // namespace
