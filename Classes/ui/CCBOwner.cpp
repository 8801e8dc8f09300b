// A page that demonstrates layout files.
#include "Classes/ui/CCBOwner.h"

#include "Classes/core/NodeHelpers.h"

// Loads a layout with this page as its owner, so that bind can connect the named nodes and the two
// button callbacks, which both end in show. The members are empty until a load succeeds, and show
// needs them.
bool CCBOwner::LoadCCBFile(const std::string& file) {
    const Ref<Node> root = Load_CCBI_File(file, this);
    if (root)
        addChild(root);
    return root != nullptr;
}

void CCBOwner::bind(Bindings& file) {
    file.member("SpriteVar", m_sprite);
    file.member("BitmapLabelVar", m_bitmapLabel);
    file.member("TextLabelVar", m_textLabel);
    file.member("ImageItemVar", m_imageItem);
    file.member("ControlButtonVar", m_controlButton);
    file.button("OnImageItemClicked", [this] { show(0.9f, "Smaller"); });
    file.button("OnControlButtonClicked", [this] { show(1, "As large as before"); });
}

void CCBOwner::show(float scale, const std::string& text) {
    // The list's type turns the different node references into plain Node pointers. The labels
    // change only their text, not their scale.
    for (Node* const node : std::initializer_list<Node*>{m_sprite, m_imageItem, m_controlButton})
        node->setScale(scale);
    write(m_bitmapLabel, text);
    write(m_textLabel, text);
}
