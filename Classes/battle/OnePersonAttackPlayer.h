// Plays the attacks that one card makes in a row: normal attacks as a combo, then the skill after them, and
// so on.
#pragma once

#include <functional>
#include <vector>

#include "Classes/battle/BattleLayer.h"

class OnePersonAttackPlayer : public Node {
public:
    // Adds the new node to `parent`. It removes itself after the last attack.
    static Ref<OnePersonAttackPlayer> createOnePersonPlayer(BattleLayer* layer, Node* parent);
    explicit OnePersonAttackPlayer(BattleLayer* layer) : m_layer(layer) {}

    void setCallBack(std::function<void()> finished) { m_finished = std::move(finished); }
    void playOnePersonAttacks(std::vector<OneAttack> attacks);

private:
    // What the next attack waits for: the hit, or the end of the whole effect.
    enum class Wait { forHit, forEnd };

    void startPlay();
    void dealNormalAttack(std::size_t first, std::size_t count);
    void dealSkillAttack();
    void play(const OneAttack& attack, const struct EffectManner& manner, Wait wait);
    void attackDone();
    void onePersonAttacksPlayFinish();

    Weak<BattleLayer> m_layer;
    std::function<void()> m_finished;
    std::vector<OneAttack> m_run;
    std::size_t m_next = 0;           // the first attack that hasn't been started
    bool m_skillFollows = false;      // a skill follows the normal attacks that are playing
    int m_pending = 0;                // attacks that haven't called back yet
    std::uint32_t m_lastSkillId = 0;  // 0 after normal attacks
};
