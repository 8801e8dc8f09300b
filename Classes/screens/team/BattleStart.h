// From the start button to the battle: asks the server, and once more when swords were missing. It lies over
// the formation, which can be touched whenever nothing is awaited.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/team/BattleKinds.h"

class BattleStart : public Layer, public IEventObserver {
public:
    explicit BattleStart(const BattleKind& kind);
    // The formation has been saved.
    virtual void start();

    void OnBattleInfoCallBack(BattleProgress& record) override;
    void OnPVPBattleInfoCallBack(BattleProgress& record) override;
    void OnLBSBattleResultCallback(BattleProgress& record) override;
    void OnAckFillPvpSwordCallback(AckFillPvpSword& reply) override;

protected:
    // False for a refusal, and with a message for a record that nobody could watch.
    static bool isPlayable(const BattleProgress& record);
    void fight() const;

private:
    void ask();
    void tellUnseen(const Gained& gained) const;

    const BattleKind& m_kind;
};
