// The dispatch of received messages to observers.
#include <gtest/gtest.h>
#include <zlib.h>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/MessageTable.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/net/ReplyDispatcher.h"
#include "engine/base/log.h"
#include "tests/support/any_record.h"

namespace {

// Feeds encoded bodies to a ReplyDispatcher and checks what reaches observers, push handlers and
// reply handlers. Records are written to bytes first, and compressed if their command wants it,
// since dispatch takes bodies as they come from the network. A Listener notes its callbacks in one
// list, which thus shows their order, too. The push handlers outlive a test, so the test that sets
// them also resets them.
std::string bodyOf(e_command command, const auto& record) {
    WriteStream stream;
    stream.Write(record);
    if (!IsMessageCompressed(command))
        return std::string(stream.bytes());
    std::string packed(compressBound(stream.GetLen()), '\0');
    // Goes in as the room that compressBound found sufficient and comes out as the length really
    // used, to which the string is then cut.
    uLongf size = packed.size();
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(stream.GetData()),
             stream.GetLen());
    packed.resize(size);
    return packed;
}

struct Listener : IEventObserver {
    // One entry for each callback: the player's level, the number of cards, or a fixed number
    // where the test needs only the fact of the call.
    std::vector<int> told;
    int messages = 0;
    // Runs inside the callback, so a test can change the dispatcher's observers in the middle of a
    // dispatch.
    std::function<void()> meanwhile;
    void beforeMessage(e_command) override { ++messages; }
    void OnPlayInfoCallBack(MyPlayerInfo& info) override {
        told.push_back(info.level);
        if (meanwhile)
            meanwhile();
    }
    void OnMyCardsCallBack(MyCards& cards) override { told.push_back(static_cast<int>(cards.cards.size())); }
    void OnEquipPaperComposeCallback() override { told.push_back(185); }
    void OnLeagueBattleProgressCallBack(AckLeagureBattleProgress&) override { told.push_back(170); }
};

}  // namespace

TEST(Dispatch, ObserversMayComeAndGoWhileTheyListen) {
    Listener first, late;
    ReplyDispatcher dispatcher;
    auto second = std::make_unique<Listener>(), third = std::make_unique<Listener>();
    for (auto* listener : {&first, second.get(), third.get()})
        dispatcher.addObserver(listener);
    first.meanwhile = [&] {
        // The first listener also hears the second message, when there is nothing left to remove.
        if (!second)
            return;
        // Removal must come before destruction, or the dispatcher would go on to call a dead
        // object.
        dispatcher.removeObserver(second.get());
        EXPECT_FALSE(dispatcher.findObserver(second.get()));
        second = nullptr;  // destroyed before the message reaches it
        dispatcher.addObserver(&late);
    };
    third->meanwhile = [&] { dispatcher.removeObserver(third.get()); };
    const std::string body = bodyOf(e_command::playerInfo, MyPlayerInfo{.level = 5});
    dispatcher.dispatch(e_command::playerInfo, body);
    EXPECT_EQ(first.told, std::vector<int>{5});
    EXPECT_EQ(third->told, std::vector<int>{5});
    // An observer added during a message hears only the next one.
    EXPECT_TRUE(late.told.empty());
    dispatcher.dispatch(e_command::playerInfo, body);
    EXPECT_EQ(first.told.size(), 2u);
    EXPECT_EQ(third->told.size(), 1u);
    EXPECT_EQ(late.told.size(), 1u);
}

