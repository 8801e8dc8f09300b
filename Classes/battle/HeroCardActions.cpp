// The motions of a card on the battle field, its death and revival, and its drops.
#include <cmath>
#include <numbers>
#include <utility>

#include "Classes/battle/BattleLayer.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/SuperAnimation.h"
#include "Classes/ui/SuperCard.h"
#include "engine/action.h"
#include "engine/canvas.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Runs a card's motions, takes it through death and revival, and shows its drops. Motions run on
// `m_character`, so the card node keeps its place, from which texts and drops take their position.
// Status changes enter at `setLifeStatus`: `deadAnimate` stops the motions, hides the bars and
// clears the buffs, and `reviveCard` brings picture and bar back. Drops enter at `startDrop`,
// which sends the counts to the battle layer and calls `dropItem` after the wait.
constexpr Color kRed{255, 0, 0}, kWhite{255, 255, 255};
constexpr int kLowestQuality = 3, kMostPieces = 12;
const Rect kBetweenBars{0, 52, 640, 1034};  // from the middle of the lower bar to the middle of the upper bar
using enum LifeChange::Status;

// Moves by `way`, with a bounce at the start and at the end.
Ref<Action> shake(float seconds, Point way) {
    return bounceInOut(moveBy(seconds, way));
}

Ref<Node> addAnimation(Node& parent, const char* name, Point place, int z, float removeTime = 0) {
    const auto animation = CreateAnimation(LookupAnimationConfigByName(name), removeTime);
    if (animation) {
        animation->setPosition(place);
        parent.addChild(animation, z);
    }
    return animation;
}

Point centreOf(const Node& node) {
    return {node.contentSize().width / 2, node.contentSize().height / 2};
}

bool isItemOfType(std::uint32_t id, int type) {
    const S_ItemConfig* const item = CItemConfig::GetInstance()->FindItemConfigByID(static_cast<int>(id));
    return item && item->type == type;
}

int equipmentType(std::uint32_t id) {
    const S_EquipConfig* const equipment = EquipConfig::GetInstance()->FindEquipConfig(static_cast<int>(id));
    return equipment ? equipment->type : 0;
}

// Null means that there is no picture; `dropItem` still gives such a piece a place and a puff. An
// unknown equipment has type 0 and so ends up here as null.
const char* pictureOf(const CardDrop& drop) {
    switch (drop.drop_type) {
        case CardDrop::card:
            return "diaoluokapian_png";
        case CardDrop::item:
            return isItemOfType(drop.drop_item, 1) ? "diaoluowupin_png" : "diaoluosuipian_png";
        case CardDrop::equip: {
            const int type = equipmentType(drop.drop_item);
            return type == 1 ? "diaoluozhuangbei_png" : type == 2 ? "diaoluotuzhi_png" : nullptr;
        }
        default:
            return nullptr;
    }
}

}  // namespace

// --- motions

void HeroCard::move(Ref<Action> motion, float factor) {
    // `speed` wraps the whole motion, so a factor of 2 halves its time, pauses included.
    m_character->runAction(speed(std::move(motion), factor));
}

void HeroCard::flashRed(float seconds, float factor) {
    if (Node* const figure = m_superCard->GetFigure())
        figure->runAction(speed(sequence({tintTo(0, kRed), delay(seconds), tintTo(0, kWhite)}), factor));
}

// The direction away from the other side: down for the player's cards, up for the enemy's.
Point HeroCard::recoil() const {
    return m_isEnemy ? Point{10, 35} : Point{-10, -35};
}

// Leaves the card enlarged by 0.1. `skillAttackAct` or `resetCardPosAndAngle` brings the normal
// scale back.
void HeroCard::SkillReadyAct(float factor) {
    move(sequence({scaleTo(0.05f, m_cardScale + 0.1f), delay(0.85f)}), factor);
}

