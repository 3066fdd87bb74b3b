/*
 * Turns the tables' JSON into packed files and uploads them, one table after the other in a single
 * routine. Pack writes a file, Upload reads that same file back and posts it, and the routine
 * gathers the problems of both as lines of one text. A table that fails is noted and the next one
 * follows, so the final report comes only after all have had their turn.
 */
#include "gamedata/loading/Converter.h"

#include "core/GameDataStore.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

using namespace gamedata;
using Code = GameCoreSetting::eGameCoreErrorCode;

namespace {

// Answers what went wrong.
std::string Pack(const Schema& schema, const std::string& path) {
    try {
        RowStore rows(schema);
        if (schema.use != TableUse::Empty) ReadJson(rows, *GameDataStore::Look(schema.JsonFile()));
        return platform::WriteFile(path, WritePacked(rows)) ? "" : std::string(schema.table) + ": can't be written";
    } catch (const TableError& error) {
        return error.what();
    }
}

// Takes its arguments by value, because it is suspended while the request runs and references
// could outlive what they point to.
platform::Task<platform::HttpReply> Upload(std::string version, bool isWindows, std::string path, std::string name) {
    auto bytes = platform::ReadFile(path);
    if (!bytes) {
        platform::Log::Debug("GameData", "Not File");
        co_return platform::HttpReply{.error = "the file is gone"};
    }
    const GameCoreSetting& setting = *GameCoreSetting::instance();
    // Only the Android files have a Taiwanese folder; those for Windows go to the common one
    // whatever the country is.
    const bool isTaiwanese = !isWindows && setting.CountryType == eCountryType::Tw;
    const std::string address = setting.TableUploadServer + (isTaiwanese ? "/ProjectVOSK_TW/" : "/ProjectVOSK/") +
                                platform::Http::Escape(version) + "/upload_file.php";
    platform::HttpRequest request{.address = address};
    request.form.push_back({"dir", "json", {}, {}});
    request.form.push_back({"os", isWindows ? "windows" : "android", {}, {}});
    request.form.push_back({"files", std::move(*bytes), path, "text/plain"});
    platform::HttpReply reply = co_await platform::Http::Send(std::move(request));
    if (reply.IsGood())
        platform::Log::Debug("GameData", "upload done {} , {}", name, address);
    else
        platform::Log::Error("GameData", "filename {} Error during upload: {} upload fail :{}", name, reply.error,
                             reply.body);
    co_return reply;
}

platform::Routine LowDataConverterLoadUpdate(std::string version, bool isWindows, GameCoreProgress progress) {
    using namespace GameCoreGroupLowData;
    std::vector<const Schema*> schemas;
    for (TableSlot* table : AllTables())
        if (table->schema.use != TableUse::Unused) schemas.push_back(&table->schema);

    std::string problems;
    const auto note = [&](const std::string& problem) { problems += (problems.empty() ? "" : "\n") + problem; };
    constexpr int kPatience = 3;
    // A success sets it back to zero, while a table that can't be packed leaves it alone, as
    // nothing was sent.
    int failed = 0;  // uploads in a row
    for (size_t i = 0; i < schemas.size(); ++i) {
        progress(Code::GameCoreLowDataLoading, float(i) / float(schemas.size()),
                 GetLocaleFormatByTid(GameCoreSetting::LowDataUpdatename, i + 1, schemas.size()));
        // Gives the frame a chance to show the progress before packing blocks it.
        co_await platform::Seconds(0.01);
        const std::string name = schemas[i]->PackedFile();
        const std::string path = platform::DataFolder() + "/jsonbinary_export/" + name;
        if (const std::string problem = Pack(*schemas[i], path); !problem.empty()) {
            note(problem);
            continue;
        }
        // Once three uploads in a row have failed, the count can't change any more: the remaining
        // tables are still packed, but not sent. So the note below is also written just once.
        if (GameCoreSetting::instance()->TableUploadServer.empty() || failed == kPatience) continue;
        const platform::HttpReply reply = co_await Upload(version, isWindows, path, name);
        if (!reply.IsGood()) note(std::string(schemas[i]->table) + ": " + reply.error);
        failed = reply.IsGood() ? 0 : failed + 1;
        if (failed == kPatience) note("The server takes none: no other table was sent.");
        co_await platform::Seconds(0.1);
    }
    progress(problems.empty() ? Code::GameCoreLowDataDone : Code::GameCoreLowData_Error_412, 1, problems);
}

}  // namespace

void GameCoreGroupLowData::LowDataConverterLoadUpdateStart(std::string_view version, bool isWindowsVer,
                                                           GameCoreProgress progress) {
    // The version is copied into a string, since the routine goes on after the caller's view may
    // have ended.
    platform::Routines::Start(LowDataConverterLoadUpdate(std::string(version), isWindowsVer, std::move(progress)),
                              nullptr, "LowDataConverterLoadUpdate");
}
