// Shows one attack, from the announcement to the hit.
#include "Classes/battle/SkillEffectPlayer.h"

#include <set>
#include <utility>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"
#include "engine/base/log.h"
#include "engine/director.h"
#include "share/include/CardConfig.h"
#include "share/include/PerformConfigManager.h"
#include "share/include/SkillConfig.h"

namespace {

constexpr int kBigSkill = 4;
constexpr float kBossEffect = 1.54f;
constexpr float kNameMargin = 24;
constexpr Color kInk{0x1d, 0x0f, 0x07};
constexpr float kForGood = 10000000;  // seconds, longer than any battle: the animation ends with its parent
constexpr float kLongestPhrase = 5;   // seconds that a phrase lasts at most, unless `stays` is true

// Null for a normal attack and for an id that the table lacks, so check the result unless
// isBigSkill has confirmed the attack.
const S_SkillConfig* skillOf(const OneAttack& attack) {
    return attack.skill_config_id == kNormalAttack
               ? nullptr
               : SkillConfig::GetInstance()->FindSkill(attack.skill_config_id);
}

// An unknown card gives 0; effectOf falls back to its plain blow if the table has no effect of
// that id.
int normalAttackOf(std::uint32_t cardConfigId) {
    const S_CardConfig* row = CardConfig::GetInstance()->FindCardConfig(static_cast<int>(cardConfigId));
    return row ? row->m_normal_attack_id : 0;
}

// Picks the variant of an effect for the chosen display quality: 3 takes the lowest, 2 the
// optimised one, other values the standard one. The result is never null.
const S_EffectConfig& effectOf(int attackId) {
    const EffectConfig& effects = *EffectConfig::GetInstance();
    const int quality = GetCustomDisplayQuality();
    const S_EffectConfig* effect = quality == 3   ? effects.FindConfigWithLowest(attackId)
                                   : quality == 2 ? effects.FindConfigWithOptim(attackId)
                                                  : effects.FindConfig(attackId);
    // Static because a reference to it is returned. It has no phrases, so such an attack shows
    // just the cards' own movements and its phrases add no waiting time.
    static const S_EffectConfig plainBlow{.effect_type = 1};
    return effect ? *effect : plainBlow;
}

}  // namespace

void preloadEffects(const BattleProgress& record) {
    std::set<int> attackIds;
    // A recorded normal attack holds only kNormalAttack, so the real effects must come from the
    // cards of both teams.
    for (const auto* team : {&record.player_team_cards, &record.enemy_team_cards})
        for (const BattleCardData& card : *team)
            attackIds.insert(normalAttackOf(card.card_data.configId));
    for (const OneBattleRound& round : record.rounds)
        for (const OneAttack& attack : round.attacks)
            attackIds.insert(attack.skill_config_id);
    // Goes through effectOf so that the animations loaded are those of the quality that will be
    // played.
    for (const int id : attackIds)
        for (const S_Phrase& phrase : effectOf(id).phrases)
            LoadAnimationAhead(phrase.animation);
}

bool isBigSkill(const OneAttack& attack) {
    const S_SkillConfig* skill = skillOf(attack);
    return skill && skill->type == kBigSkill;
}

Ref<SkillEffectPlayer> SkillEffectPlayer::createWithFieldManager(BattleLayer* layer, Node* parent) {
    if (!layer || !parent)
        return nullptr;
    auto player = create<SkillEffectPlayer>(layer);
    parent->addChild(player);
    return player;
}

// Starts a chain of timed steps: ready phrase, close-up, launch, then the way to the targets. The
// attack is kept as a copy because these steps run after the caller has gone on.
void SkillEffectPlayer::startEffect(OneAttack attack, const EffectManner& manner) {
    // The count is above 0 while an attack plays; a second start would overwrite the data its
    // timers still use.
    require(m_partsLeft == 0, "!is_playing");
    m_attack = std::move(attack);
    m_manner = manner;
    // Reserved at the start, not on impact, so that numbers follow the order in which attacks were
    // started even if a later one lands first.
    m_firstHit = m_layer->reserveHits(m_attack.attack_targets.size());
    // Three parts for each target (life, buffs, explosion), and two callbacks: after the last hit, and after
    // the last explosion.
    m_partsLeft = 3 * m_attack.attack_targets.size() + 2;
    after(manner.delay, [this] { executeSkillReadyPhrase(); });
}

