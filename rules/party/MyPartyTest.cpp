/*
 * Checks that a raid takes the place of the ordinary party, that goals open by the calendar day,
 * and that party sizes follow the goal. Parties are built as protocol records and handed to
 * NetData, while goals and limits come from test tables. The functions under test read that shared
 * state, so each step has to put its data in place before it asks.
 */
#include "rules/party/MyParty.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "core/ServerNow.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/time/DateTime.h"
#include "protocol/record_guild.h"
#include "rules/party/PartyGoals.h"

using namespace razevazurov_urediv;
using testing::ElementsAre;

namespace {

constexpr uint64_t kMe = 7;

protocol::Shared<PartyCharacterInfo> Member(uint64_t cuid) {
    auto member = protocol::New<PartyCharacterInfo>();
    member->Cuid = cuid;
    return member;
}
// The first cuid becomes the party's master, so the list must not be empty.
protocol::Shared<GuildRaidPartyInfo> RaidParty(uint32_t index, std::initializer_list<uint64_t> members) {
    auto party = protocol::New<GuildRaidPartyInfo>();
    party->GuildRaidPartyIndex = index;
    party->PartyMasterCuid = *members.begin();
    for (const uint64_t cuid : members) {
        auto member = protocol::New<RaidCharacterInfo>();
        member->Cuid = cuid;
        member->ChracterInfo = Member(cuid);
        party->ChracterInfos.push_back(member);
    }
    return party;
}
// Cuids alone are enough to compare who is listed and in which order.
std::vector<uint64_t> Members(bool isGuildMyOnly = true) {
    std::vector<uint64_t> cuids;
    for (const auto& member : UIPartyManager::GetPartyMember(isGuildMyOnly)) cuids.push_back(member->Cuid);
    return cuids;
}

// The player needs a cuid of his own, because IsLeader compares it with the master's. NetData is
// shared, so it is emptied after each test.
struct MyPartyTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;

    MyPartyTest() {
        auto me = protocol::New<NetData::CharData>();
        me->Cuid = kMe;
        NetData::SetCharInfo(me);
    }
    ~MyPartyTest() { NetData::DestroyGameObject(); }
};

TEST_F(MyPartyTest, IsThatOfTheRaidWhileThereIsOne) {
    EXPECT_FALSE(UIPartyManager::IsLeader());
    auto party = protocol::New<PartyInfo>();
    party->OwnerCuid = kMe;
    party->ChracterInfos = {Member(kMe), Member(8)};
    NetData::AddPartyInfo(party);
    EXPECT_TRUE(UIPartyManager::IsLeader());
    EXPECT_THAT(Members(), ElementsAre(kMe, 8));

    auto raid = protocol::New<GuildRaidInfo>();
    // The player sits second in the second party and so leads neither, though he still owns the
    // ordinary party from above.
    raid->GuildRaidPartyInfos = {RaidParty(0, {20, 21}), RaidParty(1, {30, kMe})};
    NetData::SetGuildRaidData(raid);
    EXPECT_FALSE(UIPartyManager::IsLeader());
    EXPECT_EQ(UIPartyManager::partyMasterCuid(), 30u);
    EXPECT_THAT(Members(), ElementsAre(30, kMe));
    EXPECT_THAT(Members(false), ElementsAre(20, 21, 30, kMe));
    // Member 8 belongs to the ordinary party, which isn't searched during a raid.
    EXPECT_FALSE(UIPartyManager::GetPartyCharacterData(8));

    // The raid is changed after it was handed over and not set again, so the test counts on
    // NetData sharing the record. The player is now in none of its parties, and the ordinary one
    // doesn't step in.
    raid->GuildRaidPartyInfos = {RaidParty(0, {20, 21})};
    EXPECT_FALSE(UIPartyManager::IsInParty());
    EXPECT_FALSE(UIPartyManager::IsLeader());
    EXPECT_THAT(Members(), ElementsAre());
    EXPECT_EQ(UIPartyManager::GetDistributionType(), NetData::ePartyItemDistributionType::ePIDT_Free);
}

