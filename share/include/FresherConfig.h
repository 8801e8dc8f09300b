// What the tutorials say ("tutorial.xml"): who speaks, and the text, by key.
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

// One page of a talk box.
struct _TalkBoxContent {
    static constexpr int kLeader = 1, kFirstFormOfLeader = 2, kChosenHero = 11;
    int speaker = 0;  // a card's config id, or one of the constants above
    std::string text;
};

class FresherConfig : public Table<FresherConfig> {
public:
    bool LoadConfig(const std::string& path);
    // Returns an empty page for an unknown key.
    _TalkBoxContent GetLocaleContent(const std::string& key) const;

private:
    std::map<std::string, _TalkBoxContent> m_pages;
};
