// The pool of name parts.
#include "share/include/NameConfig.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "share/include/TableLoader.h"

// Sorts name parts into three lists by their type, 0 to 2, and joins random parts into a name.
// GetCfgName chooses one pattern of types and redraws only the parts until the name fits.
bool NameConfig::LoadNameConfig(const std::string& path) {
    std::array<std::vector<std::string>, 3> parts;
    const bool loaded = loadRows(path, [&parts](const XmlRow& row) {
        if (!row.check(row.has("type") && row.has("value"), "a name part has a type and a value"))
            return;
        const int type = row.integer("type");
        if (type >= 0 && type <= 2)
            parts[type].push_back(row.text("value"));
    });
    if (loaded)
        m_parts = std::move(parts);
    return loaded;
}

std::string NameConfig::GetCfgName() const {
    // The limit is in bytes, so eight three-byte UTF-8 characters fill it.
    constexpr std::size_t kLongestName = 24;
    constexpr int kMostDraws = 200;
    static const std::vector<int> kPatterns[] = {{0, 1, 2}, {1, 2}, {0, 2}, {0, 1}};
    const auto& pattern = kPatterns[engine::randomInteger(0, 3)];
    // Parts that are all too long would never give a fitting name, so the tries are bounded.
    for (int i = 0; i < kMostDraws; ++i) {
        std::string name;
        for (const int type : pattern)
            if (const auto& parts = m_parts[type]; !parts.empty())
                name += parts[engine::randomInteger(0, static_cast<int>(parts.size()) - 1)];
        if (name.size() <= kLongestName)
            return name;
    }
    engine::logWarning("the name parts are too long to make a name of them");
    return "";
}
