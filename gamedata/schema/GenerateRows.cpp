// GenerateRows tables.tsv FOLDER: one header a table with its row, and one source with every table's columns.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <sstream>
#include <string>
#include <vector>

// The type stays as the table file spells it, such as "list<uint8:eOpenConditionType>", and is
// taken apart by ElementOf each time it is needed. An empty names is what a line without a fourth
// cell leaves; it goes into the generated column unchanged.
struct Column {
    std::string name, type, names;
};

// The key and keyType must agree with the first column, which Read checks. An empty use becomes
// TableUse::Loaded, "unused" becomes Unused, and any other text becomes Empty.
struct Table {
    std::string name, row, key, keyType, use;
    std::vector<Column> columns;
};

// From the name in the table file to the C++ type of the row's member and the ColumnType of its
// cells.
static const std::map<std::string, std::pair<std::string, std::string>> kTypes{
    {"uint8", {"uint8_t", "Uint8"}},   {"int16", {"int16_t", "Int16"}},    {"uint16", {"uint16_t", "Uint16"}},
    {"int32", {"int32_t", "Int32"}},   {"uint32", {"uint32_t", "Uint32"}}, {"uint64", {"uint64_t", "Uint64"}},
    {"float32", {"float", "Float32"}}, {"bool", {"bool", "Bool"}},         {"text", {"std::string_view", "Text"}}};

struct Element {
    std::string type, column;  // in the row, and the ColumnType
    bool isEnum = false;
};

static bool IsList(const std::string& type) { return type.starts_with("list<"); }
// "list<uint32>", or with an enumeration: "uint8:eOpenConditionType"
static Element ElementOf(const std::string& type) {
    // Cuts off the 5 characters of "list<" and the closing ">": "list<uint32>" has 12 characters,
    // so 6 are kept from position 5, "uint32".
    const std::string element = IsList(type) ? type.substr(5, type.size() - 6) : type;
    const size_t colon = element.find(':');
    // Without a colon the position is npos, and substr then takes the whole element.
    auto found = kTypes.find(element.substr(0, colon));
    if (found == kTypes.end()) throw std::runtime_error("unknown column type " + type);
    if (colon == std::string::npos) return {found->second.first, "ColumnType::" + found->second.second};
    // Behind a colon the enumeration decides both types. The type before it must be a known one
    // but goes no further, since TypeOf takes the width from the enumeration itself.
    const std::string name = "enums::" + element.substr(colon + 1);
    return {"gamedata::" + name, "TypeOf<" + name + ">()", true};
}

static std::vector<Table> Read(const char* path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(std::string("cannot read ") + path);
    std::vector<Table> tables;
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        std::stringstream cells(line);
        std::vector<std::string> cell;
        for (std::string text; std::getline(cells, text, '\t');) cell.push_back(text);
        // A line that begins with a tab is a column of the table above it. Its first cell is
        // empty, so "\tTID\tuint32" has three cells with the name in cell[1]. A tab at the very
        // end adds no cell, because getline yields nothing after it.
        if (line[0] == '\t' && (cell.size() == 3 || cell.size() == 4) && !tables.empty())
            tables.back().columns.push_back({cell[1], cell[2], cell.size() > 3 ? cell[3] : ""});
        else if (line[0] != '\t' && cell.size() >= 4)
            tables.push_back({cell[0], cell[1], cell[2], cell[3], cell.size() > 4 ? cell[4] : "", {}});
        else
            throw std::runtime_error("cannot understand the line: " + line);
    }
    // ReadPacked takes columns[0] for the key and ReadJson insists on that column, so the order in
    // the table file matters here.
    for (const Table& table : tables)
        if (table.columns.empty() || table.columns[0].name != table.key || table.columns[0].type != table.keyType)
            throw std::runtime_error(table.name + ": the first column must be the key");
    return tables;
}

