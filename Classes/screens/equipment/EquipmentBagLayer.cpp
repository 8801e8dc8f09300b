// The list of all the player's equipment.
#include "Classes/screens/equipment/EquipmentBagLayer.h"

#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/ui/EquipRow.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/CardConfig.h"
#include "share/include/ComputerSwallowValue.h"

namespace {

// A text such as "Worn on the map by Marten"; empty if no hero of the team wears the piece.
std::string wearerIn(e_TeamType type, const char* textKey, std::uint32_t equipId) {
    const OneTeam* team = g_team_manager.getTeamByType(type);
    int position = 0, slot = 0;
    // `position` and `slot` are filled in by the search, and `team` is dereferenced only after a
    // hit. The slot isn't needed for the text.
    if (!TeamManager::findEquipPlaceAndPosByEquipId(team, position, slot, static_cast<int>(equipId)))
        return "";
    // The hero may be missing from the player's cards; the name then stays empty, and so does the
    // whole text.
    const CardData* wearer = my_card_data_manager.GetByID(team->members[position].cardId);
    const std::string name =
        wearer ? CardConfig::GetInstance()->GetName(static_cast<int>(wearer->configId)) : std::string();
    return name.empty() ? "" : LocalizedText(textKey) + name + LocalizedText("equip_by2");
}

void fill(EquipRow& row, std::uint32_t equipId) {
    const EquipData* equip = row.show(equipId);
    if (!equip)
        return;
    // Shows what the piece is worth as food, not the experience it has gained.
    row.setText("experience",
                formatText("%d", ComputerSwallowValue::getEvolveExp(equip->configId, equip->exp)));
    // The two teams have separate labels, so a piece worn in both shows both heroes. The label
    // named "price" holds the wearer of the PVP team here.
    row.setText("who_armed", wearerIn(TEAM_PVE, "equip_by_pve", equipId));
    row.setText("price", wearerIn(TEAM_PVP, "equip_by_pvp", equipId));
}

}  // namespace

void EquipmentBagLayer::bind(Bindings& file) {
    m_signs.bind(file, "page", "emptyTipLabel");
    file.member("cardsCount", m_cardsCount);
    file.button("OnBackButtonClicked", [this] { goBack(); });
    file.button("onSellButtonClicked", [] {
        // Resets the state of the selling page except for its page number, which is read before
        // the assignment replaces it.
        equipSellState() = {.page = equipSellState().page};
        JumpScene(SCENE_EQUIP_SELL);
    });
}

bool EquipmentBagLayer::init() {
    // `pickForChat` is reset at once: the player may leave by the lower bar without choosing a piece.
    m_picksForChat = std::exchange(equipBagState().pickForChat, false);
    addBackground(*this);
    loadDesignerFile(*this, "fit_out_bag_ccbi");
    m_list = create<PagedList>(equipBagState().page, Point{43, 258}, Size{20, 48});
    m_list->setSigns(m_signs);
    // `fill` is the free function above; the class has no such member.
    m_list->rows<EquipRow>([this](EquipRow& row, int index) { fill(row, m_equipmentIds[index]); },
                           "fit_out_bag_item_ccbi");
    m_list->touched = [this](int index) { open(index); };
    addChild(m_list, -1);
    hearReplies(*this);
    listPieces();
    return true;
}

// The ids must be replaced before the refresh, because rows and taps look pieces up in
// `m_equipmentIds` by index.
void EquipmentBagLayer::listPieces() {
    m_equipmentIds = GetEquipmentAllSortedId(true, true, false);
    write(m_cardsCount, formatText("%d/%d", m_equipmentIds.size(), g_my_player_info.equipBagSize));
    m_list->refresh(static_cast<int>(m_equipmentIds.size()), PagedList::GonePage::first);
}

void EquipmentBagLayer::open(int index) {
    const std::uint32_t equipId = m_equipmentIds[index];
    if (!m_picksForChat)
        return openDetails(Thing::equipment, equipId, From::bag);
    const EquipData* equip = my_equip_data_manager.GetByID(equipId);
    const S_EquipConfig* config =
        equip ? EquipConfig::GetInstance()->FindEquipConfig(static_cast<int>(equip->configId)) : nullptr;
    ChatLink link;
    // If the piece or its table entry is missing, the link stays empty and the chat is still
    // reopened. Otherwise quality 4, id 1234 and the fourth row of a page give
    // "@quality4@type1@id001234@remember03": rows count from 0 within their page.
    if (config)
        link = {formatText("[%s]", config->name),
                formatText("@quality%d@type1@id%06d@remember%02d", config->quality, config->id,
                           index % PagedList::kRowsPerPage)};
    // The list is left before the chat is reopened with the link.
    GameSceneManager::SharedGameSceneManager()->goBack();
    socialHooks().reopenChat(std::move(link));
}

// Normally leads to the equipment page. If the chat opened the list, it returns to the previous
// scene instead and reopens the chat with an empty link, since no piece was picked.
void EquipmentBagLayer::goBack() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    if (!m_picksForChat)
        return scenes.goBack(SCENE_EQUIPMENT);
    scenes.goBack();
    socialHooks().reopenChat(ChatLink{});
}
