// The base of the battle screens: both sides march in, the record is played, the field is cleared, and the
// battle ends exactly once, however it is left.
#pragma once

#include <string>

#include "Classes/battle/BattleLayer.h"
#include "Classes/battle/BattlePlayer.h"
#include "Classes/net/IEventObserver.h"

class BattleScene : public Layer,
                    public BattleLayerDelegate,
                    public BattlePlayerDelegate,
                    public IEventObserver {
public:
    void onEnter() override;
    void onExit() override;

    void OnFinishBattlePlayer(const BattleProgress&) override;
    void OnForwardBtnClicked() override {}
    void OnAutoBtnClicked() override {}
    void OnSpeedupBtnClicked() override;
    void OnSkipBtnClicked() override;

protected:
    enum class March { fromAllSides, fromAbove };

    // --- what each kind of battle overrides
    virtual Ref<Node> makeGround() = 0;
    virtual void prepareButtons() = 0;
    virtual March enemyMarch() const { return March::fromAllSides; }
    virtual std::vector<std::uint32_t> loadOwnSide();             // card ids by slot
    virtual const char* announcement() const { return nullptr; }  // animation's name; null: `announcementId`
    virtual int announcementId() const { return 0; }
    virtual void recordStarts() {}
    virtual int waveCount() const { return 1; }
    virtual bool canPlay(const BattleProgress& record) const;
    virtual int nextSpeed(int ratio);
    virtual void betweenWaves() {}
    virtual void leave() = 0;  // opens the next screen

    // --- the battle's course
    void startWave();
    bool takeWave(const BattleProgress& record);  // takes the next wave's record; false if it can't be played
    void showBadRecord();
    void OnFinishWholeBattle();
    bool isOver() const { return m_isOver; }
    void showSpeed();
    static void showButton(const Ref<ControlButton>& button, bool shows);

    Ref<BattleLayer> m_layer;
    int m_wave = 0;
    bool m_isSkipping = false;

private:
    void ownMarchIn();
    float marchFromAllSides();
    float marchFromAbove();
    void announce();
    void OnFinishWave();
    void refreshCounters();

    BattlePlayer m_player{this};
    bool m_isOver = false;
};

// Returns the cards' ids by slot; 0: the slot is empty.
std::vector<std::uint32_t> idsOf(const std::vector<BattleCardData>& cards);

// The ground of a battle: a picture over the whole field and a second one at its far end.
Ref<Node> makeBattleGround(const std::string& whole, const std::string& far);
Ref<Node> makePVEBattleField(int battleId);
Ref<Node> makePVPBattleField();  // one of several grounds, at random
