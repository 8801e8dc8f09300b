// What the card and equipment screens ask for, by the tables: what it costs, what it brings, when it is
// refused.
#include <gmock/gmock.h>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "tests/support/peer.h"
#include "tests/support/possessions.h"

namespace {

struct WorkshopTest : testing::Test {
    Message ask(e_command command, const auto& record) {
        Session session{.player = &player};
        answers.give(world, session, message(command, record));
        return session.replies.at(0);
    }

    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    TableSet::Use tables{world.tables};
    Answers answers;
    Player& player = world.addNewcomer("ann", "Ann");
};

// The ids of what the player got, in the order of the case.
struct Owned {
    explicit Owned(const Gains& gains) {
        for (const CardData& card : gains.cards)
            cards.push_back(card.id);
        for (const EquipData& equip : gains.equips) {
            equips.push_back(equip.id);
            pieces.push_back(static_cast<std::int32_t>(equip.id));
        }
    }
    std::vector<std::uint32_t> cards, equips;
    std::vector<std::int32_t> pieces;
};

struct Case {
    const char* what;
    Possessions owns;
    std::function<Message(const Owned&)> request;
    const char* after = nullptr;  // null: refused, and all stays
};

// The first card gets the others.
Message feed(const Owned& his) {
    return message(
        e_command::strengthen,
        Strengthen{.cardId = his.cards[0], .materialCardIds = {his.cards.begin() + 1, his.cards.end()}});
}
Message evolve(const Owned& his) {
    return message(e_command::evolve, Evolve{.cardId = his.cards[0]});
}
Message trainLife(const Owned& his) {
    return message(e_command::trainCard, TrainCard{.cardId = his.cards[0], .trainType = 2, .trainSlot = 1});
}
Message trade(const Owned& his) {
    AckTranslateCardAttr request;
    request.hero1.id = his.cards[0];
    request.hero2.id = his.cards[1];
    return message(e_command::transformCards, request);
}
Message sellAll(const Owned& his) {
    return message(e_command::sellCards, SellCard{.cardIds = his.cards});
}
Message sellAllEquips(const Owned& his) {
    return message(e_command::sellEquips, SellEquip{.equipIds = his.equips});
}
auto teach(std::uint32_t skillId) {
    return [skillId](const Owned& his) {
        return message(e_command::skillUp, ReqSkillUp{.cardId = his.cards[0], .skillId = skillId});
    };
}
auto teachEquip(std::uint32_t skillId) {
    return [skillId](const Owned& his) {
        return message(e_command::equipSkillUp,
                       ReqEquipSkillUp{.equipId = his.equips[0], .skillId = skillId});
    };
}
auto buyFor(std::int32_t kind, std::uint32_t skillId) {
    return [=](const Owned& his) {
        return message(e_command::buyMaterials,
                       ReqAddMaterial{.targetKind = kind,
                                      .targetId = kind == 0 ? his.cards[0] : his.equips[0],
                                      .skillId = skillId});
    };
}
auto compose(std::uint32_t configId) {
    return [configId](const Owned&) {
        return message(e_command::composeCard, CardCompose{.cardConfigId = configId});
    };
}
Message exchange(const Owned&) {
    return message(e_command::exchangeCards, CardExchange{.exchangeId = 1});
}
Message feedEquip(const Owned& his) {
    return message(e_command::upgradeEquip,
                   ReqEquipEvolve{.equipId = his.equips[0],
                                  .materialEquipIds = {his.equips.begin() + 1, his.equips.end()}});
}
auto make(std::int32_t recipe) {
    return [recipe](const Owned& his) {
        return message(e_command::composeEquip,
                       EquipComposeRequst{.equipId = recipe, .materialEquipIds = his.pieces});
    };
}

}  // namespace

