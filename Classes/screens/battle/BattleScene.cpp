// The course of every battle.
#include "Classes/screens/battle/BattleScene.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/battle/SkillEffectPlayer.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Replies.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"
#include "engine/audio.h"
#include "engine/base/random.h"
#include "engine/director.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/VIPConfig.h"

namespace {

// Runs a battle from a finished record. The player's cards hop in, startWave brings on the
// enemies, and announce shows the opening words and hands g_battle_info to m_player, whose end
// leads to OnFinishWave. There the battle either ends or waits until a subclass passes the next
// record to takeWave, which raises m_wave and starts again. The steps are chained by timers, fed
// with the seconds that the march functions return. The last wave, a bad record and the skip
// button meet in OnFinishWholeBattle, whose body m_isOver lets run only once.
constexpr float kMarchDelay = 0.5f;  // seconds before the first card moves

// The slots that can hold cards, and how the cards march in.
struct MarchIn {
    int slot;
    float seconds;  // duration of the jump
    // The jump's displacement, used by marchFromAllSides. The card starts at its place minus this,
    // so {-600, -200} starts it 600 further along x and 200 further along y.
    Point enemyWay;
};
constexpr MarchIn kMarch[] = {{0, 0.5f, {-600, -200}},
                              {2, 0.6f, {200, -600}},
                              {3, 0.5f, {-600, -600}},
                              {5, 0.5f, {600, -600}},
                              {7, 0.5f, {-200, -400}}};

// A missing field, a missing place and an empty slot all give null, so callers need a single
// check.
HeroCard* cardAt(const CombatFieldManager* field, int slot) {
    const COMBAT_FIELD* const place = field ? field->getCombatFieldByFieldIdx(slot) : nullptr;
    return place ? place->card.get() : nullptr;
}

// Moves the card back by the way and then jumps the same way, so it lands exactly where it stood.
// The card must therefore already be at its slot's position. The marching flag also covers the
// wait before the jump and is cleared before landed runs.
void jumpIn(HeroCard& card, float wait, float seconds, Point way, int hops, std::function<void()> landed) {
    card.setIsMarchingIn(true);
    card.setPosition(card.position() - way);
    card.runAction(
        sequence({delay(wait), jumpBy(seconds, way, 50, hops), call([&card, landed = std::move(landed)] {
                      card.setIsMarchingIn(false);
                      landed();
                  })}));
}

// Lets the cards hop in, a tenth of a second apart. Returns the seconds until all cards have landed.
float hopIn(const CombatFieldManager* field, Point way, bool grows) {
    float last = 0;
    for (std::size_t i = 0; i < std::size(kMarch); ++i) {
        HeroCard* const card = cardAt(field, kMarch[i].slot);
        if (!card)
            continue;
        // The wait follows the table's index, not the number of cards found, so an empty slot
        // leaves a gap in the rhythm. Slot 7 has index 4: it waits 0.5 + 0.4 = 0.9 seconds and
        // lands at 1.4.
        const float wait = kMarchDelay + 0.1f * static_cast<float>(i), seconds = kMarch[i].seconds;
        jumpIn(*card, wait, seconds, way, 5, [card] { card->ShowHalo(); });
        if (grows) {
            card->setScale(0.5f);
            card->runAction(sequence({delay(wait), scaleTo(seconds, 1)}));
        }
        // Jumps last differently long, so the maximum is kept rather than the last card's time.
        // Without cards the result stays 0 and the next step follows without a march.
        last = std::max(last, wait + seconds);
    }
    return last;
}

}  // namespace

// The result has nine entries whatever the input's length: missing cards stay 0 and further ones
// are ignored.
std::vector<std::uint32_t> idsOf(const std::vector<BattleCardData>& cards) {
    std::vector<std::uint32_t> ids(9);
    for (std::size_t i = 0; i < ids.size() && i < cards.size(); ++i)
        ids[i] = cards[i].card_data.id;
    return ids;
}

// Takes the player's side from the formation screen, since the record of a refused battle lists no cards.
std::vector<std::uint32_t> BattleScene::loadOwnSide() {
    return {g_my_battle_array.begin(), g_my_battle_array.end()};
}

// --- enter and exit

