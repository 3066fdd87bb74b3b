// What members do for their guild each day, and the guilds that it keeps an eye on.
#include <algorithm>

#include "gamedata/Types.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_AttendanceTable.h"
#include "gamedata/rows/Guild_DonationTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/guild/Storage.h"
#include "protocol/message_guild.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using namespace razevazurov_urediv;
using enum eServerErrorCode;

namespace {

// The day turns at the daily reset that HasReset knows, so attendance, donation counts and the
// guild's head count all start anew at the same moment.
bool IsOfToday(int64_t moment) { return !HasReset(eResetTimeType::Day, moment); }

// The setting is in seconds and the clock in milliseconds. With a setting of 3600, a member who
// joined at 1,000,000 passes from 4,600,000 on, that moment included.
void RequireStay(const GuildMemberInfo& member, uint32_t secondsTid, eServerErrorCode otherwise) {
    Require(Accounts::Now() >= member.JoinDT + ConfigNumber(secondsTid) * int64_t(1000), otherwise);
}

// By what the member does, or what it gives.
void Contribute(Guild& guild, GuildMemberInfo& member, uint32_t points, bool isDonation) {
    // This has to come before the sums. It compares LastContributionDT with the weekly reset, and
    // once that is set to now below, last week's points would pass for this week's.
    BeginWeek(member);
    const auto add = [=](auto& sum) { sum = sum + points; };
    add(isDonation ? member.WeeklyDonationContribution : member.WeeklyContribution);
    add(isDonation ? member.TotalDonationContribution : member.TotalContribution);
    // Whole division: 25 points give 2 guild points, and fewer than 10 give none.
    member.GuildPoint = member.GuildPoint + points / 10;
    member.LastContributionDT = Accounts::Now();
    GiveGuildExp(guild, points);
}

// Each kind is cleared by its own last date. Dates stay as they are and only stale counts change,
// so a second call on the same day does nothing; both the donation request and Donate rely on
// that.
void BeginDay(GuildMemberInfo& member) {
    if (!IsOfToday(member.LastNormalDonationDT)) member.NormalDonationCnt = 0;
    if (!IsOfToday(member.LastSeniorDonationDT)) member.SeniorDonationCnt = 0;
    if (!IsOfToday(member.LastSpecialDonationDT)) member.SpecialDonationCnt = 0;
}

// Nothing turns the day over on a timer. It happens when somebody attends or the counts are asked
// for, however many days later that is.
void CountAnew(Guild& guild) {
    if (IsOfToday(guild.countedDT)) return;
    constexpr int64_t kDay = 86'400'000;
    // Counted yesterday at 20:00 with 12 present: a day later falls into today, so the 12 become
    // yesterday's. Counted three days ago, a day later is still before the last reset, so nobody
    // was there yesterday and it becomes 0.
    guild.presentYesterday = IsOfToday(guild.countedDT + kDay) ? guild.presentToday : 0;
    guild.presentToday = 0;
    // Marks the counts as today's, so further calls return at the top instead of moving them a
    // second time.
    guild.countedDT = Accounts::Now();
}

// The more members were there the day before, the more each of them gets.
On<ReqGuildAttendance> attend{[](Player& player, auto& request, auto& answer) {
    Guild& guild = OwnGuild(player);
    Require(guild.Id() == request.GuildGsn, Guild_NotFound);
    GuildMemberInfo& me = OwnMember(player);
    RequireStay(me, config::SecondsBeforeGuildAttendance, Guild_AttendanceTooEarly);
    // Attend doesn't check this itself and overwrites the date, so a second attendance has to be
    // refused before it.
    Require(!IsOfToday(me.AttendanceDT), Guild_AttendanceAlready);
    // Attending comes before the reward is chosen, because it turns the day over. For the first
    // member of the day, presentYesterday would otherwise still belong to an earlier day.
    Attend(player.server, guild, me);
    const Guild_AttendanceTable* reached = nullptr;
    // The last row that fits wins, so the rows have to be in rising order of NeedMemberCnt. With
    // rows for 1, 10 and 20 members and 12 present yesterday, the one for 10 is taken. When no row
    // fits, the attendance still counts but brings no items.
    for (const auto* row : GetGuildAttendanceDataList())
        if (row->NeedMemberCnt <= guild.presentYesterday) reached = row;
    if (reached)
        for (size_t i = 0; i < reached->RewardID.size(); ++i) {
            auto& reward = protocol::Add(answer.RewardItems);
            reward.Tid = reached->RewardID[i];
            reward.Cnt = reached->RewardCnt.Get(i);
            GiveStack(player, reward.Tid, reward.Cnt);
        }
    player.Remember();
    auto& mine = answer.GuildAttendanceinfo.Ensure();
    mine.GuildGsn = request.GuildGsn;
    mine.Cuid = me.Cuid;
    mine.AttendanceYmd = mine.AttendanceRegDT = int64_t(me.AttendanceDT);
    answer.GuildAttendanceCntinfo = AttendanceOf(guild);
    NotiGuildAttendanceCntInfo notice;
    notice.GuildAttendanceCntinfo = answer.GuildAttendanceCntinfo;
    notice.Cuid = me.Cuid;
    TellGuild(player.server, guild, notice, me.Cuid);
}};

// All conditions are checked before the cost is taken, so a refused donation changes no stacks.
// Donate handles the guild's side; the cost and the donor's own rewards are handled here.
On<ReqGuildDonation> donate{[](Player& player, auto& request, auto& answer) {
    Guild& guild = OwnGuild(player);
    GuildMemberInfo& me = OwnMember(player);
    const Guild_DonationTable* row = GetGuildDonationDataByDonationType(request.SelectTid);
    Require(row, Guild_DonationWrongType);
    RequireStay(me, config::SecondsBeforeGuildDonation, Guild_DonationCoolTime);
    // Without this, yesterday's donations would still fill today's limit.
    BeginDay(me);
    // The three kinds share one limit: if it is 3, two normal donations and a special one use it
    // up.
    const uint32_t given = me.NormalDonationCnt + me.SeniorDonationCnt + me.SpecialDonationCnt;
    Require(int32_t(given) < GetConfigValue1_Tid(config::GuildDonationsADay), Guild_DonationFull);
    Require(CountOf(*player.character, row->DonationCostItem) >= row->DonationCostCount, Guild_DonationNotEnoughCost);
    TakeStack(player, row->DonationCostItem, row->DonationCostCount);
    Donate(player.server, guild, me, *row);
    answer.UseItem.Ensure().Tid = row->DonationCostItem;
    answer.UseItem->Cnt = row->DonationCostCount;
    for (size_t i = 0; i < row->RewardID.size(); ++i) {
        auto& reward = protocol::Add(answer.GetItems);
        reward.Tid = row->RewardID[i];
        reward.Cnt = row->RewardCnt.Get(i);
        GiveStack(player, reward.Tid, reward.Cnt);
    }
    answer.DonationType = row->DonationType;
    // Filled in after Donate, so the answer shows the new experience and counts.
    answer.Guildinfo = guild.info;
    for (const auto& member : guild.members)
        if (member->Cuid == me.Cuid) answer.GuildMemberinfo = member;
    player.Remember();
}};

// Also while the members look at it.
Tick beginWeek{10, [](PracticeServer& server, double) {
                   for (Guild& guild : Guilds::Of(server).all)
                       for (const auto& member : guild.members) {
                           // True just once a week for a member who had points, so a notice goes
                           // out at the change and not every time this runs.
                           if (!BeginWeek(*member)) continue;
                           server.accounts.MarkChanged();
                           NotiGuildMemberUpdate notice;
                           notice.GuildMemberInfo = member;
                           TellGuild(server, guild, notice);
                       }
               }};

// ---- guilds to watch

On<ReqGuildAlertList> watched{[](Player& player, auto&, auto& answer) {
    // Guilds are kept by id and looked up anew, so one that no longer exists is left out of the
    // answer.
    for (const uint64_t id : OwnGuild(player).watched)
        if (const Guild* other = Guilds::Of(player.server).Find(id))
            answer.GuildAlertInfos.push_back(AlertOf(player.server, *other));
}};
On<ReqGuildAlertAdd> watch{[](Player& player, auto& request, auto&) {
    Guild& guild = RequireRight(player, GuildAuthorityType::GuildAlertAdd);
    const Guild* other = Guilds::Of(player.server).Find(request.GuildGsn);
    // The null test also guards the uses of other below.
    Require(other && other != &guild, Guild_AlertWrongTarget);
    Require(!std::ranges::count(guild.watched, other->Id()), Guild_AlertAlready);
    constexpr size_t kMost = 30;
    // Checked before adding: the thirtieth guild is accepted, the next one refused.
    Require(guild.watched.size() < kMost, Guild_AlertFull);
    guild.watched.push_back(other->Id());
    player.Remember();
    NotiGuildAlertAdd notice;
    notice.GuildAlertInfo = AlertOf(player.server, *other);
    TellGuild(player.server, guild, notice);
}};
On<ReqGuildAlertDel> dontWatch{[](Player& player, auto& request, auto&) {
    Guild& guild = RequireRight(player, GuildAuthorityType::GuildAlertDel);
    // The number of erased ids serves as the test, so 0 means it wasn't watched. The other guild
    // isn't looked up, so one that is gone can still be removed.
    Require(std::erase(guild.watched, uint64_t(request.GuildGsn)), Guild_AlertNotFound);
    player.Remember();
    NotiGuildAlertDel notice;
    notice.GuildGsn = request.GuildGsn;
    TellGuild(player.server, guild, notice);
}};

}  // namespace

