// The table of messages: their numbers and records, and the callbacks for what the server sends.
#pragma once

#include <type_traits>

#include "Classes/net/Command.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/LeagueMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/net/records/SocialRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/net/records/TaskMessages.h"
#include "Classes/net/records/TeamRecords.h"

// A list of types and nothing else: the object is empty, and the rows exist only as template
// arguments. Functions take a `MessageRows<Row...>` by value so that the compiler can deduce the
// rows from it, which costs nothing at run time. Since these are template arguments, the last row
// of a table must not be followed by a comma.
template <class... Row>
struct MessageRows {};

// Ties a message's number to the type of its body at compile time. It offers the names `Record`
// and `number`, as `Reply` does, so `visitRecords` and `holdsRecord` work on both tables. The
// record has to be given by hand, because a request has no callback from which it could be
// deduced. Two numbers may share a record: `StartPvpBattle` serves `startPvpBattle`,
// `startFriendBattle` and `startStrangerBattle`.
template <e_command command, class R>
struct Request {
    using Record = R;
    // Belongs to the type, so code that has only the row's type, such as `visitRecords`, can read
    // it without an object and in constant expressions.
    static constexpr e_command number = command;
};

namespace detail {
// Finds the type of a message's body from the type of its listener, so that a row of `Replies`
// needn't repeat it and the two can't disagree. This general case applies when neither
// specialization below matches. That happens for a callback without a parameter, such as
// `OnEquipPaperComposeCallback`, and for the type of `nullptr`, when a row has neither callback
// nor handler.
template <class Listener>
struct RecordOf {
    using Type = void;  // a message without a body
};
// Matches a pointer to an observer's callback and takes `R` from the parameter. For example,
// `&IEventObserver::OnLoginCallBack` has the type `void (IEventObserver::*)(LoginResult&)`, so the
// body of `loginResult` is a `LoginResult`. The reference is part of the pattern and isn't part of
// `Type`, so `Type` can be used to create a record.
template <class R>
struct RecordOf<void (IEventObserver::*)(R&)> {
    using Type = R;
};
// Matches a pointer to a member of `PushHandlers` whose type is `Handler<R>`. Rows made with
// `Push` get their record here, as they have no callback. A member of another type would fall
// through to the general case, and its message would lose its body without an error at this point.
template <class R>
struct RecordOf<PushHandlers::Handler<R> PushHandlers::*> {
    using Type = R;
};
}  // namespace detail

// A message with the observers' callback, and the push handler that gets it if there is no observer.
template <e_command command, auto callbackOrNull, auto pushOrNull = nullptr, bool isPacked = false>
struct Reply {
    using Record = typename detail::RecordOf<
        std::conditional_t<callbackOrNull == nullptr, decltype(pushOrNull), decltype(callbackOrNull)>>::Type;
    // The callback decides the record if there is one; only a row with a null callback asks the
    // push handler. The rows `playerInfo` and `monthCard` have both, so their handlers must take
    // the same record as their callbacks. A callback entered under the wrong number still
    // compiles, because the record follows from the callback and isn't compared with the number.
    static constexpr e_command number = command;
    // Declared `auto` because the type changes from row to row: each record gives another type of
    // member pointer, and a row without a callback holds a plain `nullptr`. Code that uses it has
    // to test for null at compile time, since calling through a `nullptr_t` doesn't compile.
    static constexpr auto callback = callbackOrNull;
    // Null unless the row names a handler. Like `callback`, it's a pointer to a member, so it
    // needs a `PushHandlers` object before it leads to a handler.
    static constexpr auto push = pushOrNull;
    // Belongs to the message and not to its record. `FriendsList`, for instance, comes plain as
    // `friendsList` but compressed as `friendRequests`. The flag must agree with what the server
    // does for that number: if it's wrong, compressed bytes are read as a record, or plain ones
    // are unpacked. It's the last parameter and false by default, so most rows don't mention it.
    static constexpr bool packed = isPacked;  // the server sends the message compressed
};
// Short for a compressed message with an observer's callback. It fixes the push handler to null,
// so a compressed message that also needs a handler must be written as a full `Reply` with all
// four arguments.
template <e_command command, auto callback>
using Packed = Reply<command, callback, nullptr, true>;
// Short for a message that goes to a push handler and has no callback in the observers. Because
// the callback is null, `Reply` takes the record from the handler: `Push<e_command::notifyVipExp,
// &PushHandlers::vipExp>` gets whatever record `vipExp` handles. If screens should hear of such a
// message as well, its row has to become a `Reply` with both, as for `monthCard`.
template <e_command command, auto push>
using Push = Reply<command, nullptr, push>;
// A message that the game doesn't use.
template <e_command command, class R = void>
struct Ignored : Reply<command, nullptr> {
    using Record = R;
};

