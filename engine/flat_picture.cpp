// Caches the drawing of several nodes as one picture.
#include "engine/flat_picture.h"

#include <bit>
#include <cmath>

#include "engine/canvas.h"
#include "engine/director.h"
#include "engine/render_texture.h"

namespace engine {
namespace {

constexpr int kStill = 2;         // drawings without a change before the picture is made
constexpr float kReserve = 1.3f;  // the picture gets more pixels than needed, since the nodes may grow
constexpr float kSharp = 1.15f;   // enlarged further, the picture would blur: the nodes are drawn instead

void mix(std::size_t& look, std::size_t value) {
    look = (look ^ value) * 0x100000001b3u;
}

// Mixes places, sizes, colours, pictures and texts of a subtree's nodes into the hash `look`.
void mixLook(std::size_t& look, const Node& node) {
    const Transform& t = node.toParent();
    for (const float value : {t.a, t.b, t.c, t.d, t.tx, t.ty})
        mix(look, std::bit_cast<std::uint32_t>(value));
    const Color color = node.color();
    mix(look, static_cast<std::size_t>(node.isVisible()) << 32 |
                  static_cast<std::size_t>(node.opacity()) << 24 | static_cast<std::size_t>(color.red) << 16 |
                  static_cast<std::size_t>(color.green) << 8 | color.blue);
    const Size size = node.contentSize();
    mix(look, std::bit_cast<std::uint32_t>(size.width));
    mix(look, std::bit_cast<std::uint32_t>(size.height));
    mix(look, std::bit_cast<std::size_t>(&node));
    mix(look, node.look());
    for (const Ref<Node>& child : node.children())
        mixLook(look, *child);
}

struct Group : Node {
    Group(const std::vector<Node*>& nodes, Point corner) : nodes(nodes), corner(corner) {}
    void visit(Canvas& canvas) override {
        canvas.setTransform({1, 0, 0, 1, -corner.x, -corner.y});
        for (Node* const node : nodes)
            node->visit(canvas);
    }
    const std::vector<Node*>& nodes;
    const Point corner;
};

}  // namespace

FlatPicture::FlatPicture(const Rect& bounds) : m_bounds(bounds) {}
FlatPicture::~FlatPicture() = default;

void FlatPicture::draw(Canvas& canvas, const std::vector<Node*>& nodes) {
    std::size_t look = 0;
    for (const Node* const node : nodes)
        mixLook(look, *node);
    const Transform& t = canvas.transform();
    const float scale = std::sqrt(std::abs(t.a * t.d - t.b * t.c)) * director().pixelsPerPoint();
    if (look != m_look) {
        m_look = look;
        m_still = 0;
        m_picture = nullptr;
    } else if (!m_picture && ++m_still >= kStill && scale > 0.01f) {
        m_picture = create<RenderTexture>(m_bounds.size(), scale * kReserve);
        m_picture->draw(*create<Group>(nodes, m_bounds.corner()));
        m_scale = scale * kReserve;
    }
    if (!m_picture || scale > m_scale * kSharp || m_picture->texture()->isLost()) {
        for (Node* const node : nodes)
            node->visit(canvas);
        if (m_picture && m_picture->texture()->isLost())
            m_picture = nullptr;
        return;
    }
    const Texture& texture = *m_picture->texture();
    const Size size = texture.size();
    canvas.drawQuad(texture, makeQuad(m_bounds, {0, size.height, size.width, -size.height}, size, {}, 255));
}

}  // namespace engine
