/*
 * Shows a player without a guild the guilds to join, the invitations and applications, and the
 * ranking. Refresh is the centre: it picks the content by page and hasSearched, and once the
 * player is in a guild it opens the guild's panel in place of this one. Lists end up in rows whose
 * buttons send their requests through the shared asking. The answers change NetData elsewhere, and
 * the guild event brings the panel back to Refresh.
 */
#include "features/guild/lobby/UIGuild_LobbyPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildJoining.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Guild.h"
#include "features/guild/GuildBadges.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/texts/TextChecks.h"
#include "ui/actions/QuestActions.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

class UIGuild_CreateGuildPopup;
class UIGuild_BenefitPopup;

using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;

static PanelFactory<UIGuild_LobbyPanel> factory;

// In the order of the tabs and of the page numbers, as it is indexed by both.
static constexpr eReddotContentsType kBadges[] = {Dots::GuildRecommand, Dots::GuildInvitation,
                                                  Dots::GuildRanking};  // of the pages

// The invitation page gets Recommended too, but it never shows emptyAgain, so the value isn't used
// there.
UIGuildManager::GuildList UIGuild_LobbyPanel::Listed() const {
    return page == Ranking ? UIGuildManager::GuildList::Ranking : UIGuildManager::GuildList::Recommended;
}

void UIGuild_LobbyPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    mainTab.SetKeys({"GuildUI_001", "CommonUI_0171", "CommonUI_0167"}, [this](int to) { SelectPage(to); });
    for (int tab = 0; tab < mainTab.Count(); ++tab) UIMgr::CreateReddotObject(&mainTab[tab], {kBadges[tab]});
    searchBtn.OnClick(ui::Sound::Press, [this] { OnSearch(); });
    searchInput.OnSubmit([this] { OnSearch(); });
    clearBtn.OnClick(ui::Sound::Close, [this] {
        searchInput.Set("");
        hasSearched = false;
        Refresh();
    });
    benefitBtn.OnClick(ui::Sound::Press, [] {
        // The badge is cleared just when the popup really opened.
        if (UIMgr::OpenPanel<UIGuild_BenefitPopup>()) LookedAt(Dots::GuildBenefit);
    });
    UIMgr::CreateReddotObject(&benefitBtn, {Dots::GuildBenefit});
    emptyAgain.againBtn.OnClick(ui::Sound::Press, [this] { UIGuildManager::AskAgainFor(Listed()); });
    createBtn.SetRole(Role::Primary);
    createBtn.OnClick(ui::Sound::Press, [this] { OnCreate(); });
    UIMgr::CreateReddotObject(&createBtn, {Dots::CreateGuild});
    const auto mark = [](ui::Node& widget, std::string_view name) {
        ui::MarkForTutorial(widget, {.button = name, .tag = name});
    };
    mark(createBtn, "GuildLobby_Btn_CreateGuild");
    mark(benefitBtn, "GuildLobby_Btn_GuildBenefit");
    mark(mainTab[Recommand], "GuildLobby_Btn_RecommandGuild");
    RefreshOn(NetData::GuildChangeEvent);
}

void UIGuild_LobbyPanel::LateInit() {
    page = Recommand;
    hasSearched = false;
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenGuild);
}

// Closing counts as having looked at the page that is open, which SelectPage would otherwise note
// on a change of tab.
void UIGuild_LobbyPanel::OnPanelDisable() {
    LookedAt(kBadges[page]);
    UIBasePanel::OnPanelDisable();
}

void UIGuild_LobbyPanel::SelectPage(int to) {
    if (to == page) return;
    // The exchange sets the new page and returns the old, so the badge cleared here is that of the
    // page being left. Going from Recommand to Ranking clears GuildRecommand here and GuildRanking
    // on the next line, as the ranking counts as seen on entering.
    LookedAt(kBadges[std::exchange(page, to)]);
    if (to == Ranking) LookedAt(Dots::GuildRanking);
    Refresh();
    guilds.ScrollToStart();
}

void UIGuild_LobbyPanel::Refresh() {
    if (NetData::GetGuildDataGsn()) {
        // Closes just when the guild's panel did open, so that the player isn't left without
        // either.
        if (UIMgr::OpenPanel<UIGuild_GuildPanel>(eGuildTab::Info)) Close();
        return;
    }
    mainTab.SelectSilent(page);
    emptyAgain.SetActive(false);
    if (page == Invitation) return ShowOwn();
    // Passes a copy, so the found guilds remain for the next Refresh.
    if (page == Recommand && hasSearched) return ShowGuilds(found);
    std::vector<GuildSummary> list;
    for (const auto& guild :
         page == Ranking ? UIGuildManager::GetGuildRankingData() : UIGuildManager::GetGuildRecommandationData())
        list.emplace_back(*guild);
    emptyAgain.SetActive(UIGuildManager::IsMissing(Listed()));
    // A list that is missing or still awaited is unknown and not empty; the flag keeps ShowGuilds
    // from claiming that there are no guilds. The switch of emptyAgain has to be set first, as it
    // is read here.
    ShowGuilds(std::move(list), emptyAgain.IsSwitchedOn() || UIGuildManager::IsWaitingFor(Listed()));
}

// ---- guilds to join

static bool HasAsked(uint32_t gsn) {
    // Both the character and the guild must match for a letter to count as the player's
    // application to this guild.
    return std::ranges::any_of(NetData::GetGuildRequireInfoListForCharacters(), [gsn](const auto& letter) {
        return letter->GuildRequireInfo->Cuid == NetData::GetCharInfoCuid() && letter->GuildRequireInfo->Gsn == gsn;
    });
}

