// A hero's page: numbers, skills, composing the hero from fragments, and buttons that lead to his growth.
// `cardDetailState()` tells which hero the page shows.
#pragma once

#include "Classes/core/state/DetailState.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/SkillPanel.h"
#include "Classes/ui/SuperCard.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "share/include/CardConfig.h"
#include "share/include/CardRecords.h"

class CardInfoLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    // `none`: a page of its own. `card` and `fragment`: read-only parts of other pages, which show a kind of
    // card or its fragment, not the player's own card.
    enum class Panel { none, card, fragment };
    explicit CardInfoLayer(Panel panel = Panel::none) : m_panel(panel) {}

    bool init() override;
    void bind(Bindings& file) override;
    void OnCardComposeResultCallback(CardComposeResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override { updateComposeState(); }

private:
    void bindCompose(Bindings& file);
    void chooseCard();
    const CardData* findCard() const;
    void showWaysToGrow();

    // --- numbers and picture
    void showAttributes();
    void showPicture();

    // --- buttons that lead to other screens
    void goBack();
    void strengthen();
    void decompose();
    void transform();

    // --- composing the hero from fragments
    void updateComposeState();
    void askToCompose();
    void ComposeAnimation(const CardData& card);
    void flyToPlace(const CardData& card);

    struct Fragments {
        int needed = 0, special = 0, universal = 0;
        int usable() const { return std::min(needed, special + universal); }
    };
    Fragments fragments() const;

    const Panel m_panel;
    const CardDetailState m_state = cardDetailState();
    const S_CardConfig* m_config = nullptr;  // set during `init` only
    CardData m_card;
    bool m_composing = false;

    SkillPanel m_skills;
    Ref<Sprite> m_headPic, m_star2_sprite;
    Ref<TextLabel> m_name, m_level, m_life, m_attrack, m_defense, m_skillDefense, m_firstHand, m_fighting,
        m_useDes, m_useText, m_power, m_agile, m_intelligence, m_addPower, m_agileAdd, m_addIntelligence;
    Ref<TextLabel> m_is_active_label, m_fragment_desc_label, m_fragment_label, m_star2_text1, m_star2_text2,
        m_monster_text;
    Ref<ControlButton> m_exchange_btn, m_transformBtn;
    Ref<Node> m_composeGround, m_facts, m_exchangeBack, m_exchangeText;
    std::vector<Ref<Node>> m_waysToGrow, m_wayBack;
};
