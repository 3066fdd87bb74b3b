/*
 * The tests fill the guild model and those that live and die with it, such as its skills, join
 * lists, storage and union, and then read them back. The fixture starts each test in guild 5 with
 * members 1 and 2 and clears the models afterwards. Tests of what others are told first name the
 * events and ports to record, then act, and then compare the recorded list, which also fixes its
 * order.
 */
#include "client/model/guild/Guild.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/Notices.h"
#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/guild/GuildStorage.h"
#include "client/model/guild/Union.h"
#include "client/reddot/BadgeEvents.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_guild.h"

using namespace projectvosk_messages;
using testing::ElementsAre;

namespace {

class GuildTest : public testing::Test {
protected:
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;

    GuildTest() {
        auto total = protocol::New<razevazurov_urediv::GuildTotalInfo>();
        total->GuildInfo.Ensure().Gsn = 5;
        for (uint64_t cuid : {1, 2}) protocol::Add(total->Members).Cuid = cuid;
        // A position without a stage isn't counted, so the first test expects 0 of them.
        protocol::Add(total->GuildMemoryPositionInfos).memory_slot = 3;  // without a stage
        NetData::SetGuildTotalInfo(total);
    }
    ~GuildTest() { NetData::DestroyGameObject(); }

    // The group is 9 each time, so skills made here stand for one skill at different levels.
    static protocol::Shared<NetData::GuildSkillData> Skill(uint32_t level) {
        auto skill = protocol::New<NetData::GuildSkillData>();
        skill->SkillGroup = 9;
        skill->SkillLevel = level;
        return skill;
    }
};

}  // namespace

TEST_F(GuildTest, NothingOfItStaysWhenThePlayerLeaves) {
    // No count is given to the guild's own record, so 2 can only come from its two members. It
    // also shows that there was something to lose before the guild is taken away.
    EXPECT_EQ(NetData::GetGuildDataMemberCnt(), 2u);
    EXPECT_EQ(NetData::GetGuildMemoryPositionDatasCnt(), 0);
    NetData::AddGuildSkillInfo(Skill(1));
    auto request = protocol::New<NetData::GuildRequireInfoForGuildData>();
    request->GuildRequireInfo.Ensure().Cuid = 8;
    NetData::SetGuildRequireInfoForGuild({request});
    auto item = protocol::New<NetData::GuildStorageItemData>();
    item->ItemId = 4;
    item->ItemCnt = 1;
    NetData::AddGuildStorageItemInfo(item);
    auto unionInfo = protocol::New<NetData::UnionMainData>();
    unionInfo->Gsn = 6;
    NetData::SetUnionMainInfo(unionInfo);

    // An empty total stands for having no guild. This one call must also clear the skills,
    // requests, storage and union filled above.
    NetData::SetGuildTotalInfo({});
    EXPECT_EQ(NetData::GetGuildDataGsn(), 0u);
    // Without a guild the level reads as 1, not 0.
    EXPECT_EQ(NetData::GetGuildDataLevel(), 1u);
    EXPECT_EQ(NetData::GetGuildMemberDatasCnt(), 0);
    EXPECT_TRUE(NetData::GetGuildSkillInfos().empty());
    EXPECT_TRUE(NetData::GetGuildRequireInfoListForGuild().empty());
    EXPECT_EQ(NetData::GetGuildStorageStackableItemCnt(4), 0u);
    EXPECT_EQ(NetData::GetUnionGsn(), 0u);
}

TEST_F(GuildTest, ASkillIsEnchantedWhenItsLevelRises) {
    heard.Event(events::GuildSkillEnchantByReddot);
    // Only the step from 3 to 4 counts. The first 3 is new, the second changes nothing, and 2 is
    // lower than 4.
    for (uint32_t level : {3, 3, 4, 2}) NetData::AddGuildSkillInfo(Skill(level));
    EXPECT_THAT(heard.Take(), ElementsAre("GuildSkillEnchantByReddot 9"));
}

TEST_F(GuildTest, ComingAndGoingIsToldOfOthersWhoAreKnown) {
    tables.Set("Locale", R"([{"TID": "CommonUI_0961", "Text": "{0} is {1}"}, {"TID": "CommonUI_0962", "Text": "away"},
                             {"TID": "GuildUI_Online", "Text": "here"}])");
    heard.Port<ports::AddSystemChatting>().Answer(ports::IsGuildMemberNoticeOn, [] { return true; });
    // Not a full thousand, so the check at the end can tell that the time of the last connection
    // is cut down from 5999 to 5000.
    ServerTime::InitServerTime(5999);
    NetData::GetCharInfo().Cuid = 1;
    NetData::GetGuildMemberData(2)->Nickname = "Mira";
    NotiGuildMemberOnOffline notice;
    // None of these notices sets IsOnline, so they mean going away. Member 1 is the player and 3
    // isn't in the guild, which leaves a chat line for 2 alone.
    for (uint64_t cuid : {1, 2, 3}) {
        notice.Cuid = cuid;
        NetData::OnNotiGuildMemberOnOffline(notice);
    }
    notice.Cuid = 2;
    notice.IsOnline = true;
    NetData::OnNotiGuildMemberOnOffline(notice);
    EXPECT_THAT(heard.Take(), ElementsAre("AddSystemChatting Mira is away 1",  //
                                          "AddSystemChatting Mira is here 1"));
    // The player's own record is brought up to date even though no line is written about it.
    EXPECT_EQ(NetData::GetGuildMemberData(1)->LastConnDT, 5000);
}

