// Plays the animation of a draw.
#include "Classes/screens/lottery/LotterAnimationLayer.h"

#include <algorithm>

#include "Classes/screens/lottery/DrawnThings.h"
#include "Classes/ui/DrawStart.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/base/clock.h"
#include "engine/color_layer.h"
#include "engine/particles.h"

namespace {

// Requests a draw, plays its animation and moves on to the result page. onEnter sends the request;
// a successful reply starts playAnimal, whose variants all end in flash. At full white, flash
// calls showCard, which reveals the things from drawState() one after another and schedules the
// departure. m_arrivedAt is 0 until the reply has come, which holds back taps and stops a second
// start; m_isLeaving lets goOn leave only once.
constexpr Point kCentre{320, 568};
constexpr float kFlashSeconds = 0.5f;  // seconds of the flash's fade-in, and of its fade-out
constexpr float kTurn = 0.14f;         // seconds of half a turn of a card
// Seconds between the turns of two cards, and the extra wait before a rare one, during which its
// back shakes.
constexpr float kNextCard = 0.18f, kSuspense = 0.6f;
constexpr float kLook = 1.2f;    // least seconds from the last card to the next page, unless the player taps
constexpr double kTapAfter = 2;  // seconds after the answer; an earlier tap was meant for the previous page

// Returns the server's number for this kind of draw.
std::uint32_t requestType(LotterType draw) {
    // Without a default, a compiler can warn when a new kind of draw has no case. The return below
    // serves numbers outside the enum.
    switch (draw) {
        case DRAW_FRIEND:
            return 1;
        case DRAW_GEM:
            return 2;
        case DRAW_GOLD:
            return 0;
        case DRAW_TODAY_HERO:
            return 4;
        case DRAW_TODAY_EQUIP:
            return 5;
        case DRAW_TAVERN:
            return 7;
        case DRAW_GEM_EQUIP:
            return 3;
        case DRAW_ROCKET:
            return 10;
        case DRAW_FREE_FRIEND:
            return 8;
        case DRAW_FREE_GEM:
            return 9;
    }
    return 1;
}

bool isOneOf(LotterType draw, std::initializer_list<LotterType> draws) {
    return std::ranges::find(draws, draw) != draws.end();
}

// Returns the background of a kind of draw; null: the layout's own background.
const char* stageOf(LotterType draw) {
    if (isOneOf(draw, {DRAW_FRIEND, DRAW_FREE_FRIEND}))
        return "setting_4_png";
    if (isOneOf(draw, {DRAW_GOLD, DRAW_TODAY_EQUIP, DRAW_GEM_EQUIP}))
        return "gold_cj_jpg";
    return draw == DRAW_ROCKET ? "setting_6_jpg" : nullptr;
}

void shake(Node& card, float wait) {
    // Ends upright, after 0.42 seconds in all.
    card.runAction(sequence({delay(wait), rotateTo(0.06f, 5), rotateTo(0.1f, -5), rotateTo(0.1f, 5),
                             rotateTo(0.1f, -5), rotateTo(0.06f, 0)}));
}

void turnOver(Node& back, Node& front, float size, float wait) {
    // The flip is an illusion: the back narrows to nothing, and only then does the front widen
    // from nothing. Until then the front has no width, so it can be added long before its turn.
    back.runAction(sequence({delay(wait), scaleTo(kTurn, 0, back.scaleY()), hide()}));
    front.setScale(0, size);
    front.runAction(sequence({delay(wait + kTurn), scaleTo(kTurn, size * 1.1f), scaleTo(0.1f, size)}));
}

}  // namespace

bool LotterAnimationLayer::init() {
    const Ref<Node> root = loadDesignerFile(*this, m_isTen ? "ten_lottery_ccbi" : "one_lottery_ccbi");
    if (!root)
        return false;
    root->setZ(-1);
    if (const char* stage = stageOf(m_type)) {
        addBackground(*this, stage);
        // The layout's own scenery would clash with the added background.
        m_stage->setVisible(false);
        m_crystal->setVisible(false);
    }
    for (const Place& place : m_places) {
        // Places that get no thing stay hidden, as only reveal shows a back.
        place.back->setVisible(false);
        place.back->setZ(1);  // above the rays behind other cards
        place.name->setZ(1);
    }
    listenToTouches(0, true);
    hearReplies(*this);
    return true;
}

void LotterAnimationLayer::bind(Bindings& file) {
    file.member("stage", m_stage);
    file.member("crystal", m_crystal);
    file.member("skip_tip", m_skipTip);
    for (std::size_t i = 0; i < m_places.size(); ++i) {
        // The layout for ten numbers its names from 0, as in tenLotteryCard0 and drawnName0; the
        // layout for one uses no number.
        const std::string number = m_isTen ? std::to_string(i) : "";
        file.member(m_isTen ? "tenLotteryCard" + number : "SingleLotteryCard", m_places[i].back);
        file.member("drawnName" + number, m_places[i].name);
    }
}

