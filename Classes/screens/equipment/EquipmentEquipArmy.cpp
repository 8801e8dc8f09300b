// The page where the team's heroes get their equipment.
#include "Classes/screens/equipment/EquipmentEquipArmy.h"

#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/screens/equipment/HeroInGear.h"
#include "Classes/ui/ArmyChangeController.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Things.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/UnlockLevels.h"

namespace {

// Builds the page from the current team and keeps one hero chosen, whose equipment and attributes
// it shows. init() loads the layout, sets the locks, and calls showTeam(), which draws the heads,
// rebuilds the ring and ends in select(). Touching a head, turning the ring and pressing the
// change button all pass through select() as well, which writes the choice to equipmentState().
// The screens opened from here take the hero and the slot from that shared state, so it has to be
// set before the jump.
constexpr int kFrontOrder = 10001;
// Each slot's rank in the order of unlocking (0: first). Slots 0 to 2 are on the left side, the others on the
// right.
constexpr int kSlotOrder[] = {0, 2, 4, 1, 3, 5};
// The order must match showNumbers(): the name comes first, and values[i] goes to label i + 1. For
// example, values[7] is the attack, and kNumbers[8] is "damage".
constexpr const char* kNumbers[] = {"name",         "level",       "power",      "streng", "agile",
                                    "brains",       "fast",        "life",       "damage", "defence",
                                    "magicdefence", "attackSpeed", "magicdamage"};

bool isOpen(int place) {
    return g_my_player_info.level >= g_unlock_team_slot_level[place];
}

bool hasReached(const char* levelKey) {
    return g_my_player_info.level >= GlobalConfig::GetInstance()->FindByKeyAsInt(levelKey);
}

// Null for an empty place.
const CardEquips* memberAt(int place) {
    const auto& members = g_team_manager.getZeroRejectNowTeam().members;
    return place < static_cast<int>(members.size()) ? &members[static_cast<std::size_t>(place)] : nullptr;
}

// Returns the place of the chosen hero, even if the team's order has changed. If he has left the team, or if
// an empty place was chosen, returns the place that was chosen.
int chosenPlace() {
    const EquipmentState& chosen = equipmentState();
    const auto& members = g_team_manager.getZeroRejectNowTeam().members;
    const auto hero = std::ranges::find(members, chosen.heroId, &CardEquips::cardId);
    return hero == members.end() ? chosen.selectHeroPlace : static_cast<int>(hero - members.begin());
}

}  // namespace

void EquipmentEquipArmy::bind(Bindings& file) {
    for (int i = 0; i < kPlaces; ++i) {
        file.member(formatText("hero%d", i + 1), m_places[i].button);
        // The layout numbers the glows after the slots' add signs. With six slots, add1 to add6
        // belong to the slots, and the first hero's glow is add7.
        file.member(formatText("add%d", i + 1 + kSlots), m_places[i].glow);
    }
    for (int i = 0; i < kSlots; ++i) {
        Slot& slot = m_slots[i];
        file.member(formatText("equipment%d", i + 1), slot.button);
        file.member(formatText("add%d", i + 1), slot.add);
        file.member(formatText("sptlv%d", i + 1), slot.levelPlate);
        file.member(formatText("lv%d", i + 1), slot.level);
        file.member(formatText("UnlockTip%d", i + 1), slot.unlockTip);
    }
    for (std::size_t i = 0; i < m_numbers.size(); ++i)
        file.member(kNumbers[i], m_numbers[i]);
    file.member("pvetitle", m_pveTitles[0]);
    file.member("pvetitle2", m_pveTitles[1]);
    file.member("pvptitle", m_pvpTitles[0]);
    file.member("pvptitle2", m_pvpTitles[1]);
    file.member("btnchangearmy", m_teamSwitch);
    file.member("changeHero", m_changeButton);
    // Several buttons share a handler.
    file.button("heroButtonClicked", [this](ControlButton& sender, int) {
        // The sender's address tells which place was pressed, so the button members must be bound
        // before a press can be matched.
        for (int place = 0; place < kPlaces; ++place)
            if (m_places[place].button == &sender)
                chooseHead(place);
    });
    file.button("equipmemtButtonClicked", [this](ControlButton& sender, int) {
        for (int slot = 0; slot < kSlots; ++slot)
            if (m_slots[slot].button == &sender)
                openSlot(slot);
    });
    file.button("embattle_click", [] {
        // The whole state is replaced, so fields that aren't named here get their defaults instead
        // of values from an earlier visit.
        formationState() = {.previous_scene = SCENE_EQUIP_ARMY, .embattle_mode = EMBATTLE_SAVE};
        JumpScene(SCENE_FORMATION);
    });
    // select() keeps selectHeroPlace up to date, so this acts on the hero who is shown now.
    file.button("changeHeroCallBack", [this] { changeHero(equipmentState().selectHeroPlace); });
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("changeArmyCallback", [this] {
        addChild(create<ArmyChangeController>([this] {
                     // The old choice belongs to the other team. Without this reset, chosenPlace()
                     // would look for that team's hero and otherwise fall back to his old place.
                     equipmentState() = {};
                     showTeam();
                 }),
                 kFrontOrder);
    });
}

