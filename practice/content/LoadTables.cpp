#include "practice/content/LoadTables.h"

#include <filesystem>
#include <stdexcept>

#include "gamedata/loading/TableFolder.h"
#include "gamedata/table/PackedTable.h"
#include "platform/storage/File.h"

static std::string folder;

const std::string& ContentFolder() { return folder; }

void LoadTables(const std::string& content) {
    folder = content;
    for (const auto& file : std::filesystem::directory_iterator(content + "/data")) {
        std::string name = file.path().filename().string();
        const size_t hash = name.find('#');
        if (hash == name.npos) continue;
        name.erase(hash, name.rfind('.') - hash);
        gamedata::TableSlot* table = gamedata::TableOfFile(name);
        auto bytes = platform::ReadFile(file.path().string());
        if (!table || !bytes) throw std::runtime_error(file.path().string() + " can't be read");
        table->Install(table->Prepare(
            gamedata::ReadPacked(table->schema, std::make_shared<const std::string>(std::move(*bytes)))));
    }
}
