// What all results of a battle share: rays behind the title, figures that slide in, stars, the tune, and the
// invitation to go on.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"

class ResultShow {
public:
    // The layout has "name_label" and "name" for each figure.
    explicit ResultShow(std::vector<std::string> figures) : m_names(std::move(figures)) {}
    void bind(Bindings& file);

    // One for each figure. They wait beside the window.
    void write(const std::vector<int>& values);
    Label* value(std::size_t row) const { return m_rows[row].value; }
    void open(Node& screen, bool isWon);
    // From now on a touch goes on.
    void invite();
    // Row by row.
    void slideIn(float interval, float seconds);
    // From 0; `wait` seconds later.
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
