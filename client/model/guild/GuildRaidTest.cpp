/*
 * The tests send notices to the guild raid model and compare what it then holds, written out as
 * one line of text, with the line expected. Each starts from the same raid: party 0 with raiders 1
 * and 2, party 1 with raider 3, and the player as raider 2. Where it matters who is told of a
 * change, the fixture's recorder is given the events and ports to listen to, and taking its list
 * empties it. The model is reached through free functions and outlasts a fixture, so the fixture
 * clears it at the end.
 */
#include "client/model/guild/GuildRaid.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/Notices.h"
#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_guild.h"
#include "protocol/message_social.h"

using namespace projectvosk_messages;
using testing::ElementsAre;

namespace {

// A raid of two parties: "party*master: member@slot ...".
class GuildRaidTest : public testing::Test {
protected:
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;

    GuildRaidTest() { Begin(); }
    ~GuildRaidTest() { NetData::DestroyGameObject(); }

    // Sets the raid anew, which lets one test run several cases that don't build on each other.
    static void Begin() {
        NetData::GetCharInfo().Cuid = 2;
        auto raid = protocol::New<NetData::GuildRaidData>();
        raid->MasterCuid = 1;
        for (uint32_t index : {0, 1}) protocol::Add(raid->GuildRaidPartyInfos).GuildRaidPartyIndex = index;
        NetData::SetGuildRaidData(raid);
        for (uint64_t cuid : {1, 2, 3}) {
            // The comparisons serve as numbers: raiders 1 and 2 go to party 0 and raider 3 to
            // party 1, while only raider 2 gets slot 1 and the others slot 0.
            NetData::AddGuildRaidPartyChracterData(cuid == 3, Member(cuid, cuid == 2));
            NetData::SetGuildRaidPartyMasterCuid(cuid == 3, cuid == 3 ? 3 : 1);
        }
    }
    static protocol::Shared<NetData::RaidCharacterData> Member(uint64_t cuid, uint32_t slot) {
        auto member = protocol::New<NetData::RaidCharacterData>();
        member->Cuid = member->ChracterInfo.Ensure().Cuid = cuid;
        member->ChracterInfo->Auid = 10 * cuid;
        member->ChracterInfo->PartySlot = slot;
        // Differs for each raider, so a value found later tells whose record it came from.
        member->ChracterInfo->combat_power = 1000 + cuid;
        return member;
    }
    // Parties and members are written in the order in which the model lists them, so a comparison
    // fails on a wrong order as well as on a wrong slot or master.
    static std::string Raid() {
        std::string text;
        for (const auto& party : NetData::GetGuildRaidPartyInfos()) {
            text += std::to_string(party->GuildRaidPartyIndex) + "*" + std::to_string(party->PartyMasterCuid) + ":";
            for (const auto& member : party->ChracterInfos)
                text += " " + std::to_string(member->Cuid) + "@" + std::to_string(member->ChracterInfo->PartySlot);
            text += "; ";
        }
        return text;
    }
};

}  // namespace

TEST_F(GuildRaidTest, RaidersSwapOrMoveWithAllThatIsKnownOfThem) {
    ASSERT_EQ(Raid(), "0*1: 1@0 2@1; 1*3: 3@0; ");
    // A newMaster of 0 means that the notice names none. In the first case raiders 2 and 3 trade
    // both party and slot, and 2 becomes master of party 1, which 3 has left. In the second, 1
    // goes to slot 3 and 2 moves up from slot 1 to 0. The last names party 1 for raider 2, who is
    // in party 0, and so changes nothing.
    const struct {
        const char* what;
        uint64_t from;
        int32_t fromParty;
        uint64_t to;
        int32_t toParty, toSlot;
        uint64_t newMaster;
        const char* result;
    } cases[] = {
        {"with a member of another party", 2, 0, 3, 1, 0, 0, "0*1: 1@0 3@1; 1*2: 2@0; "},
        {"within the party, to the end", 1, 0, 0, 0, 3, 2, "0*2: 2@0 1@3; 1*3: 3@0; "},
        {"to a new party, as its master", 2, 0, 0, 4, 0, 0, "0*1: 1@0; 1*3: 3@0; 4*2: 2@0; "},
        {"from a party that it isn't in", 2, 1, 0, 0, 3, 0, "0*1: 1@0 2@1; 1*3: 3@0; "},
    };
    for (const auto& [what, from, fromParty, to, toParty, toSlot, newMaster, result] : cases) {
        Begin();
        NotiGuildRaiderMove notice;
        notice.FromCuid = from;
        notice.FromGuildRaidPartyIndex = fromParty;
        notice.ToCuid = to;
        notice.ToGuildRaidPartyIndex = toParty;
        notice.ToPartyPlayerIndex = toSlot;
        if (newMaster) notice.FromMasterCuid = newMaster;
        NetData::OnNotiGuildRaiderMove(notice);
        EXPECT_EQ(Raid(), result) << what;
        // The text shows no combat power, so this checks that the raider's own record went along
        // and wasn't made anew from the few fields of the notice.
        EXPECT_EQ(NetData::GetRaidMemberByCuid(from)->combat_power, 1000 + from) << what;
    }
}

