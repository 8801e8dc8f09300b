// Requests and replies about the player's cards.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/PlayerInfo.h"
#include "share/include/CardRecords.h"

// Defines what is asked about cards and what comes back: the requests stand first, the replies
// after them. A request without parameters, like this one, calls io with no arguments, and the
// command sent beside the body tells such requests apart. Replies report their outcome in
// different ways: some have a success flag, some a reason beside it, and some a verdict in which 0
// is the good case. Check which kind a reply is before testing it. The arguments of io fix the
// order of the members for both ends.
struct GetMyCards : Record<GetMyCards> {
    static bool fields(auto& io, auto&) { return io(); }
};

// The reply has its own list of consumed cards, apart from the materials that are asked for here.
struct Strengthen : Record<Strengthen> {
    std::uint32_t cardId = 0;
    std::vector<std::uint32_t> materialCardIds;
    static bool fields(auto& io, auto& record) { return io(record.cardId, record.materialCardIds); }
};

struct Evolve : Record<Evolve> {
    std::uint32_t cardId = 0;
    static bool fields(auto& io, auto& record) { return io(record.cardId); }
};

struct SellCard : Record<SellCard> {
    std::vector<std::uint32_t> cardIds;
    static bool fields(auto& io, auto& record) { return io(record.cardIds); }
};

struct ReqSkillUp : Record<ReqSkillUp> {
    std::uint32_t cardId = 0;
    std::uint32_t skillId = 0;
    static bool fields(auto& io, auto& record) { return io(record.cardId, record.skillId); }
};

struct CardDecompose : Record<CardDecompose> {
    std::uint32_t cardId = 0;
    static bool fields(auto& io, auto& record) { return io(record.cardId); }
};

struct CardCompose : Record<CardCompose> {
    std::uint32_t cardConfigId = 0;
    static bool fields(auto& io, auto& record) { return io(record.cardConfigId); }
};

struct GetMyCardRecord : Record<GetMyCardRecord> {
    static bool fields(auto& io, auto&) { return io(); }
};

struct CardExchange : Record<CardExchange> {
    std::uint32_t exchangeId = 0;
    static bool fields(auto& io, auto& record) { return io(record.exchangeId); }
};

// TrainCardResult contains this record, so a change to its members alters the request and the
// reply together.
struct TrainCard : Record<TrainCard> {
    std::uint32_t cardId = 0;
    std::uint32_t trainType = 0;  // an `e_TrainType`
    std::uint32_t trainSlot = 0;  // an `e_TrainAttr`
    static bool fields(auto& io, auto& record) {
        return io(record.cardId, record.trainType, record.trainSlot);
    }
};

// Buys the materials that a skill still needs.
struct ReqAddMaterial : Record<ReqAddMaterial> {
    // Decides how targetId is to be read: 0 makes it a card's id, 1 that of a piece of equipment.
    enum Owner : std::int32_t { ofCard, ofEquip };
    std::int32_t targetKind = ofCard;
    std::uint32_t targetId = 0;
    std::uint32_t skillId = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.targetKind, record.targetId, record.skillId);
    }
};

// Two heroes exchange experience, skill levels and training. A request with this record sets only their ids.
struct AckTranslateCardAttr : Record<AckTranslateCardAttr> {
    std::int32_t result = 0;
    std::int32_t gems = 0;
    // In a request everything but the id keeps its default, yet still goes through io, since the
    // list of fields is the same in both directions.
    CardData hero1;
    CardData hero2;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.gems, record.hero1, record.hero2);
    }
};

struct MyCards : Record<MyCards> {
    std::vector<CardData> cards;
    static bool fields(auto& io, auto& record) { return io(record.cards); }
};

// A result of none doesn't mean success: with result 0 and success 0 the cards weren't
// strengthened, and no reason is given. Test replies of this kind with isRefused.
struct StrengthenResult : Record<StrengthenResult> {
    enum Reason : std::uint32_t { none, inCampWar };  // a chosen card fights in the camp war
    std::uint32_t result = none;
    std::uint32_t success = 0;
    CardData card;
    std::vector<std::uint32_t> consumedCardIds;
    std::uint32_t gold = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.success, record.card, record.consumedCardIds, record.gold);
    }
};

struct EvolveResult : Record<EvolveResult> {
    std::uint32_t success = 0;
    CardData card;
    // Signed here, while the other replies list consumed cards as unsigned; convert before
    // comparing these ids with card ids.
    std::vector<std::int32_t> consumedCardIds;
    std::vector<ItemData> itemCounts;
    std::uint32_t gold = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.success, record.card, record.consumedCardIds, record.itemCounts, record.gold);
    }
};

