// Settings, messages by name, HTTP requests, sounds without a device, and the application's start and end.
#include <curl/curl.h>
#include <httplib.h>

#include <cmath>
#include <filesystem>
#include <thread>

#include "engine/application.h"
#include "engine/audio.h"
#include "engine/base/files.h"
#include "engine/http.h"
#include "engine/notifications.h"
#include "engine/settings.h"
#include "engine/sound_output.h"
#include "tests/support/patience.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

struct ServicesTest : StageTest {
    std::string folder = testing::TempDir() + "services_test/";
    ServicesTest() {
        // Files of an earlier run would otherwise be read as if this test had written them.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
    }
};

}  // namespace

TEST_F(ServicesTest, SettingsKeepTheirValuesAndReadAnyText) {
    const std::string path = folder + "settings.xml";
    Settings first(openSettingsFile(path));
    first.setBool("music", true);
    first.setInteger("server", -3);
    first.setDouble("volume", 0.5);
    // The signs < and & have a meaning in XML and the last three bytes are one UTF-8 character, so
    // this text returns unchanged only if it is escaped and read back properly.
    first.setText("name", "<Ann & \xE4\xB8\xAD>");
    first.setText("odd", "12abc");
    // Reads the file while "first" still lives and without asking it to save, so the setters must
    // have written their values already.
    Settings again(openSettingsFile(path));
    EXPECT_TRUE(again.getBool("music"));
    EXPECT_EQ(again.getInteger("server"), -3);
    // A number is kept as text with six decimals, so 0.5 reads as "0.500000".
    EXPECT_EQ(again.getText("volume"), "0.500000");
    EXPECT_EQ(again.getText("name"), "<Ann & \xE4\xB8\xAD>");
    // Reading a number stops at the first character that doesn't belong to it: "12abc" gives 12.
    EXPECT_EQ(again.getInteger("odd"), 12);
    // The default is for absent keys. This key exists and its text doesn't mean true, so the
    // result is false in spite of the default.
    EXPECT_FALSE(again.getBool("odd", true));
    EXPECT_EQ(again.getInteger("absent", 7), 7);
    // With the file gone, a write would show by bringing it back.
    std::filesystem::remove(path);
    again.setInteger("server", -3);
    EXPECT_FALSE(fileExists(path)) << "an unchanged value must not be written again";
    // A file that breaks off within a value must give the default, and not fail or read "fal" as
    // false.
    writeFile(path, "<userDefaultRoot><music>fal");
    EXPECT_TRUE(Settings(openSettingsFile(path)).getBool("music", true));
}

TEST_F(ServicesTest, MessagesReachOnlyCurrentListeners) {
    auto node = create<Node>(), other = create<Node>();
    int heard = 0;
    // The amounts 1, 10 and 100 tell from the sum who has heard a message: 11 means the first two,
    // but not the listener to "weather".
    listenTo("news", node, [&] { heard += 1; });
    listenTo("news", other, [&] { heard += 10; });
    listenTo("weather", other, [&] { heard += 100; });
    post("news");
    EXPECT_EQ(heard, 11);
    // Gives up the last reference, and destroyDropped then carries out the destruction. After that
    // only "other" may add its 10, which makes 21.
    node = nullptr;
    destroyDropped();
    post("news");
    EXPECT_EQ(heard, 21);
}

TEST_F(ServicesTest, AnswersComeInALaterFrameAndKeepTheirReceiverAlive) {
    httplib::Server server;
    server.Get("/list", [](const httplib::Request&, httplib::Response& response) {
        response.set_content("ok", "text/plain");
    });
    // Holds back the answer to "/silent" until the test has its other four. It is atomic because
    // the server reads it on another thread.
    std::atomic<bool> ended = false;
    server.Get("/silent", [&](const httplib::Request&, httplib::Response&) {
        while (!ended)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    // The port is bound before the thread starts, so its number is known for the addresses and no
    // request can come too early.
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });
    const std::string base = "http://127.0.0.1:" + std::to_string(port);

    // This request gets no answer until the requests below have theirs: it must not delay them.
    httpGet(base + "/silent", nullptr, [](const HttpAnswer&) {});
    std::vector<HttpAnswer> answers(4);
    // A plain int is enough, because the answers are handed over within director().frame, on this
    // thread.
    int answered = 0;
    auto screen = create<Node>();
    // Tells whether the screen still lives without keeping it alive itself.
    const Weak<Node> watch(screen);
    // The last address must fail although such a file may exist: a request must not read local
    // files.
    const std::string addresses[] = {base + "/list", base + "/none", "", "file:///etc/hosts"};
    for (std::size_t i = 0; i < answers.size(); ++i)
        httpGet(addresses[i], screen, [&, i](const HttpAnswer& answer) {
            EXPECT_TRUE(watch);
            answers[i] = answer;
            ++answered;
        });
    screen = nullptr;  // as when the player leaves the screen
    stepUntil([&answered] { return answered == 4; }, [] { director().frame(0.01); });
    // Must come before stop and join. Until then the handler of "/silent" keeps looping, and join
    // would wait for it without end.
    ended = true;
    server.stop();
    thread.join();
    ASSERT_EQ(answered, 4);
    EXPECT_TRUE(answers[0].succeeded);
    EXPECT_EQ(answers[0].body, "ok");
    EXPECT_EQ(answers[1].status, 404);
    // A 404 has a status and yet counts as a failure, with an error text like the requests that
    // never reach a server.
    for (int i = 1; i < 4; ++i) {
        EXPECT_FALSE(answers[i].succeeded);
        EXPECT_FALSE(answers[i].error.empty());
    }
    // The requests held the screen until their answers were given. One more frame lets it go.
    director().frame(0.01);
    EXPECT_FALSE(watch);
}

