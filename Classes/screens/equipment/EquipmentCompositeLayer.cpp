// The page where equipment is made.
#include "Classes/screens/equipment/EquipmentCompositeLayer.h"

#include "Classes/core/state/EquipmentState.h"
#include "Classes/ui/Screen.h"
#include "share/include/EquipConfig.h"

namespace {

// Lets the player pick a recipe in a strip, fill its parts and have the piece made. `choose` is
// the hub: it rebuilds `m_recipe` and redraws parts, piece, price and button, and it runs after a
// pick, a new equipment list and the making animation. The selected recipe and the chosen pieces
// live in `equipComposeState()`, so they outlast a visit to the page where pieces are picked.
// `init` must call `applyChoice` before `listRecipes`, which builds the first recipe from those
// pieces.
constexpr Point kBarShift{2, 0};
constexpr float kPulse = 0.2f, kPause = 1;  // seconds

}  // namespace

void EquipmentCompositeLayer::bind(Bindings& file) {
    // The designer file has to name five of each, "itemButton0" to "itemButton4" and so on, one
    // for each element of `m_slots`.
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        file.member(formatText("itemButton%d", i), m_slots[i].material.button);
        file.member(formatText("itemNum%d", i), m_slots[i].material.count);
        file.member(formatText("changePic%d", i), m_slots[i].change);
    }
    m_piece.bind(file, AttributeRows::now);
    file.member("composeButton", m_composeButton);
    file.button("composeButtonCallBack", [this] { make(); });
    // All slots share this callback; `openPart` finds the slot by the button that was pressed.
    file.button("useCardCallback", [this](ControlButton& slot, int) { openPart(slot); });
    file.button("returnCallback", leadBack(SCENE_EQUIP_CATALOGUE));
}

bool EquipmentCompositeLayer::init() {
    loadDesignerFile(*this, "fit_out_compose_ccbi");
    m_piece.bar.start(kBarShift);
    m_piece.start(*this, -10, 10);
    for (Slot& slot : m_slots) {
        slot.material.fill = 0.88f;
        slot.change->runAction(blinking());
    }
    applyChoice();
    listRecipes();
    hearReplies(*this);
    return true;
}

// Takes over the pieces that the player has just chosen for one part of the recipe; the choices for other
// parts stay.
void EquipmentCompositeLayer::applyChoice() {
    const auto part = static_cast<std::uint32_t>(equipSwallowState().composeInfo.id);
    const auto chosen = equipSwallowState().takeSelected(EquipSwallowState::compose);
    if (!chosen)
        return;
    // Clears this part's earlier choice and any pieces that are gone before the new ones go in.
    // With A chosen for this part and B for another, a new choice of C leaves B and C.
    std::erase_if(equipComposeState().chosen, [part](std::uint32_t id) {
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        return !equip || equip->configId == part;
    });
    equipComposeState().chosen.insert(chosen->begin(), chosen->end());
}

// Lists the recipes whose plans the player has, and the recipe that the page was opened for. Recipes for
// pieces that are only food are left out.
void EquipmentCompositeLayer::listRecipes() {
    const EquipConfig& table = *EquipConfig::GetInstance();
    const int wanted = equipComposeState().selectEquipId;
    // The test for food applies to the wanted recipe too; if it fails there, the page falls back
    // to the first recipe. `m_recipes` is only appended to, so a second call would list recipes
    // twice.
    for (const int id : EquipComposeConfig::GetInstance()->getComposableAllId())
        if ((id == wanted || isHeldKind(planFor(id))) && table.GetEvolveExtraExp(id) == 0)
            m_recipes.push_back(static_cast<std::uint32_t>(id));
    SortSpecifiedEquipmentId(m_recipes, true, true);

    m_strip = create<HeadStrip>(SmithyPiece::kStripSize);
    m_strip->setPosition(SmithyPiece::kStrip);
    m_strip->dress = [this](Node& head, int index) {
        HeadStrip::dressWith(head, pictureOf(Thing::equipment, static_cast<int>(m_recipes[index])), "1");
    };
    m_strip->chosen = [this](int index) {
        const int recipe = static_cast<int>(m_recipes[index]);
        // Pieces chosen for one recipe don't carry over to another, but tapping the current recipe
        // again keeps them. The comparison has to come before `choose`, which overwrites the
        // selected id.
        if (recipe != equipComposeState().selectEquipId)
            equipComposeState().chosen.clear();
        choose(recipe);
    };
    m_strip->setArrows(m_piece.arrows);
    addChild(m_strip, 1);
    const auto found = std::ranges::find(m_recipes, static_cast<std::uint32_t>(wanted));
    const int choice = found == m_recipes.end() ? 0 : static_cast<int>(found - m_recipes.begin());
    m_strip->show(static_cast<int>(m_recipes.size()), choice);
    // With no recipes there is no first element to read, so the page shows kind 0, the empty
    // state.
    choose(m_recipes.empty() ? 0 : static_cast<int>(m_recipes[choice]));
}

