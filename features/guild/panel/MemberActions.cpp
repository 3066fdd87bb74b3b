/*
 * Fills two popups: one with the actions on a single guild member, one with the letters of those
 * who want to join or were invited. The first keeps just a cuid and looks the member up whenever
 * it needs him, so it closes itself once a guild change has removed him. Changes to his position
 * go through Confirm, which asks first; a visit asks about its cost. The second shows both kinds
 * of letters in one list with the same row and sends its answers through Ask, where a failure
 * makes it ask for both lists again.
 */
#include "features/guild/panel/MemberActions.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/items/Items.h"
#include "client/model/social/Friends.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Guild.h"
#include "features/guild/GuildBadges.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "platform/text/Format.h"
#include "rules/guild/MyGuild.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/IconNames.h"
#include "rules/texts/TimeTexts.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Guild.h"
#include "ui/doors/Social.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace UIGuildManager;
using enum GuildAuthorityType;
using enum projectvosk_enum::eGuildPosition;
using platform::Format;
using StringHelper::WithoutTags;

static PanelFactory<UIGuild_GuildMemberManagementPopup> memberFactory;
static PanelFactory<UIGuild_JoinManagementPopup> joinFactory;

// The heads begin at x 66 and 304, as do the name and the state in the row below; moved apart, the
// columns no longer line up.
static const ui::LayoutFile headLayout{"UIGuild_JoinManagementPopup.heads", R"(
    size   0x26
    left   66,0    head0~text.head 230x22
    left   304,0   head1~text.head 120x22
)"};
static const ui::LayoutFile rowLayout{"GuildJoinRow", R"(
    size   664x64 plate
    left   12,0    classIcon@40~medal
    left   66,-12  nameText~text.name 230x24
    left   66,13   tendencyText~text.caption 230x20
    left   304,0   stateText~text.caption 120x22
    right  10,0    row 8 declineBtn~button.blue 104x40 acceptBtn~button.blue 104x40
)"};

// ---- a member

void UIGuild_GuildMemberManagementPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    delegateBtn.OnClick(ui::Sound::Press,
                        [this] { Confirm("GuildUI_045", [this] { MClient::OnReqGuildMasterDelegate(cuid); }); });
    appointBtn.OnClick(ui::Sound::Press, [this] {
        Confirm("GuildUI_047", [this] { MClient::OnReqGuildMemberAppoint(cuid, GuildPosition_SubMaster); });
    });
    releaseBtn.OnClick(ui::Sound::Press, [this] {
        // Releasing a deputy is the same request as appointing one, with the plain member's
        // position as the new one.
        Confirm("GuildUI_048", [this] { MClient::OnReqGuildMemberAppoint(cuid, GuildPosition_Member); });
    });
    kickBtn.OnClick(ui::Sound::Press,
                    [this] { Confirm("GuildUI_046", [this] { MClient::OnReqGuildMemberkick(cuid); }); });
    whisperBtn.OnClick(ui::Sound::Press, [this] {
        // The guild panel and this popup make room once the chat with him is open; if it can't be
        // opened, both stay.
        if (!Member() || !UIMgr::OpenPanel<UIChatPanel>(false, std::string(*Member()->Nickname))) return;
        UIMgr::Close<UIGuild_GuildPanel>();
        Close();
    });
    friendBtn.OnClick(ui::Sound::Press, [this] {
        if (Member()) UILogic::TryFriendRequireAdd(Member()->Nickname);
    });
    partyBtn.OnClick(ui::Sound::Press, [this] {
        if (!Member()) return;
        // A copy, because the callback may run when the member's data has already gone.
        const std::string name = Member()->Nickname;
        UIPartyManager::DoRequestInvitePartyMember(
            name, true, {this, [name] {
                             UIMgr::ShowToastMessage(eToastType::Type_Normal,
                                                     GetLocaleFormatByTid("CommonUI_1379", WithoutTags(name)));
                         }});
    });
    teleportBtn.OnClick(ui::Sound::Press, [this] { Visit(); });
    RefreshOn(NetData::GuildChangeEvent, NetData::PartyChangeEvent);
}

void UIGuild_GuildMemberManagementPopup::LateInit(uint64_t of) { cuid = of; }

