// The page where up to five cards are fed to a hero, who gains experience. The page shows the gain and the
// price beforehand.
#pragma once

#include <array>

#include "Classes/core/GetCardProperty.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/screens/growth/Strengthening.h"
#include "Classes/ui/FeedingBench.h"
#include "Classes/ui/Workshop.h"

struct Strengthen;

class StrengLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnStrengResultCallback(StrengthenResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { refresh(); }

private:
    // One attribute before and after feeding.
    struct Row {
        int CardStats::*value;
        const char *nowName, *nextName, *arrowName;
        Ref<TextLabel> now = {}, next = {};
        Ref<Sprite> arrow = {};
    };
    struct Growth {
        int CardStats::*value;
        const char* name;
        Ref<TextLabel> label = {};
    };

    // --- display
    void refresh();
    void choose(std::uint32_t cardId);
    void showNumbers();
    void showCosts();
    void showGrowth(const S_CardConfig& config, int star, int level, int later);
    void showEmpty();
    void showLevel(int level);
    void reachLevel(int level);

    // --- buttons
    void fill();
    void evolve();
    void goBack();
    void strengthen();
    void feed(const Strengthen& meal);

    const CardData* card() const;

    CardData m_shown;  // the hero as shown, before feeding
    CardStage m_stage;
    PriceLine m_price;
    ExperienceBar m_bar;
    FeedingBench m_bench{m_bar};
    std::array<Ref<Sprite>, 4> m_skills;
    Row m_rows[6] = {{&CardStats::life, "life", "afterLife", "lifeGreenArrow"},
                     {&CardStats::attack, "damage", "afterDamage", "damageGreenArrow"},
                     {&CardStats::defence, "defense", "afterDefense", "defenseGreenArrow"},
                     {&CardStats::strength, "streng", "afterStreng", "strengthGreenArrow"},
                     {&CardStats::agile, "quik", "afterQuik", "agilityGreenArrow"},
                     {&CardStats::wisdom, "brains", "afterBrains", "intelligenceGreenArrow"}};
    Growth m_growths[3] = {{&CardStats::strengthGrowth, "addStrength"},
                           {&CardStats::agileGrowth, "addQuick"},
                           {&CardStats::wisdomGrowth, "addBrains"}};
    Arrows m_arrows;
    Ref<Label> m_level;
    Ref<TextLabel> m_name, m_levelText, m_gained, m_missing, m_empty;
};
