// Reads designer files. Logs the first `kMostTold` mistakes of a file, with their lines, and leaves out what
// is wrong.
#include <tinyxml2.h>

#include <algorithm>
#include <sstream>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/designer_plan.h"
#include "engine/frames.h"

namespace engine::designer {
namespace {

// Turns a designer file into a tree of plans in one walk over its XML. For an element, values in
// braces are filled in first, then a style adds the attributes that it lacks, and the rest is
// compiled into setters. Track, Repeat and Include become no plan themselves but add to the plan
// around them. m_path and m_given describe the place that is being read, so a method that changes
// them for a subtree puts them back afterwards. Styles are shared by all reads until forgetStyles.
constexpr int kDeepest = 64, kMostSteps = 20'000, kMostTold = 20;
constexpr std::size_t kLongestText = 10'000;

using Values = std::map<std::string, std::string, std::less<>>;
using tinyxml2::XMLElement;

// Attributes that many elements share, by "kind.style", from "styles.xml".
struct Styles {
    std::unordered_map<std::string, Values> all;
    bool read = false;
};
// Allocated once and not freed, so it stays usable while other static objects are destroyed.
Styles& styles() {
    static auto* instance = new Styles;
    return *instance;
}

Values valuesOf(const XMLElement& element) {
    Values values;
    for (const auto* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
        values[attribute->Name()] = attribute->Value();
    return values;
}

// Removes the value as well as returning it, so that compile doesn't meet the name later and
// complain about it. A missing value gives an empty text.
std::string take(Values& values, const char* name) {
    const auto node = values.extract(name);
    return node ? node.mapped() : "";
}

std::string trimmed(std::string_view text) {
    // For a text of blanks only, start becomes the size. The count below then wraps around to a
    // huge number, which substr cuts down to nothing, so the result is empty.
    const std::size_t start = std::min(text.find_first_not_of(" \n"), text.size());
    return std::string(text.substr(start, text.find_last_not_of(" \n") + 1 - start));
}

// Splits a list such as "one; two; three".
std::vector<std::string> listOf(const std::string& text) {
    std::vector<std::string> list;
    std::istringstream parts(text);
    // An empty text gives an empty list, and a semicolon at the very end adds no part: "a; b;" has
    // two parts, but "a;;b" has three.
    for (std::string part; std::getline(parts, part, ';');)
        list.push_back(trimmed(part));
    return list;
}

std::unique_ptr<tinyxml2::XMLDocument> parse(const std::string& path) {
    const auto content = readFile(path);
    if (!content) {
        logError("designer file %s: cannot be read", path);
        return nullptr;
    }
    auto document = std::make_unique<tinyxml2::XMLDocument>();
    // A file that holds only a comment can parse well and still have no root, so both are checked
    // before callers use the root.
    if (document->Parse(content->data(), content->size()) == tinyxml2::XML_SUCCESS && document->RootElement())
        return document;
    logError("designer file %s:%d: not well-formed", path, document->ErrorLineNum());
    return nullptr;
}

void readStyles() {
    // Set before the file is read, so that a missing or damaged file is tried once and not again
    // for each element with a style.
    styles().read = true;
    if (!fileExists("styles.xml"))
        return;
    const auto document = parse(fullPath("styles.xml"));
    if (!document)
        return;
    for (auto* element = document->RootElement()->FirstChildElement(); element;
         element = element->NextSiblingElement()) {
        Values values = valuesOf(*element);
        // A Label with style="big" is stored as "Label.big". The style name is taken out, so the
        // other attributes are what an element inherits. If a key comes twice, the later one
        // replaces the earlier.
        const std::string style = std::string(element->Name()) + "." + take(values, "style");
        styles().all[style] = std::move(values);
    }
}

class Reader {
public:
    explicit Reader(std::string path) : m_path(std::move(path)) {}

    std::shared_ptr<const Plan> read() {
        const auto document = parse(m_path);
        auto plan = std::make_shared<Plan>();
        // A root of unknown kind makes the whole read fail, while a wrong element further down is
        // only left out.
        if (!document || !readElement(*document->RootElement(), *plan, 0))
            return nullptr;
        return plan;
    }

private:
    void complain(const XMLElement& element, std::string_view what) const {
        if (++m_told <= kMostTold)
            logError("designer file %s:%d: <%s> %s", m_path, element.GetLineNum(), element.Name(), what);
    }

    // The element's attributes, with "{name}" replaced by the value that an <Include> or <Repeat> around the
    // element gives for `name`.
    Values filled(const XMLElement& element) const {
        Values values = valuesOf(element);
        for (auto& [attribute, text] : values)
            for (std::size_t at = text.find('{'); at != std::string::npos; at = text.find('{', at)) {
                const std::size_t end = text.find('}', at);
                const auto known = m_given.find(text.substr(at + 1, end - at - 1));
                // Without a closing brace, the name looked up is the rest of the text, so end has
                // to be checked too. The text keeps its braces from here on.
                if (end == std::string::npos || known == m_given.end()) {
                    complain(element,
                             formatText("%s: nothing is given for \"%s\"", attribute, text.substr(at)));
                    break;
                }
                text.replace(at, end + 1 - at, known->second);
                // Skips the inserted value, so braces inside it are not replaced in their turn.
                at += known->second.size();
                // A parameter such as "{a}{a}" doubles with each nested Include, so the length is
                // checked after each replacement.
                if (text.size() > kLongestText) {
                    complain(element, attribute + " is too long");
                    text.clear();
                    break;
                }
            }
        return values;
    }

    // Counts elements and repetitions, even empty ones, and returns false once there are too many: a damaged
    // count could go on for hours.
    bool goesOn(const XMLElement& element) {
        // Compares for equality so that the complaint comes once, although the loops further out
        // still call this while they end. With a limit of 20,000, the last step that passes is
        // number 19,999.
        if (++m_steps == kMostSteps)
            complain(element, "is one element too many: the rest is left out");
        return m_steps < kMostSteps;
    }

    // Returns false if the element can't become a node; the caller then drops the plan, which may
    // be partly filled.
    bool readElement(const XMLElement& element, Plan& plan, int depth) {
        plan.kind = findKind(element.Name());
        if (!plan.kind || depth > kDeepest) {
            complain(element, plan.kind ? "is nested too deeply" : "is no kind of node");
            return false;
        }
        Attributes all;
        all.values = filled(element);
        // Done before the name, tag and other values are read, so a style can supply these too.
        if (all.has("style"))
            addStyle(element, all);
        plan.name = take(all.values, "name");
        plan.handler = all.has("on") ? take(all.values, "on") : plan.name;
        plan.tag = static_cast<int>(all.number("tag", -1));
        plan.z = static_cast<int>(all.number("z", 0));
        // Only number read these two, which leaves them in place; compile should see just the
        // attributes of the kind.
        for (const char* known : {"tag", "z"})
            all.values.erase(known);
        if (std::string_view(element.Name()) == "Particles")
            plan.particles = take(all.values, "file");
        compile(element, all, plan);
        // Starts again without a shift: children lie relative to this element, which addChild
        // moves as a whole.
        readChildren(element, plan, depth, {});
        return true;
    }

    // `shift` is added to the children's positions.
    void readChildren(const XMLElement& element, Plan& plan, int depth, Point shift) {
        for (auto* child = element.FirstChildElement(); child && goesOn(*child);
             child = child->NextSiblingElement()) {
            const std::string_view kind = child->Name();
            if (kind == "Track") {
                readTrack(*child, plan);
            } else if (kind == "Repeat") {
                // Repeat and Include pass on the same plan, so what they build becomes children of
                // the element around them. They still count as a level, which ends a layout that
                // includes itself.
                repeat(*child, plan, depth + 1, shift);
            } else if (kind == "Include") {
                include(*child, plan, depth + 1, shift);
            } else {
                addChild(*child, plan, depth + 1, shift);
            }
        }
    }

    void addChild(const XMLElement& element, Plan& plan, int depth, Point shift) {
        // The reference to the new child stays valid during the call, because only the child's own
        // list grows in there.
        if (!readElement(element, plan.children.emplace_back(), depth))
            plan.children.pop_back();
        else if (shift != Point{})
            plan.children.back().setters.push_back(
                [shift](Node& node) { node.setPosition(node.position() + shift); });
    }

    // <Include file="foot.xml" at="0 100" caption="Cost"/> puts the root of another layout here, moved by
    // `at`. All other attributes are parameters: "{caption}" in that layout becomes "Cost".
    void include(const XMLElement& element, Plan& plan, int depth, Point shift) {
        Attributes all;
        all.values = filled(element);
        std::string path = fullPath(take(all.values, "file"));
        if (all.has("at"))
            shift = shift + all.point("at");
        // Each file is parsed once, even if a <Repeat> includes it many times.
        const auto [known, isNew] = m_included.try_emplace(path);
        // A file that fails stays in the map as null, so it isn't parsed again, but each Include
        // of it complains.
        if (isNew)
            known->second = parse(path);
        const auto* const document = depth > kDeepest ? nullptr : known->second.get();
        if (!document || !all.problem.empty()) {
            complain(element, all.problem.empty() ? "cannot be included" : "at: " + all.problem);
            return;
        }
        // From here, complaints name the included file, and its braces see only the attributes of
        // this Include. An outer "{i}" must be handed over, as in number="{i}". The same swaps in
        // reverse order restore both.
        std::swap(m_path, path);
        std::swap(m_given, all.values);
        addChild(*document->RootElement(), plan, depth, shift);
        std::swap(m_given, all.values);
        std::swap(m_path, path);
    }

    // <Repeat count="6" columns="3" step="110 -120" name="attack; life; ..."> builds its children `count`
    // times, in rows of `columns`, with `step` between columns and rows. Without `columns`, each repetition
    // is moved by another `step`. "{i}" counts from 1, or from `from`; "{name}" takes the next value of the
    // list `name`. A list that is longer than `count` raises `count`.
    void repeat(const XMLElement& element, Plan& plan, int depth, Point shift) {
        Attributes all;
        all.values = filled(element);
        const Point step = all.has("step") ? all.point("step") : Point{};
        const int from = static_cast<int>(all.number("from", 1));
        int count = static_cast<int>(all.number("count"));
        const int columns = static_cast<int>(all.number("columns"));
        // What is left counts as lists; count="6" would otherwise become a list with one entry.
        for (const char* known : {"step", "from", "count", "columns"})
            all.values.erase(known);
        std::map<std::string, std::vector<std::string>> lists;
        for (const auto& [name, text] : all.values) {
            lists[name] = listOf(text);
            // With count="2" and three names, there are three repetitions.
            count = std::max(count, static_cast<int>(lists[name].size()));
        }
        if (!all.problem.empty())
            complain(element, std::exchange(all.problem, ""));
        // Kept whole, so that after the loop an outer Repeat has its own "{i}" back and the lists
        // are unknown again.
        const Values before = m_given;
        for (int i = 0; i < count && depth <= kDeepest && goesOn(element); ++i) {
            m_given["i"] = std::to_string(from + i);
            // A list that is too short gives an empty text, not a complaint about a missing value.
            for (const auto& [name, list] : lists)
                m_given[name] = static_cast<std::size_t>(i) < list.size() ? list[i] : "";
            // With columns 3 and step 110 -120, i = 4 is column 1 of row 1, so the place is 110
            // -120. Without columns it is 440 -480. The division is meant to drop the remainder.
            const Point place = columns > 0 ? Point(static_cast<float>(i % columns) * step.x,
                                                    static_cast<float>(i / columns) * step.y)
                                            : step * static_cast<float>(i);
            readChildren(element, plan, depth, shift + place);
        }
        m_given = before;
    }

    void addStyle(const XMLElement& element, Attributes& all) const {
        if (!styles().read)
            readStyles();
        const std::string style = take(all.values, "style");
        // The element stays even if its style is unknown. Braces in a style are not filled in, as
        // that step is already over.
        const auto known = styles().all.find(std::string(element.Name()) + "." + style);
        if (known == styles().all.end())
            complain(element, formatText("has no style \"%s\"", style));
        else
            all.values.insert(known->second.begin(), known->second.end());  // the element's own values stay
    }

    // Sets sizes after pictures and texts, which would change the sizes.
    void compile(const XMLElement& element, const Attributes& all, Plan& plan) const {
        std::vector<std::string> order;
        for (const auto& [name, value] : all.values)
            order.push_back(name);
        const auto rank = [](const std::string& name) {
            if (name.starts_with("picture") || name == "frame" || name == "font" || name == "title")
                return 0;
            return name == "fit" ? 3 : name == "size" || name == "box" || name == "fill" ? 2 : 1;
        };
        // The map gives the names in alphabetical order, and the stable sort keeps it within a
        // rank: at, fit, size, title becomes title, at, size, fit.
        std::stable_sort(order.begin(), order.end(),
                         [&](const std::string& a, const std::string& b) { return rank(a) < rank(b); });
        for (const std::string& name : order) {
            const Compile* attribute = plan.kind->find(name);
            if (!attribute) {
                complain(element, formatText("has no attribute \"%s\"", name));
                continue;
            }
            // An empty setter is left out, since calling it would throw.
            if (Setter setter = (*attribute)(all, name))
                plan.setters.push_back(std::move(setter));
            // The exchange clears the problem, so the next attribute isn't blamed for it.
            if (!all.problem.empty())
                complain(element, name + ": " + std::exchange(all.problem, ""));
        }
    }

    // <Track property="at" keys="0: 10 20; 1.5: 30 40" loop="true"/> puts the node at 10 20
    // and moves it to 30 40 within 1.5 seconds, again and again.
    void readTrack(const XMLElement& element, Plan& plan) const {
        Values values = filled(element);
        std::vector<TrackKey> keys;
        for (const std::string& part : listOf(values["keys"])) {
            // For "1.5: 30 40" the time is "1.5" and the value "30 40". Without a colon, the whole
            // part is the time and the value is empty; the two min calls keep substr within the
            // text.
            const std::size_t colon = std::min(part.find(':'), part.size());
            Attributes time, value;
            time.values["time"] = part.substr(0, colon);
            value.values["value"] = trimmed(part.substr(std::min(colon + 1, part.size())));
            keys.push_back({time.number("time"), value});
        }
        static constexpr std::string_view known[] = {"at",      "scale",   "rotation",
                                                     "opacity", "visible", "frame"};
        const std::string property = values["property"];
        if (std::ranges::find(known, property) == std::end(known)) {
            complain(element, "has no such property");
            return;
        }
        // The last key must lie after 0, so that each round of the loop takes some time.
        const bool loops = values["loop"] == "true" && !keys.empty() && keys.back().time > 0;
        // Holds copies, because the plan outlives the reader and its XML. Each call makes new
        // actions, so nodes built from one plan don't share them.
        plan.tracks.push_back([keys, property, loops] {
            const Ref<Action> once = play(property, keys);
            return loops ? forever(once) : once;
        });
    }

    struct TrackKey {
        float time;
        Attributes value;
    };
    static Ref<Action> play(const std::string& property, const std::vector<TrackKey>& keys) {
        std::vector<Ref<Action>> steps;
        float before = 0;
        for (const TrackKey& key : keys) {
            // Keys give times from the start, but actions need durations: keys at 0, 1.5 and 4
            // last 0, 1.5 and 2.5 seconds. A key that is earlier than the one before it takes
            // effect at once.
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
                // These properties can't change gradually, so the track waits for the key and then
                // switches. The wait stays even if the frame is unknown, which keeps later keys on
                // time.
                steps.push_back(delay(seconds));
                if (property == "visible")
                    steps.push_back(v.isTrue("value") ? show() : hide());
                else if (Frame* frame = frameByName(v.text("value")))
                    steps.push_back(animate(create<Animation>(std::vector<Ref<Frame>>{frame}, 0.0f)));
            }
        }
        return sequence(steps);
    }

    std::string m_path;
    Values m_given;
    // Owns the included documents until the read ends, as elements of several may be in use at
    // once when layouts are nested.
    std::map<std::string, std::unique_ptr<tinyxml2::XMLDocument>> m_included;
    // Counts over the whole read, included files too.
    int m_steps = 0;
    // Mutable, because const methods complain as well.
    mutable int m_told = 0;
};

}  // namespace

// Each call has a new reader, so limits start afresh and included files are parsed again.
std::shared_ptr<const Plan> readPlan(const std::string& path) {
    return Reader(path).read();
}

void forgetStyles() {
    // Also resets the read flag, so the next element with a style loads the file again.
    styles() = {};
}

}  // namespace engine::designer
