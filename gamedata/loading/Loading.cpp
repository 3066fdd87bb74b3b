/*
 * Loads the game's tables. Init starts one routine, which hands each file to a worker to be read
 * and prepared, while the results are installed on the main thread; further callers of Init join
 * the running load as listeners. Switching the language later prepares all its texts before it
 * touches the old ones. A separate list of steps is worked off while the world is built. The state
 * shared by all this, isLoaded and the listeners, belongs to the main thread.
 */
#include "gamedata/loading/Loading.h"

#include <algorithm>
#include <memory>
#include <optional>

#include "core/GameDataStore.h"
#include "core/GameDefine.h"
#include "core/UILanguageSettingHelper.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/MapData.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/base/Log.h"
#include "platform/base/MainThread.h"
#include "platform/scene/Routine.h"
#include "platform/time/Clock.h"

using namespace gamedata;
using Code = GameCoreSetting::eGameCoreErrorCode;

namespace {

bool isLoaded = false;
// Not empty means that a load is running; Init relies on this to start only one.
std::vector<GameCoreProgress> listeners;  // of the load that runs

void Report(Code code, float value, std::string_view text) {
    // The size is read anew each time, so a listener that joins during the loop gets this report
    // too.
    for (size_t i = 0; i < listeners.size(); ++i) listeners[i](code, value, text);
}

// Goes by the name alone: a new table with "Locale" anywhere in it is treated as text.
bool IsText(const Schema& schema) { return std::string_view(schema.table).find("Locale") != std::string_view::npos; }
// Looks only at the ending, so callers ask IsText first. With Korean chosen "Locale" fits and
// "Locale_TW" doesn't; with Taiwanese it is the other way round. The converter's scene takes both.
bool IsOfThisLanguage(const Schema& schema) {
    if (GameDefine::isOnLowDataConverterScene) return true;
    const bool isTaiwanese = std::string_view(schema.table).ends_with("_TW");
    switch (UILanguageSettingHelper::GetCurrentLocaleLanguage()) {
        case eLocaleLanguage::KR:
            return !isTaiwanese;
        case eLocaleLanguage::TW:
            return isTaiwanese;
        case eLocaleLanguage::US:
            break;
    }
    return false;
}

// A packed file is taken out of the store here, so a second load needs it to be fetched again.
struct TableFile {
    TableSlot* table;
    GameDataStore::Bytes bytes;
    bool isPacked;

    explicit TableFile(TableSlot* table) : table(table), isPacked(GameDefine::LowDataBinaryLoad) {
        const Schema& schema = table->schema;
        // The converter reads the JSON files again.
        bytes = isPacked ? GameDataStore::GetLoadedJsonDataDic(schema.PackedFile())
                         : GameDataStore::Look(schema.JsonFile());
    }
    // Reads without changing the table, which lets it run on a worker. It throws when the file is
    // damaged; Install then never happens.
    PreparedTable Prepare() const {
        return table->Prepare(isPacked ? ReadPacked(table->schema, bytes) : ReadJson(table->schema, *bytes));
    }
};

// What the threads of one load share. They only touch their own places.
struct Load {
    std::vector<TableFile> files;
    // This and the error are touched only on the main thread, so they need no lock.
    size_t done = 0;
    std::string error;
};

// Both lambdas hold the Load, so it lives until the last worker has reported, even if the routine
// has ended before.
void Start(const std::shared_ptr<Load>& load, size_t at) {
    platform::Worker::Run([load, at] {
        auto prepared = std::make_shared<std::optional<PreparedTable>>();
        std::string error;
        try {
            *prepared = load->files[at].Prepare();
        } catch (const std::exception& problem) {
            error = problem.what();
        }
        // Installing waits for the main thread, where the tables are read.
        platform::MainThread::Post([load, at, prepared, error] {
            if (*prepared) load->files[at].table->Install(std::move(**prepared));
            if (!error.empty()) {
                platform::Log::Error("GameData", "{}", error);
                // Every problem is logged, but only the first one is reported.
                if (load->error.empty()) load->error = error;
            }
            // Counts failures too; otherwise the routine would wait forever for a damaged table.
            ++load->done;
        });
    });
}

platform::Routine LowDataLoadUpdate() {
    // When the routine is destroyed halfway, the listeners have to go. If they stayed, Init would
    // take the load for a running one and never start another.
    struct Forget {
        ~Forget() {
            if (!isFinished) listeners.clear();
        }
        bool isFinished = false;
    } whenItEnds;
    const double start = platform::Clock::RealSeconds();
    // A copy, as it is used up to the end of the load while the text tables are being replaced.
    const std::string text(GameCoreGroupLowData::GetLocaleByTid("Bu_CommonUI_0855"));
    Report(Code::GameCoreJson_Load, 0, text);
    co_await platform::NextFrame();

    auto load = std::make_shared<Load>();
    for (TableSlot* table : AllTables()) {
        if (IsText(table->schema) && !IsOfThisLanguage(table->schema))
            table->Clear();
        else if (table->schema.use == TableUse::Loaded)
            load->files.emplace_back(table);
    }
    // The largest first, so that no thread is left with one at the end.
    std::ranges::sort(load->files, std::greater(), [](const TableFile& file) { return file.bytes->size(); });
    // Starts only now that the list is complete and sorted: the workers find their file by index,
    // so it may not grow or move any more.
    for (size_t i = 0; i < load->files.size(); ++i) Start(load, i);
    while (load->done < load->files.size()) {
        co_await platform::NextFrame();
        // With 30 of 120 tables done this reports 0.25. Without any files the loop is skipped, so
        // nothing is divided by zero.
        Report(Code::GameCoreJson_Load, float(load->done) / float(load->files.size()), text);
    }
    if (load->error.empty()) {
        try {
            GameCoreGroupLowData::CachingDataInit();
        } catch (const std::exception& error) {
            load->error = error.what();
        }
    }
    // Set before the listeners are told, as they may ask IsLoaded.
    isLoaded = load->error.empty();
    platform::Log::Info("GameData", "{} tables took {} s", load->files.size(), platform::Clock::RealSeconds() - start);

    // From here on the list may belong to the next load: a listener that calls Init after a
    // failure finds it empty and starts anew, and Forget must not remove it.
    whenItEnds.isFinished = true;
    const auto told = std::exchange(listeners, {});
    for (auto& listener : told)
        isLoaded ? listener(Code::GameCoreLowDataDone, 1, {})
                 : listener(Code::GameCoreLowData_Error_412, 1, load->error);
}

platform::Routine LowDataLoadUpdateInGame(GameCoreProgress progress) {
    using namespace GameCoreGroupLowData;
    auto& steps = LowDataLoadListInGame();
    for (size_t i = 0; i < steps.size(); ++i) {
        progress(Code::GameCoreLowDataLoading, float(i) / float(steps.size()),
                 GetLocaleFormatByTid(GameCoreSetting::LowDataUpdatename, i + 1, steps.size()));
        // The step runs two frames after its report, so the progress can be seen before the step
        // blocks.
        co_await platform::NextFrame();
        co_await platform::NextFrame();
        const double start = platform::Clock::RealSeconds();
        steps[i]();
        platform::Log::Debug("GameData", "LowDataLoadListInGame {} => {}ms", i,
                             int((platform::Clock::RealSeconds() - start) * 1000));
    }
    steps.clear();
    CachingDataInit();
    progress(Code::GameCoreLowDataDone, 1, {});
}

}  // namespace

