// The texts that the code shows by key ("chs.xml").
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "share/include/TableSet.h"

class LocaleConfig : public Table<LocaleConfig> {
public:
    bool LoadConfig(const std::string& path);
    const std::string* GetLocaleString(std::string_view key) const;  // null if the key is absent
    bool isLoadedConfig() const { return m_loaded; }
    void cleanConfig();

private:
    struct KeyHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    std::unordered_map<std::string, std::string, KeyHash, std::equal_to<>> m_texts;
    bool m_loaded = false;
};

// The text to show for a key, empty if the key is absent. The reference is valid until the end of the frame.
const std::string& LocalizedText(std::string_view key);

// Part of the fixed interface, though the game doesn't call it: `cleanConfig`.
