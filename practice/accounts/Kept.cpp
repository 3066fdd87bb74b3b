/*
 * Carries what features remember between memory and JSON. A Keeper stands at one place in the JSON
 * and either reads or writes there, so that one Keep function serves both directions. Kept holds
 * an entry for each name, as stored JSON until a feature asks for it and as a live thing
 * afterwards, and Save puts both kinds into one object.
 */
#include "practice/accounts/Kept.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/crypto/Base64.h"

using Json = nlohmann::json;

Json* Keeper::Field(std::string_view name) {
    // Writing makes the missing field, while reading gives null for it, which leaves the feature's
    // value untouched.
    if (!isReading) return &(*place)[std::string(name)];
    const auto found = place->find(name);
    return found == place->end() ? nullptr : &*found;
}

void Keeper::Number(int64_t& number) {
    if (isReading)
        number = place->get<int64_t>();
    else
        *place = number;
}

void Keeper::Real(double& number) {
    if (isReading)
        number = place->get<double>();
    else
        *place = number;
}

void Keeper::Text(std::string& text) {
    if (isReading)
        text = place->get<std::string>();
    else
        *place = text;
}

void Keeper::Record(protocol::Message& record) {
    if (!isReading) {
        *place = platform::ToBase64(record.Encode());
        return;
    }
    const auto bytes = platform::FromBase64(place->get<std::string>());
    if (!bytes) throw std::runtime_error("a record is damaged");
    record.Decode(*bytes);
}

bool Keeper::IsAbsent() const { return place->is_null(); }
void Keeper::Begin() { *place = Json::array(); }
// The reference lasts until the next Add, which may move the array's items.
Json& Keeper::Add() { return place->emplace_back(); }
// Asking for the array itself throws on anything else; a plain size() would count a text as 1.
size_t Keeper::Count() const { return place->get_ref<const Json::array_t&>().size(); }
Json& Keeper::At(size_t index) { return place->at(index); }

bool Kept::Read(std::string_view name, Entry& entry, Thing& into) {
    // Taken out of the entry but held here, so a failed read can still put it aside.
    const auto stored = std::exchange(entry.stored, nullptr);
    try {
        Keeper keep(*stored, true);
        into.Keep(keep);
        return true;
    } catch (const std::exception& error) {
        // It stays in the file, out of the way.
        const std::string aside = std::string(name) + " (damaged)";
        entries[aside].stored = stored;
        platform::Log::Error("Practice", "\"{}\" can't be read and begins anew; the old one is kept as \"{}\": {}",
                             name, aside, error.what());
        return false;
    }
}

Json Kept::Save() const {
    Json all = Json::object();
    for (const auto& [name, entry] : entries) {
        if (!entry.thing) {
            if (entry.stored) all[name] = *entry.stored;
            continue;
        }
        Keeper keep(all[name] = Json::object(), false);
        try {
            entry.thing->Keep(keep);
        } catch (const std::exception& error) {
            throw std::runtime_error("\"" + name + "\": " + error.what());
        }
    }
    return all;
}

// Has to come before the first Get of a name: once a thing exists, Save writes that and ignores
// what was stored.
void Kept::Load(const Json& from) {
    for (const auto& [name, value] : from.items()) entries[name].stored = std::make_shared<Json>(value);
}
