#pragma once
#include "core/Immortal.h"
#include "platform/http/Http.h"
#include "tools/diagnostics/DayFile.h"

namespace Vud {
enum class MessageType : int32_t;
}
namespace protocol {
class Message;
}

// Writes what passes between this client and its servers into a file a day and character, below ServerLogJsonData/ of
// the data folder, as JSON objects separated by commas. Secrets, and what the login says of the player, are left out.
// Runs only with GameCoreSetting::NeedServerCommnicationLoging.
class ServerCommunicationLogger : public Immortal<ServerCommunicationLogger> {
public:
    void Init() override;
    void OnQuit() override;

    void Logging(Vud::MessageType type, const protocol::Message& message);
    void LoggingWebReq(const platform::HttpRequest& request, const platform::HttpReply& reply, std::string_view type);

    static std::string GetFilePathCurChar();
    static std::string GetFilePath(uint32_t auid, uint64_t cuid);
    void ClearCurCharactorLogToday();
    void ClearCurCharactorLogAll();

private:
    std::unique_ptr<DayFile> file;
};
