// Checks the tables of the whole sample world: what tables and code refer to exists, and the values of cards,
// gear, levels and stages are in range.
#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "share/include/AllTables.h"
#include "share/include/CardAttributeFormula.h"
#include "share/include/CardFormula.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/EvolveConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/PvpConfig.h"
#include "share/include/RewardList.h"
#include "share/include/SkillConfig.h"
#include "share/include/TableLoader.h"
#include "share/include/TaskConfig.h"
#include "share/include/TrainConfig.h"
#include "share/include/VIPConfig.h"
#include "share/include/VaskUtility.h"
#include "share/include/client_res_config.h"
#include "tests/support/world.h"

namespace {

// What an id in a table stands for.
enum Kind { kNone, kCard, kItem, kEquip, kSkill, kBattle, kTask, kAnimation };

// SetUp loads the tables and collects the ids of each kind into m_ids. The tests then walk through
// files with `visit` and hand the ids they meet to expectKnown or expectRewards. Those use EXPECT,
// so one run reports many broken references, each with its file and line from the trace.
class WholeWorldTest : public WorldTest {
protected:
    void SetUp() override {
        // loadAllTables is given no folder, so the search path must point to the world's tables
        // before it runs.
        engine::setSearchPaths({config("")});
        loadAllTables();
        // The first entry is written as std::tuple to fix the type of the list; the braces after
        // it convert to that. A row without its id adds 0, which expectKnown accepts anyway.
        for (const auto& [file, attribute, kind] : {std::tuple("card.xml", "id", kCard),
                                                    {"item.xml", "id", kItem},
                                                    {"equip.xml", "ID", kEquip},
                                                    {"skill.xml", "id", kSkill},
                                                    {"TaskConfig.xml", "Task_ID", kTask},
                                                    {"animation.xml", "id", kAnimation}})
            EXPECT_TRUE(loadRows(config(file),
                                 [&](const XmlRow& row) { m_ids[kind].insert(row.integer(attribute, 0)); }));
        // Stages are collected apart from the others because the file also holds elements such as
        // waves and cards, whose ids must not count as stages.
        visit("battle.xml", [&](const XmlRow& row) {
            if (row.name() == "battle") {
                // insert reports false in `second` when the id is already there. The sets filled
                // above merge duplicates without a word.
                EXPECT_TRUE(m_ids[kBattle].insert(row.integer("id")).second) << "two stages have the same id";
            }
        });
    }
    // The search path is not part of the fixture and would otherwise stay set for later tests.
    void TearDown() override { engine::setSearchPaths({}); }

    // Calls `look` for all elements of a file, at any depth.
    static void visit(const char* file, const std::function<void(const XmlRow&)>& look) {
        // The function passes itself to children and so reaches any depth. It has to be a
        // std::function, as a lambda declared with auto cannot name itself. Capturing by reference
        // works because the walk ends before `visit` returns.
        const std::function<void(const XmlRow&)> walk = [&](const XmlRow& row) {
            // Traces pile up during the walk, so a failure in a nested element also shows the
            // lines of the elements around it.
            SCOPED_TRACE(std::string(file) + ":" + std::to_string(row.line()));
            look(row);
            row.children(walk);
        };
        EXPECT_TRUE(loadRows(config(file), walk));
    }
    void expectKnown(Kind kind, int id) const {
        // Indexed by Kind, so the names must keep the order of the enum; a new kind needs its name
        // at the same place.
        constexpr const char* kNames[] = {"",      "card",  "item", "piece of equipment",
                                          "skill", "stage", "task", "animation"};
        // The order of the conditions matters: kNone has no set in m_ids, and `at` would throw for
        // it. An id of 0 means that nothing is referred to.
        EXPECT_TRUE(kind == kNone || id == 0 || m_ids.at(kind).contains(id))
            << "there is no " << kNames[kind] << ' ' << id;
    }
    // Checks the ids in an attribute, if the row has it.
    void expectKnown(Kind kind, const XmlRow& row, const char* attribute) const {
        // An attribute can hold several ids. If it is missing, the empty default leaves nothing to
        // check, so one call fits rows of different shapes.
        for (const int id : row.integers(attribute, {}))
            expectKnown(kind, id);
    }
    // Checks an attribute of the form "id,count;id,count".
    void expectRewards(Kind kind, const XmlRow& row, const char* attribute) const {
        // parseRewards reports here whether the whole text was made of pairs. Starting with false,
        // the check fails unless that is confirmed. "121014,2;131014,1" gives two rewards, while a
        // missing attribute reads as an empty text, which has to pass too.
        bool allPairs = false;
        for (const ItemData& reward : parseRewards(row.text(attribute, ""), &allPairs)) {
            expectKnown(kind, reward.itemId);
            EXPECT_GT(reward.count, 0);
        }
        EXPECT_TRUE(allPairs) << attribute;
    }

private:
    // Filled once in SetUp, before a test body runs, and just read afterwards.
    std::map<Kind, std::set<int>> m_ids;
};

}  // namespace