static std::string Header(const Table& table) {
    // Only rows that hold an enumeration include Enums.h, so the others don't depend on the
    // protocol's header.
    const bool hasEnums =
        std::ranges::any_of(table.columns, [](const Column& column) { return ElementOf(column.type).isEnum; });
    std::string text = std::string("#pragma once\n") + (hasEnums ? "#include \"gamedata/table/Enums.h\"\n" : "") +
                       "#include \"gamedata/table/Row.h\"\n\nstruct " + table.row + " {\n";
    for (const Column& column : table.columns) {
        // Lists and texts get no initializer, while numbers, bools and enumerations get one that
        // makes them zero in a fresh row.
        const std::string type = ElementOf(column.type).type;
        if (IsList(column.type))
            text += "    gamedata::List<" + type + "> " + column.name + ";\n";
        else if (column.type == "text")
            text += "    " + type + " " + column.name + ";\n";
        else
            text += "    " + type + " " + column.name + " = {};\n";
    }
    // The slot is only declared here; its definition comes from Source. The key is a pointer to
    // the member, so code can read a row's key without knowing its name.
    return text + "\n    static gamedata::TableSlot slot;\n    static constexpr auto key = &" + table.row +
           "::" + table.key + ";\n};\n";
}

static std::string Source(const std::vector<Table>& tables) {
    std::string text =
        "#include <cstddef>\n\n#include \"gamedata/table/Schema.h\"\n#include \"gamedata/table/TableSlot.h\"\n";
    for (const Table& table : tables) text += "#include \"gamedata/rows/" + table.row + ".h\"\n";
    text += "\nusing namespace gamedata;\n";
    for (const Table& table : tables) {
        // Columns keep the order of the table file. Packed rows have no column names, so a cell's
        // position there must match its position in this array.
        text += "\nstatic constexpr Column " + table.row + "Columns[] = {\n";
        for (const Column& column : table.columns)
            text += "    {\"" + column.name + "\", " + ElementOf(column.type).column + ", " +
                    (IsList(column.type) ? "true" : "false") + ", offsetof(" + table.row + ", " + column.name +
                    "), \"" + column.names + "\"},\n";
        std::string use = table.use.empty() ? "Loaded" : table.use == "unused" ? "Unused" : "Empty";
        // With constinit the slot is ready before any code runs at start-up, so the order in which
        // source files are initialized can't matter, and the compiler refuses a slot that would
        // need such code.
        text += "};\nstatic constexpr Schema " + table.row + "Schema{\"" + table.name + "\", \"" + table.row + "\", " +
                table.row + "Columns, " + std::to_string(table.columns.size()) + ", sizeof(" + table.row +
                "), TableUse::" + use + "};\nconstinit TableSlot " + table.row + "::slot{" + table.row + "Schema};\n";
    }
    text += "\nstatic TableSlot* const allSlots[] = {\n";
    for (const Table& table : tables) text += "    &" + table.row + "::slot,\n";
    return text + "};\n\nstd::span<TableSlot* const> gamedata::AllTables() { return allSlots; }\n";
}

// An unchanged file keeps its time, so a change to one table compiles only what uses that table.
static void Write(const std::filesystem::path& path, const std::string& text) {
    std::ifstream old(path);
    std::stringstream before;
    before << old.rdbuf();
    // A file that can't be opened leaves the stream failed and is therefore written, even if the
    // new text is empty.
    if (old && before.str() == text) return;
    std::ofstream(path) << text;
}

int main(int count, char** arguments) try {
    if (count != 3) throw std::runtime_error("usage: GenerateRows tables.tsv FOLDER");
    std::filesystem::path folder = arguments[2];
    std::filesystem::create_directories(folder);
    // Read goes through the whole table file first, so a line it refuses ends the run before any
    // output is written.
    auto tables = Read(arguments[1]);
    for (const Table& table : tables) Write(folder / (table.row + ".h"), Header(table));
    Write(folder / "Tables.cpp", Source(tables));
} catch (const std::exception& error) {
    std::cerr << "GenerateRows: " << error.what() << "\n";
    return 1;
}