void UIGuild_LobbyPanel::ShowGuilds(std::vector<GuildSummary> list, bool isUnknown) {
    emptyText.SetActive(list.empty() && !isUnknown);
    emptyText.SetKey("GuildUI_081");
    // Taken before the list is moved into the lambda, after which its size could no longer be
    // relied on.
    const int count = int(list.size());
    guilds.SetScrollItems(
        count, [this, list = std::move(list)](int at, GuildRow& row) { Fill(row, list[size_t(at)]); }, false);
}

auto UIGuild_LobbyPanel::Asks(const auto& ask, uint32_t guild) {
    // Holds ask by reference, as the button is pressed long after this returns. That works for the
    // request functions of MClient; a temporary lambda passed here would be gone by then.
    return [this, &ask, guild] { asking.Run([&] { return ask(guild); }); };
}

void UIGuild_LobbyPanel::Fill(GuildRow& row, const GuildSummary& guild) {
    row.Show(guild, page == Ranking);
    const bool hasAsked = HasAsked(guild.gsn);
    // An application already made outweighs the join type: the button gets a text but no action,
    // and is disabled below.
    if (hasAsked)
        row.SetButtons("CommonUI_0015", {});
    else if (guild.joinType == GuildSummary::kDirect)
        row.SetButtons("CommonUI_0005", Asks(MClient::OnReqGuildJoinDirect, guild.gsn));
    else if (guild.joinType == GuildSummary::kApplication)
        row.SetButtons("CommonUI_0004", Asks(MClient::OnReqGuildJoinRequire, guild.gsn));
    // A full guild can't be asked: with 30 members and 30 places the button is off, with 29 it is
    // on.
    row.firstBtn.SetInteractable(!hasAsked && guild.members < guild.Places());
    if (hasAsked)
        UIMgr::ClearReddotObject(&row.firstBtn);
    else
        UIMgr::CreateReddotObject(&row.firstBtn, {Dots::GuildRecommand}, {guild.gsn});
}

// An empty name ends the search and returns to the recommendations. Otherwise the previous content
// stays until the answer is there.
void UIGuild_LobbyPanel::OnSearch() {
    const std::string name(platform::Trimmed(searchInput.Value()));
    if (UILogic::HasForbiddenLetter(name)) return UIMgr::Refuse(said::TextNotAllowed);
    searchInput.SetSilent(name);
    page = Recommand;  // where what is found shows
    if (name.empty()) hasSearched = false;
    Refresh();
    if (name.empty()) return;
    asking.Run([&] { return Patiently(MClient::OnReqGuildSearch(name)); },
               [this](const auto& reply) {
                   // Without a reply the earlier results and hasSearched stay as they were.
                   if (!reply) return;
                   found.clear();
                   for (const auto& guild : reply->GuildInfos) found.emplace_back(*guild);
                   hasSearched = true;
                   guilds.ScrollToStart();
               });
}

// ---- what the player asked for, and was offered

void UIGuild_LobbyPanel::ShowOwn() {
    // Brings applications and invitations into one form, so that they can be sorted and shown in
    // one list.
    struct Letter {
        GuildSummary guild;
        bool isInvitation;
    };
    std::vector<Letter> letters;
    const uint64_t me = NetData::GetCharInfoCuid();
    for (const auto& letter : NetData::GetGuildRequireInfoListForCharacters())
        if (letter->GuildRequireInfo->Cuid == me) letters.push_back({GuildSummary(*letter), false});
    for (const auto& letter : NetData::GetGuildInvitationInfoListForCharacters())
        if (letter->GuildInvitationInfo->Cuid == me) letters.push_back({GuildSummary(*letter), true});
    // Ascending by rank, with ties left in order, so applications come before invitations. An
    // application at rank 5 and invitations at 2 and 5 give the invitation at 2, the application
    // at 5, then the invitation at 5.
    std::ranges::stable_sort(letters, {}, [](const Letter& letter) { return letter.guild.rank; });
    emptyText.SetActive(letters.empty());
    emptyText.SetKey("CommonUI_0748");
    const int count = int(letters.size());
    guilds.SetScrollItems(
        count,
        [this, letters = std::move(letters)](int at, GuildRow& row) {
            const auto& [guild, isInvitation] = letters[size_t(at)];
            const uint32_t gsn = guild.gsn;
            row.Show(guild);
            // Cleared for every row first, because a row may have shown an invitation before and
            // now show an application, which has no badge.
            UIMgr::ClearReddotObject(&row.firstBtn);
            if (isInvitation) UIMgr::CreateReddotObject(&row.firstBtn, {Dots::GuildInvitation}, {gsn});
            // An invitation can be accepted or declined, an application just withdrawn, so the
            // second button is given in the first case alone.
            if (isInvitation)
                row.SetButtons("CommonUI_0018", Asks(MClient::OnReqGuildInvitationAccept, gsn), "CommonUI_0017",
                               Asks(MClient::OnReqGuildInvitationDecline, gsn));
            else
                row.SetButtons("GuildUI_Withdraw", Asks(MClient::OnReqGuildJoinRequireCanel, gsn));
        },
        false);
}

// ---- one's own

void UIGuild_LobbyPanel::OnCreate() {
    // The badge counts as seen on the press, even if the player is then refused.
    LookedAt(Dots::CreateGuild);
    const uint32_t level = ConfigNumber(config::GuildLobbyLevel);
    // Compares the highest level reached: with a required level of 30, a player at 29 gets the
    // message with the 30 in it, and one at 30 goes on to the check of the class.
    if (NetData::GetCharInfo().MaxAchieveLevel < level)
        return UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleFormatByTid("CommonUI_1691", level));
    if (!MayLeadGuild(NetData::GetMyClassType())) return UIMgr::Refuse("CommonUI_1692");
    UIMgr::OpenPanel<UIGuild_CreateGuildPopup>();
}
