// Reads designer files once and builds their nodes as often as they are asked for.
#include "engine/designer.h"

#include <tinyxml2.h>

#include <algorithm>
#include <memory>
#include <sstream>
#include <unordered_map>

#include "engine/action.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/designer_kinds.h"
#include "engine/frames.h"
#include "engine/particles.h"

namespace engine {

using designer::Attributes;
using designer::Setter;

namespace {

constexpr int kDeepest = 64;

// A key frame track of one property, as the actions that play it.
using Track = std::function<Ref<Action>()>;

// One element, ready to be built.
struct Plan {
    const designer::Kind* kind = nullptr;
    std::string className, name, handler, particles;
    int events = ButtonEvent::upInside;
    int tag = -1, z = 0;
    std::vector<Setter> setters;
    std::vector<std::pair<std::string, std::string>> properties;
    std::vector<Track> tracks;
    std::vector<Plan> children;
};

struct DesignerFiles {
    std::unordered_map<std::string, std::shared_ptr<const Plan>> plans;
    std::unordered_map<std::string, std::function<Ref<Node>()>> classes;
    // Attributes that many elements share: "kind.style" to values, from "styles.xml".
    std::unordered_map<std::string, std::map<std::string, std::string, std::less<>>> styles;
    bool stylesRead = false;
};
DesignerFiles& files() {
    static auto* instance = new DesignerFiles;
    return *instance;
}

std::map<std::string, std::string, std::less<>> valuesOf(const tinyxml2::XMLElement& element) {
    std::map<std::string, std::string, std::less<>> values;
    for (const auto* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
        values[attribute->Name()] = attribute->Value();
    return values;
}

std::unique_ptr<tinyxml2::XMLDocument> parse(const std::string& path) {
    const auto content = readFile(path);
    if (!content) {
        logError("designer file %s: cannot be read", path);
        return nullptr;
    }
    auto document = std::make_unique<tinyxml2::XMLDocument>();
    if (document->Parse(content->data(), content->size()) == tinyxml2::XML_SUCCESS && document->RootElement())
        return document;
    logError("designer file %s:%d: not well-formed", path, document->ErrorLineNum());
    return nullptr;
}

void readStyles() {
    files().stylesRead = true;
    if (!fileExists("styles.xml"))
        return;
    const auto document = parse(fullPath("styles.xml"));
    if (!document)
        return;
    for (auto* element = document->RootElement()->FirstChildElement(); element;
         element = element->NextSiblingElement()) {
        auto values = valuesOf(*element);
        const std::string style = std::string(element->Name()) + "." + values["style"];
        values.erase("style");
        files().styles[style] = std::move(values);
    }
}

class Reader {
public:
    explicit Reader(std::string path) : m_path(std::move(path)) {}

    std::shared_ptr<const Plan> read() {
        const auto document = parse(m_path);
        auto plan = std::make_shared<Plan>();
        if (!document || !readElement(*document->RootElement(), *plan, 0))
            return nullptr;
        return plan;
    }

private:
    void complain(const tinyxml2::XMLElement& element, std::string_view what) const {
        logError("designer file %s:%d: <%s> %s", m_path, element.GetLineNum(), element.Name(), what);
    }

    bool readElement(const tinyxml2::XMLElement& element, Plan& plan, int depth) {
        plan.kind = designer::findKind(element.Name());
        if (!plan.kind || depth > kDeepest) {
            complain(element, plan.kind ? "lies too deep" : "is no kind of node");
            return false;
        }
        Attributes all;
        all.values = valuesOf(element);
        if (all.has("style"))
            addStyle(element, all);
        plan.className = take(all, "class");
        plan.name = take(all, "name");
        plan.handler = all.has("on") ? take(all, "on") : plan.name;
        plan.tag = static_cast<int>(all.number("tag", -1));
        plan.z = static_cast<int>(all.number("z", 0));
        if (all.has("events"))
            plan.events = static_cast<int>(all.number("events"));
        for (const char* known : {"tag", "z", "events"})
            all.values.erase(known);
        if (std::string_view(element.Name()) == "Particles")
            plan.particles = take(all, "file");
        compile(element, all, plan);
        for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement()) {
            const std::string_view kind = child->Name();
            if (kind == "Property")
                plan.properties.emplace_back(textOf(*child, "name"), textOf(*child, "value"));
            else if (kind == "Track")
                readTrack(*child, plan);
            else if (!readElement(*child, plan.children.emplace_back(), depth + 1))
                plan.children.pop_back();
        }
        return true;
    }

    static std::string textOf(const tinyxml2::XMLElement& element, const char* attribute) {
        const char* text = element.Attribute(attribute);
        return text ? text : "";
    }

    static std::string take(Attributes& all, const char* name) {
        std::string value = all.text(name);
        all.values.erase(name);
        return value;
    }

    void addStyle(const tinyxml2::XMLElement& element, Attributes& all) {
        if (!files().stylesRead)
            readStyles();
        const std::string style = take(all, "style");
        const auto known = files().styles.find(std::string(element.Name()) + "." + style);
        if (known == files().styles.end())
            complain(element, formatText("has no style \"%s\"", style));
        else
            all.values.insert(known->second.begin(), known->second.end());  // the element's own values stay
    }

    // Sizes come after pictures and texts, which would replace them.
    void compile(const tinyxml2::XMLElement& element, const Attributes& all, Plan& plan) {
        std::vector<std::string> order;
        for (const auto& [name, value] : all.values)
            order.push_back(name);
        const auto rank = [](const std::string& name) {
            if (name.starts_with("picture") || name == "frame" || name == "font" || name == "title")
                return 0;
            return name == "size" || name == "box" || name == "fill" ? 2 : 1;
        };
        std::stable_sort(order.begin(), order.end(),
                         [&](const std::string& a, const std::string& b) { return rank(a) < rank(b); });
        for (const std::string& name : order) {
            const designer::Compile* attribute = plan.kind->find(name);
            if (!attribute) {
                complain(element, formatText("has no attribute \"%s\"", name));
                continue;
            }
            if (Setter setter = (*attribute)(all, name))
                plan.setters.push_back(std::move(setter));
            if (!all.problem.empty())
                complain(element, name + ": " + std::exchange(all.problem, ""));
        }
    }

    // <Track property="at" keys="0: 10 20; 1.5: 30 40"/>
    void readTrack(const tinyxml2::XMLElement& element, Plan& plan) {
        struct Key {
            float time;
            Attributes value;
        };
        std::vector<Key> keys;
        std::istringstream parts(textOf(element, "keys"));
        for (std::string part; std::getline(parts, part, ';');) {
            const std::size_t colon = std::min(part.find(':'), part.size());
            Attributes time, value;
            time.values["time"] = part.substr(0, colon);
            const std::size_t start = part.find_first_not_of(' ', std::min(colon + 1, part.size()));
            value.values["value"] = start == std::string::npos ? "" : part.substr(start);
            keys.push_back({time.number("time"), value});
        }
        const std::string property = textOf(element, "property");
        plan.tracks.push_back([keys, property]() -> Ref<Action> {
            std::vector<Ref<Action>> steps;
            float before = 0;
            for (const Key& key : keys) {
                const float seconds = std::max(0.0f, key.time - before);
                before = key.time;
                const Attributes& v = key.value;
                if (property == "at") {
                    steps.push_back(moveTo(seconds, v.point("value")));
                } else if (property == "scale") {
                    const Point scale = v.point("value");
                    steps.push_back(scaleTo(seconds, scale.x, scale.y));
                } else if (property == "rotation") {
                    steps.push_back(rotateTo(seconds, v.number("value")));
                } else if (property == "opacity") {
                    steps.push_back(fadeTo(seconds, static_cast<int>(v.number("value"))));
                } else {
                    steps.push_back(delay(seconds));
                    if (property == "visible")
                        steps.push_back(v.isTrue("value") ? show() : hide());
                    else if (Frame* frame = frameByName(v.text("value")))
                        steps.push_back(animate(create<Animation>(std::vector<Ref<Frame>>{frame}, 0.0f)));
                }
            }
            return sequence(steps);
        });
        static constexpr std::string_view known[] = {"at",      "scale",   "rotation",
                                                     "opacity", "visible", "frame"};
        if (std::find(std::begin(known), std::end(known), property) == std::end(known)) {
            complain(element, "has no such property");
            plan.tracks.pop_back();
        }
    }

    std::string m_path;
};

}  // namespace

struct DesignerBuilder {
    std::string_view file;
    Bindings bindings;

