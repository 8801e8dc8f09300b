// The layer on which every battle is shown.
#include "Classes/battle/BattleLayer.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/ui/SuperCard.h"
#include "engine/action.h"
#include "engine/particles.h"
#include "engine/touch.h"
#include "share/include/BattleEffectConfig.h"

namespace {

// Draws the battlefield with its two sides of nine slots, and the life bars, kill count, loot
// counters and names around it. `init` loads the layout, which fills the members through `bind`;
// `setFormationAndInitCombatField` then builds a manager for each side. Until that has happened
// the managers are null, which the methods that use them check. Card lookups, dragging and life
// totals all go through these managers, while button presses are passed on to the delegate.
constexpr float kBarWidth = 246, kBarHeight = 22, kBarSeconds = 0.1f;

// Both measures are used as divisors when a bar is scaled, so they are at least 1: a bar without a
// picture doesn't cause a division by zero.
Size pictureOf(const Sprite& bar) {
    return {std::max(1.0f, bar.contentSize().width), std::max(1.0f, bar.contentSize().height)};
}

}  // namespace

// Shared by all layers of this class, so a value that is set once also holds for the next battle
// until it is changed.
bool BattleLayer::m_isPVEBattle = true;

void BattleLayer::bind(Bindings& file) {
    // The order must match the counters' indexes, such as `kCards` and `kGold`, since the position
    // in this list decides which label a counter gets. The strings are keys of the layout and
    // can't be respelled here alone.
    constexpr const char* kCounters[kCounterCount] = {"CardCount",      "ScrapCount",           "item",
                                                      "EquipmentCount", "EquipmentDesignCount", "GlodCount"};
    for (int i = 0; i < kCounterCount; ++i)
        file.member(kCounters[i], m_counters[i].label);
    file.member("bars", m_bars);
    file.member("wave", m_wave);
    file.member("round", m_round);
    // The lists get their full size before the loop, because each binding needs an element that
    // already exists.
    m_SelfSlots.resize(9);
    m_EnemySlots.resize(9);
    for (std::size_t slot = 0; slot < 9; ++slot) {
        file.member(formatText("SelfCombatFieldBg%d", slot), m_SelfSlots[slot]);
        file.member(formatText("EnemyCombatFieldBg%d", slot), m_EnemySlots[slot]);
    }
    file.member("life_bar_1", m_SelfLifeBar);
    file.member("life_bar_2", m_EnemyLifeBar);
    file.member("ForwardButton", m_ForwardBtn);
    file.member("speedup_btn", m_SpeedupBtn);
    file.member("skip_btn", m_AutoBtn);
    file.member("skipEnd_btn", m_SkipBtn);
    // The first two belong to the left name and the last two to the right one, each as shadow and
    // text; `SetName` relies on this order.
    constexpr const char* kNames[] = {"name_shadow_1", "name_1", "name_shadow_2", "name_2"};
    for (std::size_t i = 0; i < m_names.size(); ++i)
        file.member(kNames[i], m_names[i]);

    // Looks up the delegate at the moment of the press, so it may be set after the layout is
    // loaded. Without a delegate, a press does nothing.
    const auto press = [&](const char* handler, void (BattleLayerDelegate::*handle)()) {
        file.button(handler, [this, handle] {
            if (m_delegate)
                (m_delegate.get()->*handle)();
        });
    };
    press("OnForwardBtnClicked", &BattleLayerDelegate::OnForwardBtnClicked);
    press("speedup_btn_click", &BattleLayerDelegate::OnSpeedupBtnClicked);
    press("skip_btn_click", &BattleLayerDelegate::OnAutoBtnClicked);
    press("skipEndCallback", &BattleLayerDelegate::OnSkipBtnClicked);
}

bool BattleLayer::init() {
    // Comes first, since it fills `m_bars` and the other members that the following steps use.
    loadDesignerFile(*this, "fight_ui2_ccbi");
    // moves the bars out of the layout's root, which lies below the cards
    m_bars->removeFromParent();
    addChild(m_bars, kBarsOrder);
    listenToTouches(0, true);
    const Size window = contentSize();
    m_mask = create_sprite("gray_mask_png");
    if (m_mask) {
        m_mask->setPosition(window.width / 2, window.height / 2);
        m_mask->setVisible(false);
        addChild(m_mask, kMaskOrder);
    }
    // The places from which the kill texts start or at which they come to rest, measured from the
    // middle of the window's height: in a window 960 high, "KILL" is at 480 + 316 = 796.
    m_killHome = {110, window.height / 2 + 316};
    m_killCountHome = {138, window.height / 2 + 323};
    // Only the picture is loaded here; the labels that use it are made at the first kill.
    loadTextureAhead("7kill.png");
    ShowBattleParticle(pveState().selectMapId, pveState().selectFieldId, g_selected_battle_id);
    return true;
}

