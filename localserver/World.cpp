// Loads, fills and saves the world, adds and finds players, and has functions that many answers share.
#include "localserver/World.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "localserver/Events.h"
#include "localserver/League.h"
#include "localserver/Mailbox.h"
#include "localserver/Trade.h"
#include "localserver/WorldClock.h"
#include "share/include/AllTables.h"
#include "share/include/BattleConfig.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/EvolveConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/LeagureRewardConfig.h"
#include "share/include/LotteryConfig.h"
#include "share/include/NameConfig.h"
#include "share/include/Numbers.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/PvpConfig.h"
#include "share/include/StoreConfig.h"
#include "share/include/TableLoader.h"
#include "share/include/TaskConfig.h"
#include "share/include/UnlockLevels.h"
#include "share/include/VIPConfig.h"
#include "share/include/VaskUtility.h"

namespace {

// The level that `addVeteran` uses throughout: for his experience, the bag space he has earned,
// the highest level of his cards, and the choice of his tasks.
constexpr int kVeteranLevel = 40;

// Loads all tables of the game, and those that only a server needs. A missing file leaves its table empty.
void loadTables(const std::string& folder) {
    // A missing file is skipped silently, while one that exists but fails to load leaves a warning
    // in the log. In both cases loading goes on. Names are appended to `folder` as they are, so it
    // must end with a separator.
    const auto load = [&folder](const char* name, auto&& loader) {
        if (engine::fileExists(folder + name) && !loader(folder + name))
            engine::logWarning("%s: not loaded", name);
    };
    for (const TableFile& file : allTableFiles())
        load(file.name, file.load);
    EvolveConfig::GetInstance()->LoadConfig();
    load("battle.xml",
         [](const std::string& path) { return BattleConfig::GetInstance()->LoadBattleConfig(path); });
    load("pvp.xml", [](const std::string& path) { return PvpConfig::GetInstance()->LoadPvpConfig(path); });
    load("leagure_time.xml",
         [](const std::string& path) { return CLeagureRewardConfig::GetInstance()->LoadLeagureTime(path); });
    load("store.xml",
         [](const std::string& path) { return StoreConfig::GetInstance()->loadStoreConfig(path); });
    // This loader reads two files, but `load` tests only whether the first exists. The path of the
    // second is built here from `folder`.
    load("lottery_date.xml", [&folder](const std::string& path) {
        return CLotteryConfig::GetInstance()->LoadLotteryConfig(path, folder + "lottery_pools.xml");
    });
}

// Parses the tables of a folder at the first call; every world gets a copy.
const TableSet& tablesOf(const std::string& folder) {
    // The sets stay until the program ends, and a std::map doesn't move its entries, so the
    // returned reference stays valid when other folders are added. The key is the exact text: two
    // spellings of one folder are parsed separately.
    static std::map<std::string, TableSet> sets;
    const auto [place, isNew] = sets.try_emplace(folder);
    if (isNew) {
        // The loaders reach their tables through GetInstance() and are never handed the set, so
        // `use` has to live until `loadTables` returns.
        const TableSet::Use use(place->second);
        loadTables(folder);
    }
    return place->second;
}

// The kinds of hero cards of one quality.
std::vector<int> heroesOf(int quality) {
    std::vector<int> ids = CardConfig::GetInstance()->GetAllID();
    // The quality is in the digits above the last four of an id: 131014 / 10000 = 13 = 10 + 3, so
    // this card has quality 3.
    std::erase_if(ids, [quality](int id) { return id / 10000 != 10 + quality; });
    std::ranges::sort(ids);
    return ids;
}

// Returns 0 for an empty list, which also keeps the upper bound of the draw from becoming -1. Both
// bounds can be drawn, hence the size minus 1.
int anyOf(const std::vector<int>& ids) {
    return ids.empty() ? 0 : ids[static_cast<std::size_t>(engine::randomInteger(0, std::ssize(ids) - 1))];
}

// Returns a random card of one quality, and adds its hero to `heroes`. Heroes that `heroes` has already
// are left out in every quality, and so are the `excluded` cards. Returns 0 if none is left.
int anyNewHero(std::set<int>& heroes, int quality, const std::set<int>& excluded = {}) {
    std::vector<int> cards = heroesOf(quality);
    // Compares hero types, not card ids, because one hero has different ids in different
    // qualities. `excluded` is compared by card id.
    std::erase_if(cards, [&](int id) { return excluded.contains(id) || heroes.contains(GetHeroType(id)); });
    const int card = anyOf(cards);
    // With the hero noted here, a caller can pass the same set to one draw after another and gets
    // no hero twice, as `addStrangers` and `drawPool` do.
    heroes.insert(GetHeroType(card));
    return card;
}

// Puts `text` into the page unescaped, inside one paragraph. It may therefore contain tags, and a
// text with "</p><p>" makes two paragraphs, as the welcome notice does.
std::string page(std::string_view title, std::string_view text) {
    return engine::formatText(
        "<!doctype html><html lang=\"en\"><head><meta charset=\"utf-8\">"
        "<meta name=\"viewport\" content=\"width=device-width\"><title>%s</title><style>"
        "body{margin:0;padding:24px;background:#241a17;color:#f3e3c4;font:18px/1.5 serif}"
        "h1{color:#f0b24a;font-size:26px}</style></head><body><h1>%s</h1><p>%s</p></body></html>",
        title, title, text);
}

// Marks all ordinary stages in the first `count` lands of the map as won with two of three stars.
void winLands(Player& player, std::size_t count) {
    const BattleConfigClient& table = *BattleConfigClient::GetInstance();
    std::vector<int> lands = table.getOrdinaryMapIdList();
    // The minimum matters because resize() would otherwise pad a short list with lands of id 0.
    lands.resize(std::min(lands.size(), count));
    // An entry that a stage already has is replaced, even one with more stars.
    for (const int land : lands)
        for (const auto& [fieldId, field] : table.getMapConfig(land)->fields)
            for (const auto& [id, battle] : field.battles)
                if (battle.battle_type == 0)
                    player.finishedBattles[id] = {.battleId = id, .stars = 2};
}

// The names of a saved world's rows. A player's id or a state's name follows the first two.
const std::string kPlayerRow = "player ", kSharedRow = "shared ", kBasicsRow = "world";
struct Basics {  // old files have a second and a third field, a number and a set
    std::uint32_t lastId = 0;
    static bool fields(auto& io, auto& record) { return io(record.lastId); }
};

// Removes possessions that are no longer in the tables, and letters that held nothing else.
void forgetUnknown(Player& player) {
    // The ids are gathered first and removed together afterwards, because removing entries inside
    // the loops would disturb the maps that they walk through.
    Cost gone;
    for (const auto& [id, card] : player.cards)
        if (!isKnown({.kind = giftCards, .configId = card.configId}))
            gone.cards.push_back(id);
    for (const auto& [id, equip] : player.equips)
        if (!isKnown({.kind = giftEquips, .configId = equip.configId}))
            gone.equips.push_back(id);
    take(player, gone);
    // Items have no ids of their own, only a count by kind, so the key of the map is what the
    // tables are asked for.
    std::erase_if(player.items, [](const auto& item) {
        return !isKnown({.kind = giftItems, .configId = static_cast<std::uint32_t>(item.first)});
    });
    // Whole letters must go before single gifts. If the unknown gifts were erased first, a letter
    // that had held nothing else would look like one that never had a gift, and would stay. A
    // letter with gold and an unknown card keeps the gold.
    std::erase_if(player.mails, [](const MailStruct& mail) {
        return holdsGift(mail) && std::ranges::none_of(mail.annex.cells, isKnown);
    });
    for (MailStruct& mail : player.mails)
        std::erase_if(mail.annex.cells, std::not_fn(isKnown));
}

// Returns when a player was last online. For made-up players that is now, or some hours or days ago. Some
// minutes are added to the hours, so that the hours shown don't change while somebody looks.
std::int64_t lastSeen(const Player& player) {
    // `refreshPower` sets this time, so it stands for the last time the player's power was brought
    // up to date.
    if (!player.account.empty())
        return player.info.serverTime;
    // The id picks one of nine steps, so a player keeps his distance from now. Step 0 is now, step
    // 1 is 3900 seconds or 1:05 hours ago, and step 8 is 8 * (28800 + 300) = 232800 seconds, or 2
    // days and 16:40 hours.
    const std::int64_t steps = player.info.playerId % 9;
    return worldSeconds() - steps * (steps * 3600 + 300);
}

}  // namespace

