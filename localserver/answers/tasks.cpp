// Tasks: counts what players do for them, and gives the rewards of finished tasks.
#include <algorithm>
#include <map>

#include "localserver/Answers.h"
#include "localserver/Events.h"
#include "localserver/Mailbox.h"
#include "localserver/Trade.h"
#include "share/include/TaskConfig.h"

namespace {

using enum S_TaskConfig::Event;
using enum S_TaskConfig::RewardKind;

// `Reward` is an amount for gold and gems but the kind of thing for items and cards, of which one
// is given. Kinds of reward that aren't things, such as power and VIP points, give an empty list,
// and `claim` handles them itself.
std::vector<MailAccessoryCell> thingsOf(const S_TaskConfig& task) {
    // Without the lower bound, a reward of -1 would become 4294967295 in the unsigned type.
    const auto reward = static_cast<std::uint32_t>(std::max(0, task.Reward));
    switch (task.Reward_Type) {
        case givesGold:
            return {{.kind = giftGold, .count = reward}};
        case givesItem:
            return {{.kind = giftItems, .configId = reward, .count = 1}};
        case givesGems:
            return {{.kind = giftGems, .count = reward}};
        case givesCard:
            return {{.kind = giftCards, .configId = reward, .count = 1}};
        // The kind of equipment comes from the text in `Task_Icon`, not from `Reward`. `strtoul`
        // gives 0 if the text doesn't begin with a number.
        case givesEquip:
            return {
                {.kind = giftEquips,
                 .configId = static_cast<std::uint32_t>(std::strtoul(task.Task_Icon.c_str(), nullptr, 10)),
                 .count = 1}};
        default:
            return {};
    }
}

// --- progress

constexpr int kDaily = 2;  // `Task_Type` of tasks that begin anew each day

struct TaskList {
    bool isListSent = false;  // the client has ever asked for the list
    // Replaced as a whole by `beginDay`. The present counts minus these are what the player did
    // today.
    Deeds before;             // the counts at the beginning of the day
    static constexpr const char* kName = "task list";
    static bool fields(auto& io, auto& record) { return io(record.isListSent, record.before); }
};

// The counts for the kinds of tasks that add up deeds. Daily tasks subtract the count at the beginning of the
// day.
constexpr std::pair<int, int Deeds::*> kCounted[] = {
    {winStages, &Deeds::wonStages},      {draws, &Deeds::draws},
    {strengthens, &Deeds::strengthened}, {evolutions, &Deeds::evolved},
    {arenaFights, &Deeds::arenaFights},  {arenaWins, &Deeds::arenaWins},
    {recharges, &Deeds::rechargedGems},  {logins, &Deeds::days}};

// Returns the plain count, which may exceed the target; `bringOn` limits it.
int doneOf(Player& player, const S_TaskConfig& task, int target) {
    // Here `target` is a battle's id, not an amount, and the result is 1 or 0.
    if (task.Task_Event == passStage)
        return player.finishedBattles.contains(target);
    if (task.Task_Event == reachLevel)
        return player.info.level;
    // A daily task with 17 draws in all and 12 at the beginning of the day gets 5; any other task
    // gets 17.
    for (const auto& [event, count] : kCounted)
        if (event == task.Task_Event)
            return player.own.of<Deeds>().*count -
                   (task.Task_Type == kDaily ? player.own.of<TaskList>().before.*count : 0);
    // An event without an entry above makes no progress.
    return 0;
}

// Updates a task's progress. Returns whether it has changed.
bool bringOn(Player& player, TaskData& task) {
    const int id = static_cast<int>(task.taskId);
    const S_TaskConfig* const config = CTaskConfig::GetInstance()->GetTaskConfig(id);
    // Starts at 0, so a task for which `GetParam` sets no target is left alone below.
    int target = 0, unused = 0;
    CTaskConfig::GetInstance()->GetParam(id, target, unused);
    // A finished task is settled: its state doesn't go back to 0, and its progress isn't computed
    // again.
    if (task.state != 0 || !config || target <= 0)
        return false;
    // For a stage, `target` is an id such as 3012, so comparing with it would demand 3012 wins.
    // One is enough.
    const int needed = config->Task_Event == passStage ? 1 : target;
    // Limited before the conversion, since a negative count would turn into a huge unsigned one.
    // With 17 done of 10 needed, the progress is 10.
    const auto done = static_cast<std::uint32_t>(std::clamp(doneOf(player, *config, target), 0, needed));
    // Progress doesn't fall, and an unchanged count isn't reported to the client again.
    if (done <= task.progress)
        return false;
    task.progress = done;
    task.state = done >= static_cast<std::uint32_t>(needed);
    return true;
}

// The name under which `sentToday` lists a reward sent by letter.
std::string nameOf(std::uint32_t taskId) {
    return "task " + std::to_string(taskId);
}

// The order matters. Yesterday's tasks are brought up to date against the old counts, finished
// ones are sent by letter, and all daily tasks are removed. Only then do the new counts and tasks
// begin.
void beginDay(World& world, Player& player) {
    // Holds the daily tasks of every level. This way the old ones are all found and removed,
    // whatever the player's level was when they were added.
    std::map<int, S_TaskConfig> all;
    for (const auto& [id, task] : CTaskConfig::GetInstance()->GetAllTaskConfigPtr())
        if (task.Task_Type == kDaily)
            all.emplace(id, task);
    std::vector<Untaken> finished;
    for (TaskData& task : player.tasks) {
        // Also catches deeds whose progress hasn't been computed yet, so a task finished by the
        // last of them is still rewarded.
        bringOn(player, task);
        const auto daily = all.find(static_cast<int>(task.taskId));
        if (daily != all.end() && task.state != 0)
            finished.push_back({nameOf(task.taskId), thingsOf(daily->second)});
    }
    sendUntaken(world, player, "Yesterday's tasks", finished);
    // Unfinished daily tasks go too; tasks of other types keep their progress.
    std::erase_if(player.tasks,
                  [&all](const TaskData& task) { return all.contains(static_cast<int>(task.taskId)); });
    Deeds& deeds = player.own.of<Deeds>();
    // Must precede the increase of `days`. If that was 4, the day begins with 4 noted and 5
    // counted, so a daily login task sees 1. The other way round it would see 0.
    player.own.of<TaskList>().before = deeds;
    ++deeds.days;
    // The player's level at this moment decides which tasks the day has; rising a level later adds
    // none here.
    for (const auto& [id, task] : all)
        if (player.info.level >= task.Task_Level)
            player.tasks.push_back({.taskId = static_cast<std::uint32_t>(id)});
}

void sendTasks(World&, Session& session, const Message&) {
    Player& player = *session.player;
    player.own.of<TaskList>().isListSent = true;
    // The progress must be computed before the list is copied into the answer.
    for (TaskData& task : player.tasks)
        bringOn(player, task);
    session.send(e_command::resultMyTask, ResultMyTask{.tasks = player.tasks});
}

// Sends the progress of each task that has changed. Sends nothing before the client has asked for the list of
// tasks, since the list contains the progress.
void sendProgress(Session& session) {
    if (!session.player->own.of<TaskList>().isListSent)
        return;
    for (TaskData& task : session.player->tasks) {
        // `bringOn` reports each change once, so calling this after every request doesn't repeat
        // messages.
        if (!bringOn(*session.player, task))
            continue;
        // The step that finishes a task is announced as finished, not also as progress.
        if (task.state != 0)
            session.send(
                e_command::notifyFinishTask,
                NotifyFinishTask{.taskId = task.taskId, .state = task.state, .progress = task.progress});
        else
            session.send(e_command::notifyTaskProcess,
                         NotifyTaskProcess{.taskId = task.taskId, .progress = task.progress});
    }
}

// After `request` has been answered, calls `count` with the answer, then sends the tasks' progress.
template <class Reply>
void counting(Answers& on, e_command request, e_command answer,
              std::function<void(Player&, const Message& request, const Reply&)> count) {
    on.after(request, [answer, count = std::move(count)](World&, Session& session, const Message& message) {
        if (!session.player)
            return;
        // A copy, so that the loop doesn't depend on the session's list staying unchanged while
        // `count` runs.
        const std::vector<Message> replies = session.replies;
        // A refused request has no such answer and counts nothing, yet the progress is still sent
        // afterwards. If there are several matching answers, each is counted.
        for (const Message& reply : replies)
            if (reply.command == answer)
                count(*session.player, message, reply.as<Reply>());
        sendProgress(session);
    });
}

void countFight(Player& player, const Message&, const BattleProgress& battle) {
    Deeds& deeds = player.own.of<Deeds>();
    // A fight that didn't take place counts neither as fought nor as won.
    if (battle.error_code != 0)
        return;
    ++deeds.arenaFights;
    // Adds 1 if the player is the winner, otherwise 0.
    deeds.arenaWins += battle.result.winner_id == idOf(player);
}

// --- rewards

void claim(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    ResultTaskReward reply{.taskId = request.as<ReqGetTaskReward>().taskId};
    const auto done = std::ranges::find(player.tasks, reply.taskId, &TaskData::taskId);
    const S_TaskConfig* const task =
        CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(reply.taskId));
    // Covers a task that the player doesn't have, one that isn't finished and one without
    // configuration. If the reward already went out by letter at the change of day, the answer
    // says so instead of merely failing.
    if (done == player.tasks.end() || done->state == 0 || !task) {
        if (sentToday(player).contains(nameOf(reply.taskId)))
            reply.rewardKind = kSentByLetter;
        return session.send(e_command::resultTaskReward, reply);
    }
    // A daily task has the same id each day. Without this, claiming today's reward twice would be
    // answered as if it had come by letter.
    sentToday(player).erase(nameOf(reply.taskId));
    reply.rewardValue = static_cast<std::uint32_t>(task->Reward);
    const Gains gains = world.give(player, thingsOf(*task));
    // `gainPower` returns the value to report, which replaces the configured one in the answer.
    if (task->Reward_Type == givesPower)
        reply.rewardValue = static_cast<std::uint32_t>(gainPower(player, task->Reward));
    // The new total of points goes out in a message of its own, before the answer to the claim.
    if (task->Reward_Type == givesVipPoints) {
        earn(player.info.vipExp, task->Reward);
        session.send(e_command::notifyVipExp,
                     NotifyVipExp{.vipExp = static_cast<std::uint32_t>(player.info.vipExp)});
    }
    reply.success = true;
    reply.rewardKind = static_cast<std::uint32_t>(task->Reward_Type);
    // A task gives at most one card or one piece of equipment, so the first is all there is.
    if (!gains.cards.empty())
        reply.card = gains.cards[0];
    if (!gains.equips.empty())
        reply.equip = gains.equips[0];
    reply.powerTimeBase = static_cast<std::uint32_t>(player.info.powerTimeBase);
    reply.serverTime = static_cast<std::uint32_t>(player.info.serverTime);
    // Must come before adding the next task, since `push_back` may move the list and make `done`
    // invalid. `task` points into the configuration and can still be read.
    player.tasks.erase(done);
    // A value of 0 ends the chain. The next task may already be finished when it is added, and can
    // then be claimed at once.
    if (task->Task_Next != 0) {
        reply.nextTask.taskId = static_cast<std::uint32_t>(task->Task_Next);
        bringOn(player, reply.nextTask);  // earlier deeds count for the next task too
        player.tasks.push_back(reply.nextTask);
    }
    session.send(e_command::resultTaskReward, reply);
}

}  // namespace