TEST_F(WholeWorldTest, ReferencesBetweenTablesExist) {
    // Each entry names a file, an attribute and the kind of its ids. A new column that refers to
    // another table is covered by adding a line here.
    for (const auto& [file, attribute, kind] : {std::tuple("battle.xml", "prev_battles", kBattle),
                                                {"battle.xml", "announcer_ani_ids", kAnimation},
                                                {"text_story.xml", "battle_id", kBattle},
                                                {"text_story.xml", "configid", kCard},
                                                {"exchange.xml", "configid", kCard},
                                                {"initial_player.xml", "card_id", kCard},
                                                {"equip.xml", "skill_id", kSkill},
                                                {"compose.xml", "compose_id", kEquip},
                                                {"material_price.xml", "item", kItem},
                                                {"TaskConfig.xml", "Task_Next", kTask},
                                                {"TaskConfig.xml", "Task_Last", kTask},
                                                {"leagure_reward.xml", "equip_blue", kEquip},
                                                {"leagure_reward.xml", "equip_purple", kEquip},
                                                {"leagure_reward.xml", "equip_orange", kEquip},
                                                {"leagure_reward.xml", "equip_purple_path", kEquip},
                                                {"leagure_reward.xml", "equip_orange_path", kEquip}})
        visit(file, [&](const XmlRow& row) { expectKnown(kind, row, attribute); });
    for (const char* file : {"Activity.xml", "vip.xml", "leagure_reward.xml"})
        visit(file, [&](const XmlRow& row) {
            // Both spellings are tried on each row, such as "card" and "give_card"; those that a
            // row does not have pass as empty. The joined text lives until the call ends, so its
            // c_str stays valid for the check.
            for (const std::string prefix : {"", "give_"}) {
                expectRewards(kCard, row, (prefix + "card").c_str());
                expectRewards(kItem, row, (prefix + "item").c_str());
                expectRewards(kEquip, row, (prefix + "equip").c_str());
            }
        });
    visit("tutorial.xml", [&](const XmlRow& row) {
        // Values up to 11 are not looked up as cards; just larger ones must exist.
        if (row.integer("configid") > 11)
            expectKnown(kCard, row, "configid");
    });
    visit("initial_player.xml", [&](const XmlRow& row) {
        // The element's name decides what its id refers to. Elements with other names are passed
        // over.
        const std::map<std::string_view, Kind> kinds = {
            {"card", kCard}, {"item", kItem}, {"init_equip", kEquip}, {"task", kTask}};
        if (const auto kind = kinds.find(row.name()); kind != kinds.end())
            expectKnown(kind->second, row, "id");
    });
    visit("battle.xml", [&](const XmlRow& row) {
        if (row.name() == "card")
            expectKnown(kCard, row, "id");
    });
    // The same number means different things in different tables: type 2 is a card among the
    // friend gifts but an item among the task rewards. Hence one map for each table.
    const std::map<int, Kind> ofGift = {{1, kItem}, {2, kCard}, {3, kItem}},
                              ofDraw = {{0, kCard}, {3, kEquip}}, ofTask = {{2, kItem}, {5, kCard}},
                              ofDrop = {{0, kCard}, {1, kItem}, {3, kEquip}},
                              ofTenDraws = {{2, kItem}, {4, kEquip}, {5, kCard}},
                              ofComponent = {{1, kEquip}, {2, kEquip}, {3, kItem}};
    // A type that is not in the map becomes kNone, which expectKnown accepts. A new type therefore
    // goes unchecked until it is added to its map.
    const auto kindOf = [](const std::map<int, Kind>& kinds, int type) {
        const auto kind = kinds.find(type);
        return kind == kinds.end() ? kNone : kind->second;
    };
    // The maps are passed by pointer, which avoids copying them into the list; they outlive the
    // loop.
    for (const auto& [file, type, id, kinds] : {std::tuple("friend_gift.xml", "type", "id", &ofGift),
                                                {"lottery_pools.xml", "itemtype", "itemid", &ofDraw},
                                                {"TaskConfig.xml", "Reward_Type", "Reward", &ofTask},
                                                {"drops.xml", "drop_type", "drop_item", &ofDrop},
                                                {"lottery10_reward.xml", "type", "id", &ofTenDraws}})
        visit(file, [&](const XmlRow& row) { expectKnown(kindOf(*kinds, row.integer(type)), row, id); });
    const EquipComposeConfig& recipes = *EquipComposeConfig::GetInstance();
    // Recipes come from two lists, those that can be composed directly and those of blueprints,
    // but both are looked up through GetComposeByID.
    for (const auto& ids : {recipes.getComposableAllId(), recipes.getBluePrintAllId()})
        for (const int recipe : ids)
            for (const S_ComposeEquipUnit& part : recipes.GetComposeByID(recipe)->units) {
                SCOPED_TRACE("recipe " + std::to_string(recipe));
                expectKnown(kindOf(ofComponent, part.type), part.id);
            }
    // These ids are read from loaded settings and not from table rows, so `visit` would not reach
    // them.
    for (const int item : {PvpConfig::GetInstance()->need_item_id,
                           GlobalConfig::GetInstance()->FindByKeyAsInt("lottery_nian_item")})
        expectKnown(kItem, item);
    for (const char* book : {"train_life_item", "train_attack_item", "train_magic_attack_item"})
        expectKnown(kItem, GlobalConfig::GetInstance()->FindByKeyAsInt(book));
    // The materials are written as pairs like "(501,3)(502,1)", an item and its count. At most 16
    // pairs are read, so further ones would not be checked.
    visit("SkillLevelMaterial.xml", [&](const XmlRow& row) {
        for (const auto& [item, count] : parse_int_pairs(row.text("material"), 16))
            expectKnown(kItem, item);
    });
    // The same notation holds a thing and its rate here, with room for 512 pairs; just the first
    // number is an id.
    visit("battle_drops.xml", [&](const XmlRow& row) {
        for (const auto& [attribute, kind] : {std::pair("item", kItem), std::pair("equip", kEquip)})
            for (const auto& [thing, rate] : parse_int_pairs(row.text(attribute), 512))
                expectKnown(kind, thing);
    });
    // Goes through the last quality and star as well, where an empty list of needs passes.
    for (int quality = 1; quality <= 5; ++quality)
        for (int star = 1; star <= compute_card_max_star(quality); ++star)
            for (const ItemLimited& need : EvolveConfig::GetInstance()->FindItemLimitedFor(quality, star))
                expectKnown(kItem, need.config_id);
}

