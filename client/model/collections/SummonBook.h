#pragma once
#include "client/model/Records.h"
#include "protocol/record_contents.h"

// The account's book of all pets and polymorphs that it ever had, with every star grade that they reached.
namespace NetData {

using projectvosk_enum::eSummonBookType;
using SummonBookInfoData = razevazurov_urediv::SummonBookInfo;

void AddSummonBookInfo(const protocol::Shared<SummonBookInfoData>& record);
const RecordList<SummonBookInfoData>& GetSummonBookInfosByTid(uint32_t summonId);
inline bool HasSummonBookInfo(uint32_t summonId) { return !GetSummonBookInfosByTid(summonId).empty(); }
SummonBookInfoData* GetSummonBookInfo(uint32_t summonId, uint32_t starGrade);
SummonBookInfoData* GetHighestStarGradeSummonBookInfo(uint32_t summonId);

int GetSummonBookInfoCnt();
RecordList<SummonBookInfoData> GetSummonBookInfosType(eSummonBookType type);
// So many different ones; those that reached at least the grade.
int GetSummonBookFromGradeOverCnt(eSummonBookType type, uint32_t grade);
inline int GetSummonBookInfosCntByTypeNEachTid(eSummonBookType type) { return GetSummonBookFromGradeOverCnt(type, 0); }

}  // namespace NetData
