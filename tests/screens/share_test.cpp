// The social account's token is stored encrypted, and expires.
#include "Classes/core/Secrets.h"
#include "Classes/screens/social/SocialHelper.h"
#include "engine/base/clock.h"
#include "engine/settings.h"
#include "tests/support/screen_test.h"

namespace {

// A token found in clear text is encrypted in the settings when the helper is constructed, and it
// is removed when its time has passed. The settings carry the state between the steps, so their
// order matters.
TEST_F(ScreenTest, TheAccountsTokenIsStoredEncryptedAndExpires) {
    engine::settings().setText("SINATOKENKEY", "clear");
    engine::settings().setDouble("SINAEXPIRATIONKEY", static_cast<double>(engine::wallSeconds() + 60));
    SocialHelper helper;
    const std::string kept = engine::settings().getText("SINATOKENKEY");
    EXPECT_EQ(kept.find("clear"), std::string::npos);
    EXPECT_EQ(openSecret(kept), "clear");
    // Replaces the last character by a different one: an altered secret must be refused, not
    // opened as another text.
    EXPECT_EQ(openSecret(kept.substr(0, kept.size() - 1) + (kept.back() == '0' ? "1" : "0")), std::nullopt);
    EXPECT_EQ(openSecret("sealed:zz"), std::nullopt);

    helper.updateSinaToken("", 1);
    // An empty token doesn't overwrite the stored one.
    EXPECT_EQ(engine::settings().getText("SINATOKENKEY"), kept);
    helper.updateSinaToken("next", static_cast<double>(engine::wallSeconds() - 1));
    helper.updateSinaTokenState();
    EXPECT_EQ(engine::settings().getText("SINATOKENKEY"), "");

    int answers = 0;
    helper.setBindCallBack([&answers](SocialBindType, bool bound) { answers += bound; });
    helper.bindSinaWeiboResult(true);
    helper.bindSinaWeiboResult(true);
    // The second result reaches no callback: one binding is answered once.
    EXPECT_EQ(answers, 1);
}

}  // namespace
