// The rewards of a battle.
#include "Classes/screens/battle/RewardLayer.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/screens/battle/BattleResultParts.h"
#include "Classes/ui/LevelProgressBar.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/TalkBox.h"
#include "engine/control_button.h"
#include "engine/nine_slice.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlotDialogueConfig.h"
#include "share/include/client_res_config.h"

namespace {

// Shows the gains of a battle and then leads on. Entering loads the layout, which fills the
// members through bind, and then draws texts, slots, boss and level from the shared battle state.
// The stage's dialogue comes last, and the offer to visit the arena follows it, or comes at once
// if there is no dialogue. A touch, an empty slot or the way to the arena can end in leave, which
// calls the callback stored in the battle state and does nothing if none is set.
constexpr int kShareBattle = 2;
constexpr float kSlotScale = 0.8f;

}  // namespace

RewardLayer::RewardLayer() {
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
    file.member("places", m_places);
    file.member("nothing", m_nothing);
    // The layout counts from 1 and the array from 0: item1 goes to m_slots[0] and item15 to
    // m_slots[14]. The stars follow the same rule.
    for (std::size_t i = 0; i < m_slots.size(); ++i)
        file.member(formatText("item%d", i + 1), m_slots[i]);
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        file.member(formatText("star_%d", i + 1), m_stars[i]);
}

void RewardLayer::onEnter() {
    Layer::onEnter();
    if (const auto root = readDesignerFile("clearing_the_battle.xml", this))
        addChild(root);
    showTexts();
    const auto& things = battleGains().things;
    m_places->setVisible(!things.empty());
    m_nothing->setVisible(things.empty());
    // With 3 things, slots 0 to 2 show them. Slots 3 to 14 are hidden but still get a button,
    // which leaves the page. Things after the fifteenth aren't shown.
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        if (i < things.size()) {
            showSlot(i, things[i]);
        } else {
            m_slots[i]->setVisible(false);
            addSlotButton(i, leave);
        }
    }
    showStageBoss(*this, m_bossIco);
    showLevel();
    plotDialogue();
}

void RewardLayer::onExit() {
    // onEnter adds the children anew each time, so leaving them here would double them on the next
    // entry.
    removeAllChildren();
    Layer::onExit();
}

void RewardLayer::showTexts() {
    const int stars = starsOf(g_battle_info.result);
    writeBattleName(m_battleName, m_battleType);
    write(m_attributeNum, battleGains().exp);
    write(m_rewardAdd, starBonusText(stars));
    write(m_goldNum, goldText(battleGains().gold, stars));
    // With 2 stars, indices 0 and 1 pass the test and the third star is hidden.
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        m_stars[i]->setVisible(static_cast<int>(i) < stars);
}

// --- what was dropped

void RewardLayer::showSlot(std::size_t place, const BattleGains::Thing& thing) {
    const Ref<Sprite>& slot = m_slots[place];
    const Point at = slot->position();
    // Lays a picture over the slot, at the slot's position. If no picture could be made, the
    // slot's own sprite stays as it is.
    const auto put = [&](const Ref<Node>& picture) {
        if (!picture)
            return;
        picture->setPosition(at);
        picture->setScale(kSlotScale);
        addChild(picture);
    };
    switch (thing.kind) {
        case BattleGains::item:
            // An item changes the slot's own sprite; the other kinds put a separate picture on top
            // of it.
            slot->setFile(CItemConfig::GetInstance()->GetItemIconByID(thing.id));
            break;
        case BattleGains::card:
            put(SuperCard::CreateHead(thing.id, thing.stars));
            break;
        case BattleGains::fragment:
        case BattleGains::equipment:
            put(pictureOf(kindOf(thing), thing.id));
            break;
    }
    if (thing.kind == BattleGains::item || thing.kind == BattleGains::fragment) {
        const auto count = TextLabel::make(formatText("X%d", thing.count), "Arial", 40);
        const Size size = slot->boundingBox().size();
        count->setColor({255, 255, 0});
        count->setOutline({0x1d, 0x0f, 0x07}, 3);
        count->setAnchor({1, 0});
        count->setScale(0.5f);
        // The anchor is the label's lower right corner, which lands 6 units inside that corner of
        // the slot. For a slot of 80 by 80 the offset from its position is (34, -34).
        count->setPosition(at + Point{size.width / 2 - 6, 6 - size.height / 2});
        addChild(count, 5);
    }
    // The thing is captured by value, because the click comes long after the reference passed to
    // this method has ended. An id of 0 opens nothing.
    addSlotButton(place, [thing] {
        if (thing.id > 0)
            openDetails(kindOf(thing), thing.id, From::field);
    });
}

