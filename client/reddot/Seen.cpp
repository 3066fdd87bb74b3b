/*
 * Keeps in memory what the current character has looked at and writes each change to the stored
 * settings at once. Ids and OfToday go through Follow, which reads again when the character or the
 * data folder is another one; so one of them has to run before `ids` is touched directly.
 */
#include "client/reddot/Seen.h"

#include <algorithm>
#include <utility>

#include "client/model/character/CharInfo.h"
#include "core/PlayerPrefsData.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"

// The cuid keeps characters apart: "Sales_" and character 1 make "Sales_1" before the prefix is
// added.
static std::string KeyOf(const char* keyword, uint64_t cuid) {
    return PlayerPrefsData::MakePrefebsKeyword(keyword + std::to_string(cuid));
}

// Reads what is stored when another character asks.
template <class T>
static void Follow(const char* keyword, SeenBy& owner, T& value) {
    const uint64_t cuid = NetData::GetCharInfoCuid();
    if (owner.cuid == cuid && owner.folder == platform::DataFolder()) return;
    owner = {cuid, platform::DataFolder()};
    PlayerPrefsData::GetPrefabUtilityData(KeyOf(keyword, cuid), value);
}
template <class T>
static void Store(const char* keyword, const SeenBy& owner, const T& value) {
    PlayerPrefsData::SetPrefabUtilityData(KeyOf(keyword, owner.cuid), value);
    platform::StoredSettings::Save();
}

std::vector<uint64_t>& SeenIds::Ids() {
    Follow(keyword, owner, ids);
    return ids;
}

bool SeenIds::IsSeen(uint64_t id) { return std::ranges::binary_search(Ids(), id); }
std::vector<uint64_t> SeenIds::Unseen(std::vector<uint64_t> of) {
    std::erase_if(of, [this](uint64_t id) { return IsSeen(id); });
    return of;
}

void SeenIds::Add(const std::vector<uint64_t>& more) {
    // Unseen also brings `ids` and `owner` to the current character, which the lines below rely
    // on.
    const std::vector<uint64_t> fresh = Unseen(more);
    if (fresh.empty()) return;
    ids.insert(ids.end(), fresh.begin(), fresh.end());
    // IsSeen searches by halves, so the order has to be restored after each insertion.
    std::ranges::sort(ids);
    Store(keyword, owner, ids);
}

void SeenIds::Forget(uint64_t id) {
    if (std::erase(Ids(), id)) Store(keyword, owner, ids);
}
void SeenIds::ForgetOthers(std::vector<uint64_t> there) {
    std::ranges::sort(there);
    if (std::erase_if(Ids(), [&](uint64_t id) { return !std::ranges::binary_search(there, id); }))
        Store(keyword, owner, ids);
}
void SeenIds::ForgetAll() {
    if (!std::exchange(Ids(), {}).empty()) Store(keyword, owner, ids);
}

ServerTime::DateTime SeenToday::LastLook() {
    Follow(keyword, owner, last);
    return std::max(last, ServerTime::MinValue);
}

void SeenToday::Set(ServerTime::DateTime to) {
    // Nothing is read first, as the old value is replaced anyway; but without the new owner, Store
    // would write under the previous character.
    owner = {NetData::GetCharInfoCuid(), platform::DataFolder()};
    last = to;
    Store(keyword, owner, last);
}

void SeenToday::Forget() {
    Set(ServerTime::MinValue);
    if (!std::exchange(OfToday(), {}).empty()) Store(idsKeyword.c_str(), idsOwner, ids);
}

std::vector<uint64_t>& SeenToday::OfToday() {
    Follow(idsKeyword.c_str(), idsOwner, ids);
    // The first entry is a time in milliseconds, not an id. A list from before the reset is
    // emptied in memory; the stored one is replaced at the next Look.
    if (!ids.empty() && !ServerTime::IsTodayByResetTime(int64_t(ids.front()))) ids.clear();
    return ids;
}

bool SeenToday::IsSeen(uint64_t id) {
    const std::vector<uint64_t>& seen = OfToday();
    return !seen.empty() && std::find(seen.begin() + 1, seen.end(), id) != seen.end();
}

void SeenToday::Forget(uint64_t first, uint64_t last) {
    std::vector<uint64_t>& seen = OfToday();
    const auto isGone = [=](uint64_t id) { return id >= first && id <= last; };
    // Starts behind the time, which stays even when the last id goes. If nothing matches, the
    // result is the end and nothing is written.
    const auto left = seen.empty() ? seen.end() : std::remove_if(seen.begin() + 1, seen.end(), isGone);
    if (left == seen.end()) return;
    seen.erase(left, seen.end());
    Store(idsKeyword.c_str(), idsOwner, ids);
}

void SeenToday::Look(uint64_t id) {
    if (IsSeen(id)) return;
    // IsSeen has just dropped an older day's list, so empty means the first look today: 7 and then
    // 8 give {now, 7, 8}.
    if (ids.empty()) ids.push_back(uint64_t(ServerTime::NowMilliseconds()));
    ids.push_back(id);
    Store(idsKeyword.c_str(), idsOwner, ids);
}