// The order matters. The layout fills the members that addLocks() uses, the locks must be set
// before showTeam() because showSlot() asks isLocked(), and the highlight must exist by then for
// select() to move it to the first chosen hero.
bool EquipmentEquipArmy::init() {
    loadDesignerFile(*this, "fit_out_deploy_troops_ccbi");
    addLocks();
    m_highlight = create_sprite("card_icon_higlight_png");
    if (m_highlight) {
        m_highlight->setScale(1.1f);
        addChild(m_highlight);
    }
    hearReplies(*this);
    showTeam();
    return true;
}

// Starts the team tutorial once, as soon as the player's level is high enough. The record is
// written before the jump, so coming back to this page doesn't start it again. The jump itself
// goes through after(0) instead of being made in the middle of entering the page.
void EquipmentEquipArmy::onEnter() {
    Layer::onEnter();
    ServerRecord& record = *ServerRecord::GetInstance();
    if (!hasReached("pvp_team_tutorial_level") || record.getIntegerForKey("pvp_team_tutorial_played") != 0)
        return;
    record.setIntegerForKey("pvp_team_tutorial_played", 1);
    after(0, [] { JumpScene(SCENE_PVP_TEAM_TUTORIAL); });
}

void EquipmentEquipArmy::addLocks() {
    for (int i = 0; i < kSlots; ++i) {
        // The tip is more than a text: isLocked() reads its visibility, so hiding or showing it
        // changes whether the slot can be used. The level comes by rank, not by slot: slot 1 has
        // rank 2 and so is compared with entry 2 of the table.
        m_slots[i].unlockTip->setVisible(g_my_player_info.level < g_unlock_equip_slot_level[kSlotOrder[i]]);
        // The action is started once here; showSlot() later only shows or hides the sign. A locked
        // slot needs no action, since its sign stays hidden.
        if (!m_slots[i].isLocked())
            m_slots[i].add->runAction(blinking());
    }
    for (int i = 0; i < kPlaces; ++i) {
        const Place& place = m_places[i];
        // Closed places get the action too, but showHead() keeps their glow hidden because they
        // have no head.
        place.glow->runAction(blinking());
        if (isOpen(i))
            continue;
        place.button->setEnabled(false);
        if (const auto lock = create_sprite("lock_png")) {
            lock->setPosition(place.button->position());
            addChild(lock, 1);
        }
    }
    // The switch is disabled along with being hidden, so that it can't react while it isn't seen.
    m_teamSwitch->setVisible(hasReached("pvp_team_open_level"));
    m_teamSwitch->setEnabled(m_teamSwitch->isVisible());
}

// --- the team