// Scales the bars to 246 by 22 whatever the size of their pictures: a picture 123 wide gets a
// horizontal scale of 2. The names stay hidden until `ShowName` is called with true.
void BattleLayer::onEnter() {
    Layer::onEnter();
    for (const auto& bar : {m_SelfLifeBar, m_EnemyLifeBar})
        bar->setScale(kBarWidth / pictureOf(*bar).width, kBarHeight / pictureOf(*bar).height);
    ShowName(false);
}

// Removes everything that `init` has added, so a layer that has been left can't simply be entered
// again.
void BattleLayer::onExit() {
    removeAllChildren();
    Layer::onExit();
}

// --- the two sides

std::unique_ptr<CombatFieldManager> BattleLayer::buildSide(const std::vector<Ref<Sprite>>& slots,
                                                           const std::vector<std::uint32_t>& ids,
                                                           bool isEnemy) {
    // If no manager can be made, the side stays null and is treated as not yet built.
    auto field = CombatFieldManager::createWithSpriteArray(slots, isEnemy);
    if (!field)
        return nullptr;
    // The data of both sides' cards must already be in the two card managers, and the record with
    // the bosses in `g_battle_info`: `setBattleFormation` and `EndBattle` or `EndPVPBattle` have
    // to run before.
    field->loadCardsWithIdArrayAndManager(
        ids, isEnemy ? in_battle_enemy_card_data_manager : in_battle_my_card_data_manager, this,
        g_battle_info.bosses, isEnemy);
    // Only the player's side can be moved.
    field->setCanControl(!isEnemy);
    return field;
}

void BattleLayer::initSelfCombatFieldManager() {
    m_SelfFieldMgr = buildSide(m_SelfSlots, m_SelfFormation, false);
}

void BattleLayer::initEnemyCombatFieldManager() {
    m_EnemyFieldMgr = buildSide(m_EnemySlots, m_EnemyFormation, true);
}

// Stores the formations first, because the two builders read them from the members. Calling it
// again replaces both managers, so pointers got from the old ones must not be kept.
void BattleLayer::setFormationAndInitCombatField(std::vector<std::uint32_t> self,
                                                 std::vector<std::uint32_t> enemy) {
    setSelfFormation(std::move(self));
    setEnemyFormation(std::move(enemy));
    initSelfCombatFieldManager();
    initEnemyCombatFieldManager();
}

// Goes through the slots in order and moves each card from where it stands now to the slot that
// the formation gives it. Ids that are not on the field, such as the 0 of an empty slot, are
// skipped. The exchange gets an empty list instead of `m_SelfFormation`, which the loop is still
// reading.
void BattleLayer::resetSelfCardToFormationPos() {
    if (!m_SelfFieldMgr)
        return;
    std::vector<std::uint32_t> none;
    for (std::size_t slot = 0; slot < m_SelfFormation.size(); ++slot)
        if (const auto now = m_SelfFieldMgr->getCardFieldIdxById(m_SelfFormation[slot]))
            m_SelfFieldMgr->exchangeCardIdFromTo(*now, static_cast<int>(slot), none, true, 0);
}

// Asks the player's side first, then the enemy's. Null means that the card is on neither side or
// that the sides are not built yet.
const COMBAT_FIELD* BattleLayer::getCombatFiled(std::uint32_t cardId) const {
    for (const auto* side : {m_SelfFieldMgr.get(), m_EnemyFieldMgr.get()})
        if (const COMBAT_FIELD* const field = side ? side->getCombatFiledById(cardId) : nullptr)
            return field;
    return nullptr;
}

HeroCard* BattleLayer::GetHeroCard(std::uint32_t cardId) const {
    const COMBAT_FIELD* const field = getCombatFiled(cardId);
    return field ? field->card.get() : nullptr;
}

