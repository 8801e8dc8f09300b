// The page of VIP levels.
#include "Classes/screens/store/VipLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/state/StoreState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "engine/scroll_view.h"
#include "share/include/RewardList.h"
#include "share/include/VIPConfig.h"

namespace {

// Builds a scrolling page with a section for each VIP level and handles the purchase of the
// levels' gifts. `init` writes the player's progress and builds the sections, and `onEnter` asks
// the server which gifts have been bought. The replies fill `m_bought`, from which
// `updateVipGiftButtonState` sets the buttons of the rows kept in `m_gifts`. A press on such a
// button goes to `askToBuy`, which checks the level and has the player confirm before the request
// is sent.
constexpr Size kWindow{560, 510};
constexpr int kGiftTasks = 1;

const VIPConfig& table() {
    return *VIPConfig::GetInstance();
}

int levelOfPlayer() {
    return table().GetLevel(g_my_player_info.vipExp);
}

// Adds up the counts in a reward text, so two entries with counts 2 and 3 give 5. A negative count
// adds 0: without `max`, the cast to an unsigned type would turn it into a huge number.
std::size_t countOf(const std::string& things) {
    std::size_t count = 0;
    for (const ItemData& thing : parseRewards(things))
        count += static_cast<std::size_t>(std::max(0, thing.count));
    return count;
}

// Places nodes below each other, from the top down.
class Column {
public:
    explicit Column(Node& page) : m_page(page) {}
    // With the anchor at the top left, `y` is the node's upper edge. `m_y` starts at 0 and falls:
    // a first node 30 high with a gap of 14 is placed at -14 and leaves `m_y` at -44, so `height`
    // returns 44. The node's size must be final before this call.
    void add(const Ref<Node>& node, float x, float gap) {
        node->setRespectsAnchor(true);
        node->setAnchor({0, 1});
        node->setPosition(x, m_y - gap);
        m_page.addChild(node);
        m_y -= gap + node->contentSize().height;
    }
    void addCentred(const Ref<Node>& node, float gap) {
        add(node, (kWindow.width - node->contentSize().width) / 2, gap);
    }
    void addText(const std::string& text, float size, Color color, float gap) {
        const auto label = TextLabel::make(text, "Helvetica-Bold", size);
        label->setColor(color);
        addCentred(label, gap);
    }
    // A text that wraps, with its number at the left.
    void addNumbered(int number, const std::string& text) {
        constexpr float kSize = 22, kLeft = 24, kText = 60, kGap = 8;
        const auto head =
            TextLabel::make(formatText(LocalizedText("VipSubTitle"), number), "Helvetica", kSize);
        // The text wraps at 560 - 60 - 24 = 476, which leaves the same margin at the right as
        // `kLeft` gives at the left.
        const auto line = TextLabel::make(text, "Helvetica", kSize, {kWindow.width - kText - kLeft, 0});
        for (const auto& label : {head, line})
            label->setColor(colours::ink);
        // `add` moves `m_y` below the number, so it is set back to let the text start at the same
        // height. Afterwards only the height of the text counts for the next node.
        const float top = m_y;
        add(head, kLeft, kGap);
        m_y = top;
        add(line, kText, kGap);
    }
    float height() const { return -m_y; }

private:
    Node& m_page;
    float m_y = 0;
};

}  // namespace

// --- a gift

VipGift::VipGift(int level, std::function<void(int level)> buy)
    : ListRow("vip_gift_ccbi",
              {{"buyVipGiftButtonCallback", [level, buy = std::move(buy)](std::uint32_t) { buy(level); }}}),
      m_level(level) {}

