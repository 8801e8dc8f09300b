// Simulates the first fortnight of some new players, with the local server's answers. Prints their mean
// progress for each day, and the items left at the end, to show what a change to a table does. The players
// log in at noon and in the evening, spend their power, train their heroes, fight in the arena and never pay
// money. Run it in the project's folder; `fortnight 20 30` simulates twenty players for thirty days.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <ranges>
#include <set>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Duel.h"
#include "localserver/Events.h"
#include "localserver/Trade.h"
#include "share/include/BattleConfig.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/BetDataConfig.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/UnlockLevels.h"
#include "share/include/VaskUtility.h"

namespace {

constexpr int kHour = 3600;
// Seconds since the Unix epoch. It is midnight in UTC, so main sets the time zone to UTC before
// the clock is used.
constexpr std::int64_t kMonday = 1'767'571'200;  // 2026-01-05, midnight
// These numbers are compared with `battle_type` in the battle tables and serve as keys of the
// lists in spendPower, so their order must match the tables.
enum BattleKind { kNormal, kElite, kEvent, kTower };

// The values that are printed for a day, as sums over all players.
struct Day {
    // The values describe the state at the end of a day and not the gain since the day before.
    // `elite` also counts events, and `heroLevel` and `quality` are means over one player's team
    // before they are summed.
    double stages = 0, elite = 0, tower = 0, level = 0, heroLevel = 0, quality = 0, gold = 0, gems = 0,
           fights = 0, wins = 0, war = 0, warWins = 0, evolved = 0, might = 0, gear = 0;
};

// Plays one account in a world of its own. Each action goes as a request through ask, and the
// methods then read the changed player directly from that world instead of keeping a copy. visit
// sets the order: gifts and draws bring cards and items, grow turns them into strength, and the
// fights use that strength and open new rewards. m_lostWith links the visits, since it keeps a
// stage lost earlier from being tried again too soon.
class SimulatedPlayer {
public:
    // The seed fixes the random numbers and also the first hero: seed 1 gives index 1, which is
    // 112036, and seed 3 gives index 0, which is 111014. The registration must come before any
    // other request, because it is what fills m_me.
    explicit SimulatedPlayer(std::uint64_t seed) {
        engine::seedRandom(seed);
        const auto heroes = std::to_array<std::uint32_t>({111014, 112036, 113076});
        ask(e_command::registerPlayer,
            Register{.account = "ann", .name = "Ann", .heroChoice = heroes[seed % heroes.size()]});
    }
    void visit(bool isEvening);
    void addTo(Day& day);
    const std::map<std::int32_t, std::int32_t>& things() const { return m_me->items; }

private:
    // Each request gets a session of its own that starts with the current player. The player is
    // read back afterwards, which is how registration sets m_me while it is still null. The news
    // is cleared because nothing here reads it and it would otherwise pile up over the simulated
    // days.
    std::vector<Message> ask(e_command command, const auto&... request) {
        Session session{.player = m_me};
        m_answers.give(m_world, session, message(command, request...));
        m_me = session.player;
        m_world.news.clear();
        return session.replies;
    }
    // Sends a request. Returns the reply with the command `answer`, or an empty reply if there is none.
    template <class Reply>
    Reply ask(e_command answer, e_command command, const auto&... request) {
        // Keeps the first reply with the wanted command and drops the others. Callers can't tell a
        // missing reply from one whose fields have their default values.
        const std::vector<Message> replies = ask(command, request...);
        const auto reply = std::ranges::find(replies, answer, &Message::command);
        return reply == replies.end() ? Reply() : reply->template as<Reply>();
    }
    // Valid once the constructor has registered the player.
    Player& me() { return *m_me; }

    void takeGifts();
    void draw();
    std::vector<CardData*> bestHeroes();
    void feedHeroes();
    void evolveHeroes();
    void formTeam();
    bool make(int kind);
    void armUp();
    void grow();
    bool fight(int battle);
    void spendPower();
    void climb();
    void fightRivals();
    void bet();
    void joinWar();

