// Shows a level-up: the experience bar fills, then the values that the new level changes appear. A touch
// skips the animation. The next touch closes the screen, or first offers to share the level.
#pragma once

#include <array>

#include "Classes/core/names.h"
#include "Classes/ui/LevelProgressBar.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class LevelUpLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch&) override;

private:
    // A value before and after; an arrow stands between them when they differ.
    struct Row {
        Ref<TextLabel> before, now;
        Ref<Sprite> arrow;
        void show(int old, int fresh) const;
        void hide() const;
        void reveal(float wait) const;
        void revealNow() const;
    };
    enum { level, power, friends, bag, strength, agile, wisdom, rows };

    void showRows();
    void levelIncreaseCallBack();
    void showLevel(int reached);
    void celebrate();
    void finishFilling();
    void showEnd();
    void showSkipTip();

    std::array<Row, rows> m_rows;
    Ref<TextLabel> m_levelNum, m_rewardAdd, m_goldNum, m_attributeNum, m_battleName, m_battleType, m_skipTip;
    Ref<Sprite> m_background, m_bossIco;
    Ref<BitmapLabel> m_title;
    Ref<LevelProgressBar> m_bar;
    int m_exp = 0;  // the experience up to which the bar is being filled
    int m_shownLevel = 0;
    Point m_titleHome;
    bool m_hasRisen = false, m_isCelebrated = false, m_isFilled = false, m_hasAskedToShare = false;
};
