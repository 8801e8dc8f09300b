// A card on the battle field: its picture, life, texts and buffs. Motions, death and drops are in
// HeroCardActions.cpp.
#include "Classes/battle/HeroCard.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Classes/battle/BattleLayer.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/SuperAnimation.h"
#include "Classes/ui/SuperCard.h"
#include "engine/action.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/director.h"
#include "engine/frames.h"
#include "engine/label.h"
#include "share/include/BuffConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/SkillConfig.h"

namespace {

// Builds the node tree of a battle card and keeps what it shows in step with its life and buffs.
// `createWithCardData` has to succeed first, since later calls use `m_character` and `m_superCard`
// without a check. New life values go through `modifLifeBar`, which stores them, tells the battle
// layer and resizes the bar. Buff changes update the list, the sets and the animations first;
// `showBuffDisplay` then derives figure, icon and opacity from them.
constexpr int kBuffIcon = 178, kLowestQuality = 3;
constexpr int kStealthOpacity = 100;
constexpr Color kInk{0x1d, 0x0f, 0x07};
constexpr float kBarHeight = 9, kBarRim = 11;
constexpr float kTopBar = 110;  // height of the top bar and the line of text below it
constexpr float kRise = 150;

enum BuffType { kFigure = 1, kAnimation = 2, kStealth = 3 };
enum BuffKind { kGood = 1, kBad = 2 };

const S_BuffConfig* buffRow(std::uint32_t id) {
    const BuffConfig& table = *BuffConfig::GetInstance();
    const int key = static_cast<int>(id);
    return GetCustomDisplayQuality() == kLowestQuality ? table.FindLowBuffConfig(key)
                                                       : table.FindBuffConfig(key);
}

// A text rises, rests for a moment and fades out.
Ref<Action> rise() {
    // Takes one second in all: 0.1 up, 0.8 at rest, 0.1 out. `showBuffTip` spaces its texts by
    // that second, so the two must change together.
    return sequence({together({fadeIn(0.1f), moveBy(0.1f, {0, kRise})}), delay(0.8f),
                     together({moveBy(0.1f, {0, 20}), fadeOut(0.1f)})});
}

// Moves the start of a rising text so that the whole text stays on the screen and below the top bar. `way`:
// how far the text rises.
Point inWindow(Point place, float width, float way = kRise) {
    // `place` is taken as the middle of the text. In a window 640 by 1136, a text 200 wide has a
    // play of 320 - 10 - 100 = 210, so x stays between 110 and 530; with the usual rise, y is at
    // most 1136 - 110 - 150 = 876. A text wider than the window gets a play of 0 and is centred.
    const Size window = director().designSize();
    const float middle = window.width / 2;
    const float play = std::max(0.0f, middle - 10 - width / 2);
    return {std::clamp(place.x, middle - play, middle + play),
            std::min(place.y, window.height - kTopBar - way)};
}

}  // namespace

Ref<HeroCard> HeroCard::createWithCardData(const CardData& card, Node* stage) {
    auto actor = create<HeroCard>();
    return actor->initWithCardData(card, stage) ? actor : nullptr;
}

BattleLayer* HeroCard::battleLayer() const {
    return dynamic_cast<BattleLayer*>(m_parentLayer.get());
}

bool HeroCard::initWithCardData(const CardData& card, Node* stage) {
    const S_CardConfig* const config =
        CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card.configId));
    if (card.id == 0 || card.life == 0 || !stage || !config)
        return false;
    m_card = card;
    m_parentLayer = stage;
    m_currentLife = static_cast<int>(card.life);

    m_character = Sprite::fromFile(config->m_image);
    // Without the picture an empty sprite takes its place, because the rest of the class uses
    // `m_character` unchecked.
    if (!m_character)
        m_character = create<Sprite>();
    m_character->setOpacity(0);
    addChild(m_character);
    const Size size = m_character->contentSize();
    m_superCard = SuperCard::CreateCard(config->m_id, static_cast<int>(card.star));
    m_superCard->setPosition(size.width / 2, size.height / 2);
    m_superCard->flatten();
    m_character->addChild(m_superCard);

    const Size frame = m_superCard->plateSize();
    loadSheet("life_bars.plist");  // the bar and its background in one texture: fewer draw calls
    // The anchor at the left end lets a smaller x scale shorten the bar from the right. A picture
    // 50 wide needs a scale of 4 to become 200 wide; the lower limit of 1 avoids a division by
    // zero. A missing picture gives null, and the card goes without that bar.
    const auto addBar = [&](const char* key, float width, Point place, int z) {
        const auto bar = create_sprite(key);
        if (!bar)
            return bar;
        bar->setAnchor({0, 0.5f});
        bar->setPosition(place);
        bar->setScaleX(width / std::max(1.0f, bar->contentSize().width));
        m_superCard->addChild(bar, z);
        return bar;
    };
    const float foot = -frame.height / 2 - 270;
    m_lifeBarFront = addBar("lifeBarFg_png", frame.width, {-frame.width / 2, foot}, 6);
    // Sticks out by the rim at both ends: with a plate 200 wide it starts at -111 and is 222 wide.
    m_lifeBarBack =
        addBar("lifeBarBg_png", frame.width + 2 * kBarRim, {-frame.width / 2 - kBarRim, foot - 1}, 5);
    if (m_lifeBarFront)
        m_lifeBarFront->setScaleY(kBarHeight / std::max(1.0f, m_lifeBarFront->contentSize().height));
    return true;
}