World::World(const std::string& folder, const SavedWorld& saved) : config(folder), tables(tablesOf(folder)) {
    // Must live through the whole constructor: loading players and adding strangers both look
    // things up in the tables through GetInstance().
    const TableSet::Use use(tables);
    // Rows without a port keep 0 and so stand for this server's own port. The status 0 of
    // "Winterdeep" shows a server under maintenance.
    servers = {{1, "Ember Hollow", 1, true}, {2, "Saltmarsh", 2},  {3, "Crowfield", 3},
               {4, "Nine Bridges", 4},       {5, "Winterdeep", 0}, {6, "Old Orchard", 1},
               {7, "Lanternrow", 1},         {8, "Thistledown", 2}};
    giftCodes["WELCOME1"] = {{{.kind = giftGems, .count = 100}, {.kind = giftGold, .count = 10000}}};
    giftCodes["HEROES24"] = {{{.kind = giftCards, .configId = 131014, .count = 1}}};
    // This code and the next have an empty reward and a verdict other than the default `good`.
    giftCodes["TOOEARLY"] = {{}, GiftCodeService::notBegun};
    giftCodes["ALLGONE1"] = {{}, GiftCodeService::usedUp};
    // The code named in the text has to match a key of `giftCodes` above.
    notice = page("Welcome, wanderer",
                  "The lanterns are lit and the roads are open. Good luck out there!</p><p>A gift for the "
                  "way: tap \"More\", then \"Options\", and type in the code <b>WELCOME1</b>.");
    activityNotice = page("This week", "The camp war begins every evening. Bring your best heroes.");
    // The order of these three calls matters. `addStrangers` counts the made-up players that were
    // loaded and draws ids that follow the saved `m_lastId`, and newcomers take the time from the
    // clock, which must have been started by then.
    load(saved);
    startClock();
    addStrangers();
}

