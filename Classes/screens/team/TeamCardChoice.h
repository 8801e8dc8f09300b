// The lists of heroes for a place of the team: one for the leader, one for the members.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/core/TeamManager.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/CardRow.h"
#include "Classes/ui/PagedList.h"

class TeamCardChoice : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnSetOneTeamCallback(SetTeamResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { listCards(); }
    void OnMyBattleTeamManagerCallBack(MyTeams&) override { listCards(); }

protected:
    TeamCardChoice(const char* layoutKey, unsigned& page) : m_layoutKey(layoutKey), m_page(page) {}

    virtual IdList cards() = 0;
    virtual void mark(CardRow& row, std::uint32_t cardId) = 0;
    virtual void pick(std::uint32_t cardId) = 0;
    // True if one of `others` is the same hero.
    static bool isSameHero(std::uint32_t cardId, const IdList& others);

    // Sends the changed team. `cardId` is the card that was chosen for it, 0 for none.
    void save(const OneTeam& team, std::uint32_t cardId);

    OneTeam m_team;  // the team as it was when the cards were listed

private:
    void listCards();
    void fill(CardRow& row, std::uint32_t cardId);

    const char* const m_layoutKey;
    unsigned& m_page;
    IdList m_cards;  // card ids; 0: the row that empties the place
    std::uint32_t m_chosen = 0;
    Ref<PagedList> m_list;
    PagedList::Signs m_signs;
};

class TeamLeaderMenu : public TeamCardChoice {
public:
    TeamLeaderMenu();

protected:
    IdList cards() override;
    void mark(CardRow& row, std::uint32_t cardId) override;
    void pick(std::uint32_t cardId) override;

private:
    IdList m_members;  // the team's card ids, without the leader's
};

class TeamMemberMenu : public TeamCardChoice {
public:
    TeamMemberMenu();

protected:
    IdList cards() override;
    void mark(CardRow& row, std::uint32_t cardId) override;
    void pick(std::uint32_t cardId) override;

private:
    bool isLocked(std::uint32_t cardId) const;

    int m_place = 0;           // index of the place to be filled; -1 if there is none any more
    std::uint32_t m_here = 0;  // card id of the hero in that place
    IdList m_others;           // card ids in the team's other places
};
