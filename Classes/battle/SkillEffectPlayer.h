// Shows one attack: the attacker's gestures, what flies to each target, and what happens there.
//
// Every attack that starts also ends, reports, and gives its targets what the record says. What cannot be
// shown is left out: without an effect of its own an attack is a plain blow, and cards that are not on the
// field take no part.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "Classes/battle/BattleLayer.h"
#include "share/include/EffectConfig.h"

struct S_SkillConfig;

inline constexpr std::uint32_t kNormalAttack = 10000;  // as a skill's id

// Darkens the field and shows the attacker's picture.
bool isBigSkill(const OneAttack& attack);

// Has a worker read the pictures of all attacks in a record.
void loadEffectsAhead(const BattleProgress& record);

struct EffectManner {
    bool withReady = true;  // skills are announced
    bool mirror = false;
    float speed = 1;  // above 1 for the attacks of a combo
    float delay = 0;
    bool isCombo() const { return speed != 1; }
};

class SkillEffectPlayer : public Node {
public:
    // Adds itself to `parent`, and removes itself when everything is over.
    static Ref<SkillEffectPlayer> createWithFieldManager(BattleLayer* layer, Node* parent);
    explicit SkillEffectPlayer(BattleLayer* layer) : m_layer(layer) {}

    // Called 0.3 s after the last target was hit.
    void setBeAttackCallBack(std::function<void()> call) { m_beAttackCallBack = std::move(call); }
    // Called when the last explosion is over.
    void setExplodeCallBack(std::function<void()> call) { m_explodeCallBack = std::move(call); }

    // Once in a player's life.
    void startEffect(OneAttack attack, const EffectManner& manner);

    // --- what the tables say about an attack
    const S_EffectConfig& getEffectConfig() const;  // a plain blow when there is none
    static const S_Phrase* getPharseFormConfig(const S_EffectConfig& effect, std::string_view name);
    // All animations of a phrase in one node, which goes when they are over, or with its parent when it
    // `stays`. Null when the phrase shows nothing.
    static Ref<Node> makePhraseByConfig(const S_EffectConfig& effect, std::string_view name,
                                        bool stays = false, float delay = 0);
    static void playPhraseSound(const S_Phrase* phrase);

private:
    HeroCard* attacker() const { return m_layer->GetHeroCard(m_attack.from_card_id); }
    bool isSkill() const { return m_attack.skill_config_id != kNormalAttack; }
    // Neither a repeated skill nor one whose record says so is announced.
    bool isAnnounced() const { return isSkill() && m_manner.withReady && m_attack.skip_ready == 0; }

    // --- the phases, in their order
    void executeSkillReadyPhrase();
    void executeNirvanaCloseUp();
    void showCloseUp(const S_SkillConfig& skill, const HeroCard& attacker);
    void executeLaunchPharseAndAttackAction();
    void executePerformPhrase();
    void dealBigSkillSpecialEffect(bool on);
    void putBackInRow(std::uint32_t cardId);
    // Adds a phrase to a card, bigger for a boss and, in a combo, faster and from both sides in turn.
    void showOn(HeroCard& card, Node* phrase, int z) const;

    // --- what is drawn on the way (SkillEffectKinds.cpp)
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
    std::vector<Ref<Node>> m_bullets;  // one a target; it carries what flies there
    Ref<Node> m_closeUp;
    std::size_t m_hit = 0, m_exploded = 0;  // targets
    unsigned m_firstHit = 0;                // its number in the record
    std::size_t m_partsLeft = 0;            // of the attack, before the player may go
    bool m_emphasised = false;
};
