// Asks for the player's state in one go and takes the replies over: all of it after a login or a
// registration, his possessions alone when nobody knows whether an order was carried out.
#pragma once

#include <bitset>
#include <functional>

#include "Classes/net/IEventObserver.h"

class LoginData : public IEventObserver {
public:
    enum Extent {
        known,
        registered,  // has no friends, mails or purchases yet
        possessions  // the player, his cards, items and equipment
    };
    // `complete` is called once for each request, with the last reply that counts.
    LoginData(Extent extent, std::function<void()> complete);
    ~LoginData() override;

    void request();
    void stop();  // takes no more replies
    bool isComplete() const { return (m_arrived & m_expected) == m_expected; }

    void OnQuestErrorCallback(ErrorNo& reply) override;
    void OnMyCardsCallBack(MyCards& reply) override;
    void OnPlayInfoCallBack(MyPlayerInfo& reply) override;
    void OnMyItemsCallback(MyItems& reply) override;
    void OnMySignCardsCallback(MyCardRecordResult& reply) override;
    void OnMyFriendListCallback(FriendsList& reply) override;
    void OnAskFriendListCallback(FriendsList& reply) override;
    void OnMyEquipListCallback(AckMyEquip& reply) override;
    void OnGetMyLotteryPoolCallback(MyLotteryPool& reply) override;
    void OnServerRecordCallback(UserDefineSets& reply) override;
    void OnLotteryModeInfoCallback(LotteryModeInfo& reply) override;
    void OnMyTaskListCallback(ResultMyTask& reply) override;
    void OnGetHasRewardField(GetHasFieldsRewardResult& reply) override;
    void OnGetFinishBattleCallBack(MyFinishBattles& reply) override;
    void OnMyBattleTeamCallBack(MyBattleTeam& reply) override;
    void OnPowerCountCallback(PowerBuyCount& reply) override;
    void OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount& reply) override;
    void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) override;
    void OnMailListCallback(AckMailList& reply) override;
    void OnMyBattleTeamManagerCallBack(MyTeams& reply) override;

private:
    enum Reply {
        cards,
        playerInfo,
        items,
        equips,
        forPossessions,  // the four above
        cardRecord = forPossessions,
        lotteryPool,
        serverRecords,
        cardLottery,
        equipLottery,
        tasks,
        finishedBattles,
        teams,
        forNewPlayers,  // the twelve above
        friends = forNewPlayers,
        friendRequests,
        rewardedFields,
        powerCount,
        monthCard,
        mails,
        all
    };
    void arrived(Reply reply);

    const Extent m_extent;
    std::function<void()> m_complete;
    std::bitset<all> m_arrived, m_expected;
};

// The player as the server has just told him; his power goes on counting from there.
void takePlayerInfo(const MyPlayerInfo& info);

// On to the home page, or to the tutorial for who has not finished it.
void TryJumpToMainScene();
