// Requests of the card and gear screens: what they cost, what they bring, and when the server refuses them.
#include <gmock/gmock.h>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/ComputerSwallowValue.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/EvolveConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/MaterialPrice.h"
#include "share/include/SkillConfig.h"
#include "share/include/TrainConfig.h"
#include "share/include/TransformCost.h"
#include "share/include/VIPConfig.h"
#include "tests/support/possessions.h"

namespace {

// Gives a player exact possessions, sends one request of the card or gear screens and compares the
// reply and what the player then owns. Most cases stand in one table, where each has its
// possessions, a function that builds the request and a text of the expected outcome. Ids of cards
// and gear exist only after the possessions are set, so requests are built from the ids collected
// at that point. Separate tests cover chance, VIP bonuses, result codes and limits, which a fixed
// text can't express.
struct WorkshopTest : testing::Test {
    WorkshopTest() { player.day = today(); }  // so the first request doesn't add a new day's swords
    // Uses a new session for each request, so reply 0 is the answer to this one. at() throws when
    // the server gave none.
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

// The ids of the player's cards and gear, in the order of `Case::owns`.
struct Owned {
    // Keeps the order of the gains, because the requests below pick cards and gear by their place
    // in the case's list.
    explicit Owned(const Gains& gains) {
        for (const CardData& card : gains.cards)
            cards.push_back(card.id);
        for (const EquipData& equip : gains.equips) {
            equips.push_back(equip.id);
            pieces.push_back(static_cast<std::int32_t>(equip.id));
        }
    }
    std::vector<std::uint32_t> cards, equips;
    // The same ids as in equips, but signed, as the request for making gear needs them.
    std::vector<std::int32_t> pieces;
};

struct Case {
    const char* what;
    Possessions owns;
    // Called after the possessions are set, since the ids it needs aren't known when the table is
    // written.
    std::function<Message(const Owned&)> request;
    std::string after{};  // the possessions afterwards; empty: the request is refused and changes nothing
};

// Feeds all cards but the first to the first one.
Message feed(const Owned& his) {
    return message(
        e_command::strengthen,
        Strengthen{.cardId = his.cards[0], .materialCardIds = {his.cards.begin() + 1, his.cards.end()}});
}
Message evolve(const Owned& his) {
    return message(e_command::evolve, Evolve{.cardId = his.cards[0]});
}
// Type 2 is the training paid with gems; the test of training by chance uses type 1, which is paid
// with gold.
Message trainLife(const Owned& his) {
    return message(e_command::trainCard, TrainCard{.cardId = his.cards[0], .trainType = 2, .trainSlot = 1});
}
// The message type of the answer serves as the request too, with just the two card ids filled in.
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
// The skill's id is captured by value, so the returned function stays valid in the table after
// this call ends.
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
// Kind 0 buys for a card, any other for gear. Only the list that is needed is read, because the
// other one may be empty in the case.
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
// Sends all the player's gear as materials. A case therefore controls the materials through what
// it owns, including a piece too many.
auto make(std::int32_t recipe) {
    return [recipe](const Owned& his) {
        return message(e_command::composeEquip,
                       EquipComposeRequst{.equipId = recipe, .materialEquipIds = his.pieces});
    };
}

// What the cases cost and bring, read from the tables, so that a change of a price breaks no test.
struct Prices {
    const GlobalConfig& global = *GlobalConfig::GetInstance();
    const SkillConfig& skills = *SkillConfig::GetInstance();
    const EquipConfig& equips = *EquipConfig::GetInstance();

