#pragma once
#include <string>
#include <vector>

#include "client/model/Model.h"

namespace NetData {

// A progression that only this device keeps for the character: points lead to the next option, of which the player
// chooses one among three.
class PlayerAbilityInfo {
public:
    uint32_t Level = 0;
    uint32_t Exp = 0;
    uint32_t ChangeCnt = 0;  // new offers asked for
    std::vector<uint32_t> listGetOptionTid, listSelectReadyOptionTid;

    void AddExp(uint32_t points);
    bool ispossibilitySelect() const;
    const std::vector<uint32_t>& GetSelectReadyOptionTids(bool drawAnew);
    void AddOptionTid(uint32_t tid);
    std::string GetLevelStr() const;
    std::string GetChangeStr() const;
};

inline ModelValue<PlayerAbilityInfo> m_PlayerAbilityInfo;
void LoadPlayerAbilityInfo();
void SavePlayerAbilityInfo();

}  // namespace NetData

namespace ports {
inline platform::Port<void()> ShowPlayerAbilityGain{"ShowPlayerAbilityGain"};  // an effect on the main player
inline platform::Port<void()> OpenPlayerAbility{"OpenPlayerAbility"};          // unless a tutorial runs
}  // namespace ports
