#pragma once
#include <vector>

#include "client/model/Model.h"
#include "protocol/message_contents.h"

// The battle that the player is in, from the wait for all players through its rounds to the result. Every change drives
// the fighters in the world and the panels around them.
namespace NetData {

using projectvosk_enum::eBattleState;
using ChangeBattleStateData = projectvosk_messages::NotiChangeBattleState;

void GetChangeBattleState(const ChangeBattleStateData& notice);
const ChangeBattleStateData& GetChangeBattleStateData();  // its teams are those that waited
void GetClearChangeBattleState();                         // after the player has left

inline ModelValue<uint32_t> gameRound;
inline ModelValue<std::vector<uint64_t>> roundPlayerCuids;  // of the relay's round
inline ModelValue<std::vector<uint64_t>> loseCuid;          // players whom the HUD has shown
inline ModelValue<bool> isPvpStartCount;                    // the countdown to a round runs

// A player's rounds: 0 not decided, 1 won, 2 lost.
struct BattleModePlayerResult {
    uint64_t cuid;
    std::vector<int32_t> result;
};
void AddBattleModePlayerResultData(uint64_t cuid, int32_t result);
const BattleModePlayerResult* GetAddBattleModePlayerResult(uint64_t cuid);

}  // namespace NetData

namespace events {
inline const Event<> WaitPlayer{"WaitPlayer"};
inline const Event<> WaitPlayData{"WaitPlayData"};
inline const Event<> PlayAniUpdata{"PlayAniUpdata"};
inline const Event<> BattleStart{"Start"};
inline const Event<> OnStopBattlePVPGameTime{"OnStopBattlePVPGameTime"};
inline const Event<std::vector<uint64_t>> PlayerStartOrder{"PlayerStartOrder"};
}  // namespace events

namespace ports {

// What becomes of one fighter in the world. Nothing when it isn't there.
enum class FighterChange : uint8_t {
    ShowIfVisible,  // or hide it, as its own mark says
    HideIfWaiting,
    Ally,
    RefreshNameColor,
    ReleaseTargets,
};
inline platform::Port<void(uint64_t cuid, FighterChange)> ChangeFighter{"ChangeFighter"};
inline platform::Port<bool(uint64_t cuid)> IsFighterVisible{"IsFighterVisible"};
inline platform::Port<void(float seconds)> BlockAutoAttack{"BlockAutoAttack"};

// The stage session with its clock, and the panel that counts down.
inline platform::Port<void()> ClearBattleTimer{"ClearBattleTimer"};
inline platform::Port<void()> Clear3vs3RelayKillDic{"Clear3vs3RelayKillDic"};
inline platform::Port<void(bool isTeamA, uint64_t cuid)> SetRelayPlayer{"SetRelayPlayer"};
inline platform::Port<void(uint64_t cuid)> Add3vs3RelayDeathInfo{"Add3vs3RelayDeathInfo"};
inline platform::Port<void(float seconds)> OpenRoundCountdown{"OpenRoundCountdown"};

}  // namespace ports
