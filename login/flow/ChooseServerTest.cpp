/*
 * Checks the order in which ChooseServer applies its rules, on one account that gains data step by
 * step, so each expectation also rests on the lines before it.
 */
#include <gtest/gtest.h>

#include "login/flow/SignIn.h"

using NetworkLogic::ChooseServer;

TEST(ChooseServerTest, FollowsTheRulesInTheirOrder) {
    AccountInfoResult account;
    // Server 1 has 100 of 100 users and server 2 has 50 of 100, so 2 wins although 1 is passed as
    // the last one.
    account.server_list = {{.serverId = 1, .maxUserCount = 100, .currentUserCount = 100},
                           {.serverId = 2, .maxUserCount = 100, .currentUserCount = 50},
                           {.serverId = 3, .disableFromlist = true},
                           {.serverId = 4, .maxUserCount = 0}};
    EXPECT_EQ(ChooseServer(account, nullptr, 1), 2) << "the least busy one, without characters";

    ServerInfoResult recommended;
    recommended.recommended_server_list = {{4, 1}, {3, 1}, {2, 0}};
    EXPECT_EQ(ChooseServer(account, &recommended, -1), 4) << "the recommended one that is up";

    account.new_server_list = {{{3, 1}}, {{2, 1}}, {{1, 0}}};
    EXPECT_EQ(ChooseServer(account, &recommended, -1), 2) << "the new one that is up";

    // A single character, even a blank one, makes the last server count.
    account.account_char_list.emplace_back();
    EXPECT_EQ(ChooseServer(account, &recommended, 1), 1) << "the last one";
    EXPECT_EQ(ChooseServer(account, &recommended, 9), 2) << "the last one is gone";
    EXPECT_EQ(ChooseServer({}, nullptr, 1), -1);
}
