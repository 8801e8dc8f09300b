// Where a skill is raised, be its owner a card or a piece of equipment: what it does now and next, what that
// takes, and a way to buy what is missing.
#pragma once

#include <array>

#include "Classes/core/SceneId.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Workshop.h"

struct S_SkillConfig;

// A skill on its way to the next level.
struct SkillLesson {
    SkillData skill;
    int stars = 0;       // of its owner
    bool isLast = true;  // it can't get any better
    int ownerLevel = 0, neededLevel = 0;
    int gold = 0;
    std::vector<ItemData> materials;  // at most five
};

class SkillBench : public Layer, public DesignerOwner, public IEventObserver {
public:
    // The way back leads to `list`.
    SkillBench(std::string layoutKey, const ReqAddMaterial& whose, SCENE_ID list)
        : m_layoutKey(std::move(layoutKey)), m_whose(whose), m_list(list) {}
    bool init() override;
    void bind(Bindings& file) override;
    void OnReqMaterialCallback(AckAddMaterial& reply) override;

protected:
    // As it is now; without a skill id when its owner has gone.
    virtual SkillLesson lesson() const = 0;
    virtual void askToRaise() = 0;
    virtual std::string buyTitle() const { return "skill_level_up"; }

    void showLesson();
    // After a success: the materials fly into the skill, new ones come.
    void showRaised();
    // It isn't offered again before materials are bought for it.
    void forbid() { m_isForbidden = true; }
    const ReqAddMaterial& whose() const { return m_whose; }

private:
    // One of the two panels: the skill at one level.
    struct Panel {
        Ref<TextLabel> caption, level, description, schedule, first, every, starNum;
        Ref<Sprite> star;

        std::vector<Ref<Node>> parts() const;
        void show(const S_SkillConfig& skill, int level, int stars) const;
    };
    void showPanels(const SkillLesson& lesson);
    void showMaterials(const SkillLesson& lesson);
    void raise();
    void offerMaterials();
    void buyMaterials(int price);

    const std::string m_layoutKey;
    const ReqAddMaterial m_whose;
    const SCENE_ID m_list;
    bool m_isForbidden = false;
    std::vector<ItemData> m_missing;
    std::vector<ItemData> m_materials;  // as shown
    Ref<Sprite> m_icon;
    Ref<TextLabel> m_name, m_neededLevel, m_neededLevelText, m_lastLevelText, m_takes;
    Panel m_now, m_next;
    std::array<MaterialSlot, 5> m_slots;
    PriceLine m_price;
    Ref<ControlButton> m_raiseBtn, m_buyBtn;
};
