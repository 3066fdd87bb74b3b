/*
 * Follows the search for an opponent from its start to the match that is made and the players'
 * readiness for it. SetMatchingState drives it: NoneMatching forgets everything, and MatchMaked
 * stamps the time from which the remaining seconds are counted. Several getters also reset values
 * that don't fit the current state, so reading can change what is stored.
 */
#include "client/model/pvp/Matching.h"

#include <algorithm>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/rows/Battle_InfoTable.h"

using enum eMatchingState;

namespace {

struct State {
    eMatchingState state = NoneMatching;
    uint32_t battleTid = 0;
    int32_t players = 0;
    // ---- of the match that was made
    int64_t battleOid = 0;
    int32_t readyPlayers = 0;
    bool isReady = false;
    platform::DateTime madeAt;
};
ModelPart<State> model;

}  // namespace

void NetData::SetMatchingState(eMatchingState state) {
    // Done before the new state is stored and told, so that listeners to the event find the old
    // search gone.
    if (state == NoneMatching) *model = {};
    if (state == MatchMaked)
        model->madeAt = ServerTime::Now();
    else
        model->isReady = false;
    model->state = state;
    Tell(events::MatchingStateChange, state);
}
eMatchingState NetData::GetMatchingState() { return model->state; }
eMatchingState NetData::GetMatchingStateByTid(uint32_t battleTid) {
    return battleTid == model->battleTid ? model->state : NoneMatching;
}

void NetData::SetMatchingBattleTid(uint32_t battleTid) { model->battleTid = battleTid; }
void NetData::SetMatchingBattleOid(int64_t battleOid) { model->battleOid = battleOid; }
void NetData::SetMatchingPlayerCnt(int32_t count) {
    model->players = count;
    Tell(events::MatchingPlayerCntChange, count);
}
void NetData::SetMatchingReadyPlayerCnt(int32_t count) {
    model->readyPlayers = count;
    Tell(events::MatchingReadyPlayerCntChange, count);
}
void NetData::SetMyMatchingReadyState(bool isReady) { model->isReady = isReady; }

uint32_t NetData::GetMatchingBattleTid() {
    // A battle set before the search starts is lost if it is read while the state is still
    // NoneMatching.
    if (model->state == NoneMatching) model->battleTid = 0;
    return model->battleTid;
}
int32_t NetData::GetMatchingPlayerCnt() { return model->players; }
int64_t NetData::GetMatchingBattleOid() {
    // This one and the two ready getters below hold their values only while a match is made;
    // reading them earlier wipes what was set.
    if (model->state != MatchMaked) model->battleOid = 0;
    return model->battleOid;
}
int32_t NetData::GetMatchingReadyPlayerCnt() {
    if (model->state != MatchMaked) model->readyPlayers = 0;
    return model->readyPlayers;
}
bool NetData::GetMyMatchingReadyState() {
    if (model->state != MatchMaked) model->isReady = false;
    return model->isReady;
}
float NetData::GetMatchingReadyRemainSec() {
    const Battle_InfoTable* row = GameCoreGroupLowData::GetBattleInfoByTid(GetMatchingBattleTid());
    if (!row) return 0;
    // Made at 12:00:00 with a WaitingTime of 20, it gives 5 at 12:00:15 and 0 from 12:00:20 on.
    const auto end = model->madeAt + platform::TimeSpan::FromSeconds(row->WaitingTime);
    return std::max(0.f, float((end - ServerTime::Now()).TotalSeconds()));
}
