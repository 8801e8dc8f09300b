// The player's finished stages, and the rewards that he has taken for them.
#include "localserver/Answers.h"

void progressAnswers(Answers& on) {
    on(e_command::getFinishedBattles, [](World&, Session& session, const Message&) {
        MyFinishBattles reply;
        for (const auto& [id, battle] : session.player->finishedBattles)
            reply.battles.push_back(battle);
        session.send(e_command::myFinishBattles, reply);
    });
    on(e_command::getFieldsWithReward, [](World&, Session& session, const Message&) {
        session.send(e_command::getHasFieldsRewardResult,
                     GetHasFieldsRewardResult{.fields_ = session.player->fieldRewards});
    });
}