namespace GameCoreGroupLowData {

void Init(GameCoreProgress progress) {
    if (isLoaded) {
        progress(Code::GameCoreLowDataDone, 0, {});
        return;
    }
    // Added before the start, so that it gets the first report as well.
    listeners.push_back(std::move(progress));
    if (listeners.size() == 1) platform::Routines::Start(LowDataLoadUpdate(), nullptr, "LowDataLoadUpdate");
}

bool IsLoaded() { return isLoaded; }

void Drop() {
    isLoaded = false;
    for (TableSlot* table : AllTables()) table->Clear();
}

void CachingDataInit() {
    LoadMapData();
    // Findings are only logged; they don't make the load fail.
    if (GameCoreSetting::instance()->TestMode && GameCoreSetting::instance()->IsTalbleCheckMode)
        for (const std::string& finding : TableCheck()) platform::Log::Warning("GameData", "{}", finding);
}

// Everything that can fail comes first. Until all texts of the new language are prepared, no table
// is cleared, so a damaged file leaves the old texts in place.
bool OnLoadCurrentLocaleData() {
    std::vector<std::pair<TableSlot*, PreparedTable>> texts;
    try {
        for (TableSlot* table : AllTables())
            if (IsText(table->schema) && IsOfThisLanguage(table->schema))
                texts.emplace_back(table, TableFile(table).Prepare());
    } catch (const std::exception& problem) {
        platform::Log::Error("GameData", "the language stays: {}", problem.what());
        return false;
    }
    UILanguageSettingHelper::LoadResourcesLowData();
    for (TableSlot* table : AllTables())
        if (IsText(table->schema) && !IsOfThisLanguage(table->schema)) table->Clear();
    for (auto& [table, prepared] : texts) table->Install(std::move(prepared));
    return true;
}

std::vector<platform::Callback<void()>>& LowDataLoadListInGame() {
    // Built at the first call, so other files can add steps even while their own statics are set
    // up.
    static std::vector<platform::Callback<void()>> steps;
    return steps;
}

void StartLowDataLoadUpdateInGame(GameCoreProgress progress) {
    if (LowDataLoadListInGame().empty())
        progress(Code::GameCoreLowDataDone, 1, {});
    else
        platform::Routines::Start(LowDataLoadUpdateInGame(std::move(progress)), nullptr, "LowDataLoadUpdateInGame");
}

}  // namespace GameCoreGroupLowData
