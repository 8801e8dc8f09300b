// The world that the server holds in memory: the players, what they own, and the data of the web services.
// Tests may change all of it. What only one feature needs is no member here but a struct of the feature, kept
// in `own`: player.own.of<MissedPower>().
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/net/GiftCodeService.h"
#include "Classes/net/MessageTable.h"
#include "localserver/Message.h"
#include "localserver/OwnStates.h"
#include "share/include/TableSet.h"

// Gifts of power between a player and a friend. A waiting gift stays; the other flags are reset each day.
struct Friendship {
    bool powerWaiting = false, powerAccepted = false, powerGiven = false;
    static bool fields(auto& io, auto& record) {
        return io(record.powerWaiting, record.powerAccepted, record.powerGiven);
    }
};

// What a player has just got. `items` tells how many he owns now, not how many are new.
struct Gains {
    std::vector<CardData> cards;
    std::vector<ItemData> items;
    std::vector<EquipData> equips;
    static bool fields(auto& io, auto& record) { return io(record.cards, record.items, record.equips); }
};

struct Player {
    std::string account;  // empty: a made-up player
    MyPlayerInfo info;
    std::map<std::uint32_t, CardData> cards;
    std::map<std::uint32_t, EquipData> equips;
    std::map<std::int32_t, std::int32_t> items;  // counts by kind
    std::set<std::uint32_t> cardRecord;          // config ids of cards ever owned, and their ids in the album
    std::vector<std::int32_t> battleTeam;
    std::map<std::uint32_t, OneTeam> teams;  // by team type
    std::map<std::int32_t, BattleData> finishedBattles;
    std::vector<FieldsRewardData> fieldRewards;
    std::vector<TaskData> tasks;
    std::vector<MailStruct> mails;
    std::map<std::uint32_t, Friendship> friends;
    std::set<std::uint32_t> friendRequests;  // ids of players who want to be his friends
    std::map<std::string, std::string> settings;
    MyLotteryPool lotteryPool;
    MyChatInfo chat;
    PowerBuyCount powerBought;
    RemainGiveReceiveFriendPowerCount powerGifts;
    std::uint32_t cardBagBought = 0, equipBagBought = 0;
    std::uint32_t monthCardDays = 0;
    bool canRename = false;
    Gains spoils;  // of the stage that was begun last
    OwnStates own;
    int day = -1;  // the day of the last request
    static bool fields(auto& io, auto& record) {
        return io(record.account, record.info, record.cards, record.equips, record.items, record.cardRecord,
                  record.battleTeam, record.teams, record.finishedBattles, record.fieldRewards, record.tasks,
                  record.mails, record.friends, record.friendRequests, record.settings, record.lotteryPool,
                  record.chat, record.powerBought, record.powerGifts, record.cardBagBought,
                  record.equipBagBought, record.monthCardDays, record.canRename, record.spoils, record.own,
                  record.day);
    }
};

inline std::uint32_t idOf(const Player& player) {
    return static_cast<std::uint32_t>(player.info.playerId);
}

// The level and possessions that `World::setPossessions` gives a player.
struct Possessions {
    struct Card {
        int configId = 0, level = 1, star = 1;
    };
    struct Equip {
        int configId = 0, exp = 0;
    };
    int level = 40, gold = 0, gems = 0;
    std::map<std::int32_t, std::int32_t> items;
    std::vector<Card> cards;
    std::vector<Equip> equips;
    std::size_t teamSize = 0;  // the first `teamSize` cards form both teams (`e_TeamType`)
};

// One row of the server list.
struct GameServer {
    int id = 0;
    std::string name;
    int status = 1;  // 0 maintenance, 1 smooth, 2 busy, 3 hot, 4 full
    bool recommended = false;
    std::string address = "127.0.0.1";
    unsigned port = 0;  // 0: this server's own port
};

// The resource package on offer; without a version no package is offered.
struct Package {
    std::string version, zip;
    std::size_t cutAfter = 0;   // the next transfer breaks off after so many bytes; 0: it doesn't
    bool cannotResume = false;  // for tests: a transfer that breaks off begins anew
};

struct GiftCode {
    std::vector<MailAccessoryCell> reward;
    int verdict = GiftCodeService::good;
};
// The codes that a player has used: each works only once for him.
struct UsedCodes {
    std::set<std::string> codes;
    static constexpr const char* kName = "used codes";
    static bool fields(auto& io, auto& record) { return io(record.codes); }
};

// The rows of the save file: one for each player, one for each state of the world, and `Basics` (World.cpp).
using SavedWorld = std::map<std::string, std::string>;

