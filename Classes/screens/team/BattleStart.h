// Sends the request for a battle when the player presses start, and again after he has bought swords: each
// attack in the arena costs one. This layer lies over the formation, but takes no touches itself.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/team/BattleKinds.h"

class BattleStart : public Layer, public IEventObserver {
public:
    explicit BattleStart(const BattleKind& kind);
    // Called after the player has pressed start and his formation has been stored.
    virtual void start();

    void OnBattleInfoCallBack(BattleProgress& record) override;
    void OnPVPBattleInfoCallBack(BattleProgress& record) override;
    void OnLBSBattleResultCallback(BattleProgress& record) override;
    void OnAckFillPvpSwordCallback(AckFillPvpSword& reply) override;

protected:
    // False for a refusal or a record without rounds. Shows a message if only the rounds are missing.
    static bool isPlayable(const BattleProgress& record);
    void fight() const;

private:
    void ask();
    void showUnseen(const Gained& gained) const;

    const BattleKind& m_kind;
};
