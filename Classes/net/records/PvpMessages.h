// Arena, nearby players and the camp war.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/TeamRecords.h"

// Holds the records for arena fights, revenge, nearby targets and the camp war, requests first and
// answers after them. An arena fight starts from an opponent in `AckPVPMatch` and goes out as a
// `StartPvpBattle`; a revenge starts from a `PvpWarReportData` and wraps the same battle record.
// Nearby targets come in an `AckLBSList` and are attacked by kind and id. The camp war has its own
// records, from choosing a camp to the state of the war and the result of each attack. `fields`
// fixes the order in which `io` gets the members.
struct StartPvpBattle : Record<StartPvpBattle> {
    std::uint32_t enemyId = 0;
    std::vector<std::uint32_t> formation;  // nine card ids, by slot; 0: an empty slot
    static bool fields(auto& io, auto& record) { return io(record.enemyId, record.formation); }
};

struct ReqRankList : Record<ReqRankList> {
    std::uint32_t from = 0;
    std::uint32_t to = 0;
    static bool fields(auto& io, auto& record) { return io(record.from, record.to); }
};

struct ReqRevenge : Record<ReqRevenge> {
    // Together with `time` this picks out one attack; both values are found in a
    // `PvpWarReportData`.
    std::int32_t attackId = 0;
    std::uint32_t time = 0;
    static bool fields(auto& io, auto& record) { return io(record.attackId, record.time); }
};

struct ReqRevengeBattle : Record<ReqRevengeBattle> {
    // The same record as for an ordinary arena fight, so the formation follows the same rule of
    // nine slots. It is passed to `io` as one nested record, ahead of the time.
    StartPvpBattle battle;
    std::uint32_t timeAgo = 0;  // the `time` of the attack's report, not a duration
    static bool fields(auto& io, auto& record) { return io(record.battle, record.timeAgo); }
};

struct ReqLBSBattle : Record<ReqLBSBattle> {
    std::uint32_t kind = 0;  // an `LBSPlayerInfoData::Kind`
    // Has a meaning only together with `kind`: a player and a site may carry the same number.
    std::uint32_t targetId = 0;
    std::vector<std::uint32_t> formation;
    static bool fields(auto& io, auto& record) { return io(record.kind, record.targetId, record.formation); }
};

struct ReqPVPFormat : Record<ReqPVPFormat> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct AncientAttack : Record<AncientAttack> {
    std::uint32_t targetId = 0;
    // A whole `OneTeam` is sent here, not a list of card ids as in the arena and nearby requests.
    OneTeam team;
    static bool fields(auto& io, auto& record) { return io(record.targetId, record.team); }
};

// An opponent. A record without cards means that none was found yet.
struct AckPVPMatch : Record<AckPVPMatch> {
    std::uint32_t enemyId = 0;
    std::string name;
    std::uint32_t level = 0;
    std::uint32_t rank = 0;
    std::uint32_t rankValue = 0;
    std::vector<std::uint32_t> formation;
    std::uint32_t value7 = 0;
    std::uint32_t value8 = 0;
    // `winRank` and `loseRank` are signed, unlike the gold beside them, so they can hold a loss as
    // a negative number.
    std::int32_t winRank = 0;
    std::int32_t loseRank = 0;
    std::uint32_t winGold = 0;
    std::uint32_t loseGold = 0;
    // Check this for emptiness before showing the opponent: an empty list means that the search
    // has not found one, whatever the other members hold.
    std::vector<CardData> cards;
    std::uint32_t gold = 0;
    std::uint32_t changeSeconds = 0;
    std::uint32_t power = 0;

    static bool fields(auto& io, auto& record) {
        return io(record.enemyId, record.name, record.level, record.rank, record.rankValue, record.formation,
                  record.value7, record.value8, record.winRank, record.loseRank, record.winGold,
                  record.loseGold, record.cards, record.gold, record.changeSeconds, record.power);
    }
};

