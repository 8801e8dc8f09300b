// The rewards of a battle.
#include "Classes/screens/battle/RewardLayer.h"

#include "Classes/battle/Battle.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/screens/battle/BattleResultParts.h"
#include "Classes/ui/LevelProgressBar.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/TalkBox.h"
#include "engine/control_button.h"
#include "engine/nine_slice.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/PlotDialogueConfig.h"
#include "share/include/client_res_config.h"

namespace {

constexpr int kArenaSword = 125, kManySwords = 4, kFragmentType = 2;
constexpr int kShareBattle = 2;
constexpr float kSlotScale = 0.8f;

RewardSummary& summary() {
    return battleState().rewards;
}

// The stage counts as done, with its stars and one more try.
void bookStage(const BattleResult& result) {
    if (static_cast<int>(result.winner_id) != g_my_player_info.playerId)
        return;
    PveState& map = pveState();
    const int battle = static_cast<int>(result.finish_battle_id);
    map.finishedBattles.insert(battle);
    int& best = map.stars[battle];
    best = std::max(best, starsOf(result));
    const BattleConfigStruct* const row = BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (row && row->challengeLimit > 0) {
        ++map.battleCounts[g_selected_battle_id];
        map.resetCounts.try_emplace(g_selected_battle_id, 0);
    }
}

RewardSummary::Slot itemSlot(const ItemData& item) {
    const ItemData* const before = my_item_data_manager.GetByID(static_cast<std::uint32_t>(item.itemId));
    const int gained = before ? item.count - before->count : item.count;
    const S_ItemConfig* const config = CItemConfig::GetInstance()->FindItemConfigByID(item.itemId);
    const bool isFragment = config && config->type == kFragmentType;
    return {.kind = isFragment ? RewardSummary::fragment : RewardSummary::item,
            .id = item.itemId,
            .count = gained == 0 ? 1 : gained};
}

}  // namespace

void bookBattleRewards() {
    RewardSummary& shown = summary();
    if (std::exchange(shown.isBooked, true))
        return;
    const BattleResult& result = g_battle_info.result;
    const GoldSplit gold = splitGold(result.attr_update.gold - g_my_player_info.gold, starsOf(result));
    shown.exp = result.attr_update.exp - g_before_battle_exp;
    shown.goldBase = gold.base;
    shown.goldBonus = gold.bonus;
    for (const ItemData& item : result.item_update.items) {
        shown.slots.push_back(itemSlot(item));
        shown.hasManySwords = shown.hasManySwords || (item.itemId == kArenaSword && item.count > kManySwords);
    }
    for (const CardData& card : result.new_cards)
        shown.slots.push_back({.kind = RewardSummary::card,
                               .id = static_cast<int>(card.configId),
                               .count = 1,
                               .stars = static_cast<int>(card.star)});
    for (const EquipData& equip : result.new_equips)
        shown.slots.push_back(
            {.kind = RewardSummary::equipment, .id = static_cast<int>(equip.configId), .count = 1});

    bookStage(result);
    applyAttributes(result.attr_update);
    g_my_player_info.level = PlayerLevelConfig::GetInstance()->GetPlayerLevel(g_my_player_info.exp);
    setItemCounts(result.item_update.items);
    gainCards(result.new_cards);
    gainEquips(result.new_equips);
}

RewardLayer::RewardLayer() {
    bookBattleRewards();
    listenToTouches(20, true);
}

void RewardLayer::bind(Bindings& file) {
    file.member("battleName", m_battleName);
    file.member("battleType", m_battleType);
    file.member("gold_num", m_goldNum);
    file.member("attrribute_num", m_attributeNum);
    file.member("rewardAdd", m_rewardAdd);
    file.member("level_num", m_levelNum);
    file.member("bossIco", m_bossIco);
    file.member("levelBarBg", m_levelBarBg);
    for (std::size_t i = 0; i < m_slots.size(); ++i)
        file.member(formatText("item%d", i + 1), m_slots[i]);
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        file.member(formatText("star_%d", i + 1), m_stars[i]);
}

void RewardLayer::onEnter() {
    Layer::onEnter();
    playMusic(kTitleMusic);
    if (const auto root = readDesignerFile("clearing_the_battle.xml", this))
        addChild(root);
    showTexts();
    const auto& things = summary().slots;
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        if (!m_slots[i])
            continue;
        if (i < things.size()) {
            showSlot(i, things[i]);
        } else {
            m_slots[i]->setVisible(false);
            addSlotButton(i, leave);
        }
    }
    showStageBoss(*this, m_bossIco);
    showLevel();
    if (std::exchange(summary().hasManySwords, false) && g_my_player_info.level >= unlock_level(SCENE_PVP))
        askForArena();
    plotDialogue();
}

void RewardLayer::onExit() {
    removeAllChildren();
    Layer::onExit();
}

