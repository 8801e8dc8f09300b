// The local server's web services: the list of servers, updates, gift codes.
#include <httplib.h>

#include <nlohmann/json.hpp>

#include "Classes/net/GiftCodeService.h"
#include "tests/support/served.h"

using nlohmann::json;

namespace {

// Talks to the server's web address as a launcher or updater would, and to the game connection
// where the two meet. Requests go through one HTTP client, while tests change the server's world
// directly to offer an update or to make a page fail. A redeemed gift code is asked for over the
// web, but its gems are reported over the game connection, where the callback stores the reply for
// the test.
struct WebTest : ServedTest {
    httplib::Client web{server.webAddress()};
    CouponResult coupon;
    void OnCouponRequestCallback(CouponResult& reply) override { coupon = reply; }

    // Gives null JSON if the connection fails or the status isn't 200, so a check of a field then
    // fails.
    json ask(const std::string& path) {
        const auto answer = web.Get(path);
        return answer && answer->status == 200 ? json::parse(answer->body) : json();
    }
};

}  // namespace

TEST_F(WebTest, TheServerListLeadsToTheGame) {
    const json list = ask("/servers");
    EXPECT_EQ(list["status"], "200");
    const json& first = list["data"]["list"]["server1"];
    EXPECT_EQ(list["recommend"], json::array({first["id"]}));
    // The count is sent as text and is also the number of the last entry: with "2" there must be a
    // "server2".
    const std::string count = list["data"]["count"];
    EXPECT_TRUE(list["data"]["list"].contains("server" + count));
    EXPECT_TRUE(client.changeTo(first["ip"], static_cast<unsigned>(std::stoi(std::string(first["port"])))));
    server.world()->webFailures["/servers"] = 503;
    EXPECT_EQ(web.Get("/servers")->status, 503);
}

TEST_F(WebTest, AnUpdateCanBeDownloadedInPieces) {
    EXPECT_EQ(ask("/version?p=x&v=7")["ver"], "7");  // there is no update
    EXPECT_EQ(ask("/version?p=x&v=%ff")["ver"], "") << "the client's version may be damaged";
    std::string zip(300000, '\0');
    // The second term changes the pattern every 256 bytes: byte 0 is 0, byte 256 is 1. Without it,
    // pieces joined with a shift of 256 bytes would look right.
    for (std::size_t i = 0; i < zip.size(); ++i)
        zip[i] = static_cast<char>(i * 7 + i / 256);
    server.world()->package = {"8", zip, 1000};
    const json offer = ask("/version?p=x&v=7");
    EXPECT_EQ(offer["ver"], "8");
    EXPECT_EQ(offer["size"], "300000");
    EXPECT_EQ(offer["md5"], md5Digits(zip));
    // The offer holds a full address, but the client wants only the path behind the host.
    const std::string path = std::string(offer["file"]).substr(server.webAddress().size());
    std::string got;
    const auto keep = [&got](const char* bytes, std::size_t count) {
        got.append(bytes, count);
        return true;
    };
    EXPECT_FALSE(web.Get(path, keep));  // the connection ends after 1000 bytes
    EXPECT_EQ(got.size(), 1000u);
    // Asks for the rest from byte 1000 and appends it to what was kept; these 299000 bytes must
    // arrive in one go.
    EXPECT_TRUE(web.Get(path, {{"Range", "bytes=1000-"}}, keep));
    EXPECT_EQ(got, zip);
}

TEST_F(WebTest, AGiftCodeIsRedeemedOnceOverTheGameConnection) {
    const auto idOf = [](const Player& player) { return std::to_string(player.info.playerId); };
    const std::string ann = idOf(server.world()->addVeteran("ann", "Ann")),
                      bea = idOf(server.world()->addVeteran("bea", "Bea"));
    enter();
    const int gems = server.world()->findName("Ann")->info.gems;
    const auto service = *loadGiftCodeService(std::string(SOURCE_FOLDER) + "assets/config/connection.xml");
    const auto redeem = [&](const std::string& id, const std::string& code, const std::string& signature) {
        return ask("/exchange_coupon?coupon=" + code + "&userid=" + id +
                   "&socketurlid=1&sin_key=" + signature)["ret"];
    };
    // A wrong signature gives 0 and doesn't use up the code, since the same code still works
    // below.
    EXPECT_EQ(redeem(ann, "WELCOME1", std::string(32, '0')), 0);
    EXPECT_EQ(redeem(ann, "NOTACODE", service.sign("NOTACODE", ann, "1")), 3);
    EXPECT_EQ(redeem(ann, "WELCOME1", service.sign("WELCOME1", ann, "1")), 1);
    // Case doesn't matter for the code, so this is a second use and gives 12. The signature is
    // made from the spelling that is sent.
    EXPECT_EQ(redeem(ann, "welcome1", service.sign("welcome1", ann, "1")), 12);
    EXPECT_EQ(redeem(bea, "welcome1", service.sign("welcome1", bea, "1")), 1) << "each player may use it";
    exchange();
    // The reply carries the new total and not the gain.
    EXPECT_EQ(static_cast<int>(coupon.gems), gems + 100);
    // The standard test value for MD5, which also backs the digest compared in the update test.
    EXPECT_EQ(md5Digits("abc"), "900150983cd24fb0d6963f7d28e17f72");
}
