// The price of the hero transform.
#include "share/include/TransformCost.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "engine/base/numbers.h"
#include "share/include/CardConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/Numbers.h"
#include "share/include/VaskUtility.h"

namespace {

constexpr std::size_t kSkillSlots = 4;

// The tuning numbers of the price; those that the global table lacks are 1.
std::array<double, 10> coefficients() {
    std::vector<std::string> pieces;
    SplitString(pieces, GlobalConfig::GetInstance()->FindByKey("turn_need_token"), ',');
    std::array<double, 10> values;
    values.fill(1.0);
    // Numbers after the tenth are ignored, and places without a number keep their 1.
    for (std::size_t i = 0; i < std::min(pieces.size(), values.size()); ++i)
        values[i] = engine::leadingReal(pieces[i]);
    return values;
}

// Quality 4 with one star is grade 1. Each further star adds 1, each further quality 3.
long long gradeOf(const CardData& card) {
    // Quality 5 with two stars gives 15 - 12 + 2 = 5.
    return 3LL * card.quality - 12 + card.star;
}

// The difference between first^exponent and second^exponent, cut to a whole number and without its sign.
double gap(double first, double second, double exponent) {
    return std::abs(static_cast<double>(toInt(std::pow(first, exponent) - std::pow(second, exponent))));
}

// A slot that the card lacks counts as level 0, so cards with different numbers of skills can be
// compared.
std::uint32_t skillLevel(const CardData& card, std::size_t slot) {
    return slot < card.skills.size() ? card.skills[slot].skillLevel : 0;
}

bool isSpecial(const CardData& card) {
    const int fragments = CardConfig::GetInstance()->GetCardComposeNum(static_cast<int>(card.configId));
    return fragments == 120 || fragments == 1200;
}

}  // namespace

// The price adds up the differences in grade, level, skills and training, plus the fixed steps
// between the two grades. -1 means that there is no price.
int compute_transform_cost(const CardData& first, const CardData& second) {
    const auto c = coefficients();
    const long long firstGrade = gradeOf(first), secondGrade = gradeOf(second);
    const long long lowest = std::min(firstGrade, secondGrade), highest = std::max(firstGrade, secondGrade);

    const std::vector<int>& steps = GlobalConfig::GetInstance()->GetCardTransformCost();
    // The step from a grade to the next is at steps[grade - 1]. So the lower grade must be at
    // least 1, and with 10 steps the higher one at most 11. Equal grades read no step and need no
    // test.
    if (highest > lowest && (lowest < 1 || highest - 1 > static_cast<long long>(steps.size())))
        return -1;
    double stepPart = 0;
    // From grade 2 to 4 this adds steps[1] and steps[2].
    for (long long grade = lowest; grade < highest; ++grade)
        stepPart += steps[grade - 1];
    const bool firstSpecial = isSpecial(first), secondSpecial = isSpecial(second);
    // The factor applies only if exactly one card is special and its grade is the lower one or
    // equal to the other.
    if (firstSpecial != secondSpecial && (firstSpecial ? firstGrade : secondGrade) == lowest)
        stepPart *= c[9];

    // Each grade doubles the weight: grades 4 and 2 give 8 - 2 = 6.
    const auto gradeGap = toInt(std::exp2(firstGrade - 1) - std::exp2(secondGrade - 1));
    const double gradePart = std::pow(std::abs(static_cast<double>(gradeGap)), c[1]) * c[0];
    const double levelPart = gap(first.level, second.level, c[2]) * c[3];
    double skills = 0;
    for (std::size_t slot = 0; slot < kSkillSlots; ++slot)
        skills += gap(skillLevel(first, slot), skillLevel(second, slot), c[4]);
    const double training = gap(first.trainLevel1, second.trainLevel1, c[7]) +
                            gap(first.trainLevel2, second.trainLevel2, c[7]) +
                            gap(first.trainLevel3, second.trainLevel3, c[7]);
    // The brackets fix the order of the additions. Another order can round differently and change
    // the whole number that comes out.
    return toInt((((gradePart + levelPart) + skills * c[6]) + training * c[8]) + stepPart);
}
