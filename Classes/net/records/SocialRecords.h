// Friends, gifts, chat and mail.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/PlayerInfo.h"
#include "share/include/CardRecords.h"

// A friend, a player who wants to become one, or a battle helper.
struct FriendDetail : Record<FriendDetail> {
    // The ids elsewhere in these messages are unsigned too, except in the chat and referrer
    // records, which use signed ones; convert before comparing the two. An id of 0 is what an
    // unfilled record holds, and in a letter the sender 0 is the system.
    std::uint32_t playerId = 0;
    std::uint32_t exp = 0;
    std::uint32_t lastLoginTime = 0;
    std::string name;
    CardData leaderCard;
    // This number picks the attribute that `bonusValue` belongs to, so the two are read together.
    // With kind 2 and value 15 the bonus is 15 on agility. The default 0 names no attribute.
    std::uint32_t bonusKind = 0;  // 1 strength, 2 agility, 3 wisdom
    std::uint32_t bonusValue = 0;
    std::uint32_t powerWaiting = 0;
    std::uint32_t powerAccepted = 0;
    std::uint32_t powerGiven = 0;
    // `io` gets the members in exactly this order, and `auto&` lets the one list serve a const
    // record as well as one that is being filled. A new member that isn't added here is never
    // passed to `io` and keeps its default. Changing the order changes what `io` sees, even if the
    // struct itself still looks the same.
    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.exp, record.lastLoginTime, record.name, record.leaderCard,
                  record.bonusKind, record.bonusValue, record.powerWaiting, record.powerAccepted,
                  record.powerGiven);
    }
};

// What a player can be given, by mail and otherwise.
enum GiftKind : std::uint32_t {
    // The kinds start at 1, so a `MailAccessoryCell` that was never filled, with its kind 0,
    // matches none of them. These numbers differ from `RandStoreItem::Goods`, where cards are 0
    // and items 1, so a kind can't be passed from one to the other without a mapping.
    giftGems = 1,
    giftItems = 2,
    giftGold = 3,
    giftEquips = 4,
    giftCards = 5,
    giftHonor = 6
};

// One kind of gift with its amount. A cell with kind 3 and count 500 stands for 500 gold, and one
// with kind 2 and count 5 for five pieces of the item `configId`. The same cell also lists the
// rewards in `AckReferrerInfo`, so a change here reaches beyond mail.
struct MailAccessoryCell : Record<MailAccessoryCell> {
    std::uint32_t kind = 0;  // a `GiftKind`
    std::uint32_t configId = 0;
    std::uint32_t count = 0;
    static bool fields(auto& io, auto& record) { return io(record.kind, record.configId, record.count); }
};

// A letter without a gift can be told by its empty `cells`, which is also the default.
struct MailAccessory : Record<MailAccessory> {
    std::vector<MailAccessoryCell> cells;
    static bool fields(auto& io, auto& record) { return io(record.cells); }
};

// `mailId` is text, not a number, and is the key that the requests for taking the gift, deleting
// and marking as read send back. Reading and taking are separate states: a letter can have
// `isRead` set while `annexTaken` is still false, and deleting it may then be answered with
// `holdsGift`.
struct MailStruct : Record<MailStruct> {
    std::string mailId;
    std::uint32_t senderId = 0;  // 0: the system
    std::uint32_t type = 0;
    std::uint32_t date = 0;
    std::string sender;
    std::string title;
    std::string content;
    MailAccessory annex;
    bool isRead = false;
    bool annexTaken = false;
    bool flag3 = false;
    static bool fields(auto& io, auto& record) {
        return io(record.mailId, record.senderId, record.type, record.date, record.sender, record.title,
                  record.content, record.annex, record.isRead, record.annexTaken, record.flag3);
    }
};

