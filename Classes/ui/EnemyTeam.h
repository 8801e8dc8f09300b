// The five places of another player's team, for the pages of the arena, rankings, nearby players and friends.
//     m_team.bind(file);
//     m_team.show(reply.formation, reply.cards);
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Classes/ui/Workshop.h"
#include "engine/nine_slice.h"
#include "share/include/CardRecords.h"

class EnemyTeam {
public:
    struct Place {
        CardStage stage;
        CardData card;  // the card shown; id 0: none
        Ref<Label> level;
        Ref<NineSlice> plate;  // behind the level's text
    };

    void bind(Bindings& file);

    // `formation`: a card id for each of the field's nine positions. 0, an id that isn't in `cards`, and a
    // missing position leave the place empty. "EnemyHeadIco" shows the head of the first of `cards`. Returns
    // the total power of the cards shown.
    int show(const std::vector<std::uint32_t>& formation, const std::vector<CardData>& cards);
    // Empties all places, for instance while the team isn't known. `level`: the text in place of a level.
    void clear(const std::string& level);

    // The places, for screens that add buttons to them.
    const std::array<Place, 5>& places() const { return m_places; }

private:
    static void showLevel(const Place& place, const std::string& level);
    void showHead(const CardData& leader);

    std::array<Place, 5> m_places;
    Ref<Sprite> m_headPlace;
    Ref<SuperCard> m_head;
};
