// One side of the battle field: three by three slots, and the cards on them.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "Classes/battle/HeroCard.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/net/records/TeamRecords.h"
#include "engine/sprite.h"
#include "share/include/ByIDManager.h"

// One slot: 0 to 2 are the front row, 6 to 8 the back row.
struct COMBAT_FIELD {
    int index = 0;
    int z = 0;  // drawing order of the card in the slot
    Point position;
    Point bossPosition;
    Ref<Sprite> sprite;
    Rect touchArea;
    Ref<HeroCard> card;
    float rowScale = 1;
};

class CombatFieldManager {
public:
    // Returns null without sprites. `mapZ`: uses the drawing order of the enemy's side.
    static std::unique_ptr<CombatFieldManager> createWithSpriteArray(const std::vector<Ref<Sprite>>& sprites,
                                                                     bool mapZ);
    static int mappingZorder(int slot);
    // Whether the player can drag cards. `false` also puts back a card that is being dragged.
    void setCanControl(bool can);

    // --- cards
    void loadCardsWithIdArrayAndManager(const std::vector<std::uint32_t>& ids,
                                        const ByIDManager<CardData, true>& cards, Node* parent,
                                        const std::vector<BossCard>& bosses, bool isEnemy);
    void loadCardWithIdxAndId(int slot, std::uint32_t cardId, const ByIDManager<CardData, true>& cards,
                              Node* parent, bool isBoss, bool isEnemy);
    void unloadCards();
    void unloadCardWithIdx(int slot);

    // --- look-ups; card id 0 is never found
    const std::vector<COMBAT_FIELD>& fields() const { return m_fields; }
    HeroCard* getCardById(std::uint32_t cardId) const;
    bool containsCardId(std::uint32_t cardId) const { return getCombatFiledById(cardId) != nullptr; }
    const COMBAT_FIELD* getCombatFiledById(std::uint32_t cardId) const;
    const COMBAT_FIELD* getCombatFieldByFieldIdx(int slot) const;
    std::optional<int> getCardFieldIdxById(std::uint32_t cardId) const;
    // The position of the card's slot, even while the card is moving.
    std::optional<Point> getCardPosById(std::uint32_t cardId) const;
    float distanceBetweenTwoField(int a, int b) const;
    float getCardExchangeSpeed() const { return 300; }

    // --- changing the formation; `ids`: the card ids by slot
    void exchangeCardIdFromTo(int a, int b, std::vector<std::uint32_t>& ids, bool rescale, float seconds);
    void exchangeCardPos(int a, int b, float seconds, bool rescale);
    static void delCardIdFromIdArray(int slot, std::vector<std::uint32_t>& ids);
    bool onTouchBegan(const Touch& touch, const std::vector<std::uint32_t>& ids);
    void onTouchMove(const Touch& touch, const std::vector<std::uint32_t>& ids);
    void onTouchEnd(const Touch& touch, std::vector<std::uint32_t>& ids, bool rescale);
    void onTouchCancelled();

    // --- the whole side
    void March();
    void MarkTeamLeader(const OneTeam* team);
    void ScaleForEmbattle();
    void ResetHealthPoint(const std::vector<BattleCardData>& cards);
    void ResetLifeStatus(bool isOwnSide);

private:
    int slotAt(Point point) const;  // -1 outside all slots
    void putBack();

    std::vector<COMBAT_FIELD> m_fields;
    Weak<Node> m_parent;
    int m_dragSource = -1;
    bool m_canControl = true;
    bool m_touching = false;
    bool m_moved = false;
};

// Part of the fixed interface, though the game doesn't call them: `getCardPosById`,
// `distanceBetweenTwoField`, `getCardExchangeSpeed`, `delCardIdFromIdArray`.