void EquipmentEquipArmy::showTeam() {
    // Everything that depends on the team is drawn again here, so this can be called repeatedly:
    // at the start, after a switch of teams and after a new equipment list.
    const bool isPve = g_team_manager.getNowTeamType() == TEAM_PVE;
    for (const auto& title : m_pveTitles)
        title->setVisible(isPve);
    for (const auto& title : m_pvpTitles)
        title->setVisible(!isPve);
    for (int place = 0; place < kPlaces; ++place)
        showHead(place);
    // This comes last because it ends in select(), which fills the slots and attributes for the
    // chosen hero.
    buildRing();
}

void EquipmentEquipArmy::showHead(int index) {
    Place& place = m_places[index];
    // The head of the previous drawing has to go first, or repeated calls would stack heads on the
    // same place.
    if (place.head)
        place.head->removeFromParent();
    const CardEquips* member = memberAt(index);
    // A head needs a member, an open place and known card data. If one of them is missing, the
    // head becomes null and the glow is hidden.
    const CardData* card = member && isOpen(index) ? my_card_data_manager.GetByID(member->cardId) : nullptr;
    place.head = card ? SuperCard::CreateHead(static_cast<int>(card->configId), static_cast<int>(card->star))
                      : nullptr;
    place.glow->setVisible(place.head != nullptr);
    if (!place.head)
        return;
    place.head->setPosition(place.button->position());
    place.head->setScale(0.85f);
    addChild(place.head, 2);
    // `member` can't be null here, because a head exists only if a member was found.
    if (member->cardId != g_team_manager.getZeroRejectNowTeam().leaderCardId)
        return;
    if (const auto crown = create_sprite("my_captain_png")) {
        crown->setScale(0.8f);
        crown->setAnchor({0, 1});
        crown->setPosition(-30, -65);
        // As a child of the head, the crown is removed with it and shares its scale: 0.8 * 0.85
        // gives 0.68 of the picture's size.
        place.head->addChild(crown, kFrontOrder);
    }
}

void EquipmentEquipArmy::buildRing() {
    if (m_ring)
        m_ring->removeFromParent();
    m_ring = Carousel::create({640, 500}, {320, 75}, 272, 75, kPlaces);
    m_ring->set_delegate(this);
    m_ring->setPosition(0, 250);
    addChild(m_ring, -10);
    // Empty places are added too, with the id -1. This keeps the ring's index equal to the place,
    // which memberNodeTouched() and middleMemberChanged() rely on.
    for (int place = 0; place < kPlaces; ++place) {
        const CardEquips* member = memberAt(place);
        m_ring->addMemberWithCardId(member ? static_cast<int>(member->cardId) : -1, false, 0, 0,
                                    member != nullptr);
    }
    // The stored place is used as it is when the hero isn't found, so it is limited to valid
    // indexes: -1 would become 0, and kPlaces would become kPlaces - 1.
    const int chosen = std::clamp(chosenPlace(), 0, kPlaces - 1);
    m_ring->setMiddleMember(chosen, false);
    // The choice is made directly, so the page is filled without waiting for a report from the
    // ring.
    select(chosen);
}

// --- the chosen hero

void EquipmentEquipArmy::chooseHead(int place) {
    // If the ring then reports its new middle member, select() runs again with the same place and
    // gives the same result.
    select(place);
    m_ring->setMiddleMember(place, true);
}

void EquipmentEquipArmy::middleMemberChanged(int, unsigned place) {
    select(static_cast<int>(place));
}

// Stores the choice and shows it. The place and the hero's id are both kept: the id finds him
// again if the order changes, and the place serves when it is empty, where the id is 0. `place`
// must be a valid index into m_places.
void EquipmentEquipArmy::select(int place) {
    const CardEquips* member = memberAt(place);
    equipmentState().selectHeroPlace = place;
    equipmentState().heroId = member ? member->cardId : 0;
    for (int slot = 0; slot < kSlots; ++slot) {
        const auto worn = member ? member->equips.equipIds : std::vector<std::uint32_t>();
        // The list of worn pieces may be shorter than the number of slots. With four entries,
        // slots 4 and 5 count as empty.
        showSlot(m_slots[slot], slot < static_cast<int>(worn.size()) ? worn[slot] : 0);
    }
    showNumbers(member);
    m_changeButton->setVisible(member != nullptr);
    if (m_highlight)
        m_highlight->setPosition(m_places[place].button->position());
}