struct World {
    // Loads the data tables in `folder` and the saved rows.
    explicit World(const std::string& folder, const SavedWorld& saved = {});
    SavedWorld saved() const;
    const std::string config;  // the folder of the tables

    // --- players
    std::map<std::uint32_t, Player> players;
    std::string clientVersion = "2.1.0";  // clients of other versions must update
    bool everybodyIsKnown = false;        // an unknown account gets a veteran instead of having to register
    std::vector<std::string> bannedWords = {"moderator"};
    Player* find(std::uint32_t playerId);
    Player* findAccount(std::string_view account);
    Player* findName(std::string_view name);
    Player& addNewcomer(const std::string& account, const std::string& name);
    // Adds a player as if he had played for weeks. With an account, he also gets a bit of everything.
    Player& addVeteran(const std::string& account, const std::string& name);
    // Replaces what `Possessions` lists, and returns the new cards and equipment in the order given:
    //     const Gains his = world->setPossessions(player, {.gold = 500, .cards = {{121014, 20}, {111001}}});
    Gains setPossessions(Player& player, const Possessions& possessions);
    // Forms both teams (`e_TeamType`) of the strongest cards. `leaderCardId` leads; 0: the strongest does.
    static void formTeam(Player& player, std::uint32_t leaderCardId = 0);

    // --- giving; cards and equipment that the tables don't have are left out
    CardData* giveCard(Player& player, int configId, int level = 1, int star = 1);
    EquipData* giveEquip(Player& player, int configId, int exp = 0);
    Gains give(Player& player, const std::vector<MailAccessoryCell>& things);
    MailStruct& sendMail(Player& player, std::string title, std::string content,
                         std::vector<MailAccessoryCell> annex = {});
    MyLotteryPool drawPool();

    // --- messages that aren't replies: to one player, or to all who are logged in
    void sendTo(std::uint32_t playerId, Message what) { news.push_back({playerId, std::move(what)}); }
    void sendToAll(Message what) { sendTo(0, std::move(what)); }
    std::deque<std::pair<std::uint32_t, Message>> news;  // not yet sent
    // Whether the player is connected: else messages to him are lost.
    std::function<bool(std::uint32_t playerId)> isOnline = [](std::uint32_t) { return true; };

    OwnStates own;

    // --- data of the web services
    std::vector<GameServer> servers;
    Package package;
    std::map<std::string, GiftCode> giftCodes;
    std::string notice, activityNotice;      // HTML
    std::map<std::string, int> webFailures;  // by path: an HTTP status that replaces its answers

    TableSet tables;

private:
    void load(const SavedWorld& saved);
    void startClock();
    void addStrangers();
    void fillBags(Player& player);
    void sendParcels(Player& player);
    MailStruct& addMail(Player& player, std::string title, std::string content,
                        std::vector<MailAccessoryCell> annex = {});
    std::uint32_t newId() { return ++m_lastId; }
    std::uint32_t m_lastId = 1000;
};

// The number of the current day. It changes at local midnight.
int today();
// Adds the power that has grown back since the last call, up to the maximum.
void refreshPower(Player& player);
// The part of the profile that battles and gifts change.
PlayerBasicAttributesUpdate attributesOf(const Player& player);
// Fills the fields that many replies have in common, as far as `reply` has them: balances and new things.
void fillIn(auto& reply, const Player& player, const Gains& gains = {}) {
    const auto set = [](auto& field, auto value) {
        field = static_cast<std::decay_t<decltype(field)>>(value);
    };
    if constexpr (requires { reply.gold; })
        set(reply.gold, player.info.gold);
    if constexpr (requires { reply.gems; })
        set(reply.gems, player.info.gems);
    if constexpr (requires { reply.honor; })
        set(reply.honor, player.info.honor);
    if constexpr (requires { reply.player = player.info; })
        reply.player = player.info;
    if constexpr (requires { reply.update = attributesOf(player); })
        reply.update = attributesOf(player);
    if constexpr (requires { reply.cards = gains.cards; })
        reply.cards = gains.cards;
    if constexpr (requires { reply.items = gains.items; })
        reply.items = gains.items;
    if constexpr (requires { reply.equips = gains.equips; })
        reply.equips = gains.equips;
}
// Whether the tables have this card, item or equipment. True for gold and the like, and for empty tables.
bool isKnown(const MailAccessoryCell& thing);
// How `player` looks in another player's lists.
FriendDetail describe(const Player& player, const Friendship& ties = {});
