// The box that shows the latest battle of the tower's quick climb.
#include "Classes/screens/pve/BabelTowerAutoBox.h"

#include "Classes/battle/Battle.h"
#include "Classes/core/Colours.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/ui/OnPaper.h"
#include "Classes/ui/Things.h"
#include "engine/base/text_format.h"
#include "share/include/CardConfig.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Turns a battle record into a verdict, a floor line, a line of gains and a row of coloured drop
// names. `setContent` collects the drops with their names and qualities, writes experience and
// gold into `m_get`, and only then lays out the drops, because their first position depends on
// that text's width. The name labels are kept in `m_rows`, so each new layout can remove the
// previous ones. `cleanContent` reuses that path with an empty list.
constexpr float kFontSize = 22, kLeft = 70, kRight = 565, kTop = 321, kLine = 28, kGap = 5;

// The quality of a drop. A fragment has the quality of its hero. Any other item has the quality of the
// equipment whose id is the item's id without the last two digits.
int qualityOf(Thing kind, int id) {
    if (kind == Thing::equipment)
        return EquipConfig::GetInstance()->GetQuality(id);
    const S_ItemConfig* const item = CItemConfig::GetInstance()->FindItemConfigByID(id);
    const S_CardConfig* const hero =
        item && item->isCardPiece() ? CardConfig::GetInstance()->FindCardConfig(id) : nullptr;
    // Item 510203 looks up equipment 5102. A fragment whose hero isn't in the table takes this way
    // too.
    return hero ? hero->m_quality : EquipConfig::GetInstance()->GetQuality(id / 100);
}

// The battle's drops, without ids that the tables don't have.
std::vector<BabelTowerDrop> dropsOf(const BattleResult& result) {
    std::vector<BabelTowerDrop> drops;
    const auto add = [&drops](Thing kind, int id) {
        // An empty name marks an id that the tables don't know.
        if (std::string name = nameOf(kind, id); !name.empty())
            drops.push_back({std::move(name), qualityOf(kind, id)});
    };
    for (const EquipData& equip : result.new_equips)
        add(Thing::equipment, static_cast<int>(equip.configId));
    for (const ItemData& item : result.item_update.items)
        add(Thing::item, item.itemId);
    return drops;
}

Color colourOf(int quality) {
    switch (quality) {
        case 2:
            return {35, 131, 54};
        case 3:
            return {48, 81, 180};
        case 4:
            return {130, 57, 130};
        case 5:
            return {220, 108, 7};
        case 6:
            return {255, 0, 0};
        default:
            // Covers qualities below 2 and above 6, which look like plain text.
            return colours::ink;
    }
}

}  // namespace

void BabelTowerAutoBox::bind(Bindings& file) {
    file.member("floor", m_floor);
    file.member("win", m_win);
    file.member("lose", m_lose);
    file.member("get", m_get);
    file.member("replay_btn", m_replayButton);
    file.button("replay_click", m_replay);
}

bool BabelTowerAutoBox::init() {
    loadDesignerFile(*this, "tower_box_ccbi");
    // The same size as the drops' labels, which continue this line.
    m_get->setFontSize(kFontSize);
    // Hides and disables the replay button, which `cleanContent` doesn't touch; `cleanContent`
    // then hides the win picture that this call shows.
    showVerdict(true);
    cleanContent();
    return true;
}

void BabelTowerAutoBox::showVerdict(bool isWon) {
    m_win->setVisible(isWon);
    m_lose->setVisible(!isWon);
    m_replayButton->setVisible(!isWon);
    m_replayButton->setEnabled(!isWon);
}

void BabelTowerAutoBox::setContent(int floor, const BattleProgress& record) {
    showVerdict(isWon(record));
    write(m_floor, formatText("%s%d%s", LocalizedText("babel_tower_auto_di"), floor,
                              LocalizedText("babel_tower_auto_ceng")));
    const std::vector<BabelTowerDrop> drops = dropsOf(record.result);
    const PlayerBasicAttributesUpdate& gained = record.result.attr_update;
    // The comma after the gold appears only if drops follow.
    write(m_get, formatText("%s%d%s, %s%s", LocalizedText("babel_tower_battle_get"), gained.exp,
                            LocalizedText("babel_tower_battle_exp"), currencyAmount(gained.gold, "goldText"),
                            drops.empty() ? "" : ","));
    showDrops(drops);
}

// The drops' names continue the line with experience and gold, and wrap at the box's right edge.
void BabelTowerAutoBox::showDrops(const std::vector<BabelTowerDrop>& drops) {
    // The labels are children of the box, so clearing the list alone would leave them on screen.
    for (const auto& row : m_rows)
        row->removeFromParent();
    m_rows.clear();
    Point place{kLeft + m_get->contentSize().width, kTop};
    for (const BabelTowerDrop& drop : drops) {
        const auto row = TextLabel::make(formatText("[%s]", drop.name), "Helvetica", kFontSize);
        const float width = row->contentSize().width;
        // At x = 500 a name 70 wide would reach 575, past 565, so it moves to x = 70 and 28 lower.
        // A name 50 wide fits, starts at 505 and leaves `place.x` at 555.
        if (place.x + width + kGap > kRight)
            place = {kLeft, place.y - kLine};
        else
            place.x += kGap;
        row->setAnchor({0, 0});
        row->setPosition(place);
        place.x += width;
        colourOnPaper(*row, colourOf(drop.quality));
        addChild(row);
        m_rows.push_back(row);
    }
}

void BabelTowerAutoBox::cleanContent() {
    showDrops({});
    m_win->setVisible(false);
    m_lose->setVisible(false);
    write(m_floor, " ");
    write(m_get, " ");
}
