// After a login or a registration the player's whole state is asked for in one go. Here the replies are taken
// over; when the last one that counts is in, the game begins.
#pragma once

#include <bitset>
#include <functional>

#include "Classes/net/IEventObserver.h"

class LoginData : public IEventObserver {
public:
    enum Player { known, registered };  // one who has just registered has no friends, mails or purchases yet
    LoginData(Player player, std::function<void()> complete);

    void request();
    bool isComplete() const { return (m_arrived & m_expected) == m_expected; }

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
        cardRecord,
        equips,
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

    Player m_player;
    std::function<void()> m_complete;
    std::bitset<all> m_arrived, m_expected;
};

// On to the home page, or to the tutorial for who has not finished it.
void TryJumpToMainScene();
