// One side of the battle field.
#include "Classes/battle/CombatFieldManager.h"

#include <algorithm>
#include <cmath>

#include "Classes/battle/BattleLayer.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/ui/SuperCard.h"
#include "engine/action.h"
#include "engine/director.h"
#include "engine/touch.h"
#include "share/include/GlobalConfig.h"

namespace {

// Keeps the slots of one side, with their places, scales, touch areas and the cards that stand on
// them. The slots are built once from sprites; cards are then loaded into them, looked up by id,
// or dragged from one to another. A slot's index is also its place in `m_fields` and in the
// callers' lists of ids, so an exchange has to change both. Touch handling shares the source slot
// and two flags, which are set when a touch begins and settled when it ends or is cancelled.
constexpr int kSlots = 9, kBackRow = 6;
constexpr int kDraggedZ = kOverRaisedOrder;  // above the bars and the button "Forward" too
constexpr float kEmbattleScale = 0.4f, kBossStep = 50;

// Rows count from the bottom of the screen: 1 is the player's back row, 6 the enemy's.
float rowScale(int slot, bool isUpper) {
    // Slots count from the middle of the screen outwards. The player's slots 0 to 2 are row 3 and
    // 6 to 8 row 1; the enemy's slots 0 to 2 are row 4 and 6 to 8 row 6.
    const int row = isUpper ? 4 + slot / 3 : 3 - slot / 3;
    return GlobalConfig::GetInstance()->FindByKeyAsFloat(formatText("battle_row%d_scale", row));
}

// The area that a card in this slot covers.
Rect placeOfCard(const COMBAT_FIELD& field, float scale) {
    // A field's position is the middle of its card, so the corner of the area lies half a size
    // away.
    const Size size = SuperCard::kSize * scale;
    return {field.position - Point{size.width, size.height} * 0.5f, size};
}

float distance(Point a, Point b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

}  // namespace

// Returns null for an empty list, and ignores sprites after the ninth. A null sprite still takes
// up a slot, with default geometry, so that later slots keep their index.
std::unique_ptr<CombatFieldManager> CombatFieldManager::createWithSpriteArray(
    const std::vector<Ref<Sprite>>& sprites, bool mapZ) {
    if (sprites.empty())
        return nullptr;
    auto manager = std::make_unique<CombatFieldManager>();
    for (std::size_t i = 0; i < sprites.size() && i < kSlots; ++i) {
        const int slot = static_cast<int>(i);
        COMBAT_FIELD field{.index = slot, .z = mapZ ? mappingZorder(slot) : slot + 1, .sprite = sprites[i]};
        if (field.sprite) {
            field.position = field.sprite->position();
            // The side isn't passed in: it follows from whether the sprite stands above the middle
            // of the design height.
            const bool isUpper = field.position.y > director().designSize().height / 2;
            field.rowScale = rowScale(slot, isUpper);
            field.touchArea = field.sprite->boundingBox();
            if (!isUnusedPos(static_cast<unsigned>(slot)))
                field.touchArea = field.touchArea.united(placeOfCard(field, field.rowScale));
            // A boss in the back row stands 50 further from the middle: an upper slot 7 at y 800
            // gives 850, a lower one at 200 gives 150. In slots 0 to 5 both positions are the
            // same.
            field.bossPosition = field.position + Point{0, slot < kBackRow ? 0
                                                           : isUpper       ? kBossStep
                                                                           : -kBossStep};
        }
        manager->m_fields.push_back(std::move(field));
    }
    return manager;
}

// Front slots get higher orders than those behind them, so that nearer rows overlap farther ones:
// slot 2 has 9, slot 5 has 6, slot 7 has 2. Slots 1, 4, 6 and 8 get 0, as does an index out of
// range.
int CombatFieldManager::mappingZorder(int slot) {
    constexpr int kOrders[] = {7, 0, 9, 4, 0, 6, 0, 2, 0};
    return slot >= 0 && slot < kSlots ? kOrders[slot] : 0;
}

void CombatFieldManager::setCanControl(bool can) {
    m_canControl = can;
    // Ends a drag in progress, or the card would stay where the finger had brought it.
    if (!can)
        onTouchCancelled();
}

// --- cards

void CombatFieldManager::loadCardsWithIdArrayAndManager(const std::vector<std::uint32_t>& ids,
                                                        const ByIDManager<CardData, true>& cards,
                                                        Node* parent, const std::vector<BossCard>& bosses,
                                                        bool isEnemy) {
    // The list needs exactly one id for each slot. Otherwise nothing is loaded, and the cards
    // already there stay.
    if (ids.size() != m_fields.size() || !parent)
        return;
    m_parent = parent;
    for (std::size_t i = 0; i < ids.size(); ++i) {
        const bool isBoss = std::ranges::find(bosses, ids[i], &BossCard::card_id) != bosses.end();
        loadCardWithIdxAndId(static_cast<int>(i), ids[i], cards, parent, isBoss, isEnemy);
    }
}

void CombatFieldManager::loadCardWithIdxAndId(int slot, std::uint32_t cardId,
                                              const ByIDManager<CardData, true>& cards, Node* parent,
                                              bool isBoss, bool isEnemy) {
    COMBAT_FIELD& field = m_fields[static_cast<std::size_t>(slot)];
    // The old card goes first, so an id without card data leaves the slot empty.
    unloadCardWithIdx(slot);
    const CardData* const card = cards.GetByID(cardId);
    if (!card || !parent)
        return;
    const Ref<HeroCard> actor = HeroCard::createWithCardData(*card, parent);
    if (!actor)
        return;
    m_parent = parent;
    actor->setIsEnemy(isEnemy);
    actor->setIsBoss(isBoss);
    // `getCardPosById` makes the same choice between the two positions, so both must change
    // together.
    actor->setPosition(isBoss ? field.bossPosition : field.position);
    actor->setCardScale(isBoss ? GlobalConfig::GetInstance()->FindByKeyAsFloat("battle_boss_scale")
                               : field.rowScale);
    parent->addChild(actor, field.z);
    field.card = actor;
}

void CombatFieldManager::unloadCards() {
    for (const COMBAT_FIELD& field : m_fields)
        unloadCardWithIdx(field.index);
}

void CombatFieldManager::unloadCardWithIdx(int slot) {
    // The slot is emptied first, while the local reference keeps the card alive until it has left
    // its parent.
    if (const Ref<HeroCard> card = std::exchange(m_fields[static_cast<std::size_t>(slot)].card, nullptr))
        card->removeFromParent();
}

// --- look-ups

const COMBAT_FIELD* CombatFieldManager::getCombatFiledById(std::uint32_t cardId) const {
    const auto found = std::ranges::find_if(m_fields, [cardId](const COMBAT_FIELD& field) {
        // 0 stands for an empty slot in the lists of ids, so it never matches a card.
        return cardId != 0 && field.card && field.card->getCardData().id == cardId;
    });
    return found == m_fields.end() ? nullptr : &*found;
}

const COMBAT_FIELD* CombatFieldManager::getCombatFieldByFieldIdx(int slot) const {
    return slot >= 0 && static_cast<std::size_t>(slot) < m_fields.size()
               ? &m_fields[static_cast<std::size_t>(slot)]
               : nullptr;
}

HeroCard* CombatFieldManager::getCardById(std::uint32_t cardId) const {
    const COMBAT_FIELD* const field = getCombatFiledById(cardId);
    return field ? field->card.get() : nullptr;
}

std::optional<int> CombatFieldManager::getCardFieldIdxById(std::uint32_t cardId) const {
    const COMBAT_FIELD* const field = getCombatFiledById(cardId);
    return field ? std::optional(field->index) : std::nullopt;
}

std::optional<Point> CombatFieldManager::getCardPosById(std::uint32_t cardId) const {
    const COMBAT_FIELD* const field = getCombatFiledById(cardId);
    if (!field)
        return std::nullopt;
    // A field found by card id always has a card, so it needs no check here.
    return field->card->getIsBoss() ? field->bossPosition : field->position;
}

float CombatFieldManager::distanceBetweenTwoField(int a, int b) const {
    const COMBAT_FIELD *const first = getCombatFieldByFieldIdx(a), *const second =
                                                                       getCombatFieldByFieldIdx(b);
    // Measures between the slots and not the cards, so a boss's shifted place doesn't count. A
    // slot that doesn't exist gives 0, the same as two equal slots.
    return first && second ? distance(first->position, second->position) : 0;
}

// --- changing the formation

void CombatFieldManager::exchangeCardIdFromTo(int a, int b, std::vector<std::uint32_t>& ids, bool rescale,
                                              float seconds) {
    if (a == b || !getCombatFieldByFieldIdx(a) || !getCombatFieldByFieldIdx(b))
        return;
    const auto from = static_cast<std::size_t>(a), to = static_cast<std::size_t>(b);
    // The ids are swapped only if the list reaches both slots; the cards change places in either
    // case.
    if (from < ids.size() && to < ids.size())
        std::swap(ids[from], ids[to]);
    // One of the slots may be empty: the swap then just moves the other's card.
    std::swap(m_fields[from].card, m_fields[to].card);
    exchangeCardPos(a, b, seconds, rescale);
}

// Moves the cards to the slots that hold them now, so the exchange itself must already be done.
// `putBack` passes the same slot twice to return a single card.
void CombatFieldManager::exchangeCardPos(int a, int b, float seconds, bool rescale) {
    for (const int slot : {a, b}) {
        const COMBAT_FIELD& field = m_fields[static_cast<std::size_t>(slot)];
        if (!field.card)
            continue;
        if (seconds > 0)
            field.card->runAction(moveTo(seconds, field.position));
        else
            field.card->setPosition(field.position);
        // Needed after a drag too, which raised the card above the bars.
        field.card->setZ(field.z);
        if (rescale)
            field.card->setCardScale(field.rowScale);
    }
}

void CombatFieldManager::delCardIdFromIdArray(int slot, std::vector<std::uint32_t>& ids) {
    // Only the list changes: the card stays on the field until its slot is unloaded.
    if (slot >= 0 && static_cast<std::size_t>(slot) < ids.size())
        ids[static_cast<std::size_t>(slot)] = 0;
}

bool CombatFieldManager::onTouchBegan(const Touch& touch, const std::vector<std::uint32_t>&) {
    // A second finger is refused during a drag, because there is only one source slot to remember.
    if (m_touching || !m_canControl)
        return false;
    m_dragSource = slotAt(touch.point());
    m_moved = false;
    // Outside the slots the source is -1 and the touch isn't taken, so the later handlers can use
    // the source as an index.
    m_touching = m_dragSource >= 0;
    return m_touching;
}

void CombatFieldManager::onTouchMove(const Touch& touch, const std::vector<std::uint32_t>&) {
    if (!m_touching)
        return;
    // Tells a drag from a tap, which leaves the formation as it is.
    m_moved = true;
    const Ref<HeroCard>& card = m_fields[static_cast<std::size_t>(m_dragSource)].card;
    if (card) {
        card->setZ(kDraggedZ);
        card->setPosition(card->position() + touch.step());
    }
}

void CombatFieldManager::onTouchEnd(const Touch& touch, std::vector<std::uint32_t>& ids, bool rescale) {
    // The touch ends here whatever follows. A drag exchanges cards only between two different
    // slots that are both in use; in all other cases the card returns.
    if (!std::exchange(m_touching, false) || !m_moved)
        return;
    const int target = slotAt(touch.point());
    if (target >= 0 && target != m_dragSource && !isUnusedPos(static_cast<unsigned>(target)) &&
        !isUnusedPos(static_cast<unsigned>(m_dragSource)))
        exchangeCardIdFromTo(m_dragSource, target, ids, rescale, 0);
    else
        putBack();
}

void CombatFieldManager::onTouchCancelled() {
    if (std::exchange(m_touching, false) && m_moved)
        putBack();
}

void CombatFieldManager::putBack() {
    exchangeCardPos(m_dragSource, m_dragSource, 0, false);
}

// Cards are larger than their slots and overlap: the slot whose middle is nearest counts.
int CombatFieldManager::slotAt(Point point) const {
    // Stays -1 if no area contains the point. At equal distances the lower index wins, because a
    // later slot must be strictly nearer.
    int slot = -1;
    for (const COMBAT_FIELD& field : m_fields)
        if (field.touchArea.contains(point) &&
            (slot < 0 || distance(point, field.position) <
                             distance(point, m_fields[static_cast<std::size_t>(slot)].position)))
            slot = field.index;
    return slot;
}

// --- the whole side

void CombatFieldManager::March() {
    // Odd slots are given half a step's time and even ones 0, so neighbours in a row differ.
    for (const COMBAT_FIELD& field : m_fields)
        if (field.card)
            field.card->March(field.index % 2 == 1 ? one_step_time / 2 : 0);
}

// Does nothing without a team, or if its leader has no card on this side.
void CombatFieldManager::MarkTeamLeader(const OneTeam* team) {
    if (HeroCard* const leader = team ? getCardById(team->leaderCardId) : nullptr)
        leader->MarkTeamLeader();
}

void CombatFieldManager::ScaleForEmbattle() {
    for (COMBAT_FIELD& field : m_fields)
        if (field.card) {
            field.card->setCardScale(kEmbattleScale);
            // The area only grows: it keeps what it covered before and adds the card at its new
            // scale.
            field.touchArea = field.touchArea.united(placeOfCard(field, kEmbattleScale));
        }
}

// Matches by place and not by id, so the list must have the order of the slots. Empty slots are
// passed over, but still use up their entry.
void CombatFieldManager::ResetHealthPoint(const std::vector<BattleCardData>& cards) {
    for (std::size_t i = 0; i < m_fields.size() && i < cards.size(); ++i)
        if (const Ref<HeroCard>& card = m_fields[i].card) {
            card->setFullLife(cards[i].card_data.life);
            card->modifLifeBar(static_cast<int>(cards[i].max_life));
        }
}

void CombatFieldManager::ResetLifeStatus(bool isOwnSide) {
    for (const COMBAT_FIELD& field : m_fields) {
        if (!field.card)
            continue;
        const bool lives = field.card->getCurrentLife() > 0;
        if (!lives)
            field.card->setLifeStatus(1, isOwnSide);
        // Also shows the figure of a living card again, so a call after lives were restored brings
        // back figures hidden earlier.
        if (Node* const figure = field.card->GetSuperCard()->GetFigure())
            figure->setVisible(lives);
    }
}
