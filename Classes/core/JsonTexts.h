// Reads the list of servers and the answer about updates: JSON in which numbers are written as strings.
#pragma once

#include <cstdlib>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

namespace json_texts {

// A text that isn't valid JSON gives a value without members.
inline nlohmann::json parse(const std::string& text) {
    return nlohmann::json::parse(text, nullptr, false);
}
// Returns an empty value if the member is missing.
inline const nlohmann::json& member(const nlohmann::json& object, std::string_view key) {
    static const nlohmann::json none;
    const auto found = object.is_object() ? object.find(key) : object.end();
    return object.is_object() && found != object.end() ? *found : none;
}
inline std::string text(const nlohmann::json& value) {
    return value.is_string() ? value.get<std::string>() : "";
}
// The number at the start of a string, else 0.
inline int number(const nlohmann::json& value) {
    const long long whole = std::strtoll(text(value).c_str(), nullptr, 10);
    return whole == static_cast<int>(whole) ? static_cast<int>(whole) : 0;
}

}  // namespace json_texts
