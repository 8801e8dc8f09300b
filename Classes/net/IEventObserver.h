// Callbacks for the server's messages, empty by default. Screens, widgets, books and the login override them.
#pragma once

#include "Classes/net/Command.h"

// Declarations are enough here, because the callbacks take references and their empty bodies don't
// touch the records. An observer that reads a record must include the header that defines it. A
// new record needs a line here before a callback can name it.
struct AccountBindingResult;
struct AckAddMaterial;
struct AckBetLeagureList;
struct AckBetLeagureReward;
struct AckConsumeTotalList;
struct AckConsumeTotalReward;
struct AckDeleteMail;
struct AckDeleteReadMail;
struct AckDoubleRechargeStatus;
struct AckEquipBuyBag;
struct AckEquipEvolve;
struct AckEquipSign;
struct AckEquipSkillUp;
struct AckFillPvpSword;
struct AckHotSpring;
struct AckHotSpringState;
struct AckLBSList;
struct AckLeagureAward;
struct AckLeagureAwardList;
struct AckLeagureBattleProgress;
struct AckMailAnnex;
struct AckMailList;
struct AckMonthlyAwardLastDay;
struct AckMyEquip;
struct AckPlayerRequestItems;
struct AckPVPMatch;
struct AckPvpWarReport;
struct AckRankList;
struct AckReceiveSeasonAward;
struct AckReferrer;
struct AckReferrerInfo;
struct AckSelfRankInfo;
struct AckSingleRechargeRecord;
struct AckSingleRechargeReward;
struct AckSkipBattle;
struct AckTowerLeaderCard;
struct AckTowerRank;
struct AckTranslateCardAttr;
struct AgreeAddFriendResult;
struct AncientRuinsAttackCD;
struct AncientRuinsBattleInfo;
struct AncientRuinsBattleProgress;
struct AncientRuinsInitCamp;
struct BattleProgress;
struct BetResult;
struct buy_vip_gift_result;
struct BuyBagResult;
struct BuyItemResult;
struct BuyOfflinePowerResult;
struct BuyPowerResult;
struct BuyRandStoreItemResult;
struct CardComposeResult;
struct CardDecomposeResult;
struct CardExchangeResponse;
struct ChangeEquipPosResult;
struct ChangeMyLotteryPoolResult;
struct CouponResult;
struct DelFriend;
struct DenyAddFriend;
struct EquipComposeResponse;
struct ErrorNo;
struct EvolveResult;
struct FriendFreeLotteryInfo;
struct FriendsList;
struct GetFieldRewardsResult;
struct GetHasFieldsRewardResult;
struct GiveFriendItemResult;
struct GivePowerToFriendResult;
struct LeagureInfo;
struct LoginResult;
struct LotteryModeInfo;
struct LotteryResponse;
struct my_vip_gift_info;
struct MyBattleTeam;
struct MyCardRecordResult;
struct MyCards;
struct MyFinishBattles;
struct MyItems;
struct MyLotteryPool;
struct MyPlayerInfo;
struct MyRandStoreItems;
struct MyTeams;
struct NotifyTaskProcess;
struct OfflineReward;
struct OrderPayReceived;
struct OrderPaySuccess;
struct PowerBuyCount;
struct PushBattleFriend;
struct RandMyStoreResult;
struct ReceivePowerFromFriendResult;
struct RegisterResult;
struct RemainGiveReceiveFriendPowerCount;
struct RenameByTokenResult;
struct ReqAncientRevive;
struct ResetBattleResult;
struct ResFriendBattleInfo;
struct ResponseDeadModeInfo;
struct ResponseRename;
struct ResPVPFormat;
struct ResultCheckVersion;
struct ResultMyTask;
struct ResultTaskReward;
struct SellCardResult;
struct SellEquipResult;
struct SetMyRequestItemsResult;
struct SetTeamResult;
struct SkillUpResult;
struct StartPvpResult;
struct StoreItemOrder;
struct StoreItems;
struct StrengthenResult;
struct TokenFreeLottery10Times;
struct TokenFreeLottery10TimesReward;
struct TokenFreeLotteryInfo;
struct TrainCardResult;
struct UserDefineSets;

// Declared for the friendship and the pointer at the end of `IEventObserver`, neither of which
// needs the full class.
class ReplyDispatcher;

