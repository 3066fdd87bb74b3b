/*
 * Runs two windows: one for the life of a union, with its members, requests, invitations and
 * search, and one that founds a union for a price. The lists come from NetData, and Refresh draws
 * the current page from them again at each GuildChangeEvent. What the first window offers hangs on
 * isIn: it decides which pages there are and whether a search finds guilds or unions, so Begin has
 * to set it anew when the guild joins or leaves. The deeds on the rows end in Ask, which sends the
 * request; those that After builds put a question to the player first.
 */
#include "features/guild/union/UnionWindows.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/model/items/Items.h"
#include "client/requests/Guild.h"
#include "client/requests/Union.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/TextChecks.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using StringHelper::WithoutTags;

static PanelFactory<GuildUnionAdminPopup> factory;
static PanelFactory<GuildUnionCreatePopup> createFactory;
static const ui::LayoutFile rowLayout{"UnionRow", R"(
    size   800x64 plate
    left   6,0    rankText~text.value 50x28
    left   62,0   mark~none 48x48
    left   124,-12 nameText~text.name 290x24
    left   124,13 masterText~text.caption 290x20
    left   420,0  memberText~text.value 90x24
    right  10,0   row 8 secondBtn~button.blue 120x42 firstBtn~button.blue 148x42
)"};

static uint32_t MostGuilds() { return ConfigNumber(config::MostAlliedGuilds); }
// Narrowed to the type in which member records are compared.
static uint32_t OwnGsn() { return uint32_t(NetData::GetGuildDataGsn()); }

// ---- a line

void UnionRow::Show(const GuildSummary& guild, std::string_view unionName) {
    // Without a union name the guild fills both lines. With one, the union takes the upper line
    // and its leading guild moves down beside its master, as in "Lv.5  Wolves  master".
    rankText.Set(guild.rank);
    mark.Show(guild.background, guild.icon);
    const std::string name = Format("Lv.{0}  {1}", guild.level, guild.name);
    nameText.SetPlain(unionName.empty() ? name : unionName);
    masterText.SetPlain(unionName.empty() ? guild.master : Format("{0}  {1}", name, guild.master));
    const Guild_LvTable* level = GetGuildLvInfoByGuildLv(guild.level);
    // A level that the table doesn't have shows 0 as the most members.
    memberText.Set(Format("{0} / {1}", guild.members, level ? level->GuildMemberCnt : 0));
    // Clears the buttons of whatever the row showed before, so a caller must set its own deeds
    // after Show.
    SetDeeds();
}

// A deed without a key hides its button and leaves the rest of it as it was. The actions are moved
// into the buttons, which is why the deeds are taken by value.
void UnionRow::SetDeeds(Deed first, Deed second) {
    const auto show = [](ui::Button& button, Deed& deed) {
        button.SetActive(deed.key);
        if (!deed.key) return;
        button.SetKey(deed.key);
        button.SetInteractable(deed.isOn);
        button.OnClick(ui::Sound::Press, std::move(deed.action));
    };
    show(firstBtn, first);
    show(secondBtn, second);
}

// ---- the window

void GuildUnionAdminPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    // Another page starts with an empty search and at its top. The search is cleared before
    // Refresh, which would otherwise draw the old results once more.
    pages.OnSelect([this](int) {
        ClearSearch();
        Refresh();
        rows.ScrollToStart();
    });
    searchInput.OnSubmit([this] { OnSearch(); });
    searchBtn.OnClick(ui::Sound::Press, [this] { OnSearch(); });
    clearBtn.OnClick(ui::Sound::Close, [this] {
        ClearSearch();
        Refresh();
    });
    createBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<GuildUnionCreatePopup>(); });
    leaveBtn.OnClick(ui::Sound::Press, [this] { OnLeave(); });
    RefreshOn(NetData::GuildChangeEvent);
}

void GuildUnionAdminPopup::LateInit() { Begin(); }

