#pragma once
#include <string_view>

#include "client/requests/Reply.h"
#include "platform/base/Bound.h"
#include "protocol/enum.h"

namespace projectvosk_messages {
struct ResPartyEnterModeAgree;
struct ResSaveGameOption;
struct ResSoloEnterMode;
}  // namespace projectvosk_messages

// What one does with other players, and on the way into contents with or against them. What can't be is told before the
// server is asked.
namespace UILogic {

using platform::Bound;
using projectvosk_enum::eContentsType;

void TryFriendRequireAdd(std::string_view nickName);
void TryAlertAdd(std::string_view nickName);  // on the list of those who are watched
void TryBlock(std::string_view nickName);     // hears nothing more from them

void SoloEnterMode(eContentsType type, OnReply<projectvosk_messages::ResSoloEnterMode> done = {});
void PartyEnterModeAgree(eContentsType type, uint32_t tid, uint32_t subTid,
                         OnReply<projectvosk_messages::ResPartyEnterModeAgree> done = {});
// To what the party was asked last.
void PartyEnterModeAgreeNew(OnReply<projectvosk_messages::ResPartyEnterModeAgree> done = {});

// Goes on once the player looks for no match any more.
void ShowMatchingCancelPopup(std::string_view question, Bound<void()> goOn);
void ShowGuildAttackLeavePopup();

// Holds at once; taken back when the server refuses.
Sent<projectvosk_messages::ResSaveGameOption> OnReqSaveGameOption(
    projectvosk_enum::eGameOptionType type, uint32_t value, OnReply<projectvosk_messages::ResSaveGameOption> done = {});

}  // namespace UILogic