struct RankPlayerInfoData : Record<RankPlayerInfoData> {
    std::string name;
    std::int32_t playerId = 0;
    std::int32_t level = 0;
    std::int32_t rank = 0;
    std::int32_t rankValue = 0;
    std::int32_t leadConfigId = 0;
    std::int32_t leadGrade = 0;
    std::int32_t power = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.name, record.playerId, record.level, record.rank, record.rankValue,
                  record.leadConfigId, record.leadGrade, record.power);
    }
};

struct AckRankList : Record<AckRankList> {
    std::vector<RankPlayerInfoData> players;
    static bool fields(auto& io, auto& record) { return io(record.players); }
};

struct AckSelfRankInfo : Record<AckSelfRankInfo> {
    // The first place is 0, so a rank for display needs 1 added: 0 is shown as 1, and 99 as 100.
    std::int32_t rank = 0;  // counted from 0
    std::int32_t score = 0;
    std::int32_t swordItemId = 0;
    std::int32_t swordCount = 0;
    std::int32_t swordMax = 0;
    std::int32_t refillPrice = 0;
    // Belongs to the search for an opponent, not to the season's award that follows.
    std::int32_t matchGold = 0;  // gold for the search for another opponent
    // The award for the season. Until the season ends, it changes with the player's points and rank.
    std::int32_t seasonGold = 0;
    std::int32_t seasonGems = 0;
    std::int32_t seasonPieces = 0;
    std::int32_t seasonBooks = 0;
    std::vector<std::int32_t> value12;
    // The default of 0 already means that the award can be taken, so don't read this from a record
    // that has not been filled yet.
    std::uint32_t seasonSeconds = 0;  // until the season ends; 0: the award can be taken
    std::uint32_t value14 = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.rank, record.score, record.swordItemId, record.swordCount, record.swordMax,
                  record.refillPrice, record.matchGold, record.seasonGold, record.seasonGems,
                  record.seasonPieces, record.seasonBooks, record.value12, record.seasonSeconds,
                  record.value14);
    }
};

struct AckFillPvpSword : Record<AckFillPvpSword> {
    // Starts at -1, which makes `filled` 0, `tooFewGems` 1 and `full` 2. A test for non-zero
    // therefore catches every kind of refusal, while a test for below zero catches only `failed`.
    enum Verdict : std::int32_t { failed = -1, filled, tooFewGems, full };
    std::int32_t result = filled;
    std::int32_t swordItemId = 0;
    std::int32_t swordCount = 0;
    std::int32_t gems = 0;
    std::int32_t refillPrice = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.swordItemId, record.swordCount, record.gems, record.refillPrice);
    }
};

// The award of the past season, and what the next one will bring.
struct AckReceiveSeasonAward : Record<AckReceiveSeasonAward> {
    // Members that begin with `next` describe the coming season; don't book them as received.
    std::int32_t nextGold = 0;
    std::int32_t nextGems = 0;
    // With 7, 7, 9 the player gets two pieces of item 7 and one of item 9. Count equal ids to show
    // amounts, and don't remove duplicates.
    std::vector<std::int32_t> itemIds;  // an item's id stands once for each piece
    std::int32_t nextPieces = 0;
    std::int32_t nextBooks = 0;
    std::vector<std::int32_t> value6;
    std::uint32_t nextSeconds = 0;
    std::uint32_t gold = 0;
    std::int32_t gems = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.nextGold, record.nextGems, record.itemIds, record.nextPieces, record.nextBooks,
                  record.value6, record.nextSeconds, record.gold, record.gems);
    }
};

struct StartPvpResult : Record<StartPvpResult> {
    // No names are given for the values, unlike the results of the other arena records that have a
    // `Verdict`.
    std::uint32_t result = 0;
    std::uint32_t swordItemId = 0;
    std::uint32_t value3 = 0;
    std::uint32_t swordCount = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.swordItemId, record.value3, record.swordCount);
    }
};

