// The ring of cards.
#include "Classes/ui/Carousel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Classes/core/Colours.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/TeamManager.h"
#include "Classes/ui/SuperCard.h"
#include "engine/action.h"
#include "engine/label.h"
#include "engine/touch.h"
#include "share/include/LocaleConfig.h"
#include "share/include/Numbers.h"
#include "share/include/UnlockLevels.h"

namespace {

// The ring has `kSamples` positions (samples), 0.01 radians apart. `kFront` is the one in front.
constexpr int kSamples = 629, kFront = 157;
// In samples: a touch that moves no further than `kTap` is a tap; after a drag beyond `kTurns` the ring turns
// on to the next member in that direction.
constexpr int kTap = 4, kTurns = 20;
constexpr float kSettling = 300;  // samples a second
// Tag of the text on an empty place. setNodeChildrenColor skips it, so shading the ring doesn't
// replace the label's own colour.
constexpr int kSlotLabel = 1002034;

// In C++ % keeps the sign: -3 % 629 is -3, which the addition turns into 626. A negative sample
// would index outside m_samples.
int wrap(int sample) {
    return (sample % kSamples + kSamples) % kSamples;
}

}  // namespace

Ref<Carousel> Carousel::create(Size view, Point centre, float horizontalRadius, float verticalRadius,
                               unsigned places) {
    return engine::create<Carousel>(view, centre, horizontalRadius, verticalRadius, places);
}

Carousel::Carousel(Size view, Point centre, float horizontalRadius, float verticalRadius, unsigned places)
    : m_centre(centre), m_radius{horizontalRadius, verticalRadius}, m_view(view), m_places(places) {
    setContentSize(view);
    // Subtracts in a signed type, so that more extra than places gives 0 and not a huge unsigned
    // number. With 5 places and 3 extra, 2 are locked.
    m_locked = std::max(0, toInt(static_cast<long long>(places) - g_my_player_info.extra));
    for (int i = 0; i < kSamples; ++i) {
        // Sample 157 lies at -π + 1.57, almost exactly -π/2, the lowest point of the ellipse;
        // hence kFront. From there, higher samples lead to the right.
        const double angle = -std::numbers::pi + i * 0.01;
        m_samples.push_back({centre.x + horizontalRadius * static_cast<float>(std::cos(angle)),
                             centre.y + verticalRadius * static_cast<float>(std::sin(angle))});
    }
    listenToTouches(2, true);
}

// Empties the ring, so a carousel that is entered again needs its members added anew.
void Carousel::onExit() {
    removeAllChildren();
    m_members.clear();
    stopUpdates();
    m_isSettling = false;
    m_finger = -1;
    m_pending = m_middle = m_target = 0;
    Layer::onExit();
}

// --- members

void Carousel::addMemberWithCardId(int id, bool isKind, int stars, int level, bool showsLevel) {
    // The node is made before the member joins the list; makeEmptyPlace relies on that when it
    // counts the places left. A full ring ignores further members.
    if (m_members.size() < m_places)
        add({.id = id, .node = id == -1 ? makeEmptyPlace() : makeCard(id, isKind, stars, level, showsLevel)});
}

void Carousel::addMemberWithNormalSprite(const Ref<Sprite>& sprite) {
    if (!sprite || m_members.size() >= m_places)
        return;
    sprite->setAnchor({sprite->anchor().x, 0});
    add({.id = sprite->tag(), .node = sprite, .isPlain = true});
}

void Carousel::add(Member member) {
    addChild(member.node);
    m_members.push_back(std::move(member));
    updateMemberPosition();
}

void Carousel::removeMember(int id) {
    const auto member = std::ranges::find(m_members, id, &Member::id);
    if (member == m_members.end())
        return;
    removeChild(member->node);
    m_members.erase(member);
    // Keeps the index valid in the shorter list. The inner max covers a ring that is now empty,
    // where the upper bound would be -1.
    m_middle = std::clamp(m_middle, 0, std::max(0, memberCount() - 1));
    m_target = m_middle;
    m_pending = 0;  // ends a turn that is under way
    updateMemberPosition();
}

