// The formation page, where the player arranges his team before a battle, or only to save the formation.
#include "Classes/screens/team/FormationInfo.h"

#include <algorithm>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/core/state/Stay.h"
#include "Classes/screens/battle/WinTheAncientBattle.h"
#include "Classes/screens/team/CampWarAttack.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Swords.h"

namespace {

// Shows the team on nine slots, lets the player drag its cards, and saves the result, either alone
// or before a battle. `m_formation` is the working copy: `showTeam` fills it, the touch methods
// pass it to `m_field`, and the buttons save it. `start_battle_click` saves first and then calls
// `m_start`, which sends the request. Each finished touch also copies the arrangement to
// `unsavedFormation`, from which a later page can take it up.
constexpr int kSlots = 9;
constexpr int kOverCards = 20;

// The formation as the player has last arranged it, even if he hasn't saved it.
std::vector<std::uint32_t>& unsavedFormation() {
    return stay<std::vector<std::uint32_t>, FormationInfo>();
}

// The camp war has a team of its own, which comes with `g_ancient_battle_info`. While that is
// null, the team for PVP is shown. `showTeam` also accepts a null result.
const OneTeam* shownTeam(SCENE_ID from) {
    if (from == SCENE_CAMP_WAR)
        return g_ancient_battle_info ? &g_ancient_battle_info->team : g_team_manager.getTeamByType(TEAM_PVP);
    return g_team_manager.getTeamByType(getShouldShowTeamType(from));
}

}  // namespace

// The kind and the mode are read once, so `formationState` must be set before the page is created.
// Changing it later doesn't switch the buttons or the battle of an open page.
FormationInfo::FormationInfo()
    : m_kind(battleKind(formationState().previous_scene)),
      m_isBattle(formationState().embattle_mode == EMBATTLE_FIGHT),
      m_isCampWar(formationState().previous_scene == SCENE_CAMP_WAR) {}

void FormationInfo::bind(Bindings& file) {
    bindParts(file);
    file.button("OnBackButtonClicked", [this] { return_click(); });
    file.button("start_battle_click", [this] { start_battle_click(); });
    file.button("save_array_click", [this] { save_array_click(); });
}

bool FormationInfo::init() {
    loadDesignerFile(*this, "deploy_troops_ccbi");
    // `start` is virtual, so `start_battle_click` needn't know whether the doors of the camp war
    // come before the request.
    m_start = m_isCampWar ? create<CampWarAttack>(m_kind) : create<BattleStart>(m_kind);
    addChild(m_start, kOverCards);
    showTeam();
    showHelper();

    if (m_isBattle)
        hide({"save_array_btn", "save_array_label"});
    else
        hide({"start_battle_btn", "start_battle_label", "battle_power", "battle_power_label"});
    if (!m_isBattle || !m_kind.hasHelper)
        hide({"friend_icon", "friend_extern", "friend_extern_back"});
    if (m_isBattle && m_kind.shieldQuestion) {
        const auto show = [this](float) { showShield(part("sheild"), part<Label>("sheildtime")); };
        // Draws the shield at once, as the timer first runs after a second.
        show(0);
        startTimer("shield", {.interval = 1}, show);
    } else {
        hide({"sheild", "sheildtime"});
    }
    if (m_isCampWar && g_ancient_battle_info)
        refreshAncientDisplay();
    else
        hide({"ancient_win_tip", "ancient_win_record", "ancient_glory_tip", "ancient_glory_record"});
    listenToTouches(0, true);
    hearReplies(*this);
    return true;
}

void FormationInfo::onEnter() {
    Layer::onEnter();
    // A camp war team without cards gets a message whose only button leads back to the camp war.
    // Otherwise the current state is requested if an older one is there, and
    // `OnReqAncientBattleInfoCallback` receives the answer.
    if (m_isCampWar && in_battle_my_card_data_manager.size() == 0)
        after(0, [] {
            ShowAlertView(LocalizedText("ancientTeamErr"),
                          {{LocalizedText("alertview_confirm"), [] { BackToScene(SCENE_CAMP_WAR); }}});
        });
    else if (m_isCampWar && g_ancient_battle_info)
        request(*this, e_command::getCampBattle);
    // `auto_start_battle` holds only for the first visit: "back" may lead to this page again.
    if (m_isBattle && std::exchange(formationState().auto_start_battle, false))
        after(0, [this] { start_battle_click(); });
}

// Names that the layout doesn't have are skipped.
void FormationInfo::hide(std::initializer_list<const char*> parts) {
    for (const char* const name : parts)
        if (Node* const node = part(name))
            node->setVisible(false);
}

// --- display

