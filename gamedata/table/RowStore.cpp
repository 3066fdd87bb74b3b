/*
 * Keeps a table's rows in one zeroed array that may move as it grows, and their texts and lists in
 * blocks that stay put. Rows point into the blocks, not into the array, so the array can be copied
 * bytewise and those pointers remain good. Add hands out the next row, Keep and Take give room in
 * the blocks, and the destructor frees the array while the blocks free themselves.
 */
#include "gamedata/table/RowStore.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <utility>

#include "gamedata/table/Row.h"

namespace gamedata {

void ListTooShort(size_t index, size_t count) {
    throw std::out_of_range("a table's list has " + std::to_string(count) + " values, not " +
                            std::to_string(index + 1));
}

TableError::TableError(const Schema& schema, size_t row, const Column* column, std::string_view what)
    : runtime_error(std::string(schema.table) + ", row " + std::to_string(row + 1) +
                    (column ? std::string(", ") + column->name : "") + ": " + std::string(what)) {}

RowStore::RowStore(const Schema& schema, Bytes source) : schema(&schema), source(std::move(source)) {}

// The schema is copied first because the assignment swaps: the emptied store is left with a valid
// one.
RowStore::RowStore(RowStore&& other) noexcept : schema(other.schema) { *this = std::move(other); }

RowStore& RowStore::operator=(RowStore&& other) noexcept {
    std::swap(schema, other.schema);
    std::swap(source, other.source);
    std::swap(rows, other.rows);
    std::swap(count, other.count);
    std::swap(capacity, other.capacity);
    std::swap(blocks, other.blocks);
    std::swap(free, other.free);
    std::swap(left, other.left);
    std::swap(blockBytes, other.blockBytes);
    return *this;
}

RowStore::~RowStore() { std::free(rows); }

void RowStore::Reserve(size_t wanted) {
    if (wanted <= capacity) return;
    // Fresh memory comes as zeros, and large pieces cost nothing until they are used.
    auto* wider = static_cast<std::byte*>(std::calloc(wanted, schema->rowSize));
    if (!wider) throw TableError(*schema, wanted, nullptr, "not enough memory");
    if (count) std::memcpy(wider, rows, count * schema->rowSize);
    std::free(rows);
    rows = wider;
    capacity = wanted;
}

std::byte* RowStore::Add() {
    // Capacity goes 16, 32, 64 and so on. Reserve throws before count rises, so a failed Add
    // changes nothing.
    if (count == capacity) Reserve(std::max<size_t>(16, capacity * 2));
    return At(count++);
}

std::string_view RowStore::Keep(std::string_view text) {
    // The extra byte gives even an empty text an address, unlike an absent one.
    auto* room = static_cast<char*>(Take(text.size() + 1));
    std::memcpy(room, text.data(), text.size());
    return {room, text.size()};
}

void RowStore::AddBlock(size_t atLeast) {
    // A block is as large as all before it, within 1 KiB and 1 MiB: 1024, 1024, 2048, 4096. A
    // larger request gets its full size.
    size_t bytes = std::max(atLeast, std::clamp<size_t>(blockBytes, 1024, 1 << 20));
    blocks.push_back(std::unique_ptr<std::byte[]>(new std::byte[bytes]));
    blockBytes += bytes;
    free = blocks.back().get();
    left = bytes;
}

size_t RowStore::Memory() const { return capacity * schema->rowSize + blockBytes; }

}  // namespace gamedata
