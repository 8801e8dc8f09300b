// A row of a list of tasks.
#include "Classes/screens/events/TaskRewardMenuCell.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/core/Colours.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/screens/events/RewardRow.h"
#include "Classes/ui/Screen.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/EquipConfig.h"

namespace {

// Turns a task and its entry in the task table into the texts, the progress and the picture of one
// list row. `show` looks up the entry and passes it to `showProgress` and `showPicture`.
// `Reward_Type` decides how the reward is worded, how `Task_Icon` is read (as a config id or as a
// picture file) and whether a tap opens details. `detailsOf` serves both the tap and the enabling
// of the button, so the two agree.
constexpr int kFirstMonster = 200'000;  // the monsters' first config id; they are named without a quality

// If the reward is a card or equipment, `Task_Icon` is the config id whose picture is shown.
int iconId(const S_TaskConfig& task) {
    // Gives 0 if the text doesn't begin with a number.
    return static_cast<int>(std::strtol(task.Task_Icon.c_str(), nullptr, 10));
}

// Qualities 1 to 5 pick entries 0 to 4, so quality 4 uses the text `PurpleColor`. With another
// quality or an empty name the result is empty, and the name is left out as well.
std::string withQuality(int quality, const std::string& name) {
    static constexpr const char* kColours[] = {"WhiteColor", "GreenColor", "BlueColor", "PurpleColor",
                                               "OrangeColor"};
    if (quality < 1 || quality > 5 || name.empty())
        return "";
    return LocalizedText(kColours[quality - 1]) + " " + name;
}

// The hero or piece of equipment whose details a tap on the picture opens. Id 0 for rewards without details.
Reward detailsOf(const S_TaskConfig& task) {
    // For a card the id comes from `Reward`, for equipment from the icon. The default `Reward` has
    // id 0, which `showPicture` takes as "nothing to open".
    switch (task.Reward_Type) {
        case S_TaskConfig::givesCard:
            return {Thing::card, task.Reward, 1};
        case S_TaskConfig::givesEquip:
            return {Thing::equipment, iconId(task), 1};
        default:
            return {};
    }
}

}  // namespace

std::string rewardTextOf(const S_TaskConfig& task) {
    const std::string start = LocalizedText("rewardText");
    const auto amount = [&](const char* unit) { return start + currencyAmount(task.Reward, unit); };
    switch (task.Reward_Type) {
        case S_TaskConfig::givesGold:
            return amount("goldText");
        case S_TaskConfig::givesGems:
            return amount("rmbText");
        case S_TaskConfig::givesPower:
            return amount("powerText");
        case S_TaskConfig::givesVipPoints:
            return amount("vipexpText");
        case S_TaskConfig::givesItem:
            return start + nameOf(Thing::item, task.Reward);
        case S_TaskConfig::givesCard: {
            const std::string name = nameOf(Thing::card, task.Reward);
            if (task.Reward >= kFirstMonster)
                return start + name;
            // The fifth digit from the right of a hero's config id is his quality: 130,012 /
            // 10,000 is 13, and 13 % 10 gives 3, the blue one.
            return start + withQuality(task.Reward / 10'000 % 10, name);
        }
        case S_TaskConfig::givesEquip: {
            const int id = iconId(task);
            return start +
                   withQuality(EquipConfig::GetInstance()->GetQuality(id), nameOf(Thing::equipment, id));
        }
        default:
            return start;
    }
}

// The handler receives only an id and looks the task up anew. It captures nothing of the row, so
// it also fits a row that shows another task by now.
TaskRewardMenuCell::TaskRewardMenuCell(std::string layoutKey)
    : ListRow(std::move(layoutKey), {{"headCallback", [](std::uint32_t id) {
                                          const S_TaskConfig* const task =
                                              CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(id));
                                          if (!task)
                                              return;
                                          const Reward reward = detailsOf(*task);
                                          openDetails(reward.kind, reward.id, From::reward);
                                      }}}) {}

void TaskRewardMenuCell::show(const TaskData& task) {
    m_id = task.taskId;
    const S_TaskConfig* const config =
        CTaskConfig::GetInstance()->GetTaskConfig(static_cast<int>(task.taskId));
    if (!config)
        return;
    setShown("status1", task.state != 0);
    setShown("status2", task.state == 0);
    showProgress(*config, task);
    setText("usage", config->Task_Disc);
    setText("descript", rewardTextOf(*config));
    showPicture(*config);
}

void TaskRewardMenuCell::showProgress(const S_TaskConfig& config, const TaskData& task) {
    int target = 0, unused = 0;
    CTaskConfig::GetInstance()->GetParam(config.Task_ID, target, unused);
    // Tasks without a positive target show no progress at all.
    setShown("progess", target > 0);
    setShown("progessText", target > 0);
    // For `passStage` the target is not used as an amount, so the row shows 0/1 or 1/1. Otherwise
    // the progress is capped at the target: 7 of 5 is shown as "5/5".
    const std::uint32_t needed =
        config.Task_Event == config.passStage ? 1 : static_cast<std::uint32_t>(target);
    setText("progess", formatText("%d/%d", std::min(task.progress, needed), needed),
            task.state != 0 ? colours::text : colours::bad);
}

void TaskRewardMenuCell::showPicture(const S_TaskConfig& config) {
    // A row can be shown again with another task; without this the old picture would stay under
    // the new one.
    if (m_picture)
        m_picture->removeFromParent();
    // Cards and equipment get their picture by config id; for all other rewards `Task_Icon` is the
    // name of the picture file.
    if (config.Reward_Type == S_TaskConfig::givesCard)
        m_picture = SuperCard::CreateHead(iconId(config), 1);
    else if (config.Reward_Type == S_TaskConfig::givesEquip)
        m_picture = pictureOf(Thing::equipment, iconId(config));
    else
        m_picture = Sprite::fromFile(config.Task_Icon);
    const Node* const place = part("headIco");
    // The layout's `headIco` only supplies the position. If it or the picture is missing, the row
    // stays without a picture.
    if (m_picture && place) {
        m_picture->setPosition(place->position());
        addChild(m_picture, 1);
    }
    if (auto* const button = part<ControlButton>("headBtn"))
        button->setEnabled(detailsOf(config).id != 0);  // a disabled button leaves the tap to the row
}
