/*
 * Holds small per-character choices and writes them back when they change. Most sit in OfCharacter
 * records, where Get gives the current character's data for changing in place and Save stores it.
 * The list for the automatic sale is different: it lives in kept, is read from a text in the
 * player's state after login, and goes back to the server as a text. The namespaces of the header
 * are thin fronts over these objects, and two ports give other code access to the collection
 * bookmarks.
 */
#include "client/settings/StoredSets.h"

#include <algorithm>
#include <charconv>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/GameOptions.h"
#include "client/requests/Growth.h"
#include "client/requests/Ports.h"
#include "client/settings/OfCharacter.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/PlayerPorts.h"

namespace {

uint64_t MainPlayer() { return ports::GetMainPlayer().cuid; }

using Tids = std::vector<uint32_t>;
// The prefix and the character's id together name the stored entry, as in
// WorldMapBookmarkSettingRegistList_9. A changed prefix would no longer find what players have
// stored.
OfCharacter<Tids> collections{"ItemCollectionBookmarkRegistList_", MainPlayer};
OfCharacter<Tids> areas{"WorldMapBookmarkSettingRegistList_", MainPlayer};
OfCharacter<std::vector<InGameHelper::CrestRefineLock>> locks{"CrestRefineOptionLockList_", MainPlayer};
OfCharacter<InGameHelper::DisassembleSettintData> dismantling{"DisassembleSettintData_", NetData::GetCharInfoCuid};
OfCharacter<InGameHelper::RuneDisassembleSettintData> runes{"RuneDisassembleSettintData_", NetData::GetCharInfoCuid};

// Keeps the list ascending, which upper_bound relies on: 20 added to {30} gives {20, 30}. A tid
// that is already there goes in a second time.
void Add(OfCharacter<Tids>& set, uint32_t tid) {
    Tids& list = set.Get();
    list.insert(std::ranges::upper_bound(list, tid), tid);
    set.Save();
}
// Takes away one occurrence at most and saves only if there was one. The answer lets SetBookmark
// tell taking away from adding.
bool Remove(OfCharacter<Tids>& set, uint32_t tid) {
    Tids& list = set.Get();
    const auto found = std::ranges::find(list, tid);
    if (found == list.end()) return false;
    list.erase(found);
    set.Save();
    return true;
}
bool Has(OfCharacter<Tids>& set, uint32_t tid) { return std::ranges::count(set.Get(), tid) > 0; }

Tids kept;
LoginHook loadKept{LoginHook::After, [](auto&) { InGameHelper::AutoSaleSettingDataSet::LoadData(); }};

}  // namespace

