// The table of all replies, and the way from a message to those who want it.
#include "Classes/net/ReplyDispatcher.h"

#include <zlib.h>

#include <algorithm>
#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/MessageTable.h"
#include "Classes/net/PushHandlers.h"
#include "engine/base/log.h"

namespace {

constexpr std::size_t kLargestBody = 1 << 20;  // of a compressed reply, inflated

// --- steps before the observers hear a reply

template <class R>
bool prepare(R&, bool /*whole*/) {
    return true;
}
template <>
bool prepare(OrderPaySuccess& order, bool) {
    if (order.oldGems != order.newGems)
        pushHandlers().orderPaid(order);
    return true;
}
template <>
bool prepare(LeagureInfo& info, bool) {
    pushHandlers().leagueInfo(info);
    return true;
}
template <>
bool prepare(AckBetLeagureList& bets, bool) {
    pushHandlers().leagueBets(bets);
    return true;
}
template <>
bool prepare(AckLeagureAwardList& awards, bool) {
    pushHandlers().leagueAwards(awards);
    return true;
}
template <>
bool prepare(AckLeagureBattleProgress&, bool whole) {
    if (!whole)
        pushHandlers().leagueCannotReplay();
    return whole;
}

// --- observers

// Decodes the callback's record and calls it on every observer. A short body is told with what it holds.
// False when nobody heard it.
template <auto callback, class R>
bool tellRecord(ReplyDispatcher& dispatcher, ReadStream& body, void (IEventObserver::*)(R&)) {
    R record;
    const bool whole = record.Restore(body);
    return prepare(record, whole) &&
           dispatcher.tellAll([&record](IEventObserver& observer) { (observer.*callback)(record); });
}
template <auto callback>
bool tellRecord(ReplyDispatcher& dispatcher, ReadStream&, void (IEventObserver::*)()) {
    return dispatcher.tellAll([](IEventObserver& observer) { (observer.*callback)(); });
}
template <auto callback>
bool tell(ReplyDispatcher& dispatcher, ReadStream& body) {
    return tellRecord<callback>(dispatcher, body, callback);
}

struct Reply {
    e_command command;
    bool (*tell)(ReplyDispatcher&, ReadStream&);  // null: only the push handlers take it
    bool compressed;
};

const Reply kReplies[] = {
    // clang-format off
    {e_command::loginResult, tell<&IEventObserver::OnLoginCallBack>, false},
    {e_command::registerResult, tell<&IEventObserver::OnRegisterInfoCallBack>, false},
    {e_command::playerInfo, tell<&IEventObserver::OnPlayInfoCallBack>, false},
    {e_command::myCards, tell<&IEventObserver::OnMyCardsCallBack>, true},
    {e_command::myItems, tell<&IEventObserver::OnMyItemsCallback>, true},
    {e_command::battleProgress, tell<&IEventObserver::OnBattleInfoCallBack>, true},
    {e_command::myBattleTeam, tell<&IEventObserver::OnMyBattleTeamCallBack>, false},
    {e_command::myFinishBattles, tell<&IEventObserver::OnGetFinishBattleCallBack>, true},
    {e_command::getFieldRewardsResult, tell<&IEventObserver::OnGetFieldRewardsCallback>, false},
    {e_command::getHasFieldsRewardResult, tell<&IEventObserver::OnGetHasRewardField>, false},
    {e_command::strengthenResult, tell<&IEventObserver::OnStrengResultCallback>, false},
    {e_command::evolveResult, tell<&IEventObserver::OnEvolutionResultCallback>, false},
    {e_command::lotteryResponse, tell<&IEventObserver::OnLotterResultCallback>, false},
    {e_command::sellCardResult, tell<&IEventObserver::OnSellCardsMessageCallBack>, false},
    {e_command::buyPowerResult, tell<&IEventObserver::OnBuyPowerResultCallback>, false},
    {e_command::buyBagResult, tell<&IEventObserver::OnBuyBagResultCallback>, false},
    {e_command::skillUpResult, tell<&IEventObserver::OnSkillUpCallback>, false},
    {e_command::cardDecomposeResult, tell<&IEventObserver::OnCardDecomposeResultCallback>, false},
    {e_command::cardComposeResult, tell<&IEventObserver::OnCardComposeResultCallback>, false},
    {e_command::myCardRecordResult, tell<&IEventObserver::OnMySignCardsCallback>, true},
    {e_command::errorNo, tell<&IEventObserver::OnQuestErrorCallback>, false},
    {e_command::friendsList, tell<&IEventObserver::OnMyFriendListCallback>, false},
    {e_command::friendDeleted, tell<&IEventObserver::OnDelFriendResultCallback>, false},
    {e_command::friendRequests, tell<&IEventObserver::OnAskFriendListCallback>, true},
    {e_command::agreeAddFriendResult, tell<&IEventObserver::OnAgreeAddFriendCallback>, false},
    {e_command::friendRefused, tell<&IEventObserver::OnRefuseAddFriendCallback>, false},
    {e_command::pushBattleFriend, tell<&IEventObserver::OnHelpFreindCallback>, true},
    {e_command::resultMyTask, tell<&IEventObserver::OnMyTaskListCallback>, true},
    {e_command::resultTaskReward, tell<&IEventObserver::OnTaskRewardCallback>, false},
    {e_command::notifyFinishTask, nullptr, false},
    {e_command::notifyTaskProcess, nullptr, false},
    {e_command::pvpBattleProgress, tell<&IEventObserver::OnPVPBattleInfoCallBack>, true},
    {e_command::ackPVPMatch, tell<&IEventObserver::OnAckPVPMatchCallback>, true},
    {e_command::ackRankList, tell<&IEventObserver::OnAckPVPRankListCallback>, true},
    {e_command::ackSelfRankInfo, tell<&IEventObserver::OnAckSelfRankInfoCallback>, false},
    {e_command::ackFillPvpSword, tell<&IEventObserver::OnAckFillPvpSwordCallback>, false},
    {e_command::ackReceiveSeasonAward, tell<&IEventObserver::OnAckReceiveSeasonAwardCallback>, false},
    {e_command::accountBindingResult, tell<&IEventObserver::OnAccountBindingCallBack>, false},
    {e_command::startPvpResult, tell<&IEventObserver::OnAckStartPvpResultCallback>, false},
    {e_command::bulletin, nullptr, false},
    {e_command::resultCheckVersion, tell<&IEventObserver::OnCheckVersionCallback>, false},
    {e_command::setBattleTeamResult, tell<&IEventObserver::OnSetMyBattleTeamResultCallBack>, false},
    {e_command::storeItems, tell<&IEventObserver::OnCheckStoreItemListCallBack>, true},
    {e_command::storeItemOrder, tell<&IEventObserver::OnStoreItemOrderCallBack>, false},
    {e_command::orderPaySuccess, tell<&IEventObserver::OnOrderPaySuccess>, false},
    {e_command::orderPayReceived, tell<&IEventObserver::OnOrderPayRecevied>, false},
    {e_command::powerBuyCount, tell<&IEventObserver::OnPowerCountCallback>, false},
    {e_command::ackPvpWarReport, tell<&IEventObserver::OnAckPVPReportCallback>, false},
    {e_command::revengeMatch, tell<&IEventObserver::OnAckPVPRevengeBattleArrayCallback>, false},
    {e_command::givePowerToFriendResult, tell<&IEventObserver::OnGivePowerToFriendCallback>, false},
    {e_command::notifyFriendGivePower, nullptr, false},
    {e_command::receivePowerFromFriendResult, tell<&IEventObserver::OnAcceptPowerFromFriendCallback>, false},
    {e_command::powerCounters, tell<&IEventObserver::OnGiveAndRecivePowerInfoCallback>, false},
    {e_command::notifyVipExp, nullptr, false},
    {e_command::ackLBSList, tell<&IEventObserver::OnAskLBSListCallBack>, false},
    {e_command::nearbyBattleProgress, tell<&IEventObserver::OnLBSBattleResultCallback>, true},
    {e_command::monthCard, tell<&IEventObserver::OnMonthBuyStatusCallback>, false},
    {e_command::notifyPvpAttackCD, nullptr, false},
    {e_command::appleReceiptInfoReceived, nullptr, false},
    {e_command::requestThirdPartyUserInfoResult, nullptr, false},
    {e_command::ackMyEquip, tell<&IEventObserver::OnMyEquipListCallback>, true},
    {e_command::changeEquipPosResult, tell<&IEventObserver::OnAckChangeEquipPosCallback>, false},
    {e_command::sellEquipResult, tell<&IEventObserver::OnSellEquipmentCallback>, false},
    {e_command::ackEquipEvolve, tell<&IEventObserver::OnEquipStrengCallback>, false},
    {e_command::resetBattleResult, tell<&IEventObserver::OnResetBattleCallback>, false},
    {e_command::ackEquipBuyBag, tell<&IEventObserver::OnBuyEquipBagResultCallback>, false},
    {e_command::couponResult, tell<&IEventObserver::OnCouponRequestCallback>, false},
    {e_command::myVipGiftInfo, tell<&IEventObserver::OnMyVipGiftStatusCallback>, false},
    {e_command::buyVipGiftResult, tell<&IEventObserver::OnBuyVipGiftCallback>, true},
    {e_command::leagureInfo, tell<&IEventObserver::OnLeagueInfoCallback>, false},
    {e_command::changeMyLotteryPoolResult, tell<&IEventObserver::OnChangeLotteryPoolCallback>, false},
    {e_command::lotteryModeInfo, tell<&IEventObserver::OnLotteryModeInfoCallback>, false},
    {e_command::myLotteryPool, tell<&IEventObserver::OnGetMyLotteryPoolCallback>, false},
    {e_command::betResult, tell<&IEventObserver::OnBetResult>, false},
    {e_command::ackBetLeagureList, tell<&IEventObserver::OnLeagueBettedListCallBack>, false},
    {e_command::ackBetLeagureReward, tell<&IEventObserver::OnBetReward>, false},
    {e_command::ackLeagureAwardList, tell<&IEventObserver::OnLeagueRewardInfoCallback>, false},
    {e_command::ackLeagureBattleProgress, tell<&IEventObserver::OnLeagueBattleProgressCallBack>, true},
    {e_command::ackLeagureAward, tell<&IEventObserver::OnGetLeagueRewardCallback>, false},
    {e_command::resPVPFormat, tell<&IEventObserver::OnAckTop100PlayerInfoCallback>, true},
    {e_command::userDefineSets, tell<&IEventObserver::OnServerRecordCallback>, false},
    {e_command::serverRecordSet, nullptr, false},
    {e_command::broadcasts, nullptr, false},
    {e_command::cardExchangeResponse, tell<&IEventObserver::OnExchangeCardCallback>, false},
    {e_command::equipComposeResponse, tell<&IEventObserver::OnEquipComposeCallback>, false},
    {e_command::equipPaperComposed, tell<&IEventObserver::OnEquipPaperComposeCallback>, false},
    {e_command::ackHotSpring, tell<&IEventObserver::OnHotSpringRewardCallback>, false},
    {e_command::ackHotSpringState, tell<&IEventObserver::OnHotSpringStateCallback>, false},
    {e_command::trainCardResult, tell<&IEventObserver::OnTrainCardCallback>, false},
    {e_command::ackSingleRechargeRecord, tell<&IEventObserver::OnSingleRechargeRecordCallback>, false},
    {e_command::ackSingleRechargeReward, tell<&IEventObserver::OnSingleRechargeCallback>, false},
    {e_command::towerInfo, tell<&IEventObserver::OnGetBabelTowerInfoCallBack>, false},
    {e_command::towerReset, tell<&IEventObserver::OnResetBabelTowerCallBack>, false},
    {e_command::ackEquipSkillUp, tell<&IEventObserver::OnEquipSkillUpCallback>, false},
    {e_command::ackTowerLeaderCard, tell<&IEventObserver::OnGetBabelMonsterCallBack>, false},
    {e_command::ackAddMaterial, tell<&IEventObserver::OnReqMaterialCallback>, false},
    {e_command::ackTowerRank, tell<&IEventObserver::OnGetBabelTowerTop100Callback>, true},
    {e_command::ackEquipSign, tell<&IEventObserver::OnRequestComposedEquipmentListCallBack>, false},
    {e_command::ackDoubleRechargeStatus, tell<&IEventObserver::OnFirstRechargeStatusCallback>, false},
    {e_command::ackRewardToken, nullptr, false},
    {e_command::ackMailList, tell<&IEventObserver::OnMailListCallback>, true},
    {e_command::ackMailAnnex, tell<&IEventObserver::OnReceiveMailAnnexCallback>, false},
    {e_command::ackDeleteMail, tell<&IEventObserver::OnDelMailCallback>, false},
    {e_command::ackDeleteReadMail, tell<&IEventObserver::OnDelReadMailCallback>, false},
    {e_command::cardsTransformed, tell<&IEventObserver::OnCardTransformCallback>, false},
    {e_command::ackConsumeTotalReward, tell<&IEventObserver::OnRebateGetCallback>, false},
    {e_command::ackConsumeTotalList, tell<&IEventObserver::OnRebateStatusCallback>, false},
    {e_command::ackReferrer, tell<&IEventObserver::OnGetAddHamInfoCallback>, false},
    {e_command::ackPlayerRequestItems, tell<&IEventObserver::OnGetFriendPresentInfoCallback>, false},
    {e_command::setMyRequestItemsResult, tell<&IEventObserver::OnSetMyFriendPresentInfoCallback>, false},
    {e_command::giveFriendItemResult, tell<&IEventObserver::OnGiveFriendPresentCallback>, false},
    {e_command::newMail, nullptr, false},
    {e_command::ackReferrerInfo, tell<&IEventObserver::OnGetHamInfoCallback>, false},
    {e_command::ackSkipBattle, tell<&IEventObserver::OnSkipBattleCallback>, false},
    {e_command::myTeams, tell<&IEventObserver::OnMyBattleTeamManagerCallBack>, false},
    {e_command::setTeamResult, tell<&IEventObserver::OnSetOneTeamCallback>, false},
    {e_command::friendFormation, tell<&IEventObserver::OnGetFriendArmyCallback>, false},
    {e_command::responseRename, tell<&IEventObserver::OnRenameCallback>, false},
    {e_command::offlineReward, tell<&IEventObserver::OnReqOfflineRewardCallback>, false},
    {e_command::buyOfflinePowerResult, tell<&IEventObserver::OnReqOfflineBuyPowerCallback>, false},
    {e_command::campWar, tell<&IEventObserver::OnReqAncientPlayerInfoCallback>, false},
    {e_command::campWarJoined, tell<&IEventObserver::OnJoinAncientBattleCallback>, false},
    {e_command::ancientRuinsBattleInfo, tell<&IEventObserver::OnReqAncientBattleInfoCallback>, false},
    {e_command::reqAncientRevive, tell<&IEventObserver::OnReqAncientReviveCallback>, false},
    {e_command::ancientRuinsBattleProgress, tell<&IEventObserver::OnReqAncientBattleProgressCallback>, false},
    {e_command::friendFreeLotteryInfo, tell<&IEventObserver::OnFreeLotterFriendCallback>, false},
    {e_command::tokenFreeLotteryInfo, tell<&IEventObserver::OnFreeLotterGemCallback>, false},
    {e_command::myRandStoreItems, tell<&IEventObserver::OnReqRandomItemCallback>, false},
    {e_command::buyRandStoreItemResult, tell<&IEventObserver::OnBuyRandomItemCallback>, false},
    {e_command::randMyStoreResult, tell<&IEventObserver::OnRandomStoreCallback>, false},
    {e_command::myChatInfo, nullptr, false},
    {e_command::sendChatResult, nullptr, false},
    {e_command::chatMessage, nullptr, false},
    {e_command::ancientRuinsAttackCD, tell<&IEventObserver::OnReqAncientBattleCDCallback>, false},
    {e_command::renameByTokenResult, tell<&IEventObserver::OnReqTokenRenameCallback>, false},
    {e_command::buyItemResult, tell<&IEventObserver::OnBuyItemCallback>, false},
    {e_command::strangerFormation, tell<&IEventObserver::OnGetFriendArmyCallback>, false},
    {e_command::tokenFreeLottery10Times, tell<&IEventObserver::OnReqTenLotteryCallback>, false},
    {e_command::tokenFreeLottery10TimesReward, tell<&IEventObserver::OnReqTenLotteryRewardCallback>, false},
    // clang-format on
};

const Reply* findReply(e_command command) {
    const auto* reply =
        std::lower_bound(std::begin(kReplies), std::end(kReplies), command,
                         [](const Reply& row, e_command wanted) { return row.command < wanted; });
    return reply != std::end(kReplies) && reply->command == command ? reply : nullptr;
}

// --- pushes

template <class R>
void push(ReadStream& body, const PushHandlers::Take<R>& take) {
    R record;
    record.Restore(body);
    take(record);
}

void dealWithPushMsg(e_command command, ReadStream& body) {
    const PushHandlers& handlers = pushHandlers();
    switch (command) {
        case e_command::playerInfo:
            return push(body, handlers.playerInfo);
        case e_command::notifyFinishTask:
            return push(body, handlers.taskFinished);
        case e_command::notifyTaskProcess:
            return push(body, handlers.taskProgress);
        case e_command::notifyFriendGivePower:
            return push(body, handlers.friendGavePower);
        case e_command::notifyVipExp:
            return push(body, handlers.vipExp);
        case e_command::monthCard:
            return push(body, handlers.monthCard);
        case e_command::notifyPvpAttackCD:
            return push(body, handlers.pvpShield);
        case e_command::appleReceiptInfoReceived:
            return push(body, handlers.receiptVerdict);
        case e_command::requestThirdPartyUserInfoResult:
            return push(body, handlers.platformUser);
        case e_command::broadcasts:
            return push(body, handlers.broadcasts);
        case e_command::ackRewardToken:
            return push(body, handlers.returnReward);
        case e_command::newMail:
            return handlers.newMail();
        case e_command::myChatInfo:
            return push(body, handlers.chatInfo);
        case e_command::sendChatResult:
            return push(body, handlers.chatSent);
        case e_command::chatMessage:
            return push(body, handlers.chatMessage);
        default:
            return;  // nobody wants it
    }
}

}  // namespace

