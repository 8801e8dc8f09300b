// Builds the nodes of designer files.
#include "engine/designer.h"

#include <algorithm>
#include <memory>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/designer_plan.h"
#include "engine/particles.h"

namespace engine {

using designer::Plan;

namespace {

// Builds node trees from parsed plans that are cached by full path. `readDesignerFile` finds or
// parses the plan, lets the owner fill `Bindings`, and has `DesignerBuilder` walk the plan from
// the root down. Each node gets its setters, tag, z and actions, then its children, and only then
// is it reported to the watcher and bound, so children are bound before their parent. `finish`
// comes last, since only then is it known which members no node has matched.
struct DesignerFiles {
    std::unordered_map<std::string, std::shared_ptr<const Plan>> plans;
    std::unordered_map<std::string, std::function<Ref<Node>()>> classes;
};
DesignerFiles& files() {
    // Never deleted, so the cache can still be used while other static objects are being
    // destroyed.
    static auto* instance = new DesignerFiles;
    return *instance;
}

}  // namespace

struct DesignerBuilder {
    std::string_view file;
    Bindings bindings;

    static Ref<Node> make(const Plan& plan) {
        if (!plan.particles.empty())
            return Particles::fromFile(plan.particles);
        return plan.kind->make();
    }

    Ref<Node> build(const Plan& plan) {
        const Ref<Node> node = make(plan);
        // Without a node its children aren't built either, but the parent goes on with the next
        // child.
        if (!node)
            return nullptr;
        for (const designer::Setter& set : plan.setters)
            set(*node);
        // Set here as well as in `addChild`, since the root isn't added to a parent here.
        node->setTag(plan.tag);
        node->setZ(plan.z);
        for (const designer::Track& track : plan.tracks)
            node->runAction(track());
        for (const Plan& child : plan.children)
            if (const Ref<Node> built = build(child))
                node->addChild(built, child.z, child.tag);
        // Comes before `bindMember`, so the watcher sees the node before its own binding can
        // change it.
        if (designerWatcher())
            designerWatcher()->built(file, plan.name.empty() ? plan.handler : plan.name, *node);
        bindMember(plan, *node);
        // Several bindings may match one button; they are added in the order in which the owner
        // listed them.
        if (auto* button = dynamic_cast<ControlButton*>(node.get()))
            for (const auto& [handler, call] : bindings.m_buttons)
                if (handler == plan.handler || handler.empty())
                    button->addHandler(ButtonEvent::upInside, call, handler);
        return node;
    }

    void finish(Node* root) const {
        for (const auto& member : bindings.m_members)
            if (!member.isFound) {
                // A member that already held a node keeps it; a null one gets an empty node. This
                // also happens if there is no plan, when `root` is null and neither the watcher
                // nor `loaded` is called.
                member.place(nullptr);
                if (designerWatcher() && root)
                    designerWatcher()->lacked(file, member.names.front(), *root);
            }
        if (bindings.m_loaded && root)
            bindings.m_loaded(*root);
    }

    void bindMember(const Plan& plan, Node& node) {
        if (plan.name.empty())
            return;
        // The first entry that lists the name takes the node, and later entries with that name
        // don't get it. If two nodes share a name, the one built later replaces the earlier one.
        for (auto& member : bindings.m_members)
            if (std::ranges::find(member.names, plan.name) != member.names.end()) {
                member.isFound = true;
                if (!member.place(&node))
                    logWarning("designer member %s: isn't used, since its owner expects another class",
                               plan.name);
                return;
            }
        if (bindings.m_takeAny)
            bindings.m_takeAny(plan.name, node);
    }
};

Ref<Node> readDesignerFile(std::string_view file, DesignerOwner* owner) {
    const std::string path = fullPath(file);
    auto known = files().plans.find(path);
    if (known == files().plans.end()) {
        auto plan = designer::readPlan(path);
        // Once a plan is read, the remaining paths aren't tried. The plan is stored under `path`,
        // even if it came from another place.
        for (const std::string& other : plan ? std::vector<std::string>() : allPaths(file))
            if (!plan && other != path)
                plan = designer::readPlan(other);  // a damaged download may hide an intact file
        // Keeps null for a damaged file, so that its error is logged once, not for each list row.
        known = files().plans.emplace(path, plan).first;
    }
    // A copy, since `bind` may read other files, after which `known` is no longer valid.
    const std::shared_ptr<const Plan> plan = known->second;
    DesignerBuilder builder{file, {}};
    // Must come before `build`, which looks up the bindings as it makes each node.
    if (owner)
        owner->bind(builder.bindings);
    const Ref<Node> root = plan ? builder.build(*plan) : nullptr;
    builder.finish(root);
    return root;
}

namespace {
// Not owned: a watcher must be unset before it is destroyed.
DesignerWatcher* watching = nullptr;
}  // namespace

void watchDesignerFiles(DesignerWatcher* watcher) {
    watching = watcher;
}

DesignerWatcher* designerWatcher() {
    return watching;
}

// Files remembered as damaged are tried again too. A build under way keeps its plan through its
// own shared pointer.
void forgetDesignerFiles() {
    files().plans.clear();
    designer::forgetStyles();
}

}  // namespace engine