TEST_F(WorkshopTest, TakesWhatItCostsAndGivesWhatItBrings) {
    const Case cases[] = {
        // --- feeding cards
        {"two wisps",
         {.gold = 30, .cards = {{111014, 1}, {213098}, {213098}}},
         feed,
         "gold 10, gems 0 | 111014 L5*1"},
        {"too little gold", {.gold = 19, .cards = {{111014, 1}, {213098}, {213098}}}, feed},
        {"at its highest level", {.gold = 900, .cards = {{111014, 20}, {213098}}}, feed},
        {"six at once",
         {.gold = 900, .cards = {{111014}, {213098}, {213098}, {213098}, {213098}, {213098}, {213098}}},
         feed},
        {"a member as food", {.gold = 900, .cards = {{111014}, {111001}}, .teamSize = 2}, feed},
        // --- evolving
        {"a second star",
         {.gold = 600, .items = {{11, 3}}, .cards = {{111014, 20}}},
         evolve,
         "gold 100, gems 0, 1x11 | 111014 L20*2"},
        {"the next quality, for a twin",
         {.gold = 24000, .items = {{13, 6}}, .cards = {{131014, 50, 3}, {131014, 9}, {131014, 4}}},
         evolve,
         "gold 0, gems 0 | 141014 L50*1 | 131014 L9*1"},
        {"a level too low", {.gold = 600, .items = {{11, 3}}, .cards = {{111014, 19}}}, evolve},
        {"too little gold", {.gold = 499, .items = {{11, 3}}, .cards = {{111014, 20}}}, evolve},
        {"a stone short", {.gold = 600, .items = {{11, 1}}, .cards = {{111014, 20}}}, evolve},
        {"no twin", {.gold = 24000, .items = {{13, 6}}, .cards = {{131014, 50, 3}, {131001, 4}}}, evolve},
        {"nothing above it", {.gold = 900000, .items = {{15, 9}}, .cards = {{151014, 85, 3}}}, evolve},
        // --- training
        {"a book",
         {.gems = 10, .items = {{21, 2}}, .cards = {{121014, 15}}},
         trainLife,
         "gold 0, gems 3, 1x21 | 121014 L15*1 t1/0/0"},
        {"too few gems", {.gems = 6, .items = {{21, 2}}, .cards = {{121014, 15}}}, trainLife},
        {"no book", {.gems = 10, .items = {{22, 2}}, .cards = {{121014, 15}}}, trainLife},
        {"too young", {.gems = 10, .items = {{21, 2}}, .cards = {{121014, 14}}}, trainLife},
        // --- trading growth
        {"across qualities",
         {.gems = 1000, .cards = {{151014, 60, 2}, {143083, 20}}},
         trade,
         "gold 0, gems 395 | 151014 L20*2 | 143083 L55*1"},
        {"too few gems", {.gems = 100, .cards = {{151014, 60, 2}, {143083, 20}}}, trade},
        {"a blue hero", {.gems = 1000, .cards = {{151014, 60, 2}, {133083, 20}}}, trade},
        {"one who never trades", {.gems = 1000, .cards = {{141014, 20}, {141121, 20}}}, trade},
        // --- skills of cards
        {"a lesson",
         {.gold = 1500, .items = {{51, 3}}, .cards = {{111014, 5}}},
         teach(121),
         "gold 500, gems 0, 2x51 | 111014 L5*1 s121:2"},
        {"too little gold", {.gold = 999, .items = {{51, 3}}, .cards = {{111014, 5}}}, teach(121)},
        {"no material", {.gold = 1500, .cards = {{111014, 5}}}, teach(121)},
        {"a level too low", {.gold = 1500, .items = {{51, 3}}, .cards = {{111014, 4}}}, teach(121)},
        {"a skill it doesn't have", {.gold = 1500, .items = {{51, 3}}, .cards = {{111014, 5}}}, teach(141)},
        {"buys what is missing",
         {.gems = 5, .cards = {{111014, 5}}},
         buyFor(0, 121),
         "gold 0, gems 4, 1x51 | 111014 L5*1"},
        {"too few gems", {.gems = 0, .cards = {{111014, 5}}}, buyFor(0, 121)},
        // --- cards that go
        {"sold", {.gold = 1, .cards = {{111014, 3}, {213098}, {211102}}}, sellAll, "gold 1121, gems 0"},
        {"a member", {.cards = {{111014, 3}, {111001}}, .teamSize = 1}, sellAll},
        {"a purple hero", {.cards = {{141014}}}, sellAll},
        // --- cards that are made
        {"own pieces",
         {.items = {{111014, 11}, {40, 5}}},
         compose(111014),
         "gold 0, gems 0, 5x40, 1x111014 | 111014 L1*1"},
        {"pieces for any hero, whom he knows",
         {.items = {{111014, 4}, {40, 7}}},
         compose(111014),
         "gold 0, gems 0, 1x40 | 111014 L1*1"},
        {"pieces for any hero, whom he doesn't know", {.items = {{121050, 4}, {40, 30}}}, compose(121050)},
        {"a piece short", {.items = {{111014, 4}, {40, 5}}}, compose(111014)},
        {"the holiday's exchange",
         {.cards =
              {{531401}, {531401, 5}, {531401}, {531401}, {532402}, {532402}, {532402}, {543403}, {541404}}},
         exchange,
         "gold 0, gems 0 | 531401 L5*1 | 553405 L1*1"},
        {"a card short",
         {.cards = {{531401}, {531401}, {531401}, {532402}, {532402}, {532402}, {543403}}},
         exchange},
        // --- equipment
        {"fed", {.gold = 500, .equips = {{12}, {11}, {201}}}, feedEquip, "gold 100, gems 0 | 12+540"},
        {"too little gold", {.gold = 399, .equips = {{12}, {11}, {201}}}, feedEquip},
        {"at its highest level", {.gold = 99999, .equips = {{11, 999999}, {11}}}, feedEquip},
        {"ahead of its player", {.level = 5, .gold = 99999, .equips = {{12, 5000}, {11}}}, feedEquip},
        {"a whetstone doesn't grow", {.gold = 500, .equips = {{201}, {11}}}, feedEquip},
        {"sold", {.equips = {{11}, {12, 400}}}, sellAllEquips, "gold 280, gems 0"},
        {"made from materials",
         {.gold = 9500, .items = {{161, 9}}, .equips = {{12, 400}, {10013}, {12, 100}}},
         make(13),
         "gold 500, gems 0, 1x161 | 13+400"},
        {"too little gold", {.gold = 8999, .items = {{161, 9}}, .equips = {{12}, {10013}, {12}}}, make(13)},
        {"too little ore", {.gold = 9500, .items = {{161, 7}}, .equips = {{12}, {10013}, {12}}}, make(13)},
        {"without its plan", {.gold = 9500, .items = {{161, 9}}, .equips = {{12}, {12}}}, make(13)},
        {"a piece too many",
         {.gold = 9500, .items = {{161, 9}}, .equips = {{12}, {10013}, {12}, {12}}},
         make(13)},
        {"a plan from its scraps",
         {.items = {{171, 10}, {181, 4}}},
         make(10013),
         "gold 0, gems 0, 1x181 | 10013+0"},
        {"a scrap short", {.items = {{171, 9}, {181, 4}}}, make(10013)},
        // --- skills of equipment
        {"a lesson",
         {.gold = 99999, .items = {{141, 9}, {142, 9}, {143, 9}, {144, 9}}, .equips = {{13, 5000}}},
         teachEquip(121),
         "gold 98999, gems 0, 8x141, 9x142, 9x143, 9x144 | 13+5000 s121:2"},
        {"no material", {.gold = 99999, .equips = {{13, 5000}}}, teachEquip(121)},
        {"a level too low",
         {.gold = 99999, .items = {{141, 9}, {142, 9}, {143, 9}, {144, 9}}, .equips = {{13}}},
         teachEquip(121)},
        {"buys what is missing",
         {.gems = 50, .equips = {{13, 5000}}},
         buyFor(1, 121),
         "gold 0, gems 49, 1x141 | 13+5000"},
    };
    engine::seedRandom(1);
    for (const Case& each : cases) {
        player.cardRecord = {111014};
        const Owned his(world.setPossessions(player, each.owns));
        const std::string before = textOf(player);
        const Message request = each.request(his);
        Session session{.player = &player};
        answers.give(world, session, request);
        ASSERT_EQ(session.replies.size(), 1u) << each.what;
        EXPECT_EQ(tellsSuccess(session.replies[0]), each.after != nullptr) << before;
        EXPECT_EQ(textOf(player), each.after ? each.after : before) << each.what << ", from " << before;
    }
}