TEST_F(WholeWorldTest, TextsAndResourcesOfTheCodeHaveTheirRows) {
    // Both the code before a literal and the literal itself are tested by their endings.
    const auto endsWithOneOf = [](std::string_view text, std::initializer_list<std::string_view> endings) {
        return std::ranges::any_of(endings,
                                   [text](std::string_view ending) { return text.ends_with(ending); });
    };
    // The names are taken from the source code itself, so a key newly used in a .cpp file is
    // checked without being listed here.
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "Classes")) {
        if (file.path().extension() != ".cpp")
            continue;
        SCOPED_TRACE(file.path().filename());
        const std::string code = engine::readFile(file.path().string()).value_or("");
        std::size_t from = 0, to = 0;
        // `from` finds an opening quote, `to` the next quote or the end of the line. Stopping at
        // the line's end keeps a single quote sign from swallowing the code that follows. The next
        // round starts at `to`.
        while ((from = code.find('"', to)) != std::string::npos &&
               (to = code.find_first_of("\"\n", from + 1)) != std::string::npos) {
            const std::string_view before(code.data(), from);
            // In f("ok") the quotes are at 2 and 5, so the key has 5 - 2 - 1 = 2 letters. `to`
            // then moves to 6, past the closing quote, which would otherwise be taken for the next
            // opening one.
            const std::string key = code.substr(from + 1, to++ - from - 1);
            // A text key is recognised when the call stands directly before the quote. Keys that
            // reach the call through a variable are not seen here.
            const bool isText = endsWithOneOf(before, {"LocalizedText(", "GetLocaleString("});
            EXPECT_TRUE(!isText || LocaleConfig::GetInstance()->GetLocaleString(key)) << "text " << key;
            // The length lets short bare endings such as "_png" pass, as they name no resource by
            // themselves.
            const bool isResource = key.size() > 5 && endsWithOneOf(key, {"_ccbi", "_png", "_plist", "_jpg"});
            // A resource may have its row in either of the two tables; one of them is enough.
            EXPECT_TRUE(!isResource || !client_res_config::GetInstance()->FindByKey(key).empty() ||
                        !GlobalConfig::GetInstance()->FindByKey(key).empty())
                << "resource " << key;
        }
    }
    // Values that do not end in ".xml" are ignored; the others must exist as layout files.
    visit("client_res_config.xml", [](const XmlRow& row) {
        const std::string file = row.text("value");
        EXPECT_TRUE(!file.ends_with(".xml") || std::filesystem::exists(SOURCE_FOLDER "assets/UI/" + file))
            << "layout " << file;
    });
}

