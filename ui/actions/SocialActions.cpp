/*
 * Sends social, matching and game mode requests for whichever window wants them, after the checks
 * that need no server. For friends and alerts, a function returns the text id of the first
 * obstacle or null, and Tells shows it. Popups and option answers are bound to TimeEventAlarm's
 * instance instead of a window. SoloEnterMode changes the model only on success, whereas a game
 * option is kept at once and put back on refusal.
 */
#include "ui/actions/SocialActions.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/contents/PartyEntry.h"
#include "client/model/pvp/Matching.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/requests/Battles.h"
#include "client/requests/Contents.h"
#include "client/requests/Growth.h"
#include "client/requests/Ports.h"
#include "client/requests/Social.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Text.h"
#include "rules/social/Community.h"
#include "startup/core/Ports.h"
#include "ui/actions/Refusals.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetLocaleByTid;
using platform::Routine;
using platform::Routines;
using platform::UpperCase;
using projectvosk_enum::eRelationState;

namespace {

// A missing config value means no limit. With a limit of 20, a count of 20 is already too many for
// one more.
bool IsLimitReached(int count, uint32_t config) {
    const int32_t limit = GameCoreGroupLowData::GetConfigValue1_Tid(config);
    return limit != GameCoreGroupLowData::kNoConfigValue && count >= limit;
}

// Expects the name in upper case, as TryFriendRequireAdd passes it. The first obstacle found is
// the one the player reads, so the order of the checks decides the message.
const char* FriendRefusal(const std::string& name) {
    if (name == UpperCase(NetData::GetCharInfoNickName())) return "CommonUI_1050";
    if (NetData::HaveAlertData(name)) return "CommonUI_1051";
    if (NetData::CheckBlockUserNickName(name)) return "CommonUI_1052";
    if (NetData::HaveFriendDataMsgs(name)) return "CommonUI_1053";
    if (NetData::IsFriendMaxCount()) return "CommonUI_1054";
    // Tells requests that the player sent from those received. Only sent ones count towards the
    // limit below.
    const auto isMine = [](const auto& request) {
        return eRelationState(request.RelationState) == eRelationState::RelationState_Invite;
    };
    if (const auto* request = NetData::GetFriendReadyDataByNickName(name))
        return isMine(*request) ? "CommonUI_1055" : "CommonUI_1056";
    const auto requests = NetData::GetFriendReadyDataMsgs();
    const auto mine = std::ranges::count_if(requests, [&](const auto& request) { return isMine(*request); });
    return IsLimitReached(int(mine), config::MostFriendRequests) ? "CommonUI_1057" : nullptr;
}
const char* AlertRefusal(const std::string& name) {
    if (name == UpperCase(NetData::GetCharInfoNickName())) return "CommonUI_1058";
    if (NetData::HaveAlertData(name)) return "CommonUI_1059";
    return IsLimitReached(NetData::GetAlertInfosCnt(), config::MostAlertTargets) ? "CommonUI_1060" : nullptr;
}
// Gives true when there was an obstacle, which means that nothing may be sent.
bool Tells(const char* refusal) {
    if (refusal) UIMgr::Refuse(refusal);
    return refusal;
}

}  // namespace

void UILogic::TryFriendRequireAdd(std::string_view nickName) {
    // Upper case serves the comparison only; the request carries the name as it was given.
    if (!Tells(FriendRefusal(UpperCase(nickName)))) MClient::OnReqFriendRequireAdd(nickName);
}
void UILogic::TryAlertAdd(std::string_view nickName) {
    if (!Tells(AlertRefusal(UpperCase(nickName)))) MClient::OnReqAlertAdd(nickName);
}
void UILogic::TryBlock(std::string_view nickName) {
    std::string name;
    // CheckUserBlock fills `name`, and that is what gets sent, not nickName.
    if (Passes(CommunityHelper::CheckUserBlock(nickName, &name))) MClient::OnReqChatBlockUser(name, false);
}

