// Who stands where, who has moved up, and what that is good for.
#include <algorithm>
#include <bit>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/table/Table.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/ranking/Ranked.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "rules/ranking/Rankings.h"

using namespace projectvosk_messages;
using namespace GameCoreGroupLowData;
using platform::DateTime;
using razevazurov_urediv::RankingInfo;
using enum projectvosk_enum::eRankingType;

namespace practice {

namespace {

// Where a character stands, and where it stood at the end of the day or season before.
struct Ranks {
    static constexpr std::string_view kName = "ranks";
    // Both are keyed by ranking type, with 0 for no rank. The tick rises writes now; RankBefore
    // moves it to before when a new period begins.
    std::map<uint32_t, uint32_t> now, before;
    // The period in which RankBefore last looked at each type.
    std::map<uint32_t, int64_t> periods;
    void Keep(Keeper& keep) { keep("now", now), keep("before", before), keep("periods", periods); }
};

// Fame is what one owns.
struct Fame {
    eRankingType type;
    // Points for each thing owned.
    int64_t worth;
    size_t (*count)(const ResCharacterLogin& state);
};
// The table also decides which types count as fame for neighbours, so a new row gives them a score
// there too. Two pets and three skills make 2 * 60 + 3 * 25 = 195 in the overall fame.
constexpr Fame kFame[] = {
    {RankingType_Fame_Polymorph, 60, [](const ResCharacterLogin& of) { return of.listPolymorphInfo.size(); }},
    {RankingType_Fame_Pet, 60, [](const ResCharacterLogin& of) { return of.listPetInfo.size(); }},
    {RankingType_Fame_Skill, 25, [](const ResCharacterLogin& of) { return of.listSkillInfo.size(); }},
    {RankingType_Fame_Equip, 20, [](const ResCharacterLogin& of) { return of.EquipmentInfos.size(); }},
    {RankingType_Fame_Accessory, 30, [](const ResCharacterLogin& of) { return of.listAccessoryInfo.size(); }},
    {RankingType_Fame_Rune, 30, [](const ResCharacterLogin& of) { return of.listRuneInfo.size(); }},
    {RankingType_Fame_Crest, 30, [](const ResCharacterLogin& of) { return of.listCrestInfo.size(); }},
    {RankingType_Fame_ItemCollection, 15,
     [](const ResCharacterLogin& of) { return of.listItemCollectionInfo.size(); }}};

// ClassGroup is read as a single bit, and its position gives the class's ranking in steps of ten:
// group 4 is bit 2, hence 20 above the first. An unknown character counts as the first class.
eRankingType ClassRankingOf(uint32_t characterTid) {
    const CharacterTable* row = GetCharacterByTid(characterTid);
    return eRankingType(int32_t(RankingType_Character_ElvenLord) +
                        10 * std::countr_zero(row ? uint32_t(row->ClassGroup) : 1u));
}
// A character stands in the two general rankings of power and in that of its own class. The
// rankings of other classes find no score for it and leave it out.
bool IsOfPower(eRankingType type, uint32_t characterTid) {
    return type == RankingType_Character_Overall || type == RankingType_Character_AllClass ||
           type == ClassRankingOf(characterTid);
}

// 0: not in this ranking.
int64_t ScoreOf(Player& player, eRankingType type) {
    const Character& character = *player.character;
    const auto& state = character.state;
    // A citizen has points only in the ranking of the city the season was begun for.
    if (Rankings::IsOfCity(type)) {
        const auto& season = state.WeeklyCityExpInfo;
        return season && season->city_id == type ? int64_t(season->city_exp) : 0;
    }
    if (IsOfPower(type, character.Info().CharacterTid)) return CombatPowerOf(character);
    if (type == RankingType_Exp) return int64_t(uint64_t(character.Info().Exp));
    if (type == RankingType_Character_Recommended) return int64_t(RecommendationsOf(player.server, character.Cuid()));
    int64_t fame = 0;
    // Types not handled above end up here. One that is neither in the table nor the overall fame
    // adds nothing and gives 0.
    for (const Fame& each : kFame)
        if (type == each.type || type == RankingType_Fame_Overall) fame += each.worth * int64_t(each.count(state));
    return fame;
}

// Computed from id, type and period alone, apart from the recommendations, so the same period
// always gives the same score and nothing need be stored. The luck lies between 100 and 111: id 7,
// type 1 and period 100 give 1534 % 12 = 10, hence 110. A base of 4,800 then becomes 5,280.
int64_t ScoreOf(PracticeServer& server, const Neighbour& who, eRankingType type, int64_t period) {
    const int64_t luck = 100 + int64_t(who.id * 31 + uint64_t(type) * 17 + uint64_t(period) * 13) % 12;  // percent
    if (Rankings::IsOfCity(type)) {
        // The remainder of the id names the one city a neighbour belongs to: id 6 leaves 2, the
        // second city after the first.
        const bool isCitizen = who.id % 4 == (uint64_t(type) - uint64_t(RankingType_City_1));
        return isCitizen ? who.level * 6 * luck / 100 : 0;
    }
    if (IsOfPower(type, who.character)) return who.power * luck / 100;
    if (type == RankingType_Exp) {
        const LevelTable* level = GetLevelByLevel(who.level);
        // At most eleven twelfths of NeedExp are added, so the experience stays short of the
        // whole. With 1,000 in total, 600 needed and a luck of 106 it is 1,300.
        return level ? int64_t(level->TotalExp) + int64_t(level->NeedExp) * (luck - 100) / 12 : 0;
    }
    if (type == RankingType_Character_Recommended) return int64_t(RecommendationsOf(server, who.id));
    if (type == RankingType_Fame_Overall) return who.level * 240 * luck / 100;
    // Only types from the table of fame get a score; for all others the neighbour isn't in the
    // ranking.
    return std::ranges::find(kFame, type, &Fame::type) == std::end(kFame) ? 0 : who.level * 30 * luck / 100;
}

// Ranking and PrevRanking are left open in both kinds of line. RankingOf fills them in once the
// order is known.
Shared<RankingInfo> LineOf(Player& player, int64_t score) {
    auto line = protocol::New<RankingInfo>();
    const auto& info = player.character->Info();
    line->CharacterTid = info.CharacterTid;
    line->NickName = info.NickName;
    line->server_id = player.character->server;
    line->score = score;
    line->cuid = player.character->Cuid();
    line->combat_power_point = uint64_t(CombatPowerOf(*player.character));
    if (const auto& total = player.character->state.GuildTotalInfo; total && total->GuildInfo) {
        line->GuildName = total->GuildInfo->Name;
        line->GuildIconId = total->GuildInfo->MarkIconId;
        line->GuildBackId = total->GuildInfo->MarkBackgroundId;
        line->GuildLevel = int32_t(uint32_t(total->GuildInfo->Level));
    }
    return line;
}
Shared<RankingInfo> LineOf(const Player& player, const Neighbour& who, int64_t score) {
    auto line = protocol::New<RankingInfo>();
    line->CharacterTid = who.character;
    line->NickName = who.name;
    // Neighbours have no server of their own and appear on that of the player who looks.
    line->server_id = player.character->server;
    line->score = score;
    line->cuid = who.id;
    line->combat_power_point = who.power;
    if (!who.guild) return line;
    line->GuildName = who.guild->name;
    line->GuildIconId = who.guild->mark;
    line->GuildBackId = who.guild->background;
    // The level comes from the living guild, as it may have risen; a guild that isn't found counts
    // as level 1.
    const Guild* guild = Guilds::Of(player.server).Find(who.guild->id);
    line->GuildLevel = guild ? int32_t(uint32_t(guild->info->Level)) : 1;
    return line;
}

// The first call in a new period moves the last noted rank to before, and later calls leave it
// alone. With rank 4 noted on day 100, before becomes 4 on day 101 and stays so while now changes.
// On the very first call nothing is noted yet, and the result is 0.
uint32_t RankBefore(Player& player, eRankingType type) {
    Ranks& ranks = player.character->kept.Get<Ranks>();
    const auto key = uint32_t(type);
    const int64_t period = PeriodOf(type);
    if (std::exchange(ranks.periods[key], period) != period) ranks.before[key] = ranks.now[key];
    return ranks.before[key];
}

On<ReqGetRanking> tell{[](Player& player, auto& request, auto& answer) {
    const eRankingType type = request.ranking_type;
    Require(GetRankingInfoByRankingType(type), eServerErrorCode::RankingTypeFail);
    // Has to come before the lists: the player's points of an ended week must be in the last
    // season, where the second list looks for them.
    SettleCity(player);
    answer.ranking_type = type;
    answer.ranking_info_list = RankingOf(player, type, PeriodOf(type));
    if (Rankings::IsOfCity(type)) answer.pre_season_ranking_info_list = RankingOf(player, type, PeriodOf(type) - 1);
}};

// The first time counts as known.
Tick rises{30, [](PracticeServer& server, double) {
               for (Player* player : server.game.Players()) {
                   if (player->step != Step::InWorld ||
                       LevelOf(*player->character) < GetContentsOpenLvByContentsType(eContentsType::Ranking))
                       continue;
                   Ranks& ranks = player->character->kept.Get<Ranks>();
                   bool hasChanged = false;
                   for (const RankingInfoTable* row : gamedata::All<RankingInfoTable>()) {
                       const auto type = eRankingType(row->RankingType);
                       // RankingOf calls RankBefore, which must see the old rank. Writing now
                       // before this line would lose where the player stood in the period before.
                       const uint32_t rank =
                           RankIn(RankingOf(*player, type, PeriodOf(type)), player->character->Cuid());
                       const uint32_t told = std::exchange(ranks.now[row->RankingType], rank);
                       hasChanged |= told != rank;
                       // A smaller number is the better rank: from 5 to 3 is told, from 3 to 5
                       // isn't. Leaving the ranking gives 0 and isn't told either.
                       if (!row->RankUpAlert || !told || !rank || rank >= told) continue;
                       NotiRankUpAlert notice;
                       notice.cur_rank = rank;
                       notice.pre_rank = told;
                       notice.ranking_type = type;
                       player->Send(std::move(notice));
                   }
                   // The benefit below depends on the noted ranks, so the client gets its stats
                   // anew when one of them has changed.
                   if (!hasChanged) continue;
                   player->Remember();
                   TellStats(*player);
               }
           }};

// The overall ranks strengthen, as the table of rewards says.
StatSource benefit{[](const Character& character, AddedStats& stats) {
    // The cast is there for Get; the ranks are only read.
    const Ranks& ranks = const_cast<Character&>(character).kept.Get<Ranks>();
    for (const eRankingType type : {RankingType_Character_Overall, RankingType_Fame_Overall}) {
        // Takes the rank noted by the last tick instead of building a ranking, so a new place
        // strengthens only after rises has run.
        const auto rank = ranks.now.find(uint32_t(type));
        const auto* row = rank == ranks.now.end() ? nullptr : Rankings::RewardOf(type, rank->second);
        // Each step of the way from reward to stat may be missing, and then this ranking adds
        // nothing.
        const auto* ability = row ? GetSkillAbilityByTid(row->RankingRewardSkill) : nullptr;
        const auto* option = ability ? GetSkillAbilityOptionByTid(ability->AbilityValue.Get(0)) : nullptr;
        if (option) stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
    }
}};

// To wherever somebody in a city's ranking is now, for a price.
On<ReqRankerTeleport> follow{[](Player& player, auto& request, auto& answer) {
    const RankingInfoTable* row = GetRankingInfoByRankingType(request.ranking_type);
    Require(row && Rankings::IsOfCity(request.ranking_type), eServerErrorCode::RankingTypeFail);
    const Whereabouts there = FindToVisit(player, request.target_cuid);
    // All conditions are checked before the price is taken. Nobody can be followed into an
    // instance, and following oneself is refused.
    Require(there.actor && !there.stage->isInstance && request.target_cuid != player.character->Cuid(),
            eServerErrorCode::NotFoundUser);
    auto& result = answer.TeleportResultInfo.Ensure();
    result.CostItemTid = row->ChaseTeleportItemID;
    result.UseItemCount = row->ChaseTeleportItemValue;
    // The stack is returned after the price has been taken off, so its count is what the client
    // should now show.
    result.SetItemCount = TakeStack(player, row->ChaseTeleportItemID, row->ChaseTeleportItemValue)->Cnt;
    Travel(player, there.stage->tid, there.Beside());
}};

}  // namespace

// Numbers a period by the day of its next reset, so the number changes at the reset and not at
// midnight. For cities that day is divided by 7: day 738,430 is week 105,490, and the reset a week
// later gives 105,491. All rankings except those of cities share the overall ranking's reset.
int64_t PeriodOf(eRankingType type) {
    constexpr uint32_t kAnyCity = 6;
    const RankingInfoTable* row = GetRankingInfoByRankingType(
        Rankings::IsOfCity(type) ? uint32_t(type) : uint32_t(RankingType_Character_Overall));
    if (!row) row = GetRankingInfoByRankingType(kAnyCity);
    const DateTime now = DateTime::FromUnixMilliseconds(Accounts::Now());
    const DateTime end = row ? Rankings::NextReset(*row, now) : now;
    const int64_t day = int64_t((end - DateTime()).TotalDays());
    return Rankings::IsOfCity(type) ? day / 7 : day;
}

// Builds the list anew on each call: one line for everybody with a score, best first, then a
// comparison with the order of the period before.
RankingLines RankingOf(Player& player, eRankingType type, int64_t period) {
    const bool isOver = period != PeriodOf(type);
    RankingLines lines;
    // The scores are negated, so plain ascending order puts the highest first, and the lower id
    // first among equals.
    std::vector<std::pair<int64_t, uint64_t>> earlier;
    for (const Neighbour& each : AllNeighbours()) {
        const int64_t score = ScoreOf(player.server, each, type, period);
        if (!score) continue;
        lines.push_back(LineOf(player, each, score));
        earlier.emplace_back(-ScoreOf(player.server, each, type, period - 1), each.id);
    }
    const auto& last = player.character->state.PreWeeklyCityExpInfo;
    // Of the past, only the points of the last city season are known. For any other period that is
    // over the player has no line.
    const int64_t own = !isOver ? ScoreOf(player, type) : last && last->city_id == type ? int64_t(last->city_exp) : 0;
    if (own) lines.push_back(LineOf(player, own));

    std::ranges::sort(earlier);
    // The player's earlier score isn't kept, only the rank, so the entry goes in by place after
    // sorting: rank 3 goes to index 2 and pushes the rest down. A rank beyond the list lands at
    // its end, and 0 adds nothing.
    if (const uint32_t before = RankBefore(player, type))
        earlier.insert(earlier.begin() + std::min<int64_t>(before - 1, int64_t(earlier.size())),
                       {0, player.character->Cuid()});
    // Equal scores keep their order, so the player, whose line was added last, stands behind
    // neighbours with the same score.
    std::ranges::stable_sort(lines, std::greater(), [](const auto& line) { return int64_t(line->score); });
    uint32_t rank = 0;
    for (const auto& line : lines) {
        // Everybody gets a rank of their own, even with equal scores.
        line->Ranking = ++rank;
        const auto at = std::ranges::find(earlier, uint64_t(line->cuid), &std::pair<int64_t, uint64_t>::second);
        // 0 stands for somebody without a place in the period before.
        line->PrevRanking = at == earlier.end() ? 0 : uint32_t(at - earlier.begin()) + 1;
    }
    return lines;
}

// Returns the place written by RankingOf, so it works only on lines that come from there.
uint32_t RankIn(const RankingLines& lines, uint64_t cuid) {
    for (const auto& line : lines)
        if (line->cuid == cuid) return line->Ranking;
    return 0;
}

}  // namespace practice
