// The search for an opponent in the arena.
#include "Classes/screens/pvp/PVPFindOpponents.h"

#include <algorithm>

#include "Classes/core/Colours.h"
#include "Classes/core/NewDay.h"
#include "Classes/core/ServerClock.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/core/state/TaskState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/Screen.h"
#include "engine/nine_slice.h"
#include "share/include/TaskConfig.h"

namespace {

constexpr int kOverPage = 1000;
constexpr float kSliding = 0.4f, kBeforeOpening = 1;
constexpr int kFewSeconds = 10;

// Whether the server still has to answer such a request, of this page or of one that the player has left.
bool isAwaited(e_command request) {
    return SocketClient::GetInstance()->questions().has(request);
}

// What the next search costs.
int price() {
    return serverNow() <= pvpState().rivalUntil ? pvpState().m_selfInfo.matchGold : 0;
}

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
    // The arena's main page has requested the price, but its answer is lost if the client has to reconnect.
    hearRenewal(*this, [this] { ::ask(*this, e_command::getOwnRank); });
    hearShakes(*this, [this] {
        if (!isBoxOpen())
            OnChangeButtonCallback();
    });
    startTimer("countdown", {}, [this](float) { countDownTimerCB(); });

    m_rival.showUnknown();
    paintEnemyCard();
    return true;
}

void PVPFindOpponentsLayer::onEnter() {
    Layer::onEnter();
    m_finishedTasks->setCount(numberOfPerfomTask());
    if (pvpState().rivalUntil == 0 && !isAwaited(e_command::findOpponent))
        search();
}

// --- the opponent

void PVPFindOpponentsLayer::paintEnemyCard() {
    if (pvpState().rivalUntil != 0)
        m_rival.show(pvpState().rival);
}

void PVPFindOpponentsLayer::countDownTimerCB() {
    const std::int64_t left = pvpState().rival.enemyId != 0 ? pvpState().rivalUntil - serverNow() : -1;
    write(m_countDown, std::to_string(std::max<std::int64_t>(0, left)));
    m_countDown->setColor(colours::enough(left >= kFewSeconds));
    for (const auto& button : {m_attack, m_quickAttack})
        button->setEnabled(left >= 0);
    write(m_price, std::to_string(price()));
    // Each of these answers may change the price, even if the player has cancelled the search.
    m_change->setEnabled(!isAwaited(e_command::findOpponent) && !isAwaited(e_command::getOwnRank));
    m_change->setTouchEnabled(m_change->isEnabled());  // so that taps wait until its new price can be seen
}

void PVPFindOpponentsLayer::addCardButtons() {
    const auto& places = m_rival.team().places();
    for (std::size_t i = 0; i < places.size(); ++i) {
        const auto& card = places[i].stage.place;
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

void PVPFindOpponentsLayer::OnChangeButtonCallback() {
    if (!m_change->isEnabled())  // a shake of the device comes here, too
        return;
    if (g_my_player_info.gold < price())
        return showNotice(LocalizedText("GoldInsufficient"));
    search();
}

void PVPFindOpponentsLayer::search() {
    playSound(kDoorsSound);
    m_doors->shut(kSliding);
    ask();
}

// If the answer is lost with the connection, the client asks again after the next login. That search is free.
void PVPFindOpponentsLayer::ask() {
    if (m_wait)
        m_wait->end();
    m_wait = WaitProgress::cover(*this, [this] { m_wait->askToConnectAgain(); });
    ::ask(*m_wait, e_command::findOpponent);
}

void PVPFindOpponentsLayer::endSearch() {
    if (m_wait)
        m_wait->end();
    m_wait = nullptr;
    stopTimer("again");
    m_doors->behind([this] { paintEnemyCard(); });
    m_doors->open(kBeforeOpening, kSliding);
}

void PVPFindOpponentsLayer::OnMyTaskListCallback(ResultMyTask&) {
    m_finishedTasks->setCount(numberOfPerfomTask());
}

// Ends the search. Nobody can be attacked then: the server accepts only the opponent found last, whom the
// player doesn't see.
void PVPFindOpponentsLayer::cancelButtonCallback() {
    if (!m_wait)
        return;
    pvpState().rival = {};
    endSearch();
}

void PVPFindOpponentsLayer::OnAckPVPMatchCallback(AckPVPMatch& reply) {
    if (reply.cards.empty())
        return startTimer("again", {.interval = 3, .repeats = 0}, [this](float) { ask(); });
    pvpState().rival = reply;
    endSearch();
}

void PVPFindOpponentsLayer::OnQuestErrorCallback(ErrorNo&) {
    if (isReplyTo(e_command::findOpponent))
        endSearch();
}