void UILogic::SoloEnterMode(eContentsType type, OnReply<ResSoloEnterMode> done) {
    // The lambda captures nothing and takes parameters instead: the routine's frame keeps its
    // parameters, while captures would go with the lambda object at the end of this statement.
    Routines::Start([](eContentsType type, OnReply<ResSoloEnterMode> done) -> Routine {
        auto request = protocol::New<ReqSoloEnterMode>();
        request->mode_type = type;
        const auto reply = co_await MClient::OnSendMessage(request, {}, {.blockInput = true});
        if (reply) {
            NetData::gameModeType = type;
            // The dungeon of an earlier mode is forgotten before `done` is told, so the caller
            // already sees the new state.
            NetData::m_CurrentDungeonTid = NetData::m_CurrentDungeonSubTid = 0;
            NetData::m_CurrentDungeonPlayType = NetData::eDungeonPlayType::eDungeonPlayType_Wait;
        }
        done(reply);
    }(type, std::move(done)));
}
void UILogic::PartyEnterModeAgree(eContentsType type, uint32_t tid, uint32_t subTid,
                                  OnReply<ResPartyEnterModeAgree> done) {
    MClient::ReqPartyEnterModeAgree(type, tid, subTid, std::move(done));
}
void UILogic::PartyEnterModeAgreeNew(OnReply<ResPartyEnterModeAgree> done) {
    const PartyEnterModeData& asked = NetClientData::partyEnterModeData;
    // If any of the three is 0 there is no question to agree to: nothing is sent, and `done` is
    // never told.
    if (int32_t(asked.mode_type) && asked.tid && asked.sub_tid)
        PartyEnterModeAgree(asked.mode_type, asked.tid, asked.sub_tid, std::move(done));
}

void UILogic::ShowMatchingCancelPopup(std::string_view question, Bound<void()> goOn) {
    // With no matching under way, goOn runs within this call. Otherwise it runs only after the
    // player's yes and a good answer from the server.
    if (NetData::GetMatchingState() == eMatchingState::NoneMatching) {
        goOn();
        return;
    }
    UIPopUp::SetPopup(question, PopUpBtnStyle::YESNO, {TimeEventAlarm::instance(), [goOn = std::move(goOn)]() mutable {
                                                           Routines::Start([](Bound<void()> goOn) -> Routine {
                                                               ports::ShowIndicator(true);
                                                               const auto reply = co_await MClient::OnReqMatchUnReg();
                                                               // Hidden before the answer is looked at, so a
                                                               // failure doesn't leave the indicator on the screen.
                                                               ports::ShowIndicator(false);
                                                               if (reply) goOn();
                                                           }(std::move(goOn)));
                                                       }});
}
void UILogic::ShowGuildAttackLeavePopup() {
    // Owns both the popup's answer and the reply about leaving, so neither depends on the window
    // that asked.
    auto* owner = TimeEventAlarm::instance();
    UIPopUp::SetPopup(GetLocaleByTid(said::LeaveRaid), PopUpBtnStyle::YESNO,
                      {owner, [owner] {
                           ports::LeaveGuildRaid({owner, [](bool hasLeft) {
                                                      if (!hasLeft) return;
                                                      const std::string text(GetLocaleByTid(said::RaidLeft));
                                                      UIMgr::AddSystemChatting(text, true);
                                                      UIMgr::ShowToastMessage(eToastType::Type_Normal, text);
                                                  }});
                       }});
}

Sent<ResSaveGameOption> UILogic::OnReqSaveGameOption(projectvosk_enum::eGameOptionType type, uint32_t value,
                                                     OnReply<ResSaveGameOption> done) {
    const auto keep = [](projectvosk_enum::eGameOptionType type, uint32_t value) {
        auto record = protocol::New<NetData::GameOptionInfoData>();
        record->GameOptionType = type;
        record->OptionValue = value;
        NetData::AddGameOptionInfo(record);
    };
    const auto* before = NetData::GetGameOptionInfo(type);
    // Copied as a value before the new one is kept, since the record itself may change. No value
    // means that the option had no record yet, and a refusal then removes it again.
    const auto old = before ? std::optional(uint32_t(before->OptionValue)) : std::nullopt;
    keep(type, value);
    return MClient::OnReqSaveGameOption(
        type, value, {TimeEventAlarm::instance(), [type, value, old, keep, done = std::move(done)](const auto& reply) {
                          // Looked up anew, because the player may have chosen again meanwhile.
                          // From 1 to 2 and refused, the option returns to 1; if it has become 3
                          // by then, 3 stays.
                          const auto* now = NetData::GetGameOptionInfo(type);
                          // A later choice stands, and no answer is no refusal.
                          if (reply.error && now && now->OptionValue == value)
                              old ? keep(type, *old) : NetData::RemoveGameOptionInfo(type);
                          done(reply);
                      }});
}