struct PvpWarReportData : Record<PvpWarReportData> {
    std::int32_t attackId = 0;
    std::string name;
    std::int32_t isWin = 0;
    std::int32_t hasRevenge = 0;
    std::int32_t level = 0;
    // Signed, so a report can tell a loss from a gain, whereas `rankValue` next to it is a value
    // and not a change.
    std::int32_t rankChange = 0;
    std::int32_t rankValue = 0;
    std::int32_t leadConfigId = 0;
    std::int32_t leadGrade = 0;
    std::int32_t power = 0;
    // Use this one, not `timeAgo`, to fill both `ReqRevenge::time` and the misleadingly similar
    // `ReqRevengeBattle::timeAgo`.
    std::uint32_t time = 0;
    std::uint32_t timeAgo = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.attackId, record.name, record.isWin, record.hasRevenge, record.level,
                  record.rankChange, record.rankValue, record.leadConfigId, record.leadGrade, record.power,
                  record.time, record.timeAgo);
    }
};

struct AckPvpWarReport : Record<AckPvpWarReport> {
    std::vector<PvpWarReportData> reports;
    static bool fields(auto& io, auto& record) { return io(record.reports); }
};

struct LBSPlayerInfoData : Record<LBSPlayerInfoData> {
    // `player` is 0 and `site` is 1. The same numbers go back in `ReqLBSBattle::kind`, which is
    // unsigned.
    enum Kind : std::int32_t { player, site };
    // Send it back together with `kind`; the id alone does not say what sort of target it is.
    std::int32_t targetId = 0;
    std::int32_t kind = player;
    std::string name;
    std::int32_t level = 0;
    std::int32_t headConfigId = 0;
    std::int32_t headGrade = 0;
    std::int32_t attackValue = 0;
    std::uint32_t time = 0;
    std::uint32_t distance = 0;
    std::uint32_t needPower = 0;
    std::vector<CardData> cards;
    std::vector<std::uint32_t> formation;
    static bool fields(auto& io, auto& record) {
        return io(record.targetId, record.kind, record.name, record.level, record.headConfigId,
                  record.headGrade, record.attackValue, record.time, record.distance, record.needPower,
                  record.cards, record.formation);
    }
};

struct AckLBSList : Record<AckLBSList> {
    // Here 0 is the refusal and 1 the success, the reverse of records such as `AckFillPvpSword`.
    // Compare with the names and don't treat 0 as good.
    enum Verdict : std::int32_t { tooLittleGold, found };
    std::int32_t result = tooLittleGold;
    std::uint32_t gold = 0;
    // Look at `result` first: an empty list does not by itself tell a lack of gold from a search
    // without hits.
    std::vector<LBSPlayerInfoData> players;
    static bool fields(auto& io, auto& record) { return io(record.result, record.gold, record.players); }
};

struct NotifyPvpAttackCD : Record<NotifyPvpAttackCD> {
    std::uint32_t shieldSeconds = 0;
    static bool fields(auto& io, auto& record) { return io(record.shieldSeconds); }
};

struct ResPVPFormat : Record<ResPVPFormat> {
    std::uint32_t playerId = 0;
    std::string name;
    std::uint32_t level = 0;
    std::uint32_t rank = 0;  // counted from 0
    std::uint32_t rankValue = 0;
    // Gives the arrangement as numbers, while `cards` holds the card records themselves; a display
    // of the team needs both.
    std::vector<std::uint32_t> formation;
    std::vector<CardData> cards;
    std::uint32_t power = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.name, record.level, record.rank, record.rankValue, record.formation,
                  record.cards, record.power);
    }
};

struct ResFriendBattleInfo : Record<ResFriendBattleInfo> {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    // A full `ResPVPFormat`, not a list of ids: the slots are found in `formation.formation`, next
    // to the player's name, level and cards.
    ResPVPFormat formation;

    // Gives `value1` a readable name; callers should use this, so that the meaning of the numbered
    // member stays in one place.
    std::uint32_t chancesLeft() const { return value1; }  // battles left today

    static bool fields(auto& io, auto& record) { return io(record.value1, record.value2, record.formation); }
};

