// Property-list files: dictionaries, arrays, texts, numbers and booleans.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Property {
public:
    using Dictionary = std::map<std::string, Property, std::less<>>;

    // A missing member is an empty text, or the number `otherwise`. A text that is no number reads as 0.
    const Property& operator[](std::string_view key) const;
    bool has(std::string_view key) const { return m_members.find(key) != m_members.end(); }
    const Dictionary& members() const { return m_members; }
    const std::vector<Property>& elements() const { return m_elements; }
    const std::string& text() const { return m_text; }
    float number(float otherwise = 0) const;
    int integer(int otherwise = 0) const;
    bool isTrue() const { return m_text == "true"; }

private:
    friend struct PropertyReader;
    Dictionary m_members;
    std::vector<Property> m_elements;
    std::string m_text;
};

// Returns nothing, and logs one line, if the file is missing or no property list.
std::optional<Property> readPropertyList(std::string_view file);

}  // namespace engine