void LotterAnimationLayer::onEnter() {
    Layer::onEnter();
    m_crystal->runAction(forever(sequence({moveBy(0.8f, {0, 16}), moveBy(0.8f, {0, -16})})));
    // Only `startDraw` sets this flag. If the page opens in another way, it must not pay for a draw.
    if (!std::exchange(drawState().isWanted, false))
        return after(0, [this] { goOn(pageOfDraw(m_type)); });
    requestOnce(*this, e_command::drawLottery,
                LotteryRequest{.lotteryType = requestType(m_type), .count = m_isTen ? 10u : 1u},
                {.show =
                     [this](const Gained& drawn) {
                         drawState().take(drawn.cards, drawn.items, drawn.equips);
                         goOn(SCENE_LOTTERY_RESULT);
                     }},
                [this] { goOn(pageOfDraw(m_type)); });
}

// --- the answer

void LotterAnimationLayer::OnLotterResultCallback(LotteryResponse& reply) {
    // The time of arrival doubles as a flag, so a repeated reply can't start the animation twice.
    if (m_arrivedAt != 0 || !reply.success)
        return;
    playSound(m_type == DRAW_FRIEND ? kFriendDrawSound : kDrawSound);
    m_arrivedAt = steadySeconds();
    playAnimal();
}

void LotterAnimationLayer::goOn(SCENE_ID next) {
    // A tap and the request's callbacks can both get here; the first one decides the page.
    if (!std::exchange(m_isLeaving, true))
        leaveDraw(next);
}

void LotterAnimationLayer::touchEnded(Touch&) {
    // The first test is needed: while m_arrivedAt is 0, the difference is the clock itself, which
    // may well exceed kTapAfter before any reply.
    if (m_arrivedAt != 0 && steadySeconds() - m_arrivedAt >= kTapAfter)
        goOn(SCENE_LOTTERY_RESULT);
}

// --- animation

void LotterAnimationLayer::playAnimal() {
    // Holds what must vanish behind the white; showCard removes it as a whole. It is created
    // before the branches because they add to it. Effects that should outlast the flash are added
    // to the layer instead.
    m_before = create<Node>();
    addChild(m_before, 1);
    if (isOneOf(m_type, {DRAW_FRIEND, DRAW_FREE_FRIEND}))
        return clinkCups();
    if (m_type == DRAW_ROCKET)
        return lightRocket();
    showAnimation(*m_before, "gem_lottery_particle", kCentre + Point{0, 115});
    // Draws with the layout's own background have the crystal; the gold and equipment draws get
    // falling coins.
    if (!stageOf(m_type)) {
        growCrystal();
        for (const float side : {-160.0f, 160.0f})
            if (const auto sparks = Particles::fromFile("UI_Effects_0020.plist")) {
                sparks->setPosition(kCentre + Point{side, -30});
                m_before->addChild(sparks);
            }
    } else if (const auto coins = CreateAnimation(LookupAnimationConfigByName("dropMoneyEffect"), 0, 0.8f)) {
        coins->setScale(1.5f);
        coins->setPosition(kCentre);
        addChild(coins, 113);
    }
    after(stageOf(m_type) ? 1.1f : 1, [this] { flash(5); });
}

void LotterAnimationLayer::growCrystal() {
    // Ends the endless bobbing from onEnter, which would work against the move.
    m_crystal->stopAllActions();
    // The growth would take 1.7 seconds, but the flash starts after 1 second and is white at 1.5,
    // when showCard hides the crystal. So it is still swelling as it disappears.
    m_crystal->runAction(together(
        {moveTo(1.1f, kCentre + Point{0, 92}), sequence({scaleTo(1.1f, 1.1f), scaleTo(0.6f, 1.8f)})}));
}

void LotterAnimationLayer::clinkCups() {
    for (const float side : {-1.0f, 1.0f}) {
        const auto cup = create_sprite("jiubei_png");
        if (!cup)
            continue;
        cup->setFlippedX(side > 0);
        cup->setPosition(kCentre + Point{320 * side, 0});
        m_before->addChild(cup);
        // The cups meet after 0.1 seconds, when the sparks below start, and then rebound. The
        // right one goes from x 640 to 370, then to 400, 380 and 390.
        cup->runAction(sequence({moveTo(0.1f, kCentre + Point{50 * side, 0}), moveBy(0.05f, {30 * side, 0}),
                                 moveBy(0.02f, {-20 * side, 0}), moveBy(0.02f, {10 * side, 0})}));
    }
    after(0.1f, [this] {
        showAnimation(*this, "friend_lottery_particle", kCentre + Point{0, 80});
        flash(3);
    });
}

