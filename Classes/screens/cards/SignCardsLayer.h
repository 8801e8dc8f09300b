// The album: all heroes that can be made from fragments, six on a page, each with a count of fragments.
#pragma once

#include "Classes/core/CardLists.h"
#include "Classes/core/names.h"
#include "Classes/screens/cards/SignAdditionLayer.h"
#include "Classes/ui/PageBook.h"
#include "engine/label.h"
#include "engine/sprite.h"

class SignCardsLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;

private:
    struct Tab {
        const char *button, *light, *handler;
        int quality;  // of the heroes in the tab; 0: any
        Ref<Sprite> lightNode = {};
        IdList cards = {};  // config ids
        int met = 0;
    };

    void sortCards();
    void showTab(int page);
    void openBonus();
    void lightBonus(bool isOpen);
    Tab& tab();

    Tab m_tabs[5] = {{"allBtn", "allBtnBg", "allBtnCallback", 0},
                     {"blueBtn", "blueBtnBg", "blueBtnCallback", 3},
                     {"purpleBtn", "purpleBtnBg", "purpleBtnCallback", 4},
                     {"orangeBtn", "orangeBtnBg", "orangleBtnCallback", 5},
                     {"soulBtn", "soulBtnBg", "soulBtnCallback", 0}};
    Ref<Sprite> m_bonusLight, m_backdrop;
    Arrows m_arrows;
    Ref<TextLabel> m_page, m_fragments, m_collected, m_metCaption, m_piecesCaption, m_empty;
    Ref<PageBook> m_book;
    Ref<SignAdditionLayer> m_bonus;
};
