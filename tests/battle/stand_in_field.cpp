// Stands in for the battle field: cards that only remember what was done to them. It goes when the real ones
// have come.
#include "Classes/battle/BattleLayer.h"
#include "Classes/core/PlayerState.h"

// Keeps a battle's cards as plain state: life, status, drop and buffs, without any animation.
// BattleLayer::init lays out nine places for each side, and setFormationAndInitCombatField turns
// them into two fields and puts a card into each slot that has one. Look-ups by card id search the
// own field first, then the enemy's. They use both fields without a check, so the formation must
// be set before the first look-up.
bool BattleLayer::m_isPVEBattle = true;

// --- HeroCard
Ref<HeroCard> HeroCard::createWithCardData(const CardData& card, Node* stage) {
    // Returns null for a card without an id or without life, so callers must expect an empty slot.
    auto actor = create<HeroCard>();
    return actor->initWithCardData(card, stage) ? actor : nullptr;
}
bool HeroCard::initWithCardData(const CardData& card, Node*) {
    m_card = card;
    m_currentLife = static_cast<int>(card.life);
    return card.id != 0 && card.life != 0;
}
// The number is the new life, not the loss: 700 leaves the card at 700 whatever it had before.
// Recovering and critical hits work the same way.
void HeroCard::ChangeLifeForAttack(int life, int) {
    m_currentLife = life;
}
void HeroCard::ChangeLifeForRecover(int life, int) {
    m_currentLife = life;
}
void HeroCard::showCirt(int life, int) {
    m_currentLife = life;
}
// Status 1 is death and is final. A change from 0 to 2 returns 1, and so does one from 2 to 1,
// which also marks the card dead; after that, each call returns 0 and changes nothing.
float HeroCard::setLifeStatus(unsigned status, bool) {
    if (m_lifeStatus == status || m_lifeStatus == 1)
        return 0;
    m_lifeStatus = status;
    m_hasDead = status == 1;
    return 1;
}
// A null drop changes nothing, and once a card has a drop it keeps it.
void HeroCard::startDrop(const DeadDrop* drop, float) {
    m_hasDrop = m_hasDrop || drop;
}
// Doesn't look for a buff with the same uid, so giving one twice stores it twice.
void HeroCard::addBuff(const BuffEffect& buff) {
    m_buffs.push_back(buff);
}
// Only the uid decides. All entries with it go, and an unknown uid does nothing.
void HeroCard::clearBuff(const BuffEffect& buff) {
    std::erase_if(m_buffs, [&](const BuffEffect& own) { return own.buff_uid == buff.buff_uid; });
}
// From here to resetCardPosAndAngle the functions are empty: the player may call them, but they
// leave no trace on the card.
void HeroCard::showSkillTip(const S_SkillConfig*) {}
void HeroCard::showDodge() {}
void HeroCard::showNotHit() {}
void HeroCard::showMultiKill(unsigned) {}
void HeroCard::SkillReadyAct(float) {}
void HeroCard::normalAttackAct(float) {}
void HeroCard::normalBulletAttackAct(float) {}
void HeroCard::skillAttackAct(float) {}
void HeroCard::laserBeAttackAct(float) {}
void HeroCard::normalBeHurtAct(float) {}
void HeroCard::critAct(float) {}
void HeroCard::dodgeAct(float) {}
void HeroCard::resetCardPosAndAngle() {}

