// The boards of news and activities, and the question whether to connect again.
#include <chrono>
#include <thread>

#include "Classes/core/Lander.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/screens/settings/PageWords.h"
#include "engine/base/main_queue.h"
#include "localserver/World.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Opens a notice board, waits until its own download has ended, then shows `page` instead. An empty `page`
// stands for a failed download.
void show(int kind, const std::string& page) {
    noticeHooks().showNoticeBoard(engine::director().runningScene(), kind);
    while (shown<PageWords>().children().empty()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::runPostedWork();
    }
    shown<PageWords>().show(page.empty() ? LocalizedText("notice_unreachable") : wordsOfPage(page));
}

constexpr const char* kNews =
    "<h1>The gate opens again</h1><p>Friday, at sunset. The paint is dry now. We checked.</p><p>Bring a "
    "lantern, "
    "bring a friend, and come by before the music stops.</p>";

std::string longNews() {
    std::string page;
    for (int i = 0; i < 12; ++i)
        page += kNews;
    return page;
}

const Pictures kNotices{
    "notices",
    {{"news", SCENE_COVER, {}, 1, [] { show(0, kNews); }},
     {"welcome", SCENE_COVER, {}, 1, [] { show(0, World("assets/config/").notice); }},
     {"news_long", SCENE_COVER, {}, 1, [] { show(0, longNews()); }},
     {"unreachable", SCENE_COVER, {}, 1, [] { show(0, ""); }},
     {"activities", SCENE_HOME, [] { becomeSamplePlayer(); }, 1, [] { show(1, kNews); }},
     {"no_answer", SCENE_HOME, [] { becomeSamplePlayer(); }, 1, [] { g_lander.askToConnectAgain([] {}); }}}};

}  // namespace
