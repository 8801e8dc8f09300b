// The page where equipment is fed to other equipment.
#include "Classes/screens/equipment/EquipmentUpgradeScene.h"

#include "Classes/core/Precious.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/screens/equipment/Feeding.h"
#include "Classes/ui/Marks.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/Things.h"
#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"

namespace {

// Lets the player choose an eater and its food, previews the result and sends the order. refresh()
// is the hub: it tidies the materials, rebuilds the strip and passes the bench's choice to
// choose(), which leads to showNumbers(). The chosen piece lives in equipUpgradeState() and the
// materials in a set that outlasts the page, so both survive the trip to the page where materials
// are picked. After a successful meal, the experience last shown is compared with the piece's
// record to drive the animation.
constexpr Point kBarShift{2, 0}, kWornSign{100, 20};
constexpr int kEquipShare = 4;
constexpr float kPulse = 0.2f, kShareDelay = 3;  // seconds; the share dialog opens after the animation

}  // namespace

void EquipmentUpgradeScene::bind(Bindings& file) {
    m_bench.bind(file);
    m_piece.bind(file, AttributeRows::nowAndNext);
    file.member("expNeed", m_missing);
    file.button("useCardCallback", [this] { pickMaterials(); });
    file.button("autoFillMaterialCallback", [this] { fill(); });
    file.button("strengCallback", [this] { strengthen(); });
    file.button("returnCallback", leadBack(SCENE_EQUIPMENT));
    file.button("getEquipmentCallback", leadTo(SCENE_LOTTERY_GOLD));
}

bool EquipmentUpgradeScene::init() {
    loadDesignerFile(*this, "fit_out_up_ccbi");
    m_piece.start(*this, 35, 55);
    const auto strip = create<EquipStrip>(
        SmithyPiece::kStrip, [this](std::uint32_t equipId) { choose(equipId); }, SmithyPiece::kStripSize);
    // Wraps the strip's own dressing, which has to run first because the sign is hung on the last
    // child of the head. The reference to the strip's pieces is held by the strip itself, so it
    // can't outlive them.
    strip->dress = [&pieces = strip->owned(), usual = strip->dress](Node& head, int index) {
        usual(head, index);
        const auto sign = isEquipmentArmed(pieces[static_cast<std::size_t>(index)])
                              ? create_sprite("equiped_png")
                              : nullptr;
        if (sign && !head.children().empty()) {
            sign->setPosition(kWornSign);
            head.children().back()->addChild(sign);  // onto the picture, the head's last child
        }
    };
    strip->setArrows(m_piece.arrows);
    m_bench.start(
        *this, strip, equipUpgradeState().offset, kBarShift, [this](int level) { showLevel(level); },
        [this] { showNumbers(); });
    hearReplies(*this);
    // Takes over what was picked on the materials page; without such a choice the set stays as it
    // was.
    m_materials = equipSwallowState().takeSelected(EquipSwallowState::strengthen).value_or(m_materials);
    refresh();
    return true;
}

const EquipData* EquipmentUpgradeScene::piece() const {
    return my_equip_data_manager.GetByID(equipUpgradeState().selectEquipId);
}

// --- display

void EquipmentUpgradeScene::refresh() {
    // Must come first: the pictures below use the record of each material without a null check, so
    // ids of pieces that are gone have to leave the set here.
    keepListed(m_materials, piecesToFeed(equipUpgradeState().selectEquipId));
    IdList pieces = GetEquipmentAllSortedId(true, false, false);
    // Materials are left out too, so that a piece can't be eater and food at once.
    std::erase_if(pieces, [this](std::uint32_t id) {  // pieces that are only food can't grow
        const EquipData* equip = my_equip_data_manager.GetByID(id);
        return !equip || m_materials.contains(id) ||
               EquipConfig::GetInstance()->GetEvolveExtraExp(static_cast<int>(equip->configId)) != 0;
    });
    std::vector<Ref<Node>> pictures;
    for (const std::uint32_t id : m_materials)
        pictures.push_back(
            pictureOf(Thing::equipment, static_cast<int>(my_equip_data_manager.GetByID(id)->configId)));
    // The bench is offered the previous choice, but the id that it returns is what counts from
    // here on.
    choose(m_bench.show(*this, pictures, pieces, equipUpgradeState().selectEquipId));
}

void EquipmentUpgradeScene::choose(std::uint32_t equipId) {
    equipUpgradeState().selectEquipId = equipId;
    if (const EquipData* const equip = piece())
        m_bench.showEater(experienceScale(static_cast<int>(equip->configId)), toInt(equip->exp));
    else
        m_bench.showEater({});
    showNumbers();
}

