/*
 * Holds the ranking pages, one set of records keyed by rank_type, and answers whether a character
 * was already recommended today.
 */
#include "client/model/social/Recommendations.h"

static ModelPart<Records<&NetData::GreatManbookInfoData::rank_type>> model;

void NetData::ClearGreatManbookInfos() { model->Clear(); }
void NetData::AddGreatManbookInfo(const protocol::Shared<GreatManbookInfoData>& page) {
    if (page) model->Keep(page);
}
RecordList<NetData::GreatManbookInfoData> NetData::GetGreatManbookInfos() { return model->All(); }
NetData::GreatManbookInfoData* NetData::GetGreatManbookInfoByRankingType(uint32_t rankType) {
    return model->Find(rankType);
}
void NetData::SetRecommendCntByCuid(uint64_t cuid, int64_t count) {
    // A character can stand on several pages, so each page is searched; within a page the first
    // match is changed.
    model->ForEach([=](GreatManbookInfoData& page) {
        auto entry = std::ranges::find_if(page.info_array, [=](const auto& man) { return man->cuid == cuid; });
        if (entry != page.info_array.end()) (*entry)->recommend_count = count;
    });
}
bool NetData::HasRecommendCuid(uint64_t cuid) {
    // Both calls refer to the same vector, which comparing the iterators requires.
    return std::ranges::find(GetTodayRecommendCuids(), cuid) != GetTodayRecommendCuids().end();
}
