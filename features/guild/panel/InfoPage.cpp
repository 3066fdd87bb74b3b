/*
 * Shows the player's own guild on one page: its facts, its two editable texts, the buttons to its
 * dialogs and a list of either watched or allied guilds. The constructor wires every control once,
 * and Refresh then redraws all of it from NetData. Changes to the texts or the way of joining go
 * through Modify, which sends a changed copy of the guild's data and leaves the stored data alone.
 * Until an answer comes the page therefore keeps showing the old values. EditedText guards a
 * half-written text against such redraws.
 */
#include "features/guild/panel/InfoPage.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Guild.h"
#include "features/guild/GuildBadges.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "gamedata/rows/Guild_PointBuffTable.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/ColourTexts.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

// Declarations are enough, since the page only names these types to OpenPanel and uses none of
// their members.
class GuildUnionAdminPopup;
class UIGuild_AlertManagementPopup;
class UIGuild_AttendanceInfoPopup;
class UIGuild_BenefitPopup;
class UIGuild_GuildDonationPopup;
class UIGuild_GuildMarkChangePopup;
class UIGuild_GuildPointBuffInfoPopup;

using namespace GameCoreGroupLowData;
using namespace UIGuildManager;
using Dots = eReddotContentsType;
using May = GuildAuthorityType;
using platform::Format;

static const ui::LayoutFile headLayout{"GuildHead", R"(
    size   530x60
    left   0,0    mark~none 52x52
    left   68,-13 nameText~text.name 440x28
    left   68,14  levelText~text.caption 440x22
)"};
// The guild head starts at 124, where nameText starts in smallRow, so the two have to move
// together.
static const ui::LayoutFile smallHeads{"SmallGuildHeads", R"(
    size   0x24
    left   6,0    rank~text.head 110x22
    left   124,0  guild~text.head 250x22
    right  24,0   members~text.head 90x22
)"};
// pressBtn fills the whole row and also carries the dot of a watched guild.
static const ui::LayoutFile smallRow{"SmallGuildRow", R"(
    size   0x56
    fill   0,0    pressBtn~plate
    left   6,0    rankText~text.value 50x28
    left   62,0   mark~none 48x48
    left   124,0  nameText~text.name 276x24
    right  14,0   memberText~text.value 90x24
)"};

// ---- a text to change

EditedText::EditedText(ui::InputField& field, ui::Button& editBtn, ui::Button& cancelBtn, int limit, const char* hint)
    : field(field), editBtn(editBtn), cancelBtn(cancelBtn), hint(hint) {
    field.SetLimit(limit);
    field.SetInteractable(false);
    cancelBtn.SetActive(false);
    editBtn.OnClick(ui::Sound::Press, [this] {
        // One button does both jobs: the first click opens the field, the next one saves. begin
        // runs before the state changes, which lets the page cancel its other text first.
        if (!isEditing) {
            begin();
            SetEditing(true);
            // Plain field would name the constructor's parameter, which the lambda doesn't
            // capture.
            return this->field.Focus();
        }
        const std::string text(platform::Trimmed(this->field.Value()));
        // An unchanged text costs no request. As blanks at the ends are trimmed first, " Hi "
        // counts as unchanged when "Hi" is shown.
        if (text == shown)
            Cancel();
        else
            save(text);
    });
    cancelBtn.OnClick(ui::Sound::Close, [this] { Cancel(); });
}
// Can be called at any time, even in the middle of writing. The new text is then only remembered
// in shown, for Cancel to return to, and what was typed stays. Someone who loses the right to edit
// while writing loses the draft as well.
void EditedText::Show(std::string_view text, bool mayEdit) {
    shown = text;
    field.SetKey(mayEdit ? hint : "CommonUI_0584");
    editBtn.SetActive(mayEdit);
    if (isEditing && mayEdit) return;
    SetEditing(false);
    field.SetSilent(text);
}
// Does nothing outside editing, so the page can call it on both texts without asking about their
// state.
void EditedText::Cancel() {
    if (!isEditing) return;
    SetEditing(false);
    field.SetSilent(shown);
}
// Changes only the state and its controls, never the text, which the callers set themselves.
void EditedText::SetEditing(bool on) {
    isEditing = on;
    if (!on) field.Unfocus();
    field.SetInteractable(on);
    editBtn.SetKey(on ? "GuildUI_Save" : "GuildUI_Edit");
    cancelBtn.SetActive(on);
}

