// The page on which a skill is raised.
#include "Classes/ui/SkillBench.h"

#include "Classes/core/Colours.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/books/Books.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "Classes/ui/TodaysPrice.h"
#include "share/include/MaterialPrice.h"
#include "share/include/SkillConfig.h"

namespace {

constexpr float kIconScale = 0.8f, kFade = 0.3f;

void setShown(const Ref<Node>& node, bool isShown) {
    if (node)
        node->setVisible(isShown);
}

void enable(const Ref<ControlButton>& button, bool isEnabled) {
    if (button)
        button->setEnabled(isEnabled);
}

}  // namespace

void SkillBench::bind(Bindings& file) {
    // The layouts for cards and for equipment have different names for the same parts.
    file.members([this](std::string_view name, Node& node) {
        const auto take = [&](auto& member, std::initializer_list<std::string> names) {
            if (std::ranges::find(names, name) != names.end())
                member = dynamic_cast<std::remove_reference_t<decltype(*member)>*>(&node);
        };
        take(m_icon, {"skill_pic_2", "skill_icon"});
        take(m_name, {"skill_name"});
        take(m_now.level, {"skill_level", "skill_level_1"});
        take(m_now.description, {"skill_descript1", "skill_description_1"});
        take(m_now.schedule, {"skill_round"});
        take(m_now.first, {"firstTime", "release_round_1"});
        take(m_now.every, {"roundTime", "release_cycle_1"});
        take(m_now.star, {"star"});
        take(m_now.starNum, {"starNum"});
        take(m_next.caption, {"next_lv_label"});
        take(m_next.level, {"skill_level_2"});
        take(m_next.description, {"skill_descrip_2", "skill_description_2"});
        take(m_next.schedule, {"skill_round2"});
        take(m_next.first, {"firstTime2", "release_round_2"});
        take(m_next.every, {"roundTime2", "release_cycle_2"});
        take(m_next.star, {"star2"});
        take(m_next.starNum, {"starNum2"});
        take(m_neededLevel, {"levelNeed", "need_level"});
        take(m_neededLevelText, {"levelNeed1", "need_level_label"});
        take(m_lastLevelText, {"no_next_level_tip"});
        take(m_takes, {"takes"});
        for (std::size_t i = 0; i < m_slots.size(); ++i) {
            take(m_slots[i].button, {formatText("btn_%d", i + 1), formatText("item_%d", i + 1)});
            take(m_slots[i].count, {formatText("needItem%d", i + 1), formatText("item_num_%d", i + 1)});
        }
        take(m_price.price, {"goldCost", "cost_gold"});
        take(m_price.purse, {"goldHave", "my_gold"});
        take(m_raiseBtn, {"levelUpBtn", "up_btn"});
        take(m_buyBtn, {"fillSkillMaterialBtn"});
        return true;
    });
    file.button("returnCallback", leadBack(m_list));
    file.button("levelUpCallback", [this] { raise(); });
    file.button("fillSkillMaterialCallback", [this] { offerMaterials(); });
    file.button("clickItemCallBack", [this](ControlButton& sender, int) {
        for (std::size_t i = 0; i < m_materials.size(); ++i)
            if (m_slots[i].button == &sender)
                openDetails(Thing::item, m_materials[i].itemId, From::album);
    });
}

bool SkillBench::init() {
    addBackground(*this);
    loadDesignerFile(*this, m_layoutKey);
    hearReplies(*this);
    showUpgrade();
    return true;
}

// --- showing

std::vector<Ref<Node>> SkillBench::Panel::parts() const {
    return {caption, level, description, schedule, first, every, star, starNum};
}

void SkillBench::Panel::show(const S_SkillConfig& skill, int skillLevel, int stars) const {
    std::string text = skill.GetSkillDescription(skill.desc, skillLevel);
    TTFMac2Android(text);
    write(level, formatText("%d", skillLevel));
    write(description, text);
    write(first, formatText("%d", skill.start_at));
    const S_SkillLevelConfig* numbers = skill.GetSkillLevelConfig(skillLevel);
    write(every, formatText("%d", numbers ? numbers->frequence : 0));
    write(starNum, formatText("%d", stars));
    for (const Ref<Node>& part : std::vector<Ref<Node>>{schedule, first, every, star, starNum})
        setShown(part, skill.start_at != 0);
}

void SkillBench::showUpgrade() {
    const SkillUpgrade now = upgrade();
    showPanels(now);
    showMaterials(now);
    const bool isAllowed = !now.isLast && now.ownerLevel >= now.neededLevel;
    const bool isPaid = m_price.show(now.gold, g_my_player_info.gold);
    enable(m_raiseBtn, isAllowed && isPaid && m_missing.empty() && !m_isForbidden);
    enable(m_buyBtn, isAllowed && !m_missing.empty());
    setShown(m_buyBtn, !now.isLast);
}