void LotterAnimationLayer::lightRocket() {
    if (const auto rocket = create_sprite("boom_png")) {
        m_before->addChild(rocket);
        // The rocket shrinks as it flies, and reaches the centre just when the firecracker goes
        // off.
        rocket->runAction(together({scaleTo(0.2f, 0.1f), moveTo(0.2f, kCentre)}));
    }
    after(0.2f, [this] {
        showAnimation(*this, "firecracker_particle", kCentre + Point{0, 80});
        flash(3);
    });
}

// The cards appear while the screen is white.
void LotterAnimationLayer::flash(float shownFor) {
    // Starts transparent, and lies above the cards, which are added at depth 1.
    const auto white = create<ColorLayer>(Color{255, 255, 255}, 0);
    addChild(white, 11);
    white->runAction(sequence({fadeIn(kFlashSeconds), call([this, shownFor] { showCard(shownFor); }),
                               fadeOut(kFlashSeconds), removeSelf()}));
}

void LotterAnimationLayer::showCard(float shownFor) {
    m_before->removeFromParent();
    m_crystal->setVisible(false);
    const std::vector<DrawnThing> things = drawnThings();
    // The first turn waits until the white has faded out.
    float wait = kFlashSeconds;
    // Runs backwards, so the first place is revealed last. Extra things or places are ignored.
    // With three things of which only the first is rare, the turns start at 0.5, 0.68 and 1.46
    // seconds: 0.86 plus the suspense of 0.6.
    for (std::size_t i = std::min(things.size(), m_places.size()); i-- > 0;) {
        if (things[i].isRare)
            wait += kSuspense;
        reveal(m_places[i], things[i], wait);
        wait += kNextCard;
    }
    // The tip appears when all cards are revealed and a tap is accepted.
    const auto untilTap = static_cast<float>(m_arrivedAt + kTapAfter - steadySeconds());
    m_skipTip->runAction(sequence({delay(std::max(wait, untilTap)), fadeIn(0.4f)}));
    // Normally the flash's shownFor decides, but many rare cards take longer. Ten of them bring
    // wait to 0.5 + 10 * 0.78 = 8.3 seconds, so the page stays for 9.5 instead of 5.5.
    after(std::max(kFlashSeconds + shownFor, wait + kLook),
          [this] { leaveDrawUncovered(*this, SCENE_LOTTERY_RESULT); });
}

void LotterAnimationLayer::reveal(const Place& place, const DrawnThing& thing, float wait) {
    const Point at = place.back->position();
    place.back->setVisible(true);
    thing.picture->setPosition(at);
    addChild(thing.picture, 1);
    if (m_isTen && !thing.isCard)  // an icon is smaller than a card, so its name moves up
        place.name->setPositionY(at.y - thing.picture->contentSize().height / 2 - 20);
    // A whole card takes the size of the back it replaces. An icon has a fixed scale: 1 among ten,
    // 2 when alone.
    turnOver(*place.back, *thing.picture, thing.isCard ? place.back->scale() : m_isTen ? 1 : 2, wait);
    // The shaking starts 0.5 seconds before the turn and lasts 0.42, so the back is upright again
    // when it turns.
    if (thing.isRare)
        shake(*place.back, wait - kSuspense + 0.1f);
    // The name waits until the front begins to show, so that it doesn't give the card away. Text
    // and flag are copied because the list in showCard is gone by then.
    after(wait + kTurn, [this, place, text = thing.name, isRare = thing.isRare] {
        if (m_isTen)
            writeOnPlate(*place.name, text);
        else
            write(place.name, text);
        if (!isRare)
            return;
        place.name->setColor({0xff, 0xd9, 0x8a});
        playSound(kFlashSound);
        // The back has been hidden by now and only marks the place for the rays.
        shine(*place.back);
    });
}

// Shows rays and sparks behind a rare card or piece of equipment.
void LotterAnimationLayer::shine(const Node& card) const {
    const float size = m_isTen ? 0.42f : 1.5f;
    if (const auto rays = Sprite::fromFile("rays.png")) {
        rays->setScale(0.1f);
        rays->setColor({0xff, 0xd9, 0x8a});
        rays->setBlend(Blend::additive);
        rays->setOpacity(m_isTen ? 170 : 255);
        addBeside(card, rays);
        // Both actions run at once: the rays spring up in a quarter of a second while they turn, a
        // full circle in 20 seconds.
        rays->runAction(scaleTo(0.25f, size));
        rays->runAction(forever(rotateBy(20, 360)));
    }
    // The effect is played inside a node of its own so that it can be scaled down among ten cards.
    const auto burst = create<Node>();
    burst->setScale(m_isTen ? 0.4f : 1);
    addBeside(card, burst);
    showAnimation(*burst, "firecracker_particle", {});
}