Ref<Node> Carousel::makeEmptyPlace() {
    auto slot = SuperCard::CreateCard(-1, 0);
    // Counts the place being made as well. With 5 empty places, 2 of them locked, the first three
    // see 5, 4 and 3 and invite a tap. The fourth sees 2, which equals m_locked, and lowers it to
    // 1, so the fifth matches too.
    const int left = static_cast<int>(m_places - m_members.size());
    Ref<TextLabel> label;
    if (left != m_locked) {
        label = TextLabel::make(LocalizedText("tap_to_chose_member"), "Helvetica", 25);
        label->runAction(forever(sequence({fadeOut(1.5f), fadeIn(1.5f)})));
    } else if (m_locked >= 1 && m_locked <= 4) {
        label = TextLabel::make(
            formatText(LocalizedText("Until_X_Level_open"), g_unlock_team_slot_level[5 - m_locked]),
            "Helvetica", 25, {}, HorizontalAlignment::centre);
        label->setColor(colours::bad);
        --m_locked;
    }
    if (label) {
        label->setPositionY(60);
        slot->addChild(label, 100, kSlotLabel);
    }
    return slot;
}

Ref<Node> Carousel::makeCard(int id, bool isKind, int stars, int level, bool showsLevel) const {
    int kind = id;
    // A card that the player holds overrides the stars and level passed in. With isKind, or if the
    // id isn't found, the id itself serves as the config id and the arguments stand.
    if (const CardData* held =
            isKind ? nullptr : my_card_data_manager.GetByID(static_cast<std::uint32_t>(id))) {
        kind = static_cast<int>(held->configId);
        stars = static_cast<int>(held->star);
        level = static_cast<int>(held->level);
    }
    auto card = SuperCard::CreateCard(kind, stars);
    // Anchors the card at its lower edge.
    setNodeChildrenAnchorPointY(*card, 0);
    constexpr struct {
        int layer;
        Point offset;
    } kOffsets[] = {{8, {1, 276}}, {3, {1, 240}}, {6, {0, 243}}, {7, {1, 270}}};
    for (const auto& [layer, offset] : kOffsets)
        if (Node* const part = card->childByTag(layer))
            part->setPosition(part->position() + offset);

    const OneTeam& team = g_team_manager.getZeroRejectNowTeam();
    if (!showsLevel || team.members.empty())
        return card;
    const auto label = BitmapLabel::make(formatText("LV%d", level), "lv123.fnt");
    if (!label)
        return card;
    label->setPositionY(-label->contentSize().height / 2);
    card->addChild(label, 100);
    const auto captain =
        static_cast<int>(team.leaderCardId) == id ? create_sprite("my_captain_png") : nullptr;
    if (captain) {
        // Leaves 5 points between the two if both are anchored at their centres: a label 60 wide
        // and a sprite 30 wide give -30 - 15 - 5 = -50.
        captain->setPosition(-label->contentSize().width / 2 - captain->contentSize().width / 2 - 5,
                             label->position().y + 8);
        card->addChild(captain, 100);
    }
    return card;
}

// --- the ring

void Carousel::updateMemberPosition() {
    // A lone member goes to the front; otherwise the first keeps its sample and the others follow
    // it. The distance depends on the places, not the members: with 5 places it is 629 / 5 = 125,
    // so three members stand at 157, 282 and 407 and leave a gap.
    for (std::size_t i = 0; i < m_members.size(); ++i) {
        if (i > 0)
            m_members[i].sample = wrap(m_members[i - 1].sample + kSamples / static_cast<int>(m_places));
        else if (m_members.size() == 1)
            m_members[i].sample = kFront;
        place(m_members[i]);
    }
}

void Carousel::updateMemberOffset(int steps) {
    for (Member& member : m_members) {
        member.sample = wrap(member.sample + steps);
        place(member);
    }
}

void Carousel::place(Member& member) {
    const Point at = m_samples[static_cast<std::size_t>(member.sample)];
    // Runs from 1 at the front to m_smallest at the back: with 0.2, the back gives -2 * 0.8 * 0.5
    // + 1 = 0.2. The vertical radius must not be 0.
    const float nearness = (m_centre.y - m_radius.y - at.y) / m_radius.y * (1 - m_smallest) * 0.5f + 1;
    member.node->setPosition(at);
    member.node->setZ(static_cast<int>(1136 - at.y));
    member.node->setScale(nearness * 0.8f);
    // The front gives 192 + 64 = 256, which would wrap to 0, black, in a byte without the clamp.
    const auto grey = static_cast<std::uint8_t>(std::clamp(static_cast<int>(nearness * 192 + 64), 0, 255));
    if (member.node->takesColour())
        member.node->setColor({grey, grey, grey});
    else
        setNodeChildrenColor(*member.node, {grey, grey, grey});
}

