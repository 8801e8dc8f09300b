// Reads rewards written as pairs of an id and a count.
#include "share/include/RewardList.h"

#include "share/include/VaskUtility.h"

std::vector<ItemData> parseRewards(std::string_view text, bool* allPairs) {
    std::vector<ItemData> rewards;
    std::vector<std::string> pieces;
    SplitString(pieces, text, ';');
    for (const std::string& piece : pieces) {
        const std::vector<int> pair = another_parse_ints(piece);
        if (pair.size() == 2)
            rewards.push_back({{}, pair[0], pair[1]});
    }
    if (allPairs)
        *allPairs = rewards.size() == pieces.size();
    return rewards;
}