struct SellCardResult : Record<SellCardResult> {
    enum Reason : std::uint32_t { none, inCampWar };  // a chosen card fights in the camp war
    std::uint32_t result = none;
    // A bool, whereas StrengthenResult uses a 32-bit number. The type is part of what io is given,
    // so the two can't be aligned on one side alone.
    bool success = false;
    std::vector<std::uint32_t> soldCardIds;
    std::uint32_t gold = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.success, record.soldCardIds, record.gold);
    }
};

// It names the card and the skill again, so a handler can apply the new level without looking at
// the request.
struct SkillUpResult : Record<SkillUpResult> {
    std::uint32_t success = 0;
    std::uint32_t cardId = 0;
    std::uint32_t skillId = 0;
    std::uint32_t skillLevel = 0;
    std::vector<ItemData> itemCounts;
    std::uint32_t gold = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.success, record.cardId, record.skillId, record.skillLevel, record.itemCounts,
                  record.gold);
    }
};

// Has both success and inCampWar, which lets isRefused accept it; the materials gained come as one
// ItemCountUpdate instead of a list.
struct CardDecomposeResult : Record<CardDecomposeResult> {
    enum Reason : std::uint32_t { none, inCampWar };  // a chosen card fights in the camp war
    std::uint32_t result = none;
    bool success = false;
    std::uint32_t cardId = 0;
    ItemCountUpdate gained;
    static bool fields(auto& io, auto& record) {
        return io(record.result, record.success, record.cardId, record.gained);
    }
};

// For replies that may name the camp war as their reason: that is a refusal, even if `success` is true.
template <class Reply>
requires requires {
    // Limits the template to replies that have this enumerator. A reply without it, such as
    // EvolveResult, fails to compile instead of being judged by success alone.
    Reply::inCampWar;
}
// With success 1 and result 1 the answer is true, because the reason outweighs the flag. With
// success 1 and result 0 it is false, and with success 0 it is true whatever the result.
bool isRefused(const Reply& reply) {
    return !reply.success || reply.result == Reply::inCampWar;
}

struct CardComposeResult : Record<CardComposeResult> {
    bool success = false;
    CardData card;
    ItemCountUpdate itemCounts;
    static bool fields(auto& io, auto& record) { return io(record.success, record.card, record.itemCounts); }
};

// Every kind of card that the player has ever owned.
struct MyCardRecordResult : Record<MyCardRecordResult> {
    // Kinds, not single cards: don't look these up among the ids of owned cards.
    std::vector<std::uint32_t> cardConfigIds;
    static bool fields(auto& io, auto& record) { return io(record.cardConfigIds); }
};

// The flag is the second member, after value1, so a reader that takes the first number for the
// outcome would be wrong.
struct CardExchangeResponse : Record<CardExchangeResponse> {
    std::uint32_t value1 = 0;
    std::uint32_t success = 0;
    CardData card;
    std::uint32_t value4 = 0;
    std::vector<std::uint32_t> consumedCardIds;
    static bool fields(auto& io, auto& record) {
        return io(record.value1, record.success, record.card, record.value4, record.consumedCardIds);
    }
};

struct TrainCardResult : Record<TrainCardResult> {
    // Zero is the good case, so testing result as if it were a success flag inverts the meaning.
    // The values also have a gap between 1 and 7; an unlucky attempt is kept apart from a refused
    // one.
    enum Verdict : std::uint32_t { trained = 0, refused = 1, unlucky = 7 };
    // Brings back the card, type and slot, so the answer can be matched without remembering what
    // was sent.
    TrainCard request;
    std::uint32_t result = trained;
    std::uint32_t gold = 0;
    std::uint32_t gems = 0;
    CardData card;
    std::uint32_t itemId = 0;
    std::uint32_t itemCount = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.request, record.result, record.gold, record.gems, record.card, record.itemId,
                  record.itemCount);
    }
};

struct AckAddMaterial : Record<AckAddMaterial> {
    // A default record reads as bought, so don't take an unfilled one for an answer.
    enum Verdict : std::uint32_t { bought, tooFewGems, notNeeded };
    std::uint32_t result = bought;
    std::uint32_t gems = 0;
    std::vector<ItemData> itemCounts;
    static bool fields(auto& io, auto& record) { return io(record.result, record.gems, record.itemCounts); }
};
