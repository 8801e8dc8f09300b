// The heroes and skills of the game's own tables: everything that they name exists, and heroes are balanced.
#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <set>

#include "share/include/CardAttributeFormula.h"
#include "share/include/CardUpgradeConfig.h"
#include "share/include/EffectConfig.h"
#include "share/include/EvolveConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/NameConfig.h"
#include "share/include/PerformConfigManager.h"
#include "share/include/SequencePackageConfig.h"
#include "share/include/SkillMaxLevelConfig.h"
#include "share/include/SkillTutorialConfig.h"
#include "share/include/SoundConfig.h"
#include "share/include/TableLoader.h"
#include "share/include/TrainConfig.h"
#include "tests/support/world.h"

namespace {

// Cards of race 0 or 2 are left out of the balance check and need no next evolution.
bool isHero(int cardId) {
    const int race = CardConfig::getCardRace(cardId);
    return race != 0 && race != 2;
}

// Before a test, SetUp fills the shared table instances from the world's files, and the tests read
// them through `cards` and `skills`. Tables that a single test needs, such as effects or names,
// are loaded there into local objects. A failed ASSERT_TRUE in SetUp keeps the test body from
// running, so the tests may rely on the tables being loaded.
class WorldHeroesTest : public WorldTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(CardUpgradeConfig::GetInstance()->LoadConfig(config("card_upgrade.xml")));
        ASSERT_TRUE(GlobalConfig::GetInstance()->LoadConfig(config("global.xml")));
        ASSERT_TRUE(cards.LoadCardConfig(config("card.xml")));
        ASSERT_TRUE(cards.LoadCardCompose(config("CardCompose.xml")));
        ASSERT_TRUE(cards.LoadCardDecompose(config("CardDecompose.xml")));
        ASSERT_TRUE(skills.LoadSkillConfig(config("skill.xml")));
        ASSERT_TRUE(skills.LoadSkillLevelUpConfig(config("CardLevel2SkillLeve.xml")));
        ASSERT_TRUE(skills.LoadEquipSkillLevelupConfig(config("EquipLevel2SkillLeve.xml")));
        ASSERT_TRUE(skills.LoadSkillMaterial(config("SkillLevelMaterial.xml")));
        ASSERT_TRUE(TrainConfig::GetInstance()->LoadTrainConfig(config("train.xml")));
        ASSERT_TRUE(EvolveConfig::GetInstance()->LoadConfig());
    }
    // Returns all values of an attribute in a table file.
    static std::set<int> idsOf(std::string_view file, const char* attribute) {
        std::set<int> ids;
        // Rows without the attribute add 0 to the set, so callers must expect it. EXPECT_TRUE is
        // needed here because ASSERT_TRUE cannot be used in a function that returns a value.
        EXPECT_TRUE(
            loadRows(config(file), [&](const XmlRow& row) { ids.insert(row.integer(attribute, 0)); }));
        return ids;
    }
    // A card's endurance times its attack, at this level. It should be about equal for heroes of one quality.
    static double worth(const S_CardConfig& card, int level) {
        const int strength = ShareGetCardStrength(card, level, 1);
        const int agile = ShareGetCardAgile(card, level, 1);
        const int wisdom = ShareGetCardWisdom(card, level, 1);
        // Magic values grow from level 1 on: base 50 and growth 4 give 50 at level 1 and 50 + 4 *
        // 19 = 126 at level 20, plus the part that comes from wisdom.
        const auto magic = [&](int base, int growth, int ofWisdom) {
            return base + growth * (level - 1) + ofWisdom;
        };
        const S_CardAttribute& own = card.m_attribute;
        // A card counts with the better of its two attacks, so physical and magic heroes can be
        // compared.
        const double attack =
            std::max(ShareGetCardAttack(card, level, strength, agile, wisdom),
                     magic(own.magic_attack, own.magic_attack_growth, ShareGetWisdomToMAttack(wisdom)));
        // The share of damage that a defence takes away shrinks with the level. A defence of 300
        // saves 300 / 600 = 0.5 at level 1, but 300 / 1170, about 0.26, at level 20.
        const auto share = [level](double defence) { return defence / (defence + 30 * level + 270); };
        // Physical and magic protection count half each.
        const double saved =
            (share(ShareGetCardDefend(card, level, agile)) +
             share(magic(own.magic_defend, own.magic_defend_growth, ShareGetWisdomToMDefend(wisdom)))) /
            2;
        // Dividing by the damage that gets through turns life into endurance: 1000 life with half
        // of the damage saved counts as 2000.
        return ShareGetCardLife(card, level, strength) / (1 - saved) * attack;
    }

    CardConfig& cards = *CardConfig::GetInstance();
    SkillConfig& skills = *SkillConfig::GetInstance();
};

}  // namespace

