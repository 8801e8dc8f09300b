// Values by text key. A value is only found by the look-up for the type that the file declares; the look-ups
// for other types return an empty value.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class XmlRow;

class TypedValues {
public:
    const std::string& FindByKey(std::string_view key) const;
    // One piece of a comma-separated text; empty if there is no piece with that index.
    std::string FindByKey(std::string_view key, int index) const;
    int FindByKeyAsInt(std::string_view key) const;
    float FindByKeyAsFloat(std::string_view key) const;
    const std::vector<int>& FindByKeyAsInts(std::string_view key) const;

protected:
    // Takes a row's "key", "value" and "type": int, float or int[]; all other types are texts.
    void addRow(const XmlRow& row);

private:
    struct KeyHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    template <class T>
    using ByKey = std::unordered_map<std::string, T, KeyHash, std::equal_to<>>;

    ByKey<std::string> m_texts;
    ByKey<int> m_integers;
    ByKey<float> m_reals;
    ByKey<std::vector<int>> m_lists;
};
