// The page that lists skills: their owners (cards or equipment) as heads, the chosen owner's skills as rows
// below. A tap on a row opens the page that raises the skill.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/SkillRow.h"
#include "Classes/ui/Workshop.h"

class SkillBoard : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void OnMyCardsCallBack(MyCards&) override { refresh(); }
    void OnMyEquipListCallback(AckMyEquip&) override { refresh(); }

protected:
    // The chosen owner and the strip's scroll position are references: they outlive the screen, which opens
    // where it was left.
    SkillBoard(std::string layoutKey, std::string rowKey, std::uint32_t& owner, Point& offset)
        : m_layoutKey(std::move(layoutKey)), m_rowKey(std::move(rowKey)), m_owner(owner), m_offset(offset) {}

    virtual Ref<OwnedStrip> makeStrip(Point place, OwnedStrip::Chosen chosen, Size view) const = 0;
    virtual IdList owners() const = 0;
    // The chosen owner's skills. `skill`: the index of one of them.
    virtual std::size_t skillCount() const = 0;
    virtual void fill(SkillRow& row, std::size_t skill) const = 0;
    virtual void open(std::size_t skill) = 0;

    std::uint32_t owner() const { return m_owner; }
    Ref<TextLabel> m_empty;  // shown if `owners()` is empty

private:
    void refresh();
    int shownSkills() const;
    void showSkills(std::uint32_t owner);

    const std::string m_layoutKey, m_rowKey;
    std::uint32_t& m_owner;
    Point& m_offset;
    Ref<OwnedStrip> m_strip;
    Ref<RowList> m_list;
};
