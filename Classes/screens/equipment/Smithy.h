// Parts that the smithy's pages share: the chosen piece, its attributes, and the price of the work on it.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/ui/FeedingBench.h"
#include "Classes/ui/Workshop.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Adds sparks below a point.
void addSparks(Node& screen, Point place);
// Moves a node up and down for ever, between two offsets from its position.
void floatBetween(Node& node, float low, float high);

// How experience becomes levels for this kind of equipment.
ExperienceScale experienceScale(int configId);

struct EquipAttribute {
    std::string name;
    int now = 0, next = 0;
};
// The attributes of this kind of equipment, with their values at two levels.
std::vector<EquipAttribute> attributesOf(int configId, int level, int nextLevel);

// Shows attributes in a layout's rows, from the first row on. The rows' names, such as "crit", mean nothing.
class AttributeRows {
public:
    enum Columns { now, nowAndNext };
    void bind(Bindings& file, Columns columns);
    void show(const std::vector<EquipAttribute>& attributes);

private:
    struct Row {
        Ref<TextLabel> name, now;
        // Shown nowhere unless bound.
        Ref<TextLabel> next = create<TextLabel>();
        Ref<Sprite> arrow = create<Sprite>(), greyArrow = create<Sprite>();
    };
    std::array<Row, 6> m_rows;
};

// The chosen piece: its picture, numbers and price, and the arrows of the strip from which it was chosen.
struct SmithyPiece {
    static constexpr Point kStrip{35, 778};
    static constexpr Size kStripSize{570, 154};

    ExperienceBar bar;
    AttributeRows attributes;
    PriceLine price;
    Arrows arrows;
    Ref<Sprite> picture;
    Ref<TextLabel> name, level, experience, empty;

    void bind(Bindings& file, AttributeRows::Columns columns);
    // Adds sparks and lets the picture float between two offsets.
    void start(Node& screen, float low, float high);
    void show(int configId);  // 0: no piece is chosen
};
