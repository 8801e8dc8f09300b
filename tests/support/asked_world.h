// A test fixture that asks the local server's request handlers directly, without a connection.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "localserver/Answers.h"
#include "tests/support/noon.h"

struct AskedWorldTest : BeginsAtNoon, testing::Test {
    template <class Reply>
    Reply ask(Player& player, e_command command, const auto&... record) {
        Session session{.player = &player};
        answers.give(world, session, message(command, record...));
        return session.replies.at(0).as<Reply>();
    }

    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    TableSet::Use tables{world.tables};
    Answers answers;
};
