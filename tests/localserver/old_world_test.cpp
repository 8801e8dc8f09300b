// A world saved by an older server is read with each value in its place, but without items that the
// tables no longer have.
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "localserver/Arena.h"
#include "localserver/CampWar.h"
#include "localserver/Chat.h"
#include "localserver/Duel.h"
#include "localserver/Events.h"
#include "localserver/League.h"
#include "localserver/SaveFile.h"
#include "localserver/Stages.h"
#include "localserver/Trade.h"
#include "tests/support/noon.h"
#include "tests/support/own_files.h"
#include "tests/support/zone.h"

using testing::ElementsAre;

namespace {

// old_world.db was written ten minutes after `noon()`, in UTC. Ann has data in every feature. The items 221
// to 224, which she owns, wishes for or has in letters, don't exist in the tables any more.
class OldWorldTest : InZone, BeginsAtNoon, public testing::Test {
protected:
    // Bases are built in the order of their declaration, so the zone is already UTC when `noon()`
    // is worked out. The 600 seconds are the ten minutes after which the file was written; with
    // another start, the remaining times expected below, such as 500 seconds of shield, would not
    // match.
    OldWorldTest() : InZone("UTC"), BeginsAtNoon(noon() + 600) {
        useTestFolders();
        const std::string folder = engine::writablePath() + "old world";
        // Files left by an earlier run would otherwise be read together with the copied one.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        // The server gets a copy, so that the file in the source folder stays as it is, whatever
        // opening it does.
        std::filesystem::copy_file(std::string(SOURCE_FOLDER) + "tests/localserver/old_world.db",
                                   folder + "/world.db");
        SaveFile file(folder);
        world = std::make_unique<World>(std::string(SOURCE_FOLDER) + "assets/config/", file.load());
        // Refers to the tables inside the world, so the world has to exist first.
        tables = std::make_unique<TableSet::Use>(world->tables);
        ann = world->findAccount("ann");
        bea = world->findAccount("bea");
    }
    // Sends one request as Ann in a session of its own and returns only the first reply. Without
    // any reply, `at(0)` throws and the test fails. Where further messages come along with the
    // answer, a test needs its own session to see them.
    template <class Reply>
    Reply ask(e_command command, const auto&... record) {
        Session session{.player = ann};
        answers.give(*world, session, message(command, record...));
        return session.replies.at(0).as<Reply>();
    }
    // Gives -1 for a task that Ann doesn't hold, so that a missing task can't be mistaken for one
    // without progress.
    int taskProgress(std::uint32_t id) {
        const auto tasks = ask<ResultMyTask>(e_command::getTasks).tasks;
        const auto task = std::ranges::find(tasks, id, &TaskData::taskId);
        return task == tasks.end() ? -1 : static_cast<int>(task->progress);
    }

    // Members are destroyed in reverse order, so `tables` goes before the world that it refers to.
    // Keep the world declared first.
    std::unique_ptr<World> world;
    std::unique_ptr<TableSet::Use> tables;
    Answers answers;
    // They point to players inside `world` and are null if the file lacks the account.
    Player *ann = nullptr, *bea = nullptr;
};

}  // namespace

