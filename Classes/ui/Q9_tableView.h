// The list widget of the game's screens: rows slide in, a thin bar shows the scroll position, and touches are
// ignored until the first rows have slid in.
#pragma once

#include "Classes/core/names.h"
#include "engine/nine_slice.h"
#include "engine/table_view.h"

class Q9_tableView : public TableView {
public:
    Q9_tableView(TableDataSource* source, Size view);

    void reloadData() override;
    // Lets the rows slide out, then removes the list.
    void removeSelf();
    bool getCanControl() const { return m_canControl; }
    void setCanControl(bool can) { m_canControl = can; }
    // The largest offset at which the list may rest; (0, 0) by default.
    void setMaxOffset(Point offset) { m_largestOffset = offset; }
    Point largestOffset() const override { return m_largestOffset; }
    void setScrollBarWidth(float width);

    bool touchBegan(Touch& touch) override;

protected:
    void scrolled() override;

private:
    void slide(float distance, std::function<void()> done);

    bool m_canControl = false;
    Point m_largestOffset;
    Ref<NineSlice> m_scrollBar;
};

// Part of the fixed interface, though the game doesn't call them: `getCanControl`, `setCanControl`,
// `setMaxOffset`, `setScrollBarWidth`.