void HeroCard::normalAttackAct(float factor) {
    // The card goes to (20, 40), then (10, 30), and turns to 15 and then -15 degrees. The last
    // step uses absolute values, so nothing is left over from an overlapping motion.
    move(sequence({together({moveBy(0.05f, {20, 40}), rotateBy(0.05f, 15)}),
                   together({moveBy(0.05f, {-10, -10}), rotateBy(0.05f, -30)}),
                   together({moveTo(0.05f, m_home), rotateTo(0.05f, 0)})}),
         factor);
}

void HeroCard::normalBulletAttackAct(float factor) {
    const Point back = recoil();
    // The two moves cancel out, but another motion at the same time could shift the card, so
    // `place` ends exactly at `m_home`.
    move(sequence({moveBy(0.05f, back), moveBy(0.1f, {-back.x, -back.y}), place(m_home)}), factor);
}

void HeroCard::skillAttackAct(float factor) {
    move(sequence({scaleTo(0.1f, m_cardScale + 0.2f), scaleTo(0.1f, m_cardScale + 0.1f), delay(0.5f),
                   scaleTo(0.2f, m_cardScale)}),
         factor);
}

void HeroCard::laserBeAttackAct(float factor) {
    // Six rounds of 0.2 seconds, 1.2 in all; the flashing below has the same length.
    move(sequence({repeat(sequence({shake(0.1f, {-10, -10}), shake(0.1f, {10, 10})}), 6), place(m_home)}),
         factor);
    if (Node* const figure = m_superCard->GetFigure())
        figure->runAction(speed(
            repeat(sequence({tintTo(0, kRed), delay(0.1f), tintTo(0, kWhite), delay(0.1f)}), 6), factor));
}

void HeroCard::normalBeHurtAct(float factor) {
    // The ways add up to zero: -10 + 20 - 10. A changed step needs a matching change in the
    // others, as no `place` follows.
    move(sequence({shake(0.1f, {-10, -10}), shake(0.1f, {20, 20}), shake(0.05f, {-10, -10})}), factor);
    flashRed(0.2f, factor);
}

void HeroCard::critAct(float factor) {
    move(sequence({scaleTo(0.1f, m_cardScale + 0.1f), scaleTo(0.1f, m_cardScale)}), factor);
    flashRed(0.2f, factor);
}

void HeroCard::dodgeAct(float factor) {
    const Point back = recoil();
    move(sequence({moveBy(0.05f, back), delay(0.5f), moveBy(0.05f, {-back.x, -back.y}), place(m_home)}),
         factor);
}

void HeroCard::resetCardPosAndAngle() {
    // Running actions have to stop first, or they would go on changing the values set below.
    m_character->stopAllActions();
    m_character->setPosition(m_home);
    m_character->setRotation(0);
    m_character->setScale(m_cardScale);
}

void HeroCard::March(float delay) {
    for (int step = 0; step < march_step_num; ++step)
        OneStep(delay + static_cast<float>(step) * one_step_time);
}

void HeroCard::OneStep(float wait) {
    // Up takes 0.15 seconds and down 0.1. Scaling by 1.1 and then by 1 / 1.1 gives the old size
    // back at any card scale.
    constexpr float kUp = 0.6f * one_step_time, kDownwards = 0.4f * one_step_time;
    m_character->runAction(
        sequence({delay(wait), together({moveBy(kUp, {0, 20}), scaleBy(kUp, 1.1f)}),
                  together({moveBy(kDownwards, {0, -20}), scaleBy(kDownwards, 1 / 1.1f)})}));
}

void HeroCard::setIsMarchingIn(bool isMarchingIn) {
    constexpr int kBehindBars = 10;
    // The drawing order shifts just on a real change, so a repeated call doesn't move the card by
    // another 10.
    if (std::exchange(m_isMarchingIn, isMarchingIn) != isMarchingIn)
        setZ(z() + (isMarchingIn ? -kBehindBars : kBehindBars));
}

void HeroCard::visit(Canvas& canvas) {
    if (!m_isMarchingIn)
        return Node::visit(canvas);
    // Has to be paired with `popClip`, or the nodes drawn later would be clipped too.
    canvas.pushClip(kBetweenBars);
    Node::visit(canvas);
    canvas.popClip();
}

