// The page where a hero evolves. It shows the hero before and after, and the materials that evolving takes.
#pragma once

#include <array>

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/Evolution.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Workshop.h"

class EvolutionFactory : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnEvolutionResultCallback(EvolveResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override;

private:
    // One side of the page: the hero before he evolves, or after.
    struct Evo_Card_Info {
        Ref<Sprite> place;
        Ref<SuperCard> head;
        Ref<TextLabel> caption, levelPrefix, level, maxLevel, life, attack, defence;
        Ref<TextLabel> strength, agility, wisdom, strengthGrowth, agilityGrowth, wisdomGrowth;

        void bind(Bindings& file, const std::string& side);
        // Returns the highest level of this form.
        int show(const S_CardConfig& kind, int level, int star);
        void showHead(int cardConfigId, int star);
        void removeHead();
        void clear();  // the texts
        std::array<TextLabel*, 9> numbers() const;
    };
    void showCard();
    void showNext(const Evolution& evolution, int level);
    void showMaterials(const Evolution& evolution);
    void hideMaterials(const Ref<TextLabel>& because);
    void openMaterialDetails(const ControlButton& slot) const;
    void evolve();
    void EvolveAnimation(const std::string& newName);
    void AbsorbAnimation();

    Evo_Card_Info m_before, m_after;
    std::array<MaterialSlot, 5> m_slots;
    std::array<Ref<Sprite>, 4> m_skills;
    CardStage m_stage;
    PriceLine m_price;
    Ref<TextLabel> m_name, m_takes, m_lastForm, m_evolved;
    Ref<Node> m_arrows, m_beforeSide, m_afterSide;
    Ref<ControlButton> m_evolutionButton;
    bool m_isEvolved = false;  // the page shows the new form until the player leaves
};