    int wisp = CardConfig::GetInstance()->FindCardConfig(213098)->m_extra_exp;
    int meal = compute_strengthen_cost(2, 1, 1);
    // The first price is for another star at quality 1, the second for the step from quality 3
    // with three stars to the next quality.
    int star = compute_evolve_cost(1, 1, false), purple = compute_evolve_cost(3, 3, true);
    int pebbles = EvolveConfig::GetInstance()->FindItemLimitedFor(1, 1).at(0).count;
    int tideStones = EvolveConfig::GetInstance()->FindItemLimitedFor(3, 3).at(0).count;
    int training = TrainConfig::GetInstance()->FindTrainLevelConfig(1)->special_need_token;
    int lesson = skills.FindSkillUpMaterialConfig(1, 1, 1)->gold;
    int gearLesson = skills.FindSkillUpMaterialConfig(1, 1, 5)->gold;
    int filing = CMaterialPrice::GetInstance()->GetMaterialPrice(51);
    int gear = CMaterialPrice::GetInstance()->GetMaterialPrice(141);
    // The two cards of the selling case: one at level 3 and one at level 1.
    int sold = global.CalcCardPrice(1, 3, 0) + global.CalcCardPrice(1, 1, 0);
    int pieces = CardConfig::GetInstance()->GetCardComposeNum(111014);
    int gearMeal = ComputerSwallowValue::getCost(12, 1, 2);
    // What the two eaten pieces, 11 and 201, are worth when neither has any experience of its own.
    int gearFood = ComputerSwallowValue::getEvolveExp(11, 0) + ComputerSwallowValue::getEvolveExp(201, 0);
    // The second piece has 400 experience, so its price is looked up for the level which that
    // amount gives.
    int gearSold = equips.GetEquipSellGold(11, 1) + equips.GetEquipSellGold(12, equips.GetLevel(400, 12));
    int sword = equips.GetComposeCost(13);
    int ore = EquipComposeConfig::GetInstance()->GetMatiralItemID(13).count;
};

}  // namespace

TEST_F(WorkshopTest, TakesWhatItCostsAndGivesWhatItBrings) {
    const Prices p;
    const auto text = [](const char* format, auto... values) {
        return engine::formatText(format, values...);
    };
    // The level a new card reaches with the experience of both wisps together.
    const int fedLevel = compute_card_level(2 * p.wisp, 1, 1);
    const std::vector<Possessions::Card> eater = {{111014}, {213098}, {213098}};
    // The two heroes swap levels but keep their stars: the one at 20 gets 60 cut to 55, the other
    // gets 20.
    const std::vector<Possessions::Card> pair = {{151014, 60, 2}, {143083, 20}};
    // Set only to get complete card data, from which the price is computed. The loop below sets
    // the possessions anew.
    const Gains traders = world.setPossessions(player, {.cards = pair});
    const int tradePrice = compute_transform_cost(traders.cards[0], traders.cards[1]);
    const std::map<int, int> gears = {{141, 9}};

    // In the expected text a card is its config id, level and stars, a piece of gear its id and
    // experience, and 1x11 is one of item 11. Then "t1/0/0" shows training and "s121:2" skill 121
    // at level 2. Costs with 7 added must leave 7, and costs less 1 must be refused. Materials
    // follow the same idea: with 4 own pieces and three fewer than needed of item 40, there is one
    // too many, so 1x40 is left.
    const Case cases[] = {
        // --- feeding cards
        {"two wisps",
         {.gold = p.meal + 7, .cards = eater},
         feed,
         text("gold 7, gems 0 | 111014 L%d*1", fedLevel)},
        {"too little gold", {.gold = p.meal - 1, .cards = eater}, feed},
        {"at its highest level", {.gold = 900, .cards = {{111014, 20}, {213098}}}, feed},
        {"six at once",
         {.gold = 900, .cards = {{111014}, {213098}, {213098}, {213098}, {213098}, {213098}, {213098}}},
         feed},
        {"a member as food", {.gold = 900, .cards = {{111014}, {111001}}, .teamSize = 2}, feed},
        // --- evolving
        {"a second star",
         {.gold = p.star + 7, .items = {{11, p.pebbles + 1}}, .cards = {{111014, 20}}},
         evolve,
         "gold 7, gems 0, 1x11 | 111014 L20*2"},
        {"the next quality, for a twin",
         {.gold = p.purple,
          .items = {{13, p.tideStones}},
          .cards = {{131014, 50, 3}, {131014, 9}, {131014, 4}}},
         evolve,
         "gold 0, gems 0 | 141014 L50*1 | 131014 L9*1"},
        {"a level too low", {.gold = p.star, .items = {{11, 30}}, .cards = {{111014, 19}}}, evolve},
        {"too little gold", {.gold = p.star - 1, .items = {{11, 30}}, .cards = {{111014, 20}}}, evolve},
        {"a stone short", {.gold = p.star, .items = {{11, p.pebbles - 1}}, .cards = {{111014, 20}}}, evolve},
        {"no twin", {.gold = p.purple, .items = {{13, 30}}, .cards = {{131014, 50, 3}, {131001, 4}}}, evolve},
        {"nothing above it", {.gold = 900000, .items = {{15, 30}}, .cards = {{151014, 85, 3}}}, evolve},
        // --- training
        {"a book",
         {.gems = p.training + 7, .items = {{21, 2}}, .cards = {{121014, 15}}},
         trainLife,
         "gold 0, gems 7, 1x21 | 121014 L15*1 t1/0/0"},
        {"too few gems", {.gems = p.training - 1, .items = {{21, 2}}, .cards = {{121014, 15}}}, trainLife},
        {"no book", {.gems = 99, .items = {{22, 2}}, .cards = {{121014, 15}}}, trainLife},
        {"too young", {.gems = 99, .items = {{21, 2}}, .cards = {{121014, 14}}}, trainLife},
        // --- "Trade": experience above a purple hero's highest level is kept for later
        {"across qualities",
         {.gems = tradePrice + 7, .cards = pair},
         trade,
         "gold 0, gems 7 | 151014 L20*2 | 143083 L55*1"},
        {"too few gems", {.gems = tradePrice - 1, .cards = pair}, trade},
        {"a blue hero", {.gems = 9999, .cards = {{151014, 60, 2}, {133083, 20}}}, trade},
        {"one who never trades", {.gems = 9999, .cards = {{141014, 20}, {141121, 20}}}, trade},
        // --- skills of cards
        {"a lesson",
         {.gold = p.lesson + 7, .items = {{51, 3}}, .cards = {{111014, 5}}},
         teach(121),
         "gold 7, gems 0, 2x51 | 111014 L5*1 s121:2"},
        {"too little gold", {.gold = p.lesson - 1, .items = {{51, 3}}, .cards = {{111014, 5}}}, teach(121)},
        {"no material", {.gold = p.lesson, .cards = {{111014, 5}}}, teach(121)},
        {"a level too low", {.gold = p.lesson, .items = {{51, 3}}, .cards = {{111014, 3}}}, teach(121)},
        {"a skill it doesn't have",
         {.gold = p.lesson, .items = {{51, 3}}, .cards = {{111014, 5}}},
         teach(141)},
        {"buys what is missing",
         {.gems = p.filing + 7, .cards = {{111014, 5}}},
         buyFor(0, 121),
         "gold 0, gems 7, 1x51 | 111014 L5*1"},
        {"too few gems", {.gems = p.filing - 1, .cards = {{111014, 5}}}, buyFor(0, 121)},
        // --- selling cards
        {"sold", {.gold = 7, .cards = {{111014, 3}, {213098}}}, sellAll, text("gold %d, gems 0", p.sold + 7)},
        {"a member", {.cards = {{111014, 3}, {111001}}, .teamSize = 1}, sellAll},
        {"a purple hero", {.cards = {{141014}}}, sellAll},
        // --- making cards of fragments
        {"own pieces",
         {.items = {{111014, p.pieces + 1}, {40, 5}}},
         compose(111014),
         "gold 0, gems 0, 5x40, 1x111014 | 111014 L1*1"},
        {"pieces for any hero, whom he knows",
         {.items = {{111014, 4}, {40, p.pieces - 3}}},
         compose(111014),
         "gold 0, gems 0, 1x40 | 111014 L1*1"},
        {"pieces for any hero, whom he doesn't know", {.items = {{121050, 4}, {40, 999}}}, compose(121050)},
        {"a piece short", {.items = {{111014, 4}, {40, p.pieces - 5}}}, compose(111014)},
        {"the holiday's exchange",
         {.cards =
              {{531401}, {531401, 5}, {531401}, {531401}, {532402}, {532402}, {532402}, {543403}, {541404}}},
         exchange,
         "gold 0, gems 0 | 531401 L5*1 | 553405 L1*1"},
        {"a card short",
         {.cards = {{531401}, {531401}, {531401}, {532402}, {532402}, {532402}, {543403}}},
         exchange},
        // --- equipment
        {"fed",
         {.gold = p.gearMeal + 7, .equips = {{12}, {11}, {201}}},
         feedEquip,
         text("gold 7, gems 0 | 12+%d", p.gearFood)},
        {"too little gold", {.gold = p.gearMeal - 1, .equips = {{12}, {11}, {201}}}, feedEquip},
        {"a whetstone doesn't grow", {.gold = 99999, .equips = {{201}, {11}}}, feedEquip},
        {"sold", {.equips = {{11}, {12, 400}}}, sellAllEquips, text("gold %d, gems 0", p.gearSold)},
        {"made from materials",
         {.gold = p.sword + 7, .items = {{161, p.ore + 1}}, .equips = {{12, 400}, {10013}, {12, 100}}},
         make(13),
         text("gold 7, gems 0, 1x161 | 13+%d", static_cast<int>(500 * p.equips.GetEquipExpRate()))},
        {"too little gold",
         {.gold = p.sword - 1, .items = {{161, 99}}, .equips = {{12}, {10013}, {12}}},
         make(13)},
        {"too little ore",
         {.gold = p.sword, .items = {{161, p.ore - 1}}, .equips = {{12}, {10013}, {12}}},
         make(13)},
        {"without its plan", {.gold = p.sword, .items = {{161, 99}}, .equips = {{12}, {12}}}, make(13)},
        {"a piece too many",
         {.gold = p.sword, .items = {{161, 99}}, .equips = {{12}, {10013}, {12}, {12}}},
         make(13)},
        {"a plan from its scraps",
         {.items = {{171, 10}, {181, 4}}},
         make(10013),
         "gold 0, gems 0, 1x181 | 10013+0"},
        {"a scrap short", {.items = {{171, 9}, {181, 4}}}, make(10013)},
        // --- skills of equipment
        {"a lesson",
         {.gold = p.gearLesson + 7, .items = gears, .equips = {{13, 5000}}},
         teachEquip(121),
         "gold 7, gems 0, 8x141 | 13+5000 s121:2"},
        {"a level too low", {.gold = 99999, .items = gears, .equips = {{13}}}, teachEquip(121)},
        {"buys what is missing",
         {.gems = p.gear + 7, .equips = {{13, 5000}}},
         buyFor(1, 121),
         "gold 0, gems 7, 1x141 | 13+5000"},
    };
    // A fixed seed makes each run draw the same numbers, whatever ran before.
    engine::seedRandom(1);
    for (const Case& each : cases) {
        // Set again for each case, because pieces for any hero work only for heroes in this record
        // and earlier cases may have added some.
        player.cardRecord = {111014};
        const Owned his(world.setPossessions(player, each.owns));
        // Taken after the possessions are set and before the request, so a refused case can be
        // compared with it in full.
        const std::string before = textOf(player);
        Session session{.player = &player};
        answers.give(world, session, each.request(his));
        // Ends the test when there isn't exactly one reply, as the next check reads reply 0.
        ASSERT_EQ(session.replies.size(), 1u) << each.what;
        // The reply and the possessions are checked apart: a refusal that still takes something
        // fails, and so does a success that isn't reported.
        EXPECT_EQ(tellsSuccess(session.replies[0]), !each.after.empty()) << each.what << ", from " << before;
        EXPECT_EQ(textOf(player), each.after.empty() ? before : each.after)
            << each.what << ", from " << before;
    }
}

TEST_F(WorkshopTest, VipLevelsRaiseWhatHeroesGainByAMeal) {
    const VIPConfig& rules = *VIPConfig::GetInstance();
    // Level 0 stands for a player without the bonus; the other two read theirs from the VIP table.
    for (const int level : {0, 5, 10}) {
        const Owned his(world.setPossessions(player, {.gold = 900, .cards = {{111014}, {213098}}}));
        // The level is set through the experience it needs, since the player's record holds
        // experience here.
        player.info.vipExp = rules.GetExpNeed(level);
        const auto reply =
            ask(e_command::strengthen, Strengthen{.cardId = his.cards[0], .materialCardIds = {his.cards[1]}})
                .as<StrengthenResult>();
        const int wisp = CardConfig::GetInstance()->FindCardConfig(213098)->m_extra_exp;
        // The privilege is a percentage. With 120, a wisp worth 50 would give 60. Multiplying
        // before dividing keeps the fraction until the end. The eater is new, so its whole
        // experience comes from this meal.
        EXPECT_EQ(static_cast<int>(reply.card.exp),
                  wisp * (level == 0 ? 100 : rules.GetPrivilegeParam(1, level)) / 100);
    }
}

TEST_F(WorkshopTest, TrainingCostsTheSameWhetherItWorksOrNot) {
    // Gold and books are plentiful for 20 attempts, so none is refused for want of them.
    const Owned his(
        world.setPossessions(player, {.gold = 1'000'000, .items = {{22, 1000}}, .cards = {{141014, 55}}}));
    // Refers to the player's own card and not to a copy, so the level set in the loop is the one
    // the server sees. The card must stay in place for the whole loop.
    CardData& card = player.cards.at(his.cards[0]);
    // The row of the level being trained for: going from 54 to 55 uses the costs of row 55.
    const S_TrainLevelConfig& next = *TrainConfig::GetInstance()->FindTrainLevelConfig(55);
    engine::seedRandom(1);
    std::set<std::uint32_t> results;
    for (int i = 1; i <= 20; ++i) {
        // Put back before each attempt, so a success doesn't change the price or the chance of the
        // next one.
        card.trainLevel2 = 54;
        const auto reply =
            ask(e_command::trainCard, TrainCard{.cardId = card.id, .trainType = 1, .trainSlot = 2})
                .as<TrainCardResult>();
        results.insert(reply.result);
        // Result 0 raises the level by one, and 7 leaves it as it was.
        EXPECT_EQ(reply.card.trainLevel2, reply.result == 0 ? 55u : 54u);
        // The total after i attempts is the start less i times the price, whether or not they
        // worked.
        EXPECT_EQ(static_cast<int>(reply.gold), 1'000'000 - i * next.normal_need_gold);
        EXPECT_EQ(static_cast<int>(reply.itemCount), 1000 - i * next.need_attack_book);
    }
    // Both results must turn up within the 20 attempts. This depends on the seed, so another
    // number of random draws in the server may call for another seed.
    EXPECT_THAT(results, testing::ElementsAre(0u, 7u));
}

TEST_F(WorkshopTest, FragmentsAreAsManyAsTheTableSays) {
    // The number of fragments is drawn at random, so the range is checked over many rounds.
    for (int i = 0; i < 20; ++i) {
        // The card is used up in each round and has to be given again, together with the 3
        // fragments.
        const Owned his(world.setPossessions(player, {.items = {{40, 3}}, .cards = {{131014, 5, 2}}}));
        const auto reply =
            ask(e_command::decomposeCard, CardDecompose{.cardId = his.cards[0]}).as<CardDecomposeResult>();
        // Stops here on a refusal, because the checks below read the first gained item.
        ASSERT_TRUE(reply.success);
        ASSERT_EQ(reply.gained.items.size(), 1u);
        // The reply holds the new total: 3 from before plus 10 to 16 gained, hence 13 to 19.
        EXPECT_GE(reply.gained.items[0].count, 3 + 10);
        EXPECT_LE(reply.gained.items[0].count, 3 + 16);
        EXPECT_TRUE(player.cards.empty());
    }
    const Owned his(world.setPossessions(player, {.cards = {{131014}, {213098}}, .teamSize = 1}));
    // A member of the team, and a card that is no hero, can't be turned into fragments.
    for (const std::uint32_t id : {his.cards[0], his.cards[1]})
        EXPECT_EQ(ask(e_command::decomposeCard, CardDecompose{.cardId = id}).command, e_command::errorNo);
}

TEST_F(WorkshopTest, AHeroInTheCampWarCannotBeUsedUp) {
    const Owned his(world.setPossessions(player, {.gold = 900, .cards = {{111014}, {111001}}}));
    // The hero is in no team here, so this list alone must make the server refuse.
    player.own.of<CampWarCards>().ids = {his.cards[1]};
    const std::string before = textOf(player);
    EXPECT_EQ(
        ask(e_command::strengthen, Strengthen{.cardId = his.cards[0], .materialCardIds = {his.cards[1]}})
            .as<StrengthenResult>()
            .result,
        1u);
    // The first card could be sold by itself, but one hero who is in the war refuses the whole
    // sale.
    EXPECT_EQ(ask(e_command::sellCards, SellCard{.cardIds = his.cards}).as<SellCardResult>().result, 1u);
    EXPECT_EQ(
        ask(e_command::decomposeCard, CardDecompose{.cardId = his.cards[1]}).as<CardDecomposeResult>().result,
        1u);
    // One comparison after all three requests is enough, since none of them may change anything.
    EXPECT_EQ(textOf(player), before);
}

TEST_F(WorkshopTest, GearRefusalsHaveTheCodesThatTheScreensKnow) {
    // One piece for each refusal: 0 is at its highest level, 1 is above what player level 5
    // allows, 2 is new, 3 can learn a skill, and 4 is the food for the first three.
    const Owned his(
        world.setPossessions(player, {.level = 5,
                                      .gold = 300,
                                      .items = {{141, 1}},
                                      .equips = {{11, 999'999}, {12, 5000}, {12}, {13, 5000}, {11}}}));
    // The same food serves every call, which works because each of these requests is refused and
    // leaves it there.
    const auto feeding = [&](std::size_t piece) {
        return ask(e_command::upgradeEquip,
                   ReqEquipEvolve{.equipId = his.equips[piece], .materialEquipIds = {his.equips[4]}})
            .as<AckEquipEvolve>()
            .result;
    };
    EXPECT_EQ(feeding(0), 1u);  // gear at its highest level
    EXPECT_EQ(feeding(1), 2u);  // gear above the player's level
    // Emptied only now, so that the two refusals above can't come from a lack of gold.
    player.info.gold = 0;
    EXPECT_EQ(feeding(2), 3u);  // too little gold
    const auto lesson = [&] {
        return ask(e_command::equipSkillUp, ReqEquipSkillUp{.equipId = his.equips[3], .skillId = 121})
            .as<AckEquipSkillUp>()
            .result;
    };
    // There is one of item 141 but no gold, and 17 reports the gold.
    EXPECT_EQ(lesson(), 17);
    player.info.gold = 100'000;
    // With gold again but no materials, the answer changes to 15.
    player.items.clear();
    EXPECT_EQ(lesson(), 15);
    // At skill level 15 the answer is 16 although the materials are still missing, so the level is
    // checked before them.
    player.equips.at(his.equips[3]).skills[0].skillLevel = 15;
    EXPECT_EQ(lesson(), 16);
}

TEST_F(WorkshopTest, BagsGrowForGemsAsOftenAsAllowed) {
    // Exactly the price of two purchases together, which leaves 0 gems and makes the third one
    // fail.
    world.setPossessions(player, {.gems = 20 + 30});
    const int cards = player.info.cardBagSize, equips = player.info.equipBagSize;
    const auto code = [](const Message& reply) { return reply.as<ErrorNo>().code; };
    // The same command twice on purpose: the second purchase must work as well.
    for (const auto command : {e_command::buyCardBag, e_command::buyCardBag})
        EXPECT_EQ(ask(command, ReqBuyBag()).command, e_command::buyBagResult);
    EXPECT_EQ(player.info.gems, 0);
    // Two purchases add 10 places, and the next two checks show that neither bag can be bought
    // without gems.
    EXPECT_EQ(player.info.cardBagSize, cards + 10);
    EXPECT_EQ(code(ask(e_command::buyCardBag, ReqBuyBag())), tooFewGems);
    EXPECT_EQ(code(ask(e_command::buyEquipBag, ReqBuyBag())), tooFewGems);
    player.info.gems = 1000;
    // Leaves room for one more purchase. With plenty of gems, the refusal after it can only come
    // from the size limit.
    player.info.cardBagSize = GlobalConfig::GetInstance()->GetVipBagConfig().maxSize - 5;
    EXPECT_EQ(ask(e_command::buyCardBag, ReqBuyBag()).command, e_command::buyBagResult);
    EXPECT_EQ(code(ask(e_command::buyCardBag, ReqBuyBag())), bagPurchasesUsedUp);
    // The gear bag has a limit of its own and can still grow when the card bag is full.
    EXPECT_EQ(ask(e_command::buyEquipBag, ReqBuyBag()).as<AckEquipBuyBag>().result, 0);
    EXPECT_EQ(player.info.equipBagSize, equips + EquipConfig::GetInstance()->GetEquipBagBuyCount());
}
