// How a run of a dungeon or tower goes, from the moment at which its stage is loaded to its result.
#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Contents.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "features/dungeon/run/Results.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "rules/items/Gains.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/sound/SoundMgr.h"
#include "ui/doors/DungeonClocks.h"
#include "ui/doors/Stages.h"
#include "ui/message/Messages.h"
#include "ui/panel/PopupQueue.h"
#include "ui/panel/Ports.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;
using enum projectvosk_enum::eContentsType;
using projectvosk_enum::ePveModeState;

namespace {

// Milliseconds that the stage allows; 0: no limit.
uint32_t ClearTime() {
    // A tower floor, found through the stage, goes before the dungeon step that uses the stage.
    // With neither the result is 0, and Play then sets no end of its own.
    const auto* stage = GameCoreGroupLowData::GetStageInfoByTid(*NetData::m_CurrentStageTid);
    const auto* floor = stage ? GameCoreGroupLowData::GetStageTowerInfoByTid(stage->TowerInfoTID) : nullptr;
    const auto* step = GameCoreGroupLowData::GetStageDungeonSubInfoByDungeonStage(*NetData::m_CurrentStageTid);
    return floor ? floor->ClearTime : step ? step->ClearTime : 0;
}

// The dungeons and the proving tower are counted, the runes' only the first time.
void Track(projectvosk_enum::eContentsType mode, const char* what) {
    // The event is put together from both parts, such as "proof_tower_clear"; a mode without a
    // place here sends nothing.
    const char* place = mode == eContentsType_ProofTower          ? "proof_tower"
                        : mode == eContentsType_Accessory_Dungeon ? "acc_dungeon"
                        : mode == eContentsType_Rune_Dungeon      ? "rune_dungeon"
                        : mode == eContentsType_Crest_dungeon     ? "crest_dungeon"
                                                                  : nullptr;
    if (place)
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(platform::Format("{0}_{1}", place, what));
}
void TrackEntry() {
    if (NetData::gameModeType == eContentsType_Rune_Dungeon) {
        // The key holds the character's id, so each character has a first entry of its own. Just
        // the entry is held to one: ShowResult calls Track directly, so each clear of a rune
        // dungeon that it shows is counted.
        const std::string key = platform::Format("FirstRuneDungeonEnter{0}", NetData::GetCharInfoCuid());
        if (platform::StoredSettings::GetInt(key)) return;
        platform::StoredSettings::SetInt(key, 1);
    }
    Track(*NetData::gameModeType, "enter");
}

void Count() {
    constexpr float kSeconds = 3;
    TrackEntry();
    Tell(events::RunBegins);
    // Waiting, not playing: otherwise IsPutOff could take the coming Play notice for a mere change
    // of the end, and the run would not be started.
    NetData::m_CurrentDungeonPlayType = NetData::eDungeonPlayType::eDungeonPlayType_Wait;
    if (NetData::isDungeonMode()) UIMgr::OpenPanel<UIDungeonHUDTime>();
    CharacterMgr::SetAutoMode(false);
    UIMgr::OpenPanel<CountGroupPanel>(kSeconds);
}

// It waited for a machine that slept, and only its end is another one.
bool IsPutOff(const NotiChangePveModeState& notice) {
    // A default time means that no end is known. The end must also lie more than a second later
    // than the known one: with 12:00:00 known, 12:00:01 changes nothing and 12:00:02 counts as put
    // off. The clock must be open and the run already playing; a Play notice that fails any of
    // this goes through the whole start.
    const platform::DateTime known = NetData::runLimit->end;
    return known != platform::DateTime() && UIMgr::isOpenPanel<UIDungeonHUDTime>() &&
           NetData::m_CurrentDungeonPlayType == NetData::eDungeonPlayType::eDungeonPlayType_Playing &&
           ServerTime::ToDatatime(notice.round_end_dt) > known.AddSeconds(1);
}

void Play(const NotiChangePveModeState& notice) {
    if (IsPutOff(notice)) {
        // Returns with the new end alone, so that the start panel doesn't show again in the middle
        // of a run and auto mode stays as the player has it.
        NetData::runLimit = {ServerTime::ToDatatime(notice.round_end_dt)};
        return;
    }
    UIMgr::Close<CountGroupPanel>();
    UIMgr::OpenPanel<CountStartPanel>();
    // Takes back the time that WaitPlayer set half a minute ahead for loading.
    CharacterMgr::AutoAttackClickPosibleTime = 0;
    CharacterMgr::SetAutoMode(true);
    NetData::m_CurrentDungeonPlayType = NetData::eDungeonPlayType::eDungeonPlayType_Playing;
    if (NetData::gameModeType == eContentsType_Base) return;
    // The raid has a clock of its own, opened with the step's id, and leaves runLimit untouched.
    const bool isRaid = NetData::gameModeType == eContentsType_GuildRaid;
    if (isRaid) {
        UIMgr::OpenPanel<UIMinimapDungeonTime>(uint32_t(*NetData::m_CurrentDungeonSubTid));
        return;
    }
    const uint32_t time = ClearTime();
    // The server's end goes first. Without it the end is reckoned from now: 180000 ms put it three
    // minutes ahead. With neither, runLimit stays as it was, which is empty since WaitPlayer.
    if (notice.round_end_dt)
        NetData::runLimit = {ServerTime::ToDatatime(notice.round_end_dt)};
    else if (time)
        NetData::runLimit = {ServerTime::Now().AddMilliseconds(time)};
    UIMgr::OpenPanel<UIDungeonHUDTime>();
}

void LeaveSoon() {
    constexpr double kSeconds = 5;
    GameCoreManager::instance()->After(kSeconds, "LeaveRaid", [] {
        // Checked when the time is up, not when it starts: the player may have left the raid in
        // those five seconds, and the request would then end another mode.
        if (NetData::gameModeType == eContentsType_GuildRaid) MClient::ReqExitPveMode();
    });
}

// ---- the result

// Of the run in which one still stands. Its window closes when the stage is loaded again, as for who rises in it.
RunResult last;

// Asks the notice before the current mode, since a result can arrive when the player is already
// out of the dungeon. A notice that names no mode leaves just the current one.
projectvosk_enum::eContentsType ModeOf(const NotiPveResult& notice) {
    if (notice.tower_proof_info) return eContentsType_ProofTower;
    if (notice.tower_infinity_info) return eContentsType_InfinityTower;
    return notice.dungeon_limit_reward_info ? notice.dungeon_limit_reward_info->dungeon_type : *NetData::gameModeType;
}

void Open(const RunResult& result) {
    const auto mode = ModeOf(*result.notice);
    // Failure is looked at before the mode, so all lost runs share one window.
    if (!result.notice->is_clear)
        UIMgr::OpenPanel<DungeonFailResultPanel>(result);
    else if (mode == eContentsType_ProofTower)
        UIMgr::OpenPanel<UIProveSuccessResultPanel>(result);
    else if (mode == eContentsType_InfinityTower)
        UIMgr::OpenPanel<UIEndlessSuccessResultPanel>(result);
    else
        UIMgr::OpenPanel<DungeonRuneResultPanel>(result);
}

// Shows a result for the first time, with all that may happen once: the sound, the count of clears
// and the badges. Showing it again goes through Open alone.
void ShowResult(const RunResult& result) {
    constexpr int kCleared = 50005, kFailed = 50006;
    const NotiPveResult& notice = *result.notice;
    SoundMgr::instance()->PlayAudio(notice.is_clear ? kCleared : kFailed, true);
    const bool isBack = !NetData::isDungeonMode();  // it ended while the player was away
    // The window for a lost run closes itself outside a dungeon, so a short message takes its
    // place. A cleared run still gets its window, for the items.
    if (!notice.is_clear && isBack) return UIMgr::Say("DungeonResult_Failed");
    Open(result);
    if (!notice.is_clear) return;
    using events::DungeonClearByRedDot;
    const auto mode = ModeOf(notice);
    Track(mode, "clear");
    // What the two numbers mean depends on the run: towers send the mode and the floor, dungeons
    // their own id and that of the step. Without any details in the notice the current ids stand
    // in.
    if (const auto& floor = notice.tower_proof_info)
        Tell(DungeonClearByRedDot, uint32_t(mode), uint32_t(floor->floor_num));
    else if (const auto& tower = notice.tower_infinity_info)
        Tell(DungeonClearByRedDot, uint32_t(mode), uint32_t(tower->LastClearFloor));
    else if (const auto& left = notice.dungeon_limit_reward_info)
        Tell(DungeonClearByRedDot, uint32_t(left->dungeon_id), uint32_t(left->dungeon_sub_id));
    else
        Tell(DungeonClearByRedDot, uint32_t(*NetData::m_CurrentDungeonTid), uint32_t(*NetData::m_CurrentDungeonSubTid));
}

// A second after it, so that one sees the end, and not before the stage shows.
platform::Routine ShowLater(RunResult result, void (*show)(const RunResult&)) {
    // Waits before it looks, so a second passes even if the game is active already; after that it
    // looks once a second. A stage that shows after 2.5 seconds gets its result at 3. The result
    // is taken by value, because the routine outlives its caller.
    do co_await platform::Seconds(1);
    while (!ports::IsInGameActive());
    show(result);
}
platform::RoutineHandle showing;
// Without this a result still waiting, or the one kept in `last`, could turn up after another
// login.
LoginHook forget{LoginHook::Before, [](auto&) {
                     showing.Stop();
                     last = {};
                 }};

RecvHandler::On<NotiPveResult> result{[](NotiPveResult& notice) {
    // The new counts are stored before any window opens, because AgainText reads the rewards that
    // are left from there.
    NetData::AddDungeonLimitRewardInfo(notice.dungeon_limit_reward_info);
    NetData::AddTowerProofInfo(notice.tower_proof_info);
    NetData::AddTowerInfinityInfo(notice.tower_infinity_info);
    // The handler has just a reference, and the window opens a second later at the earliest, so
    // the notice is copied into shared ownership.
    RunResult result{protocol::Shared<NotiPveResult>(new NotiPveResult(notice)),
                     RecvHandler::AddResultItems(notice.result_get_item, true)};
    // Kept before the result is moved into the routine; the Result state below needs it to open
    // the window again.
    last = result;
    // A result still waiting gives way to the newer one, so that they don't both open.
    showing.Stop();
    showing = platform::Routines::Start(ShowLater(std::move(result), ShowResult));
    if (NetData::isDungeonMode()) NetData::m_CurrentDungeonPlayType = NetData::eDungeonPlayType::eDungeonPlayType_End;
}};

RecvHandler::On<NotiChangePveModeState> state{[](NotiChangePveModeState& notice) {
    constexpr double kToLoad = 30;
    // Any other state belongs to a run that goes on, begins or is torn down, so the kept result is
    // out of date.
    if (notice.state_id != ePveModeState::ePveModeState_Result) last = {};
    switch (notice.state_id) {
        case ePveModeState::ePveModeState_WaitPlayer:
            CharacterMgr::AutoAttackClickPosibleTime = platform::Clock::RealSeconds() + kToLoad;
            // The end of the former run must go, or IsPutOff would compare the new one with it.
            NetData::runLimit = {};
            UIMgr::DungeonAgreeInitClose();
            break;
        case ePveModeState::ePveModeState_Count:
            Count();
            break;
        case ePveModeState::ePveModeState_Play:
            Play(notice);
            break;
        case ePveModeState::ePveModeState_Result:
            NetData::runLimit = {};
            CharacterMgr::SetAutoMode(false);
            UIMgr::Close<CountGroupPanel>();
            // Comes after the stage was loaded again with its result already known. It uses Open,
            // not ShowResult, so that sound, counting and badges don't repeat. If the routine
            // still runs, it will show the result itself.
            if (last.notice && !showing.IsRunning()) showing = platform::Routines::Start(ShowLater(last, Open));
            break;
        case ePveModeState::ePveModeState_Destory:
            if (NetData::gameModeType == eContentsType_GuildRaid) LeaveSoon();
            CharacterMgr::MonsterDyingClear();
            break;
        default:
            break;
    }
}};

RecvHandler::On<ResSoloEnterMode> solo;
// The mode ends with the server's answer, not when the exit is asked for.
RecvHandler::On<ResExitPveMode> left{[](ResExitPveMode&) { NetData::ClearContentMode(); }};

}  // namespace