// Also when the guild has joined or left an alliance meanwhile.
void GuildUnionAdminPopup::Begin() {
    isIn = UIGuildManager::IsUnionSpecified();
    // Reads isIn, so it has to come after the line that sets it.
    AskForLists();
    if (isIn)
        pages.SetKeys({"CommonUI_0845", "Alliance_017", "Alliance_015"});
    else
        pages.SetKeys({"Alliance_004", "CommonUI_0845"});
    // Index 2 exists only inside a union. Keeping it after leaving would make Shown read past the
    // two pages that are left.
    pages.SelectSilent(0);
    // Old results must go as well, because their Gsn means a guild inside a union and a union
    // outside.
    ClearSearch();
}
// Doesn't wait for anything: the answers have handlers of their own, which put the lists into
// NetData.
void GuildUnionAdminPopup::AskForLists() const {
    if (isIn) {
        MClient::OnReqUnionMemberList();
        MClient::OnReqUnionRequireInfo();
        MClient::OnReqUnionInvitationInfo();
    } else {
        MClient::OnReqUnionRequireInfoForMyGuild();
        MClient::OnReqUnionInvitationInfoForMyGuild();
    }
}
// Both arrays have to keep the order of the keys set in Begin. Index 1, for example, is Members
// inside a union and Letters outside.
GuildUnionAdminPopup::Page GuildUnionAdminPopup::Shown() const {
    constexpr Page kIn[] = {Page::Letters, Page::Members, Page::Find}, kOut[] = {Page::Find, Page::Letters};
    return isIn ? kIn[pages.Selected()] : kOut[pages.Selected()];
}

void GuildUnionAdminPopup::Refresh() {
    if (!UIGuildManager::IsGuildSpecified()) return Close();
    // Must come before Shown, which pairs isIn with the selected index.
    if (isIn != UIGuildManager::IsUnionSpecified()) Begin();
    const Page page = Shown();
    for (ui::Node* part : std::initializer_list<ui::Node*>{&searchInput, &searchBtn, &clearBtn})
        part->SetActive(page == Page::Find);
    // The third page, Find, exists only inside a union, and there it is open to the union's master
    // alone.
    if (isIn) pages[2].SetInteractable(UIGuildManager::IsUnionMaster());
    heads.guild.SetKey(isIn ? "GuildUI_002" : "Alliance_026");
    // A guild without a union finds unions, whose rows count guilds; elsewhere the column counts
    // members.
    heads.members.SetKey(!isIn && page == Page::Find ? "GuildUI_Guilds" : "CommonUI_0003");
    createBtn.SetActive(!isIn);
    createBtn.SetInteractable(UIGuildManager::IsGuildMaster());
    leaveBtn.SetActive(isIn && UIGuildManager::IsGuildMaster());
    // OnLeave makes the same distinction, so the label and the deed have to change together.
    leaveBtn.SetKey(UIGuildManager::IsUnionMaster() ? "Alliance_016" : "Alliance_045");
    if (page == Page::Find)
        ShowFound();
    else if (page == Page::Members)
        ShowMembers();
    else
        isIn ? ShowLetters() : ShowOwnLetters();
}

// The records move into the function that fills the rows, so a row drawn later, while scrolling,
// still has its data even if NetData has changed by then. Each page gives its own fill.
template <class Record, class Fill>
void GuildUnionAdminPopup::ShowRows(std::vector<Record> records, Fill fill) {
    emptyText.SetActive(records.empty());
    emptyText.SetKey(Shown() != Page::Letters ? "CommonUI_2025" : isIn ? "CommonUI_2078" : "CommonUI_2077");
    // Counted before the call, because arguments are evaluated in no fixed order and the move
    // might empty the records first.
    const int count = int(records.size());
    rows.SetScrollItems(
        count, [records = std::move(records), fill](int at, UnionRow& row) { fill(row, records[size_t(at)]); }, false);
}