// clang-format off

// --- what the client asks; a request without a row has no body
using Requests = MessageRows<
    Request<e_command::developerPlayerInfo, MyPlayerInfo>,
    Request<e_command::login, Login>,
    Request<e_command::registerPlayer, Register>,
    Request<e_command::getPlayerInfo, GetMyPlayerInfo>,
    Request<e_command::getCards, GetMyCards>,
    Request<e_command::getItems, GetMyItems>,
    Request<e_command::startBattle, StartBattle>,
    Request<e_command::getBattleTeam, GetMyBattleTeam>,
    Request<e_command::getFinishedBattles, GetMyFinishBattles>,
    Request<e_command::claimFieldReward, GetFieldRewards>,
    Request<e_command::getFieldsWithReward, GetHasFieldsReward>,
    Request<e_command::strengthen, Strengthen>,
    Request<e_command::evolve, Evolve>,
    Request<e_command::drawLottery, LotteryRequest>,
    Request<e_command::sellCards, SellCard>,
    Request<e_command::buyPower, ReqBuyPower>,
    Request<e_command::buyCardBag, ReqBuyBag>,
    Request<e_command::skillUp, ReqSkillUp>,
    Request<e_command::decomposeCard, CardDecompose>,
    Request<e_command::composeCard, CardCompose>,
    Request<e_command::getCardRecord, GetMyCardRecord>,
    Request<e_command::getFriends, FriendsList>,
    Request<e_command::addFriend, AddFriend>,
    Request<e_command::deleteFriend, DelFriend>,
    Request<e_command::getFriendRequests, FriendsList>,
    Request<e_command::acceptFriend, AgreeAddFriend>,
    Request<e_command::refuseFriend, DenyAddFriend>,
    Request<e_command::getTasks, GetMyTask>,
    Request<e_command::claimTaskReward, ReqGetTaskReward>,
    Request<e_command::startPvpBattle, StartPvpBattle>,
    Request<e_command::getRankList, ReqRankList>,
    Request<e_command::bindAccount, AccountBinding>,
    Request<e_command::loginBound, LoginWithBindingAccount>,
    Request<e_command::checkVersion, CheckVersion>,
    Request<e_command::orderStoreItem, ReqStoreItemOrder>,
    Request<e_command::getPowerBuyCount, PowerBuyCount>,
    Request<e_command::getRevengeTarget, ReqRevenge>,
    Request<e_command::startRevenge, ReqRevengeBattle>,
    Request<e_command::givePower, GivePowerToFriend>,
    Request<e_command::acceptPower, ReceivePowerFromFriend>,
    Request<e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount>,
    Request<e_command::startNearbyBattle, ReqLBSBattle>,
    Request<e_command::getMonthCard, AckMonthlyAwardLastDay>,
    Request<e_command::uploadReceipt, AppleReceiptInfo>,
    Request<e_command::getPlatformUser, RequestThirdPartyUserInfo>,
    Request<e_command::sellEquips, SellEquip>,
    Request<e_command::upgradeEquip, ReqEquipEvolve>,
    Request<e_command::resetBattle, ReqResetBattle>,
    Request<e_command::buyEquipBag, ReqBuyBag>,
    Request<e_command::buyVipGift, buy_vip_gift>,
    Request<e_command::getLotteryMode, GetLotteryModeInfo>,
    Request<e_command::placeBet, BetOnLeagureBattle>,
    Request<e_command::claimBetReward, ReqBetLeagureReward>,
    Request<e_command::getLeagueReplay, RequestLeagureBattleProgress>,
    Request<e_command::claimLeagueAward, ReqLeagureAward>,
    Request<e_command::getFormation, ReqPVPFormat>,
    Request<e_command::setServerRecord, UserDefine>,
    Request<e_command::exchangeCards, CardExchange>,
    Request<e_command::composeEquip, EquipComposeRequst>,
    Request<e_command::trainCard, TrainCard>,
    Request<e_command::claimSingleRecharge, ReqSingleRechargeReward>,
    Request<e_command::equipSkillUp, ReqEquipSkillUp>,
    Request<e_command::buyMaterials, ReqAddMaterial>,
    Request<e_command::takeMailAnnex, ReqMailAnnex>,
    Request<e_command::deleteMail, ReqDeleteMail>,
    Request<e_command::transformCards, AckTranslateCardAttr>,
    Request<e_command::markMailRead, ReqMailHasRead>,
    Request<e_command::claimRebate, ReqConsumeTotalReward>,
    Request<e_command::setReferrer, ReqAddReferrer>,
    Request<e_command::getWishes, ReqPlayerRequestItems>,
    Request<e_command::setWishes, PlayerRequestItems>,
    Request<e_command::giveItem, GiveFriendItem>,
    Request<e_command::setTeam, OneTeam>,
    Request<e_command::getFriendFormation, ReqFriendBattleInfo>,
    Request<e_command::startFriendBattle, StartPvpBattle>,
    Request<e_command::renamePlayer, RequestRename>,
    Request<e_command::attackInCampWar, AncientAttack>,
    Request<e_command::buyHonorItem, BuyRandStoreItem>,
    Request<e_command::sendChat, SendChat>,
    Request<e_command::renameForGems, RenameByToken>,
    Request<e_command::buyItem, BuyItem>,
    Request<e_command::getStrangerFormation, ReqFriendBattleInfo>,
    Request<e_command::startStrangerBattle, StartPvpBattle>
