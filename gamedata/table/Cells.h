/*
 * Bridges a column description known only at run time and typed access to a row's bytes. WithType
 * turns the column's type into a template argument for a lambda, and the lambda uses Cell to reach
 * the value at the column's offset. WithType doesn't look at isList, so a caller must itself ask
 * Cell for a List of the type when the column is one.
 */
#pragma once
#include "gamedata/table/Row.h"
#include "gamedata/table/Schema.h"

namespace gamedata {

// Calls what is given with the C++ type of a column's values: WithType(column.type, [&]<class T>() { ... }).
template <class F>
auto WithType(ColumnType type, F&& call) {
    switch (type) {
        case ColumnType::Uint8:
            return call.template operator()<uint8_t>();
        case ColumnType::Int16:
            return call.template operator()<int16_t>();
        case ColumnType::Uint16:
            return call.template operator()<uint16_t>();
        case ColumnType::Int32:
            return call.template operator()<int32_t>();
        case ColumnType::Uint32:
            return call.template operator()<uint32_t>();
        case ColumnType::Uint64:
            return call.template operator()<uint64_t>();
        case ColumnType::Float32:
            return call.template operator()<float>();
        case ColumnType::Bool:
            return call.template operator()<bool>();
        case ColumnType::Text:
            break;
    }
    // Text is returned outside the switch so that each path returns a value. The return type is
    // deduced, so the lambda must return the same type for all column types.
    return call.template operator()<std::string_view>();
}

// Nothing is checked here: T must be the type of the member at that offset.
template <class T>
T& Cell(std::byte* row, const Column& column) {
    return *reinterpret_cast<T*>(row + column.offset);
}
template <class T>
const T& Cell(const std::byte* row, const Column& column) {
    return *reinterpret_cast<const T*>(row + column.offset);
}

}  // namespace gamedata
