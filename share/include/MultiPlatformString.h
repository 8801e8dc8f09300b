// Texts in the form of a property list ("strings.xml"), and the reader of such lists.
#pragma once

#include <map>
#include <string>

#include "share/include/SingleInstance.h"

// The texts of a property list's dictionary, by key; empty when the file cannot be read.
std::map<std::string, std::string> readPropertyList(const std::string& file);

class MultiPlatformString : public SingleInstance<MultiPlatformString> {
public:
    MultiPlatformString() : m_texts(readPropertyList("strings.xml")) {}
    // Returns an empty text for an unknown key.
    const std::string& localizedString(const std::string& key) const;

private:
    const std::map<std::string, std::string> m_texts;
};
