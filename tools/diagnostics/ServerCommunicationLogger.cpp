/*
 * Writes server messages and web requests as JSON text into a DayFile, under a path made from the
 * day and the current character. Init makes the file and hooks Logging and LoggingWebReq into the
 * traffic and HTTP listeners, but only if the setting is on. Both take what they need at once and
 * hand DayFile a closure that builds the text. Web bodies pass through WithoutSecrets inside that
 * closure. OnQuit drops the file, after which both return without doing anything.
 */
#include "tools/diagnostics/ServerCommunicationLogger.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "client/model/character/CharInfo.h"
#include "client/receive/Traffic.h"
#include "core/GameCoreSetting.h"
#include "platform/storage/Folders.h"
#include "platform/text/Format.h"
#include "protocol/Json.h"
#include "protocol/MessageTable.h"
#include "protocol/message_type.h"
#include "protocol/message_world.h"

namespace files = std::filesystem;
using platform::DateTime;
using Vud::MessageType;
using Json = nlohmann::ordered_json;

namespace {

// What comes many times a second.
constexpr MessageType kNotLogged[] = {
    MessageType::ping,
    MessageType::noti_AddActor,
    MessageType::noti_RemoveActor,
    MessageType::noti_ActorMove,
    MessageType::noti_RemoveSkillAbility,
    MessageType::noti_AddFailSkillAbility,
    MessageType::noti_SetApperance,
    MessageType::noti_TotalStatSet,
    MessageType::noti_ActorStatSet,
    MessageType::noti_hp_mp,
    MessageType::noti_changed_stat,
    MessageType::noti_PartyMemberHPUpdate,
    MessageType::noti_RemovePartyBuff,
    MessageType::noti_party_recruit,
    MessageType::noti_BroadCast,
};

bool IsOn() { return GameCoreSetting::instance()->NeedServerCommnicationLoging; }

std::string Folder() { return platform::DataFolder() + "/ServerLogJsonData"; }

std::string FileStart(uint32_t auid, uint64_t cuid) { return platform::Format("ServerLog_{0}_{1}", auid, cuid); }

std::string Moment() { return platform::ToText(DateTime::Now(), "yyyy-MM-ddTHH:mm:ss.fff"); }

// Texts of the login that let somebody in, or that tell who the player is.
bool IsSecret(std::string_view key) {
    constexpr std::string_view kParts[] = {"key", "token", "password", "email", "phone", "birthday", "device", "txId"};
    // "platform_id" has to match whole, while the parts match anywhere in a key and by case:
    // "access_token" is hidden because of "token".
    return key == "platform_id" ||
           std::ranges::any_of(kParts, [key](std::string_view part) { return key.find(part) != key.npos; });
}
void HideSecrets(Json& json) {
    // A name is hidden only beside a birthday, where it is a person's; names of other things stay
    // in the log.
    const bool isPerson = json.is_object() && json.contains("birthday");
    for (auto& [key, value] : json.items()) {
        // A secret is replaced whole, even when it is an object or array. Keys of an array are
        // only indices, so they are not compared, but its elements are still walked.
        if (json.is_object() && (IsSecret(key) || (isPerson && key == "name")))
            value = "(hidden)";
        else if (value.is_structured())
            HideSecrets(value);
    }
}
std::string WithoutSecrets(const std::string& body) {
    if (body.empty()) return {};
    // With exceptions off, text that is not JSON comes back as discarded instead of throwing.
    Json json = Json::parse(body, nullptr, false);
    if (json.is_discarded()) return std::to_string(body.size()) + " bytes";  // it may hold anything
    HideSecrets(json);
    return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace

void ServerCommunicationLogger::Init() {
    Immortal::Init();
    // A second Init would hook the listeners twice. If the setting is off here, turning it on
    // later logs nothing until Init runs again.
    if (file || !IsOn()) return;
    file = std::make_unique<DayFile>();
    Traffic::listeners.Add(
        {this, [this](Traffic::Way, MessageType type, const protocol::Message& message) { Logging(type, message); }});
    platform::Http::Listen({this, [this](const platform::HttpRequest& request, const platform::HttpReply& reply) {
                                const bool isDownload = request.body.empty();  // of tables and bundles
                                if (!isDownload) LoggingWebReq(request, reply, reply.IsGood() ? "Success" : "Error");
                            }});
}

void ServerCommunicationLogger::OnQuit() {
    Immortal::OnQuit();
    file.reset();
}

void ServerCommunicationLogger::Logging(MessageType type, const protocol::Message& message) {
    if (!file || !IsOn() || std::ranges::find(kNotLogged, type) != std::end(kNotLogged)) return;
    if (type == MessageType::res_SetAttackTarget &&
        !static_cast<const projectvosk_messages::ResSetAttackTarget&>(message).TargetActorOID.Specified())
        return;
    // The time and the picture are taken now, not in the closure, so the entry keeps the moment of
    // the call whenever its text is made.
    file->Add(GetFilePathCurChar(), [time = Moment(), type, picture = protocol::Picture(message)] {
        std::string text = "{\n  \"Time\": \"" + time + "\",\n  \"Type\": ";
        protocol::AppendQuoted(text, Vud::MessageTable::Lookup(type));
        return text + ",\n  \"Data\": " + picture.ToJson(2) + "\n}";
    });
}

void ServerCommunicationLogger::LoggingWebReq(const platform::HttpRequest& request, const platform::HttpReply& reply,
                                              std::string_view type) {
    constexpr size_t kLongest = 1 << 20;
    if (!file || !IsOn()) return;
    const auto part = [](const std::string& body) {
        return body.size() > kLongest ? std::to_string(body.size()) + " bytes" : body;
    };
    // The query is cut off the address: "/login?id=5" is kept as "/login". Without a "?" find
    // gives npos, and the whole address stays.
    file->Add(GetFilePathCurChar(), [time = Moment(), type = std::string(type),
                                     address = request.address.substr(0, request.address.find('?')),
                                     up = part(request.body), down = part(reply.body)] {
        return Json{{"Time", time},
                    {"Type", type},
                    {"Url", address},
                    {"UploadData", WithoutSecrets(up)},
                    {"DownloadData", WithoutSecrets(down)}}
            .dump(2);
    });
}

// ---- files

std::string ServerCommunicationLogger::GetFilePathCurChar() {
    return GetFilePath(NetData::GetCharInfoAuid(), NetData::GetCharInfoCuid());
}

std::string ServerCommunicationLogger::GetFilePath(uint32_t auid, uint64_t cuid) {
    std::string name(NetData::GetCharInfoNickName());
    // The nickname becomes part of a file name, where a slash would start another folder: "a/b"
    // turns into "a_b". The test for c >= 0 spares the bytes of UTF-8 letters, which are negative
    // where char is signed.
    std::ranges::replace_if(name, [](char c) { return (c >= 0 && c < ' ') || c == '/' || c == '\\'; }, '_');
    return Folder() + "/" + platform::ToText(DateTime::Now(), "yyyy-MM-dd") + "/" + FileStart(auid, cuid) +
           "_NickName_" + name + ".json";
}

void ServerCommunicationLogger::ClearCurCharactorLogToday() {
    std::error_code ignored;
    files::remove(GetFilePathCurChar(), ignored);
}

void ServerCommunicationLogger::ClearCurCharactorLogAll() {
    const std::string start = FileStart(NetData::GetCharInfoAuid(), NetData::GetCharInfoCuid());
    std::error_code ignored;
    std::vector<files::path> own;
    // The paths are collected before anything is removed, because it is unspecified whether the
    // iterator notices changes made during the walk. A missing folder gives the end iterator, so
    // nothing happens.
    for (files::recursive_directory_iterator entry(Folder(), ignored), end; entry != end; entry.increment(ignored))
        if (entry->is_regular_file(ignored) && entry->path().filename().string().starts_with(start))
            own.push_back(entry->path());
    for (const files::path& path : own) files::remove(path, ignored);
}