>;

// --- what the server sends, in the order of the numbers
using Replies = MessageRows<
    Reply<e_command::loginResult, &IEventObserver::OnLoginCallBack>,
    Reply<e_command::registerResult, &IEventObserver::OnRegisterInfoCallBack>,
    Reply<e_command::playerInfo, &IEventObserver::OnPlayInfoCallBack, &PushHandlers::playerInfo>,
    Packed<e_command::myCards, &IEventObserver::OnMyCardsCallBack>,
    Packed<e_command::myItems, &IEventObserver::OnMyItemsCallback>,
    Packed<e_command::battleProgress, &IEventObserver::OnBattleInfoCallBack>,
    Reply<e_command::myBattleTeam, &IEventObserver::OnMyBattleTeamCallBack>,
    Packed<e_command::myFinishBattles, &IEventObserver::OnGetFinishBattleCallBack>,
    Reply<e_command::getFieldRewardsResult, &IEventObserver::OnGetFieldRewardsCallback>,
    Reply<e_command::getHasFieldsRewardResult, &IEventObserver::OnGetHasRewardField>,
    Reply<e_command::strengthenResult, &IEventObserver::OnStrengResultCallback>,
    Reply<e_command::evolveResult, &IEventObserver::OnEvolutionResultCallback>,
    Reply<e_command::lotteryResponse, &IEventObserver::OnLotterResultCallback>,
    Reply<e_command::sellCardResult, &IEventObserver::OnSellCardsMessageCallBack>,
    Reply<e_command::buyPowerResult, &IEventObserver::OnBuyPowerResultCallback>,
    Reply<e_command::buyBagResult, &IEventObserver::OnBuyBagResultCallback>,
    Reply<e_command::skillUpResult, &IEventObserver::OnSkillUpCallback>,
    Reply<e_command::cardDecomposeResult, &IEventObserver::OnCardDecomposeResultCallback>,
    Reply<e_command::cardComposeResult, &IEventObserver::OnCardComposeResultCallback>,
    Packed<e_command::myCardRecordResult, &IEventObserver::OnMySignCardsCallback>,
    Reply<e_command::errorNo, &IEventObserver::OnQuestErrorCallback>,
    Reply<e_command::friendsList, &IEventObserver::OnMyFriendListCallback>,
    Reply<e_command::friendDeleted, &IEventObserver::OnDelFriendResultCallback>,
    Packed<e_command::friendRequests, &IEventObserver::OnAskFriendListCallback>,
    Reply<e_command::agreeAddFriendResult, &IEventObserver::OnAgreeAddFriendCallback>,
    Reply<e_command::friendRefused, &IEventObserver::OnRefuseAddFriendCallback>,
    Packed<e_command::pushBattleFriend, &IEventObserver::OnHelpFreindCallback>,
    Packed<e_command::resultMyTask, &IEventObserver::OnMyTaskListCallback>,
    Reply<e_command::resultTaskReward, &IEventObserver::OnTaskRewardCallback>,
    Push<e_command::notifyFinishTask, &PushHandlers::taskFinished>,
    Push<e_command::notifyTaskProcess, &PushHandlers::taskProgress>,
    Packed<e_command::pvpBattleProgress, &IEventObserver::OnPVPBattleInfoCallBack>,
    Packed<e_command::ackPVPMatch, &IEventObserver::OnAckPVPMatchCallback>,
    Packed<e_command::ackRankList, &IEventObserver::OnAckPVPRankListCallback>,
    Reply<e_command::ackSelfRankInfo, &IEventObserver::OnAckSelfRankInfoCallback>,
    Reply<e_command::ackFillPvpSword, &IEventObserver::OnAckFillPvpSwordCallback>,
    Reply<e_command::ackReceiveSeasonAward, &IEventObserver::OnAckReceiveSeasonAwardCallback>,
    Reply<e_command::accountBindingResult, &IEventObserver::OnAccountBindingCallBack>,
    Reply<e_command::startPvpResult, &IEventObserver::OnAckStartPvpResultCallback>,
    Ignored<e_command::bulletin, Bulletin>,
    Reply<e_command::resultCheckVersion, &IEventObserver::OnCheckVersionCallback>,
    Reply<e_command::setBattleTeamResult, &IEventObserver::OnSetMyBattleTeamResultCallBack>,
    Packed<e_command::storeItems, &IEventObserver::OnCheckStoreItemListCallBack>,
    Reply<e_command::storeItemOrder, &IEventObserver::OnStoreItemOrderCallBack>,
    Reply<e_command::orderPaySuccess, &IEventObserver::OnOrderPaySuccess>,
    Reply<e_command::orderPayReceived, &IEventObserver::OnOrderPayRecevied>,
    Reply<e_command::powerBuyCount, &IEventObserver::OnPowerCountCallback>,
    Reply<e_command::ackPvpWarReport, &IEventObserver::OnAckPVPReportCallback>,
    Reply<e_command::revengeMatch, &IEventObserver::OnAckPVPRevengeBattleArrayCallback>,
    Reply<e_command::givePowerToFriendResult, &IEventObserver::OnGivePowerToFriendCallback>,
    Push<e_command::notifyFriendGivePower, &PushHandlers::friendGavePower>,
    Reply<e_command::receivePowerFromFriendResult, &IEventObserver::OnAcceptPowerFromFriendCallback>,
    Reply<e_command::powerCounters, &IEventObserver::OnGiveAndRecivePowerInfoCallback>,
    Push<e_command::notifyVipExp, &PushHandlers::vipExp>,
    Reply<e_command::ackLBSList, &IEventObserver::OnAskLBSListCallBack>,
    Packed<e_command::nearbyBattleProgress, &IEventObserver::OnLBSBattleResultCallback>,
    Reply<e_command::monthCard, &IEventObserver::OnMonthBuyStatusCallback, &PushHandlers::monthCard>,
    Push<e_command::notifyPvpAttackCD, &PushHandlers::pvpShield>,
    Push<e_command::appleReceiptInfoReceived, &PushHandlers::receiptVerdict>,
    Push<e_command::requestThirdPartyUserInfoResult, &PushHandlers::platformUser>,
    Packed<e_command::ackMyEquip, &IEventObserver::OnMyEquipListCallback>,
    Reply<e_command::changeEquipPosResult, &IEventObserver::OnAckChangeEquipPosCallback>,
    Reply<e_command::sellEquipResult, &IEventObserver::OnSellEquipmentCallback>,
    Reply<e_command::ackEquipEvolve, &IEventObserver::OnEquipStrengCallback>,
    Reply<e_command::resetBattleResult, &IEventObserver::OnResetBattleCallback>,
    Reply<e_command::ackEquipBuyBag, &IEventObserver::OnBuyEquipBagResultCallback>,
    Reply<e_command::couponResult, &IEventObserver::OnCouponRequestCallback>,
    Reply<e_command::myVipGiftInfo, &IEventObserver::OnMyVipGiftStatusCallback>,
    Packed<e_command::buyVipGiftResult, &IEventObserver::OnBuyVipGiftCallback>,
    Reply<e_command::leagureInfo, &IEventObserver::OnLeagueInfoCallback>,
    Reply<e_command::changeMyLotteryPoolResult, &IEventObserver::OnChangeLotteryPoolCallback>,
    Reply<e_command::lotteryModeInfo, &IEventObserver::OnLotteryModeInfoCallback>,
    Reply<e_command::myLotteryPool, &IEventObserver::OnGetMyLotteryPoolCallback>,
    Reply<e_command::betResult, &IEventObserver::OnBetResult>,
    Reply<e_command::ackBetLeagureList, &IEventObserver::OnLeagueBettedListCallBack>,
    Reply<e_command::ackBetLeagureReward, &IEventObserver::OnBetReward>,
    Reply<e_command::ackLeagureAwardList, &IEventObserver::OnLeagueRewardInfoCallback>,
    Packed<e_command::ackLeagureBattleProgress, &IEventObserver::OnLeagueBattleProgressCallBack>,
    Reply<e_command::ackLeagureAward, &IEventObserver::OnGetLeagueRewardCallback>,
    Packed<e_command::resPVPFormat, &IEventObserver::OnAckTop100PlayerInfoCallback>,
    Reply<e_command::userDefineSets, &IEventObserver::OnServerRecordCallback>,
    Ignored<e_command::serverRecordSet>,
    Push<e_command::broadcasts, &PushHandlers::broadcasts>,
    Reply<e_command::cardExchangeResponse, &IEventObserver::OnExchangeCardCallback>,
    Reply<e_command::equipComposeResponse, &IEventObserver::OnEquipComposeCallback>,
    Reply<e_command::equipPaperComposed, &IEventObserver::OnEquipPaperComposeCallback>,
    Reply<e_command::ackHotSpring, &IEventObserver::OnHotSpringRewardCallback>,
    Reply<e_command::ackHotSpringState, &IEventObserver::OnHotSpringStateCallback>,
    Reply<e_command::trainCardResult, &IEventObserver::OnTrainCardCallback>,
    Reply<e_command::ackSingleRechargeRecord, &IEventObserver::OnSingleRechargeRecordCallback>,
    Reply<e_command::ackSingleRechargeReward, &IEventObserver::OnSingleRechargeCallback>,
    Reply<e_command::towerInfo, &IEventObserver::OnGetBabelTowerInfoCallBack>,
    Reply<e_command::towerReset, &IEventObserver::OnResetBabelTowerCallBack>,
    Reply<e_command::ackEquipSkillUp, &IEventObserver::OnEquipSkillUpCallback>,
    Reply<e_command::ackTowerLeaderCard, &IEventObserver::OnGetBabelMonsterCallBack>,
    Reply<e_command::ackAddMaterial, &IEventObserver::OnReqMaterialCallback>,
    Packed<e_command::ackTowerRank, &IEventObserver::OnGetBabelTowerTop100Callback>,
    Reply<e_command::ackEquipSign, &IEventObserver::OnRequestComposedEquipmentListCallBack>,
    Reply<e_command::ackDoubleRechargeStatus, &IEventObserver::OnFirstRechargeStatusCallback>,
    Push<e_command::ackRewardToken, &PushHandlers::returnReward>,
    Packed<e_command::ackMailList, &IEventObserver::OnMailListCallback>,
    Reply<e_command::ackMailAnnex, &IEventObserver::OnReceiveMailAnnexCallback>,
    Reply<e_command::ackDeleteMail, &IEventObserver::OnDelMailCallback>,
    Reply<e_command::ackDeleteReadMail, &IEventObserver::OnDelReadMailCallback>,
    Reply<e_command::cardsTransformed, &IEventObserver::OnCardTransformCallback>,
    Reply<e_command::ackConsumeTotalReward, &IEventObserver::OnRebateGetCallback>,
    Reply<e_command::ackConsumeTotalList, &IEventObserver::OnRebateStatusCallback>,
    Reply<e_command::ackReferrer, &IEventObserver::OnGetAddHamInfoCallback>,
    Reply<e_command::ackPlayerRequestItems, &IEventObserver::OnGetFriendPresentInfoCallback>,
    Reply<e_command::setMyRequestItemsResult, &IEventObserver::OnSetMyFriendPresentInfoCallback>,
    Reply<e_command::giveFriendItemResult, &IEventObserver::OnGiveFriendPresentCallback>,
    Push<e_command::newMail, &PushHandlers::newMail>,
    Reply<e_command::ackReferrerInfo, &IEventObserver::OnGetHamInfoCallback>,
    Reply<e_command::ackSkipBattle, &IEventObserver::OnSkipBattleCallback>,
    Reply<e_command::myTeams, &IEventObserver::OnMyBattleTeamManagerCallBack>,
    Reply<e_command::setTeamResult, &IEventObserver::OnSetOneTeamCallback>,
    Reply<e_command::friendFormation, &IEventObserver::OnGetFriendArmyCallback>,
    Reply<e_command::responseRename, &IEventObserver::OnRenameCallback>,
    Reply<e_command::offlineReward, &IEventObserver::OnReqOfflineRewardCallback>,
    Reply<e_command::buyOfflinePowerResult, &IEventObserver::OnReqOfflineBuyPowerCallback>,
    Reply<e_command::campWar, &IEventObserver::OnReqAncientPlayerInfoCallback>,
    Reply<e_command::campWarJoined, &IEventObserver::OnJoinAncientBattleCallback>,
    Reply<e_command::ancientRuinsBattleInfo, &IEventObserver::OnReqAncientBattleInfoCallback>,
    Reply<e_command::reqAncientRevive, &IEventObserver::OnReqAncientReviveCallback>,
    Reply<e_command::ancientRuinsBattleProgress, &IEventObserver::OnReqAncientBattleProgressCallback>,
    Reply<e_command::friendFreeLotteryInfo, &IEventObserver::OnFreeLotterFriendCallback>,
    Reply<e_command::tokenFreeLotteryInfo, &IEventObserver::OnFreeLotterGemCallback>,
    Reply<e_command::myRandStoreItems, &IEventObserver::OnReqRandomItemCallback>,
    Reply<e_command::buyRandStoreItemResult, &IEventObserver::OnBuyRandomItemCallback>,
    Reply<e_command::randMyStoreResult, &IEventObserver::OnRandomStoreCallback>,
    Push<e_command::myChatInfo, &PushHandlers::chatInfo>,
    Push<e_command::sendChatResult, &PushHandlers::chatSent>,
    Push<e_command::chatMessage, &PushHandlers::chatMessage>,
    Reply<e_command::ancientRuinsAttackCD, &IEventObserver::OnReqAncientBattleCDCallback>,
    Reply<e_command::renameByTokenResult, &IEventObserver::OnReqTokenRenameCallback>,
    Reply<e_command::buyItemResult, &IEventObserver::OnBuyItemCallback>,
    Reply<e_command::strangerFormation, &IEventObserver::OnGetFriendArmyCallback>,
    Reply<e_command::tokenFreeLottery10Times, &IEventObserver::OnReqTenLotteryCallback>,
    Reply<e_command::tokenFreeLottery10TimesReward, &IEventObserver::OnReqTenLotteryRewardCallback>
