// How an attack reaches its targets, which depends on the effect's type, and what happens to the targets.
#include "Classes/battle/BuffEffectsPlayer.h"
#include "Classes/battle/LifeChangesPlayer.h"
#include "Classes/battle/SkillEffectPlayer.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "engine/action.h"
#include "engine/director.h"
#include "share/include/GlobalConfig.h"

namespace {

// Values of S_EffectConfig::effect_type. A type outside this list is handled like kRiding: its
// "perform" phrase travels to each target.
enum EffectType { kRiding = 1, kGlobalArea = 2, kShipArea = 3, kLocalArea = 4, kBullet = 5, kLaser = 6 };

constexpr float kBeamLength = 392;  // height of the beam's picture
// Seconds that stand in for the "explode" phrase's duration if an effect has none, both for the
// beam and for the end of a target's explosion.
constexpr float kShortExplosion = 0.1f;

bool isArea(int type) {
    return type == kGlobalArea || type == kShipArea || type == kLocalArea;
}

// The side is that of the first target, not of the attacker, so an effect on one's own team uses
// the "self" point when that team is the player's.
Point globalAreaPoint(bool onOwnSide) {
    const GlobalConfig& global = *GlobalConfig::GetInstance();
    return onOwnSide ? Point{static_cast<float>(global.FindByKeyAsInt("self_aoe_global_pos_X")),
                             static_cast<float>(global.FindByKeyAsInt("self_aoe_global_pos_Y"))}
                     : Point{static_cast<float>(global.FindByKeyAsInt("enemy_aoe_global_pos_X")),
                             static_cast<float>(global.FindByKeyAsInt("enemy_aoe_global_pos_Y"))};
}

// Pictures of bullets and beams point along their own y axis.
float flightAngle(Point from, Point to) {
    return GetEngineAngleBetweenTwoPoint(from, to) + 90;
}

}  // namespace

// For area effects: shows one animation for all targets.
void SkillEffectPlayer::showArea(const S_EffectConfig& effect) {
    // The check for targets must come before areaPoint, which reads the first one.
    if (!isArea(effect.effect_type) || m_attack.attack_targets.empty())
        return;
    const auto area = makePhraseByConfig(effect, "perform");
    if (!area)
        return;
    area->setPosition(areaPoint(effect.effect_type));
    // The ship effect lies at the window's centre for both sides, so only this half turn tells
    // whose attack it is.
    if (effect.effect_type == kShipArea && !m_layer->isSelfCard(m_attack.from_card_id))
        area->setRotation(180);
    m_layer->addChild(area, effect.effect_type == kShipArea ? kOverRaisedOrder : 1000);
}

Point SkillEffectPlayer::areaPoint(int effectType) const {
    const std::uint32_t first = m_attack.attack_targets.front().to_card_id;
    const Size window = director().designSize();
    if (effectType == kGlobalArea)
        return globalAreaPoint(m_layer->isSelfCard(first));
    if (effectType == kShipArea)
        return {window.width / 2, window.height / 2};
    // The middle of all targets.
    Point sum;
    // A float, so that 1 / count isn't a whole-number division. With targets at (100, 600) and
    // (300, 600) and a third off the field, the sum (400, 1200) times 0.5 gives (200, 600).
    float count = 0;
    for (const OneAttackTarget& target : m_attack.attack_targets) {
        if (const auto place = m_layer->getPosOfCardId(target.to_card_id)) {
            sum = sum + *place;
            ++count;
        }
    }
    return count > 0 ? sum * (1 / count) : Point{window.width / 2, window.height / 2};
}

void SkillEffectPlayer::showBeam(const S_EffectConfig& effect, Point from, Point to) {
    // Made to stay, so it has no removal of its own; the sequence below takes it away.
    const auto beam = makePhraseByConfig(effect, "perform", true);
    if (!beam)
        return;
    const S_Phrase* explode = getPharseFormConfig(effect, "explode");
    beam->setPosition((from + to) * 0.5f);
    beam->setRotation(flightAngle(from, to));
    // The beam sits midway between the cards and is stretched along its length to reach both: at a
    // distance of 784 the factor is 2.
    beam->setScaleY((to - from).length() / kBeamLength);
    beam->runAction(sequence({delay(explode ? explode->duration : kShortExplosion), removeSelf()}));
    m_layer->addChild(beam, kOverRaisedOrder);
}

