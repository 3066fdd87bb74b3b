/*
 * Runs the guild window: it builds the tabs, shows the page of the current one and closes when the
 * player has no guild. Opening it asks the server for fresh data and may show the guild's notice;
 * later events lead to Refresh, which passes the call on to the visible page alone. The field
 * current is what all of this turns on, so a page has to be left before it changes. The two
 * batches at the end send their storage requests one by one.
 */
#include "features/guild/panel/UIGuild_GuildPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/requests/Guild.h"
#include "client/requests/GuildStorage.h"
#include "client/requests/Union.h"
#include "client/settings/OfCharacter.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "features/guild/storage/GuildSales.h"
#include "gamedata/lookups/Locale.h"
#include "rules/guild/MyGuild.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/Sleep.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

// These are just named in CloseAll below, for which a declaration is enough.
class GuildUnionAdminPopup;
class UICountSetPopup;
class UIExchange_ItemBuyPopUp;
class UIGuild_AttendanceInfoPopup;
class UIGuild_BenefitPopup;
class UIGuild_ContributionDetailInfoPopup;
class UIGuild_GuildDonationPopup;
class UIGuild_GuildPointBuffInfoPopup;

using Dots = eReddotContentsType;

static PanelFactory<UIGuild_GuildPanel> factory;
static PanelFactory<UIGuildNoticePopup> noticeFactory;
// When the current character was last shown the notice, in server milliseconds.
static OfCharacter<int64_t> noticeSeen{"GuildNotice_", NetData::GetCharInfoCuid};

struct GuildTab {
    eGuildTab tab;
    const char* name;
    // The raid tab has a contents type of its own; the others share that of the guild.
    eContentsType contents;
    std::vector<eReddotContentsType> badges;
};
static const std::vector<GuildTab>& Tabs() {
    static const std::vector<GuildTab> tabs{
        {eGuildTab::Info,
         "CommonUI_0001",
         eContentsType::Guild,
         {Dots::GuildBenefit, Dots::GuildAttendance, Dots::GuildAttendanceInfo, Dots::GuildDonation, Dots::GuildAlert,
          Dots::GuildPointBuff}},
        {eGuildTab::Members, "GuildUI_005", eContentsType::Guild, {Dots::GuildMember, Dots::GuildJoinRequire}},
        {eGuildTab::Skills, "CommonUI_0050", eContentsType::Guild, {Dots::GuildSkillActivate, Dots::GuildSkillEnchant}},
        {eGuildTab::Storage,
         "GuildUI_055",
         eContentsType::Guild,
         {Dots::GuildStorageItem, Dots::GuildStorageEquip, Dots::GuildStorageSellInfo, Dots::GuildStorageCalcInfo,
          Dots::GuildStorageAcquireInfo, Dots::GuildStorageAcquireHistoryInfo, Dots::GuildStorageCalcHistoryInfo}},
        {eGuildTab::Ranking, "CommonUI_0167", eContentsType::Guild, {Dots::GuildRanking}},
        {eGuildTab::GuildRaid, "ContentsMenu_55", eContentsType::GuildRaid, {Dots::GuildDungeon}}};
    return tabs;
}

void UIGuild_GuildPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    std::vector<Record_DyanmicTabInfo> infos;
    for (const GuildTab& tab : Tabs())
        infos.push_back({.TabName = std::string(GameCoreGroupLowData::GetLocaleByTid(tab.name)),
                         .Index = int(tab.tab),
                         .contentsType = tab.contents});
    mainTab.OnInitNonFirstSelect(std::move(infos), [this](int tab) { Show(eGuildTab(tab)); });
    // mainTab is indexed by place here, so the badges rely on the tabs having been added in the
    // order of Tabs().
    for (size_t at = 0; at < Tabs().size(); ++at) UIMgr::CreateReddotObject(&mainTab[int(at)], Tabs()[at].badges);
    // The page just says which batch is wanted. The panel runs it, and so can stop it in Refresh
    // when the guild is gone.
    storagePage.OnBatch([this](bool isSettling) { RunBatch(isSettling ? SettleAll() : ReceiveAll()); });
    RefreshOn(NetData::GuildChangeEvent, NetData::GuildStorageChangeEvent, events::RefreshGuildAttendance);
    // A new day lets members attend and donate again, also in the popups above.
    Listen(events::NewDay, [] { NetData::TriggerGlobalEvent(GlobalEventType::Guild); });
}

void UIGuild_GuildPanel::LateInit(eGuildTab tab) {
    if (!UIGuildManager::IsGuildSpecified()) return Close();
    // A tab that isn't in the list falls back to Info.
    current = std::ranges::count(Tabs(), tab, &GuildTab::tab) ? tab : eGuildTab::Info;
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenGuild);
    AskForAll();
    ShowNotice();
    // If the routine still runs from before, a second one must not be started beside it.
    if (!IsRunning("FollowTime")) Run(FollowTime(), "FollowTime");
}

