// Decides which page hears an answer.
#include "Classes/core/Replies.h"

#include <vector>

#include "Classes/core/PlayerState.h"
#include "engine/base/log.h"

namespace {

// Each question carries an asker, and each listening page registers a filter with `SocketClient`
// while it is on stage. The filter compares the asker's node with the page in the node tree.
// Questions for the books carry an `AskingPlayer`, whose node is null, so their answers match no
// page.
struct AskingPage : Asker {
    explicit AskingPage(engine::Node* page) : node(page) {}
    bool isThere() const override { return node && node->isOnStage(); }
    engine::Weak<engine::Node> node;
};

// Asks without a page, for the player who is logged in.
struct AskingPlayer : AskingPage {
    AskingPlayer() : AskingPage(nullptr) {}
    bool isThere() const override { return player != 0 && g_my_player_info.playerId == player; }
    // Copied when the question is made, so that after a change of account the old question no
    // longer counts as there.
    const int player = g_my_player_info.playerId;
};

// Returns the same asker for a page each time, so that its questions can be told from those of other pages.
std::shared_ptr<Asker> askerFor(engine::Node& page) {
    // Weak, so that this list keeps no asker alive; once nothing else holds one, the page's next
    // question gets a new asker.
    static std::vector<std::weak_ptr<AskingPage>> known;
    // Expired entries must go first, because the loop below uses the result of `lock()` without a
    // null check.
    std::erase_if(known, [](const auto& one) { return one.expired(); });
    for (const auto& one : known)
        if (auto asker = one.lock(); asker->node.get() == &page)
            return asker;
    auto asker = std::make_shared<AskingPage>(&page);
    known.push_back(asker);
    return asker;
}

// A node counts as within itself. `whole` must not be null, or the walk past the root would end in
// a match.
bool isWithin(const engine::Node* node, const engine::Node* whole) {
    while (node && node != whole)
        node = node->parent();
    return node == whole;
}

bool concerns(const engine::Node& page) {
    const SocketClient& server = *SocketClient::GetInstance();
    const Answered* const answered = server.answered();
    if (!answered)
        return comesUnasked(server.currentMessage());
    const Question& question = answered->question;
    // An answer to a question without an asker reaches every listening page, a refusal reaches
    // none of them.
    if (!question.asker)
        return !answered->isRefused;
    // The cast needs every asker to derive from `AskingPage`; another kind of `Asker` would break
    // it.
    const engine::Node* const asker = static_cast<const AskingPage&>(*question.asker).node;
    // Tested in both directions, so parents and children hear each other's answers, but siblings
    // don't.
    return asker && (isWithin(asker, &page) || isWithin(&page, asker));
}

void listen(engine::Node& node, IEventObserver& ear, const ReplyDispatcher::Concerns& concerns) {
    node.followStage([&ear, concerns](bool onStage) {
        if (onStage)
            SocketClient::GetInstance()->addObserver(&ear, concerns);
        else
            SocketClient::GetInstance()->removeObserver(&ear);
    });
}

}  // namespace

void hearReplies(engine::Node& page, IEventObserver& ear) {
    listen(page, ear, [&page] { return concerns(page); });
}

void hearEverything(engine::Node& node, IEventObserver& ear) {
    listen(node, ear, {});
}

int ask(engine::Node& page, e_command command, std::string_view body, bool isOrder) {
    if (!page.isOnStage())
        engine::logWarning("request %d is sent before its page is on stage: the page may miss the answer",
                           command);
    return SocketClient::GetInstance()->ask(
        {.command = command, .body = std::string(body), .asker = askerFor(page), .isOrder = isOrder});
}

void askForBooks(e_command command, std::string_view body) {
    SocketClient::GetInstance()->ask(
        {.command = command, .body = std::string(body), .asker = std::make_shared<AskingPlayer>()});
}
