// Shows the winner of a league battle.
#include "Classes/screens/league/LeagureBattleEnd.h"

#include "Classes/core/state/LeagueState.h"
#include "Classes/ui/Screen.h"
#include "engine/color_layer.h"

// Shows the winner from leagueShowState(), which must be filled before the screen opens, and calls
// `endFinished` on a tap.
void LeagureBattleEnd::bind(Bindings& file) {
    file.member("image", m_image);
    file.member("name", m_name);
}

bool LeagureBattleEnd::init() {
    loadDesignerFile(*this, "winner_ccbi");
    const LeagueShowState& show = leagueShowState();
    m_image->setVisible(m_image->setFile(show.winnerImage));
    write(m_name, show.winnerName);
    addChild(create<ColorLayer>(Color{0, 0, 0}, 200), -1);
    listenToTouches(0, false);
    return true;
}

void LeagureBattleEnd::touchEnded(Touch&) {
    // Works on a copy, because the call may replace the state that holds the function.
    if (const auto finished = leagueShowState().endFinished)
        finished();
}
