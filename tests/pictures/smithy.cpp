// The smithy: feeding equipment, the catalogue, and making pieces and plans.
#include "Classes/core/CardLists.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/ItemMessages.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"

namespace {

// Fills the bag with gear, plans and materials for the smithy's scenes and plays the replies that
// follow feeding or making. The preparations build on each other: bench, noGear and materials
// install the sample player, and choosing, plans and makes call one of them before they add their
// own changes. What a scene has selected lies in shared states such as equipUpgradeState,
// equipSwallowState and equipComposeState, so a preparation replaces these as a whole. The replies
// from fed and made reach the screens through answer, and need the scene to be open by then.
constexpr std::uint32_t kSword = 900, kPlan = 901;

void own(std::uint32_t id, std::uint32_t kind, std::uint32_t exp) {
    my_equip_data_manager.AddByID(id, EquipData{.id = id, .configId = kind, .exp = exp});
}

// Takes the first `count` ids in the order of GetSellableEquipmentAllId. The list must be at least
// that long, because resize would fill the gap with empty ids.
std::set<std::uint32_t> worst(std::size_t count) {
    IdList pieces = GetSellableEquipmentAllId(true);
    pieces.resize(count);
    return {pieces.begin(), pieces.end()};
}

// Prepares the page that strengthens a piece of gear. A hero wears the piece, and `food` other pieces are
// chosen to feed to it.
void bench(std::uint32_t kind = 14, std::uint32_t exp = 3'000, std::size_t food = 3) {
    becomeSamplePlayer();
    giveSampleGear();
    own(kSword, kind, exp);
    // The first hero puts the sword on before worst() reads the list of sellable pieces, so that
    // the choice is made from the finished bag.
    g_team_manager.getTeamByType(TEAM_PVE)->members[0].equips.equipIds[0] = kSword;
    equipUpgradeState() = {.selectEquipId = kSword};
    equipSwallowState() = {.selected = worst(food), .isConfirmed = true};
}

void noGear() {
    becomeSamplePlayer(0);
    giveSampleGear(0);
    my_item_data_manager.Clean();
    // The selections are reset too, or a page could look for a piece that an earlier picture had
    // chosen.
    equipUpgradeState() = {};
    equipComposeState() = {};
    equipPaperState() = {};
}

void choosing(EquipSwallowState::Type type, std::set<std::uint32_t> marked = {}) {
    bench();
    // Adds pieces 910 to 913 of one kind, whose experience differs slightly, from 2730 to 2739.
    // The second hero then wears 910.
    for (std::uint32_t id = 910; id < 914; ++id)
        own(id, 13, id * 3);
    g_team_manager.getTeamByType(TEAM_PVE)->members[1].equips.equipIds[0] = 910;
    // Replaces the choice that bench made. Without `marked`, three pieces are picked anew, now
    // from a list that may include the added ones.
    equipSwallowState() = {
        .type = type, .composeInfo = {13, 2, 2}, .selected = marked.empty() ? worst(3) : std::move(marked)};
}

// Gives the player several plans, the gear that these plans consume, and `items` of each material.
void materials(int items) {
    becomeSamplePlayer();
    giveSampleGear(0);
    std::uint32_t id = kPlan;
    for (const std::uint32_t kind : {10013u, 10014u, 10016u, 10024u, 10044u, 10054u, 10086u, 12u, 12u, 13u,
                                     13u, 13u, 13u, 43u, 43u, 85u}) {
        // Kinds above 10000 start without experience. The others get 0 to 6000 by their id, so
        // that equal kinds differ: the two of kind 12 have ids 908 and 909 and get 5000 and 6000.
        own(id, kind, kind > 10'000 ? 0 : 1000 * (id % 7));
        ++id;
    }
    for (int item = 161; item < 220; ++item)
        holdItems({{item, items}});
}

void makes(int recipe, int items, int gold = 128'400) {
    materials(items);
    // Comes after materials, which installs the sample player, so that the gold asked for here is
    // what remains.
    g_my_player_info.gold = gold;
    equipSwallowState() = {};
    equipComposeState() = {.selectEquipId = recipe};
}

void plans(int torn, int ink) {
    noGear();
    // The division drops the remainder: 24 of item 171 go with 8 of item 172, and 3 go with 1.
    holdItems({{171, torn}, {172, torn / 3}, {174, 9}, {181, ink}, {182, ink}, {183, 1}});
    equipPaperState() = {.selectEquipId = 10014};
}

// Sends a reply to whichever callback is named. The callbacks take a reference that they could
// change, which a temporary can't be bound to, so the reply is taken by value and passed on as a
// local object.
template <class Reply>
void answer(void (IEventObserver::*callback)(Reply&), Reply reply) {
    hear([&](IEventObserver& one) { (one.*callback)(reply); });
}

// The reply names kSword, so bench has to run first. Its experience of 5000 is above the 3000 that
// bench gives by default.
void fed() {
    answer(&IEventObserver::OnEquipStrengCallback,
           AckEquipEvolve{.result = 5, .equipId = kSword, .exp = 5'000, .gold = 99});
}

void made(std::uint32_t kind) {
    // The new piece gets id 999, which is clear of the ids from 900 to 916 that the preparations
    // hand out.
    answer(&IEventObserver::OnEquipComposeCallback,
           EquipComposeResponse{.success = 1, .gold = 44'000, .newEquip = {.id = 999, .configId = kind}});
}

const Pictures kSmithy{"smithy",
                       {{"hub", SCENE_EQUIPMENT, [] { becomeSamplePlayer(); }},
                        {"feed", SCENE_EQUIP_UPGRADE, [] { bench(); }},
                        {"feed_rich", SCENE_EQUIP_UPGRADE, [] { bench(86, 905'000, 5); }},
                        {"feed_top", SCENE_EQUIP_UPGRADE, [] { bench(86, 2'000'000'000, 0); }},
                        {"feed_unfed", SCENE_EQUIP_UPGRADE, [] { bench(11, 0, 0); }},
                        {"feed_none", SCENE_EQUIP_UPGRADE, noGear},
                        {"feed_flight", SCENE_EQUIP_UPGRADE, [] { bench(); }, 1, fed},
                        {"feed_grown", SCENE_NONE,
                         [] {
                             bench();
                             JumpScene(SCENE_EQUIP_UPGRADE);
                             // One frame lets the new scene start, so that its screen is there to
                             // hear the reply. The reply belongs to the preparation here, and the
                             // entry's time of 3 runs after it; in "feed_flight" the reply is the
                             // last action instead.
                             director().frame(0.1);
                             fed();
                         },
                         3},
                        {"choose", SCENE_EQUIP_SWALLOW, [] { choosing(EquipSwallowState::strengthen); }},
                        {"choose_for_recipe", SCENE_EQUIP_SWALLOW,
                         [] {
                             // Both are among the pieces of kind 13 that choosing adds, which is
                             // also the kind in composeInfo.
                             choosing(EquipSwallowState::compose, {911, 912});
                         }},
                        {"choose_none", SCENE_EQUIP_SWALLOW,
                         [] {
                             noGear();
                             // noGear resets the other three selections but not this one.
                             equipSwallowState() = {};
                         }},
                        {"catalogue", SCENE_EQUIP_CATALOGUE, [] { materials(14); }},
                        {"catalogue_last", SCENE_EQUIP_CATALOGUE,
                         [] {
                             materials(3);
                             equipCatalogueState() = {.tab = 4, .page = 9};
                         }},
                        {"make", SCENE_EQUIP_COMPOSE, [] { makes(14, 14); }},
                        {"make_short", SCENE_EQUIP_COMPOSE, [] { makes(86, 14, 900); }},
                        {"make_none", SCENE_EQUIP_COMPOSE, noGear},
                        {"make_done", SCENE_EQUIP_COMPOSE, [] { makes(14, 14); }, 1, [] { made(14); }},
                        {"plans", SCENE_EQUIP_PAPERS, [] { plans(24, 6); }},
                        {"plans_short", SCENE_EQUIP_PAPERS, [] { plans(3, 0); }},
                        {"plans_none", SCENE_EQUIP_PAPERS, noGear},
                        {"plans_turning", SCENE_EQUIP_PAPERS, [] { plans(24, 6); }, 1, [] { made(10014); }},
                        {"plans_done", SCENE_NONE,
                         [] {
                             plans(24, 6);
                             JumpScene(SCENE_EQUIP_PAPERS);
                             director().frame(0.1);
                             // Names the same plan, 10014, that plans selected.
                             made(10014);
                         },
                         3.8f},
                        {"plan_rules", SCENE_EQUIP_PAPER_RULES, [] {}}}};

}  // namespace