// The gsn is a union's or a guild's, depending on the request. Success needs no new lists from
// here, as the handlers of answers and notices keep NetData up to date.
void GuildUnionAdminPopup::Ask(const auto& request, uint32_t gsn) {
    asking.Run([&] { return Patiently(request(gsn)); },
               [this](const auto& reply) {
                   if (!reply) AskForLists();  // somebody else was faster: what is there now?
               });
}
// Builds a deed that sends nothing until the player answers yes. The question is copied because
// the button is pressed long after this call. The request is kept by reference, so it must outlive
// the button, as the MClient functions given here do; a local lambda would not.
Deed GuildUnionAdminPopup::After(const char* key, std::string_view question, const auto& request, uint32_t gsn,
                                 bool isOn) {
    return {
        key, isOn, [this, question = std::string(question), &request, gsn] {
            UIPopUp::SetPopup(question, PopUpBtnStyle::YESNO, {Life(), [this, &request, gsn] { Ask(request, gsn); }});
        }};
}

// ---- finding

void GuildUnionAdminPopup::ClearSearch() {
    searchInput.SetSilent("");
    found.clear();
    // Tells a search without results from no search at all, which ShowFound needs for its empty
    // text.
    hasSearched = false;
}

void GuildUnionAdminPopup::OnSearch() {
    // Trimmed first, so a name made of spaces counts as empty and is refused.
    const std::string name(platform::Trimmed(searchInput.Value()));
    if (UILogic::HasForbiddenLetter(name)) return UIMgr::Refuse(said::TextNotAllowed);
    if (name.empty()) return UIMgr::Refuse(said::EnterName);
    // Remembers in forGuilds what was searched for. If the guild joined or left a union before the
    // answer came, the entries are dropped: a guild's Gsn would otherwise be used where a union's
    // is expected.
    const auto take = [this, forGuilds = isIn](std::vector<Entry> entries) {
        if (forGuilds != isIn) return;
        found = std::move(entries);
        hasSearched = true;
    };
    if (isIn)
        asking.Run([&] { return Patiently(MClient::OnReqGuildSearch(name)); },
                   [take](const auto& reply) {
                       if (!reply) return;
                       // The player's own guild is left out, as it can't be invited. The union
                       // name stays empty, so the row shows the guild itself.
                       std::vector<Entry> entries;
                       for (const auto& guild : reply->GuildInfos)
                           if (guild->Gsn != NetData::GetGuildDataGsn())
                               entries.push_back({GuildSummary(*guild), "", uint32_t(guild->Gsn)});
                       take(std::move(entries));
                   });
    else
        asking.Run(
            [&] { return Patiently(MClient::OnReqUnionSearch(name)); },
            [take](const auto& reply) {
                if (!reply) return;
                // Here gsn is the union's, while the guild is the one that leads it. A result
                // lacking either part is skipped.
                std::vector<Entry> entries;
                for (const auto& each : reply->Infos)
                    if (each->UnionMainInfo && each->MasterGuildInfo)
                        entries.push_back({GuildSummary(*each->MasterGuildInfo), std::string(each->UnionMainInfo->Name),
                                           each->UnionMainInfo->Gsn, each->UnionMainInfo->MemberCnt});
                take(std::move(entries));
            });
}

void GuildUnionAdminPopup::ShowFound() {
    ShowRows(found, [this, isIn = isIn](UnionRow& row, const Entry& entry) {
        const uint32_t gsn = entry.gsn;
        row.Show(entry.guild, entry.unionName);
        // Replaces the member count that Show has just written for the leading guild: a union of 3
        // guilds with 5 allowed shows "3 / 5".
        if (!isIn) row.memberText.Set(Format("{0} / {1}", entry.guilds, MostGuilds()));
        // Only the guild's master can ask to join, and not while a request to the same union is
        // open.
        if (!isIn)
            return row.SetDeeds({"CommonUI_0004",
                                 UIGuildManager::IsGuildMaster() && !NetData::GetMyGuildUnionRequireInfo(gsn),
                                 [this, gsn] { Ask(MClient::OnReqUnionJoinRequire, gsn); }});
        // A guild that was invited, has asked or is a member already can't be invited again.
        const bool isKnown = NetData::GetUnionInvitationInfo(gsn) || NetData::GetUnionRequireInfo(gsn) ||
                             NetData::GetUnionMemberInfo(gsn);
        row.SetDeeds({"CommonUI_0409", !isKnown && UIGuildManager::IsUnionMaster(), [this, gsn] {
                          // Checked at the press rather than when drawn, since the union may have
                          // filled up in between.
                          if (NetData::GetUnionMemberInfos().size() >= MostGuilds())
                              return UIMgr::Refuse("Alliance_033");
                          Ask(MClient::OnReqUnionInvitation, gsn);
                      }});
    });
    // ShowRows turns the text on for any empty list, but before the first search there is nothing
    // to report.
    if (!hasSearched) emptyText.SetActive(false);
}

