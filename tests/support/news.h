// `News` records the texts of all toasts and boxes while it exists. Create it after the game's start.
#pragma once

#include <string>
#include <vector>

#include "Classes/core/hooks/UiHooks.h"

class News {
public:
    News() {
        uiHooks().toast = [this](const std::string& text, int style) {
            all.push_back(text);
            m_toast(text, style);
        };
        uiHooks().alert = [this](const AlertRequest& box) {
            all.push_back(box.text);
            m_alert(box);
        };
    }
    ~News() {
        uiHooks().toast = m_toast;
        uiHooks().alert = m_alert;
    }
    News(const News&) = delete;
    News& operator=(const News&) = delete;
    std::string last() const { return all.empty() ? "" : all.back(); }

    std::vector<std::string> all;

private:
    const decltype(UiHooks::toast) m_toast = uiHooks().toast;
    const decltype(UiHooks::alert) m_alert = uiHooks().alert;
};
