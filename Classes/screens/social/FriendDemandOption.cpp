// The filter for the gifts on the page of wishes.
#include "Classes/screens/social/FriendDemandOption.h"

#include "Classes/ui/Screen.h"

// Edits its own copy of the gift filter, with a mark for each flag that is on, and hands the copy
// to the caller's function when OK is pressed. Toggling changes only this copy and its mark, so
// the caller learns of the changes all at once. Button, mark and flag share one index, which the
// designer file counts from 1.
void FriendDemandOption::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_options.size(); ++i) {
        file.member(formatText("btn%d", i + 1), m_options[i].button);
        file.member(formatText("spt%d", i + 1), m_options[i].mark);
    }
    file.member("btnOk", m_ok);
    file.button("optioncallback", [this](ControlButton& sender, int) { toggle(sender); });
    file.button("okcallback", [this] { close(); });
}

bool FriendDemandOption::init() {
    // Missing flags are added as true, so an empty filter allows everything; flags already there
    // keep their values. The loops below rely on eight entries.
    m_filter.resize(m_options.size(), true);
    if (!loadDesignerFile(*this, "myfriend_request_select_ccbi"))
        return false;
    m_ok->setTouchNumber(kBoxButtonTouch);
    for (std::size_t i = 0; i < m_options.size(); ++i) {
        m_options[i].button->setTouchNumber(kBoxButtonTouch);
        m_options[i].mark->setVisible(m_filter[i]);
    }
    return true;
}

void FriendDemandOption::toggle(const ControlButton& button) {
    // All the checkboxes share one callback, so the sender is found by its address.
    for (std::size_t i = 0; i < m_options.size(); ++i)
        if (m_options[i].button.get() == &button) {
            m_filter[i] = !m_filter[i];
            m_options[i].mark->setVisible(m_filter[i]);
        }
}

void FriendDemandOption::close() {
    removeFromParent();
    m_done(m_filter);
}
