// Small helpers for nodes, shared by the screens.
#pragma once

#include <string>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/frames.h"
#include "engine/label.h"
#include "engine/sprite.h"

// Loads the layout of a resource key and adds it to `owner`; null if there is no such layout.
template <class Owner>
Ref<Node> loadDesignerFile(Owner& owner, const std::string& key);
Ref<Node> Load_CCBI_File(const std::string& file, DesignerOwner* owner = nullptr);
// Makes the picture of a resource key or a file name, from a loaded frame of that name if there is one.
Ref<Sprite> create_sprite(const std::string& key);

// Adds a picture behind a whole screen.
void addBackground(Node& screen, const std::string& key = "tiao_back_png");
// A darkened picture of the running scene.
Ref<Node> Get_Cur_Scene_Shot();
Ref<TextLabel> SetTips(const std::string& text, unsigned size, Point position);
// Sets the text; does nothing if the layout lacks the label.
inline void write(Label* label, const std::string& text) {
    if (label)
        label->setText(text);
}
// Adds a picture to a layout, at the place of one of its nodes.
void addBeside(const Node& place, const Ref<Node>& picture);
// A text from top to bottom, one character a line.
Ref<TextLabel> GetVerticalLabel(const std::string& text, const std::string& font, unsigned size,
                                VerticalAlignment alignment);
// Makes an animation of the loaded frames name0001.png, name0002.png, ...; null if there are none.
Ref<Animation> MakeAnimation(const std::string& name, float seconds);
// The rotation, in degrees clockwise, by which a picture drawn facing right points from `a` to `b`.
float GetEngineAngleBetweenTwoPoint(Point a, Point b);

// --- applied to all nodes below `node`, but not to `node`
void SetOpacity_recursion(Node* node, int opacity);
void StopAllAction_recursion(Node* node);
void RunFadeInAction_recursion(Node* node);
void RunFadeOutAction_recursion(Node* node);

std::string designerFileOf(const std::string& key);
template <class Owner>
Ref<Node> loadDesignerFile(Owner& owner, const std::string& key) {
    const Ref<Node> root = Load_CCBI_File(designerFileOf(key), &owner);
    if (root)
        owner.addChild(root);
    return root;
}

// Part of the fixed interface, though the game doesn't call them: `Get_Cur_Scene_Shot`, `GetVerticalLabel`.
