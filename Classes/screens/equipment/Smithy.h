// What the benches of the smithy share: a piece that floats over its light, and what it is worth.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/ui/ExperienceSteps.h"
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
