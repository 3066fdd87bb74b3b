// The book in which players recommend the best of the rankings.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/GreatManBookTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "practice/PracticeServer.h"
#include "practice/accounts/Kept.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/ranking/Ranked.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::ConfigNumber;
using razevazurov_urediv::GreatManInfo;
using enum projectvosk_enum::eServerErrorCode;

namespace practice {

namespace {

// Counts recommendations by cuid for the whole server, those given by players as well as by
// praise. What neighbours have from the start isn't in here; RecommendationsOf adds it.
struct Received {
    static constexpr std::string_view kName = "recommendations";
    std::map<uint64_t, uint64_t> counts;
    void Keep(Keeper& keep) { keep("counts", counts); }
};

// The handlers below reach the book through this, so yesterday's recommendations and reading are
// gone before anyone looks at them. The comment and pageRewards outlast the day. The new time in
// since keeps the list from being cleared again the same day.
BookReader& ReaderOf(Player& player) {
    BookReader& reader = player.character->kept.Get<BookReader>();
    if (HasReset(eResetTimeType::Day, reader.since)) {
        reader.today.clear();
        reader.hasRead = false;
        reader.since = Accounts::Now();
    }
    return reader;
}

// Picked by cuid modulo the seven entries, so a neighbour keeps the same one: cuid 16 gives 16 % 7
// = 2, the wolves. Adding an entry deals them out anew.
constexpr const char* kComments[] = {"",
                                     "Early up, early home.",
                                     "Ask me about the wolves.",
                                     "",
                                     "I only followed the brook.",
                                     "Thanks to all who healed me!",
                                     "Never trust a quiet cellar."};

// RankingOf hands its lines over sorted, so stopping after five is enough. Both the pages of the
// book and the check of a recommendation use this, so they go by the same rule.
std::vector<Shared<GreatManInfo>> Best(Player& player, uint32_t rankType) {
    constexpr size_t kPlaces = 5;
    std::vector<Shared<GreatManInfo>> best;
    const auto type = eRankingType(rankType);
    for (const auto& line : RankingOf(player, type, PeriodOf(type))) {
        if (best.size() == kPlaces) break;
        const Neighbour* neighbour = FindNeighbour(uint64_t(line->cuid));
        GreatManInfo& entry = protocol::Add(best);
        entry.cuid = line->cuid;
        entry.rank_greatman = uint64_t(uint32_t(line->Ranking));
        entry.recommend_count = int64_t(RecommendationsOf(player.server, line->cuid));
        // RankingOf lists only neighbours and the player himself. A line without a neighbour is
        // therefore the player's own and shows the comment he wrote.
        entry.comment =
            neighbour ? std::string(kComments[line->cuid % std::size(kComments)]) : ReaderOf(player).comment;
        entry.character_tid = line->CharacterTid;
        entry.name = line->NickName;
        entry.server_id = line->server_id;
        entry.guild_name = line->GuildName;
        entry.guild_level = uint32_t(int32_t(line->GuildLevel));
        entry.guild_mark = line->GuildIconId;
        entry.guild_mark_background_Id = line->GuildBackId;
    }
    return best;
}

void TellReceived(Player& player, uint64_t by) {
    NotiGreatManBook notice;
    notice.cuid = by;
    notice.recommend_count = RecommendationsOf(player.server, player.character->Cuid());
    player.Send(std::move(notice));
}

On<ReqGetGreatManBookInfo, Step::CharacterSelected> open{[](Player& player, auto&, auto& answer) {
    const BookReader& reader = ReaderOf(player);
    answer.page_check_reward_cnt = reader.pageRewards;
    answer.is_page_reward_check = reader.hasRead;
    answer.comment = reader.comment;
    answer.today_recommend_cuids = reader.today;
    for (const GreatManBookTable* row : gamedata::All<GreatManBookTable>()) {
        if (row->Order > ConfigNumber(config::BookPages)) continue;
        auto& page = protocol::Add(answer.greatmanbook_info_array);
        page.page_id = row->Order;
        page.rank_type = row->RankingType;
        page.info_array = Best(player, row->RankingType);
    }
    // With his own cuid as the giver, the player merely learns his current count.
    TellReceived(player, player.character->Cuid());
}};

On<ReqGreatManBookRecommend> recommend{[](Player& player, auto& request, auto& answer) {
    const auto* row = gamedata::Find<GreatManBookTable>(uint32_t(request.tid));
    const uint64_t whom = request.cuid;
    Require(whom != player.character->Cuid(), GreatMan_SelfRecommendError);
    // The list is built anew rather than taken from the client, and whom must be among its first
    // five at this moment. An unknown tid fails at row, before RankingType is read.
    Require(row && std::ranges::any_of(Best(player, row->RankingType),
                                       [=](const auto& entry) { return entry->cuid == whom; }),
            GreatMan_InvalidRecommend);
    BookReader& reader = ReaderOf(player);
    Require(std::ranges::find(reader.today, whom) == reader.today.end(), DbError_150991);
    reader.today.push_back(whom);
    ++player.server.accounts.shared.Get<Received>().counts[whom];
    // The new entry is already in the list. If three are rewarded, the third makes the size 3 and
    // still brings the item, while the fourth is counted without one.
    if (reader.today.size() <= ConfigNumber(config::BookMostRecommendationRewards))
        answer.reward_item_info.push_back(GiveStack(player, ConfigNumber(config::BookRecommendationItem),
                                                    ConfigNumber(config::BookRecommendationCount)));
    answer.cuid = whom;
    answer.recommend_count = reader.today.size();
    answer.greatman_recommend_count = int64_t(RecommendationsOf(player.server, whom));
    player.Remember();
}};

On<ReqGreatManBookCheckReward> read{[](Player& player, auto&, auto& answer) {
    BookReader& reader = ReaderOf(player);
    // hasRead falls back each day, pageRewards doesn't: one reward a day until the limit is
    // reached.
    Require(!reader.hasRead && reader.pageRewards < ConfigNumber(config::BookMostReadingRewards), DbError_150992);
    reader.hasRead = true;
    answer.page_reward_count = ++reader.pageRewards;
    answer.reward_item_info.push_back(
        GiveStack(player, ConfigNumber(config::BookReadingItem), ConfigNumber(config::BookReadingCount)));
    player.Remember();
}};

On<ReqGreatManBookComment> comment{[](Player& player, auto& request, auto& answer) {
    // The size is in bytes, and a letter takes at most four in UTF-8. A limit of 20 letters lets
    // 80 bytes pass, so no text within the limit is turned away.
    Require(request.comment->size() <= size_t(ConfigNumber(config::BookCommentLetters)) * 4, ChatLengthOver);
    ReaderOf(player).comment = std::string(request.comment);
    answer.comment = request.comment;
    player.Remember();
}};

// Now and then somebody thinks well of a player.
Tick praise{240, [](PracticeServer& server, double) {
                for (Player* player : server.game.Players()) {
                    if (player->step != Step::InWorld ||
                        LevelOf(*player->character) <
                            GameCoreGroupLowData::GetContentsOpenLvByContentsType(eContentsType::RecommendationRank))
                        continue;
                    const auto all = AllNeighbours();
                    // The count truly goes up; only the giver is made up, a neighbour drawn by
                    // chance for the notice.
                    ++server.accounts.shared.Get<Received>().counts[player->character->Cuid()];
                    server.accounts.MarkChanged();
                    TellReceived(*player, all[size_t(platform::Random::Range(0, int(all.size())))].id);
                }
            }};

}  // namespace

// Neighbours start with a number made from level and id: level 20 and id 1005 give 60 + 1005 % 11
// = 64, and two recommendations received make it 66. Players start from 0. The search uses find,
// so asking about somebody adds no entry.
uint64_t RecommendationsOf(PracticeServer& server, uint64_t cuid) {
    const auto& counts = server.accounts.shared.Get<Received>().counts;
    const auto found = counts.find(cuid);
    const Neighbour* neighbour = FindNeighbour(cuid);
    return (neighbour ? neighbour->level * 3 + neighbour->id % 11 : 0) + (found == counts.end() ? 0 : found->second);
}

}  // namespace practice
