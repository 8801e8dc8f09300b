// Players' wishes, and the gifts that friends send for them by letter. Made-up players have wishes too. A
// made-up friend grants a player's new wish if the player hasn't received a gift that day.
#include <algorithm>

#include "localserver/Answers.h"
#include "share/include/FriendGift.h"
#include "share/include/GlobalConfig.h"

namespace {

// `setWishes` writes the places by index, so both its lists need this length.
constexpr std::size_t kPlaces = 3;
constexpr std::uint32_t kMailOfFriend = 1;

using enum GiveFriendItemResult::Verdict;

// An id counts as a wish if the gift table has a row for it. `setWishes` treats 0, an empty place,
// separately.
bool isWish(std::uint32_t id) {
    return FriendGift::GetInstance()->FindFriendGift(static_cast<int>(id)) != nullptr;
}

// The places keep their positions, and 0 marks an empty one. Read a player's record through
// `wishesOf`, since the counts may still belong to an earlier day.
struct Wishes {
    std::vector<std::uint32_t> ids = std::vector<std::uint32_t>(kPlaces);
    std::uint32_t given = 0, received = 0;  // on `day`
    // The day of both counts. `eachDay` would reset them too late: friends may send gifts before the player's
    // first request of the day.
    int day = 0;
    static constexpr const char* kName = "wishes";
    static bool fields(auto& io, auto& record) {
        return io(record.ids, record.given, record.received, record.day);
    }
    // Empties the places whose gift is no longer in the table without moving the others: if 9 is
    // unknown, {5, 9, 7} becomes {5, 0, 7}.
    void forgetUnknown() {
        std::ranges::replace_if(
            ids, [](std::uint32_t id) { return !isWish(id); }, 0u);
    }
};

std::uint32_t limit(const char* key) {
    return static_cast<std::uint32_t>(GlobalConfig::GetInstance()->FindByKeyAsInt(key));
}

// Makes up the wishes of a made-up player, the same ones each time.
std::vector<std::uint32_t> someWishes(const Player& player) {
    std::vector<std::uint32_t> ids;
    const std::map<int, S_FriendGift>& gifts = FriendGift::GetInstance()->getAllGift();
    for (std::size_t i = 0; i < kPlaces && !gifts.empty(); ++i) {
        // The row depends only on the player's id and the place. For id 5 and 20 gifts the rows
        // are 35 % 20 = 15, 46 % 20 = 6 and 57 % 20 = 17. The loop condition prevents a division
        // by zero if the table is empty.
        const std::size_t row = (idOf(player) * 7 + i * 11) % gifts.size();
        ids.push_back(
            static_cast<std::uint32_t>(std::next(gifts.begin(), static_cast<std::ptrdiff_t>(row))->first));
    }
    return ids;
}

Wishes& wishesOf(Player& player) {
    Wishes& wishes = player.own.of<Wishes>();
    // Day 0 marks a record that hasn't been dated yet. This test must come before the next block,
    // which sets the day.
    if (player.account.empty() && wishes.day == 0)
        wishes.ids = someWishes(player);
    // Starts the counts again at the first use on a new day, whoever causes it: the player
    // himself, a friend who gives, or somebody who looks at the wishes. If today's number is lower
    // than the stored one, the counts stay.
    if (wishes.day < today()) {
        wishes.day = today();
        wishes.given = wishes.received = 0;
    }
    return wishes;
}

// Used for gifts from real players and from made-up friends, so both obey the same limits. Nothing
// changes until all checks have passed.
GiveFriendItemResult::Verdict grant(World& world, Player& giver, Player& taker, std::uint32_t id) {
    Wishes& wishes = wishesOf(taker);
    const S_FriendGift* const gift = FriendGift::GetInstance()->FindFriendGift(static_cast<int>(id));
    // Friendship is looked up in the giver's list, not in the taker's.
    if (!giver.friends.contains(idOf(taker)))
        return noFriend;
    // A granted wish stays in its place, so other friends can grant it again until the taker
    // reaches his limit.
    if (!gift || std::ranges::find(wishes.ids, id) == wishes.ids.end())
        return notWishedFor;
    // With a limit of 5, a taker who has received 4 may get one more, and at 5 the gift is
    // refused.
    if (wishes.received >= limit("receive_gift_times"))
        return friendHasEnough;
    if (wishesOf(giver).given >= limit("give_gift_times"))
        return givenEnough;
    ++wishesOf(giver).given;
    ++wishes.received;
    // At least one item is sent, even if the table has a count of 0. The type and the sender are
    // set afterwards, through the reference to the letter.
    MailStruct& mail = world.sendMail(
        taker, "A gift from a friend", "You wished for it. Here it is!",
        {{.kind = giftItems, .configId = id, .count = static_cast<std::uint32_t>(std::max(1, gift->count))}});
    mail.type = kMailOfFriend;
    mail.sender = giver.info.name;
    return given;
}

void sendWishes(World& world, Session& session, const Message& request) {
    AckPlayerRequestItems reply{.playerId = request.as<ReqPlayerRequestItems>().playerId};
    // If nobody has this id, the reply holds the id alone and the other fields keep their
    // defaults.
    if (Player* const player = world.find(reply.playerId)) {
        const Wishes& wishes = wishesOf(*player);
        reply = {.playerId = reply.playerId,
                 .wishes = {.itemIds = wishes.ids},
                 .value3 = wishes.received,
                 .value4 = limit("receive_gift_times"),
                 .value5 = wishes.given,
                 .value6 = limit("give_gift_times")};
    }
    session.send(e_command::ackPlayerRequestItems, reply);
}

void setWishes(World& world, Session& session, const Message& request) {
    Player& me = *session.player;
    Wishes& mine = wishesOf(me);
    std::vector<std::uint32_t> wanted = request.as<PlayerRequestItems>().itemIds;
    // A shorter list is filled with zeros, which clears the remaining places. Surplus ids are cut
    // off.
    wanted.resize(kPlaces);
    // One unknown id refuses the whole list, and the old wishes stay.
    const bool isPossible =
        std::ranges::all_of(wanted, [](std::uint32_t id) { return id == 0 || isWish(id); });
    std::uint32_t newWish = 0;
    // `exchange` stores the new id and returns the old one for the comparison. `newWish` ends as
    // the id in the last changed place: going from {5, 0, 7} to {5, 9, 7} gives 9. An unchanged
    // list leaves it 0.
    for (std::size_t i = 0; i < kPlaces && isPossible; ++i)
        if (std::exchange(mine.ids[i], wanted[i]) != wanted[i])
            newWish = wanted[i];
    // Reports the list as it is now: the new wishes, or the old ones after a refusal. A result of
    // 0 means success.
    session.send(e_command::setMyRequestItemsResult,
                 SetMyRequestItemsResult{.result = !isPossible, .wishes = {.itemIds = mine.ids}});
    if (newWish == 0 || mine.received > 0)
        return;
    // Only the first made-up friend in the list is asked. The loop ends after him even if `grant`
    // refuses, so one request brings at most one gift.
    for (const auto& [id, ties] : me.friends)
        if (Player* const other = world.find(id); other && other->account.empty()) {
            grant(world, *other, me, newWish);
            return;
        }
}

void giveItem(World& world, Session& session, const Message& request) {
    // The verdict starts as `noFriend`, which is also the answer if the player doesn't exist. The
    // reply repeats the request, so the client can tell which gift it is about.
    GiveFriendItemResult reply{.request = request.as<GiveFriendItem>(), .result = noFriend};
    if (Player* const other = world.find(reply.request.playerId))
        reply.result = grant(world, *session.player, *other, reply.request.itemId);
    session.send(e_command::giveFriendItemResult, reply);
}

}  // namespace

void wishesAnswers(Answers& on) {
    on(e_command::getWishes, sendWishes);
    on(e_command::setWishes, setWishes);
    on(e_command::giveItem, giveItem);
}
