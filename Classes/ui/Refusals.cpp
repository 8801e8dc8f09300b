// The list of what the server may refuse, with the message and the help that the player gets in each case.
#include "Classes/ui/Refusals.h"

#include <algorithm>
#include <limits>

#include "Classes/core/CountDown.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/Payment.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/ActivityState.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/LeagueState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/SocketClient.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/SentByLetter.h"
#include "Classes/net/records/TaskMessages.h"
#include "Classes/ui/ActivityHours.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/Evolution.h"
#include "Classes/ui/PowerRefill.h"
#include "Classes/ui/StageChances.h"
#include "Classes/ui/Swords.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/base/text_format.h"
#include "engine/director.h"

namespace {

// Turns a server's refusal into a message and, for some cases, into help. `showRefusal` decides
// whether the player is told and on which page; `showReason` looks for a row in `kReasons` and
// calls its handler with a `Case`. A `Case` only borrows the page and the refusal, so it must not
// be kept beyond the call. Handlers look at the player's state where the code alone says too
// little, and may pass a new `Case` with other words to another handler. The order of the rows
// matters and is checked when the program is compiled.
struct Case {
    Node& page;
    const Refusal& refusal;
    const char* words;
    Room room = {};  // the bag places that the action needs
};

// --- handlers: each shows the message for a case, and some also offer help

void box(const Case& it) {
    // Expects words in the row. Rows without words use handlers that can do without them, such as
    // `draw`, `gems` or `swords`.
    showNotice(LocalizedText(it.words));
}

void toast(const Case& it) {
    ShowLightweightNotification(LocalizedText(it.words));
}

// Says that a friend request has been sent. The chat says so itself as soon as it sends the request, so
// `showRefusal` doesn't call this function for the chat's requests.
void sent(const Case& it) {
    // `showRefusal` recognises these cases by the address of this function, so it must stay
    // separate although it only calls `toast`. A row with plain `toast` would be shown for the
    // chat's requests too.
    toast(it);
}

void number(const Case& it) {
    // Appends the code to the words, so that different unlisted codes can be told apart: code 12
    // gives the words followed by 12.
    ShowLightweightNotification(LocalizedText(it.words) + std::to_string(it.refusal.code));
}

// The page is a template argument because a row holds a plain function pointer, which has no place
// for a captured value. Each page used in the table thus gets a function of its own.
template <SCENE_ID page>
void leadTo(const Case& it) {
    ShowAlertView(LocalizedText(it.words), {{LocalizedText("alertview_confirm"), [] { BackToScene(page); }}});
}

void gems(const Case& it) {
    // The row may replace the usual words, as the one for a revival in the camp war does. Without
    // words the general text about missing gems is used.
    offerGems(it.words ? it.words : "lottery_token_is_not_enough");
}

void power(const Case& it) {
    // The row's words are shown only while purchases are left, since otherwise the limit is the
    // better explanation. The general row for used-up purchases has no words and so goes straight
    // to the limit.
    if (it.words && !isPowerUsedUp())
        return box(it);
    showPowerLimit();
}

// The only known reason is that the player's power is full.
void fullPower(const Case& it) {
    // Checked against the client's own state. If there is room for power after all, the row's
    // words would be wrong, so the general error is shown instead.
    if (roomForPower() == 0)
        return box(it);
    ShowLightweightNotification(LocalizedText("unknow_error"));
}

void room(const Case& it) {
    // The notice is for the case that the client still counts enough room although the server
    // refused. `it.room` says how many places the action needed; it keeps its default unless
    // `showRefusal` handles an order. The words may be null here.
    if (!lacksRoom(it.page, it.room, it.words))
        showNotice(LocalizedText(it.words ? it.words : "battle_menu_bag_is_full"));
}

// The reply gives no reason. Shows the general message only if the bags have room.
void storeFailure(const Case& it) {
    // Doesn't hand the row's words to `lacksRoom`, as `room` does: they are the general message
    // and belong to the other case.
    if (!lacksRoom(it.page, it.room))
        box(it);
}

// Either the spring is closed now, or the player has used it today.
void hotSpringClosed(const Case& it) {
    // The code is the same for both causes, so the client's own `isTaken` decides. Page and
    // refusal are passed on unchanged; only the words are swapped.
    toast({it.page, it.refusal, activityState().hotSpring.isTaken ? "reward_gone" : it.words});
}

// The reply gives no reason. `canDraw` checks the price and the room in the bags, and shows what is missing.
void draw(const Case& it) {
    // The refusal doesn't carry the kind of draw or whether ten were wanted, so both are read from
    // `drawState`, which must still hold the draw that was refused. If nothing is lacking, the
    // cause stays unknown.
    if (canDraw(it.page, drawState().m_lotterType, drawState().tenAtOnce))
        showNotice(LocalizedText("unknow_error"));
}

// When the server refuses, the platform's payment window is open already and may take the money nevertheless.
void payment(const Case&) {
    // There are three outcomes: nothing if the payment has arrived, a message that it is late
    // while it is still open, and the general error otherwise.
    if (!hasPaid())
        ShowLightweightNotification(LocalizedText(isPaymentOpen() ? "payment_late" : "unknow_error"));
}

void swords(const Case& it) {
    offerSwords(it.page);
}

void unclaimedBets(const Case&) {
    ShowAlertView(formatText(LocalizedText("bet_fail_have_betted_reward_info"),
                             TransformNumberIntoDigit(leagueState().acceptable_token())),
                  {{LocalizedText("alertview_confirm"), [] { JumpScene(SCENE_LEAGUE_BET_REWARDS); }}});
}

// The player has either as many bets as allowed, or one on this battle already.
void tooManyBets(const Case& it) {
    // A bet on the selected battle is looked for first, as it is the more precise cause. Without
    // one, the row's words about the limit apply.
    const bool isSecond = leagueState().GetBetDataByBattleId(leagueBetState().battle_id) != nullptr;
    showNotice(LocalizedText(isSecond ? "bet_fail_again" : it.words));
}

void nameError(const Case&) {
    showNotice("RegisterName unknow error.");
}

bool fightsForCamp(std::uint32_t cardId) {
    // Whether a card is in the camp war is judged by the members of the `TEAM_PVP` team. If there
    // is no such team, no card counts as held.
    const OneTeam* const team = g_team_manager.getTeamByType(TEAM_PVP);
    return team && std::ranges::find(team->members, cardId, &CardEquips::cardId) != team->members.end();
}

// Names what the player lacks. If he lacks nothing, one of the heroes to be consumed may be in the camp war.
void evolution(const Case& it) {
    // The refusal doesn't name the hero, so the one selected for evolution is looked up again. If
    // he is gone, a default `Evolution` takes his place, and the checks below need no test for
    // null.
    const CardData* const card =
        my_card_data_manager.GetByID(static_cast<std::uint32_t>(g_selected_evolution_id));
    const Evolution wanted = card ? evolutionOf(*card) : Evolution();
    // The client works out the requirements once more and names the first obstacle it finds. Only
    // if it finds none can the camp war be the cause.
    if (wanted.reason != EVOLVE_POSSIBLE)
        return showNotice(formatText(LocalizedText("evolve_not_yet"), ParseErrorCodeOfEvo(wanted.reason)));
    // One held card is enough, whichever of the required kinds it was found for.
    const bool isHeld = std::ranges::any_of(wanted.cards, [](const Evolution::Cards& one) {
        return std::ranges::any_of(one.found, fightsForCamp);
    });
    showNotice(LocalizedText(isHeld ? "ancientTeamSellErr" : it.words));
}

// Shows nothing if the page already shows how the war ended.
void warOver(const Case& it) {
    // The page counts as informed only if the battle's data is there and says that it is over.
    // Without data the player still gets the box that leads to the camp war.
    if (!g_ancient_battle_info || g_ancient_battle_info->state != AncientRuinsBattleInfo::isOver)
        leadTo<SCENE_CAMP_WAR>(it);
}

// Handles a reason that the client doesn't know.
void unknownReason(const Case& it) {
    showNotice(formatText(LocalizedText("battleDataError"), it.refusal.code));
}

// The reason follows from the player's own state, since servers may use different error codes for stages.
void stage(const Case& it) {
    // The refusal doesn't name the stage either; it is taken from the current selection. If that
    // stage isn't known, the player gets the message with the code.
    const BattleConfigStruct* const stage =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    // A nearby fight is explained by the stage's rules only if the selected opponent is a site.
    // For other nearby opponents the hours, chances and power of the stage are skipped.
    const bool isNearby = it.refusal.request == e_command::startNearbyBattle;
    if (stage && (!isNearby || g_select_LBS_player.kind == LBSPlayerInfoData::site)) {
        // The first check that holds decides. A closed stage therefore leads to the map even if
        // power is missing too, and the player isn't offered power for a fight that he can't
        // start.
        if (isClosedNow(*stage))
            return leadTo<SCENE_MAP>({it.page, it.refusal, "activity_error_time"});
        // The used-up chances have the same words in both cases, but the box leads back to where
        // the fight was chosen: exploring for a nearby one, the battle menu for others.
        if (chancesOn(*stage).isUsedUp())
            return isNearby ? leadTo<SCENE_EXPLORE>({it.page, it.refusal, "numNotEnough"})
                            : leadTo<SCENE_BATTLE_MENU>({it.page, it.refusal, "numNotEnough"});
        // Comes last, because it is the one obstacle here that the player can remove at once by a
        // purchase. The empty function means that there is nothing to refresh.
        if (CountDown::GetInstance()->get_player_power() < stage->need_power)
            return offerPower(it.page, {});
    }
    // Reached if the stage is unknown, if its rules don't apply, or if none of the three checks
    // explains the refusal.
    unknownReason(it);
}

void duel(const Case& it) {
    using enum BattleProgress::Refusal;
    // Binds by position, so this line depends on the order of the members in `Refusal`.
    const auto [request, reply, code] = it.refusal;
    if (code == tooOften)
        return leadTo<SCENE_FRIEND_BATTLE>({it.page, it.refusal, "friend_battle_tip_fail"});
    // Must stand before the general test for `shielded` below, which would otherwise send a player
    // who wanted revenge to the search for opponents.
    if (code == shielded && request == e_command::startRevenge)
        return leadTo<SCENE_PVP_REVENGE>({it.page, it.refusal, "rival_is_safe"});
    // `nobodyToFight` is treated like a shielded opponent only after `startPvpBattle`. After
    // another request it ends in the message with the code.
    const bool isMet = code == nobodyToFight && request == e_command::startPvpBattle;
    if (code == shielded || isMet)
        return leadTo<SCENE_PVP_FIND>({it.page, it.refusal, "rival_is_safe"});
    unknownReason(it);
}

// --- the list of cases

constexpr std::int64_t kAny = std::numeric_limits<std::int64_t>::min();

// One row of the table: what was refused, with which code, and who explains it. `show` is a plain
// function pointer, which lets the whole table be a constant that the compiler can check. `kAny`
// is the smallest 64-bit number, so that number can't be used as a code of its own.
struct Reason {
    // Both meanings share this field: `reasonOf` searches by request if the reply is `errorNo`,
    // and by reply otherwise.
    e_command about;  // the request that message 47 refuses (`errorNo`: any), or a reply with an error code
    std::int64_t code;
    void (*show)(const Case&);
    const char* words = nullptr;
};

// The first row that matches counts, so a row with `kAny` follows all others of its request or reply.
constexpr Reason kReasons[] = {
    // --- message 47
    {e_command::buyCardBag, ErrorNo::bagPurchasesUsedUp, box, "buy_bag_max_count"},
    {e_command::buyEquipBag, ErrorNo::bagPurchasesUsedUp, box, "buy_bag_max_count"},
    {e_command::buyPower, ErrorNo::refused, fullPower, "buy_power_refuse_info"},
    {e_command::drawLottery, ErrorNo::freeDrawFailed, box, "FreeLotteryFail"},
    {e_command::drawLottery, ErrorNo::freeDrawNotYet, box, "FreeLotteryFail"},
    {e_command::drawLottery, kAny, draw},
    {e_command::claimSeasonAward, kAny, box, "PVPRewardReceiveFailed"},
    {e_command::getRevengeTarget, kAny, toast, "revenge_settled"},
    {e_command::startRevenge, ErrorNo::noSuchPlayer, leadTo<SCENE_PVP_LOG>, "revenge_settled"},
    {e_command::startBattle, kAny, unknownReason},
    {e_command::startNearbyBattle, kAny, unknownReason},
    {e_command::startPvpBattle, kAny, unknownReason},
    {e_command::startRevenge, kAny, unknownReason},
    {e_command::startFriendBattle, kAny, unknownReason},
    {e_command::startStrangerBattle, kAny, unknownReason},
    {e_command::attackInCampWar, kAny, unknownReason},
    {e_command::refillSwords, kAny, box, "PVPSowrdBuyError"},
    {e_command::findOpponent, kAny, box, "GoldInsufficient"},
    {e_command::getFormation, kAny, toast, "cannot_find_player"},
    {e_command::getLeagueReplay, kAny, toast, "league_can_not_replay"},
    {e_command::sendChat, kAny, toast, "chat_unsent"},
    {e_command::orderStoreItem, kAny, payment},
    {e_command::composeEquip, ErrorNo::bagIsFull, room, "battle_equip_bag_is_full"},
    {e_command::claimLeagueAward, ErrorNo::bagIsFull, room, "battle_equip_bag_is_full"},
    {e_command::claimLeagueAward, kAny, toast, "reward_gone"},
    {e_command::claimTenDraws, kAny, toast, "reward_gone"},
    {e_command::errorNo, ErrorNo::tooFewGems, gems},
    {e_command::errorNo, ErrorNo::leadershipExceeded, box, "error_leadership"},
    {e_command::errorNo, ErrorNo::powerPurchasesUsedUp, power},
    {e_command::errorNo, ErrorNo::bagIsFull, room},
    {e_command::errorNo, ErrorNo::friendRequestSent, sent, "request_has_been_sent"},
    {e_command::errorNo, ErrorNo::noSuchPlayer, toast, "cannot_find_player"},
    {e_command::errorNo, ErrorNo::theirFriendsAreFull, toast, "target_player_friends_full"},
    {e_command::errorNo, ErrorNo::ownFriendsAreFull, toast, "self_friends_full"},
    {e_command::errorNo, ErrorNo::notOneself, toast, "can_not_add_self"},
    {e_command::errorNo, ErrorNo::friendRequestAlreadySent, sent, "request_has_been_sent"},
    {e_command::errorNo, ErrorNo::friendFailed, sent, "request_has_been_sent"},

    // --- fights
    {e_command::battleProgress, kAny, stage},
    {e_command::nearbyBattleProgress, kAny, stage},
    {e_command::pvpBattleProgress, kAny, duel},
    {e_command::startPvpResult, kAny, swords},
    {e_command::resetBattleResult, kAny, box, "numNotEnough"},
    {e_command::ancientRuinsBattleProgress, AncientRuinsBattleProgress::isDead, leadTo<SCENE_CAMP_WAR>,
     "AncientPlayerDeadReqBattleTip"},
    {e_command::ancientRuinsBattleProgress, AncientRuinsBattleProgress::badTeam, leadTo<SCENE_CAMP_WAR>,
     "AncientBattleTeamErr"},
    {e_command::ancientRuinsBattleProgress, AncientRuinsBattleProgress::isOver, warOver,
     "AncientBattleFinshTip"},
    {e_command::ancientRuinsBattleProgress, AncientRuinsBattleProgress::towerFallen, leadTo<SCENE_CAMP_WAR>,
     "AncientReqBattleTowerErr"},
    {e_command::ancientRuinsBattleProgress, kAny, toast, "AncientReqBattleProgressErr"},
    {e_command::reqAncientRevive, ReqAncientRevive::tooFewGems, gems, "AncientBattleReviveTokenErr"},
    {e_command::reqAncientRevive, ReqAncientRevive::isAlive, toast, "AncientBattleReviveIgnore"},
    {e_command::reqAncientRevive, ReqAncientRevive::isOver, toast, "AncientBattleReviveBattleOver"},
    {e_command::reqAncientRevive, kAny, toast, "AncientBattleReviveUnknowErr"},
    {e_command::ackFillPvpSword, AckFillPvpSword::tooFewGems, gems},
    {e_command::ackFillPvpSword, AckFillPvpSword::full, box, "ReStoreChallengeSwordMax"},
    {e_command::ackFillPvpSword, kAny, box, "PVPSowrdBuyError"},
    {e_command::ackLBSList, kAny, box, "GoldInsufficient"},
    {e_command::towerReset, ResponseDeadModeInfo::tooFewGems, gems, "buy_gift_failed_2"},
    {e_command::towerReset, ResponseDeadModeInfo::noneLeft, toast, "babel_tower_battle_reset_fail"},

    // --- the league
    {e_command::betResult, BetResult::tooFewGems, gems, "bet_fail_not_enough_token"},
    {e_command::betResult, BetResult::rewardsWait, unclaimedBets},
    {e_command::betResult, BetResult::tooMany, tooManyBets, "bet_fail_max_bet"},
    {e_command::betResult, BetResult::tooLate, box, "bet_fail_invalid_time"},
    {e_command::betResult, BetResult::onOneself, box, "bet_fail_bet_self"},
    {e_command::betResult, BetResult::aboveLevel, box, "bet_fail_token_level"},
    {e_command::betResult, BetResult::noSuchStake, box, "bet_fail_token_num"},
    {e_command::betResult, kAny, toast, "unknow_error"},

    // --- heroes and gear
    {e_command::sellCardResult, SellCardResult::inCampWar, box, "ancientTeamSellErr"},
    {e_command::sellCardResult, kAny, box, "alertview_sell_card_fail"},
    {e_command::strengthenResult, StrengthenResult::inCampWar, box, "ancientTeamSellErr"},
    {e_command::cardDecomposeResult, CardDecomposeResult::inCampWar, box, "ancientTeamSellErr"},
    {e_command::cardComposeResult, kAny, toast, "ItemInsufficient"},
    {e_command::cardsTransformed, kAny, toast, "transform_messagebox_error"},
    {e_command::trainCardResult, kAny, box, "failed"},
    {e_command::evolveResult, kAny, evolution, "EvoFailed"},
    {e_command::ackEquipEvolve, AckEquipEvolve::atItsHighest, toast, "eEquipEvolveErr_MaxLevel"},
    {e_command::ackEquipEvolve, AckEquipEvolve::playerTooYoung, toast,
     "eEquipEvolveErr_PlayerNotEnoughLevel"},
    {e_command::ackEquipEvolve, AckEquipEvolve::tooLittleGold, toast, "eEquipEvolveErr_NotEnoughMoney"},
    {e_command::ackEquipEvolve, kAny, toast, "equip_Error_failed"},
    {e_command::ackEquipSkillUp, AckEquipSkillUp::materialsMissing, box, "EquipSkillMaterialErr"},
    {e_command::ackEquipSkillUp, AckEquipSkillUp::atItsLimit, box, "EquipSkillLevelErr"},
    {e_command::ackEquipSkillUp, AckEquipSkillUp::tooLittleGold, box, "EquipSkillGoldErr"},
    {e_command::ackAddMaterial, AckAddMaterial::tooFewGems, gems, "buy_gift_failed_2"},
    {e_command::equipComposeResponse, kAny, box, "composeFail"},
    {e_command::setTeamResult, SetTeamResult::wornTwice, toast, "equip_mutex_tip"},

    // --- the store and the draws
    {e_command::buyPowerResult, kAny, power, "failed"},
    {e_command::ackEquipBuyBag, AckEquipBuyBag::noneLeft, toast, "buy_bag_max_count"},
    {e_command::ackEquipBuyBag, kAny, box, "failed"},
    {e_command::buyBagResult, kAny, box, "failed"},
    {e_command::lotteryResponse, kAny, box, "failed"},
    {e_command::changeMyLotteryPoolResult, kAny, box, "failed"},
    {e_command::buyItemResult, BuyItemResult::tooFewGems, gems, "BuyHonorStoreErrToken"},
    {e_command::buyItemResult, kAny, toast, "PurchaseFailed"},
    {e_command::buyRandStoreItemResult, BuyRandStoreItemResult::soldOut, box, "BuyHonorStoreErrNoGoods"},
    {e_command::buyRandStoreItemResult, BuyRandStoreItemResult::notOffered, box,
     "BuyHonorStoreErrNotInStore"},
    {e_command::buyRandStoreItemResult, BuyRandStoreItemResult::tooLittleGold, box, "BuyHonorStoreErrGold"},
    {e_command::buyRandStoreItemResult, BuyRandStoreItemResult::tooFewGems, gems, "BuyHonorStoreErrToken"},
    {e_command::buyRandStoreItemResult, BuyRandStoreItemResult::tooLittleHonor, box, "BuyHonorStoreErrHonor"},
    {e_command::buyRandStoreItemResult, BuyRandStoreItemResult::boughtAlready, box,
     "BuyHonorStoreErrAlreadyBuy"},
    {e_command::buyRandStoreItemResult, kAny, storeFailure, "BuyHonorStoreErrSystem"},
    {e_command::randMyStoreResult, RandMyStoreResult::tooFewGems, gems, "RefreshStoreTokenNotEnough"},
    {e_command::randMyStoreResult, RandMyStoreResult::noMoreToday, box, "RefreshStoreTimesOver"},
    {e_command::buyVipGiftResult, buy_vip_gift_result::levelTooLow, box, "buy_gift_failed_1"},
    {e_command::buyVipGiftResult, buy_vip_gift_result::tooFewGems, gems, "buy_gift_failed_2"},
    {e_command::buyVipGiftResult, buy_vip_gift_result::boughtAlready, box, "buy_gift_failed_3"},
    {e_command::buyVipGiftResult, buy_vip_gift_result::bagIsFull, room, "buy_gift_failed_4"},
    {e_command::buyVipGiftResult, kAny, box, "buy_gift_failed_5"},

    // --- rewards; they may have been taken on another device
    {e_command::resultTaskReward, kSentByLetter, toast, "reward_sent"},
    {e_command::resultTaskReward, kAny, toast, "reward_gone"},
    {e_command::getFieldRewardsResult, kAny, toast, "reward_gone"},
    {e_command::ackConsumeTotalReward, kSentByLetter, toast, "reward_sent"},
    {e_command::ackConsumeTotalReward, kAny, toast, "reward_gone"},
    {e_command::ackSingleRechargeReward, kSentByLetter, toast, "reward_sent"},
    {e_command::ackSingleRechargeReward, kAny, toast, "reward_gone"},
    {e_command::ackHotSpring, AckHotSpring::notNow, hotSpringClosed, "activity_error_time"},
    {e_command::ackHotSpring, AckHotSpring::powerIsFull, toast, "powerHasMax"},
    {e_command::buyOfflinePowerResult, BuyOfflinePowerResult::noneLeft, box,
     "acticity_offline_buy_count_err"},
    {e_command::buyOfflinePowerResult, BuyOfflinePowerResult::tooFewGems, gems,
     "acticity_offline_diamond_not_enough"},
    {e_command::buyOfflinePowerResult, BuyOfflinePowerResult::powerIsFull, box, "buy_power_refuse_info"},
    {e_command::buyOfflinePowerResult, kAny, box, "acticity_offline_power_fail"},

    // --- friends, letters and names
    {e_command::ackReferrer, AckReferrer::noSuchPlayer, toast, "cannot_find_player"},
    {e_command::agreeAddFriendResult, AgreeAddFriendResult::ownListIsFull, toast, "self_friends_full"},
    {e_command::agreeAddFriendResult, AgreeAddFriendResult::theirListIsFull, toast,
     "target_player_friends_full"},
    {e_command::agreeAddFriendResult, AgreeAddFriendResult::noSuchPlayer, toast, "cannot_find_player"},
    {e_command::givePowerToFriendResult, kAny, toast, "failed"},
    {e_command::receivePowerFromFriendResult, kAny, toast, "failed"},
    {e_command::giveFriendItemResult, GiveFriendItemResult::noFriend, toast,
     "friend_demand_tip_fail_nofriend"},
    {e_command::giveFriendItemResult, GiveFriendItemResult::offline, toast,
     "friend_demand_tip_fail_friendoffline"},
    {e_command::giveFriendItemResult, GiveFriendItemResult::friendHasEnough, toast,
     "friend_demand_tip_fail_friendmaxtimes"},
    {e_command::giveFriendItemResult, GiveFriendItemResult::notWishedFor, toast,
     "friend_demand_tip_fail_nogift"},
    {e_command::giveFriendItemResult, GiveFriendItemResult::givenEnough, toast, "friend_gifts_used_up"},
    {e_command::giveFriendItemResult, kAny, number, "friend_demand_tip_fail_default"},
    {e_command::ackMailAnnex, AckMailAnnex::bagIsFull, room},
    {e_command::ackMailAnnex, AckMailAnnex::refused, toast, "reward_gone"},
    {e_command::ackDeleteMail, kAny, toast, "mail_del_read_err"},
    {e_command::ackDeleteReadMail, kAny, toast, "mail_del_read_err"},
    {e_command::responseRename, ResponseRename::nameTaken, box, "Err_name_exist"},
    {e_command::responseRename, ResponseRename::hasPlayer, box, "Err_device_id_exist"},
    {e_command::responseRename, ResponseRename::nameBanned, box, "Err_name_banword"},
    {e_command::responseRename, ResponseRename::notFreeAnyMore, box, "free_name_used"},
    {e_command::responseRename, kAny, nameError},
    {e_command::renameByTokenResult, RenameByTokenResult::tooFewGems, gems, "TokenRenameTokenNotEnoughErr"},
    {e_command::renameByTokenResult, RenameByTokenResult::nameTaken, box, "Err_name_exist"},
    {e_command::renameByTokenResult, RenameByTokenResult::nameBanned, box, "Err_name_banword"},
    {e_command::renameByTokenResult, RenameByTokenResult::sameName, box, "TokenRenameSameNameErr"},
};

// Compares each row with all rows above it. A row is out of reach if an earlier one has the same
// `about` and either the same code or `kAny`, because `find` stops at the first match. Rows for a
// request and rows for `errorNo` differ in `about` and so don't disturb each other.
constexpr bool everyRowIsReachable() {
    for (const Reason* row = std::begin(kReasons); row != std::end(kReasons); ++row)
        for (const Reason* above = std::begin(kReasons); above != row; ++above)
            if (above->about == row->about && (above->code == kAny || above->code == row->code))
                return false;
    return true;
}
// Stops the build if a row is put in the wrong place: for instance, a row for `claimLeagueAward`
// with a certain code must stand above the one with `kAny`. Two constants of the same value under
// one request or reply are caught as well.
static_assert(everyRowIsReachable());

// Returns the first row that fits, or null. The table exists for the whole run of the program, so
// the pointer may be kept.
const Reason* find(e_command about, std::int64_t code) {
    const auto reason = std::ranges::find_if(kReasons, [&](const Reason& one) {
        return one.about == about && (one.code == code || one.code == kAny);
    });
    return reason == std::end(kReasons) ? nullptr : &*reason;
}

const Reason* reasonOf(const Refusal& refusal) {
    // A reply of its own kind already tells what was refused, so the request isn't looked at and
    // the general `errorNo` rows don't apply.
    if (refusal.reply != e_command::errorNo)
        return find(refusal.reply, refusal.code);
    // Rows for the request go before the general ones. `composeEquip` has a row for `bagIsFull`
    // alone, so `tooFewGems` falls through to the general row and offers gems. `claimLeagueAward`
    // ends with a `kAny` row, which catches each remaining code, so no general row is used for it.
    // Adding a `kAny` row to a request therefore switches the general help off for that request.
    const Reason* const own = find(refusal.request, refusal.code);
    return own ? own : find(e_command::errorNo, refusal.code);
}

}  // namespace