TEST_F(OldWorldTest, IsReadWithEverythingInItsPlace) {
    // Everything below dereferences both pointers, so the test stops here if an account was not
    // found.
    ASSERT_TRUE(ann && bea);
    const auto annId = static_cast<std::uint32_t>(ann->info.playerId);
    const auto beaId = static_cast<std::uint32_t>(bea->info.playerId);
    const std::int64_t now = engine::wallSeconds();
    // The argument only tells the type: `own(Warrior())` returns a reference to the record stored
    // with Ann, not to the temporary that is passed.
    const auto& own = [this]<class T>(T) -> T& { return ann->own.of<T>(); };
    const ArenaRecord& arena = own(ArenaRecord());
    const Warrior& warrior = own(Warrior());
    const Deeds& deeds = own(Deeds());
    const LastWave& wave = own(LastWave());
    const LeagueGuest& guest = own(LeagueGuest());
    // The war and the league belong to the whole world, so they are read from its own states and
    // not from Ann's.
    const CampWar& war = world->own.of<CampWar>();
    const League& league = world->own.of<League>();
    // Some features are checked through the server's answers instead of their records. Answers
    // that several rows need are fetched once here.
    const auto store = ask<MyRandStoreItems>(e_command::getHonorStore);
    const auto wishes =
        ask<AckPlayerRequestItems>(e_command::getWishes, ReqPlayerRequestItems{.playerId = annId});
    const auto rebates = ask<AckConsumeTotalList>(e_command::getRebates);
    const auto recharges = ask<AckSingleRechargeRecord>(e_command::getSingleRecharge).records;
    // The reply tells how many resets are allowed and how many are left, so the row below
    // subtracts them to get the two that were used.
    const auto tower = ask<ResponseDeadModeInfo>(e_command::getTower);
    const auto gifts = ask<my_vip_gift_info>(e_command::getVipGifts).gifts;
    // A row names a value, reads it from the loaded world and gives the number that the file
    // holds. Moments are compared relative to the clock or worked out from it: the shield ends 500
    // seconds from `now`, and the war begins at 19 o'clock, which is only the same moment if the
    // zone is that of the file.
    const struct {
        const char* what;
        // Signed and wide, because the rows mix several number types and one value, the change of
        // rank, is negative. Neighbouring values differ on purpose of the check: the deeds are 12,
        // 25, 13, 14, 15, 16, 497 and 19, so a field read from its neighbour's place is noticed.
        long long read, written;
    } kRows[] = {
        {"gems", ann->info.gems, 4'321},
        {"gold", ann->info.gold, 54'321},
        {"level", ann->info.level, 41},
        {"points in the arena", ann->info.pvpScore, 1'244},
        {"horns", countOf(*ann, kHorn), 7},
        {"stars of a stage", ann->finishedBattles.at(10100101).stars, 2},
        {"fights on it", ann->finishedBattles.at(10100101).battleCount, 3},
        {"a mastered place", ann->fieldRewards.at(0).mapId, 101},
        {"friends", std::ssize(ann->friends), 2},
        {"power given to Bea", ann->friends.at(beaId).powerGiven, 1},
        {"and by her", ann->friends.at(beaId).powerWaiting, 1},
        {"power gifts left", ann->powerGifts.giveCount, 9},
        {"who asks to be a friend", std::ssize(ann->friendRequests), 1},
        {"settings", std::stoi(ann->settings.at("story")), 12},
        {"price of other guests", ann->lotteryPool.changePrice(), 300},
        {"power bought", ann->powerBought.boughtToday, 1},
        {"room for heroes bought", ann->cardBagBought, 2},
        {"room for gear bought", ann->equipBagBought, 1},
        {"days of the month card", ann->monthCardDays, 30},
        {"a free name", ann->canRename, 1},
        {"day", ann->day, today()},

        {"stages won", deeds.wonStages, 12},
        {"draws", deeds.draws, 25},
        {"strengthened", deeds.strengthened, 13},
        {"evolved", deeds.evolved, 14},
        {"fights in the arena", deeds.arenaFights, 15},
        {"won", deeds.arenaWins, 16},
        {"gems bought", deeds.rechargedGems, 497},
        {"days here", deeds.days, 19},
        {"today's won stages", taskProgress(4001), 1},
        {"missed power", own(MissedPower()).points, 31},
        {"bought back", own(MissedPower()).boughtToday, 2},
        {"last payment", own(LastRecharge()).gems, 60},

        {"a report", arena.reports.at(0).data.rankChange, -3},
        {"shield", arena.shieldUntil - now, 500},
        {"a rival", arena.hasRival, 1},
        {"until when", arena.rivalUntil, 71},
        {"refilled swords", arena.refills, 3},
        {"points at the season's end", arena.endScore, 1'111},
        {"place", arena.endPlace, 12},
        {"who the rival is", arena.rivalId, beaId},
        {"nearby", std::ssize(own(Nearby()).unbeaten), 2},
        {"paid", own(Nearby()).paidToday, 4},
        {"stage", wave.battleId, 10100101},
        {"its rounds", std::ssize(wave.record.rounds), 4},
        {"stages begun", wave.begun, 1},

        {"war", war.number, 8},
        {"its evening", war.begins, engine::atHour(now, 19)},
        {"a tower", war.camps[1].towers[2], 8'000},
        {"kills", war.camps[1].kills, 5},
        {"glory", war.camps[1].glory, 60},
        {"her war", warrior.war, 8},
        {"her camp", warrior.camp, 1},
        {"victories in a row", warrior.inARow, 2},
        {"her glory", warrior.glory, 30},
        {"heroes at war", std::ssize(own(CampWarCards()).ids), 1},
        {"league's round", league.round, League::kRounds},
        {"its last winner", league.battles.at(0).winnerId, annId},
        {"a bet", guest.bets.at(0).stake, 25},
        {"that was right", guest.bets.at(0).result, 1},
        {"the league's award", guest.awards.at(0).round, 4},

        {"gems spent", rebates.gemsSpent(), 3'350},
        {"gifts for payments", std::ssize(recharges), 2},
        {"taken", recharges.at(0).value, 1},
        {"more of them", recharges.at(0).flag, 1},
        {"bath taken", ask<AckHotSpringState>(e_command::getHotSpring).taken, 1},
        {"who brought her", ask<AckReferrerInfo>(e_command::getReferrer).value5, beaId},
        {"free draws for friends", ask<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeTimes, 1},
        {"until the next", ask<FriendFreeLotteryInfo>(e_command::getFreeFriendDraws).freeCount, 600},
        {"until one for gems", ask<TokenFreeLotteryInfo>(e_command::getFreeGemDraws).freeCount, 3 * 86'400},
        {"stamps", ask<TokenFreeLottery10Times>(e_command::getTenDraws).count, 1},
        {"calls left", ask<MyChatInfo>(e_command::getChatInfo).value1, 7},
        {"friendly fights left",
         ask<ResFriendBattleInfo>(e_command::getFriendFormation, ReqFriendBattleInfo{.playerId = beaId})
             .value1,
         6},
        {"honor goods", std::ssize(store.items), 6},
        {"one that is sold", store.items.at(1).soldOut, 1},
        {"its number", store.items.at(1).slot, 14},
        {"new goods asked for", store.value4, 2},
        {"ways back to the tower's foot", tower.resetsAllowed - tower.resetsLeft, 2},
        {"highest floor", ask<AckTowerRank>(e_command::getTowerRank).bestFloor, 9},
        {"a VIP gift", gifts.at(1).bought, 1},
        {"another one", gifts.at(0).bought, 0},
        {"first payment", ask<AckDoubleRechargeStatus>(e_command::getFirstRecharge).firstRechargeDone, 1},
        {"gifts given", wishes.given(), 2},
        {"received", wishes.received(), 1},
    };
    // The loop goes on after a mismatch, so one run shows every value that was misread. That helps
    // to see where the places begin to shift.
    for (const auto& [what, read, written] : kRows)
        EXPECT_EQ(read, written) << what;
    // Texts don't fit into the table of numbers and are checked separately.
    EXPECT_EQ(ann->info.name, "Ann");
    EXPECT_EQ(ask<StoreItemOrder>(e_command::orderStoreItem, ReqStoreItemOrder{.itemId = 0}).orderId,
              "order-4");
    // `ask` would return only the first reply, but here the messages that waited for Ann's login
    // are wanted too.
    Session session{.player = ann};
    // Must stay the first request for the player's info in this test, because a login takes the
    // waiting chat messages with it.
    answers.give(*world, session, message(e_command::getPlayerInfo));
    // Exactly one of each: a notice must be neither lost nor delivered twice.
    for (const e_command waiting : {e_command::orderPaySuccess, e_command::chatMessage})
        EXPECT_EQ(std::ranges::count(session.replies, waiting, &Message::command), 1);
}

TEST_F(OldWorldTest, ItemsMissingInTheTablesAreRemoved) {
    EXPECT_FALSE(ann->items.contains(222));
    // A letter whose whole content is gone is removed as well. The size is asserted because the
    // next lines index into the list.
    ASSERT_EQ(ann->mails.size(), 1u) << "the other letter held nothing else";
    ASSERT_EQ(ann->mails[0].annex.cells.size(), 1u);
    // The remaining letter lost the cell with the missing item and kept its gold.
    EXPECT_EQ(ann->mails[0].annex.cells[0].kind, giftGold);
    const auto wishes = ask<AckPlayerRequestItems>(
                            e_command::getWishes,
                            ReqPlayerRequestItems{.playerId = static_cast<std::uint32_t>(ann->info.playerId)})
                            .wishes;
    // The missing item leaves a 0 in the middle instead of closing the gap, so 76 keeps the third
    // place.
    EXPECT_THAT(wishes.itemIds, ElementsAre(51, 0, 76));
    // A list with such a gap must also be accepted when it is sent back, or Ann could not save the
    // wishes she was shown.
    EXPECT_EQ(
        ask<SetMyRequestItemsResult>(e_command::setWishes, PlayerRequestItems{.itemIds = wishes.itemIds})
            .result,
        0);
}
