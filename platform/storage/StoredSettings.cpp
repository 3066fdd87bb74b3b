#include "platform/storage/StoredSettings.h"

#include <nlohmann/json.hpp>
#include <sstream>
#include <variant>

#include "platform/base/OrderedMap.h"
#include "platform/storage/Folders.h"
#include "platform/storage/KeptFile.h"

namespace platform {

namespace {

using Json = nlohmann::json;

struct Settings {
    OrderedMap<std::string, std::variant<int, std::string>> values;
    KeptFile file;
    bool changed = false;

    // Tests move the data folder.
    static Settings& Get() {
        static Settings settings;
        if (settings.file.Path() != DataFolder() + "/settings.json") settings.Load();
        return settings;
    }

    void Load() {
        values.Clear();
        changed = false;
        file = KeptFile(DataFolder() + "/settings.json");
        if (file.Read([this](const std::string& text) { return Read(text); }) || values.IsEmpty()) return;
        changed = true;
        Save();
    }

    // What can't be read is left out; all others still hold.
    bool Read(const std::string& text) {
        Json json = Json::parse(text, nullptr, false);
        bool isWhole = json.is_object();
        if (!isWhole) json = ReadLines(text);
        for (auto& [key, value] : json.items()) {
            if (value.is_number_integer())
                values.Set(key, value.get<int>());
            else if (value.is_string())
                values.Set(key, value.get<std::string>());
            else
                isWhole = false;
        }
        return isWhole;
    }
    // Each setting stands on a line of its own.
    static Json ReadLines(const std::string& text) {
        Json all = Json::object();
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            if (line.ends_with(',')) line.pop_back();
            const Json one = Json::parse("{" + line + "}", nullptr, false);
            if (one.is_object()) all.update(one);
        }
        return all;
    }

    bool Save() {
        if (!changed) return true;
        Json json = Json::object();
        for (auto& [key, value] : values) std::visit([&, &key = key](auto& held) { json[key] = held; }, value);
        changed = !file.Write(json.dump(1, '\t', false, Json::error_handler_t::replace) + "\n");
        return !changed;
    }

    template <class T>
    const T* Find(std::string_view key) const {
        auto* found = values.Find(key);
        return found ? std::get_if<T>(found) : nullptr;
    }
    template <class T>
    void Set(std::string_view key, T value) {
        if (const T* old = Find<T>(key); old && *old == value) return;
        values.Set(key, std::move(value));
        changed = true;
    }
};

}  // namespace

int StoredSettings::GetInt(std::string_view key, int otherwise) {
    const int* found = Settings::Get().Find<int>(key);
    return found ? *found : otherwise;
}
void StoredSettings::SetInt(std::string_view key, int value) { Settings::Get().Set(key, value); }
std::string StoredSettings::GetText(std::string_view key, std::string_view otherwise) {
    const std::string* found = Settings::Get().Find<std::string>(key);
    return found ? *found : std::string(otherwise);
}
void StoredSettings::SetText(std::string_view key, std::string_view value) {
    Settings::Get().Set(key, std::string(value));
}

bool StoredSettings::Has(std::string_view key) { return Settings::Get().values.Contains(key); }
void StoredSettings::Delete(std::string_view key) {
    Settings& settings = Settings::Get();
    settings.changed |= settings.values.Remove(key);
}
void StoredSettings::DeleteAll() {
    Settings& settings = Settings::Get();
    settings.changed |= !settings.values.IsEmpty();
    settings.values.Clear();
}

bool StoredSettings::Save() { return Settings::Get().Save(); }
void StoredSettings::Reload() { Settings::Get().Load(); }

}  // namespace platform
