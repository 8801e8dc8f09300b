// Version check, login, registration, names, and the settings that the server keeps.
#include <algorithm>

#include "engine/base/utf8.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/GlobalConfig.h"
#include "share/include/InitialPlayerConfig.h"

namespace {

// The outcome of judging a name, apart from any message. Registration, the free rename and the
// paid rename each translate it into the verdicts of their own answer.
enum class Name { free, taken, banned };

// Expects a name that is already trimmed. The ban is tested first, so a name that is both banned
// and taken counts as banned.
Name judge(World& world, const std::string& name) {
    // A banned word counts anywhere in the name, and case matters: if "king" is banned, "Viking"
    // is refused but "King" is not. An empty name is banned too.
    if (name.empty() || std::ranges::any_of(world.bannedWords, [&name](const std::string& word) {
            return name.find(word) != std::string::npos;
        }))
        return Name::banned;
    return world.findName(name) ? Name::taken : Name::free;
}

// Looks the account up and ties the session to its player. If there is none, session.player is
// null afterwards, even if the session had a player before.
void login(World& world, Session& session, const std::string& account) {
    session.player = world.findAccount(account);
    // With everybodyIsKnown set, an unknown account gets a player at once instead of noPlayer. His
    // name takes the number of players before he is added: with 12 players he becomes "Wanderer
    // 12". It doesn't pass through judge.
    if (!session.player && world.everybodyIsKnown && !account.empty())
        session.player = &world.addVeteran(account, "Wanderer " + std::to_string(world.players.size()));
    if (session.player)
        session.send(e_command::loginResult,
                     LoginResult{.result = LoginResult::loggedIn, .canRename = session.player->canRename});
    else
        session.send(e_command::loginResult, LoginResult{.result = LoginResult::noPlayer});
}

// Makes all checks before the first change, so a refused request leaves the world and the session
// as they were.
RegisterResult::Verdict registerPlayer(World& world, Session& session, const Register& request) {
    const std::string name = engine::trimmed(request.name);
    // The arena takes players with an empty account for made-up ones, so nobody may register with
    // one.
    if (request.account.empty() || world.findAccount(request.account))
        return RegisterResult::hasPlayer;
    if (const Name verdict = judge(world, name); verdict != Name::free)
        return verdict == Name::taken ? RegisterResult::nameTaken : RegisterResult::nameBanned;
    session.player = &world.addNewcomer(request.account, name);
    const int hero = static_cast<int>(request.heroChoice);
    // The player exists already at this point. If the chosen hero has no configuration or no card
    // is given, he is still registered, but without this card and team.
    if (const S_SelectCard* const start = InitialPlayerConfig::GetInstance()->GetSelectCardConfig(hero))
        if (CardData* const card = world.giveCard(*session.player, hero, 1, std::max(1, start->star))) {
            // Negative experience has to become 0 before the cast: -1 would turn into 4294967295.
            grow(*card, static_cast<std::uint32_t>(std::max(0, start->exp)));
            world.formTeam(*session.player, card->id);
        }
    return RegisterResult::registered;
}

}  // namespace

// Login and registration set session.player. The handlers for renaming and settings work on that
// player, so they need one of those to have succeeded before.
void accountAnswers(Answers& on) {
    on(e_command::checkVersion, [](World& world, Session& session, const Message& request) {
        // Only an exact match is accepted: a newer client gets false just like an older one.
        const bool ok = request.as<CheckVersion>().version == world.clientVersion;
        session.send(e_command::resultCheckVersion, ResultCheckVersion{.ok = ok});
    });
    on(e_command::login, [](World& world, Session& session, const Message& request) {
        login(world, session, request.as<Login>().account);
    });
    on(e_command::loginBound, [](World& world, Session& session, const Message& request) {
        login(world, session, request.as<LoginWithBindingAccount>().boundAccount);
    });
    on(e_command::registerPlayer, [](World& world, Session& session, const Message& request) {
        const auto result = registerPlayer(world, session, request.as<Register>());
        session.send(e_command::registerResult, RegisterResult{.result = result});
        // A new player has letters already, but his client asks for them only after this message.
        if (result == RegisterResult::registered)
            world.sendTo(idOf(*session.player), message(e_command::newMail));
    });
    // Builds the user from the text in the request alone: "ann" gives the id "user-ann" and the
    // token "token-ann", the same ones each time. It needs no player.
    on(e_command::getPlatformUser, [](World&, Session& session, const Message& message) {
        const auto request = message.as<RequestThirdPartyUserInfo>();
        session.send(e_command::requestThirdPartyUserInfoResult,
                     RequestThirdPartyUserInfoResult{
                         .request = request,
                         .userInfo = {.userId = "user-" + request.userText, .userName = request.userText},
                         .accessToken = "token-" + request.userText});
    });

    on(e_command::renamePlayer, [](World& world, Session& session, const Message& request) {
        Player& player = *session.player;
        const std::string name = engine::trimmed(request.as<RequestRename>().newName);
        const Name verdict = judge(world, name);
        // A used-up free rename is reported before any trouble with the name.
        ResponseRename reply{.result = !player.canRename         ? ResponseRename::notFreeAnyMore
                                       : verdict == Name::taken  ? ResponseRename::nameTaken
                                       : verdict == Name::banned ? ResponseRename::nameBanned
                                                                 : ResponseRename::renamed};
        if (reply.result == reply.renamed) {
            player.info.name = name;
            player.canRename = false;
        }
        // Set after the change, so that a refused client gets the name that still holds.
        reply.newName = player.info.name;
        session.send(e_command::responseRename, reply);
    });
    on(e_command::renameForGems, [](World& world, Session& session, const Message& request) {
        using enum RenameByTokenResult::Verdict;
        MyPlayerInfo& info = session.player->info;
        const std::string name = engine::trimmed(request.as<RenameByToken>().newName);
        const int price = GlobalConfig::GetInstance()->FindByKeyAsInt("token_rename_cost");
        const Name verdict = judge(world, name);
        // The player's present name comes first, so asking for it again costs nothing, whatever
        // judge says. With a price of 100, 99 gems are too few and 100 are enough.
        const auto result = name == info.name         ? sameName
                            : info.gems < price       ? tooFewGems
                            : verdict == Name::taken  ? nameTaken
                            : verdict == Name::banned ? nameBanned
                                                      : renamed;
        if (result == renamed) {
            // The result renamed implies gems >= price, so this can't go below 0. The free rename,
            // canRename, isn't used up.
            info.gems -= price;
            info.name = name;
        }
        session.send(
            e_command::renameByTokenResult,
            RenameByTokenResult{
                .result = result, .gems = static_cast<std::uint32_t>(info.gems), .newName = info.name});
    });

    on(e_command::getServerRecords, [](World&, Session& session, const Message&) {
        UserDefineSets reply;
        for (const auto& [key, value] : session.player->settings)
            reply.settings.push_back({.key = key, .value = value});
        session.send(e_command::userDefineSets, reply);
    });
    on(e_command::setServerRecord, [](World&, Session& session, const Message& request) {
        const auto setting = request.as<UserDefine>();
        // Adds the setting or replaces its old value. An empty value is kept as an entry and is
        // sent back by getServerRecords.
        session.player->settings[setting.key] = setting.value;
        session.send(e_command::serverRecordSet);
    });
}