TEST_F(WorldHeroesTest, EveryCardHasItsSkillsPicturesAndNextQuality) {
    const std::string pictures = contentOf("assets/art/cards.json");
    EffectConfig effects;
    ASSERT_TRUE(effects.LoadConfig(config("effect.xml")) &&
                effects.LoadOptimConfig(config("effect_optim.xml")) &&
                effects.LoadLowestConfig(config("effect_low.xml")));
    // An effect must be found in the normal, the optimised and the lowest table alike; a gap in
    // one of them is enough to fail.
    const auto isShown = [&effects](int id) {
        return effects.FindConfig(id) && effects.FindConfigWithOptim(id) && effects.FindConfigWithLowest(id);
    };
    for (const int id : cards.GetAllID()) {
        SCOPED_TRACE(id);
        const S_CardConfig& card = *cards.FindCardConfig(id);
        // The digits of an id carry meaning: 121014 / 10000 % 10 is 2, its quality, and 121014 /
        // 1000 % 10 is 1, its type.
        EXPECT_EQ(card.m_quality, id / 10000 % 10);
        EXPECT_EQ(card.m_type, id / 1000 % 10);
        // The loop below indexes four places, so a wrong count has to end the test here.
        ASSERT_EQ(card.m_skills.size(), 4u);
        for (int place = 0; place < 4; ++place) {
            const S_SkillConfig* skill = skills.FindSkill(card.m_skills[place].id);
            // The pointer is used right after this, so a missing skill ends the whole test and not
            // just the check of this card.
            ASSERT_NE(skill, nullptr) << card.m_skills[place].id;
            // Skills are ordered by quality: place 0 holds the skill of quality 1, place 3 that of
            // quality 4.
            EXPECT_EQ(skill->quality, place + 1);
            EXPECT_TRUE(isShown(skill->id)) << skill->id;
        }
        EXPECT_TRUE(isShown(card.m_normal_attack_id));
        // Cuts "h014" out of "card_image_h014.png".
        const std::string picture = card.m_image.substr(11, card.m_image.find('.') - 11);
        // The quotes around the name make the match exact, so "h014" is not found inside a longer
        // id.
        EXPECT_NE(pictures.find("\"id\": \"" + picture + "\""), std::string::npos) << card.m_image;
        // The next evolution has the id plus 10000, as 131014 follows 121014. Quality 5 is the
        // last and needs none.
        EXPECT_TRUE(!isHero(id) || card.m_quality == 5 || cards.FindCardConfig(id + 10000))
            << "the hero has no next evolution";
    }
    for (const S_CardCompose& row : cards.GetComposeList())
        EXPECT_NE(cards.FindCardConfig(row.id), nullptr) << row.id;
    for (const int id : {121014, 122036, 123076, 111014, 111200, 112036, 112201, 113076, 131014, 131200,
                         132036, 132201, 133076, 131031, 113069, 113083, 151014, 152036, 153076, 141121,
                         151121, 211028, 212029, 212082, 213024, 222051, 222053, 213098, 223099, 213104,
                         213105, 213107, 211100, 221101, 211102, 211103, 221106})
        EXPECT_NE(cards.FindCardConfig(id), nullptr) << id << " is asked for by name";
}

// A skill's name and the names of the buffs that it gives its user rise above the same card: shown at the
// same time, they would overlap.
TEST_F(WorldHeroesTest, ASkillsNameFadesBeforeItsBuffsNameRises) {
    constexpr int kBigSkill = 4;       // its name is shown in a close-up
    constexpr float kNameRead = 1.4f;  // seconds until the name fades
    EffectConfig effects;
    ASSERT_TRUE(effects.LoadConfig(config("effect.xml")));
    for (const int id : idsOf("skill.xml", "id")) {
        const S_SkillConfig& skill = *skills.FindSkill(id);
        // Big skills show their name elsewhere, and skills with another target type than
        // TARGET_NONE are not held to this limit.
        if (skill.type == kBigSkill || skill.target_type != TARGET_NONE)
            continue;
        float seconds = 0;
        // The effect's phases are added up to the time before the buff's name; "explode" counts as
        // 0.
        for (const S_Phrase& phrase : effects.FindConfig(id)->phrases)
            seconds += phrase.name == "explode" ? 0 : phrase.duration;
        // The margin of 0.01 keeps a sum of floats that should be exactly 1.4 from failing through
        // rounding.
        EXPECT_GT(seconds, kNameRead - 0.01f) << skill.name;
    }
}

