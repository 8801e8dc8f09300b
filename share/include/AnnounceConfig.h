// The templates of broadcasts ("announce.xml": lines of the form key@text).
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

class AnnounceConfig : public Table<AnnounceConfig> {
public:
    // Adds the file's templates to those already loaded, and replaces those with the same key.
    bool LoadAnnounceConfig(const std::string& path);
    // Gives the text up to the character after its last "</font>". Returns false if the key is absent.
    bool getTemplateWithKey(const std::string& key, std::string& text) const;
    // Gives the whole text. Returns false if the key is absent.
    bool getTextWithKey(const std::string& key, std::string& text) const;

private:
    std::map<std::string, std::string> m_templates;
};
