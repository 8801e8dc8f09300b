// Values under text keys.
#include "share/include/TypedValues.h"

#include "share/include/TableLoader.h"
#include "share/include/VaskUtility.h"

namespace {

// The value under `key`, or a shared empty value if the key is absent.
const auto& findOrEmpty(const auto& values, std::string_view key) {
    // Being static, the empty value outlives the call, so the finders can return references to it.
    // For numbers it is 0.
    static const typename std::decay_t<decltype(values)>::mapped_type empty{};
    const auto found = values.find(key);
    return found == values.end() ? empty : found->second;
}

}  // namespace

void TypedValues::addRow(const XmlRow& row) {
    const std::string key = row.text("key"), type = row.text("type", "string");
    // Each type has a map of its own, so a value is found only through the finder for its type: an
    // "int" key gives 0 from FindByKeyAsFloat. A missing or unknown type is stored as text.
    if (type == "int")
        m_integers[key] = row.integer("value");
    else if (type == "float")
        m_reals[key] = static_cast<float>(row.real("value"));
    else if (type == "int[]")
        m_lists[key] = row.integers("value");
    else
        m_texts[key] = row.text("value");
}

const std::string& TypedValues::FindByKey(std::string_view key) const {
    return findOrEmpty(m_texts, key);
}

std::string TypedValues::FindByKey(std::string_view key, int index) const {
    std::vector<std::string> pieces;
    SplitString(pieces, FindByKey(key), ',');
    // Pieces count from 0: for "5,7,9", index 1 gives "7". A negative index or one past the end
    // gives an empty text.
    return index >= 0 && static_cast<std::size_t>(index) < pieces.size() ? pieces[index] : "";
}

int TypedValues::FindByKeyAsInt(std::string_view key) const {
    return findOrEmpty(m_integers, key);
}

float TypedValues::FindByKeyAsFloat(std::string_view key) const {
    return findOrEmpty(m_reals, key);
}

const std::vector<int>& TypedValues::FindByKeyAsInts(std::string_view key) const {
    return findOrEmpty(m_lists, key);
}
