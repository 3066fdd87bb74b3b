/*
 * Stores what the server sends about contests: fighters and ranking per battle, the character's
 * standing per duel mode, and kill counts per player. The getters for fighters and ranking go
 * through Current, so they follow BattleTid, while the adding functions name their battle
 * themselves. Standings are kept with the time they came, and DuelModes compares that with the
 * day's settlement when a single mode is read. The current standings and those of the last result
 * are two separate DuelModes with the same rules.
 */
#include "client/model/pvp/Battles.h"

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingInfoTable.h"

using namespace NetData;
using platform::DateTime;

namespace {

// Standings by mode, each with the server time of its arrival. The settlement is applied in Get;
// All hands the records out as they are stored.
class DuelModes {
public:
    void Add(const protocol::Shared<DuelModeInfoData>& record) {
        if (!record) return;
        receivedAt.Set(record->mode_type, ServerTime::Now());
        modes.Keep(record);
    }
    DuelModeInfoData* Get(eContentsType mode) {
        DuelModeInfoData* record = modes.Find(mode);
        const auto settlement = record ? ports::TodaysRankingSettlement(mode) : std::nullopt;
        // A standing is outdated if it came before today's settlement and that moment has been
        // reached. One that came at 12:00 is reset when read at 13:00 sharp with a settlement at
        // 13:00; one that came at 13:00 or later is kept. Without a settlement today nothing is
        // reset.
        if (settlement && ServerTime::Now() >= *settlement && ReceivedAt(mode) < *settlement) {
            // Written into the stored record itself, so later readers see it too, until Add brings
            // a newer one.
            record->rank = 0;
            // Without a ranking row the rank is still reset, but the score stays.
            if (const auto* row = GameCoreGroupLowData::GetRankingInfosByContentsType(mode).First())
                record->score = int32_t(row->RankingBasePoint);
        }
        return record;
    }
    RecordList<DuelModeInfoData> All() const { return modes.All(); }
    DateTime ReceivedAt(eContentsType mode) const { return receivedAt.Get(mode); }

private:
    Records<&DuelModeInfoData::mode_type> modes;
    platform::OrderedMap<eContentsType, DateTime> receivedAt;
};

struct Battle {
    RecordList<BattleCharacterInfoData> characters;
    RecordList<BattleRankingInfoData> ranking;
    // Stays at the default DateTime until a ranking comes, even if the battle already has
    // characters.
    DateTime rankingReceivedAt;
};
struct State {
    platform::OrderedMap<uint32_t, Battle> battles;
    DuelModes duels, duelResults;
    Records<&BattleKillCountInfoData::cuid> kills;
};
ModelPart<State> model;

// The battle is looked up anew on each call, so setting BattleTid switches the getters at once.
Battle& Current() { return model->battles[BattleTid]; }

}  // namespace

void NetData::AddBattleCharacterInfoData(uint32_t battleTid, const RecordList<BattleCharacterInfoData>& characters) {
    model->battles[battleTid].characters = characters;
}
const RecordList<BattleCharacterInfoData>& NetData::GettBattleCharacterInfoData() { return Current().characters; }
int NetData::DataCount() { return int(Current().characters.size()); }
void NetData::DataClear() { Current().characters.clear(); }

void NetData::AddBattleRankingInfoData(uint32_t battleTid, const RecordList<BattleRankingInfoData>& ranking) {
    Battle& battle = model->battles[battleTid];
    battle.ranking = ranking;
    battle.rankingReceivedAt = ServerTime::Now();
}
const RecordList<BattleRankingInfoData>& NetData::GetBattleRankingInfoDataList() { return Current().ranking; }
RecordList<BattleRankingInfoData> NetData::GetBattleRankingGuildDataList(std::string_view guildName) {
    RecordList<BattleRankingInfoData> list;
    // Entries without a specified guild name are passed over, whatever name is asked for.
    for (const auto& entry : Current().ranking)
        if (entry->guild_name.Specified() && entry->guild_name == guildName) list.push_back(entry);
    return list;
}
BattleRankingInfoData* NetData::GetBattleRankingInfoData(std::string_view nickname) {
    for (const auto& entry : Current().ranking)
        if (entry->nickname == nickname) return entry.Get();
    return nullptr;
}
DateTime NetData::GetBattleRankingInfoGetDt(uint32_t battleTid) {
    // Looks up the battle passed in, not the one of BattleTid, and gives the default time for one
    // that isn't stored.
    const Battle* battle = model->battles.Find(battleTid);
    return battle ? battle->rankingReceivedAt : DateTime();
}

void NetData::AddDuelModeInfoData(const protocol::Shared<DuelModeInfoData>& record) { model->duels.Add(record); }
RecordList<DuelModeInfoData> NetData::GetDuelModeInfoData() { return model->duels.All(); }
DuelModeInfoData* NetData::GetDuelModeInfoData(eContentsType mode) { return model->duels.Get(mode); }
DateTime NetData::GetDuelModeInfoGetDt(eContentsType mode) { return model->duels.ReceivedAt(mode); }
void NetData::AddDuelModeInfoDataResult(const protocol::Shared<DuelModeInfoData>& record) {
    model->duelResults.Add(record);
}
RecordList<DuelModeInfoData> NetData::GetDuelModeInfoDataResult() { return model->duelResults.All(); }
DuelModeInfoData* NetData::GetDuelModeInfoDataResult(eContentsType mode) { return model->duelResults.Get(mode); }

void NetData::ClearBattleKillCountInfoData() { model->kills.Clear(); }
void NetData::AddBattleKillCountInfoData(const protocol::Shared<BattleKillCountInfoData>& record) {
    if (record) model->kills.Keep(record);
}
RecordList<BattleKillCountInfoData> NetData::GetBattleKillCountInfoData() { return model->kills.All(); }
BattleKillCountInfoData* NetData::GetBattleKillCountInfoData(uint64_t cuid) { return model->kills.Find(cuid); }
int32_t NetData::GetBattleKillCount(uint64_t cuid) {
    const BattleKillCountInfoData* kills = GetBattleKillCountInfoData(cuid);
    // 0 stands both for a player without a record and for one who beat nobody.
    return kills ? kills->kill_count : 0;
}
