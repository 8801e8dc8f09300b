// A card on the battle field: its picture, life bar and buffs, and the animations of all that happens to it.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/net/records/BattleRecord.h"
#include "engine/sprite.h"

class BattleLayer;
class SuperCard;
struct S_BuffConfig;
struct S_SkillConfig;

inline constexpr float one_step_time = 0.25f;  // seconds of one hop of a march
inline constexpr int march_step_num = 4;
inline constexpr float info_scale_out_time = 0.1f;
inline constexpr float info_show_time = 0.5f;

class HeroCard : public Node {
public:
    // Returns null without a stage, or if the card has no id, no life or no row in the card table.
    static Ref<HeroCard> createWithCardData(const CardData& card, Node* stage);
    bool initWithCardData(const CardData& card, Node* stage);

    // --- data and state
    const CardData& getCardData() const { return m_card; }  // `life` is the full life
    Sprite* getCharacter() const { return m_character; }    // invisible; the visible picture is its child
    SuperCard* GetSuperCard() const { return m_superCard; }
    int getCurrentLife() const { return m_currentLife; }
    unsigned getLifeStatus() const { return m_lifeStatus; }  // 0 alive, 1 dead for good, 2 down: can rise
    bool getHasDead() const { return m_hasDead; }
    void setHasDead(bool dead) { m_hasDead = dead; }
    bool getHasDrop() const { return m_hasDrop; }  // `startDrop` has begun to show the drops
    const std::vector<BuffEffect>& getBuffs() const { return m_buffs; }
    bool getIsBoss() const { return m_isBoss; }
    void setIsBoss(bool boss) { m_isBoss = boss; }
    void setIsEnemy(bool enemy) { m_isEnemy = enemy; }
    void setCardScale(float scale);
    void setFullLife(std::uint32_t life) { m_card.life = life; }
    void hideLifeBar();
    bool hasLifeBar() const { return m_lifeBarFront && m_lifeBarBack; }
    void showLifeBar(bool shows);

    // --- life
    void modifLifeBar(int life);
    void ChangeLifeForAttack(int life, int change);
    void ChangeLifeForRecover(int life, int change);
    void showCirt(int life, int change);
    // Hits can land in another order than in the record. Returns false if a later hit of the record has
    // already set this card's life. Number 0 always counts as the latest.
    bool isLatestHit(unsigned number);
    // Plays the animation of a new status. Returns the animation's seconds; 0 if the status hasn't changed.
    float setLifeStatus(unsigned status, bool isOwnCard);
    void reviveCard();
    void regainLife();

    // --- drops
    float getDropNeedTime() const { return 0.5f; }
    void startDrop(const DeadDrop* drop, float delay);

    // --- texts above the card
    void showInfo(const std::string& text, const std::string& font, int lineWidth, Node* parent);
    void showOtherTip(const std::string& text);
    void showSkillTip(const S_SkillConfig* skill);
    void showBuffTip(const S_BuffConfig* buff);
    void showDodge();
    void showNotHit();
    void showMultiKill(unsigned kills);

    // --- buffs
    void addBuff(const BuffEffect& buff);
    void clearBuff(const BuffEffect& buff);
    void clearAllBuffs();

    // --- motions. `factor`: speed; 1 is normal
    void SkillReadyAct(float factor);
    void normalAttackAct(float factor);
    void normalBulletAttackAct(float factor);
    void skillAttackAct(float factor);
    void laserBeAttackAct(float factor);
    void normalBeHurtAct(float factor);
    void critAct(float factor);
    void dodgeAct(float factor);
    void resetCardPosAndAngle();
    void March(float delay);
    void OneStep(float delay);

    // A card that is marching in is drawn only between the battle's upper and lower bars, since a tall
    // display would also show the card beyond the bars.
    void setIsMarchingIn(bool isMarchingIn);
    void MarchInSmoke();
    void MarchInLight();
    void ShowHalo() {}
    void Flash();
    void MarkTeamLeader();

    void visit(Canvas& canvas) override;

private:
    BattleLayer* battleLayer() const;  // null on the formation screen
    void showBuffDisplay();
    std::string figurePicture() const;
    void setFigure(const std::string& picture);
    void move(Ref<Action> motion, float factor);
    void flashRed(float seconds, float factor);
    Point recoil() const;
    void deadAnimate(bool isOwnCard, bool final);
    void countDrops(BattleLayer& stage, float delay) const;
    void dropItem();

    CardData m_card;
    Ref<Sprite> m_character;
    Ref<SuperCard> m_superCard;
    Ref<Sprite> m_lifeBarFront, m_lifeBarBack;
    Ref<Sprite> m_leaderMark;
    int m_currentLife = 0;
    unsigned m_latestHit = 0;
    unsigned m_lifeStatus = 0;
    bool m_hasDead = false, m_hasDrop = false, m_isBoss = false, m_isEnemy = false, m_isMarchingIn = false;
    DeadDrop m_drop;
    Point m_home;
    float m_cardScale = 1;
    Weak<Node> m_parentLayer;

    std::vector<BuffEffect> m_buffs;  // oldest first
    std::set<std::uint32_t> m_goodBuffs, m_badBuffs, m_stealthBuffs;
    std::map<std::uint32_t, Ref<Node>> m_buffAnimations;
    int m_buffTipsPending = 0;
};

// Part of the fixed interface, though the game doesn't call them: `getCharacter`, `setHasDead`,
// `getDropNeedTime`, `Flash`, `showCirt`.