PushHandlers& pushHandlers() {
    static auto* handlers = new PushHandlers;
    return *handlers;
}

bool IsMessageCompressed(e_command command) {
    const Reply* reply = findReply(command);
    return reply && reply->compressed;
}

IEventObserver::~IEventObserver() {
    if (!m_listensTo)
        return;
    engine::require(false, "an observer stops listening before it is destroyed");
    m_listensTo->removeObserver(this);
}

ReplyDispatcher::~ReplyDispatcher() {
    for (IEventObserver* observer : m_observers)
        if (observer)
            observer->m_listensTo = nullptr;
}

void ReplyDispatcher::addObserver(IEventObserver* observer) {
    engine::require(observer != nullptr, "pObserver");
    if (!observer || findObserver(observer))
        return;
    m_observers.push_back(observer);
    observer->m_listensTo = this;
}

void ReplyDispatcher::removeObserver(IEventObserver* observer) {
    const auto place = std::find(m_observers.begin(), m_observers.end(), observer);
    if (!observer || place == m_observers.end())
        return;
    observer->m_listensTo = nullptr;
    if (m_telling > 0)
        *place = nullptr;
    else
        m_observers.erase(place);
}

bool ReplyDispatcher::findObserver(const IEventObserver* observer) const {
    return observer && std::find(m_observers.begin(), m_observers.end(), observer) != m_observers.end();
}

