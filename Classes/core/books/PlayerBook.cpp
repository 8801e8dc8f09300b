// The book for the player's data, which the server sends after each login and whenever a page asks for it.
#include "Classes/core/CountDown.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/PvpConfig.h"

namespace {

class PlayerBook : public IEventObserver {
public:
    void OnMyCardsCallBack(MyCards& reply) override {
        my_card_data_manager.Clean();
        for (const CardData& card : reply.cards)
            if (card.id != 0)  // 0: an empty record
                my_card_data_manager.AddByID(card.id, card);
    }
    // Message 47 can refuse any request. The login, whose requests have no asker, and the registration show
    // their refusals themselves.
    void OnQuestErrorCallback(ErrorNo& reply) override {
        const Answered* const answered = SocketClient::GetInstance()->answered();
        if (answered && answered->question.asker && answered->question.command != e_command::registerPlayer)
            refuse(reply.code);
    }
    void OnPlayInfoCallBack(MyPlayerInfo& reply) override { takePlayerInfo(reply); }
    void OnMyItemsCallback(MyItems& reply) override {
        const int swords = swordsHeld();
        my_item_data_manager.Clean();
        setItemCounts(reply.items);
        if (swordsHeld() > swords)  // a new day may have refilled the swords: their price starts anew
            pvpState().m_selfInfo.refillPrice = PvpConfig::GetInstance()->GetFillSwordNeedToken(1);
        pvpState().isPriceOld = true;
    }
    void OnMySignCardsCallback(MyCardRecordResult& reply) override { ResetActiveCards(reply.cardConfigIds); }
    void OnMyEquipListCallback(AckMyEquip& reply) override {
        my_equip_data_manager.Clean();
        for (const EquipData& equip : reply.equips)
            my_equip_data_manager.AddByID(equip.id, equip);
    }
    void OnServerRecordCallback(UserDefineSets& reply) override { ServerRecord::GetInstance()->init(reply); }

    // --- teams
    void OnMyBattleTeamCallBack(MyBattleTeam& reply) override { setTeamMember(reply); }
    void OnMyBattleTeamManagerCallBack(MyTeams& reply) override {
        for (const OneTeam& team : reply.teams)
            g_team_manager.setOneTeam(team);
    }

    // --- the map
    void OnGetHasRewardField(GetHasFieldsRewardResult& reply) override {
        pveState().rewardedFields = reply.fields_;
    }
    void OnGetFinishBattleCallBack(MyFinishBattles& reply) override { pveState().setFinishBattles(reply); }

    // --- draws and purchases
    void OnGetMyLotteryPoolCallback(MyLotteryPool& reply) override { g_lotteryPool = reply; }
    void OnLotteryModeInfoCallback(LotteryModeInfo& reply) override {
        if (reply.mode == 4)
            g_lotteryCardInfo = reply;
        else if (reply.mode == 5)
            g_lotteryEquipInfo = reply;
    }
    void OnPowerCountCallback(PowerBuyCount& reply) override { g_powerBuyCount = reply; }
    void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) override {
        g_monthBuyLastDay = toInt(reply.lastDay);
    }
};

}  // namespace

IEventObserver& playerBook() {
    static PlayerBook& book = *new PlayerBook;  // never destroyed: the connection refers to it until the end
    return book;
}

void takePlayerInfo(const MyPlayerInfo& info) {
    g_my_player_info = info;
    CountDown* const power = CountDown::GetInstance();
    power->set_up_interval(GlobalConfig::GetInstance()->FindByKeyAsInt("power_add_time"));
    power->up_server_time(info.powerTimeBase, info.serverTime, info.power, true);
    power->start();
}
