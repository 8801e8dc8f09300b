// Plays stored records: of the last battle, of the league, or from a file that comes with the game.
#pragma once

#include <string>

#include "Classes/screens/battle/BattleScene.h"

class ReplayBattleScene : public BattleScene {
public:
    void onEnter() override;
    void OnForwardBtnClicked() override;

private:
    Ref<Node> makeGround() override;
    void prepareButtons() override;
    int waveCount() const override;
    std::vector<std::uint32_t> loadOwnSide() override;
    bool canPlay(const BattleProgress& record) const override;
    int nextSpeed(int ratio) override { return ratio == 1 ? 2 : ratio == 2 ? 1 : ratio; }
    void betweenWaves() override { OnForwardBtnClicked(); }
    void leave() override;
};

// Reads the record in a ".wv" file. If the file is missing or damaged, the record is empty or incomplete.
BattleProgress LoadBattleProgressFromFile(const std::string& file);
