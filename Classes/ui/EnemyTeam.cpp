// The five places of another player's team.
#include "Classes/ui/EnemyTeam.h"

#include <algorithm>

#include "Classes/core/GetCardProperty.h"
#include "Classes/core/NodeHelpers.h"
#include "engine/base/text_format.h"

namespace {

// Shows another player's team in five places, from a list of card ids by field position and the
// cards themselves. `bind` must come first, as it connects the places to the layout. `show`
// empties everything through `clear` before it fills the places, so nothing of an earlier team
// remains. Both write levels through `showLevel`, which keeps text and plate in step.
constexpr float kCardScale = 0.4f, kHeadScale = 0.8f;
constexpr const char* kNoLevel = " ";
// Place 0 shows `formation[3]` and place 4 shows `formation[2]`. Cards at positions 1, 4, 6 and 8
// aren't shown and don't count towards the power.
constexpr std::array<std::size_t, 5> kPositions = {3, 7, 5, 0, 2};  // each place's position on the field

// The result points into `cards`, so it is valid only while that list is unchanged.
const CardData* cardAt(std::size_t position, const std::vector<std::uint32_t>& formation,
                       const std::vector<CardData>& cards) {
    if (position >= formation.size() || formation[position] == 0)
        return nullptr;
    const auto card = std::ranges::find(cards, formation[position], &CardData::id);
    return card == cards.end() ? nullptr : &*card;
}

}  // namespace

void EnemyTeam::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_places.size(); ++i) {
        m_places[i].stage.scale = kCardScale;
        file.member(formatText("EnemyCard%d", i), m_places[i].stage.place);
        file.member(formatText("EnemyCardLevel%d", i), m_places[i].level);
        file.member(formatText("EnemyCardPlate%d", i), m_places[i].plate);
    }
    file.member("EnemyHeadIco", m_headPlace);
}

int EnemyTeam::show(const std::vector<std::uint32_t>& formation, const std::vector<CardData>& cards) {
    clear(kNoLevel);
    int power = 0;
    for (std::size_t i = 0; i < m_places.size(); ++i)
        if (const CardData* const card = cardAt(kPositions[i], formation, cards)) {
            m_places[i].stage.show(*card);
            m_places[i].card = *card;
            showLevel(m_places[i], formatText("%d", card->level));
            power += static_cast<int>(GetCardProperty::getCardFighting(card));
        }
    if (!cards.empty())
        showHead(cards.front());
    return power;
}

void EnemyTeam::clear(const std::string& level) {
    for (Place& place : m_places) {
        place.stage.clear();
        place.card = {};
        place.stage.place->setVisible(true);
        showLevel(place, level);
    }
    if (m_head)
        m_head->removeFromParent();
    // Forgets the removed head, so that the next `clear` doesn't remove it again.
    m_head = nullptr;
    m_headPlace->setVisible(true);
}

void EnemyTeam::showLevel(const Place& place, const std::string& level) {
    write(place.level, level);
    // Only the single blank hides the plate; any other text, such as a question mark, keeps it.
    place.plate->setVisible(level != kNoLevel);
}

void EnemyTeam::showHead(const CardData& leader) {
    m_head = SuperCard::CreateHead(static_cast<int>(leader.configId), static_cast<int>(leader.star));
    // Without a head the layout's own picture stays visible, because it is hidden only after this
    // check.
    if (!m_head)
        return;
    m_headPlace->setVisible(false);
    m_head->setScale(kHeadScale);
    addBeside(*m_headPlace, m_head);
}
