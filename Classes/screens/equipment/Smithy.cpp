// Parts that the smithy's pages share.
#include "Classes/screens/equipment/Smithy.h"

#include "Classes/core/Colours.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/screens/equipment/EquipAttributes.h"
#include "engine/action.h"
#include "engine/base/text_format.h"
#include "engine/particles.h"
#include "share/include/EquipConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Supplies the smithy's pages with the display of one piece: its floating picture, sparks, level,
// price and attribute rows. A page calls bind() first, then start() once the controls exist, and
// show() for each newly chosen kind. attributesOf() picks the attributes worth showing, and
// AttributeRows::show() puts them into the rows from the top.
constexpr float kSparksBelow = 40;
constexpr int kPictureOrder = 100;

}  // namespace

void addSparks(Node& screen, Point place) {
    // An effect that can't be loaded is skipped, and the page works without it.
    for (const char* key : {"UI_Effects_0085_plist", "UI_Effects_0086_plist"})
        if (const auto sparks = Particles::fromFile(designerFileOf(key))) {
            sparks->setPosition(place - Point{0, kSparksBelow});
            screen.addChild(sparks);
        }
}

// Both heights are offsets from the node's place at the time of the call: with 35 and 55 it swings
// between 35 and 55 above it. It starts at the high end, so the first move down has no jump. A
// second call would take the raised position as its base.
void floatBetween(Node& node, float low, float high) {
    const Point place = node.position();
    node.setPosition(place + Point{0, high});
    node.runAction(forever(sequence({moveTo(1, place + Point{0, low}), moveTo(1, place + Point{0, high})})));
}

ExperienceScale experienceScale(int configId) {
    // The functions capture just the kind and fetch the table when called, so they can be kept
    // after this returns. The start of a level depends on the level alone, not on the kind.
    return {
        .levelAt =
            [configId](int experience) { return EquipConfig::GetInstance()->GetLevel(experience, configId); },
        .startOf = [](int level) { return EquipConfig::GetInstance()->GetLevelNeedExp(level); },
        .lastLevel = EquipConfig::GetInstance()->GetLevelMax(configId)};
}

std::vector<EquipAttribute> attributesOf(int configId, int level, int nextLevel) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    std::vector<EquipAttribute> found;
    // The present level decides whether an attribute is listed; one that is 0 now is left out
    // whatever the next level brings. Values are cut to whole numbers, so 12.9 becomes 12.
    for (const auto& [key, getter] : equipAttributes::kInRows)
        if (const float value = (table.*getter)(configId, level); value > 0)
            found.push_back({.name = LocalizedText(key),
                             .now = static_cast<int>(value),
                             .next = static_cast<int>((table.*getter)(configId, nextLevel))});
    return found;
}

void AttributeRows::bind(Bindings& file, Columns columns) {
    // These are names of controls, not a promise about content: the row named "attack" shows
    // whichever attribute comes first in the list.
    constexpr const char* kNames[] = {"attack", "crit", "agile", "dodge", "power", "firstHand"};
    for (std::size_t i = 0; i < m_rows.size(); ++i) {
        const std::string name = kNames[i];
        file.member(name + "Text", m_rows[i].name);
        file.member(name, m_rows[i].now);
        if (columns == now)
            continue;
        file.member(name + "2", m_rows[i].next);
        file.member(name + "Arrow", m_rows[i].arrow);
        file.member(name + "GrayArrow", m_rows[i].greyArrow);
    }
}

void AttributeRows::show(const std::vector<EquipAttribute>& attributes) {
    // An empty list hides every row, and attributes beyond the last row are not shown.
    for (std::size_t i = 0; i < m_rows.size(); ++i) {
        const Row& row = m_rows[i];
        const bool isUsed = i < attributes.size();
        for (Node* const part :
             std::initializer_list<Node*>{row.name, row.now, row.next, row.arrow, row.greyArrow})
            part->setVisible(isUsed);
        if (!isUsed)
            continue;
        const EquipAttribute& one = attributes[i];
        // The grey arrow is visible in each used row; the other arrow joins it when the value
        // changes.
        const bool grows = one.next != one.now;
        write(row.name, one.name);
        write(row.now, formatText("%d", one.now));
        write(row.next, formatText("%d", one.next));
        row.arrow->setVisible(grows);
        row.next->setColor(grows ? colours::good : colours::text);
    }
}

void SmithyPiece::bind(Bindings& file, AttributeRows::Columns columns) {
    bar.bind(file);
    attributes.bind(file, columns);
    file.member("headPic", picture);
    file.member("levelText", level);
    file.member("expAdd", experience);
    file.member("name", name);
    file.member("emptyTip", empty);
    arrows.bind(file);
    file.member("goldCost", price.price);
    file.member("goldNow", price.purse);
}

void SmithyPiece::start(Node& screen, float low, float high) {
    // The sparks are placed before the float starts, because floatBetween() moves the picture at
    // once.
    addSparks(screen, picture->position());
    picture->setZ(kPictureOrder);
    floatBetween(*picture, low, high);
}

void SmithyPiece::show(int configId) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    // Kind 0 stands for no piece: the tip takes the picture's place, and the hidden picture keeps
    // its last image.
    picture->setVisible(configId != 0);
    empty->setVisible(configId == 0);
    if (configId != 0)
        picture->setFile(table.GetIconPath(configId));
    write(name, table.GetName(configId));
}
