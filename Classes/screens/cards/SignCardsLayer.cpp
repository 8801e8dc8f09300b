// The album of heroes.
#include "Classes/screens/cards/SignCardsLayer.h"

#include "Classes/core/Colours.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/state/CardState.h"
#include "Classes/ui/MaterialSlot.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "Classes/ui/Things.h"
#include "share/include/CardConfig.h"
#include "share/include/ItemConfig.h"

namespace {

// Sorts the heroes that have a fragment recipe into five tabs and shows the current tab as a book
// of six-slot pages. Tab and page are kept in albumState, so the album reopens where the player
// left it. sortCards fills the tabs once, showTab works out the number of pages, and the book then
// calls `make` for the pages and `turned` to record the position. The bonus box lies above all
// this, and lightBonus switches the highlight between it and the current tab.
constexpr Point kPages{2, 148};
constexpr Size kPage{640, 740};
constexpr std::size_t kSlots = 6;  // heroes on a page
constexpr int kFragmentTab = 4;
constexpr float kPictureScale = 0.45f;
constexpr Color kNeverMet{100, 100, 100};
constexpr int kBonusOrder = 996;

void open(std::uint32_t kind) {
    openDetails(Thing::card, kind, From::album);
}

// One page of the album, with at most kSlots heroes. It copies its ids, so it doesn't depend on
// the tab's list after construction. Texts are written at once in init, while the pictures follow
// from a timer.
class SignCardCell : public Layer, public DesignerOwner {
public:
    explicit SignCardCell(std::span<const std::uint32_t> cards) : m_cards(cards.begin(), cards.end()) {}

    void bind(Bindings& file) override {
        for (std::size_t i = 0; i < kSlots; ++i) {
            file.member(formatText("headPic%d", i + 1), m_slots[i].place);
            file.member(formatText("num%d", i + 1), m_slots[i].number);
            file.member(formatText("name%d", i + 1), m_slots[i].name);
        }
        // Slots are tagged from 1, so the tag less one is the index in m_cards. Slots beyond the
        // last hero have no such entry, and init hides them.
        file.button("clickCallback", [this](ControlButton& slot, int) {
            open(m_cards[static_cast<std::size_t>(slot.tag()) - 1]);
        });
    }
    bool init() override {
        m_page = Load_CCBI_File("card_illustrations _headpage.xml", this);
        if (!m_page)
            return false;
        addChild(m_page);
        for (std::size_t i = 0; i < kSlots; ++i) {
            // The sprite in the layout only marks where the picture goes; showPicture reads its
            // position.
            m_slots[i].place->setVisible(false);
            if (i < m_cards.size()) {
                m_slots[i].writeTexts(static_cast<int>(m_cards[i]));
                continue;
            }
            // Clears the slots that a short last page doesn't need. With 8 heroes the second page
            // keeps slots 1 and 2 and hides the tagged child, number and name of slots 3 to 6.
            for (Node* part : std::initializer_list<Node*>{m_page->childByTag(static_cast<int>(i) + 1),
                                                           m_slots[i].number, m_slots[i].name})
                if (part)
                    part->setVisible(false);
        }
        // Adds one picture a frame, so that turning the page doesn't stutter.
        startTimer("pictures", {.repeats = static_cast<int>(m_cards.size()) - 1}, [this](float) {
            // The timer's repeats are one fewer than the heroes because the first run isn't a
            // repeat: six heroes take six runs, and m_shown stays within m_cards.
            m_slots[m_shown].showPicture(*m_page, static_cast<int>(m_cards[m_shown]));
            ++m_shown;
        });
        return true;
    }

private:
    struct Slot {
        Ref<Sprite> place;
        Ref<TextLabel> number, name;

        void showPicture(Node& page, int kind) const {
            const auto picture = SuperCard::CreateCard(kind, 1);
            if (!picture)
                return;
            picture->setPosition(place->position());
            picture->setScale(kPictureScale);
            // Heroes the player has never owned are tinted grey.
            if (!IsActiveCard(kind))
                picture->SetColor(kNeverMet);
            picture->flatten();
            page.addChild(picture);
        }
        void writeTexts(int kind) const {
            write(name, CardConfig::GetInstance()->GetName(kind));
            // Say 30 are needed, the player has 12 of the hero's own and 25 universal ones. If he
            // has owned the hero, 37 are usable and the label reads 30/30; if not, it reads 12/30.
            const int needed = CardConfig::GetInstance()->GetCardComposeNum(kind), own = heldItems(kind);
            // Universal fragments can replace a hero's own fragments only if the player has ever owned him.
            const int usable = own + (IsActiveCard(kind) ? heldItems(S_ItemConfig::kAnyPiece) : 0);
            // The fragment tab tells what is really held, without universal fragments and without
            // a limit, so it can read 45/30. The other tabs stop at the needed number.
            const int shown = albumState().tab == kFragmentTab ? own : std::min(needed, usable);
            number->setVisible(needed > 0);
            number->setText(formatText("%d/%d", shown, needed));
            // The colour is never set back, which works because a slot's texts are written once,
            // when its page is made.
            if (shown >= needed)
                number->setColor(colours::good);
        }
    };
    const IdList m_cards;
    std::array<Slot, kSlots> m_slots;
    Ref<Node> m_page;
    std::size_t m_shown = 0;  // number of pictures shown so far
};

}  // namespace