// --- saving and loading

SavedWorld World::saved() const {
    SavedWorld rows;
    // Makes names such as "player 1001". `load` tells rows apart by these prefixes, so a changed
    // prefix would make it pass over the rows of older saves.
    for (const auto& [id, player] : players)
        rows[kPlayerRow + std::to_string(id)] = pack(player);
    for (auto& [name, bytes] : own.packed())
        rows[kSharedRow + name] = std::move(bytes);
    rows[kBasicsRow] = pack(Basics{.lastId = m_lastId});
    return rows;
}

// Takes the rows in any order, and ignores names that it doesn't know. Without saved rows the
// world stays empty and `m_lastId` keeps its first value, 1000, so that the first new player gets
// 1001.
void World::load(const SavedWorld& saved) {
    Basics basics;
    std::map<std::string, std::string> shared;
    for (const auto& [name, bytes] : saved) {
        if (name.starts_with(kPlayerRow)) {
            Player player;
            unpack(bytes, player);
            // Happens before the player joins the world, so that later code doesn't meet
            // possessions without a table entry.
            forgetUnknown(player);
            // The key comes from the player's own record, not from the name of the row.
            players[idOf(player)] = std::move(player);
        } else if (name.starts_with(kSharedRow)) {
            shared[name.substr(kSharedRow.size())] = bytes;
        } else if (name == kBasicsRow) {
            unpack(bytes, basics);
            m_lastId = basics.lastId;
        }
    }
    // The states are handed over in one go after the loop, when all their rows have been gathered.
    own.unpack(std::move(shared));
}

// The players' last requests tell the time of a world that was saved without its clock.
void World::startClock() {
    WorldClock& clock = own.of<WorldClock>();
    // The latest time wins, whether it comes from the saved clock or from a player: a clock at 0
    // and requests at 500 and 900 give 900. So the world doesn't start earlier than something that
    // a player has already seen.
    for (const auto& [id, player] : players)
        clock.now = std::max<std::int64_t>(clock.now, player.info.serverTime);
    clock.start();
}

// --- players

Player* World::find(std::uint32_t playerId) {
    // The pointer stays valid while other players are added, because a std::map doesn't move its
    // entries.
    const auto place = players.find(playerId);
    return place == players.end() ? nullptr : &place->second;
}

// An empty account finds nobody. Without that test it would match the first made-up player, as all
// of them have an empty account.
Player* World::findAccount(std::string_view account) {
    for (auto& [id, player] : players)
        if (!account.empty() && player.account == account)
            return &player;
    return nullptr;
}

// Compares the exact name, and searches made-up players too. If several share a name, the one with
// the lowest id is found.
Player* World::findName(std::string_view name) {
    for (auto& [id, player] : players)
        if (player.info.name == name)
            return &player;
    return nullptr;
}

