// Gives each run of a test program, and of the pictures, its own temporary folder, `testing::TempDir()`, so
// that runs don't disturb each other. The folder is removed when the run ends.
#include <signal.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <string>

namespace fs = std::filesystem;

namespace {

struct OwnFolder {
    const pid_t run = getpid();
    bool isOurs = false;
    const fs::path runs = fs::absolute(BUILD_FOLDER "runs"), own = runs / std::to_string(run) / "";
    std::error_code error;

    OwnFolder() {
        if (std::getenv("TEST_TMPDIR"))  // this process was started by another run, and shares its folder
            return;
        fs::remove_all(own, error);
        fs::create_directories(own, error);
        for (const auto& entry : fs::directory_iterator(runs, error)) {
            const int other = std::atoi(entry.path().filename().c_str());
            if (::kill(other, 0) != 0 && errno == ESRCH)  // that run has ended without removing its folder
                fs::remove_all(entry.path(), error);
        }
        ::setenv("TEST_TMPDIR", own.c_str(), 1);
        isOurs = true;
    }
    ~OwnFolder() {
        if (isOurs && getpid() == run)  // a forked child runs this destructor too
            fs::remove_all(own, error);
    }
} ownFolder;

}  // namespace
