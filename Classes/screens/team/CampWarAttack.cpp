// The attack in the camp war.
#include "Classes/screens/team/CampWarAttack.h"

#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"

namespace {

constexpr float kBeforeRequest = 2.3f, kOpening = 0.3f;
constexpr int kDoorTouch = -2147483642;  // beneath the waiting overlay

// Half of the window; it slides out at its side.
SlidingDoors::Door makeDoor(Node& parent, float side) {
    const Size window = parent.contentSize();
    const auto door = create_sprite("ancient_door_jpg");
    if (!door)
        return {};
    door->setFlippedX(side < 0);
    parent.addChild(door);
    const Point shut{window.width / 2 + side * window.width / 4, window.height / 2};
    return {door, shut, shut + Point{side * door->contentSize().width, 0}};
}

}  // namespace

bool CampWarAttack::init() {
    const Point centre{contentSize().width / 2, contentSize().height / 2};
    m_doors = SlidingDoors(makeDoor(*this, -1), makeDoor(*this, 1));
    m_text = CreateAnimation(LookupAnimationConfigByName("doortext"));
    if (m_text) {
        m_text->setPosition(centre + Point{0, 20});
        addChild(m_text, 1);
    }
    m_cancel = ControlButton::make(LocalizedText("alertview_cancel"), "Helvetica-Bold", 36);
    if (auto* const title = dynamic_cast<TextLabel*>(m_cancel->titleLabel()))
        title->setOutline({0x1d, 0x0f, 0x07}, 3);
    m_cancel->setBackground(create_sprite("button_big_png"));
    m_cancel->setBackground(create_sprite("button_big_2t_png"), engine::ButtonState::highlighted);
    m_cancel->setPosition(centre - Point{0, 160});
    m_cancel->setTouchNumber(kDoorTouch);
    m_cancel->onClick([this] { open(); });
    addChild(m_cancel, 1);
    m_flash = create<ColorLayer>();
    addChild(m_flash, 2);
    for (Node* const part : {m_text.get(), static_cast<Node*>(m_cancel.get())})
        if (part)
            part->setVisible(false);
    listenToTouches(kDoorTouch, true);
    return true;
}

void CampWarAttack::start() {
    shut();
    askIn(kBeforeRequest);
}

void CampWarAttack::askIn(float seconds) {
    startTimer("attack", {.interval = seconds, .repeats = 0}, [this](float) { ask(); });
}

// One attack at a time.
void CampWarAttack::ask() {
    if (m_wait)
        return;
    const auto wait = BeginAncientRuinsBattle(*this, [this] {
        send(e_command::getCampBattle);
        open();
    });
    m_wait = wait;
    if (!wait)
        open();
}

// --- the doors

void CampWarAttack::shut() {
    m_isShut = true;
    m_doors.shut(0);
    m_flash->stopAllActions();
    m_flash->setOpacity(255);
    m_flash->runAction(fadeOut(kOpening));
    if (m_text)
        m_text->setVisible(true);
    m_cancel->setVisible(true);
}

void CampWarAttack::open(std::function<void()> done) {
    if (m_text)
        m_text->setVisible(false);
    m_cancel->setVisible(false);
    m_doors.open(0, kOpening, [this, done = std::move(done)] {
        m_isShut = false;
        if (done)
            done();
    });
}

// --- answers

void CampWarAttack::OnReqAncientBattleProgressCallback(AncientRuinsBattleProgress& reply) {
    const auto leave = [](const char* reason) {
        ShowAlertView(LocalizedText(reason),
                      {{LocalizedText("alertview_confirm"), [] { JumpScene(SCENE_CAMP_WAR); }}});
    };
    if (!isAwaited())
        return;
    stopTimer("attack");
    switch (reply.result) {
        case 0:
            break;
        case 1:
            return leave("AncientPlayerDeadReqBattleTip");
        case 2:
            return askIn(static_cast<float>(std::max(1u, reply.cooldown)));
        case 3:
            return leave("AncientBattleTeamErr");
        case 4:
            return leave("AncientBattleFinshTip");
        case 5:
            return leave("AncientReqBattleTowerErr");
        default:
            open();
            return ShowLightweightNotification(LocalizedText("AncientReqBattleProgressErr"));
    }
    if (g_ancient_battle_info) {
        g_ancient_battle_info->value8 = reply.value2;  // glory
        g_ancient_battle_info->value7 = reply.value4;  // victories
    }
    if (!isPlayable(reply.progress))
        return open();
    g_ancient_battle_progress = reply;
    EndPVPBattle(reply.progress);
    open([this] { fight(); });
}

void CampWarAttack::OnReqAncientBattleCDCallback(AncientRuinsAttackCD& reply) {
    if (reply.result == 0 && reply.cooldown != 0)
        askIn(static_cast<float>(reply.cooldown));
}

void CampWarAttack::OnQuestErrorCallback(ErrorNo& error) {
    if (isAwaited())
        open();
    BattleStart::OnQuestErrorCallback(error);
}
