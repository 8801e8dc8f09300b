// The local server's save file, however the server ends and however the file is damaged.
#include "localserver/SaveFile.h"

#include <gmock/gmock.h>
#include <sqlite3.h>
#include <sys/resource.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/LocalServer.h"
#include "tests/support/any_record.h"
#include "tests/support/own_files.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Worlds are written to a folder of the test's own, the file is harmed or the server is ended in
// some way, and then the folder is opened again to see what survived. `leave` prepares a saved
// world and `gemsOf` reads one player back from the disk, so the gems serve as the mark by which a
// player is recognised. Warnings of the log are collected in `complaints`, and the tests check
// them as strictly as the data. Only one `SaveFile` at a time gets the world of a folder, so the
// helpers open and close their own.
const std::string kConfig = std::string(SOURCE_FOLDER) + "assets/config/";

struct SaveTest : testing::Test {
    // The sink keeps warnings and anything more serious. As tests compare the list exactly, an
    // unexpected warning makes them fail.
    SaveTest() {
        useTestFolders();
        folder = engine::writablePath() + "world";
        std::filesystem::remove_all(folder);
        engine::setLogSink([this](engine::LogLevel level, std::string_view line) {
            if (level >= engine::LogLevel::warning)
                complaints.emplace_back(line);
        });
    }
    ~SaveTest() override {
        // The sink refers to this object, so it has to go before `complaints` does.
        engine::setLogSink({});
        // Done here and not in the test that holds the clock, so that the next test gets a running
        // clock even if that one ends early.
        engine::releaseClock();
        std::filesystem::remove_all(folder);
    }
    // Reads through a new `SaveFile`, so the caller must not have one open for this folder: the
    // second would get an empty world. A missing player gives -1, which no saved amount here
    // equals.
    int gemsOf(const char* account) const {
        SaveFile file(folder);
        World world(kConfig, file.load());
        const Player* const player = world.findAccount(account);
        return player ? player->info.gems : -1;
    }
    // Saves a world with these players.
    void leave(const std::vector<std::string>& accounts) const {
        // Loads before it adds, so players who are already in the folder stay there.
        SaveFile file(folder);
        World world(kConfig, file.load());
        const TableSet::Use tables(world.tables);
        for (const std::string& account : accounts)
            world.addVeteran(account, account).info.gems = 77;
        file.write(world.saved());
    }
    auto files() const { return std::distance(std::filesystem::directory_iterator(folder), {}); }

    std::string folder;
    std::vector<std::string> complaints;
};

// Records as an older and a newer server know them.
struct OldGuard {
    int id = 0;
    static bool fields(auto& io, auto& record) { return io(record.id); }
};
// Differs from the older guard by a field at the end. The order in `fields` is the order in the
// saved data, so new fields belong after the old ones.
struct NewGuard {
    int id = 0;
    std::string name = "a guard";
    static bool fields(auto& io, auto& record) { return io(record.id, record.name); }
};
struct OldTower {
    int floor = 1;
    std::vector<OldGuard> guards;
    static bool fields(auto& io, auto& record) { return io(record.floor, record.guards); }
};
struct NewTower {
    // Wider than in the older record: a number must be readable after its type has grown.
    long long floor = 1;
    std::vector<NewGuard> guards;
    int resets = 5;
    // The name under which `OwnStates` keeps this record.
    static constexpr const char* kName = "tower";
    static bool fields(auto& io, auto& record) { return io(record.floor, record.guards, record.resets); }
};

// Sends all requests to a world and collects the answers, to compare two worlds.
struct Asker {
    World& world;
    Answers answers = {};
    TableSet::Use tables{world.tables};

