// Finds texts with placeholders on the screen.
#pragma once

#include <algorithm>
#include <regex>

#include "tests/support/sight.h"

namespace sight {

// Whether a text is visible, with any values in its placeholders. Looks only for the text's longest part
// without a placeholder.
inline bool seesFilled(const std::string& text) {
    static const std::regex number("%([{][^}]*[}]|[^a-z]*[a-z])");
    const std::vector<std::string> parts(std::sregex_token_iterator(text.begin(), text.end(), number, -1),
                                         {});
    const std::string& words = *std::ranges::max_element(parts, {}, &std::string::size);
    bool found = false;
    visit(*engine::director().runningScene(), [&](engine::Node& node) {
        const auto* const label = dynamic_cast<engine::Label*>(&node);
        const auto* const button = dynamic_cast<engine::ControlButton*>(&node);
        std::string seen = label ? label->text() : "";
        if (button)
            seen = button->title(button->isEnabled() ? engine::ButtonState::normal
                                                     : engine::ButtonState::disabled);
        found = found || seen.find(words) != std::string::npos;
    });
    return found;
}

}  // namespace sight
