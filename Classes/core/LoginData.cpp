// The player's state after a login.
#include "Classes/core/LoginData.h"

#include "Classes/core/CountDown.h"
#include "Classes/core/Friends.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/CardMessages.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"

LoginData::LoginData(Extent extent, std::function<void()> complete)
    : m_extent(extent), m_complete(std::move(complete)) {
    const int count = extent == known ? all : extent == registered ? forNewPlayers : forPossessions;
    for (int reply = 0; reply < count; ++reply)
        m_expected.set(static_cast<std::size_t>(reply));
    if (extent == possessions)
        m_expected.set(teams);  // whose members wear some of them
}

LoginData::~LoginData() {
    stop();
}

void LoginData::stop() {
    SocketClient::GetInstance()->removeObserver(this);
}

void LoginData::request() {
    SocketClient::GetInstance()->addObserver(this);
    m_arrived.reset();
    if (m_extent == possessions) {
        for (const e_command question : {e_command::getCards, e_command::getPlayerInfo, e_command::getItems,
                                         e_command::getEquips, e_command::getTeams})
            send(question);
        return;
    }
    const bool isKnown = m_extent == known;
    send(e_command::getCards);
    send(e_command::getPlayerInfo);
    if (!isKnown)
        send(e_command::getBattleTeam);
    send(e_command::getItems);
    send(e_command::getCardRecord);
    if (isKnown) {
        send(e_command::getFriends, FriendsList());
        send(e_command::getFriendRequests, FriendsList());
        send(e_command::getEquips);
        send(e_command::getLotteryPool);
        send(e_command::getServerRecords);
        send(e_command::getLotteryMode, GetLotteryModeInfo{.mode = 4});
        send(e_command::getLotteryMode, GetLotteryModeInfo{.mode = 5});
        send(e_command::getTasks);
        send(e_command::getFieldsWithReward);
        send(e_command::getFinishedBattles);
        send(e_command::getBattleTeam);
        send(e_command::getPowerBuyCount, PowerBuyCount());
        send(e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount());
        send(e_command::getMonthCard, AckMonthlyAwardLastDay());
        send(e_command::getMails);
        send(e_command::getTeams);
    } else {
        send(e_command::getTasks);
        send(e_command::getEquips);
        send(e_command::getTeams);
        send(e_command::getFinishedBattles);
        send(e_command::getLotteryPool);
        send(e_command::getServerRecords);
        send(e_command::getLotteryMode, GetLotteryModeInfo{.mode = 4});
        send(e_command::getLotteryMode, GetLotteryModeInfo{.mode = 5});
    }
    send(e_command::getChatInfo);
}

void LoginData::arrived(Reply reply) {
    const bool wasComplete = isComplete();
    m_arrived.set(reply);
    if (wasComplete || !isComplete())
        return;
    stop();
    m_complete();
}

// One of the replies will never come. Whoever covers the screen sees the connection go and says so.
void LoginData::OnQuestErrorCallback(ErrorNo& reply) {
    logWarning("the server refuses the player's state: %u", reply.code);
    stop();
    SocketClient::GetInstance()->closeSocket();
}

void LoginData::OnMyCardsCallBack(MyCards& reply) {
    my_card_data_manager.Clean();
    for (const CardData& card : reply.cards)
        if (card.id != 0)  // stands for no card
            my_card_data_manager.AddByID(card.id, card);
    arrived(cards);
}

void takePlayerInfo(const MyPlayerInfo& info) {
    g_my_player_info = info;
    CountDown* const power = CountDown::GetInstance();
    power->set_up_interval(GlobalConfig::GetInstance()->FindByKeyAsInt("power_add_time"));
    power->up_server_time(info.powerTimeBase, info.serverTime, info.power, true);
    power->start();
}

void LoginData::OnPlayInfoCallBack(MyPlayerInfo& reply) {
    takePlayerInfo(reply);
    arrived(playerInfo);
}

void LoginData::OnMyItemsCallback(MyItems& reply) {
    my_item_data_manager.Clean();
    setItemCounts(reply.items);
    arrived(items);
}

void LoginData::OnMySignCardsCallback(MyCardRecordResult& reply) {
    ResetActiveCards(reply.cardConfigIds);
    arrived(cardRecord);
}

void LoginData::OnMyFriendListCallback(FriendsList& reply) {
    rememberFriends(reply.friends);
    takeFriends(reply);
    arrived(friends);
}

void LoginData::OnAskFriendListCallback(FriendsList& reply) {
    friendState().requests = reply;
    arrived(friendRequests);
}

void LoginData::OnMyEquipListCallback(AckMyEquip& reply) {
    my_equip_data_manager.Clean();
    for (const EquipData& equip : reply.equips)
        my_equip_data_manager.AddByID(equip.id, equip);
    arrived(equips);
}

void LoginData::OnGetMyLotteryPoolCallback(MyLotteryPool& reply) {
    g_lotteryPool = reply;
    arrived(lotteryPool);
}

void LoginData::OnServerRecordCallback(UserDefineSets& reply) {
    ServerRecord::GetInstance()->init(reply);
    arrived(serverRecords);
}

void LoginData::OnLotteryModeInfoCallback(LotteryModeInfo& reply) {
    if (reply.mode == 4) {
        g_lotteryCardInfo = reply;
        arrived(cardLottery);
    } else if (reply.mode == 5) {
        g_lotteryEquipInfo = reply;
        arrived(equipLottery);
    }
}

void LoginData::OnMyTaskListCallback(ResultMyTask& reply) {
    g_taskList = reply.tasks;
    arrived(tasks);
}

void LoginData::OnGetHasRewardField(GetHasFieldsRewardResult& reply) {
    pveState().rewardedFields = reply.fields_;
    arrived(rewardedFields);
}

void LoginData::OnGetFinishBattleCallBack(MyFinishBattles& reply) {
    pveState().setFinishBattles(reply, m_extent == known);
    arrived(finishedBattles);
}

void LoginData::OnMyBattleTeamCallBack(MyBattleTeam& reply) {
    setTeamMember(reply);
}

void LoginData::OnPowerCountCallback(PowerBuyCount& reply) {
    g_powerBuyCount = reply;
    arrived(powerCount);
}

void LoginData::OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount& reply) {
    g_giveAndRecivePowerInfo = reply;
}

void LoginData::OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) {
    g_monthBuyLastDay = toInt(reply.lastDay);
    arrived(monthCard);
}

void LoginData::OnMailListCallback(AckMailList& reply) {
    MailManager::GetInstance()->addMail(reply.mails);
    MailManager::GetInstance()->setHasNewMail();
    arrived(mails);
}

void LoginData::OnMyBattleTeamManagerCallBack(MyTeams& reply) {
    for (const OneTeam& team : reply.teams)
        g_team_manager.setOneTeam(team);
    arrived(teams);
}

void TryJumpToMainScene() {
    constexpr int kStoryTold = 10, kFirstBattleDone = 4;
    ServerRecord* const records = ServerRecord::GetInstance();
    const int stage = records->getIntegerForKey("tutorialsScene");
    if (stage >= kStoryTold || g_my_player_info.level > 2) {
        if (stage < kStoryTold)
            records->setIntegerForKey("tutorialsScene", kStoryTold);
        JumpScene(SCENE_HOME);
    } else {
        if (stage < kFirstBattleDone)
            records->setIntegerForKey("tutorialsScene", kFirstBattleDone);
        JumpScene(SCENE_TUTORIAL);
    }
}
