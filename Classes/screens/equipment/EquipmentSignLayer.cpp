// The catalogue of equipment that can be made.
#include "Classes/screens/equipment/EquipmentSignLayer.h"

#include <span>

#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/Forging.h"
#include "Classes/ui/Screen.h"
#include "share/include/EquipConfig.h"

namespace {

// Shows the recipes in tabs by quality, as pages of picture buttons. init() gives the page book
// its callbacks, loads the design, sorts the recipes into the tabs and then opens a tab, which
// makes the book ask for pages. Each page is cut from the open tab's list, so m_tab must be set
// before the book is shown. The open tab and the page outlive the screen in equipCatalogueState(),
// and a tapped icon passes its recipe on through equipComposeState().
constexpr std::size_t kSlots = 9;  // recipes on a page
constexpr Size kPage{640, 1136};
constexpr Color kWithoutPlan{100, 100, 100};

class EquipmentSignItem : public Layer, public DesignerOwner {
public:
    // Copies the ids, because the span only points into the list of a tab.
    explicit EquipmentSignItem(std::span<const std::uint32_t> recipes)
        : m_recipes(recipes.begin(), recipes.end()) {}

    void bind(Bindings& file) override {
        for (std::size_t i = 0; i < kSlots; ++i) {
            file.member(formatText("iconButton%d", i), m_slots[i].button);
            file.member(formatText("name%d", i), m_slots[i].name);
            file.member(formatText("tip%d", i), m_slots[i].state);
        }
        // The sender's tag is the recipe id that Slot::show() put there. Assigning a whole new
        // state also resets its other fields.
        file.button("iconButtonClicked", [](ControlButton& sender, int) {
            equipComposeState() = {.selectEquipId = sender.tag()};
            JumpScene(SCENE_EQUIP_COMPOSE);
        });
    }
    bool init() override {
        loadDesignerFile(*this, "compose_illustrations_item_ccbi");
        // A last page with 4 recipes fills slots 0 to 3 and hides the buttons of slots 4 to 8.
        for (std::size_t i = 0; i < kSlots; ++i)
            if (i < m_recipes.size())
                m_slots[i].show(static_cast<int>(m_recipes[i]));
            else
                m_slots[i].button->setVisible(false);
        return true;
    }

private:
    struct Slot {
        Ref<ControlButton> button;
        Ref<TextLabel> name, state;

        void show(int recipe) const {
            const EquipConfig& table = *EquipConfig::GetInstance();
            write(name, table.GetName(recipe));
            showState(state, recipeFor(recipe));
            button->setTag(recipe);
            if (const auto icon = Sprite::fromFile(table.GetIconPath(recipe)))
                button->setBackground(icon);
            if (!isHeldKind(planFor(recipe)))
                button->setColor(kWithoutPlan);
        }
    };
    const IdList m_recipes;
    Slot m_slots[kSlots];
};

}  // namespace

void EquipmentSignLayer::bind(Bindings& file) {
    for (Tab& tab : m_tabs)
        file.member(tab.name, tab.button);
    file.member("pageLabel", m_pageLabel);
    m_arrows.bind(file);
    file.button("qualityButtonCallBack",
                [this](ControlButton& sender, int) { changeQualitySubject(sender.tag()); });
    file.button("backButtonCallBack", leadBack(SCENE_EQUIPMENT));
}

bool EquipmentSignLayer::init() {
    addBackground(*this);
    m_book = create<PageBook>(kPage);
    m_book->make = [this](int page) -> Ref<Node> {
        const IdList& recipes = m_tabs[m_tab].recipes;
        // With 20 recipes, page 2 starts at 18 and gets min(9, 2) = 2 of them. The start must not
        // lie beyond the end of the list, or subspan() is undefined.
        const std::size_t first = static_cast<std::size_t>(page) * kSlots;
        return create<EquipmentSignItem>(
            std::span(recipes).subspan(first, std::min(kSlots, recipes.size() - first)));
    };
    m_book->turned = [this](int page) {
        write(m_pageLabel, formatText("%d/%d", m_book->pages() == 0 ? 0 : page + 1, m_book->pages()));
    };
    addChild(m_book);
    loadDesignerFile(*this, "compose_illustrations_ccbi");
    m_book->setArrows(m_arrows);
    sortRecipes();
    const int tab = equipCatalogueState().tab;
    // A remembered tab that is out of range falls back to the first. As m_tab is still -1, this
    // call can't be taken for a repeated choice.
    changeQualitySubject(tab >= 0 && tab < static_cast<int>(std::size(m_tabs)) ? tab : 0);
    return true;
}

void EquipmentSignLayer::onExit() {
    // The tab needs no saving here, since changeQualitySubject() stores it at each switch.
    equipCatalogueState().page = m_book->page();
    Layer::onExit();
}

void EquipmentSignLayer::sortRecipes() {
    const std::vector<int>& all = EquipComposeConfig::GetInstance()->getComposableAllId();
    m_tabs[0].recipes = {all.begin(), all.end()};
    SortSpecifiedEquipmentId(m_tabs[0].recipes, false, true);
    // The list is sorted before it is shared out, so the other tabs inherit its order. Skipping
    // quality 0 also keeps the first tab's list from growing while the loop walks through it.
    for (const std::uint32_t recipe : m_tabs[0].recipes)
        for (Tab& tab : m_tabs)
            if (tab.quality != 0 &&
                tab.quality == EquipConfig::GetInstance()->GetQuality(static_cast<int>(recipe)))
                tab.recipes.push_back(recipe);
    for (int i = 0; i < static_cast<int>(std::size(m_tabs)); ++i)
        m_tabs[i].button->setTag(i);
}

// Every tab opens at the page number where the catalogue was last left, or at the tab's last page if the tab
// has fewer pages.
void EquipmentSignLayer::changeQualitySubject(int tab) {
    if (tab == m_tab || tab < 0 || tab >= static_cast<int>(std::size(m_tabs)))
        return;
    m_tab = tab;
    equipCatalogueState().tab = tab;
    for (const Tab& one : m_tabs)
        one.button->setHighlighted(&one == &m_tabs[tab]);
    // Rounds up to whole pages: 18 recipes give 26 / 9 = 2, 19 give 27 / 9 = 3, and an empty tab
    // gives 0.
    m_book->show(static_cast<int>((m_tabs[tab].recipes.size() + kSlots - 1) / kSlots),
                 equipCatalogueState().page);
}
