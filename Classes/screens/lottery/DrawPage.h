// What the pages have in common on which draws are paid with gold, friend points or gems: the prices, what
// the player has, one draw or ten, and the ways to the store and to more gems.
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

protected:
    // The labels that show the money and the prices have other names on each page. Without a price for ten
    // there is one button.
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
    // The time until the next free draw, or what is to be said about free ones.
    void showFree(int seconds, const std::string& text);

private:
    void showPrices();

    const Names m_names;
    Ref<ControlButton> m_oneButton;
    std::string m_oneTitle;
    Ref<TextLabel> m_purse, m_onePrice, m_tenPrice, m_count, m_text, m_freeTimes, m_freeCountDown;
};