>;

// clang-format on

// Calls `visit.template operator()<Record>(command)` for each message that has a record. The local server,
// the tests and `requireRecord` find the record of a message in this way.
template <class... Row>
void visitRecords(MessageRows<Row...>, auto& visit) {
    // A lambda with its own template parameter, so that the fold below can run it once for each
    // row. The row is only a type and there is no argument to deduce it from, which is why the
    // call has to spell out `template operator()`. The fold uses the comma operator, so the rows
    // are visited in the order of the table, and an empty table visits nothing.
    const auto one = [&visit]<class R>() {
        // Has to be `if constexpr`: a plain `if` would still compile the call with `void`, and a
        // visitor that creates a record or takes its size would fail to build. The test skips
        // `equipPaperComposed` and `serverRecordSet`, which have no body. It doesn't skip
        // `bulletin`: that row is `Ignored`, but it names `Bulletin`, and this `Record` hides the
        // `void` that `Ignored` inherits from `Reply`.
        if constexpr (!std::is_void_v<typename R::Record>)
            visit.template operator()<typename R::Record>(R::number);
    };
    (one.template operator()<Row>(), ...);
}
// Whether the body of the message `command` is a record of type `R`.
template <class R, class... Row>
constexpr bool holdsRecord(MessageRows<Row...>, e_command command) {
    // Both conditions must hold in the same row, so a record that belongs to another message
    // doesn't count. `holdsRecord<StartPvpBattle>(Requests(), e_command::startPvpBattle)` is true,
    // but with `startRevenge` it's false, because that row holds a `ReqRevengeBattle`. A number
    // without a row gives false, as does an empty table. The types must be identical; a base class
    // of the record isn't enough. With a constant number the result can be used in a
    // `static_assert`.
    return ((std::is_same_v<typename Row::Record, R> && Row::number == command) || ...);
}
// Takes temporaries as well as named visitors, so a lambda can be written directly in the call.
// The `auto` parameter makes this a template, which is why the definition can stand in a header
// without `inline`. Requests without a body have no row, so the visitor isn't told of them; a
// number it doesn't see isn't necessarily invalid.
void visitRequests(auto&& visit) {
    // `visit` has a name here and therefore counts as an lvalue, which the `auto&` of
    // `visitRecords` requires even if the caller passed a temporary. The visitor isn't copied on
    // the way, so what a named visitor collects is there for the caller afterwards.
    visitRecords(Requests(), visit);
}
// Works like `visitRequests`, for the server's messages. The visitor can meet the same record more
// than once: `AckPVPMatch` comes with `ackPVPMatch` and again with `revengeMatch`. A visitor that
// stores its findings should therefore use the number as the key and not the record's type.
void visitReplies(auto&& visit) {
    // The empty object only selects the table. The visitor gets a record and a number, but not the
    // row, so `packed`, `callback` and `push` aren't available to it; code that needs them has to
    // go through the rows itself.
    visitRecords(Replies(), visit);
}
