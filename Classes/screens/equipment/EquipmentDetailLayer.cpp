// The page of one piece of equipment.
#include "Classes/screens/equipment/EquipmentDetailLayer.h"

#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/EquipAttributes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SkillRow.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/EquipConfig.h"

namespace {

// Fills the page of one piece of equipment, or a read-only panel with the same content. `init`
// loads the designer file, settles `m_equip` through `choosePiece`, hides what doesn't apply and
// then writes texts and skills; the later steps rely on `m_equip`, so this order matters. For a
// plan, the page also presents the piece made from it and lists that piece's skills instead of the
// plan's.
constexpr int kMostAttributes = 6;

void bindAll(Bindings& file, std::vector<Ref<Node>>& parts, std::initializer_list<const char*> names) {
    // Sized first, so that there is an element to bind for each name.
    parts.resize(names.size());
    for (std::size_t i = 0; i < names.size(); ++i)
        file.member(names.begin()[i], parts[i]);
}

void setShown(const std::vector<Ref<Node>>& parts, bool isShown) {
    for (const auto& part : parts)
        part->setVisible(isShown);
}

// The kind of equipment that a plan is for; 0 if the id isn't that of a plan.
int madeFrom(int plan) {
    const EquipComposeConfig& recipes = *EquipComposeConfig::GetInstance();
    // Goes through all recipes and returns the first one that uses the plan. Pieces without a
    // recipe entry are skipped.
    for (const int piece : recipes.getComposableAllId())
        if (const S_ComposeEquipOne* recipe = recipes.GetComposeByID(piece))
            for (const S_ComposeEquipUnit& unit : recipe->units)
                if (unit.type == S_ComposeEquipUnit::kBluePrint && unit.id == plan)
                    return piece;
    return 0;
}

}  // namespace

std::string attributeText(int kind, int level) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    std::string text;
    int count = 0;
    const auto add = [&](const char* key, const char* sign, int value) {
        // A value of 0 or less takes up no place, so the pairs close up: 10, 0, 5 and 7 put 10 and
        // 5 on the first line and 7 on the second.
        if (value <= 0 || count == kMostAttributes)
            return;
        text += LocalizedText(key) + sign + formatText("%d  ", value) + (++count % 2 == 0 ? "\n" : "");
    };
    for (const auto& [key, getter] : equipAttributes::kInText)
        add(key, "+", static_cast<int>((table.*getter)(kind, level)));
    // Added last, so it is left out if six attributes are already there.
    add("equip_attr_exp", ":", table.GetEvolveExtraExp(kind));
    return text;
}

void EquipmentDetailLayer::bind(Bindings& file) {
    file.member("ground", m_ground);
    file.member("icon", m_icon);
    file.member("name", m_name);
    file.member("level", m_level);
    file.member("attribute", m_attribute);
    file.member("upgradeFor", m_upgradeFor);
    file.member("source", m_source);
    file.member("extraAttribute", m_extraAttribute);
    file.member("equiponly", m_equiponly);
    file.member("made", m_made);
    file.member("madeIcon", m_madeIcon);
    file.member("madeAttribute", m_madeAttribute);
    m_skills.bind(file);
    bindAll(file, m_toStrengthen, {"upgradeButton", "back1", "back2"});
    bindAll(file, m_toSkills, {"skillUpgradeButton", "skillUpgradeBg", "skillUpgradeLabel"});
    bindAll(file, m_wayBack, {"return_btn", "return_text"});
    file.button("returnCallback", [this] { goBack(); });
    file.button("upgradeButtonCallback", [this] { strengthen(); });
    file.button("skillcallback",
                leadTo(SCENE_EQUIP_SKILLS, [this] { equipSkillState() = {.selectEquipId = m_equip.id}; }));
}

