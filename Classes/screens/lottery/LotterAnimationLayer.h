// The moment of a draw: it asks the server, and what comes is revealed card by card, the rarest last. Who
// opens it says what to draw (`Classes/ui/DrawStart.h`).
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
        Ref<Sprite> back;  // of the card that lies there
        Ref<TextLabel> name;
    };
    void goOn(SCENE_ID next);

    // --- what is seen, in this order
    void playAnimal();
    void growCrystal();
    void clinkCups();
    void lightRocket();
    void flash(float shownFor);
    void showCard(float shownFor);
    void reveal(const Place& place, const DrawnThing& thing, float wait);
    void shine(Node& ground, Point at);

    const LotterType m_type = drawState().m_lotterType;
    const bool m_isTen = drawState().tenAtOnce;
    std::vector<Place> m_places{m_isTen ? 10u : 1u};
    Ref<Sprite> m_stage;
    Ref<Node> m_crystal;  // waits for the answer, and grows when it is there
    Ref<TextLabel> m_skipTip;
    Ref<Node> m_before;      // all that goes when the cards come
    double m_arrivedAt = 0;  // 0: nothing is there yet
    bool m_isLeaving = false;
};