    static Ref<Node> make(const Plan& plan) {
        if (!plan.particles.empty())
            return Particles::fromFile(plan.particles);
        if (plan.className.empty())
            return plan.kind->make();
        const auto maker = files().classes.find(plan.className);
        if (maker != files().classes.end())
            return maker->second();
        logError("designer class %s: is not registered", plan.className);
        return plan.kind->make();
    }

    Ref<Node> build(const Plan& plan, DesignerOwner*& owner) {
        const Ref<Node> node = make(plan);
        if (!node)
            return nullptr;
        if (!owner) {
            owner = dynamic_cast<DesignerOwner*>(node.get());
            if (owner)
                owner->bind(bindings);
        }
        for (const Setter& set : plan.setters)
            set(*node);
        node->setTag(plan.tag);
        node->setZ(plan.z);
        for (const Track& track : plan.tracks)
            node->runAction(track());
        for (const Plan& child : plan.children)
            if (const Ref<Node> built = build(child, owner))
                node->addChild(built, child.z, child.tag);
        for (const auto& [name, value] : plan.properties)
            for (const auto& property : bindings.m_properties)
                if (property.name == name)
                    property.call(*node, value);
        if (designerWatcher())
            designerWatcher()->built(file, plan.name.empty() ? plan.handler : plan.name, *node);
        bindMember(plan, *node);
        if (auto* button = dynamic_cast<ControlButton*>(node.get()))
            for (const auto& handler : bindings.m_buttons)
                if (handler.name == plan.handler || handler.name.empty())
                    button->addHandler(plan.events, handler.call, handler.name);
        return node;
    }

