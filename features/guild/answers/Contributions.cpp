// What members bring their guild each day, with what they get for it, and the guilds that it keeps an eye on.
#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/GuildStorage.h"
#include "features/guild/answers/GuildAnswers.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "protocol/message_guild.h"
#include "rules/items/Gains.h"
#include "ui/kit/ItemLook.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIRewardPopup.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using RecvHandler::On;

namespace {

// Puts the rewards into the model, announces each in the chat and returns their faces for the
// popup. It adds to the inventory each time it is called, so handlers must sort out repeated
// answers before.
std::vector<ui::ItemFace> Take(const RecordList<razevazurov_urediv::StackableItemCountInfo>& rewards) {
    std::vector<ui::ItemFace> faces;
    for (const auto& reward : rewards) {
        NetData::AddItemData(reward->Tid, reward->Cnt, true, ItemHelper::GetLock(reward->Tid, 0));
        UILogic::ShowItemGetChatMsg(reward->Tid, reward->Cnt);
        faces.push_back(ui::FaceOfItem(reward->Tid, reward->Cnt));
    }
    return faces;
}

On<ResGuildAttendance> attended{[](ResGuildAttendance& answer) {
    const auto& attendance = answer.GuildAttendanceinfo;
    // Has to stand before anything is stored: the model takes this date further down, and a
    // repeated answer is known by it. An answer without attendance data can't be compared and goes
    // on.
    if (attendance && attendance->AttendanceRegDT == NetData::GetGuildAttendanceData().AttendanceRegDT)
        return;  // it came twice
    NetData::AddGuildAttendanceCntData(answer.GuildAttendanceCntinfo);
    NetData::AddGuildAttendanceData(attendance);
    // The member list keeps its own date for each member, so it is brought up to date too, if the
    // member is known.
    if (attendance)
        if (auto* member = NetData::GetGuildMemberData(attendance->Cuid))
            member->AttendanceDT = attendance->AttendanceRegDT;
    Tell(events::GuildAttendanceByRedDot);
    Tell(events::RefreshGuildAttendance);
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    // Without rewards no popup appears. The count in its title is read only now, after this
    // answer's counts have gone into the model.
    if (auto rewards = Take(answer.RewardItems); !rewards.empty())
        UIRewardPopup::Show({},
                            platform::Format("{0} {1}", GetLocaleByTid("GuildUI_023"),
                                             uint64_t(NetData::GetGuildAttendanceCntData().YesterdayCnt)),
                            std::move(rewards), RewardType::EventReward);
}};
On<NotiGuildAttendanceCntInfo> othersAttended{
    [](NotiGuildAttendanceCntInfo& notice) { NetData::OnNotiGuildAttendanceCntInfo(notice); }};

// Of all kinds, which tells one donation from the next.
int64_t LastDonation(const NetData::GuildMemberData& member) {
    return std::max({int64_t(member.LastNormalDonationDT), int64_t(member.LastSeniorDonationDT),
                     int64_t(member.LastSpecialDonationDT)});
}
LastAnswer lastDonation;
On<ResGuildDonation> donated{[](ResGuildDonation& answer) {
    const auto& donor = answer.GuildMemberinfo;
    // IsAgain also remembers the date it is asked about, so it should be asked once for each
    // answer. Going on with a repeated one would take the cost and add the rewards twice.
    if (donor && lastDonation.IsAgain(uint64_t(LastDonation(*donor)))) return;
    NetData::SetGuildInfo(answer.Guildinfo);
    NetData::AddGuildMemberData(donor);
    if (answer.UseItem) NetData::RemoveConsumeItem(answer.UseItem->Tid, answer.UseItem->Cnt, false);
    MClient::OnReqGuildStorageTotalList(uint32_t(NetData::GetGuildDataGsn()));  // the guild got something, too
    auto rewards = Take(answer.GetItems);
    Tell(events::GuildDonationByRedDot);
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    constexpr const char* kKinds[] = {"GuildUI_029", "GuildUI_030", "GuildUI_031"};
    // Types count from 1 and the array from 0. Type 1 gives the first name, while 0 wraps around
    // to a huge unsigned number, fails the size check and leaves the name empty.
    const uint32_t kind = answer.DonationType - 1;
    const std::string_view name = kind < std::size(kKinds) ? GetLocaleByTid(kKinds[kind]) : std::string_view();
    // Shown even when there are no rewards, unlike the popup for attendance.
    UIRewardPopup::Show({}, GetLocaleFormatByTid("GuildUI_033", name), std::move(rewards), RewardType::EventReward);
}};

// ---- guilds to watch

On<ResGuildAlertList> watched{[](ResGuildAlertList& answer) {
    // The answer holds the whole list, so the old one goes first; otherwise guilds that are no
    // longer watched would stay.
    NetData::ClearGuildAlertDatas();
    for (const auto& guild : answer.GuildAlertInfos) NetData::AddGuildAlertData(guild);
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
}};
On<NotiGuildAlertAdd> watchesMore{[](NotiGuildAlertAdd& notice) {
    if (!notice.GuildAlertInfo) return;
    NetData::AddGuildAlertData(notice.GuildAlertInfo);
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    // Told after the model has the guild, so that whoever reacts can find it there. The badge is
    // given the guild's id, the same one that its removal names below.
    Tell(events::GuildAlertByReddot, eRedDotContentsUpdateType::Add, notice.GuildAlertInfo->Gsn);
}};
On<NotiGuildAlertDel> watchesLess{[](NotiGuildAlertDel& notice) {
    NetData::RemoveGuildAlertData(notice.GuildGsn);
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    Tell(events::GuildAlertByReddot, eRedDotContentsUpdateType::Delete, notice.GuildGsn);
}};
// These two answers only tell the player that it worked. The list itself changes with the notices
// above.
On<ResGuildAlertAdd> added{[](ResGuildAlertAdd&) { UIMgr::Say("CommonUI_1708"); }};
On<ResGuildAlertDel> removed{[](ResGuildAlertDel&) { UIMgr::Say("CommonUI_1697"); }};

}  // namespace