// Shows the effect's bullet or beam, if any, on its way to a target, then calls `bulletMoveCallBack`.
void SkillEffectPlayer::bulletMoveFun(std::size_t index) {
    const S_EffectConfig& effect = getEffectConfig();
    const int type = effect.effect_type;
    const std::uint32_t targetId = m_attack.attack_targets[index].to_card_id;
    const auto from = m_layer->getPosOfCardId(m_attack.from_card_id);
    const auto to = m_layer->getPosOfCardId(targetId);
    // Stays 0 if either card has left the field. Nothing is drawn then, but the callback must
    // still come, or the attack's parts would never all be done.
    float seconds = 0;
    if (from && to) {
        Point start = *from;
        // In a combo the bullets start 20 to the left and 20 to the right in turn. Time and angle
        // are worked out from this shifted start.
        if (type == kBullet && m_manner.isCombo())
            start.x += m_manner.mirror ? 20.0f : -20.0f;
        seconds = flightTime(effect, start, *to);
        if (type == kLaser) {
            // A card that targets itself gets no beam, which would have no length or direction.
            if (targetId != m_attack.from_card_id)
                showBeam(effect, *from, *to);
        } else if (!isArea(type)) {
            // The bullet is made to stay because the flight decides its lifetime. It belongs to
            // the layer, so it is kept in m_bullets for bulletMoveCallBack to remove.
            if (const auto bullet = makePhraseByConfig(effect, "perform", true)) {
                bullet->setPosition(start);
                bullet->setRotation(flightAngle(start, *to));
                bullet->runAction(moveTo(seconds, *to));
                m_layer->addChild(bullet, 1000);
                m_bullets[index] = bullet;
            }
        }
    }
    // Uses the same seconds as the bullet's move, so the hit comes as the bullet arrives. For
    // areas and beams it comes when the "perform" phrase is over.
    after(seconds, [this, index] { bulletMoveCallBack(index); });
}

// Only a bullet with a speed depends on the distance: 600 at speed 1200 takes 0.5 s. Other effects
// take the phrase's duration, and without a "perform" phrase the hit follows at once.
float SkillEffectPlayer::flightTime(const S_EffectConfig& effect, Point from, Point to) const {
    const S_Phrase* perform = getPharseFormConfig(effect, "perform");
    if (!perform)
        return 0;
    return effect.effect_type == kBullet && perform->speed > 0 ? (to - from).length() / perform->speed
                                                               : perform->duration;
}

void SkillEffectPlayer::bulletMoveCallBack(std::size_t index) {
    const OneAttackTarget& target = m_attack.attack_targets[index];
    // Each target has its own number from the block that startEffect reserved: if that begins at
    // 7, the third target has 9. It depends on the order of targets, not on which bullet arrives
    // first.
    const unsigned hit = m_firstHit + static_cast<unsigned>(index);
    const S_EffectConfig& effect = getEffectConfig();
    const S_Phrase* explode = getPharseFormConfig(effect, "explode");
    if (m_bullets[index])
        m_bullets[index]->removeFromParent();
    // Only the pictures and sounds need the card. The counting below runs without it, so that a
    // target that is gone can't hold up the attack.
    if (HeroCard* card = m_layer->GetHeroCard(target.to_card_id)) {
        card->resetCardPosAndAngle();
        // Effects on the attacker's own side, such as support, show the explosion but no reaction
        // to a blow, and no critical change of life either.
        if (!m_layer->isSameFaction(target.to_card_id, m_attack.from_card_id))
            showHit(*card, target.crit_or_dodge, hit);
        showOn(*card, makePhraseByConfig(effect, "explode"), 15);
        playPhraseSound(explode);
    }
    beAttackRecorder();
    // Life and buffs change right now, while the arguments are worked out; only partDone waits for
    // the returned seconds. This call and the next two finish the target's three parts.
    after(ChangeLifeHelper::playChangeLifeArray(target.life_changes, *m_layer, hit), [this] { partDone(); });
    after(BuffEffectsPlayer::PlayerEffects(target.buff_side_effect, *m_layer, hit), [this] { partDone(); });
    after(explode ? explode->duration : kShortExplosion, [this] {
        explodeRecoder();
        partDone();
    });
}

void SkillEffectPlayer::showHit(HeroCard& card, const CritOrDodge& hit, unsigned number) {
    switch (hit.kind) {
        case CritOrDodge::ordinary:
            if (getEffectConfig().effect_type == kLaser)
                card.laserBeAttackAct(m_manner.speed);
            else
                card.normalBeHurtAct(m_manner.speed);
            break;
        case CritOrDodge::critical:
            card.critAct(m_manner.speed);
            playSound(kCriticalSound);
            // A critical hit carries a change of life of its own. It is played before the target's
            // life_changes and under the same hit number.
            ChangeLifeHelper::changeLife(card, hit.life_change, *m_layer, number);
            break;
        case CritOrDodge::dodged:
        case CritOrDodge::missed:
            card.dodgeAct(m_manner.speed);
            playSound(kDodgeSound);
            // Dodged and missed differ only in what is shown on the card; move and sound are the
            // same.
            if (hit.kind == hit.dodged)
                card.showDodge();
            else
                card.showNotHit();
            break;
        default:
            break;
    }
}