// Raids and sales begin and end while one looks at them.
Routine UIGuild_GuildPanel::FollowTime() {
    // The wait stands in the loop's step, so the first pass comes at once and the next ones half a
    // second apart.
    for (;; co_await platform::Seconds(0.5)) {
        if (current == eGuildTab::GuildRaid) raidPage.Refresh();
        if (current == eGuildTab::Skills) skillPage.FollowTime();
        if (current == eGuildTab::Storage) storagePage.FollowTime();
    }
}

// Others change it as well, also while the player wasn't there.
void UIGuild_GuildPanel::AskForAll() {
    GuildSales::AskForLists();
    MClient::OnReqGuildAlertList();
    MClient::OnReqGuildMemberList();
    MClient::OnReqGuildInfo();
    MClient::OnReqGuildInvitationInfo();
    MClient::OnReqGuildRequireInfo();
    if (UIGuildManager::IsUnionSpecified()) MClient::OnReqUnionMemberList();
}

void UIGuild_GuildPanel::ShowNotice() {
    const std::string_view notice = NetData::GetGuildDataNotice();
    // Shown at most once a day to a character. While asleep it returns before the time is noted,
    // so the notice still comes at a later opening.
    if (notice.empty() || ServerTime::IsToday(noticeSeen.Get()) || UILogic::IsAsleep()) return;
    UIMgr::OpenPanel<UIGuildNoticePopup>(std::string(notice));
    noticeSeen.Get() = ServerTime::NowMilliseconds();
    noticeSeen.Save();
}

void UIGuild_GuildPanel::LeavePage() {
    if (current == eGuildTab::Info) infoPage.Leave();
    if (current == eGuildTab::Members) memberPage.Leave();
    if (current == eGuildTab::Skills) skillPage.Leave();
    if (current == eGuildTab::Storage) storagePage.Leave();
}

// What was opened from here goes, too: the guild may be gone.
template <class... Panels>
static void CloseAll() {
    (UIMgr::Close<Panels>(), ...);
}
void UIGuild_GuildPanel::OnPanelDisable() {
    LeavePage();
    CloseAll<UIGuild_GuildDonationPopup, UIGuild_AttendanceInfoPopup, UIGuild_BenefitPopup,
             UIGuild_GuildPointBuffInfoPopup, UIGuild_ContributionDetailInfoPopup, UIGuildNoticePopup,
             GuildUnionAdminPopup, UIExchange_ItemBuyPopUp, UICountSetPopup, UIItemInfoPanel>();
    UIBasePanel::OnPanelDisable();
}

void UIGuild_GuildPanel::Show(eGuildTab tab) {
    // Choosing the tab one is already on refreshes its page but doesn't count as leaving it.
    if (tab != current) LeavePage();
    current = tab;
    UIMgr::Close<UIItemInfoPanel>();
    Refresh();
}

void UIGuild_GuildPanel::Refresh() {
    if (!UIGuildManager::IsGuildSpecified()) {
        StopBatch();  // else it couldn't close
        return Close();
    }
    mainTab.OnTabImageEnable(int(current));
    // Pages that aren't current are hidden and not refreshed; they catch up when their tab is
    // chosen.
    const auto show = [this](auto& page, eGuildTab tab) {
        page.SetActive(tab == current);
        if (tab == current) page.Refresh();
    };
    show(infoPage, eGuildTab::Info);
    show(memberPage, eGuildTab::Members);
    show(skillPage, eGuildTab::Skills);
    show(storagePage, eGuildTab::Storage);
    show(rankingPage, eGuildTab::Ranking);
    show(raidPage, eGuildTab::GuildRaid);
}

// ---- one request a thing

Routine UIGuild_GuildPanel::SettleAll() {
    // A failure doesn't end the loop: if the second of three sales fails, the third is still sent.
    // The lists are then asked for once, at the end, as what is shown may no longer match the
    // server.
    bool hasFailed = false;
    for (const auto& sale : UIGuildManager::GetValidGuildStorageAddfareInfoList())
        hasFailed |= !co_await MClient::OnReqGuildStorageItemAddfare(sale->GuildStorageSellGsn).Soon();
    if (hasFailed) GuildSales::AskForLists();
}
Routine UIGuild_GuildPanel::ReceiveAll() {
    bool hasFailed = false;
    for (const auto& drop : UIGuildManager::GetValidGuildStorageAcquireInfoList())
        hasFailed |= !co_await MClient::OnReqGuildStorageAcquireReceive(drop->GuildStorageAcquireGsn).Soon();
    // When nothing failed, asking for the history is enough; otherwise the lists are fetched anew,
    // as after settling.
    if (hasFailed)
        GuildSales::AskForLists();
    else
        MClient::OnReqGuildStorageAcquireHistoryList();
}
