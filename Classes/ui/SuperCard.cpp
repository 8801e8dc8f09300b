// The picture of a card.
#include "Classes/ui/SuperCard.h"

#include <algorithm>

#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/base/log.h"
#include "engine/frames.h"
#include "share/include/client_res_config.h"

namespace {

// Builds a card or a head from tagged layers, and later finds the layers again by those tags to
// colour, fade, animate or draw them. `CreateCard` and `CreateHead` look up the card's entry and
// pass it to `buildCard` or `buildHead`, which add pictures through `addLayer`. Stars are a layer
// with sprites of its own, so methods that change all pictures treat them separately. The fragment
// methods change a finished card and therefore come after its creation.
constexpr int kMostStars = 5;

Ref<Node> resource(const char* key) {
    return Sprite::fromFile(client_res_config::GetInstance()->FindByKey(key));
}

Ref<Node> numbered(const char* format, const char* kind, int number) {
    return create_sprite(formatText(format, kind, number));
}

// The id -1 stands for an empty place and isn't looked up. Callers must expect null.
const S_CardConfig* configOf(int id) {
    return id == -1 ? nullptr : CardConfig::GetInstance()->FindCardConfig(id);
}

// The plate at the card's foot has room for three stars; more are drawn smaller and closer together.
Ref<Node> starsOnPlate(int stars) {
    constexpr int kRoomy = 3;
    return stars <= kRoomy ? create<StarControls>("card_star_png", stars)
                           : create<StarControls>("card_star_png", stars, true, -7, 0.7f);
}

}  // namespace

Ref<SuperCard> SuperCard::CreateCard(int cardConfigId, int stars) {
    auto card = create<SuperCard>(cardConfigId);
    // Both cases without an entry show the back, but with different anchors: an empty place hangs
    // the picture by the middle of its lower edge, an unknown card by its centre.
    if (const S_CardConfig* config = configOf(cardConfigId))
        card->buildCard(*config, stars);
    else
        card->showLocked(cardConfigId == -1 ? Point{0.5f, 0} : Point{0.5f, 0.5f});
    return card;
}

Ref<SuperCard> SuperCard::CreateHead(int cardConfigId, int stars) {
    const S_CardConfig* const config = configOf(cardConfigId);
    if (!config)
        return nullptr;
    auto head = create<SuperCard>(cardConfigId);
    head->buildHead(*config, stars);
    return head;
}

// The layer number serves as drawing order and as tag, which is what `childByTag` relies on. A
// missing picture just leaves its layer out, so callers needn't check. The returned pointer is
// valid as long as the child stays in the card.
Node* SuperCard::addLayer(int layer, const Ref<Node>& picture, Point place) {
    if (!picture)
        return nullptr;
    picture->setPosition(place);
    addChild(picture, layer, layer);
    return picture;
}

// The names are put together from kind, quality and type: "image" with quality 4 gives
// card_image_frame_Q4.png.
void SuperCard::addFrame(const char* kind, const S_CardConfig& card, Point frame, Point corner, Point type) {
    addLayer(kFrame, numbered("card_%s_frame_Q%d.png", kind, card.m_quality), frame);
    addLayer(kCorner, numbered("card_%s_corner_Q%d.png", kind, card.m_quality), corner);
    addLayer(kType, numbered("card_%s_corner_icon_%d.png", kind, card.m_type), type);
}

void SuperCard::buildCard(const S_CardConfig& card, int stars) {
    // The frames of these sheets show the light and the edge of a whole card. Without the sheets, `addFrame`
    // would find files of the same names, which show only the card's foot.
    loadSheet("card_image_frame.plist");
    loadSheet("card_image_corner.plist");
    if (!card.m_image_bg.empty())
        addLayer(kBackground, Sprite::fromFile(card.m_image_bg));
    addFrame("image", card, {0, -237}, {0, -243}, {-70, -242});
    // The card takes its size from the figure before the scale of 1.2 is counted. Without a figure
    // the size stays as it was.
    if (Node* const figure = addLayer(kImage, Sprite::fromFile(card.m_image))) {
        figure->setScale(1.2f);
        setContentSize(figure->contentSize());
    }
    // More than five stars are drawn as five. Without stars, the corner layer changes to the plain
    // edge and moves to the card's centre, but only if that picture could be set; otherwise it
    // keeps its place at the foot.
    if (stars > 0)
        addLayer(kStars, starsOnPlate(std::min(stars, kMostStars)), {-22, -265});
    else if (auto* const edge = child<Sprite>(kCorner))  // without stars, the edge has no plate for them
        if (edge->setFile(formatText("card_image_plain_Q%d.png", card.m_quality)))
            edge->setPosition(0, 0);
}

void SuperCard::buildHead(const S_CardConfig& card, int stars) {
    if (!card.m_icon_bg.empty())
        addLayer(kBackground, Sprite::fromFile(card.m_icon_bg));
    addLayer(kHead, Sprite::fromFile(card.m_icon));
    addFrame("icon", card, {}, {}, {});
    // Added even for 0 stars, as an empty layer, so later calls for the stars find it and do
    // nothing.
    addLayer(kStars, create<StarControls>("card_icon_star_png", std::min(stars, kMostStars)), {-32, -39});
    if (card.m_recommend != 0)
        addLayer(kBadge, create_sprite("tuijian_png"));
}

