// Measures receiving replies, sending requests, loading the tables, and finding their rows.
#include <arpa/inet.h>
#include <sys/socket.h>
#include <tinyxml2.h>
#include <unistd.h>
#include <zlib.h>

#include <filesystem>
#include <limits>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/ReplyDispatcher.h"
#include "Classes/net/Send.h"
#include "Classes/net/StreamCipher.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/net/records/StoreMessages.h"
#include "engine/base/files.h"
#include "share/include/AllTables.h"
#include "share/include/CardConfig.h"
#include "share/include/LocalLog.h"
#include "share/include/TableSet.h"
#include "tests/bench/figures.h"
#include "tests/bench/sample_battle.h"

namespace {

// Times each path of the data beside the part of it that can't be avoided: a whole battle reply
// beside its deciphering and inflating, loading all tables beside parsing their XML. Frames are
// built once, before the timed loops, and then go through decipher and the dispatcher to Ear,
// which only keeps the results from being optimised away. Requests and look-ups are judged by the
// allocations they cause. The registration at the end ties it together by name, so a ratio must
// use the same names as the benchmarks.
struct Ear : IEventObserver {
    void OnBattleInfoCallBack(BattleProgress& record) override {
        benchmark::DoNotOptimize(record.rounds.size());
    }
    void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) override {
        benchmark::DoNotOptimize(reply.lastDay);
    }
};

std::string compressed(std::string_view bytes) {
    // The buffer starts at the largest size the packed data can have. compress sets size to the
    // length it really used, and the string is cut to that.
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    packed.resize(size);
    return packed;
}

// Built at the first call and kept until the program ends, so the reference stays good and no
// timed loop pays for it.
const std::string& battleBytes() {
    static const std::string bytes = [] {
        WriteStream stream;
        sampleBattle().Store(stream);
        return std::string(stream.bytes());
    }();
    return bytes;
}

// Returns a message's body enciphered, as it is sent.
std::string frameOf(std::string_view body) {
    StreamCipher out;
    // Must start with the same argument as in decipher, or the bytes won't come back.
    out.start({});
    std::string frame(kLargestFrame + 64, '\0');
    out.WriteRawData(body);
    frame.resize(out.ReadCipheredDataToBuffer(frame.data(), frame.size()));
    return frame;
}

// Each call starts a new decipherer, because the frame was enciphered from the start state.
// Clearing the payload keeps its memory, so later passes can reuse it.
void decipher(const std::string& frame, std::string& payload) {
    StreamDeCipher in;
    in.start({});
    payload.clear();
    in.WriteCipheredData(frame);
    in.ReadRawData(payload);
}

// Deciphers and inflates a battle's record; with `whole`, also reads it and calls the observer.
void receiveBattle(benchmark::State& state, bool whole) {
    const std::string frame = frameOf(compressed(battleBytes()));
    ReplyDispatcher dispatcher;
    Ear ear;
    dispatcher.addObserver(&ear);
    std::string payload, inflated(battleBytes().size() + 64, '\0');
    for (auto _ : state) {
        decipher(frame, payload);
        if (whole) {
            dispatcher.dispatch(e_command::battleProgress, payload);
        } else {
            // Set again in each pass: uncompress reads the room from it and overwrites it with the
            // length of the result.
            uLongf size = inflated.size();
            uncompress(reinterpret_cast<Bytef*>(inflated.data()), &size,
                       reinterpret_cast<const Bytef*>(payload.data()), payload.size());
            benchmark::DoNotOptimize(inflated.data());
        }
    }
    // The ear is declared after the dispatcher and so is destroyed first; it has to be taken off
    // before that.
    dispatcher.removeObserver(&ear);
}

