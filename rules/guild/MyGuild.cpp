/*
 * Answers how the player stands in his guild and what his position lets him do, from the guild and
 * union records in the model. His member record, found by the character's id, gives the position,
 * and the position picks the column of the authority row that decides a right. Questions about the
 * union and about alerted guilds ask for a guild first and say no without one. Nothing is kept
 * here, so an answer holds only for the records as they were at the call.
 */
#include "rules/guild/MyGuild.h"

#include <algorithm>
#include <tuple>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Union.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Guild_MemberAuthorityTable.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eGuildPosition;
using UIGuildManager::eGuildPosition;

bool UIGuildManager::IsGuildSpecified() { return NetData::GetGuildDataGsn() != 0; }
eGuildPosition UIGuildManager::MyGuildPosition() {
    // The guild can be known before the player's own record is there; the position is none until
    // then.
    const auto* me = IsGuildSpecified() ? NetData::GetGuildMemberData(NetData::GetCharInfoCuid()) : nullptr;
    return me ? eGuildPosition(me->GuildPosition) : GuildPosition_None;
}
bool UIGuildManager::IsGuildMaster() { return MyGuildPosition() == GuildPosition_Master; }
bool UIGuildManager::IsSubGuildMaster() { return MyGuildPosition() == GuildPosition_SubMaster; }
bool UIGuildManager::IsGuildMember() { return MyGuildPosition() == GuildPosition_Member; }
bool UIGuildManager::GetAuthority(GuildAuthorityType type) {
    // A right without a row is denied to everyone, even to the master.
    const auto* row = GetGuildAuthorityInfoByAuthorityType(type);
    if (!row) return false;
    switch (MyGuildPosition()) {
        case GuildPosition_Master:
            return row->GuildMaster == 1;
        case GuildPosition_SubMaster:
            return row->GuildSubMater == 1;
        case GuildPosition_Member:
            return row->GuildMember == 1;
        // Position none ends here too, so a player without a guild has no rights.
        default:
            return false;
    }
}
std::string_view UIGuildManager::GetGuildPositionLocale(eGuildPosition position) {
    switch (position) {
        case GuildPosition_Master:
            return GetLocaleByTid("GuildUI_003");
        case GuildPosition_SubMaster:
            return GetLocaleByTid("GuildUI_004");
        case GuildPosition_Member:
            return GetLocaleByTid("GuildUI_005");
        default:
            return {};
    }
}

bool UIGuildManager::IsMyGuildMember(uint64_t cuid) { return IsGuildSpecified() && NetData::ContainsGuildMember(cuid); }
RecordList<NetData::GuildMemberData> UIGuildManager::GetPlayingGuildMembers() {
    auto members = NetData::GetGuildMemberDatas();
    std::erase_if(members, [](const auto& member) { return !member->IsPlay; });
    return members;
}
RecordList<NetData::GuildMemberData> UIGuildManager::GetSortedGuildMemberInfoList() {
    auto members = NetData::GetGuildMemberDatas();
    // Sorts upwards, so the contribution is negated to put the greater first: 500 and 20 become
    // -500 and -20. The cast to a signed type comes before the minus, as an unsigned value would
    // wrap around. Equal members keep their order.
    std::ranges::stable_sort(members, {}, [](const auto& member) {
        return std::tuple(uint32_t(member->GuildPosition), -int64_t(member->TotalContribution));
    });
    return members;
}

bool UIGuildManager::IsUnionSpecified() { return IsGuildSpecified() && NetData::GetUnionGsn(); }
bool UIGuildManager::IsUnionMaster() {
    // The checks run from left to right, so the union's record is read only after a union is
    // known.
    return IsUnionSpecified() && NetData::GetUnionMainInfo()->MasterGuildGsn == NetData::GetGuildDataGsn() &&
           IsGuildMaster();
}
bool UIGuildManager::IsUnionGuildByUnionGsn(uint32_t unionGsn) {
    // 0 is turned away first, or it would match a guild that is in no union.
    return unionGsn && IsGuildSpecified() && unionGsn == NetData::GetUnionGsn();
}
bool UIGuildManager::IsAlertGuildByGuildGsn(uint64_t guildGsn) {
    return IsGuildSpecified() && NetData::HaveGuildAlertData(guildGsn);
}
bool UIGuildManager::IsAlertGuildByGuildName(std::string_view guildName) {
    return IsGuildSpecified() && !guildName.empty() && NetData::HaveGuildAlertData(guildName);
}