TEST(Dispatch, MessagesReachTheirCallbacks) {
    Listener listener;
    ReplyDispatcher dispatcher;
    int pushed = 0;
    pushHandlers().playerInfo = [&](MyPlayerInfo& info) { pushed = info.level; };
    dispatcher.dispatch(e_command::playerInfo, bodyOf(e_command::playerInfo, MyPlayerInfo{.level = 9}));
    EXPECT_EQ(pushed, 9);  // push handlers are called even without an observer
    dispatcher.addObserver(&listener);
    MyCards cards;
    cards.cards.resize(300);
    const std::string packed = bodyOf(e_command::myCards, cards);
    dispatcher.dispatch(e_command::myCards,
                        packed.substr(0, packed.size() / 2));  // half a body can't be unpacked
    dispatcher.dispatch(e_command::myCards, "");
    // Neither the cut nor the empty body may reach even beforeMessage, which comes ahead of the
    // callback proper.
    EXPECT_EQ(listener.messages, 0);
    dispatcher.dispatch(e_command::myCards, packed);
    dispatcher.dispatch(e_command::equipPaperComposed, "");
    int toasts = 0;
    // Called when the body holds no battle: once for the ErrorNo and once for the bytes that can't
    // be read. The whole record between them goes to the observer instead, as 170.
    pushHandlers().leagueCannotReplay = [&] { ++toasts; };
    dispatcher.dispatch(e_command::ackLeagureBattleProgress,
                        bodyOf(e_command::ackLeagureBattleProgress, ErrorNo()));
    dispatcher.dispatch(e_command::ackLeagureBattleProgress,
                        bodyOf(e_command::ackLeagureBattleProgress, AckLeagureBattleProgress()));
    dispatcher.dispatch(e_command::ackLeagureBattleProgress, packed.substr(0, packed.size() / 2));
    EXPECT_EQ(toasts, 2);
    EXPECT_EQ(listener.told, (std::vector<int>{300, 185, 170}));
    int owner = 0, handled = 0;
    // The address of owner serves only as a key for the removal. The handler adds the 3 bytes of
    // the first "abc"; a second call after the removal would make it 6.
    dispatcher.addReplyHandler(&owner, e_command{1}, [&](e_command, ReadStream body) {
        handled += static_cast<int>(body.remaining());
    });
    dispatcher.dispatch(e_command{1}, "abc");
    dispatcher.removeReplyHandlers(&owner);
    dispatcher.dispatch(e_command{1}, "abc");
    EXPECT_EQ(handled, 3);
    // The handlers refer to local variables of this test, so a later dispatch must not find them.
    pushHandlers() = PushHandlers();
}

TEST(Dispatch, DamagedBytesNeverCrash) {
    engine::setLogLevel(engine::LogLevel::error);
    ReplyDispatcher dispatcher;
    IEventObserver everybody;
    dispatcher.addObserver(&everybody);
    RecordFiller filler(2);
    // The fixed seeds give the same damage in each run, so that a failure can be repeated.
    std::mt19937 random(5);
    const auto attack = [&]<class R>(e_command command) {
        for (int i = 0; i < 1000; ++i) {
            std::string body;
            WriteStream stream;
            stream.Write(filler.make<R>());
            body = stream.bytes();
            for (unsigned k = 0, count = 1 + random() % 4; k < count && !body.empty(); ++k)
                body[random() % body.size()] = static_cast<char>(random() % 3 ? random() : 0xFF);
            // The new length is between 0 and the old one. Adding 1 includes the full length and
            // also avoids a division by zero for an empty body.
            if (random() % 3 == 0)
                body.resize(random() % (body.size() + 1));
            // `dispatch` would drop the body of a compressed message, since the test hasn't compressed it. So
            // the record reads most of these bodies directly.
            if (IsMessageCompressed(command) && i % 8) {
                ReadStream broken(std::move(body));
                R record;
                record.Restore(broken);
            } else {
                dispatcher.dispatch(command, body);
            }
        }
    };
    visitReplies(attack);
    dispatcher.removeObserver(&everybody);
    // Once more without an observer, as dispatch must also cope with bad bytes when nobody
    // listens.
    visitReplies([&]<class R>(e_command command) { dispatcher.dispatch(command, "\xFF\xFF\xFF\xFF\xFF"); });
    engine::setLogLevel(engine::LogLevel::info);
}
