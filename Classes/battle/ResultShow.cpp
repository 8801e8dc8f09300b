// Parts that the result screens `WinLayer` and `PVPBattleOverLayer` share.
#include "Classes/battle/ResultShow.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"

namespace {

constexpr float kBeside = 600;    // how far left of their places the rows start, out of sight
constexpr float kLanding = 0.2f;  // seconds until the title, which the layout moves, has landed

}  // namespace

void ResultShow::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_names.size(); ++i) {
        file.member(m_names[i] + "_label", m_rows[i].caption);
        file.member(m_names[i], m_rows[i].value);
    }
    file.member("win_front", m_winArt);
    file.member("lose_front", m_loseArt);
    file.member("skip_tip", m_skipTip);
}

void ResultShow::write(const std::vector<int>& values) {
    for (std::size_t i = 0; i < m_rows.size(); ++i) {
        ::write(m_rows[i].value, std::to_string(values[i]));
        for (const auto& label : {m_rows[i].caption, m_rows[i].value})
            label->setPositionX(label->position().x - kBeside);
    }
}

void ResultShow::open(Node& screen, bool isWon) {
    for (const auto& [art, shows] : {std::pair(m_winArt, isWon), std::pair(m_loseArt, !isWon)})
        art->setVisible(shows);
    if (const auto rays = create_sprite(isWon ? "shengliguangmang_png" : "shibaiguangmang_png")) {
        rays->setPosition(320, 600);
        rays->setScale(0);  // the rays open when the title has landed
        rays->runAction(sequence({delay(kLanding), easeOut(scaleTo(0.5f, 1), 3)}));
        rays->runAction(forever(rotateBy(1, 45)));
        screen.addChild(rays, -1);
    }
    playJingle(isWon ? kVictoryJingle : kDefeatJingle);
    m_skipTip->setVisible(false);
}

void ResultShow::showSkipTip() {
    m_skipTip->setVisible(true);
    m_skipTip->runAction(forever(sequence({fadeIn(0.5f), fadeOut(0.5f)})));
}

void ResultShow::slideIn(float interval, float seconds) {
    for (std::size_t i = 0; i < m_rows.size(); ++i)
        for (const auto& label : {m_rows[i].caption, m_rows[i].value})
            label->runAction(
                sequence({delay(static_cast<float>(i + 1) * interval), moveBy(seconds, {kBeside, 0})}));
}

void ResultShow::showStar(Node& screen, int star, float wait) {
    constexpr float kStays = 10'000'000;
    const auto animation = CreateAnimation(LookupAnimationConfigByName("print_star"), kStays, wait);
    if (!animation)
        return;
    animation->setScale(0.75f);  // small enough for three stars side by side
    animation->setPosition(249 + 68 * static_cast<float>(star), 460);
    screen.addChild(animation);
}
