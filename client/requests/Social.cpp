/*
 * Builds and sends the two kinds of chat message that take more than copying arguments into
 * fields.
 */
#include "client/requests/Social.h"

#include "client/requests/Ports.h"
#include "startup/core/GameCoreManager.h"

namespace MClient {

void OnReqSendNormalChat(std::string_view text) {
    if (GameCoreManager::isTestMode && text == "log") ports::ShowLogConsole();
    auto request = protocol::New<ReqSendNormalChat>();
    request->Msg = text;
    OnSendMessage(std::move(request), {}, kAtOnce);
}

Sent<ResSendChat> OnReqSendChat(int32_t channel, std::string_view text, std::string_view whisperTo) {
    auto request = protocol::New<ReqSendChat>();
    // The panel's channel 6 becomes type 7, the whisper.
    request->Type = projectvosk_enum::eChattingType(channel + 1);
    request->Msg = text;
    if (!whisperTo.empty()) request->TargetNickName = whisperTo;
    const bool costs = request->Type == projectvosk_enum::eChattingType::eChattingType_World;
    // Only world chat is marked as changing what the player owns; whispers and the rest are not.
    return OnSendMessage(std::move(request), {}, {.inQueue = false, .changesOwned = costs});
}

}  // namespace MClient
