/*
 * Lists the ranked guilds whose name holds the wanted text, which stays in force over later
 * refreshes until another search or clearBtn replaces it.
 */
#include "features/guild/panel/RankingPage.h"

#include "client/reddot/ReddotTypes.h"
#include "features/guild/GuildBadges.h"
#include "ui/actions/GuildLists.h"

GuildRankingPage::GuildRankingPage(Node* parent, const char* name) : View(parent, name) {
    searchBtn.OnClick(ui::Sound::Press, [this] { Search(searchInput.Value()); });
    searchInput.OnSubmit([this] { Search(searchInput.Value()); });
    clearBtn.OnClick(ui::Sound::Close, [this] {
        searchInput.Set("");
        Search("");
    });
    emptyAgain.againBtn.OnClick(ui::Sound::Press,
                                [] { UIGuildManager::AskAgainFor(UIGuildManager::GuildList::Ranking); });
}

void GuildRankingPage::Search(std::string_view text) {
    wanted = text;
    Refresh();
    // Comes after Refresh, so that it is the new list that starts at its top.
    guilds.ScrollToStart();
}

void GuildRankingPage::Refresh() {
    LookedAt(eReddotContentsType::GuildRanking);
    std::vector<GuildSummary> list;
    // An empty text is found at position 0 of any name, so without a search the whole ranking
    // stays.
    for (const auto& guild : UIGuildManager::GetGuildRankingData())
        if (guild->GuildName->find(wanted) != std::string::npos) list.emplace_back(*guild);
    using UIGuildManager::GuildList;
    emptyAgain.SetActive(UIGuildManager::IsMissing(GuildList::Ranking));
    // An empty list means something only once the ranking has come: not while it is awaited, nor
    // when it is missing and can be asked for again.
    emptyText.SetActive(list.empty() && !emptyAgain.IsSwitchedOn() &&
                        !UIGuildManager::IsWaitingFor(GuildList::Ranking));
    const int count = int(list.size());
    guilds.SetScrollItems(
        count, [list = std::move(list)](int at, GuildRow& row) { row.Show(list[size_t(at)], true); }, false);
}
