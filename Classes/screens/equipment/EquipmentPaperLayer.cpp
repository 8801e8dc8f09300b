// The page where plans are made, and the page with the rules for plans.
#include "Classes/screens/equipment/EquipmentPaperLayer.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperAnimation.h"
#include "share/include/EquipConfig.h"

namespace {

// Lets the player choose a plan in a strip, shows its materials, and asks the server to make it.
// updatePaperAllId() rebuilds the strip and passes a plan to choose(), which loads the recipe that
// the slots, the button and make() then share. A successful reply starts an animation, and its
// last step refreshes the list. While m_resultIcon is set, the animation is running and the button
// stays disabled.
constexpr Point kStrip{35, 778};
constexpr Size kStripSize{570, 154};
constexpr int kLevelTag = 2, kStateTag = 4;  // tags in a cell of the strip
constexpr int kResultLight = 10009;
// The flash lies above the strip, which has order 1, but below the result, so the new plan stays
// visible while the flash fades.
enum Order { flashOrder = 2, resultOrder = 13 };

// Owner of the turntable's layout, which lies below the page's main layout.
struct Turntable : DesignerOwner {
    Ref<Sprite> table;
    void bind(Bindings& file) override { file.member("backTable", table); }
};

}  // namespace

void EquipmentPaperLayer::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        file.member(formatText("paperButton%d", i), m_slots[i].button);
        file.member(formatText("paperNum%d", i), m_slots[i].count);
    }
    file.member("composeButton", m_composeButton);
    file.member("bp_name", m_name);
    file.member("emptyTip", m_empty);
    m_arrows.bind(file);
    file.button("composeButtonCallback", [this] { make(); });
    file.button("paperButtonCallback", [this](ControlButton& sender, int) {
        // A recipe may have fewer parts than there are slots. With four parts, pressing the fifth
        // slot does nothing.
        for (std::size_t i = 0; i < std::min(m_slots.size(), m_recipe.parts.size()); ++i)
            if (m_slots[i].button == &sender)
                openPartDetails(m_recipe.parts[i]);
    });
    file.button("returnButtonCallback", leadBack(SCENE_EQUIPMENT));
    file.button("ruleButtonCallBack", leadTo(SCENE_EQUIP_PAPER_RULES));
}

bool EquipmentPaperLayer::init() {
    // This owner lives only until the end of init(), so the table is copied to a member that the
    // animation can use later. Its layout is loaded first to lie below the main one.
    Turntable turntable;
    if (const auto ground = Load_CCBI_File(designerFileOf("drawings_compose_rotate_ccbi"), &turntable))
        addChild(ground);
    m_backTable = turntable.table;
    loadDesignerFile(*this, "drawings_compose_ccbi");
    showAnimation(*this, "paper_compose_effect3", m_backTable->position());
    for (MaterialSlot& slot : m_slots)
        slot.fill = 0.8f;
    m_strip = create<HeadStrip>(kStripSize);
    m_strip->setPosition(kStrip);
    m_strip->dress = [this](Node& head, int index) {
        const int plan = static_cast<int>(m_plans[index]);
        HeadStrip::dressWith(head, pictureOf(Thing::equipment, plan), "");
        if (Node* level = head.childByTag(kLevelTag))
            level->setVisible(false);
        showState(head.child<TextLabel>(kStateTag), recipeFor(plan));
    };
    m_strip->chosen = [this](int index) { choose(static_cast<int>(m_plans[index])); };
    m_strip->setArrows(m_arrows);
    addChild(m_strip, 1);
    hearReplies(*this);
    // This comes last, since filling the strip needs its callbacks and the members of the layout.
    updatePaperAllId();
    return true;
}

// Lists the plans for which the player has at least one material.
void EquipmentPaperLayer::updatePaperAllId() {
    m_plans.clear();
    for (const int id : EquipComposeConfig::GetInstance()->getBluePrintAllId())
        if (std::ranges::any_of(recipeFor(id).parts, [](const Recipe::Part& part) {
                return part.wanted.type == S_ComposeEquipUnit::kItem && part.owned > 0;
            }))
            m_plans.push_back(static_cast<std::uint32_t>(id));
    std::ranges::sort(m_plans);
    // The choice is kept if its plan is still listed. With plans 11, 14 and 20 and 14 chosen, the
    // index is 1; once 14 has gone, it falls back to 0, which is plan 11.
    const auto found =
        std::ranges::find(m_plans, static_cast<std::uint32_t>(equipPaperState().selectEquipId));
    const int choice = found == m_plans.end() ? 0 : static_cast<int>(found - m_plans.begin());
    // Both values must be read before show() changes the strip. On the first call there is no
    // position to keep.
    const bool isOpen = m_strip->choice() >= 0;
    const Point place = m_strip->offset();
    m_strip->show(static_cast<int>(m_plans.size()), choice);
    if (isOpen)  // a refresh keeps the scroll position
        m_strip->returnTo(place);
    // An empty list chooses 0, for which choose() shows the empty tip.
    choose(m_plans.empty() ? 0 : static_cast<int>(m_plans[choice]));
}