    // The path is relative to the working directory. Members are built in the order of their
    // declaration, so the world must stay above m_tables, which takes its tables from it.
    World m_world{"assets/config/"};
    TableSet::Use m_tables{m_world.tables};
    Answers m_answers;
    Player* m_me = nullptr;
    // fight writes it after a lost wave and reads it before the next try. spendPower also looks
    // here to tell a defeat from a refused request.
    std::map<int, std::uint32_t> m_lostWith;  // by stage: the player's might at his last defeat there
    // Totals since the player began, counted in joinWar and added up for the report in addTo.
    int m_warFights = 0, m_warWins = 0;
};

void SimulatedPlayer::takeGifts() {
    ask(e_command::takeHotSpring);
    ask(e_command::getTasks);
    // Runs again after any claim, as claims may change the task list, and ends with a pass that
    // finds no task with a state other than 0. A claim must therefore change the state of its
    // task, or the loop would not end. The list is copied because the answers may change it during
    // the pass.
    for (bool isNew = true; isNew;) {
        isNew = false;
        for (const TaskData& task : std::vector(me().tasks))
            if (task.state != 0) {
                ask(e_command::claimTaskReward, ReqGetTaskReward{.taskId = task.taskId});
                isNew = true;
            }
    }
    for (const MailStruct& mail : std::vector(me().mails))
        if (!mail.annexTaken)
            ask(e_command::takeMailAnnex, ReqMailAnnex{.mailId = mail.mailId});
    for (const auto& [id, ties] : std::map(me().friends)) {
        ask(e_command::givePower, GivePowerToFriend{.playerId = id});
        ask(e_command::acceptPower, ReceivePowerFromFriend{.playerId = id});
    }
    if (me().friends.size() < 10)  // each call adds one friend
        for (const auto& [id, other] : m_world.players)
            if (&other != m_me && !me().friends.contains(id)) {
                // Leaves the loop right after the request, so that it doesn't walk on through a
                // map that the request may have changed.
                ask(e_command::addFriend, AddFriend{.playerId = id});
                break;
            }
    // Asks for the rewards of all fields without checking which are due, and leaves that decision
    // to the answers.
    for (const int map : BattleConfigClient::GetInstance()->getOrdinaryMapIdList())
        for (const auto& [field, row] : BattleConfigClient::GetInstance()->getMapConfig(map)->fields)
            for (const std::uint32_t type : {0u, 1u})
                ask(e_command::claimFieldReward, GetFieldRewards{.mapId = static_cast<std::uint32_t>(map),
                                                                 .fieldId = static_cast<std::uint32_t>(field),
                                                                 .battleType = type});
    ask(e_command::getOwnRank);
    ask(e_command::claimSeasonAward);
}

void SimulatedPlayer::draw() {
    // Tells whether a draw worked by the number of cards, since the reply isn't read. A draw that
    // adds no card counts as a failure and so ends the loops below.
    const auto drawn = [this](std::uint32_t type, std::uint32_t count) {
        const std::size_t before = me().cards.size();
        ask(e_command::drawLottery, LotteryRequest{.lotteryType = type, .count = count});
        return me().cards.size() > before;
    };
    drawn(8, 1);
    drawn(9, 1);
    for (const std::uint32_t cheap : {1, 10})  // draws for friend points and for rockets
        while (drawn(cheap, 1)) {
        }
    // With 1799 gems nothing is drawn. The second condition ends the loop if the draw brings no
    // cards although there are gems enough.
    while (me().info.gems >= 1800 && drawn(2, 10)) {  // saves gems for draws of ten
    }
}

// The heroes to feed, best first. A new hero counts as if he had half the
// highest level, since he can soon reach it.
std::vector<CardData*> SimulatedPlayer::bestHeroes() {
    // The pointers lead to the player's own cards, so a caller that holds them sees new levels
    // without asking again.
    std::vector<CardData*> heroes;
    for (auto& [id, card] : me().cards)
        if (isHero(static_cast<int>(card.configId)))
            heroes.push_back(&card);
    std::uint32_t highest = 0;
    for (const CardData* card : heroes)
        highest = std::max(highest, card->level);
    // One step of quality is worth a quarter more. If the highest level is 40, a new hero of
    // quality 3 at level 1 counts as level 20 and scores 1.953 * 40 = 78, while a hero of quality
    // 2 at level 40 scores 1.5625 * 60 = 94. At level 40 the new one would score 117 and pass him.
    std::ranges::stable_sort(heroes, std::greater(), [highest](const CardData* card) {
        return std::pow(1.25, card->quality) * (20 + std::max(card->level, highest / 2));
    });
    std::set<int> seen;
    // Keeps the first card of each hero, which is his best one because the list is already sorted.
    // This must happen before the list is cut, or copies of one hero would take several places.
    std::erase_if(heroes, [&seen](const CardData* card) {
        return !seen.insert(heroOfKind(static_cast<int>(card->configId))).second;
    });
    // The minimum matters: resizing to more places than there are heroes would append null
    // pointers.
    heroes.resize(std::min(heroes.size(), static_cast<std::size_t>(openTeamPlaces(me().info.level))));
    return heroes;
}

// Sorts the cards into those to keep, sell, decompose and feed, then gives the food to the best
// heroes in meals of up to five cards.
void SimulatedPlayer::feedHeroes() {
    const std::vector<CardData*> heroes = bestHeroes();
    std::map<int, int> twins;  // by hero: how many of his cards are kept for his evolution
    for (const CardData* hero : heroes)
        twins[heroOfKind(static_cast<int>(hero->configId))] = 2;
    std::vector<std::uint32_t> food, hens, spare;
    for (const auto& [id, card] : me().cards) {
        const S_CardConfig& kind = *kindOf(card);
        // Cards that bring extra gold are sold and not fed.
        if (kind.m_extra_gold > 0)
            hens.push_back(id);
        else if (isInTeam(me(), id) ||
                 (isHero(kind.m_id) && twins[heroOfKind(static_cast<int>(card.configId))]-- > 0))
            continue;
        else
            (isHero(kind.m_id) && card.quality > ECQ_BLUE ? spare : food).push_back(id);
    }
    for (const std::uint32_t id : spare)
        ask(e_command::decomposeCard, CardDecompose{.cardId = id});
    if (!hens.empty())
        ask(e_command::sellCards, SellCard{.cardIds = hens});
    while (!food.empty()) {
        // Picks the hero with the lowest level, which keeps the levels close together; among
        // equals the better hero comes first. It is chosen anew for each meal, since the last meal
        // may have raised a level. A full hero counts as level 1000, so he is picked only if the
        // others are full too.
        const auto hungry = std::ranges::min_element(heroes, {}, [](const CardData* card) {
            const bool isFull =
                static_cast<int>(card->level) >=
                compute_card_max_level(static_cast<int>(card->quality), static_cast<int>(card->star));
            return isFull ? 1000 : static_cast<int>(card->level);
        });
        // Meals are cut from the end of the list: twelve cards make meals of 5, 5 and 2.
        const std::size_t count = std::min<std::size_t>(food.size(), 5);
        const Strengthen meal{.cardId = (*hungry)->id,
                              .materialCardIds = {food.end() - static_cast<long>(count), food.end()}};
        // After a refusal the cards stay in the list, so that the sale below can still deal with
        // them.
        if (!ask<StrengthenResult>(e_command::strengthenResult, e_command::strengthen, meal).success)
            break;
        food.resize(food.size() - count);
    }
    constexpr std::size_t kWisps = 20;  // kept for later heroes
    // With 26 cards left, the first 6 are sold and the last 20 stay.
    if (food.size() > kWisps)
        ask(e_command::sellCards, SellCard{.cardIds = {food.begin(), food.end() - kWisps}});
}

void SimulatedPlayer::evolveHeroes() {
    // Evolves each hero until a request fails, the best first, so he has the first claim on
    // materials that several heroes need.
    for (const CardData* hero : bestHeroes())
        while (ask<EvolveResult>(e_command::evolveResult, e_command::evolve, Evolve{.cardId = hero->id})
                   .success) {
        }
}

// Puts the heroes with the most life into both teams. Heroes with more life choose their gear first.
void SimulatedPlayer::formTeam() {
    // Ranks by life, unlike bestHeroes, so a hero who is being raised joins the team only when he
    // is really stronger. Copies of a hero are dropped after the sort here too, which leaves the
    // card with the most life.
    std::vector<const CardData*> heroes;
    for (const auto& [id, card] : me().cards)
        if (isHero(static_cast<int>(card.configId)))
            heroes.push_back(&card);
    std::ranges::stable_sort(heroes, std::greater(), [](const CardData* card) { return card->life; });
    std::set<int> seen;
    std::erase_if(heroes, [&seen](const CardData* card) {
        return !seen.insert(heroOfKind(static_cast<int>(card->configId))).second;
    });
    heroes.resize(std::min(heroes.size(), static_cast<std::size_t>(openTeamPlaces(me().info.level))));

    const EquipConfig& table = *EquipConfig::GetInstance();
    std::vector<const EquipData*> gear;
    // Leaves out plans and the pieces that give extra experience when they are fed, so that
    // neither takes up a slot.
    for (const auto& [id, equip] : me().equips)
        if (const int kind = static_cast<int>(equip.configId);
            table.GetEquipType(kind) != EquipConfig::kPaper && table.GetEvolveExtraExp(kind) == 0)
            gear.push_back(&equip);
    // Quality decides first, and experience only between pieces of the same quality.
    std::ranges::stable_sort(gear, std::greater(), [&table](const EquipData* equip) {
        return std::pair(table.GetQuality(static_cast<int>(equip->configId)), equip->exp);
    });
    // The number of slots is the number of unlock levels that the player has reached.
    const auto slots = static_cast<std::size_t>(std::ranges::count_if(
        g_unlock_equip_slot_level, [this](int opens) { return me().info.level >= opens; }));
    // Both teams get the same heroes. `worn` starts empty for each team, so a piece may serve in
    // both of them but only once in either.
    for (const std::uint32_t type : {1u, 2u}) {
        OneTeam team{.teamType = type};
        std::set<std::uint32_t> worn;
        for (const CardData* hero : heroes) {
            CardEquips member{.cardId = hero->id};
            std::set<int> groups;
            for (const EquipData* equip : gear) {
                // Pieces of the same group exclude each other on one hero, and group 0 has no such
                // limit. The group is entered in the last test, so a piece that fails for another
                // reason doesn't block its group.
                const int group = table.GetEquipMutexNum(static_cast<int>(equip->configId));
                if (member.equips.equipIds.size() < slots && !worn.contains(equip->id) &&
                    (group == 0 || groups.insert(group).second)) {
                    member.equips.equipIds.push_back(equip->id);
                    worn.insert(equip->id);
                }
            }
            // Fills the free slots with id 0, which armUp skips. The team is likewise filled up to
            // five members below.
            member.equips.equipIds.resize(6);
            team.members.push_back(member);
        }
        team.members.resize(5);
        // The list is sorted, so the leader is the hero with the most life.
        team.leaderCardId = team.members[0].cardId;
        ask(e_command::setTeam, team);
    }
}

// Makes a piece of gear if the materials are there. First makes the parts that are missing, the plan last.
bool SimulatedPlayer::make(int kind) {
    // The kind must have a recipe, since the result of the lookup is used unchecked. armUp passes
    // only kinds from the list of composable ones, and the call below checks for a recipe first.
    const EquipComposeConfig& table = *EquipComposeConfig::GetInstance();
    const std::vector<S_ComposeEquipUnit>& units = table.GetComposeByID(kind)->units;
    // Tests the plain items before any part is made, so that no parts are made for a piece that
    // lacks items. If a deeper part fails later, the parts made until then stay in the bag.
    if (std::ranges::any_of(units, [this](const S_ComposeEquipUnit& unit) {
            return unit.type == S_ComposeEquipUnit::kItem && countOf(me(), unit.id) < unit.count;
        }))
        return false;
    // Ids already set aside for this piece. Without them, one piece in the bag would count twice
    // where two of a kind are needed.
    std::vector<std::int32_t> used;
    for (auto unit = units.rbegin(); unit != units.rend(); ++unit)
        for (int i = 0; i < unit->count && unit->type != S_ComposeEquipUnit::kItem; ++i) {
            // A function and not a stored result, because making a part changes the player's
            // equipment and the search must run again. It doesn't ask whether a piece is worn.
            const auto find = [&] {
                return std::ranges::find_if(me().equips, [&](const auto& one) {
                    return static_cast<int>(one.second.configId) == unit->id &&
                           std::ranges::find(used, static_cast<std::int32_t>(one.first)) == used.end();
                });
            };
            // If two of a part are needed and one is there, the first round takes that one, and
            // the second finds none and makes another. The search then runs once more to get the
            // id of the new piece.
            if (find() == me().equips.end() && (!table.GetComposeByID(unit->id) || !make(unit->id)))
                return false;
            used.push_back(static_cast<std::int32_t>(find()->first));
        }
    return ask<EquipComposeResponse>(e_command::equipComposeResponse, e_command::composeEquip,
                                     EquipComposeRequst{.equipId = kind, .materialEquipIds = used})
        .success;
}

// Buys and makes gear, puts on the best pieces, feeds common pieces to them, and sells the rest if the bag is
// nearly full.
void SimulatedPlayer::armUp() {
    constexpr int kSpareGold = 300'000;
    // Offers for honor are tried whatever the gold. Others must leave more than 300,000 gold: with
    // 350,000, an offer for 40,000 is bought and one for 60,000 is not.
    for (const RandStoreItem& offer :
         ask<MyRandStoreItems>(e_command::myRandStoreItems, e_command::getHonorStore).items)
        if (offer.priceKind == RandStoreItem::honor || me().info.gold - offer.price > kSpareGold)
            ask(e_command::buyHonorItem, BuyRandStoreItem{.slot = offer.slot});
    // Sends at most one purchase per call, so the bag grows step by step over the visits.
    if (constexpr int kEnough = 80; !hasRoomForEquips(me(), 20) && me().info.equipBagSize < kEnough)
        ask(e_command::buyEquipBag);
    // Each draw has to use up gold or room, since these two conditions are all that ends the loop.
    while (me().info.gold > kSpareGold && hasRoomForEquips(me(), 10))
        ask(e_command::drawLottery, LotteryRequest{.lotteryType = 0, .count = 10});
    for (const int kind : EquipComposeConfig::GetInstance()->getComposableAllId() | std::views::reverse) {
        const auto has = std::ranges::count_if(
            me().equips, [kind](const auto& one) { return static_cast<int>(one.second.configId) == kind; });
        // Two pieces of a kind are needed to make a better piece.
        if (has < 2 && EquipConfig::GetInstance()->GetQuality(kind) > ECQ_BLUE)
            make(kind);
    }
    // Must come after the crafting, which may use up worn pieces or bring better ones, and before
    // the sorting below, which spares what is worn.
    formTeam();
    // Fixed before the feeding, so that the whole clean-up follows one rule even if feeding makes
    // room.
    const bool hasRoom = hasRoomForEquips(me(), 10);
    std::vector<std::uint32_t> spare, surplus;
    std::map<std::uint32_t, int> kept;  // up to two pieces of a kind, to make a better piece
    for (const auto& [id, equip] : me().equips) {
        const int kind = static_cast<int>(equip.configId);
        const bool isPlan = EquipConfig::GetInstance()->GetEquipType(kind) == EquipConfig::kPaper;
        if (isWorn(me(), id))
            continue;
        // With room, only pieces below blue are given up. Without room, the limit rises to purple,
        // and of the remaining kinds the third unworn piece and later ones go too. Of five plans
        // of one kind, two stay and three go to `surplus`, which is sold and not fed.
        if (!isPlan && EquipConfig::GetInstance()->GetQuality(kind) < (hasRoom ? ECQ_BLUE : ECQ_PURPLE))
            spare.push_back(id);
        else if (!hasRoom && ++kept[equip.configId] > 2)
            (isPlan ? surplus : spare).push_back(id);
    }
    // Each worn piece gets at most one meal of up to five pieces, taken from the end of `spare`.
    // The members are copied because the requests may change the player's teams.
    for (const CardEquips& member : std::vector(me().teams[1].members))
        for (const std::uint32_t id : member.equips.equipIds) {
            const std::size_t count = std::min<std::size_t>(spare.size(), 5);
            const ReqEquipEvolve meal{
                .equipId = id, .materialEquipIds = {spare.end() - static_cast<long>(count), spare.end()}};
            // Pieces leave the list only if they were really eaten; otherwise the next worn piece
            // is offered the same ones.
            if (id != 0 &&
                ask<AckEquipEvolve>(e_command::ackEquipEvolve, e_command::upgradeEquip, meal).result ==
                    AckEquipEvolve::fed)
                spare.resize(spare.size() - count);
        }
    // What nobody ate is sold only if room is short. Otherwise it stays in the bag for a later
    // call.
    if (!hasRoom)
        surplus.insert(surplus.end(), spare.begin(), spare.end());
    if (!surplus.empty())
        ask(e_command::sellEquips, SellEquip{.equipIds = surplus});
}

void SimulatedPlayer::grow() {
    // Tries to turn card pieces into cards before the feeding, so that new heroes already count
    // there. The items are copied, since composing may change them.
    for (const auto& [item, count] : std::map(me().items))
        if (CardConfig::GetInstance()->GetCardComposeNum(item) > 0)
            ask(e_command::composeCard, CardCompose{.cardConfigId = static_cast<std::uint32_t>(item)});
    // Feeds twice because the highest level depends on quality and stars: a hero who was full may
    // be able to eat again once he has evolved.
    feedHeroes();
    evolveHeroes();
    feedHeroes();
    armUp();
    // Comes after armUp, so that skills and training go to the team just formed. Members without a
    // card are skipped.
    for (const CardEquips& member : std::vector(me().teams[1].members))
        if (const CardData* card = findCard(me(), member.cardId)) {
            // Raises each skill until a request fails, so skills that come earlier have the first
            // claim on what the upgrades cost.
            for (const SkillData& skill : std::vector(card->skills))
                while (ask<SkillUpResult>(e_command::skillUpResult, e_command::skillUp,
                                          ReqSkillUp{.cardId = member.cardId, .skillId = skill.skillId})
                           .success) {
                }
            for (const std::uint32_t attribute : {1u, 2u, 3u})
                ask(e_command::trainCard,
                    TrainCard{.cardId = member.cardId, .trainType = 1, .trainSlot = attribute});
        }
}

// Fights all waves of a stage and returns true only if each was won. False has three causes: the
// try was skipped, the request was refused, or a wave was lost. Only the last one is noted in
// m_lostWith.
bool SimulatedPlayer::fight(int battle) {
    const std::uint32_t might = defencePower(me());
    // After a defeat with a might of 5000 the next try needs about 5200: a team with 5100 is
    // turned away without a request, and one with 5300 fights.
    if (const auto lost = m_lostWith.find(battle); lost != m_lostWith.end() && might < 1.04 * lost->second)
        return false;  // too hard at the last try, and the team is hardly stronger
    const std::size_t waves = BattleConfig::GetInstance()->FindBattle(battle)->waves.size();
    for (std::size_t wave = 0; wave < waves; ++wave) {
        const auto record = ask<BattleProgress>(e_command::battleProgress, e_command::startBattle,
                                                StartBattle{.battleId = static_cast<std::uint32_t>(battle),
                                                            .wave = static_cast<std::uint32_t>(wave),
                                                            .formation = defenceFormation(me())});
        // A refusal says nothing about the team's strength, so it isn't noted as a defeat.
        if (record.error_code != 0)
            return false;
        if (record.result.winner_id != static_cast<std::uint32_t>(me().info.playerId)) {
            m_lostWith[battle] = might;
            return false;
        }
    }
    return true;
}

// Fights new stages first; when they are too hard, events and elite
// stages, then the hardest stages won before.
void SimulatedPlayer::spendPower() {
    // Rates a stage by the level of the last enemy in its last wave.
    const auto levelOf = [](int battle) {
        return BattleConfig::GetInstance()->FindBattle(battle)->waves.back().back().level;
    };
    std::map<int, std::vector<int>> fresh, won;  // stages by `BattleKind`
    for (const int map : BattleConfigClient::GetInstance()->getMapIdList())
        for (const auto& [fieldId, field] : BattleConfigClient::GetInstance()->getMapConfig(map)->fields)
            for (const auto& [id, battle] : field.battles) {
                const auto& done = me().finishedBattles;
                // A stage is fresh if all stages before it are finished. One without predecessors
                // is open from the start, since the test holds for an empty list.
                if (done.contains(id))
                    won[battle.battle_type].push_back(id);
                else if (std::ranges::all_of(BattleConfig::GetInstance()->FindBattle(id)->prev_battles,
                                             [&done](int one) { return done.contains(one); }))
                    fresh[battle.battle_type].push_back(id);
            }
    // After a win the whole method starts again, because the win may open further stages and the
    // lists above are out of date. The code below is thus reached only when no fresh normal stage
    // could be won.
    for (const int next : fresh[kNormal])
        if (fight(next) || fight(next))
            return spendPower();
    for (const int kind : {kEvent, kElite}) {
        // The easiest come first, so a defeat is a reason to leave out the rest. A stage that was
        // refused and has no defeat on record doesn't stop the loop.
        std::ranges::stable_sort(fresh[kind], {}, levelOf);
        for (const int next : fresh[kind])
            if (fight(next))
                won[kind].push_back(next);
            else if (m_lostWith.contains(next))
                break;  // the next stages are harder
    }
    // Repeats each stage until a fight is refused or lost. The hardest come first, so they get the
    // power before the easier ones.
    for (const int kind : {kEvent, kElite, kNormal}) {
        std::ranges::stable_sort(won[kind], std::greater(), levelOf);
        for (const int stage : won[kind])
            while (fight(stage)) {
            }
    }
}

void SimulatedPlayer::climb() {
    // Uses a reset only while it is free, so the climb costs no gems.
    if (const auto tower = ask<ResponseDeadModeInfo>(e_command::towerInfo, e_command::getTower);
        tower.resetsLeft > 0 && tower.resetPrice == 0)
        ask(e_command::resetTower);
    // Stops at the first floor that isn't won. As the floors go through fight too, a lost one is
    // tried again only when the team has become about 4% stronger.
    for (const int floor : BattleConfig::GetInstance()->GetTowerBattles())
        if (!me().finishedBattles.contains(floor) && !fight(floor))
            return;
}

void SimulatedPlayer::fightRivals() {
    for (int i = 0; i < 5; ++i) {
        const auto rival = ask<AckPVPMatch>(e_command::ackPVPMatch, e_command::findOpponent);
        // An id of 0 means that no opponent was found. The result of the battle isn't read here,
        // as addTo takes fights and wins from the player's deeds.
        if (rival.enemyId != 0)
            ask(e_command::startPvpBattle,
                StartPvpBattle{.enemyId = rival.enemyId, .formation = defenceFormation(me())});
    }
}

// Takes the league's rewards, and bets the highest stake on the stronger player of each battle.
void SimulatedPlayer::bet() {
    const auto bets = ask<AckBetLeagureList>(e_command::ackBetLeagureList, e_command::getBets).bets;
    // Asks for the reward of each earlier bet without checking whether its battle is decided.
    for (const BetData& old : bets)
        ask(e_command::claimBetReward, ReqBetLeagureReward{.battleId = old.battleId});
    const auto league = ask<LeagureInfo>(e_command::leagureInfo, e_command::getLeague);
    const auto prizes = ask<AckLeagureAwardList>(e_command::ackLeagureAwardList, e_command::getLeagueAwards);
    for (const LeagureAward& prize : prizes.awards)
        ask(e_command::claimLeagueAward,
            ReqLeagureAward{.awardId = static_cast<std::uint32_t>(prize.awardId)});
    // Both players of a battle must be in the league's list, because the result of the search is
    // used unchecked.
    const auto strength = [&league](int id) {
        return std::ranges::find(league.players, id, &LeagurePlayer::playerId)->strength;
    };
    // Bets only on battles without a winner. With equal strength the second player is chosen. The
    // stake is cut to the gems at hand: with 300 gems and a limit of 500 it is 300. The gems are
    // read anew for each bet, so earlier stakes are taken into account.
    for (const LeagureBattle& battle : league.battles)
        if (battle.winnerId == 0)
            ask(e_command::placeBet,
                BetOnLeagureBattle{
                    .battleId = battle.battleId,
                    .playerId = strength(battle.player1Id) > strength(battle.player2Id) ? battle.player1Id
                                                                                        : battle.player2Id,
                    .amount = std::min(me().info.gems, CBetDataConfig::GetInstance()->GetMaxBetToken(
                                                           me().info.level, battle.round))});
}

void SimulatedPlayer::joinWar() {
    ask(e_command::joinCampWar);
    for (int i = 0; i < 5; ++i) {
        // The five attacks go to the targets 0, 1, 2, 0 and 1.
        const auto reply = ask<AncientRuinsBattleProgress>(
            e_command::ancientRuinsBattleProgress, e_command::attackInCampWar,
            AncientAttack{.targetId = static_cast<std::uint32_t>(i % 3), .team = me().teams[2]});
        // Counts an attack only if both the request and the battle went through, so refused
        // attacks don't spoil the share of wins.
        if (reply.result == 0 && reply.progress.error_code == 0) {
            ++m_warFights;
            m_warWins += reply.progress.result.winner_id == static_cast<std::uint32_t>(me().info.playerId);
        }
        // The attacks take 450 seconds of simulated time in all. This doesn't shift later visits,
        // since main computes each step of the clock from the current time.
        engine::advanceClock(90);
    }
}

// Gifts come before growth and growth before the fights, so that new things help at once. The
// second round collects what the first fights earned and spends it in the same visit. Bets come
// after the draws, so they are paid from the gems that the draws left.
void SimulatedPlayer::visit(bool isEvening) {
    ask(e_command::login, Login{.account = "ann"});
    refreshPower(me());
    takeGifts();
    draw();
    grow();
    spendPower();
    takeGifts();
    grow();
    spendPower();
    climb();
    if (me().info.level >= 16)
        fightRivals();
    bet();
    if (isEvening && me().info.level >= 25)
        joinWar();
}

void SimulatedPlayer::addTo(Day& day) {
    for (const auto& [id, done] : me().finishedBattles) {
        // Whatever is neither a normal stage nor a tower floor is counted as elite, and that
        // includes events.
        const int kind = BattleConfig::GetInstance()->FindBattle(id)->battle_type;
        ++(kind == kNormal ? day.stages : kind == kTower ? day.tower : day.elite);
    }
    // The deeds are running totals, so the arena columns grow from day to day, as those of the war
    // do.
    const Deeds& deeds = me().own.of<Deeds>();
    day.level += me().info.level;
    day.gold += me().info.gold;
    day.gems += me().info.gems;
    day.fights += deeds.arenaFights;
    day.wins += deeds.arenaWins;
    day.war += m_warFights;
    day.warWins += m_warWins;
    day.evolved += deeds.evolved;
    const std::vector<CardData> team = defenceCards(me());
    day.might += defencePower(me());
    // Plans don't count, as they can't be worn. A player without gear adds 0.
    int best = 0;  // the highest quality of the player's gear
    for (const auto& [id, equip] : me().equips)
        if (const int kind = static_cast<int>(equip.configId);
            EquipConfig::GetInstance()->GetEquipType(kind) != EquipConfig::kPaper)
            best = std::max(best, EquipConfig::GetInstance()->GetQuality(kind));
    day.gear += best;
    // Adds each hero's share of the mean: levels 10 and 20 in a team of two add 5 and 10, which
    // makes 15. An empty team adds nothing, so there is no division by zero.
    for (const CardData& card : team) {
        day.heroLevel += static_cast<double>(card.level) / static_cast<double>(team.size());
        day.quality += static_cast<double>(card.quality) / static_cast<double>(team.size());
    }
}

}  // namespace