void EquipmentCompositeLayer::choose(int configId) {
    equipComposeState().selectEquipId = configId;
    m_recipe = recipeFor(configId, equipComposeState().chosen);
    // Tells a making animation that is still running not to empty the slots that are about to be
    // filled.
    m_isUsedUp = false;
    showParts();
    showPiece();
    m_piece.price.show(m_recipe.price, g_my_player_info.gold);
    m_composeButton->setEnabled(m_recipe.canBeMade());
}

// Every slot is cleared first, so nothing stays from a longer recipe: with three parts, slots 3
// and 4 end up empty and without the blinking sign.
void EquipmentCompositeLayer::showParts() {
    for (std::size_t i = 0; i < m_slots.size(); ++i) {
        Slot& slot = m_slots[i];
        slot.material.clear();
        const bool isUsed = i < m_recipe.parts.size();
        bool canChange = false;
        if (isUsed) {
            showPart(slot.material, m_recipe.parts[i]);
            canChange = m_recipe.parts[i].isChoice();
        }
        slot.change->setVisible(canChange);
    }
}

void EquipmentCompositeLayer::showPiece() {
    const EquipConfig& table = *EquipConfig::GetInstance();
    // The experience counts only once the recipe can be made. Until then the level, the attributes
    // and the bar are worked out from 0.
    const int kind = m_recipe.configId, experience = m_recipe.canBeMade() ? m_recipe.experience() : 0;
    const int level = table.GetLevel(experience, kind);
    m_piece.show(kind);
    write(m_piece.level, kind == 0 ? "0" : formatText("%d/%d", level, table.GetLevelMax(kind)));
    write(m_piece.experience, formatText("%d", experience));
    m_piece.attributes.show(attributesOf(kind, level, level));
    m_piece.bar.stop();
    if (kind != 0)
        m_piece.bar.grow(experienceScale(kind), experience);
}

// --- buttons

void EquipmentCompositeLayer::openPart(const ControlButton& sender) {
    const auto slot =
        std::ranges::find(m_slots, &sender, [](const Slot& one) { return one.material.button.get(); });
    const auto index = static_cast<std::size_t>(slot - m_slots.begin());
    // Ignores taps on slots that the recipe doesn't use, such as slot 3 of a recipe with three
    // parts.
    if (index >= m_recipe.parts.size())
        return;
    const Recipe::Part& part = m_recipe.parts[index];
    if (!part.isChoice())
        return openPartDetails(part);
    // Passes the pieces chosen for all parts. The other page keeps only those it lists, and
    // `applyChoice` later replaces only the choice for this part.
    equipSwallowState() = {.type = EquipSwallowState::compose,
                           .composeInfo = part.wanted,
                           .selected = equipComposeState().chosen};
    JumpScene(SCENE_EQUIP_SWALLOW);
}

void EquipmentCompositeLayer::make() {
    // The request is stored when the question is asked, so what is sent is what the player
    // confirmed, even if `m_recipe` is rebuilt meanwhile.
    confirmMaking(*this, m_recipe, [this, order = m_recipe.request()] {
        requestOnce(*this, e_command::composeEquip, order, {.room = {.equips = 1}},
                    [this] { choose(m_recipe.configId); });
    });
}

// --- replies

void EquipmentCompositeLayer::OnEquipComposeCallback(EquipComposeResponse& reply) {
    // A failed attempt leaves the chosen pieces and the button as they are.
    if (!reply.success)
        return;
    equipComposeState().chosen.clear();
    // Must be set before the animation starts, as its `onFlight` step checks it. The button stays
    // disabled until `choose` runs again.
    m_isUsedUp = true;
    m_composeButton->setEnabled(false);
    playMaking();
}

void EquipmentCompositeLayer::playMaking() {
    playSound(kStrengthenedSound);
    std::vector<Point> places;
    for (std::size_t i = 0; i < std::min(m_slots.size(), m_recipe.parts.size()); ++i)
        places.push_back(m_slots[i].material.button->position());
    takeIn(*this, places, m_piece.picture->position(),
           {.swallow = "equip_swallow",
            .flight = "equip_swallow_to",
            .shine = "equipment_compose_effect",
            .onFlight =
                [this] {
                    if (!m_isUsedUp)
                        return;  // another recipe or new materials are shown by now
                    // Empties the slots while the materials fly; the next `choose` rebuilds the
                    // recipe.
                    m_recipe.parts.clear();
                    showParts();
                },
            .onArrival =
                [this] {
                    // Growing by 1.1 and then by 1 / 1.1 restores the size. The pulse takes 0.4
                    // seconds and the pause starts with it, so the page is redrawn about 0.6
                    // seconds after the pulse ends.
                    m_piece.picture->runAction(sequence({scaleBy(kPulse, 1.1f), scaleBy(kPulse, 1 / 1.1f)}));
                    // Reads the selected id when the pause is over, so a recipe picked in the
                    // meantime stays selected.
                    after(kPause, [this] { choose(equipComposeState().selectEquipId); });
                }});
}
