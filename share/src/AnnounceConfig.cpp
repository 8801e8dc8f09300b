// The templates of broadcasts.
#include "share/include/AnnounceConfig.h"

#include <vector>

#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "share/include/VaskUtility.h"

// Reads broadcast templates from plain lines of the form key@text and hands them out whole or cut
// to size. Lines are added to the templates already loaded, and a repeated key takes the later
// text.
bool AnnounceConfig::LoadAnnounceConfig(const std::string& path) {
    const auto content = engine::readFile(path);
    if (!content || content->empty())
        return false;
    std::vector<std::string> lines;
    SplitString(lines, *content, '\n');
    for (const std::string& line : lines) {
        std::vector<std::string> pieces;
        // Lines that don't split into exactly two pieces are skipped, so a text can't contain "@"
        // itself.
        if (SplitString(pieces, line, '@') == 2)
            m_templates[pieces[0]] = pieces[1];
    }
    return true;
}

bool AnnounceConfig::getTextWithKey(const std::string& key, std::string& text) const {
    const auto found = m_templates.find(key);
    if (found == m_templates.end())
        return false;
    text = found->second;
    return true;
}

bool AnnounceConfig::getTemplateWithKey(const std::string& key, std::string& text) const {
    constexpr std::string_view kEnd = "</font>";
    if (!getTextWithKey(key, text))
        return false;
    // Keeps the text up to the last closing tag and one character after it: "x</font>!!" becomes
    // "x</font>!". A text without the tag stays whole.
    if (const std::size_t last = text.rfind(kEnd); last != std::string::npos) {
        const std::size_t end = last + kEnd.size();
        text.resize(end + engine::firstCharacters(std::string_view(text).substr(end), 1).size());
    }
    return true;
}
