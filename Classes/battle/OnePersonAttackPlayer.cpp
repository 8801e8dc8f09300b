// Plays the attacks that one card makes in a row.
#include "Classes/battle/OnePersonAttackPlayer.h"

#include "Classes/battle/SkillEffectPlayer.h"

namespace {

bool isNormal(const OneAttack& attack) {
    return attack.skill_config_id == kNormalAttack;
}

}  // namespace

Ref<OnePersonAttackPlayer> OnePersonAttackPlayer::createOnePersonPlayer(BattleLayer* layer, Node* parent) {
    if (!layer || !parent)
        return nullptr;
    auto player = create<OnePersonAttackPlayer>(layer);
    parent->addChild(player);
    return player;
}

void OnePersonAttackPlayer::playOnePersonAttacks(std::vector<OneAttack> attacks) {
    m_run = std::move(attacks);
    m_next = 0;
    startPlay();
}

// Takes the normal attacks from m_next up to the next skill. For normal, normal, skill, normal it
// starts two and leaves m_next at 2; dealSkillAttack then moves it to 3, and the next call plays
// the last one.
void OnePersonAttackPlayer::startPlay() {
    const std::size_t first = m_next;
    while (m_next < m_run.size() && isNormal(m_run[m_next]))
        ++m_next;
    m_skillFollows = m_next < m_run.size();
    if (m_next > first)
        dealNormalAttack(first, m_next - first);
    else if (m_skillFollows)
        dealSkillAttack();
    else
        onePersonAttacksPlayFinish();
}

void OnePersonAttackPlayer::dealNormalAttack(std::size_t first, std::size_t count) {
    m_lastSkillId = 0;
    // A following skill starts once all blows of the combo have hit; with nothing to follow, the
    // effects play out.
    const Wait wait = m_skillFollows ? Wait::forHit : Wait::forEnd;
    for (std::size_t i = 0; i < count; ++i) {
        EffectManner manner;
        // All blows are started now and only their delays space them: the third begins after 0.4 s
        // and isn't mirrored.
        if (count > 1)
            manner = {.mirror = i % 2 == 1, .speed = 1.6f, .delay = 0.2f * static_cast<float>(i)};
        play(m_run[first + i], manner, wait);
    }
}

void OnePersonAttackPlayer::dealSkillAttack() {
    // Cleared so that attackDone returns to startPlay, which checks what is left, and not to this
    // method again.
    m_skillFollows = false;
    const OneAttack& attack = m_run[m_next++];
    // The same skill twice in a row is announced once. Normal attacks in between reset the id, so
    // it is announced again.
    const bool repeated = m_lastSkillId != 0 && m_lastSkillId == attack.skill_config_id;
    m_lastSkillId = attack.skill_config_id;
    // A big skill is awaited to its end even in mid-run, because its mask and raised cards are put
    // back just before that callback.
    const bool isLast = m_next == m_run.size();
    play(attack, {.withReady = !repeated}, isLast || isBigSkill(attack) ? Wait::forEnd : Wait::forHit);
}

void OnePersonAttackPlayer::play(const OneAttack& attack, const EffectManner& manner, Wait wait) {
    ++m_pending;
    const auto player = SkillEffectPlayer::createWithFieldManager(m_layer, m_layer);
    // The effect is a child of the layer, not of this node, and may outlive it, hence the weak
    // reference.
    auto done = [self = Weak<OnePersonAttackPlayer>(this)] {
        if (self)
            self->attackDone();
    };
    if (wait == Wait::forEnd)
        player->setExplodeCallBack(done);
    else
        player->setBeAttackCallBack(done);
    player->startEffect(attack, manner);
}

void OnePersonAttackPlayer::attackDone() {
    if (--m_pending > 0)
        return;
    if (m_skillFollows)
        dealSkillAttack();
    else
        startPlay();
}

void OnePersonAttackPlayer::onePersonAttacksPlayFinish() {
    if (m_finished)
        m_finished();
    removeFromParent();
}
