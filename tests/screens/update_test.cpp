// An update of the resources is installed completely or not at all, whatever happens during it.
#include <fcntl.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <stdio.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <limits>

#include "Classes/core/FileHelpers.h"
#include "Classes/screens/login/ResourceUpdater.h"
#include "engine/base/files.h"
#include "engine/base/main_queue.h"
#include "localserver/LocalServer.h"
#include "share/include/ResVersion.h"
#include "tests/support/own_tables.h"
#include "tests/support/patience.h"
#include "tests/support/zip_file.h"

namespace fs = std::filesystem;

namespace {
// How many renames and removals still succeed before the process kills itself.
std::atomic<int> changesToLive = std::numeric_limits<int>::max();

// The counter is compared before it is lowered, so a start value of 2 lets two changes through and
// kills the process at the third, before that change happens. The default, the largest int, keeps
// the ordinary tests alive.
template <class... Argument>
int change(long call, Argument... how) {
    // SIGKILL can't be caught, so no destructor or other cleanup gets a chance to tidy the
    // folders.
    if (changesToLive-- == 0)
        raise(SIGKILL);
    // Goes straight to the kernel, because calling the library's rename() here would lead back to
    // the function below. On failure, syscall() returns -1 and sets errno, as callers of both
    // functions expect.
    return static_cast<int>(syscall(call, how...));
}
}  // namespace

// A definition in the program takes precedence over the one in the shared C library, so renames
// made through std::filesystem are counted too. With flags of 0, renameat2 behaves like rename.
extern "C" int rename(const char* name, const char* newName) noexcept {
    return change(SYS_renameat2, AT_FDCWD, name, AT_FDCWD, newName, 0);
}
// Removing a folder comes through here as well, with a flag in `how`, and counts as one change
// like removing a file.
extern "C" int unlinkat(int folder, const char* name, int how) noexcept {
    return change(SYS_unlinkat, folder, name, how);
}

namespace {

// All files below a folder, as "name=content".
std::vector<std::string> contents(const std::string& folder) {
    std::vector<std::string> found;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            found.push_back(fs::relative(entry.path(), folder).string() + "=" + ReadFileData(entry.path()));
    // The iterator promises no order, and the tests compare whole lists. Empty folders don't show
    // up in the result.
    std::ranges::sort(found);
    return found;
}

// Random bytes, which compression can't make smaller.
std::string noise(std::size_t size) {
    // The seed starts at 1 in each call, so two calls of the same size give the same bytes.
    // Unsigned arithmetic wraps at 32 bits and the top byte is taken, as the low bits of such a
    // generator repeat soon: the first seeds are 69070 and 475628535, which give the bytes 0 and
    // 28.
    std::string bytes(size, ' ');
    std::ranges::generate(
        bytes, [seed = 1u]() mutable { return static_cast<char>((seed = seed * 69069 + 1) >> 24); });
    return bytes;
}

// The test is itself the updater's delegate. Its callbacks turn each ending into one number, which
// update() returns, so a test can compare a whole run with a single constant.
class UpdateTest : public OwnTablesTest, public ResourceUpdaterDelegate {
protected:
    void useHome(const std::string& home) {
        engine::setWritablePath(home + "/files/");
        // Drops the version held for the previous folder, so it has to be asked for anew under the
        // new path.
        ResVersion::ReleaseInstance();
    }
    void useService(const std::string& address) {
        loadLevels();
        loadGlobal(globalRow("dynamic_res_url_8", address + "/version?", "string"));
    }
    // Looks for an update and installs it, or cancels it at `leaveAtPercent`. Returns one of the outcomes
    // below.
    int update(int leaveAtPercent = 101) {
        m_outcome.reset();
        // The leading 0 lets percents.back() be read before any progress is reported.
        percents = {0};
        ResourceUpdater updater{*this};
        updater.checkUpdate([&](bool answered) {
            // No answer gives 100, and an answer without a newer version gives 101. Neither starts
            // the update, so no callback of the delegate would end the wait.
            if (!answered || !updater.needUpdateResource())
                m_outcome = 100 + answered;
            else
                updater.update();
        });
        // Progress stays within 100, so with the default of 101 just an outcome ends the wait.
        // With 30, the wait ends at the first progress of 30 or more, and the updater, a local
        // variable, is destroyed in the middle of its work. m_outcome is still empty then, which
        // gives -2.
        stepUntil([&] { return m_outcome || percents.back() >= leaveAtPercent; }, engine::runPostedWork);
        return m_outcome.value_or(-2);
    }
    void onError(ErrorCode code) override { m_outcome = static_cast<int>(code); }
    void onSuccess() override { m_outcome = -1; }
    void onProgress(int percent, std::uint32_t) override { percents.push_back(percent); }

