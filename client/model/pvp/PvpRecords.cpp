/*
 * Holds the player's fight records, the ranking lines and the details of one shown fight in a
 * single PvPDataSet, which NetData::GetPvpData hands out. Records come in as a whole list or one
 * at a time at the end, and the views get new lists whose entries still share the stored records.
 * The details share their record with that list too, so an answer given to the shown fight appears
 * in both. The message switches lie apart from this, in the stored settings.
 */
#include "client/model/pvp/PvpRecords.h"

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/reddot/BadgeEvents.h"
#include "core/PlayerPrefsData.h"

using enum projectvosk_enum::ePvpResult;

namespace {

ModelPart<PvPDataSet> model;

// The character's id ends the key, so characters on one machine don't share a switch: for id 2,
// "PvPMessage_Win_" becomes "PvPMessage_Win_2" before the keyword is made of it.
std::string KeyOf(std::string_view message) {
    return PlayerPrefsData::MakePrefebsKeyword(std::string(message) + std::to_string(NetData::GetCharInfoCuid()));
}
// The local is filled only when the lookup succeeds, so it is read only then. A switch that was
// never stored counts as on.
bool IsOn(std::string_view message) {
    bool on;
    return PlayerPrefsData::GetPrefabUtilityData(KeyOf(message), on) ? on : true;
}
void Switch(std::string_view message, bool on) {
    PlayerPrefsData::SetPrefabUtilityData(KeyOf(message), on);
    platform::StoredSettings::Save();
}

}  // namespace

PvPDataSet& NetData::GetPvpData() { return *model; }

// Takes the list as it is, without the limit of a hundred: 150 records stay 150 until the next
// single one arrives. An empty summary leaves the former info in place.
void PvPDataSet::SetPvPDataSet(const protocol::Shared<PvpInfo>& summary, const RecordList<PvpListInfo>& records) {
    SaveDataInfo(summary);
    pvpRecordInfoes = records;
}
void PvPDataSet::SaveDataInfo(const protocol::Shared<PvpInfo>& summary) {
    if (summary) info = *summary;
}

void PvPDataSet::SaveDataPvPRecordList(const protocol::Shared<PvpListInfo>& record) {
    constexpr size_t kLimit = 100;
    if (!record) return;
    pvpRecordInfoes.push_back(record);
    // New records stand at the end, so the surplus goes from the front. With 150 held and one
    // added, end() - 100 is index 51, and the records 0 to 50 go. The size check keeps that
    // iterator from falling before begin().
    if (pvpRecordInfoes.size() > kLimit) pvpRecordInfoes.erase(pvpRecordInfoes.begin(), pvpRecordInfoes.end() - kLimit);
    Tell(events::PvPAddByRedDot, record->PvpListGsn);
}
std::vector<pvpRecordData> PvPDataSet::GetPvpRecordList(bool win, bool lose, bool assiste) const {
    using enum PvPResultType;
    std::vector<pvpRecordData> list;
    for (const auto& record : pvpRecordInfoes) {
        const auto result = record->ePvpResult;
        // The place in the full list, not in the chosen one, reckoned from the element's address;
        // the loop variable must stay a reference for this. Trimming the front of the list shifts
        // the places, so an index kept from before then means another record.
        const int32_t index = int32_t(&record - pvpRecordInfoes.data());
        if (result == ePR_Win && win) list.push_back({index, VICTORY, record});
        if (result == ePR_Assist && assiste) list.push_back({index, ASSISTANCE, record});
        if (result == ePR_Lose && lose) list.push_back({index, DEFEAT, record});
        if (result != ePR_Win && result != ePR_Assist && result != ePR_Lose) list.push_back({index, NONE, record});
    }
    return list;
}

// Filters a copy, so the stored lines stay. Empty when nobody holds the rank.
RecordList<PvPDataSet::PvpRankingInfo> PvPDataSet::LoadDataPvpRanking(uint32_t rank) const {
    auto list = pvpRankingListInfos;
    std::erase_if(list, [=](auto& line) { return line->Ranking != rank; });
    return list;
}
// A line with rank 0 is left out like those past 100. Lines that share a rank keep their stored
// order.
RecordList<PvPDataSet::PvpRankingInfo> PvPDataSet::LoadDataPvpRankingList() const {
    auto list = pvpRankingListInfos;
    std::erase_if(list, [](auto& line) { return line->Ranking < 1 || line->Ranking > 100; });
    std::ranges::stable_sort(list, {}, [](auto& line) { return line->Ranking; });
    return list;
}

void PvPDataSet::SetInfoAboutDetailedPanelData(uint64_t pvplListGsnToDetailedPanel,
                                               const protocol::Shared<PvpDetailInfo>& detail) {
    // A whole new value is assigned, which also empties the slots of the fight shown before.
    // Without details the panel still knows the id and the record, but has no slots.
    detailData = {.recordListGsn = pvplListGsnToDetailedPanel, .detailedInfo = detail};
    detailData.recordInfo =
        protocol::Shared(FindIn<&PvpListInfo::PvpListGsn>(pvpRecordInfoes, pvplListGsnToDetailedPanel));
    if (!detail) return;
    detailData.slotList.push_back({.isWinner = true,
                                   .channel_id = detail->WinnerServerId,
                                   .unit_id = detail->WinnerUnitId,
                                   .unit_gsn = detail->WinnerUnitGsn,
                                   .nickname = detail->WinnerNickname,
                                   .warPoint = detail->WinnerChangeWarPoint,
                                   .pvpPoint = detail->WinnerChangePvpPoint,
                                   .huntPoint = detail->WinnerChangeHuntPoint,
                                   .total_damage = detail->WinnerTotalDamage,
                                   .combatPower = detail->WinnerCombatPower});
    // An entry with unit id 0 gets no slot: of the ids 0, 12 and 0 only 12 does. War and hunt
    // points stay 0 for a helper.
    for (const auto& helper : detail->AssistInfos)
        if (helper->AssistorUnitId)
            detailData.slotList.push_back({.channel_id = helper->AssistorServerId,
                                           .unit_id = helper->AssistorUnitId,
                                           .unit_gsn = helper->AssistorUnitGsn,
                                           .nickname = helper->AssistorNickname,
                                           .pvpPoint = helper->AssistorChangePvpPoint,
                                           .total_damage = helper->AssistorTotalDamage,
                                           .combatPower = helper->AssistorCombatPower});
}
// Changes the fight last given to SetInfoAboutDetailedPanelData, so that call has to come first;
// without a record nothing happens. Answers to a revenge come through here as well.
void PvPDataSet::SetInfoAboutPvpMockeryResult(int64_t lastDateTime, uint32_t count) {
    if (!detailData.recordInfo) return;
    detailData.recordInfo->PvpOptionCnt = count;
    detailData.recordInfo->LastUpdDt = lastDateTime;
}

bool PvPDataSet::isPvPMessageWin() { return IsOn("PvPMessage_Win_"); }
bool PvPDataSet::isPvPMessageLose() { return IsOn("PvPMessage_Lose_"); }
void PvPDataSet::SetPvPMessageWin(bool on) { Switch("PvPMessage_Win_", on); }
void PvPDataSet::SetPvPMessageLose(bool on) { Switch("PvPMessage_Lose_", on); }