// ---- who asked whom

namespace {

// Brings requests and invitations into one shape so they can be sorted together. A guild outside a
// union acts on unionGsn, a union on guildGsn.
struct Letter {
    GuildSummary guild;
    std::string unionName;
    uint32_t unionGsn, guildGsn;
    int64_t date;
    bool isInvitation;
};

// The newest first, requests before invitations.
std::vector<Letter> Together(const NetData::UnionRequires& requests, const NetData::UnionInvitations& invitations) {
    std::vector<Letter> letters;
    // The inner part holds the numbers and the date, so a letter without it, or without its guild,
    // can't be shown and is skipped.
    const auto add = [&](const auto& letter, const auto& inner, bool isInvitation) {
        if (letter.GuildInfo && inner)
            letters.push_back({GuildSummary(*letter.GuildInfo), std::string(letter.UnionName), uint32_t(inner->Gsn),
                               uint32_t(inner->GuildGsn), inner->RegDt, isInvitation});
    };
    for (const auto& letter : requests) add(*letter, letter->UnionRequireInfo, false);
    for (const auto& letter : invitations) add(*letter, letter->UnionInvitationInfo, true);
    // Fewer letters than records means some were skipped: 3 requests and 2 invitations that give 4
    // letters bring up the message.
    if (letters.size() < requests.size() + invitations.size()) UIMgr::Refuse("Alliance_047");
    // Has to be stable: letters of the same date keep the order in which they were added, which
    // puts requests first.
    std::ranges::stable_sort(letters, std::greater(), &Letter::date);
    return letters;
}

}  // namespace

// For a guild without a union: an invitation can be accepted or declined, its own request only
// taken back. Members other than the master see the buttons but can't press them.
void GuildUnionAdminPopup::ShowOwnLetters() {
    const bool may = UIGuildManager::IsGuildMaster();
    ShowRows(Together(NetData::GetMyGuildUnionRequireInfos(), NetData::GetMyGuildUnionInvitationInfos()),
             [this, may](UnionRow& row, const Letter& letter) {
                 const uint32_t gsn = letter.unionGsn;
                 row.Show(letter.guild, letter.unionName);
                 if (letter.isInvitation)
                     row.SetDeeds(After("CommonUI_0018", GetLocaleByTid("Alliance_012"),
                                        MClient::OnReqUnionInvitationAccept, gsn, may),
                                  After("CommonUI_0017", GetLocaleByTid("Alliance_011"),
                                        MClient::OnReqUnionInvitationDecline, gsn, may));
                 else
                     row.SetDeeds(After("CommonUI_0846", GetLocaleByTid("Alliance_013"),
                                        MClient::OnReqUnionJoinRequireCancle, gsn, may));
             });
}

// The mirror image of ShowOwnLetters: here the union sent the invitations, so those are taken
// back, and the requests are accepted or declined.
void GuildUnionAdminPopup::ShowLetters() {
    const bool may = UIGuildManager::IsUnionMaster();
    ShowRows(Together(NetData::GetUnionRequireInfos(), NetData::GetUnionInvitationInfos()),
             [this, may](UnionRow& row, const Letter& letter) {
                 const uint32_t gsn = letter.guildGsn;
                 row.Show(letter.guild);
                 if (letter.isInvitation)
                     row.SetDeeds(After("CommonUI_0848", GetLocaleByTid("Alliance_020"),
                                        MClient::OnReqUnionInvitationCancel, gsn, may));
                 else
                     row.SetDeeds(After("CommonUI_0018", GetLocaleByTid("Alliance_019"),
                                        MClient::OnReqUnionJoinRequireAccept, gsn, may),
                                  After("CommonUI_0017", GetLocaleByTid("Alliance_018"),
                                        MClient::OnReqUnionJoinRequireDecline, gsn, may));
             });
}

