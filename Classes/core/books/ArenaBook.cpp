// The book for answers about the arena, the league, the camp war and players nearby.
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/core/state/PvpState.h"
#include "share/include/Numbers.h"

namespace {

void holdSwords(std::int32_t item, std::int32_t count) {
    // An item id of 0 or less means that the reply names no sword item, and the counts stay as
    // they are.
    if (item > 0)
        setItemCounts(std::vector{ItemData{.itemId = item, .count = count}});
}

// Copies what the replies say into the player's record and the states of the arena, league and
// camp war. Gold and gems arrive as new totals, not as differences, so a handler that reports a
// gain must work it out before it overwrites the old amount. Where a reply carries a result code,
// a refusal returns before anything is stored.
class ArenaBook : public IEventObserver {
public:
    // --- the arena
    void OnAckSelfRankInfoCallback(AckSelfRankInfo& reply) override {
        pvpState().m_selfInfo = reply;
        // The record just stored brings the price of a refill with it, so the price is current
        // again.
        pvpState().isPriceOld = false;
        g_my_player_info.pvpRank = reply.rank;
        g_my_player_info.pvpScore = reply.score;
        holdSwords(reply.swordItemId, reply.swordCount);
    }
    // Takes the player's own rank from the list: battles of others may have changed it.
    void OnAckPVPRankListCallback(AckRankList& reply) override {
        const auto own =
            std::ranges::find(reply.players, g_my_player_info.playerId, &RankPlayerInfoData::playerId);
        // A list without the player says nothing about his rank, so the known one stays.
        if (own == reply.players.end())
            return;
        g_my_player_info.pvpRank = own->rank;
        g_my_player_info.pvpScore = own->rankValue;
    }
    void OnAckPVPMatchCallback(AckPVPMatch& reply) override {
        if (reply.cards.empty())  // nobody was found
            return;
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
        // The reply gives a duration, which is kept as a moment on the server's clock: 300 seconds
        // at time 1000 end at 1300.
        pvpState().rivalUntil = serverNow() + reply.changeSeconds;
    }
    void OnAckStartPvpResultCallback(StartPvpResult& reply) override {
        const Answered* const answered = SocketClient::GetInstance()->answered();
        // Comes before the test for a question, so an error is reported even if the reply answers
        // none.
        if (reply.result != 0)
            return refuse(reply.result);
        if (!answered)
            return;
        holdSwords(static_cast<std::int32_t>(reply.swordItemId), static_cast<std::int32_t>(reply.swordCount));
        if (answered->question.command == e_command::startPvpBattle)
            pvpState().rivalUntil = 0;  // this opponent has been fought
    }
    void OnAckFillPvpSwordCallback(AckFillPvpSword& reply) override {
        // Three codes are refusals; any other value counts as a successful refill.
        if (reply.result == reply.tooFewGems || reply.result == reply.full || reply.result == reply.failed)
            return refuse(reply.result);
        pvpState().m_selfInfo.refillPrice = reply.refillPrice;
        pvpState().isPriceOld = false;
        g_my_player_info.gems = reply.gems;
        holdSwords(reply.swordItemId, reply.swordCount);
    }
    void OnAckReceiveSeasonAwardCallback(AckReceiveSeasonAward& reply) override {
        PvpState& arena = pvpState();
        // Must run before the next two lines, which overwrite the amounts it saves.
        arena.beforeAward = {g_my_player_info.gold, g_my_player_info.gems};
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
        g_my_player_info.gems = reply.gems;
        arena.m_selfInfo.seasonGold = reply.nextGold;
        arena.m_selfInfo.seasonGems = reply.nextGems;
        arena.m_selfInfo.seasonPieces = reply.nextPieces;
        arena.m_selfInfo.seasonBooks = reply.nextBooks;
        arena.m_selfInfo.seasonSeconds = reply.nextSeconds;
        // Totals can be assigned twice without harm, but the loop below adds to the counts, so it
        // runs only for an answer.
        if (!isAnswer())
            return;
        for (const std::int32_t id : reply.itemIds) {
            const ItemData* const held = my_item_data_manager.GetByID(static_cast<std::uint32_t>(id));
            // Each id in the list stands for one piece. The sum is made in long long, so that a
            // full count can't overflow before toInt narrows it.
            setItemCounts(std::vector{ItemData{.itemId = id, .count = held ? toInt(held->count + 1LL) : 1}});
        }
    }

    // --- players nearby
    void OnAskLBSListCallBack(AckLBSList& reply) override {
        if (reply.result != reply.found)
            return refuse(reply.result);
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
        g_LBS_list = reply;
    }

    // --- the league
    void OnBetResult(BetResult& reply) override {
        if (reply.result != reply.placed)
            return refuse(reply.result);
        g_my_player_info.gems = reply.gems;
        leagueState().AddBetData(reply.bet);
    }
    void OnBetReward(AckBetLeagureReward& reply) override {
        // Replaces the whole gain, so no gold or items of an earlier reward remain in it. It has
        // to precede the new total of gems.
        leagueState().gain = {.gems = gained(reply.gems, g_my_player_info.gems)};
        g_my_player_info.gems = reply.gems;
        leagueState().RemoveBetDataByBattleId(reply.battleId);
    }
    void OnGetLeagueRewardCallback(AckLeagureAward& reply) override {
        LeagueGain& gain = leagueState().gain = {.gold = gained(reply.gold, g_my_player_info.gold),
                                                 .gems = gained(reply.gems, g_my_player_info.gems)};
        for (const ItemData& item : reply.items) {
            const ItemData* const held =
                my_item_data_manager.GetByID(static_cast<std::uint32_t>(item.itemId));
            // A count above the one held is read as a new total, any other as the gain itself:
            // with 5 held, 8 gives a gain of 3 and 2 gives 2. This needs the old counts, so it
            // comes before applyReward.
            gain.items[item.itemId] =
                held && item.count > held->count ? gained(item.count, held->count) : item.count;
        }
        applyReward(reply);
        // The id of the award is taken from the question that was asked, and the award then leaves
        // the list of those still open.
        const auto taken = static_cast<std::int32_t>(asked<ReqLeagureAward>().awardId);
        std::erase_if(leagueState().awards,
                      [taken](const LeagureAward& one) { return one.awardId == taken; });
    }

    // --- the camp war
    void OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) override {
        // Frees the previous record, so a pointer to it must not be kept across replies. The
        // battle info below is replaced in the same way.
        g_ancient_ruins_info = std::make_unique<AncientRuinsInitCamp>(reply);
    }
    void OnJoinAncientBattleCallback(AncientRuinsInitCamp& reply) override {
        OnReqAncientPlayerInfoCallback(reply);
    }
    void OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) override {
        g_ancient_battle_info = std::make_unique<AncientRuinsBattleInfo>(reply);
    }
    void OnReqAncientReviveCallback(ReqAncientRevive& reply) override {
        if (reply.result != reply.revived)
            return refuse(reply.result);
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
    }

private:
    // Subtracts in long long, so the difference can't overflow an int.
    static int gained(long long now, int before) { return toInt(now - before); }
};

}  // namespace

IEventObserver& arenaBook() {
    static ArenaBook& book = *new ArenaBook;  // never destroyed: the connection refers to it until the end
    return book;
}
