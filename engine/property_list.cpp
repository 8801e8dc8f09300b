// Property-list files.
#include "engine/property_list.h"

#include <tinyxml2.h>

#include <algorithm>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"

namespace engine {

// Turns a property-list file into a tree of `Property` values. `readPropertyList` parses the XML
// and hands the first element inside the root to `PropertyReader`, which recurses through
// dictionaries and arrays. Numbers stay text until `number` or `integer` converts them, and one
// bad element rejects the whole file.
struct PropertyReader {
    static constexpr int kDeepest = 32;

    // False if the element is no property or nested too deeply.
    static bool read(const tinyxml2::XMLElement& element, Property& property, int depth) {
        const std::string_view kind = element.Name();
        // Bounds the recursion, so that a deeply nested file is rejected instead of exhausting the
        // stack.
        if (depth > kDeepest)
            return false;
        if (kind == "dict")
            return readMembers(element, property, depth);
        if (kind == "array") {
            for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
                if (!read(*child, property.m_elements.emplace_back(), depth + 1))
                    return false;
            return true;
        }
        if (kind == "true" || kind == "false")
            property.m_text = kind;
        else if (element.GetText())
            property.m_text = element.GetText();
        return kind == "true" || kind == "false" || kind == "string" || kind == "integer" || kind == "real";
    }

    static bool readMembers(const tinyxml2::XMLElement& element, Property& property, int depth) {
        for (auto* key = element.FirstChildElement(); key; key = key->NextSiblingElement()) {
            const auto* value = key->NextSiblingElement();
            if (std::string_view(key->Name()) != "key" || !value)
                return false;
            if (!read(*value, property.m_members[key->GetText() ? key->GetText() : ""], depth + 1))
                return false;
            // Skips the value just read; the loop's own step then reaches the next key.
            key = value;
        }
        return true;
    }
};

const Property& Property::operator[](std::string_view key) const {
    // One shared empty property stands for all missing members, so chained lookups such as
    // `list["a"]["b"]` need no checks.
    static const Property none;
    const auto member = m_members.find(key);
    return member == m_members.end() ? none : member->second;
}

float Property::number(float otherwise) const {
    return m_text.empty() ? otherwise : static_cast<float>(std::clamp(leadingReal(m_text), -1e8, 1e8));
}

int Property::integer(int otherwise) const {
    // Clamped first, since casting a double outside the range of int is undefined. Fractions are
    // cut off: "2.9" gives 2.
    return m_text.empty() ? otherwise
                          : static_cast<int>(std::clamp(leadingReal(m_text), -2147483648.0, 2147483647.0));
}

std::optional<Property> readPropertyList(std::string_view file) {
    const auto content = readFile(file);
    if (!content) {
        logError("%s: cannot be read", file);
        return std::nullopt;
    }
    tinyxml2::XMLDocument document;
    Property property;
    const bool parsed = document.Parse(content->data(), content->size()) == tinyxml2::XML_SUCCESS;
    const auto* root =
        parsed && document.RootElement() ? document.RootElement()->FirstChildElement() : nullptr;
    if (root && PropertyReader::read(*root, property, 0))
        return property;
    logError("%s: is no property list", file);
    return std::nullopt;
}

}  // namespace engine
