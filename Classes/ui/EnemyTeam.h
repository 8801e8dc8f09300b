// The five places of somebody else's team, as arena, revenge, rankings, nearby players and friends show it.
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
        CardData card;  // whom it shows; none: id 0
        Ref<Label> level;
        Ref<NineSlice> plate;  // below the level
    };

    void bind(Bindings& file);      // "EnemyCard0" and so on, with their levels
    void bindHead(Bindings& file);  // "EnemyHeadIco", of layouts that have one

    // `formation`: a card's id for each of the field's nine positions; 0, an id that is none of the cards',
    // and a position that the list lacks are empty. The first card gives the head. Answers the power of those
    // who are shown.
    int show(const std::vector<std::uint32_t>& formation, const std::vector<CardData>& cards);
    // Empty places, as long as the team isn't known.
    void hide(const std::string& level);

    // For whoever makes them buttons.
    const std::array<Place, 5>& places() const { return m_places; }

private:
    static void tellLevel(const Place& place, const std::string& level);
    void showHead(const CardData& leader);

    std::array<Place, 5> m_places;
    Ref<Sprite> m_headPlace;
    Ref<SuperCard> m_head;
};