// Fails if the table has no gift for this level. `createDescriptionContent` then leaves the row
// out and goes on with the level's dividing line.
bool VipGift::init() {
    const S_VipGift* const gift = table().GetVipGift(m_level);
    if (!gift || !ListRow::init())
        return false;
    setContentSize(children().front()->contentSize());  // size of the layout, which the column needs
    int slot = 0;
    // Numbers the places from 1, so the third thing goes to `thing3` and `count3`. The number is
    // used up even if the place or the picture is missing: a missing picture leaves a gap, and
    // things beyond the layout's last place aren't shown.
    const auto add = [this, &slot](Thing kind, int id, int count) {
        const std::string number = std::to_string(++slot);
        const auto picture = pictureOf(kind, id);
        const Node* const place = part("thing" + number);
        if (!place || !picture)
            return;
        picture->setScale(place->scaleX());
        picture->setPosition(place->position());
        addChild(picture);
        setText("count" + number, TransformNumberIntoDigit(count));
    };
    if (gift->give_gold > 0)
        add(Thing::gold, 0, gift->give_gold);
    // The order decides which things are left out if the layout has too few places: cards go
    // first, then equipment.
    for (const auto& [kind, things] :
         {std::pair(Thing::item, gift->give_item), std::pair(Thing::equipment, gift->give_equip),
          std::pair(Thing::card, gift->give_card)})
        for (const ItemData& thing : parseRewards(things))
            add(kind, thing.itemId, thing.count);
    setText("price", formatText("%d", gift->need_token));
    setState(false, false);
    return true;
}

// While the state is unknown, the button has its "buy" title but is disabled. The player's level
// plays no part here: if it's too low, the button still works and `askToBuy` shows a notice.
void VipGift::setState(bool isKnown, bool isBought) {
    auto* const button = part<ControlButton>("buyBtn");
    if (!button)
        return;
    button->setEnabled(isKnown && !isBought);
    button->setTitle(LocalizedText(isBought ? "vip_gift_already_buy" : "vip_gift_buy"));
}

// --- the page

void VipLayer::bind(Bindings& file) {
    file.member("level", m_level);
    file.member("nextLevelDescription", m_next);
    file.member("highest", m_highest);
    file.member("progressBar", m_progressBar);
    file.member("giveGiftButton", m_giveGiftButton);
    file.member("list", m_list);
    file.button("returnCallback", leadBack());
    file.button("chargeCallBack", leadTo(SCENE_RECHARGE));
    file.button("goToChargeMenuLayer", leadTo(SCENE_GIFTS));
}

bool VipLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "vip_ccbi");
    // Must be read before `showProgress` replaces the text with a formatted one. Later calls,
    // after a payment, need the placeholders again.
    m_toNext = m_next->text();
    showProgress();
    createDescriptionContent();
    hearReplies(*this);
    if (int finished = 0; isTaskHasCompleteWithEnterance(finished, kGiftTasks)) {
        const auto badge = create<CountBadge>(finished);
        badge->setPosition(m_giveGiftButton->position() + Point{30, 20});
        addChild(badge, 1000);
    }
    return true;
}

void VipLayer::onEnter() {
    Layer::onEnter();
    vipState().m_vipLastScene = GameSceneManager::SharedGameSceneManager()->pageBefore();
    ask(*this, e_command::getVipGifts);
}

void VipLayer::showProgress() {
    const int now = levelOfPlayer(), experience = g_my_player_info.vipExp;
    write(m_level, formatText("%d", now));
    // `next` stays null at the highest level, or if the table has no entry for the next one. The
    // `highest` text then takes the place of the missing points.
    const VIPLevelInfo* const next = now < table().GetMaxVipLevel() ? table().GetLevelInfo(now + 1) : nullptr;
    m_next->setVisible(next != nullptr);
    m_highest->setVisible(!next);
    if (!next)
        return;
    m_next->setText(formatText(m_toNext, static_cast<long long>(next->neededExp) - experience, now + 1));
    // The bar shows the share of all points needed, not the progress since the current level
    // began: 300 points of 1000 give 0.3, and the text above names the missing 700. The check
    // prevents a division by zero.
    if (next->neededExp > 0)
        m_progressBar->setScaleX(
            std::clamp(static_cast<float>(experience) / static_cast<float>(next->neededExp), 0.0f, 1.0f));
}

