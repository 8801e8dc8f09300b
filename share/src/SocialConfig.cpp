// When the game offers to tell a social network about an event.
#include "share/include/SocialConfig.h"

#include <algorithm>

#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// Negative values are left out; an empty text means the value 0.
std::vector<int> initConditionValue(const std::string& text) {
    if (text.empty())
        return {0};
    std::vector<int> values = another_parse_ints(text);
    std::erase_if(values, [](int value) { return value < 0; });
    return values;
}

}  // namespace

// A file without rows counts as a failure. After any failure the earlier events stay in use.
bool SocialConfig::LoadSocialconfig(const std::string& path) {
    std::vector<ShareEventData> rows;
    const bool loaded = loadRows(path, [&rows](const XmlRow& row) {
        ShareEventData event;
        event.eventType = static_cast<E_SocialShareEventType>(row.integer("event_type"));
        event.frequenceType = row.integer("frequence_type");
        event.triggerValue = row.text("trigger_value");
        // The values are parsed once here, so isPullTheTrigger only has to compare numbers.
        event.conditionValues = initConditionValue(event.triggerValue);
        event.defaultText = row.text("default_text");
        event.frequenceOffset = row.integer("frequence_offset");
        rows.push_back(std::move(event));
    });
    if (!loaded || rows.empty())
        return false;
    m_rows = std::move(rows);
    return true;
}

// If several rows have the same type, the first one wins. The pointer leads into m_rows and is
// valid only until the next successful load.
const ShareEventData* SocialConfig::find(E_SocialShareEventType type) const {
    const auto row = std::find_if(m_rows.begin(), m_rows.end(),
                                  [type](const ShareEventData& one) { return one.eventType == type; });
    return row == m_rows.end() ? nullptr : &*row;
}

// The value must equal one of the listed values; reaching or passing it isn't enough. With 1, 5
// and 10, the value 5 triggers and 6 doesn't. An unknown type doesn't trigger.
bool SocialConfig::isPullTheTrigger(E_SocialShareEventType type, int value) const {
    const ShareEventData* event = find(type);
    return event && std::ranges::find(event->conditionValues, value) != event->conditionValues.end();
}

std::string SocialConfig::getDefaultTextByEvent(E_SocialShareEventType type) const {
    const ShareEventData* event = find(type);
    return event ? event->defaultText : "";
}

int SocialConfig::getLoginOffset() {
    constexpr int kOneDay = 86400;
    // -1 marks an offset not worked out yet. The first result is kept, so the table must be loaded
    // before the first call.
    if (m_loginOffset == -1) {
        const ShareEventData* login = find(kShareLogin);
        // One day in seconds stands in if there is no login row or its offset is -1. An offset of
        // 0 is used as it is.
        m_loginOffset = login && login->frequenceOffset != -1 ? login->frequenceOffset : kOneDay;
    }
    return m_loginOffset;
}
