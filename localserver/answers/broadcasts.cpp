// Broadcasts a player's rare draws, evolved heroes and floors of the tower to everybody.
#include <algorithm>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/News.h"
#include "share/include/BattleConfig.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"

namespace {

// Both limits are inclusive: a card of quality 5 and an equip of quality 4 are already announced.
constexpr std::uint32_t kRareCard = 5, kRareEquip = 4;
// Used for a real draw whose type has no text of its own, and for the made-up news of anyNews.
constexpr std::uint32_t kDrawnWithGems = 2;
constexpr int kFloorsBetween = 5;

template <class Reply>
std::optional<Reply> replyOf(const Session& session, e_command command) {
    // The answer to a request is read back from the session's replies, which is why the callers
    // are registered with on.after. If the request was refused, there is no reply of this command
    // and the result is empty.
    const auto reply = std::ranges::find(session.replies, command, &Message::command);
    return reply == session.replies.end() ? std::nullopt : std::optional(reply->as<Reply>());
}

// The number by which the client chooses the text for a kind of draw.
std::uint32_t wayOfCardDraw(std::uint32_t type) {
    // Types 1 and 8 share one text, and a type that isn't listed counts as a draw with gems.
    constexpr std::uint32_t kFriendPoints = 1, kSpecial = 3, kRocket = 4;
    return type == 1 || type == 8 ? kFriendPoints
           : type == 4            ? kSpecial
           : type == 10           ? kRocket
                                  : kDrawnWithGems;
}
std::uint32_t wayOfEquipDraw(const LotteryRequest& request) {
    // The type is tested before the count, so ten draws of type 5 give 3 and not 2. The count
    // matters only for types that have no text of their own.
    constexpr std::uint32_t kGems = 1, kTen = 2, kSpecial = 3, kGold = 4, kRocket = 5;
    return request.lotteryType == 0    ? kGold
           : request.lotteryType == 5  ? kSpecial
           : request.lotteryType == 10 ? kRocket
           : request.count == 10       ? kTen
                                       : kGems;
}

// Each rare card or equip gets its own broadcast: a draw with two rare cards and one rare equip
// sends three.
void announceDraw(World& world, Session& session, const Message& message) {
    const auto request = message.as<LotteryRequest>();
    const auto reply = replyOf<LotteryResponse>(session, e_command::lotteryResponse);
    if (!reply || !reply->success)
        return;
    const std::string& name = session.player->info.name;
    for (const CardData& card : reply->cards)
        if (card.quality >= kRareCard)
            announce(world, {.text = name,
                             .priority = 3,
                             .kind = OneBroadcast::cardDrawn,
                             .configId = card.configId,
                             .value = wayOfCardDraw(request.lotteryType)});
    // The quality of an equip is looked up in the table by its configId, while a card brings its
    // quality along.
    for (const EquipData& equip : reply->equips)
        if (EquipConfig::GetInstance()->GetQuality(static_cast<int>(equip.configId)) >=
            static_cast<int>(kRareEquip))
            announce(world, {.text = name,
                             .priority = 2,
                             .kind = OneBroadcast::equipDrawn,
                             .configId = equip.configId,
                             .value = wayOfEquipDraw(request)});
}

// The request isn't needed here: the card and the outcome are both taken from the reply.
void announceEvolution(World& world, Session& session, const Message&) {
    const auto reply = replyOf<EvolveResult>(session, e_command::evolveResult);
    if (reply && reply->success == 1 && reply->card.quality >= kRareCard)
        announce(world, {.text = session.player->info.name,
                         .priority = 3,
                         .kind = OneBroadcast::evolved,
                         .configId = reply->card.configId});
}

void announceFloor(World& world, Session& session, const Message& request) {
    const auto fought = replyOf<BattleProgress>(session, e_command::battleProgress);
    if (!fought || fought->error_code != 0)
        return;
    const std::vector<int>& floors = BattleConfig::GetInstance()->GetTowerBattles();
    const int battle = static_cast<int>(request.as<StartBattle>().battleId);
    const auto floor = std::ranges::find(floors, battle);
    // Floors are counted from 1, so index 4 is floor 5 and is announced, while index 5 is floor 6
    // and isn't. For a battle outside the tower the number is one past the last floor and means
    // nothing, hence the test against the end below.
    const int number = static_cast<int>(floor - floors.begin()) + 1;
    if (floor != floors.end() && number % kFloorsBetween == 0 &&
        session.player->finishedBattles.contains(battle))
        announce(world, {.text = session.player->info.name,
                         .priority = 1,
                         .kind = OneBroadcast::towerClimbed,
                         .value = static_cast<std::uint32_t>(number)});
}

// Whether a hero of quality 5 or more has evolved. He has if the table also has him in a lower quality: draws
// then never give him in the higher one.
bool isEvolved(const CardData& card) {
    // The lower quality of a hero is looked for 10,000 below his own number: for 50012 the table
    // is searched for 40012.
    return CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId) - 10'000) != nullptr;
}

}  // namespace

void announce(World& world, const OneBroadcast& news) {
    // The message holds a list, so the single piece of news is wrapped into one.
    world.sendToAll(message(e_command::broadcasts, Broadcasts{.broadcasts = {news}}));
}

// Makes up news from the rare cards of the players whose account is empty. Each such card is one
// entry, so a player with three of them is drawn three times as often as a player with one.
// Without such a card the result has an empty text.
OneBroadcast anyNews(const World& world) {
    std::vector<OneBroadcast> rare;
    for (const auto& [id, player] : world.players)
        for (const auto& [number, card] : player.cards)
            if (player.account.empty() && card.quality >= kRareCard)
                rare.push_back({.text = player.info.name,
                                .priority = 1,
                                .kind = isEvolved(card) ? OneBroadcast::evolved : OneBroadcast::cardDrawn,
                                .configId = card.configId,
                                .value = kDrawnWithGems});
    if (rare.empty())
        return {};
    // Both bounds can be drawn, so the upper one is the last index. The list must not be empty
    // here, which the return above ensures.
    OneBroadcast news = rare[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(rare) - 1))];
    // In one case of three the card gives way to a floor of the tower, with the same player's
    // name. The floor is a multiple of five from 10 to 95, as announceFloor would send it.
    if (engine::randomInteger(0, 2) == 0)
        news = {.text = news.text,
                .priority = 1,
                .kind = OneBroadcast::towerClimbed,
                .value = static_cast<std::uint32_t>(engine::randomInteger(2, 19) * kFloorsBetween)};
    return news;
}

void announceAnything(World& world) {
    // An empty text is anyNews's sign that it found nothing, and then nothing is sent.
    if (const OneBroadcast news = anyNews(world); !news.text.empty())
        announce(world, news);
}

void broadcastsAnswers(Answers& on) {
    // These three run after the normal answers, because they read the replies that those have put
    // into the session.
    on.after(e_command::drawLottery, announceDraw);
    on.after(e_command::evolve, announceEvolution);
    on.after(e_command::startBattle, announceFloor);
}
