// What the server says about contests: the way to a match, one's standing, the battle's course and its end.
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/pvp/Matching.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Ports.h"
#include "features/pvp/ContestResult.h"
#include "features/pvp/UIContestResultPanel.h"
#include "gamedata/lookups/Battle.h"
#include "platform/scene/Routine.h"
#include "startup/core/GameCoreManager.h"
#include "startup/reconnect/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "ui/doors/Stages.h"
#include "ui/panel/UIMgr.h"
#include "world/services/PvPMgr.h"

using namespace projectvosk_messages;
using enum eMatchingState;
using NetData::SetMatchingState;
using RecvHandler::On;

namespace {

// ---- the way to a match

On<ResSearchMatch> found{[](ResSearchMatch& answer) {
    // An empty answer leaves the known opponents as they are.
    if (!answer.battle_cha_info.empty())
        NetData::AddBattleCharacterInfoData(NetData::answeredBattleTid, answer.battle_cha_info);
}};
// Only the state changes here; Join has already noted the battle.
On<ResMatchReg> joined{[](ResMatchReg&) { SetMatchingState(Matching); }};
On<ResMatchUnReg> left{[](ResMatchUnReg&) { SetMatchingState(NoneMatching); }};
On<NotiMatchPlayerCount> players{
    [](NotiMatchPlayerCount& notice) { NetData::SetMatchingPlayerCnt(notice.match_player_count); }};
// Battle, match and count are stored before the state, so that whoever reacts to MatchMaked finds
// them complete. The ready and decline buttons send exactly these two ids. The timer starts last.
On<NotiMachMaked> made{[](NotiMachMaked& notice) {
    NetData::SetMatchingBattleTid(notice.battle_tid);
    NetData::SetMatchingBattleOid(notice.battle_oid);
    // A made match is full, so the count is the battle's maximum.
    NetData::SetMatchingPlayerCnt(int32_t(GameCoreGroupLowData::GetBattleMaxCntByTid(notice.battle_tid)));
    SetMatchingState(MatchMaked);
    PvPMgr::RegistMatchingReadyTimer();
}};
On<ResMatchReady> ready{[](ResMatchReady&) {
    NetData::SetMyMatchingReadyState(true);
    // Being ready does not change the matching state, so the event is told by hand with the
    // current state to let listeners notice.
    Tell(events::MatchingStateChange, NetData::GetMatchingState());
}};
On<NotiMatchReadyCount> readyPlayers{
    [](NotiMatchReadyCount& notice) { NetData::SetMatchingReadyPlayerCnt(notice.ready_count); }};
On<ResMatchReadyCancle> declined{[](ResMatchReadyCancle&) { SetMatchingState(NoneMatching); }};
// Somebody else did: the others wait again.
On<NotiMatchReadyCancle> othersDeclined{[](NotiMatchReadyCancle&) {
    SetMatchingState(Matching);
    // Starts over at 1, as after joining, until the next player count arrives.
    NetData::SetMatchingPlayerCnt(1);
}};

// ---- standing

void Keep(const protocol::Shared<NetData::DuelModeInfoData>& standing, const events::BadgeValue& event) {
    // An answer may come without a standing; then neither the record nor a badge changes.
    // Otherwise the standing is stored first, so that a badge listening to the event can already
    // read it. The caller chooses the event, and its value is the mode.
    if (!standing) return;
    KeepStanding(standing);
    Tell(event, uint64_t(NetData::eContentsType(standing->mode_type)));
}
On<ResBattleInfo> info{
    [](ResBattleInfo& answer) { Keep(answer.duel_mode_info, events::PvpContentsInfoUpdateByRedDot); }};
On<ResAIMatch> challenged{[](ResAIMatch& answer) {
    // Keep checks for null as well, but the mode is read here before Keep is called.
    if (!answer.duel_mode_info) return;
    NetData::gameModeType = answer.duel_mode_info->mode_type;
    Keep(answer.duel_mode_info, events::PvpContentsInfoUpdateByRedDot);
}};
// The list is filed under the battle in answeredBattleTid, while the badge event carries the
// current ranking mode.
On<ResBattleRanking> ranking{[](ResBattleRanking& answer) {
    NetData::AddBattleRankingInfoData(NetData::answeredBattleTid, answer.battle_ranking_info_list);
    Tell(events::PvpContentsRankingUpdateByRedDot, uint64_t(*NetData::m_CurrentPvpRankingModeType));
}};
On<ResBattleRankReward> reward{[](ResBattleRankReward& answer) {
    // The items are added one by one, and a single Goods event after the loop covers them all. The
    // standing comes last, so the reward badge is told when items and reward data are in place.
    for (const auto& item : answer.reward_item_info)
        NetData::AddItemData(item->item_tid, uint64_t(item->result_count), false);
    NetData::AddBattleRankRewardData(answer);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
    Keep(answer.duel_mode_info, events::PvpContentsGetRewardByRedDot);
}};

// ---- the battle

On<NotiChangeBattleState> state{[](NotiChangeBattleState& notice) {
    // Once the battle waits for its players the search is over, so the matching state is reset
    // before the notice is passed on.
    if (notice.state_id == NetData::eBattleState::eBattleState_WaitPlayer) SetMatchingState(NoneMatching);
    NetData::GetChangeBattleState(notice);
}};

// The result is stored in any case. One marked as background stops there, without touching
// targets, auto mode or the screen.
On<NotiBattleResult> result{[](NotiBattleResult& notice) {
    ContestResult::Keep(notice);
    if (notice.is_background_result) return;
    Tell(ports::DropTargets);
    Tell(ports::SetAutoMode, false);
    // The outcome is copied into the delayed call, because the notice is only a reference and may
    // be gone by the time it runs.
    GameCoreManager::instance()->After(0.5, "CartelResultOpen", [hasWon = bool(notice.is_win)] {
        constexpr uint32_t kWon = 50005, kLost = 50006;
        if (!NetData::isPVPMode()) return;  // left meanwhile
        SoundMgr::instance()->PlayAudio(hasWon ? kWon : kLost, true);
        UIMgr::OpenPanel<UIContestResultPanel>();
    });
}};

On<ResExitMode> exit{[](ResExitMode&) {
    // The battle state is cleared only together with an open battle display; the content mode is
    // cleared either way.
    if (UIMgr::isOpenPanel<UIBattleInGameHudPanel>()) {
        UIMgr::Close<UIBattleInGameHudPanel>();
        NetData::GetClearChangeBattleState();
    }
    NetData::ClearContentMode();
    Tell(ports::DungeonAgreeInitClose);
}};

}  // namespace
