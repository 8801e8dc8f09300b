// Property lists of texts.
#include "share/include/MultiPlatformString.h"

#include <optional>

#include "engine/base/files.h"
#include "share/include/TableLoader.h"

// Pairs the keys and values of a property list into a map of texts, which localizedString
// searches.
std::map<std::string, std::string> readPropertyList(const std::string& file) {
    std::map<std::string, std::string> texts;
    loadRows(engine::fullPath(file), [&](const XmlRow& dictionary) {
        // Holds a key until the next value uses it up, so a value without a key is skipped.
        std::optional<std::string> key;
        dictionary.children([&](const XmlRow& entry) {
            if (entry.name() == "key")
                key = entry.content();
            else if (key)
                texts[*std::exchange(key, std::nullopt)] = entry.content();
        });
    });
    return texts;
}

const std::string& MultiPlatformString::localizedString(const std::string& key) const {
    // Static, so the returned reference outlives the call.
    static const std::string none;
    const auto text = m_texts.find(key);
    return text == m_texts.end() ? none : text->second;
}