Player& World::addNewcomer(const std::string& account, const std::string& wantedName) {
    // Bounds the search when the table has few free names. After that many draws the last name is
    // kept, even if it is taken. The name of a real player isn't tested here at all, so the caller
    // has to do that first.
    constexpr int kMostDraws = 100;
    std::string name = wantedName;
    // Only made-up players get another name: real ones have chosen theirs.
    for (int i = 0; i < kMostDraws && account.empty() && findName(name); ++i)
        name = NameConfig::GetInstance()->GetCfgName();
    const InitialPlayerConfig& start = *InitialPlayerConfig::GetInstance();
    const std::uint32_t id = newId();
    Player& player = players[id];
    player.account = account;
    // Power starts to grow back from this moment, because `powerTimeBase` is now; with 0, the
    // first `refreshPower` would count all the time since 0.
    player.info = {.playerId = static_cast<std::int32_t>(id),
                   .level = std::max(1, start.GetLevel()),
                   .exp = std::max(0, PlayerLevelConfig::GetInstance()->LevelToExp(start.GetLevel())),
                   .gold = start.GetGold(),
                   .gems = start.GetRmb(),
                   .power = start.GetPower(),
                   .name = name,
                   .cardBagSize = start.GetBag(),
                   .powerTimeBase = toInt(worldSeconds()),
                   .vipExp = start.GetVipExp(),
                   .equipBagSize = EquipConfig::GetInstance()->GetEquipBagSize(),
                   .honor = start.GetHonor()};
    // `giveCard` returns null for a card that the tables don't have, and that card is skipped.
    // Skills beyond the shorter of the two lists keep the level they came with, and no listed
    // level falls below 1.
    for (const S_InitCard& card : start.GetCards())
        if (CardData* const given = giveCard(player, card.id, card.level, card.star))
            for (std::size_t i = 0; i < std::min(given->skills.size(), card.skillLevels.size()); ++i)
                given->skills[i].skillLevel = static_cast<std::uint32_t>(std::max(1, card.skillLevels[i]));
    // Adds instead of assigning, so that two rows with the same item add up.
    for (const S_InitItem& item : start.GetItems())
        player.items[item.id] += item.count;
    for (const S_InitEquip& equip : start.GetEquips())
        for (int i = 0; i < equip.count; ++i)
            giveEquip(player, equip.id, equip.exp);
    for (const int task : start.GetTasks())
        player.tasks.push_back({.taskId = static_cast<std::uint32_t>(task)});
    for (const S_InitBattleStar& battle : start.GetBattleStars())
        player.finishedBattles[battle.battleId] = {.battleId = battle.battleId, .stars = battle.stars};
    player.lotteryPool = drawPool();
    // Needs the cards from above, so it can't move before them.
    formTeam(player);
    if (!account.empty())
        sendParcels(player);
    return player;
}

// Adds the made-up players of the table that are still missing, each with a team and arena points that fit
// his level.
void World::addStrangers() {
    // Rows are matched to existing players by number, not by name: with 3 made-up players in the
    // save and 5 rows, rows 1 to 3 are skipped and 4 and 5 are added. New rows therefore belong at
    // the end of the table.
    auto known = std::ranges::count_if(players, [](const auto& one) { return one.second.account.empty(); });
    loadRows(config + "rivals.xml", [this, &known](const XmlRow& row) {
        if (known-- > 0)
            return;
        Player& player = addNewcomer("", NameConfig::GetInstance()->GetCfgName());
        Possessions his{.level = row.integer("level")};
        std::set<int> heroes;  // a hero may be in a team only once
        for (const auto& [quality, level] : parse_int_pairs(row.text("heroes"), 5)) {
            const int kind = anyNewHero(heroes, quality);
            int star = 1;
            // Finds the lowest star that allows the level, or the highest star of the quality if
            // none does. If stars 1 to 3 allowed the levels 20, 30 and 40, a card of level 35
            // would get star 3.
            while (star < compute_card_max_star(quality) && compute_card_max_level(quality, star) < level)
                ++star;
            his.cards.push_back({kind, level, star});
        }
        his.teamSize = his.cards.size();
        setPossessions(player, his);
        player.info.pvpScore = row.integer("points");
        // The remainder spreads the players over VIP levels 0 to 3: id 1001 gets level 1, id 1004
        // level 0.
        player.info.vipExp = VIPConfig::GetInstance()->GetExpNeed(player.info.playerId % 4);
    });
}