// A self-signed certificate for a test's server.
struct Certificate {
    EVP_PKEY* const key = EVP_EC_gen("P-256");
    X509* const text = X509_new();
    Certificate() {
        // Valid from now on for 3600 seconds. The signature covers these fields and the key, so
        // X509_sign has to come last.
        X509_gmtime_adj(X509_getm_notBefore(text), 0);
        X509_gmtime_adj(X509_getm_notAfter(text), 3600);
        X509_set_pubkey(text, key);
        X509_sign(text, key, EVP_sha256());
    }
    ~Certificate() {
        X509_free(text);
        EVP_PKEY_free(key);
    }
};

TEST(RedirectTest, IsRefusedFromHttpsToHttp) {
    // Declared before the server, so it is freed after the server is gone.
    const Certificate certificate;
    httplib::SSLServer server(certificate.text, certificate.key);
    ASSERT_TRUE(server.is_valid());
    // Both redirects lead to this one port, so it must be bound before their targets are put
    // together.
    const std::string here = "127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    server.Get("/end", [](const httplib::Request&, httplib::Response&) {});
    for (const std::string scheme : {"http", "https"})
        server.Get("/to_" + scheme, [target = scheme + "://" + here + "/end"](const httplib::Request&,
                                                                              httplib::Response& response) {
            response.set_redirect(target);
        });
    std::thread thread([&] { server.listen_after_bind(); });
    // Uses curl directly, so that its exact result can be compared. What is tested is the setup
    // that setAddress gives to the request.
    const auto fetch = [&here](const std::string& path) {
        CURL* const request = curl_easy_init();
        setAddress(request, "https://" + here + path);
        // The certificate is self-signed and names no host. With these checks on, curl would stop
        // before it saw any redirect.
        curl_easy_setopt(request, CURLOPT_SSL_VERIFYPEER, 0L);
        curl_easy_setopt(request, CURLOPT_SSL_VERIFYHOST, 0L);
        const CURLcode result = curl_easy_perform(request);
        curl_easy_cleanup(request);
        return result;
    };
    // If redirects weren't followed at all, both requests would end with CURLE_OK. The pair shows
    // that the change to http is what gets refused, before any connection is tried.
    EXPECT_EQ(fetch("/to_https"), CURLE_OK);
    EXPECT_EQ(fetch("/to_http"), CURLE_UNSUPPORTED_PROTOCOL);
    server.stop();
    thread.join();
}

TEST_F(ServicesTest, MissingSoundsAreSilentAndVolumesStayInRange) {
    // Chooses SDL's driver without a device, before this test first asks for audio().
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    audio().setMusicVolume(3);
    EXPECT_EQ(audio().musicVolume(), 1);
    audio().playMusic("no_such_music.wav");
    EXPECT_FALSE(audio().isMusicPlaying());
    // 0 stands for an effect that doesn't play. Real ones get a number above 0, as below.
    EXPECT_EQ(audio().playEffect("no_such_sound.wav"), 0);
    audio().stopEffect(99);
    // A sound file with 23 milliseconds of silence.
    std::string wav(
        "RIFF\x24\x08\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x44\xAC\0\0\x88\x58\1\0\2\0\x10\0data\0\x08\0\0", 44);
    // A header of 44 bytes and then 2048 bytes of samples, all zero.
    wav.resize(44 + 2048, '\0');
    writeFile(folder + "quiet.wav", wav);
    const int id = audio().playEffect(folder + "quiet.wav", true);
    EXPECT_GT(id, 0);
    audio().preloadMusic(folder + "quiet.wav");
    EXPECT_FALSE(audio().isMusicPlaying());
    // With the file renamed, the music can only come from what preloadMusic has kept.
    std::filesystem::rename(folder + "quiet.wav", folder + "gone.wav");
    audio().playMusic(folder + "quiet.wav");
    EXPECT_TRUE(audio().isMusicPlaying());
    audio().pauseMusic();
    EXPECT_FALSE(audio().isMusicPlaying());
    // Each entry is a place in the header and what is wrong with the sound once that byte is zero.
    const std::pair<std::size_t, const char*> damages[] = {
        {25, "a sample a second: 90 MB of silence"}, {22, "no channel"}, {32, "no bytes"}, {34, "no bits"}};
    for (const auto& [at, what] : damages) {
        // Starts from the intact sound each time, so the damages don't add up.
        std::string damaged = wav;
        damaged[at] = 0;
        writeFile(folder + "damaged.wav", damaged);
        EXPECT_EQ(audio().playEffect(folder + "damaged.wav"), 0) << what;
        audio().playMusic(folder + "damaged.wav");
        EXPECT_FALSE(audio().isMusicPlaying()) << what;
        audio().stopMusic();
    }
    // After the end, the question whether music plays must still have an answer.
    audio().end();
    EXPECT_FALSE(audio().isMusicPlaying());
}

