// The battle field: cards are dragged to other places, have buffs, die, revive and drop loot.
#include "Classes/core/NodeHelpers.h"
#include "Classes/ui/SuperCard.h"
#include "engine/device.h"
#include "engine/sprite.h"
#include "engine/texture.h"
#include "engine/window.h"
#include "share/include/BuffConfig.h"
#include "tests/battle/battle_stage.h"
#include "tests/support/fingers.h"

namespace {

struct FieldTest : BattleStageTest {
    Point place(int slot) const { return layer->selfField()->getCombatFieldByFieldIdx(slot)->position; }
    // The card that began in this slot, wherever it stands now.
    HeroCard& mine(std::uint32_t slot) const { return card(kMine + slot); }
    static Texture* picture(const HeroCard& of) {
        return static_cast<Sprite*>(of.GetSuperCard()->GetFigure())->texture();
    }
    static BuffEffect buffOfType(int type, std::uint32_t uid) {
        for (int id = 1; id < 200; ++id)
            if (const S_BuffConfig* row = BuffConfig::GetInstance()->FindBuffConfig(id);
                row && row->buff_type == type)
                return {.buff_uid = uid, .buff_config_id = static_cast<std::uint16_t>(id)};
        return {};
    }
    void kill(HeroCard& victim, unsigned status = 1) {
        victim.ChangeLifeForAttack(0, -1000);
        victim.setLifeStatus(status, layer->isSelfCard(victim.getCardData().id));
        play(2);
    }
};

constexpr Point kOutside{320, 600};

}  // namespace

TEST_F(FieldTest, DraggedCardsChangePlaces) {
    const std::vector<std::uint32_t> before = layer->selfFormation();
    const auto expectAllAtHome = [&] {
        for (const std::uint32_t slot : {0u, 2u, 3u, 5u, 7u})
            EXPECT_EQ(mine(slot).position(), place(static_cast<int>(slot))) << slot;
        EXPECT_EQ(layer->selfFormation(), before);
    };
    // The card returns when it is dropped on a place that teams don't use, outside of all places, or on an
    // enemy. The last drag is so short that it counts as a tap.
    for (const Point target : {place(4), kOutside, card(kTheirs).position(), place(0) + Point{6, 6}}) {
        fingers::drag(place(0), target);
        expectAllAtHome();
    }
    fingers::look();
    fingers::down(place(0));
    fingers::move(kOutside);
    fingers::frame();
    EXPECT_LT((mine(0).position() - kOutside).length(), 15);
    EXPECT_GT(mine(0).z(), kBarsOrder) << "a button must not hide the card in the player's hand";
    director().touches().cancelAll();
    expectAllAtHome();
    fingers::down(place(0));
    fingers::move(kOutside);
    fingers::frame();
    layer->selfField()->setCanControl(false);
    expectAllAtHome();
    fingers::move(place(2));
    fingers::up(place(2));
    fingers::drag(place(0), place(2));
    expectAllAtHome();

    layer->selfField()->setCanControl(true);
    // The finger touches a corner of one card and lifts at a corner of the other.
    fingers::drag(place(0) + Point{-65, 90}, place(7) + Point{65, -90});
    EXPECT_EQ(mine(0).position(), place(7));
    EXPECT_EQ(mine(7).position(), place(0));
    EXPECT_GT(mine(0).z(), mine(7).z()) << "the card in the nearer row is drawn on top";
    EXPECT_GT(mine(0).getCharacter()->scale(), mine(7).getCharacter()->scale());
    EXPECT_EQ(layer->selfFormation()[0], kMine + 7);
    EXPECT_EQ(layer->selfFormation()[7], kMine);
}

TEST_F(FieldTest, ACardCanBeHeldAndTargetedWhereverItIsVisible) {
    // A point just inside the card's edge, on the side away from the field's middle.
    const auto edge = [this](int slot) {
        const Size half = SuperCard::kSize * (0.48f * layer->selfField()->fields()[slot].rowScale);
        const Point way = place(slot) - Point{320, 345};
        return place(slot) +
               Point{way.x == 0 ? 0 : std::copysign(half.width, way.x), std::copysign(half.height, way.y)};
    };
    for (const int slot : {0, 2, 3, 5}) {
        HeroCard& hero = mine(static_cast<std::uint32_t>(slot));
        fingers::drag(edge(slot), edge(7));
        EXPECT_EQ(hero.position(), place(7)) << slot;
        fingers::drag(edge(7), edge(slot));
        EXPECT_EQ(hero.position(), place(slot)) << slot;
    }
}

TEST_F(FieldTest, DeadCardsLeaveACrossOrNothing) {
    struct Case {
        std::uint32_t id;
        bool isStage, leavesCross;
    };
    const auto cross = Sprite::fromFile(designerFileOf("shizijia_png"));
    for (const Case& each : {Case{kMine, true, true}, {kTheirs, true, false}, {kTheirs + 2, false, true}}) {
        SCOPED_TRACE(each.id);
        BattleLayer::m_isPVEBattle = each.isStage;
        HeroCard& victim = card(each.id);
        const BuffEffect buff = buffOfType(1, 5);
        victim.addBuff(buff);
        victim.normalBeHurtAct(1);
        play(0.1);
        kill(victim);
        victim.clearBuff(buff);  // as at the end of a round
        const Node& figure = *victim.GetSuperCard()->GetFigure();
        EXPECT_EQ(picture(victim) == cross->texture(), each.leavesCross);
        EXPECT_EQ(figure.opacity(), each.leavesCross ? 255 : 0);
        EXPECT_TRUE(!each.leavesCross || figure.color() == Color(255, 255, 255)) << "the hit is over";
        EXPECT_EQ(victim.setLifeStatus(0, true), 0) << "for good";
    }
    BattleLayer::m_isPVEBattle = true;
}