// Motions change the scale for a while and return to this stored value, so a new scale has to be
// set here and not on `m_character` directly.
void HeroCard::setCardScale(float scale) {
    m_cardScale = scale;
    m_character->setScale(scale);
}

// --- the life bar

void HeroCard::hideLifeBar() {
    showLifeBar(false);
}

void HeroCard::showLifeBar(bool shows) {
    for (const auto& bar : {m_lifeBarFront, m_lifeBarBack})
        if (bar)
            bar->setVisible(shows);
}

// Stores the life even if the card has no bar. A life above the full life raises the full life:
// with 500 full, a new life of 600 makes it 600, so the bar can't grow wider than the plate.
void HeroCard::modifLifeBar(int life) {
    m_currentLife = std::max(0, life);
    m_card.life = std::max(m_card.life, static_cast<std::uint32_t>(m_currentLife));
    if (BattleLayer* const stage = battleLayer())
        stage->updateCombateLifeBar(!m_isEnemy);
    if (!m_lifeBarFront)
        return;
    // With 250 of 1000 life, a plate 200 wide and a picture 100 wide, the scale is 0.25 * 200 /
    // 100 = 0.5, which draws a quarter of the plate. At 0 the front is hidden instead;
    // `showLifeBar` has to bring it back, as in `regainLife`.
    if (m_currentLife == 0)
        m_lifeBarFront->setVisible(false);
    else
        m_lifeBarFront->setScaleX(static_cast<float>(m_currentLife) / static_cast<float>(m_card.life) *
                                  m_superCard->plateSize().width /
                                  std::max(1.0f, m_lifeBarFront->contentSize().width));
}

void HeroCard::ChangeLifeForAttack(int life, int change) {
    modifLifeBar(life);
    if (change != 0)
        showInfo(formatText("%d", std::abs(static_cast<long long>(change))),
                 change > 0 ? "number_green.fnt" : "number_red.fnt", 5, parent());
}

// The comparison has to come before `ChangeLifeForAttack`, which overwrites `m_currentLife`.
void HeroCard::ChangeLifeForRecover(int life, int change) {
    if (life > m_currentLife)  // no light for burning and bleeding, which lower the life
        if (const auto light = CreateAnimation(LookupAnimationConfigByName("recover")))
            addChild(light);
    ChangeLifeForAttack(life, change);
}

void HeroCard::showCirt(int life, int change) {
    ChangeLifeForAttack(life, change);
}

// After hit 5, hit 3 is refused, while 5 is accepted again, so several changes of one hit all
// count. Number 0 passes without lowering the mark.
bool HeroCard::isLatestHit(unsigned number) {
    if (number != 0 && number < m_latestHit)
        return false;
    m_latestHit = std::max(m_latestHit, number);
    return true;
}

// --- texts

void HeroCard::showInfo(const std::string& text, const std::string& font, int, Node* parent) {
    const auto label = BitmapLabel::make(text, font);
    if (!label)
        return;
    const float width = label->contentSize().width;
    if (parent) {
        label->setPosition(inWindow(position(), width, 0));
        parent->addChild(label, 1000);
    } else {
        const Size size = m_character->contentSize();
        label->setPosition(size.width / 2, size.height / 2);
        m_character->addChild(label);
    }
    // A random offset, so that the numbers of several hits don't cover one another.
    const auto distance = static_cast<float>(50 * randomReal());
    // A random value of 0 gives 30 degrees and 0.5 gives 60; towards 1 the angle grows ever faster
    // and passes whole turns, so the way can point in any direction.
    const double angle = std::numbers::pi / 6 / (1 - randomReal());
    const Point way{distance * static_cast<float>(std::cos(angle)),
                    distance * static_cast<float>(std::sin(angle))};
    const Point end = label->position() + way;
    label->setScale(0.1f);
    // Growing and moving both take 0.2 seconds, side by side. The text has faded after 1.2
    // seconds, before the 1.7 passed to `auto_remove_node`.
    label->runAction(sequence({scaleTo(0.1f, 2.5f), scaleTo(0.1f, 1), delay(0.5f), fadeOut(0.5f)}));
    // The random way may lead out of the window, so the end is limited as well as the start.
    label->runAction(moveTo(0.2f, parent ? inWindow(end, width, 0) : end));
    auto_remove_node(label, 1.7f);
}

