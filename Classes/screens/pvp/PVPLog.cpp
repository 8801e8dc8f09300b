// The page of war reports: the player's latest battles in the arena.
#include "Classes/screens/pvp/PVPLog.h"

#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Screen.h"

namespace {

// Lists the arena's war reports and leads to the revenge for a defeat. On each entry the page asks
// the server for the reports and lets the list wait; the answer replaces m_reports, from which the
// rows are then filled by index. A click on a row's fight button brings that index back, and
// avenge() stores the report's attack id and time in pvpState(), where the revenge page reads them
// when it opens.
const Rect kList{20, 140, 584, 888};
constexpr Size kRow{584, 148};

// Gives the largest unit that fits and drops the rest: 7300 seconds become 2 hours, and 59 seconds
// become 0 minutes. The comparisons are strict, so exactly 3600 seconds still read as 60 minutes
// and 86400 as 24 hours.
std::string timeText(std::uint32_t seconds) {
    constexpr std::uint32_t kMinute = 60, kHour = 3600, kDay = 86400;
    if (seconds > kDay)
        return formatText("%d%s", seconds / kDay, LocalizedText("someDaysAgo"));
    if (seconds > kHour)
        return formatText("%d%s", seconds / kHour, LocalizedText("someHoursAgo"));
    return formatText("%d%s", seconds / kMinute, LocalizedText("someMinutesAgo"));
}

}  // namespace

void PVPLogItem::show(const PvpWarReportData& report, int index) {
    // The row's id is the report's place in m_reports, which is what avenge() expects from a
    // click.
    m_id = static_cast<std::uint32_t>(index);
    const bool won = report.isWin != 0, avenged = report.hasRevenge != 0;
    m_leader.show(*this, part("icon"), report.leadConfigId, report.leadGrade);
    setText("name", report.name);
    setText("level", formatText("%d", report.level));
    setText("rankValue", formatText("%d", report.rankValue));
    setText("fighting", formatText("%d", report.power));
    setText("time", timeText(report.timeAgo));
    // Only a gain gets a plus sign: 12 after a victory reads +12, while 0 and the change after a
    // defeat are written as they come.
    setText(won ? "winrank" : "loserank",
            formatText(won && report.rankChange != 0 ? "%s+%d" : "%s%d",
                       LocalizedText("PVP_Rank_value_change"), report.rankChange));
    // Every mark is set either way, shown or hidden, so a row can be filled again with a different
    // report.
    for (const char* const mark : {"win", "winrank"})
        setShown(mark, won);
    for (const char* const mark : {"lose", "loserank"})
        setShown(mark, !won);
    for (const char* const button : {"button1", "button2", "button3"})
        setShown(button, !won && !avenged);
    setShown("hasRevenged", avenged);
}

void PVPLogLayer::bind(Bindings& file) {
    file.member("empty", m_empty);
    file.button("OnBackButtonClicked", leadBack(SCENE_PVP));
}

bool PVPLogLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "combat_logs_ccbi");
    m_list = create<RowList>(kList, kRow);
    m_list->rows<PVPLogItem>(
        [this](PVPLogItem& row, int index) { row.show(m_reports[static_cast<std::size_t>(index)], index); },
        ListRow::Buttons{{"OnFightButtonClicked", [this](std::uint32_t index) { avenge(index); }}});
    addChild(m_list, -1);
    hearReplies(*this);
    return true;
}

void PVPLogLayer::onEnter() {
    Layer::onEnter();
    ask(*this, e_command::getWarReport);
    m_list->await();
}

void PVPLogLayer::OnAckPVPReportCallback(AckPvpWarReport& reply) {
    m_reports = reply.reports;
    // The reports must be replaced before this call, because the rows read m_reports by index.
    m_list->show(static_cast<int>(m_reports.size()));
    m_empty->setVisible(m_reports.empty());
}

void PVPLogLayer::avenge(std::uint32_t index) {
    // Keeps the lookups below within the reports held now, whatever index the row was given.
    if (index >= m_reports.size())
        return;
    pvpState().revengeAttackId = m_reports[index].attackId;
    pvpState().revengeTime = m_reports[index].time;
    JumpScene(SCENE_PVP_REVENGE);
}
