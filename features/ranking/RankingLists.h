#pragma once
#include <span>

#include "client/model/pvp/Rankings.h"
#include "platform/base/Bound.h"

// The rankings as the server tells them, and what of them deserves a dot.
namespace UIRankingManager {

using projectvosk_enum::eRankingType;
using Taken = platform::Bound<void(const NetData::ToTalRankingData* ranking)>;  // none when it didn't come

// Asks the server when the last answer is older than ten minutes, or of an earlier season.
void GetTotalRankingData(eRankingType type, Taken taken);
void ShowHelpPanel();

// The main tabs, by the rows of rewards. The last one tells what ranks are good for.
constexpr uint32_t kBenefits = 9999;
void LookAtTab(uint32_t mainCategory);

// The city in which the character stood well last season, until it takes the reward; 0 for none.
eRankingType ClaimableCity();

}  // namespace UIRankingManager
