// The page "explorers nearby".
#include "Classes/screens/pvp/ExploreTheWorld.h"

#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"

namespace {

// Searches for players and sites nearby and lists them. A shake or the button starts `search`,
// which shuts the doors and then asks the server; a successful reply goes to `setDataWithList`,
// which keeps a copy and fills the list. Touching a row stores its entry globally and opens the
// formation for it. `m_hasFound` outlives the page, so a later visit can begin with the list
// instead of the hint.
constexpr int kOverLayout = 10, kOverPage = 1000;
constexpr float kSliding = 0.4f, kBeforeOpening = 1;
const Rect kList{10, 270, 619, 740};
constexpr Size kRow{619, 148};

}  // namespace

class LBSListCell::Entry : public ListRow {
public:
    using ListRow::ListRow;
    void show(const LBSPlayerInfoData& entry) {
        m_leader.show(*this, part("headPic"), entry.headConfigId, entry.headGrade);
        setText("playerName", entry.name);
        setText("playerLevel", formatText("%d", entry.level));
        setText("playerAttackValue", formatText("%d", entry.attackValue));
        setText("playerLoginTime", lastLoginText(entry.time));
        setText("playerDistance", formatText("%d", entry.distance));
        setText("levelName", entry.name);
        setText("needPower", formatText("%d", entry.needPower));
        setText("distance", formatText("%d", entry.distance));
    }

private:
    HeadPlace m_leader;
};

void LBSListCell::show(const LBSPlayerInfoData& entry) {
    // Builds a layout when a row first needs it and then keeps it. A row that showed a player and
    // now gets a site hides the player's layout; an unknown kind hides both.
    const auto fill = [&](Ref<Entry>& row, LBSPlayerInfoData::Kind kind, const char* layout) {
        if (row)
            row->setVisible(entry.kind == kind);
        if (entry.kind != kind)
            return;
        if (!row) {
            row = create<Entry>(layout);
            addChild(row);
        }
        row->show(entry);
    };
    fill(m_player, LBSPlayerInfoData::player, "lbs_item_player_ccbi");
    fill(m_site, LBSPlayerInfoData::site, "lbs_item_pve_ccbi");
}

void ExploreTheWorld::bind(Bindings& file) {
    file.member("backMask", m_mask);
    file.member("tipText", m_tip);
    file.member("nobody", m_nobody);
    file.member("price", m_price);
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("shakeButtonClicked", [this] { search(); });
}

bool ExploreTheWorld::init() {
    loadDesignerFile(*this, "lbs_home_ccbi");
    write(m_price, LocalizedText("search_price"));
    m_list = create<RowList>(kList, kRow);
    m_list->rows<LBSListCell>(
        [this](LBSListCell& row, int index) { row.show(m_found.players[static_cast<std::size_t>(index)]); });
    m_list->touched = [this](int index) { open(index); };
    addChild(m_list, kOverLayout);
    m_doors = create<SearchDoors>();
    m_doors->setUsualDoors();
    addChild(m_doors, kOverPage);
    hearReplies(*this);
    hearShakes(*this, [this] {
        // A shake is ignored while a box is open, so that it can't start a paid search behind it.
        if (isBoxOpen())  // each search costs gold
            return;
        playClick();
        search();
    });
    if (m_hasFound)
        setDataWithList(g_LBS_list);
    return true;
}

void ExploreTheWorld::setDataWithList(const AckLBSList& list) {
    m_hasFound = true;
    // Copied before the list is shown, because the rows read their entries from `m_found` by
    // index.
    m_found = list;
    m_tip->setVisible(false);
    m_mask->setVisible(true);
    m_nobody->setVisible(m_found.players.empty());
    m_list->show(static_cast<int>(m_found.players.size()));
}

// --- searching

void ExploreTheWorld::search() {
    playSound(kDoorsSound);
    m_doors->shut(kSliding);
    m_doors->open(kBeforeOpening, kSliding);
    // The request waits 0.4 seconds, as long as the doors take to shut, so a quick answer doesn't
    // change the list in plain view.
    startTimer("ask", {.interval = kSliding, .repeats = 0}, [this](float) {
        // If the answer is lost, the players found are lost too: a toast says so, and the old list stays.
        requestOnce(*this, e_command::findNearby, {"search_lost"}, {});
    });
}

void ExploreTheWorld::OnAskLBSListCallBack(AckLBSList& reply) {
    // Any other result leaves the old list in place.
    if (reply.result == reply.found)
        setDataWithList(reply);
}

void ExploreTheWorld::open(int index) {
    const LBSPlayerInfoData& entry = m_found.players[static_cast<std::size_t>(index)];
    // A row of an unknown kind is empty, so touching it does nothing.
    if (entry.kind != LBSPlayerInfoData::player && entry.kind != LBSPlayerInfoData::site)
        return;
    g_select_LBS_player = entry;
    JumpScene(SCENE_NEARBY_FORMATION);
}

bool LBSResultListLayer::init() {
    if (!ExploreTheWorld::init())
        return false;
    // Shows the list even if `m_hasFound` was not set, and sets it for later visits.
    setDataWithList(g_LBS_list);
    return true;
}
