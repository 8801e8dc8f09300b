// The search for an opponent in the arena.
#include "Classes/screens/pvp/PVPFindOpponents.h"

#include <algorithm>

#include "Classes/core/Colours.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "engine/nine_slice.h"
#include "share/include/TaskConfig.h"

namespace {

constexpr int kOverPage = 1000;
constexpr float kSliding = 0.4f, kBeforeOpening = 1;
constexpr int kFewSeconds = 10;

int numberOfPerfomTask() {
    return static_cast<int>(std::ranges::count_if(g_taskList, [](const TaskData& task) {
        const S_TaskConfig* const config =
            CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
        return task.state != 0 && config &&
               (config->Task_Event == config->arenaFights || config->Task_Event == config->arenaWins);
    }));
}

}  // namespace

void PVPFindOpponentsLayer::bind(Bindings& file) {
    m_swords->bind(file, "SwordNum");
    m_rival.bind(file);
    file.member("CountDown", m_countDown);
    file.member("changeMoney", m_price);
    file.member("ChangeBtn", m_change);
    file.member("AtkBtn", m_attack);
    file.member("SlashingAtkBtn", m_quickAttack);
    file.member("missionBtn", m_tasks);
    // The doors may shut while a second finger holds a button, so clicks count only while the doors are open.
    const auto button = [&](const char* name, std::function<void()> click) {
        file.button(name, [this, click = std::move(click)] {
            if (m_doors->isOpen())
                click();
        });
    };
    button("OnBackButtonClicked", leadBack(SCENE_PVP));
    button("missionBtn", leadTo(SCENE_PVP_MISSIONS));
    button("OnChangeButtonClicked", [this] { OnChangeButtonCallback(); });
    button("OnAtkButtonClicked", [this] { m_swords->attack(pvpState().rival.enemyId, SCENE_PVP_BATTLE); });
    button("OnSlashingAtkButtonClicked", [] { showNotice(LocalizedText("alertview_system_not_open")); });
}

bool PVPFindOpponentsLayer::init() {
    addBackground(*this);
    loadDesignerFile(*this, "find_opponents_ccbi");
    addChild(m_swords);
    addCardButtons();
    m_finishedTasks->setPosition(56, 50);
    m_tasks->addChild(m_finishedTasks, 100);
    m_doors = create<SearchDoors>([this] { cancelButtonCallback(); });
    m_doors->setUsualDoors();
    m_doors->cancelButton().setClicks(false);
    addChild(m_doors, kOverPage);
    hearReplies(*this);
    hearShakes(*this, [this] {
        if (!isBoxOpen())
            OnChangeButtonCallback();
    });
    startTimer("countdown", {.interval = 1}, [this](float) { countDownTimerCB(); });

    m_rival.showUnknown();
    paintEnemyCard();
    return true;
}

void PVPFindOpponentsLayer::onEnter() {
    Layer::onEnter();
    m_finishedTasks->setCount(numberOfPerfomTask());
    if (pvpState().rivalUntil != 0)
        return;
    m_searchesIfFree = pvpState().isSearchOff;
    if (m_searchesIfFree)
        showPrice();
    else
        search();
}

// If the player leaves during a search, the server may replace the opponent without the page's knowledge.
void PVPFindOpponentsLayer::onExit() {
    Layer::onExit();
    if (m_search != 0)
        pvpState().isRivalGone = pvpState().isSearchOff = true;
}

// --- the opponent

void PVPFindOpponentsLayer::paintEnemyCard() {
    if (pvpState().rivalUntil != 0)
        m_rival.show(pvpState().rival);
    countDownTimerCB();
}

void PVPFindOpponentsLayer::countDownTimerCB() {
    const std::int64_t left = pvpState().rivalUntil - serverNow();
    write(m_countDown, std::to_string(std::max<std::int64_t>(0, left)));
    m_countDown->setColor(colours::enough(left >= kFewSeconds));
    for (const auto& button : {m_attack, m_quickAttack})
        button->setEnabled(left >= 0 && !pvpState().isRivalGone);
    showPrice();
}

void PVPFindOpponentsLayer::addCardButtons() {
    const auto& places = m_rival.team().places();
    for (std::size_t i = 0; i < places.size(); ++i) {
        const auto& card = places[i].stage.place;
        if (!card)
            continue;
        const auto button = ControlButton::make(nullptr, create<NineSlice>());
        button->setPreferredSize(card->boundingBox().size());
        button->setPosition(card->position());
        button->setClicks(false);
        button->onClick([this, i] { OnCardInfoClicked(i); });
        addChild(button);
    }
}

