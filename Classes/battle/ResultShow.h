// Parts that the result screens `WinLayer` and `PVPBattleOverLayer` share: rays behind the title, rows with
// numbers that slide in, stars, the jingle, and the tip "tap to go on".
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"

class ResultShow {
public:
    // `figures`: names of the numbers. For each, the layout has the labels "NAME_label" and "NAME".
    explicit ResultShow(std::vector<std::string> figures) : m_names(std::move(figures)) {}
    void bind(Bindings& file);

    // Writes a number into each row and moves the rows out of the window.
    void write(const std::vector<int>& values);
    Label& value(std::size_t row) const { return *m_rows[row].value; }
    void open(Node& screen, bool isWon);
    // Shows the tip "tap to go on".
    void showSkipTip();
    // Slides the rows in, one after the other.
    void slideIn(float interval, float seconds);
    // `star`: 0 to 2. The star appears after `wait` seconds.
    static void showStar(Node& screen, int star, float wait = 0);

private:
    struct Row {
        Ref<TextLabel> caption, value;
    };
    const std::vector<std::string> m_names;
    std::vector<Row> m_rows = std::vector<Row>(m_names.size());
    Ref<Node> m_winArt, m_loseArt;
    Ref<TextLabel> m_skipTip;
};