void FormationInfo::showTeam() {
    const OneTeam* const team = shownTeam(formationState().previous_scene);
    setBattleFormation(team ? *team : OneTeam());
    m_formation.assign(g_my_battle_array.begin(), g_my_battle_array.end());
    // The unsaved arrangement is used only if it holds the same ids, in whatever order. For a team
    // 5, 0, 7 the arrangement 7, 5, 0 is restored, but 5, 0, 8 is ignored, because the team has
    // other cards by now. This must come before the cards are loaded into the slots.
    if (std::ranges::is_permutation(unsavedFormation(), m_formation))
        m_formation = unsavedFormation();
    std::vector<Ref<Sprite>> slots;
    for (int slot = 0; slot < kSlots; ++slot)
        slots.emplace_back(part<Sprite>(formatText("CombatFieldBg%d", slot)));
    m_field = CombatFieldManager::createWithSpriteArray(slots, false);
    m_field->loadCardsWithIdArrayAndManager(m_formation, in_battle_my_card_data_manager, this, {}, false);
    m_field->MarkTeamLeader(team);
    m_field->ScaleForEmbattle();
    for (const COMBAT_FIELD& field : m_field->fields())
        if (field.card)
            field.card->hideLifeBar();
    // In the camp war the power comes with the stored state, and a negative value is shown as 0.
    // In other cases it is computed from the team.
    const int power = m_isCampWar && g_ancient_battle_info ? std::max(0, g_ancient_battle_info->power)
                                                           : GetCardProperty::getTeamFighting(team);
    write(part<Label>("battle_power"), formatText("%d", power));
}

void FormationInfo::showHelper() {
    Label* const text = part<Label>("friend_extern");
    // Helpers help only on stages. In other battles the helper of the last stage may still be stored.
    if (g_battle_friend.playerId == 0 || m_kind.from != SCENE_PVE_BATTLE)
        return write(text, LocalizedText("NoExternProperty"));
    const CardData& leader = g_battle_friend.leaderCard;
    const auto head = SuperCard::CreateHead(static_cast<int>(leader.configId), static_cast<int>(leader.star));
    // Without a picture the bonus text isn't written either, so the layout's own text stays.
    if (!head)
        return;
    if (Node* const place = part("friend_icon")) {
        place->removeAllChildren();
        head->setPosition(place->contentSize().width / 2, place->contentSize().height / 2);
        place->addChild(head);
    }
    write(text, g_battle_friend.name + ":" +
                    formatText(LocalizedText("AddProperty"), helperBonusName(g_battle_friend.bonusKind),
                               g_battle_friend.bonusValue));
}

// Reads `g_ancient_battle_info` without a check, so it may be called only while that is set, as
// `init` makes sure.
void FormationInfo::refreshAncientDisplay() {
    const int victories = g_ancient_battle_info->inARow, glory = g_ancient_battle_info->glory;
    write(part<Label>("ancient_win_record"),
          formatText(LocalizedText("ancientRuinsWinRecord"), std::max(0, victories)));
    write(part<Label>("ancient_glory_record"), formatText(LocalizedText("ancientRuinsGloryRecord"), glory));
}

void FormationInfo::OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) {
    // Only the victories and the glory are written again. The cards and the power stay as
    // `showTeam` set them, so an answer doesn't disturb a card being dragged.
    if (campWarGoesOn(*this, reply))
        refreshAncientDisplay();
}

// --- dragging cards

bool FormationInfo::touchBegan(Touch& touch) {
    return m_field->onTouchBegan(touch, m_formation);
}
void FormationInfo::touchMoved(Touch& touch) {
    m_field->onTouchMove(touch, m_formation);
}
void FormationInfo::touchEnded(Touch& touch) {
    m_field->onTouchEnd(touch, m_formation, false);
    unsavedFormation() = m_formation;
}
void FormationInfo::touchCancelled(Touch&) {
    m_field->onTouchCancelled();
}

// --- buttons

void FormationInfo::start_battle_click() {
    playSound(kHornSound);
    m_field->onTouchCancelled();  // puts a card back that another finger is dragging
    // The camp war saves its formation separately. Either way this comes before `start`, which
    // expects a stored formation.
    if (m_isCampWar)
        saveAncientFormation(m_formation);
    else
        saveFormation(m_formation);
    g_battle_mode = 0;
    m_start->start();
}

void FormationInfo::save_array_click() {
    playSound(kHornSound);
    m_field->onTouchCancelled();
    saveFormation(m_formation);
    // Leaves at once, without waiting for an answer to the save. The save button is hidden in
    // battle mode, so this leads to the previous page.
    return_click();
}

void FormationInfo::return_click() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    // Battles with nearby players or sites have no `back` of their own, so they also lead to the
    // previous page.
    if (!m_isBattle || m_kind.back == SCENE_NONE)
        return scenes.goBack();
    if (m_kind.back != SCENE_CHOOSE_HELPER)
        return scenes.goBack(m_kind.back);
    // The page for choosing a helper is opened again only if helpers are left; if the list is
    // empty, the player goes to the battle menu instead. The flag is set before the change of page
    // and records which way was taken.
    helperState().is_returnIn = !helperState().isEmpty();
    scenes.goBack(helperState().is_returnIn ? SCENE_CHOOSE_HELPER : SCENE_BATTLE_MENU);
}
