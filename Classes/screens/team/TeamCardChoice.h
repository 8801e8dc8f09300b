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

    OneTeam m_team;  // the team as it was when the cards were listed

private:
    void listCards();
    void fill(CardRow& row, std::uint32_t cardId);

    const char* const m_layoutKey;
    unsigned& m_page;
    IdList m_cards;  // 0: the row that leaves the place empty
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
    IdList m_members;  // except the leader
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

    std::size_t m_place = 0;
    IdList m_others;  // in the other places of the team
};