TEST_F(WorldHeroesTest, ASkillMakesItsGestureOnlyWhenItsNameAppears) {
    EffectConfig effects;
    ASSERT_TRUE(effects.LoadConfig(config("effect.xml")));
    for (const int id : idsOf("skill.xml", "id"))
        for (const S_Phrase& phrase : effects.FindConfig(id)->phrases)
            if (phrase.name == "skill_ready" || phrase.name == "launch") {
                // This checks both directions: "skill_ready" must have an animation, and "launch"
                // must have none. Other phases are free.
                EXPECT_EQ(phrase.animation != 0, phrase.name == "skill_ready") << id;
            }
}

TEST_F(WorldHeroesTest, EverySkillIsComplete) {
    const std::set<int> buffs = idsOf("buff.xml", "id");
    // The reduced buff table must have the same ids, neither fewer nor more.
    EXPECT_EQ(buffs, idsOf("buff_low.xml", "id"));
    for (const int id : idsOf("skill.xml", "id")) {
        SCOPED_TRACE(id);
        const S_SkillConfig& skill = *skills.FindSkill(id);
        for (const auto* list : {&skill.buffs, &skill.debuffs})
            for (const S_Buff& buff : *list)
                EXPECT_TRUE(buffs.count(buff.id)) << "buff " << buff.id;
        // A to_card of 0 names no card and passes; another value must be an existing card.
        EXPECT_TRUE(skill.change.to_card == 0 || cards.FindCardConfig(skill.change.to_card));
        EXPECT_EQ(skill.max_level(), 30);
        // A '<' that is still in the finished description fails, at the lowest, a middle and the
        // highest level.
        for (const int level : {1, 15, 30})
            EXPECT_EQ(skill.GetSkillDescription(skill.desc, level).find('<'), std::string::npos)
                << skill.GetSkillDescription(skill.desc, level);
    }
    // Materials belong to the step from a level to the next, so the loop ends at 29: level 30 is
    // the highest and has no step.
    for (int level = 1; level < 30; ++level)
        for (const int type : {1, 2, 3, 5})
            for (int quality = 1; quality <= 4; ++quality)
                EXPECT_NE(skills.FindMaterials(level, quality, type), nullptr)
                    << level << " " << quality << " " << type;
    SkillMaxLevelConfig caps;
    SkillTutorialConfig tip;
    ASSERT_TRUE(caps.LoadSkillMaxLevelConfig(config("SkillMaxLevel.xml")) &&
                tip.LoadConfig(config("skill_tutorial_config.xml")));
    for (int quality = 1; quality <= 4; ++quality)
        EXPECT_EQ(caps.GetSkillMaxLevel(120, quality), 30);
}

TEST_F(WorldHeroesTest, TheLessonAboutSkillsShowsTheNumbersOfTheTable) {
    // If the lesson cannot be read, it becomes an empty text, and the searches below fail instead
    // of the program.
    const std::string lesson = engine::readFile(SOURCE_FOLDER "assets/UI/boot_skill.xml").value_or("");
    const S_SkillConfig& sureShot = *skills.FindSkill(141);
    // There is no closing quote in the search, so the lesson may go on after the skill's name.
    EXPECT_NE(lesson.find("text=\"" + sureShot.name), std::string::npos);
    // The doubled percent sign prints one: an attack of 150 is searched as text="150%". With both
    // quotes the number must match as a whole, so changing the skill's attack means changing the
    // lesson too.
    for (const int level : {1, 2})
        EXPECT_NE(
            lesson.find(engine::formatText("text=\"%d%%\"", sureShot.GetSkillLevelConfig(level)->attack)),
            std::string::npos)
            << "level " << level;
}

TEST_F(WorldHeroesTest, EffectsHaveTheirAnimationsAndSounds) {
    const std::set<int> animations = idsOf("animation.xml", "id");
    for (const char* file : {"effect.xml", "effect_optim.xml", "effect_low.xml"})
        EXPECT_TRUE(loadRows(config(file), [&](const XmlRow& effect) {
            // The phases are the children of an effect's row, so the check goes one level down. An
            // animation of 0, or none given, passes.
            effect.children([&](const XmlRow& phase) {
                const int animation = phase.integer("animation", 0);
                EXPECT_TRUE(animation == 0 || animations.count(animation)) << file << ":" << phase.line();
            });
        }));
    // Buffs without an animation put 0 into the set, which is allowed here.
    for (const int animation : idsOf("buff.xml", "animate_id"))
        EXPECT_TRUE(animation == 0 || animations.count(animation)) << animation;
    SoundConfig sounds;
    PerformConfigManager performs;
    SequencePackageConfig packages;
    ASSERT_TRUE(sounds.LoadConfig(config("sound.xml")) && performs.LoadConfig(config("perform.xml")) &&
                packages.LoadConfig(config("sequence_package.xml")));
    // Here 0 is not excused: a row of this table has to name an existing animation. Its sound is
    // found in two steps, from the animation to a sound id and from that to the sound's row.
    for (const int animation : idsOf("perform.xml", "animation")) {
        EXPECT_TRUE(animations.count(animation)) << animation;
        EXPECT_NE(sounds.FindConfig(performs.GetSoundIdByAnimationID(animation)), nullptr) << animation;
    }
}

