// Friends: the list, a friend's page, requests, wishes, and the page after a battle with a helper.
#include "Classes/battle/Battle.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FriendState.h"
#include "engine/base/clock.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the friends list, a friend's page, requests, wishes and the page after a battle with a
// helper. One generator makes the people for all of them, with ids counting up from a fixed first
// one, so a setup can pick a friend by index. The lists are global state filled before the page
// opens, while wishes arrive later as replies. The list setup is the base for the requests, the
// single page and the wishes, and overrides have to follow it.
constexpr std::uint32_t kFirst = 1'000'004'178;

std::vector<FriendDetail> people(std::uint32_t count) {
    // The names vary in script, length and accents, and are written as UTF-8 bytes. Hours away run
    // from 0 to 3100, which is 129 days and 4 hours.
    constexpr struct {
        const char* name;
        std::uint32_t card, exp, hoursAway;
    } kPeople[] = {{"Windrunner", 152036, 90'000, 0},
                   {"\xE9\x9D\x92\xE9\xBE\x99\xE9\xAA\x91\xE5\xA3\xAB", 153048, 60'000, 2},
                   {"Night Queen of Emberhold", 143034, 900'000'000, 5},
                   {"Marten", 141047, 30'000, 50},
                   {"\xC3\x9Cnal \xC3\x87"
                    "a\xC4\x9Fr\xC4\xB1 \xC3\x96zt\xC3\xBCrko\xC4\x9Flu",
                    121014, 12'000, 3100}};
    const auto now = static_cast<std::uint32_t>(engine::wallSeconds());
    std::vector<FriendDetail> all;
    for (std::uint32_t i = 0; i < count; ++i) {
        // The five people repeat, so person 6 has the name and hero of person 1 but another id.
        const auto& one = kPeople[i % std::size(kPeople)];
        // Each further round of five adds an hour of absence, and 9 seconds keep it just past the
        // full hour: person 6 was here 2 + 1 hours and 9 seconds ago. Going by the index modulo 3,
        // 0 has power waiting, 2 was given power, and 1 has neither.
        all.push_back({.playerId = kFirst + i,
                       .exp = one.exp,
                       .lastLoginTime = now - 3600 * (one.hoursAway + i / 5) - 9,
                       .name = one.name,
                       .leaderCard = sampleCard(900 + i, one.card, 30, 1 + i % 5),
                       .powerWaiting = i % 3 == 0,
                       .powerGiven = i % 3 == 2});
    }
    return all;
}

void haveFriends(std::uint32_t count, std::uint32_t unknown = 0) {
    becomeSamplePlayer();
    // Marks the gift tutorial as played, so that it doesn't get in the way of the list.
    ServerRecord::GetInstance()->setIntegerForKey("friend_gift_tutorial_played", 1);
    g_friendList = {.friends = people(count)};
    // These friends are known by id only, without details. Their ids start 500 above the first,
    // clear of the people made above.
    for (std::uint32_t i = 0; i < unknown; ++i)
        g_friendList.idList.push_back(kFirst + 500 + i);
    wishState() = {};
    g_giveAndRecivePowerInfo = {.giveCount = 10, .receiveCount = 7};
}

void beAsked(std::uint32_t count, std::uint32_t unknown = 0) {
    // Has to come first, as it sets up the player whose id is changed next.
    haveFriends(23);
    g_my_player_info.playerId = static_cast<int>(kFirst);
    friendState().requests = {.friends = people(count)};
    // Starts at 700, so these ids can't meet those of the friends without details.
    for (std::uint32_t i = 0; i < unknown; ++i)
        friendState().requests.idList.push_back(kFirst + 700 + i);
}

void lookAt(std::uint32_t index) {
    haveFriends(6);
    // The list has six friends, so an index from 0 to 5 picks one of them and 77 picks nobody.
    friendState().selectedId = kFirst + index;
}

void tellWishes(std::vector<std::uint32_t> ids, std::uint32_t given) {
    // Two replies are needed: the player's own, with the number already given out of 10, and the
    // friend's, with the wishes. The friend is the selected one, so lookAt has to run before this.
    AckPlayerRequestItems mine{.playerId = 1001, .value5 = given, .value6 = 10};
    AckPlayerRequestItems his{
        .playerId = friendState().selectedId, .wishes = {.itemIds = std::move(ids)}, .value4 = 10};
    // Pointers let the loop hand over the two records themselves and not copies.
    for (AckPlayerRequestItems* const reply : {&mine, &his})
        hear([reply](IEventObserver& screen) { screen.OnGetFriendPresentInfoCallback(*reply); });
}

void wish(std::vector<std::uint32_t> ids) {
    // Answers for the player's own wishes; an empty list means that none was made.
    AckPlayerRequestItems reply{
        .playerId = 1001, .wishes = {.itemIds = std::move(ids)}, .value3 = 1, .value4 = 10};
    hear([&reply](IEventObserver& screen) { screen.OnGetFriendPresentInfoCallback(reply); });
}

void helped(std::uint32_t who, bool isFriend, std::int16_t points, int now, bool won = true) {
    becomeSamplePlayer();
    // Takes one of five people, so who must be from 0 to 4.
    g_battle_friend = people(5)[who];
    helperState().isRandomFriend = !isFriend;
    battleState().result.attr_add.add_point = points;
    // The flag becomes a winner id of 1 for a victory or 0 for a defeat.
    battleState().result.result.winner_id = won;
    g_my_player_info.friendPoints = now;
}

const Pictures kFriends{
    "friends",
    {{"usual", SCENE_FRIENDS, [] { haveFriends(23); }},
     {"last_page", SCENE_FRIENDS,
      [] {
          haveFriends(46, 2);
          // Set after haveFriends, with 46 known friends and 2 without details to fill the list.
          friendState().page = 5;
      },
      1,
      [] {
          fingers::drag(engine::Point{300, 300}, engine::Point{300, 1100});
      }},
     {"one", SCENE_FRIENDS,
      [] {
          haveFriends(1);
          // A list of one friend has no fifth page, so this shows what the page does with a number
          // past the end.
          friendState().page = 5;
      }},
     {"none", SCENE_FRIENDS, [] { haveFriends(0); }},
     {"used_up", SCENE_FRIENDS,
      [] {
          haveFriends(8);
          // Sets both counts to zero, undoing the 10 and 7 from haveFriends.
          g_giveAndRecivePowerInfo = {};
      }},
     {"requests", SCENE_ADD_FRIEND, [] { beAsked(2, 20); }},
     {"requests_none", SCENE_ADD_FRIEND, [] { beAsked(0); }},
     {"page", SCENE_FRIEND_INFO, [] { lookAt(0); }, 1,
      [] {
          tellWishes({141047, 143065, 127}, 7);
      }},
     {"page_wishless", SCENE_FRIEND_INFO, [] { lookAt(4); }, 1, [] { tellWishes({51}, 0); }},
     {"page_used_up", SCENE_FRIEND_INFO,
      [] {
          lookAt(2);
          g_giveAndRecivePowerInfo = {};
          // The friend must be in the list, as the result is used directly. Index 2 is among the
          // six that lookAt makes.
          findFriend(kFirst + 2)->powerAccepted = 1;
      },
      1,
      [] {
          tellWishes({141047, 143065, 127, 51}, 10);
      }},
     {"page_unknown", SCENE_FRIEND_INFO, [] { lookAt(77); }},
     {"part", SCENE_FRIEND_INFO, [] { lookAt(0); }, 1,
      [] {
          fingers::tap(engine::Point{588, 1078});
      }}}};

const Pictures kWishes{
    "friendwishes",
    {{"usual", SCENE_FRIEND_WISHES, [] { haveFriends(3); }, 1,
      [] {
          wish({141047, 127});
      }},
     {"fragments", SCENE_FRIEND_WISHES,
      [] {
          haveFriends(3);
          // Two of the eight filter switches are off, the first and the third.
          wishState() = {.page = 2, .filter = {false, true, false, true, true, true, true, true}};
          holdItems({{141047, 12'345}});
      },
      1,
      [] {
          wish({141047, 143065, 131031});
      }},
     {"nothing", SCENE_FRIEND_WISHES,
      [] {
          haveFriends(3);
          // With all eight switches off no item passes the filter, so the page is left without
          // anything to offer.
          wishState().filter.assign(8, false);
      },
      1, [] { wish({}); }},
     {"filter", SCENE_FRIEND_WISHES, [] { haveFriends(3); }, 1,
      [] {
          wish({});
          // The first tap opens the filter and the second lands inside it, so their order matters.
          fingers::tap(engine::Point{588, 1084});
          fingers::tap(engine::Point{460, 698});
      }},
     {"question", SCENE_FRIEND_WISHES, [] { haveFriends(3); }, 1,
      [] {
          // The reply comes before the tap, so the page already knows that no wish was made.
          wish({});
          fingers::tap(engine::Point{480, 700});
      }}}};

// "stranger" and "lost" use the same helper and points and differ only in who won.
const Pictures kHelped{"friendhelped",
                       {{"stranger", SCENE_BEFRIEND_HELPER, [] { helped(0, false, 5, 235); }},
                        {"friend", SCENE_BEFRIEND_HELPER, [] { helped(2, true, 10, 2'128'450); }},
                        {"lost", SCENE_BEFRIEND_HELPER, [] { helped(0, false, 5, 235, false); }}}};

}  // namespace
