// Rewards of tasks.
#include <algorithm>

#include "localserver/Answers.h"
#include "share/include/TaskConfig.h"

namespace {

enum RewardKind { kGold = 1, kItem, kGems, kPower, kCard, kEquip, kVipExperience };

std::vector<MailAccessoryCell> thingsOf(const S_TaskConfig& task) {
    const auto reward = static_cast<std::uint32_t>(std::max(0, task.Reward));
    switch (task.Reward_Type) {
        case kGold:
            return {{.kind = giftGold, .count = reward}};
        case kItem:
            return {{.kind = giftItems, .configId = reward, .count = 1}};
        case kGems:
            return {{.kind = giftGems, .count = reward}};
        case kCard:
            return {{.kind = giftCards, .configId = reward, .count = 1}};
        case kEquip:
            return {
                {.kind = giftEquips,
                 .configId = static_cast<std::uint32_t>(std::strtoul(task.Task_Icon.c_str(), nullptr, 10)),
                 .count = 1}};
        default:
            return {};
    }
}

void claim(World& world, Session& session, const Message& request) {
    Player& player = *session.player;
    ResultTaskReward reply{.taskId = request.as<ReqGetTaskReward>().taskId};
    const auto done = std::ranges::find(player.tasks, reply.taskId, &TaskData::taskId);
    const S_TaskConfig* const task =
        CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(reply.taskId));
    if (done == player.tasks.end() || done->state == 0 || !task)
        return session.send(e_command::resultTaskReward, reply);
    const Gains gains = world.give(player, thingsOf(*task));
    if (task->Reward_Type == kPower)
        player.info.power += task->Reward;
    if (task->Reward_Type == kVipExperience)
        player.info.vipExp += task->Reward;
    reply.success = true;
    reply.rewardKind = static_cast<std::uint32_t>(task->Reward_Type);
    reply.rewardValue = static_cast<std::uint32_t>(task->Reward);
    if (!gains.cards.empty())
        reply.card = gains.cards[0];
    if (!gains.equips.empty())
        reply.equip = gains.equips[0];
    reply.powerTimeBase = static_cast<std::uint32_t>(player.info.powerTimeBase);
    reply.serverTime = static_cast<std::uint32_t>(player.info.serverTime);
    player.tasks.erase(done);
    if (task->Task_Next != 0) {
        reply.nextTask.taskId = static_cast<std::uint32_t>(task->Task_Next);
        player.tasks.push_back(reply.nextTask);
    }
    session.send(e_command::resultTaskReward, reply);
}

}  // namespace

void tasksAnswers(Answers& on) {
    on(e_command::claimTaskReward, claim);
}