// A normal attack takes its effect from the attacker's card. It is looked up anew at each step, so
// an attacker that is no longer on the field leads to id 0.
const S_EffectConfig& SkillEffectPlayer::getEffectConfig() const {
    if (isSkill())
        return effectOf(m_attack.skill_config_id);
    const HeroCard* card = attacker();
    return effectOf(card ? normalAttackOf(card->getCardData().configId) : 0);
}

// Gives the first phrase of that name, which the callers use for timing and sound;
// makePhraseByConfig shows all phrases of the name.
const S_Phrase* SkillEffectPlayer::getPharseFormConfig(const S_EffectConfig& effect, std::string_view name) {
    const auto found = std::ranges::find(effect.phrases, name, &S_Phrase::name);
    return found == effect.phrases.end() ? nullptr : &*found;
}

// Gathers the animations of all phrases with this name under one node, not yet added to a parent.
// Null means there is nothing to show. With `stays`, the caller has to remove the node.
Ref<Node> SkillEffectPlayer::makePhraseByConfig(const S_EffectConfig& effect, std::string_view name,
                                                bool stays, float delay) {
    Ref<Node> node;
    float longest = 0;
    for (const S_Phrase& phrase : effect.phrases) {
        // A phrase without an animation isn't drawn, yet its duration still counts where callers
        // read it through getPharseFormConfig.
        if (phrase.name != name || phrase.animation == 0)
            continue;
        const S_Animation* row = LookupAnimationConfigByID(phrase.animation);
        const auto animation = CreateAnimation(row, stays ? kForGood : 0, delay);
        if (!report(animation != nullptr, "ani_node"))
            continue;
        if (!node)
            node = create<Node>();
        node->addChild(animation);
        longest = std::max(longest, row->duration);
    }
    // The delay comes on top of the limit: with a delay of 0.2 and an animation of 8 s, the node
    // goes after 5.2 s.
    if (node && !stays)
        node->runAction(sequence({engine::delay(delay + std::min(longest, kLongestPhrase)), removeSelf()}));
    return node;
}

// Takes null, so that callers can pass a lookup's result unchecked.
void SkillEffectPlayer::playPhraseSound(const S_Phrase* phrase) {
    if (phrase && phrase->animation != 0)
        playSound(PerformConfigManager::GetInstance()->GetSoundIdByAnimationID(phrase->animation));
}

void SkillEffectPlayer::executeSkillReadyPhrase() {
    HeroCard* card = attacker();
    const S_SkillConfig* skill = skillOf(m_attack);
    float seconds = 0;
    // Without an announcement the wait stays 0 and the chain goes straight on.
    if (card && skill && isAnnounced()) {
        // A big skill raises the attacker and all targets along with the mask; another skill
        // raises only the attacker and shows its tip.
        if (isBigSkill(m_attack)) {
            dealBigSkillSpecialEffect(true);
        } else {
            card->setZ(kRaisedOrder);
            card->showSkillTip(skill);
        }
        card->SkillReadyAct(1);
        const S_EffectConfig& effect = getEffectConfig();
        if (const auto ready = makePhraseByConfig(effect, "skill_ready", false, 0.2f)) {
            ready->setScale(card->getIsBoss() ? kBossEffect : 1);
            card->addChild(ready, 10);
        }
        if (const S_Phrase* phrase = getPharseFormConfig(effect, "skill_ready")) {
            seconds = phrase->duration;
            playPhraseSound(phrase);
        }
    }
    after(seconds, [this] { executeNirvanaCloseUp(); });
}

