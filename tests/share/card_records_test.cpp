// The records of cards keep every field when they are written and read again.
#include <gtest/gtest.h>

#include "share/include/CardRecords.h"

TEST(CardRecords, ACardComesBackAsItWasSent) {
    CardData card;
    card.id = 7;
    card.configId = 131101;
    card.star = 2;
    card.skills = {SkillData{}, SkillData{}};
    card.skills[1].skillId = 1201;
    card.skills[1].skillLevel = 4;
    card.trainLevel3 = 9;
    WriteStream out;
    out.Write(card);
    EXPECT_EQ(out.GetLen(), 7 * 4u + 4 + 2 * 8 + 3 * 4);
    ReadStream in{std::string(out.bytes())};
    CardData read;
    ASSERT_TRUE(in.Read(read));
    EXPECT_EQ(read, card);
}
