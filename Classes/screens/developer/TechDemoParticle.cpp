// A developer test of particles and frame animations.
#include "Classes/screens/developer/TechDemoParticle.h"

#include <algorithm>
#include <cmath>

#include "Classes/screens/developer/TechDemoFrameScene.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "engine/action.h"
#include "engine/director.h"
#include "engine/touch.h"

namespace {

// Builds a scene of frame animations and particles from a property list and lets buttons start,
// stop and move them. `read` loads the sheets and settings first, then `place` hangs each item on
// the layer or on the common root node, as `m_separate` says. `move` hides the target and sends
// the items to it, and `arrived` shows it again at the end of the flight. While the target is
// hidden it can't be dragged.
constexpr int kAnimationTag = 100, kParticlesTag = 500;
constexpr float kEndless = -1;

}  // namespace

bool TechDemoParticle::init() {
    const Size window = director().designSize();
    addButtons();
    // The picture may be missing; the scene then works without a target, and `move` does nothing.
    m_target = create_sprite("CloseNormal_png");
    if (m_target) {
        m_target->setPosition(window.width / 2, window.height / 2);
        addChild(m_target);
    }
    // The root node has to exist before `read`, which positions it and hangs items on it.
    m_rootNode = create<Node>();
    addChild(m_rootNode);
    if (const auto plan = readPropertyList(designerFileOf("ParticeSystemTest_plist")))
        read(*plan);
    listenToTouches(0, true);
    return true;
}

void TechDemoParticle::onEnter() {
    Layer::onEnter();
    // Remembers the display's state so that `onExit` can put it back, whether it was on or off.
    m_showedStatistics = director().showsStatistics();
    director().setShowsStatistics(false);
}

void TechDemoParticle::onExit() {
    director().setShowsStatistics(m_showedStatistics);
    Layer::onExit();
}

void TechDemoParticle::addButtons() {
    const Size window = director().designSize();
    // Restarts the test in a bare scene, without the frame.
    const auto reset = [] {
        const auto scene = create<Scene>();
        scene->addChild(create<TechDemoParticle>());
        director().replace(scene);
    };
    addChild(cornerButton("reset", {window.width, window.height - 30}, reset));
    addChild(cornerButton("start", {window.width, window.height - 60}, [this] { start(); }));
    addChild(cornerButton("stop", {window.width, window.height - 90}, [this] { stop(); }));
    addChild(cornerButton("move", {window.width, window.height - 120}, [this] { move(); }));
}

// --- reading the description file

void TechDemoParticle::read(const Property& plan) {
    const Size window = director().designSize();
    // The sheets come first because the animations below look up their frames by name.
    for (const Property& sheet : plan["LoadAnimatePlistFiles"].elements())
        if (!sheet.text().empty())
            loadSheet(sheet.text());
    if (const std::string& picture = plan["BackGroundPic"].text(); !picture.empty())
        if (const auto ground = Sprite::fromFile(picture)) {
            // The ground goes to -1, behind the items, whose order starts at 0.
            ground->setPosition(window.width / 2, window.height / 2);
            addChild(ground, -1);
        }
    // Must be known before the first item is added, since `place` chooses the parent by it.
    m_separate = plan["Separate"].isTrue();
    m_moveSpeed = plan["MoveSpeed"].integer();
    m_rootNode->setPosition(static_cast<float>(plan["RootNodePosX"].integer()),
                            static_cast<float>(plan["RootNodePosY"].integer()));
    // `index` also counts entries that fail to load, so the number in the error message fits the
    // place in the list.
    int index = 0;
    for (const Property& animation : plan["AnimateArray"].elements())
        addAnimation(animation, index++);
    for (const Property& particles : plan["ParticleArray"].elements())
        addParticles(particles);
}

