// Names and chat messages that the server refuses or cleans, missed power, and broadcasts.
#include <gtest/gtest.h>

#include "localserver/News.h"
#include "share/include/CardConfig.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/asked_world.h"

namespace {

// Requests are put to the server as Ann or Bea, and the checks read the reply, the changed player
// or `world.news`, where messages for other players collect. Ann is the veteran who does most of
// the asking; Bea is the one whose name is already taken or who receives something. Tests that
// read `world.news` clear it before the request, so that what they find there comes from that
// request.
struct MannersServerTest : AskedWorldTest {
    Player& ann = world.addVeteran("ann", "Ann");
    Player& bea = world.addNewcomer("bea", "Bea");
};

}  // namespace

TEST_F(MannersServerTest, NamesMustBeVisibleAndOneChangeIsFree) {
    const auto rename = [this](const char* name) {
        return ask<ResponseRename>(ann, e_command::renamePlayer, RequestRename{.newName = name});
    };
    const auto buyName = [this](const char* name) {
        return ask<RenameByTokenResult>(ann, e_command::renameForGems, RenameByToken{.newName = name}).result;
    };
    const int gems = ann.info.gems;
    // These names consist of characters that show nothing, such as the Hangul filler or the soft
    // hyphen, so trimming ordinary spaces would not be enough to refuse them.
    for (const char* const unseen : {" \u3000 ", "\u3164\u3164", "\u2800", "\u2002\u200b", "\u00ad"})
        EXPECT_EQ(rename(unseen).result, 3u) << unseen;
    for (const char* const taken : {"Bea ", "\u3164 Bea\u200b"})
        EXPECT_EQ(rename(taken).result, 1u) << taken;
    EXPECT_EQ(buyName("   "), 3);
    EXPECT_EQ(buyName(" Ann"), 4);
    EXPECT_EQ(ann.info.gems, gems);
    // The refused attempts above must not have used up the free change, or this one would fail.
    EXPECT_EQ(rename(" Anna B. ").newName, "Anna B.");
    const ResponseRename again = rename("Annabel");
    EXPECT_NE(again.result, 0u);
    EXPECT_EQ(again.newName, "Anna B.");
}

TEST_F(MannersServerTest, AllPlayersHaveDifferentNames) {
    // The wanted name is Ann's already, so the world has to choose another one for this newcomer.
    world.addNewcomer("", "Ann");
    std::set<std::string> names;
    for (const auto& [id, player] : world.players)
        EXPECT_TRUE(names.insert(player.info.name).second) << player.info.name;
}

TEST_F(MannersServerTest, PlayersCannotMarkMessagesAsStaff) {
    const auto heard = [this](const char* text) {
        world.news.clear();
        ask<SendChatResult>(ann, e_command::sendChat, SendChat{.channel = 1, .text = text});
        return world.news.at(0).second.as<ChatMessage>().text;
    };
    const std::string link = "[Old Sword]@quality4@type1@id000123";
    // "@gm" loses its "@". Cutting out the whole mark instead would turn "@g@gmm hi" into "@gm
    // hi", and cutting "@type9" out of "@g@type9m hi" would do the same. A complete item link has
    // to keep all its marks, even after a text that is changed.
    const std::pair<std::string, std::string> kTexts[] = {
        {"@gm hi", "gm hi"},
        {"@g@gmm hi", "@ggmm hi"},
        {"@g@type9m hi", "gtype9m hi"},
        {"@g@quality\u4e00m hi", "gquality\u4e00m hi"},
        {"My " + link, "My " + link},
        {"joe@gmail.com, " + link, "joegmail.com, " + link}};
    for (const auto& [text, expected] : kTexts)
        EXPECT_EQ(heard(text.c_str()), expected);
    EXPECT_EQ(heard("a\n\n\x01z"), "a   z");
}

TEST_F(MannersServerTest, PrivateMessagesWaitForTheNextLogin) {
    world.isOnline = [](std::uint32_t) { return false; };
    ask<SendChatResult>(ann, e_command::sendChat,
                        SendChat{.channel = 4, .text = "Hello?", .receiverId = bea.info.playerId});
    // The first login delivers the kept message and the second must not repeat it. Each round has
    // its own session, so only that login's replies are counted.
    for (const std::size_t waiting : {1u, 0u}) {
        Session session{.player = &bea};
        answers.give(world, session, message(e_command::getPlayerInfo));
        EXPECT_EQ(std::ranges::count(session.replies, e_command::chatMessage, &Message::command), waiting);
    }
}

TEST_F(MannersServerTest, ANewcomerHasMissedNoPower) {
    const auto offered = [this](Player& player) {
        Session session{.player = &player};
        answers.give(world, session, message(e_command::getOfflinePower));
        return session.replies.at(0).as<OfflineReward>().value2;
    };
    EXPECT_EQ(offered(bea), 0);
    bea.info.powerTimeBase -= 3600;
    EXPECT_GT(offered(bea), 0) << "power that came back while it was full counts as missed";
}

TEST_F(MannersServerTest, BroadcastsNameOnlyHeroesThatDrawsCanBring) {
    int told = 0;
    for (int i = 0; i < 200; ++i) {
        const OneBroadcast news = anyNews(world);
        const S_CardConfig* const hero =
            CardConfig::GetInstance()->FindCardConfig(static_cast<int>(news.configId));
        // News about the tower needn't name a hero, so it is skipped before the null check.
        if (news.kind == OneBroadcast::towerClimbed)
            continue;
        ASSERT_NE(hero, nullptr);
        EXPECT_EQ(hero->m_quality, 5) << "only orange heroes are broadcast";
        // The comparison works both ways: a hero from gem draws must be announced as drawn, and
        // any other hero must not be.
        EXPECT_EQ(hero->m_comefrom.starts_with("Gem draws"), news.kind == OneBroadcast::cardDrawn)
            << hero->m_comefrom;
        ++told;
    }
    // Without this, the test would also pass if hardly any news were about heroes.
    EXPECT_GT(told, 50);
}

TEST_F(MannersServerTest, ABroadcastSaysHowGearWasDrawn) {
    constexpr std::uint32_t kFineGear = 3, kTreasure = 5, kRocket = 10;
    const struct {
        LotteryRequest draw;
        const char* words;
    } kRows[] = {{{.lotteryType = kFineGear, .count = 1}, "with gems"},
                 {{.lotteryType = kFineGear, .count = 10}, "in ten draws"},
                 {{.lotteryType = kTreasure, .count = 1}, "in today's special draw"},
                 {{.lotteryType = kRocket, .count = 10}, "with a rocket"}};
    for (const auto& [draw, words] : kRows) {
        std::string heard;
        // Whether a draw brings gear worth a broadcast is chance, so it is repeated until one is
        // heard. After 500 failures `heard` is still empty and the comparison fails.
        for (int i = 0; i < 500 && heard.empty(); ++i) {
            // Refilled before each draw, so that neither the price nor a full bag can stop the
            // series.
            ann.info.gems = ann.items[126] = ann.info.cardBagSize = ann.info.equipBagSize = 100'000;
            world.news.clear();
            ask<LotteryResponse>(ann, e_command::drawLottery, draw);
            for (const auto& [to, what] : world.news)
                for (const OneBroadcast& news : what.as<Broadcasts>().broadcasts)
                    if (news.kind == OneBroadcast::equipDrawn)
                        heard = LocalizedText("ebt_lottery_equip_" + std::to_string(news.value));
        }
        EXPECT_EQ(heard, words);
    }
}
