// Tutorial: the stages before the player chooses his hero. They tell of the battle that was almost won.
#include "Classes/battle/Battle.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/screens/battle/ReplayBattleScene.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "engine/touch.h"
#include "share/include/GlobalConfig.h"

namespace {

// Supplies the steps of the tutorial's first stages: the opening, a talk, a team completed by
// dragging a card, a replayed battle, and the night after it. Each function returns steps for
// `Lesson`, whose `draw` callbacks prepare the page and whose `act` callbacks start something that
// takes time and reports its end through `done`. The card is added in `draw` but can't be moved
// until `dragHero` gives it a handler. A battle gets its record through the shared
// `battleState()`, and plays above the hidden page.
constexpr int kFirstBattle = 10100101;
constexpr int kBattleOrder = 10, kDraggedOrder = 11, kFingerOrder = 12;
constexpr float kCardScale = 0.4f;

// A card that the player drags to the free place.
class DraggedCard : public Node {
public:
    // `home` and `target` are in the parent's coordinates, because `touchEnded` compares them with
    // this node's position. The scale is set on the card and not on this node, so the node's own
    // coordinates stay unscaled.
    DraggedCard(Ref<SuperCard> card, Point home, Rect target) : m_card(card), m_home(home), m_target(target) {
        card->setScale(kCardScale);
        addChild(card);
        setPosition(home);
        setZ(kDraggedOrder);
        listenToTouches(0, true);
    }
    // Called once, when the card reaches its place. While it is empty the card can't be picked up:
    // before `dragHero` sets it, and again after the arrival.
    std::function<void()> arrived;

    bool touchBegan(Touch& touch) override {
        // The card's size as seen in this node's coordinates, with the card centred on the origin;
        // so half the size is the limit on either side.
        const Size size = SuperCard::kSize * kCardScale;
        const Point from = touch.point(*this);
        if (!arrived || m_isDragged || std::abs(from.x) >= size.width / 2 ||
            std::abs(from.y) >= size.height / 2)
            return false;
        stopAllActions();  // the card may still be moving back
        return m_isDragged = true;
    }
    // Moves by the finger's step, not to the finger, so the card doesn't jump when it is held by
    // its edge.
    void touchMoved(Touch& touch) override { setPosition(position() + touch.step()); }
    void touchEnded(Touch& touch) override {
        m_isDragged = false;
        // The card also counts as placed if only its centre is inside: the player may hold it by its edge.
        if (!m_target.contains(touch.point(*parent())) && !m_target.contains(position()))
            return touchCancelled(touch);
        setPosition(m_target.centre());
        // The handler is taken out before it is called. The card is then locked in its place, and
        // a second drop can't begin the next step again.
        if (const auto handler = std::exchange(arrived, nullptr))
            handler();
    }
    void touchCancelled(Touch&) override {
        m_isDragged = false;
        // Also reached from `touchEnded` after a drop outside the target.
        runAction(moveTo(0.15f, m_home));
    }

private:
    const Ref<SuperCard> m_card;
    const Point m_home;
    const Rect m_target;
    bool m_isDragged = false;  // by one finger; a second one is ignored
};

void showDraggedHero(LessonPage& page) {
    changeMusic(kTitleMusic);  // the opening's music still plays if the player has skipped the opening
    page.hide({"mask"});
    page.put(SuperCard::CreateCard(152036, 3), "spt2", kCardScale);
    page.put(SuperCard::CreateCard(153076, 3), "spt3", kCardScale);
    const auto hero = SuperCard::CreateCard(151014, 3);
    // Without the card nothing is added to the page; `dragHero` then finds no card and goes
    // straight on.
    if (!hero)
        return;
    // If the layout lacks "spt4", the whole page is the target, so the player can still finish the
    // step by dropping the card anywhere on it.
    const Node* const target = page.part("spt4");
    // `kDraggedOrder` serves both as the drawing order and as the tag by which `dragHero` finds
    // the card.
    page.addChild(create<DraggedCard>(hero, page.placeOf("spt1"),
                                      target ? target->boundingBox() : Rect({0, 0}, {640, 1136})),
                  kDraggedOrder, kDraggedOrder);
}

// The finger repeats the movement until the card is in its place.
void dragHero(Lesson& lesson, const std::function<void()>& done) {
    LessonPage& page = *lesson.page();
    auto* const card = page.child<DraggedCard>(kDraggedOrder);
    if (!card)
        return done();
    // From here on the card can be dragged. As the step has no tap, this happens when the talk
    // closes.
    card->arrived = done;
    // The `Ref` keeps the finger alive between its removal from the old parent and its addition to
    // the page.
    if (const Ref<Node> finger = page.part("shouzhi")) {
        finger->removeFromParent();
        page.addChild(finger, kFingerOrder);  // above the card
        finger->setAnchor({0.5f, 0.5f});
        finger->setVisible(true);
        // One round takes three seconds: a jump to the start, one second of movement and a pause
        // of two.
        finger->runAction(forever(sequence({place(page.placeOf("spt1") + Point{20, -40}),
                                            moveTo(1, page.placeOf("spt4") + Point{20, -80}), delay(2)})));
    }
}

// Replaces the battle by its last picture, which fades.
void dissolve(Lesson& lesson, Node& battle, const std::function<void()>& done) {
    // The picture has to be taken while the battle is still on the screen, so before its removal.
    const auto picture = GameSceneManager::CreateScreenShot(
        GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer());
    battle.removeFromParent();
    battleState().replayFinished = nullptr;  // it belongs to the removed battle
    picture->runAction(sequence({fadeOut(1), call(done)}));
    lesson.addChild(picture, kBattleOrder);
}

}  // namespace