void UIGuild_GuildMemberManagementPopup::Refresh() {
    const auto* member = Member();
    if (!member) return Close();
    titleText.SetPlain(*member->Nickname);
    positionText.Set(GetGuildPositionLocale(member->GuildPosition));
    commentText.SetActive(!member->Comment->empty());
    commentText.SetPlain(*member->Comment);
    const auto members = NetData::GetGuildMemberDatas();
    // Counted anew at each refresh: with two deputies a third can still be appointed, with three
    // appointBtn is grey until one is released.
    const auto deputies =
        std::ranges::count_if(members, [](const auto& each) { return each->GuildPosition == GuildPosition_SubMaster; });
    constexpr int kMostDeputies = 3;
    const CharacterTable* row = GetCharacterByTid(member->CharacterTid);
    const bool isDeputy = member->GuildPosition == GuildPosition_SubMaster, isThere = member->IsPlay;
    // The mastership goes just to a class that may lead a guild. A character without a row in the
    // table counts as one that may not, and the row is tested before it is read.
    delegateBtn.SetInteractable(GetAuthority(MasterDelegate) && row && MayLeadGuild(row->ClassType));
    appointBtn.SetInteractable(GetAuthority(SubMasterAppoint) && !isDeputy && deputies < kMostDeputies);
    releaseBtn.SetInteractable(GetAuthority(SubmasterRelease) && isDeputy);
    // A lower number is a higher position, so one may kick those below oneself but not one's
    // equals, such as one deputy another.
    kickBtn.SetInteractable(GetAuthority(MemberKick) && MyGuildPosition() < member->GuildPosition);
    whisperBtn.SetInteractable(isThere);
    // Besides being there, he must not be a friend already nor be found by GetCharSelectionInfo,
    // and there must be room: if the config allowed 50 friends, 49 would pass and 50 would not.
    friendBtn.SetInteractable(isThere && !NetData::HaveFriendDataMsg(cuid) && !NetData::GetCharSelectionInfo(cuid) &&
                              int(NetData::GetFriendCountInfoDataMsgData().FriendCnt) <
                                  GetConfigValue1_Tid(config::MostFriends));
    // An invitation from here needs a normal party that the player leads himself; without a party
    // the button stays grey.
    const bool leadsParty =
        UIPartyManager::hasNormalParty() && NetData::GetPartyInfoOwnerCuid() == NetData::GetCharInfoCuid();
    partyBtn.SetInteractable(isThere && leadsParty && !UIPartyManager::HasNormalPartyMemberFromCuid(cuid) &&
                             UIPartyManager::GetMemberCount() < UIPartyManager::PartyMemberMaxCount());
    teleportBtn.SetInteractable(isThere);
}

// The question gets his position and name as its two values. Yes sends the request and closes this
// popup at once, without waiting for the reply.
void UIGuild_GuildMemberManagementPopup::Confirm(const char* question, platform::Callback<void()> action) {
    const auto* member = Member();
    if (!member) return;
    UIPopUp::SetPopup(
        GetLocaleFormatByTid(question, GetGuildPositionLocale(member->GuildPosition), WithoutTags(member->Nickname)),
        PopUpBtnStyle::YESNO, {this, [this, action = std::move(action)]() mutable {
                                   action();
                                   Close();
                               }});
}

// The popup is given the price and what the player owns of the item, and tells the callback
// whether that is enough. If so, the teleport is requested; if not, no request goes out and the
// ways to get the item are shown.
void UIGuild_GuildMemberManagementPopup::Visit() {
    const auto* member = Member();
    if (!member) return;
    const uint32_t item = ConfigNumber(config::GuildTeleportCostItem);
    const uint32_t count = ConfigNumber(config::GuildTeleportCostCount);
    UIPopUp::SetNeedCostPopup(
        GetLocaleFormatByTid("GuildUI_049", GetGuildPositionLocale(member->GuildPosition),
                             WithoutTags(member->Nickname)),
        {.itemTid = item, .itemCnt = NetData::GetStackableItemCount(item), .isNotEnoughItemCountMsg = true}, count,
        {this, [this, item](bool isEnough) {
             if (isEnough)
                 UITeleportHelper::StartTeloeportEvent(MClient::OnReqTeleportToGuildMember(cuid));
             else
                 ports::ShowGetItemContentsLinkPanel(item);
         }});
}

// ---- those who aren't members yet

