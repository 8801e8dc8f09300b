// Starts an attack in the camp war.
#include "Classes/screens/team/CampWarAttack.h"

#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"

namespace {

constexpr float kBeforeRequest = 2.3f, kOpening = 0.3f;

// Makes one of the two doors. `side`: -1 for the left one, 1 for the right one.
SlidingDoors::Door makeDoor(Node& parent, float side) {
    const Size window = parent.contentSize();
    const auto door = create_sprite("ancient_door_jpg");
    if (!door)
        return {};
    door->setFlippedX(side < 0);
    parent.addChild(door);
    for (const float end : {-1.0f, 1.0f})
        lengthen(*door, end, side < 0);
    const Point shut{window.width / 2 + side * window.width / 4, window.height / 2};
    return {door, shut, shut + Point{side * door->contentSize().width, 0}};
}

}  // namespace

bool CampWarAttack::init() {
    m_doors = create<SearchDoors>([this] {  // cancelled by the player
        stopTimer("attack");
        open();
    });
    m_doors->setDoors(makeDoor(*m_doors, -1), makeDoor(*m_doors, 1));
    addChild(m_doors);
    m_flash = create<ColorLayer>();
    addChild(m_flash, 2);
    return true;
}

void CampWarAttack::start() {
    m_doors->shut(0);
    m_flash->stopAllActions();
    m_flash->setOpacity(255);
    m_flash->runAction(fadeOut(kOpening));
    askIn(kBeforeRequest);
}

void CampWarAttack::askIn(float seconds) {
    startTimer("attack", {.interval = seconds, .repeats = 0}, [this](float) { ask(); });
}

void CampWarAttack::ask() {
    if (!BeginAncientRuinsBattle(*this, [this] { open(); }))
        open();
}

void CampWarAttack::open(std::function<void()> done) {
    m_doors->open(0, kOpening, std::move(done));
}

// --- answers

// Sends the request again later if the player must wait. After any other refusal the doors open when the
// player's current state has arrived.
void CampWarAttack::OnReqAncientBattleProgressCallback(AncientRuinsBattleProgress& reply) {
    if (reply.result == reply.mustWait)
        return askIn(static_cast<float>(std::max(1u, reply.cooldown)));
    if (reply.result != reply.fought)
        return;
    if (!isPlayable(reply.progress))
        return open();
    EndPVPBattle(reply.progress);
    open([this] { fight(); });
}

void CampWarAttack::OnReqAncientBattleCDCallback(AncientRuinsAttackCD& reply) {
    if (reply.result == 0 && reply.cooldown != 0)
        askIn(static_cast<float>(reply.cooldown));
    else
        open();
}
