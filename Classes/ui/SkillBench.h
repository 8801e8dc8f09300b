// The page that raises a skill of a card or of a piece of equipment: shows the skill's effect at this level
// and the next, what the next level takes, and offers to buy missing materials.
#pragma once

#include <array>

#include "Classes/core/SceneId.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Workshop.h"

struct S_SkillConfig;

// What raising a skill to the next level takes.
struct SkillUpgrade {
    SkillData skill;
    int stars = 0;       // of the card that has the skill; equipment has none
    bool isLast = true;  // there is no further level
    int ownerLevel = 0, neededLevel = 0;
    int gold = 0;
    std::vector<ItemData> materials;  // the page has room for five
};

class SkillBench : public Layer, public DesignerOwner, public IEventObserver {
public:
    // `whose`: the skill and the card or piece that has it. "Back" leads to the screen `list`.
    SkillBench(std::string layoutKey, const ReqAddMaterial& whose, SCENE_ID list)
        : m_layoutKey(std::move(layoutKey)), m_whose(whose), m_list(list) {}
    bool init() override;
    void bind(Bindings& file) override;
    void OnReqMaterialCallback(AckAddMaterial& reply) override;

protected:
    // The skill as it is now; with skill id 0 if its card or piece is gone.
    virtual SkillUpgrade upgrade() const = 0;
    virtual void askToRaise() = 0;
    virtual std::string buyTitle() const { return "skill_level_up"; }

    void showUpgrade();
    // After a success: lets the materials fly into the skill, then shows the materials for the next level.
    void showRaised();
    // After a refusal: switches "raise" off until missing materials are bought or the page is opened anew.
    void forbid() { m_isForbidden = true; }
    const ReqAddMaterial& whose() const { return m_whose; }

private:
    // One of the two panels, which show the skill at this level and at the next.
    struct Panel {
        Ref<TextLabel> caption, level, description, schedule, first, every, starNum;
        Ref<Sprite> star;

        std::vector<Ref<Node>> parts() const;
        void show(const S_SkillConfig& skill, int level, int stars) const;
    };
    void showPanels(const SkillUpgrade& upgrade);
    void showMaterials(const SkillUpgrade& upgrade);
    void raise();
    int priceOfMissing() const;  // in gems
    void offerMaterials();
    void buyMaterials();

    const std::string m_layoutKey;
    const ReqAddMaterial m_whose;
    const SCENE_ID m_list;
    bool m_isForbidden = false;
    std::vector<ItemData> m_missing;
    std::vector<ItemData> m_materials;  // the materials that the page shows
    Ref<Sprite> m_icon;
    Ref<TextLabel> m_name, m_neededLevel, m_neededLevelText, m_lastLevelText, m_takes;
    Panel m_now, m_next;
    std::array<MaterialSlot, 5> m_slots;
    PriceLine m_price;
    Ref<ControlButton> m_raiseBtn, m_buyBtn;
};
