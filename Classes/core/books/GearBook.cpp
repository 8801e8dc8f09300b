// The book for changes of the player's gear: selling, feeding, forging, raising skills, and who wears it.
#include <algorithm>

#include "Classes/core/Lander.h"
#include "Classes/core/Replies.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/net/records/PlayerRecords.h"
#include "share/include/GlobalConfig.h"

namespace {

// Until the player reaches the level at which the arena gets its own team, both types of team are kept equal.
void takeTeam(OneTeam team) {
    g_team_manager.setOneTeam(team);
    if (g_my_player_info.level >= GlobalConfig::GetInstance()->FindByKeyAsInt("pvp_team_open_level"))
        return;
    team.teamType = team.teamType == TEAM_PVE ? TEAM_PVP : TEAM_PVE;
    g_team_manager.setOneTeam(std::move(team));
}

class GearBook : public IEventObserver {
public:
    // --- who wears what
    void OnSetOneTeamCallback(SetTeamResult& reply) override {
        if (reply.result != reply.saved)
            return refuse(reply.result);
        // A later order for the same team makes this answer out of date.
        const auto isSameTeam = [type = reply.team.teamType](const Question& later) {
            return later.command == e_command::setTeam && recordOf<OneTeam>(later).teamType == type;
        };
        if (std::ranges::none_of(SocketClient::GetInstance()->questions().all(), isSameTeam))
            takeTeam(reply.team);
    }
    void OnQuestErrorCallback(ErrorNo&) override {
        if (isReplyTo(e_command::setTeam))
            g_lander.fetchPlayerState();
    }

    // --- sold and fed
    void OnSellEquipmentCallback(SellEquipResult& reply) override {
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
        for (const std::uint32_t id : reply.soldEquipIds)
            my_equip_data_manager.RemoveById(id);
        if (reply.soldEquipIds.empty())
            refuse();
    }
    void OnEquipStrengCallback(AckEquipEvolve& reply) override {
        if (reply.result != reply.fed)
            return refuse(reply.result);
        for (const std::uint32_t id : reply.consumedEquipIds)
            if (id != reply.equipId)
                my_equip_data_manager.RemoveById(id);
        if (EquipData* const eater = my_equip_data_manager.GetByID(reply.equipId))
            eater->exp = reply.exp;
        g_my_player_info.gold = static_cast<std::int32_t>(reply.gold);
    }

    // --- forged
    void OnEquipComposeCallback(EquipComposeResponse& reply) override {
        if (!reply.success)
            return refuse();
        const GenEquipInfoForCompose& made = reply.newEquip;
        const EquipData* const held = my_equip_data_manager.GetByID(made.id);
        if (held && held->configId == made.configId &&
            std::ranges::find(reply.consumedEquipIds, made.id) == reply.consumedEquipIds.end())
            return;  // a repeated reply; the piece may have been fed since
        for (const std::uint32_t id : reply.consumedEquipIds) {
            my_equip_data_manager.RemoveById(id);
            g_team_manager.removeEquipment(id);
        }
        gainEquips({{.id = made.id, .configId = made.configId, .exp = made.exp, .skills = made.skills}});
        setItemCounts(reply.itemCounts);
        // A plan costs no gold, and the reply for it may lack the player's gold.
        if (EquipComposeConfig::EquipType(static_cast<int>(made.configId)) == S_ComposeEquipUnit::kBluePrint)
            return;
        g_my_player_info.gold = reply.gold;
        equipCatalogueState().composedOnce.insert(made.configId);
    }
    void OnRequestComposedEquipmentListCallBack(AckEquipSign& reply) override {
        EquipCatalogueState& catalogue = equipCatalogueState();
        catalogue.composedOnce = {reply.composedConfigIds.begin(), reply.composedConfigIds.end()};
        catalogue.composedListKnown = true;
    }

    // --- skills
    void OnEquipSkillUpCallback(AckEquipSkillUp& reply) override {
        if (reply.result != reply.raised)
            return refuse(reply.result);
        applyReward(reply);
        EquipData* const equip = my_equip_data_manager.GetByID(reply.equipId);
        if (!equip)
            return;
        raiseSkill(equip->skills, reply.skillId, reply.skillLevel);
    }
    void OnReqMaterialCallback(AckAddMaterial& reply) override {
        if (reply.result != reply.bought)
            return refuse(reply.result);
        applyReward(reply);
    }
};

}  // namespace

IEventObserver& gearBook() {
    static GearBook& book = *new GearBook;  // never destroyed: the connection refers to it until the end
    return book;
}
