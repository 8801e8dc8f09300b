// Checks the includes: each folder may include only itself and the folders that `kRooms` lists for it.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace {

struct Room {
    std::string folder;
    std::vector<std::string> uses;  // folders that it may include, besides itself
};
// A subfolder must come before the folder that contains it, since a file belongs to the first room that fits.
const std::vector<Room> kRooms = {
    {"engine/base/", {}},
    {"engine/", {"engine/base/"}},
    {"share/", {"engine/base/"}},
    {"Classes/net/", {"share/", "engine/base/"}},
    {"Classes/core/", {"Classes/net/", "share/", "engine/"}},
    {"Classes/ui/", {"Classes/core/", "Classes/net/", "share/", "engine/"}},
    {"Classes/battle/", {"Classes/ui/", "Classes/core/", "Classes/net/", "share/", "engine/"}},
    {"Classes/screens/",
     {"Classes/battle/", "Classes/ui/", "Classes/core/", "Classes/net/", "share/", "engine/"}},
    {"localserver/", {"Classes/net/", "share/", "engine/base/"}}};

std::string includedBy(const std::string& line) {
    constexpr std::string_view kBefore = "#include \"";
    return line.starts_with(kBefore) ? line.substr(kBefore.size(), line.rfind('"') - kBefore.size()) : "";
}

}  // namespace

TEST(Rooms, NoIncludePointsUpward) {
    int files = 0;
    for (const char* folder : {"engine", "share", "Classes", "localserver"})
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(SOURCE_FOLDER + std::string(folder))) {
            const std::string path = std::filesystem::relative(file.path(), SOURCE_FOLDER).generic_string();
            const auto room = std::ranges::find_if(
                kRooms, [&path](const Room& one) { return path.starts_with(one.folder); });
            if (!file.is_regular_file() || room == kRooms.end())
                continue;
            ++files;
            std::ifstream text(file.path());
            for (std::string line; std::getline(text, line);) {
                const std::string included = includedBy(line);
                const auto isIn = [&included](const std::string& one) { return included.starts_with(one); };
                EXPECT_TRUE(included.empty() || isIn(room->folder) || std::ranges::any_of(room->uses, isIn))
                    << path << " may not include " << included
                    << ": docs/house.md tells what each room may use";
            }
        }
    EXPECT_GT(files, 500);
}