// --- CombatFieldManager
std::unique_ptr<CombatFieldManager> CombatFieldManager::createWithSpriteArray(
    const std::vector<Ref<Sprite>>& sprites, bool) {
    auto field = std::make_unique<CombatFieldManager>();
    // The index is the number of slots so far and z is one more, so the first slot gets 0 and 1,
    // the ninth 8 and 9. Only the sprite's position is kept.
    for (const auto& sprite : sprites)
        field->m_fields.push_back({.index = static_cast<int>(field->m_fields.size()),
                                   .z = static_cast<int>(field->m_fields.size()) + 1,
                                   .position = sprite->position()});
    return field;
}
// An id without card data leaves the slot empty. The slot must be one of those made from the
// sprites, as it isn't checked.
void CombatFieldManager::loadCardWithIdxAndId(int slot, std::uint32_t cardId,
                                              const ByIDManager<CardData, true>& cards, Node* parent, bool,
                                              bool) {
    COMBAT_FIELD& field = m_fields[static_cast<std::size_t>(slot)];
    const CardData* card = cards.GetByID(cardId);
    field.card = card ? HeroCard::createWithCardData(*card, parent) : nullptr;
    if (field.card) {
        field.card->setPosition(field.position);
        parent->addChild(field.card, field.z);
    }
}
// Id 0 stands for no card and is never found. The pointer leads into this manager's list, so it is
// good only until a new formation replaces the manager.
const COMBAT_FIELD* CombatFieldManager::getCombatFiledById(std::uint32_t cardId) const {
    for (const COMBAT_FIELD& field : m_fields)
        if (cardId != 0 && field.card && field.card->getCardData().id == cardId)
            return &field;
    return nullptr;
}

// --- BattleLayer
bool BattleLayer::init() {
    // Three columns at x 160, 320 and 480, and three rows 120 apart that lead away from the
    // middle. Slot 7 is in column 1 and row 2: at (320, 210) on the own side and (320, 930) on the
    // enemy's.
    for (int slot = 0; slot < 9; ++slot) {
        const float x = 160.0f + 160.0f * static_cast<float>(slot % 3);
        const float row = 120.0f * static_cast<float>(slot / 3);
        m_SelfSlots.push_back(create<Sprite>());
        m_SelfSlots.back()->setPosition(x, 450 - row);
        m_EnemySlots.push_back(create<Sprite>());
        m_EnemySlots.back()->setPosition(x, 690 + row);
    }
    return true;
}
void BattleLayer::bind(Bindings&) {}
void BattleLayer::onEnter() {
    Layer::onEnter();
}
// Both lists need at least nine ids, one for each slot.
void BattleLayer::setFormationAndInitCombatField(std::vector<std::uint32_t> self,
                                                 std::vector<std::uint32_t> enemy) {
    m_SelfFieldMgr = CombatFieldManager::createWithSpriteArray(m_SelfSlots, false);
    m_EnemyFieldMgr = CombatFieldManager::createWithSpriteArray(m_EnemySlots, true);
    for (int slot = 0; slot < 9; ++slot) {
        const auto index = static_cast<std::size_t>(slot);
        m_SelfFieldMgr->loadCardWithIdxAndId(slot, self[index], in_battle_my_card_data_manager, this, false,
                                             false);
        m_EnemyFieldMgr->loadCardWithIdxAndId(slot, enemy[index], in_battle_enemy_card_data_manager, this,
                                              false, true);
    }
}
const COMBAT_FIELD* BattleLayer::getCombatFiled(std::uint32_t cardId) const {
    const COMBAT_FIELD* field = m_SelfFieldMgr->getCombatFiledById(cardId);
    return field ? field : m_EnemyFieldMgr->getCombatFiledById(cardId);
}
HeroCard* BattleLayer::GetHeroCard(std::uint32_t cardId) const {
    const COMBAT_FIELD* field = getCombatFiled(cardId);
    return field ? field->card.get() : nullptr;
}
// Gives the place of the slot, not where the card happens to be, and nothing for an id that isn't
// on the field.
std::optional<Point> BattleLayer::getPosOfCardId(std::uint32_t cardId) const {
    const COMBAT_FIELD* field = getCombatFiled(cardId);
    return field ? std::optional(field->position) : std::nullopt;
}
// Also false for an id that is on neither side.
bool BattleLayer::isSelfCard(std::uint32_t cardId) const {
    return m_SelfFieldMgr->getCombatFiledById(cardId) != nullptr;
}
void BattleLayer::showKillRecord(const KillRecord&) {}
void BattleLayer::setRound(const std::string& text) {
    // The label is made at the first call; later calls only change its text.
    if (!m_round)
        m_round = create<BitmapLabel>();
    m_round->setText(text);
}
void BattleLayer::showBattleMask(bool) {}