struct AncientRuinsInitCamp : Record<AncientRuinsInitCamp> {
    // `none` is 2, not 0. A zero or an unfilled record stands for `aurel`, so a missing camp has
    // to be tested by name.
    enum Camp : std::int32_t { aurel, noxen, none };
    std::int32_t mayJoin = 0;  // valid only before the war
    std::int32_t camp = aurel;
    std::uint32_t secondsToStart = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.mayJoin, record.camp, record.secondsToStart);
    }
};

struct AncientRuinsBattleInfo : Record<AncientRuinsBattleInfo> {
    // `goesOn` is 0, so an unfilled record looks like a running war. Read `state` before the
    // members that are valid only in one phase, such as `won`.
    enum State : std::uint32_t { goesOn, outOfReach, isOver };
    std::uint32_t state = goesOn;
    bool won = false;                                  // the player's camp has won; valid after the war
    // The index is the lane in both lists, so equal indexes are the two towers facing each other.
    // Check the sizes before indexing, as both lists start empty.
    std::vector<std::int32_t> aurelLives, noxenLives;  // of the towers, by lane
    std::uint32_t reviveSeconds = 0;                   // 0: the player is alive
    std::uint32_t endSeconds = 0;
    // One number holds both kinds of streak: 3 means three victories in a row, and -2 two defeats
    // in a row.
    std::int32_t inARow = 0;  // victories in a row; below 0: defeats
    std::int32_t glory = 0;
    std::uint32_t camp = 0;
    // The full value against which the entries of `aurelLives` and `noxenLives` are measured: 300
    // of 400 is three quarters. It starts at 0, so test it before dividing.
    std::uint32_t fullLife = 0;  // of a tower
    OneTeam team;
    std::vector<std::int32_t> value12;
    std::int32_t aurelKills = 0, aurelGlory = 0, noxenKills = 0, noxenGlory = 0;
    std::int32_t power = 0;
    static bool fields(auto& io, auto& record) {
        // The four totals go out camp by camp, kills before glory. They are all of one type, so a
        // swapped pair would compile and credit the wrong camp.
        return io(record.state, record.won, record.aurelLives, record.noxenLives, record.reviveSeconds,
                  record.endSeconds, record.inARow, record.glory, record.camp, record.fullLife, record.team,
                  record.value12, record.aurelKills, record.aurelGlory, record.noxenKills, record.noxenGlory,
                  record.power);
    }
};

struct ReqAncientRevive : Record<ReqAncientRevive> {
    // In spite of the record's name, this is the outcome of a revival: 0 is success, and the other
    // three give the reason for a refusal.
    enum Verdict : std::uint32_t { revived, tooFewGems, isAlive, isOver };
    std::uint32_t result = revived;
    std::uint32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.result, record.gems); }
};

struct AncientRuinsBattleProgress : Record<AncientRuinsBattleProgress> {
    // Only `fought`, which is 0, means that the attack took place; 1 to 5 say why it did not.
    enum Verdict : std::int32_t { fought, isDead, mustWait, badTeam, isOver, towerFallen };
    std::int32_t result = fought;
    std::int32_t value2 = 0;
    std::int32_t value3 = 0;
    std::int32_t value4 = 0;
    std::uint32_t cooldown = 0;
    BattleProgress progress;
    std::int32_t value7 = 0;

    // This and the next two functions name the numbered members whose meaning is known: `value2`,
    // `value4` and `value7`. `value3` has no such name, so the numbers must not be assumed to run
    // in step with the functions.
    std::int32_t glory() const { return value2; }
    std::int32_t inARow() const { return value4; }  // victories in a row; below 0: defeats
    std::int32_t honorGained() const { return value7; }

    static bool fields(auto& io, auto& record) {
        return io(record.result, record.value2, record.value3, record.value4, record.cooldown,
                  record.progress, record.value7);
    }
};

struct AncientRuinsAttackCD : Record<AncientRuinsAttackCD> {
    std::int32_t result = 0;
    // Sent apart from `AncientRuinsBattleProgress`, which has a `cooldown` too, so a waiting time
    // can arrive without a battle.
    std::uint32_t cooldown = 0;
    static bool fields(auto& io, auto& record) { return io(record.result, record.cooldown); }
};
