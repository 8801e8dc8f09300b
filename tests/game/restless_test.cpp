// A random player taps, drags and types on any screen, goes back, loses the connection, leaves the game and
// returns; at times the server answers late. Whenever no request is open and no battle plays, client and
// server must agree on what he owns. The test finds by itself what can be tapped, so it covers new screens
// too.
//     STEPS=100000 SEED=3 build/test/tests/game_tests --gtest_filter='Restless*'
#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <random>
#include <ranges>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/Lander.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/application.h"
#include "engine/base/random.h"
#include "engine/table_view.h"
#include "engine/window.h"
#include "localserver/Events.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"
#include "tests/support/warm_spring.h"

extern "C" void __sanitizer_set_death_callback(void (*callback)()) __attribute__((weak));

namespace {

int setting(const char* name, int otherwise) {
    const char* const value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

// Keeps the last steps and prints them after a failure, a crash or a hang.
class Diary {
public:
    Diary() {
        latest = this;
        std::signal(SIGABRT, [](int) {  // a crash in the Java virtual machine ends in this signal
            latest ? latest->tell() : void();
            std::signal(SIGABRT, SIG_DFL);
            std::abort();
        });
        if (__sanitizer_set_death_callback)
            __sanitizer_set_death_callback([] { latest ? latest->tell() : void(); });
        m_watch = std::jthread([this](const std::stop_token& stop) { watch(stop); });
    }
    ~Diary() {
        m_watch = {};
        std::signal(SIGABRT, SIG_DFL);
        latest = nullptr;
    }
    void write(std::string line) { m_lines[m_count++ % kKept] = std::move(line); }
    void tell() const {
        std::fprintf(stderr, "The last steps:\n");
        for (unsigned i = m_count > kKept ? m_count - kKept : 0; i < m_count; ++i)
            std::fprintf(stderr, "  %s\n", m_lines[i % kKept].c_str());
    }

private:
    static constexpr unsigned kKept = 40;
    static constexpr int kPatience = 60;  // seconds for one step
    static inline Diary* latest = nullptr;

    void watch(const std::stop_token& stop) const {
        unsigned seen = 0;
        for (int same = 0; !stop.stop_requested();
             std::this_thread::sleep_for(std::chrono::milliseconds(100))) {
            same = seen == m_count ? same + 1 : 0;
            seen = m_count;
            if (same > kPatience * 10) {
                std::fprintf(stderr, "The game hangs. ");
                std::abort();
            }
        }
    }
    std::array<std::string, kKept> m_lines;
    std::atomic<unsigned> m_count = 0;
    std::jthread m_watch;
};

class RestlessTest : public GameTest {
protected:
    RestlessTest() { engine::seedRandom(static_cast<unsigned>(m_seed)); }

    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }

    int number(int end) { return static_cast<int>(m_random() % static_cast<unsigned>(end)); }

    void playOn(int frames) {
        for (int i = 0; i < frames; ++i) {
            // Waits for the server, so that a seed always plays the same game.
            const bool hasAllAnswers = server.settle();
            engine::director().frame(1.0 / 60);
            m_isQuiet = hasAllAnswers && SocketClient::GetInstance()->questions().size() == 0;
            watchCovers();
            // Web services need real time to answer, but the test plays frames faster than that.
            if (m_covered > 600 || (i == 0 && scene() == SCENE_COVER))
                std::this_thread::sleep_for(std::chrono::milliseconds(4));
        }
    }
    // Now and then switches between a fast network and a slow one, whose answers arrive 0 to 5 seconds late.
    void changeNetwork() {
        if (number(25) == 0)
            m_isSlow = !m_isSlow;
        server.delayAnswers(std::chrono::milliseconds(m_isSlow ? number(5001) : 0));
    }

    // --- what can be tapped: nodes that listen to touches, and rows of lists; those on top are chosen more
    // often
    struct Place {
        engine::Point point;
        std::string name;
    };
    static bool isInSight(const engine::Node& node, engine::Point point) {
        for (const engine::Node* at = &node; at; at = at->parent())
            if (at->clips() && !at->clip().contains(at->fromWorld(point)))
                return false;
        return engine::Rect(engine::Point{}, engine::director().designSize()).contains(point);
    }
    std::optional<Place> somethingToTap() {
        std::vector<Place> places;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            const auto* button = dynamic_cast<engine::ControlButton*>(&node);
            const bool isWhole = node.contentSize() == engine::director().designSize();
            if (!(node.listensToTouches() || dynamic_cast<engine::TableCell*>(&node)) || isWhole ||
                node.isList() || (button && !button->isEnabled()))
                return;
            const engine::Point centre = fingers::centreOf(node);
            if (isInSight(node, centre))
                places.push_back({centre, button ? button->title() : "a row"});
        });
        if (places.empty())
            return {};
        const int count = static_cast<int>(places.size());
        const auto any = [&]() -> const Place& {
            return places[static_cast<std::size_t>(std::max(number(count), number(count)))];
        };
        // Prefers the place that is the fewest taps away from something untried, to reach all screens.
        const auto boredom = [this](const Place& place) { return boredomOf(place); };
        if (m_tried)
            *std::exchange(m_tried, nullptr) = 1 + std::ranges::min(places | std::views::transform(boredom));
        const Place* chosen = &any();
        if (number(3) != 0)
            for (const Place& other : places)
                if (boredomOf(other) <= boredomOf(*chosen))
                    chosen = &other;
        m_tried = &boredomOf(*chosen);
        return *chosen;
    }
    int& boredomOf(const Place& place) {
        return m_boredom[{scene(), place.name, static_cast<int>(place.point.x + place.point.y) / 50}];
    }
    engine::Point anywhere() { return {static_cast<float>(number(640)), static_cast<float>(number(1136))}; }

    // --- the player's actions
    void tapSomething() {
        engine::ControlButton* const enter = button(LocalizedText("EnterGame"));
        if (enter && number(2) == 0)  // the title has little to test
            return tapAt(fingers::centreOf(*enter), "the way in");
        const std::optional<Place> place = somethingToTap();
        if (place)
            tapAt(place->point, place->name);
        else
            tapAt(anywhere(), "anything");
    }
    void tapAt(engine::Point point, const std::string& name) {
        note(engine::formatText("taps \"%s\" at %d %d", name, static_cast<int>(point.x),
                                static_cast<int>(point.y)));
        if (number(4) != 0)
            fingers::tap(point);
        else
            tapTwice(point);
    }
    // A double tap. Its second tap must not reach anything that has appeared since the first tap, and must
    // not send a second order.
    void tapTwice(engine::Point point) {
        struct Press {
            engine::Ref<engine::Node> taker;
            std::string look;
            bool hasOrdered;
        };
        const auto press = [point] {
            fingers::down(point);
            const engine::Ref<engine::Node> taker(
                const_cast<engine::Node*>(engine::director().touches().claimerOf(0)));
            const std::string look = lookOf(taker);
            const int before = latestOrder();
            fingers::frame();
            fingers::up(point);
            const bool hasOrdered = latestOrder() > before;
            fingers::frame();
            return Press{taker, look, hasOrdered};
        };
        fingers::look();
        const auto seen = engine::director().touches().handlersAt(point);
        const Press first = press();
        playOn(7 + number(12));  // 120 to 300 ms
        const Press second = press();
        // If the first tap met a wait cover, the second may reach the page that was visible below it.
        const bool hasWaited = dynamic_cast<const WaitProgress*>(first.taker.get());
        EXPECT_TRUE(!second.taker || hasWaited || second.look == first.look ||
                    std::ranges::find(seen, second.taker) != seen.end())
            << second.look << " by the second tap of a double tap on " << first.look;
        EXPECT_FALSE(first.hasOrdered && second.hasOrdered)
            << "a double tap has sent two orders at " << first.look;
    }
    static std::string lookOf(const engine::Node* node) {
        const auto* const button = dynamic_cast<const engine::ControlButton*>(node);
        return !button ? engine::formatText("%s", node ? typeid(*node).name() : "nothing")
                       : engine::formatText(
                             "\"%s\" %d", button->title(),
                             button->background() ? static_cast<int>(button->background()->look()) : 0);
    }
    static engine::ControlButton* pressedButton() {
        engine::ControlButton* found = nullptr;
        sight::visit(*engine::director().runningScene(), [&found](engine::Node& node) {
            auto* const button = dynamic_cast<engine::ControlButton*>(&node);
            if (button && button->isPressed())
                found = button;
        });
        return found;
    }
    // The topmost button at a point, even if it has just appeared and ignores taps for a moment.
    static engine::ControlButton* buttonAt(engine::Point point) {
        for (const auto& node : engine::director().touches().handlersAt(point))
            if (auto* const button = dynamic_cast<engine::ControlButton*>(node.get());
                button && button->wantsTouches() && fingers::seenOf(*button).contains(point))
                return button;
        return nullptr;
    }
    // Taps the same place every half second. Only the button that is there before the first tap may cost
    // something: the taps aren't meant for buttons that appear later.
    void insist() {
        const std::optional<Place> place = somethingToTap();
        const auto he = static_cast<std::uint32_t>(g_my_player_info.playerId);
        // Under a wait cover, the taps would reach no button.
        if (!place || sight::find<WaitProgress>() || !server.world()->find(he))
            return tapSomething();
        note(engine::formatText("insists on \"%s\" at %d %d", place->name, static_cast<int>(place->point.x),
                                static_cast<int>(place->point.y)));
        const auto nameOf = [](const engine::ControlButton* button) {
            return button ? engine::formatText("%d \"%s\" %d", scene(), button->title(),
                                               static_cast<int>(fingers::centreOf(*button).y))
                          : "";
        };
        const std::string first = nameOf(buttonAt(place->point));
        for (int i = 0; i < 8; ++i) {
            fingers::down(place->point);
            const std::string pressed = nameOf(pressedButton());
            for (int frame = 0; frame < 5; ++frame)
                fingers::frame();
            const std::vector<std::int64_t> owned = wealthOf(he);
            const int before = latestOrder();
            fingers::up(place->point);
            fingers::frame();
            const bool hasOrdered = latestOrder() > before;
            playOn(24);
            if (!hasOrdered || pressed == first)
                continue;
            const std::vector<std::int64_t> left = wealthOf(he);
            for (std::size_t k = 0; k < owned.size(); ++k)
                EXPECT_GE(left[k], owned[k])
                    << "repeated taps have paid at " << pressed << " after " << first;
        }
    }
    static int latestOrder() {
        int latest = 0;
        for (const Question& question : SocketClient::GetInstance()->questions().all())
            if (question.isOrder)
                latest = std::max(latest, question.ticket);
        return latest;
    }
    std::vector<std::int64_t> wealthOf(std::uint32_t id) {
        const auto world = server.world();
        const Player& player = *world->find(id);
        const MyPlayerInfo& info = player.info;
        std::int64_t items = 0;
        for (const auto& item : player.items)
            items += item.second;
        return {info.gold,  info.gems, info.friendPoints,        info.honor,
                info.power, items,     std::ssize(player.cards), std::ssize(player.equips)};
    }
    // Taps two things at once. If the first opens a page, the second finger is still down on the old page.
    void tapTwoThings() {
        const std::optional<Place> first = somethingToTap(), second = somethingToTap();
        if (!first || !second)
            return tapSomething();
        note(engine::formatText("taps \"%s\" and \"%s\" at once", first->name, second->name));
        fingers::down(first->point);
        fingers::down(second->point, 1);
        fingers::frame();
        fingers::up(first->point);
        fingers::up(second->point, 1);
        fingers::frame();
    }
    void drag() {
        const engine::Point from = anywhere(), to = anywhere();
        note(engine::formatText("drags from %d %d to %d %d", static_cast<int>(from.x),
                                static_cast<int>(from.y), static_cast<int>(to.x), static_cast<int>(to.y)));
        fingers::drag(fingers::Path{from, to}, 0.1 * (1 + number(4)), number(2) == 0);
    }
    void type() {
        engine::KeyboardUser* const field = engine::keyboardUser();
        if (!field)
            return tapSomething();
        static const char* const kTexts[] = {"Ann",
                                             "7",
                                             " ",
                                             "\xE9\x9D\x92\xE9\xBE\x99",
                                             "\xF0\x9F\x98\x80",
                                             "%s%d",
                                             "\n",
                                             "Bartholomew the Undaunted"};
        const std::string text = kTexts[number(std::size(kTexts))];
        note("types " + text);
        if (number(4) == 0)
            field->deleteBackward();
        else
            field->insertText(text);
    }
    // Taps one of the two places at the upper left where pages have their "back" button.
    void goBack() { tapAt(number(2) ? engine::Point{52, 1088} : engine::Point{52, 954}, "back"); }

    void loseConnection() {
        static constexpr const char* kHow[] = {"lost",    "cut",     "rubbish", "ended",     "refused",
                                               "doubled", "unheard", "silence", "overtaken", "a phone call"};
        constexpr int kMishaps = std::size(kHow);
        const int how = number(kMishaps + 2);
        if (how < kMishaps) {
            note(engine::formatText("gets an answer that is %s", kHow[how]));
            const auto mishap = static_cast<Mishap>(how);
            if (mishap == Mishap::lost || mishap == Mishap::overtaken)
                m_silenceEnds = m_step + 40;  // then `step` hangs up: a new login brings what was missed
            return server.befall(mishap);
        }
        const bool isLong = how > kMishaps;
        note(isLong ? "has no network for a while" : "loses the connection");
        server.refuseConnections(isLong);
        server.hangUp();
        if (isLong)
            m_networkComes = m_step + 5;
    }
    void leave() {
        if (number(2) == 0) {
            note("logs out");
            return Logout();
        }
        note("looks at another application");
        engine::enterBackground();
        frame();
        engine::enterForeground();
    }

    // Opens one of the pages that random taps rarely reach: the least visited.
    void openSomePage() {
        static constexpr SCENE_ID kDeep[] = {SCENE_PUB_ACTIVITY,     SCENE_HOT_TODAY,  SCENE_HALLOWEEN,
                                             SCENE_LOTTERY_GEM,      SCENE_EQUIP_SELL, SCENE_EQUIP_PAPERS,
                                             SCENE_EQUIP_SKILLS,     SCENE_MAIL,       SCENE_ACTIVITIES,
                                             SCENE_CAMP_WAR_ENTRANCE};
        const SCENE_ID page =
            *std::ranges::min_element(kDeep, {}, [this](SCENE_ID id) { return m_stepsOn[id]; });
        note(engine::formatText("opens screen %d", page));
        JumpScene(page);
    }

    void step() {
        ++m_step;
        changeNetwork();
        if (m_step == m_silenceEnds)
            server.hangUp();
        if (m_step == m_networkComes)
            server.refuseConnections(false);
        const int dice = number(100);
        if (scene() == SCENE_HOME && isNothingOpen() && !sight::find<PopBox>() && number(4) == 0)
            openSomePage();
        else if (dice < 3)
            insist();
        else if (dice < 66)
            tapSomething();
        else if (dice < 72)
            tapTwoThings();
        else if (dice < 76)
            tapAt(anywhere(), "anywhere");
        else if (dice < 84)
            drag();
        else if (dice < 90)
            type();
        else if (dice < 94)
            goBack();
        else if (dice < 96 && m_hasTrouble)
            loseConnection();
        else if (dice == 96 && m_hasTrouble)
            leave();
        else
            note("waits");
        playOn(dice < 97 ? 5 + number(40) : 300);
        ++m_stepsOn[scene()];
    }
    void note(const std::string& what) {
        m_diary.write(engine::formatText("%d. on screen %d he %s", m_step, scene(), what));
    }

    // --- always checked: a wait cover is removed in time, or a box over it says what is wrong
    void watchCovers() {
        const int longest = 60 * std::max(25, g_lander.patience() + 5);  // frames
        engine::Node& scene = *engine::director().runningScene();
        const bool isCovered = sight::count<WaitProgress>(scene) > 0 && sight::count<PopBox>(scene) == 0;
        m_covered = isCovered ? m_covered + 1 : 0;
        if (m_covered == longest)
            ADD_FAILURE() << "the screen has been covered for " << longest / 60 << " seconds";
    }

    // --- possessions, as the client and as the server know them
    // The server books a battle's rewards at once, the client only when the battle has played. So possessions
    // aren't compared while a battle is watched.
    static bool watchesBattle() {
        constexpr SCENE_ID kRoad[] = {SCENE_PVE_BATTLE,      SCENE_PVP_BATTLE, SCENE_REPLAY, SCENE_BATTLE_WIN,
                                      SCENE_PVP_BATTLE_OVER, SCENE_LEVEL_UP,   SCENE_REWARD};
        return std::ranges::find(kRoad, scene()) != std::end(kRoad);
    }
    static std::string allOf(const Player& player) {
        const MyPlayerInfo& info = player.info;
        std::string text = engine::formatText("level %d, exp %d, honor %d, friends %d, vip %d, bags %d %d, ",
                                              info.level, info.exp, info.honor, info.friendPoints,
                                              info.vipExp, info.cardBagSize, info.equipBagSize) +
                           textOf(player);
        for (const auto& [type, team] : player.teams) {
            text += engine::formatText(" | team %d led by %d", type, team.leaderCardId);
            for (const CardEquips& member : team.members) {
                text += engine::formatText(", %d", member.cardId);
                for (const std::uint32_t equip : member.equips.equipIds)
                    text += equip != 0 ? engine::formatText("+%d", equip) : "";
            }
        }
        // One line for each thing, so that a failure's output shows the difference.
        for (const std::string_view end : {", ", " | "})
            for (std::size_t at = 0; (at = text.find(end, at)) != std::string::npos; ++at)
                text.replace(at, end.size(), "\n");
        return text;
    }
    bool isNothingOpen() const {
        return SocketClient::GetInstance()->isConnectToServer() && g_lander.getLoginState() && m_isQuiet &&
               m_step >= m_silenceEnds && !watchesBattle() && !sight::find<WaitProgress>();
    }
    void expectSamePossessions() {
        for (int tries = 0; tries < 3; ++tries) {  // a payment's message may still be on its way
            if (!isNothingOpen() || whatTheClientKnows() == whatTheServerKnows())
                return;
            playOn(3);
        }
        if (isNothingOpen()) {
            EXPECT_EQ(whatTheClientKnows(), whatTheServerKnows());
        }
    }
    static std::string whatTheClientKnows() {
        Player his = asTheClientKnows();
        for (const e_TeamType type : {TEAM_PVE, TEAM_PVP})
            if (const OneTeam* const team = g_team_manager.getTeamByType(type))
                his.teams[type] = *team;
        return allOf(his);
    }
    std::string whatTheServerKnows() {
        const auto world = server.world();
        const Player* const player = world->find(g_my_player_info.playerId);
        return allOf(player ? *player : Player());
    }
    // Restores the network, enters the game and confirms all boxes until the home page is open.
    bool comeHome() {
        server.refuseConnections(false);
        server.delayAnswers({});
        const auto isHome = [] {
            return scene() == SCENE_HOME && SocketClient::GetInstance()->isConnectToServer();
        };
        const auto getOn = [this] {
            for (const char* title : {"EnterGame", "alertview_confirm"})
                if (engine::ControlButton* const found = button(LocalizedText(title)))
                    fingers::tap(*found);
            playOn(60);
        };
        const bool isThere = stepUntil(isHome, getOn);
        playOn(120);
        return isThere && isHome();
    }

    // Gives the player so much that he can buy anything.
    void enrich() {
        {
            const auto world = server.world();
            Player& player = *world->find(g_my_player_info.playerId);
            player.info.gold = 50'000'000;
            player.info.gems = player.info.honor = player.info.friendPoints = 500'000;
            player.info.vipExp = 3000;
            player.info.power = 5;
            player.own.of<MissedPower>().points = 60;
        }
        warmTheSpring(server);
        quit();
        start();
        ASSERT_TRUE(comeHome());
    }

    const int m_seed = setting("SEED", 7);
    std::mt19937 m_random{static_cast<unsigned>(m_seed)};
    Diary m_diary;
    bool m_hasTrouble = false, m_isSlow = false;
    bool m_isQuiet = true;  // no request is open, and the client has handled all messages
    // For each place: how many known taps lie between it and something untried.
    std::map<std::tuple<SCENE_ID, std::string, int>, int> m_boredom;
    int* m_tried = nullptr;  // the entry of `m_boredom` for the last tap
    std::map<SCENE_ID, int> m_stepsOn;
    int m_step = 0, m_networkComes = 0, m_silenceEnds = 0, m_covered = 0;
};

TEST_F(RestlessTest, ClientAndServerAgreeWhateverThePlayerDoes) {
    const int steps = setting("STEPS", 300);
    server.world()->everybodyIsKnown = true;
    start();
    ASSERT_TRUE(comeHome());
    enrich();
    // In the first half the connection is only slow at times; in the second half it also fails.
    while (m_step < steps / 2 && !HasFailure()) {
        step();
        expectSamePossessions();
    }
    m_hasTrouble = true;
    while (m_step < steps && !HasFailure()) {
        step();
        expectSamePossessions();
    }
    quit();
    start();
    EXPECT_TRUE(comeHome());
    expectSamePossessions();
    if (HasFailure())
        m_diary.tell();
}

}  // namespace