void RewardLayer::addSlotButton(std::size_t place, std::function<void()> clicked) {
    // An invisible button with the slot's size and position. Its order of 10 puts it above the
    // count label, which has 5.
    auto button = ControlButton::make(nullptr, create<NineSlice>());
    button->setPreferredSize(m_slots[place]->boundingBox().size());
    button->setPosition(m_slots[place]->position());
    button->setTouchNumber(-1);
    button->onClick(std::move(clicked));
    addChild(button, 10);
}

void RewardLayer::showLevel() {
    auto bar = create<LevelProgressBar>(
        Size{431, 10}, client_res_config::GetInstance()->FindByKey("happylevelupgreent_png"));
    bar->setPosition(m_levelBarBg->position() + Point{3, -2});
    addChild(bar, 1);
    showExperience(*bar, g_my_player_info.exp);
    write(m_levelNum, g_my_player_info.level);
}

// --- after the rewards: the stage's story, then the offer to go to the arena

void RewardLayer::suggestArena() {
    // The exchange runs before the level is tested, so the flag is cleared even if the player's
    // level is too low, and the same flag can't cause a second offer.
    if (!std::exchange(battleGains().hasManySwords, false) ||
        g_my_player_info.level < unlock_level(SCENE_PVP))
        return;
    ShowAlertView({.text = LocalizedText("PVPSowrdHasEnought"),
                   .parent = this,
                   .buttons = {{LocalizedText("alertview_confirm"), goToArena},
                               {LocalizedText("alertview_cancel"), {}}}});
}

void RewardLayer::goToArena() {
    // Without a friend's leader card the arena opens directly. Otherwise the choice is noted in
    // leadsToArena and the page ends in the usual way.
    if (g_battle_friend.leaderCard.id == 0)
        return JumpScene(SCENE_PVP);
    battleGains().leadsToArena = true;
    leave();
}

void RewardLayer::plotDialogue() {
    // Taking the id also clears it, so the dialogue isn't told twice. It must belong to the
    // selected stage: a stored 12 while stage 13 is selected gives no lines.
    const int told = std::exchange(pveState().plotDialogueId, 0);
    const auto* const lines = told != 0 && told == g_selected_battle_id
                                  ? PlotDialogueConfig::GetInstance()->GetLocaleContentAfter(told)
                                  : nullptr;
    if (!lines)
        return suggestArena();
    auto talk = create<TalkBox>();
    // The offer is passed on as the dialogue's callback, so the two don't open together.
    talk->setFunc([this] { suggestArena(); }, *lines);
    addChild(talk, 1000);
}

void RewardLayer::leave() {
    // The local copy keeps the callback alive while it runs, even if it replaces the one in the
    // state.
    if (const auto finished = battleState().rewardFinished)
        finished();
}

void RewardLayer::touchEnded(Touch&) {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    // If sharing returns true, the page stays open and the next touch leaves. If it returns false,
    // or the stage is unknown, this touch leaves at once.
    if (battle && !m_hasAskedToShare &&
        socialHooks().share(kShareBattle, static_cast<int>(g_battle_info.battle_id), battle->name))
        m_hasAskedToShare = true;
    else
        leave();
}
