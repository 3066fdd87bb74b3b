#include "practice/content/TableFiles.h"

#include <algorithm>
#include <filesystem>

#include "core/GameCoreSetting.h"
#include "platform/storage/File.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "practice/content/PackContent.h"

using platform::DateTime;

namespace {

// Puts a date in each place; both have the same length, as the packed form asks for. Answers whether there was any.
bool FillInDates(std::string& table, DateTime today) {
    constexpr std::string_view kDay = "day", kLike = "day+000014";
    bool hasDates = false;
    for (size_t at = table.find(kDay); at != table.npos; at = table.find(kDay, at + 1)) {
        const std::string_view count = std::string_view(table).substr(at).substr(0, kLike.size()).substr(kDay.size());
        if (count.size() + kDay.size() < kLike.size() || (count[0] != '+' && count[0] != '-') ||
            !std::ranges::all_of(count.substr(1), [](char each) { return each >= '0' && each <= '9'; }))
            continue;
        const int days = std::stoi(std::string(count));
        table.replace(at, kLike.size(), platform::ToText(today.AddDays(days), "yyyy-MM-dd"));
        hasDates = true;
    }
    return hasDates;
}

}  // namespace

TableFiles::TableFiles(std::string from) : folder(std::move(from)) {
    const DateTime today = DateTime(platform::Clock::UtcTicks()).Date();
    for (const std::string& name : Names()) {
        auto table = platform::ReadFile(folder + name);
        if (!table || !FillInDates(*table, today)) continue;
        std::string named = NameWithHash(name, *table);
        nameToday[name] = named;
        dated[std::move(named)] = std::move(*table);
    }
    auto list = platform::ReadFile(folder + GameCoreSetting::FileListName);
    if (!list || nameToday.empty()) return;
    for (const auto& [name, today] : nameToday)
        if (const size_t at = list->find(name); at != list->npos) list->replace(at, name.size(), today);
    dated[GameCoreSetting::FileListName] = std::move(*list);
}

std::vector<std::string> TableFiles::Names() const {
    std::vector<std::string> names;
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(folder, none)) {
        std::string name = file.path().filename().string();
        if (name.find('#') == name.npos) continue;  // the list of them all
        const auto today = nameToday.find(name);
        names.push_back(today == nameToday.end() ? std::move(name) : today->second);
    }
    return names;
}

std::optional<std::string> TableFiles::Read(const std::string& name) const {
    const auto found = dated.find(name);
    return found == dated.end() ? platform::ReadFile(folder + name) : found->second;
}
