// The picture of a card, as a whole card or a small head. Its layers can be coloured, faded and animated
// together.
#pragma once

#include <memory>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/ui/StarControls.h"
#include "engine/flat_picture.h"
#include "share/include/CardConfig.h"

class SuperCard : public Node {
public:
    static constexpr Size kSize{408, 576};  // of a whole card

    explicit SuperCard(int cardConfigId) : m_configId(cardConfigId) {}
    // Shows the back of a card for -1 (an empty place) and for an unknown card.
    static Ref<SuperCard> CreateCard(int cardConfigId, int stars);
    // Null for an unknown card.
    static Ref<SuperCard> CreateHead(int cardConfigId, int stars);

    // Show a fragment of the card in place of the card.
    void ShowBigFragment();
    void ShowHeadFragment(bool special);  // false: only adds the mark of a fragment
    void ShowHeadFragment();              // `special` if the card is blue or purple

    // Run copies of the action: on each layer but the stars, on each star, or on each layer and star.
    void RunActionForEverySpriteWithoutStars(const Ref<Action>& action);
    void RunActionForStars(const Ref<Action>& action);
    void RunActionForEvery(const Ref<Action>& action);
    void SetColor(Color color);
    void setOpacityForEvery(int opacity);

    // Draws a whole card as one picture while nothing in it changes, which is faster.
    void flatten();
    void visit(Canvas& canvas) override;

    Node* GetFigure() const { return childByTag(kImage); }  // the hero on a whole card; null for a head
    Size plateSize() const;                                 // of the plate at the foot of a whole card
    int cardConfigId() const { return m_configId; }

private:
    // The layers' tags, which are also their drawing order.
    enum Layer {
        kBackground = 1,
        kHead,
        kFrame,
        kFragment,
        kImage,
        kCorner,
        kType,
        kStars,
        kBadge = 10,
        kMark
    };

    Node* addLayer(int layer, const Ref<Node>& picture, Point place = {});
    void addFrame(const char* kind, const S_CardConfig& card, Point frame, Point corner, Point type);
    void buildCard(const S_CardConfig& card, int stars);
    void buildHead(const S_CardConfig& card, int stars);
    void showLocked(Point anchor);
    int fragmentQuality() const;
    template <class F>
    void forEveryPicture(F work);

    const int m_configId;
    std::unique_ptr<FlatPicture> m_flat;
    std::vector<Node*> m_layers;  // a member, so that drawing doesn't allocate memory
};