void SignCardsLayer::bind(Bindings& file) {
    for (int i = 0; i < static_cast<int>(std::size(m_tabs)); ++i) {
        file.member(m_tabs[i].light, m_tabs[i].lightNode);
        file.button(m_tabs[i].handler, [this, i] {
            // The tab must be stored before showTab, which looks it up through tab(). A new tab
            // starts at its first page.
            albumState().tab = i;
            showTab(0);
        });
    }
    file.member("additionBg", m_bonusLight);
    file.member("vMask", m_backdrop);
    m_arrows.bind(file);
    file.member("pageLable", m_page);
    file.member("patchLabel", m_fragments);
    file.member("percentLabel", m_collected);
    file.member("metCaption", m_metCaption);
    file.member("piecesCaption", m_piecesCaption);
    file.member("empty", m_empty);
    file.button("additionButtonCallBack", [this] { openBonus(); });
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("decompose_click", [] {
        playSound(kWorkshopSound);
        // Resets the state so that the decompose page doesn't start with choices from an earlier
        // visit.
        decomposeState() = {};
        JumpScene(SCENE_DECOMPOSE);
    });
}

bool SignCardsLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "card_illustrations_ccbi");
    // the layout's backdrop would cover the pages: a picture below them replaces it
    m_backdrop->setVisible(false);
    if (const auto picture = create_sprite("ci_back_png")) {
        picture->setPosition(m_backdrop->position());
        addChild(picture, -2);
    }
    m_book = create<PageBook>(kPage);
    m_book->setPosition(kPages);
    m_book->make = [this](int page) -> Ref<Node> {
        const IdList& cards = tab().cards;
        const std::size_t first = static_cast<std::size_t>(page) * kSlots;
        // The last page may be short: with 14 heroes, page 2 starts at 12 and gets min(6, 2) = 2.
        // `page` must be below the count from showTab, or the unsigned subtraction would wrap
        // around.
        return create<SignCardCell>(std::span(cards).subspan(first, std::min(kSlots, cards.size() - first)));
    };
    m_book->turned = [this](int page) {
        // The stored page counts from 0, the label from 1.
        albumState().page = page;
        write(m_page, formatText("%d/%d", page + 1, m_book->pages()));
    };
    addChild(m_book, -1);
    m_book->setArrows(m_arrows);
    write(m_fragments, formatText("%d", heldItems(S_ItemConfig::kAnyPiece)));
    // Has to run before showTab, which derives the number of pages from the sorted lists, and only
    // once, because it appends to the tabs without emptying them.
    sortCards();
    showTab(albumState().page);
    return true;
}

// A hero can belong to several tabs: one of quality 4 with some fragments goes into the first, the
// purple and the fragment tab. A hero without a configuration is kept out of the quality tabs
// only.
void SignCardsLayer::sortCards() {
    for (const S_CardCompose& entry : CardConfig::GetInstance()->GetComposeList()) {
        const S_CardConfig* card = CardConfig::GetInstance()->FindCardConfig(entry.id);
        for (int i = 0; i < static_cast<int>(std::size(m_tabs)); ++i) {
            Tab& tab = m_tabs[i];
            const bool belongs = i == 0              ? true
                                 : i == kFragmentTab ? heldItems(entry.id) > 0
                                                     : card && card->m_quality == tab.quality;
            if (!belongs)
                continue;
            tab.cards.push_back(static_cast<std::uint32_t>(entry.id));
            // IsActiveCard adds 1 for a hero that the player has owned and 0 otherwise.
            tab.met += IsActiveCard(entry.id);
        }
    }
}

SignCardsLayer::Tab& SignCardsLayer::tab() {
    return m_tabs[albumState().tab];
}

void SignCardsLayer::showTab(int page) {
    const Tab& shown = tab();
    // The fragment tab has no share of met heroes to tell, so it shows a plain count and swaps the
    // caption.
    write(m_collected, &shown == &m_tabs[kFragmentTab] ? formatText("%d", shown.cards.size())
                                                       : formatText("%d/%d", shown.met, shown.cards.size()));
    m_metCaption->setVisible(&shown != &m_tabs[kFragmentTab]);
    m_piecesCaption->setVisible(&shown == &m_tabs[kFragmentTab]);
    for (const Tab& one : m_tabs)
        one.lightNode->setVisible(&one == &tab());
    m_bonusLight->setVisible(false);
    // Rounds up: 13 heroes make (13 + 5) / 6 = 3 pages. An empty tab makes 5 / 6 = 0, which shows
    // the "empty" sign and hides the page number.
    const int pages = static_cast<int>((tab().cards.size() + kSlots - 1) / kSlots);
    m_empty->setVisible(pages == 0);
    m_page->setVisible(pages > 0);
    m_book->show(pages, page);
}

// The box is made at the first opening and reused afterwards, so its counts date from that moment.
// If it can't be made, m_bonus stays null and the next click tries again.
void SignCardsLayer::openBonus() {
    if (!m_bonus) {
        m_bonus = create<SignAdditionLayer>([this] { lightBonus(false); });
        if (m_bonus)
            addChild(m_bonus, kBonusOrder);
    }
    lightBonus(true);
}

// Exactly one of the two highlights is lit, the box's or the current tab's. The box calls this
// with false when it closes, which gives the tab its light back.
void SignCardsLayer::lightBonus(bool isOpen) {
    if (m_bonus)
        m_bonus->setVisible(isOpen);
    m_bonusLight->setVisible(isOpen);
    tab().lightNode->setVisible(!isOpen);
}