TEST_F(WorkshopTest, TrainingCostsTheSameWhetherItWorksOrNot) {
    const Owned his(
        world.setPossessions(player, {.gold = 1'000'000, .items = {{22, 1000}}, .cards = {{141014, 55}}}));
    CardData& card = player.cards.at(his.cards[0]);
    engine::seedRandom(1);
    std::set<std::uint32_t> results;
    for (int i = 1; i <= 20; ++i) {
        card.trainLevel2 = 24;  // the next one works three times in ten
        const auto reply =
            ask(e_command::trainCard, TrainCard{.cardId = card.id, .trainType = 1, .trainSlot = 2})
                .as<TrainCardResult>();
        results.insert(reply.result);
        EXPECT_EQ(reply.card.trainLevel2, reply.result == 0 ? 25u : 24u);
        EXPECT_EQ(reply.gold, 1'000'000u - 25'000u * static_cast<unsigned>(i));
        EXPECT_EQ(reply.itemCount, 1000u - 9u * static_cast<unsigned>(i));
    }
    EXPECT_THAT(results, testing::ElementsAre(0u, 7u));
}

TEST_F(WorkshopTest, FragmentsAreAsManyAsTheTableSays) {
    for (int i = 0; i < 20; ++i) {
        const Owned his(world.setPossessions(player, {.items = {{40, 3}}, .cards = {{131014, 5, 2}}}));
        const auto reply =
            ask(e_command::decomposeCard, CardDecompose{.cardId = his.cards[0]}).as<CardDecomposeResult>();
        ASSERT_TRUE(reply.success);
        ASSERT_EQ(reply.gained.items.size(), 1u);
        EXPECT_GE(reply.gained.items[0].count, 3 + 10);
        EXPECT_LE(reply.gained.items[0].count, 3 + 16);
        EXPECT_TRUE(player.cards.empty());
    }
    const Owned his(world.setPossessions(player, {.cards = {{131014}, {213098}}, .teamSize = 1}));
    for (const std::uint32_t id : {his.cards[0], his.cards[1]})  // a member, and no hero
        EXPECT_EQ(ask(e_command::decomposeCard, CardDecompose{.cardId = id}).command, e_command::errorNo);
}

TEST_F(WorkshopTest, WhoFightsInTheCampWarStays) {
    const Owned his(world.setPossessions(player, {.gold = 900, .cards = {{111014}, {111001}}}));
    player.own.of<CampWarCards>().ids = {his.cards[1]};
    const std::string before = textOf(player);
    EXPECT_EQ(
        ask(e_command::strengthen, Strengthen{.cardId = his.cards[0], .materialCardIds = {his.cards[1]}})
            .as<StrengthenResult>()
            .result,
        1u);
    EXPECT_EQ(ask(e_command::sellCards, SellCard{.cardIds = his.cards}).as<SellCardResult>().result, 1u);
    EXPECT_EQ(
        ask(e_command::decomposeCard, CardDecompose{.cardId = his.cards[1]}).as<CardDecomposeResult>().result,
        1u);
    EXPECT_EQ(textOf(player), before);
}

TEST_F(WorkshopTest, EquipmentRefusesWithTheReasonThatTheScreensKnow) {
    const Owned his(
        world.setPossessions(player, {.level = 5,
                                      .gold = 300,
                                      .items = {{141, 1}},
                                      .equips = {{11, 999'999}, {12, 5000}, {12}, {13, 5000}, {11}}}));
    const auto feeding = [&](std::size_t piece) {
        return ask(e_command::upgradeEquip,
                   ReqEquipEvolve{.equipId = his.equips[piece], .materialEquipIds = {his.equips[4]}})
            .as<AckEquipEvolve>()
            .result;
    };
    EXPECT_EQ(feeding(0), 1u);  // at its highest level
    EXPECT_EQ(feeding(1), 2u);  // ahead of its player
    player.info.gold = 100;
    EXPECT_EQ(feeding(2), 3u);  // too little gold
    const auto lesson = [&] {
        return ask(e_command::equipSkillUp, ReqEquipSkillUp{.equipId = his.equips[3], .skillId = 121})
            .as<AckEquipSkillUp>()
            .result;
    };
    EXPECT_EQ(lesson(), 17);
    player.info.gold = 100'000;
    player.items.clear();
    EXPECT_EQ(lesson(), 15);
    player.equips.at(his.equips[3]).skills[0].skillLevel = 15;
    EXPECT_EQ(lesson(), 16);
}

TEST_F(WorkshopTest, ATeamIsDressedByTheRules) {
    const Owned his(world.setPossessions(player, {.level = 39,
                                                  .cards = {{111014}, {111001}, {121014}},
                                                  .equips = {{11}, {21}, {41}, {10013}},
                                                  .teamSize = 2}));
    using Worn = std::vector<std::uint32_t>;
    const auto& e = his.equips;
    struct {
        const char* what;
        std::uint32_t second;  // beside the first card
        Worn first, other;
        std::uint32_t result;
    } cases[] = {
        {"a knife and a vest", his.cards[1], {e[0], e[2]}, {e[1]}, 0},
        {"two weapons", his.cards[1], {e[0], e[1]}, {}, 13},
        {"one knife for two", his.cards[1], {e[0]}, {e[0]}, 13},
        {"a plan", his.cards[1], {e[3]}, {}, 1},
        {"somebody else's", his.cards[1], {4711}, {}, 1},
        {"the same hero twice", his.cards[2], {}, {}, 1},
    };
    for (const auto& each : cases) {
        const OneTeam team{.teamType = 1,
                           .leaderCardId = his.cards[0],
                           .members = {{.cardId = his.cards[0], .equips = {.equipIds = each.first}},
                                       {.cardId = each.second, .equips = {.equipIds = each.other}}}};
        EXPECT_EQ(ask(e_command::setTeam, team).as<SetTeamResult>().result, each.result) << each.what;
    }
    // What stood is kept, for both teams while he is young; what is worn can't be sold.
    EXPECT_TRUE(isWorn(player, e[0]));
    EXPECT_EQ(player.teams[2].members[0].equips.equipIds, player.teams[1].members[0].equips.equipIds);
    EXPECT_TRUE(ask(e_command::sellEquips, SellEquip{.equipIds = {e[0], e[3]}})
                    .as<SellEquipResult>()
                    .soldEquipIds.empty());
}
