// The rewards of a battle between players.
#include "Classes/screens/pvp/PVPWin.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Things.h"

namespace {

// Fills the page that follows a battle between players and finds the way back from it. `init`
// loads the layout, which has to bind the labels and pictures first, then shows both sides, the
// result and the gained things. The page from which the battle was started, kept in
// `formationState().previous_scene`, decides both where the opponent is read from and which page
// opens on leaving. The first touch that ends leaves the page, and later ones do nothing.
void returnToNearby() {
    BackToScene(g_LBS_list.players.empty() ? SCENE_EXPLORE : SCENE_NEARBY_LIST);
}

// A battle at a site brings experience, unlike the others that end on this page.
void leaveSite() {
    if (!bringsNewLevel(g_battle_info))
        return returnToNearby();
    // The way back is stored before the jump, because the level page comes in between and this
    // function does not return there itself.
    battleState().levelUpFinished = returnToNearby;
    JumpScene(SCENE_LEVEL_UP);
}

// The chat was open over the page where the player accepted the challenge, so both open again.
void returnToChat() {
    GameSceneManager::SharedGameSceneManager()->goBackPast(SCENE_FRIEND_BATTLE);
    socialHooks().reopenChat(std::nullopt);
}

void leave() {
    // A new way into these battles needs a case here and in `showEnemy`. Without one the player
    // lands on the home page and the opponent keeps the layout's texts.
    switch (formationState().previous_scene) {
        case SCENE_PVP_BATTLE:
            return BackToScene(SCENE_PVP_FIND);
        case SCENE_PVP_REVENGE:
            return BackToScene(SCENE_PVP_LOG);
        case SCENE_FROM_NEARBY_PLAYER:
            return returnToNearby();
        case SCENE_FROM_NEARBY_SITE:
            return leaveSite();
        case SCENE_FRIEND_BATTLE:
            return BackToScene(SCENE_FRIENDS);
        case SCENE_FROM_CHAT_CHALLENGE:
            return returnToChat();
        default:
            return JumpScene(SCENE_HOME);
    }
}

}  // namespace

PVPWinLayer::PVPWinLayer() {
    listenToTouches(0, true);
}

void PVPWinLayer::bind(Bindings& file) {
    file.member("playerName1", m_own.name);
    file.member("player1Level", m_own.level);
    file.member("play1head", m_own.head);
    file.member("WinOrLose", m_own.laurels);
    file.member("playerName2", m_enemy.name);
    file.member("player2Level", m_enemy.level);
    file.member("play2head", m_enemy.head);
    file.member("WinOrLose2", m_enemy.laurels);
    file.member("gold_num", m_gold);
    file.member("attrribute_num", m_score);
    file.member("rewardAdd", m_starBonus);
    // The layout counts from one: `m_stars[0]` is "star_1".
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        file.member(formatText("star_%d", i + 1), m_stars[i]);
    for (std::size_t i = 0; i < m_slots.size(); ++i)
        file.member(formatText("item%d", i + 1), m_slots[i]);
}

bool PVPWinLayer::init() {
    addBackground(*this);
    if (const auto root = readDesignerFile("clearing_the_ battle_pvp.xml", this))
        addChild(root);

    // Without a leader both the card and its stars are given as 0.
    const CardData* const leader = leaderOf(g_team_manager.getNowTeam());
    m_own.show(g_my_player_info.name, g_my_player_info.level, leader ? static_cast<int>(leader->configId) : 0,
               leader ? static_cast<int>(leader->star) : 0);
    showEnemy();
    showResult();
    const auto& things = battleGains().things;
    // Three things fill the first three slots and hide the other five; things beyond the eighth
    // are not shown.
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        if (i < things.size())
            showSlot(i, things[i]);
        else
            m_slots[i]->setVisible(false);
    }
    return true;
}

// --- both players

void PVPWinLayer::Side::show(const std::string& playerName, int playerLevel, int cardConfigId,
                             int stars) const {
    write(name, playerName);
    write(level, std::to_string(playerLevel));
    level->setVisible(playerLevel > 0);  // sites have no level
    const auto picture = SuperCard::CreateHead(cardConfigId, stars);
    // Without a picture the layout's own head stays visible.
    if (!picture)
        return;
    // From here on the layout's head only marks the place for the picture.
    head->setVisible(false);
    addBeside(*head, picture);
}

void PVPWinLayer::showEnemy() {
    // Generic, because the callers pass different records that are read alike. The first card
    // counts as the leader, and a team without cards gives an empty `CardData`.
    const auto show = [this](const auto& player) {
        const CardData leader = player.cards.empty() ? CardData() : player.cards.front();
        m_enemy.show(player.name, static_cast<int>(player.level), static_cast<int>(leader.configId),
                     static_cast<int>(leader.star));
    };
    switch (formationState().previous_scene) {
        case SCENE_PVP_BATTLE:
            return show(pvpState().rival);
        case SCENE_PVP_REVENGE:
            return show(pvpState().revengeTarget);
        case SCENE_FRIEND_BATTLE:
        case SCENE_FROM_CHAT_CHALLENGE:
            if (!friendState().battleTeam.cards.empty())
                show(friendState().battleTeam);
            return;
        case SCENE_FROM_NEARBY_PLAYER:
        case SCENE_FROM_NEARBY_SITE: {
            const LBSPlayerInfoData& other = g_select_LBS_player;
            return m_enemy.show(other.name, other.level, other.headConfigId, other.headGrade);
        }
        default:
            return;  // keeps the layout's texts
    }
}

// --- rewards

void PVPWinLayer::showResult() {
    // Exactly one side shows its laurels, so whatever is not won counts as the enemy's victory.
    const bool won = isWon(g_battle_info);
    m_own.laurels->setVisible(won);
    m_enemy.laurels->setVisible(!won);
    const int stars = starsOf(g_battle_info.result);
    // Two stars show places 0 and 1 and hide place 2.
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        m_stars[i]->setVisible(static_cast<int>(i) < stars);
    const BattleGains& gains = battleGains();
    write(m_starBonus, starBonusText(stars));
    write(m_gold, std::to_string(gains.gold));
    // The score is the one before the battle, with the change in brackets: 1200 and 15 give
    // "1200(+15)", 1200 and -15 give "1200(-15)", as a negative number brings its own sign.
    write(m_score, formatText(gains.score < 0 ? "%d(%d)" : "%d(+%d)", gains.before.pvpScore, gains.score));
}

void PVPWinLayer::showSlot(std::size_t place, const BattleGains::Thing& thing) {
    const Ref<Node> picture = thing.kind == BattleGains::card ? SuperCard::CreateHead(thing.id, thing.stars)
                                                              : pictureOf(kindOf(thing), thing.id);
    if (!picture)
        return;
    picture->setPosition(m_slots[place]->position());
    addChild(picture);
}

void PVPWinLayer::touchEnded(Touch&) {
    // Set before leaving, so that a second touch cannot start another change of page.
    if (std::exchange(m_hasLeft, true))
        return;
    leave();
    // `m_hasLeft` is already set, so without this jump the player would be stuck here. The check
    // relies on the scene ID changing within `leave`.
    if (GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() ==
        SCENE_PVP_WIN)  // `leave` opened no page
        JumpScene(SCENE_HOME);
}