void TechDemoParticle::addAnimation(const Property& plan, int index) {
    const std::string& name = plan["AnimateName"].text();
    // Each of these errors skips just this animation; the loop in `read` goes on with the next.
    // `index` starts at 0, hence the 1 added for the message.
    if (plan.members().empty())
        return SurePopBox::show(formatText("load %dth animate err", index + 1));
    if (name.empty())
        return SurePopBox::show("animateName load err");
    const auto frames = framesInSequence(name);
    if (frames.empty())
        return SurePopBox::show("frames count equal 0");
    const auto animation = create<Animation>(frames, plan["Delay"].number());
    // The sprite starts with the first picture of the sequence: the name "fire" gives
    // "fire0001.png".
    const auto sprite = Sprite::fromFrame(name + "0001.png");
    if (!sprite)
        return;
    const auto run = animate(animation);
    sprite->runAction(plan["Repeat"].isTrue() ? forever(run) : run);
    sprite->setTag(kAnimationTag);
    place(*sprite, plan, index);
    m_animSprites.push_back(sprite);
}

void TechDemoParticle::addParticles(const Property& plan) {
    const std::string& file = plan["FileName"].text();
    // A missing name or an unreadable file drops the entry without a message, unlike the errors of
    // an animation.
    const auto particles = file.empty() ? nullptr : Particles::fromFile(file);
    if (!particles)
        return;
    if (plan["Repeat"].isTrue())
        particles->setDuration(kEndless);
    particles->setTag(kParticlesTag);
    // Particles are stacked after the items kept so far: with 3 animations and 1 particle system
    // the next one gets 4.
    place(*particles, plan, static_cast<int>(m_animSprites.size() + m_particles.size()));
    m_particles.push_back(particles);
}

void TechDemoParticle::place(Node& item, const Property& plan, int z) {
    // Fractions are cut off towards zero: 10.7 becomes 10, and -3.7 becomes -3. The position is
    // relative to the parent chosen below.
    item.setPosition(std::trunc(plan["PosX"].number()), std::trunc(plan["PosY"].number()));
    (m_separate ? static_cast<Node*>(this) : m_rootNode.get())->addChild(&item, z);
}

// --- the buttons

void TechDemoParticle::start() {
    showTarget(true);
    // Particles begin anew, but the animations go on from the frame where `stop` paused them.
    for (const auto& particles : m_particles)
        particles->restart();
    for (const auto& sprite : m_animSprites)
        sprite->resume();
}

void TechDemoParticle::stop() {
    for (const auto& particles : m_particles)
        particles->stopEmission();
    for (const auto& sprite : m_animSprites)
        sprite->pause();
    showTarget(true);
}

void TechDemoParticle::move() {
    if (!m_target)
        return;
    showTarget(false);
    // Together, only the root node flies. The items keep their distances from it, so it is the
    // root's origin that lands on the target.
    if (!m_separate)
        return moveToTarget(*m_rootNode);
    for (const auto& sprite : m_animSprites)
        moveToTarget(*sprite);
    for (const auto& particles : m_particles)
        moveToTarget(*particles);
}

void TechDemoParticle::moveToTarget(Node& item) {
    const Point way = m_target->position() - item.position();
    // Time is distance divided by speed: a way of 300 by 400 is 500 long and takes 2 seconds at
    // speed 250. The lower limit of 1 prevents a division by zero when the list gives no speed.
    const float seconds = std::hypot(way.x, way.y) / static_cast<float>(std::max(m_moveSpeed, 1));
    // The destination is read once, at the start; dragging the target later doesn't redirect an
    // item in flight.
    item.runAction(sequence({moveTo(seconds, m_target->position()), call([this] { arrived(); })}));
}

void TechDemoParticle::arrived() {
    // Separate items report one by one: of 3 items, the first two return here and the third shows
    // the target. In the common flight the counter isn't touched, and the single report is enough.
    if (m_separate && ++m_arrived < static_cast<int>(m_animSprites.size() + m_particles.size()))
        return;
    m_arrived = 0;
    showTarget(true);
}

// --- the target, which can be dragged while it is visible

void TechDemoParticle::showTarget(bool shown) {
    if (m_target)
        m_target->setVisible(shown);
}

bool TechDemoParticle::touchBegan(Touch& touch) {
    // Refusing the touch when there is no target is what lets `touchMoved` use `m_target` without
    // a check for null.
    return m_target && m_target->isVisible() && m_target->boundingBox().contains(touch.point(*this));
}

void TechDemoParticle::touchMoved(Touch& touch) {
    // `move` can hide the target during a drag, so visibility is checked again at each step.
    if (m_target->isVisible())
        m_target->setPosition(m_target->position() + touch.step());
}
