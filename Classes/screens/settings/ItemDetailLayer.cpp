// The page of an item.
#include "Classes/screens/settings/ItemDetailLayer.h"

#include "Classes/core/state/DetailState.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/CardConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// Fills a designer layout with the name, texts and picture of the item whose id is in
// `itemDetailState()`. That id must be set before `init`, which reads it once. The same layout
// serves as a screen of its own and as a panel, which differ in the background and the way back.
constexpr Size kDescription{372, 100}, kSource{372, 400};

void writeIn(const Ref<TextLabel>& label, Size box, const std::string& text) {
    label->setBox(box);
    label->setText(text);
}

}  // namespace

void ItemDetailLayer::bind(Bindings& file) {
    file.member("itemIcon", m_itemIcon);
    file.member("itemName", m_itemName);
    file.member("itemDescription", m_itemDescription);
    file.member("ItemSource", m_ItemSource);
    file.member("close_label", m_wayBack[0]);
    file.member("close_btn", m_wayBack[1]);
    file.member("close_back", m_wayBack[2]);
    for (const char* handler : {"returnCallback", "close_click"})
        file.button(handler, [] { GameSceneManager::SharedGameSceneManager()->goBack(); });
}

bool ItemDetailLayer::init() {
    loadDesignerFile(*this, "details_of_the_props_ccbi");
    if (m_use == Use::screen)
        addBackground(*this);
    // All three parts must have been bound by the layout, as they are used without a check.
    for (const auto& part : m_wayBack)
        part->setVisible(m_use == Use::screen);

    const int item = itemDetailState().itemId;
    const S_ItemConfig* config = CItemConfig::GetInstance()->FindItemConfigByID(item);
    // A hero's piece is looked up among the heroes by the item's own id. If a hero is found, the
    // page tells where that hero comes from; otherwise it shows the item's own texts.
    const S_CardConfig* hero =
        config && config->isCardPiece() ? CardConfig::GetInstance()->FindCardConfig(item) : nullptr;
    write(m_itemName, nameOf(Thing::item, item));
    if (config) {
        writeIn(m_itemDescription, kDescription, hero ? LocalizedText("fragment_use") : config->description);
        writeIn(m_ItemSource, kSource, hero ? hero->m_comefrom : config->source);
    }
    const Ref<Node> picture = pictureOf(Thing::item, item);
    // The icon from the layout only marks the place and scale for the real picture. It is hidden
    // even if there is no picture.
    m_itemIcon->setVisible(false);
    if (picture) {
        picture->setPosition(m_itemIcon->position());
        picture->setScale(m_itemIcon->scaleX());
        addChild(picture);
    }
    return true;
}