    static constexpr int kInstalled = -1, kLeft = -2, kFailed = 1, kDiskFull = 3, kNotAnswered = 100,
                         kNothingNew = 101;
    std::vector<int> percents;

private:
    std::optional<int> m_outcome;
};

// Starts each test with two installed files and a local server. `before` lists the installed
// files, and `after` what must be there once `good` is installed as version 7: one file changed,
// one added, one kept, and the version file.
class ServedUpdateTest : public UpdateTest {
protected:
    ServedUpdateTest() {
        fs::remove_all(home);
        fs::create_directories(home + "/q9_new_res/deep");
        useHome(home);
        useService(server.webAddress());
        engine::writeFile(home + "/q9_new_res/kept.txt", "old");
        engine::writeFile(home + "/q9_new_res/deep/changed.txt", "old");
    }
    void offer(std::string version, std::string zip) {
        // Replaces the whole package, so cutAfter and cannotResume fall back to their defaults and
        // must be set after this call.
        server.world()->package = {.version = std::move(version), .zip = std::move(zip)};
    }

    const std::string home = testing::TempDir() + "update";
    const std::vector<std::string> before = {"deep/changed.txt=old", "kept.txt=old"};
    const std::vector<std::string> after = {"Res_Version.q9=7", "deep/changed.txt=new", "kept.txt=old",
                                            "more/added.txt=new"};
    const std::string good = zipOf({{"more/", ""}, {"more/added.txt", "new"}, {"deep/changed.txt", "new"}});
    LocalServer server{{.config = std::string(SOURCE_FOLDER) + "assets/config/"}};
};

TEST_F(ServedUpdateTest, AnUpdateReplacesAndAddsFiles) {
    EXPECT_EQ(update(), kNothingNew);
    offer("7", good);
    EXPECT_EQ(update(), kInstalled);
    EXPECT_EQ(contents(home + "/q9_new_res"), after);
    EXPECT_EQ(ResVersion::GetInstance()->getResVersion(), "7");
    EXPECT_EQ(percents.back(), 100);
    EXPECT_FALSE(fs::exists(home + "/tmpdir") || fs::exists(home + "/q9_next_res"));
    EXPECT_EQ(update(), kNothingNew);
}

// Files and folders of any kind may already exist where the update writes.
TEST_F(ServedUpdateTest, ExistingFilesAndFoldersBlockNoUpdate) {
    // The folder "deep" becomes a file and the file "kept.txt" a folder, so deep/changed.txt must
    // be gone afterwards.
    offer("7", zipOf({{"deep", "a file"}, {"kept.txt/inner.txt", "in a folder"}}));
    fs::create_directories(home + "/tmpdir/package.txt");
    EXPECT_EQ(update(), kInstalled);
    const std::vector<std::string> found = {"Res_Version.q9=7", "deep=a file",
                                            "kept.txt/inner.txt=in a folder"};
    EXPECT_EQ(contents(home + "/q9_new_res"), found);
}

TEST_F(ServedUpdateTest, ABrokenDownloadContinuesWhereItStopped) {
    // Noise keeps the archive at about 300,000 bytes, so a cut after 100,000 falls inside the
    // file.
    const std::string large = noise(300'000);
    offer("7", zipOf({{"large.bin", large}}));
    server.world()->package.cutAfter = 100'000;
    EXPECT_EQ(update(30), kLeft);
    server.world()->package.cutAfter = 100'000;
    EXPECT_EQ(update(), kInstalled);
    EXPECT_EQ(ReadFileData(home + "/q9_new_res/large.bin"), large);
    // percents[0] is the 0 set by update(), so percents[1] is the first progress this second
    // updater reports.
    EXPECT_GE(percents[1], 30) << "what came before the player left counts";
    EXPECT_TRUE(std::ranges::is_sorted(percents));
}

TEST_F(ServedUpdateTest, ABrokenDownloadBeginsAnewIfTheServerCannotResume) {
    offer("7", zipOf({{"large.bin", noise(300'000)}}));
    server.world()->package.cannotResume = true;
    server.world()->package.cutAfter = 100'000;
    EXPECT_EQ(update(), kInstalled);
    // A wrong restart would leave the first part in front of the complete file, which this
    // comparison would show.
    EXPECT_EQ(ReadFileData(home + "/q9_new_res/large.bin"), noise(300'000));
}

TEST_F(ServedUpdateTest, AFullDiskIsReportedAndCostsNoDownload) {
    // The same half archive counts as kFailed in the test of bad packages. Here the low number of
    // free bytes makes it kDiskFull.
    offer("7", good.substr(0, good.size() / 2));  // stands for an archive that couldn't be written whole
    const auto freeBytes = std::exchange(ResourceUpdater::freeBytes, [] { return 1000; });
    EXPECT_EQ(update(), kDiskFull);
    EXPECT_EQ(contents(home + "/q9_new_res"), before);
    EXPECT_FALSE(fs::exists(home + "/q9_next_res"));
    // The download folder stays after a full disk, unlike after a finished update.
    EXPECT_TRUE(fs::exists(home + "/tmpdir"));
    ResourceUpdater::freeBytes = freeBytes;
    offer("7", good);
    EXPECT_EQ(update(), kInstalled);
}

TEST_F(ServedUpdateTest, AnyVersionCanBeFollowedByAnother) {
    // Unescaped in an address, "%41" would turn into "A", "&v=8" would start another parameter and
    // "#" would cut off the rest. The next check finds nothing new just if the version returns
    // unchanged.
    offer("7 \"%41&v=8#\xC3\xA9", good);
    EXPECT_EQ(update(), kInstalled);
    offer("", "");  // without a package, the service names the installed version as the newest
    EXPECT_EQ(update(), kNothingNew);
    engine::writeFile(home + "/q9_new_res/Res_Version.q9", noise(100'000));
    ResVersion::GetInstance()->LoadResVersionConfig(home + "/q9_new_res/Res_Version.q9");
    EXPECT_EQ(update(), kNothingNew) << "a damaged version file must not block the game";
}

TEST_F(ServedUpdateTest, ABadPackageLeavesEverythingAsItWas) {
    std::string damaged = zipOf({{"a", "Twenty letters and more, of which one will change"}});
    // A zip entry begins with a header of 30 bytes and the name, here one byte, so offset 70 lies
    // in the contents and the header stays intact.
    damaged[70] ^= 0x55;
    // The fourth package has a good file before the bad name: that file must not be installed
    // either.
    const std::pair<const char*, std::string> packages[] = {
        {"no archive", "hello"},
        {"cut in half", good.substr(0, good.size() / 2)},
        {"damaged", damaged},
        {"leaves its folder", zipOf({{"more/added.txt", "new"}, {"../outside.txt", "evil"}})},
        {"leaves it further down", zipOf({{"more/../../../outside.txt", "evil"}})},
        {"absolute name", zipOf({{home + "/outside.txt", "evil"}})},
        {"endless name", zipOf({{std::string(10'000, 'a'), "new"}})},
    };
    for (const auto& [what, package] : packages) {
        SCOPED_TRACE(what);
        offer("7", package);
        EXPECT_EQ(update(), kFailed);
        EXPECT_EQ(contents(home + "/q9_new_res"), before);
        // A refused version must not be recorded, or the next check would find nothing new.
        EXPECT_EQ(ResVersion::GetInstance()->getResVersion(), "");
        EXPECT_FALSE(fs::exists(home + "/outside.txt"));
    }
    offer("7", good);
    EXPECT_EQ(update(), kInstalled) << "another try must succeed";

    server.world()->webFailures["/version"] = 503;
    EXPECT_EQ(update(), kNotAnswered);
}

// Not a test of its own: the next test runs it in another process, and sets environment variables for the
// folder, the service, and the number of changes after which the process kills itself.
TEST_F(UpdateTest, DISABLED_UpdatesForAnother) {
    useHome(std::getenv("UPDATE_HOME"));
    useService(std::getenv("UPDATE_SERVICE"));
    // Set last, so that the preparation above uses up none of the changes.
    changesToLive = std::atoi(std::getenv("UPDATE_CHANGES"));
    update();
}

// Kills the update at each rename or removal.
TEST_F(ServedUpdateTest, AKilledUpdateLeavesTheOldOrTheNewResources) {
    offer("7", good);
    std::vector<bool> news;
    // As a raw wait status, SIGKILL reads as "killed by a signal", which lets the first pass
    // begin. The loop ends with the first child that exits by itself, because its update needed no
    // more changes than it was allowed.
    for (int changes = 0, status = SIGKILL; WIFSIGNALED(status); ++changes) {
        SCOPED_TRACE(changes);
        // The child before may have been killed halfway, so each pass rebuilds the old state.
        fs::remove_all(home);
        fs::create_directories(home + "/files");
        fs::create_directories(home + "/q9_new_res/deep");
        engine::writeFile(home + "/q9_new_res/kept.txt", "old");
        engine::writeFile(home + "/q9_new_res/deep/changed.txt", "old");
        const pid_t child = fork();
        if (child == 0) {
            unsetenv("GTEST_TOTAL_SHARDS");  // otherwise the child might skip its only test
            unsetenv("GTEST_SHARD_INDEX");
            setenv("UPDATE_HOME", home.c_str(), 1);
            setenv("UPDATE_SERVICE", server.webAddress().c_str(), 1);
            setenv("UPDATE_CHANGES", std::to_string(changes).c_str(), 1);
            // Starts this same program anew, so the update runs with fresh singletons and not in a
            // copy of the parent's memory.
            execl("/proc/self/exe", "update", "--gtest_also_run_disabled_tests",
                  "--gtest_filter=UpdateTest.DISABLED_UpdatesForAnother", "--gtest_brief=1", nullptr);
            // Reached just if execl() fails. Unlike exit(), it doesn't run the exit handlers
            // copied from the parent.
            _exit(1);
        }
        ASSERT_EQ(waitpid(child, &status, 0), child);
        // Comes before the checks because a killed child can't clear up its own work folders.
        ResourceUpdater::removeLeftovers();
        const std::vector<std::string> found = contents(home + "/q9_new_res");
        news.push_back(found == after);
        EXPECT_TRUE(news.back() || found == before) << testing::PrintToString(found);
        EXPECT_FALSE(fs::exists(home + "/q9_next_res") || fs::exists(home + "/q9_old_res"));
    }
    EXPECT_FALSE(news.front());
    EXPECT_TRUE(news.back());
    // false sorts before true: once some number of changes yields the new files, no larger number
    // may yield the old ones.
    EXPECT_TRUE(std::ranges::is_sorted(news));
}

}  // namespace