void BattleScene::onEnter() {
    Layer::onEnter();
    changeMusic(kBattleMusic);
    hearReplies(*this);
    if (const auto ground = makeGround())
        addChild(ground);
    // Must exist before prepareButtons, refreshCounters and the formation calls, which all reach
    // through m_layer.
    m_layer = create<BattleLayer>();
    m_layer->SetDelegate(this);
    addChild(m_layer);
    showButton(m_layer->m_ForwardBtn, false);
    prepareButtons();
    refreshCounters();

    m_layer->setSelfFormation(loadOwnSide());
    m_layer->initSelfCombatFieldManager();
    if (CombatFieldManager* const own = m_layer->selfField()) {
        own->setCanControl(false);
        own->ResetHealthPoint(g_battle_info.player_team_cards);
    }
    m_layer->ShowEmbattleSlot(false);
    // A record with an error starts neither march nor wave; the button of the alert box then leads
    // out of the battle.
    if (canPlay(g_battle_info))
        ownMarchIn();
    else
        after(0, [this] { showBadRecord(); });
}

void BattleScene::onExit() {
    director().setTimeScale(1);  // resets the speed, which a battle that is left early may have raised
    audio().stopMusic();
    removeAllChildren();
    Layer::onExit();
}

void BattleScene::showButton(const Ref<ControlButton>& button, bool shows) {
    button->setVisible(shows);
    button->setEnabled(shows);
    button->setZ(100);
}

void BattleScene::refreshCounters() {
    m_layer->upCardCount(0, 0);
    m_layer->upScrapCount(0, 0);
    m_layer->upItem(0, 0);
    m_layer->upEquipmentCount(0, 0);
    m_layer->upGoldCount(0, 0);
    m_layer->upEquipmentDesignCount(0, 0);
}

// --- a wave

void BattleScene::ownMarchIn() {
    after(hopIn(m_layer->selfField(), {0, 300}, false), [this] {
        m_wave = 0;
        startWave();
    });
}

// Reads everything from g_battle_info and m_wave, so both must belong to the new wave before the
// call. That is why takeWave raises m_wave and calls EndBattle first.
void BattleScene::startWave() {
    preloadEffects(g_battle_info);
    const int waves = waveCount();
    // m_wave counts from 0, so the value 1 in a battle of three waves shows "2/3". A single wave
    // gets an empty text.
    m_layer->setWave(waves > 1 ? formatText("%d/%d", m_wave + 1, waves) : std::string());
    m_layer->setEnemyFormation(idsOf(g_battle_info.enemy_team_cards));
    m_layer->initEnemyCombatFieldManager();
    // The march functions start the cards' actions and return how long they take, so the
    // announcement waits until the field is complete.
    after(enemyMarch() == March::fromAbove ? marchFromAbove() : marchFromAllSides(), [this] { announce(); });
}

float BattleScene::marchFromAbove() {
    return hopIn(m_layer->enemyField(), {0, -300}, true);
}

// Ordinary cards land one by one in random order, then the bosses appear.
float BattleScene::marchFromAllSides() {
    constexpr float kLanding = 0.2f, kBossWait = 0.5f, kBossLight = 1.2f;
    std::vector<std::pair<HeroCard*, Point>> crowd;
    std::vector<HeroCard*> bosses;
    for (const MarchIn& march : kMarch)
        if (HeroCard* const card = cardAt(m_layer->enemyField(), march.slot)) {
            if (card->getIsBoss())
                bosses.push_back(card);
            else
                crowd.emplace_back(card, march.enemyWay);
        }
    // Shuffles from the back: with four cards i runs 4, 3, 2, and the card at i - 1 swaps with one
    // drawn from 0 to i - 1, possibly itself. None or one card skips the loop, which also keeps
    // the range from becoming empty.
    for (std::size_t i = crowd.size(); i > 1; --i)
        std::swap(crowd[i - 1], crowd[static_cast<std::size_t>(randomInteger(0, static_cast<int>(i) - 1))]);
    float last = 0;
    for (std::size_t i = 0; i < crowd.size(); ++i) {
        const auto [card, way] = crowd[i];
        // A card sets off when the one before it lands: the third waits 0.4 seconds and lands at
        // 0.6.
        const float wait = kLanding * static_cast<float>(i);
        jumpIn(*card, wait, kLanding, way, 1, [card = card] { card->MarchInSmoke(); });
        last = wait + kLanding;
    }
    // Bosses stand hidden at their slots and appear together. After three ordinary cards, last is
    // 0.6, so the bosses show at 1.1 and the function returns 2.3; without a boss it returns 1.1.
    for (HeroCard* const boss : bosses) {
        boss->setVisible(false);
        boss->runAction(sequence({delay(last + kBossWait), show(), call([boss] { boss->MarchInLight(); })}));
    }
    return last + kBossWait + (bosses.empty() ? 0 : kBossLight);
}

