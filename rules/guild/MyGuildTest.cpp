/*
 * Walks one player through the stages of guild life and checks rights and union answers at each:
 * no guild, a guild without his own record, each of the three positions, and the guild gone again.
 * The order of the steps matters, since all of them work on the same global records.
 */
#include "rules/guild/MyGuild.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Union.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using namespace razevazurov_urediv;
using enum projectvosk_enum::eGuildPosition;

TEST(MyGuildTest, PositionsHaveRights) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    // Type 13 is MemberKick. The row grants it to the master and the submaster and leaves out the
    // plain member's column, so he is refused.
    tables.Set("Guild_MemberAuthority", R"([{"TID_ui": 1, "GuildAuthorityType": 13, "GuildMaster": 1,
                                             "GuildSubMater": 1}])");
    auto me = protocol::New<NetData::CharData>();
    me->Cuid = 7;
    NetData::SetCharInfo(me);
    auto uni = protocol::New<UnionMainInfo>();
    uni->Gsn = 3;
    uni->MasterGuildGsn = 5;

    EXPECT_FALSE(UIGuildManager::GetAuthority(GuildAuthorityType::MemberKick));
    auto guild = protocol::New<GuildTotalInfo>();
    guild->GuildInfo.Ensure().Gsn = 5;
    NetData::SetGuildTotalInfo(guild);
    NetData::SetUnionMainInfo(uni);
    EXPECT_EQ(UIGuildManager::MyGuildPosition(), GuildPosition_None) << "the own record isn't there yet";

    auto member = protocol::New<GuildMemberInfo>();
    member->Cuid = 7;
    NetData::AddGuildMemberData(member);
    for (const auto position : {GuildPosition_Master, GuildPosition_SubMaster, GuildPosition_Member}) {
        // The record was already handed over; the model shares it, so a change made here shows in
        // the next answer.
        member->GuildPosition = position;
        EXPECT_EQ(UIGuildManager::GetAuthority(GuildAuthorityType::MemberKick), position != GuildPosition_Member);
        EXPECT_FALSE(UIGuildManager::GetAuthority(GuildAuthorityType::UnionChat)) << "no row";
        EXPECT_EQ(UIGuildManager::IsUnionMaster(), position == GuildPosition_Master);
    }
    EXPECT_TRUE(UIGuildManager::IsUnionGuildByUnionGsn(3));
    // Empties the guild but doesn't touch the union's record: the answers must turn to no through
    // the guild alone.
    NetData::SetGuildTotalInfo({});
    EXPECT_FALSE(UIGuildManager::IsUnionMaster());
    EXPECT_FALSE(UIGuildManager::IsUnionGuildByUnionGsn(3));
    NetData::DestroyGameObject();
}
