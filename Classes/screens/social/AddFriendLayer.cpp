// The page after a stage battle with a helper.
#include "Classes/screens/social/AddFriendLayer.h"

#include "Classes/battle/Battle.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/PlayerLevelConfig.h"

namespace {

// Every way off this page leads through here. Reading the flag also clears it, so the detour to
// SCENE_PVP is taken once, and the next call goes back to the battle menu unless the flag has been
// set again.
void goOn() {
    if (std::exchange(battleGains().leadsToArena, false))
        return JumpScene(SCENE_PVP);
    BackToScene(SCENE_BATTLE_MENU);
}

}  // namespace

void AddFriendLayer::bind(Bindings& file) {
    file.member("won", m_won);
    file.member("lost", m_lost);
    file.member("formationAdd", m_formationAdd);
    file.member("addPoint", m_addPoint);
    file.member("pointNow", m_pointNow);
    file.member("name", m_name);
    file.member("level", m_level);
    file.member("pic", m_pic);
    file.member("ifAddFriend", m_ifAddFriend);
    file.member("sureSprite", m_sureSprite);
    file.member("cancelSprite", m_cancelSprite);
    file.member("oneBtnSprite", m_oneBtnSprite);
    file.button("cancelCallback", [] { goOn(); });
    file.button("oneSureCallback", goOn);
    // This button doesn't leave the page itself. The page goes on when the reply reaches
    // OnQuestErrorCallback.
    file.button("sureCallback", [this] {
        request(*this, e_command::addFriend, AddFriend{.playerId = g_battle_friend.playerId});
    });
}

bool AddFriendLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "add_friend_ccbi");
    hearReplies(*this);
    const FriendDetail& helper = g_battle_friend;
    const auto card = SuperCard::CreateCard(static_cast<int>(helper.leaderCard.configId),
                                            static_cast<int>(helper.leaderCard.star));
    // Without a card the page still opens, only with no hero at the place of m_pic.
    if (card) {
        card->setScale(0.7f);
        card->setPosition(m_pic->position());
        addChild(card);
    }
    write(m_level,
          formatText("%d", PlayerLevelConfig::GetInstance()->GetPlayerLevel(static_cast<int>(helper.exp))));
    write(m_name, helper.name);

    const BattleProgress& battle = battleState().result;
    m_won->setVisible(isWon(battle));
    m_lost->setVisible(!isWon(battle));
    write(m_formationAdd, LocalizedText("FormationAddition"));
    write(m_addPoint, formatText("%d", battle.attr_add.add_point));
    write(m_pointNow, formatText("%d", g_my_player_info.friendPoints));

    // A random helper brings up the question with its two buttons, any other helper the single
    // button. The two sets are never shown together.
    const bool asks = helperState().isRandomFriend;
    // The first element is converted by hand because a braced list in a loop needs one common
    // type, and m_ifAddFriend is a label while the others are plain nodes.
    for (const Ref<Node>& part : {Ref<Node>(m_ifAddFriend), m_sureSprite, m_cancelSprite})
        part->setVisible(asks);
    m_oneBtnSprite->setVisible(!asks);
    return true;
}

// The server answers even a successful friend request with an error number.
void AddFriendLayer::OnQuestErrorCallback(ErrorNo&) {
    goOn();
}
