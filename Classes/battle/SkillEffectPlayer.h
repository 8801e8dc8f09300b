// Shows one attack: the attacker's motions, what flies to each target, and what happens there.
//
// Every attack calls its callbacks and applies the record's changes to its targets, even if the attack can't
// be fully shown: an attack without an effect in the tables looks like a plain blow, and cards that aren't on
// the field are skipped.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Classes/battle/BattleLayer.h"
#include "share/include/EffectConfig.h"

struct S_SkillConfig;

inline constexpr std::uint32_t kNormalAttack = 10000;  // the `skill_config_id` of normal attacks

// The announcement of a big skill darkens the field and shows the attacker's picture.
bool isBigSkill(const OneAttack& attack);

// Loads the sprite sheets of a record's attacks, but no pictures of particles, on a worker thread.
void preloadEffects(const BattleProgress& record);

struct EffectManner {
    bool withReady = true;  // a skill's announcement is shown first
    bool mirror = false;
    float speed = 1;  // above 1 for the attacks of a combo
    float delay = 0;
    bool isCombo() const { return speed != 1; }
};

class SkillEffectPlayer : public Node {
public:
    // Adds the new node to `parent`. It removes itself when the attack is over.
    static Ref<SkillEffectPlayer> createWithFieldManager(BattleLayer* layer, Node* parent);
    explicit SkillEffectPlayer(BattleLayer* layer) : m_layer(layer) {}

    // Called 0.3 s after the last target was hit.
    void setBeAttackCallBack(std::function<void()> call) { m_beAttackCallBack = std::move(call); }
    // Called when the last explosion is over.
    void setExplodeCallBack(std::function<void()> call) { m_explodeCallBack = std::move(call); }

    // Must be called only once for each object.
    void startEffect(OneAttack attack, const EffectManner& manner);

    // --- what the tables say about an attack
    const S_EffectConfig& getEffectConfig() const;  // a plain blow if the tables have no effect
    static const S_Phrase* getPharseFormConfig(const S_EffectConfig& effect, std::string_view name);
    // Makes a node with all animations of a phrase (a phase such as "launch"); null without animations.
    // Unless `stays` is true, the node removes itself when the animations end, after 5 seconds at the latest.
    static Ref<Node> makePhraseByConfig(const S_EffectConfig& effect, std::string_view name,
                                        bool stays = false, float delay = 0);
    static void playPhraseSound(const S_Phrase* phrase);

private:
    HeroCard* attacker() const { return m_layer->GetHeroCard(m_attack.from_card_id); }
    bool isSkill() const { return m_attack.skill_config_id != kNormalAttack; }
    // A skill is announced unless it is repeated (`withReady` is false) or the record says `skip_ready`.
    bool isAnnounced() const { return isSkill() && m_manner.withReady && m_attack.skip_ready == 0; }

    // --- the phases, in their order
    void executeSkillReadyPhrase();
    void executeNirvanaCloseUp();
    void showCloseUp(const S_SkillConfig& skill, const HeroCard& attacker);
    void executeLaunchPharseAndAttackAction();
    void executePerformPhrase();
    void dealBigSkillSpecialEffect(bool on);
    void putBackInRow(std::uint32_t cardId);
    // Adds a phrase's animation to a card: larger for a boss, and faster in a combo. Effects of type 1
    // (`kRiding`) are also mirrored in every second attack of a combo.
    void showOn(HeroCard& card, Node* phrase, int z) const;

    // --- from the attacker to the targets (SkillEffectKinds.cpp)
    void showArea(const S_EffectConfig& effect);
    Point areaPoint(int effectType) const;
    void showBeam(const S_EffectConfig& effect, Point from, Point to);
    void bulletMoveFun(std::size_t target);
    float flightTime(const S_EffectConfig& effect, Point from, Point to) const;
    void bulletMoveCallBack(std::size_t target);
    void showHit(HeroCard& card, const CritOrDodge& hit, unsigned number);

    // --- the end
    void beAttackRecorder();
    void explodeRecoder();
    void partDone();

    Weak<BattleLayer> m_layer;
    OneAttack m_attack;
    EffectManner m_manner;
    std::function<void()> m_beAttackCallBack, m_explodeCallBack;
    std::vector<Ref<Node>> m_bullets;  // by target; null where nothing flies
    Ref<Node> m_closeUp;
    std::size_t m_hit = 0, m_exploded = 0;  // numbers of targets hit, and of finished explosions
    unsigned m_firstHit = 0;      // number of the first target's hit, see `BattleLayer::reserveHits`
    std::size_t m_partsLeft = 0;  // parts of the attack that aren't over; at 0 the node removes itself
    bool m_emphasised = false;
};