void SmallGuildRow::Show(const GuildSummary& guild) {
    rankText.Set(guild.rank);
    mark.Show(guild.background, guild.icon);
    nameText.SetPlain(Format("Lv.{0}  {1}", guild.level, guild.name));
    memberText.Set(Format("{0} / {1}", guild.members, guild.Places()));
}

// ---- the page

GuildInfoPage::GuildInfoPage(Node* parent, const char* name) : View(parent, name) {
    // The empty type_identity only carries the panel's type into the lambda. A badge gets its dot
    // here and counts as looked at only if the panel really opened.
    const auto opens = []<class Panel>(ui::Button& button, std::type_identity<Panel>, eReddotContentsType badge = {}) {
        button.OnClick(ui::Sound::Press, [badge] {
            if (UIMgr::OpenPanel<Panel>() && badge != eReddotContentsType{}) LookedAt(badge);
        });
        if (badge != eReddotContentsType{}) UIMgr::CreateReddotObject(&button, {badge});
    };
    opens(benefitBtn, std::type_identity<UIGuild_BenefitPopup>(), Dots::GuildBenefit);
    opens(rewardsBtn, std::type_identity<UIGuild_AttendanceInfoPopup>(), Dots::GuildAttendanceInfo);
    opens(donationBtn, std::type_identity<UIGuild_GuildDonationPopup>());
    opens(buffBtn, std::type_identity<UIGuild_GuildPointBuffInfoPopup>());
    opens(markBtn, std::type_identity<UIGuild_GuildMarkChangePopup>());
    opens(alertBtn, std::type_identity<UIGuild_AlertManagementPopup>());
    // These dots are made apart from opens, since opening shouldn't clear them: the donation and
    // buff popups mark theirs as seen when they are disabled.
    UIMgr::CreateReddotObject(&donationBtn, {Dots::GuildDonation});
    UIMgr::CreateReddotObject(&buffBtn, {Dots::GuildPointBuff});
    UIMgr::CreateReddotObject(&attendanceBtn, {Dots::GuildAttendance});
    attendanceBtn.SetRole(ui::Role::Primary);
    attendanceBtn.OnClick(ui::Sound::Press, [this] {
        asking.Run([] { return MClient::OnReqGuildAttendance(uint32_t(NetData::GetGuildDataGsn())); });
    });
    unionBtn.OnClick(ui::Sound::Press, [] {
        if (GetContentsIsOpenByContentsType(eContentsType::Union))
            return void(UIMgr::OpenPanel<GuildUnionAdminPopup>());
        UIMgr::Refuse("GuildUI_LevelLow");
    });
    leaveBtn.OnClick(ui::Sound::Close, [this] { OnLeave(); });
    joinType.SetKeys({"CommonUI_0010", "CommonUI_0011"}, [this](int to) {
        // Choosing the value already in force sends nothing.
        if (uint32_t(to) != NetData::GetGuildData().JoinType)
            Modify([=](auto& guild) { guild.JoinType = uint32_t(to); });
    });
    // Starting on one text drops the draft of the other, so at most one is being written at a
    // time.
    introduce.OnBegin([this] { notice.Cancel(); });
    notice.OnBegin([this] { introduce.Cancel(); });
    // The inner lambda may borrow text, because Modify applies the change before it returns.
    introduce.OnSave([this](std::string text) { Modify([&](auto& guild) { guild.Introduce = text; }, &introduce); });
    notice.OnSave([this](std::string text) { Modify([&](auto& guild) { guild.Notice = text; }, &notice); });
    noticeInput.SetLines(true);
    lists.SetKeys({"CommonUI_0168", "Alliance_026"}, [this](int) { ShowLists(); });
    lists.SelectSilent(0);
}