// Tells whether anything was cleared. Members without weekly points are passed over, because their
// LastContributionDT stays in the old week and they would otherwise be reported as changed at
// every call.
bool practice::BeginWeek(GuildMemberInfo& member) {
    const bool hasCounted = member.WeeklyContribution || member.WeeklyDonationContribution;
    if (!hasCounted || !HasReset(eResetTimeType::Week, member.LastContributionDT)) return false;
    member.WeeklyContribution = member.WeeklyDonationContribution = 0;
    return true;
}

// The member must be the very object held in guild.members, not an equal copy: the search compares
// addresses, and its result is used without a check for the end.
void practice::TellOfMember(PracticeServer& server, const Guild& guild, const GuildMemberInfo& member) {
    NotiGuildInfoModify news;
    news.Guildinfo = guild.info;
    TellGuild(server, guild, news);
    NotiGuildMemberUpdate notice;
    notice.GuildMemberInfo =
        *std::ranges::find_if(guild.members, [&](const auto& each) { return each.Get() == &member; });
    TellGuild(server, guild, notice);
}

void practice::Attend(PracticeServer& server, Guild& guild, GuildMemberInfo& member) {
    // Turning the day over first keeps this member in today's count; afterwards, the increment
    // would be moved to yesterday or lost.
    CountAnew(guild);
    member.AttendanceDT = Accounts::Now();
    ++guild.presentToday;
    constexpr uint32_t kPoints = 10;
    Contribute(guild, member, kPoints, false);
    server.accounts.MarkChanged();
    TellOfMember(server, guild, member);
}