namespace InGameHelper {

// ---- the server keeps them as a text: 3 5 12

void AutoSaleSettingDataSet::LoadData() {
    // Emptied first, so that a second login does not add to the list of the one before.
    kept.clear();
    const std::string& text = *NetData::strClientDataSellShop;
    for (size_t start = 0; start < text.size();) {
        // The last number has no space after it, so the end of the text closes it.
        const size_t end = std::min(text.find(' ', start), text.size());
        int32_t tid = 0;
        const auto read = std::from_chars(text.data() + start, text.data() + end, tid);
        // Takes a piece only if it is a number to its last character. From "7 x 9 12a " come 7 and
        // 9; the empty piece between two spaces fails as well.
        if (read.ec == std::errc() && read.ptr == text.data() + end) kept.push_back(uint32_t(tid));
        start = end + 1;
    }
}
const Tids& AutoSaleSettingDataSet::GetAutoRegistData() { return kept; }
bool AutoSaleSettingDataSet::IsAutoRegistList() { return !kept.empty(); }
// Empties only the list in memory. The text in the player's state stays, so LoadData would bring
// the list back.
void AutoSaleSettingDataSet::ClearData() { kept.clear(); }
void AutoSaleSettingDataSet::AddAutoKeepTid(Tids tids) {
    kept = std::move(tids);
    // Sorts by number before writing, so {12, 3, 5} becomes "3 5 12".
    std::ranges::sort(kept);
    std::string text;
    for (const uint32_t tid : kept) text += (text.empty() ? "" : " ") + std::to_string(tid);
    // The local text changes along with the server's, so a later LoadData reads the new list.
    NetData::strClientDataSellShop = text;
    MClient::OnReqShopAutoSaveData(projectvosk_enum::eClientSaveData::ClientSaveData_SellShop, text);
}

// ---- bookmarks

const Tids& ItemCollectionBookmarkDataSet::GetDataList() { return collections.Get(); }
bool ItemCollectionBookmarkDataSet::CheckBookmarked(uint32_t tid) { return Has(collections, tid); }
void ItemCollectionBookmarkDataSet::AddTid(uint32_t tid) { Add(collections, tid); }
void ItemCollectionBookmarkDataSet::RemoveTid(uint32_t tid) { Remove(collections, tid); }

const Tids& WorldMapBookmarkSettingDataSet::GetAutoRegistData() { return areas.Get(); }
bool WorldMapBookmarkSettingDataSet::IsBookmark(uint32_t areaTid) { return Has(areas, areaTid); }
bool WorldMapBookmarkSettingDataSet::SetBookmark(uint32_t areaTid) {
    // Works as a switch: a marked area loses its mark and the answer is false, an unmarked one
    // gains it and the answer is true.
    if (Remove(areas, areaTid)) return false;
    Add(areas, areaTid);
    return true;
}

// ---- crests

const std::vector<CrestRefineLock>& CrestRefineOptionLockList::GetDataList() { return locks.Get(); }
// Hands out a copy, empty for a crest without a record, so it stays valid when the list changes.
std::vector<OptionLock> CrestRefineOptionLockList::GetLockData(uint64_t gsn) {
    const auto& list = locks.Get();
    const auto found = std::ranges::find(list, gsn, &CrestRefineLock::Gsn);
    return found == list.end() ? std::vector<OptionLock>() : found->optionLockIndexList;
}
void CrestRefineOptionLockList::AddData(CrestRefineLock record) {
    // Removing the old record before appending keeps one per Gsn and puts the latest change at the
    // end of the list.
    std::erase_if(locks.Get(), [&](const auto& old) { return old.Gsn == record.Gsn; });
    locks.Get().push_back(std::move(record));
    locks.Save();
}
void CrestRefineOptionLockList::RemoveData(uint64_t gsn) {
    // erase_if returns how many went, so nothing is stored for an unknown crest.
    if (std::erase_if(locks.Get(), [&](const auto& record) { return record.Gsn == gsn; })) locks.Save();
}
void CrestRefineOptionLockList::ClearList() {
    locks.Get().clear();
    locks.Save();
}

// ---- dismantling

const DisassembleSettintData& DisassembleSettintDataSet::GetData() {
    constexpr int32_t kCrests = 4;
    DisassembleSettintData& data = dismantling.Get();
    // Stays stored as it was, for the day on which crests are back.
    if (GameCoreGroupLowData::GetContentsStateByContentsType(projectvosk_enum::eContentsType::eContentsType_Crest) ==
        eContentsOpenState::Hide)
        std::erase(data.listIdxItemType, kCrests);
    return data;
}
void DisassembleSettintDataSet::SetData(DisassembleSettintData data) {
    dismantling.Get() = std::move(data);
    dismantling.Save();
}
const RuneDisassembleSettintData& RuneDisassembleSettintDataSet::GetData() { return runes.Get(); }
// Replaces the whole record. To change one choice, start from a copy of what GetData returns.
void RuneDisassembleSettintDataSet::SetData(RuneDisassembleSettintData data) {
    runes.Get() = std::move(data);
    runes.Save();
}

}  // namespace InGameHelper

// The first lambda returns by value, so users of the port get a copy of the bookmarks and cannot
// change the stored list through it.
static platform::Bind bindings[] = {
    {ports::ItemCollectionBookmarks, [] { return collections.Get(); }},
    {ports::RemoveItemCollectionBookmark, InGameHelper::ItemCollectionBookmarkDataSet::RemoveTid},
};