void HeroCard::showDodge() {
    showInfo(LocalizedText("battle_miss"), "shanbi.fnt", 5, parent());
}

void HeroCard::showNotHit() {
    showInfo(LocalizedText("battle_not_hit"), "shanbi.fnt", 5, parent());
}

void HeroCard::showOtherTip(const std::string& text) {
    if (!parent())
        return;
    const auto label = TextLabel::make(text, "Arial", 60);
    label->setOutline(kInk, 6);
    label->setScale(0.5f);
    label->setPosition(inWindow(position(), label->boundingBox().width));
    label->setOpacity(0);
    parent()->addChild(label, 100);
    label->runAction(sequence({rise(), removeSelf()}));
}

void HeroCard::showSkillTip(const S_SkillConfig* skill) {
    if (!skill || !parent())
        return;
    constexpr float kScale = 0.5f;
    auto tip = create<Node>();
    tip->setScale(kScale);
    const auto name = TextLabel::make(skill->name, "Arial", 60);
    const auto icon = Sprite::fromFile(skill->icon);
    const float iconWidth = icon ? icon->contentSize().width : 0;
    tip->setPosition(inWindow(position(), (name->contentSize().width + iconWidth) * kScale));
    // Centres icon and name as a pair: with an icon 60 wide and a name 200 wide, the name is at 30
    // and spans -70 to 130, and the icon is at -100 and spans -130 to -70.
    name->setPositionX(iconWidth / 2);
    if (icon)
        icon->setPositionX(-name->contentSize().width / 2);
    // The parts do the fading and `tip` does the movement. Both sequences last 1.5 seconds and
    // must keep the same times, or the tip is removed before it has faded.
    for (const Ref<Node>& part :
         {Ref<Node>(create_sprite("jinengbeijing_png")), Ref<Node>(icon), Ref<Node>(name)})
        if (part) {
            part->setOpacity(0);
            part->runAction(sequence({delay(0.5f), fadeIn(0.1f), delay(0.8f), fadeOut(0.1f)}));
            tip->addChild(part);
        }
    parent()->addChild(tip, 100);
    tip->runAction(
        sequence({delay(0.5f), moveBy(0.1f, {0, kRise}), delay(0.8f), moveBy(0.1f, {0, 20}), removeSelf()}));
}

void HeroCard::showBuffTip(const S_BuffConfig* buff) {
    if (!buff || !parent() || (buff->good_or_bad != kGood && buff->good_or_bad != kBad))
        return;
    const auto label =
        BitmapLabel::make(buff->name, buff->good_or_bad == kGood ? "blue_ftt.fnt" : "red_ftt.fnt");
    if (!label)
        return;
    // Shows the names of several buffs one after the other.
    const auto wait = static_cast<float>(m_buffTipsPending++);
    label->setPosition(inWindow(position(), label->contentSize().width));
    label->setOpacity(0);
    parent()->addChild(label, 100);
    // Three buffs at once wait 0, 1 and 2 seconds; a finished text lowers the count again. The
    // count rises after the check of the label, since a missing label would never lower it. The
    // label belongs to the card's parent and can outlive the card, hence the weak pointer.
    label->runAction(sequence({delay(wait), rise(), call([card = Weak<HeroCard>(this)] {
                                   if (card)
                                       card->m_buffTipsPending = std::max(0, card->m_buffTipsPending - 1);
                               }),
                               removeSelf()}));
}

void HeroCard::showMultiKill(unsigned kills) {
    constexpr struct {
        const char* picture;
        int sound;
    } kPictures[] = {{"doublekill_png", kDoubleKillSound},
                     {"triplekill_png", 0},
                     {"killingspree_png", 0},
                     {"runaway_png", 0},
                     {"perfectkill_png", kPerfectKillSound}};
    // Other numbers take row 0 for the picture and play no sound, which keeps the index within the
    // table.
    const bool known = kills >= 2 && kills <= 6;
    const auto picture = create_sprite(kPictures[known ? kills - 2 : 0].picture);
    if (known)
        playSound(kPictures[kills - 2].sound);
    if (!picture || !m_parentLayer)
        return;
    picture->setPosition(inWindow(position(), picture->contentSize().width, 50));
    m_parentLayer->addChild(picture, 3000);
    picture->runAction(sequence({moveBy(0.1f, {0, 50}), delay(0.3f), fadeOut(0.2f), removeSelf()}));
}

