// The guild's raid that the player takes part in: who joins, leaves, moves and leads. The model knows what each means.
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Items.h"
#include "client/model/social/Party.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/GuildRaid.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/time/Clock.h"
#include "protocol/enum_error.h"
#include "protocol/message_guild.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

class UIGuildAttackPanel;
class UIPartyPanel;

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using RecvHandler::On;

namespace {

void End(eGuildRaidEvent event) {
    NetData::HideMyGuildRaidPartyMemberNameDummy();
    UIMgr::Close<UIGuildAttackPanel>();
    UIMgr::Close<UIPartyPanel>();
    NetData::TriggerGlobalEvent(GlobalEventType::Party);
    Tell(events::GuildRaidUpdateEvent, event);
}

platform::Bind bindings[] = {
    {ports::ClearGuildRaidInfo, [] { End(eGuildRaidEvent::OnDestroy); }},
    {ports::LeaveGuildRaid,
     [](platform::Bound<void(bool)> done) {
         platform::Routines::Start([](platform::Bound<void(bool)> done) -> platform::Routine {
             co_await MClient::OnReqGuildRaiderLeave();
             done(!NetData::HaveGuildRaidPary());
         }(std::move(done)));
     }},
};

// ---- in and out

On<ResGuildRaiderEnter> entered{[](ResGuildRaiderEnter& message) { NetData::OnResGuildRaiderEnter(message); }};
On<NotiGuildRaiderEnter> somebodyEntered{
    [](NotiGuildRaiderEnter& message) { NetData::OnNotiGuildRaiderEnter(message); }};
On<ResGuildRaiderLeave> left{[](const Reply<ResGuildRaiderLeave>& reply) {
    // In none any more: the answer to an earlier request was lost.
    if (!reply && reply.error->Code != projectvosk_enum::eServerErrorCode::Raid_IsNotMember)
        return RecvHandler::ShowErrorMesseage(*reply.error);
    if (NetData::HaveGuildRaidPary()) UIMgr::AddSystemChatting(GetLocaleByTid("RaidPartyUI_020"), true);
    End(eGuildRaidEvent::OnLeave);
}};
On<NotiGuildRaiderLeave> somebodyLeft{[](NotiGuildRaiderLeave& message) { NetData::OnNotiGuildRaiderLeave(message); }};
On<ResGuildRaidPartyMemberKick> kicked;
On<NotiGuildRaidPartyMemberKick> somebodyKicked{
    [](NotiGuildRaidPartyMemberKick& message) { NetData::OnNotiGuildRaidPartyMemberKick(message); }};

On<ResGuildRaidInvitation> invited;
// Whatever is asked already has to be answered first: that "Yes" wasn't meant for the raid. Nothing tells whether the
// raid still gathers, and a late "Yes" would begin another: after a while the call is over.
platform::Routine AskToJoin() {
    constexpr double kSeconds = 60;
    const auto isNothingAsked = [] { return !UIMgr::isOpenPanel<UIPopUpPanel>(); };
    double end = platform::Clock::Time() + kSeconds;
    const auto isOver = [&end] { return platform::Clock::Time() >= end || !NetData::GetGuildDataGsn(); };
    co_await platform::Until([&] { return isNothingAsked() || isOver(); });
    if (isOver() || NetData::GetMyRaidPatyInfo()) co_return;
    end = platform::Clock::Time() + kSeconds;  // as long to answer it, however long it waited
    bool isComing = false;
    {
        platform::Entity asker;  // the question goes with it, and with the guild
        const bool isInParty = NetData::GetPartyInfoOwnerCuid();
        UIPopUp::SetPopup(GetLocaleByTid(isInParty ? said::JoinRaid : "CommonUI_0977"), PopUpBtnStyle::YESNO,
                          {&asker, [&isComing] { isComing = true; }});
        co_await platform::Until([&] { return isComing || isNothingAsked() || isOver(); });
    }
    if (isComing && co_await MClient::OnReqGuildRaiderEnter()) UIMgr::OpenPanel<UIGuildAttackPanel>();
}
// Until that is answered, another call means the same.
platform::RoutineHandle asking;
On<NotiGuildRaidInvitation> invitation{[](NotiGuildRaidInvitation&) {
    if (!NetData::GetMyRaidPatyInfo() && !asking.IsRunning()) asking = platform::Routines::Start(AskToJoin());
}};

// ---- who stands where, and leads

On<ResGuildRaiderMove> moved;
On<NotiGuildRaiderMove> somebodyMoved{[](NotiGuildRaiderMove& message) { NetData::OnNotiGuildRaiderMove(message); }};
On<ResGuildRaidMasterDelegate> handedOver;
On<NotiGuildRaidMasterDelegate> newMaster{
    [](NotiGuildRaidMasterDelegate& message) { NetData::OnNotiGuildRaidMasterDelegate(message); }};
On<ResGuildRaidPartyMasterDelegate> partyHandedOver;
On<NotiGuildRaidPartyMasterDelegate> newPartyMaster{
    [](NotiGuildRaidPartyMasterDelegate& message) { NetData::OnNotiGuildRaidPartyMasterDelegate(message); }};
On<ResGuildRaidMasterUsurp> usurped;
On<NotiGuildRaidMasterUsurp> usurper{[](NotiGuildRaidMasterUsurp& notice) {
    if (!NetData::HaveGuildRaidPary()) return;
    constexpr int64_t kPause = 10'000;
    NetData::SetGuildRaidMasterCuid(notice.GuildRaidMasterCuid);
    NetData::MasterUsurpCooltime = ServerTime::NowMilliseconds() + kPause;
    Tell(events::GuildRaidUpdateEvent, eGuildRaidEvent::OnNotiGuildRaidMasterUsurp);
}};

// ---- the rest

On<ResGuildRaidSetPartyItemDistributionType> rule{[](ResGuildRaidSetPartyItemDistributionType& message) {
    NetData::OnResGuildRaidSetPartyItemDistributionType(message);
}};
On<NotiGuildRaidSetPartyItemDistributionType> newRule{[](NotiGuildRaidSetPartyItemDistributionType& message) {
    NetData::OnNotiGuildRaidSetPartyItemDistributionType(message);
}};
On<NotiUpdateGuildRaidPlayerInfo> changed{[](NotiUpdateGuildRaidPlayerInfo& notice) {
    if (notice.ChracterInfo) NetData::OnNotiUpdateGuildRaidPlayerInfo(notice);
}};
On<ResGuildRaidMemberTeleport> visited{[](ResGuildRaidMemberTeleport& answer) {
    if (const auto& paid = answer.TeleportResultInfo; paid && paid->CostItemTid.Specified())
        NetData::RemoveConsumeItem(paid->CostItemTid, paid->SetItemCount, true);
}};
On<ResGuildDungeonEnterMode> isIn;

}  // namespace
