/*
 * Declares the requests for social features, nearly all as constant function objects made from the
 * message members they fill. The helper chosen sets the manner of sending: Queued leaves
 * everything at its default, Owning marks the request as changing what the player owns, and
 * OwningIndicated shows an indicator as well. Arguments follow the order in which the members are
 * listed.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"

// Chat, friends, watched players, mail and notes.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqChatMacro = Queued(&ReqChatMacro::Slot, &ReqChatMacro::Msg);
inline constexpr auto OnReqChatBlockUser = Owning(&ReqChatBlockUser::NickName, &ReqChatBlockUser::IsDelete);
inline constexpr auto OnReqFriendRequireAdd = Owning(&ReqFriendRequireAdd::TargetNickName);
inline constexpr auto OnReqFriendRequireCancel = Owning(&ReqFriendRequireCancel::TargetCuid);
// The message says Decline where the sender says Refuse.
inline constexpr auto OnReqFriendRequireRefuse = Owning(&ReqFriendRequireDecline::TargetCuid);
inline constexpr auto OnReqFriendRequireAccept = Owning(&ReqFriendRequireAccept::TargetCuid);
inline constexpr auto OnReqFriendDelete = Owning(&ReqFriendDelete::TargetCuid);
inline constexpr auto OnReqTeleportToFriend = OwningIndicated(&ReqFriendTeleport::TargetCuid);
inline constexpr auto OnReqAlertAdd = Owning(&ReqAlertAdd::TargetNickName);
inline constexpr auto OnReqAlertDelete = Owning(&ReqAlertDelete::Cuid);
// Takes a list of serials, so one request can cover several mails.
inline constexpr auto OnReqRecvMail = Owning(&ReqRecvMail::gsn_array);
inline constexpr auto OnReqSendNote = Owning(&ReqSendNote::target_nickname, &ReqSendNote::title, &ReqSendNote::message);
inline constexpr auto OnReqNoteLock = Queued(&ReqNoteLock::note_gsn, &ReqNoteLock::is_lock);
inline constexpr auto OnReqNoteDelete = Owning(&ReqNoteDelete::note_gsn);
inline constexpr auto OnReqSendGuildNote =
    Owning(&ReqSendGuildNote::TargetGuildName, &ReqSendGuildNote::Title, &ReqSendGuildNote::Msg);

// Returns nothing, so callers can neither wait for a reply nor pass a callback.
void OnReqSendNormalChat(std::string_view text);
// `channel` counts from 0, as the chat panel does.
Sent<ResSendChat> OnReqSendChat(int32_t channel, std::string_view text, std::string_view whisperTo = {});

}  // namespace MClient
