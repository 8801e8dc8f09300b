// Replies on their way to who waits for them, and the tables.
#include <tinyxml2.h>
#include <zlib.h>

#include <filesystem>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/ReplyDispatcher.h"
#include "Classes/net/StreamCipher.h"
#include "Classes/net/records/StoreMessages.h"
#include "engine/base/files.h"
#include "share/include/AllTables.h"
#include "share/include/CardConfig.h"
#include "share/include/TableSet.h"
#include "tests/bench/figures.h"
#include "tests/bench/sample_battle.h"

namespace {

struct Ear : IEventObserver {
    void OnBattleInfoCallBack(BattleProgress& record) override {
        benchmark::DoNotOptimize(record.rounds.size());
    }
    void OnMonthBuyStatusCallback(AckMonthlyAwardLastDay& reply) override {
        benchmark::DoNotOptimize(reply.lastDay);
    }
};

std::string compressed(std::string_view bytes) {
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
             bytes.size());
    packed.resize(size);
    return packed;
}

const std::string& battleBytes() {
    static const std::string bytes = [] {
        WriteStream stream;
        sampleBattle().Store(stream);
        return std::string(stream.bytes());
    }();
    return bytes;
}

// Frames on the wire, deciphered and inflated, and, when `whole`, told to an observer.
void receiveBattle(benchmark::State& state, bool whole) {
    const std::string body = compressed(battleBytes());
    CipherKey key;
    StreamCipher out;
    out.start(key);
    std::string frame(kLargestFrame + 64, '\0');
    out.WriteRawData(body);
    frame.resize(out.ReadCipheredDataToBuffer(frame.data(), frame.size()));
    ReplyDispatcher dispatcher;
    Ear ear;
    dispatcher.addObserver(&ear);
    std::string payload, inflated(battleBytes().size() + 64, '\0');
    for (auto _ : state) {
        StreamDeCipher in;
        in.start(key);
        payload.clear();
        in.WriteCipheredData(frame);
        in.ReadRawData(payload);
        if (whole) {
            dispatcher.dispatch(e_command::battleProgress, payload);
        } else {
            uLongf size = inflated.size();
            uncompress(reinterpret_cast<Bytef*>(inflated.data()), &size,
                       reinterpret_cast<const Bytef*>(payload.data()), payload.size());
            benchmark::DoNotOptimize(inflated.data());
        }
    }
    dispatcher.removeObserver(&ear);
}

void smallReply(benchmark::State& state) {
    ReplyDispatcher dispatcher;
    Ear ear;
    dispatcher.addObserver(&ear);
    WriteStream stream;
    AckMonthlyAwardLastDay{.lastDay = 4}.Store(stream);
    for (auto _ : state)
        dispatcher.dispatch(e_command::monthCard, stream.bytes());
    dispatcher.removeObserver(&ear);
}

void loadTables(benchmark::State& state) {
    for (auto _ : state) {
        TableSet tables;
        TableSet::Use use(tables);
        loadAllTables();
    }
}

void parseTables(benchmark::State& state) {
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
    for (int i = 0; i < 1000; ++i)
        benchmark::DoNotOptimize(CardConfig::GetInstance()->FindCardConfig(121014 + i));
    return static_cast<double>(allocations() - before);
}

const bool registered = [] {
    const auto add = [](const char* name, auto run) {
        benchmark::RegisterBenchmark(name, run)->Unit(benchmark::kMicrosecond)->MinTime(0.3)->Repetitions(3);
    };
    add("battle_reply", [](benchmark::State& state) { receiveBattle(state, true); });
    add("battle_bytes", [](benchmark::State& state) { receiveBattle(state, false); });
    add("small_reply", smallReply);
    add("tables", loadTables);
    add("tables_parsed", parseTables);
    ratio("a battle record: time beside its bytes alone", "battle_reply", "battle_bytes", Goal::atMost, 2);
    figure("a small reply, us", Goal::atMost, 5, [] { return seconds("small_reply") * 1e6; });
    ratio("all tables: time beside parsing them", "tables", "tables_parsed", Goal::atMost, 2);
    figure("1,000 look-ups by id: allocations", Goal::atMost, 0, lookUps);
    return true;
}();

}  // namespace