// A subclass overrides the callbacks of the messages it needs, and the others do nothing.
// `Replies` in `MessageTable.h` holds pointers to these members. A call through such a pointer is
// still virtual, so it reaches the subclass's version. A new callback needs a row there that ties
// it to a message.
class IEventObserver {
public:
    // Has to be written out, since declaring the copy constructor suppresses the implicit default
    // constructor.
    IEventObserver() = default;
    // A copy would take over `m_listensTo` and pass for a listener, though only the original was
    // registered. Deleting the copy also leaves the class without a move.
    IEventObserver(const IEventObserver&) = delete;
    IEventObserver& operator=(const IEventObserver&) = delete;
    // Reports an observer that is destroyed while it still listens, and takes it off the list.
    virtual ~IEventObserver();

    // Called for each message that concerns the observer, before the message's own callback.
    virtual void beforeMessage(e_command) {}
    // Called after the message's callback has run in all observers.
    virtual void afterMessage(e_command) {}

    // The form `void (R&)` matters beyond this class: `RecordOf` in the message table reads the
    // record's type from it. With a const reference, a `const` function or a second parameter, the
    // type would match no specialization, and the message would count as one without a body.
    virtual void OnLoginCallBack(LoginResult&) {}
    virtual void OnMyCardsCallBack(MyCards&) {}
    // `BattleProgress` also comes to `OnPVPBattleInfoCallBack` and `OnLBSBattleResultCallback`.
    // The message's number decides which of the three is called, so an observer has to override
    // the one for its kind of battle.
    virtual void OnBattleInfoCallBack(BattleProgress&) {}
    virtual void OnPVPBattleInfoCallBack(BattleProgress&) {}
    // If there is no observer, the message goes to `PushHandlers::playerInfo` instead, since its
    // row names both.
    virtual void OnPlayInfoCallBack(MyPlayerInfo&) {}
    virtual void OnRegisterInfoCallBack(RegisterResult&) {}
    virtual void OnAccountBindingCallBack(AccountBindingResult&) {}
    virtual void OnMyBattleTeamCallBack(MyBattleTeam&) {}
    virtual void OnMyBattleTeamManagerCallBack(MyTeams&) {}
    // Gets the same type of record as `OnMyBattleTeamCallBack`, but under the number
    // `setBattleTeamResult` instead of `myBattleTeam`.
    virtual void OnSetMyBattleTeamResultCallBack(MyBattleTeam&) {}
    virtual void OnGetFinishBattleCallBack(MyFinishBattles&) {}
    virtual void OnGetBabelMonsterCallBack(AckTowerLeaderCard&) {}
    // Shares its record with `OnGetBabelTowerInfoCallBack`, so the type alone doesn't tell a reset
    // from a query. This one belongs to `towerReset`, after which `leaveTower` has to clear the
    // stored climb.
    virtual void OnResetBabelTowerCallBack(ResponseDeadModeInfo&) {}
    virtual void OnGetBabelTowerInfoCallBack(ResponseDeadModeInfo&) {}
    virtual void OnStrengResultCallback(StrengthenResult&) {}
    virtual void OnEvolutionResultCallback(EvolveResult&) {}
    virtual void OnLotterResultCallback(LotteryResponse&) {}
    virtual void OnSellCardsMessageCallBack(SellCardResult&) {}
    virtual void OnGetFieldRewardsCallback(GetFieldRewardsResult&) {}
    virtual void OnGetHasRewardField(GetHasFieldsRewardResult&) {}
    virtual void OnBuyBagResultCallback(BuyBagResult&) {}
    // Bags for cards and for equipment are both requested with a `ReqBuyBag`, but the answers
    // differ in type: `BuyBagResult` for cards, this one for equipment.
    virtual void OnBuyEquipBagResultCallback(AckEquipBuyBag&) {}
    virtual void OnBuyPowerResultCallback(BuyPowerResult&) {}
    virtual void OnSkillUpCallback(SkillUpResult&) {}
    virtual void OnMyItemsCallback(MyItems&) {}
    virtual void OnMySignCardsCallback(MyCardRecordResult&) {}
    virtual void OnMyFriendListCallback(FriendsList&) {}
    // The same type of record as for `OnMyFriendListCallback`, but from the message
    // `friendRequests`, which comes compressed while `friendsList` doesn't.
    virtual void OnAskFriendListCallback(FriendsList&) {}
    virtual void OnAgreeAddFriendCallback(AgreeAddFriendResult&) {}
    // `DenyAddFriend` is also the body of the request `refuseFriend`, and `DelFriend` below goes
    // both ways as well. Accepting differs: `AgreeAddFriend` goes out and `AgreeAddFriendResult`
    // comes back.
    virtual void OnRefuseAddFriendCallback(DenyAddFriend&) {}
    virtual void OnDelFriendResultCallback(DelFriend&) {}
    virtual void OnMyTaskListCallback(ResultMyTask&) {}
    virtual void OnServerRecordCallback(UserDefineSets&) {}
    virtual void OnCardComposeResultCallback(CardComposeResult&) {}
    virtual void OnCardDecomposeResultCallback(CardDecomposeResult&) {}
    virtual void OnTaskRewardCallback(ResultTaskReward&) {}
    // Called for `pushBattleFriend`. In spite of the "push" in that name, its row has an
    // observer's callback and no push handler to fall back on.
    virtual void OnHelpFreindCallback(PushBattleFriend&) {}
    virtual void OnTaskProcessCallback(NotifyTaskProcess&) {}
    virtual void OnAckPVPMatchCallback(AckPVPMatch&) {}
    virtual void OnAckPVPRankListCallback(AckRankList&) {}
    virtual void OnQuestErrorCallback(ErrorNo&) {}
    virtual void OnAckSelfRankInfoCallback(AckSelfRankInfo&) {}
    virtual void OnAckFillPvpSwordCallback(AckFillPvpSword&) {}
    virtual void OnAckTop100PlayerInfoCallback(ResPVPFormat&) {}
    virtual void OnAckStartPvpResultCallback(StartPvpResult&) {}
    virtual void OnAckReceiveSeasonAwardCallback(AckReceiveSeasonAward&) {}
    virtual void OnCheckVersionCallback(ResultCheckVersion&) {}
    virtual void OnCheckStoreItemListCallBack(StoreItems&) {}
    virtual void OnStoreItemOrderCallBack(StoreItemOrder&) {}
    virtual void OnOrderPaySuccess(OrderPaySuccess&) {}
    virtual void OnOrderPayRecevied(OrderPayReceived&) {}
    virtual void OnAckPVPReportCallback(AckPvpWarReport&) {}
    // Shares `AckPVPMatch` with `OnAckPVPMatchCallback`, but belongs to `revengeMatch`, which
    // comes uncompressed, whereas `ackPVPMatch` is packed.
    virtual void OnAckPVPRevengeBattleArrayCallback(AckPVPMatch&) {}
    virtual void OnAckChangeEquipPosCallback(ChangeEquipPosResult&) {}
    virtual void OnRequestComposedEquipmentListCallBack(AckEquipSign&) {}
    // `PowerBuyCount` is the body of the request too, and so is the record of the next callback.
    virtual void OnPowerCountCallback(PowerBuyCount&) {}
    virtual void OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount&) {}
    virtual void OnGivePowerToFriendCallback(GivePowerToFriendResult&) {}
    virtual void OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult&) {}
    virtual void OnAskLBSListCallBack(AckLBSList&) {}
    virtual void OnLBSBattleResultCallback(BattleProgress&) {}
    // Like `playerInfo`, the message `monthCard` has a push handler that takes it when there is no
    // observer.
    virtual void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay&) {}
    virtual void OnMyEquipListCallback(AckMyEquip&) {}
    virtual void OnEquipStrengCallback(AckEquipEvolve&) {}
    virtual void OnSellEquipmentCallback(SellEquipResult&) {}
    virtual void OnEquipComposeCallback(EquipComposeResponse&) {}
    // Takes no parameter, because the message `equipPaperComposed` has no body. `RecordOf` then
    // falls back to `void`, and `visitReplies` skips the message.
    virtual void OnEquipPaperComposeCallback() {}
    virtual void OnResetBattleCallback(ResetBattleResult&) {}
    virtual void OnCouponRequestCallback(CouponResult&) {}
    virtual void OnMyVipGiftStatusCallback(my_vip_gift_info&) {}
    virtual void OnBuyVipGiftCallback(buy_vip_gift_result&) {}
    virtual void OnGetMyLotteryPoolCallback(MyLotteryPool&) {}
    virtual void OnChangeLotteryPoolCallback(ChangeMyLotteryPoolResult&) {}
    virtual void OnLotteryModeInfoCallback(LotteryModeInfo&) {}
    virtual void OnLeagueInfoCallback(LeagureInfo&) {}
    virtual void OnLeagueRewardInfoCallback(AckLeagureAwardList&) {}
    virtual void OnGetLeagueRewardCallback(AckLeagureAward&) {}
    virtual void OnBetResult(BetResult&) {}
    virtual void OnLeagueBettedListCallBack(AckBetLeagureList&) {}
    virtual void OnBetReward(AckBetLeagureReward&) {}
    virtual void OnLeagueBattleProgressCallBack(AckLeagureBattleProgress&) {}
    virtual void OnExchangeCardCallback(CardExchangeResponse&) {}
    virtual void OnTrainCardCallback(TrainCardResult&) {}
    virtual void OnHotSpringStateCallback(AckHotSpringState&) {}
    virtual void OnHotSpringRewardCallback(AckHotSpring&) {}
    virtual void OnSingleRechargeRecordCallback(AckSingleRechargeRecord&) {}
    virtual void OnSingleRechargeCallback(AckSingleRechargeReward&) {}
    virtual void OnFirstRechargeStatusCallback(AckDoubleRechargeStatus&) {}
    virtual void OnRebateStatusCallback(AckConsumeTotalList&) {}
    virtual void OnRebateGetCallback(AckConsumeTotalReward&) {}
    virtual void OnGetBabelTowerTop100Callback(AckTowerRank&) {}
    virtual void OnReqMaterialCallback(AckAddMaterial&) {}
    virtual void OnEquipSkillUpCallback(AckEquipSkillUp&) {}
    // The record goes both ways: the client sends it with `transformCards`, and the server answers
    // with the same type under `cardsTransformed`.
    virtual void OnCardTransformCallback(AckTranslateCardAttr&) {}
    virtual void OnGetFriendPresentInfoCallback(AckPlayerRequestItems&) {}
    virtual void OnSetMyFriendPresentInfoCallback(SetMyRequestItemsResult&) {}
    virtual void OnGiveFriendPresentCallback(GiveFriendItemResult&) {}
    // Belongs to `ackReferrerInfo`, and the next callback to `ackReferrer`. The names are close,
    // so look at the rows before overriding either.
    virtual void OnGetHamInfoCallback(AckReferrerInfo&) {}
    virtual void OnGetAddHamInfoCallback(AckReferrer&) {}
    virtual void OnMailListCallback(AckMailList&) {}
    virtual void OnDelReadMailCallback(AckDeleteReadMail&) {}
    virtual void OnDelMailCallback(AckDeleteMail&) {}
    virtual void OnReceiveMailAnnexCallback(AckMailAnnex&) {}
    virtual void OnSkipBattleCallback(AckSkipBattle&) {}
    virtual void OnSetOneTeamCallback(SetTeamResult&) {}
    // Serves two messages, `friendFormation` and `strangerFormation`. An observer that must tell
    // them apart can keep the number it gets in `beforeMessage`.
    virtual void OnGetFriendArmyCallback(ResFriendBattleInfo&) {}
    virtual void OnRenameCallback(ResponseRename&) {}
    virtual void OnReqOfflineRewardCallback(OfflineReward&) {}
    virtual void OnReqOfflineBuyPowerCallback(BuyOfflinePowerResult&) {}
    virtual void OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp&) {}
    // The same type of record as for `campWar`, sent under the number `campWarJoined`. An observer
    // that treats both alike has to override both callbacks.
    virtual void OnJoinAncientBattleCallback(AncientRuinsInitCamp&) {}
    virtual void OnReqAncientBattleCDCallback(AncientRuinsAttackCD&) {}
    virtual void OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo&) {}
    // In spite of its name, the record is something the server sends; no row of `Requests` holds
    // it.
    virtual void OnReqAncientReviveCallback(ReqAncientRevive&) {}
    virtual void OnReqAncientBattleProgressCallback(AncientRuinsBattleProgress&) {}
    virtual void OnFreeLotterFriendCallback(FriendFreeLotteryInfo&) {}
    virtual void OnFreeLotterGemCallback(TokenFreeLotteryInfo&) {}
    virtual void OnReqRandomItemCallback(MyRandStoreItems&) {}
    virtual void OnRandomStoreCallback(RandMyStoreResult&) {}
    virtual void OnBuyRandomItemCallback(BuyRandStoreItemResult&) {}
    virtual void OnReqTokenRenameCallback(RenameByTokenResult&) {}
    virtual void OnBuyItemCallback(BuyItemResult&) {}
    virtual void OnReqTenLotteryCallback(TokenFreeLottery10Times&) {}
    virtual void OnReqTenLotteryRewardCallback(TokenFreeLottery10TimesReward&) {}

private:
    // Gives the dispatcher access to `m_listensTo`, which is private so that subclasses can't
    // change it.
    friend class ReplyDispatcher;
    // Null while the observer isn't registered. A single pointer means one dispatcher at a time.
    // The destructor can tell from it whether the observer still listens.
    ReplyDispatcher* m_listensTo = nullptr;
};
