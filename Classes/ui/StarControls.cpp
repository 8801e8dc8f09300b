// A row or column of equal stars.
#include "Classes/ui/StarControls.h"

#include "Classes/core/NodeHelpers.h"

// Creates the stars once and then changes them all alike. The first star sits at the origin and
// the others follow to the right or downwards: with a width of 20 and a spacing of 4, at 0, 24 and
// 48. The width is read before scaling, so smaller stars need a negative spacing to stay close. If
// the picture is missing, creation stops and `m_stars` is shorter than `count`, so the other
// methods go by the vector.
StarControls::StarControls(const std::string& picture, int count, bool horizontal, int spacing, float scale) {
    for (int i = 0; i < count; ++i) {
        const auto star = create_sprite(picture);
        if (!star)
            break;
        const Size size = star->contentSize();
        const auto place = static_cast<float>(i), gap = static_cast<float>(spacing);
        star->setScale(scale);
        star->setPosition(horizontal ? Point{place * (size.width + gap), 0}
                                     : Point{0, -place * (size.height + gap)});
        addChild(star);
        m_stars.push_back(star);
    }
}

void StarControls::showStarCount(int count) {
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        m_stars[i]->setVisible(static_cast<int>(i) < count);
}

void StarControls::setStarScale(float scale) {
    for (const auto& star : m_stars)
        star->setScale(scale);
}

void StarControls::setStarColor(Color color) {
    for (const auto& star : m_stars)
        star->setColor(color);
}

void StarControls::setStarOpacity(int opacity) {
    for (const auto& star : m_stars)
        star->setOpacity(opacity);
}

// Each star runs its own copy, so no two stars share one action object.
void StarControls::RunActionForEveryStar(const Ref<Action>& action) {
    for (const auto& star : m_stars)
        star->runAction(action->copy());
}