void SuperCard::showLocked(Point anchor) {
    setContentSize({114, 220});
    if (const auto picture = resource("card_image_noopen_png")) {
        // The picture gets none of the layers' tags, so `GetFigure` gives null for a card's back.
        picture->setAnchor(anchor);
        addChild(picture, 0);
    }
}

// --- drawing

void SuperCard::flatten() {
    constexpr float kRim = 4;  // a transparent margin keeps the edge smooth
    // 408 by 576 with 4 on each side becomes 416 by 584. The rectangle starts at (-208, -292),
    // since the layers are placed around the card's centre.
    constexpr Size kWhole{kSize.width + 2 * kRim, kSize.height + 2 * kRim};
    m_flat = std::make_unique<FlatPicture>(Rect{{-kWhole.width / 2, -kWhole.height / 2}, kWhole});
}

// Only the card's own layers are drawn as one picture. Other children, such as a hero's life bar, are drawn
// above that picture.
void SuperCard::visit(Canvas& canvas) {
    if (!m_flat)
        return Node::visit(canvas);
    if (!isVisible())
        return;
    const Transform before = canvas.transform();
    // `Node::visit` is bypassed for a flat card, so the card's own transform is applied here. It
    // is taken back at the end, or whatever is drawn next would be shifted.
    canvas.setTransform(before * toParent());
    // Tags 1 to 8 go into the flat picture. The badge (10) and the mark (11) are beyond that range
    // and are drawn afterwards, one by one.
    const auto isLayer = [](const Node& node) { return node.tag() >= kBackground && node.tag() <= kStars; };
    // The pointers are only borrowed from the children, so the list is filled anew for each
    // drawing.
    m_layers.clear();
    for (const Ref<Node>& child : children())
        if (isLayer(*child))
            m_layers.push_back(child);
    m_flat->draw(canvas, m_layers);
    for (const Ref<Node>& child : children())
        if (!isLayer(*child))
            child->visit(canvas);
    canvas.setTransform(before);
}

// --- fragments

int SuperCard::fragmentQuality() const {
    const S_CardConfig* const card = configOf(m_configId);
    // The result 0 tells the callers to leave the card as it is.
    return report(card && (card->m_quality == 3 || card->m_quality == 4),
                  "cards of quality 3 and 4 have fragments")
               ? card->m_quality
               : 0;
}

void SuperCard::ShowBigFragment() {
    const int quality = fragmentQuality();
    if (quality == 0)
        return;
    // Multiplies the present scale, so a second call would shrink the card again, to 0.64 of its
    // first size.
    setScale(scaleX() * 0.8f, scaleY() * 0.8f);
    if (Node* const figure = GetFigure())
        figure->setOpacity(76);
    // This layer lies below the figure, which is why the figure is made faint first.
    addLayer(kFragment,
             CreateAnimation(LookupAnimationConfigByName(formatText("image_special_fragment_Q%d", quality))));
}

void SuperCard::ShowHeadFragment() {
    const S_CardConfig* const card = configOf(m_configId);
    // Checks the quality beforehand, so a card of another quality gets the general mark instead of
    // a report from `fragmentQuality`.
    ShowHeadFragment(card && (card->m_quality == 3 || card->m_quality == 4));
}

void SuperCard::ShowHeadFragment(bool special) {
    if (!special) {
        addLayer(kMark, resource("card_icon_fragment_universal_png"));
        return;
    }
    const int quality = fragmentQuality();
    if (quality == 0)
        return;
    if (Node* const figure = childByTag(kHead))
        figure->setOpacity(128);
    addLayer(kMark,
             CreateAnimation(LookupAnimationConfigByName(formatText("head_special_fragment_Q%d", quality))));
}

// --- all layers together

template <class F>
void SuperCard::forEveryPicture(F work) {
    // Goes through a copy of the list, so `work` may add or remove children. Children with tags
    // outside 0 to 11, such as those added by other code, are left alone.
    for (const Ref<Node>& child : std::vector<Ref<Node>>(children()))
        if (child->tag() >= 0 && child->tag() <= kMark && child->tag() != kStars)
            work(*child);
}

void SuperCard::RunActionForEverySpriteWithoutStars(const Ref<Action>& action) {
    forEveryPicture([&](Node& picture) { picture.runAction(action->copy()); });
}

void SuperCard::RunActionForStars(const Ref<Action>& action) {
    if (auto* stars = child<StarControls>(kStars))
        stars->RunActionForEveryStar(action);
}

void SuperCard::RunActionForEvery(const Ref<Action>& action) {
    RunActionForEverySpriteWithoutStars(action);
    RunActionForStars(action);
}

void SuperCard::SetColor(Color color) {
    forEveryPicture([&](Node& picture) { picture.setColor(color); });
    if (auto* stars = child<StarControls>(kStars))
        stars->setStarColor(color);
}

void SuperCard::setOpacityForEvery(int opacity) {
    // Sets the same opacity on all layers, so it also overrides the faint figure of a fragment.
    forEveryPicture([&](Node& picture) { picture.setOpacity(opacity); });
    if (auto* stars = child<StarControls>(kStars))
        stars->setStarOpacity(opacity);
}

Size SuperCard::plateSize() const {
    const Node* const plate = childByTag(kFrame);
    // A plate 200 high counts as 150. Without a frame layer, as on a card's back, the whole
    // content size is returned.
    return plate ? Size{plate->contentSize().width, plate->contentSize().height - 50} : contentSize();
}