void SkillEffectPlayer::executeNirvanaCloseUp() {
    const HeroCard* card = attacker();
    // Tests the attacker again, as it may have left the field during the ready phrase.
    if (!card || !isBigSkill(m_attack) || !isAnnounced()) {
        executeLaunchPharseAndAttackAction();
        return;
    }
    // The skill can't be null here: isBigSkill is true only for one that was found.
    showCloseUp(*skillOf(m_attack), *card);
    // Long enough for the close-up: background and name are gone after 0.75 + 0.5 = 1.25 s, the
    // picture's moves end after 0.95 s.
    after(1.3f, [this] { executeLaunchPharseAndAttackAction(); });
}

// The attacker's full picture slides across the screen, with the skill's name.
void SkillEffectPlayer::showCloseUp(const S_SkillConfig& skill, const HeroCard& attacker) {
    const Size window = director().designSize();
    m_closeUp = create<Node>();
    m_layer->addChild(m_closeUp, kCloseUpOrder);
    const auto fadeAway = [] { return sequence({delay(0.75f), fadeOut(0.5f)}); };

    float offset = 0;
    if (const auto background = create_sprite("dazhaobeijing_png")) {
        background->setPosition(window.width / 2, window.height / 2);
        background->runAction(fadeAway());
        m_closeUp->addChild(background);
        // Puts the picture's lower edge 50 below that of the background: a background 400 high
        // gives 250 below the window's middle. Without a background the offset is 0.
        offset = std::floor(background->contentSize().height / 2 + 50);
    }

    const S_CardConfig* row =
        CardConfig::GetInstance()->FindCardConfig(static_cast<int>(attacker.getCardData().configId));
    float left = kNameMargin;  // left edge of the name: beside the place where the picture pauses
    if (const auto picture = row ? Sprite::fromFile(row->m_image) : nullptr) {
        const float width = picture->contentSize().width;
        // The picture pauses at -0.5 + 1.1 - 0.2 = 0.4 of its width, and at scale 0.7 it reaches
        // 0.35 further, hence 0.75. With a width of 400 it ends at 300 and the name starts at 324.
        left += 0.75f * width;
        picture->setScale(0.7f);
        picture->setAnchor({0.5f, 0});
        picture->setPosition(-width / 2, window.height / 2 - offset);
        // Slides in a little too far, springs back, pauses, then leaves on the left: for a width
        // of 400 the centre goes from -200 to 240, 160 and finally -240.
        picture->runAction(sequence({moveBy(0.2f, {1.1f * width, 0}), moveBy(0.05f, {-0.2f * width, 0}),
                                     delay(0.5f), moveBy(0.2f, {-width, 0})}));
        m_closeUp->addChild(picture, 1);
    }

    const float right = window.width - kNameMargin;
    constexpr float kNameHeight = 240;  // room for a few lines, so that long names aren't cut off
    const auto name = TextLabel::make(skill.name, "Helvetica-Bold", 60, {right - left, kNameHeight},
                                      HorizontalAlignment::centre, VerticalAlignment::centre);
    name->setFit(Fit::shrink);
    name->setOutline(kInk, 4);
    name->setPosition((left + right) / 2, window.height / 2);
    name->runAction(fadeAway());
    m_closeUp->addChild(name);
}

void SkillEffectPlayer::executeLaunchPharseAndAttackAction() {
    float seconds = 0;
    if (HeroCard* card = attacker()) {
        const S_EffectConfig& effect = getEffectConfig();
        card->resetCardPosAndAngle();
        // Skills run at normal speed; only normal attacks follow the combo's speed. Type 5 is
        // kBullet in SkillEffectKinds.cpp.
        if (isSkill())
            card->skillAttackAct(1);
        else if (effect.effect_type == 5)
            card->normalBulletAttackAct(m_manner.speed);
        else
            card->normalAttackAct(m_manner.speed);

        showOn(*card, makePhraseByConfig(effect, "launch"), 10);
        if (const S_Phrase* phrase = getPharseFormConfig(effect, "launch")) {
            seconds = phrase->duration;
            playPhraseSound(phrase);
        }
    }
    // Also reached if the attacker is gone, with no wait, so that the targets still get their
    // hits.
    after(seconds, [this] { executePerformPhrase(); });
}