TEST_F(WholeWorldTest, ScreensHaveTheirTextsAndPictures) {
    const CardConfig& cards = *CardConfig::GetInstance();
    // A card can reach these levels, so training needs a row for each of them, without gaps.
    for (int level = 1; level <= static_cast<int>(CardUpgradeConfig::GetInstance()->GetMaxLevel()); ++level)
        EXPECT_NE(TrainConfig::GetInstance()->FindTrainLevelConfig(level), nullptr) << "training " << level;

    // The sets are filled during the walks and compared as a whole afterwards, so a missing value
    // fails as well as an unexpected one.
    std::set<int> tabs, giftKinds, fragmentQualities;
    visit("TaskConfig.xml", [&](const XmlRow& row) {
        // Just tasks with entrance 2 count for the tabs; the tag of other tasks may have any
        // value.
        if (row.integer("Task_entrance") == 2)
            tabs.insert(row.integer("TaskTag"));
        EXPECT_TRUE(row.integer("Task_ID") != 734 || cards.FindCardConfig(row.integer("Task_Icon")))
            << "the first recharge shows a hero";
    });
    EXPECT_NE(CTaskConfig::GetInstance()->GetTaskConfig(734), nullptr) << "the first recharge has its reward";
    EXPECT_EQ(tabs, (std::set{1, 2, 3})) << "each tab of the task list has tasks";
    visit("friend_gift.xml", [&](const XmlRow& row) {
        giftKinds.insert(row.integer("type"));
        // The id of a gift of type 2 is a card's, so its quality can be asked from the card table.
        if (row.integer("type") == 2)
            fragmentQualities.insert(cards.getCardQuality(row.integer("id")));
    });
    EXPECT_EQ(giftKinds, (std::set{1, 2, 3})) << "each filter of the gifts finds some";
    EXPECT_EQ(fragmentQualities, (std::set{3, 4})) << "other fragments have no mark";
    visit("equip.xml", [&](const XmlRow& row) {
        // 0 stands for no skill and must be tested first, because the result of FindSkill is used
        // without a check for null.
        for (const int id : row.integers("skill_id"))
            EXPECT_TRUE(id == 0 || SkillConfig::GetInstance()->FindSkill(id)->quality <= 3) << id;
        // The attribute is a text for players. atoi gives 0 for words, so a value that begins with
        // a number other than 0, such as a bare id, fails.
        EXPECT_EQ(std::atoi(row.text("upgradeFor").c_str()), 0) << "players read this";
    });
    visit("Activity.xml", [&](const XmlRow& row) {
        // Gold and token take one place each, whatever their amount. A row with gold, no token and
        // two cards has 1 + 0 + 2 = 3 rewards and just fits.
        std::size_t rewards = (row.integer("gold", 0) != 0) + (row.integer("token", 0) != 0);
        for (const char* kind : {"card", "equip", "item"})
            rewards += parseRewards(row.text(kind, "")).size();
        EXPECT_LE(rewards, 3u) << "a tier has three places";
    });
    // How many placeholders the code fills in each text.
    for (const auto& [key, places] : {std::pair("EquipmentAutoFillMaterialTip", 0),
                                      {"buy_bag_descript", 2},
                                      {"buy_equip_bag_descript", 2},
                                      {"buy_speaker_tip", 4}}) {
        const std::string& text = LocalizedText(key);
        // Counts percent signs, so a text that prints one with "%%" would count two more.
        EXPECT_EQ(std::ranges::count(text, '%'), places) << text;
    }
}