// A boss has a position of its own, apart from that of its slot. The card needs no null check
// here, since the field was found by its card's id.
std::optional<Point> BattleLayer::getPosOfCardId(std::uint32_t cardId) const {
    const COMBAT_FIELD* const field = getCombatFiled(cardId);
    if (!field)
        return std::nullopt;
    return field->card->getIsBoss() ? field->bossPosition : field->position;
}

bool BattleLayer::isSelfCard(std::uint32_t cardId) const {
    return m_SelfFieldMgr && m_SelfFieldMgr->containsCardId(cardId);
}

// --- the player moves cards by dragging

bool BattleLayer::touchBegan(Touch& touch) {
    // Waits for both sides, though only the player's is asked: no drag can begin while the field
    // is half built.
    return m_SelfFieldMgr && m_EnemyFieldMgr && m_SelfFieldMgr->onTouchBegan(touch, m_SelfFormation);
}

void BattleLayer::touchMoved(Touch& touch) {
    if (m_SelfFieldMgr)
        m_SelfFieldMgr->onTouchMove(touch, m_SelfFormation);
}

void BattleLayer::touchEnded(Touch& touch) {
    if (m_SelfFieldMgr)
        m_SelfFieldMgr->onTouchEnd(touch, m_SelfFormation, true);
}

void BattleLayer::touchCancelled(Touch&) {
    if (m_SelfFieldMgr)
        m_SelfFieldMgr->onTouchCancelled();
}

// --- life

void BattleLayer::updateCombateLifeBar(bool isSelf) {
    // The bar stands for the whole side: the lives of all its cards are added up and compared with
    // the sum of their full lives.
    const CombatFieldManager* const side = (isSelf ? m_SelfFieldMgr : m_EnemyFieldMgr).get();
    const Ref<Sprite>& bar = isSelf ? m_SelfLifeBar : m_EnemyLifeBar;
    if (!side)
        return;
    double current = 0, full = 0;
    for (const COMBAT_FIELD& field : side->fields())
        if (field.card) {
            current += field.card->getCurrentLife();
            full += field.card->getCardData().life;
        }
    // Also covers a side without cards, where both sums are 0: the bar is hidden and the division
    // is never reached.
    bar->setVisible(current > 0);
    // With 300 of 1000 life left, the bar shrinks to 0.3 * 246 = 73.8 wide. Only the width
    // changes; the height is given again because the action sets both scales.
    if (current > 0)
        bar->runAction(scaleTo(kBarSeconds,
                               static_cast<float>(current / full) * kBarWidth / pictureOf(*bar).width,
                               kBarHeight / pictureOf(*bar).height));
}

// Fills both bars without looking at the cards, so the cards' own lives have to be restored
// separately, as by `regainSelfCardLife` or `reviveSelfCard`.
void BattleLayer::resetCombatLifeBar() {
    showCombateLifeBar(true);
    for (const auto& bar : {m_SelfLifeBar, m_EnemyLifeBar})
        bar->runAction(
            scaleTo(kBarSeconds, kBarWidth / pictureOf(*bar).width, kBarHeight / pictureOf(*bar).height));
}

void BattleLayer::showCombateLifeBar(bool shows) {
    for (const auto& bar : {m_SelfLifeBar, m_EnemyLifeBar})
        bar->setVisible(shows);
}

// The common filter for work on the player's cards: passes over empty slots and cards without a
// life bar, and does nothing before the side is built.
template <class F>
void BattleLayer::forSelfCards(F work) {
    if (m_SelfFieldMgr)
        for (const COMBAT_FIELD& field : m_SelfFieldMgr->fields())
            if (field.card && field.card->hasLifeBar())
                work(*field.card);
}

// Leaves fallen cards alone in both directions, so showing the bars again doesn't give one to a
// dead card.
void BattleLayer::showSelfCardLifeBar(bool shows) {
    forSelfCards([shows](HeroCard& card) {
        if (!card.getHasDead())
            card.showLifeBar(shows);
    });
}

void BattleLayer::regainSelfCardLife() {
    forSelfCards([](HeroCard& card) { card.regainLife(); });
}