TEST_F(WorldHeroesTest, AnimationsHaveTheirPictures) {
    const std::string pictures = contentOf("assets/art/effects.json");
    EXPECT_TRUE(loadRows(config("animation.xml"), [&](const XmlRow& row) {
        std::string file = row.text("filename");
        // Without ".plist" in the name, find gives npos and min keeps the full length;
        // "fire.plist" is cut to "fire".
        file.resize(std::min(file.size(), file.find(".plist")));
        EXPECT_NE(pictures.find("\"id\": \"" + file + "\""), std::string::npos) << file;
    }));
}

TEST_F(WorldHeroesTest, HeroesOfOneQualityAreAnEvenMatch) {
    // Growth differs between heroes, so a balance that holds at level 1 can be lost later; three
    // levels are compared.
    for (const int level : {1, 20, 60}) {
        std::map<int, std::pair<double, double>> range;  // least and greatest worth, by quality
        for (const int id : cards.GetAllID()) {
            if (!isHero(id))
                continue;
            const S_CardConfig& card = *cards.FindCardConfig(id);
            // try_emplace inserts the start values only for the first card of a quality and
            // afterwards returns the existing entry. With 1e30 and 0 that first card sets both
            // bounds.
            auto& [least, greatest] = range.try_emplace(card.m_quality, 1e30, 0).first->second;
            least = std::min(least, worth(card, level));
            greatest = std::max(greatest, worth(card, level));
        }
        // Without this count, a quality that has no heroes would go unnoticed, as the loop below
        // visits just those found.
        EXPECT_EQ(range.size(), 5u);
        // The strongest hero must stay below 1.3 times the weakest: 1290 against 1000 passes, 1300
        // does not.
        for (const auto& [quality, bounds] : range)
            EXPECT_LT(bounds.second / bounds.first, 1.3) << "quality " << quality << ", level " << level;
    }
}

TEST_F(WorldHeroesTest, PowerGrowsInEvenStepsFromWhiteToOrange) {
    // Kept across both loops, so the first star of a quality is also compared with the last star
    // of the quality before it. 0 marks that there is nothing to compare yet.
    double before = 0;
    for (int quality = 1; quality <= 5; ++quality)
        for (int star = 1; star <= compute_card_max_star(quality); ++star) {
            CardData card;
            // The same hero in its five qualities, from 111014 to 151014.
            card.configId = 101014 + 10000 * quality;
            card.star = star;
            // More experience than the levels need, yet within a signed 32-bit number, so the card
            // stands at the cap of its quality and star.
            card.exp = 2'000'000'000;
            const S_CardConfig& config = *cards.FindCardConfig(static_cast<int>(card.configId));
            EXPECT_EQ(ShareGetCardLevel(card, config), compute_card_max_level(quality, star));
            const double power = ShareGetCardFighting(&card, &config, skills);
            if (before > 0) {
                // After a power of 1000 the next step has to lie between 1050 and 1350.
                EXPECT_GT(power, before * 1.05) << quality << "/" << star;
                EXPECT_LT(power, before * 1.35) << quality << "/" << star;
            }
            before = power;
            // Quality 5 with star 3 is the end of the path; the steps before it must have a price
            // and a list of items.
            if (quality < 5 || star < 3) {
                EXPECT_GT(compute_evolve_cost(quality, star, false), 0);
                EXPECT_FALSE(EvolveConfig::GetInstance()->FindItemLimitedFor(quality, star).empty());
            }
        }
}

TEST_F(WorldHeroesTest, NewPlayersGetNames) {
    NameConfig names;
    ASSERT_TRUE(names.LoadNameConfig(config("random_name.xml")));
    // Names are drawn at random, so one draw would prove little. An empty name, the result when no
    // parts fit together, fails here as well.
    for (int i = 0; i < 100; ++i)
        EXPECT_GE(names.GetCfgName().size(), 6u);
}
