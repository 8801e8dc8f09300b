// The page where the player chooses a helper for the next stage battle.
#include "Classes/screens/pve/ChoosePeopleFighting.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/Friends.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/PlayerLevelConfig.h"

namespace {

// Shows friends and then a few travellers, and passes the chosen one to the battle in
// g_battle_friend. The helpers live in helperState(): onEnter() decides whether to fetch them,
// OnHelpFreindCallback() sorts the answer into two lists, and showHelpers() copies them into
// m_helpers, which the rows index. JumpEmbattle() gives the formation page a handler that starts
// the battle with leaveWon() and leaveLost(). These take the used helper out of the state, which
// can cause a new fetch on the next visit.
constexpr std::size_t RANDOM_FRIEND_NUM = 5;  // the most travellers that the page shows
constexpr int kMostHelpers = 48;

// --- after the battle

// A helper can help only once before the list is fetched anew.
void removeHelper() {
    HelperState& helpers = helperState();
    // Recorded before the removal, because leaveLost() still needs to know afterwards whether the
    // helper was a traveller.
    helpers.isRandomFriend = helpers.checkIsRandom(g_battle_friend.playerId);
    helpers.remove(g_battle_friend.playerId);
}

void offerFriendship() {
    JumpScene(SCENE_BEFRIEND_HELPER);
    // If the jump didn't lead to that page, the player would be left on the finished battle, so
    // the stage list is opened instead.
    if (GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() != SCENE_BEFRIEND_HELPER)
        BackToScene(SCENE_BATTLE_MENU);
}

void leaveWon() {
    removeHelper();
    // After a win, any helper leads to the friendship page, and an id of 0 means that there was
    // none. After a defeat, only a traveller does.
    if (g_battle_friend.leaderCard.id != 0)
        offerFriendship();
    else
        BackToScene(SCENE_BATTLE_MENU);
}

void leaveLost() {
    removeHelper();
    if (helperState().isRandomFriend)
        offerFriendship();
    else
        BackToScene(SCENE_BATTLE_MENU);
}

}  // namespace

void ChoosePeopleFighting::bind(Bindings& file) {
    file.member("pageLable", m_signs.page);
    m_signs.arrows.bind(file);
    file.member("percentLabel", m_percentLabel);
    file.button("addCallback", leadBack(SCENE_BATTLE_MENU));
    // Goes on without a helper: g_battle_friend is still empty from init().
    file.button("jumpCallback", [] { JumpEmbattle(); });
}

bool ChoosePeopleFighting::init() {
    g_battle_friend = {};
    addBackground(*this);
    loadDesignerFile(*this, "helpfightfrend_ccbi");
    // The row reports only a card id, so the helper is looked up by it; the first match is shown.
    const auto look = [this](std::uint32_t cardId) {
        for (const FriendDetail& helper : m_helpers)
            if (helper.leaderCard.id == cardId)
                return openDetails(helper.leaderCard, From::reward);
    };
    // m_page refers to a number kept outside this object, so the list can change it and it
    // outlasts the page.
    m_list = create<PagedList>(m_page, Point{20, 252}, Size{10, 60});
    m_list->setSigns(m_signs);
    m_list->rows<CardRow>([this](CardRow& row, int index) { fill(row, m_helpers[index]); },
                          "helpfightfrend_item_ccbi", CardRow::Buttons{{"headCallback", look}});
    m_list->touched = [this](int index) {
        g_battle_friend = m_helpers[index];
        JumpEmbattle();
    };
    addChild(m_list, -1);
    hearReplies(*this);
    showHelpers();
    return true;
}

// A battle removes its helper from the list. New helpers are fetched when fewer than five travellers are
// left, but not when the player only comes back from the formation.
void ChoosePeopleFighting::onEnter() {
    Layer::onEnter();
    HelperState& helpers = helperState();
    // Reads and clears the flag in one step, so it holds back a single fetch. With four travellers
    // left a fetch follows, with five it doesn't.
    if (std::exchange(helpers.is_returnIn, false) || helpers.m_randomList.size() >= RANDOM_FRIEND_NUM)
        return;
    helpers.m_friendList.clear();
    helpers.m_randomList.clear();
    showHelpers();
    // Must follow showHelpers(), which has just written "0/48" for the emptied list.
    write(m_percentLabel, "0/0");
    ask(*this, e_command::getHelpers);
    m_list->await();
}

void ChoosePeopleFighting::OnHelpFreindCallback(PushBattleFriend& reply) {
    HelperState& helpers = helperState();
    helpers.m_friendList.clear();
    helpers.m_randomList.clear();
    // Each person is sorted by isFriend(), not by the list they arrived in, so a friend among the
    // random players is still listed as a friend.
    for (auto* const people : {&reply.friends, &reply.randomPlayers})
        for (const FriendDetail& one : *people)
            (isFriend(one.playerId) ? helpers.m_friendList : helpers.m_randomList).push_back(one);
    // With nobody to choose from, the page is skipped and the formation opens at once.
    if (helpers.isEmpty())
        return JumpEmbattle();
    showHelpers();
}

void ChoosePeopleFighting::showHelpers() {
    const auto& [friends, travellers] = std::tie(helperState().m_friendList, helperState().m_randomList);
    m_helpers = friends;
    // All friends are kept, but at most five travellers: three friends and eight travellers make
    // eight rows and the text "8/48".
    m_helpers.insert(
        m_helpers.end(), travellers.begin(),
        travellers.begin() + static_cast<std::ptrdiff_t>(std::min(travellers.size(), RANDOM_FRIEND_NUM)));
    write(m_percentLabel, formatText("%d/%d", m_helpers.size(), kMostHelpers));
    m_list->show(static_cast<int>(m_helpers.size()));
}

void ChoosePeopleFighting::fill(CardRow& row, const FriendDetail& helper) {
    if (!row.show(helper.leaderCard))
        return;
    const bool isRandom = helperState().checkIsRandom(helper.playerId);
    const int level = PlayerLevelConfig::GetInstance()->GetPlayerLevel(static_cast<int>(helper.exp));
    row.setText("name", helper.name);
    row.setText("playerLevel", std::to_string(level));
    row.setText("intelligence", formatText("%s+%d", helperBonusName(helper.bonusKind), helper.bonusValue));
    row.setText("goodGay", LocalizedText(isRandom ? "type_stranger" : "type_friend"));
    row.setText("pointNum", isRandom ? "5" : "10");
}

// If the player has all stars on this stage, the formation page starts the battle at once.
void ChoosePeopleFighting::JumpEmbattle() {
    formationState() = {.previous_scene = SCENE_PVE_BATTLE,
                        .auto_start_battle = pveState().isMastered(g_selected_battle_id),
                        .finish_handler = [] { startStageBattle({.won = leaveWon, .lost = leaveLost}); }};
    JumpScene(SCENE_FORMATION);
}
