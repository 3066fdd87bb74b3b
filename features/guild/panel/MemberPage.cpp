/*
 * Shows the guild's members as a sorted list and offers what the player may do here: open the
 * letters of those who want to join, take over the guild, or write a comment about himself.
 * Refresh takes the members, drops those who don't belong in the chosen view, sorts the rest and
 * hands them to the scroll list, which fills its rows through GuildMemberRow::Show. A press on
 * somebody else's row opens the popup with the actions on him.
 */
#include "features/guild/panel/MemberPage.h"

#include <algorithm>
#include <tuple>

#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Guild.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/panel/MemberActions.h"
#include "features/guild/widgets/GuildRow.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "platform/text/Format.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUPTextInput.h"
#include "ui/popup/UIPopUp.h"

class UIGuild_JoinManagementPopup;

using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;
using May = GuildAuthorityType;
using platform::Format;

// Heads and rows share the x values 66, 398, 520, 620, 770 and 940, so a column has to be moved in
// both. Heads 3 and 4 are higher than the others, as they name a total and a week.
static const ui::LayoutFile headLayout{"GuildMemberPage.heads", R"(
    size   0x46
    left   66,0    head0~text.caption 260x24
    left   398,0   head1~text.caption 120x24
    left   520,0   head2~text.caption 98x24
    left   620,0   head3~text.caption 148x44
    left   770,0   head4~text.caption 166x44
    left   940,0   head5~text.caption 210x24
)"};
static const ui::LayoutFile rowLayout{"GuildMemberRow", R"(
    size   0x64
    fill   0,0     pressBtn~plate
    left   12,0    classIcon@40~medal
    left   66,-12  nameText~text.name 310x24
    left   66,13   positionText~text.caption 310x20
    left   398,0   powerText~text.value 110x24
    left   520,0   pointText~text.value 100x24
    left   620,0   workText~text.value 150x24
    left   770,0   giftText~text.value 150x24
    left   940,0   column 3 stateText~text.caption 210x22 attendedText~text.caption 210x20
)"};

void GuildMemberRow::Show(const NetData::GuildMemberData& member) {
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
    nameText.SetPlain(Format("Lv.{0}  {1}", uint32_t(member.Level), *member.Nickname));
    positionText.Set(Format("{0}   {1}", UIGuildManager::GetGuildPositionLocale(member.GuildPosition),
                            GetServerNameLocaleByTid(member.ServerId)));
    powerText.Set(Format("{0:N0}", int64_t(member.CombatPower)));
    pointText.Set(Format("{0:N0}", uint32_t(member.GuildPoint)));
    // The total comes first and the week in brackets: 1200 and 300 become "1,200  (300)".
    const auto sum = [](uint32_t all, uint32_t ofWeek) { return Format("{0:N0}  ({1:N0})", all, ofWeek); };
    workText.Set(sum(member.TotalContribution, member.WeeklyContribution));
    giftText.Set(sum(member.TotalDonationContribution, member.WeeklyDonationContribution));
    ShowPresence(stateText, member);
    attendedText.SetActive(UIGuildManager::AttendanceCheck(member.Cuid));
    UIMgr::CreateReddotObject(&pressBtn, {Dots::GuildMember}, {uint64_t(member.Cuid)});
}

GuildMemberPage::GuildMemberPage(Node* parent, const char* name) : View(parent, name) {
    who.SetKeys({"CommonUI_0526", "CommonUI_0035"}, [this](int) { Refresh(); });
    who.SelectSilent(0);
    headTexts[3].Set(HeadWithWeek("CommonUI_1373", "CommonUI_1374"));
    headTexts[4].Set(HeadWithWeek("CommonUI_1375", "CommonUI_1376"));
    joinBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIGuild_JoinManagementPopup>(); });
    UIMgr::CreateReddotObject(&joinBtn, {Dots::GuildJoinRequire});
    takeOverBtn.OnClick(ui::Sound::Press, [this] { TakeOver(); });
    commentBtn.OnClick(ui::Sound::Press, [this] { Introduce(); });
}

// In words of his own, which the others read beside what they can do about him.
void GuildMemberPage::Introduce() {
    // Empty when the player's own data isn't there. It is read once to fill the field and again
    // when he is done, so that an unchanged text sends no request.
    const auto own = [] {
        const auto* me = NetData::GetGuildMemberData(NetData::GetCharInfoCuid());
        return me ? *me->Comment : std::string();
    };
    const auto say = [own](std::string words) {
        if (words != own()) MClient::OnReqGuildCommnetModfiy(words);
    };
    // An empty text is let through, as that is how one removes a comment.
    constexpr bool kMayBeEmpty = true;
    UIPopUp::SetInputPopup(GetLocaleByTid("GuildUI_CommentAsk"), "", {Life(), say}, kMayBeEmpty);
    constexpr int kLetters = 48;
    // The limit and the first text are set on the popup that SetInputPopup has opened, so this
    // can't come before it.
    if (const auto popup = UIMgr::GetPanel<UIPopUPTextInput>()) {
        popup->inputText.SetLimit(kLetters);
        popup->inputText.Set(own());
    }
}

void GuildMemberPage::Leave() { LookedAt(Dots::GuildMember); }

void GuildMemberPage::Refresh() {
    takeOverBtn.SetActive(UIGuildManager::CanGuildMasterChange());
    // Whoever lacks one of the three rights doesn't get the button.
    joinBtn.SetActive(UIGuildManager::GetAuthority(May::JoinAccept) && UIGuildManager::GetAuthority(May::JoinDecline) &&
                      UIGuildManager::GetAuthority(May::Invitation));
    auto list = NetData::GetGuildMemberDatas();
    // Those without a position are dropped in both views, those who aren't there just in the
    // second.
    std::erase_if(list, [isThere = who.Selected() == 1](const auto& member) {
        return member->GuildPosition == projectvosk_enum::eGuildPosition::GuildPosition_None ||
               (isThere && !member->IsPlay);
    });
    // The sort is ascending, so what should come largest first is negated, after a cast to a
    // signed type because an unsigned one would wrap round: 500 and 300 become -500 and -300, and
    // 500 comes first. For the cuid ~ turns the order round without losing a bit; it settles ties,
    // so that equal members don't swap places between refreshes.
    std::ranges::sort(list, {}, [](const auto& member) {
        return std::tuple(int(projectvosk_enum::eGuildPosition(member->GuildPosition)),
                          -int64_t(member->TotalContribution), -int64_t(member->GuildPoint), ~uint64_t(member->Cuid));
    });
    // Counted before the call, since its arguments are evaluated in no fixed order and the move
    // could empty the list first.
    const int count = int(list.size());
    members.SetScrollItems(
        count,
        [list = std::move(list)](int at, GuildMemberRow& row) {
            const auto& member = list[size_t(at)];
            row.Show(*member);
            row.pressBtn.OnClick(ui::Sound::Press, [cuid = uint64_t(member->Cuid)] {
                if (cuid != NetData::GetCharInfoCuid()) UIMgr::OpenPanel<UIGuild_GuildMemberManagementPopup>(cuid);
            });
        },
        false);
}

void GuildMemberPage::TakeOver() {
    UIPopUp::SetPopup(GetLocaleByTid(UIGuildManager::IsSubGuildMaster() ? "GuildUI_052" : "GuildUI_083"),
                      PopUpBtnStyle::YESNO, {Life(), [] { MClient::OnReqGuildMasterChange(); }});
}