// Raises the fallen cards and heals the others; buffs end for both. `regainSelfCardLife` only
// heals and leaves buffs in place.
void BattleLayer::reviveSelfCard() {
    forSelfCards([](HeroCard& card) {
        // Checks the status too, since `g_my_card_has_dead` may lack fallen cards that can rise again.
        if (card.getLifeStatus() != 0 || g_my_card_has_dead.contains(card.getCardData().id))
            card.reviveCard();
        else
            card.regainLife();
        card.clearAllBuffs();
    });
}

// --- kills

// Called only at the first kill, since reading the labels' large font would delay the opening of the page.
void BattleLayer::makeKillLabels() {
    // Either label may be missing afterwards, which is why the users of both test them.
    m_kill = BitmapLabel::make("KILL", "7kill.fnt");
    m_killCount = BitmapLabel::make("0", "7kill.fnt");
    if (m_kill)
        m_kill->setScale(0.5f);
    for (const auto& label : {m_kill, m_killCount})
        if (label)
            addChild(label, kOverRaisedOrder);  // above all cards, even those that a big skill raises
}

// The head is tested separately, since there is none when the last killer wasn't on the field.
void BattleLayer::showKillDisplay(bool shows) {
    for (const auto& label : {m_kill, m_killCount})
        if (label)
            label->setVisible(shows);
    if (m_killerHead)
        m_killerHead->setVisible(shows);
}

void BattleLayer::showKillRecord(const KillRecord& kill) {
    constexpr struct {
        int kills, sound;
    } kSounds[] = {{1, kFirstKillSound},
                   {3, kThirdKillSound},
                   {7, kSeventhKillSound},
                   {11, kEleventhKillSound},
                   {15, kFifteenthKillSound}};
    // Only exact counts have a sound: the third kill plays one, the fourth none. This comes before
    // the labels are tested, so the sounds don't depend on the font.
    for (const auto& [kills, sound] : kSounds)
        if (kill.killer_record == kills)
            playSound(sound);
    // Tests the label itself rather than a flag, so a failed attempt is repeated at the next kill.
    if (!m_kill)
        makeKillLabels();
    if (!m_kill || !m_killCount)
        return;
    // The next kill may come while the last one is still animated. The old actions must end and
    // both labels return to fixed places, since the moves below are relative and would otherwise
    // add up.
    m_kill->stopAllActions();
    m_killCount->stopAllActions();
    const bool isOne = kill.killer_record == 1;
    m_kill->setText(isOne ? "KILL" : "KILLS");
    // The label is centred: the longer "KILLS" stands further right, so that it begins where "KILL" does.
    m_kill->setPosition(m_killHome + Point{isOne ? 0.0f : 10.0f, 0});
    showKillDisplay(true);

    m_killCount->setText(formatText("%d", kill.killer_record));
    m_killCount->setOpacity(0);
    m_killCount->setPosition(m_killCountHome + Point{-15, -6});
    // The count stays invisible for 0.3 seconds, as long as "KILL" slides, then appears at once
    // and shakes. The four steps add up to 15 and 6, which cancels the offset of -15 and -6 above,
    // so the count ends exactly at `m_killCountHome`. A changed step needs a matching change in
    // the offset.
    std::vector<Ref<Action>> shake = {delay(0.3f), fadeIn(0)};
    for (const Point step : {Point{27, 9}, Point{-18, 9}, Point{12, -18}, Point{-6, 6}}) {
        shake.push_back(delay(0.05f));
        shake.push_back(moveBy(0, step));
    }
    m_killCount->runAction(sequence(shake));
    // Slides 100 to the right, so "KILL" ends at 210 and "KILLS" at 220.
    m_kill->runAction(elasticInOut(moveBy(0.3f, {100, 0}), 3));
    showKiller(kill.killer);
}

// Shows the killer's head beside the count, if the killer is on the field.
void BattleLayer::showKiller(std::uint32_t cardId) {
    // Takes away the head of the previous kill first, so it also disappears when the new killer
    // isn't found.
    if (m_killerHead)
        m_killerHead->removeFromParent();
    const HeroCard* const killer = GetHeroCard(cardId);
    m_killerHead = killer ? SuperCard::CreateHead(static_cast<int>(killer->getCardData().configId),
                                                  static_cast<int>(killer->getCardData().star))
                          : nullptr;
    if (!m_killerHead)
        return;
    m_killerHead->setScale(0.8f);
    m_killerHead->setPosition(52, contentSize().height / 2 + 303);
    addChild(m_killerHead, kOverRaisedOrder);
    // The head starts transparent and 30 below its final place, then fades in while it rises.
    m_killerHead->setOpacityForEvery(0);
    m_killerHead->RunActionForEvery(fadeIn(0.1f));
    m_killerHead->runAction(moveBy(0.1f, {0, 30}));
    // The flash waits until the head has arrived after 0.1 seconds, lights up at once, fades and
    // removes itself.
    if (const auto flash = create_sprite("killwhite_png")) {
        flash->setOpacity(0);
        m_killerHead->addChild(flash, 20);
        flash->runAction(sequence({delay(0.1f), fadeIn(0), fadeOut(0.3f), removeSelf()}));
    }
}

