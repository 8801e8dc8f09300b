// The catalogue of all equipment that can be made from materials, nine on a page.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/ui/PageBook.h"
#include "engine/control_button.h"
#include "engine/designer.h"

class EquipmentSignLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onExit() override;

private:
    struct Tab {
        const char* name;
        int quality;  // of the equipment in the tab; 0: any
        Ref<ControlButton> button = {};
        IdList recipes = {};
    };
    void sortRecipes();
    void changeQualitySubject(int tab);

    Tab m_tabs[5] = {
        {"allButton", 0}, {"blueButton", 3}, {"purpleButton", 4}, {"orangeButton", 5}, {"redButton", 6}};
    int m_tab = -1;
    Ref<TextLabel> m_pageLabel;
    Arrows m_arrows;
    Ref<PageBook> m_book;
};