void showReason(Node& page, const Refusal& refusal, const Room& room) {
    // The row's words and the needed room are put together with the page here, so the table itself
    // can stay free of anything that changes at run time.
    if (const Reason* const reason = reasonOf(refusal))
        return reason->show({page, refusal, reason->words, room});
    // No row fits. Message 47 then gives the general error, and a reply of another kind says that
    // the action failed.
    const bool isError = refusal.reply == e_command::errorNo;
    ShowLightweightNotification(LocalizedText(isError ? "unknow_error" : "failed"));
}

void showRefusal(const Refusal& refusal) {
    // The refusal doesn't say who asked or whether the player is waiting. The question that has
    // just been answered tells the first, `WaitProgress` the second.
    const Question& question = SocketClient::GetInstance()->answered()->question;
    // A `startBattle` that isn't an order is dropped here even if it has an asker. One that is an
    // order goes on and gets its message.
    const bool isLaterWave = question.command == e_command::startBattle && !question.isOrder;
    if (!question.asker || isLaterWave)  // the login or the battle handles the refusal itself
        return;
    // Null if the player wasn't made to wait for this request.
    const WaitProgress* const wait = WaitProgress::answered();
    // After an order the page is refreshed first, and the reason is shown on the page that the
    // callback receives. The refusal and the room are captured by value, so the callback doesn't
    // depend on `wait` or on this call's argument still being there.
    if (wait && wait->wasOrder())
        return wait->refreshPage(
            [refusal, room = wait->neededRoom()](Node& page) { showReason(page, refusal, room); });
    const Reason* const reason = reasonOf(refusal);
    // A player who waited gets a message in any case, if need be the general one. For a request in
    // the background a code without a row stays silent, so that he isn't troubled with an error
    // about something he didn't notice. No room is passed on here, so handlers work with the
    // default.
    if (wait || (reason && reason->show != sent))  // see `sent`
        showReason(pageInSight(), refusal);
}

// Gives the page that messages and boxes attach to. It returns a reference, so there must be a
// running scene whenever there is no page layer, such as when a scene is shown that has none.
Node& pageInSight() {
    if (Layer* const page = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer())
        return *page;
    return *engine::director().runningScene();
}
