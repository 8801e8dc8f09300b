// Base of the pages where heroes or equipment are drawn for gold, friend points or gems. It shows the prices
// and the player's money, and has the buttons that start a draw.
#pragma once

#include "Classes/core/names.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/net/IEventObserver.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class DrawPage : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnFreeLotterFriendCallback(FriendFreeLotteryInfo&) override { showNumbers(); }
    void OnFreeLotterGemCallback(TokenFreeLotteryInfo&) override { showNumbers(); }

protected:
    // The layout and the names of its labels. `ten` is null where only single draws exist.
    struct Names {
        const char *layout, *purse, *one, *ten;
        bool isSometimesFree = false;
    };
    explicit DrawPage(const Names& names) : m_names(names) {}

    virtual LotterType drawType(bool ten) const = 0;
    virtual int purse() const = 0;
    virtual std::string amountText(int amount) const;
    virtual void goBack();
    virtual void updateFreeDisplay() {}
    // Shows the time until the next free draw, or `text` when `seconds` is 0.
    void showFree(int seconds, const std::string& text);

private:
    void showNumbers();
    void showPrices();

    const Names m_names;
    Ref<ControlButton> m_oneButton;
    std::string m_oneTitle;
    Ref<TextLabel> m_purse, m_onePrice, m_tenPrice, m_count, m_freeTimes, m_freeCountDown;
};