// ---- its guilds

void GuildUnionAdminPopup::ShowMembers() {
    // A copy, so erasing from it leaves the list in NetData whole. Guilds without details go
    // first, because the fill below reads the details unchecked.
    auto guilds = NetData::GetUnionMemberInfos();
    std::erase_if(guilds, [](const auto& guild) { return !guild->UnionMemberGuildInfo; });
    ShowRows(std::move(guilds), [this](UnionRow& row, const auto& guild) {
        const uint32_t gsn = guild->GuildGsn;
        // The master's own guild gets no buttons, as it can neither be kicked nor be handed what
        // it already has.
        const bool may = UIGuildManager::IsUnionMaster() && gsn != OwnGsn();
        const auto& info = *guild->UnionMemberGuildInfo;
        row.Show(GuildSummary(info));
        if (may)
            row.SetDeeds(
                After("CommonUI_0406",
                      GetLocaleFormatByTid("Alliance_021", WithoutTags(info.Name), WithoutTags(info.MasterNickName)),
                      MClient::OnReqUnionMasterDelegate, gsn),
                After("CommonUI_0407", GetLocaleByTid("Alliance_022"), MClient::OnReqUnionMemberKick, gsn));
    });
}

// Only the union's master is bound by the number of guilds, which includes the master's own: with
// 1 the union can be dissolved, with 2 or more there is just a message. Any other guild can
// withdraw.
void GuildUnionAdminPopup::OnLeave() {
    const uint32_t gsn = NetData::GetUnionGsn();
    if (!UIGuildManager::IsUnionMaster())
        UIPopUp::SetPopup(GetLocaleByTid("Alliance_023"), PopUpBtnStyle::YESNO,
                          {Life(), [this, gsn] { Ask(MClient::OnReqUnionWithdraw, gsn); }});
    else if (NetData::GetUnionMemberInfos().size() < 2)
        UIPopUp::SetPopup(GetLocaleByTid("Alliance_024"), PopUpBtnStyle::YESNO,
                          {Life(), [this, gsn] { Ask(MClient::OnReqUnionDestroy, gsn); }});
    else
        UIPopUp::SetPopup(GetLocaleByTid("Alliance_025"), PopUpBtnStyle::OK);
}

// ---- a new one

static UISimpleCostGroup::Record_SimpleCostGroup Price() {
    // Reads the bag at each call, so the result is only good for the moment and isn't kept.
    const uint32_t item = ConfigNumber(config::AllianceCostItem);
    return {.costItemTid = item,
            .cost = uint64_t(ConfigNumber(config::AllianceCost)),
            .haveCnt = NetData::GetStackableItemCount(item)};
}

void GuildUnionCreatePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    nameInput.SetLimit(16);
    nameInput.OnChange([this] { Refresh(); });
    createBtn.OnClick(ui::Sound::Press, [this] {
        if (UILogic::HasForbiddenLetter(nameInput.Value())) return UIMgr::Refuse(said::TextNotAllowed);
        // The price is worked out anew at the press. Owning exactly the cost is enough: 100 of 100
        // passes, 99 is refused.
        if (const auto price = Price(); price.haveCnt < price.cost) return UIMgr::Refuse("Alliance_031");
        asking.Run([this] { return MClient::OnReqCreateUnion(nameInput.Value()).Soon(); });
    });
    // What the player owns is part of the cost shown, so changes in goods or bag must redraw it.
    RefreshOn(NetData::GoodsChangeEvent, NetData::InventoryChangeEvent);
    Listen(NetData::GuildChangeEvent, [this] {
        if (UIGuildManager::IsUnionSpecified() || !UIGuildManager::IsGuildMaster()) Close();  // founded, or too late
    });
}

void GuildUnionCreatePopup::Refresh() {
    cost.Init(Price());
    // Off without a name, and also while a request is under way, so a second press can't found the
    // union twice.
    createBtn.SetInteractable(!nameInput.IsEmpty() && !asking);
}
