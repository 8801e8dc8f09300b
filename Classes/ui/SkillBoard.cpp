// The page that lists skills.
#include "Classes/ui/SkillBoard.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"

namespace {

constexpr Point kStrip{25, 778};
constexpr Size kStripSize{590, 154};
const Rect kRows{20, 248, 604, 530};  // up to the strip's lower edge
constexpr Size kRow{604, 160};

}  // namespace

bool SkillBoard::init() {
    addBackground(*this);
    loadDesignerFile(*this, m_layoutKey);
    m_list = create<RowList>(kRows, kRow);
    m_list->rows<SkillRow>([this](SkillRow& row, int index) { fill(row, static_cast<std::size_t>(index)); },
                           m_rowKey);
    m_list->touched = [this](int index) {
        m_offset = m_strip->offset();
        open(static_cast<std::size_t>(index));
    };
    addChild(m_list, -1);

    m_strip = makeStrip(
        kStrip,
        [this](std::uint32_t id) {
            m_offset = m_strip->offset();
            if (id != m_owner)
                showSkills(id);
        },
        kStripSize);
    addChild(m_strip, 1);
    // If the chosen owner is gone, the first owner in the strip is chosen.
    const std::uint32_t first = m_strip->showOwned(owners(), m_owner);
    if (first == m_owner)
        m_strip->returnTo(m_offset);
    showSkills(first);
    hearReplies(*this);
    return true;
}

// The owners may have changed on another device.
void SkillBoard::refresh() {
    const std::uint32_t first = m_strip->showOwned(owners(), m_owner);
    if (first != m_owner)
        showSkills(first);
    else
        m_list->refresh(shownSkills());
}

int SkillBoard::shownSkills() const {
    return m_owner == 0 ? 0 : static_cast<int>(skillCount());
}

void SkillBoard::showSkills(std::uint32_t owner) {
    m_owner = owner;
    m_list->show(shownSkills());
    m_empty->setVisible(owner == 0);
}