TEST_F(GuildRaidTest, WhoLeavesIsReplacedAsMasterAndNamed) {
    tables.Set("Locale", R"([{"TID": "CommonUI_0965", "Text": "{0} left"}])");
    heard.Event(events::GuildRaidUpdateEvent).Port<ports::AddSystemChatting>().Port<ports::RefreshNamePlate>();
    // Members are made without a name, and the chat line expected below needs one.
    NetData::GetRaidMemberByCuid(1)->NickName = "Mira";
    NotiGuildRaiderLeave notice;
    notice.Cuid = 1;
    notice.PartyMasterCuid = notice.GuildRaidMasterCuid = 2;
    NetData::OnNotiGuildRaiderLeave(notice);
    // Raider 2 takes over party 0 and also moves from slot 1 to slot 0.
    EXPECT_EQ(Raid(), "0*2: 2@0; 1*3: 3@0; ");
    EXPECT_EQ(NetData::GetGuildRaidMasterCuid(), 2u);
    EXPECT_THAT(heard.Take(),
                ElementsAre("RefreshNamePlate 1", "GuildRaidUpdateEvent 4", "AddSystemChatting Mira left 1"));
    // The list was emptied just above, so anything heard now could only come from this second
    // notice.
    NetData::OnNotiGuildRaiderLeave(notice);
    EXPECT_THAT(heard.Take(), ElementsAre()) << "one who isn't there leaves in silence";
}

TEST_F(GuildRaidTest, ARaidersNewDataIsFoundByPartyNotByPlace) {
    NotiUpdateGuildRaidPlayerInfo notice;
    notice.ChracterInfo.Ensure().Cuid = 3;
    notice.ChracterInfo->combat_power = 5;
    // Raider 3 sits in slot 0, so this place is wrong on purpose and mustn't keep the raider from
    // being found.
    notice.GuildRaidPartyPlayerIndex = 1;
    // The wrong party comes first, while the power is still 1000 + 3. After the right one it would
    // be 5 in both cases, and a wrong match would go unnoticed.
    for (auto [party, power] : {std::pair(0, 1003u), {1, 5u}}) {
        notice.GuildRaidPartyIndex = party;
        NetData::OnNotiUpdateGuildRaidPlayerInfo(notice);
        EXPECT_EQ(NetData::GetRaidMemberByCuid(3)->combat_power, power) << party;
    }
}

TEST_F(GuildRaidTest, OnlyMastersWriteToTheWholeRaid) {
    EXPECT_FALSE(NetData::CheckRaidAttackChatting());
    NetData::SetGuildRaidPartyMasterCuid(0, 2);
    EXPECT_TRUE(NetData::CheckRaidAttackChatting());
    // Takes the party away from the player again, so that the last check rests on the guild
    // position alone.
    NetData::SetGuildRaidPartyMasterCuid(0, 1);

    auto guild = protocol::New<NetData::GuildData>();
    guild->Gsn = 5;
    NetData::SetGuildInfo(guild);
    auto me = protocol::New<NetData::GuildMemberData>();
    me->Cuid = 2;
    me->GuildPosition = projectvosk_enum::eGuildPosition::GuildPosition_SubMaster;
    NetData::AddGuildMemberData(me);
    EXPECT_TRUE(NetData::CheckRaidAttackChatting());
}

TEST_F(GuildRaidTest, APartyEndsItAndNoticesOfMembersFindTheirWay) {
    heard.Event(events::GuildRaidUpdateEvent).Event(events::PartyMemberHpUpdate).Port<ports::MarkPartyMember>();
    NotiPartyMemberHPUpdate place;
    place.HpInfo.Ensure().CurHp = 30;
    place.position.Ensure().x = 4;
    place.stage_tid = 7;
    // The player, raider 2, comes last: its health is told like that of the others, but no mark
    // follows.
    for (uint64_t cuid : {1, 3, 2}) {
        place.Cuid = cuid;
        NetData::OnNotiPartyMemberHPUpdate(place);
    }
    EXPECT_THAT(heard.Take(), ElementsAre("PartyMemberHpUpdate 1", "MarkPartyMember 5", "PartyMemberHpUpdate 3",
                                          "MarkPartyMember 4", "PartyMemberHpUpdate 2"))
        << "the player itself isn't marked";
    EXPECT_EQ(NetData::GetRaidMemberByCuid(3)->HpInfo->CurHp, 30u);
    EXPECT_EQ(NetData::GetPartyMemberPlace(3).stageTid, 7u);

    auto party = protocol::New<NetData::PartyData>();
    party->OwnerCuid = 2;
    // Raider 3 is in the new party too, so one id shows how the same notice is handled before and
    // after the raid ends.
    protocol::Add(party->ChracterInfos).Cuid = 3;
    NetData::OnEnterParty(party);
    EXPECT_FALSE(NetData::HaveGuildRaidPary());
    // The place known from the raid is forgotten on entering the party. The next notice has to
    // bring it back, with its x of 4.
    EXPECT_EQ(NetData::GetPartyMemberPlace(3).stageTid, 0u);
    place.Cuid = 3;
    NetData::OnNotiPartyMemberHPUpdate(place);
    EXPECT_THAT(heard.Take(), ElementsAre("GuildRaidUpdateEvent 3", "PartyMemberHpUpdate 3", "MarkPartyMember 6"));
    EXPECT_EQ(NetData::GetPartyMemberPlace(3).position.x, 4);
}
