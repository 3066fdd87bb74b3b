/*
 * Holds the packed tables of a folder in memory, with their dates filled in, and makes JSON of
 * them on request. The constructor reads the files once, replaces the date marks by days counted
 * from FirstDays(), and keeps each table under its name without a hash, beside the name under
 * which it is listed. Read(), List() and Replace() work on that map alone, so a new round of dates
 * shows up only in a newly made object.
 */
#include "practice/content/TableFiles.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "gamedata/loading/TableFolder.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "practice/content/PackContent.h"

using platform::DateTime;

namespace {

// The days from which dates count: that of the server's first start, and the same anew every four weeks, with the event
// that lasts longest.
struct Days {
    DateTime first, ofRound;
};
Days FirstDays() {
    constexpr int kRound = 28;
    // A round begins at 05:00 on the day before its first day, so that events marked "day-000001
    // 05:00:00" begin with it.
    const auto from = [](DateTime day) { return day.AddDays(-1) + platform::TimeSpan::FromHours(5); };
    const std::string path = platform::DataFolder() + "/first-day";
    const DateTime now(platform::Clock::UtcTicks());
    auto first = DateTime::Parse(platform::ReadFile(path).value_or(""));
    // A missing file, or one that holds no date, makes today the first day. It is written down so
    // that later starts count from the same day.
    if (!first) {
        first = now.Date();
        platform::WriteFile(path, platform::ToText(*first, "yyyy-MM-dd"));
    }
    // With 1 January as first day, counting begins on 31 December at 05:00. On 28 January at 18:00
    // about 28.5 days have passed, which makes one full round, and ofRound is 29 January.
    return {*first, first->AddDays(kRound * std::floor((now - from(*first)).TotalDays() / kRound))};
}

// Puts a date in each place; both have the same length, as the packed form asks for. Answers whether there was any.
bool FillInDates(std::string& table, std::string_view word, DateTime from) {
    constexpr size_t kLength = std::string_view("yyyy-MM-dd").size();
    bool hasDates = false;
    for (size_t at = table.find(word); at != table.npos; at = table.find(word, at + 1)) {
        // What follows the word within ten characters: "+000014" for "day+000014", "+0014" for
        // "first+0014". Near the end of the table it is shorter, and the length check below
        // rejects it before its first character is read.
        const std::string_view count = std::string_view(table).substr(at).substr(0, kLength).substr(word.size());
        if (count.size() + word.size() < kLength || (count[0] != '+' && count[0] != '-') ||
            !std::ranges::all_of(count.substr(1), [](char each) { return each >= '0' && each <= '9'; }))
            continue;
        // At most six digits are left for the shortest word in use, so the number fits an int;
        // stoi also takes the leading plus.
        const int days = std::stoi(std::string(count));
        table.replace(at, kLength, platform::ToText(from.AddDays(days), "yyyy-MM-dd"));
        hasDates = true;
    }
    return hasDates;
}

constexpr std::string_view kPacked = "_Binary";

// "A_Binary#0123.json" becomes "A_Binary.json".
std::string WithoutHash(std::string name) {
    const size_t hash = name.find('#');
    return hash == name.npos ? name : name.erase(hash, name.rfind('.') - hash);
}

std::string WithoutPacked(std::string name) {
    const size_t at = name.find(kPacked);
    return at == name.npos ? name : name.erase(at, kPacked.size());
}

}  // namespace

TableFiles::TableFiles(const std::string& folder) {
    const Days days = FirstDays();
    // With an error code, a folder that cannot be opened gives no tables instead of an exception.
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(folder, none)) {
        auto packed = platform::ReadFile(file.path().string());
        if (!packed) continue;
        std::string listed = file.path().filename().string();
        // Two separate calls, since a table may hold both kinds of mark; joined by || the second
        // would be skipped after a hit of the first.
        const bool hasDates = FillInDates(*packed, "day", days.ofRound),
                   hasOwn = FillInDates(*packed, "first", days.first);
        if (hasDates || hasOwn) listed = NameWithHash(listed, *packed);
        // Files whose names differ just in the hash share this key, and the one read later stays.
        files[WithoutHash(listed)] = {listed, std::move(*packed)};
    }
}

std::vector<std::string> TableFiles::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, file] : files) names.push_back(name);
    return names;
}

std::optional<std::string> TableFiles::Read(const std::string& name) const {
    const std::string plain = WithoutHash(name);
    // The hash of the request is ignored, so a name from an older list gets the present rows.
    if (const auto found = files.find(plain); found != files.end()) return found->second.packed;
    const gamedata::TableSlot* table = gamedata::TableOfFile(plain);
    const auto found = table ? files.find(table->schema.PackedFile()) : files.end();
    if (found == files.end()) return std::nullopt;
    return gamedata::WriteJson(
        gamedata::ReadPacked(table->schema, std::make_shared<const std::string>(found->second.packed)));
}

std::string TableFiles::List() const {
    nlohmann::json list = nlohmann::json::array();
    for (const auto& [name, file] : files) {
        // The JSON form is listed without a size, as it is not written until somebody reads it.
        // Both names carry the same hash.
        list.push_back({{"name", file.listed}, {"size", file.packed.size()}});
        list.push_back({{"name", WithoutPacked(file.listed)}});
    }
    return list.dump(1);
}

bool TableFiles::Replace(const std::string& name, std::string packed) {
    const auto found = files.find(name);
    if (found == files.end()) return false;
    // Braces evaluate from left to right, so the hash is taken before the bytes are moved away.
    found->second = {NameWithHash(name, packed), std::move(packed)};
    return true;
}