// The enum has no fixed underlying type, so the records keep the channel as an `int32_t` and
// compare it with these values. Note that "no channel" is 5 here, while an unfilled record has
// channel 0, which is none of the five; a test for `CHAT_NONE` doesn't catch it.
enum e_ChatChannel {
    CHAT_WORLD = 1,
    CHAT_AUREL = 2,  // the chat of the camp Aurel
    CHAT_NOXEN = 3,
    CHAT_PRIVATE = 4,
    CHAT_NONE = 5,
};

// Both ends of a message are described by name and VIP level, but only the sender comes with an
// id. An answer to a private message can therefore put `senderId` into `SendChat::receiverId`,
// while the receiver can't be addressed from this record alone.
struct ChatMessage : Record<ChatMessage> {
    // `byPlayer` follows as 2. The default `kind` of 0 is neither value, so test for the kind that
    // is wanted instead of treating everything but `bySystem` as a player's message.
    enum Kind : std::int32_t { bySystem = 1, byPlayer };
    std::int32_t channel = 0;  // an `e_ChatChannel`
    std::int32_t kind = 0;
    std::int32_t senderId = 0;
    std::int32_t senderVip = 0;
    std::string senderName;
    std::string text;
    std::string receiverName;
    std::int32_t receiverVip = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.channel, record.kind, record.senderId, record.senderVip, record.senderName,
                  record.text, record.receiverName, record.receiverVip);
    }
};

// Part of three messages: the friends list and the answers to giving and to receiving power. The
// record doesn't say which count `value3` repeats; that follows from the message around it. After
// giving power it goes with `giveCount`, after receiving with `receiveCount`. In a `FriendsList`
// nothing has just changed, so read the two named counts there.
struct RemainGiveReceiveFriendPowerCount : Record<RemainGiveReceiveFriendPowerCount> {
    std::uint32_t giveCount = 0;
    std::uint32_t receiveCount = 0;
    std::uint32_t value3 = 0;

    std::uint32_t leftOfThisKind() const { return value3; }  // whichever of the two counts has changed

    static bool fields(auto& io, auto& record) {
        return io(record.giveCount, record.receiveCount, record.value3);
    }
};

// `friends` holds full details, `idList` bare player ids. The two lists are independent vectors
// and may differ in length, so an index into one must not be used for the other.
struct FriendsList : Record<FriendsList> {
    std::vector<FriendDetail> friends;
    std::vector<std::uint32_t> idList;
    RemainGiveReceiveFriendPowerCount counters;
    static bool fields(auto& io, auto& record) { return io(record.friends, record.idList, record.counters); }
};

// This request and those that follow for deleting, agreeing, denying and power have the same
// single field. The content alone doesn't tell them apart, the record's type does, so they can't
// be merged into one struct without adding something that says what is asked.
struct AddFriend : Record<AddFriend> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct DelFriend : Record<DelFriend> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct AgreeAddFriend : Record<AgreeAddFriend> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct DenyAddFriend : Record<DenyAddFriend> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct GivePowerToFriend : Record<GivePowerToFriend> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct ReceivePowerFromFriend : Record<ReceivePowerFromFriend> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct ReqFriendBattleInfo : Record<ReqFriendBattleInfo> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

struct ReqPlayerRequestItems : Record<ReqPlayerRequestItems> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

// What a player wishes for.
struct PlayerRequestItems : Record<PlayerRequestItems> {
    std::vector<std::uint32_t> itemIds;
    static bool fields(auto& io, auto& record) { return io(record.itemIds); }
};

// Used twice: as the request itself and, inside `GiveFriendItemResult`, as its echo. A field added
// here changes both messages.
struct GiveFriendItem : Record<GiveFriendItem> {
    std::uint32_t playerId = 0;
    std::uint32_t itemId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId, record.itemId); }
};

struct ReqAddReferrer : Record<ReqAddReferrer> {
    std::int32_t referrerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.referrerId); }
};

// The receiver is given by id, though `ChatMessage` later shows him by name. `channel` takes an
// `e_ChatChannel` and must be set, since its default 0 is no channel.
struct SendChat : Record<SendChat> {
    std::int32_t channel = 0;
    std::string text;
    std::int32_t receiverId = 0;
    static bool fields(auto& io, auto& record) { return io(record.channel, record.text, record.receiverId); }
};

