// A list of rows in pages of ten. A sideways swipe or a tap on one of the arrows turns the page; after the
// last one comes the first. The arrows blink, and are hidden if there is one page only.
#pragma once

#include "Classes/core/state/Stay.h"
#include "Classes/ui/Arrows.h"
#include "Classes/ui/RowList.h"
#include "engine/label.h"

// The number of a list's current page. Each visit begins at page 1; "back" restores the number:
//     unsigned& m_page = stay<ListPage, MailSys>().number;
struct ListPage {
    unsigned number = 1;
};

class PagedList : public RowList {
public:
    static constexpr int kRowsPerPage = 10;

    // `page` counts from 1. It is a reference to a value that outlives the list, so that a screen opens at
    // the page where it was left. Rows have the size of the picture "t_png", with `room` around them.
    PagedList(unsigned& page, Point place, Size room, float rowsInSight = 4);

    // Parts that a layout may have around the list: the page number, the arrows, and a text for an empty
    // list.
    struct Signs {
        Ref<TextLabel> page;
        Arrows arrows;
        Ref<Node> empty = create<Node>();  // shown nowhere unless bound

        void bind(Bindings& file, const char* pageName = "page", const char* emptyName = "empty") {
            file.member(pageName, page);
            arrows.bind(file);
            file.member(emptyName, empty);
        }
    };
    void setSigns(Signs signs);

    // Shows the current page. `gone`: the page to show if the list has become too short for the current one.
    enum class GonePage { last, first };
    void show(int count, GonePage gone = GonePage::last);
    void refresh() { RowList::refresh(); }
    // Shows or updates the list. It stays at its page and keeps its scroll position if the page still exists.
    void refresh(int count, GonePage gone = GonePage::last);
    unsigned pages() const {
        return static_cast<unsigned>(std::max(1, (m_total + kRowsPerPage - 1) / kRowsPerPage));
    }

    bool isList() const override { return true; }  // a swipe may begin on a row's button
    bool isHit(const Touch& touch) const override;
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;

protected:
    int firstIndex() const override { return static_cast<int>(m_page - 1) * kRowsPerPage; }

private:
    enum class Swipe { unknown, sideways, no };

    void showPage();
    void showSigns();
    void turn(int step);
    int rowsOnPage() const;
    void settle();

    unsigned& m_page;
    int m_total = 0;
    int m_finger = -1;
    Swipe m_swipe = Swipe::unknown;
    Signs m_signs;
};
