#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"

// Chat, friends, watched players, mail and notes.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqChatMacro = Queued(&ReqChatMacro::Slot, &ReqChatMacro::Msg);
inline constexpr auto OnReqChatBlockUser = Queued(&ReqChatBlockUser::NickName, &ReqChatBlockUser::IsDelete);
inline constexpr auto OnReqFriendRequireAdd = Queued(&ReqFriendRequireAdd::TargetNickName);
inline constexpr auto OnReqFriendRequireCancel = Queued(&ReqFriendRequireCancel::TargetCuid);
inline constexpr auto OnReqFriendRequireRefuse = Queued(&ReqFriendRequireDecline::TargetCuid);
inline constexpr auto OnReqFriendRequireAccept = Queued(&ReqFriendRequireAccept::TargetCuid);
inline constexpr auto OnReqFriendDelete = Queued(&ReqFriendDelete::TargetCuid);
inline constexpr auto OnReqTeleportToFriend = OwningIndicated(&ReqFriendTeleport::TargetCuid);
inline constexpr auto OnReqAlertAdd = Queued(&ReqAlertAdd::TargetNickName);
inline constexpr auto OnReqAlertDelete = Queued(&ReqAlertDelete::Cuid);
inline constexpr auto OnReqRecvMail = Owning(&ReqRecvMail::gsn_array);
inline constexpr auto OnReqSendNote = Owning(&ReqSendNote::target_nickname, &ReqSendNote::title, &ReqSendNote::message);
inline constexpr auto OnReqNoteLock = Queued(&ReqNoteLock::note_gsn, &ReqNoteLock::is_lock);
inline constexpr auto OnReqNoteDelete = Queued(&ReqNoteDelete::note_gsn);
inline constexpr auto OnReqSendGuildNote =
    Owning(&ReqSendGuildNote::TargetGuildName, &ReqSendGuildNote::Title, &ReqSendGuildNote::Msg);

void OnReqSendNormalChat(std::string_view text);
// `channel` counts from 0, as the chat panel does.
Sent<ResSendChat> OnReqSendChat(int32_t channel, std::string_view text, std::string_view whisperTo = {});

}  // namespace MClient