Player& World::addVeteran(const std::string& account, const std::string& name) {
    Player& player = addNewcomer(account, name);
    MyPlayerInfo& info = player.info;
    info.level = kVeteranLevel;
    info.exp = std::max(0, PlayerLevelConfig::GetInstance()->LevelToExp(kVeteranLevel));
    info.gold = 500000;
    info.gems = 5000;
    info.friendPoints = 3000;
    info.honor = 800;
    info.pvpScore = static_cast<std::int32_t>(engine::randomInteger(1000, 2000));
    // The 4 extensions bought here and the factor 4 below belong together: change both or neither.
    player.cardBagBought = 4;
    info.cardBagSize += PlayerLevelConfig::GetInstance()->GetLevelUpBag(kVeteranLevel) +
                        4 * GlobalConfig::GetInstance()->GetVipBagConfig().addSize;
    // These come on top of the starting cards. The draws are independent, so a hero can occur
    // twice. If a quality has no cards, `anyOf` returns 0 and `giveCard` leaves the card out.
    for (const int quality : {2, 3, 3, 3, 4, 4, 5})
        giveCard(player, anyOf(heroesOf(quality)),
                 static_cast<int>(engine::randomInteger(20, kVeteranLevel)));
    // `addNewcomer` has already formed a team, but only of the starting cards; this one can use
    // the new cards too.
    formTeam(player);
    if (account.empty()) {
        info.vipExp = VIPConfig::GetInstance()->GetExpNeed(info.playerId % 4);
        return player;
    }

    // Last season's award, and a bet that was won then.
    const auto season = static_cast<std::int32_t>(League::seasonAt(worldSeconds()) - 1);
    player.own.of<LeagueGuest>() = {
        .bets = {{.battleId = season * League::kPlayers, .stake = 20, .result = 1}},
        .awards = {{.season = season, .round = 2, .awardId = season}}};
    fillBags(player);
    const CTaskConfig& tasks = *CTaskConfig::GetInstance();
    // The inner loop begins with the task itself and follows `Task_Last` back to the start of the
    // chain, so a task that is already held isn't listed twice. If the player holds A, and C
    // follows B, which follows A, then C, B and A are removed and C is added.
    for (const S_TaskConfig& task : tasks.GetTaskConfigByLevel(kVeteranLevel)) {
        // Replaces the earlier tasks of the same chain.
        for (const S_TaskConfig* step = &task; step; step = tasks.GetTaskConfig(step->Task_Last))
            std::erase_if(player.tasks, [step](const TaskData& held) {
                return held.taskId == static_cast<std::uint32_t>(step->Task_ID);
            });
        player.tasks.push_back({.taskId = static_cast<std::uint32_t>(task.Task_ID)});
    }
    std::erase_if(player.tasks, [](const TaskData& task) {  // the tasks of the first days are over
        constexpr int kBeginner = 5;
        const S_TaskConfig* const config =
            CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
        // A task without a table entry has no config and is kept.
        return config && config->Task_entrance == kBeginner;
    });
    // Goes through the made-up players by ascending id: the first 8 become friends, and numbers 9
    // to 12 ask to be. Of the friends, numbers 2, 4, 6 and 8 have a gift of power waiting.
    int strangers = 0;
    for (auto& [id, stranger] : players)
        if (stranger.account.empty() && ++strangers <= 12) {
            if (strangers <= 8) {
                player.friends[id] = {.powerWaiting = strangers % 2 == 0};
                // The bare index expression creates an entry with all flags off, so that the
                // friendship exists on both sides.
                stranger.friends[static_cast<std::uint32_t>(info.playerId)];
            } else
                player.friendRequests.insert(id);
        }
    // Assigns, so any letters he has had until now are dropped.
    player.mails = oldLetters();
    player.settings["tutorialsScene"] = "12";  // all lessons finished
    for (const char* const story :
         {"unlock_skill_up", "unlock_equipment", "friend_gift_tutorial_played", "pvp_team_tutorial_played"})
        player.settings[story] = "1";
    // The time of the client's last offer to share, so that it doesn't make the next one at once.
    player.settings["ZEPH_Last_Login_Time"] = std::to_string(worldSeconds());
    player.canRename = true;
    player.own.of<MissedPower>().points = 60;
    winLands(player, 2);
    return player;
}

// --- draws

