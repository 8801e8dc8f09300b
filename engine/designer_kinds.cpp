// The kinds of nodes that a designer file may hold, and their attributes.
#include "engine/designer_kinds.h"

#include <array>
#include <cmath>
#include <cstdlib>
#include <vector>

#include "engine/base/numbers.h"
#include "engine/base/text_format.h"
#include "engine/color_layer.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/menu.h"
#include "engine/nine_slice.h"
#include "engine/row.h"
#include "engine/sprite.h"

namespace engine::designer {
namespace {

// Turns the texts of a designer file into functions that set up nodes, in two stages. At parsing,
// a `Compile` function converts an element's texts through `Attributes` and returns a `Setter`
// that holds the results; the setter then runs for each node built, without reading the texts
// again. `findKind` gives the `Kind` for an element's name, and `Kind::find` looks up an attribute
// there and then along the `base` chain. Bad values don't stop the conversion: they set
// `Attributes::problem`, which a later problem overwrites and nothing here clears, so the caller
// has to look at it.
constexpr std::array kStates = {ButtonState::normal, ButtonState::highlighted, ButtonState::disabled};
// Parallel to `kStates`: entries with the same index belong together, so both arrays must be
// changed alike.
constexpr std::array kStateNames = {"", "Highlighted", "Disabled"};

// Reads `wanted` numbers (at most four), separated by blanks.
std::array<float, 4> numbers(const std::string& text, int wanted, std::string& problem) {
    // A larger number ends the reading uncounted: "10 1e9" for a point yields one number instead
    // of two, which is a problem. The limit also keeps the cast of `opacity` to int within range.
    constexpr double kLargest = 1e8;
    // Numbers that aren't found stay 0, and the values are returned even with a problem: "5" for a
    // point gives 5 and 0.
    std::array<float, 4> values{};
    std::string_view rest = text;
    int found = 0;
    // Tries for four numbers whatever `wanted` is, so that surplus ones are noticed: "1 2 3" for a
    // point finds 3, not 2. A fifth number stays in `rest`, where the test below finds it.
    for (; found < 4; ++found) {
        const std::optional<double> value = takeNumber(rest);
        if (!value || std::abs(*value) > kLargest)
            break;
        values[found] = static_cast<float>(*value);
    }
    if (found != wanted || rest.find_first_not_of(' ') != std::string_view::npos)
        problem = formatText("\"%s\" should be %d number(s)", text, wanted);
    return values;
}

// Makes a setter for nodes of class `T`.
template <class T, class Set>
Setter on(Set set) {
    // A node of another class is left alone without a message. This matters for inherited
    // attributes: a `MenuItem` takes `icon` or `enabled` from the button's kind only because it
    // can be cast to `ControlButton`.
    return [set](Node& node) {
        if (auto* typed = dynamic_cast<T*>(&node))
            set(*typed);
    };
}

// For attributes that are known but are read by the setter of another one, or by the builder.
// Callers must leave out the empty setter, since `DesignerBuilder::build` calls the setters of a
// plan without a check, and calling an empty function throws.
Setter nothing(const Attributes&, const std::string&) {
    return nullptr;
}

// The end of the `base` chains: these attributes work for the other kinds too, unless a nearer
// kind has its own of the same name, as `buttonKind` has for `size`.
Kind nodeKind() {
    Kind kind{[] { return create<Node>(); }, nullptr, {}};
    auto& a = kind.attributes;
    // The capture is computed when the file is parsed, so a bad text is noticed then and not at
    // building. Setters should capture values like this and not `all`, which they may outlive.
    a["at"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [p = all.point(name)](Node& node) { node.setPosition(p); };
    };
    a["anchor"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [p = all.point(name)](Node& node) { node.setAnchor(p); };
    };
    a["respectsAnchor"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [yes = all.isTrue(name)](Node& node) { node.setRespectsAnchor(yes); };
    };
    a["scale"] = [](const Attributes& all, const std::string& name) -> Setter {
        // One number counts for both axes: "0.5" gives 0.5 and 0.5, while "1 -1" is read as a pair
        // and mirrors the node vertically. A blank anywhere in the text selects the pair.
        const bool both = all.text(name).find(' ') == std::string::npos;
        const Point scale = both ? Point{all.number(name), all.number(name)} : all.point(name);
        return [scale](Node& node) { node.setScale(scale.x, scale.y); };
    };
    a["rotation"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [degrees = all.number(name)](Node& node) { node.setRotation(degrees); };
    };
    a["size"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [size = all.size(name)](Node& node) { node.setContentSize(size); };
    };
    a["visible"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [yes = all.isTrue(name)](Node& node) { node.setVisible(yes); };
    };
    a["opacity"] = [](const Attributes& all, const std::string& name) -> Setter {
        // The fraction is cut off, so "127.9" gives 127. No range such as 0 to 255 is enforced
        // here.
        return [opacity = static_cast<int>(all.number(name))](Node& node) { node.setOpacity(opacity); };
    };
    a["color"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [color = all.color(name)](Node& node) { node.setColor(color); };
    };
    a["clip"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [rect = all.rect(name)](Node& node) { node.setClip(rect); };
    };
    // Asks for the watcher at building, not at parsing, since a cached plan may be older than the
    // watcher. As setters run first, the watcher hears of the allowance before `built` is called
    // for the node.
    a["allows"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [faults = all.text(name)](Node& node) {
            if (designerWatcher())
                designerWatcher()->allowed(node, faults);
        };
    };
    return kind;
}

// The address of `node` is kept as `base`, so the argument must live as long as the result. The
// same holds for the other functions that take a base kind; `findKind` passes them static objects.
Kind spriteKind(const Kind& node) {
    Kind kind{[] { return create<Sprite>(); }, &node, {}};
    auto& a = kind.attributes;
    a["picture"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<Sprite>([file = all.text(name)](Sprite& sprite) { sprite.setFile(file); });
    };
    a["frame"] = [](const Attributes& all, const std::string& name) -> Setter {
        // The sheet is loaded before its frame is set, and only when a node is built. Without
        // `sheet`, the text is empty and nothing is loaded, so the frame has to be available
        // already.
        return on<Sprite>([frame = all.text(name), sheet = all.text("sheet")](Sprite& sprite) {
            if (!sheet.empty())
                loadSheet(sheet);
            sprite.setFrame(frame);
        });
    };
    // Listed so that `find` knows the attribute; `frame` reads its value.
    a["sheet"] = nothing;
    a["flip"] = [](const Attributes& all, const std::string& name) -> Setter {
        // "x" is 0 and flips only X, "y" is 1 and flips only Y, "xy" is 2 and flips both. An
        // unknown word is treated as "x", with `problem` set.
        const int way = all.choice(name, {"x", "y", "xy"});
        return on<Sprite>([way](Sprite& sprite) {
            sprite.setFlippedX(way != 1);
            sprite.setFlippedY(way != 0);
        });
    };
    a["additive"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<Sprite>([blend = all.isTrue(name) ? Blend::additive : Blend::normal](Sprite& sprite) {
            sprite.setBlend(blend);
        });
    };
    // Scales a picture to the given size. Its content size stays the picture's own.
    a["fill"] = [](const Attributes& all, const std::string& name) -> Setter {
        // The picture has to be set before this runs, as its size is read from the sprite. A
        // picture of 100 by 50 with fill="200 200" gets the scales 2 and 4, so proportions aren't
        // kept. An empty sprite stays unscaled, which avoids dividing by zero. It uses the same
        // `setScale` as the attribute `scale`, so whichever runs later wins.
        return on<Sprite>([size = all.size(name)](Sprite& sprite) {
            const Size own = sprite.contentSize();
            if (own.width > 0 && own.height > 0)
                sprite.setScale(size.width / own.width, size.height / own.height);
        });
    };
    return kind;
}

Kind nineSliceKind(const Kind& node) {
    Kind kind{[] { return create<NineSlice>(); }, &node, {}};
    kind.attributes["picture"] = [](const Attributes& all, const std::string& name) -> Setter {
        // `setFile` takes the picture, caps and source together, so this one setter reads all
        // three attributes. The presence test is needed because `rect` reports a missing attribute
        // as a problem.
        const Rect caps = all.has("caps") ? all.rect("caps") : Rect();
        const Rect source = all.has("source") ? all.rect("source") : Rect();
        return on<NineSlice>(
            [=, file = all.text(name)](NineSlice& slice) { slice.setFile(file, caps, source); });
    };
    kind.attributes["caps"] = kind.attributes["source"] = nothing;
    return kind;
}

// The index of a word is cast to `HorizontalAlignment`, and below to `VerticalAlignment`, so the
// words must stay in the order of the enum values.
const std::vector<std::string_view> kHorizontal = {"left", "centre", "right"};
const std::vector<std::string_view> kVertical = {"top", "centre", "bottom"};

// The default width 0 is for button titles without `outline`. An `outline` that names only a
// colour gets the width 2 from `readOutline`.
struct Outline {
    Color color;
    float width = 0;
};

// Reads colour and width of an outline, such as "#1d0f07 1.5".
Outline readOutline(const Attributes& all, const std::string& name) {
    const std::string text = all.text(name);
    const std::size_t blank = text.find(' ');
    // A small set of its own, so that both halves go through the usual readers and their checks.
    Attributes parts;
    // Without a blank, `blank` is npos: the colour gets the whole text and the width becomes "2".
    // For "#1d0f07 1.5", `blank` is 7, so the colour is the first 7 characters and the width is
    // "1.5".
    parts.values = {{"color", text.substr(0, blank)},
                    {"width", blank < text.size() ? text.substr(blank + 1) : "2"}};
    const Outline outline{parts.color("color"), parts.number("width")};
    // Copied only if there is one, so that a problem found earlier in the element isn't erased.
    if (!parts.problem.empty())
        all.problem = parts.problem;
    return outline;
}

Kind textLabelKind(const Kind& node) {
    Kind kind{[] { return create<TextLabel>(); }, &node, {}};
    auto& a = kind.attributes;
    a["text"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<Label>([text = all.text(name)](Label& label) { label.setText(text); });
    };
    a["font"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<TextLabel>([font = all.text(name)](TextLabel& label) { label.setFontName(font); });
    };
    a["fontSize"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<TextLabel>([size = all.number(name)](TextLabel& label) { label.setFontSize(size); });
    };
    a["box"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<TextLabel>([size = all.size(name)](TextLabel& label) { label.setBox(size); });
    };
    // With fit="shrink" or fit="ellipsis", box="240 0" is one line, as wide as its text and at most 240.
    a["fit"] = [](const Attributes& all, const std::string& name) -> Setter {
        // "ellipsis" has the index 1, which counts as true. "shrink" and unknown words give 0 and
        // thus `Fit::shrink`, the latter with `problem` set.
        const Fit fit = all.choice(name, {"shrink", "ellipsis"}) ? Fit::ellipsis : Fit::shrink;
        return on<TextLabel>([fit](TextLabel& label) { label.setFit(fit); });
    };
    // `setAlignment` sets both directions at once, so either attribute reads both; otherwise the
    // one applied last would reset the other. If both are given, the same call is simply made
    // twice. A missing one counts as index 0, which is "left" or "top".
    a["align"] = a["valign"] = [](const Attributes& all, const std::string&) -> Setter {
        const auto across =
            static_cast<HorizontalAlignment>(all.has("align") ? all.choice("align", kHorizontal) : 0);
        const auto along =
            static_cast<VerticalAlignment>(all.has("valign") ? all.choice("valign", kVertical) : 0);
        return on<TextLabel>([across, along](TextLabel& label) { label.setAlignment(across, along); });
    };
    a["outline"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<TextLabel>(
            [o = readOutline(all, name)](TextLabel& label) { label.setOutline(o.color, o.width); });
    };
    return kind;
}

Kind bitmapLabelKind(const Kind& node) {
    Kind kind{[] { return create<BitmapLabel>(); }, &node, {}};
    auto& a = kind.attributes;
    a["text"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<Label>([text = all.text(name)](Label& label) { label.setText(text); });
    };
    a["font"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<BitmapLabel>([font = all.text(name)](BitmapLabel& label) { label.setFont(font); });
    };
    a["lineWidth"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<BitmapLabel>([width = all.number(name)](BitmapLabel& label) { label.setLineWidth(width); });
    };
    a["align"] = [](const Attributes& all, const std::string& name) -> Setter {
        const auto across = static_cast<HorizontalAlignment>(all.choice(name, kHorizontal));
        return on<BitmapLabel>([across](BitmapLabel& label) { label.setAlignment(across); });
    };
    return kind;
}

// Adds the attributes of title and picture, one for each state: "picture", "pictureHighlighted",
// "pictureDisabled", ...
void addStates(Kind& kind, bool nineSlices) {
    auto& a = kind.attributes;
    // The lambdas outlive the loop, so they capture `state` and `suffix` by value.
    for (std::size_t i = 0; i < kStates.size(); ++i) {
        const ButtonState state = kStates[i];
        const std::string suffix = kStateNames[i];
        a["picture" + suffix] = [state, nineSlices](const Attributes& all,
                                                    const std::string& name) -> Setter {
            // One `caps` serves the pictures of all states. It is used only with `nineSlices`;
            // plain sprites ignore it.
            const Rect caps = all.has("caps") ? all.rect("caps") : Rect();
            return on<ControlButton>([=, file = all.text(name)](ControlButton& button) {
                // Made inside the setter, so that every button built from the plan gets a picture
                // node of its own.
                const Ref<Node> picture = nineSlices ? Ref<Node>(NineSlice::fromFile(file, caps))
                                                     : Ref<Node>(Sprite::fromFile(file));
                // If there is no picture, the button keeps the background it had for this state.
                if (picture)
                    button.setBackground(picture, state);
            });
        };
        a["title" + suffix] = [state, suffix](const Attributes& all, const std::string& name) -> Setter {
            const std::string font = all.has("font") ? all.text("font") : "Helvetica-Bold";
            // Font, size and outline have no variants by state: the titles of all states share
            // them, with size 24 if none is given.
            const float size = all.has("fontSize") ? all.number("fontSize") : 24;
            const Outline outline = all.has("outline") ? readOutline(all, "outline") : Outline{};
            // The state's own colour comes first, then the common `titleColor`, then the default
            // colour. With only `titleColor` given, `titleDisabled` uses it as well.
            const std::string own = "titleColor" + suffix;
            const Color color = all.has(own)            ? all.color(own)
                                : all.has("titleColor") ? all.color("titleColor")
                                                        : Color{};
            return on<ControlButton>([=, text = all.text(name)](ControlButton& button) {
                // Like the picture, the label is made anew for each button.
                auto label = TextLabel::make(text, font, size);
                label->setColor(color);
                label->setOutline(outline.color, outline.width);
                button.setTitleLabel(label, state);
            });
        };
        // The title's setter reads these colours too, so a new label starts with the right one
        // even if this setter ran before it.
        a["titleColor" + suffix] = [state](const Attributes& all, const std::string& name) -> Setter {
            return on<ControlButton>([state, color = all.color(name)](ControlButton& button) {
                button.setTitleColor(color, state);
            });
        };
    }
    // These have no effect alone: the setters for pictures and titles read them.
    a["caps"] = a["font"] = a["fontSize"] = a["outline"] = nothing;
}

Kind buttonKind(const Kind& node) {
    Kind kind{[] { return create<ControlButton>(); }, &node, {}};
    addStates(kind, true);
    auto& a = kind.attributes;
    // Hides the `size` of the node's kind, so a button gets a preferred size instead of a content
    // size.
    a["size"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<ControlButton>(
            [size = all.size(name)](ControlButton& button) { button.setPreferredSize(size); });
    };
    a["icon"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<ControlButton>(
            [file = all.text(name)](ControlButton& button) { button.setIcon(Sprite::fromFile(file)); });
    };
    a["enabled"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<ControlButton>([yes = all.isTrue(name)](ControlButton& button) { button.setEnabled(yes); });
    };
    a["zoom"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<ControlButton>(
            [yes = all.isTrue(name)](ControlButton& button) { button.setZoomsOnTouch(yes); });
    };
    a["costs"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<ControlButton>([yes = all.isTrue(name)](ControlButton& button) { button.setCosts(yes); });
    };
    a["clicks"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<ControlButton>([yes = all.isTrue(name)](ControlButton& button) { button.setClicks(yes); });
    };
    a["touch"] = [](const Attributes& all, const std::string& name) -> Setter {
        // Unlike `number`, this doesn't set `problem`: a text that doesn't start with a number
        // silently gives 0.
        return [number = std::atoi(all.text(name).c_str())](Node& node) { node.setTouchNumber(number); };
    };
    return kind;
}

Kind rowKind(const Kind& node) {
    Kind kind{[] { return create<Row>(); }, &node, {}};
    kind.attributes["gap"] = [](const Attributes& all, const std::string& name) -> Setter {
        return on<Row>([gap = all.number(name)](Row& row) { row.setGap(gap); });
    };
    return kind;
}

Kind menuItemKind(const Kind& button) {
    Kind kind{[] { return create<MenuItem>(); }, &button, {}};
    // Adds entries of its own that hide those of the button's kind, so pictures become plain
    // sprites instead of nine-slices. Attributes such as `size`, `icon` and `enabled` still come
    // from the button.
    addStates(kind, false);
    return kind;
}

Kind menuKind(const Kind& node) {
    Kind kind{[] { return create<Menu>(); }, &node, {}};
    kind.attributes["touch"] = [](const Attributes& all, const std::string& name) -> Setter {
        return [number = std::atoi(all.text(name).c_str())](Node& menu) { menu.setTouchNumber(number); };
    };
    return kind;
}

}  // namespace

std::string Attributes::text(std::string_view name) const {
    // A missing attribute looks like an empty one. For `point`, `rect` and `color` that is a
    // problem, so optional attributes must be tested with `has` first.
    const auto value = values.find(name);
    return value == values.end() ? "" : value->second;
}

float Attributes::number(std::string_view name, float otherwise) const {
    // `otherwise` is only for a missing attribute. A present but bad text such as "abc" gives 0
    // and sets `problem`.
    return has(name) ? numbers(text(name), 1, problem)[0] : otherwise;
}

Point Attributes::point(std::string_view name) const {
    const auto values = numbers(text(name), 2, problem);
    return {values[0], values[1]};
}

Size Attributes::size(std::string_view name) const {
    const Point values = point(name);
    return {values.x, values.y};
}

Rect Attributes::rect(std::string_view name) const {
    const auto values = numbers(text(name), 4, problem);
    return {values[0], values[1], values[2], values[3]};
}

Color Attributes::color(std::string_view name) const {
    const std::string value = text(name);
    unsigned red = 0, green = 0, blue = 0;
    // The length is tested too, because `%2x` is content with a single digit: "#12345" would pass
    // as 12, 34 and 5. "#ffeec2" gives 255, 238 and 194.
    if (value.size() != 7 || std::sscanf(value.c_str(), "#%2x%2x%2x", &red, &green, &blue) != 3)
        problem = formatText("\"%s\" should be a colour like #ffeec2", value);
    return {static_cast<std::uint8_t>(red), static_cast<std::uint8_t>(green),
            static_cast<std::uint8_t>(blue)};
}

int Attributes::choice(std::string_view name, const std::vector<std::string_view>& words) const {
    const std::string value = text(name);
    int place = 0;
    for (const std::string_view word : words) {
        if (word == value)
            return place;
        ++place;
    }
    // The 0 returned here is also the index of the first word, so only `problem` tells them apart.
    problem = formatText("\"%s\" is none of its words", value);
    return 0;
}

const Compile* Kind::find(std::string_view name) const {
    // The nearest kind wins. For a `MenuItem`, "picture" is found in its own map, "size" in the
    // button's and "at" in the node's; null means that no kind in the chain has the attribute. The
    // pointer leads into the map, so it is valid only as long as that kind exists.
    const auto own = attributes.find(name);
    if (own != attributes.end())
        return &own->second;
    return base ? base->find(name) : nullptr;
}

const Kind* findKind(std::string_view name) {
    // Made once, at the first call. The order matters: `node` must precede the kinds based on it,
    // and `button` must precede `menuItem`, since they keep these addresses.
    static const Kind node = nodeKind(), sprite = spriteKind(node), nineSlice = nineSliceKind(node),
                      textLabel = textLabelKind(node), bitmapLabel = bitmapLabelKind(node),
                      button = buttonKind(node), row = rowKind(node), menu = menuKind(node),
                      menuItem = menuItemKind(button);
    static const Kind layer{[] { return create<Layer>(); }, &node, {}};
    // Has no attributes of its own; its colour and size are set by those of the node's kind.
    static const Kind colorLayer{[] { return create<ColorLayer>(); }, &node, {}};
    // The builder makes particles from their file, so the attribute "file" has nothing to set.
    static const Kind particles{[] { return create<Node>(); }, &node, {{"file", nothing}}};
    static const std::map<std::string, const Kind*, std::less<>> kinds = {{"Node", &node},
                                                                          {"Layer", &layer},
                                                                          {"Row", &row},
                                                                          {"ColorLayer", &colorLayer},
                                                                          {"Sprite", &sprite},
                                                                          {"NineSlice", &nineSlice},
                                                                          {"TextLabel", &textLabel},
                                                                          {"BitmapLabel", &bitmapLabel},
                                                                          {"ControlButton", &button},
                                                                          {"Menu", &menu},
                                                                          {"MenuItem", &menuItem},
                                                                          {"Particles", &particles}};
    // The names are case-sensitive, and an unknown one gives null. `std::less<>` lets the map be
    // searched by a `string_view` without making a string.
    const auto kind = kinds.find(name);
    return kind == kinds.end() ? nullptr : kind->second;
}

}  // namespace engine::designer