int main(int count, char** words) {
    ::setenv("TZ", "UTC0", 1);
    // A word that isn't a number is read as 0 and raised to 1. Without arguments six players are
    // simulated for fourteen days.
    const int players = count > 1 ? std::max(1, std::atoi(words[1])) : 6;
    std::vector<Day> days(count > 2 ? static_cast<std::size_t>(std::max(1, std::atoi(words[2]))) : 14);
    // The id in the key keeps items with the same name apart and sorts the list by id.
    std::map<std::pair<int, std::string>, double> left;  // by id and name of the item
    for (int player = 0; player < players; ++player) {
        // Each player starts from the same moment in a new world, so the players don't meet, and a
        // run with the same seeds and tables can be compared with another.
        engine::holdClock(0, kMonday);
        SimulatedPlayer simulated(static_cast<std::uint64_t>(player) + 1);
        for (std::size_t day = 0; day < days.size(); ++day) {
            // The hours are fractions: 12.25 is a quarter past twelve and 19.5 is half past seven
            // in the evening.
            for (const double hour : {12.25, 19.5}) {
                const double moment =
                    static_cast<double>(kMonday) + (24.0 * static_cast<double>(day) + hour) * kHour;
                // Moves on by the difference to the current time and not by a fixed step, which
                // absorbs the time that joinWar used. On the first day the visits lie 44,100 and
                // 70,200 seconds after midnight.
                engine::advanceClock(moment - static_cast<double>(engine::wallSeconds()));
                simulated.visit(hour > 18);
            }
            // Taken after the evening visit, so a day's row includes both visits.
            simulated.addTo(days[day]);
        }
        // Items without a name in the table are left out of the list.
        for (const auto& [item, count] : simulated.things())
            if (const std::string name = CItemConfig::GetInstance()->GetItemNameById(item); !name.empty())
                left[{item, name}] += count;
    }
    std::printf("The mean of %d players\n", players);
    std::puts(
        "day  stages  elite  tower  level  heroes  quality     gold   gems  arena won  war won  evolved  "
        "might  gear");
    for (std::size_t day = 0; day < days.size(); ++day) {
        const Day& sum = days[day];
        const auto mean = [players](double value) { return value / players; };
        std::printf(
            "%3zu  %6.0f  %5.0f  %5.0f  %5.1f  %6.1f  %7.1f  %7.0f  %5.0f  %4.0f/%-4.0f  %3.0f/%-3.0f  %7.1f "
            " %5.0f  %4.1f\n",
            day + 1, mean(sum.stages), mean(sum.elite), mean(sum.tower), mean(sum.level), mean(sum.heroLevel),
            mean(sum.quality), mean(sum.gold), mean(sum.gems), mean(sum.wins), mean(sum.fights),
            mean(sum.warWins), mean(sum.war), mean(sum.evolved), mean(sum.might), mean(sum.gear));
    }
    std::puts("\nWhat they have left at the end");
    // Divides by the number of all players, including those who have none of the item.
    for (const auto& [thing, count] : left)
        std::printf("%7.0f  %s\n", count / players, thing.second.c_str());
    return 0;
}
