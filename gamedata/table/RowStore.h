#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "gamedata/table/Schema.h"

namespace gamedata {

// What is wrong with a table's file, for people: table, row and column.
struct TableError : std::runtime_error {
    using runtime_error::runtime_error;
    TableError(const Schema& schema, size_t row, const Column* column, std::string_view what);
};

// The rows of one table in file order, side by side, with the memory that their texts and lists stand in. Texts of a
// packed file stay where they are in its bytes.
class RowStore {
public:
    using Bytes = std::shared_ptr<const std::string>;

    explicit RowStore(const Schema& schema, Bytes source = {});
    RowStore(RowStore&& other) noexcept;
    RowStore& operator=(RowStore&& other) noexcept;
    ~RowStore();

    const Schema& Layout() const { return *schema; }
    size_t Count() const { return count; }
    const std::byte* Begin() const { return rows; }
    std::byte* At(size_t row) { return rows + row * schema->rowSize; }
    const std::byte* At(size_t row) const { return rows + row * schema->rowSize; }

    template <class Row>
    Row& As(size_t row) {
        return *reinterpret_cast<Row*>(At(row));
    }

    void Reserve(size_t rows);
    // A row of zeros and absent texts. Rows may move until the last one is in.
    std::byte* Add();

    // Room that lives as long as the rows.
    void* Take(size_t bytes) {
        bytes = (bytes + 7) & ~size_t(7);
        if (bytes > left) AddBlock(bytes);
        void* taken = free;
        free += bytes;
        left -= bytes;
        return taken;
    }
    std::string_view Keep(std::string_view text);

    size_t Memory() const;  // in bytes, without the source

private:
    void AddBlock(size_t atLeast);

    const Schema* schema;
    Bytes source;
    std::byte* rows = nullptr;
    size_t count = 0, capacity = 0;
    std::vector<std::unique_ptr<std::byte[]>> blocks;
    std::byte* free = nullptr;
    size_t left = 0, blockBytes = 0;
};

}  // namespace gamedata
