// The whole data set of a grown game, generated: how fast it is read and looked up, beside msgpack-cxx.
#include <benchmark/benchmark.h>
#define MSGPACK_NO_BOOST
#include <atomic>
#include <msgpack.hpp>
#include <random>
#include <thread>

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/LocaleTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/table/Cells.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace {

// The bytes are shared, so a store read from them can hold on to them while its texts point into
// them.
struct File {
    TableSlot* table;
    RowStore::Bytes bytes;
};

std::string Words(std::mt19937& random, size_t letters) {
    static const char* syllables[] = {"가", "나", "영", "웅", "의", " ", "검", "성", "이", "A", "3"};
    std::string text;
    while (letters--) text += syllables[random() % 11];
    return text;
}

RowStore Generate(const Schema& schema, size_t count) {
    // The fixed seed makes the same schema and count give the same rows on each run.
    std::mt19937 random(schema.columnCount);
    const bool isText = std::string_view(schema.table).find("Locale") != std::string_view::npos;
    RowStore rows(schema);
    rows.Reserve(count);
    for (size_t i = 0; i < count; ++i) {
        std::byte* row = rows.Add();
        for (int c = 0; c < schema.columnCount; ++c) {
            const Column& column = schema.columns[c];
            // Column 0 counts up, so keys differ: row 7 gets Skill_Desc_7 or 100007, and the
            // look-ups below build their keys the same way. Of the other numbers about one in
            // twelve is zero; the rest depend on the column's place: column 1 gets 0 to 99, column
            // 2 gets 1 to 20000, column 3 gets 100000 to 1099999, cut to the width of T.
            const auto value = [&]<class T>() -> T {
                if constexpr (std::is_same_v<T, std::string_view>)
                    return c ? rows.Keep(isText ? Words(random, 10 + random() % 150)
                                                : "UI_" + std::to_string(random() % 99999))
                             : rows.Keep("Skill_Desc_" + std::to_string(i));
                else if constexpr (std::is_same_v<T, bool>)
                    return random() % 2;
                else if (!c)
                    return T(100000 + i);
                else if (random() % 12 == 0)
                    return T();
                else  // columns hold ids, counts or kinds
                    return T(c % 3 == 0   ? 100000 + random() % 1000000
                             : c % 3 == 1 ? random() % 100
                                          : 1 + random() % 20000);
            };
            WithType(column.type, [&]<class T>() {
                if (!column.isList) {
                    Cell<T>(row, column) = value.template operator()<T>();
                    return;
                }
                const size_t values = 2 + random() % 4;
                T* list = static_cast<T*>(rows.Take(values * sizeof(T)));
                // Take gives raw room, so the values are constructed in place. The cell then only
                // points to them, and they live as long as the store.
                for (size_t v = 0; v < values; ++v) new (list + v) T(value.template operator()<T>());
                Cell<List<T>>(row, column) = {list, values};
            });
        }
    }
    return rows;
}

const std::vector<File>& Files() {
    // Made on the first call and then kept, so the benchmarks share the same files.
    static const std::vector<File> files = [] {
        std::vector<File> made;
        size_t total = 0;
        for (TableSlot* table : AllTables()) {
            // Sizes fall and start over after 25 tables: 13500, 6750, 4500, down to 540 rows. The
            // locale table and narrow tables have fixed counts.
            const size_t rank = made.size() % 25 + 1;
            const bool isText = table == &LocaleTable::slot;
            const size_t count = isText ? 60000 : table->schema.columnCount < 3 ? 500 : 13500 / rank;
            RowStore rows = Generate(table->schema, count);
            try {
                // A clash in the key or in a unique index throws; a single row has nothing to
                // clash with.
                table->CheckKeys(rows);
            } catch (const TableError&) {  // columns that no two rows may share; such tables are short
                rows = Generate(table->schema, 1);
            }
            made.push_back({table, std::make_shared<const std::string>(WritePacked(rows))});
            total += rows.Count();
        }
        // Largest first: LoadEverything hands files out from the front, so a big one does not
        // start last and keep one thread busy at the end.
        std::ranges::sort(made, std::greater(), [](const File& file) { return file.bytes->size(); });
        fprintf(stderr, "%zu tables, %zu rows\n", made.size(), total);
        return made;
    }();
    return files;
}

size_t FileBytes() {
    size_t bytes = 0;
    for (const File& file : Files()) bytes += file.bytes->size();
    return bytes;
}

void ReadRows(benchmark::State& state) {
    // Called before the loop so that generating the files is not timed.
    Files();
    for (auto _ : state)
        for (const File& file : Files()) benchmark::DoNotOptimize(ReadPacked(file.table->schema, file.bytes).Count());
    state.SetBytesProcessed(int64_t(state.iterations() * FileBytes()));
}
BENCHMARK(ReadRows)->Unit(benchmark::kMillisecond);

void ReadRowsWithMsgpackCxx(benchmark::State& state) {
    Files();
    // True tells msgpack to refer to the input instead of copying. The texts then point into
    // file.bytes, which the store holds as its source, and so outlive the handle.
    const auto keepTexts = [](msgpack::type::object_type, size_t, void*) { return true; };
    for (auto _ : state)
        for (const File& file : Files()) {
            const Schema& schema = file.table->schema;
            auto handle = msgpack::unpack(file.bytes->data(), file.bytes->size(), keepTexts);
            const auto& map = handle.get().via.map;
            RowStore rows(schema, file.bytes);
            rows.Reserve(map.size);
            for (uint32_t i = 0; i < map.size; ++i) {
                std::byte* row = rows.Add();
                // Only the map's values are read; the array already holds the key as its first
                // column.
                const auto& cells = map.ptr[i].val.via.array;
                for (uint32_t c = 0; c < cells.size; ++c) {
                    const Column& column = schema.columns[c];
                    WithType(column.type, [&]<class T>() {
                        if (!column.isList) {
                            Cell<T>(row, column) = cells.ptr[c].as<T>();
                            return;
                        }
                        const auto& array = cells.ptr[c].via.array;
                        T* list = static_cast<T*>(rows.Take(array.size * sizeof(T)));
                        for (uint32_t v = 0; v < array.size; ++v) new (list + v) T(array.ptr[v].as<T>());
                        Cell<List<T>>(row, column) = {list, array.size};
                    });
                }
            }
            benchmark::DoNotOptimize(rows.Count());
        }
    state.SetBytesProcessed(int64_t(state.iterations() * FileBytes()));
}
BENCHMARK(ReadRowsWithMsgpackCxx)->Unit(benchmark::kMillisecond);

// With their indexes, on so many threads.
void LoadEverything(benchmark::State& state) {
    Files();
    size_t memory = 0;
    for (auto _ : state) {
        // Sized beforehand, so each thread writes its own element and needs no lock.
        std::vector<std::unique_ptr<PreparedTable>> tables(Files().size());
        std::atomic<size_t> next = 0;
        std::vector<std::thread> threads;
        for (int64_t n = 0; n < state.range(0); ++n)
            threads.emplace_back([&] {
                // The atomic increment gives each index to one thread; a thread stops at its first
                // number past the end.
                for (size_t i; (i = next++) < tables.size();) {
                    const File& file = Files()[i];
                    tables[i] = std::make_unique<PreparedTable>(
                        file.table->Prepare(ReadPacked(file.table->schema, file.bytes)));
                }
            });
        for (auto& thread : threads) thread.join();
        // Adding up and freeing the tables stays out of the measured time. They are prepared but
        // not installed, so the slots still hold what they held.
        state.PauseTiming();
        memory = 0;
        for (auto& table : tables) {
            memory += table->rows.Memory() + table->keys.Memory();
            for (auto& index : table->indexes) memory += index.Memory();
        }
        tables.clear();
        state.ResumeTiming();
    }
    state.counters["files MB"] = double(FileBytes()) / 1e6;
    state.counters["rows and indexes MB"] = double(memory) / 1e6;
}
// The work is done on other threads, so wall time is measured; the main thread's CPU time would
// miss it.
BENCHMARK(LoadEverything)->Arg(1)->Arg(8)->Unit(benchmark::kMillisecond)->UseRealTime();

void Install(TableSlot& table) {
    // The library may call a benchmark function several times while it settles on an iteration
    // count, so a table that already has rows is left alone.
    for (const File& file : Files())
        if (file.table == &table && !table.Count()) table.Install(table.Prepare(ReadPacked(table.schema, file.bytes)));
}

void LookUpText(benchmark::State& state) {
    Install(LocaleTable::slot);
    std::vector<std::string> keys;
    std::mt19937 random(1);
    // Built ahead so that the loop times the look-up, not the making of strings. 60000 is the row
    // count that Files asks for.
    for (int i = 0; i < 4096; ++i) keys.push_back("Skill_Desc_" + std::to_string(random() % 60000));
    size_t at = 0;
    for (auto _ : state) benchmark::DoNotOptimize(GameCoreGroupLowData::GetLocaleByTid(keys[++at % 4096]));
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpText);

void LookUpRow(benchmark::State& state) {
    Install(Skill_AbilityTable::slot);
    const uint32_t count = uint32_t(Skill_AbilityTable::slot.Count());
    uint32_t random = 1;
    for (auto _ : state) {
        // Wraps modulo 2^32. The low bits of such a generator repeat after few steps, so the shift
        // by 8 drops them before the remainder is taken.
        random = random * 1664525 + 1013904223;
        benchmark::DoNotOptimize(GameCoreGroupLowData::GetSkillAbilityByTid(100000 + (random >> 8) % count));
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpRow);

void LookUpGroup(benchmark::State& state) {
    Install(Skill_AbilityTable::slot);
    uint32_t random = 1;
    for (auto _ : state) {
        random = random * 1664525 + 1013904223;
        // Only the size of the result is used; its rows are not walked here.
        benchmark::DoNotOptimize(GameCoreGroupLowData::GetSkillAbilityBySkillIDList((random >> 8) % 200).size());
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(LookUpGroup);

}  // namespace