void EquipmentPaperLayer::choose(int configId) {
    equipPaperState().selectEquipId = configId;
    m_recipe = recipeFor(configId);
    showParts();
    write(m_name, EquipConfig::GetInstance()->GetName(configId));
    m_empty->setVisible(configId == 0);
    // A refresh may arrive during the animation, so the running animation is checked here as well
    // as the materials.
    m_composeButton->setEnabled(m_recipe.canBeMade() && !m_resultIcon);
}

void EquipmentPaperLayer::showParts() {
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        // Every slot is cleared first, because a recipe with fewer parts would otherwise leave the
        // previous plan's materials in the last slots.
        m_slots[i].clear();
        if (i < m_recipe.parts.size())
            showPart(m_slots[i], m_recipe.parts[i]);
    }
}

void EquipmentPaperLayer::make() {
    // The order is built before the question is shown, so a choice made in the meantime can't
    // change what is confirmed.
    confirmMaking(*this, m_recipe, [this, order = m_recipe.request()] {
        requestOnce(*this, e_command::composeEquip, order, {.room = {.equips = 1}},
                    [this] { updatePaperAllId(); });
    });
}

// --- replies

void EquipmentPaperLayer::OnEquipComposeCallback(EquipComposeResponse& reply) {
    if (reply.success)
        playComposeAnimation();
}

// Turns the table, then shows the new plan after a flash.
void EquipmentPaperLayer::playComposeAnimation() {
    const auto icon = Sprite::fromFile(EquipConfig::GetInstance()->GetIconPath(m_recipe.configId));
    // Without a picture there is nothing to animate, so the list is refreshed at once.
    if (!icon)
        return updatePaperAllId();
    if (m_resultIcon)
        m_resultIcon->removeFromParent();
    m_resultIcon = icon;
    m_composeButton->setEnabled(false);
    m_backTable->stopAllActions();
    // 900 degrees in 2 seconds are two and a half turns. The flash begins when they end.
    m_backTable->runAction(rotateBy(2, 900));
    for (const MaterialSlot& slot : m_slots)
        for (const char* light : {"paper_compose_effect1", "paper_compose_effect2"})
            showAnimation(*this, light, slot.button->position());
    // The flash is created once and reused; only its actions and opacity are reset for each run.
    if (!m_flash) {
        m_flash = create<engine::ColorLayer>(Color{});
        addChild(m_flash, flashOrder);
    }
    m_flash->stopAllActions();
    m_flash->setOpacity(0);
    m_flash->runAction(sequence({delay(2), fadeIn(1), fadeOut(0.5f)}));
    m_resultIcon->setPosition(m_backTable->position());
    m_resultIcon->setVisible(false);
    addChild(m_resultIcon, resultOrder);
    // The times fit the flash: it rises from 2 to 3 seconds, and the result appears at 3, when the
    // flash is at its fullest. The flash is gone at 3.5, the result starts to fade at 4.5, and the
    // last step runs at 5.
    m_resultIcon->runAction(sequence({delay(3), call([this] { showResult(); }), delay(1.5f), fadeOut(0.5f),
                                      call([this] { composeActionDone(); })}));
}

void EquipmentPaperLayer::showResult() {
    m_resultIcon->setVisible(true);
    playSound(kStrengthenedSound);
    if (const auto light = CreateAnimation(LookupAnimationConfigByID(kResultLight))) {
        light->setPosition(m_resultIcon->position());
        addChild(light, resultOrder + 1);
    }
}

void EquipmentPaperLayer::composeActionDone() {
    m_resultIcon->removeFromParent();
    // The icon must be null before the refresh, because choose() would otherwise leave the button
    // disabled.
    m_resultIcon = nullptr;
    updatePaperAllId();
}

// --- the rules

void EquipmentPaperRuleLayer::bind(Bindings& file) {
    file.button("returnButtonCallBack", leadBack(SCENE_EQUIP_PAPERS));
}

bool EquipmentPaperRuleLayer::init() {
    loadDesignerFile(*this, "drawings_compose_rule_ccbi");
    return true;
}
