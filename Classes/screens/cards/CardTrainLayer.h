// The page where a hero's life, attack and magic attack are trained, with books and for gold or gems.
#pragma once

#include "Classes/core/state/Stay.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/screens/cards/Training.h"
#include "Classes/ui/LevelProgressBar.h"
#include "Classes/ui/Workshop.h"
#include "engine/control_button.h"

// Keeps the player's choice, the widgets of the page and the card as last shown. Hero, attribute
// and type live outside the layer in `stay<Choice>()`, while the layer works on them through
// references. `m_rows` follows the order of `kTrainedAttributes`, so `m_attribute` is an index
// into both.
class CardTrainLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnTrainCardCallback(TrainCardResult& reply) override;
    void OnMyCardsCallBack(MyCards&) override;

private:
    // A `cardId` of 0 means that no hero is chosen. `attribute` is a position in the table, not
    // the id that goes into the request.
    struct Choice {
        std::uint32_t cardId = 0;
        std::size_t attribute = 0;
        e_TrainType type = TRAIN_NORMAL;
    };
    // `bar` is created in `init`, at the place of `barPlace`; the other widgets are bound from the
    // designer file and must be there first.
    struct Row {
        Ref<Sprite> chosen, barPlace, barFrame;
        Ref<ControlButton> button, book;
        Ref<TextLabel> bonus, gain, books;
        Ref<LevelProgressBar> bar;
    };
    void bindRow(Bindings& file, std::size_t index, const char* bonusName);
    std::size_t rowOf(const ControlButton& button) const;
    void choose(std::uint32_t cardId);
    void chooseType(e_TrainType type);
    void showEmpty();
    void showNumbers();
    void showRow(Row& row, const TrainingStep& step) const;
    void growBars(const CardData& before);
    void train();

    // Assigning to one of these three references changes the stored choice itself, not a copy in
    // the layer.
    std::uint32_t& m_cardId = stay<Choice>().cardId;
    std::size_t& m_attribute = stay<Choice>().attribute;
    e_TrainType& m_type = stay<Choice>().type;
    Trainee m_trainee;  // card and books as shown, to compare with the result of a training
    CardStage m_stage;
    PriceLine m_price;
    Ref<CardStrip> m_strip;
    std::array<Row, kTrainedAttributes.size()> m_rows;
    Arrows m_arrows;
    Ref<Sprite> m_normalSign, m_specialSign;
    Ref<TextLabel> m_name, m_typeText, m_priceText, m_purseText, m_chance;
    Ref<ControlButton> m_trainBtn;
};