// A name takes precedence over the id. If no animation is configured, words is null and the record
// starts without a pause.
void BattleScene::announce() {
    const S_Animation* const words = announcement() ? LookupAnimationConfigByName(announcement())
                                                    : LookupAnimationConfigByID(announcementId());
    if (const auto animation = CreateAnimation(words)) {
        animation->setPosition(contentSize().width / 2, contentSize().height / 2);
        m_layer->addChild(animation, 100);
    }
    after(words ? words->duration : 0, [this] {
        if (m_wave > 0)
            m_layer->showKillDisplay(true);
        // Called before the record plays, so that a subclass can set up controls which belong to
        // the playing phase.
        recordStarts();
        m_player.Play(g_battle_info, m_layer);
    });
}

// Once the player skips, arriving records move the battle on instead of the playback. Handling the
// playback's end as well would finish the same wave twice, or clear the field after the battle is
// over.
void BattleScene::OnFinishBattlePlayer(const BattleProgress&) {
    if (!m_isOver && !m_isSkipping)
        OnFinishWave();
}

void BattleScene::OnFinishWave() {
    in_battle_enemy_card_data_manager.Clean();
    m_layer->showSelfCardLifeBar(false);
    m_layer->resetSelfCardToFormationPos();
    refreshCounters();
    m_layer->showKillDisplay(false);
    if (CombatFieldManager* const enemy = m_layer->enemyField())
        enemy->unloadCards();
    // The field is cleared before this decision, so it is also clean when the battle ends. Of
    // three waves, m_wave 1 goes on if won, while m_wave 2 ends the battle; a lost wave ends it at
    // any point.
    if (m_wave + 1 >= waveCount() || !isWon(g_battle_info))
        return OnFinishWholeBattle();

    // From here until takeWave the player may rearrange the cards; takeWave takes the button, the
    // slots and the control away again.
    showButton(m_layer->m_ForwardBtn, true);
    if (CombatFieldManager* const own = m_layer->selfField()) {
        own->setCanControl(true);
        m_layer->ShowEmbattleSlot(true);
    }
    m_layer->resetCombatLifeBar();
    if (g_battle_mode == 0)
        m_layer->reviveSelfCard();
    else
        m_layer->regainSelfCardLife();
    // Comes last because an override may ask for the next wave at once, and the cards must be
    // restored by then.
    betweenWaves();
}

bool BattleScene::takeWave(const BattleProgress& record) {
    showButton(m_layer->m_ForwardBtn, false);
    m_layer->ShowEmbattleSlot(false);
    m_layer->showSelfCardLifeBar(true);
    // Raised even if the record turns out to be unplayable. Callers that go on to a further wave
    // therefore count from the new value.
    ++m_wave;
    EndBattle(record);
    if (!canPlay(record)) {
        showBadRecord();
        return false;
    }
    if (CombatFieldManager* const own = m_layer->selfField()) {
        own->setCanControl(false);
        own->ResetHealthPoint(record.player_team_cards);
    }
    // While skipping, the record is taken over without being shown, and the caller decides whether
    // to ask for another.
    if (!m_isSkipping)
        startWave();
    return true;
}

bool BattleScene::canPlay(const BattleProgress& record) const {
    return record.error_code == 0;
}

// The box's button ends the battle.
void BattleScene::showBadRecord() {
    // The box holds only a weak reference, so its button does nothing if the scene is gone by
    // then.
    ShowAlertView(formatText(LocalizedText("battleDataError"), g_battle_info.error_code),
                  {{LocalizedText("alertview_confirm"), [battle = Weak<BattleScene>(this)] {
                        if (battle)
                            battle->OnFinishWholeBattle();
                    }}});
}