// Takes no cost from the donor and checks no limit; that is up to the caller.
void practice::Donate(PracticeServer& server, Guild& guild, GuildMemberInfo& member, const Guild_DonationTable& row) {
    BeginDay(member);
    // Count and date change together, since BeginDay judges the count by that date.
    const auto count = [](auto& number, auto& last) {
        number = number + 1;
        last = Accounts::Now();
    };
    switch (eGuildDonationType(uint8_t(row.DonationType))) {
        case eGuildDonationType::Normal:
            count(member.NormalDonationCnt, member.LastNormalDonationDT);
            break;
        case eGuildDonationType::Advanced:
            count(member.SeniorDonationCnt, member.LastSeniorDonationDT);
            break;
        default:
            count(member.SpecialDonationCnt, member.LastSpecialDonationDT);
    }
    // The row's guild experience also serves as the member's points: 300 adds 300 to the donation
    // sums and 30 guild points.
    Contribute(guild, member, row.RewardGuildExp, true);
    if (row.GuildRewardID) AddToStorage(guild, row.GuildRewardID, row.GuildRewardCnt);
    server.accounts.MarkChanged();
    TellOfMember(server, guild, member);
}

// The guild is const, so the day is turned over on a scratch copy of its three counters. The
// stored ones stay as they are until the next attendance.
Shared<GuildAttendanceCntInfo> practice::AttendanceOf(const Guild& guild) {
    auto counts = protocol::New<GuildAttendanceCntInfo>();
    Guild now;  // as the day stands, also when nobody came yet
    now.presentToday = guild.presentToday;
    now.presentYesterday = guild.presentYesterday;
    now.countedDT = guild.countedDT;
    CountAnew(now);
    counts->TodayCnt = now.presentToday;
    counts->YesterdayCnt = now.presentYesterday;
    counts->RegDT = Accounts::Now();
    return counts;
}