// --- loot: the total changes at once, the label after the delay

void BattleLayer::count(Counter& counter, unsigned amount, float seconds) {
    // Kept apart from the label, so the total is right even while the label still waits.
    counter.total += amount;
    // At the battle's end, an action would come too late for the picture of the field behind the result.
    if (seconds <= 0)
        return write(counter.label, formatText("%d", counter.total));
    // The total is copied now, so each label change shows the count as of its own loot: 2 and then
    // 3 more show 2 first, then 5. The cast holds because the action runs on the counter's own
    // text label.
    counter.label->runAction(sequence({delay(seconds), callWithNode([total = counter.total](Node* label) {
                                           static_cast<TextLabel*>(label)->setText(formatText("%d", total));
                                       })}));
}

// This method and the five below differ only in the counter they name; a delay of 0 or less writes
// the label at once.
void BattleLayer::upCardCount(unsigned amount, float delay) {
    count(m_counters[kCards], amount, delay);
}
void BattleLayer::upScrapCount(unsigned amount, float delay) {
    count(m_counters[kScraps], amount, delay);
}
void BattleLayer::upItem(unsigned amount, float delay) {
    count(m_counters[kItems], amount, delay);
}
void BattleLayer::upEquipmentCount(unsigned amount, float delay) {
    count(m_counters[kEquipment], amount, delay);
}
void BattleLayer::upEquipmentDesignCount(unsigned amount, float delay) {
    count(m_counters[kDesigns], amount, delay);
}
void BattleLayer::upGoldCount(unsigned amount, float delay) {
    count(m_counters[kGold], amount, delay);
}

// --- texts and decoration

void BattleLayer::setWave(const std::string& text) {
    write(m_wave, text);
}

void BattleLayer::setRound(const std::string& text) {
    write(m_round, text);
}

void BattleLayer::ShowName(bool shows) {
    for (const auto& name : m_names)
        name->setVisible(shows);
}

void BattleLayer::SetName(const std::string& left, const std::string& right) {
    // Writes each name twice, to the shadow and to the text over it; indexes 0 and 1 are the left
    // side.
    for (std::size_t i = 0; i < m_names.size(); ++i)
        write(m_names[i], i < 2 ? left : right);
}

// The marks blink in a cycle of one second while the slots are shown. Their old actions are
// stopped first, so repeated calls don't pile up endless ones.
void BattleLayer::ShowEmbattleSlot(bool shows) {
    for (const auto& slot : m_SelfSlots) {
        slot->setVisible(shows);
        for (const Ref<Node>& mark : slot->children()) {
            mark->stopAllActions();
            if (shows)
                mark->runAction(forever(sequence({fadeIn(0.5f), fadeOut(0.5f)})));
        }
    }
}

// The picture may have failed to load in `init`; the battle then runs without a mask.
void BattleLayer::showBattleMask(bool shows) {
    if (m_mask)
        m_mask->setVisible(shows);
}

// Only the field's id chooses the particles; the other two arguments are ignored. A field without
// an entry gets none. Each call adds to what is there, so a second call would double the effects.
void BattleLayer::ShowBattleParticle(int, int fieldId, int) {
    const S_BattleEffectConfig* const field = BattleEffectConfig::GetInstance()->FindConfig(fieldId);
    if (!field)
        return;
    for (const S_BattleEffectElement& element : field->elements)
        if (const auto particles = Particles::fromFile(element.element_name)) {
            particles->setPosition(static_cast<float>(element.pos_x), static_cast<float>(element.pos_y));
            // The negative order puts the particles behind the children of order 0 and above.
            addChild(particles, -1);
        }
}
