// The box that shows the latest battle of the tower's quick climb. A lost battle can be replayed.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/net/records/BattleRecord.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

struct BabelTowerDrop {
    std::string name;
    int quality = -1;  // -1: none
};

class BabelTowerAutoBox : public Layer, public DesignerOwner {
public:
    explicit BabelTowerAutoBox(std::function<void()> replay) : m_replay(std::move(replay)) {}
    bool init() override;
    void bind(Bindings& file) override;

    // The record's experience and gold must be what was gained, not the player's new totals.
    void setContent(int floor, const BattleProgress& record);
    void cleanContent();

private:
    void showVerdict(bool isWon);
    void showDrops(const std::vector<BabelTowerDrop>& drops);

    const std::function<void()> m_replay;
    Ref<TextLabel> m_floor, m_win, m_lose, m_get;
    Ref<ControlButton> m_replayButton;
    std::vector<Ref<TextLabel>> m_rows;
};
