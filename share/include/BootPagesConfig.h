// The pages of lessons ("boot_pages.xml"): which layout each uses, and what stands on it.
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

struct S_BootPage {
    std::string layout;         // a file in assets/UI
    std::string picture, text;  // empty: those of the layout
};

class BootPagesConfig : public Table<BootPagesConfig> {
public:
    bool LoadConfig(const std::string& path);
    // An unknown key gives the layout boot_book.xml, with its own picture and text.
    S_BootPage FindPage(const std::string& key) const;

private:
    std::map<std::string, S_BootPage> m_pages;
};
