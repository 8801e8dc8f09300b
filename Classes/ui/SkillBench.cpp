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

// Shows what the next level of a skill takes and leads the player through raising it.
// `showUpgrade` redraws the page from a fresh `upgrade()` of the subclass, and on the way fills
// `m_missing`, which helps decide whether the raise or the buy button works. Raising goes to the
// subclass through `askToRaise`. Buying goes from an offer through payment to a request, and a
// good reply to that raises the skill without another tap.
constexpr float kIconScale = 0.8f, kFade = 0.3f;

}  // namespace

void SkillBench::bind(Bindings& file) {
    // The layouts for cards and for equipment have different names for the same parts.
    file.member({"skill_pic_2", "skill_icon"}, m_icon);
    file.member("skill_name", m_name);
    file.member({"skill_level", "skill_level_1"}, m_now.level);
    file.member({"skill_descript1", "skill_description_1"}, m_now.description);
    file.member("skill_round", m_now.schedule);
    file.member({"firstTime", "release_round_1"}, m_now.first);
    file.member({"roundTime", "release_cycle_1"}, m_now.every);
    file.member("star", m_now.star);
    file.member("starNum", m_now.starNum);
    file.member("next_lv_label", m_next.caption);
    file.member("skill_level_2", m_next.level);
    file.member({"skill_descrip_2", "skill_description_2"}, m_next.description);
    file.member("skill_round2", m_next.schedule);
    file.member({"firstTime2", "release_round_2"}, m_next.first);
    file.member({"roundTime2", "release_cycle_2"}, m_next.every);
    file.member("star2", m_next.star);
    file.member("starNum2", m_next.starNum);
    file.member({"levelNeed", "need_level"}, m_neededLevel);
    file.member({"levelNeed1", "need_level_label"}, m_neededLevelText);
    file.member("no_next_level_tip", m_lastLevelText);
    file.member("takes", m_takes);
    // The names in the layouts count from 1, the slots from 0.
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        file.member({formatText("btn_%d", i + 1), formatText("item_%d", i + 1)}, m_slots[i].button);
        file.member({formatText("needItem%d", i + 1), formatText("item_num_%d", i + 1)}, m_slots[i].count);
    }
    file.member({"goldCost", "cost_gold"}, m_price.price);
    file.member({"goldHave", "my_gold"}, m_price.purse);
    file.member({"levelUpBtn", "up_btn"}, m_raiseBtn);
    file.member("fillSkillMaterialBtn", m_buyBtn);
    file.button("returnCallback", leadBack(m_list));
    file.button("levelUpCallback", [this] { raise(); });
    file.button("fillSkillMaterialCallback", [this] { offerMaterials(); });
    file.button("clickItemCallBack", [this](ControlButton& sender, int) {
        // `showMaterials` cuts `m_materials` to the number of slots, so the index is valid for
        // both.
        for (std::size_t i = 0; i < m_materials.size(); ++i)
            if (m_slots[i].button == &sender)
                openDetails(Thing::item, m_materials[i].itemId, From::album);
    });
}

bool SkillBench::init() {
    addBackground(*this);
    // Must come before `showUpgrade`, which writes to the parts that `bind` connects.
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
    // A level without an entry in the table shows 0.
    write(every, formatText("%d", numbers ? numbers->frequence : 0));
    write(starNum, formatText("%d", stars));
    // A skill whose `start_at` is 0 has no schedule, so the rounds and the stars are hidden with
    // it.
    for (const Ref<Node>& part : std::vector<Ref<Node>>{schedule, first, every, star, starNum})
        part->setVisible(skill.start_at != 0);
}

void SkillBench::showUpgrade() {
    const SkillUpgrade now = upgrade();
    showPanels(now);
    // Must run before the buttons are set, as it rebuilds `m_missing`.
    showMaterials(now);
    const bool isAllowed = !now.isLast && now.ownerLevel >= now.neededLevel;
    // Called outside the condition below, so that the price line is drawn even when the level is
    // too low.
    const bool isPaid = m_price.show(now.gold, g_my_player_info.gold);
    m_raiseBtn->setEnabled(isAllowed && isPaid && m_missing.empty() && !m_isForbidden);
    // Doesn't depend on `m_isForbidden` or on the gold: buying materials is what lifts the ban.
    m_buyBtn->setEnabled(isAllowed && !m_missing.empty());
    m_buyBtn->setVisible(!now.isLast);
}

