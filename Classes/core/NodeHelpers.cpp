// Small helpers for nodes.
#include "Classes/core/NodeHelpers.h"

#include <functional>
#include <numbers>

#include "engine/action.h"
#include "engine/base/log.h"
#include "engine/director.h"
#include "engine/render_texture.h"
#include "engine/sprite.h"
#include "share/include/client_res_config.h"

namespace {

// Visits the deepest nodes first, and each child after everything below it. The loop runs over a
// copy of the list, so a visit may add or remove children without disturbing it.
void forAllBelow(Node* node, const std::function<void(Node&)>& visit) {
    if (!node)
        return;
    const auto children = node->children();
    for (const Ref<Node>& child : children) {
        forAllBelow(child, visit);
        visit(*child);
    }
}

}  // namespace

// An unknown key is logged but not stopped here: the caller gets an empty name and passes it on to
// the loader.
std::string designerFileOf(const std::string& key) {
    const std::string& file = client_res_config::GetInstance()->FindByKey(key);
    if (file.empty())
        logError("client_res_config.xml has no layout \"%s\"", key);
    return file;
}

Ref<Node> Load_CCBI_File(const std::string& file, DesignerOwner* owner) {
    return readDesignerFile(file, owner);
}

Ref<Sprite> create_sprite(const std::string& key) {
    const std::string& name = client_res_config::GetInstance()->FindByKey(key);
    // A key that the configuration doesn't know is itself taken as the file name, which is why
    // callers can pass either.
    const std::string& file = name.empty() ? key : name;
    return frameByName(file) ? Sprite::fromFrame(file) : Sprite::fromFile(file);
}

void addBackground(Node& screen, const std::string& key) {
    const auto picture = create_sprite(key);
    if (!picture)
        return;
    const Size window = director().designSize();
    picture->setPosition(window.width / 2, window.height / 2);
    screen.addChild(picture, -10);
}

void addBeside(const Node& place, const Ref<Node>& picture) {
    // The position is copied without conversion, which is right only because the picture gets the
    // same parent as `place`. `picture` must not be null.
    picture->setPosition(place.position());
    if (Node* const layout = place.parent())  // null if the layout lacks the node
        layout->addChild(picture);
}

Ref<Node> Get_Cur_Scene_Shot() {
    auto picture = create<RenderTexture>(director().designSize());
    if (Scene* scene = director().runningScene())
        picture->draw(*scene);
    auto sprite = picture->makeSprite();
    sprite->setAnchor({0, 0});
    // 64 of 255 leaves about a quarter of the brightness.
    sprite->setColor({64, 64, 64});
    return sprite;
}

Ref<TextLabel> SetTips(const std::string& text, unsigned size, Point position) {
    auto label = TextLabel::make(text, "Arial", static_cast<float>(size));
    label->setPosition(position);
    return label;
}

Ref<TextLabel> GetVerticalLabel(const std::string& text, const std::string& font, unsigned size,
                                VerticalAlignment alignment) {
    const auto points = static_cast<float>(size);
    const Size line = TextLabel::make(text, font, points)->contentSize();
    const float height = line.width / points * (line.height - points) + line.width;
    return TextLabel::make(text, font, points, {line.height, height}, HorizontalAlignment::centre, alignment);
}

Ref<Animation> MakeAnimation(const std::string& name, float seconds) {
    std::vector<Ref<Frame>> frames = framesInSequence(name);
    if (frames.empty()) {
        logError("can't find %s", name);
        return nullptr;
    }
    // `seconds` is the length of the whole animation: 10 frames in 0.5 seconds show for 0.05 each.
    const float delay = seconds / static_cast<float>(frames.size());
    return create<Animation>(std::move(frames), delay);
}

float GetEngineAngleBetweenTwoPoint(Point a, Point b) {
    // Handled apart, since the slope below would divide by zero. Two equal points give -90.
    if (a.x == b.x)
        return a.y <= b.y ? -90.0f : -270.0f;
    // The arc tangent can't tell opposite directions apart, so the next steps add half turns. From
    // (0, 0), the point (1, 1) gives -45, (-1, 1) gives -135, (-1, -1) gives 45 + 180, so -225,
    // and (1, -1) gives -45 + 180 + 180, so -315.
    float angle = std::atan((a.y - b.y) / (a.x - b.x));
    if (angle < 0 || (a.y == b.y && b.x < a.x))
        angle += std::numbers::pi_v<float>;
    const float degrees = angle * 57.29578f + (a.y > b.y ? 180.0f : 0.0f);
    return -degrees;
}

void SetOpacity_recursion(Node* node, int opacity) {
    forAllBelow(node, [opacity](Node& child) {
        // Only the low eight bits count: 255 stays 255, but 256 becomes 0.
        if (child.takesColour())
            child.setOpacity(opacity & 255);
    });
}

void StopAllAction_recursion(Node* node) {
    forAllBelow(node, [](Node& child) { child.stopAllActions(); });
}

void RunFadeInAction_recursion(Node* node) {
    forAllBelow(node, [](Node& child) { child.runAction(fadeTo(0.2f, 255)); });
}

void RunFadeOutAction_recursion(Node* node) {
    // The nodes stay in the tree at opacity 0. Other actions they are running aren't stopped.
    forAllBelow(node, [](Node& child) { child.runAction(fadeTo(0.2f, 0)); });
}