void PVPFindOpponentsLayer::OnCardInfoClicked(std::size_t place) {
    const CardData& card = m_rival.team().places()[place].card;
    if (card.id != 0)
        openDetails(card, From::field);
}

// --- searching

// Until the next search's price has arrived, the player can't start one: he would pay without seeing it.
void PVPFindOpponentsLayer::showPrice() {
    const bool isKnown = pvpState().isPriceKnown();
    write(m_price, isKnown ? std::to_string(pvpState().m_selfInfo.matchGold) : "?");
    m_change->setEnabled(isKnown);
    if (!isKnown && !SocketClient::GetInstance()->isAwaited(pvpState().priceTicket))
        askPrice();  // the request was lost
    if (isKnown && std::exchange(m_searchesIfFree, false) && pvpState().m_selfInfo.matchGold <= 0)
        search();
}

void PVPFindOpponentsLayer::askPrice() {
    pvpState().priceTicket = ::ask(*this, e_command::getOwnRank);
}

void PVPFindOpponentsLayer::OnChangeButtonCallback() {
    if (!pvpState().isPriceKnown())  // a shake of the device searches too, even while the button is disabled
        return;
    if (g_my_player_info.gold < pvpState().m_selfInfo.matchGold)
        return showNotice(LocalizedText("GoldInsufficient"));
    search();
}

void PVPFindOpponentsLayer::search() {
    pvpState().isSearchOff = false;
    m_searchesIfFree = false;  // a shake may come first: the page's own search would then cost gold
    playSound(kDoorsSound);
    m_doors->shut(kSliding);
    ask();
}

void PVPFindOpponentsLayer::ask() {
    if (m_wait)
        m_wait->end();
    m_wait = WaitProgress::cover(*this, [this] { m_wait->askToConnectAgain(); });
    m_search = ::ask(*this, e_command::findOpponent, {}, true);
}

void PVPFindOpponentsLayer::endSearch() {
    if (m_wait)
        m_wait->end();
    m_wait = nullptr;
    m_search = 0;
    // After a free search, the next one costs gold. A price that is still to come was meant for this search.
    if (pvpState().m_selfInfo.matchGold == 0 || !pvpState().isPriceKnown())
        askPrice();
    stopTimer("again");
    m_doors->behind([this] { paintEnemyCard(); });
    m_doors->open(kBeforeOpening, kSliding);
}

void PVPFindOpponentsLayer::OnMyTaskListCallback(ResultMyTask&) {
    m_finishedTasks->setCount(numberOfPerfomTask());
}

void PVPFindOpponentsLayer::OnAckSelfRankInfoCallback(AckSelfRankInfo&) {
    showPrice();
}

void PVPFindOpponentsLayer::cancelButtonCallback() {
    if (!m_wait)
        return;
    pvpState().isRivalGone = pvpState().isSearchOff = true;
    endSearch();
}

bool PVPFindOpponentsLayer::isSearchAnswered() const {
    return SocketClient::GetInstance()->isAnswering(m_search);
}

void PVPFindOpponentsLayer::OnAckPVPMatchCallback(AckPVPMatch& reply) {
    if (!isSearchAnswered())
        return;
    if (reply.cards.empty()) {
        m_search = 0;
        return startTimer("again", {.interval = 3, .repeats = 0}, [this](float) { ask(); });
    }
    pvpState().rival = reply;
    pvpState().rivalUntil = serverNow() + reply.changeSeconds;
    pvpState().isRivalGone = false;
    endSearch();
}

void PVPFindOpponentsLayer::OnQuestErrorCallback(ErrorNo&) {
    if (!isSearchAnswered())
        return;
    pvpState().isSearchOff = true;
    endSearch();
}

// Ends a search whose answer was lost with the connection. The search may have cost gold, so the player's
// data is fetched again.
void PVPFindOpponentsLayer::OnLoginCallBack(LoginResult& reply) {
    const bool isLost = m_search != 0 && !SocketClient::GetInstance()->isAwaited(m_search);
    if (reply.result != 0 || !isLost)
        return;
    cancelButtonCallback();
    ShowLightweightNotification(LocalizedText("search_lost"));
    request(*this, e_command::getPlayerInfo);
    if (pvpState().isPriceKnown() &&
        pvpState().m_selfInfo.matchGold != 0)  // after a lost search that cost gold, the next one is free
        askPrice();
}
