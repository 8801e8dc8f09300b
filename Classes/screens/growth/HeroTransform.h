// The page "Trade", where two heroes exchange all that they have learned, and the page with its rules.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/LevelProgressBar.h"
#include "Classes/ui/Workshop.h"

// Keeps one Panel for each of the two heroes and a line with the price and the purse. A panel
// binds its own numbered parts and then draws whichever card it is given. No hero is stored here,
// so a new list of cards only has to call showHeroes() to bring the page up to date.
class HeroTransformLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnCardTransformCallback(AckTranslateCardAttr& reply) override;
    void OnMyCardsCallBack(MyCards&) override { showHeroes(); }

private:
    static constexpr std::size_t kSkills = 4, kTrainings = 3;

    // Shows one of the two heroes.
    struct Panel {
        // Joins a text and a place from the designer's file with a bar made in code. create() has
        // to run after both are bound and before the first show(), which uses the bar unchecked.
        struct Bar {
            Ref<TextLabel> text;
            Ref<Sprite> place;
            Ref<LevelProgressBar> bar;

            void create(Size size);
            void show(double value, double most) const;
        };
        Ref<TextLabel> name, level;
        Bar progress;
        std::array<Bar, kTrainings> trainings;
        std::array<Ref<TextLabel>, kSkills> skillLevels;
        std::array<Ref<Sprite>, kSkills> skills;
        CardStage stage;

        void bind(Bindings& file, int number);
        void show(const CardData& card);
        void showProgress(const CardData& card, int quality) const;
    };
    void showHeroes();
    void start();
    void startTransformAnimation();

    // Index 0 belongs to the hero that the designer's names number as 1.
    std::array<Panel, 2> m_panels;
    PriceLine m_price;
};

class HeroTransformRuleLayer : public Layer, public DesignerOwner {
public:
    bool init() override;
    void bind(Bindings& file) override;
};
