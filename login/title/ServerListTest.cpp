/*
 * Checks the load limits, the precedence of the badges and the order of the server groups, with a
 * small server table in place of the game's own.
 */
#include "login/title/ServerList.h"

#include <gmock/gmock.h>

#include "gamedata/table/TestTables.h"

using testing::ElementsAre;

// The cases sit on both sides of each limit, and the last shows that a closed server stays closed
// even when empty.
TEST(ServerList, StatesFollowTheNumberOfPlayers) {
    struct {
        int players, most;
        bool closed;
        ServerState state;
    } const cases[] = {
        {70, 100, false, ServerState::Smooth},  {71, 100, false, ServerState::Crowded},
        {90, 100, false, ServerState::Crowded}, {91, 100, false, ServerState::Saturation},
        {0, 0, false, ServerState::Saturation}, {0, 100, true, ServerState::Maintainance},
    };
    for (auto& [players, most, closed, state] : cases)
        EXPECT_EQ(StateOf({.maxUserCount = most, .currentUserCount = players, .disableFromlist = closed}), state)
            << players << " of " << most;
}

TEST(ServerList, BadgesGiveWay) {
    ServerSlotData slot{.isRecommandServer = true, .isNewServer = true, .canCreateCharacter = true};
    EXPECT_TRUE(slot.ShowsRecommended());
    EXPECT_FALSE(slot.ShowsNew());
    // A full server loses the recommended badge, which lets the other one through, but it can
    // still be chosen.
    slot.state = ServerState::Saturation;
    EXPECT_FALSE(slot.ShowsRecommended());
    EXPECT_TRUE(slot.ShowsNew());
    EXPECT_FALSE(slot.IsLocked());
    slot.canCreateCharacter = false;
    EXPECT_TRUE(slot.IsLocked());
}

TEST(ServerList, TheNewestCharactersGroupComesFirst) {
    gamedata::TestTables tables;
    tables.Set("ServerList",
               R"([{"TID": 1, "ServerId": 1, "ServerGroup": 1}, {"TID": 5, "ServerId": 5, "ServerGroup": 2},
                                 {"TID": 9, "ServerId": 9, "ServerGroup": 3}])");
    // Server 50 has no row in the table, so it adds no group to either result.
    const std::vector<ServerSlotData> slots = {{1}, {5}, {9}, {50}};
    const std::vector<UnitInfo> characters = {{.server_id = 1, .last_upd_dt = "2024-01-01"},
                                              {.server_id = 9, .last_upd_dt = "2024-02-01"}};
    EXPECT_THAT(GroupsOf(slots, characters, false), ElementsAre(3, 1, 2));
    // Without characters the groups go by number, and the testers' group 0 follows at the end.
    EXPECT_THAT(GroupsOf(slots, {}, true), ElementsAre(1, 2, 3, 0));
}
