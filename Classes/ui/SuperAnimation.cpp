// Builds animations from the entries of the animation table.
#include "Classes/ui/SuperAnimation.h"

#include <algorithm>

#include "Classes/core/GameHelpers.h"
#include "engine/action.h"
#include "engine/base/log.h"
#include "engine/frames.h"
#include "engine/particles.h"
#include "engine/sprite.h"

namespace {

// Turns entries of the animation table into node trees and plays them. `CreateAnimation` starts a
// `SuperAnimation`, which waits for its delay, builds the tree, waits again and then removes
// itself. `build` picks the maker by the entry's type and calls itself through `addChildren` for
// the parts of groups and moving nodes. The waits are actions of the node itself, run by
// `AutoDelayDo`.
constexpr int kSpeedTag = 101, kLowestQuality = 3, kDeepest = 8;

BuiltAnimation build(const S_Animation& config, int depth);

Ref<Node> makeSequence(const S_Animation& config) {
    loadSheet(config.filename + ".plist");
    auto frames = framesInSequence(config.filename);
    auto sprite = create<Sprite>();
    if (frames.empty()) {
        logWarning("the animation %s has no frames", config.filename);
        return sprite;
    }
    // `play_time` is the length of one pass: 0.6 seconds over 12 frames give 0.05 each, and a
    // `repeat` of 3 plays for 1.8 seconds.
    const float each = config.play_time / static_cast<float>(frames.size());
    auto play = repeat(animate(create<Animation>(std::move(frames), each)), config.repeat);
    // The speed action encloses the delay as well, so `Speedup` shortens both. Its tag is how
    // `Speedup` finds it.
    auto paced = speed(sequence({delay(config.delay), play}), 1);
    paced->tag = kSpeedTag;
    sprite->runAction(paced);
    return sprite;
}

BuiltAnimation makeParticle(const S_Animation& config) {
    auto holder = create<Node>();
    // The empty holder keeps the table's duration, so whatever waits for this animation keeps its
    // timing.
    if (GetCustomDisplayQuality() == kLowestQuality)
        return {holder, config.duration};
    const auto particles = Particles::fromFile(config.filename);
    if (!particles)
        return {holder, config.duration};
    holder->addChild(particles);
    // A negative value means that the effect has no end of its own; the table's duration then
    // limits it. Otherwise the last particle counts: 1 second of emission, 0.5 of life and 0.2 of
    // variance give 1.7.
    const bool ends = particles->duration() >= 0 && particles->life() >= 0 && particles->lifeVariance() >= 0;
    const float length =
        ends ? particles->duration() + particles->life() + particles->lifeVariance() : S_Animation::kEndless;
    return {holder, std::min(length, config.duration)};
}

// Adds the animations that a "group" or a "moveto" is made of. Returns the duration of the longest one.
float addChildren(Node& parent, const S_Animation& config, int depth) {
    float longest = 0;
    for (const int id : config.children) {
        const S_Animation* const child = LookupAnimationConfigByID(id);
        // A bad part is skipped and the others are still added. The depth limit also ends entries
        // that contain each other in a circle.
        if (!engine::report(child && depth < kDeepest, "the parts of an animation exist"))
            continue;
        const BuiltAnimation built = build(*child, depth + 1);
        parent.addChild(built.node);
        longest = std::max(longest, built.duration);
    }
    return longest;
}

BuiltAnimation build(const S_Animation& config, int depth) {
    if (config.type == "sequence")
        return {makeSequence(config), config.duration};
    if (config.type == "particle")
        return makeParticle(config);
    auto node = create<Node>();
    // Parts of 2 and 3 seconds in a group of 2.5 give 2.5; a group without usable parts gives 0.
    if (config.type == "group")
        return {node, std::min(addChildren(*node, config, depth), config.duration)};
    if (config.type == "moveto") {
        const auto place = [](const std::pair<int, int>& at) {
            return Point{static_cast<float>(at.first), static_cast<float>(at.second)};
        };
        // The parts' longest duration is ignored here: the entry's own duration sets both the
        // movement and the result.
        addChildren(*node, config, depth);
        node->setPosition(place(config.from));
        node->runAction(sequence({delay(config.delay), moveTo(config.duration, place(config.to))}));
    }
    return {node, config.duration};
}

void loadAhead(int id, int depth) {
    // Follows the same depth limit as `addChildren`, so circular entries end here too.
    const S_Animation* const config = LookupAnimationConfigByID(id);
    if (!config || depth >= kDeepest)
        return;
    if (config->type == "sequence")
        loadSheetAhead(config->filename + ".plist");
    for (const int child : config->children)
        loadAhead(child, depth + 1);
}

}  // namespace

void LoadAnimationAhead(int id) {
    loadAhead(id, 0);
}

BuiltAnimation MakeSuperAnimation(const S_Animation& config) {
    return build(config, 0);
}

Ref<SuperAnimation> CreateAnimation(const S_Animation* config, float removeTime, float delay) {
    if (!config)
        return nullptr;
    auto animation = create<SuperAnimation>(*config);
    animation->SetDelay(delay);
    animation->SetRemoveTime(removeTime);
    animation->Start();
    return animation;
}

void SuperAnimation::Start() {
    AutoDelayDo(m_delay, *this, [this] { build(); });
}

void SuperAnimation::build() {
    const BuiltAnimation built = MakeSuperAnimation(m_config);
    addChild(built.node);
    // A remove time above 0 replaces the built duration, even if it is shorter.
    AutoDelayDo(m_removeTime > 0 ? m_removeTime : built.duration, *this, [this] { finish(); });
}

void SuperAnimation::finish() {
    // The handler runs while the node still has its parent and children. `removeFromParent` comes
    // last, since it may drop the last reference to this node.
    if (m_finished)
        m_finished();
    removeAllChildren();
    removeFromParent();
}

void AutoDelayDo(float seconds, Node& node, std::function<void()> work) {
    // Runs inside the call, so without a delay `CreateAnimation` returns a node that is already
    // built.
    if (seconds < 0.05f)
        work();
    else
        node.runAction(sequence({delay(seconds), call(std::move(work))}));
}

void Speedup(Node& node, float factor) {
    // Factors add up by multiplication: 2 applied twice gives 4. The timer that removes a
    // `SuperAnimation` lacks this tag and keeps its pace.
    if (auto* paced = dynamic_cast<engine::Speed*>(node.actionByTag(kSpeedTag)))
        paced->factor *= factor;
    for (const Ref<Node>& child : node.children())
        Speedup(*child, factor);
}