    void finish(Node& root) const {
        for (const auto& member : bindings.m_members)
            if (designerWatcher() && !member.found)
                designerWatcher()->lacked(file, member.name, root);
        if (bindings.m_loaded)
            bindings.m_loaded(root);
    }

    void bindMember(const Plan& plan, Node& node) {
        if (plan.name.empty())
            return;
        for (auto& member : bindings.m_members)
            if (member.name == plan.name) {
                member.found = true;
                if (!member.call(&node))
                    logWarning("designer member %s: is of another kind", plan.name);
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
        const auto plan = Reader(path).read();
        if (!plan)
            return nullptr;
        known = files().plans.emplace(path, plan).first;
    }
    const std::shared_ptr<const Plan> plan = known->second;  // a factory may read other files
    DesignerBuilder builder{file, {}};
    if (owner)
        owner->bind(builder.bindings);
    const Ref<Node> root = builder.build(*plan, owner);
    if (root)
        builder.finish(*root);
    return root;
}

void registerDesignerClass(const std::string& name, std::function<Ref<Node>()> make) {
    files().classes[name] = std::move(make);
}

namespace {
DesignerWatcher* watching = nullptr;
}  // namespace

void watchDesignerFiles(DesignerWatcher* watcher) {
    watching = watcher;
}

DesignerWatcher* designerWatcher() {
    return watching;
}

void forgetDesignerFiles() {
    files().plans.clear();
    files().styles.clear();
    files().stylesRead = false;
}

}  // namespace engine