void RewardLayer::showTexts() {
    const int stars = starsOf(g_battle_info.result);
    writeBattleName(m_battleName, m_battleType);
    write(m_attributeNum, summary().exp);
    write(m_rewardAdd, starBonusText(stars));
    write(m_goldNum, formatText("%d  (+%d)", summary().goldBase, summary().goldBonus));
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        if (m_stars[i])
            m_stars[i]->setVisible(static_cast<int>(i) < stars);
}

// --- what was dropped

void RewardLayer::showSlot(std::size_t place, const RewardSummary::Slot& thing) {
    const Ref<Sprite>& slot = m_slots[place];
    const Point at = slot->position();
    const auto put = [&](const Ref<Node>& picture) {
        if (!picture)
            return;
        picture->setPosition(at);
        picture->setScale(kSlotScale);
        addChild(picture);
    };
    switch (thing.kind) {
        case RewardSummary::item:
            slot->setFile(CItemConfig::GetInstance()->GetItemIconByID(thing.id));
            break;
        case RewardSummary::fragment: {
            const auto head = SuperCard::CreateHead(thing.id, 0);
            if (head)
                head->ShowHeadFragment();
            put(head);
            break;
        }
        case RewardSummary::card:
            put(SuperCard::CreateHead(thing.id, thing.stars));
            break;
        case RewardSummary::equipment:
            put(Sprite::fromFile(EquipConfig::GetInstance()->GetIconPath(thing.id)));
            break;
    }
    if (thing.kind == RewardSummary::item || thing.kind == RewardSummary::fragment) {
        const auto count = TextLabel::make(formatText("X%d", thing.count), "Arial", 40);
        const Size size = slot->boundingBox().size();
        count->setColor({255, 255, 0});
        count->setOutline({0x1d, 0x0f, 0x07}, 3);
        count->setAnchor({1, 0});
        count->setScale(0.5f);
        count->setPosition(at + Point{size.width / 2 - 6, 6 - size.height / 2});
        addChild(count, 5);
    }
    addSlotButton(place, [thing] {
        if (thing.id < 1)
            return;
        switch (thing.kind) {
            case RewardSummary::item:
                itemDetailState() = {.itemId = thing.id, .returnScene = SCENE_REWARD};
                return JumpScene(SCENE_ITEM_DETAIL);
            case RewardSummary::equipment:
                equipDetailState() = {.configId = thing.id, .returnScene = SCENE_REWARD};
                return JumpScene(SCENE_EQUIP_DETAIL);
            default:
                cardDetailState() = {.configId = static_cast<std::uint32_t>(thing.id),
                                     .returnScene = SCENE_REWARD};
                return JumpScene(SCENE_CARD_INFO);
        }
    });
}

void RewardLayer::addSlotButton(std::size_t place, std::function<void()> clicked) {
    auto button = ControlButton::make(nullptr, create<NineSlice>());
    button->setPreferredSize(m_slots[place]->boundingBox().size());
    button->setPosition(m_slots[place]->position());
    button->setTouchNumber(-1);
    button->onClick(std::move(clicked));
    addChild(button, 10);
}

void RewardLayer::showLevel() {
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    const MyPlayerInfo& player = g_my_player_info;
    auto bar = create<LevelProgressBar>(
        Size{431, 10}, client_res_config::GetInstance()->FindByKey("happylevelupgreent_png"));
    bar->setPosition(m_levelBarBg ? m_levelBarBg->position() + Point{3, -2} : Point{121, 542});
    addChild(bar, 1);
    bar->setProgress(0, static_cast<unsigned>(std::max(0, levels.GetLevelMaxExp(player.level))),
                     static_cast<unsigned>(std::max(0, levels.GetLevelCurExp(player.exp))));
    write(m_levelNum, player.level);
}

// --- what comes on top

void RewardLayer::askForArena() {
    ShowAlertView({.text = LocalizedText("PVPSowrdHasEnought"),
                   .parent = this,
                   .buttons = {{LocalizedText("alertview_confirm"), [] { JumpScene(SCENE_PVP); }},
                               {LocalizedText("alertview_cancel"), {}}}});
}

void RewardLayer::plotDialogue() {
    const int told = std::exchange(pveState().plotDialogueId, 0);
    const auto* const lines = told != 0 && told == g_selected_battle_id
                                  ? PlotDialogueConfig::GetInstance()->GetLocaleContentAfter(told)
                                  : nullptr;
    if (!lines)
        return;
    auto talk = create<TalkBox>();
    talk->setFunc({}, *lines);
    addChild(talk, 1000);
}

void RewardLayer::leave() {
    if (const auto finished = battleState().rewardFinished)
        finished();
}

void RewardLayer::touchEnded(Touch&) {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (battle && !m_hasAskedToShare &&
        socialHooks().share(kShareBattle, static_cast<int>(g_battle_info.battle_id), battle->name))
        m_hasAskedToShare = true;
    else
        leave();
}
