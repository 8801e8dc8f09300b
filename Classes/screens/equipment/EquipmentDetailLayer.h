// Describes a piece of equipment that the player owns, or a kind of equipment: `equipDetailState()` says
// which.
#pragma once

#include "Classes/core/state/DetailState.h"
#include "Classes/ui/SkillPanel.h"
#include "share/include/CardRecords.h"

class EquipmentDetailLayer : public Layer, public DesignerOwner {
public:
    // A `panel` is a read-only part of another page.
    enum class Use { page, panel };
    explicit EquipmentDetailLayer(Use use = Use::page) : m_use(use) {}

    bool init() override;
    void bind(Bindings& file) override;

private:
    void choosePiece();
    void showTexts();
    void showMade(int kind);
    void showSkills(int kind);
    void goBack();
    void strengthen();

    const Use m_use;
    const EquipDetailState m_state = equipDetailState();
    EquipData m_equip;  // `configId` 0: nothing to show
    bool m_isOwned = false;

    SkillPanel m_skills;
    Ref<Sprite> m_ground, m_icon, m_madeIcon;
    Ref<TextLabel> m_name, m_level, m_attribute, m_upgradeFor, m_source, m_extraAttribute, m_equiponly;
    Ref<TextLabel> m_madeAttribute;
    Ref<Node> m_made;
    std::vector<Ref<Node>> m_toStrengthen, m_toSkills, m_wayBack;
};

// The attributes of a kind of equipment, two a line, six at most; for mere food the experience that it gives.
std::string attributeText(int kind, int level);
