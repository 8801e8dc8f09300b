// The lists of heroes for a place of the team.
#include "Classes/screens/team/TeamCardChoice.h"

#include "Classes/core/CardLists.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/Screen.h"

bool TeamCardChoice::isSameHero(std::uint32_t cardId, const IdList& others) {
    const int hero = heroOf(cardId);
    return hero != 0 &&
           std::ranges::any_of(others, [hero](std::uint32_t other) { return heroOf(other) == hero; });
}

void TeamCardChoice::bind(Bindings& file) {
    m_signs.bind(file);
    file.button("sureCallback", [] {});
    file.button("returnCallback", leadBack(SCENE_EQUIP_ARMY));
}

bool TeamCardChoice::init() {
    addBackground(*this);
    loadDesignerFile(*this, m_layoutKey);
    m_list = create<PagedList>(m_page, Point{20, 258}, Size{10, 50});
    m_list->setSigns(m_signs);
    m_list->rows<CardRow>([this](CardRow& row, int index) { fill(row, m_cards[index]); },
                          "select_captain_item_ccbi", CardRow::Buttons{{"headCallback", openMyCard}});
    m_list->touched = [this](int index) { pick(m_cards[index]); };
    addChild(m_list, -1);
    hearReplies(*this);
    listCards();
    return true;
}

void TeamCardChoice::listCards() {
    if (const OneTeam* const team = g_team_manager.getNowTeam())
        m_team = *team;
    TeamManager::setTeamFormatsSpecifications(&m_team);
    m_cards = cards();
    m_list->refresh(static_cast<int>(m_cards.size()), PagedList::GonePage::first);
}

void TeamCardChoice::fill(CardRow& row, std::uint32_t cardId) {
    const bool isCard = cardId != 0;
    if (isCard)
        row.show(cardId);
    else
        row.showNone(LocalizedText("equip_get_off_card"));
    // The row that empties the place has no hero to open, so a tap on its picture selects the row.
    for (const char* part : {"levellabel", "powerlabel", "level", "battleValue", "headBtn"})
        row.setShown(part, isCard);
    for (const char* part : {"exp", "expTitle", "tag", "captainTag", "lock", "nosamehero", "selected"})
        row.setShown(part, false);
    if (isCard)
        mark(row, cardId);
}

void TeamCardChoice::save(const OneTeam& team, std::uint32_t cardId) {
    m_chosen = cardId;
    request(*this, e_command::setTeam, team);
}

void TeamCardChoice::OnSetOneTeamCallback(SetTeamResult& reply) {
    if (reply.result == reply.saved)
        GameSceneManager::SharedGameSceneManager()->goBack(
            SCENE_EQUIP_ARMY, [hero = m_chosen] { equipmentState().heroId = hero; });
}

// --- the leader

TeamLeaderMenu::TeamLeaderMenu() : TeamCardChoice("select_captain_ccbi", teamState().leaderPage) {}

IdList TeamLeaderMenu::cards() {
    m_members.clear();
    for (const CardEquips& member : m_team.members)
        if (member.cardId != 0 && member.cardId != m_team.leaderCardId)
            m_members.push_back(member.cardId);
    return GetHeroSortedAllID(true, false);
}

void TeamLeaderMenu::mark(CardRow& row, std::uint32_t cardId) {
    const bool isMember = std::ranges::find(m_members, cardId) != m_members.end();
    const bool isTaken = !isMember && isSameHero(cardId, m_members);
    row.setShown("tag", cardId == m_team.leaderCardId);
    row.setShown("selected", isMember);
    row.setShown("lock", isTaken);
    row.setShown("nosamehero", isTaken);
}

// A chosen member becomes the leader and keeps his place. Any other hero takes the old leader's place and
// gear, unless a member's card is of the same kind: then nothing happens. If a member is another evolution of
// the chosen hero, his row shows a lock, but the request is sent, and the server refuses it.
void TeamLeaderMenu::pick(std::uint32_t cardId) {
    const CardData* card = my_card_data_manager.GetByID(cardId);
    if (!card)
        return;
    const bool isInTeam =
        std::ranges::find(m_team.members, cardId, &CardEquips::cardId) != m_team.members.end();
    const bool isTwin = std::ranges::any_of(m_members, [card](std::uint32_t id) {
        const CardData* member = my_card_data_manager.GetByID(id);
        return member && member->configId == card->configId;
    });
    if (!isInTeam && isTwin)
        return;
    OneTeam team = m_team;
    if (!isInTeam) {
        const auto old = std::ranges::find(team.members, team.leaderCardId, &CardEquips::cardId);
        (old == team.members.end() ? team.members.front() : *old).cardId = cardId;
    }
    team.leaderCardId = cardId;
    save(team, cardId);
}

// --- a member

TeamMemberMenu::TeamMemberMenu() : TeamCardChoice("select_dictionary_ccbi", teamState().memberPage) {}

IdList TeamMemberMenu::cards() {
    const std::uint32_t chosen = equipmentState().heroId;
    // The leader can't be replaced on this page, but the chosen member may have become the leader on another
    // device.
    const bool isLeader = chosen != 0 && chosen == m_team.leaderCardId;
    m_place = isLeader ? -1 : equipmentState().positionIn(m_team);
    m_here = m_place < 0 ? 0 : chosen;
    m_others.clear();
    for (const CardEquips& member : m_team.members)
        if (member.cardId != 0 && member.cardId != m_here)
            m_others.push_back(member.cardId);
    IdList cards = GetHeroSortedAllID(true, false);
    std::erase(cards, m_team.leaderCardId);
    if (m_here != 0)
        cards.insert(cards.begin(), 0);
    return cards;
}

bool TeamMemberMenu::isLocked(std::uint32_t cardId) const {
    return std::ranges::find(m_others, cardId) == m_others.end() && isSameHero(cardId, m_others);
}

void TeamMemberMenu::mark(CardRow& row, std::uint32_t cardId) {
    const bool isHere = cardId == m_here;
    row.setShown("tag", isHere);
    row.setShown("selected", isHere || std::ranges::find(m_others, cardId) != m_others.end());
    row.setShown("lock", isLocked(cardId));
    row.setShown("nosamehero", isLocked(cardId));
}

void TeamMemberMenu::pick(std::uint32_t cardId) {
    if (m_place < 0)
        return BackToScene(SCENE_EQUIP_ARMY);
    if (isLocked(cardId))
        return;
    OneTeam team = m_team;
    CardEquips& place = team.members[static_cast<std::size_t>(m_place)];
    if (cardId == 0) {
        place.equips.equipIds.assign(TeamManager::kSlots, 0);
    } else {  // the hero leaves the place where he stood before
        for (CardEquips& member : team.members)
            if (member.cardId == cardId)
                member.cardId = 0;
    }
    place.cardId = cardId;
    save(team, cardId);
}
