// The page where the player chooses his wishes.
#include "Classes/screens/social/FirendDemandMenu.h"

#include "Classes/core/MailManager.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/social/FriendDemandOption.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "engine/director.h"
#include "share/include/FriendGift.h"
#include "share/include/ItemConfig.h"

namespace {

// Lets the player fill three wish places from a filtered list of gifts. A tap on a place selects
// it, a tap on a gift asks for confirmation, and wishFor then sends all three wishes with the
// selected one replaced. The places change only when the server answers: the two reply callbacks
// store the wishes and repaint them. The selected place, the filter and the list's page are kept
// outside the page object.
constexpr int kKinds = 3, kQualities = 5;

// Returns the gifts that the filter allows, lowest quality first.
std::vector<int> giftsThatPass(const std::vector<bool>& filter) {
    std::vector<const S_FriendGift*> gifts;
    for (const auto& [id, gift] : FriendGift::GetInstance()->getAllGift()) {
        // Besides dropping unknown gifts, this keeps the two indexes into the filter within its
        // eight flags.
        const bool isKnown =
            gift.type >= 1 && gift.type <= kKinds && gift.quality >= 1 && gift.quality <= kQualities;
        // The first three flags stand for the kinds and the next five for the qualities: a gift of
        // type 2 and quality 4 needs flags 1 and 6. A shorter filter makes at() throw.
        if (isKnown && filter.at(static_cast<std::size_t>(gift.type - 1)) &&
            filter.at(static_cast<std::size_t>(kKinds + gift.quality - 1)))
            gifts.push_back(&gift);
    }
    // A stable sort keeps gifts of equal quality in the order of the table.
    std::ranges::stable_sort(gifts, {}, &S_FriendGift::quality);
    std::vector<int> ids;
    for (const S_FriendGift* const gift : gifts)
        ids.push_back(gift->id);
    return ids;
}

ReqPlayerRequestItems myself() {
    return {.playerId = static_cast<std::uint32_t>(g_my_player_info.playerId)};
}

// A row of the gift list. It can be filled again for another gift, so show replaces whatever the
// row held before.
class FriendDemandCell : public ListRow {
public:
    using ListRow::ListRow;

    void show(int giftId) {
        m_id = static_cast<std::uint32_t>(giftId);
        const S_FriendGift* const gift = FriendGift::GetInstance()->FindFriendGift(giftId);
        const bool isPiece = gift && gift->type == S_FriendGift::kCardFragment;
        const ItemData* const held = my_item_data_manager.GetByID(m_id);
        // The same id is looked up as a card for a card fragment, and as an item for everything
        // else.
        setText("name", nameOf(isPiece ? Thing::card : Thing::item, giftId));
        setText("num", formatText("%d", held ? held->count : 0));
        // Without this, the picture of the gift shown before would stay under the new one.
        if (m_picture)
            m_picture->removeFromParent();
        m_picture = pictureOf(Thing::item, giftId);
        const Node* const place = part("spthead");
        if (!m_picture || !place)
            return;
        m_picture->setPosition(place->position());
        addChild(m_picture);
    }

private:
    Ref<Node> m_picture;
};

}  // namespace

void FirendDemandMenu::bind(Bindings& file) {
    m_signs.bind(file);
    file.member("num", m_num);
    for (std::size_t i = 0; i < m_places.size(); ++i) {
        // Names in the designer file count from 1 and places from 0, so "add1" and "btn1" belong
        // to place 0.
        file.member(formatText("add%d", i + 1), m_places[i].add);
        file.member(formatText("btn%d", i + 1), m_places[i].button);
        file.button(formatText("btn%dcallback", i + 1), [this, i] { select(i); });
    }
    file.button("filtratecallback", [this] { openFilter(); });
    file.button("returnCallback", leadBack(SCENE_FRIENDS));
}

bool FirendDemandMenu::init() {
    addBackground(*this);
    loadDesignerFile(*this, "myfriend_request_ccbi");
    m_highlight = create_sprite("card_icon_higlight_png");
    if (m_highlight)
        addChild(m_highlight, 2);
    for (const Place& place : m_places)
        place.add->runAction(blinking());
    // Puts the highlight on the remembered place. It needs the loaded buttons for their positions,
    // so it comes after the designer file.
    select(m_selected);

    m_list = create<PagedList>(wishState().page, Point{30, 262}, Size{10, 0});
    m_list->setSigns(m_signs);
    m_list->rows<FriendDemandCell>(
        [this](FriendDemandCell& row, int index) { row.show(m_gifts[static_cast<std::size_t>(index)]); },
        "myfriend_request_item_ccbi",
        FriendDemandCell::Buttons{
            {"headCallback", [](std::uint32_t id) { openDetails(Thing::item, id, From::album); }}});
    // Rows and touches give an index into m_gifts, so the list's length and m_gifts must always
    // change together, as they do in showGifts.
    m_list->touched = [this](int index) { askToWish(m_gifts[static_cast<std::size_t>(index)]); };
    addChild(m_list, -1);
    showGifts();
    hearReplies(*this);
    hearRenewal(*this, [this] { askForWishes(); });
    return true;
}