void HeroCard::MarchInSmoke() {
    // Added to the card and not to the scaled `m_character`, so the offset is scaled here: at 0.5
    // it is -110.
    addAnimation(*this, "ruchangyanwu", {0, -220 * m_character->scale()}, 0);
}

void HeroCard::MarchInLight() {
    addAnimation(*this, "boss_march_in", {0, -220 * m_character->scale()}, 0);
}

void HeroCard::Flash() {
    addAnimation(*this, "hero_card_flash", {}, 0);
    playSound(kFlashSound);
}

// --- life and death

float HeroCard::setLifeStatus(unsigned status, bool isOwnCard) {
    constexpr float kSeconds = 1;
    // `dead` is final for this method, so a later status can't raise the card; a direct call of
    // `reviveCard` still does.
    if (status == m_lifeStatus || m_lifeStatus == dead)
        return 0;
    if (m_lifeStatus == down && status == alive) {
        showOtherTip(LocalizedText("ReviveCard"));
        const int life = m_currentLife;  // the life from the record; `reviveCard` sets the full life
        reviveCard();
        // A recorded life of 0 leaves the full life that `reviveCard` has set.
        if (life > 0)
            modifLifeBar(life);
    } else if (status == down) {
        m_superCard->setVisible(false);
        deadAnimate(isOwnCard, false);
    } else if (status == dead) {
        deadAnimate(isOwnCard, true);
        m_hasDead = true;
        playSound(kDeathSound);
    }
    // Comes after `deadAnimate`, whose `clearAllBuffs` redraws the card just while the old status
    // is still `alive`.
    m_lifeStatus = status;
    return kSeconds;
}

void HeroCard::deadAnimate(bool isOwnCard, bool final) {
    resetCardPosAndAngle();
    showLifeBar(false);
    if (GetCustomDisplayQuality() != kLowestQuality) {
        addAnimation(*m_character, "deadEffect", centreOf(*m_character), 10);
        if (const auto smash = addAnimation(*m_character, "smashEffect", centreOf(*m_character), 10))
            smash->runAction(moveBy(1, {0, 200}));
    }
    // Must precede the cross, because the redraw for a card that was alive sets the figure to its
    // own picture.
    clearAllBuffs();
    if (!final)
        return;  // the card stays hidden until it is revived
    m_superCard->RunActionForEvery(fadeOut(1));
    // Beaten enemies vanish in battles against the computer. All other dead cards leave a cross.
    if (!isOwnCard && BattleLayer::m_isPVEBattle)
        return;
    if (Node* const figure = m_superCard->GetFigure()) {
        // A flash or fade still running would go on changing the cross.
        figure->stopAllActions();
        figure->setOpacity(255);
        figure->setColor(kWhite);  // the figure may still be red from the last hit
        setFigure(designerFileOf("shizijia_png"));
    }
}

void HeroCard::reviveCard() {
    m_hasDead = false;
    // Has to be set before `showBuffDisplay` and `regainLife`, which do nothing for a card that
    // isn't alive. `showBuffDisplay` in turn follows the opacity for all parts, since it sets the
    // figure's own opacity.
    m_lifeStatus = alive;
    addAnimation(*m_character, "revieEffect", centreOf(*m_character), 10);
    m_superCard->setVisible(true);
    m_superCard->setOpacityForEvery(255);
    showBuffDisplay();
    regainLife();
}

void HeroCard::regainLife() {
    if (m_lifeStatus != alive || !m_lifeBarFront)
        return;
    m_currentLife = static_cast<int>(m_card.life);
    m_lifeBarFront->setScaleX(m_superCard->plateSize().width /
                              std::max(1.0f, m_lifeBarFront->contentSize().width));
    showLifeBar(m_card.life > 0);
}

// --- drops

