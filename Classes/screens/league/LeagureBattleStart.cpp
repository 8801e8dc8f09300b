// Shows who fights whom: cards and names slide in from both sides, then lightning strikes between them.
#include "Classes/screens/league/LeagureBattleStart.h"

#include "Classes/core/state/LeagueState.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Q9CCB.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "share/include/CardConfig.h"

namespace {

// Plays the introduction as a chain: cards, names, the sign between them, lightning, and then
// `introFinished`. Each step starts the next after the length of its own animation, so 0.4 + 0.3 +
// 0.2 + 1 = 1.9 seconds pass between entering and the end. Players and the final call come from
// leagueShowState(), which must be filled beforehand.
void slideIn(Node* node, float from, float seconds) {
    constexpr float kEasing = 2.5f;
    node->setVisible(true);
    const Point place = node->position();
    node->setPosition(place + Point{from, 0});
    node->runAction(easeOut(moveTo(seconds, place), kEasing));
}

void slideCardIn(int configId, Sprite* big, Sprite* small, float from, float seconds) {
    Sprite* const picture = is_small_card(configId) ? small : big;
    const S_CardConfig* const card = CardConfig::GetInstance()->FindCardConfig(configId);
    // The picture for the other size stays hidden. If the card or its image is missing, both do,
    // and the chain goes on.
    if (card && picture->setFile(card->m_image))
        slideIn(picture, from, seconds);
}

}  // namespace

void LeagureBattleStart::bind(Bindings& file) {
    file.member("left_name", m_leftName);
    file.member("right_name", m_rightName);
    file.member("left_big", m_leftBig);
    file.member("left_small", m_leftSmall);
    file.member("right_big", m_rightBig);
    file.member("right_small", m_rightSmall);
    file.member("vs", m_vs);
    file.member("lighting_node", m_lighting);
}

bool LeagureBattleStart::init() {
    loadDesignerFile(*this, "leagure_start_ccbi");
    // Everything that moves in starts hidden, and each step shows its own nodes.
    for (Node* const node : std::initializer_list<Node*>{m_leftName, m_leftBig, m_leftSmall, m_rightName,
                                                         m_rightBig, m_rightSmall, m_vs})
        node->setVisible(false);
    return true;
}

void LeagureBattleStart::onEnter() {
    Layer::onEnter();
    BeginMoveCard();
}

void LeagureBattleStart::BeginMoveCard() {
    constexpr float kFar = 400, kSeconds = 0.4f;
    const LeagueShowState& show = leagueShowState();
    slideCardIn(show.left.configId, m_leftBig, m_leftSmall, -kFar, kSeconds);
    slideCardIn(show.right.configId, m_rightBig, m_rightSmall, kFar, kSeconds);
    after(kSeconds, [this] { BeginMoveName(); });
}

void LeagureBattleStart::BeginMoveName() {
    constexpr float kFar = 500, kSeconds = 0.3f;
    write(m_leftName, leagueShowState().left.name);
    write(m_rightName, leagueShowState().right.name);
    // Names move against the cards: the left one starts 500 to the right of its place, the right
    // one 500 to the left.
    slideIn(m_leftName, kFar, kSeconds);
    slideIn(m_rightName, -kFar, kSeconds);
    after(kSeconds, [this] { BeginStampVS(); });
}

void LeagureBattleStart::BeginStampVS() {
    constexpr float kSeconds = 0.2f;
    m_vs->setVisible(true);
    m_vs->setScale(1.5f);
    m_vs->runAction(scaleTo(kSeconds, 1));
    after(kSeconds, [this] { BeginLighting(); });
}

void LeagureBattleStart::BeginLighting() {
    showAnimation(*m_lighting, "leagure_replay_lighting", {});
    // EndShow is static, so this last call needs no `this`.
    after(1, [] { EndShow(); });
}

void LeagureBattleStart::EndShow() {
    if (const auto finished = leagueShowState().introFinished)
        finished();
}
