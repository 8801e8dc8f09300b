// The book for answers about friends, letters, gift codes and the chat, and the player's new name.

#include "Classes/core/Friends.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/ChatState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/StoreMessages.h"

namespace {

// A request is held twice, as a full record and as an id. Both must go together, or the two lists
// would disagree. An unknown player changes nothing.
void forgetRequest(std::uint32_t playerId) {
    FriendsList& requests = friendState().requests;
    std::erase_if(requests.friends, [playerId](const FriendDetail& one) { return one.playerId == playerId; });
    std::erase(requests.idList, playerId);
}

// Answers that change a list or a balance are written into the shared state. Where acceptance
// changes nothing kept here, as with presents, the handler looks for a refusal only.
class SocialBook : public IEventObserver {
public:
    // --- friends
    void OnMyFriendListCallback(FriendsList& reply) override {
        rememberFriends(reply.friends);
        takeFriends(reply);
    }
    // The reply is the complete list of requests and replaces the old one, including the ids that
    // forgetRequest() keeps in step.
    void OnAskFriendListCallback(FriendsList& reply) override { friendState().requests = reply; }
    void OnAgreeAddFriendCallback(AgreeAddFriendResult& reply) override {
        if (reply.result != reply.added)
            return refuse(reply.result);
        // The friend may be in the list already, for instance after a repeated reply, and must not
        // be entered twice. The request is forgotten in either case.
        if (!findFriend(reply.playerId))
            takeFriend(reply.friend_);
        forgetRequest(reply.playerId);
    }
    void OnRefuseAddFriendCallback(DenyAddFriend& reply) override { forgetRequest(reply.playerId); }
    void OnDelFriendResultCallback(DelFriend& reply) override { forgetFriend(reply.playerId); }
    void OnGetFriendArmyCallback(ResFriendBattleInfo& reply) override {
        friendState().battlesLeft = reply.chancesLeft();
    }

    // --- friends' power
    void OnGiveAndRecivePowerInfoCallback(RemainGiveReceiveFriendPowerCount& reply) override {
        g_giveAndRecivePowerInfo = reply;
    }
    void OnGivePowerToFriendCallback(GivePowerToFriendResult& reply) override {
        // For giving and accepting power, 0 means success. Other replies in this class name their
        // success code, as `given` and `added` do.
        if (reply.result != 0)
            return refuse(reply.result);
        takeGivenPower(reply);
    }
    void OnAcceptPowerFromFriendCallback(ReceivePowerFromFriendResult& reply) override {
        if (reply.result != 0)
            return refuse(reply.result);
        takeReceivedPower(reply);
    }
    void OnGiveFriendPresentCallback(GiveFriendItemResult& reply) override {
        if (reply.result != reply.given)
            refuse(reply.result);
    }
    void OnSetMyFriendPresentInfoCallback(SetMyRequestItemsResult& reply) override {
        if (reply.result != 0)
            refuse(reply.result);
    }

    // --- letters
    void OnMailListCallback(AckMailList& reply) override {
        // The letters are put into the mailbox before it is marked as having new mail.
        mailbox().addMail(reply.mails);
        mailbox().setHasNewMail();
    }
    void OnReceiveMailAnnexCallback(AckMailAnnex& reply) override {
        if (isRefused(reply))
            return refuse(reply.result);
        // The letter's id is taken from the request, which asked() reads back from the body that
        // was sent. For a repeated reply there is no request, and asked() gives an empty record.
        mailbox().MarkAnnexHasReceive(asked<ReqMailAnnex>().mailId);
        mailbox().updatePlayerData(reply);
    }
    void OnDelMailCallback(AckDeleteMail& reply) override {
        if (isRefused(reply))
            return refuse(reply.result);
        // This reply names the letter itself, so the request isn't needed as it is for the annex.
        mailbox().removeMailById(reply.mailId);
    }
    void OnDelReadMailCallback(AckDeleteReadMail& reply) override {
        if (isRefused(reply))
            return refuse(reply.result);
        mailbox().removeAllReadedMail(reply);
    }

    // --- gift codes
    void OnCouponRequestCallback(CouponResult& reply) override {
        // Any other code leaves the player's state alone, and isn't passed to refuse().
        if (reply.result == 0)
            applyReward(reply);
    }

    // --- the player's name
    void OnRenameCallback(ResponseRename& reply) override {
        // Two codes end the free change of name: the change has just been made, or it was used up
        // before. The second is also a refusal, so this must come before the return below.
        if (reply.result == reply.renamed || reply.result == reply.notFreeAnyMore)
            g_canChangeName = false;
        if (reply.result != reply.renamed)
            return refuse(reply.result);
        g_my_player_info.name = reply.newName;
    }
    // The change of name that is paid for with gems. It leaves g_canChangeName alone, as that
    // belongs to the free change above.
    void OnReqTokenRenameCallback(RenameByTokenResult& reply) override {
        if (reply.result != reply.renamed)
            return refuse(reply.result);
        g_my_player_info.gems = static_cast<std::int32_t>(reply.gems);
        g_my_player_info.name = reply.newName;
    }

    // --- the chat's speakers
    void OnBuyItemCallback(BuyItemResult& reply) override {
        if (reply.result != reply.bought)
            return refuse(reply.result);
        // The reply's item holds the new count, not the number bought, so it can be set directly.
        setItemCounts(std::vector{reply.item});
        g_my_player_info.gems = reply.gems;
        // The chat keeps its own copy of the speaker item, apart from the item manager. It is
        // renewed only if that very item was bought; another purchase must not overwrite it.
        if (ItemData& horns = chatState().info.speaker; horns.itemId == reply.item.itemId)
            horns = reply.item;
    }

private:
    static MailManager& mailbox() { return *MailManager::GetInstance(); }
};

}  // namespace

IEventObserver& socialBook() {
    static SocialBook& book = *new SocialBook;  // never destroyed: the connection refers to it until the end
    return book;
}