// Sends the whole of the guild's data with one thing changed, working on a copy. written is the
// text to close after a success, and is null for the way of joining, which has none.
void GuildInfoPage::Modify(auto change, EditedText* written) {
    NetData::GuildData wanted = NetData::GetGuildData();
    change(wanted);
    asking.Run([&] { return Patiently(MClient::OnReqGuildInfoModify(wanted)); },
               [written](const auto& reply) {
                   // A failed request leaves the editor open with its draft, so nothing has to be
                   // typed again.
                   if (reply && written) written->End();
               });
    Refresh();  // what isn't being written stays as it is until the answer
}

// Drops unsaved drafts and counts the watched guilds' dots as seen.
void GuildInfoPage::Leave() {
    introduce.Cancel();
    notice.Cancel();
    LookedAt(Dots::GuildAlert);
}

void GuildInfoPage::Refresh() {
    ShowAbout();
    ShowButtons();
    ShowLists();
}

void GuildInfoPage::ShowAbout() {
    const NetData::GuildData& guild = NetData::GetGuildData();
    const uint32_t level = NetData::GetGuildDataLevel();
    // Either can be null: next is missing at the highest level, and the lines below allow for a
    // missing now as well.
    const Guild_LvTable *now = GetGuildLvInfoByGuildLv(level), *next = GetGuildLvInfoByGuildLv(level + 1);
    head.mark.Show(guild.MarkBackgroundId, guild.MarkIconId);
    head.nameText.SetPlain(*guild.Name);
    // The goal counts from the very beginning, not from the start of this level: a total of 1000
    // and a need of 500 give 1500, and 1200 points then fill the gauge to four fifths. The cast
    // makes the sum 64 bits wide.
    const uint64_t goal = now ? uint64_t(now->GuildTotalExp) + now->NeedGuildExp : 0;
    head.levelText.Set(
        Format("{0}  ({1:N0} / {2:N0})", GetLocaleFormatByTid("CommonUI_0190", level), uint64_t(guild.Exp), goal));
    // With no next level the gauge is set to 1 of 1 and looks full.
    expGauge.Set(next ? double(guild.Exp) : 1, next ? double(goal) : 1);
    masterValue.SetPlain(*guild.MasterNickName);
    std::string deputies;
    for (const auto& member : NetData::GetGuildMemberDatas())
        if (member->GuildPosition == eGuildPosition::GuildPosition_SubMaster)
            deputies += (deputies.empty() ? "" : ", ") + *member->Nickname;
    deputyValue.SetPlain(deputies.empty() ? std::string(GetLocaleByTid("CommonUI_0584")) : deputies);
    rankValue.Set(guild.GuildRanking);
    memberValue.Set(Format("{0:N0} / {1:N0}", NetData::GetGuildMemberDatasCnt(), now ? now->GuildMemberCnt : 0));
    // Null when the points reach no step, which is then shown as 0.
    const auto* buff = GetGuildPointBuffDataByGuildPoint(MyGuildPoint());
    pointValue.Set(
        Format("{0:N0}  ({1} {2})", MyGuildPoint(), GetLocaleByTid("CommonUI_1305"), buff ? buff->BuffStep : 0));
    presentValue.Set(Format("{0:N0}", GetTodayAttendanceCnt()));
    // EditedText::Show keeps a draft in progress, so this is harmless while someone is writing.
    introduce.Show(guild.Introduce, GetAuthority(May::EditIntroduce));
    notice.Show(guild.Notice, GetAuthority(May::EditNotice));
}

void GuildInfoPage::ShowButtons() {
    attendanceBtn.SetInteractable(CanAttendance() && !asking);
    // A count used as a yes or no: 0 left disables the button.
    donationBtn.SetInteractable(GetGuildRemainDonationCnt());
    markBtn.SetInteractable(GetAuthority(May::GuildMarkChange));
    // Any value but 0 selects the second choice. This also puts the tabs back after a click whose
    // request isn't answered yet.
    joinType.SelectSilent(NetData::GetGuildData().JoinType ? 1 : 0);
    for (int at = 0; at < joinType.Count(); ++at) joinType[at].SetInteractable(GetAuthority(May::ChangeJoinType));
    // Asks for both rights, to add and to remove, as the popup offers both.
    alertBtn.SetInteractable(GetAuthority(May::GuildAlertAdd) && GetAuthority(May::GuildAlertDel));
    unionBtn.SetInteractable(IsGuildMaster());
    leaveBtn.SetKey(IsGuildMaster() ? "CommonUI_1302" : "CommonUI_1301");
}