void HeroCard::startDrop(const DeadDrop* drop, float wait) {
    if (!drop)
        return;
    // Copied, because `dropItem` reads it after the wait. A second call replaces the copy but
    // neither counts nor schedules again.
    m_drop = *drop;
    if (std::exchange(m_hasDrop, true))
        return;
    if (BattleLayer* const stage = battleLayer())
        countDrops(*stage, wait);
    if (!m_drop.card_drops.empty())
        runAction(sequence({delay(wait), call([this] { dropItem(); })}));
}

void HeroCard::countDrops(BattleLayer& stage, float wait) const {
    for (const CardDrop& drop : m_drop.card_drops)
        switch (drop.drop_type) {
            case CardDrop::card:
                // A piece has faded 1.4 seconds after `dropItem` starts, so the count rises just
                // after that.
                stage.upCardCount(drop.drop_count, wait + 1.5f);
                break;
            case CardDrop::item:
                if (isItemOfType(drop.drop_item, 1))
                    stage.upItem(drop.drop_count, wait + 1.5f);
                else if (isItemOfType(drop.drop_item, 2))
                    stage.upCardCount(drop.drop_count, wait + 1.5f);
                break;
            case CardDrop::gold:
                stage.upGoldCount(drop.drop_count, wait + 1);
                break;
            case CardDrop::equip:
                if (equipmentType(drop.drop_item) == 1 || equipmentType(drop.drop_item) == 2)
                    stage.upEquipmentCount(drop.drop_count, wait + 1.5f);
                break;
            default:
                break;
        }
}

// Shows what the card drops. A single piece appears on the card, two pieces at opposite sides of its middle,
// more pieces in a circle; `kMostPieces` at most. Gold has an animation of its own.
void HeroCard::dropItem() {
    if (!m_parentLayer)
        return;
    std::vector<const char*> pieces;
    for (const CardDrop& drop : m_drop.card_drops)
        if (drop.drop_type == CardDrop::gold) {
            addAnimation(*m_parentLayer, "dropMoneyEffect", position(), 113);
            playSound(kGoldDropSound);
        } else {
            // Keeps the total at 12: with 10 pieces present, a drop of 5 adds 2. The difference
            // can't fall below zero, as no insertion exceeds the room.
            const auto room =
                static_cast<std::uint32_t>(kMostPieces) - static_cast<std::uint32_t>(pieces.size());
            pieces.insert(pieces.end(), std::min(drop.drop_count, room), pictureOf(drop));
        }
    const int count = static_cast<int>(pieces.size());
    for (int i = 0; i < count; ++i) {
        // Two pieces lie at 125 and 305 degrees, three at 30, 150 and 270. The division drops
        // fractions: seven pieces are 51 degrees apart, with 54 left for the last gap. A single
        // piece has distance 0, so its angle has no effect.
        const int degrees = count == 2 ? 180 * i + 125 : 360 / count * i + 30;
        const double angle = degrees * std::numbers::pi / 180;
        const float distance = count == 1 ? 0 : 50;
        const Point at = position() + Point{distance * static_cast<float>(std::cos(angle)),
                                            distance * static_cast<float>(std::sin(angle))};
        addAnimation(*m_parentLayer, "boxing", at, 111, 1);
        const auto piece = pieces[static_cast<std::size_t>(i)]
                               ? create_sprite(pieces[static_cast<std::size_t>(i)])
                               : nullptr;
        if (!piece)
            continue;
        piece->setPosition(at);
        piece->setOpacity(0);
        m_parentLayer->addChild(piece, 112);
        // The piece appears at 0.5 seconds, over the puff, turns twice while rising, rests, and
        // fades within the first 0.2 of the last rise. It removes itself after 1.7 seconds.
        piece->runAction(
            sequence({delay(0.5f), fadeIn(0), together({rotateBy(0.2f, 720), moveBy(0.2f, {0, 50})}),
                      delay(0.5f), together({moveBy(0.5f, {0, 50}), fadeOut(0.2f)}), removeSelf()}));
    }
}
