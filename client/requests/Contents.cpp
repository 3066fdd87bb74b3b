/*
 * Sends the requests for dungeons and quests that need something besides their fields: a fixed or
 * corrected mode, a cleared vote, an indicator, or steps after the answer. Most fill a message and
 * hand it to OnSendMessage. QuestAccept goes further: it shares what was sent with BeginQuest, a
 * routine that waits for the outcome and then opens the dialog or tutorial.
 */
#include "client/requests/Contents.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/PartyEntry.h"
#include "client/requests/Ports.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "startup/core/Ports.h"

using ContentsType = projectvosk_enum::eContentsType;

namespace MClient {

Sent<ResSoloEnterMode> SoloEnterMode() {
    auto request = protocol::New<ReqSoloEnterMode>();
    request->mode_type = ContentsType::eContentsType_InfinityTower;
    return OnSendMessage(std::move(request));
}

Sent<ResPartyEnterModeAgree> ReqPartyEnterModeAgree(ContentsType type, uint32_t tid, uint32_t subTid,
                                                    OnReply<ResPartyEnterModeAgree> callBack) {
    // Cleared before the request leaves, so that answers to an earlier question don't count for
    // this one and new ones aren't wiped.
    NetData::dicNotiPartyEnterModeAgreeAck->Clear();
    NetData::dungeonAgreeOpenTime = platform::DateTime();
    auto request = protocol::New<projectvosk_messages::ReqPartyEnterModeAgree>();
    request->mode_type = type;
    request->tid = tid;
    request->sub_tid = subTid;
    return OnSendMessage(std::move(request), std::move(callBack), {.blockInput = true});
}

Sent<ResExitPveMode> ReqExitPveMode(OnReply<ResExitPveMode> callBack) {
    auto request = protocol::New<projectvosk_messages::ReqExitPveMode>();
    // Dungeons that are open for a time have no mode of their own in the protocol.
    const projectvosk_enum::eContentsType mode = NetData::gameModeType;
    // A mode without a name in the protocol goes out as Base.
    request->mode_type = protocol::NameOf(mode).empty() ? projectvosk_enum::eContentsType::eContentsType_Base : mode;
    return OnSendMessage(std::move(request), std::move(callBack), {.blockInput = true});
}

Sent<ResDungeonLimitRewardInfo> OnReqDungeonLimitRewardInfo(uint32_t dungeonId, uint32_t dungeonSubId,
                                                            OnReply<ResDungeonLimitRewardInfo> callBack,
                                                            bool showIndicator) {
    // Called in both cases, so false is passed on as well.
    ports::ShowIndicator(showIndicator);
    auto request = protocol::New<ReqDungeonLimitRewardInfo>();
    request->dungeon_id = dungeonId;
    request->dungeon_sub_id = dungeonSubId;
    return OnSendMessage(std::move(request), std::move(callBack));
}

Sent<ResGetDungeonTime> OnReqGetDungeonTime(uint32_t dungeonGroup, OnReply<ResGetDungeonTime> callBack,
                                            bool showIndicator) {
    ports::ShowIndicator(showIndicator);
    auto request = protocol::New<ReqGetDungeonTime>();
    request->DungeonGroup = dungeonGroup;
    return OnSendMessage(std::move(request), std::move(callBack));
}

static bool HasQuestEffect(const Quest_InfoTable& quest) {
    constexpr auto kOtherSummonQuest = eQuestType(53);
    const auto types = {eQuestType::Main,           eQuestType::Sub,
                        eQuestType::ClassChange,    eQuestType::PolymorphSummonQuest,
                        eQuestType::PetSummonQuest, kOtherSummonQuest};
    return std::ranges::find(types, eQuestType(quest.QuestType)) != types.end();
}

// What an accepted quest begins with, also when only a new connection told that it was accepted.
static platform::Routine BeginQuest(uint32_t questTid, Sent<ResQuestAccept> accepted) {
    // Kept from before the wait: by the time the answer comes, another character may be playing,
    // who must not get this quest's dialog or tutorial.
    const uint64_t whose = NetData::GetCharInfoCuid();
    const auto reply = co_await accepted.Soon();
    if (NetData::GetCharInfoCuid() != whose) co_return;
    const Quest_InfoTable* quest = GameCoreGroupLowData::GetQuestInfo(questTid);
    // Three cases: a reply counts if it carries the quest; an error means no; with neither, the
    // model is asked whether the quest has been accepted meanwhile.
    const bool isAccepted = reply ? bool(reply->quest_info) : !reply.error && ports::IsQuestAccepted(questTid);
    if (!quest || !isAccepted) co_return;
    if (HasQuestEffect(*quest)) ports::OnSetCurrentQuestEffect(quest->TID);
    // Set before anything opens, so that the tutorial is already tied to its quest when the dialog
    // or the tutorial starts.
    if (quest->LinkTutorial) ports::SetTutorialQuest(quest->LinkTutorial, quest->TID);
    // The dialog goes first and leads on to the tutorial; the tutorial is started directly just
    // when the quest has no dialog. With neither, nothing opens.
    if (quest->AcceptDirect)
        ports::OpenQuestDialogThenTutorial(quest->TID, quest->AcceptDirect);
    else if (quest->LinkTutorial)
        ports::StartTutorial(quest->LinkTutorial);
}

Sent<ResQuestAccept> QuestAccept(uint32_t questTid, OnReply<ResQuestAccept> callBack) {
    auto request = protocol::New<ReqQuestAccept>();
    request->quest_tid = questTid;
    const auto sent = OnSendMessage(std::move(request), std::move(callBack), kOwning);
    // Runs beside the caller's own callback, so the quest begins the same way whether or not one
    // was given.
    platform::Routines::Start(BeginQuest(questTid, sent));
    return sent;
}

}  // namespace MClient