// Unlike a battle, this body is enciphered without being compressed first.
void smallReply(benchmark::State& state) {
    ReplyDispatcher dispatcher;
    Ear ear;
    dispatcher.addObserver(&ear);
    WriteStream stream;
    AckMonthlyAwardLastDay{.lastDay = 4}.Store(stream);
    const std::string frame = frameOf(stream.bytes());
    std::string payload;
    for (auto _ : state) {
        decipher(frame, payload);
        dispatcher.dispatch(e_command::monthCard, payload);
    }
    dispatcher.removeObserver(&ear);
}

// Returns how many allocations 100 requests cause, after a first request that isn't counted; infinite if the
// client can't connect.
double requests() {
    const int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    // The port stays 0, so the system chooses a free one, and getsockname then reads it back for
    // the client. Nothing accepts the connection: the system completes it while it waits in the
    // queue, and the requests stay in the socket's buffer.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ::bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    ::listen(listener, 1);
    ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    SocketClient& client = *SocketClient::GetInstance();
    if (const auto keys = loadConnectionKeys(engine::fullPath("connection.xml")))
        client.setKeys(*keys);
    // Below zero means that the client never connected. It becomes infinity at the end, which
    // misses the goal instead of passing as 0 allocations.
    double allocated = -1;
    if (client.changeTo("127.0.0.1", ntohs(address.sin_port))) {
        send(e_command::evolve, Evolve{.cardId = 1});
        // Done before counting starts, so that log entries waiting from earlier don't fall into
        // the measured stretch.
        flushLocalLogs();
        const long before = allocations();
        for (std::uint32_t id = 0; id < 100; ++id)
            send(e_command::evolve, Evolve{.cardId = id});
        allocated = static_cast<double>(allocations() - before);
    }
    client.closeSocket();
    ::close(listener);
    return allocated < 0 ? std::numeric_limits<double>::infinity() : allocated;
}

void loadTables(benchmark::State& state) {
    for (auto _ : state) {
        // A new, empty set for each pass, so each one loads every table again. Destroying the set
        // is part of the time.
        TableSet tables;
        TableSet::Use use(tables);
        loadAllTables();
    }
}

void parseTables(benchmark::State& state) {
    // The names are collected before the timed loop; reading and parsing the files happen within
    // it.
    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator("assets/config"))
        if (entry.path().extension() == ".xml")
            files.push_back(entry.path());
    for (auto _ : state)
        for (const std::string& file : files) {
            const auto content = engine::readFile("/" + std::filesystem::absolute(file).string().substr(1));
            tinyxml2::XMLDocument document;
            document.Parse(content->data(), content->size());
            benchmark::DoNotOptimize(document.RootElement());
        }
}

double lookUps() {
    const long before = allocations();
    // Looks up the ids 121014 to 122013. Whether a row exists doesn't matter here, only that
    // asking allocates nothing.
    for (int i = 0; i < 1000; ++i)
        benchmark::DoNotOptimize(CardConfig::GetInstance()->FindCardConfig(121014 + i));
    return static_cast<double>(allocations() - before);
}

const bool registered = [] {
    const auto add = [](const char* name, auto run) {
        // Three repetitions of at least 0.3 seconds each.
        benchmark::RegisterBenchmark(name, run)->Unit(benchmark::kMicrosecond)->MinTime(0.3)->Repetitions(3);
    };
    add("battle_reply", [](benchmark::State& state) { receiveBattle(state, true); });
    add("battle_bytes", [](benchmark::State& state) { receiveBattle(state, false); });
    add("small_reply", smallReply);
    add("tables", loadTables);
    add("tables_parsed", parseTables);
    ratio("a battle record: time beside its bytes alone", "battle_reply", "battle_bytes", Goal::atMost, 2);
    // The time comes in seconds, so 1e6 makes it microseconds.
    figure("a small reply, us", Goal::atMost, 5, [] { return seconds("small_reply") * 1e6; });
    ratio("all tables: time beside parsing them", "tables", "tables_parsed", Goal::atMost, 2);
    figure("100 requests: allocations", Goal::atMost, 0, requests);
    figure("1,000 look-ups by id: allocations", Goal::atMost, 0, lookUps);
    return true;
}();

}  // namespace
