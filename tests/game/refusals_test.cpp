// The server refuses requests, mostly because of changes that the client doesn't know of. The player must be
// told the right reason and what he can do about it. Afterwards client and server must agree, and the page
// must not offer again what was refused.
#include "Classes/core/Lander.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/screens/pve/BattleMenuCell.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/EquipRow.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Request.h"
#include "engine/base/clock.h"
#include "engine/base/text_format.h"
#include "localserver/Arena.h"
#include "localserver/CampWar.h"
#include "localserver/Events.h"
#include "localserver/League.h"
#include "localserver/Mailbox.h"
#include "localserver/Trade.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/PvpConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"
#include "tests/support/tells.h"

namespace {

using engine::formatText;

// Brings the server into a state in which it must refuse a request, sends that request from the
// client and checks the words that the player sees. `change` alters the world behind the client's
// back, and `elsewhere` does the same by a real request from a second device. In the two large
// tests `enrich` first restores the player's means, then a row of a table spoils one thing, and
// `expectSameOnServer` finally compares both sides. The rows share one player and one world, so
// what `enrich` doesn't restore carries over to the rows below.
class RefusalsTest : public GameTest {
protected:
    using Change = std::function<void(World& world, Player& me)>;

    // The client keeps its id as a signed number, while requests and the world's maps use unsigned
    // ones.
    static std::uint32_t myId() { return static_cast<std::uint32_t>(g_my_player_info.playerId); }
    // The result of `find` is used without a check, so the client must be logged in as a player of
    // this world.
    static Player& me(World& world) { return *world.find(myId()); }
    // Holds the world while `work` runs; the references are valid only during that time. The
    // client isn't told of the change. It learns of it from a later reply or when the test calls
    // `fetchPlayerState`.
    void change(const Change& work) {
        const auto world = server.world();
        work(*world, me(*world));
    }
    // Carries out a request that `player` sends from another device. Returns the last reply.
    Message elsewhere(World& world, Player& player, e_command command, const auto&... record) {
        // The session exists only for this call and its replies stay in it, so the client under
        // test hears nothing. A request without any reply gives an empty `Message`.
        Session session{.player = &player};
        m_answers.give(world, session, message(command, record...));
        return session.replies.empty() ? Message() : session.replies.back();
    }
    // Gives the player plenty of everything, so that a request can fail only because of what its row in
    // `kRows` changes.
    static void enrich(Player& player) {
        // Restores only means: currencies, level, power, bag sizes, swords (item 125), purchase
        // counters and the heroes at war. Friends, letters, tasks, gear and other items stay as
        // earlier rows have left them, so the order of the rows matters. A new row that uses up
        // something else must restore it here or come after the rows that need it.
        MyPlayerInfo& info = player.info;
        info.gold = info.gems = info.honor = info.friendPoints = info.vipExp = 500'000;
        info.power = 50;
        info.level = 60;
        info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
        info.cardBagSize = info.equipBagSize = 100;
        player.items[125] = 5;
        player.cardBagBought = player.equipBagBought = 0;
        player.powerBought = {};
        player.own.of<CampWarCards>() = {};
    }
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // Waits until the client has a current player state, because a comparison during a fetch would
    // set old values against new ones. It uses EXPECT, so a table goes on with its next row after
    // a difference.
    void expectSameOnServer() {
        EXPECT_TRUE(until([] { return g_lander.hasPlayerState(); }));
        const auto world = server.world();
        EXPECT_EQ(textOf(asTheClientKnows()), textOf(me(*world)));
        EXPECT_EQ(g_my_player_info.cardBagSize, me(*world).info.cardBagSize);
    }

private:
    // The test's own instance, which `elsewhere` calls directly without any connection.
    Answers m_answers;
};

TEST_F(RefusalsTest, AHeroInTheCampWarIsNotConsumedByEvolution) {
    // Three copies of one hero: the one to evolve, a twin who will be at war, and a third at level
    // 30. The third is there to show that the server doesn't quietly take another copy instead of
    // the twin.
    const Gains owned = comeHomeWith({.gold = 500'000,
                                      .items = {{13, 9}},
                                      .cards = {{131014, 50, 3}, {131014}, {131014, 30}},
                                      .teamSize = 1});
    const std::uint32_t hero = owned.cards[0].id, twin = owned.cards[1].id;
    // The twin leads the PVP team and is also entered in the camp war.
    change([twin](World&, Player& player) {
        player.teams[TEAM_PVP].members[0].cardId = player.teams[TEAM_PVP].leaderCardId = twin;
        player.own.of<CampWarCards>().ids = {twin};
    });
    // The client must know of the new team before the evolution is requested, so the test asks for
    // the teams and waits until the twin is shown as leader.
    send(e_command::getTeams);
    ASSERT_TRUE(until([twin] { return g_team_manager.getTeamByType(TEAM_PVP)->leaderCardId == twin; }));
    // Sets the selection by hand, because the request is sent without opening the page on which a
    // player would choose the hero.
    g_selected_evolution_id = static_cast<int>(hero);
    requestOnce(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer(), e_command::evolve,
                Evolve{.cardId = hero}, {}, {});
    EXPECT_TRUE(until([] { return sees(LocalizedText("ancientTeamSellErr")); }));
    // Used only to look into the server's world; nothing is changed.
    change([&owned](World&, Player& player) {
        EXPECT_TRUE(player.cards.contains(owned.cards[2].id)) << "no other twin takes his place";
    });
}

// --- every reason for a refusal once, on the options page

TEST_F(RefusalsTest, EveryReasonHasItsWords) {
    // `kWeek` is 604,800 seconds. If 100,000 of them have passed, the clock goes forward by
    // 504,860: to the end of the week and 60 seconds further. This happens before the login, so
    // client and server begin in the same season.
    constexpr int kStage = 10100101, kWeek = 7 * 24 * 3600;
    // The league's season begins at a fixed time each week: the test starts a minute later.
    engine::advanceClock(static_cast<double>(kWeek - engine::wallSeconds() % kWeek + 60));
    const Gains owned = comeHomeWith({.level = 60,
                                      .gold = 500'000,
                                      .gems = 500'000,
                                      .items = {{40, 500}},
                                      .cards = {{153048, 60}, {151014, 60, 2}, {131014}, {131014}, {211028}},
                                      .equips = {{14, 40'000}, {11}},
                                      .teamSize = 1});
    // `hero` stands in the team and `spare` doesn't, so the rows can choose between a hero who is
    // refused because of the team and one who is refused because of the war. `knife` is the gear
    // that gets fed and taught.
    const std::uint32_t hero = owned.cards[0].id, spare = owned.cards[2].id, knife = owned.equips[0].id;
    std::uint32_t bea = 0, friendId = 0;  // ids of Bea, who isn't a friend yet, and of a friend
    std::vector<std::uint32_t> wishes;
    // One battle in which the player fights himself and one between others. The rows about bets
    // need both.
    LeagureBattle ownBattle, battle;
    change([&](World& world, Player& player) {
        // The score is raised before `currentLeague` is called, because `ownBattle` needs a league
        // in which he takes part.
        player.info.pvpScore = 9999;
        // Sorts each battle into one of the two variables. Later battles overwrite earlier ones,
        // so the last of each kind remains.
        for (const LeagureBattle& one : currentLeague(world).battles)
            (one.player1Id == player.info.playerId || one.player2Id == player.info.playerId ? ownBattle
                                                                                            : battle) = one;
        Player& other = world.addNewcomer("bea", "Bea");
        bea = static_cast<std::uint32_t>(other.info.playerId);
        // Needs a player who already has a friend; `comeHomeWith` must provide one.
        friendId = player.friends.begin()->first;
        // Asks for the friend's wishes as a second device would, so the ids are those that the
        // server itself accepts. Rows use `wishes[0]`, so the list must not be empty.
        wishes = elsewhere(world, player, e_command::getWishes, ReqPlayerRequestItems{.playerId = friendId})
                     .as<AckPlayerRequestItems>()
                     .wishes.itemIds;
    });
    // Builds the action of a row: a function that sends one request from the page it is given. The
    // record is copied into it, since the rows run long after this line. Commands without a record
    // simply leave that argument out.
    const auto order = [](e_command command, const auto&... record) {
        return [command, record...](Node& page) { requestOnce(page, command, record..., {}, {}); };
    };
    // The kind of draw and the number in the request are separate values, for example `DRAW_GEM`
    // with 2 and `DRAW_GEM_EQUIP` with 3. The draw state is set just before the request, with its
    // other fields at their defaults, so no earlier draw influences the words. `order` is called
    // right here, so the returned function keeps no reference to it.
    const auto draw = [&order](LotterType type, std::uint32_t number) {
        return [type, ask = order(e_command::drawLottery, LotteryRequest{.lotteryType = number, .count = 1})](
                   Node& page) {
            drawState() = {.m_lotterType = type};
            ask(page);
        };
    };
    // Takes a pointer to a member, so one helper serves gems, gold, power, VIP points and bag
    // sizes. It runs after `enrich`, so the chosen field is the only one that is empty.
    const auto lacks = [](std::int32_t MyPlayerInfo::*what) {
        return [what](World&, Player& player) { player.info.*what = 0; };
    };
    // Marks the hero as a fighter on the server only. The client still offers him.
    const auto fightsInWar = [](std::uint32_t card) {
        return [card](World&, Player& player) { player.own.of<CampWarCards>().ids = {card}; };
    };
    // For rows in which the request itself is wrong, such as an id of 999, or in which an earlier
    // row has already prepared the world.
    const Change nothing = [](World&, Player&) {};
    // Nine places, of which only the first is taken. A valid formation leaves the rival, the
    // swords or the power as the reason for a refusal.
    const StartPvpBattle againstBea{.enemyId = bea, .formation = {hero, 0, 0, 0, 0, 0, 0, 0, 0}};
    // Fulfils what a fight and a revenge need: swords, Bea as the current rival, and a report
    // whose time of 5 matches `timeAgo` in the revenge row. Her shield lasts 600 seconds more and
    // is then the one obstacle left.
    const auto isShielded = [bea](World& world, Player& player) {
        const auto now = engine::wallSeconds();
        player.items[125] = 5;
        arenaOf(player).rivalId = bea;
        arenaOf(player).hasRival = true;
        arenaOf(player).reports = {{.enemyId = bea, .data = {.time = 5}}};
        arenaOf(*world.find(bea)).shieldUntil = now + 600;
    };
    // Creates a war that began 10 seconds ago and lasts another hour, and a warrior whose `war`
    // equals the war's number 1. Both are replaced completely, so nothing remains of the row
    // before. `work` runs last and changes the one detail that the row is about.
    const auto atWar = [](const std::function<void(CampWar & war, Warrior & warrior)>& work) {
        return [work](World& world, Player& player) {
            const auto now = engine::wallSeconds();
            CampWar& war = world.own.of<CampWar>();
            war = {.number = 1, .begins = now - 10, .ends = now + 3600, .movedAt = now + 3600};
            Warrior& warrior = player.own.of<Warrior>();
            warrior = {.war = 1};
            work(war, warrior);
        };
    };
    // The team has nine places with the given hero in the first. With card 0 the same helper sends
    // a team without any hero, which the row "attack, nobody" uses.
    const auto attack = [&order](std::uint32_t card) {
        OneTeam team{.teamType = TEAM_PVP, .leaderCardId = card};
        team.members.resize(9);
        team.members[0].cardId = card;
        return order(e_command::attackInCampWar, AncientAttack{.targetId = 0, .team = team});
    };
    // Bets on the first player of the battle, which is enough because the rows are about the
    // amount, the battle and earlier bets.
    const auto bet = [&order](const LeagureBattle& on, int amount) {
        return order(e_command::placeBet,
                     BetOnLeagureBattle{.battleId = on.battleId, .playerId = on.player1Id, .amount = amount});
    };
    // Replaces the player's bets, so a bet from an earlier row can't cause the refusal.
    const auto hasBets = [](std::vector<BetData> bets) {
        return [bets](World& world, Player& player) { guestOf(world, player).bets = bets; };
    };

    // Names gear that he really owns, so the request fails only because of gold, level or
    // experience. The row "gear fed" sends an unknown id instead.
    const auto feed = order(e_command::upgradeEquip,
                            ReqEquipEvolve{.equipId = knife, .materialEquipIds = {owned.equips[1].id}});
    // Names a skill that the knife has, for the same reason; `at(0)` throws if it has none.
    const auto teach =
        order(e_command::equipSkillUp,
              ReqEquipSkillUp{.equipId = knife, .skillId = owned.equips[0].skills.at(0).skillId});
    // Adds players of the world until the list has as many friends as the owner's level allows;
    // `friends[id]` creates an entry if there is none. Only this side of the friendship is made.
    // The list becomes full only if the world has enough players, so a higher limit would call for
    // more newcomers.
    const auto fillFriends = [](World& world, Player& player) {
        const int most = PlayerLevelConfig::GetInstance()->GetLevelFriendMaxCount(player.info.level);
        for (const auto& [id, other] : world.players)
            if (id != static_cast<std::uint32_t>(player.info.playerId) && std::ssize(player.friends) < most)
                player.friends[id];
    };

    // Each row has a name for the trace, a change on the server that the client doesn't hear of,
    // the action on the page and the key of the expected text. Some rows build on earlier ones, so
    // they can't be sorted freely.
    const struct {
        const char* reason;
        Change change;
        std::function<void(Node&)> order;
        std::string words;
    } kRows[] = {
        // --- refused by message 47 (errorNo)
        {"gems", lacks(&MyPlayerInfo::gems), order(e_command::buyCardBag), "lottery_token_is_not_enough"},
        {"power bought up", [](World&, Player& player) { player.powerBought.boughtToday = 99; },
         order(e_command::buyPower), "buy_power_max_count"},
        {"power full", [](World&, Player& player) { player.info.power = 500; }, order(e_command::buyPower),
         "buy_power_refuse_info"},
        {"cards full", lacks(&MyPlayerInfo::cardBagSize), draw(DRAW_GEM, 2), "battle_menu_bag_is_full"},
        {"gear full", lacks(&MyPlayerInfo::equipBagSize), draw(DRAW_GEM_EQUIP, 3),
         "battle_equip_bag_is_full"},
        {"gold for a draw", lacks(&MyPlayerInfo::gold), draw(DRAW_GOLD, 0), "lottery_gold_is_not_enough"},
        {"a free draw",
         [this](World& world, Player& player) {
             // Uses up the free draw from another device, so the client still believes that it has
             // one.
             elsewhere(world, player, e_command::drawLottery, LotteryRequest{.lotteryType = 8, .count = 1});
         },
         draw(DRAW_FREE_FRIEND, 8), "FreeLotteryFail"},
        {"largest bag", [](World&, Player& player) { player.info.cardBagSize = 200; },
         order(e_command::buyCardBag), "buy_bag_max_count"},
        {"largest gear bag", [](World&, Player& player) { player.equipBagBought = 30; },
         order(e_command::buyEquipBag), "buy_bag_max_count"},
        {"friends already", nothing, order(e_command::addFriend, AddFriend{.playerId = friendId}), "request_has_been_sent"},
        {"a friend asked", nothing, order(e_command::addFriend, AddFriend{.playerId = bea}),
         "request_has_been_sent"},
        {"nobody", nothing, order(e_command::addFriend, AddFriend{.playerId = 999}), "cannot_find_player"},
        {"oneself", nothing, order(e_command::addFriend, AddFriend{.playerId = myId()}), "can_not_add_self"},
        {"fragments with a full bag", lacks(&MyPlayerInfo::cardBagSize),
         order(e_command::composeCard, CardCompose{.cardConfigId = 153048}), "battle_menu_bag_is_full"},
        {"fragments used up", [](World&, Player& player) { player.items.clear(); },
         order(e_command::composeCard, CardCompose{.cardConfigId = 153048}), "ItemInsufficient"},
        {"unknown", nothing, draw(DRAW_GEM, 99), "unknow_error"},
        {"chest of ten draws", nothing, order(e_command::claimTenDraws), "reward_gone"},
        {"league's prize", nothing, order(e_command::claimLeagueAward, ReqLeagureAward{.awardId = 999}),
         "reward_gone"},
        {"season", nothing, order(e_command::claimSeasonAward), "PVPRewardReceiveFailed"},

        // --- heroes and gear
        {"sold, at war", fightsInWar(spare), order(e_command::sellCards, SellCard{.cardIds = {spare}}),
         "ancientTeamSellErr"},
        {"sold, in the team", nothing, order(e_command::sellCards, SellCard{.cardIds = {hero}}),
         "alertview_sell_card_fail"},
        {"eaten, at war", fightsInWar(spare),
         order(e_command::strengthen, Strengthen{.cardId = hero, .materialCardIds = {spare}}),
         "ancientTeamSellErr"},
        {"broken up, at war", fightsInWar(spare),
         order(e_command::decomposeCard, CardDecompose{.cardId = spare}), "ancientTeamSellErr"},
        {"evolved", nothing, order(e_command::evolve, Evolve{.cardId = 999}), "EvoFailed"},
        {"traded", nothing, order(e_command::transformCards, AckTranslateCardAttr()),
         "transform_messagebox_error"},
        {"trained", nothing, order(e_command::trainCard, TrainCard{.cardId = 999}), "failed"},
        {"gear fed without gold", lacks(&MyPlayerInfo::gold),
         feed, "eEquipEvolveErr_NotEnoughMoney"},
        {"gear fed", nothing,
         order(e_command::upgradeEquip, ReqEquipEvolve{.equipId = knife, .materialEquipIds = {999}}),
         "equip_Error_failed"},
        {"gear taught", nothing,
         order(e_command::equipSkillUp, ReqEquipSkillUp{.equipId = knife, .skillId = 999}),
         "EquipSkillLevelErr"},
        {"gear taught without gold", lacks(&MyPlayerInfo::gold), teach, "EquipSkillGoldErr"},
        {"gear taught without materials", [](World&, Player& player) { player.items.clear(); }, teach,
         "EquipSkillMaterialErr"},
        {"materials without gems",
         [](World&, Player& player) {
             // Both must go: materials that he still had, or gems to pay for new ones, would
             // remove the reason for the refusal.
             player.items.clear();
             player.info.gems = 0;
         },
         order(e_command::buyMaterials, ReqAddMaterial{.targetKind = ReqAddMaterial::ofEquip,
                                                       .targetId = knife,
                                                       .skillId = owned.equips[0].skills[0].skillId}),
         "buy_gift_failed_2"},
        {"gear above his level", [](World&, Player& player) { player.info.level = 1; },
         feed, "eEquipEvolveErr_PlayerNotEnoughLevel"},
        {"gear at its highest",
         [knife](World&, Player& player) {
             // Gives the knife the experience that its highest level needs. `enrich` doesn't take
             // this back, so the other rows that use `feed` stand above this one.
             EquipData& eater = player.equips.at(knife);
             eater.exp = static_cast<std::uint32_t>(
                 EquipConfig::GetInstance()->GetLevelMaxNeedExp(static_cast<int>(eater.configId)));
         },
         feed, "eEquipEvolveErr_MaxLevel"},
        {"a plan, full bag", lacks(&MyPlayerInfo::equipBagSize),
         order(e_command::composeEquip, EquipComposeRequst{.equipId = 10014}), "battle_equip_bag_is_full"},
        {"gear worn twice", nothing,
         order(e_command::setTeam,
               OneTeam{.teamType = TEAM_PVE,
                       .leaderCardId = hero,
                       .members = {{.cardId = hero, .equips = {.equipIds = {knife, knife}}}}}),
         "equip_mutex_tip"},
        {"gear made", nothing, order(e_command::composeEquip, EquipComposeRequst{.equipId = 999}),
         "composeFail"},

        // --- rewards
        {"task", nothing, order(e_command::claimTaskReward, ReqGetTaskReward{.taskId = 999}), "reward_gone"},
        {"yesterday's task",
         [](World&, Player& player) { sentToday(player).insert("task 4001"); },
         order(e_command::claimTaskReward, ReqGetTaskReward{.taskId = 4001}), "reward_sent"},
        {"place", nothing, order(e_command::claimFieldReward, GetFieldRewards{.mapId = 999}), "reward_gone"},
        {"spent gems", nothing, order(e_command::claimRebate, ReqConsumeTotalReward{.rowId = 1}),
         "reward_gone"},
        {"last month's", [](World&, Player& player) { sentToday(player).insert("spent 500"); },
         order(e_command::claimRebate, ReqConsumeTotalReward{.rowId = 500}), "reward_sent"},
        {"missed power", [](World&, Player& player) { player.own.of<MissedPower>() = {}; },
         order(e_command::buyOfflinePower), "acticity_offline_buy_count_err"},
        {"missed power, full",
         [](World&, Player& player) {
             // There must be missed power to buy, or the reason would be that of the row above. A
             // power of 500 then leaves no room for it.
             player.own.of<MissedPower>().points = 60;
             player.info.power = 500;
         },
         order(e_command::buyOfflinePower), "buy_power_refuse_info"},
        {"missed power without gems",
         [](World&, Player& player) {
             // Points are on offer again, so the lack of gems is what remains.
             player.own.of<MissedPower>().points = 60;
             player.info.gems = 0;
         },
         order(e_command::buyOfflinePower), "acticity_offline_diamond_not_enough"},
        {"bath at night", nothing,
         [&, this](Node& page) {  // answered by the test: it runs at noon, when the server would allow a bath
             // The answer has to be laid out before the request is sent in the next statement.
             server.answer(e_command::takeHotSpring, e_command::ackHotSpring,
                           AckHotSpring{.result = AckHotSpring::notNow});
             order(e_command::takeHotSpring)(page);
         },
         "activity_error_time"},
        {"a payment's gift", nothing,
         order(e_command::claimSingleRecharge, ReqSingleRechargeReward{.rowId = 999}), "reward_gone"},
        {"who brought him", nothing, order(e_command::setReferrer, ReqAddReferrer{.referrerId = 999}),
         "cannot_find_player"},

        // --- the stores
        {"honour goods gone", nothing, order(e_command::buyHonorItem, BuyRandStoreItem{.slot = 999}),
         "BuyHonorStoreErrNotInStore"},
        {"new goods", lacks(&MyPlayerInfo::gems), order(e_command::refreshHonorStore),
         "RefreshStoreTokenNotEnough"},
        {"VIP level", lacks(&MyPlayerInfo::vipExp), order(e_command::buyVipGift, buy_vip_gift{.vipLevel = 1}),
         "buy_gift_failed_1"},
        {"VIP gift, full", lacks(&MyPlayerInfo::cardBagSize),
         order(e_command::buyVipGift, buy_vip_gift{.vipLevel = 1}), "buy_gift_failed_4"},
        {"VIP gift bought",
         [this](World& world, Player& player) {
             // The gift of level 1 is really bought here and stays bought. The rows that expect
             // another refusal for the same gift therefore come first.
             elsewhere(world, player, e_command::buyVipGift, buy_vip_gift{.vipLevel = 1});
         },
         order(e_command::buyVipGift, buy_vip_gift{.vipLevel = 1}), "buy_gift_failed_3"},
        {"VIP gift unknown", nothing, order(e_command::buyVipGift, buy_vip_gift{.vipLevel = 99}),
         "buy_gift_failed_5"},
        {"name taken", nothing, order(e_command::renameForGems, RenameByToken{.newName = "Bea"}),
         "Err_name_exist"},
        {"name banned", nothing, order(e_command::renameForGems, RenameByToken{.newName = "moderator"}),
         "Err_name_banword"},
        {"free name", [](World&, Player& player) { player.canRename = false; },
         order(e_command::renamePlayer, RequestRename{.newName = "Cy"}), "free_name_used"},
        {"name without gems", lacks(&MyPlayerInfo::gems),
         order(e_command::renameForGems, RenameByToken{.newName = "Cy"}), "TokenRenameTokenNotEnoughErr"},

        {"free name taken", [](World&, Player& player) { player.canRename = true; },
         order(e_command::renamePlayer, RequestRename{.newName = "Bea"}), "Err_name_exist"},
        {"free name banned", [](World&, Player& player) { player.canRename = true; },
         order(e_command::renamePlayer, RequestRename{.newName = "moderator"}), "Err_name_banword"},
        {"his own name", nothing,
         order(e_command::renameForGems, RenameByToken{.newName = g_my_player_info.name}),
         "TokenRenameSameNameErr"},

        // --- friends and letters
        {"power given already",
         [&, this](World& world, Player& player) {
             // The first present succeeds on the server, so the client's own attempt is the second
             // one.
             elsewhere(world, player, e_command::givePower, GivePowerToFriend{.playerId = friendId});
         },
         order(e_command::givePower, GivePowerToFriend{.playerId = friendId}), "failed"},
        {"power taken already", nothing,
         order(e_command::acceptPower, ReceivePowerFromFriend{.playerId = bea}), "failed"},
        {"no longer asked", nothing, order(e_command::acceptFriend, AgreeAddFriend{.playerId = bea}),
         "failed"},
        {"nobody asked", nothing, order(e_command::acceptFriend, AgreeAddFriend{.playerId = 999}),
         "cannot_find_player"},
        {"gift for nobody", nothing,
         order(e_command::giveItem, GiveFriendItem{.playerId = bea, .itemId = wishes[0]}),
         "friend_demand_tip_fail_nofriend"},
        {"gift not wished for", nothing,
         order(e_command::giveItem, GiveFriendItem{.playerId = friendId, .itemId = 999}),
         "friend_demand_tip_fail_nogift"},
        {"friend has enough",
         [&](World& world, Player&) {
             // Bea gives the ten presents, not the player. If he gave them himself, he would use
             // up his own presents for today, and the refusal could have that reason instead of
             // the friend's limit.
             Player &giver = *world.find(bea), &taker = *world.find(friendId);
             giver.friends[friendId];
             for (int i = 0; i < 10; ++i)
                 elsewhere(world, giver, e_command::giveItem,
                           GiveFriendItem{.playerId = friendId, .itemId = wishes[0]});
             // The presents were only needed for the count, so the friend's letters are removed
             // again.
             taker.mails.clear();
         },
         order(e_command::giveItem, GiveFriendItem{.playerId = friendId, .itemId = wishes[0]}),
         "friend_demand_tip_fail_friendmaxtimes"},
        {"letter gone", nothing, order(e_command::takeMailAnnex, ReqMailAnnex{.mailId = "x"}), "reward_gone"},
        {"letter full",
         [](World& world, Player& player) {
             player.mails.clear();
             // The fixed id lets the request name this letter. It still holds a gem, which is why
             // it must not be deleted.
             world.sendMail(player, "A", "b", {{.kind = giftGems, .count = 1}}).mailId = "full";
         },
         order(e_command::deleteMail, ReqDeleteMail{.mailId = "full"}), "mail_del_read_err"},

        {"letter, full bag",
         [](World& world, Player& player) {
             // The old letters go, the bag has no room and the new letter holds a hero, so taking
             // him has to fail because of the bag.
             player.mails.clear();
             player.info.cardBagSize = 0;
             world.sendMail(player, "A", "b", {{.kind = giftCards, .configId = 111001, .count = 1}}).mailId =
                 "hero";
         },
         order(e_command::takeMailAnnex, ReqMailAnnex{.mailId = "hero"}), "battle_menu_bag_is_full"},

        {"letters with gifts",
         [](World& world, Player& player) {
             player.mails.clear();
             // Marked as read, so the request covers this letter, but its gift hasn't been taken.
             // Deleting it would destroy the gift.
             world.sendMail(player, "A", "b", {{.kind = giftGems, .count = 1}}).isRead = true;
         },
         order(e_command::deleteReadMails), "mail_del_read_err"},

        // --- fights
        {"a site without power", lacks(&MyPlayerInfo::power),
         [fight = order(e_command::startNearbyBattle,
                        ReqLBSBattle{.kind = LBSPlayerInfoData::site,
                                     .targetId = kStage,
                                     .formation = againstBea.formation})](Node& page) {
             // The client's selection must fit the request, because no page has been used to
             // choose the site.
             g_selected_battle_id = kStage;
             g_select_LBS_player.kind = LBSPlayerInfoData::site;
             fight(page);
         },
         "battle_menu_power_is_not_enough"},
        {"neither power nor refills",
         [](World&, Player& player) {
             // With no power and 99 purchases today, no further power can be bought. The words
             // must therefore name the limit and not just the lack of power, as in the row above.
             player.info.power = 0;
             player.powerBought.boughtToday = 99;
         },
         [fight = order(e_command::startBattle,
                        StartBattle{.battleId = kStage, .formation = againstBea.formation})](Node& page) {
             g_selected_battle_id = kStage;
             fight(page);
         },
         "buy_power_max_count"},
        {"fought friends often enough",
         [&, this](World& world, Player& player) {
             // Ten fights from another device use up what is allowed against friends. The client
             // hasn't counted them.
             for (int i = 0; i < 10; ++i)
                 elsewhere(world, player, e_command::startFriendBattle, againstBea);
         },
         order(e_command::startFriendBattle, againstBea), "friend_battle_tip_fail"},
        {"no sword", [](World&, Player& player) { player.items[125] = 0; },
         order(e_command::startPvpBattle, againstBea), "PVPSowrdNotEnought"},
        {"rival under a shield", isShielded, order(e_command::startPvpBattle, againstBea), "rival_is_safe"},
        {"rival met elsewhere",
         [](World&, Player& player) {
             // He has swords, so only the lost rival can be the reason.
             player.items[125] = 5;
             arenaOf(player).hasRival = false;
         },
         order(e_command::startPvpBattle, againstBea), "rival_is_safe"},
        {"stage begun anew too often", nothing,
         order(e_command::resetBattle, ReqResetBattle{.battleId = 999}), "numNotEnough"},
        {"avenged under a shield", isShielded,
         order(e_command::startRevenge, ReqRevengeBattle{.battle = againstBea, .timeAgo = 5}),
         "rival_is_safe"},
        {"search without gold",
         [](World&, Player& player) {
             player.info.gold = 0;
             arenaOf(player).rivalUntil = engine::wallSeconds() + 60;
         },
         [](Node& page) { ask(page, e_command::findOpponent, {}, true); }, "GoldInsufficient"},
        {"swords, gems",
         [](World&, Player& player) {
             // He needs swords and can't pay for them. With a full stock the refusal would be that
             // of the next row.
             player.info.gems = 0;
             player.items[125] = 0;
         },
         order(e_command::refillSwords), "lottery_token_is_not_enough"},
        {"swords, all", [](World&, Player& player) { player.items[125] = 99; },
         order(e_command::refillSwords), "ReStoreChallengeSwordMax"},
        {"revenge taken", nothing, order(e_command::startRevenge, ReqRevengeBattle()), "revenge_settled"},
        {"nearby without gold", lacks(&MyPlayerInfo::gold), order(e_command::findNearby), "GoldInsufficient"},
        {"war over", nothing, order(e_command::reviveInCampWar), "AncientBattleReviveBattleOver"},
        {"attack, war over", nothing, order(e_command::attackInCampWar, AncientAttack()),
         "AncientBattleFinshTip"},
        {"attack, fallen", atWar([](CampWar&, Warrior& me) { me.revivesAt = engine::wallSeconds() + 60; }),
         attack(hero), "AncientPlayerDeadReqBattleTip"},
        {"attack, nobody", atWar([](CampWar&, Warrior&) {}), attack(0), "AncientBattleTeamErr"},
        {"attack, tower fallen", atWar([](CampWar& war, Warrior&) { war.camps[1].towers[0] = 0; }),
         attack(hero), "AncientReqBattleTowerErr"},
        {"got up", atWar([](CampWar&, Warrior&) {}), order(e_command::reviveInCampWar),
         "AncientBattleReviveIgnore"},
        {"getting up without gems",
         [fallen = atWar([](CampWar&, Warrior& me) { me.revivesAt = engine::wallSeconds() + 60; })](
             World& world, Player& player) {
             // `fallen` builds the whole war and the fallen warrior first; then only the gems are
             // taken away.
             fallen(world, player);
             player.info.gems = 0;
         },
         order(e_command::reviveInCampWar), "AncientBattleReviveTokenErr"},
        {"tower reset",
         [this](World& world, Player& player) {
             elsewhere(world, player, e_command::resetTower);  // the first reset is free
             // Written after the reset, which puts the tower back to its beginning. The finished
             // battle gives the next reset something to undo, and without gems he can't pay for
             // it.
             player.finishedBattles[TowerState::kFirstBattle];
             player.info.gems = 0;
         },
         order(e_command::resetTower), "lottery_token_is_not_enough"},
        {"tower reset too often",
         [this](World& world, Player& player) {
             // `enrich` has given him plenty of gems, so after these attempts the number of resets
             // is what stops him and not their price.
             for (int i = 0; i < 9; ++i)
                 elsewhere(world, player, e_command::resetTower);
         },
         order(e_command::resetTower), "babel_tower_battle_reset_fail"},
        {"replay", nothing,
         order(e_command::getLeagueReplay, RequestLeagureBattleProgress{.battleId = 999}),
         "league_can_not_replay"},
        {"bet too late", nothing, order(e_command::placeBet, BetOnLeagureBattle{.battleId = -1}),
         "bet_fail_invalid_time"},
        {"bet without gems",
         [](World& world, Player& player) {
             // Old bets are removed first, because one on this battle or unclaimed winnings would
             // give another reason.
             guestOf(world, player).bets = {};
             player.info.gems = 0;
         }, bet(battle, 10), "bet_fail_not_enough_token"},
        {"bet on oneself", hasBets({}), bet(ownBattle, 10), "bet_fail_bet_self"},
        {"bet too little", hasBets({}), bet(battle, 1), "bet_fail_token_num"},
        {"bet too much", hasBets({}), bet(battle, 400'000), "bet_fail_token_level"},
        {"bet twice", hasBets({{.battleId = battle.battleId, .stake = 10, .result = -1}}), bet(battle, 10),
         "bet_fail_max_bet"},
        {"winnings wait", hasBets({{.battleId = 99, .stake = 10, .result = 1}}), bet(battle, 10),
         "bet_fail_have_betted_reward_info"},
        {"gifts of today given",
         [&, this](World& world, Player& player) {
             // Eleven takers: for i = 0 to 9 the newcomers Taker0 to Taker9, who each get a
             // present, and for i = 10 Bea. She only becomes a friend with a wish, so the request
             // under test is valid except that it would be the eleventh present.
             for (int i = 0; i <= 10; ++i) {
                 const std::string name = "Taker" + std::to_string(i);
                 Player& taker = i < 10 ? world.addNewcomer(name, name) : *world.find(bea);
                 const auto id = static_cast<std::uint32_t>(taker.info.playerId);
                 player.friends[id];
                 // A taker must wish for the item, or the present would be refused as not wished
                 // for and wouldn't count.
                 elsewhere(world, taker, e_command::setWishes, PlayerRequestItems{.itemIds = wishes});
                 if (i < 10)
                     elsewhere(world, player, e_command::giveItem,
                               GiveFriendItem{.playerId = id, .itemId = wishes[0]});
             }
         },
         order(e_command::giveItem, GiveFriendItem{.playerId = bea, .itemId = wishes[0]}),
         "friend_gifts_used_up"},
        {"her friends full",
         [&](World& world, Player& player) {
             // The row above has made her his friend, so that is undone first. Her request is then
             // open again, and it is her list that has no place left.
             player.friends.erase(bea);
             player.friendRequests = {bea};
             fillFriends(world, *world.find(bea));
         },
         order(e_command::acceptFriend, AgreeAddFriend{.playerId = bea}), "target_player_friends_full"},
        {"his own full",
         [&](World& world, Player& player) {
             // His own list is filled and stays full, because `enrich` doesn't touch friends. The
             // next row relies on this and changes nothing; the one after it empties his list and
             // relies on hers, which has been full since the row above.
             player.friendRequests = {bea};
             fillFriends(world, player);
         },
         order(e_command::acceptFriend, AgreeAddFriend{.playerId = bea}), "self_friends_full"},
        {"asks with a full list", nothing, order(e_command::addFriend, AddFriend{.playerId = bea}),
         "self_friends_full"},
        {"asks whose list is full", [](World&, Player& player) { player.friends.clear(); },
         order(e_command::addFriend, AddFriend{.playerId = bea}), "target_player_friends_full"},
        {"asked already",
         [&, this](World& world, Player& player) {
             // Her list must have room again, or the first request, sent here from another device,
             // would fail and the second wouldn't be a repetition.
             world.find(bea)->friends.clear();
             elsewhere(world, player, e_command::addFriend, AddFriend{.playerId = bea});
         },
         order(e_command::addFriend, AddFriend{.playerId = bea}), "request_has_been_sent"},
        {"power, for no known reason", nothing,
         [&, this](Node& page) {
             // Lays out a result with default values before the purchase is sent, so the client
             // gets a refusal without a reason that it knows.
             server.answer(e_command::buyPower, e_command::buyPowerResult, BuyPowerResult());
             order(e_command::buyPower)(page);
         },
         "failed"},
    };
    // The names here follow the loop's use: `behind` is the row's `change` and `ask` is its
    // `order`.
    for (const auto& [reason, behind, ask, words] : kRows) {
        SCOPED_TRACE(reason);
        // Each case starts on a new options page, which is neutral: the words come from the
        // request and not from a page that knows the feature.
        JumpScene(SCENE_OPTIONS);
        ASSERT_TRUE(untilScene(SCENE_OPTIONS));
        play(5);
        const std::string text = LocalizedText(words);
        // A toast of the case before may have followed to this page, and may have the same words.
        ASSERT_TRUE(until([&text] { return !sight::seesFilled(text); }));
        change([&behind](World& world, Player& player) {
            // `enrich` must run first, or it would restore what the row takes away.
            enrich(player);
            behind(world, player);
        });
        // The layer is looked up for each row, because the jump has replaced the page of the row
        // before.
        ask(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer());
        EXPECT_TRUE(until([&text] { return sight::seesFilled(text); })) << text;
        // A refusal also ends the wait. If the progress display stayed, the player could do
        // nothing more.
        EXPECT_FALSE(sight::find<WaitProgress>());
        expectSameOnServer();
    }

    JumpScene(SCENE_OPTIONS);
    ASSERT_TRUE(untilScene(SCENE_OPTIONS));
    play(5);
    // The same kind of unexplained refusal as in the last row, but for the bag and with a stricter
    // check: `isBoxOpen` tells a box from a toast, which disappears by itself.
    server.answer(e_command::buyCardBag, e_command::buyBagResult, BuyBagResult());
    order(e_command::buyCardBag)(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer());
    EXPECT_TRUE(until([] { return isBoxOpen() && sight::seesFilled(LocalizedText("failed")); }))
        << "a refusal without a known reason must stay until it is confirmed";
}

// --- refusals on the pages where they happen in the game

TEST_F(RefusalsTest, ARefusedOfferIsNotShownAgain) {
    // Points on the pages where the tests tap directly. They depend on the layout and on the order
    // of the entries, so the rows take care that the wanted entry is the first.
    constexpr engine::Point kStart{320, 76}, kFirstFriend{300, 790}, kFirstGoods{320, 650},
        kFirstTask{400, 826};
    constexpr std::uint32_t kIron = 51, kTask = 2001;
    // Static, because lambdas without captures use it, also as the key of `finishedBattles`, where
    // a reference to it may be needed. A plain local constant could be used there by value only.
    static constexpr int kStage = 10100101;
    const Gains owned = comeHomeWith({.level = 60,
                                      .gold = 500'000,
                                      .gems = 500'000,
                                      .items = {{125, 5}},
                                      .cards = {{153048, 60}},
                                      .teamSize = 1});
    std::uint32_t bea = 0;
    // Captures the id by reference, because it is still 0 here and is set in the next statement.
    const auto her = [&bea](World& world) -> Player& { return *world.find(bea); };
    change([&](World& world, Player& player) {
        bea = static_cast<std::uint32_t>(world.addVeteran("bea", "Bea").info.playerId);
        // Without other friends Bea is the first in the list, where `openFriend` taps.
        player.friends.clear();
        // The attack id 1 and the time 5 are the values that the two rows about revenge put into
        // `pvpState`.
        arenaOf(player).reports = {{.enemyId = bea, .data = {.attackId = 1, .name = "Bea", .time = 5}}};
        arenaOf(player).day = today();  // the server lets no other player attack him today
    });
    // Makes the friendship on both sides, unlike `fillFriends` in the test above, and lets her
    // wish for iron. The rows about presents need that wish for the button "Grant".
    const auto befriend = [&](World& world, Player& player) {
        player.friends[bea];
        her(world).friends[myId()];
        elsewhere(world, her(world), e_command::setWishes, PlayerRequestItems{.itemIds = {kIron}});
    };
    // Returns a function, so that a row can hold it and run it later. A failed ASSERT in a lambda
    // leaves only that lambda: the failure is recorded, but the test itself goes on.
    const auto openPage = [](SCENE_ID page) {
        return [page] {
            JumpScene(page);
            ASSERT_TRUE(untilScene(page));
        };
    };
    // Reaches her page through the list, as a player does, so the page is filled with what the
    // client knows of her. The 60 frames let the list appear before the tap.
    const auto openFriend = [&] {
        openPage(SCENE_FRIENDS)();
        play(60);
        fingers::tap(kFirstFriend);
        ASSERT_TRUE(untilScene(SCENE_FRIEND_INFO));
    };
    // For offers that ask first: the request is sent only after the second tap.
    const auto press = [](const char* title) {
        return [title] {
            tap(title);
            tap(LocalizedText("alertview_confirm"));
        };
    };
    // A fight is begun on the formation page, so the button of the first page only leads there.
    // The tap on `kStart` is what sends the request.
    const auto fight = [](const char* title) {
        return [title] {
            tap(title);
            ASSERT_TRUE(untilScene(SCENE_FORMATION));
            play(10);
            fingers::tap(kStart);
        };
    };
    // Returns a check that can be repeated, since the button may disappear only after the page has
    // been updated.
    const auto isntOffered = [](const char* title) { return [title] { return button(title) == nullptr; }; };

    // The members stand in the order in which the loop uses them. `before` is fetched by the
    // client, `open` shows the offer, `behind` makes it invalid unnoticed, and `press` accepts it.
    // Then `words` must appear, and `isRight` must become true.
    const struct {
        const char* reason;
        Change before;  // changes that the client knows of, unlike those of `behind`
        std::function<void()> open;
        Change behind;
        std::function<void()> press;
        std::string words;
        std::function<bool()> isRight;  // checks what the page offers afterwards
    } kRows[] = {
        {"VIP gifts bought elsewhere", [](World&, Player&) {},
         [&] {
             openPage(SCENE_VIP)();
             ASSERT_TRUE(until([] { return button(LocalizedText("vip_gift_buy")) != nullptr; }));
         },
         [&](World& world, Player& player) {
             // Buys the gifts of levels 1 to 19, so it doesn't matter which of them the page
             // offers first.
             for (std::uint32_t level = 1; level < 20; ++level)
                 elsewhere(world, player, e_command::buyVipGift, buy_vip_gift{.vipLevel = level});
         },
         [] {
             // The title may occur several times on this page, so the first such button is taken.
             tapFirst(LocalizedText("vip_gift_buy"));
             tap(LocalizedText("alertview_confirm"));
         },
         "buy_gift_failed_3",
         [] {
             // It isn't enough that the refused gift is marked as bought: the page must have
             // learned of the others too and offer none of them.
             return sees(LocalizedText("vip_gift_already_buy")) && !button(LocalizedText("vip_gift_buy"));
         }},
        {"a friend who has left", befriend, openFriend,
         [&](World& world, Player& player) {
             // Both sides are removed, so the server no longer sees a friendship from either of
             // them.
             player.friends.clear();
             her(world).friends.clear();
         },
         [] { tap("Grant"); }, "friend_demand_tip_fail_nofriend", isntOffered("Grant")},
        {"a friend who has enough", befriend, openFriend,
         [&](World& world, Player& player) {
             // Each of the other players gives her one iron, until she may take no more. Bea and
             // the player are left out: she can't give to herself, and his own presents for today
             // must not be used up.
             for (auto& [id, other] : world.players)
                 if (id != bea && &other != &player) {
                     other.friends[bea];
                     elsewhere(world, other, e_command::giveItem,
                               GiveFriendItem{.playerId = bea, .itemId = kIron});
                 }
         },
         [] { tap("Grant"); }, "friend_demand_tip_fail_friendmaxtimes", isntOffered("Grant")},
        {"the largest bag", [](World&, Player& player) { player.info.cardBagSize = 195; },
         [&] {
             // The tab has to be chosen before the page opens; the extension of the bag is then
             // the first of the goods.
             storeState().tabType = STORE_TAB_ITEMS;
             openPage(SCENE_STORE)();
             play(60);
         },
         [](World&, Player& player) { player.info.cardBagSize = 200; },
         [] {
             // The client still believes in a size of 195, from which one extension of 5 leads to
             // 200. On the server the bag already has 200 places, so the purchase must fail and
             // the offer must go.
             fingers::tap(kFirstGoods);
             tap(LocalizedText("alertview_confirm"));
         },
         "buy_bag_max_count", [] { return !sight::seesFilled(LocalizedText("buy_bag_descript")); }},
        {"a reward taken elsewhere",
         [](World&, Player& player) { player.tasks = {{.taskId = kTask, .state = 1}}; },
         [&] {
             // The task is the only one he has, so it is the first entry. Its text shows that the
             // list has arrived, and the 30 frames let it settle before the tap.
             openPage(SCENE_GIFTS)();
             ASSERT_TRUE(until([] { return sees("Buy 60 gems"); }));
             play(30);
         },
         [](World&, Player& player) { player.tasks.clear(); }, [] { fingers::tap(kFirstTask); },
         "reward_gone", [] { return !sees("Buy 60 gems"); }},
        {"gear that was sold elsewhere",
         [](World& world, Player& player) {
             // One single piece of gear, so `find` can only meet its row, and after the refusal no
             // row may be left.
             player.equips.clear();
             world.giveEquip(player, 11);
         },
         [&] {
             openPage(SCENE_EQUIP_RELOAD)();
             ASSERT_TRUE(until([] { return sight::find<EquipRow>() != nullptr; }));
         },
         [](World&, Player& player) { player.equips.clear(); },
         [] { fingers::tap(*sight::find<EquipRow>()); }, "failed",
         [] { return sight::find<EquipRow>() == nullptr; }},
        {"a tower that costs too much",
         [&](World& world, Player& player) {
             // Uses up the free reset, so the next one costs gems. The finished battles are
             // written afterwards, because the reset would take them away again.
             elsewhere(world, player, e_command::resetTower);
             for (int i = 0; i < 4; ++i)
                 player.finishedBattles[TowerState::kFirstBattle + i] = {
                     .battleId = TowerState::kFirstBattle + i, .stars = 3, .battleCount = 1};
         },
         [&] {
             openPage(SCENE_TOWER)();
             ASSERT_TRUE(until([] { return button("Begin again") != nullptr; }));
         },
         [](World&, Player& player) { player.info.gems = 0; }, press("Begin again"),
         "lottery_token_is_not_enough",
         [] {
             // Taps once more: the client now knows that he has no gems and must say so itself.
             // `until` may call this check several times, so the tap can be repeated.
             tap("Begin again");
             return sees(LocalizedText("buy_gift_failed_2"));
         }},
        {"a quick climb from where he no longer stands",
         [](World&, Player& player) {
             // Four finished floors let the client offer a quick climb. The reset from another
             // device then puts him back at the bottom, so the climb starts from a floor on which
             // the server no longer sees him.
             for (int i = 0; i < 4; ++i)
                 player.finishedBattles[TowerState::kFirstBattle + i] = {
                     .battleId = TowerState::kFirstBattle + i, .stars = 3, .battleCount = 1};
             player.finishedBattles[kStage] = {.battleId = kStage, .stars = 3, .battleCount = 99};
         },
         [&] {
             g_selected_battle_id = kStage;  // a stage without fights left today
             openPage(SCENE_TOWER)();
             ASSERT_TRUE(until([] { return button("Quick climb") != nullptr; }));
         },
         [&](World& world, Player& player) { elsewhere(world, player, e_command::resetTower); },
         [] { tap("Quick climb"); }, "battleDataError",
         [] { return getBabelTowerNowFloor() == 0 && button("Quick climb"); }},
        {"a meal that costs too much",
         [](World& world, Player& player) {
             // Exactly two pieces: one to be strengthened and one for "Fill for me" to choose.
             // Both must still be there at the end, because a refused meal may not eat anything.
             player.equips.clear();
             world.giveEquip(player, 13);
             world.giveEquip(player, 11);
         },
         [&] {
             openPage(SCENE_EQUIP_UPGRADE)();
             tap("Fill for me");
         },
         [](World&, Player& player) { player.info.gold = 0; }, [] { tap("Strengthen"); },
         "eEquipEvolveErr_NotEnoughMoney", [] { return my_equip_data_manager.size() == 2; }},
        {"revenge without a sword", [&](World& world, Player&) { arenaOf(her(world)).shieldUntil = 0; },
         [&] {
             // Selects the report that was entered at the beginning of the test, with attack id 1
             // and time 5.
             pvpState().revengeAttackId = 1;
             pvpState().revengeTime = 5;
             openPage(SCENE_PVP_REVENGE)();
         },
         [](World&, Player& player) {
             // Besides the sword, the number of refills changes unnoticed. With 2 refills made,
             // the next one is the third, so after the refusal the client must know the price for
             // 3.
             player.items[125] = 0;
             arenaOf(player).refills = 2;
         },
         fight("Take revenge"), "PVPSowrdNotEnought",
         [this] {  // the client knows the current price of swords
             const auto world = server.world();
             return pvpState().m_selfInfo.refillPrice == PvpConfig::GetInstance()->GetFillSwordNeedToken(3);
         }},
        {"revenge on whom a shield protects",
         [&](World& world, Player&) { arenaOf(her(world)).shieldUntil = 0; },
         [&] {
             // The same report as in the row above, but now he has swords, and the shield that is
             // set afterwards is the obstacle.
             pvpState().revengeAttackId = 1;
             pvpState().revengeTime = 5;
             openPage(SCENE_PVP_REVENGE)();
         },
         [&](World& world, Player&) { arenaOf(her(world)).shieldUntil = engine::wallSeconds() + 600; },
         fight("Take revenge"), "rival_is_safe", [] { return button("Take revenge") != nullptr; }},
        {"friendly fights used up", befriend,
         [&] {
             // The page takes its opponent and the kind of fight from this state, so both are set
             // before it opens.
             friendState().battlePlayerId = static_cast<int>(bea);
             friendState().battleType = DUEL_FRIEND;
             openPage(SCENE_FRIEND_BATTLE)();
         },
         [&](World& world, Player& player) {
             // Uses up the ten fights from another device. Afterwards the page must show 0 and no
             // longer wait.
             for (int i = 0; i < 10; ++i)
                 elsewhere(world, player, e_command::startFriendBattle,
                           StartPvpBattle{.enemyId = bea,
                                          .formation = {owned.cards[0].id, 0, 0, 0, 0, 0, 0, 0, 0}});
         },
         fight("Fight"), "friend_battle_tip_fail", [] { return !sight::find<WaitProgress>() && sees("0"); }},
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.reason);
        JumpScene(SCENE_OPTIONS);
        ASSERT_TRUE(untilScene(SCENE_OPTIONS));
        // These changes are made while the options page is open, so the page under test is built
        // later, from the state fetched below.
        change([&row](World& world, Player& player) {
            enrich(player);
            row.before(world, player);
        });
        // Here the client learns of `before`. Without this and the wait, the page could open with
        // the values of the row before.
        g_lander.fetchPlayerState();
        ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
        row.open();
        play(30);
        // Comes after the page has been built and isn't followed by a fetch, so the page still
        // shows the offer that the server will refuse.
        change(row.behind);
        row.press();
        const std::string text = LocalizedText(row.words);
        EXPECT_TRUE(until([&text] { return sight::seesFilled(text); })) << text;
        expectSameOnServer();
        // Some refusals are shown in a box and others in a toast. A box is closed by its confirm
        // button or, without one, by cancel. The loop stops after one tap, so that it can't also
        // answer a box that opens next.
        for (const char* const closes : {"alertview_confirm", "alertview_cancel"})
            if (button(LocalizedText(closes))) {
                tap(LocalizedText(closes));
                break;
            }
        play(60);
        // Checked after the box has gone, because some of the checks look for buttons or tap on
        // the page.
        EXPECT_TRUE(until(row.isRight));
    }
}

TEST_F(RefusalsTest, AFullBagGrowsByAllThatIsMissingOrNotAtAll) {
    Possessions his{.gems = 1000, .teamSize = 1};
    // Fourteen equal heroes. The sizes below follow from this number and from extensions of 5
    // places each.
    his.cards.assign(14, {111014});
    comeHomeWith(his);
    // The bag is made smaller than what it holds, so one more hero needs more than one extension.
    change([](World&, Player& player) { player.info.cardBagSize = 6; });
    g_lander.fetchPlayerState();
    ASSERT_TRUE(until([] { return g_my_player_info.cardBagSize == 6 && g_lander.hasPlayerState(); }));
    JumpScene(SCENE_OPTIONS);
    ASSERT_TRUE(untilScene(SCENE_OPTIONS));
    Node& page = *GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer();
    // No number of extensions makes room for 500 more, so the box may not offer to sell him any.
    EXPECT_TRUE(isCardBagFull(page, 500)) << "more than the largest bag holds";
    EXPECT_FALSE(button("Larger bag"));
    tap(LocalizedText("alertview_cancel"));

    EXPECT_TRUE(isCardBagFull(page));
    tap("Larger bag");
    EXPECT_TRUE(until([] { return sight::seesFilled(LocalizedText("bag_places_missing")); }));
    tap(LocalizedText("alertview_confirm"));
    // 14 heroes and one more need 15 places, and 9 are missing from 6. Two extensions of 5 lead to
    // 16; a single one would leave the bag too small.
    ASSERT_TRUE(until([] { return g_my_player_info.cardBagSize == 16; }));
    play(10);
    expectSameOnServer();
    EXPECT_FALSE(isCardBagFull(page));

    EXPECT_TRUE(isCardBagFull(page, 10));  // ten more cards need two extensions
    tap("Larger bag");
    // Leaves the server with gems for one extension while the client believes that he can pay for
    // both. The first leads from 16 to 21, and the second is refused.
    change([](World&, Player& player) { player.info.gems = priceOfCardRoom(); });
    tap(LocalizedText("alertview_confirm"));
    EXPECT_TRUE(until([] { return sight::seesFilled(LocalizedText("lottery_token_is_not_enough")); }));
    tap(LocalizedText("alertview_cancel"));
    change([](World&, Player& player) { player.info.gems = 1000; });
    g_lander.fetchPlayerState();
    ASSERT_TRUE(until([] { return g_my_player_info.gems == 1000 && g_lander.hasPlayerState(); }));
    // Offers another extension by itself. It leads from 21 to 26; if the refused one were bought
    // as well, the size would become 31. The frames before the comparison leave time for such a
    // late purchase.
    offerCardRoom(page);
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return g_my_player_info.cardBagSize > 21; }));
    play(60);
    EXPECT_EQ(g_my_player_info.cardBagSize, 26) << "what was refused isn't bought later";

    EXPECT_TRUE(isCardBagFull(page, 20));  // the connection is lost after the first of two extensions
    tap("Larger bag");
    server.befall(Mishap::hangUp, e_command::buyCardBag);
    tap(LocalizedText("alertview_confirm"));
    // 14 and 20 need 34 places, so from 26 two extensions are wanted. The line is cut at the
    // first: the new login must show 31, and the second must not be sent afterwards.
    EXPECT_TRUE(until([] { return g_my_player_info.cardBagSize == 31 && !sight::find<WaitProgress>(); }));

    const S_VIPBagConfig& rules = GlobalConfig::GetInstance()->GetVipBagConfig();
    // The size at this level before any extension was bought, so the prices start with the first
    // entry of `expendRmb`.
    const int first = InitialPlayerConfig::GetInstance()->GetBag() +
                      PlayerLevelConfig::GetInstance()->GetLevelUpBag(g_my_player_info.level);
    // Set in the client alone, which is enough because the box is only read and then cancelled.
    g_my_player_info.cardBagSize = first;
    // Asks for as many heroes as make exactly 10 places missing. With a first size of 30 and 14
    // heroes, for example, it would be 26: 14 and 26 need 40.
    EXPECT_TRUE(isCardBagFull(page, static_cast<std::size_t>(first) + 10 - my_card_data_manager.size()));
    tap("Larger bag");
    // The price is the sum of the first two extensions, which can cost differently, and not twice
    // the first.
    EXPECT_TRUE(
        sees(formatText(LocalizedText("bag_places_missing"), 10) +
             formatText(LocalizedText("expand_bag_tip"), rules.expendRmb[0] + rules.expendRmb[1], 10)));
    tap(LocalizedText("alertview_cancel"));

    // One extension below the largest size, with a request that fills the largest bag exactly.
    // With 200 and 5, as above, and 14 heroes, the size is 195 and the request 186. The limit
    // itself must still be allowed.
    g_my_player_info.cardBagSize = rules.maxSize - rules.addSize;
    EXPECT_TRUE(isCardBagFull(page, static_cast<std::size_t>(rules.maxSize) - my_card_data_manager.size()));
    EXPECT_TRUE(button("Larger bag")) << "by the last extension";
    tap(LocalizedText("alertview_cancel"));

    // One level below the one that opens the page for upgrading gear. With a bag of 0 places the
    // question must appear, but it may offer only ways that are open to him, such as selling.
    g_my_player_info.level = unlock_level(SCENE_EQUIP_UPGRADE) - 1;
    g_my_player_info.equipBagSize = 0;
    EXPECT_TRUE(isEquipBagFull(page));
    EXPECT_FALSE(button(LocalizedText("alertview_swallow_equip"))) << "that page isn't open yet";
    tap(LocalizedText("alertview_sell_equip"));
    EXPECT_TRUE(untilScene(SCENE_EQUIP_SELL));
}

TEST_F(RefusalsTest, AClosedEventLeadsToItsTimes) {
    constexpr int kGrounds = 301, kHenhouse = 41, kHalfADay = 12 * 3600;
    constexpr engine::Point kStart{320, 76};
    comeHomeWith({.level = 60, .cards = {{153048, 60}}, .teamSize = 1});
    // Chooses the event's field by hand, as the map would, and below the first battle of that
    // field. The formation page then opens for this stage.
    pveState().selectField(kGrounds, kHenhouse);
    pveState().battleType = kActivityStages;
    g_selected_battle_id =
        BattleConfigClient::GetInstance()->findField(kGrounds, kHenhouse)->battles.begin()->first;
    // Clears what an earlier formation may have left, so that the page depends only on the
    // selection above.
    formationState() = {};
    JumpScene(SCENE_FORMATION);
    ASSERT_TRUE(untilScene(SCENE_FORMATION));
    play(10);
    // The event closes while the player is already on the formation page, so it is the start that
    // gets refused. Before the jump he couldn't have been warned.
    engine::advanceClock(kHalfADay);
    fingers::tap(kStart);
    // Used twice: with `until` for the refused start, and directly for the list of stages.
    const auto isTold = [] { return sight::seesFilled(LocalizedText("activity_error_time")); };
    EXPECT_TRUE(until(isTold));
    tap(LocalizedText("alertview_confirm"));
    // Confirming doesn't leave him at the closed stage but leads him to the map.
    EXPECT_TRUE(untilScene(SCENE_MAP));

    JumpScene(SCENE_BATTLE_MENU);
    ASSERT_TRUE(untilScene(SCENE_BATTLE_MENU));
    play(30);
    // Stops here if the list is empty, since the next line uses the cell without a check.
    ASSERT_TRUE(sight::find<BattleMenuCell>());
    fingers::tap(*sight::find<BattleMenuCell>());
    // Checked without `until`: the event is closed now, and the tap must bring the words at once,
    // without waiting for an answer from the server.
    EXPECT_TRUE(isTold());
}

}  // namespace
