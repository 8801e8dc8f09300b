// What the benches of the smithy share: the piece that floats over its light, and what it is worth.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/ui/FeedingBench.h"
#include "Classes/ui/Workshop.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Sparks below a place.
void addSparks(Node& screen, Point place);
// Up and down for ever, so far from where it stands.
void floatBetween(Node& node, float low, float high);

// How the experience of a kind of equipment becomes levels.
ExperienceScale experienceScale(int configId);

struct EquipAttribute {
    std::string name;
    int now = 0, next = 0;
};
// Those that the kind has, at two levels.
std::vector<EquipAttribute> attributesOf(int configId, int level, int nextLevel);

// Their rows in a layout, which call them by other names.
class AttributeRows {
public:
    enum Columns { now, nowAndNext };
    void bind(Bindings& file, Columns columns);
    void show(const std::vector<EquipAttribute>& attributes);

private:
    struct Row {
        Ref<TextLabel> name, now, next;
        Ref<Sprite> arrow, greyArrow;
    };
    std::array<Row, 6> m_rows;
};

// The piece itself, and the strip that it was chosen from.
struct SmithyPiece {
    static constexpr Point kStrip{35, 778};
    static constexpr Size kStripSize{570, 154};

    ExperienceBar bar;
    AttributeRows attributes;
    PriceLine price;
    Ref<Sprite> picture, left, right;
    Ref<TextLabel> name, level, experience, empty;

    void bind(Bindings& file, AttributeRows::Columns columns);
    // It floats up and down for ever, so far from where it stands.
    void start(Node& screen, float low, float high);
    void show(int configId);  // 0 for none
};