void VipLayer::createDescriptionContent() {
    constexpr Color kViolet{0x8e, 0x36, 0x8e};
    const auto page = create<Node>();
    // The column is filled before the scroll view is made, because the height of the whole content
    // is known only at the end.
    Column column(*page);
    for (int level = 1; level <= table().GetMaxVipLevel(); ++level) {
        const VIPLevelInfo* const info = table().GetLevelInfo(level);
        if (!info)
            continue;
        column.addText(formatText(LocalizedText("VipTitle"), level), 30, colours::ink, 14);
        column.addText(formatText(LocalizedText("VipDiamondNeeded"), info->neededExp), 18, kViolet, 2);
        int number = 0;
        for (const std::string& line : table().GetPrivilegeDescript(level))
            column.addNumbered(++number, line);
        if (const auto gift = create<VipGift>(level, [this](int wanted) { askToBuy(wanted); })) {
            column.addCentred(gift, 14);
            m_gifts[level] = gift;
        }
        if (const auto line = create_sprite("vip_line_png"))
            column.addCentred(line, 18);
    }
    // The height is at least that of the window, so short content also starts at the top. With a
    // column 2000 high, `height` is 2010 and the offset 510 - 2010 = -1500, which shows the upper
    // end. The page sits at `height` because its nodes lie below its origin.
    const float height = std::max(kWindow.height, column.height() + 10);
    const auto list = create<ScrollView>(kWindow);
    list->setDirection(ScrollDirection::vertical);
    list->setScrollSize({kWindow.width, height});
    list->setOffset({0, kWindow.height - height});
    page->setPosition(0, height);
    list->addChild(page);
    m_list->addChild(list);
}

// --- buying gifts

void VipLayer::updateVipGiftButtonState() {
    // A level that no reply has named is added to `m_bought` as false here, so its gift counts as
    // not bought.
    for (const auto& [level, gift] : m_gifts)
        gift->setState(true, m_bought[level]);
}

void VipLayer::askToBuy(int level) {
    const S_VipGift* const gift = table().GetVipGift(level);
    if (!gift)
        return;
    if (levelOfPlayer() < level)
        return showNotice(LocalizedText("buy_gift_failed_1"));
    // Each copy counts, not each entry. Gold and items are left out of this count.
    const Room room{.cards = countOf(gift->give_card), .equips = countOf(gift->give_equip)};
    // Runs only when the player confirms, after this method has returned, so it holds copies of
    // the level and the room.
    const auto buy = [this, level, room] {
        requestOnce(*this, e_command::buyVipGift, buy_vip_gift{.vipLevel = static_cast<std::uint32_t>(level)},
                    {.words = "PurchaseSuccess", .question = {e_command::getVipGifts}, .room = room}, {});
    };
    ShowAlertView({.text = formatText(LocalizedText("VipBuyGiftPopBoxTip"), gift->need_token),
                   .parent = this,
                   .buttons = {{LocalizedText("alertview_confirm"), buy},
                               {LocalizedText("alertview_cancel"), nullptr}}});
}

void VipLayer::OnMyVipGiftStatusCallback(my_vip_gift_info& reply) {
    // Changes only the levels named in the reply; the others keep what an earlier reply said.
    for (const vip_gift& gift : reply.gifts)
        m_bought[static_cast<int>(gift.vipLevel)] = gift.bought != 0;
    updateVipGiftButtonState();
}

void VipLayer::OnBuyVipGiftCallback(buy_vip_gift_result& reply) {
    if (reply.result != reply.bought)
        return;
    // The level of the bought gift arrives in `reward.result`, which is a key here and not a
    // result code.
    m_bought[static_cast<int>(reply.reward.result)] = true;
    updateVipGiftButtonState();
    showNotice(LocalizedText("PurchaseSuccess"));
}