TEST_F(WholeWorldTest, GearIsWorthItsCostsAndNoMoreThanItsHero) {
    const EquipConfig& equipment = *EquipConfig::GetInstance();
    const GlobalConfig& values = *GlobalConfig::GetInstance();
    for (int quality = 1; quality <= 5; ++quality) {
        SCOPED_TRACE("quality " + std::to_string(quality));
        // The numbers 11 to 15 serve as one sample piece for each quality.
        const int piece = 10 + quality, highest = equipment.GetLevelMax(piece);
        // Ends before the highest level, which has no next one to pay for. With a base of 40, the
        // step to the next level may cost up to 5 * 5 * 40 = 1000.
        for (int level = 1; level < highest; ++level)
            EXPECT_GE(5 * 5 * equipment.GetEvolveExpBase(piece),
                      equipment.GetLevelNeedExp(level + 1) - equipment.GetLevelNeedExp(level))
                << "five pieces fill a fifth of the bar at level " << level;
        CardData hero;
        // The hero has the same quality as the gear: 111014 for quality 1 up to 151014 for quality
        // 5.
        hero.configId = static_cast<std::uint32_t>(101014 + 10000 * quality);
        hero.star = 3;
        // Enough experience to put the hero at its highest level, so strongest gear meets
        // strongest hero.
        hero.exp = 2'000'000'000;
        const double worth = ShareGetCardFighting(
            &hero, CardConfig::GetInstance()->FindCardConfig(static_cast<int>(hero.configId)),
            *SkillConfig::GetInstance());
        const int skills = 3 * values.FindByKeyAsInt(str_n("max_equip_skill_lv_Q%d", quality)) *
                           values.FindByKeyAsInt("equit_battle_value");
        // The power of a piece at its highest level: a base value of 10, 21 levels and a level
        // value of 4 give (10 + 21 - 1) * 4 = 120.
        const int power =
            (values.FindByKeyAsInt(str_n("item_battle_q%d_base_value", quality)) + highest - 1) *
            values.FindByKeyAsInt(str_n("item_battle_q%d_level_value", quality));
        // Six full pieces with their skills must stay below the hero's own power, so a piece is
        // worth less than a sixth of it.
        EXPECT_LT(6 * (power + skills), worth) << "six pieces";
    }
}

