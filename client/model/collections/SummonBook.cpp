/*
 * Keeps one entry for each pair of summon and star grade, grouped by summon. The counts differ in
 * what they count: GetSummonBookInfoCnt takes entries, GetSummonBookFromGradeOverCnt takes
 * summons, however many grades they reached.
 */
#include "client/model/collections/SummonBook.h"

#include "client/model/Model.h"

using NetData::SummonBookInfoData;

static ModelPart<RecordGroups<&SummonBookInfoData::summon_id, &SummonBookInfoData::star_grade>> model;

void NetData::AddSummonBookInfo(const protocol::Shared<SummonBookInfoData>& record) {
    if (record) model->Put(record);
}
const RecordList<SummonBookInfoData>& NetData::GetSummonBookInfosByTid(uint32_t summonId) {
    return model->Group(summonId);
}
SummonBookInfoData* NetData::GetSummonBookInfo(uint32_t summonId, uint32_t starGrade) {
    return model->Find(summonId, starGrade);
}
SummonBookInfoData* NetData::GetHighestStarGradeSummonBookInfo(uint32_t summonId) {
    const auto& grades = GetSummonBookInfosByTid(summonId);
    auto highest = std::ranges::max_element(grades, {}, [](auto& entry) { return entry->star_grade; });
    // An empty group has no highest entry, so an unknown summon gives null.
    return highest == grades.end() ? nullptr : highest->Get();
}

int NetData::GetSummonBookInfoCnt() { return int(model->All().size()); }
RecordList<SummonBookInfoData> NetData::GetSummonBookInfosType(eSummonBookType type) {
    auto list = model->All();
    // Erases from a copy of the list; the book itself stays whole.
    std::erase_if(list, [=](auto& entry) { return entry->summon_type != type; });
    return list;
}
int NetData::GetSummonBookFromGradeOverCnt(eSummonBookType type, uint32_t grade) {
    int count = 0;
    model->ForEachGroup([&](const RecordList<SummonBookInfoData>& grades) {
        // The first entry speaks for the type of its group, so entries of one summon must share a
        // type. A grade of 0 lets each summon of the type count.
        count += grades[0]->summon_type == type &&
                 std::ranges::any_of(grades, [=](auto& entry) { return entry->star_grade >= grade; });
    });
    return count;
}
