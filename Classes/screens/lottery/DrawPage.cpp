// Base of the pages where heroes or equipment are drawn.
#include "Classes/screens/lottery/DrawPage.h"

#include "Classes/ui/DrawStart.h"
#include "Classes/ui/Screen.h"

// Runs a draw page from what a subclass supplies: the names in its layout, the type of draw for a
// button, and the purse. Loading the layout binds labels and buttons; then the numbers are written
// at once, again each second, and whenever a reply about free draws arrives. A button's tap goes
// to startDraw.
bool DrawPage::init() {
    if (!loadDesignerFile(*this, m_names.layout))
        return false;
    // showFree replaces this title while a draw is free and needs the original to restore it. The
    // button is bound under the same condition.
    if (m_names.isSometimesFree)
        m_oneTitle = m_oneButton->title();
    showNumbers();
    // The time until the next free draw runs, and buying bag room before a draw changes the purse.
    startTimer("numbers", {.interval = 1}, [this](float) { showNumbers(); });
    hearReplies(*this);
    return true;
}

void DrawPage::bind(Bindings& file) {
    file.member(m_names.purse, m_purse);
    file.member(m_names.one, m_onePrice);
    if (m_names.ten)
        file.member(m_names.ten, m_tenPrice);
    file.member("count", m_count);
    if (m_names.isSometimesFree) {
        file.member("free_times", m_freeTimes);
        file.member("free_count_down", m_freeCountDown);
        file.member("oneButton", m_oneButton);
    }
    file.button("returnCallback", [this] { goBack(); });
    file.button("rechargeCallback", leadTo(SCENE_RECHARGE));
    // The type is asked for at the tap, not during binding, because a single draw may have become
    // free by then.
    const auto draw = [this](bool ten) { return [this, ten] { startDraw(*this, drawType(ten), ten); }; };
    file.button(m_names.ten ? "oneLotterCallback" : "lotterCallback", draw(false));
    if (m_names.ten)
        file.button("tenLotterCallback", draw(true));
}

std::string DrawPage::amountText(int amount) const {
    return formatText("%d", amount);
}

void DrawPage::goBack() {
    leaveDraw(SCENE_STORE);
}

void DrawPage::showNumbers() {
    // The order matters: this writes the paid price, which showFree may then replace with 0.
    showPrices();
    updateFreeDisplay();
}

void DrawPage::showPrices() {
    const int one = priceOfDraw(drawType(true), false);  // not `drawType(false)`, which may be the free draw
    write(m_purse, amountText(purse()));
    write(m_onePrice, amountText(one));
    write(m_tenPrice, amountText(priceOfDraw(drawType(true), true)));
    // Avoids a division by a price of 0; the label then keeps its text. A purse of 1000 and a
    // price of 300 show 3 draws.
    if (one > 0)
        write(m_count, amountText(purse() / one));
}

void DrawPage::showFree(int seconds, const std::string& text) {
    const int price = priceOfDraw(drawType(false), false);  // 0 while a draw is free
    write(m_onePrice, amountText(price));
    m_oneButton->setTitle(price == 0 ? LocalizedText("free_draw") : m_oneTitle);
    m_freeTimes->setVisible(seconds <= 0);
    m_freeCountDown->setVisible(seconds > 0);
    write(m_freeTimes, text);
    // 3725 seconds become 1, 2 and 5: hours, minutes, seconds.
    write(m_freeCountDown,
          formatText(LocalizedText("FreeTimeCountDown"), seconds / 3600, seconds / 60 % 60, seconds % 60));
}