TEST_F(WholeWorldTest, CardsAndEquipmentStayInRange) {
    constexpr int kMost = 10'000'000;
    const CardConfig& cards = *CardConfig::GetInstance();
    const int highest = static_cast<int>(CardUpgradeConfig::GetInstance()->GetMaxLevel());
    for (const int id : cards.GetAllID()) {
        SCOPED_TRACE("card " + std::to_string(id));
        const S_CardConfig& card = *cards.FindCardConfig(id);
        // The two ends of the level range are checked: the first for values that are 0 or
        // negative, the highest for values that grow too large.
        for (const int level : {1, highest}) {
            // These three come first because life, defence and attack are calculated from them.
            const int strength = ShareGetCardStrength(card, level, 3),
                      agile = ShareGetCardAgile(card, level, 3), wisdom = ShareGetCardWisdom(card, level, 3);
            for (const int value : {strength, agile, wisdom, ShareGetCardLife(card, level, strength),
                                    ShareGetCardDefend(card, level, agile),
                                    ShareGetCardAttack(card, level, strength, agile, wisdom)}) {
                EXPECT_GT(value, 0);
                EXPECT_LT(value, kMost);
            }
        }
    }
    const EquipConfig& equipment = *EquipConfig::GetInstance();
    visit("equip.xml", [&](const XmlRow& row) {
        const int id = row.integer("ID"), level = equipment.GetLevelMax(id);
        EXPECT_GT(level, 0);
        EXPECT_GT(equipment.GetLevelMaxNeedExp(id), 0);
        // The way there and back must agree: the experience that the highest level needs has to
        // lead to that level again.
        EXPECT_EQ(equipment.GetLevel(equipment.GetLevelMaxNeedExp(id), id), level);
        EXPECT_GT(equipment.GetEquipSellGold(id, level), 0);
        const float best = equipment.GetLife(id, level) + equipment.GetAttack(id, level) +
                           equipment.GetMagicAttack(id, level) + equipment.GetDefense(id, level) +
                           equipment.GetMagicDefense(id, level) + equipment.GetAttackSpeed(id, level);
        EXPECT_LT(best, kMost);
        // This holds in both directions. Pieces of type 2 or with extra_exp must add nothing to
        // the attributes, and the others must add something.
        EXPECT_EQ(best > 0, row.integer("type") != 2 && row.integer("extra_exp") == 0)
            << "the gear must add to an attribute";
    });
}

TEST_F(WholeWorldTest, LevelsAndStagesGrow) {
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    // Starts at 2 because each level is compared with the one below it.
    for (int level = 2; level < levels.GetMaxLevel(); ++level) {
        EXPECT_GT(levels.LevelToExp(level), levels.LevelToExp(level - 1)) << "player level " << level;
        // Exactly the needed experience is enough for the level; one level too low here would mean
        // that the limit is excluded.
        EXPECT_EQ(levels.GetPlayerLevel(levels.LevelToExp(level)), level);
    }
    const VIPConfig& vip = *VIPConfig::GetInstance();
    // Level 1 is compared with level 0, so the first VIP level must cost something too.
    for (int level = 1; level <= vip.GetMaxVipLevel(); ++level) {
        EXPECT_GT(vip.GetExpNeed(level), vip.GetExpNeed(level - 1)) << "VIP " << level;
        EXPECT_FALSE(vip.GetPrivilegeDescript(level).empty()) << "VIP " << level;
    }
    visit("battle.xml", [&](const XmlRow& row) {
        // Stands before the test of the name, so it covers a level given at any element of the
        // file, not just at stages.
        EXPECT_LE(row.integer("level", 0), static_cast<int>(CardUpgradeConfig::GetInstance()->GetMaxLevel()));
        // Leaves this row only; `visit` still goes on to its children.
        if (row.name() != "battle")
            return;
        int waves = 0, leaders = 0;
        row.children("wave", [&](const XmlRow& wave) {
            ++waves;
            // A comparison adds 1 or 0, so this counts the cards at position 8 over all waves of
            // the stage.
            wave.children([&leaders](const XmlRow& card) { leaders += card.integer("position") == 8; });
        });
        // One animation for each wave: a stage with three waves needs three ids, no more and no
        // fewer.
        EXPECT_EQ(row.integers("announcer_ani_ids").size(), static_cast<std::size_t>(waves))
            << "each wave is announced";
        EXPECT_GE(leaders, 1) << "the stage list shows its leader";
        // A stage that costs power must give experience; one that costs none may give nothing.
        EXPECT_TRUE(row.integer("give_exp") > 0 || row.integer("need_power") == 0);
    });
}
