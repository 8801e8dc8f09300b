// The animation table.
#include "share/include/AnimationConfig.h"

#include <algorithm>

#include "engine/base/log.h"
#include "share/include/TableLoader.h"

namespace {

// Reads animations that either play a file or drive other animations, which they name by id. All
// rows go into an empty table that replaces the old one on success, so nothing from an earlier
// load survives. The indexes by id and name hold positions in the vector, since pointers would
// break when it grows. Children are checked after the last row, which lets an animation refer to
// one that is declared later.
constexpr int kForEver = 10'000'000;

// -1 and an absent value stand for "for ever".
float seconds(const XmlRow& row, const char* attribute) {
    const double value = row.real(attribute, -1.0);
    return value == -1 ? S_Animation::kEndless : static_cast<float>(value);
}

std::pair<int, int> place(const XmlRow& row, const char* attribute) {
    std::vector<int> numbers = row.integers(attribute, {});
    row.check(numbers.size() == 2, "a position has two numbers");
    // Makes the two accesses below valid even after a failed check: missing numbers become 0 and
    // surplus ones are dropped.
    numbers.resize(2);
    return {numbers[0], numbers[1]};
}

S_Animation read(const XmlRow& row) {
    S_Animation animation;
    animation.id = row.integer("id", 0);
    animation.name = row.text("name", "");
    animation.type = row.text("type");
    const bool isSequence = animation.type == "sequence", isMove = animation.type == "moveto",
               hasFile = isSequence || animation.type == "particle",
               hasChildren = isMove || animation.type == "group";
    // An animation of unknown type is returned with its id, name and type only, and LoadConfig
    // still adds it to the table.
    if (!row.check(hasFile || hasChildren, "a known type of animation"))
        return animation;
    animation.delay = static_cast<float>(row.real("delay", 0.0));
    row.check(animation.delay >= 0, "delay >= 0");
    if (hasFile) {
        animation.filename = row.text("filename");
        animation.optimizable = row.integer("optimizable", 0);
        row.check(animation.optimizable == 0 || animation.optimizable == 1, "optimizable is 0 or 1");
    }
    if (hasChildren)
        animation.children = row.integers("children", {});
    if (isMove) {
        row.real("duration");  // makes the attribute required
        animation.from = place(row, "from");
        animation.to = place(row, "to");
    }
    if (isSequence) {
        row.real("play_time");  // makes the attribute required
        animation.play_time = seconds(row, "play_time");
        animation.repeat = row.integer("repeat", 1);
        // -1 must be replaced before the check and the product below, which would otherwise see a
        // negative number.
        if (animation.repeat == -1)
            animation.repeat = kForEver;
        row.check(animation.play_time >= 0 && animation.repeat >= 0, "play_time and repeat >= 0");
        // A sequence's length follows from its frames, and a "duration" attribute is not read: a
        // play_time of 0.5 with 4 repeats lasts 2 seconds. The cap keeps endless sequences at the
        // common value kEndless.
        animation.duration =
            std::min(S_Animation::kEndless, animation.play_time * static_cast<float>(animation.repeat));
    } else {
        animation.duration = seconds(row, "duration");
    }
    row.check(animation.duration >= 0, "duration >= 0");
    return animation;
}

}  // namespace

bool AnimationConfig::LoadConfig(const std::string& path) {
    AnimationConfig loaded;
    const bool good = loadRows(path, [&](const XmlRow& row) {
        // Taken before the row is added, so it is the position that the new animation will get.
        const std::size_t index = loaded.m_animations.size();
        const S_Animation& animation = loaded.m_animations.emplace_back(read(row));
        // Animations with an id of 0 or less are not indexed by id. If an id occurs twice, the
        // check fails and the later row takes over the id.
        if (animation.id > 0)
            row.check(loaded.m_byId.insert_or_assign(animation.id, index).second, "an id is given once");
        if (!animation.name.empty())
            row.check(loaded.m_byName.insert_or_assign(animation.name, index).second, "a name is given once");
    });
    if (!good)
        return false;
    // A missing child is reported but doesn't make loading fail, so FindConfig may return null for
    // a child's id.
    for (const S_Animation& animation : loaded.m_animations)
        for (const int child : animation.children)
            engine::report(loaded.m_byId.contains(child), "the children of an animation exist");
    *this = std::move(loaded);
    return true;
}

// The pointer leads into the table's vector, so don't keep it across a successful LoadConfig,
// which replaces that vector.
const S_Animation* AnimationConfig::FindConfig(int id) const {
    const auto found = m_byId.find(id);
    return found == m_byId.end() ? nullptr : &m_animations[found->second];
}

const S_Animation* AnimationConfig::FindConfigByName(const std::string& name) const {
    const auto found = m_byName.find(name);
    return found == m_byName.end() ? nullptr : &m_animations[found->second];
}