MyLotteryPool World::drawPool() {
    const S_LotteryLevel& rules = GlobalConfig::GetInstance()->GetLotteryLevel();
    MyLotteryPool pool{.value1 = static_cast<std::uint32_t>(rules.defaultPoolId),
                       .value3 = static_cast<std::uint32_t>(rules.get_change_lottery_need(0).second),
                       .value5 = static_cast<std::uint32_t>(rules.needToken)};
    std::set<int> heroes;
    // One set of heroes serves all five draws, so the pool doesn't offer the same hero in two
    // qualities.
    for (const int quality : {3, 3, 3, 3, 4}) {
        const int card = anyNewHero(heroes, quality, rules.notLotteryCard);
        // Adding 10000 raises the quality part of the id by one: 131014 becomes 141014, which
        // `heroesOf` counts as quality 4. The exclusions above apply to the id before this step.
        pool.pool_items.push_back({.value1 = 1, .cardValue = static_cast<std::uint32_t>(card + 10000)});
    }
    return pool;
}

// --- for replies

void refreshPower(Player& player) {
    // At least 1, because the interval is a divisor below.
    const int interval = std::max(1, GlobalConfig::GetInstance()->FindByKeyAsInt("power_add_time"));
    const int cap = InitialPlayerConfig::GetInstance()->GetPower();
    MyPlayerInfo& info = player.info;
    info.serverTime = toInt(worldSeconds());
    // A base that lies ahead of the clock would give negative points, so it is pulled back to now.
    info.powerTimeBase = std::min(info.powerTimeBase, info.serverTime);
    const int points = (info.serverTime - info.powerTimeBase) / interval;
    // Moves on by whole intervals only, so the rest counts next time: with an interval of 300 and
    // 700 seconds gone, 2 points are due, the base moves by 600, and 100 seconds remain.
    info.powerTimeBase += points * interval;
    // Power above the cap leaves no room, but isn't cut down. With a cap of 100, power 97 and 5
    // points due, 3 are taken and the other 2 go to `MissedPower`, which holds no more than the
    // cap either.
    const int room = std::max(0, cap - info.power), taken = std::min(room, points);
    info.power += taken;
    MissedPower& missed = player.own.of<MissedPower>();
    missed.points = std::min(cap, missed.points + points - taken);
}

int today() {
    constexpr std::int64_t kDay = 86'400;
    const std::int64_t now = worldSeconds();
    // Shifting by the offset from UTC puts the change of day at local midnight: at UTC+2, 23:00
    // UTC is 82800 + 7200 = 90000 seconds into the day, past 86400, and so counts as the next day.
    return toInt((now + engine::localTime(now).tm_gmtoff) / kDay);
}

// Only copies what is stored. For current power and time, `refreshPower` has to run first.
PlayerBasicAttributesUpdate attributesOf(const Player& player) {
    const MyPlayerInfo& info = player.info;
    return {.level = info.level,
            .exp = info.exp,
            .gold = info.gold,
            .gems = info.gems,
            .power = info.power,
            .cardBagSize = info.cardBagSize,
            .extra = openTeamPlaces(info.level),
            .friendPoints = info.friendPoints,
            .powerTimeBase = info.powerTimeBase,
            .serverTime = info.serverTime,
            .pvpScore = info.pvpScore,
            .pvpRank = info.pvpRank};
}

// Without a team of type 1, or if its leader's card is gone, the card and the bonus keep their
// default values.
FriendDetail describe(const Player& player, const Friendship& ties) {
    FriendDetail detail{.playerId = idOf(player),
                        .exp = static_cast<std::uint32_t>(player.info.exp),
                        .lastLoginTime = static_cast<std::uint32_t>(lastSeen(player)),
                        .name = player.info.name,
                        .powerWaiting = ties.powerWaiting,
                        .powerAccepted = ties.powerAccepted,
                        .powerGiven = ties.powerGiven};
    const auto team = player.teams.find(1);
    if (team != player.teams.end())
        if (const auto card = player.cards.find(team->second.leaderCardId); card != player.cards.end()) {
            // Copies the card into the reply; `leader` then refers to that copy.
            const CardData& leader = detail.leaderCard = card->second;
            const S_CardConfig* const kind =
                CardConfig::GetInstance()->FindCardConfig(static_cast<int>(leader.configId));
            detail.bonusKind = static_cast<std::uint32_t>(kind ? kind->m_type : 0);
            // Whole-number division, so the bonus is at least 1: level 20 and quality 3 give 1 +
            // 60 / 8 = 8.
            detail.bonusValue =
                1 + leader.level * leader.quality / 8;  // up to about a tenth of the leader's attribute
        }
    return detail;
}
