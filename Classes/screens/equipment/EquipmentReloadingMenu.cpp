// The list of equipment for the chosen slot of a hero.
#include "Classes/screens/equipment/EquipmentReloadingMenu.h"

#include "Classes/core/TeamManager.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"

namespace {

// Returns the team position of the hero who gets the equipment: the chosen hero, or the first member if no
// hero was chosen. -1: the chosen hero has left the team.
int wearerIn(const OneTeam& team) {
    return equipmentState().heroId == 0 ? 0 : equipmentState().positionIn(team);
}

}  // namespace

void EquipmentReloadingMenu::bind(Bindings& file) {
    m_signs.bind(file, "page", "emptyTipLabel");
    file.member("cardsCount", m_cardsCount);
    file.button("OnBackButtonClicked", leadBack(SCENE_EQUIP_ARMY));
    file.button("OnLotteryButtonClicked", leadTo(SCENE_LOTTERY_GOLD));
}

bool EquipmentReloadingMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "select_fit_out_ccbi");
    // The page number lives in the shared state, not in this layer, so it can outlast the layer.
    m_list = create<PagedList>(equipPickState().page, Point{43, 258}, Size{10, 50});
    m_list->setSigns(m_signs);
    m_list->rows<EquipRow>([this](EquipRow& row, int index) { fill(row, m_equipmentIds[index]); },
                           "select_fit_out_item_ccbi", EquipRow::Buttons{{"headcallback", openMyEquip}});
    m_list->touched = [this](int index) { wear(m_equipmentIds[index]); };
    addChild(m_list, -1);
    hearReplies(*this);
    listPieces();
    return true;
}

// Builds the list and both sets of worn data from nothing, since this also runs when a new team or
// equipment list arrives. fill() depends on all three, so they must be complete before the list is
// refreshed.
void EquipmentReloadingMenu::listPieces() {
    const EquipConfig& table = *EquipConfig::GetInstance();
    m_equipmentIds = GetEquipmentAllSortedId(true, false, true);
    // Pieces without data are dropped, and so are those with extra evolve experience, which this
    // list doesn't offer for wearing.
    std::erase_if(m_equipmentIds, [&table](std::uint32_t id) {
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        return !equip || table.GetEvolveExtraExp(static_cast<int>(equip->configId)) != 0;
    });
    m_worn.clear();
    m_mutexNum.clear();
    const OneTeam* const team = g_team_manager.getNowTeam();
    const int wearer = team ? wearerIn(*team) : -1;
    for (int slot = 0; slot < static_cast<int>(TeamManager::kSlots); ++slot) {
        const int worn = g_team_manager.getEquipIDByPlaceAndPos(wearer, slot);
        if (worn == 0)
            continue;
        m_worn.push_back(static_cast<std::uint32_t>(worn));
        const EquipData* equip = my_equip_data_manager.GetByID(static_cast<std::uint32_t>(worn));
        const int mutex = equip ? table.GetEquipMutexNum(static_cast<int>(equip->configId)) : 0;
        // Only a filled slot gets the row for taking off, at the front of the list. The piece in
        // this slot will be replaced, so its number excludes nothing. With pieces in slots 0 and 2
        // and slot 2 chosen, only the number from slot 0 counts.
        if (slot == equipmentState().selectEquipPos)
            m_equipmentIds.insert(m_equipmentIds.begin(), 0);
        else if (mutex != 0)
            m_mutexNum.push_back(mutex);
    }
    write(m_cardsCount, formatText("%d/%d", m_equipmentIds.size(), g_my_player_info.equipBagSize));
    m_list->refresh(static_cast<int>(m_equipmentIds.size()), PagedList::GonePage::first);
}

void EquipmentReloadingMenu::fill(EquipRow& row, std::uint32_t equipId) {
    const EquipData* const equip = equipId == 0 ? nullptr : row.show(equipId);
    // There are three cases: id 0 is the row for taking off, a known piece gets a full row, and an
    // id without data hides its row.
    row.setVisible(equip || equipId == 0);
    // The row for "take off" has neither numbers nor a button on its picture: there are no details to open.
    for (const char* part : {"level", "power", "levellabel", "powerlabel", "descrip", "headBtn"})
        row.setShown(part, equip != nullptr);
    const bool isWornByHero = std::ranges::find(m_worn, equipId) != m_worn.end();
    const int mutex =
        equip ? EquipConfig::GetInstance()->GetEquipMutexNum(static_cast<int>(equip->configId)) : 0;
    // m_mutexNum holds no zeros, so a piece with number 0 is never excluded. If another slot holds
    // number 3, an unworn piece with 3 is marked, but one with 5 isn't. What the hero already
    // wears isn't marked, because wear() would empty its old slot.
    const bool isExcluded = !isWornByHero && std::ranges::find(m_mutexNum, mutex) != m_mutexNum.end();
    row.setShown("ttflock", isExcluded);
    row.setShown("sptlock", isExcluded);
    row.setShown("way", !isExcluded);
    if (equipId == 0)
        return row.showNone(LocalizedText("equip_get_off"), "take_off.png");
    if (!equip)
        return;
    row.setText("level", formatText("%d", EquipConfig::GetInstance()->GetLevel(*equip)));
    int position = 0, slot = 0;
    const OneTeam* team = g_team_manager.getNowTeam();
    // The whole team is searched, so a piece worn by another hero shows that hero's name.
    // `position` may be used only if the search succeeds.
    const bool isWorn =
        TeamManager::findEquipPlaceAndPosByEquipId(team, position, slot, static_cast<int>(equipId));
    const CardData* wearer = isWorn ? my_card_data_manager.GetByID(team->members[position].cardId) : nullptr;
    row.setText("descrip", wearer
                               ? LocalizedText("equip_by") +
                                     CardConfig::GetInstance()->GetName(static_cast<int>(wearer->configId)) +
                                     LocalizedText("equip_by2")
                               : "");
}

void EquipmentReloadingMenu::wear(std::uint32_t equipId) {
    const OneTeam* now = g_team_manager.getNowTeam();
    if (!now)
        return;
    // The change is made in a copy, which is sent to the server. The team held by the manager
    // isn't touched here.
    OneTeam team = *now;
    TeamManager::setTeamFormatsSpecifications(&team);
    const int wearer = wearerIn(team);
    // The chosen hero has left the team, so there is nobody to equip, and a negative index must
    // not reach the members.
    if (wearer < 0)
        return BackToScene(SCENE_EQUIP_ARMY);
    int position = 0, slot = 0;
    // The piece leaves its old slot first, or it would be in two slots at once. If it moves from
    // position 1 to position 0, the old entry becomes 0 and the new one gets the id. Id 0 is left
    // out of the search, because it stands for an empty slot, not for a piece.
    if (equipId != 0 &&
        TeamManager::findEquipPlaceAndPosByEquipId(&team, position, slot, static_cast<int>(equipId)))
        team.members[position].equips.equipIds[slot] = 0;
    // Overwriting the entry also takes off the piece that was there, and id 0 leaves the slot
    // empty. at() throws if the slot is outside the list.
    team.members[static_cast<std::size_t>(wearer)].equips.equipIds.at(equipmentState().selectEquipPos) =
        equipId;
    request(*this, e_command::setTeam, team);
}

void EquipmentReloadingMenu::OnSetOneTeamCallback(SetTeamResult& reply) {
    // The list closes only after the server has saved the team. With another result it stays open
    // for a new choice.
    if (reply.result == reply.saved)
        BackToScene(SCENE_EQUIP_ARMY);
}