// A second call replaces the mark. It hangs on the card and not on `m_character`, so it stays
// still while motions shake the picture.
void HeroCard::MarkTeamLeader() {
    if (m_leaderMark)
        m_leaderMark->removeFromParent();
    m_leaderMark = create_sprite("my_captain_png");
    if (!m_leaderMark)
        return;
    m_leaderMark->setScale(0.8f);
    m_leaderMark->setAnchor({0, 1});
    m_leaderMark->setPosition(-30, -125);
    addChild(m_leaderMark);
}

// --- buffs

void HeroCard::addBuff(const BuffEffect& buff) {
    const S_BuffConfig* const row = buffRow(buff.buff_config_id);
    if (m_hasDead || !report(row != nullptr, "the buffs of a battle are in the table"))
        return;
    // The sets and animations are keyed by `buff_uid` and not by the table row, so two buffs of
    // the same row can end separately.
    m_buffs.push_back(buff);
    if (row->good_or_bad == kGood)
        m_goodBuffs.insert(buff.buff_uid);
    else if (row->good_or_bad == kBad)
        m_badBuffs.insert(buff.buff_uid);
    // `kFigure` has no branch, because `showBuffDisplay` finds the picture through `m_buffs`.
    if (row->buff_type == kAnimation) {
        const auto animation = CreateAnimation(LookupAnimationConfigByID(row->animate_id));
        if (!animation)
            return;
        const Size size = m_character->contentSize();
        animation->setPosition(size.width / 2, size.height / 2);
        m_character->addChild(animation, 11);
        // A new `buff_uid` starts with a null entry. If one comes again, its old animation must
        // leave the card here, since `clearBuff` could no longer reach it.
        if (const auto before = std::exchange(m_buffAnimations[buff.buff_uid], animation))
            before->removeFromParent();
    } else if (row->buff_type == kStealth) {
        m_stealthBuffs.insert(buff.buff_uid);
    }
    showBuffTip(row);
    showBuffDisplay();
}

void HeroCard::clearBuff(const BuffEffect& buff) {
    const std::uint32_t uid = buff.buff_uid;
    std::erase_if(m_buffs, [uid](const BuffEffect& one) { return one.buff_uid == uid; });
    for (auto* set : {&m_goodBuffs, &m_badBuffs, &m_stealthBuffs})
        set->erase(uid);
    if (const auto animation = m_buffAnimations.find(uid); animation != m_buffAnimations.end()) {
        animation->second->removeFromParent();
        m_buffAnimations.erase(animation);
    }
    showBuffDisplay();
}

// `deadAnimate` calls this while `m_lifeStatus` still has its old value, so a card that was alive
// gets its own picture back before a cross can replace it.
void HeroCard::clearAllBuffs() {
    m_buffs.clear();
    for (auto* set : {&m_goodBuffs, &m_badBuffs, &m_stealthBuffs})
        set->clear();
    for (const auto& [uid, animation] : m_buffAnimations)
        animation->removeFromParent();
    m_buffAnimations.clear();
    showBuffDisplay();
}

// Does nothing for a fallen card, whose picture may be a cross: a buff's end must not remove the cross.
void HeroCard::showBuffDisplay() {
    if (m_lifeStatus != 0)
        return;
    setFigure(figurePicture());
    // Found by its tag, so that a redraw doesn't pile up icons.
    m_superCard->removeChildByTag(kBuffIcon);
    const char* const key = m_goodBuffs.empty()  ? m_badBuffs.empty() ? nullptr : "badBuffPic_png"
                            : m_badBuffs.empty() ? "goodBuffPic_png"
                                                 : "goodbadBuffPic_png";
    const auto icon = key ? create_sprite(key) : nullptr;
    if (icon) {
        icon->setPosition(0, -m_superCard->plateSize().height / 2 - 270);
        m_superCard->addChild(icon, 10, kBuffIcon);
    }
    if (Node* const figure = m_superCard->GetFigure())
        figure->setOpacity(m_stealthBuffs.empty() ? 255 : kStealthOpacity);
}

// The picture set by the newest buff that changes the figure, else the card's own picture.
std::string HeroCard::figurePicture() const {
    // If a figure buff, a stealth buff and another figure buff arrive in this order, the third
    // sets the picture; once it ends, the first does so again.
    for (auto buff = m_buffs.rbegin(); buff != m_buffs.rend(); ++buff)
        if (const S_BuffConfig* row = buffRow(buff->buff_config_id); row && row->buff_type == kFigure)
            return row->change;
    const S_CardConfig* const config =
        CardConfig::GetInstance()->FindCardConfig(static_cast<int>(m_card.configId));
    return config ? config->m_image : "";
}

void HeroCard::setFigure(const std::string& picture) {
    if (auto* const figure = dynamic_cast<Sprite*>(m_superCard->GetFigure()))
        figure->setFile(picture);
}