void EquipmentEquipArmy::showSlot(Slot& slot, std::uint32_t equipId) {
    if (slot.piece)
        slot.piece->removeFromParent();
    const EquipData* equip = my_equip_data_manager.GetByID(equipId);
    slot.piece = equip ? pictureOf(Thing::equipment, static_cast<int>(equip->configId)) : nullptr;
    if (slot.piece) {
        slot.piece->setPosition(slot.button->position());
        addChild(slot.piece);
    }
    // The sign depends on the id, not on the picture: a slot whose piece has no data shows neither
    // a picture nor the sign, because it isn't empty.
    slot.add->setVisible(equipId == 0 && !slot.isLocked());
    // The list needs its type spelled out, since a sprite and a label have no common type to
    // deduce.
    for (Node* part : std::initializer_list<Node*>{slot.levelPlate, slot.level})
        part->setVisible(equip != nullptr);
    if (equip)
        write(slot.level, formatText("Lv.%d", EquipConfig::GetInstance()->GetLevel(*equip)));
}

void EquipmentEquipArmy::showNumbers(const CardEquips* member) {
    const CardData* card = member ? my_card_data_manager.GetByID(member->cardId) : nullptr;
    const S_CardConfig* config =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    // An empty place, a card without data and a card without configuration all end here, so no
    // label keeps a number of the hero shown before.
    if (!config) {
        for (const auto& label : m_numbers)
            write(label, "???");
        return;
    }
    const HeroInGear hero = heroInGear(*card, member->equips.equipIds);
    write(m_numbers[0], config->m_name);
    // The order follows kNumbers from its second entry on. These 12 values and the name fill the
    // 13 labels.
    const int values[] = {static_cast<int>(card->level),
                          hero.power,
                          hero.strength,
                          hero.agile,
                          hero.wisdom,
                          hero.advance,
                          hero.life,
                          hero.attack,
                          hero.defence,
                          hero.magicDefence,
                          hero.attackSpeed,
                          hero.magicAttack};
    for (std::size_t i = 0; i < std::size(values); ++i)
        write(m_numbers[i + 1], formatText("%d", values[i]));
}

// --- buttons that lead to other screens

void EquipmentEquipArmy::memberNodeTouched(int, unsigned place) {
    playClick();
    changeHero(static_cast<int>(place));
}

void EquipmentEquipArmy::changeHero(int place) {
    const OneTeam* const team = g_team_manager.getNowTeam();
    // The choice is stored before the checks, because positionIn() works from it, and so does the
    // screen that opens next. If a check fails, the hero stays chosen on this page.
    select(place);
    if (!team || equipmentState().positionIn(*team) < 0 || !isOpen(place))
        return;
    const CardEquips* member = memberAt(place);
    const std::uint32_t leader = g_team_manager.getZeroRejectNowTeam().leaderCardId;
    // The server refuses a team without a leader: if there is none, the player chooses the leader first.
    const bool isLeader = leader == 0 || (member && member->cardId == leader);
    // With leader 7, hero 7 leads to the leader's screen, while hero 9 or an empty place leads to
    // the member's screen.
    JumpScene(isLeader ? SCENE_TEAM_LEADER : SCENE_TEAM_MEMBER);
}

// A locked slot ignores the press, while an open one without a chosen hero explains itself with a
// message. Otherwise the slot number is left in the shared state, where the equipment list reads
// it.
void EquipmentEquipArmy::openSlot(int slot) {
    if (m_slots[slot].isLocked())
        return;
    if (equipmentState().heroId == 0)
        return ShowLightweightNotification(LocalizedText("equipment_army_tip"));
    equipmentState().selectEquipPos = slot;
    JumpScene(SCENE_EQUIP_RELOAD);
}