void SkillBench::showPanels(const SkillUpgrade& upgrade) {
    const S_SkillConfig* skill =
        SkillConfig::GetInstance()->FindSkill(static_cast<int>(upgrade.skill.skillId));
    const int level = static_cast<int>(upgrade.skill.skillLevel);
    for (const Ref<Node>& part : m_next.parts())
        setShown(part, skill && !upgrade.isLast);
    if (skill) {
        if (m_icon)
            m_icon->setFile(skillIcon(skill->id));
        write(m_name, skill->name);
        m_now.show(*skill, level, upgrade.stars);
        if (!upgrade.isLast)
            m_next.show(*skill, level + 1, upgrade.stars);
    }
    setShown(m_lastLevelText, upgrade.isLast);
    setShown(m_takes, !upgrade.isLast);
    write(m_neededLevel, formatText("%d", upgrade.neededLevel));
    for (const auto& label : {m_neededLevelText, m_neededLevel})
        if (label) {
            label->setVisible(!upgrade.isLast);
            label->setColor(colours::enough(upgrade.ownerLevel >= upgrade.neededLevel));
        }
}

void SkillBench::showMaterials(const SkillUpgrade& upgrade) {
    m_missing.clear();
    m_materials = upgrade.materials;
    m_materials.resize(std::min(m_materials.size(), m_slots.size()));
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        MaterialSlot& slot = m_slots[i];
        slot.clear();
        setShown(slot.button, i < m_materials.size());
        if (i >= m_materials.size())
            continue;
        const auto [id, needed] = std::pair(m_materials[i].itemId, m_materials[i].count);
        if (const int missing = slot.show(Thing::item, id, heldItems(id), needed); missing > 0)
            m_missing.push_back({.itemId = id, .count = missing});
    }
}

// --- raising

void SkillBench::raise() {
    askToRaise();
    enable(m_raiseBtn, false);
}

void SkillBench::showRaised() {
    playSound(kSkillUpSound);
    std::vector<Point> places;
    for (const MaterialSlot& slot : m_slots)
        if (slot.button && slot.button->isVisible())
            places.push_back(slot.button->position());
    showUpgrade();
    if (!m_icon)
        return;
    for (const MaterialSlot& slot : m_slots)
        SetOpacity_recursion(slot.button, 0);
    takeIn(*this, places, m_icon->position(),
           {.swallow = "skill_swallow",
            .flight = "skill_swallow_to",
            .shine = "skill_upgrade",
            .flightAfter = kFade,
            .onFlight =
                [this] {
                    for (const MaterialSlot& slot : m_slots)
                        RunFadeInAction_recursion(slot.button);
                },
            .onArrival =
                [this] {
                    m_icon->stopAllActions();
                    m_icon->setScale(kIconScale);
                    m_icon->runAction(sequence({scaleBy(kFade, 1.1f), scaleBy(kFade, 1 / 1.1f)}));
                }});
}

// --- buying missing materials

int SkillBench::priceOfMissing() const {
    int price = 0;
    for (const ItemData& item : upgrade().materials)
        price += CMaterialPrice::GetInstance()->GetMaterialPrice(item.itemId) *
                 std::max(0, item.count - heldItems(item.itemId));
    return price;
}

void SkillBench::offerMaterials() {
    const int price = priceOfMissing();
    const auto agree = [this, price] {
        payAsShown(
            *this, price, [this] { return priceOfMissing(); }, [this] { buyMaterials(); },
            [this] {
                showUpgrade();
                if (!m_missing.empty())
                    offerMaterials();
            });
    };
    ShowAlertView(formatText(LocalizedText("OneKeyFillSkillUpMatericalTip"), price),
                  {{LocalizedText(buyTitle()), agree}, {LocalizedText("alertview_cancel"), nullptr}});
}

void SkillBench::buyMaterials() {
    if (priceOfMissing() > g_my_player_info.gems)
        return offerGems();
    requestOnce(*this, e_command::buyMaterials, m_whose, {}, [this] { showUpgrade(); });
    enable(m_buyBtn, false);
}

void SkillBench::OnReqMaterialCallback(AckAddMaterial& reply) {
    if (!isAnswer())
        return;  // a repeated answer must not raise the skill again
    if (reply.result != reply.bought)
        return;
    m_isForbidden = false;
    showUpgrade();
    playClick();
    raise();
}