TEST(SoundOutput, LoudSoundsAreNotClippedAndStoppedOnesFade) {
    SoundOutput output;
    int frame = 0;
    std::vector<float> samples;
    // Plays the next buffer of a sine. Returns the largest step between two samples, and the loudest sample.
    const auto play = [&](float volume) {
        // The last sample of the buffer before, so that a jump between two buffers counts as a
        // step too.
        const float last = samples.empty() ? 0 : samples.back();
        samples.resize(2048);
        for (std::size_t i = 0; i < samples.size(); ++i)
            samples[i] = volume * std::sin(0.06f * static_cast<float>(frame + static_cast<int>(i / 2)));
        // The next buffer goes on where this one ends, so the sine has no jump of its own. 2048
        // samples are 1024 for each of two channels.
        frame += 1024;
        output.process(samples);
        float step = std::abs(samples[1] - last), peak = 0;
        // Both channels get the same sine, so it is enough to look at the second one, at the odd
        // places.
        for (std::size_t i = 3; i < samples.size(); i += 2) {
            step = std::max(step, std::abs(samples[i] - samples[i - 2]));
            peak = std::max(peak, std::abs(samples[i]));
        }
        return std::pair(step, peak);
    };
    EXPECT_NEAR(play(0.8f).second, 0.8f, 0.001f);
    EXPECT_LE(play(2.4f).second, 1);
    // By now the loudness has settled: 2.4 comes out as 0.95, about 0.4 times as loud. Mere
    // clipping would give flat tops at 1 instead of the sine that is checked next.
    play(2.4f);
    for (std::size_t i = 0; i < samples.size(); ++i)  // softer, but still a sine
        ASSERT_NEAR(samples[i], 0.95f * std::sin(0.06f * static_cast<float>(frame - 1024 + int(i / 2))),
                    0.01f);
    // Full loudness returns only slowly. 60 buffers of 1024 samples a channel are time enough for
    // it.
    for (int i = 0; i < 60; ++i)
        play(0.8f);
    EXPECT_NEAR(play(0.8f).second, 0.8f, 0.01f) << "as loud as before";

    // Goes on until the sound stops at least 0.5 away from zero, where a sudden silence would be a
    // clear click.
    while (std::abs(samples.back()) < 0.5f)
        play(0.8f);
    // Announces the jump, so the output fades from its last sample. The steps stay below 0.02
    // instead of 0.5, and the third silent buffer is practically still.
    output.expectStep();
    EXPECT_LT(play(0).first, 0.02f);
    play(0);
    EXPECT_LT(play(0).second, 0.001f);
}

TEST_F(ServicesTest, TheApplicationLaunchesOnceAndForegroundNeedsABackground) {
    struct Game : Application {
        std::string& log;
        // Keeps a reference to the test's string, because the last entry is written while the game
        // itself is being destroyed.
        explicit Game(std::string& text) : log(text) {}
        ~Game() override { log += "gone "; }
        bool launchFinished() override { return log += "launch ", true; }
        void enteredBackground() override { log += "back "; }
        void willEnterForeground() override { log += "fore "; }
    };
    std::string log;
    const auto make = [&] { return std::make_unique<Game>(log); };
    // The second startRenderer sends this message instead of making and launching another game, so
    // "context" follows "launch" just once.
    listenTo("event_come_to_foreground", stage, [&] { log += "context "; });
    startRenderer(640, 1136, make);
    startRenderer(800, 600, make);  // as when a foldable phone is opened
    EXPECT_EQ(director().frameSize(), (Size{800, 600}));
    // Nothing was in the background yet, so this call must leave no trace in the log. The same
    // goes for the second enterBackground below.
    enterForeground();
    enterBackground();
    enterBackground();
    enterForeground();
    EXPECT_TRUE(runFrame());
    director().end();
    // After director().end() the next frame reports the end, and by then the game is gone.
    EXPECT_FALSE(runFrame());
    EXPECT_EQ(log, "launch context back fore gone ");
}
