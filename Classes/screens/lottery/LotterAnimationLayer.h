// Plays the animation of a draw: sends the request, then reveals the cards one by one. `startDraw`
// (`Classes/ui/DrawStart.h`) opens this page and sets what to draw.
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/core/state/DrawState.h"
#include "Classes/net/IEventObserver.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

struct DrawnThing;

class LotterAnimationLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

    void OnLotterResultCallback(LotteryResponse& reply) override;

private:
    struct Place {
        Ref<Sprite> back;  // the card's back
        Ref<TextLabel> name;
    };
    void goOn(SCENE_ID next);

    // --- the animation's parts, in order
    void playAnimal();
    void growCrystal();
    void clinkCups();
    void lightRocket();
    void flash(float shownFor);
    void showCard(float shownFor);
    void reveal(const Place& place, const DrawnThing& thing, float wait);
    void shine(const Node& card) const;

    const LotterType m_type = drawState().m_lotterType;
    const bool m_isTen = drawState().tenAtOnce;
    std::vector<Place> m_places{m_isTen ? 10u : 1u};
    Ref<Sprite> m_stage;
    Ref<Node> m_crystal;  // floats until the answer arrives, then grows
    Ref<TextLabel> m_skipTip;
    Ref<Node> m_before;      // the pictures that vanish when the cards appear
    double m_arrivedAt = 0;  // seconds of the steady clock; 0: no answer yet
    bool m_isLeaving = false;
};