template <class Letter>
void GuildJoinRow::Show(const Letter& letter) {
    // Requests and invitations are different types, so this is a template over the fields that
    // both have. The buttons and the dot differ between them and are left to the caller.
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(letter.CharacterTid));
    nameText.SetPlain(Format("Lv.{0}  {1}", GetLevelByTotalExp(letter.Exp), *letter.NickName));
    // The enum's number is raised by one to get the key of its text: 0 gives TendencyName_1, 1
    // gives TendencyName_2.
    tendencyText.Set(
        GetLocaleByTid("TendencyName_" + std::to_string(int(GetTendencyTypeByCurTendencyPoint(letter.Tendency)) + 1)));
    stateText.Set(letter.IsPlay ? std::string(GetLocaleByTid("CommonUI_0035"))
                                : StringHelper::GetLastTimeStringByServerMs(letter.LastConnDT));
}

void UIGuild_JoinManagementPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    // Page 0 holds the requests to join, page 1 the invitations; Refresh relies on this order of
    // the keys.
    pages.SetKeys({"CommonUI_0045", "CommonUI_0047"}, [this](int) { Refresh(); });
    inviteBtn.OnClick(ui::Sound::Press, [this] {
        UIPopUp::SetInputPopup(GetLocaleByTid("GuildUI_050"), GetLocaleByTid("CommonUI_0049"),
                               {this, [](std::string name) { MClient::OnReqGuildInvitation(name); }});
    });
    RefreshOn(NetData::GuildChangeEvent);
}

static void AskForLetters() {
    MClient::OnReqGuildInvitationInfo();
    MClient::OnReqGuildRequireInfo();
}
void UIGuild_JoinManagementPopup::LateInit() {
    pages.SelectSilent(0);
    AskForLetters();
}

// The badge counts as looked at on leaving, not on opening, so the dots of the rows aren't given
// up while one is still reading.
void UIGuild_JoinManagementPopup::OnPanelDisable() {
    LookedAt(eReddotContentsType::GuildJoinRequire);
    UIBasePanel::OnPanelDisable();
}

// The request is passed in as a function, so that accepting, declining and cancelling share one
// way. The first lambda holds both parameters by reference and thus has to run before Ask returns.
void UIGuild_JoinManagementPopup::Ask(const auto& request, uint64_t cuid) {
    asking.Run([&] { return Patiently(request(cuid)); },
               [](const auto& reply) {
                   if (!reply) AskForLetters();  // somebody else was faster: what is there now?
               });
}

void UIGuild_JoinManagementPopup::Refresh() {
    if (!GetAuthority(JoinAccept)) return Close();
    int count = 0;
    if (pages.Selected() == 0) {
        const auto list = NetData::GetGuildRequireInfoListForGuild();
        // The lambda below keeps its own copy of the list, because rows may still be filled after
        // Refresh has returned.
        count = int(list.size());
        letters.SetScrollItems(
            count,
            [this, list](int at, GuildJoinRow& row) {
                const uint64_t cuid = list[size_t(at)]->GuildRequireInfo->Cuid;
                row.Show(*list[size_t(at)]);
                UIMgr::CreateReddotObject(&row.classIcon, {eReddotContentsType::GuildJoinRequire}, {cuid});
                // One scroll list serves both pages, so each branch sets the buttons completely,
                // including what the other branch may have left on a row.
                row.acceptBtn.SetActive(true);
                row.acceptBtn.OnClick(ui::Sound::Press,
                                      [this, cuid] { Ask(MClient::OnReqGuildJoinRequireAccept, cuid); });
                row.declineBtn.SetKey("CommonUI_0017");
                row.declineBtn.OnClick(ui::Sound::Close,
                                       [this, cuid] { Ask(MClient::OnReqGuildJoinRequireDecline, cuid); });
            },
            false);
    } else {
        const auto list = NetData::GetGuildInvitationInfoListForGuild();
        count = int(list.size());
        letters.SetScrollItems(
            count,
            [this, list](int at, GuildJoinRow& row) {
                const uint64_t cuid = list[size_t(at)]->GuildInvitationInfo->Cuid;
                row.Show(*list[size_t(at)]);
                // The row may have shown a request before, whose dot would otherwise stay on the
                // icon.
                UIMgr::ClearReddotObject(&row.classIcon);
                row.acceptBtn.SetActive(false);
                row.declineBtn.SetKey("CommonUI_0026");
                row.declineBtn.OnClick(ui::Sound::Close,
                                       [this, cuid] { Ask(MClient::OnReqGuildInvitationCancel, cuid); });
            },
            false);
    }
    emptyText.SetActive(!count);
}
