// Damaged table files, as a download may leave them: each loader refuses the file and keeps the old rows, or
// reads only valid rows.
#include <filesystem>
#include <random>

#include "engine/base/log.h"
#include "share/include/AllTables.h"
#include "share/include/LocaleConfig.h"
#include "share/include/client_res_config.h"
#include "tests/support/own_tables.h"

namespace {

// Feeds empty, shortened and altered contents to each loader in allTableFiles() and checks that
// the table took them or kept its bytes. load() writes the content to a file and judges the
// result, while damaged() and lacking() derive contents from a shipped file. The other two tests
// put a download folder before the shipped one in the search paths, so that its poorer files are
// found first. The constructor sets the paths and silences the log, and the destructor resets
// both.
class BadFilesTest : public OwnTablesTest {
protected:
    BadFilesTest() {
        engine::setSearchPaths({SOURCE_FOLDER "assets/config/"});
        engine::setLogSink([](engine::LogLevel, std::string_view) {});
    }
    ~BadFilesTest() override {
        engine::setLogSink({});
        engine::setSearchPaths({});
    }

    void load(const TableFile& file, const std::string& content) {
        ASSERT_TRUE(engine::writeFile(m_path, content));
        // A copy, because loading may change the bytes that file.bytes() refers to.
        const std::string before(file.bytes());
        EXPECT_TRUE(file.load(m_path) || before == file.bytes())
            << "a refused file must not change the table";
    }

    // Replaces a few values of the file.
    std::string damaged(std::string content) {
        constexpr std::string_view kValues[] = {"",    "-1",    "0",   "2147483647", "-99999999999", "nan",
                                                "1e9", "1,,-2", "((,", "%s%n",       "&#0;",         "<"};
        for (int i = 0; i < 8; ++i) {
            // The content must not be empty, as its size is the divisor. If no value follows the
            // random position, this round changes nothing.
            const std::size_t from = content.find("=\"", m_random() % content.size());
            // from + 2 skips the equals sign and the quote. In id="12", from is 2 and to is 6, so
            // 6 - 2 - 2 = 2 characters are replaced.
            const std::size_t to = from == std::string::npos ? from : content.find('"', from + 2);
            if (to != std::string::npos)
                content.replace(from + 2, to - from - 2, kValues[m_random() % std::size(kValues)]);
        }
        return content;
    }

    // Renames an attribute of one row: the loader finds it missing only after reading the rows above.
    std::string lacking(std::string content) {
        // Overwrites the last letter of a name: key="a" becomes ke_="a".
        if (const std::size_t value = content.find("=\"", m_random() % content.size());
            value != std::string::npos)
            content[value - 1] = '_';
        return content;
    }

    const std::string m_path = tableFile("");
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 m_random{7};
};

TEST_F(BadFilesTest, LeaveTheOldRowsOrSoundOnes) {
    std::size_t heard = 0;
    loadAllTables([&heard](std::size_t done, std::size_t) { heard = done; });
    // The last number reported must be the number of tables.
    EXPECT_EQ(heard, allTableFiles().size());
    for (const TableFile& file : allTableFiles()) {
        SCOPED_TRACE(file.name);
        const std::string path = engine::fullPath(file.name), good = engine::readFile(path).value_or("");
        // damaged() and lacking() divide by the size of this content.
        ASSERT_FALSE(good.empty());
        EXPECT_FALSE(file.load("nowhere.xml"));
        load(file, "");
        for (const std::size_t part : {1, 3, 5, 7})
            load(file, good.substr(0, good.size() * part / 8));
        for (int i = 0; i < 16; ++i) {
            load(file, damaged(good));
            load(file, lacking(good));
        }
        EXPECT_TRUE(file.load(path)) << "a good file heals the table";
    }
}

TEST_F(BadFilesTest, ADamagedDownloadIsReplacedByTheShippedFile) {
    const std::string downloads = testing::TempDir() + "downloads/";
    std::filesystem::create_directories(downloads);
    engine::setSearchPaths({downloads, SOURCE_FOLDER "assets/config/"});
    for (const TableFile& file : allTableFiles()) {
        // The empty file is found first and refused, so loadTable() has to go on to the shipped
        // one.
        ASSERT_TRUE(engine::writeFile(downloads + file.name, ""));
        EXPECT_TRUE(loadTable(file.name)) << file.name;
    }
    EXPECT_FALSE(GlobalConfig::GetInstance()->FindByKey("dynamic_res_url_8").empty());
    std::filesystem::remove_all(downloads);
}

// A downloaded table replaces the shipped one. If it lacks rows that the next update needs, these rows of the
// shipped table must stay.
TEST_F(BadFilesTest, ADownloadWithoutTheFirstRowsLeavesThemInPlace) {
    const std::string downloads = testing::TempDir() + "downloads/";
    std::filesystem::create_directories(downloads);
    // The file is well-formed but has a single row, so it is accepted and not refused like the
    // damaged ones.
    for (const char* name : {"global.xml", "chs.xml", "client_res_config.xml"})
        ASSERT_TRUE(engine::writeFile(downloads + name,
                                      R"(<rows><t key="EnterGame" value="Play" type="string"/></rows>)"));
    engine::setSearchPaths({downloads, SOURCE_FOLDER "assets/config/"});
    loadAllTables();
    const GlobalConfig& global = *GlobalConfig::GetInstance();
    EXPECT_NE(global.FindByKey("dynamic_res_url_8"), "");
    EXPECT_NE(global.FindByKey("serverlist_25"), "");
    EXPECT_EQ(global.FindByKeyAsInt("power_add_time"), 0) << "what is left out on purpose stays out";
    // The downloaded row wins over a shipped one with the same key.
    EXPECT_EQ(LocalizedText("EnterGame"), "Play");
    EXPECT_NE(LocalizedText("alertview_confirm"), "");
    EXPECT_NE(client_res_config::GetInstance()->FindByKey("select_the_server_slip_ccbi"), "");
    std::filesystem::remove_all(downloads);
}

}  // namespace