TEST_F(GuildTest, BadgesFollowWhatItsStorageHolds) {
    heard.Event(events::GuildStorageItemUpdateByReddot).Event(events::GuildStorageEquipUpdateByReddot);
    auto item = [](uint32_t tid, uint64_t count) {
        auto made = protocol::New<NetData::GuildStorageItemData>();
        made->ItemId = tid;
        made->ItemCnt = count;
        return made;
    };
    // Item 2 has a count of 0 and isn't stored, so only item 1 is told here.
    NetData::SetGuildStorageItemInfo({item(1, 5), item(2, 0)});
    NetData::AddGuildStorageItemInfo(item(1, 6));
    NetData::RemoveGuildStorageItemInfo(2);
    // The first number is the kind of change, 0 for Add, 1 for Update and 2 for Delete, and the
    // second is the item. Deleting item 2 is told although it was never held.
    EXPECT_THAT(heard.Take(), ElementsAre("GuildStorageItemUpdateByReddot 0 1", "GuildStorageItemUpdateByReddot 1 1",
                                          "GuildStorageItemUpdateByReddot 2 2"));

    auto equipment = [](uint32_t tid) {
        auto made = protocol::New<NetData::GuildStorageEquipmentData>();
        // The serial is the same for both pieces, and only the id tells which one was kept.
        made->EquipmentGsn = 7;
        made->EquipmentId = tid;
        return made;
    };
    NetData::SetGuildStorageEquipmentInfo({equipment(1), equipment(2)});
    EXPECT_EQ(NetData::GetGuildStorageEquipInfo(7)->EquipmentId, 1u) << "of two with one serial the first counts";
    EXPECT_THAT(heard.Take(), ElementsAre());
}

TEST_F(GuildTest, OneInvitationStandsForEachCharacterInItsPlace) {
    auto invitation = [](uint64_t cuid, const char* name) {
        auto made = protocol::New<NetData::GuildInvitationInfoForGuildData>();
        made->GuildInvitationInfo.Ensure().Cuid = cuid;
        made->NickName = name;
        return made;
    };
    // The names go from A, B to C, B as the new invitation of character 1 takes the old one's
    // place, then to C, B, D, and end as C, D once character 2 is removed.
    NetData::SetGuildInvitationInfoForGuild({invitation(1, "A"), invitation(2, "B")});
    NetData::AddGuildInvitationInfoForGuild(invitation(1, "C"));
    NetData::AddGuildInvitationInfoForGuild(invitation(3, "D"));
    NetData::RemoveGuildInvitationInfoForGuildByCuid(2);
    std::string names;
    for (const auto& one : NetData::GetGuildInvitationInfoListForGuild()) names += *one->NickName;
    EXPECT_EQ(names, "CD");
}

TEST_F(GuildTest, AUnionKeepsItsNameWhenOnlyItsMembersAreTold) {
    auto news = protocol::New<razevazurov_urediv::UnionInfo>();
    news->UnionMainInfo.Ensure().Gsn = 6;
    protocol::Add(news->Members).GuildGsn = 1;
    NetData::SetUnionInfo(news);
    // This second record has no main part, so union 6 must stay while member 1 gives way to 2 and
    // 3.
    news = protocol::New<razevazurov_urediv::UnionInfo>();
    for (uint32_t guild : {2, 3}) protocol::Add(news->Members).GuildGsn = guild;
    NetData::SetUnionInfo(news);
    EXPECT_EQ(NetData::GetUnionGsn(), 6u);
    EXPECT_EQ(NetData::GetUnionMemberInfo(1), nullptr);
    EXPECT_NE(NetData::GetUnionMemberInfo(2), nullptr);
    // Cut to 32 bits this serial would be 2 and would find a member, so the check holds the lookup
    // to the full 64 bits.
    EXPECT_EQ(NetData::GetUnionMemberInfo((uint64_t(1) << 32) + 2), nullptr) << "another guild";
    // Guild 9 isn't a member, yet the call still writes the count of those present into the main
    // record, which had none so far.
    NetData::RemoveUnionMemberInfo(9);
    EXPECT_EQ(NetData::GetUnionMainInfo()->MemberCnt, 2u);
}
