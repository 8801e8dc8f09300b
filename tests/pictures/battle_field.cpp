// The battle field's animations, each a moment after its start.
#include "tests/support/battle_field.h"
#include "Classes/battle/Battle.h"
#include "Classes/battle/SkillEffectPlayer.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "Classes/screens/battle/BattleScene.h"
#include "engine/base/random.h"
#include "engine/director.h"
#include "share/include/BuffConfig.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_battle.h"
#include "tests/support/sample_player.h"

namespace {

// The player's cards are numbered from 1 and the enemy's from 101, so comparing an id with kTheirs
// tells the side.
constexpr std::uint32_t kMine = 1, kTheirs = 101, kBoss = 105;

// Puts both teams on the field and calls `happens` half a second later.
std::function<void()> field(std::function<void(BattleLayer&)> happens) {
    // Nothing is built yet: the table stores this function, and the scene is made when its picture
    // is due. The closure owns happens, so the caller's copy may be gone by then.
    return [happens = std::move(happens)] {
        becomeSamplePlayer();
        // A fixed seed makes chance fall out the same way in each run, so pictures can be
        // compared.
        seedRandom(3);
        g_selected_battle_id = kTwoWaves;
        pveState().selectFieldId = 1;
        const BattleProgress battle = sampleBattle();
        EndBattle(battle);
        // The scene is put together here, background first and battle layer above it. That is why
        // the entries below name SCENE_NONE.
        auto scene = create<Scene>();
        scene->addChild(makePVEBattleField(kTwoWaves));
        const auto layer = create<BattleLayer>();
        scene->addChild(layer);
        for (const auto& button : {layer->m_ForwardBtn, layer->m_SkipBtn})
            button->setVisible(false);
        takePlaces(*layer, battle);
        // The layer holds this callback, so it captures a plain pointer; a shared one would make
        // the layer keep itself alive. Times in the table include this half second: 0.95 shows the
        // action 0.45 seconds after its start.
        layer->after(0.5f, [layer = layer.get(), happens] { happens(*layer); });
        director().replace(scene);
    };
}

// Calls `does` for each card on the field.
std::function<void()> all(std::function<void(HeroCard&)> does) {
    // Goes through both sides and skips empty places, so does can rely on a card.
    return field([does = std::move(does)](BattleLayer& layer) {
        for (const CombatFieldManager* side : {layer.selfField(), layer.enemyField()})
            for (const COMBAT_FIELD& slot : side->fields())
                if (slot.card)
                    does(*slot.card);
    });
}

// Two of the player's cards die; three of the enemy's vanish and drop their loot.
void fall(BattleLayer& layer) {
    // The flag is static and stays set for whatever runs afterwards.
    BattleLayer::m_isPVEBattle = true;
    const DeadDrop loot{.card_drops = {{.drop_type = 0, .drop_count = 1},
                                       {.drop_type = 1, .drop_item = 125, .drop_count = 2},
                                       {.drop_type = 2, .drop_count = 350},
                                       {.drop_type = 3, .drop_item = 14, .drop_count = 1}}};
    // Cards 1 and 3 of the player, 101, 102 and the boss of the enemy. Card 2 must stay alive, as
    // it is named as the killer below.
    for (const std::uint32_t id : {kMine, kMine + 2, kTheirs, kTheirs + 1, kBoss}) {
        HeroCard& card = *layer.GetHeroCard(id);
        // The first number is the life that is left, the second the change.
        card.ChangeLifeForAttack(0, -1234);
        // Returns how long the fall takes; the loot waits for that time.
        const float wait = card.setLifeStatus(1, id < kTheirs);
        if (id >= kTheirs)
            card.startDrop(&loot, wait);
    }
    layer.showKillRecord({.dead_card_id = kBoss, .killer = kMine + 1, .killer_record = 3});
    layer.GetHeroCard(kMine + 1)->showMultiKill(3);
}

// Cards are counted from 1 across both sides, and every third one recovers. With a full life of
// 1000, card 1 drops to 100 with a change of -900, card 2 to 200 with -800, and card 3 stays full
// with +111.
void changeLives(BattleLayer& layer) {
    int part = 1;
    for (const CombatFieldManager* side : {layer.selfField(), layer.enemyField()})
        for (const COMBAT_FIELD& slot : side->fields())
            if (slot.card) {
                // Made signed, since the change computed from it is negative.
                const int full = static_cast<int>(slot.card->getCardData().life);
                if (part % 3 == 0)
                    slot.card->ChangeLifeForRecover(full, full / 9);
                else
                    slot.card->ChangeLifeForAttack(full * part / 10, full * part / 10 - full);
                ++part;
            }
}

// Gives each card the next existing buffs, one or two. The limit is worked out again after each
// buff from the following uid: if 1, 2 and 3 exist, the first card gets 1 alone, because 2 is
// even, and the second gets 2 and 3.
void giveBuffs(BattleLayer& layer) {
    std::uint32_t uid = 1;
    const auto buffs = BuffConfig::GetInstance();
    for (const CombatFieldManager* side : {layer.selfField(), layer.enemyField()})
        for (const COMBAT_FIELD& slot : side->fields())
            if (slot.card)
                for (int next = 0; next < 1 + static_cast<int>(uid % 2); ++next)
                    for (; uid < 200; ++uid)
                        if (buffs->FindBuffConfig(static_cast<int>(uid))) {
                            slot.card->addBuff(
                                {.buff_uid = uid, .buff_config_id = static_cast<std::uint16_t>(uid)});
                            // Needed because break skips the loop's own step; without it the same
                            // buff would be found again.
                            ++uid;
                            break;
                        }
}

void fallAndRise(BattleLayer& layer) {
    for (const std::uint32_t id : {kMine, kMine + 1, kTheirs}) {
        HeroCard& card = *layer.GetHeroCard(id);
        card.setLifeStatus(2, id < kTheirs);
        card.after(1.2f, [&card] { card.setLifeStatus(0, true); });
    }
}

// A card in the player's front row uses one of the strongest skills on two enemies.
void strikeHard(BattleLayer& layer) {
    // A hit that takes 3100 and leaves 900. It is used for the enemies 101 and 104.
    const auto hit = [](std::uint32_t id) {
        return OneAttackTarget{.to_card_id = id,
                               .life_changes = {{.card_id = id, .current_life = 900, .change_value = -3100}}};
    };
    const auto player = SkillEffectPlayer::createWithFieldManager(&layer, &layer);
    // Nothing has to follow the explosion here, so the callback is empty.
    player->setExplodeCallBack([] {});
    player->startEffect(
        {.skill_config_id = 124, .from_card_id = kMine, .attack_targets = {hit(kTheirs), hit(kTheirs + 3)}},
        {});
}

// Entries with the same function catch one sequence at several moments, such as the four of
// strikeHard between 1 and 3.2 seconds. A new length for any phase, or for the pause in field,
// means new times here.
const Pictures kField{
    "field",
    {{"stands", SCENE_NONE, field([](BattleLayer&) {})},
     {"between_waves", SCENE_NONE, field([](BattleLayer& layer) { layer.ShowEmbattleSlot(true); }), 0.95f},
     {"attack", SCENE_NONE, all([](HeroCard& card) { card.normalAttackAct(1); }), 0.55f},
     {"shot", SCENE_NONE, all([](HeroCard& card) { card.normalBulletAttackAct(1); }), 0.55f},
     {"skill", SCENE_NONE, all([](HeroCard& card) { card.skillAttackAct(1); }), 0.6f},
     {"hurt", SCENE_NONE, all([](HeroCard& card) { card.normalBeHurtAct(1); }), 0.62f},
     {"dodge", SCENE_NONE, all([](HeroCard& card) {
          card.dodgeAct(1);
          card.showDodge();
      }),
      0.9f},
     {"step", SCENE_NONE, field([](BattleLayer& layer) {
          layer.selfField()->March();
          layer.enemyField()->March();
      }),
      0.65f},
     {"enter", SCENE_NONE, all([](HeroCard& card) {
          if (card.getIsBoss())
              card.MarchInLight();
          else
              card.MarchInSmoke();
      }),
      0.75f},
     {"flash", SCENE_NONE, all([](HeroCard& card) { card.Flash(); }), 0.7f},
     {"great_ready", SCENE_NONE, field(strikeHard), 1},
     {"great_name", SCENE_NONE, field(strikeHard), 1.7f},
     {"great_strike", SCENE_NONE, field(strikeHard), 2.95f},
     {"great_hit", SCENE_NONE, field(strikeHard), 3.2f},
     {"lives", SCENE_NONE, field(changeLives), 0.9f},
     {"buffs", SCENE_NONE, field(giveBuffs), 1.2f},
     {"buffs_rest", SCENE_NONE, field(giveBuffs), 4},
     {"falls", SCENE_NONE, field(fall), 0.8f},
     {"fallen", SCENE_NONE, field(fall), 1.4f},
     {"drops", SCENE_NONE, field(fall), 1.8f},
     {"drops_rise", SCENE_NONE, field(fall), 2.3f},
     {"after", SCENE_NONE, field(fall), 6},
     {"down", SCENE_NONE, field(fallAndRise), 1.1f},
     {"revives", SCENE_NONE, field(fallAndRise), 2},
     {"revived", SCENE_NONE, field(fallAndRise), 4}}};

}  // namespace