void SkillEffectPlayer::executePerformPhrase() {
    // An announced ordinary skill goes back in its row now. A big skill's cards stay raised until
    // the last explosion.
    if (isAnnounced() && !m_emphasised)
        putBackInRow(m_attack.from_card_id);
    // The close-up is a child of the layer, so it wouldn't go away together with this node.
    if (m_closeUp)
        m_closeUp->removeFromParent();

    const S_EffectConfig& effect = getEffectConfig();
    showArea(effect);
    const std::size_t targets = m_attack.attack_targets.size();
    // Must come before the loop, since bulletMoveFun stores each bullet by its index.
    m_bullets.resize(targets);
    for (std::size_t i = 0; i < targets; ++i)
        bulletMoveFun(i);
    playPhraseSound(getPharseFormConfig(effect, "perform"));
    // With no targets nobody would report a hit or an explosion. One call of each recorder is
    // enough to pass its test (1 < 0 is false), so both callbacks still come and the two remaining
    // parts finish.
    if (targets == 0) {
        beAttackRecorder();
        after(0, [this] { explodeRecoder(); });
    }
}

void SkillEffectPlayer::dealBigSkillSpecialEffect(bool on) {
    m_emphasised = on;
    m_layer->showBattleMask(on);
    const auto deal = [&](std::uint32_t cardId) {
        // The order comes from the card's place on the field, so nothing has to be remembered from
        // the time it was raised.
        if (!on)
            putBackInRow(cardId);
        else if (HeroCard* card = m_layer->GetHeroCard(cardId))
            card->setZ(kRaisedOrder);
    };
    deal(m_attack.from_card_id);
    for (const OneAttackTarget& target : m_attack.attack_targets)
        deal(target.to_card_id);
}

void SkillEffectPlayer::putBackInRow(std::uint32_t cardId) {
    if (const COMBAT_FIELD* field = m_layer->getCombatFiled(cardId))
        field->card->setZ(field->z);
}

void SkillEffectPlayer::showOn(HeroCard& card, Node* phrase, int z) const {
    if (!phrase)
        return;
    const float scale = card.getIsBoss() ? kBossEffect : 1;
    // Only type 1 is mirrored, by a negative x scale: on a boss that gives -1.54 by 1.54.
    const bool mirrored = m_manner.mirror && getEffectConfig().effect_type == 1;
    phrase->setScale(mirrored ? -scale : scale, scale);
    if (m_manner.isCombo())
        Speedup(*phrase, m_manner.speed);
    card.addChild(phrase, z);
}

void SkillEffectPlayer::beAttackRecorder() {
    // Lets only the last hit through: of two targets, the first counts to 1 and returns, the
    // second goes on.
    if (++m_hit < m_attack.attack_targets.size())
        return;
    after(0.3f, [this] {
        // Runs before partDone, which may remove this node.
        if (m_beAttackCallBack)
            m_beAttackCallBack();
        partDone();
    });
}

void SkillEffectPlayer::explodeRecoder() {
    if (++m_exploded < m_attack.attack_targets.size())
        return;
    // Mask and rows are restored before the callback, which may start the next attack; done
    // afterwards, this could undo that attack's own mask.
    if (m_emphasised)
        dealBigSkillSpecialEffect(false);
    if (m_explodeCallBack)
        m_explodeCallBack();
    partDone();
}

// Each recorder holds one part until its callback has run, so the node can't be removed before
// both have been called.
void SkillEffectPlayer::partDone() {
    if (--m_partsLeft == 0)
        removeFromParent();
}