std::vector<LessonStep> openingMovie() {
    // There is neither talk nor tap, so `act` starts at once and the step lasts 46 seconds. The
    // timer belongs to the page, so it goes when the page is removed.
    return {{.page = "opening",
             .draw = [](LessonPage&) { changeMusic(kOpeningMusic); },
             .act = [](Lesson& lesson, const auto& done) { lesson.page()->after(46, done); }}};
}

std::vector<LessonStep> firstTale() {
    // With no tap and no `act`, the stage ends when the talk does.
    return {{.page = "boot_4.3", .talk = {"4_3_1", "4_3_2", "4_3_3"}, .draw = [](LessonPage&) {
                 changeMusic(kTitleMusic);
             }}};
}

std::vector<LessonStep> firstTeam() {
    // The second step names no page, so the page with the placed card stays for the tap on "btn1"
    // that starts the battle.
    return {{.page = "boot_4.4", .talk = {"4_4_1"}, .draw = showDraggedHero, .act = dragHero},
            {.tap = {.button = {"btn1"}}, .act = [](Lesson& lesson, const auto& done) {
                 playBattle(lesson,
                            {.record = "tutorial_4_4_1.wv",
                             .cutAfter = GlobalConfig::GetInstance()->FindByKeyAsFloat(
                                 "tutorial_battle_interrupt_time")},
                            done);
             }}};
}

std::vector<LessonStep> theNightAfter() {
    return {{.page = "boot_4.3back",
             .draw =
                 [](LessonPage& page) {
                     playMusic(kTitleMusic);
                     page.hide({"spt1"});
                     // `Lesson::begin` hides the buttons just before `draw`, so "btn2" has to be
                     // shown here. The next step hides it again in the same way.
                     page.show({"btn2"});
                 },
             .act = [](Lesson& lesson, const auto& done) { lesson.page()->after(2, done); }},
            {.talk = {"4_5_1", "4_5_2", "4_5_3", "4_5_4", "4_5_5", "4_5_6"}, .draw = [](LessonPage& page) {
                 // The node was hidden in the step before and must be visible again for the fade
                 // to be seen.
                 page.show({"spt1"});
                 if (Node* const picture = page.part("spt1"))
                     picture->runAction(fadeIn(0.5f));
             }}};
}

void playBattle(Lesson& lesson, const LessonBattle& record, std::function<void()> done) {
    playSound(kHornSound);
    // The scene is created without arguments, so its record and settings are put here first.
    BattleState& next = battleState();
    next.replayBattleId = kFirstBattle;
    next.replayWaves = {LoadBattleProgressFromFile(record.record)};
    // One flag allows both skipping and speeding up.
    next.isReplaySkippable = next.isReplaySpeedup = record.canSkip;
    g_battle_speedup_ratio = 2;
    const auto battle = create<ReplayBattleScene>();
    next.replayFinished = [battle = Weak<Node>(battle), done] {
        battleState().replayFinished = nullptr;
        if (battle)
            battle->removeFromParent();
        done();
    };
    // Nothing here shows the page again, so a step that follows a battle has to name a page of its
    // own.
    lesson.page()->setVisible(false);  // a hidden page takes no touches under the battle
    lesson.addChild(battle, kBattleOrder);
    // A negative `cutAfter` plays the record to its end. Otherwise the battle is cut after that
    // many seconds; the timer belongs to the battle, so it is gone if the replay finishes first.
    if (record.cutAfter >= 0)
        battle->after(record.cutAfter,
                      [&lesson, battle = battle.get(), done] { dissolve(lesson, *battle, done); });
}
