// Values under text keys. Only the look-up for the type that the file declares for a key finds its value;
// other look-ups return an empty value. A look-up never adds a key.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class XmlRow;

class TypedValues {
public:
    const std::string& FindByKey(std::string_view key) const;
    // One piece of a comma-separated text; "" beyond its ends.
    std::string FindByKey(std::string_view key, int index) const;
    int FindByKeyAsInt(std::string_view key) const;
    float FindByKeyAsFloat(std::string_view key) const;
    const std::vector<int>& FindByKeyAsInts(std::string_view key) const;

protected:
    // Takes a row's "key", "value" and "type" (int, float, int[] or a text).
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
