// Pictures, names and details of things.
#include "Classes/ui/Things.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/ui/SuperCard.h"
#include "engine/base/text_format.h"
#include "share/include/EquipConfig.h"
#include "share/include/ItemConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Turns a thing, given as a kind and an id, into its picture, name, amount text or details page.
// An item that is a card piece is handled as the card with the same id, so `isCardPiece` decides
// between the card and item tables in all three lookups. Details pages take their input from a
// state object, which a function handed to `lookAside` fills.
constexpr int kLabel = 1;

// An id without an entry counts as no piece, so it takes the path of a plain item.
bool isCardPiece(int itemId) {
    const S_ItemConfig* const item = CItemConfig::GetInstance()->FindItemConfigByID(itemId);
    return item && item->isCardPiece();
}

// Every kind but gold and gems ends up as honor, so callers must pass a currency.
const char* currencyText(Thing currency) {
    return currency == Thing::gold ? "goldText" : currency == Thing::gems ? "rmbText" : "honorText";
}

}  // namespace

Ref<Node> pictureOf(Thing kind, int id) {
    // Only an item leaves the switch; the other kinds return from their case.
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
    // The head can be null, and null is then passed on to the caller.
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

std::optional<Thing> thingOfGift(std::uint32_t kind) {
    constexpr Thing kThings[] = {Thing::gems,      Thing::item, Thing::gold,
                                 Thing::equipment, Thing::card, Thing::honor};
    // The server counts from 1: 1 is gems, 3 is gold, 6 is honor, while 0 and 7 give an empty
    // result. The table's order is therefore part of the protocol.
    if (kind < 1 || kind > std::size(kThings))
        return {};
    return kThings[kind - 1];
}

std::string amountOf(Thing currency, int amount) {
    return currencyAmount(amount, currencyText(currency));
}

// --- the details

void openDetails(const CardData& hero, From from) {
    // Indexed by `From`, so both orders must change together: `bag` takes the first mode, `chat`
    // the last.
    constexpr eEnterMode kModes[] = {ENTER_MODE_MY_CARD, ENTER_MODE_CARD_TYPE, ENTER_MODE_NORMAL,
                                     ENTER_MODE_FRIEND_CARD, ENTER_MODE_CHAT};
    // For a hero from the bag the card's id is passed, with level and star left at 1. Otherwise
    // the id is 0 and the level and star come from `hero`.
    const CardDetailState details{.configId = hero.configId,
                                  .cardId = from == From::bag ? hero.id : 0,
                                  .exchangeMode = from != From::reward,
                                  .enterMode = kModes[static_cast<std::size_t>(from)],
                                  .level = from == From::bag ? 1 : hero.level,
                                  .star = from == From::bag ? 1 : hero.star,
                                  .theirs = from == From::reward || from == From::field ? hero : CardData()};
    GameSceneManager::SharedGameSceneManager()->lookAside(SCENE_CARD_INFO,
                                                          [details] { cardDetailState() = details; });
}

void openDetails(Thing kind, std::int64_t id, From from) {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    // The same number is read in two ways: `own` as the id of something the player owns, `type` as
    // a config id.
    const auto own = static_cast<std::uint32_t>(id);
    const int type = static_cast<int>(id);
    // A card from the bag is looked up among the player's own; if it isn't there, no page opens.
    if (kind == Thing::card && from == From::bag) {
        if (const CardData* const card = my_card_data_manager.GetByID(own))
            openDetails(CardData(*card), from);
        return;
    }
    if (kind == Thing::card || (kind == Thing::item && isCardPiece(type)))
        return openDetails(CardData{.configId = own, .star = 1, .level = 1}, from);
    if (kind == Thing::equipment) {
        if (from == From::bag && !my_equip_data_manager.GetByID(own))
            return;
        // Just one of the two ids is set: 7 from the bag gives `equipId` 7 and `configId` 0, and 7
        // from the album the reverse.
        const EquipDetailState details{.equipId = from == From::bag ? own : 0,
                                       .configId = from == From::bag ? 0 : type,
                                       .fromChat = from == From::chat};
        return scenes.lookAside(SCENE_EQUIP_DETAIL, [details] { equipDetailState() = details; });
    }
    // Currencies and items without a config entry fall through, and nothing opens.
    if (kind == Thing::item && CItemConfig::GetInstance()->FindItemConfigByID(type))
        scenes.lookAside(SCENE_ITEM_DETAIL, [type] { itemDetailState() = {.itemId = type}; });
}

CountBadge::CountBadge(int count) {
    if (const auto picture = create_sprite("tasknumber_png"))
        addChild(picture);
    // Must be added before `setCount`, which finds the label by its tag.
    addChild(TextLabel::make("", "Arial", 30), 1, kLabel);
    setCount(count);
}

void CountBadge::setCount(int count) {
    // `m_count` starts at -1, so that a first count of 0 still gets past this test and hides the
    // badge.
    if (std::exchange(m_count, count) == count)
        return;
    child<TextLabel>(kLabel)->setText(formatText("%d", count));
    setVisible(count > 0);
}
