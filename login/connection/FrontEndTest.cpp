/*
 * Checks which entry GetFrontEndServerInfo picks for server 1 from a list of doors.
 */
#include <gtest/gtest.h>

#include "login/connection/NetClientCore.h"
#include "login/server/Records.h"

TEST(FrontEndTest, TheDevelopersOwnDoorThenTheLeastBusy) {
    const auto door = [](int32_t server, const char* flavor, int32_t users) {
        return FrontEndServerInfo{.serverId = server, .server_flavor = flavor, .currentUserCount = users};
    };
    // The development door belongs to server 7 and is passed over despite its 0 users. Of the
    // others, the one with 10 wins.
    std::vector<FrontEndServerInfo> doors{door(7, "vosk_development", 0), door(0, "vosk_frontend", 30),
                                          door(0, "vosk_frontend", 10), door(0, "vosk_frontend", 20)};
    EXPECT_EQ(Networkapi::GetFrontEndServerInfo(doors, 1), &doors[2]);
    // A development door with the right server id wins even with 99 users and at the end of the
    // list.
    doors.push_back(door(1, "vosk_development", 99));
    EXPECT_EQ(Networkapi::GetFrontEndServerInfo(doors, 1), &doors[4]);
    EXPECT_EQ(Networkapi::GetFrontEndServerInfo({door(1, "vosk_other", 0)}, 1), nullptr);
}
