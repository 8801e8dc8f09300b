// The texts that the code shows by key.
#include "share/include/LocaleConfig.h"

#include "engine/base/log.h"
#include "share/include/LayeredRows.h"

// Keeps texts by key and hands them out through LocalizedText, which gives an empty text if the
// key is unknown or nothing is loaded. A load collects the file's own texts and the hidden ones in
// two maps, joins them, and replaces the present texts only on success.
bool LocaleConfig::LoadConfig(const std::string& path) {
    LocaleConfig fresh, hidden;
    fresh.m_loaded = loadLayeredRows(path, [&](const XmlRow& row, bool isHidden) {
        if (!row.check(row.has("key") && row.has("value"), "key and value are there"))
            return;
        // Within a map the later row wins. With separate maps, a key that is in both layers is not
        // logged as a duplicate.
        const auto [text, isNew] =
            (isHidden ? hidden : fresh).m_texts.insert_or_assign(row.text("key"), row.text("value"));
        if (!isNew)
            engine::logDebug("duplicated key=%s", text->first);
    });
    if (!fresh.m_loaded)
        return false;
    // Moves over only the keys that `fresh` lacks, so the text of the file at `path` wins.
    fresh.m_texts.merge(hidden.m_texts);
    *this = std::move(fresh);
    return true;
}

const std::string* LocaleConfig::GetLocaleString(std::string_view key) const {
    const auto text = m_texts.find(key);
    return text == m_texts.end() ? nullptr : &text->second;
}

void LocaleConfig::cleanConfig() {
    m_texts.clear();
    m_loaded = false;
}

// The reference leads into the table and must not be used after a reload or cleanConfig.
const std::string& LocalizedText(std::string_view key) {
    static const std::string none;
    const LocaleConfig& texts = *LocaleConfig::GetInstance();
    if (!texts.isLoadedConfig())
        return none;
    const std::string* text = texts.GetLocaleString(key);
    if (!text)
        engine::logDebug("find locale key %s fail", key);
    return text ? *text : none;
}