int Carousel::neighbour(int step) const {
    // Adding the count once keeps a step back from index 0 positive: with 5 members, (0 - 1 + 5) %
    // 5 = 4. In turn() m_middle cancels out, so a turn ordered during another counts on from the
    // target.
    return memberCount() == 0 ? 0 : (m_middle + step + memberCount()) % memberCount();
}

// The steps that bring a member to the front, the shorter way round.
int Carousel::toFront(int index) const {
    const int steps = wrap(kFront - m_members[static_cast<std::size_t>(index)].sample);
    // Sample 282 is 125 past the front; wrap makes that 504, more than half the ring, so the
    // result is -125. Results lie between -314 and 314.
    return steps > kSamples / 2 ? steps - kSamples : steps;
}

// The foremost member at this point, or -1.
int Carousel::memberAt(Point point) const {
    int found = -1;
    for (int i = 0; i < memberCount(); ++i) {
        const Node& node = *memberNode(i);
        if (found >= 0 && node.z() < memberNode(found)->z())
            continue;
        // A card's size is that of its bottom layer; the figure on it may be larger.
        const bool isCard = !m_members[static_cast<std::size_t>(i)].isPlain && !node.children().empty();
        const Size size = (isCard ? *node.children().front() : node).contentSize() * node.scale();
        if (Rect({node.position().x - size.width / 2, node.position().y}, size).contains(point))
            found = i;
    }
    return found;
}

// --- dragging

bool Carousel::touchBegan(Touch& touch) {
    // Refuses a second finger, and a touch during an animated turn. A ring that is merely settling
    // can be caught.
    if (m_finger >= 0 || m_members.empty() || m_pending != 0 ||
        !Rect({}, m_view).contains(touch.point(*this)))
        return false;
    m_finger = touch.finger();
    m_isDrag = false;
    m_dragged = 0;
    m_left = 0;
    if (m_isSettling && std::abs(toFront(m_target)) < std::abs(toFront(m_middle)))
        rest();  // the target is nearer to the front than the old middle member, so it becomes the middle one
    aimAt(m_middle);
    m_isSettling = false;
    stopUpdates();
    return true;
}

void Carousel::touchMoved(Touch& touch) {
    if (touch.finger() != m_finger || m_members.empty())
        return;
    if (const Point last = touch.previous(*this); Rect({}, m_view).contains(last)) {
        // A full turn takes a drag of 6 horizontal radii. With a radius of 200 a step is 1.9
        // points, so 5 points give 2 steps and about 1.2 stay in m_left; without that remainder a
        // slow drag would not turn the ring.
        const float pointsAStep = m_radius.x * 6 / kSamples;
        m_left += touch.point(*this).x - last.x;
        const int steps = static_cast<int>(m_left / pointsAStep);
        m_left -= static_cast<float>(steps) * pointsAStep;
        m_dragged += steps;
        updateMemberOffset(steps);
    }
    // Stays set for the rest of the touch, so a drag back to the start isn't taken for a tap. It
    // has to be tested before m_dragged is reset below.
    m_isDrag = m_isDrag || std::abs(m_dragged) > kTap;
    // A neighbour that has reached the front becomes the middle member.
    const int way = m_dragged > 0 ? 1 : -1, next = neighbour(-way);
    // A drag to the right brings the previous member forward. With 5 full places it has 125
    // samples to go at first, and 0 or less on arrival. The lower bound rules out a member on the
    // far side: with two places the other one rests at 471 and gives -314.
    if (const int left = toFront(next) * way; m_dragged != 0 && left <= 0 && left > -kFront) {
        m_middle = next;
        aimAt(next);
        m_dragged = 0;
    }
}

void Carousel::touchEnded(Touch& touch) {
    if (touch.finger() != m_finger)
        return;
    m_finger = -1;
    if (m_members.empty())
        return;
    // A touch that caught the ring more than kTap from rest is no tap, even if the finger stayed
    // still.
    const int tapped = m_isDrag || std::abs(toFront(m_middle)) > kTap ? -1 : memberAt(touch.point(*this));
    const Member& member = m_members[static_cast<std::size_t>(m_middle)];
    if (tapped < 0 || (tapped == m_middle && (member.isPlain || !m_delegate)))
        return settle();
    updateMemberOffset(toFront(m_middle));  // undoes the small movement of the tap
    if (tapped == m_middle)
        m_delegate->memberNodeTouched(member.id, static_cast<unsigned>(m_middle));
    else
        setMiddleMember(tapped, true);
}

void Carousel::touchCancelled(Touch& touch) {
    if (touch.finger() != m_finger)
        return;
    m_finger = -1;
    if (!m_members.empty())
        settle();
}

