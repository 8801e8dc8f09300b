// The evolution material table.
#include "share/include/EvolveConfig.h"

#include <charconv>
#include <sstream>

#include "share/include/GlobalConfig.h"
#include "share/include/VaskUtility.h"

namespace {

// Returns the numbers of a word in which a number follows each of the given letters: "IX" and "I2001X2" give
// {2001, 2}. Other words give nothing. Text after the last number is ignored.
std::vector<int> numbersAfter(std::string_view letters, std::string_view word) {
    std::vector<int> numbers;
    for (const char letter : letters) {
        if (!word.starts_with(letter))
            return {};
        word.remove_prefix(1);
        int number = 0;
        const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
        // A missing number or one too large for int makes the whole word count as no match.
        if (error != std::errc())
            return {};
        // Drops the digits just read, so the next letter is expected at the front of what remains.
        word.remove_prefix(end - word.data());
        numbers.push_back(number);
    }
    return numbers;
}

}  // namespace

// Rebuilds the needs for qualities 1 to 5 from texts in GlobalConfig, which therefore has to be
// filled first. References handed out earlier by the Find methods become invalid here, as the map
// is cleared.
bool EvolveConfig::LoadConfig() {
    m_needs.clear();
    for (int quality = 1; quality <= 5; ++quality)
        for (int star = 1;; ++star) {
            const std::string& text =
                GlobalConfig::GetInstance()->FindByKey(str_nn("evolve_need_Q%dS%d", quality, star));
            // The first star without a text ends its quality, so stars must be configured without
            // gaps: with texts for 1, 2 and 4, star 4 isn't read.
            if (text.empty())
                break;
            // The entry is created before the words are read, so a text without a matching word
            // gives an entry with empty lists.
            Needs& needs = m_needs[{quality, star}];
            std::istringstream words(text);
            for (std::string word; words >> word;) {
                // The first letter separates the two kinds. "I2001X2" becomes the item need {2001,
                // 2}, and "C0Q3S1L20X2" becomes the card need {0, 3, 1, 20, 2}, with the numbers
                // in the order of the letters. A word that fits neither form is skipped.
                if (const auto item = numbersAfter("IX", word); !item.empty())
                    needs.items.push_back({item[0], item[1]});
                else if (const auto card = numbersAfter("CQSLX", word); !card.empty())
                    needs.cards.push_back({card[0], card[1], card[2], card[3], card[4]});
            }
        }
    return true;
}

// A pair without an entry gives a shared empty Needs, so callers can loop over the result without
// testing for absence.
const EvolveConfig::Needs& EvolveConfig::find(int quality, int star) const {
    static const Needs nothing;
    const auto found = m_needs.find({quality, star});
    return found == m_needs.end() ? nothing : found->second;
}

const std::vector<CardLimited>& EvolveConfig::FindCardLimitedFor(int quality, int star) const {
    return find(quality, star).cards;
}

const std::vector<ItemLimited>& EvolveConfig::FindItemLimitedFor(int quality, int star) const {
    return find(quality, star).items;
}
