#pragma once
#include "client/model/Model.h"
#include "platform/time/DateTime.h"

enum class eMatchingState : int32_t { NoneMatching, Matching, MatchMaked };

// Where the player stands on the way into a battle: looking for a match, or asked whether to enter the one that was
// made. What belongs to a state is forgotten with it.
namespace NetData {

void SetMatchingState(eMatchingState state);
eMatchingState GetMatchingState();
eMatchingState GetMatchingStateByTid(uint32_t battleTid);  // none for any other battle

void SetMatchingBattleTid(uint32_t battleTid);
void SetMatchingBattleOid(int64_t battleOid);
void SetMatchingPlayerCnt(int32_t count);
void SetMatchingReadyPlayerCnt(int32_t count);
void SetMyMatchingReadyState(bool isReady);
uint32_t GetMatchingBattleTid();
int32_t GetMatchingPlayerCnt();
// Of the match that was made.
int64_t GetMatchingBattleOid();
int32_t GetMatchingReadyPlayerCnt();
bool GetMyMatchingReadyState();
float GetMatchingReadyRemainSec();  // to answer

}  // namespace NetData

namespace events {
inline const Event<eMatchingState> MatchingStateChange{"MatchingStateChange"};
inline const Event<int32_t> MatchingPlayerCntChange{"MatchingPlayerCntChange"};
inline const Event<int32_t> MatchingReadyPlayerCntChange{"MatchingReadyPlayerCntChange"};
}  // namespace events