struct ReqMailAnnex : Record<ReqMailAnnex> {
    std::string mailId;
    static bool fields(auto& io, auto& record) { return io(record.mailId); }
};

struct ReqDeleteMail : Record<ReqDeleteMail> {
    std::string mailId;
    static bool fields(auto& io, auto& record) { return io(record.mailId); }
};

struct ReqMailHasRead : Record<ReqMailHasRead> {
    std::string mailId;
    static bool fields(auto& io, auto& record) { return io(record.mailId); }
};

// `result` is a plain integer and not a `Verdict`, so a number outside the enum can still be
// stored and needs a default branch. Its initial value `added` means success: a record that was
// never filled looks like a success with player 0. `friend_` has its underscore because `friend`
// is a keyword.
struct AgreeAddFriendResult : Record<AgreeAddFriendResult> {
    enum Verdict : std::uint32_t { added, ownListIsFull, theirListIsFull, noSuchPlayer };
    std::uint32_t result = added;
    std::uint32_t playerId = 0;
    FriendDetail friend_;
    static bool fields(auto& io, auto& record) { return io(record.result, record.playerId, record.friend_); }
};

struct GivePowerToFriendResult : Record<GivePowerToFriendResult> {
    std::uint32_t result = 0;
    PlayerBasicAttributesUpdate update;
    RemainGiveReceiveFriendPowerCount counters;
    FriendDetail friend_;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.update, record.counters, record.friend_);
    }
};

struct NotifyFriendGivePower : Record<NotifyFriendGivePower> {
    std::uint32_t playerId = 0;
    static bool fields(auto& io, auto& record) { return io(record.playerId); }
};

// `value2` is a total, not what was gained. If a player with 20 power receives 1, `newPower()` is
// 21 and replaces the old figure; adding it would give 41.
struct ReceivePowerFromFriendResult : Record<ReceivePowerFromFriendResult> {
    std::uint32_t result = 0;
    std::uint32_t value2 = 0;
    RemainGiveReceiveFriendPowerCount counters;
    FriendDetail friend_;

    std::uint32_t newPower() const { return value2; }  // the player's power now

    static bool fields(auto& io, auto& record) {
        return io(record.result, record.value2, record.counters, record.friend_);
    }
};

// The number in a name such as `value3` is the field's position in the list, counted from 1. The
// four numbers form two pairs, received with `mayReceive()` and given with `mayGive()`, and are
// best read through the methods because neighbouring values are easily swapped.
struct AckPlayerRequestItems : Record<AckPlayerRequestItems> {
    std::uint32_t playerId = 0;
    PlayerRequestItems wishes;
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;
    std::uint32_t value5 = 0;
    std::uint32_t value6 = 0;

    std::uint32_t received() const { return value3; }  // gifts received today
    std::uint32_t mayReceive() const { return value4; }
    std::uint32_t given() const { return value5; }
    std::uint32_t mayGive() const { return value6; }

    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.wishes, record.value3, record.value4, record.value5, record.value6);
    }
};

struct SetMyRequestItemsResult : Record<SetMyRequestItemsResult> {
    std::uint32_t result = 0;
    PlayerRequestItems wishes;
    static bool fields(auto& io, auto& record) { return io(record.result, record.wishes); }
};

// The answer repeats the request, so the friend and the item are known without remembering what
// was asked, also when several requests are under way. The verdicts run from 0 for `given` to 5
// for `givenEnough`; their order fixes the numbers, so a new one belongs at the end.
struct GiveFriendItemResult : Record<GiveFriendItemResult> {
    enum Verdict : std::uint32_t { given, noFriend, offline, friendHasEnough, notWishedFor, givenEnough };
    GiveFriendItem request;
    std::uint32_t result = given;
    static bool fields(auto& io, auto& record) { return io(record.request, record.result); }
};

