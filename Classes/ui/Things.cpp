// Pictures and names of things.
#include "Classes/ui/Things.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/ui/SuperCard.h"
#include "engine/base/text_format.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

constexpr int kLabel = 1;

bool isCardPiece(int itemId) {
    const S_ItemConfig* const item = CItemConfig::GetInstance()->FindItemConfigByID(itemId);
    return item && item->isCardPiece();
}

const char* currencyText(Thing currency) {
    return currency == Thing::gold ? "goldText" : currency == Thing::gems ? "rmbText" : "honorText";
}

}  // namespace

Ref<Node> pictureOf(Thing kind, int id) {
    switch (kind) {
        case Thing::gold:
            return create_sprite("misson_money_png");
        case Thing::gems:
            return create_sprite("misson_demo_png");
        case Thing::honor:
            return create_sprite("icon_honour_png");
        case Thing::card:
            return SuperCard::CreateHead(id, 1);
        case Thing::equipment:
            return Sprite::fromFile(EquipConfig::GetInstance()->GetIconPath(id));
        case Thing::item:
            break;
    }
    if (!isCardPiece(id))
        return Sprite::fromFile(CItemConfig::GetInstance()->GetItemIconByID(id));
    const auto head = SuperCard::CreateHead(id, 1);
    if (head)
        head->ShowHeadFragment();
    return head;
}

std::string nameOf(Thing kind, int id) {
    const auto cardName = [id] {
        const S_CardConfig* const card = CardConfig::GetInstance()->FindCardConfig(id);
        return card ? card->m_name : "";
    };
    switch (kind) {
        case Thing::gold:
        case Thing::gems:
        case Thing::honor:
            return currencyTitle(currencyText(kind));
        case Thing::card:
            return cardName();
        case Thing::equipment:
            return EquipConfig::GetInstance()->GetName(id);
        case Thing::item:
            break;
    }
    return isCardPiece(id) ? cardName() + LocalizedText("acticity_pitch_name")
                           : CItemConfig::GetInstance()->GetItemNameById(id);
}

std::string amountOf(Thing currency, int amount) {
    return currencyAmount(amount, currencyText(currency));
}

CountBadge::CountBadge(int count) {
    if (const auto picture = create_sprite("tasknumber_png"))
        addChild(picture);
    addChild(TextLabel::make("", "Arial", 30), 1, kLabel);
    setCount(count);
}

void CountBadge::setCount(int count) {
    if (std::exchange(m_count, count) == count)
        return;
    child<TextLabel>(kLabel)->setText(formatText("%d", count));
    setVisible(count > 0);
}