void SkillBench::showPanels(const SkillUpgrade& upgrade) {
    const S_SkillConfig* skill =
        SkillConfig::GetInstance()->FindSkill(static_cast<int>(upgrade.skill.skillId));
    const int level = static_cast<int>(upgrade.skill.skillLevel);
    // Switches the whole panel first; `Panel::show` then hides the schedule again where there is
    // none. In the other order those parts would reappear.
    for (const Ref<Node>& part : m_next.parts())
        part->setVisible(skill && !upgrade.isLast);
    // If the skill isn't found, the icon, the name and the first panel keep what they showed
    // before.
    if (skill) {
        m_icon->setFile(skillIcon(skill->id));
        write(m_name, skill->name);
        m_now.show(*skill, level, upgrade.stars);
        if (!upgrade.isLast)
            m_next.show(*skill, level + 1, upgrade.stars);
    }
    m_lastLevelText->setVisible(upgrade.isLast);
    m_takes->setVisible(!upgrade.isLast);
    write(m_neededLevel, formatText("%d", upgrade.neededLevel));
    for (const auto& label : {m_neededLevelText, m_neededLevel}) {
        label->setVisible(!upgrade.isLast);
        label->setColor(colours::enough(upgrade.ownerLevel >= upgrade.neededLevel));
    }
}

void SkillBench::showMaterials(const SkillUpgrade& upgrade) {
    m_missing.clear();
    m_materials = upgrade.materials;
    // Materials beyond the last slot are left out, here and so in `m_missing` too.
    m_materials.resize(std::min(m_materials.size(), m_slots.size()));
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        MaterialSlot& slot = m_slots[i];
        slot.clear();
        slot.button->setVisible(i < m_materials.size());
        if (i >= m_materials.size())
            continue;
        const auto [id, needed] = std::pair(m_materials[i].itemId, m_materials[i].count);
        // Only a real shortage is noted: with 5 needed and 3 held, the entry gets a count of 2.
        if (const int missing = slot.show(Thing::item, id, heldItems(id), needed); missing > 0)
            m_missing.push_back({.itemId = id, .count = missing});
    }
}

// --- raising

void SkillBench::raise() {
    askToRaise();
    // Stays off until the next `showUpgrade`, so a second tap doesn't ask twice.
    m_raiseBtn->setEnabled(false);
}

void SkillBench::showRaised() {
    playSound(kSkillUpSound);
    std::vector<Point> places;
    // The places are noted before `showUpgrade`, which sets the slots for the next level and may
    // hide some that the old materials fly from.
    for (const MaterialSlot& slot : m_slots)
        if (slot.button->isVisible())
            places.push_back(slot.button->position());
    showUpgrade();
    // The new materials start out transparent and fade in when the flight of the old ones begins.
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
                    // An earlier pulse may still be running. Without the reset the icon would keep
                    // a scale from the middle of it; with it, the scale goes from 0.8 to 0.88 and
                    // back.
                    m_icon->stopAllActions();
                    m_icon->setScale(kIconScale);
                    m_icon->runAction(sequence({scaleBy(kFade, 1.1f), scaleBy(kFade, 1 / 1.1f)}));
                }});
}

// --- buying missing materials

int SkillBench::priceOfMissing() const {
    // Works from a fresh `upgrade()`, not from `m_missing`, so it follows changes in the stock.
    // With 5 needed, 3 held and a price of 10, an item adds 20; a surplus adds 0 and doesn't lower
    // the price of the others.
    int price = 0;
    for (const ItemData& item : upgrade().materials)
        price += CMaterialPrice::GetInstance()->GetMaterialPrice(item.itemId) *
                 std::max(0, item.count - heldItems(item.itemId));
    return price;
}

void SkillBench::offerMaterials() {
    const int price = priceOfMissing();
    const auto agree = [this, price] {
        // Gets both the price the player agreed to and a way to work it out anew. The last
        // callback redraws the page and, if something is still missing, makes the offer again with
        // the current price.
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
    // Off until a later `showUpgrade`, so that the same materials aren't asked for twice.
    m_buyBtn->setEnabled(false);
}

void SkillBench::OnReqMaterialCallback(AckAddMaterial& reply) {
    if (!isAnswer())
        return;  // a repeated answer must not raise the skill again
    if (reply.result != reply.bought)
        return;
    // Lifted before the redraw, or the raise button would stay off.
    m_isForbidden = false;
    showUpgrade();
    playClick();
    raise();
}