void BattleScene::OnFinishWholeBattle() {
    // The flag is set before leave is called, so a late timer, reply or button press that gets
    // here again returns at once.
    if (std::exchange(m_isOver, true))
        return;
    stopSounds();
    if (m_layer)
        showButton(m_layer->m_ForwardBtn, false);
    // The next screen must not run at the battle's speed. From now on showSpeed leaves the time
    // scale alone, because m_isOver is set.
    director().setTimeScale(1);
    leave();
}

// --- buttons

void BattleScene::OnSkipBtnClicked() {
    OnFinishWholeBattle();
}

// Goes round 1, 2, 3, 1. Only the step from 2 to 3 has a condition, level 40 or the VIP privilege;
// without it the notice appears and the speed falls back to 1.
int BattleScene::nextSpeed(int ratio) {
    constexpr int kLevelForSpeed = 40;
    const VIPConfig& vip = *VIPConfig::GetInstance();
    if (ratio != 2 || g_my_player_info.level >= kLevelForSpeed ||
        vip.HasPrivilege(g_my_player_info.vipExp, kVipBattleSpeed))
        return ratio % 3 + 1;
    ShowLightweightNotification(
        formatText(LocalizedText("vip1_open"), vip.GetPrivilegeNeedVipLevel(kVipBattleSpeed)));
    return 1;
}

void BattleScene::OnSpeedupBtnClicked() {
    // The inner clamp repairs a stored ratio out of range, so 0 counts as 1 and becomes 2. The
    // outer one binds overrides of nextSpeed, since the result picks a picture file and the time
    // scale.
    g_battle_speedup_ratio = std::clamp(nextSpeed(std::clamp(g_battle_speedup_ratio, 1, 3)), 1, 3);
    showSpeed();
}

void BattleScene::showSpeed() {
    m_layer->m_SpeedupBtn->setBackground(Sprite::fromFile(formatText("x%d.png", g_battle_speedup_ratio)));
    if (!m_isOver)
        director().setTimeScale(static_cast<float>(g_battle_speedup_ratio));
}

// --- grounds

Ref<Node> makeBattleGround(const std::string& whole, const std::string& far) {
    auto ground = create<Node>();
    const auto put = [&](const std::string& file, Point anchor, Point place) {
        // An empty name or a picture that can't be loaded is left out, and the ground is still
        // returned with whatever remains.
        const auto picture = file.empty() ? nullptr : Sprite::fromFile(file);
        if (!picture)
            return;
        picture->setAnchor(anchor);
        picture->setPosition(place);
        ground->addChild(picture);
    };
    // The two pictures are anchored at opposite edges, at 88 and at 1048, so these edges stay in
    // place whatever the pictures' heights. The far one is added second and lies over the first.
    put(whole, {0, 0}, {0, 88});
    put(far, {0, 1}, {0, 1048});
    return ground;
}

Ref<Node> makePVEBattleField(int battleId) {
    const BattleConfigStruct* const battle = BattleConfigClient::GetInstance()->FindBattle(battleId);
    // A stage without config still gets a ground: one of the PVP grounds.
    if (!report(battle != nullptr, "battle_config"))
        return makePVPBattleField();
    return makeBattleGround(battle->ground_repeat, battle->ground_boss);
}

Ref<Node> makePVPBattleField() {
    const GlobalConfig& global = *GlobalConfig::GetInstance();
    const auto file = [&](const char* key, std::int64_t number) {
        return global.FindByKey(formatText(key, number));
    };
    // Counts the keys numbered from 1 up to the first empty one, so entries behind a gap are not
    // found. With 1 to 4 filled, count is 4; the limit of 1023 bounds the loop.
    int count = 0;
    while (count < 1023 && !file("pvp_battle_ground_%d", count + 1).empty())
        ++count;
    const std::int64_t chosen = randomInteger(1, count);
    // Both pictures use the same number, so they belong to one ground.
    return makeBattleGround(file("pvp_battle_ground_%d", chosen), file("pvp_battle_ground_boss_%d", chosen));
}