bool EquipmentDetailLayer::init() {
    loadDesignerFile(*this, "details_of_the_fit_out_ccbi");
    choosePiece();
    const EquipConfig& table = *EquipConfig::GetInstance();
    const int kind = static_cast<int>(m_equip.configId);
    // All three conditions are needed: a piece that the player owns still shows no buttons for
    // work when it is opened from the chat or in a panel.
    const bool canWork = m_isOwned && m_use == Use::page && !m_state.fromChat;
    // Plans, and pieces that are only food, can't be strengthened.
    setShown(m_toStrengthen, canWork && table.GetEvolveExtraExp(kind) == 0 &&
                                 table.GetEquipType(kind) != EquipConfig::kPaper);
    const S_EquipConfig* const config = table.FindEquipConfig(kind);
    // The table's list of skills may hold zeros for empty slots, so a list that isn't empty
    // doesn't prove that there is a skill. A kind without a table entry gets no button either.
    setShown(m_toSkills,
             canWork && config && std::ranges::any_of(config->skills, [](int id) { return id != 0; }));
    setShown(m_wayBack, m_use == Use::page);
    setShown({m_ground}, m_use == Use::page);
    setShown({m_equiponly}, table.GetEquipMutexNum(kind) > 0);
    for (const auto& [label, text] :
         {std::pair(m_source, table.GetSource(kind)), {m_upgradeFor, table.GetUpgradeFor(kind)}}) {
        write(label, text);
        setShown({label}, !text.empty());  // also hides the caption, the label's child
    }
    if (table.IsCfgIdExist(kind))
        showTexts();
    else  // a wrong link in the chat, or tables that are older than the server's
        logInfo("equipment details: piece %d is of kind %d, which isn't in the tables", m_state.equipId,
                m_state.configId);
    // For a plan this is the kind that can be made from it, and its skills are shown; otherwise
    // the piece's own kind is used.
    const int made = madeFrom(kind);
    if (made != 0)
        showMade(made);
    showSkills(made != 0 ? made : kind);
    return true;
}

// Works on a copy of the owned piece. For one that the player doesn't own, only the kind and an
// experience of 1 are set; the id and the skills keep their defaults.
void EquipmentDetailLayer::choosePiece() {
    const EquipData* equip = my_equip_data_manager.GetByID(m_state.equipId);
    m_isOwned = equip != nullptr;
    m_equip = equip ? *equip : EquipData{.configId = static_cast<std::uint32_t>(m_state.configId), .exp = 1};
}

void EquipmentDetailLayer::showTexts() {
    const EquipConfig& table = *EquipConfig::GetInstance();
    const int kind = static_cast<int>(m_equip.configId), level = table.GetLevel(m_equip);
    m_icon->setFile(table.GetIconPath(kind));
    write(m_name, table.GetName(kind));
    write(m_level, formatText("LV.%d/%d", level, table.GetLevelMax(kind)));
    write(m_attribute, attributeText(kind, level));
    write(m_extraAttribute, table.GetDescript(kind));
}

// Shows the piece that can be made from a plan, with its attributes at level 1. The plan itself has no level
// or attributes.
void EquipmentDetailLayer::showMade(int kind) {
    setShown({m_made}, true);
    setShown({m_level}, false);
    m_madeIcon->setFile(EquipConfig::GetInstance()->GetIconPath(kind));
    write(m_madeAttribute, attributeText(kind, 1));
}

// Shows all skills that the table lists for this kind of equipment. A skill that the piece hasn't got is
// shown at level 1.
void EquipmentDetailLayer::showSkills(int kind) {
    // An unknown kind gives an empty list of skills, not an error.
    const S_EquipConfig* config = EquipConfig::GetInstance()->FindEquipConfig(kind);
    std::vector<SkillData> skills;
    // The conditional yields a copy of the list, which lives until the loop ends.
    for (const int id : config ? config->skills : std::vector<int>()) {
        if (id == 0)
            continue;
        // If the table lists 11, 0 and 12, and the piece has 12 at level 3, the result is 11 at
        // level 1 and 12 at level 3. A skill that the piece has but the table doesn't list isn't
        // shown.
        const auto learned =
            std::ranges::find(m_equip.skills, static_cast<std::uint32_t>(id), &SkillData::skillId);
        skills.push_back({.skillId = static_cast<std::uint32_t>(id),
                          .skillLevel = learned == m_equip.skills.end() ? 1 : learned->skillLevel});
    }
    const auto pictures = m_skills.pictures();
    // The panel has its own number of pictures, so the shorter of the two lists sets the limit.
    // This loop must run before `skills` is moved away below.
    for (std::size_t i = 0; i < std::min(pictures.size(), skills.size()); ++i)
        pictures[i]->setFile(skillIcon(static_cast<int>(skills[i].skillId)));
    m_skills.show(std::move(skills));
}

void EquipmentDetailLayer::goBack() {
    // The page is left first; the chat is reopened only if it led here, and no link is handed to
    // it.
    GameSceneManager::SharedGameSceneManager()->goBack();
    if (m_state.fromChat)
        socialHooks().reopenChat(std::nullopt);
}

void EquipmentDetailLayer::strengthen() {
    // Replaces the whole state, so nothing from an earlier visit remains but this piece's id. The
    // button is shown only for owned pieces, so the id is that of a real piece.
    equipUpgradeState() = {.selectEquipId = m_equip.id};
    JumpScene(SCENE_EQUIP_UPGRADE);
}
