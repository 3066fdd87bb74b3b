#pragma once
#include <exception>
#include <optional>
#include <string>

#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "platform/text/Json.h"

// For servers that are asked by HTTP and speak JSON. A record says once which of its members stand there:
//
//     JSON_READS(ServerInfo, serverId, maxUserCount)
//     std::optional<ServerInfo> info = platform::ReadAnswer<ServerInfo>("Login", reply.body);
//
// What an answer leaves out keeps its value.
namespace platform {

// Its answer, or an error after 15 seconds.
Task<HttpReply> AskInTime(HttpRequest request);

namespace json {
template <class T>
void Get(const nlohmann::ordered_json& from, const char* name, T& to) {
    const auto found = from.find(name);
    if (found != from.end() && !found->is_null()) found->get_to(to);
}
template <class T>
void Get(const nlohmann::ordered_json& from, const char* name, std::optional<T>& to) {
    const auto found = from.find(name);
    if (found != from.end() && !found->is_null()) found->get_to(to.emplace());
}
}  // namespace json

// None also for the text "null", and for what isn't JSON. No log quotes it: it may hold keys.
template <class Record>
std::optional<Record> ReadAnswer(const char* who, const std::string& text) {
    const auto json = ReadJson<nlohmann::ordered_json>(text);
    if (json.is_discarded()) Log::Warning(who, "an answer can't be read: it is no JSON");
    try {
        if (json.is_object()) return json.template get<Record>();
    } catch (const std::exception& error) {
        Log::Warning(who, "an answer can't be read: {}", error.what());
    }
    return std::nullopt;
}

}  // namespace platform

#define JSON_GET(member) platform::json::Get(from, #member, to.member);
#define JSON_PUT(member) to[#member] = from.member;
#define JSON_READS(Record, ...)                                             \
    static void from_json(const nlohmann::ordered_json& from, Record& to) { \
        NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(JSON_GET, __VA_ARGS__))    \
    }
#define JSON_WRITES(Record, ...)                                          \
    static void to_json(nlohmann::ordered_json& to, const Record& from) { \
        NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(JSON_PUT, __VA_ARGS__))  \
    }
