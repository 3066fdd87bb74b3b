/*
 * Keeps a character's score, last rank and tickets by battle, and answers the requests for a
 * standing, for opponents, for the ranking list and for the reward of the last season. Nothing
 * here runs on a timer: StandingOf brings a standing up to date when it is read, settling a
 * finished season and refilling tickets, so handlers go through it, or through InfoOf, which calls
 * it, before they use the numbers. The neighbours' scores are not stored but computed by ScoreOf,
 * and the player's rank comes from comparing his score with theirs.
 */
#include "practice/game/contests/Standings.h"

#include <algorithm>

#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/Battle_GroupInfoTable.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "gamedata/rows/Battle_RankTable.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/time/DateTime.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/shop/Purchase.h"
#include "practice/game/social/Mails.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"
#include "rules/time/OpenHours.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using platform::DateTime;
using razevazurov_urediv::BattleCharacterInfo;
using razevazurov_urediv::BattleRankingInfo;
using razevazurov_urediv::DuelModeInfo;

namespace practice {

namespace {

struct ContestStandings {
    static constexpr std::string_view kName = "contests";
    // By the TID of the battle. A standing is created on first access with season -1, which
    // differs from what SeasonOf returns, so StandingOf sets its starting score at once.
    std::map<uint32_t, ContestStanding> of;
    void Keep(Keeper& keep) { keep("standings", of); }
};

DateTime Now() { return DateTime::FromUnixMilliseconds(Accounts::Now()); }
// Whole days since the default DateTime; SeasonOf turns such a number back into a date with
// AddDays, so both must count from the same origin.
int64_t DayNumber(DateTime at) { return int64_t((at - DateTime()).TotalDays()); }

// Seasons begin with the settlement of their ranking.
int64_t SeasonOf(const RankingInfoTable* row) {
    // Without a ranking row the season is 0 for good: the standing is set up once and never
    // settled after that.
    if (!row) return 0;
    // A season is named by the day number of its latest settlement. On day 100, before the hour of
    // settlement, the search starts at 99; if the last settlement day was 97, the result is 97,
    // and it stays so until the next settlement.
    int64_t season = DayNumber(Now());
    if (OpenHours::At(Now(), row->AdjustmentTime2) > Now()) --season;
    while (!OpenHours::IsOn(row->AdjustmentDay, DateTime().AddDays(double(season))) && season > 0) --season;
    return season;
}

// Derived from the neighbour and the battle alone, so that each request sees the same score
// without storing it. With power 2000, id 3 and TID 1 it is 900 + 100 + (111 + 91) % 120 = 1082.
// The last term spreads neighbours of equal power and differs from battle to battle.
int32_t ScoreOf(const Neighbour& neighbour, const Battle_InfoTable& battle) {
    return int32_t(900 + neighbour.power / 20 + (neighbour.id * 37 + battle.TID * 91) % 120);
}

// Best score first; neighbours with equal points stay in the order of AllNeighbours, so the list
// doesn't change between requests.
std::vector<BattleCharacterInfo> RankedNeighbours(const Battle_InfoTable& battle) {
    std::vector<BattleCharacterInfo> all;
    for (const Neighbour& each : AllNeighbours()) all.push_back(FighterOf(each, battle));
    std::ranges::stable_sort(all, std::greater(), [](const auto& each) { return uint64_t(each.ModePoint); });
    return all;
}
// Counts only the neighbours with strictly more points, so a tie shares the better rank: against
// 1100, 1000 and 1000, a score of 1000 is second, and 1200 is first. The player himself is not
// among those counted.
int32_t RankFor(int32_t score, const Battle_InfoTable& battle) {
    return 1 + int32_t(std::ranges::count_if(AllNeighbours(),
                                             [&](const Neighbour& each) { return ScoreOf(each, battle) > score; }));
}

// Takes the first row whose range holds the rank and ignores later ones, so the order of the rows
// matters where ranges overlap. With ranges 1 to 3 and 4 to 0, rank 7 skips the first row and gets
// the second. A rank that no row holds brings an empty list.
std::vector<std::pair<uint32_t, uint64_t>> RewardsOf(const Battle_InfoTable& battle, uint32_t rank) {
    std::vector<std::pair<uint32_t, uint64_t>> rewards;
    for (const Battle_RankTable* row : GetBattleRankLowTableType(battle.ContentsType)) {
        const uint32_t first = row->InfoRankRange.Get(0), last = row->InfoRankRange.Get(1);  // 0: all others
        if (rank < first || (last && rank > last)) continue;
        // Types and values are parallel arrays; where one is longer, its surplus is ignored.
        for (size_t i = 0; i < std::min(row->RewardType.size(), row->RewardValue.size()); ++i)
            rewards.emplace_back(row->RewardType[i], row->RewardValue[i]);
        break;
    }
    return rewards;
}

// What nobody has fetched by the end of the next season comes by mail.
void SendReward(Owner who, const Battle_InfoTable& battle, uint32_t rank) {
    constexpr uint32_t kMail = 4;
    // One mail for each reward, so a rank without rewards sends none.
    for (const auto& [item, count] : RewardsOf(battle, rank))
        SendMail(who, {.mail = kMail, .item = item, .count = count});
}

}  // namespace

ContestStanding& StandingOf(Owner who, const Battle_InfoTable& battle) {
    // The reference points into a map, whose elements stay in place when others are added, so
    // callers may hold it while StandingOf is called again for the same or another battle.
    ContestStanding& standing = who.character.kept.Get<ContestStandings>().of[battle.TID];
    const auto* ranking = GetRankingInfosByContentsType(battle.ContentsType).First();
    const int32_t start = ranking ? int32_t(ranking->RankingBasePoint) : 0;
    // The exchange stores the new season and compares the old one in one step, so the block runs
    // once for each change of season. If several seasons went by unread, they are settled together
    // as one.
    if (const int64_t season = SeasonOf(ranking); std::exchange(standing.season, season) != season) {
        // Who hasn't fought has no rank to settle; an earlier lastRank is then left as it is.
        if (standing.hasFought) {
            // The unclaimed rank must go out by mail before the next line overwrites it.
            if (standing.lastRank) SendReward(who, battle, uint32_t(standing.lastRank));
            // Has to come before the score is set back to its start below, or the rank would be
            // that of a beginner.
            standing.lastRank = RankFor(standing.score, battle);
            standing.lastScore = standing.score;
        }
        standing.score = start;
        standing.hasFought = false;
        standing.rankBefore = 0;
        who.server.accounts.MarkChanged();
    }
    if (HasReset(eResetTimeType::Day, standing.chargedAt)) {
        standing.chargedAt = Accounts::Now();
        // Fills up but never takes away: with 5 a day, 2 left become 5, while 8, some of them
        // bought, stay 8.
        standing.tickets = std::max(standing.tickets, int32_t(battle.TicketChargingCount));
        who.server.accounts.MarkChanged();
    }
    return standing;
}

DuelModeInfo InfoOf(Owner who, const Battle_InfoTable& battle) {
    const ContestStanding& standing = StandingOf(who, battle);
    DuelModeInfo info;
    info.mode_type = projectvosk_enum::eContentsType(battle.ContentsType);
    info.score = standing.score;
    info.enter_ticket_count = standing.tickets;
    // A last rank of 0 means that there is nothing to claim, either because it was taken or
    // because there was no rank.
    info.can_recv_reward = standing.lastRank != 0;
    // Worked out anew on each call, so it follows the current score; 0 tells that there is no rank
    // yet this season.
    info.rank = standing.hasFought ? RankFor(standing.score, battle) : 0;
    return info;
}

const Battle_InfoTable& BattleOf(uint32_t tid) {
    const Battle_InfoTable* battle = GetBattleInfoByTid(tid);
    Require(battle, eServerErrorCode::GameServerError);
    return *battle;
}

// Only the class contest restricts opponents. There the class groups must match, and a character
// that isn't in the table, on either side, rules the duel out.
bool MayDuel(const Player& player, const Neighbour& neighbour, const Battle_InfoTable& battle) {
    if (battle.ContentsType != uint32_t(projectvosk_enum::eContentsType::eContentsType_1vs1AIClass)) return true;
    const CharacterTable *own = GetCharacterByTid(player.character->Info().CharacterTid),
                         *other = GetCharacterByTid(neighbour.character);
    return own && other && own->ClassGroup == other->ClassGroup;
}

// The lower bound belongs to the group and the upper one doesn't, so adjoining ranges never share
// a score: with 1000 to 1100 and 1100 to 1200, a score of 1100 is in the second. Rows without
// exactly two bounds are passed over, and the result is null when no row fits, which callers must
// expect.
const Battle_GroupInfoTable* GroupOf(const Battle_InfoTable& battle, int32_t score) {
    for (const auto* row : GetBattleGroupByTid(battle.BattleGroupTID))
        if (row->ScoreRange.size() == 2 && int64_t(row->ScoreRange[0]) <= score && score < int64_t(row->ScoreRange[1]))
            return row;
    return nullptr;
}

BattleCharacterInfo FighterOf(Player& player, const Battle_InfoTable& battle) {
    // Goes through InfoOf so that a season that has just ended is settled before score and rank
    // are read.
    const DuelModeInfo info = InfoOf(player, battle);
    BattleCharacterInfo fighter;
    fighter.cuid = player.character->Cuid();
    fighter.NickName = player.character->Info().NickName;
    fighter.CharacterTid = player.character->Info().CharacterTid;
    fighter.Exp = player.character->Info().Exp;
    if (const auto& guild = player.State().GuildTotalInfo; guild && guild->GuildInfo) {
        fighter.GuildName = guild->GuildInfo->Name;
        fighter.GuildIconID = guild->GuildInfo->MarkIconId;
        fighter.GuildBackID = guild->GuildInfo->MarkBackgroundId;
    }
    fighter.BattlePoint = uint64_t(CombatPowerOf(*player.character));
    fighter.Rank = uint64_t(info.rank);
    fighter.ModePoint = uint64_t(info.score);
    fighter.server_id = uint32_t(player.serverId);
    return fighter;
}
BattleCharacterInfo FighterOf(const Neighbour& neighbour, const Battle_InfoTable& battle) {
    BattleCharacterInfo fighter;
    fighter.cuid = neighbour.id;
    fighter.NickName = neighbour.name;
    fighter.CharacterTid = neighbour.character;
    if (neighbour.guild) {
        fighter.GuildName = neighbour.guild->name;
        fighter.GuildIconID = neighbour.guild->mark;
        fighter.GuildBackID = neighbour.guild->background;
    }
    fighter.BattlePoint = neighbour.power;
    fighter.ModePoint = uint64_t(ScoreOf(neighbour, battle));
    // Uses the score set just above. RankFor walks through all neighbours again, so the cost of
    // RankedNeighbours grows with the square of their number.
    fighter.Rank = uint64_t(RankFor(int32_t(fighter.ModePoint), battle));
    return fighter;
}

namespace {

Purchase entries{[](Player& player, const Shop_InfoTable& product, uint32_t count, ResShopBuy& answer) {
    constexpr uint32_t kEntry = 2;
    const Battle_InfoTable* battle =
        product.ProductKind == kEntry ? GetBattleInfoContentsType(product.ProductKindValue) : nullptr;
    if (!battle) return;
    // StandingOf fills up the day's tickets first and the bought ones come on top: with none left
    // and 5 a day, buying 2 gives 7. Added before the daily filling, they would be swallowed by
    // it.
    StandingOf(player, *battle).tickets += int32_t(count);
    answer.duel_mode_info.Ensure() = InfoOf(player, *battle);
}};

On<ReqBattleInfo> info{[](Player& player, auto& request, auto& answer) {
    answer.duel_mode_info.Ensure() = InfoOf(player, BattleOf(request.battle_tid));
}};

// Five that the player may challenge, near his own strength.
On<ReqSearchMatch> search{[](Player& player, auto& request, auto& answer) {
    constexpr size_t kOffered = 5, kNear = 10;
    const Battle_InfoTable& battle = BattleOf(request.battle_tid);
    auto all = RankedNeighbours(battle);
    // The cuid of these fighters is the neighbour's id, as FighterOf sets it, so the neighbour can
    // be found again by it.
    std::erase_if(all, [&](const auto& each) { return !MayDuel(player, *FindNeighbour(each.cuid), battle); });
    const uint64_t own = uint64_t(CombatPowerOf(*player.character));
    // Sorted by distance in combat power, in signed numbers, since an unsigned difference would
    // wrap for weaker opponents: 900 against 1000 is 100 away, just like 1100.
    std::ranges::stable_sort(all, {}, [own](const auto& each) {
        return uint64_t(std::abs(int64_t(uint64_t(each.BattlePoint)) - int64_t(own)));
    });
    // From the ten nearest, random ones are dropped until five remain, so that searches vary but
    // stay near. With fewer than ten the list keeps its size, and with five or fewer all are
    // offered.
    all.resize(std::min(all.size(), kNear));
    while (all.size() > kOffered) all.erase(all.begin() + platform::Random::Range(0, int(all.size())));
    for (const auto& each : all) protocol::Add(answer.battle_cha_info) = each;
}};

BattleRankingInfo EntryOf(const BattleCharacterInfo& fighter, uint64_t rank, uint64_t before, int32_t server) {
    BattleRankingInfo entry;
    entry.nickname = fighter.NickName;
    entry.character_tid = fighter.CharacterTid;
    entry.exp = fighter.Exp;
    if (fighter.GuildName.Specified()) {
        entry.guild_name = fighter.GuildName;
        entry.guild_icon_id = fighter.GuildIconID;
        entry.guild_back_id = fighter.GuildBackID;
    }
    entry.combat_power_point = fighter.BattlePoint;
    entry.rank = rank;
    entry.prev_rank = uint32_t(before);
    entry.score = fighter.ModePoint;
    entry.server_id = uint32_t(server);
    return entry;
}
On<ReqBattleRanking> ranking{[](Player& player, auto& request, auto& answer) {
    const Battle_InfoTable& battle = BattleOf(request.battle_tid);
    auto all = RankedNeighbours(battle);
    const ContestStanding& standing = StandingOf(player, battle);
    // Put in front so that the stable sort leaves the player ahead of neighbours with equal
    // points, which agrees with the rank that RankFor gives him.
    if (standing.hasFought) all.insert(all.begin(), FighterOf(player, battle));
    std::ranges::stable_sort(all, std::greater(), [](const auto& each) { return uint64_t(each.ModePoint); });
    uint64_t rank = 0;
    for (const auto& each : all) {
        ++rank;
        // The player's former rank is the stored one; a neighbour's is made up from rank and id,
        // so it is the same each time while the rank holds. At rank 5 with cuid 8 it is 5 + 2 - 1
        // = 6; at rank 1 nothing is subtracted, which keeps it from falling to 0.
        const uint64_t before = each.cuid == player.character->Cuid()
                                    ? uint64_t(standing.rankBefore)
                                    : std::max<uint64_t>(1, rank + each.cuid % 3 - (rank > 1));
        protocol::Add(answer.battle_ranking_info_list) = EntryOf(each, rank, before, player.serverId);
    }
}};

On<ReqBattleRankReward> reward{[](Player& player, auto& request, auto& answer) {
    const Battle_InfoTable& battle = BattleOf(request.battle_tid);
    ContestStanding& standing = StandingOf(player, battle);
    // A second request finds lastRank at 0 and is refused, so a reward is given once.
    Require(standing.lastRank, eServerErrorCode::GameServerError);
    for (const auto& [tid, count] : RewardsOf(battle, uint32_t(standing.lastRank))) {
        auto& item = protocol::Add(answer.reward_item_info);
        item.item_tid = tid;
        item.inc_count = count;
        item.result_count = GiveStack(player, tid, count)->Cnt;
    }
    // Cleared only after the rewards were looked up by it, and before InfoOf, so that the answer
    // no longer offers the reward.
    answer.rank = std::exchange(standing.lastRank, 0);
    answer.score = standing.lastScore;
    answer.duel_mode_info.Ensure() = InfoOf(player, battle);
    player.Remember();
}};

}  // namespace

}  // namespace practice
