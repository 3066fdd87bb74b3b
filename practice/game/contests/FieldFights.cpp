// Players who beat one another in the field: who was it, what it brought, and what both have to say about it.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "practice/PracticeServer.h"
#include "practice/accounts/Kept.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::ConfigNumber;
using projectvosk_enum::ePvpResult;
using razevazurov_urediv::PvpDetailInfo;
using razevazurov_urediv::PvpListInfo;
using razevazurov_urediv::PvpRankingInfo;

namespace practice {

namespace {

// Both counts enter the player's total in Record and stand unchanged in the detail of the fight.
constexpr int32_t kWon = 10, kLost = -6;  // points

// Kept with the character beside the list of records in its state. Record adds one entry to each
// list, under the same serial, and holds both to the same length.
struct Details {
    static constexpr std::string_view kName = "fieldFights";
    std::vector<Shared<PvpDetailInfo>> all;  // by the serial of the record
    void Keep(Keeper& keep) { keep("details", all); }
};

// A player's power is worked out from the character at this moment, a neighbour's is the stored
// number. An actor who is neither counts as 0.
uint32_t PowerOf(const Actor& who) {
    if (who.player) return uint32_t(CombatPowerOf(*who.player->character));
    const Neighbour* neighbour = FindNeighbour(who.Id());
    return neighbour ? neighbour->power : 0;
}

// Writes the fight as one player saw it. When two players met, this runs once for each, so each
// gets a serial, a record and a detail of his own.
void Record(Player& player, const Actor& winner, const Actor& loser) {
    constexpr size_t kMost = 100;
    const bool hasWon = winner.player == &player;
    const Actor& enemy = hasWon ? loser : winner;
    auto& state = player.State();
    auto& own = state.Pvpinfo.Ensure();
    // The total never falls below zero: a loser with 4 points ends at max(0, 4 - 6) = 0, while the
    // detail below still shows -6.
    own.PvpPoint = std::max(0, own.PvpPoint + (hasWon ? kWon : kLost));
    (hasWon ? own.WinCnt : own.DeathCnt) = (hasWon ? own.WinCnt : own.DeathCnt) + 1;
    own.LastPvpDt = own.LastUpdDt = Accounts::Now();
    if (!hasWon) own.LastDeathDt = Accounts::Now();

    // The oldest goes from the front before the new one is added at the back. So there are never
    // more than 100, and back() is the new record when the notice is filled.
    if (state.PvpListInfos.size() >= kMost) state.PvpListInfos.erase(state.PvpListInfos.begin());
    PvpListInfo& record = protocol::Add(state.PvpListInfos);
    // One serial serves for both fields and for the detail, which lets a request that names the
    // record find its detail.
    record.PvpListGsn = record.PvpDetailGsn = player.server.accounts.NewSerial();
    record.Cuid = player.character->Cuid();
    record.ePvpResult = hasWon ? ePvpResult::ePR_Win : ePvpResult::ePR_Lose;
    record.EnemyChannelId = uint32_t(player.serverId);
    // Revenge looks for the winner by this id later on.
    record.EnemyUnitGsn = enemy.Id();
    record.EnemyUnitId = enemy.info.TableID;
    record.EnemyNickname = enemy.info.NickName;
    record.EnemyCombatPower = PowerOf(enemy);
    // Without a guild these fields keep their defaults.
    if (enemy.info.GuildGsn) {
        record.EnemyGuildGsn = uint64_t(enemy.info.GuildGsn);
        record.EnemyGuildName = enemy.info.GuildName;
        record.EnemyGuildMarkIconId = enemy.info.GuildIconId;
        record.EnemyGuildMarkBackgroundId = enemy.info.GuildBackId;
    }
    // The time allowed for mocking or revenge runs from this moment, see Pay.
    record.PvpListRegDt = record.LastUpdDt = Accounts::Now();

    auto& details = player.character->kept.Get<Details>().all;
    if (details.size() >= kMost) details.erase(details.begin());
    PvpDetailInfo& detail = protocol::Add(details);
    detail.PvpDetailGsn = record.PvpListGsn;
    detail.WinnerServerId = detail.LosserServerId = uint32_t(player.serverId);
    detail.WinnerUnitGsn = winner.Id();
    detail.WinnerUnitId = winner.info.TableID;
    detail.WinnerNickname = winner.info.NickName;
    // No damage is summed up during the fight. The loser's full health is put here instead, or 0
    // if he carries no health.
    detail.WinnerTotalDamage = loser.info.HpInfo ? uint32_t(loser.info.HpInfo->MaxHp) : 0;
    detail.WinnerChangePvpPoint = kWon;
    detail.WinnerCombatPower = PowerOf(winner);
    detail.LosserUnitGsn = loser.Id();
    detail.LosserUnitId = loser.info.TableID;
    detail.LosserNickname = loser.info.NickName;
    detail.LosserChangePvpPoint = kLost;
    detail.LosserCombatPower = PowerOf(loser);
    detail.PvpDetailRegDt = Accounts::Now();
    player.Remember();

    // The client gets its new totals and just the newest record, not the whole list.
    NotiPvpInfoUpdate notice;
    notice.Pvpinfo = state.Pvpinfo;
    notice.PvpListInfo = state.PvpListInfos.back();
    player.Send(std::move(notice));
}

// The cast is for callers that hold a const Player, such as the loop in the mockery below, since
// sending needs one that may change.
void Hear(const Player& player, std::string_view sender, std::string_view target, std::string_view text) {
    NotiPvpMockeryText notice;
    notice.SenderNickName = sender;
    notice.TargetNickName = target;
    notice.Text = text;
    const_cast<Player&>(player).Send(std::move(notice));
}

// Runs once for a defeat and writes down only the sides that are players. If a player lost to
// someone who isn't one, he hears the mockery at once and nothing is paid. A player who won has to
// ask for it with ReqPvpMockery.
Defeat defeat{[](const Actor& winner, const Actor& loser) {
    for (const Actor* who : {&winner, &loser})
        if (who->player) Record(*who->player, winner, loser);
    if (loser.player && !winner.player) Hear(*loser.player, winner.info.NickName, loser.info.NickName, "");
}};

// All three texts are replaced together. TeaseText is the one that the mockery sends out, as it
// reads at that time.
On<ReqSetPvpText> say{[](Player& player, auto& request, auto& answer) {
    auto& own = player.State().Pvpinfo.Ensure();
    own.WinText = request.WinText;
    own.LoseText = request.LoseText;
    own.TeaseText = request.TeaseText;
    answer.WinText = request.WinText;
    answer.LoseText = request.LoseText;
    answer.TeaseText = request.TeaseText;
    player.Remember();
}};

// The result must fit as well as the serial: one can mock only after a fight won and take revenge
// only after one lost. It throws when nothing fits, so callers need no check of their own.
PvpListInfo& RecordOf(Player& player, uint64_t serial, ePvpResult result) {
    for (const auto& record : player.State().PvpListInfos)
        if (record->PvpListGsn == serial && record->ePvpResult == result) return *record;
    throw Refused{eServerErrorCode::PvpList_NotFoundTarget};
}
On<ReqPvpDetailInfo> tell{[](Player& player, auto& request, auto& answer) {
    for (const auto& detail : player.character->kept.Get<Details>().all)
        if (detail->PvpDetailGsn == request.PvpListGsn) answer.pvpDetailInfo = detail;
    // Nothing was found if the serial is unknown or its detail has already made room for newer
    // ones.
    Require(bool(answer.pvpDetailInfo), eServerErrorCode::PvpList_NotFoundTarget);
    answer.PvpListGsn = request.PvpListGsn;
}};

// Builds the whole table anew on each call: a line for each neighbour, then the character's own if
// he has fought. His own line comes without CombatPower, because this also runs while his stats
// are being gathered; the answer to ReqGetPvpRanking adds it.
std::vector<PvpRankingInfo> Ranking(const Character& with) {
    std::vector<PvpRankingInfo> all;
    for (const Neighbour& each : AllNeighbours()) {
        PvpRankingInfo& line = all.emplace_back();
        // The remainder is at most 6 and a level is worth 12, so a higher level always has more
        // points. Level 30 with id 10 gives 360 + 3 = 363.
        line.PvpPoint = each.level * 12 + uint32_t(each.id % 7);
        line.WinCnt = each.level;
        line.DeathCnt = uint32_t(each.id % 5);
        line.NickName = each.name;
        line.Cuid = uint32_t(each.id);
        line.CharacterTid = each.character;
        line.CombatPower = each.power;
        line.ServerId = uint32_t(with.server);
        if (!each.guild) continue;
        line.GuildName = each.guild->name;
        line.GuildIconId = each.guild->mark;
        line.GuildBackId = each.guild->background;
    }
    // Whoever has neither won nor lost yet has no line, and so no rank.
    if (const auto& own = with.state.Pvpinfo; own && (own->WinCnt || own->DeathCnt)) {
        PvpRankingInfo& line = all.emplace_back();
        line.PvpPoint = uint32_t(own->PvpPoint);
        line.WinCnt = uint32_t(own->WinCnt);
        line.DeathCnt = uint32_t(own->DeathCnt);
        line.NickName = with.Info().NickName;
        // The id is cut to 32 bits here, so whoever looks for this line must cut it the same way.
        line.Cuid = uint32_t(with.Cuid());
        line.CharacterTid = with.Info().CharacterTid;
        line.ServerId = uint32_t(with.server);
        if (const auto& guild = with.state.GuildTotalInfo; guild && guild->GuildInfo) {
            line.GuildName = guild->GuildInfo->Name;
            line.GuildIconId = guild->GuildInfo->MarkIconId;
            line.GuildBackId = guild->GuildInfo->MarkBackgroundId;
        }
    }
    // Most points first. Equals keep their order, and as the character was added last, he comes
    // after the neighbours with as many points.
    std::ranges::stable_sort(all, std::greater(), [](const auto& line) { return uint32_t(line.PvpPoint); });
    uint32_t rank = 0;
    for (PvpRankingInfo& line : all) line.Ranking = ++rank;
    return all;
}

// Ranks strengthen, as the table of rewards says.
StatSource benefit{[](const Character& character, AddedStats& stats) {
    const auto& own = character.state.Pvpinfo;
    if (!own || (!own->WinCnt && !own->DeathCnt)) return;
    const auto all = Ranking(character);
    const uint32_t rank =
        std::ranges::find_if(all, [&](const auto& line) { return line.Cuid == uint32_t(character.Cuid()); })->Ranking;
    for (const auto* row : GameCoreGroupLowData::GetRankingRewardListByRankingType(1)) {
        // The first and last entries are the bounds, both included: 4 and 10 cover the ranks 4 to
        // 10, and a single entry covers just that rank.
        if (rank < row->Ranking.Get(0) || rank > row->Ranking.Get(row->Ranking.size() - 1)) continue;
        // The reward names an ability, whose first value names an option, and that holds the stat
        // and the amount to add. If either row is missing, the reward adds nothing.
        const auto* ability = GameCoreGroupLowData::GetSkillAbilityByTid(row->RankingRewardSkill);
        const auto* option =
            ability ? GameCoreGroupLowData::GetSkillAbilityOptionByTid(ability->AbilityValue.Get(0)) : nullptr;
        if (option) stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
    }
}};

// In time, as often as one may, and for its price: three rows of the configuration from `first` on, then the time.
template <class Answer>
void Pay(Player& player, PvpListInfo& record, uint32_t first, uint32_t uses, Answer& answer) {
    // The number is widened before it is multiplied: 5,000,000 times 1000 wouldn't fit into 32
    // bits.
    Require(
        record.PvpOptionCnt < uses && Accounts::Now() < record.PvpListRegDt + int64_t(ConfigNumber(first + 3)) * 1000,
        eServerErrorCode::GameServerError);
    answer.CostItemTid = ConfigNumber(first);
    answer.UseItemCount = ConfigNumber(first + 1);
    // The item is taken before the use is counted, so if that throws, the record stays as it was.
    answer.SetItemCount = uint32_t(TakeStack(player, answer.CostItemTid, answer.UseItemCount)->Cnt);
    record.PvpOptionCnt = record.PvpOptionCnt + 1;
    record.PvpOptionDt = record.LastUpdDt = Accounts::Now();
    player.Remember();
}

// One mockery for each fight won. All players in the game hear it, the sender too. Pvpinfo is
// there for certain, since Record makes it before it adds a record.
On<ReqPvpMockery> taunt{[](Player& player, auto& request, auto& answer) {
    PvpListInfo& record = RecordOf(player, request.PvpListGsn, ePvpResult::ePR_Win);
    Pay(player, record, config::PVPMockingSendCostItemID, 1, answer);
    answer.MockeryCount = record.PvpOptionCnt;
    answer.MockeryDT = record.PvpOptionDt;
    for (const Player* each : player.server.game.Players())
        Hear(*each, player.character->Info().NickName, record.EnemyNickname, player.State().Pvpinfo->TeaseText);
}};

// To wherever the winner is now.
On<ReqPvpRevenge> revenge{[](Player& player, auto& request, auto& answer) {
    PvpListInfo& record = RecordOf(player, request.pvp_list_gsn, ePvpResult::ePR_Lose);
    const Whereabouts there = FindToVisit(player, record.EnemyUnitGsn);
    // Asked before Pay, so that nobody pays for a journey to a winner who can't be found or is
    // inside an instance.
    Require(there.actor && !there.stage->isInstance, eServerErrorCode::PvpList_NotFoundTarget);
    Pay(player, record, config::RevengeTeleportCostItemID, ConfigNumber(config::RevengeTeleportUseCount), answer);
    answer.RevengeCount = record.PvpOptionCnt;
    answer.RevengeDT = record.PvpOptionDt;
    Travel(player, there.stage->tid, there.Beside());
}};

On<ReqGetPvpRanking> rank{[](Player& player, auto&, auto& answer) {
    for (const PvpRankingInfo& line : Ranking(*player.character)) {
        // The power must be set on the copy in the answer, not on the line of the loop, which is
        // gone afterwards.
        PvpRankingInfo& added = protocol::Add(answer.listPvpRankingInfo) = line;
        if (line.Cuid != uint32_t(player.character->Cuid())) continue;
        answer.MyRank = uint32_t(line.Ranking);
        added.CombatPower = uint32_t(CombatPowerOf(*player.character));
    }
}};

}  // namespace

}  // namespace practice
