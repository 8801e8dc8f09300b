// The pages of lessons.
#include "share/include/BootPagesConfig.h"

#include "share/include/TableLoader.h"

bool BootPagesConfig::LoadConfig(const std::string& path) {
    std::map<std::string, S_BootPage> pages;
    if (!loadRows(path, [&](const XmlRow& row) {
            pages[row.text("key")] = {row.text("layout"), row.text("picture", ""), row.text("text", "")};
        }))
        return false;
    m_pages = std::move(pages);
    return true;
}

S_BootPage BootPagesConfig::FindPage(const std::string& key) const {
    const auto page = m_pages.find(key);
    return page == m_pages.end() ? S_BootPage{.layout = "boot_book.xml"} : page->second;
}
