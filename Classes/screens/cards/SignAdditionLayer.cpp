// The box with the album's bonuses.
#include "Classes/screens/cards/SignAdditionLayer.h"

#include "Classes/ui/Screen.h"

namespace {

// Shows, for one hero type at a time, a row per quality with the number of heroes met and the
// bonus they give together. The type buttons call showType, which stores the type and refills the
// list; each row then reads that type and the counts held by the layer. The counts are taken when
// the layer is constructed and stay fixed for its lifetime. Closing only hides the box and tells
// the owner through m_closed.
const Rect kList{43, 218, 564, 592};
constexpr Size kRow{580, 118};
constexpr int kQualities = 5;
constexpr int kShade = 158;

// A quality and type without an entry counts as 0. The search uses find because operator[] would
// insert the key, which a const map doesn't allow.
unsigned countIn(const std::map<S_TujianPlusKey, unsigned>& counts, const S_TujianPlusKey& key) {
    const auto found = counts.find(key);
    return found == counts.end() ? 0 : found->second;
}

// Lists at most two of the bonuses that `cards` heroes of this quality and type give together.
std::string bonusText(const S_TujianPlusKey& key, int cards) {
    const S_TujianPlus* each =
        TujianPlusConfig::GetInstance()->FindTujianPlusConfig(key.quality, key.cardType);
    if (!each)
        return "";
    const struct {
        int value;
        const char *pattern, *name;
    } kEntries[] = {{each->life_plus, "%s+%d", "equip_attr_life"},
                    {each->gongsu_plus, " %s+%d", "equip_attr_attackspeed"},
                    {each->fashang_plus, " %s+%d", "equip_attr_magic_attack"}};
    std::string text;
    // Counts only positive bonuses, since the && skips the increment for the others. With 5, 2 and
    // 3 per hero and 4 heroes, the text tells of +20 and +8 and leaves out the third; with 5, 0
    // and 3 it tells of +20 and +12. With no heroes met, the names still appear, with +0.
    int told = 0;
    for (const auto& [value, pattern, name] : kEntries)
        if (value > 0 && told++ < 2)
            text += formatText(pattern, LocalizedText(name), value * cards);
    return text;
}

class SignAdditionCell : public Layer, public DesignerOwner {
public:
    bool init() override {
        return loadDesignerFile(*this, "card_illustrations_addition_item_ccbi") != nullptr;
    }
    void bind(Bindings& file) override {
        file.member("icon", m_icon);
        file.member("title", m_title);
        file.member("attribute1", m_attribute1);
        file.member("attribute2", m_attribute2);
        file.member("amount", m_amount);
    }
    void show(const S_TujianPlusKey& key, const SignAmountInfo& counts) {
        const unsigned met = countIn(counts.m_signAmount, key);
        write(m_title,
              LocalizedText(formatText("quality%d", key.quality)) + LocalizedText("signAdditionCellTitle"));
        write(m_amount, formatText("%d/%d", met, countIn(counts.m_allAmount, key)));
        write(m_attribute1, bonusText(key, static_cast<int>(met)));
        // The first label already holds both bonuses, so the second is blanked to remove the
        // layout's text.
        write(m_attribute2, "");
        m_icon->setFile(formatText("icon_addition_%d_%d.png", key.cardType, key.quality));
    }

private:
    Ref<Sprite> m_icon;
    Ref<TextLabel> m_title, m_attribute1, m_attribute2, m_amount;
};

}  // namespace

SignAdditionLayer::SignAdditionLayer(std::function<void()> closed)
    : ColorLayer({0, 0, 0}, kShade), m_closed(std::move(closed)) {
    listenToTouches(0, true);
}

void SignAdditionLayer::bind(Bindings& file) {
    const char* const names[] = {"strengthButton", "agilityButton", "intelligenceButton"};
    for (std::size_t i = 0; i < m_types.size(); ++i)
        file.member(names[i], m_types[i]);
    // The three buttons share one handler, and the sender's position in m_types gives the type.
    // The order of the names above must therefore match the numbering of m_type.
    file.button("switchButtonCallBack", [this](ControlButton& sender, int) {
        showType(static_cast<std::size_t>(std::ranges::find(m_types, Ref(&sender)) - m_types.begin()));
    });
    file.button("closeButtonCallBack", [this] {
        setVisible(false);
        m_closed();
    });
}

bool SignAdditionLayer::init() {
    const auto box = loadDesignerFile(*this, "card_illustrations_addition_box_ccbi");
    if (!box)
        return false;
    m_list = create<RowList>(kList, kRow);
    m_list->rows<SignAdditionCell>([this](SignAdditionCell& row, int index) {
        // Row indexes 0 to 4 become qualities 1 to 5. m_type is read when the row is filled, so a
        // change of type needs only a refill.
        row.show({.quality = index + 1, .cardType = m_type}, m_counts);
    });
    box->addChild(m_list, -1);  // above the box's background, below the rest of the box
    showType(0);
    return true;
}

void SignAdditionLayer::showType(std::size_t type) {
    // Must be set before the list is shown, because the rows read it. Button 0 stands for type 1.
    m_type = static_cast<int>(type) + 1;
    for (std::size_t i = 0; i < m_types.size(); ++i)
        m_types[i]->setHighlighted(i == type);
    m_list->show(kQualities);
}