void FirendDemandMenu::onEnter() {
    Layer::onEnter();
    askForWishes();
    // MailManager keeps this function and may call it after the page is gone, hence the weak
    // reference.
    MailManager::GetInstance()->whenMailComes([page = Weak(this)] {  // a letter may bring a wished gift
        if (page)
            page->askForWishes();
    });
}

void FirendDemandMenu::askForWishes() {
    ask(*this, e_command::getWishes, myself());
}

// --- gifts

void FirendDemandMenu::showGifts() {
    m_gifts = giftsThatPass(wishState().filter);
    m_list->show(static_cast<int>(m_gifts.size()));
}

void FirendDemandMenu::openFilter() {
    const auto filtered = [this](const std::vector<bool>& filter) {
        // Sets the filter and puts the rest of the state back to its defaults, the list's page
        // included, as the new list may have fewer pages.
        wishState() = {.filter = filter};
        showGifts();
    };
    if (const auto box = create<FriendDemandOption>(wishState().filter, filtered))
        engine::director().runningScene()->addChild(box, 1000);  // above the page's bars
}

// --- wishes

void FirendDemandMenu::select(std::size_t place) {
    m_selected = place;
    if (m_highlight)
        m_highlight->setPosition(m_places[place].button->position());
}

void FirendDemandMenu::askToWish(int giftId) {
    ShowAlertView(LocalizedText("friend_demand_tip"),
                  {{LocalizedText("alertview_confirm"), [this, giftId] { wishFor(giftId); }},
                   {LocalizedText("alertview_cancel"), nullptr}});
}

// The request contains all three wishes, so the current wishes must be known first.
void FirendDemandMenu::wishFor(int giftId) {
    if (!m_areKnown) {
        // Keeps the gift and stops here. The reply to getWishes marks the wishes as known and
        // calls wishFor again with this gift.
        m_chosen = giftId;
        request(*this, e_command::getWishes, myself());
        return;
    }
    PlayerRequestItems wishes;
    for (const Place& place : m_places)
        wishes.itemIds.push_back(place.wish);
    // With wishes 11, 12 and 13, place 1 selected and gift 20, the request holds 11, 20 and 13.
    // The places themselves wait for the reply.
    wishes.itemIds[m_selected] = static_cast<std::uint32_t>(giftId);
    request(*this, e_command::setWishes, wishes);
}

void FirendDemandMenu::showWishes() {
    for (Place& place : m_places) {
        if (place.picture)
            place.picture->removeFromParent();
        const int id = static_cast<int>(place.wish);
        // A wish without an item config, such as one for an unknown id, gets no picture, and its
        // blinking sign is shown again.
        place.picture =
            CItemConfig::GetInstance()->FindItemConfigByID(id) ? pictureOf(Thing::item, id) : nullptr;
        place.add->setVisible(!place.picture);
        if (!place.picture)
            continue;
        place.picture->setScale(0.8f);
        place.picture->setPosition(place.button->position());
        // Below the highlight, which has z 2.
        addChild(place.picture, 1);
    }
}

void FirendDemandMenu::OnGetFriendPresentInfoCallback(AckPlayerRequestItems& reply) {
    const std::vector<std::uint32_t>& wishes = reply.wishes.itemIds;
    // This reply is the full state, so a place without an entry is emptied: two ids clear the
    // third place.
    for (std::size_t i = 0; i < m_places.size(); ++i)
        m_places[i].wish = i < wishes.size() ? wishes[i] : 0;
    write(m_num, formatText("%d/%d", reply.received(), reply.mayReceive()));
    showWishes();
    // Must be set before wishFor runs below, which would otherwise keep the gift and ask again
    // without end.
    m_areKnown = true;
    // The exchange clears m_chosen before the wish is sent, so the next reply doesn't send it a
    // second time.
    if (const int giftId = std::exchange(m_chosen, 0))
        wishFor(giftId);
}

void FirendDemandMenu::OnSetMyFriendPresentInfoCallback(SetMyRequestItemsResult& reply) {
    const std::vector<std::uint32_t>& wishes = reply.wishes.itemIds;
    // Unlike the reply above, a shorter list here leaves the remaining places as they are.
    for (std::size_t i = 0; i < std::min(m_places.size(), wishes.size()); ++i)
        m_places[i].wish = wishes[i];
    showWishes();
}