void GuildInfoPage::ShowLists() {
    std::vector<GuildSummary> shown;
    const bool isUnion = lists.Selected() == 1;
    // Needed on either page, because the second tab's label shows the number of allies. It is a
    // copy, so sorting leaves the stored order alone.
    auto allies = NetData::GetUnionMemberInfos();
    if (isUnion) {
        const auto* main = NetData::GetUnionMainInfo();
        std::ranges::stable_sort(allies, {}, [&](const auto& guild) {
            // false sorts before true, so the union's main guild leads and the others follow by
            // joining time. If it joined at 30 and two others at 10 and 20, the order is 30, 10,
            // 20. Without main info only the time counts.
            return std::pair(!main || guild->GuildGsn != main->MasterGuildGsn, int64_t(guild->JoinDt));
        });
        for (const auto& guild : allies)
            if (guild->UnionMemberGuildInfo) shown.emplace_back(*guild->UnionMemberGuildInfo);
    } else {
        for (const auto& guild : NetData::GetGuildAlertDatas()) shown.emplace_back(*guild);
    }
    // Serves the label only. The popup that adds guilds has its own limit of 30, so change both
    // together.
    constexpr int kMostWatched = 30;
    lists[0].Set(
        Format("{0} ({1}/{2})", GetLocaleByTid("CommonUI_0168"), NetData::GetGuildAlertInfosCnt(), kMostWatched));
    const std::string alliance = IsUnionSpecified() ? StringHelper::WithoutTags(NetData::GetUnionMainInfo()->Name)
                                                    : std::string(GetLocaleByTid("Alliance_026"));
    lists[1].Set(Format("{0} ({1}/{2})", alliance, allies.size(), ConfigNumber(config::MostAlliedGuilds)));
    heads.SetActive(!shown.empty());
    emptyText.SetActive(shown.empty());
    emptyText.SetKey(isUnion ? "CommonUI_2023" : "GuildUI_082");
    // Taken before shown is moved into the callback below.
    const int count = int(shown.size());
    guilds.SetScrollItems(
        count,
        [shown = std::move(shown), isUnion](int at, SmallGuildRow& row) {
            row.Show(shown[size_t(at)]);
            // Clears what an earlier fill may have left on the row, since allied guilds get no dot
            // and a watched one needs its own.
            UIMgr::ClearReddotObject(&row.pressBtn);
            if (!isUnion) UIMgr::CreateReddotObject(&row.pressBtn, {Dots::GuildAlert}, {shown[size_t(at)].gsn});
        },
        false);
}

// Members are asked and then withdraw. A master can only dissolve the guild, and only when alone
// in it and outside a union: with 2 members it is refused, and in a union a notice appears instead
// of the question. The guild's number is taken before the question, so the answer applies to the
// guild that was asked about.
void GuildInfoPage::OnLeave() {
    const uint32_t guild = uint32_t(NetData::GetGuildDataGsn());
    if (!IsGuildMaster())
        return void(UIPopUp::SetPopup(
            GetLocaleByTid("GuildUI_026"), PopUpBtnStyle::YESNO,
            {Life(), [this, guild] { asking.Run([guild] { return MClient::OnReqGuildWithDraw(guild); }); }}));
    if (NetData::GetGuildMemberDatasCnt() > 1) return UIMgr::Refuse("CommonUI_1303");
    if (IsUnionSpecified()) return void(UIPopUp::SetPopup(GetLocaleByTid("Alliance_028"), PopUpBtnStyle::OK));
    UIPopUp::SetPopup(GetLocaleByTid("GuildUI_025"), PopUpBtnStyle::YESNO,
                      {Life(), [this, guild] { asking.Run([guild] { return MClient::OnReqGuildDestroy(guild); }); }});
}
