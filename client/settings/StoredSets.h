#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/storage/ObjectRecords.h"

// Small choices that features keep for each character: on this machine, or among the data that the server saves for it.
// Every change is stored at once, and after a change of character they are the next one's.
namespace InGameHelper {

// What the automatic sale at shops keeps.
namespace AutoSaleSettingDataSet {
const std::vector<uint32_t>& GetAutoRegistData();
bool IsAutoRegistList();
void AddAutoKeepTid(std::vector<uint32_t> tids);  // in place of what was there
void LoadData();                                  // from the player's state
void ClearData();
}  // namespace AutoSaleSettingDataSet

namespace ItemCollectionBookmarkDataSet {
const std::vector<uint32_t>& GetDataList();
bool CheckBookmarked(uint32_t tid);
void AddTid(uint32_t tid);
void RemoveTid(uint32_t tid);
}  // namespace ItemCollectionBookmarkDataSet

namespace WorldMapBookmarkSettingDataSet {
const std::vector<uint32_t>& GetAutoRegistData();
bool IsBookmark(uint32_t areaTid);
bool SetBookmark(uint32_t areaTid);  // or takes it away; answers whether it is one now
}  // namespace WorldMapBookmarkSettingDataSet

// The options of a crest that refining leaves as they are.
struct OptionLock {
    uint32_t optionTid = 0, value = 0;

    static constexpr const char* kStoredAs = "OptionLock";
    void Stored(auto&& member) {
        member("key", optionTid);
        member("value", value);
    }
    bool operator==(const OptionLock&) const = default;
};
struct CrestRefineLock {
    uint64_t Gsn = 0;
    std::vector<OptionLock> optionLockIndexList;

    static constexpr const char* kStoredAs = "CrestRefineLock";
    void Stored(auto&& member) {
        member("Gsn", Gsn);
        member("optionLockIndexList", optionLockIndexList);
    }
};
namespace CrestRefineOptionLockList {
const std::vector<CrestRefineLock>& GetDataList();
std::vector<OptionLock> GetLockData(uint64_t gsn);
void AddData(CrestRefineLock record);  // in place of the crest's earlier one
void RemoveData(uint64_t gsn);
void ClearList();
}  // namespace CrestRefineOptionLockList

// What dismantling takes. All numbers are places among the choices of its settings.
struct DisassembleSettintData {
    std::vector<int32_t> listIdxItemType, listIdxGrade;
    int32_t idxEnchantGradeMin = 0, idxEnchantGradeMax = 0, idxItemLvMin = 20, idxItemLvMax = 20;
    bool isSpecCheck = true, isNotCheckExeptClassSpec = false, isAutoDisassemble = false;

    static constexpr const char* kStoredAs = "DisassembleSettintData";
    void Stored(auto&& member) {
        member("listIdxItemType", listIdxItemType);
        member("listIdxGrade", listIdxGrade);
        member("idxEnchantGradeMin", idxEnchantGradeMin);
        member("idxEnchantGradeMax", idxEnchantGradeMax);
        member("idxItemLvMin", idxItemLvMin);
        member("idxItemLvMax", idxItemLvMax);
        member("isSpecCheck", isSpecCheck);
        member("isNotCheckExeptClassSpec", isNotCheckExeptClassSpec);
        member("isAutoDisassemble", isAutoDisassemble);
    }
};
struct RuneDisassembleSettintData {
    std::vector<int32_t> listIdxGrade;
    int32_t idxEnchantGradeMin = 0, idxEnchantGradeMax = 0;
    bool isSpecCheck = false, isAutoDisassemble = false;

    static constexpr const char* kStoredAs = "RuneDisassembleSettintData";
    void Stored(auto&& member) {
        member("listIdxGrade", listIdxGrade);
        member("idxEnchantGradeMin", idxEnchantGradeMin);
        member("idxEnchantGradeMax", idxEnchantGradeMax);
        member("isSpecCheck", isSpecCheck);
        member("isAutoDisassemble", isAutoDisassemble);
    }
};
namespace DisassembleSettintDataSet {
const DisassembleSettintData& GetData();
void SetData(DisassembleSettintData data);
}  // namespace DisassembleSettintDataSet
namespace RuneDisassembleSettintDataSet {
const RuneDisassembleSettintData& GetData();
void SetData(RuneDisassembleSettintData data);
}  // namespace RuneDisassembleSettintDataSet

}  // namespace InGameHelper