struct AckReferrer : Record<AckReferrer> {
    // The numbers have a gap, so the values are written out. They can't serve as an index into a
    // table of texts, and any other number needs a fallback.
    enum Verdict : std::int32_t { isSet = 0, refused = 1, noSuchPlayer = 22 };
    std::int32_t result = isSet;
    std::string name;
    std::int32_t headConfigId = 0;
    std::int32_t headGrade = 0;
    std::int32_t value5 = 0;

    std::int32_t playerId() const { return value5; }

    static bool fields(auto& io, auto& record) {
        return io(record.result, record.name, record.headConfigId, record.headGrade, record.value5);
    }
};

// The first five fields are the same as in `AckReferrer`, with the player's id again in fifth
// place behind `playerId()`. The rewards come as mail cells, so their `kind` is read as a
// `GiftKind`.
struct AckReferrerInfo : Record<AckReferrerInfo> {
    std::int32_t result = 0;
    std::string name;
    std::int32_t headConfigId = 0;
    std::int32_t headGrade = 0;
    std::int32_t value5 = 0;
    std::vector<MailAccessoryCell> rewards;

    std::int32_t playerId() const { return value5; }

    static bool fields(auto& io, auto& record) {
        return io(record.result, record.name, record.headConfigId, record.headGrade, record.value5,
                  record.rewards);
    }
};

struct MyChatInfo : Record<MyChatInfo> {
    std::int32_t value1 = 0;
    std::int32_t value2 = 0;
    ItemData speaker;
    std::int32_t speakerBuyCount = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.value1, record.value2, record.speaker, record.speakerBuyCount);
    }
};

// The verdicts count up from 0: `noCampWar` is 2, `noCamp` 3 and `otherCamp` 4. `info` is a field
// of its own beside the result, and stays at its zeros if nothing fills it.
struct SendChatResult : Record<SendChatResult> {
    enum Verdict : std::int32_t { sent, failed, noCampWar, noCamp, otherCamp };
    std::int32_t result = sent;
    MyChatInfo info;
    static bool fields(auto& io, auto& record) { return io(record.result, record.info); }
};

struct AckMailList : Record<AckMailList> {
    std::vector<MailStruct> mails;
    static bool fields(auto& io, auto& record) { return io(record.mails); }
};

// The answer has no `mailId`, unlike `AckDeleteMail`, so whoever asks must remember which letter
// the request was for. Gold, gems and honor are plain numbers here, while the three other kinds of
// gift come as lists that may be empty.
struct AckMailAnnex : Record<AckMailAnnex> {
    enum Verdict : std::int32_t { taken = 0, refused = 1, bagIsFull = 8 };
    std::int32_t result = taken;
    std::uint32_t gold = 0;
    std::uint32_t gems = 0;
    std::uint32_t honor = 0;
    std::vector<CardData> cards;
    std::vector<ItemData> items;
    std::vector<EquipData> equips;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.gold, record.gems, record.honor, record.cards, record.items,
                  record.equips);
    }
};

struct AckDeleteMail : Record<AckDeleteMail> {
    // `holdsGift`: the gift wasn't taken yet. `stays`: the server keeps the letter for another reason.
    enum Verdict : std::int32_t { deleted = 0, holdsGift = 19, stays = 21 };
    std::int32_t result = deleted;
    std::string mailId;
    static bool fields(auto& io, auto& record) { return io(record.result, record.mailId); }
};

// One `result` stands for the whole list of `mailIds`; there is no verdict for a single letter. It
// lacks the `stays` of `AckDeleteMail`, so the two enums shouldn't be exchanged although their
// other values agree.
struct AckDeleteReadMail : Record<AckDeleteReadMail> {
    enum Verdict : std::int32_t { deleted = 0, holdsGift = 19 };
    std::int32_t result = deleted;
    std::vector<std::string> mailIds;
    static bool fields(auto& io, auto& record) { return io(record.result, record.mailIds); }
};
