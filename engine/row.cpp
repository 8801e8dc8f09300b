// Children side by side.
#include "engine/row.h"

namespace engine {
namespace {

// Hidden children and empty texts take no space.
bool takesRoom(const Node& child) {
    return child.isVisible() && child.contentSize().width > 0;
}

}  // namespace

Row::Row() {
    setAnchor({0.5f, 0.5f});
    startUpdates();
}

Size Row::contentSize() const {
    Size size;
    for (const Ref<Node>& child : children())
        if (takesRoom(*child)) {
            const Size own = child->boundingBox().size();
            size.width += own.width + (size.width > 0 ? m_gap : 0);
            size.height = std::max(size.height, own.height);
        }
    return size;
}

void Row::layOut() {
    const Size size = contentSize();
    float x = 0;
    for (const Ref<Node>& child : children())
        if (takesRoom(*child)) {
            const Rect box = child->boundingBox();
            const Point move{x - box.x, (size.height - box.height) / 2 - box.y};
            if (move.length() > 0.01f)  // not for rounding errors: a node that moves is drawn less sharply
                child->setPosition(child->position() + move);
            x += box.width + m_gap;
        }
}

// Places the children again after `update`, since a text may have changed later in the frame.
void Row::visit(Canvas& canvas) {
    layOut();
    Node::visit(canvas);
}

}  // namespace engine