TEST_F(FieldTest, CardsThatAreDownMayReviveAtOnce) {
    HeroCard& hero = mine(0);
    const Ref<Texture> own = picture(hero);
    for (const int told : {1000, 300}) {  // the life with which a battle's record revives the hero
        hero.ChangeLifeForAttack(0, -1000);
        EXPECT_GT(hero.setLifeStatus(2, true), 0);
        EXPECT_FALSE(hero.GetSuperCard()->isVisible());
        play(0.2);
        hero.ChangeLifeForRecover(told, told);
        EXPECT_GT(hero.setLifeStatus(0, true), 0);
        play(2);
        EXPECT_TRUE(hero.GetSuperCard()->isVisible());
        EXPECT_EQ(hero.GetSuperCard()->GetFigure()->opacity(), 255);
        EXPECT_EQ(picture(hero), own);
        EXPECT_EQ(hero.getCurrentLife(), told);
    }
    EXPECT_TRUE(isTidy());
}

TEST_F(FieldTest, OwnCardsReviveInTheNextWave) {
    const std::uint32_t dead = mine(0).getCardData().id;
    g_my_card_has_dead = {dead};
    mine(0).setLifeStatus(1, true);
    mine(2).setLifeStatus(2, true);  // 2: down, but not dead
    mine(3).ChangeLifeForAttack(10, -990);
    layer->reviveSelfCard();
    for (const std::uint32_t slot : {0u, 2u, 3u}) {
        SCOPED_TRACE(slot);
        EXPECT_EQ(mine(slot).getLifeStatus(), 0u);
        EXPECT_TRUE(mine(slot).GetSuperCard()->isVisible());
        EXPECT_EQ(mine(slot).getCurrentLife(), 1000);
    }
}

TEST_F(FieldTest, OnlyGainsShowTheHealingLight) {
    const auto lights = [&](int life, int change) {
        const std::size_t before = mine(0).children().size();
        mine(0).ChangeLifeForRecover(life, change);
        return mine(0).children().size() - before;
    };
    EXPECT_EQ(lights(600, -400), 0u);
    EXPECT_EQ(lights(600, 0), 0u);
    EXPECT_EQ(lights(800, 200), 1u);
}

TEST_F(FieldTest, TheNewestBuffIsShown) {
    HeroCard& hero = mine(0);
    Node& figure = *hero.GetSuperCard()->GetFigure();
    const Ref<Texture> own = picture(hero);
    const BuffEffect frog = buffOfType(1, 1), stealth = buffOfType(3, 2), burning = buffOfType(2, 3);
    const std::size_t before = hero.getCharacter()->children().size();
    for (const BuffEffect& buff : {frog, stealth, burning})
        hero.addBuff(buff);
    EXPECT_NE(picture(hero), own);
    EXPECT_LT(figure.opacity(), 255);
    EXPECT_EQ(hero.getCharacter()->children().size(), before + 1);
    hero.clearBuff(frog);
    EXPECT_EQ(picture(hero), own);
    hero.clearBuff(burning);
    EXPECT_EQ(hero.getCharacter()->children().size(), before);
    hero.addBuff(burning);
    hero.clearAllBuffs();
    EXPECT_EQ(figure.opacity(), 255);
    EXPECT_EQ(hero.getCharacter()->children().size(), before);
    hero.addBuff({.buff_uid = 4, .buff_config_id = 60000});  // an unknown buff
    EXPECT_TRUE(hero.getBuffs().empty());
}

TEST_F(FieldTest, LootIsDroppedOnceAndItsPicturesAreLimited) {
    HeroCard& victim = card(kTheirs);
    const std::size_t before = layer->children().size();
    const DeadDrop loot{
        .card_drops = {{.drop_type = 0, .drop_count = 4'000'000'000}, {.drop_type = 2, .drop_count = 50}}};
    victim.startDrop(&loot, 0);
    victim.startDrop(&loot, 0);
    play(0.6);
    EXPECT_GT(layer->children().size(), before + 2);
    EXPECT_LT(layer->children().size(), before + 40);
    EXPECT_TRUE(isTidy());
}

TEST_F(FieldTest, AnUnloadedSideIsGone) {
    const Ref<HeroCard> victim = &card(kTheirs);
    const std::size_t before = layer->children().size();
    layer->enemyField()->unloadCards();
    EXPECT_EQ(layer->children().size(), before - 5);
    EXPECT_EQ(layer->GetHeroCard(kTheirs), nullptr);
    EXPECT_FALSE(victim->isOnStage());
    layer->enemyField()->March();
    layer->updateCombateLifeBar(false);
    layer->showKillRecord({.dead_card_id = kTheirs, .killer = kTheirs + 2, .killer_record = 1});
    EXPECT_TRUE(isTidy());
}

// This display is taller than the design: it also shows 100 points above the design and 100 below.
TEST_F(FieldTest, OnATallDisplayACardThatMarchesInIsHiddenBelowTheBar) {
    const auto window = openWindow("test", {320, 668}, true);
    engine::recoverDrawing();
    HeroCard& entering = mine(7);
    for (const Ref<Node>& other : layer->children())
        other->setVisible(other.get() == &entering);
    entering.setPosition(320, -50);
    const auto belowField = [&window] {
        director().frame(0.01);
        const engine::Image picture = window->picture();
        const std::size_t rows = 50;
        return std::vector(picture.pixels.end() - static_cast<std::ptrdiff_t>(rows * picture.width * 4),
                           picture.pixels.end());
    };
    const auto shown = belowField();
    entering.setIsMarchingIn(true);
    const auto marching = belowField();
    entering.setVisible(false);
    EXPECT_EQ(marching, belowField());
    EXPECT_NE(shown, marching);
}
