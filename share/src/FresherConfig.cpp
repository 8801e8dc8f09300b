// The tutorials' texts.
#include "share/include/FresherConfig.h"

#include "share/include/TableLoader.h"

// Loads the tutorial pages by key, replacing the old ones once the load succeeds, and returns a
// copy of a page, or a default one for an unknown key.
bool FresherConfig::LoadConfig(const std::string& path) {
    std::map<std::string, _TalkBoxContent> pages;
    if (!loadRows(path, [&](const XmlRow& row) {
            pages[row.text("key")] = {row.integer("configid"), row.text("value")};
        }))
        return false;
    m_pages = std::move(pages);
    return true;
}

_TalkBoxContent FresherConfig::GetLocaleContent(const std::string& key) const {
    const auto page = m_pages.find(key);
    if (page == m_pages.end())
        return {};
    return page->second;
}