void Carousel::aimAt(int index) {
    if (std::exchange(m_target, index) != index && m_delegate)
        m_delegate->turnsTo(m_members[static_cast<std::size_t>(index)].id, static_cast<unsigned>(index));
}

// Turns the ring further, or back, until a member is in front.
void Carousel::settle() {
    // Let go after 21 samples to the right, the ring goes on to the previous member; after 20 it
    // returns to the middle one.
    aimAt(std::abs(m_dragged) > kTurns ? neighbour(m_dragged > 0 ? -1 : 1) : m_middle);
    m_isSettling = true;
    m_elapsed = 0;
    startUpdates();
}

void Carousel::autoMove(float seconds) {
    const int distance = toFront(m_target);
    if (distance == 0 || !m_isSettling)
        return rest();
    m_elapsed += seconds;
    // Turns by whole samples and carries the unused time over: 0.004 s gives 1.2, so one step, and
    // 0.2 / 300 s remains. The clamp below prevents overshooting, and the frame after arrival
    // finds distance 0 and rests.
    const int steps = static_cast<int>(m_elapsed * kSettling);
    m_elapsed -= static_cast<float>(steps) / kSettling;
    updateMemberOffset(std::clamp(distance, -steps, steps));
}

// Needs at least one member. The updates stop before the delegate is told, so a turn that the
// delegate starts in that call keeps running.
void Carousel::rest() {
    m_isSettling = false;
    m_middle = m_target;
    stopUpdates();
    const int id = m_members[static_cast<std::size_t>(m_middle)].id;
    if (m_delegate)
        m_delegate->middleMemberChanged(id, static_cast<unsigned>(m_middle));
}

// --- turning by itself

void Carousel::setMiddleMember(int index, bool animated) {
    // Compares with the target, not the middle member, so asking again for the member that is
    // already on its way doesn't restart the turn.
    if (index < 0 || index >= memberCount() || index == m_target)
        return;
    const int steps = toFront(index);
    aimAt(index);
    m_finger = -1;  // a finger that still rests on the ring doesn't hold it any more
    m_isSettling = false;
    m_pending = 0;
    if (animated && steps != 0) {
        m_pending = steps;
        m_elapsed = -1;  // the first frame's time doesn't count: it passed before the turn
        // Each frame is computed from these starting samples, so rounding doesn't add up over the
        // turn.
        m_from.clear();
        for (const Member& member : m_members)
            m_from.push_back(member.sample);
        startUpdates();
        return;
    }
    updateMemberOffset(steps);
    m_middle = index;
    if (m_delegate)
        m_delegate->middleMemberChanged(m_members[static_cast<std::size_t>(index)].id,
                                        static_cast<unsigned>(index));
}

void Carousel::update(float seconds) {
    if (m_members.empty())
        return stopUpdates();
    if (m_pending == 0)
        return autoMove(seconds);
    m_elapsed = m_elapsed < 0 ? 0 : m_elapsed + seconds;
    // The duration follows the distance: 125 steps take 125 / 629 = 0.2 s, and after 0.1 s 62 of
    // them are done. m_pending isn't 0 here, so the division below is defined.
    const float whole = static_cast<float>(std::abs(m_pending)) / kSamples;  // at one full turn a second
    const float part = std::clamp(m_elapsed / whole, 0.0f, 1.0f);
    for (std::size_t i = 0; i < m_members.size() && i < m_from.size(); ++i) {
        m_members[i].sample = wrap(m_from[i] + static_cast<int>(static_cast<float>(m_pending) * part));
        place(m_members[i]);
    }
    if (part < 1)
        return;
    m_pending = 0;
    stopUpdates();
    m_middle = m_target;
    updateMemberOffset(kFront - m_members[static_cast<std::size_t>(m_middle)].sample);
    if (m_delegate)
        m_delegate->middleMemberChanged(m_members[static_cast<std::size_t>(m_middle)].id,
                                        static_cast<unsigned>(m_middle));
}

void setNodeChildrenAnchorPointY(Node& node, float y) {
    for (const Ref<Node>& child : node.children()) {
        setNodeChildrenAnchorPointY(*child, y);
        child->setAnchor({child->anchor().x, y});
    }
}

void setNodeChildrenColor(Node& node, Color color) {
    for (const Ref<Node>& child : node.children())
        if (child->tag() != kSlotLabel) {
            setNodeChildrenColor(*child, color);
            if (child->takesColour())
                child->setColor(color);
        }
}