// Copes with having no piece: kind, experience and gain become 0, the attribute rows are emptied
// and feeding is disabled.
void EquipmentUpgradeScene::showNumbers() {
    const EquipData* equip = piece();
    const EquipConfig& table = *EquipConfig::GetInstance();
    const int kind = equip ? static_cast<int>(equip->configId) : 0;
    const int experience = equip ? toInt(equip->exp) : 0;
    // Kept for OnEquipStrengCallback(), which needs the value from before the meal when the record
    // already holds the new one.
    m_experience = experience;
    const int level = table.GetLevel(experience, kind), gained = equip ? experienceOf(m_materials) : 0;
    m_piece.show(kind);
    write(m_piece.experience, formatText("%d", gained));
    write(m_missing, formatText("%d", equip ? experienceMissing(*equip) : 0));
    m_piece.price.show(priceOfFeeding(equipUpgradeState().selectEquipId, m_materials.size()),
                       g_my_player_info.gold);
    const bool isGrown = equip && level >= table.GetLevelMax(kind);
    m_bench.enableFeeding(equip && !m_materials.empty() && !isGrown, isGrown);
    // The sum is made in 64 bits, as two large ints may overflow: 2,000,000,000 + 500,000,000 is
    // more than an int holds. toInt() then brings it back to an int for the level lookup.
    m_piece.attributes.show(
        equip ? attributesOf(kind, level, table.GetLevel(toInt(std::int64_t{experience} + gained), kind))
              : std::vector<EquipAttribute>());
    if (equip)
        showLevel(level);
    else
        write(m_piece.level, "0");
}

// Takes the level as an argument instead of reading it from the record, because the bench calls
// this too, with levels of its own.
void EquipmentUpgradeScene::showLevel(int level) {
    if (const EquipData* equip = piece())
        write(m_piece.level,
              formatText("%d/%d", level,
                         EquipConfig::GetInstance()->GetLevelMax(static_cast<int>(equip->configId))));
}

// --- buttons

void EquipmentUpgradeScene::pickMaterials() {
    // The type matches the one that init() asks for, which is how the choice finds its way back to
    // this page.
    equipSwallowState() = {.type = EquipSwallowState::strengthen, .selected = m_materials};
    JumpScene(SCENE_EQUIP_SWALLOW);
}

void EquipmentUpgradeScene::fill() {
    // Replaces the player's choice instead of adding to it. If nothing suits, the set ends up
    // empty, and refresh() still runs to show that.
    m_materials = worstPieces(equipUpgradeState().selectEquipId);
    if (m_materials.empty())
        ShowLightweightNotification(LocalizedText("FillMaterialFailTip"));
    refresh();
}

void EquipmentUpgradeScene::strengthen() {
    if (!piece() || m_materials.empty())
        return;
    // The order copies the ids now, so the player confirms exactly what will be sent, even if the
    // materials change while the question is open.
    const auto feed = [this,
                       order = ReqEquipEvolve{.equipId = equipUpgradeState().selectEquipId,
                                              .materialEquipIds = {m_materials.begin(), m_materials.end()}}] {
        requestOnce(*this, e_command::upgradeEquip, order, {}, [this] { refresh(); });
    };
    if (std::ranges::none_of(m_materials, preciousTo(UseUp::feedEquip)))
        return feed();
    ShowAlertView(formatText(LocalizedText("swallowEquipmentTip"), m_materials.size()) +
                      LocalizedText("preciousEquipmentTip"),
                  {{LocalizedText("alertview_confirm"), feed}, {LocalizedText("alertview_cancel"), nullptr}});
}

// --- replies

void EquipmentUpgradeScene::OnEquipStrengCallback(AckEquipEvolve& reply) {
    if (reply.result != reply.fed)
        return;
    const EquipData* const eater = piece();
    if (!eater)
        return;
    m_materials.clear();
    // With 100 shown before and 250 now in the record, the bench plays a gain of 150. A level
    // counts as gained when the two values fall into different levels.
    const int before = m_experience, after = toInt(eater->exp), kind = static_cast<int>(eater->configId);
    const EquipConfig& table = *EquipConfig::GetInstance();
    const auto swell = [picture = m_piece.picture] {
        picture->runAction(sequence({scaleTo(kPulse, 2.1f), scaleTo(kPulse, 1)}));
    };
    m_bench.playMeal(*this, {.animations = "equip",
                             .eater = m_piece.picture->position(),
                             .isLevelGained = table.GetLevel(after, kind) > table.GetLevel(before, kind),
                             .scale = experienceScale(kind),
                             .experience = before,
                             .gained = after - before,
                             .onArrival = swell});
    Node::after(kShareDelay, [] { socialHooks().share(kEquipShare, 0, ""); });
}