// At midnight, as the dungeon itself, though the day's rewards begin at five.
TEST_F(MyPartyTest, IsFoundedForWhatIsOpenToday) {
    // Static, so that the clock's lambda can read it without a capture and sees each new time.
    static platform::DateTime now;
    platform::TestBind clock{ports::ServerNow, [] { return now; }};
    // Both rows share an objective and a level range that admits the player, so the day alone
    // tells them apart. The expectations take DayWeek 2 for Monday and 4 for Tuesday.
    tables.Set("Level", R"([{"TID": 1, "Level": 1}])")
        .Set("Party", R"([{"TID": 1, "PartyObjective": 51, "PartyDifficultyLevelListOpen": 901},
                          {"TID": 2, "PartyObjective": 51, "PartyDifficultyLevelListOpen": 902}])")
        .Set("Stage_Info", R"([{"TID": 901, "EntranceLevel": "1;99"}, {"TID": 902, "EntranceLevel": "1;99"}])")
        .Set("Stage_DungeonSub", R"([{"TID": 1, "DungeonSubGroup": 1, "DungeonStage": 901},
                                     {"TID": 2, "DungeonSubGroup": 2, "DungeonStage": 902}])")
        .Set("Stage_Dungeon", R"([{"TID": 1, "DungeonSubGroup": 1, "DayWeek": 2, "ResetTime": "5"},
                                  {"TID": 2, "DungeonSubGroup": 2, "DayWeek": 4, "ResetTime": "5"}])");
    const auto open = [](int hour) {
        // Hours count from Monday's midnight, so 24 is the first moment of Tuesday.
        now = platform::DateTime(2024, 3, 4) + platform::TimeSpan::FromSeconds(hour * 3600.);  // from Monday on
        const auto rows = UIPartyManager::GetPartyDifficulties(51);
        // Gives 0 unless exactly one row is open, so that two open at once fail as well as none.
        return rows.size() == 1 ? rows[0]->TID : 0u;
    };
    // Four o'clock is before the ResetTime of 5, yet the row of Monday is already open.
    EXPECT_EQ(open(4), 1u);
    EXPECT_EQ(open(23), 1u);
    // At midnight the next row takes over, without waiting for five.
    EXPECT_EQ(open(24), 2u);
}

TEST_F(MyPartyTest, TakesAsManyAsItsGoalAllows) {
    tables
        .Set("Config", R"([{"TID": 90201, "ConfigValue_1": "4"}, {"TID": 90204, "ConfigValue_1": "3"},
                           {"TID": 90205, "ConfigValue_1": "5"}, {"TID": 104015, "ConfigValue_1": "2"}])")
        .Set("Party", R"([{"TID": 1}, {"TID": 2, "PartyObjective": 38}, {"TID": 3, "PartyObjective": 42},
                          {"TID": 4, "PartyObjective": 50, "PartyDifficultyLevelListOpen": 900}])")
        .Set("Stage_Info", R"([{"TID": 900}])")
        .Set("Stage_DungeonSub", R"([{"TID": 9, "DungeonSubGroup": 90, "DungeonStage": 900}])")
        .Set("Stage_Dungeon", R"([{"TID": 5, "DungeonSubGroup": 90, "EnterPartyMinCnt": 3}])");
    // Row 0 isn't in the Party table and falls back to the general limit of 4 and no minimum.
    // Objective 38 takes both numbers from the configuration, 42 only its maximum. Row 4 finds its
    // minimum by way of stage 900 and group 90 in dungeon 5.
    const struct {
        uint32_t row;
        int most, fewest;
    } cases[] = {{0, 4, 0}, {1, 4, 0}, {2, 3, 2}, {3, 5, 0}, {4, 4, 3}};
    for (const auto& [row, most, fewest] : cases) {
        auto party = protocol::New<PartyInfo>();
        // Any owner but 0 will do: it makes the party count as existing, without which its row
        // wouldn't be looked up.
        party->OwnerCuid = 8;
        party->party_tid = row;
        NetData::AddPartyInfo(party);
        EXPECT_EQ(UIPartyManager::PartyMemberMaxCount(), most) << row;
        EXPECT_EQ(UIPartyManager::GetEnterPartyMinCnt(row), fewest) << row;
    }
}

}  // namespace
