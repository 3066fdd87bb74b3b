/*
 * Turns JSON text into rows and rows into JSON text. Reading parses the whole text, adds a row for
 * each object, finds the column for each name and fills the cell in place through ReadValue or
 * ReadList. These helpers return null or a description of the problem, which the loop turns into a
 * TableError with the row and column. Texts and list values go into the RowStore, because the
 * parsed document is gone when reading ends. Writing leaves out what reading would take for
 * absent, so the two must agree on that.
 */
#include "gamedata/table/JsonTable.h"

#include <charconv>

#include "gamedata/table/Cells.h"
#include "platform/base/Log.h"
#include "platform/text/Json.h"
#include "platform/text/Text.h"

namespace gamedata {
namespace {

using nlohmann::json;

template <class T>
const char* ParseNumber(std::string_view text, T& value) {
    // Spaces around a number are allowed, but anything else left over is not: "12" is read and
    // "12x" is refused.
    text = platform::Trimmed(text);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // For an unsigned type from_chars would call "-5" no number at all; this check gives the
    // message about the range instead.
    const bool isNegative = std::is_unsigned_v<T> && text.starts_with('-');
    if (isNegative || error == std::errc::result_out_of_range) return "the number is too large or too small";
    return error == std::errc() && end == text.data() + text.size() ? nullptr : "expected a number";
}

// Only numbers are trimmed. In a list of bools "true; false" fails, because the second piece is "
// false".
template <class T>
const char* ReadPiece(std::string_view piece, T& value, RowStore& rows) {
    if constexpr (std::is_same_v<T, std::string_view>) {
        value = rows.Keep(piece);
        return nullptr;
    } else if constexpr (std::is_same_v<T, bool>) {
        value = piece == "true";
        return value || piece == "false" ? nullptr : "expected true or false";
    } else {
        return ParseNumber(piece, value);
    }
}

template <class T>
const char* ReadList(const json& cell, List<T>& list, RowStore& rows) {
    // A single number needs no quotes: the cell 5 is a list with one value.
    if (!cell.is_string() && !cell.is_number()) return "expected values in one text, with \";\" between them";
    std::string text = cell.is_string() ? cell.get_ref<const std::string&>() : cell.dump();
    // Quotes around single pieces are dropped, so the pieces of "a";"b" are a and b.
    std::erase(text, '"');
    // One more piece than there are separators: "100;120" gives 2. An empty text gives one empty
    // piece, which is a list with one empty text but an error for numbers, as is the end of
    // "100;".
    const size_t count = 1 + size_t(std::ranges::count(text, ';'));
    T* values = static_cast<T*>(rows.Take(count * sizeof(T)));
    std::string_view rest = text;
    for (size_t i = 0; i < count; ++i) {
        const size_t cut = rest.find(';');
        // Take hands out plain memory, so each value is constructed before it is assigned.
        new (values + i) T();
        if (const char* problem = ReadPiece(rest.substr(0, cut), values[i], rows)) return problem;
        rest.remove_prefix(cut == rest.npos ? rest.size() : cut + 1);
    }
    // Set only after every piece was read, so a problem leaves the list as it was.
    list = {values, count};
    return nullptr;
}

// JSON null is refused for every type; a cell is absent only when its name is left out.
template <class T>
const char* ReadValue(const json& cell, T& value, RowStore& rows) {
    if constexpr (std::is_same_v<T, std::string_view>) {
        if (!cell.is_string()) return "expected a text";
        value = rows.Keep(cell.get_ref<const std::string&>());
    } else if constexpr (std::is_same_v<T, bool>) {
        if (!cell.is_boolean()) return "expected true or false";
        value = cell.get<bool>();
    } else if constexpr (std::is_same_v<T, float>) {
        if (!cell.is_number()) return "expected a number";
        value = cell.get<float>();
    } else {
        if (!cell.is_number_integer()) return "expected a whole number";
        // Going through the digits brings in ParseNumber's range check: 300 for a uint8 is
        // refused, where a plain conversion would make it 44.
        return ParseNumber(cell.dump(), value);
    }
    return nullptr;
}

// Lists have no other form in a cell, so what would be cut there can't be written.
std::string ListText(const Schema& schema, size_t row, const Column& column, std::string_view piece) {
    if (piece.find_first_of(";\"") != piece.npos)
        throw TableError(schema, row, &column, "a text in a list can't hold ; or \"");
    return std::string(piece);
}

// std::to_chars takes no bool, so bool needs an overload of its own.
std::string NumberText(bool value) { return value ? "true" : "false"; }
template <class T>
std::string NumberText(T value) {
    char digits[64];
    // Without a precision, to_chars writes the shortest digits that read back as the same float.
    return {digits, std::to_chars(digits, digits + sizeof digits, value).ptr};
}

}  // namespace

RowStore ReadJson(const Schema& schema, std::string_view text, std::vector<std::string>* unknownColumns) {
    RowStore rows(schema);
    ReadJson(rows, text, unknownColumns);
    return rows;
}

void ReadJson(RowStore& rows, std::string_view text, std::vector<std::string>* unknownColumns) {
    const Schema& schema = rows.Layout();
    if (platform::NestsTooDeeply(text)) throw TableError(std::string(schema.table) + ": its values nest too deeply");
    json document;
    try {
        document = json::parse(text);
    } catch (const json::exception& error) {
        throw TableError(std::string(schema.table) + ": " + error.what());
    }
    if (!document.is_array()) throw TableError(std::string(schema.table) + ": expected a list of rows");

    std::vector<std::string> unknown;
    // The store may hold rows already, so their count is added to that of the new ones.
    rows.Reserve(rows.Count() + document.size());
    for (size_t i = 0; i < document.size(); ++i) {
        // In errors i counts the rows of this text, not those that the store held before.
        if (!document[i].is_object()) throw TableError(schema, i, nullptr, "expected a row in { }");
        std::byte* row = rows.Add();
        for (const auto& [name, cell] : document[i].items()) {
            const Column* column = schema.FindColumn(name);
            if (!column) {
                // Each unknown name is noted once, however many rows use it.
                if (std::ranges::find(unknown, name) == unknown.end()) unknown.push_back(name);
                continue;
            }
            const char* problem = WithType(column->type, [&]<class T>() {
                return column->isList ? ReadList(cell, Cell<List<T>>(row, *column), rows)
                                      : ReadValue(cell, Cell<T>(row, *column), rows);
            });
            if (problem) throw TableError(schema, i, column, problem);
        }
        // The key may stand anywhere in the object, so it is looked for after the cells are read.
        if (!document[i].contains(schema.columns[0].name)) throw TableError(schema, i, schema.columns, "is missing");
    }
    // The caller's vector is replaced only when all rows were read; an exception leaves it
    // untouched.
    if (unknownColumns)
        *unknownColumns = std::move(unknown);
    else
        for (const std::string& name : unknown)
            platform::Log::Warning("GameData", "{} has no column {}", schema.table, name);
}

std::string WriteJson(const RowStore& rows) {
    const Schema& schema = rows.Layout();
    std::string out = "[";
    for (size_t i = 0; i < rows.Count(); ++i) {
        out += i ? ",\n{" : "\n{";
        const size_t begin = out.size();
        for (const Column& column : schema.Columns()) {
            // A cell that stays empty is left out of the object. An empty text isn't lost by this,
            // since it becomes a pair of quotes.
            std::string cell;
            WithType(column.type, [&]<class T>() {
                constexpr bool isText = std::is_same_v<T, std::string_view>;
                if (column.isList) {
                    const auto& list = Cell<List<T>>(rows.At(i), column);
                    for (const T& value : list) {
                        if (&value != list.begin()) cell += ";";
                        if constexpr (isText)
                            cell += ListText(schema, i, column, value);
                        else
                            cell += NumberText(value);
                    }
                    // Tests the list and not the text: a list with one empty text joins to nothing
                    // but must still be written. An empty list is left out and so reads back as
                    // absent.
                    if (!list.empty()) cell = json(cell).dump();
                    return;
                }
                const T& value = Cell<T>(rows.At(i), column);
                if constexpr (isText) {
                    if (value.data()) cell = json(value).dump();
                } else if (value || &column == schema.columns) {
                    cell = NumberText(value);
                }
            });
            if (cell.empty()) continue;
            // The object has grown past its opening brace only if a cell was written before, and
            // only then is a comma needed.
            if (out.size() > begin) out += ", ";
            out += '"' + std::string(column.name) + "\": " + cell;
        }
        out += "}";
    }
    return out + "\n]\n";
}

}  // namespace gamedata