void tasksAnswers(Answers& on) {
    on.eachDay(beginDay);
    on(e_command::getTasks, sendTasks);
    on(e_command::claimTaskReward, claim);
    // Won stages are counted in answers/battle.cpp; this only sends the progress.
    for (const auto& [request, answer] : {std::pair(e_command::startBattle, e_command::battleProgress),
                                          {e_command::startNearbyBattle, e_command::nearbyBattleProgress}})
        counting<BattleProgress>(on, request, answer, [](Player&, const Message&, const BattleProgress&) {});
    // Ordinary arena fights and revenge bring the same kind of answer, so both count through
    // `countFight`.
    counting<BattleProgress>(on, e_command::startPvpBattle, e_command::pvpBattleProgress, countFight);
    counting<BattleProgress>(on, e_command::startRevenge, e_command::pvpBattleProgress, countFight);
    counting<LotteryResponse>(on, e_command::drawLottery, e_command::lotteryResponse,
                              [](Player& player, const Message&, const LotteryResponse& reply) {
                                  // Counts cards, not requests: drawing ten at once adds 10.
                                  player.own.of<Deeds>().draws += static_cast<int>(reply.cards.size());
                              });
    counting<StrengthenResult>(on, e_command::strengthen, e_command::strengthenResult,
                               [](Player& player, const Message&, const StrengthenResult& reply) {
                                   player.own.of<Deeds>().strengthened += reply.success != 0;
                               });
    counting<EvolveResult>(on, e_command::evolve, e_command::evolveResult,
                           [](Player& player, const Message&, const EvolveResult& reply) {
                               player.own.of<Deeds>().evolved += reply.success != 0;
                           });
    // Request and answer have the same command here. The amount is taken from `LastRecharge`, not
    // from the answer.
    counting<OrderPaySuccess>(on, e_command::orderPaySuccess, e_command::orderPaySuccess,
                              [](Player& player, const Message&, const OrderPaySuccess&) {
                                  player.own.of<Deeds>().rechargedGems += player.own.of<LastRecharge>().gems;
                              });
}