    // Each kind of request is sent twice, once empty and once filled with random values. The seed
    // sets both the server's chance and the filler, so two equal worlds that are asked with the
    // same seed must give equal answers.
    std::vector<std::string> askEverything(unsigned seed) {
        engine::seedRandom(seed);
        RecordFiller filler(seed, true);
        std::vector<std::string> heard;
        visitRequests([&]<class R>(e_command command) {
            Session session{.player = world.findAccount("ann")};
            for (const R& request : {R(), filler.make<R>()})
                answers.give(world, session, message(command, request));
            // Every entry begins with the number of the request, so a difference shows which one
            // caused it.
            std::string all = engine::formatText("%d: ", command);
            for (const Message& reply : session.replies)
                all += engine::formatText("%d ", reply.command) + reply.body;
            heard.push_back(all);
        });
        return heard;
    }
};

}  // namespace

TEST_F(SaveTest, ALoadedWorldAnswersLikeTheSavedOne) {
    // Answers may contain times, so both worlds have to see the same moment.
    engine::holdClock(0, 1'800'000'000);
    World before(kConfig);
    Asker asker{before};
    before.addVeteran("ann", "Ann");
    // Three rounds of requests put data into many features before the world is saved.
    for (unsigned seed = 1; seed < 4; ++seed)
        asker.askEverything(seed);
    World after(kConfig, before.saved());
    // Saving the loaded world again must give the same bytes, so nothing was dropped or changed on
    // the way.
    EXPECT_EQ(after.saved(), before.saved());
    EXPECT_EQ(Asker{after}.askEverything(9), asker.askEverything(9));
}

TEST_F(SaveTest, RecordsCanBeReadByNewerAndOlderServers) {
    const std::string old = pack(OldTower{.floor = 7, .guards = {{1}, {2}}});
    NewTower tower;
    unpack(old, tower);
    EXPECT_EQ(tower.floor, 7);
    ASSERT_EQ(tower.guards.size(), 2u);
    // The second guard is the telling one: if the name missing from the first were read from the
    // bytes after it, this id would be wrong.
    EXPECT_EQ(tower.guards[1].id, 2);
    // A field that the old data lacks keeps its default value.
    EXPECT_EQ(tower.guards[1].name, "a guard");
    EXPECT_EQ(tower.resets, 5);
    OldTower back;
    // The other direction: the older records have to skip the names and the resets that they don't
    // know.
    unpack(pack(tower), back);
    EXPECT_EQ(back.guards[1].id, 2);
    // Data of unknown features is kept, for a newer server that knows them.
    OwnStates states;
    states.unpack({{"tower", old}, {"weather", "rain"}});
    // Changes one record, so that the states are packed again with a known and an unknown part
    // side by side.
    states.of<NewTower>().floor = 8;
    EXPECT_EQ(states.packed().at("weather"), "rain");
}

TEST_F(SaveTest, AKilledServerLosesAtMostTheLastSecond) {
    // In this style the child starts the test program anew instead of going on from a fork, which
    // would copy only the calling thread.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto playAndDie = [this] {
        LocalServer server({.config = kConfig, .data = folder});
        server.world()->addVeteran("ann", "Ann").info.gems = 77;
        // Gives the server time to save the 77 gems by itself.
        std::this_thread::sleep_for(std::chrono::seconds(1));
        server.world()->findAccount("ann")->info.gems = 78;  // may come too late to be saved
        // This signal can't be caught, so no destructor gets a chance to save.
        std::raise(SIGKILL);
    };
    EXPECT_EXIT(playAndDie(), testing::KilledBySignal(SIGKILL), "");
    EXPECT_THAT(gemsOf("ann"), testing::AnyOf(77, 78));
    {
        // The server is a temporary, so it ends in an orderly way with this statement, right after
        // the gems were changed.
        LocalServer(LocalServerSettings{.config = kConfig, .data = folder})
            .world()
            ->findAccount("ann")
            ->info.gems = 79;
    }
    EXPECT_EQ(gemsOf("ann"), 79) << "an orderly end loses nothing";
    // Being killed must not leave a file that counts as damaged.
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(SaveTest, ADamagedFileIsKeptAndTheServerStillStarts) {
    const auto overwrite = [this](std::size_t at, std::size_t count) {
        // Opened for reading and writing, because opening only for writing would empty the file.
        std::fstream file(folder + "/world.db", std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(static_cast<std::streamoff>(at));
        file << std::string(count, 'x');
    };
    // The parameters are unused, but all kinds of harm need the same signature to fit into the
    // table.
    const auto halve = [this](std::size_t, std::size_t) {
        std::filesystem::resize_file(folder + "/world.db",
                                     std::filesystem::file_size(folder + "/world.db") / 2);
    };
    const auto cut = [this](std::size_t, std::size_t) {
        // Takes away exactly one page, so the size is still a multiple of the page size.
        std::filesystem::resize_file(folder + "/world.db",
                                     std::filesystem::file_size(folder + "/world.db") - 4096);
    };
    // Copies one page of the database over another, as a disk does that writes to the wrong place.
    const auto repeat = [this](std::size_t, std::size_t) {
        constexpr std::size_t kPage = 4096;
        constexpr char kHoldsRows = 10;  // a page with rows begins with this byte
        const std::string bytes = engine::readFile(folder + "/world.db").value_or("");
        std::vector<std::size_t> pages;
        for (std::size_t at = 0; at < bytes.size(); at += kPage)
            if (bytes[at] == kHoldsRows)
                pages.push_back(at);
        // With a single such page, the copy would land on itself and harm nothing.
        ASSERT_GT(pages.size(), 1u);
        std::fstream file(folder + "/world.db", std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(static_cast<std::streamoff>(pages.back()));
        // The copied page is sound in itself; it is just in the wrong place.
        file << bytes.substr(pages.front(), kPage);
    };
    // Fills the rows of a page with zeros, as after a power cut.
    const auto empty = [this](std::size_t, std::size_t) {
        constexpr std::size_t kPage = 4096,
                              kRowsBegin = 5;  // offset of the number that says where rows begin
        const std::string bytes = engine::readFile(folder + "/world.db").value_or("");
        // Rounds down to the beginning of the page: a find at 9000 gives 9000 / 4096 * 4096 =
        // 8192.
        const std::size_t page = bytes.rfind("player ") / kPage * kPage;
        const auto number = [&](std::size_t at) {
            return std::size_t{static_cast<unsigned char>(bytes[page + at])};
        };
        // The number has two bytes, the higher one first. Bytes 14 and 16 give 14 * 256 + 16 =
        // 3600, so the last 496 bytes of the page are zeroed while its head stays intact.
        const std::size_t rows = number(kRowsBegin) * 256 + number(kRowsBegin + 1);
        std::fstream file(folder + "/world.db", std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(static_cast<std::streamoff>(page + rows));
        file << std::string(kPage - rows, '\0');
    };
    const auto misspell = [this](std::size_t, std::size_t) {
        const std::string bytes = engine::readFile(folder + "/world.db").value_or("");
        std::fstream file(folder + "/world.db", std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(static_cast<std::streamoff>(bytes.find("bob")));
        // Turns "bob" into "rob". The size stays the same and the text is still readable, so only
        // a check of the contents can notice it.
        file << 'r';
    };
    const struct {
        const char* what;
        std::function<void(std::size_t, std::size_t)> harm;
        std::size_t at, count;
    } cases[] = {{"its head", overwrite, 0, 200},
                 {"who may write it", overwrite, 18, 1},
                 {"its format", overwrite, 47, 1},
                 {"a whole part", overwrite, 20'000, 30'000},
                 {"its end", halve, 0, 0},
                 {"its last page", cut, 0, 0},
                 {"a page in another's place", repeat, 0, 0},
                 {"the rows of a page", empty, 0, 0},
                 {"a letter in a row", misspell, 0, 0}};
    for (const auto& [what, harm, at, count] : cases) {
        SCOPED_TRACE(what);
        std::filesystem::remove_all(folder);
        complaints.clear();
        leave({"ann", "bob", "cleo"});
        harm(at, count);
        {
            LocalServer server({.config = kConfig, .data = folder});
            // The damage must be noticed at the start, and reported once.
            EXPECT_THAT(complaints, ElementsAre(HasSubstr("world.db: damaged; it is kept as ")));
            const auto world = server.world();
            world->addVeteran("dora", "Dora").info.gems = 55;
        }
        // The three old players have to come back although the file was harmed, and Dora shows
        // that the restored world can be saved again.
        for (const auto& [account, gems] : {std::pair("ann", 77), {"bob", 77}, {"cleo", 77}, {"dora", 55}})
            EXPECT_EQ(gemsOf(account), gems) << account;
        EXPECT_EQ(files(), 3) << "the damaged one, the new one and its copy";
        // Checked again because `gemsOf` has opened the folder four more times, and the new file
        // must not be complained about.
        EXPECT_EQ(complaints.size(), 1u);
    }
}

TEST_F(SaveTest, AnOlderServerMayPlayInBetween) {
    leave({"ann"});
    sqlite3* older = nullptr;
    sqlite3_open((folder + "/world.db").c_str(), &older);
    // Adds a zero byte to every row through plain SQL, without `SaveFile`. Such a change is no
    // damage, unlike a byte altered underneath the database, and the longer records must still be
    // readable.
    EXPECT_EQ(sqlite3_exec(older,
                           "insert or replace into saved(name, bytes) select name, bytes || x'00' from saved",
                           nullptr, nullptr, nullptr),
              SQLITE_OK);
    sqlite3_close(older);
    EXPECT_EQ(gemsOf("ann"), 77);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(SaveTest, TheBackupStaysUntilThereIsANewOne) {
    leave({"ann"});
    std::filesystem::remove(folder + "/world.db");
    // `gemsOf` loads without writing, so the second round finds the player only if the first left
    // the backup in place.
    for (int start = 0; start < 2; ++start)  // no world is saved in between
        EXPECT_EQ(gemsOf("ann"), 77);
}

TEST_F(SaveTest, AFullDiskIsReportedAndSavingIsRetried) {
    leave({"ann"});
    SaveFile file(folder);
    World world(kConfig, file.load());
    const TableSet::Use tables(world.tables);
    world.addVeteran("bob", "Bob").info.gems = 88;
    rlimit before{};
    ::getrlimit(RLIMIT_FSIZE, &before);
    // Writing beyond the limit raises this signal, which would end the process by default.
    // Ignored, it lets the write fail with an error, as on a full disk.
    const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered, since a lowered hard limit could not be raised again without
    // privileges.
    const rlimit full{.rlim_cur = 20'000, .rlim_max = before.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &full);
    // The results are stored and checked after the limit is lifted, because the test's own output
    // may go to a file too.
    const bool areWritten[] = {file.write(world.saved()), file.write(world.saved())};
    ::setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, oldHandler);
    EXPECT_THAT(areWritten, ElementsAre(false, false));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("can't be written"), HasSubstr("can't be written")));
    // The same `SaveFile` must recover without being opened again.
    EXPECT_TRUE(file.write(world.saved()));
    EXPECT_EQ(complaints.size(), 2u);
}

TEST_F(SaveTest, TwoServersDontShareAWorld) {
    leave({"ann"});
    SaveFile first(folder);
    const SavedWorld world = first.load();
    EXPECT_FALSE(world.empty());
    SaveFile second(folder);
    // While `first` is open, the second server gets an empty world and a warning instead of the
    // shared data.
    EXPECT_TRUE(second.load().empty());
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("another server uses it")));
    EXPECT_TRUE(second.write({{"player 1", "x"}}));
    // The first server can still save after the second one has written.
    EXPECT_TRUE(first.write(world));
}