void ReplyDispatcher::addReplyHandler(const void* owner, e_command command, ReplyHandler handler) {
    m_handlers[{owner, command}] = std::move(handler);
}

void ReplyDispatcher::removeReplyHandlers(const void* owner) {
    std::erase_if(m_handlers, [owner](const auto& entry) { return entry.first.first == owner; });
}

void ReplyDispatcher::dispatch(e_command command, std::string_view body) {
    const Reply* reply = findReply(command);
    if (reply && reply->compressed) {
        m_inflated.resize(kLargestBody);
        uLongf size = kLargestBody;
        const int result = uncompress(reinterpret_cast<Bytef*>(m_inflated.data()), &size,
                                      reinterpret_cast<const Bytef*>(body.data()), body.size());
        if (result != Z_OK) {
            engine::logWarning("message %d does not inflate (%d)", command, result);
            if (command != e_command::ackLeagureBattleProgress)
                return;
            size = 0;  // whoever waits for the replay hears that there is none
        }
        body = std::string_view(m_inflated).substr(0, size);
    }
    engine::logDebug("dealwithMessage %d", command);
    tellAll([command](IEventObserver& observer) { observer.heard(command); });
    ReadStream stream{std::string(body)};
    if (reply && reply->tell) {
        if (reply->tell(*this, stream))
            return;
        stream.ResetData(body);
    } else {
        bool taken = false;
        const auto handlers = m_handlers;  // they may add and remove handlers
        for (const auto& [key, handler] : handlers)
            if (key.second == command && m_handlers.contains(key)) {
                handler(command, stream);
                taken = true;
            }
        if (taken)
            return;
    }
    dealWithPushMsg(command, stream);
}
