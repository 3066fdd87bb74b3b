#pragma once
#include <string>
#include <vector>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_item.h"

// The book of great men, a ranking of recommended characters with a page for each kind of ranking, and the character's
// own part in it.
namespace NetData {

using GreatManInfoData = razevazurov_urediv::GreatManInfo;
using GreatManbookInfoData = razevazurov_urediv::GreatManbookInfo;

void ClearGreatManbookInfos();
void AddGreatManbookInfo(const protocol::Shared<GreatManbookInfoData>& page);
RecordList<GreatManbookInfoData> GetGreatManbookInfos();
GreatManbookInfoData* GetGreatManbookInfoByRankingType(uint32_t rankType);
void SetRecommendCntByCuid(uint64_t cuid, int64_t count);

inline ModelValue<std::vector<uint64_t>> m_today_recommend_cuids;
inline void SetTodayRecommendCuids(std::vector<uint64_t> cuids) { m_today_recommend_cuids = std::move(cuids); }
inline void AddTodayRecommendCuids(uint64_t cuid) { m_today_recommend_cuids->push_back(cuid); }
inline const std::vector<uint64_t>& GetTodayRecommendCuids() { return m_today_recommend_cuids; }
bool HasRecommendCuid(uint64_t cuid);

inline ModelValue<uint64_t> m_recommend_count;     // of the one recommended last
inline ModelValue<uint64_t> m_my_recommend_count;  // received
inline ModelValue<uint64_t> m_page_check_reward_cnt;
inline ModelValue<std::string> m_recommend_thoughts;  // the player's own comment
inline ModelValue<bool> is_page_reward_check;         // the page's reward was taken
inline void SetRecommendCount(uint64_t to) { m_recommend_count = to; }
inline void SetMyRecommendCount(uint64_t to) { m_my_recommend_count = to; }
inline uint64_t GetMyRecommendCount() { return m_my_recommend_count; }
inline void SetPageCheckRewardCnt(uint64_t to) { m_page_check_reward_cnt = to; }
inline uint64_t GetSetPageCheckRewardCnt() { return m_page_check_reward_cnt; }
inline void SetRecommendThoughts(std::string to) { m_recommend_thoughts = std::move(to); }
inline const std::string& GetRecommendThoughts() { return m_recommend_thoughts; }
inline void SetPageRewardCheck(bool to) { is_page_reward_check = to; }
inline bool GetPageRewardCheck() { return is_page_reward_check; }

}  // namespace NetData

namespace events {
inline const Event<> RecommendUpdate{"RecommendUpdate"};  // the player has another recommendation
}
