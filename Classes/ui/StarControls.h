// A row or column of equal stars.
#pragma once

#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/action.h"
#include "engine/sprite.h"

class StarControls : public Node {
public:
    StarControls(const std::string& picture, int count, bool horizontal = true, int spacing = 4,
                 float scale = 1);
    void showStarCount(int count);
    void setStarScale(float scale);
    void setStarColor(Color color);
    void setStarOpacity(int opacity);
    void RunActionForEveryStar(const Ref<Action>& action);
    const std::vector<Ref<Sprite>>& stars() const { return m_stars; }

private:
    std::vector<Ref<Sprite>> m_stars;
};

// Part of the fixed interface, though the game doesn't call them: `showStarCount`, `setStarScale`.
