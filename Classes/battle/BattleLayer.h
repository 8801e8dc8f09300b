// The layer on which every battle is shown: both sides' fields, life bars, counters, the kill display and the
// buttons.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "Classes/battle/CombatFieldManager.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

// Drawing order: cards in their slots have 1 to 9. A big skill covers the field with a dark mask, and raises
// the cards that take part above the mask. The bars with the buttons stay above them. The picture that
// announces the skill covers all else, also the numbers of earlier hits.
inline constexpr int kMaskOrder = 10, kRaisedOrder = 11, kBarsOrder = 12, kOverRaisedOrder = 13,
                     kCloseUpOrder = 4000;

// Handles the four buttons.
class BattleLayerDelegate {
public:
    virtual ~BattleLayerDelegate() = default;
    virtual void OnForwardBtnClicked() = 0;
    virtual void OnSpeedupBtnClicked() = 0;
    virtual void OnAutoBtnClicked() = 0;
    virtual void OnSkipBtnClicked() = 0;
};

class BattleLayer : public Layer, public DesignerOwner {
public:
    static bool m_isPVEBattle;  // the enemy is the computer; set by each battle screen

    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;
    void SetDelegate(BattleLayerDelegate* delegate) { m_delegate = delegate; }

    // --- the two sides; formations have nine slots
    void setSelfFormation(std::vector<std::uint32_t> ids) { m_SelfFormation = std::move(ids); }
    void setEnemyFormation(std::vector<std::uint32_t> ids) { m_EnemyFormation = std::move(ids); }
    const std::vector<std::uint32_t>& selfFormation() const { return m_SelfFormation; }
    void initSelfCombatFieldManager();
    void initEnemyCombatFieldManager();
    void setFormationAndInitCombatField(std::vector<std::uint32_t> self, std::vector<std::uint32_t> enemy);
    void resetSelfCardToFormationPos();
    CombatFieldManager* selfField() const { return m_SelfFieldMgr.get(); }    // null until built
    CombatFieldManager* enemyField() const { return m_EnemyFieldMgr.get(); }  // null until built

    // --- look-ups by card id
    HeroCard* GetHeroCard(std::uint32_t cardId) const;
    const COMBAT_FIELD* getCombatFiled(std::uint32_t cardId) const;
    std::optional<Point> getPosOfCardId(std::uint32_t cardId) const;
    bool isSelfCard(std::uint32_t cardId) const;
    bool isSameFaction(std::uint32_t a, std::uint32_t b) const { return isSelfCard(a) == isSelfCard(b); }

    // Hits are numbered in the record's order. Reserves the next `count` numbers, and returns the lowest.
    unsigned reserveHits(std::size_t count) {
        return std::exchange(m_nextHit, m_nextHit + static_cast<unsigned>(count));
    }
    void updateCombateLifeBar(bool isSelf);
    void resetCombatLifeBar();
    void showCombateLifeBar(bool shows);
    void showSelfCardLifeBar(bool shows);
    void reviveSelfCard();
    void regainSelfCardLife();

    // --- kills and loot. `delay`: seconds until the label shows the new total
    void showKillDisplay(bool shows);
    void showKillRecord(const KillRecord& kill);
    void upCardCount(unsigned amount, float delay);
    void upScrapCount(unsigned amount, float delay);
    void upItem(unsigned amount, float delay);
    void upEquipmentCount(unsigned amount, float delay);
    void upEquipmentDesignCount(unsigned amount, float delay);
    void upGoldCount(unsigned amount, float delay);

    // --- texts and decoration
    void setWave(const std::string& text);
    void setRound(const std::string& text);
    void ShowName(bool shows);
    void SetName(const std::string& left, const std::string& right);
    void ShowEmbattleSlot(bool shows);
    void showBattleMask(bool shows);
    void ShowBattleParticle(int mapId, int fieldId, int battleId);

    Ref<ControlButton> m_ForwardBtn, m_SpeedupBtn, m_AutoBtn, m_SkipBtn;

private:
    enum { kCards, kScraps, kItems, kEquipment, kDesigns, kGold, kCounterCount };
    struct Counter {
        Ref<TextLabel> label;
        std::uint32_t total = 0;
    };
    std::unique_ptr<CombatFieldManager> buildSide(const std::vector<Ref<Sprite>>& slots,
                                                  const std::vector<std::uint32_t>& ids, bool isEnemy);
    template <class F>
    void forSelfCards(F work);
    void makeKillLabels();
    void showKiller(std::uint32_t cardId);
    static void count(Counter& counter, unsigned amount, float seconds);

    Weak<BattleLayerDelegate> m_delegate;
    std::vector<std::uint32_t> m_SelfFormation, m_EnemyFormation;
    std::vector<Ref<Sprite>> m_SelfSlots, m_EnemySlots;
    std::unique_ptr<CombatFieldManager> m_SelfFieldMgr, m_EnemyFieldMgr;
    std::array<Counter, kCounterCount> m_counters;
    Ref<TextLabel> m_wave;
    Ref<BitmapLabel> m_round;
    Ref<Sprite> m_SelfLifeBar, m_EnemyLifeBar, m_mask;
    Ref<Node> m_bars;
    std::array<Ref<TextLabel>, 4> m_names;  // a shadow and a text for each side
    Ref<BitmapLabel> m_kill, m_killCount;
    Point m_killHome, m_killCountHome;
    Ref<SuperCard> m_killerHead;
    unsigned m_nextHit = 1;
};

// Part of the fixed interface, though the game doesn't call it: `setFormationAndInitCombatField`.
