/*
 * Brings the player into a stage and starts play there, either by a full load behind the loading
 * panel or in place. Both ways run as the routine "Load": they make the main player, set the
 * camera, and tell the server that the stage is loaded; only when it accepts does StartGame
 * follow. isArriving stays set from the start of a full load until Arrive, so an in-place run that
 * replaces the load can still finish it. Auto mode is kept in NetClientData::isPrevAutoMode on the
 * way, and ResumeAutoMode decides whether it comes back.
 */
#include "world/stage/StageSession.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Quests.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Battles.h"
#include "client/requests/Lobby.h"
#include "client/requests/Ports.h"
#include "gamedata/loading/Loading.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/assets/AssetBundleName.h"
#include "platform/assets/Assets.h"
#include "platform/nav/NavMesh.h"
#include "platform/render/Views.h"
#include "platform/scene/Answer.h"
#include "platform/storage/StoredSettings.h"
#include "platform/time/Clock.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "ui/doors/Pvp.h"
#include "ui/doors/Stages.h"
#include "ui/panel/PopupQueue.h"
#include "ui/popup/FadeInOut.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/map/InGameMapMgr.h"
#include "world/models/UnitModelCtrl.h"
#include "world/people/NpcMgr.h"
#include "world/play/AutoPlay.h"
#include "world/stage/GameStage.h"
#include "world/stage/InGameHelper.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;
using GameCoreGroupLowData::GetLocaleByTid;
using projectvosk_enum::eServerErrorCode;

// End destroys the object without resetting this, so Begin relies on the Ref reading as empty once
// its object is gone.
static Ref<StageSession> current;

// Where one may walk lies beside the scene.
static void LoadWays() {
    // The file is chosen by the active scene's name, so the new scene has to be active before this
    // is called. A scene without such a file gets a null mesh, which keeps the ways of the scene
    // before from staying in use.
    const std::string& scene = Scenes::Active()->Name();
    const auto file = Assets::Load<TextAsset>(AssetBundleName::ToABName("scene/", scene), "Ways_" + scene);
    NavMesh::SetMain(file ? NavMesh::Load(file->text) : nullptr);
}

static void PlaceStage() {
    Object* stage = Object::Create("Stage");
    stage->Add<Level>();
    auto info = std::make_shared<GameStageInfo>();
    info->shadowDistance = Surroundings::Shared().sun.shadowReach;
    stage->Add<GameStage>()->stageInfo = std::move(info);
}

StageSession* StageSession::Current() { return current.Get(); }
void StageSession::Begin() {
    if (!current) current = Object::Create("CurrentGameInfoBase")->Add<StageSession>();
}
void StageSession::End() {
    CharacterMgr::ExitGame();
    InGameMapMgr::ExitGame();
    if (current) current->Owner()->DestroyNow();
}

void StageSession::LoadChangeStage() {
    initDone = false;
    // Read before the routine starts, since ChangeStage switches auto mode off.
    NetClientData::isPrevAutoMode = CharacterMgr::AutoMode();
    // Ends a load that is still running and also the timers set with After, such as the one that
    // clears the teleport's NPC.
    StopRoutines();
    Run(ChangeStage(), "Load");
}
// done is called at the very end and only if the server accepted; a run that is refused or stopped
// never calls it.
void StageSession::LoadEqualStage(Bound<void()> done) {
    initDone = false;
    NetClientData::isPrevAutoMode = CharacterMgr::AutoMode();
    // Whoever is moved while it arrives still asks for all that it needs at first.
    GameCoreManager::IsComingBack() ? StopRoutines() : StopRoutine("Load");
    Run(EqualStage(std::move(done)), "Load");
}

// Turns the callback of CharacterMgr::Init into something to wait for. The lambda holds its own
// copy of the answer, and there is no time limit, so the routine goes on only when the callback
// comes.
Task<void> StageSession::MakeMainPlayer() {
    Answer<bool> stands;
    CharacterMgr::Init({this, [stands] { stands.Give(true); }});
    co_await stands.Wait(Until::kForever);
}

Routine StageSession::ChangeStage() {
    // Set before the first wait, so that a reconnection finds it however early it cuts this
    // routine off.
    isArriving = true;
    CharacterMgr::AutoAttackClickPosibleTime = Clock::RealSeconds() + 3;
    CharacterMgr::SetAutoMode(false);
    CharacterMgr::FinishAutoMove();
    if (!ports::IsLoadingPanelOpen()) ports::OpenLoadingPanel();
    Answer<bool> tables;
    // The callback is given other codes as well; they are ignored, and the wait ends only with
    // GameCoreLowDataDone.
    GameCoreGroupLowData::StartLowDataLoadUpdateInGame(
        {this, [tables](GameCoreSetting::eGameCoreErrorCode code, float, std::string_view) {
             if (code == GameCoreSetting::eGameCoreErrorCode::GameCoreLowDataDone) tables.Give(true);
         }});
    co_await tables.Wait(Until::kForever);

    ports::LoadScene(0.3f, {});
    LoadWays();
    InGameCameraMgr::InitCamera();
    PlaceStage();
    co_await MakeMainPlayer();
    InGameCameraMgr::SetCamera();
    InGameCameraMgr::StartGame();
    SetFirstEnterData(false);
    InGameMapMgr::StartGame();
    // The gauge measures nothing here: it climbs from 0.4 by 0.01 a frame, reaches 0.9 after about
    // fifty frames and stays there until the map is ready. Only the call after the loop fills it.
    for (float gauge = 0.4f; !InGameMapMgr::IsReady(); gauge = std::min(0.9f, gauge + 0.01f)) {
        ports::LoadScene(gauge, {});
        co_await NextFrame();
    }
    if (!NetData::isPVPMode()) ports::SetUpStageHud();
    ports::LoadScene(1, {});
    // When this fails the loading panel stays open and isArriving stays set, so a later EqualStage
    // still ends in Arrive.
    if (co_await SendStageLoaded()) Arrive();
}

void StageSession::Arrive() {
    isArriving = false;
    ports::OpenDueQuest();
    ports::CloseLoadingPanel();
    UIMgr::OpenPanel<FadeInOut>()->StartFadeOut(0.5f, Ease::InOutQuint);
    constexpr uint32_t kArrivalSound = 40040;
    // The flag is cleared as it is read, so one teleport gives one sound.
    if (std::exchange(NetClientData::isTeleportSound, false)) SoundMgr::instance()->PlayAudio(kArrivalSound);
    ShowArrival();
    // This counts as a change of stage even when Arrive was reached through EqualStage, which
    // matters to ResumeAutoMode.
    StartGame(true);
    constexpr const char* kEntered = "FirstGameEnter";
    if (!StoredSettings::GetInt(kEntered)) {
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent("character_enter_game");
        StoredSettings::SetInt(kEntered, 1);
    }
    ports::ResumeTutorial();
    if (GameCoreSetting::instance()->CountryType == eCountryType::Korea)
        After(3, "Promotion", [] { GameCoreManager::instance()->GetGameCoreNative()->TotalShowPaxoShowPromotion(); });
}

Routine StageSession::EqualStage(Bound<void()> done) {
    // Taken once, so that the branches after the waits agree with those before them.
    const bool isReconnection = GameCoreManager::IsComingBack();
    CharacterMgr::AutoAttackClickPosibleTime = 0;
    if (isReconnection) {
        UIMgr::PanelsAllClose();
        EventListner::TriggerEvent(events::HudScanClearEvent);
        UIMgr::RefreshUICanvasScreen();
    } else {
        UIMgr::PanelsAllCloseExceptionMutePrev();
    }
    ports::EnableIndicator(true, 3, 3);
    NpcMgr::Clear();
    co_await MakeMainPlayer();
    InGameMapMgr::CurrentPathIndex = 0;
    InGameMapMgr::SetAreaActive(false);
    co_await NextFrame();
    InGameMapMgr::SetAreaActive(true);
    if (!isReconnection) ShowArrival();
    InGameCameraMgr::SetCamera();
    InGameCameraMgr::StartGame();
    // Gives the arrival effect time to be seen; a reconnection shows none and needn't wait.
    if (!isReconnection) co_await Seconds(0.6);

    const bool isLoaded = co_await SendStageLoaded();
    // This comes before the result is looked at, so a refusal doesn't leave the indicator up
    // beneath its message.
    ports::ShowIndicator(false);
    CharacterMgr::FinishAutoMove();
    if (!isLoaded) co_return;
    if (isReconnection) SetFirstEnterData(true);
    ports::SetUpStageHud();
    // If a reconnection cut a full load short, the loading panel is still open and Arrive has to
    // close it. Otherwise the panel was never part of this run.
    isArriving ? Arrive() : StartGame(false);
    done();
}

void StageSession::ShowArrival() const {
    if (const UnitBase* player = CharacterMgr::m_MainPlayer.Get())
        EffectManager::Spawn_NormalStatic({"Fx_Return", eEffectLimitType::Unlimited, 1}, player->Position());
}

// ---- the server sends nothing of the stage before it knows that somebody is there to see it

// Nothing else leads on from the loading screen, so it doesn't matter how the message is closed.
static void TellAndLeave(const char* textKey, void (*leave)()) {
    GameCoreManager* owner = GameCoreManager::instance();
    ports::SetPopup({.text = std::string(GetLocaleByTid(textKey)), .ok = {owner, leave}, .no = {owner, leave}});
}
static void ToCharacters() { ports::LogOutToCharacters({}); }

// Tries up to five times, a frame apart, and returns true at the first reply without an error.
// Each refusal goes through ExplainRefusal, which may already put up a message of its own.
Task<bool> StageSession::SendStageLoaded() {
    InGameHelper::isMyLoaded = true;
    bool leavesMatch = false;
    for (int attempt = 0; attempt < 5; ++attempt) {
        const auto reply = co_await MClient::OnReqStageLoaded();
        if (reply) co_return true;
        if (!ports::IsConnected()) co_return false;  // of which the player is told already
        // One refusal by the match is enough: if the first attempt gives Match_JoinFail and the
        // next four something else, the match's way out still stands and the general message isn't
        // put over it.
        leavesMatch |= ExplainRefusal(reply.error->Code);
        co_await NextFrame();
    }
    if (!leavesMatch) TellAndLeave("CommonUI_0945", ToCharacters);
    co_return false;
}

// A match code counts only in PVP mode. Outside of it the result is false, and the caller falls
// back on its general message.
bool StageSession::ExplainRefusal(eServerErrorCode code) {
    using enum projectvosk_enum::eContentsType;
    if (code == eServerErrorCode::EnterStageERROR_DisableStage) TellAndLeave("ContestSMG_002", ToCharacters);
    const bool isMatch = code == eServerErrorCode::Match_JoinFail || code == eServerErrorCode::Match_NotAllJoinPlayerIn;
    if (!isMatch || !NetData::isPVPMode()) return false;
    const auto mode = NetData::CurrentStageModeType();
    const char* text = mode == eContentsType_3vs3        ? "ContestUI_016"
                       : mode == eContentsType_5vs5      ? "ContestUI_017"
                       : mode == eContentsType_3vs3Relay ? "ContestUI_007"
                                                         : "CommonUI_0944";
    TellAndLeave(text, [] { MClient::OnReqExitMode(); });
    return true;
}

// ---- the game starts

void StageSession::StartGame(bool isChangeStage) {
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (player && player->GetUnitModelCtrl()) player->GetUnitModelCtrl()->ModelShow(true);
    InGameHelper::ShowHiddenUnits();
    // Set before the event and GameStarted, so whoever asks HasStarted in answer to them is told
    // true.
    initDone = true;
    Tell(events::OnNpcCreateTalkEvent);
    ports::GameStarted();
    if (player) player->UpdateAreaData();
    NetData::CheckInifinityDeathPenalty(false);
    if (NetData::isPVPMode())
        UIMgr::OpenPanel<UIBattleInGameHudPanel>();
    else if (const auto tab = BattleFieldTabOf(NetData::ContentsOpenModeType()))
        UIMgr::OpenPanel<UIBattleFieldPanel>(*tab);

    // Has to precede ResumeAutoMode, which reads isPrevAutoMode: this kind of teleport starts auto
    // mode even if it was off before. Both values are reset afterwards, so they work for one start
    // only.
    if (NetData::QuestAutoType == eQuestAutoType::AutoAttackTeleport) NetClientData::isPrevAutoMode = true;
    NetData::QuestAutoType = eQuestAutoType::None;
    NetClientData::NotUseQuickSlotItemType = false;
    ResumeAutoMode(isChangeStage);
    NetClientData::isPrevAutoMode = false;
    UIMgr::PopupPanelReadyInit();
    NetData::AutoMoveQuestTalkNpcTid = 0;
    // A timer left from an earlier start would otherwise cut the new five seconds short.
    StopRoutine("TeleportNpcInfoClear");
    // Who isn't there by then won't come; but the player may have set out for somebody else.
    After(5, "TeleportNpcInfoClear", [sought = NetData::TeleportQuestTalkNpcTid] {
        if (NetData::TeleportQuestTalkNpcTid == sought) NetData::TeleportQuestTalkNpcTid = 0;
    });
}

void StageSession::ResumeAutoMode(bool isChangeStage) const {
    CharacterMgr::isMainPlayerInstanceDungeon = CharacterMgr::isMainPlayerUnlimitedDist = false;
    CharacterMgr::isMainPlayerBossExceptArea = true;
    ports::InitAutoScan();
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    const Stage_InfoTable* stage = area ? GameCoreGroupLowData::GetStageInfoByTid(area->StageTID) : nullptr;
    const Stage_DungeonTable* dungeon =
        stage && stage->UseDungeonGroup
            ? GameCoreGroupLowData::GetStageDungeonInfoByDungeonGroup(stage->UseDungeonGroup)
            : nullptr;
    // Without an area, a stage or a dungeon group this is 0, which none of the kinds tested below
    // matches.
    const uint32_t kind = dungeon ? dungeon->DungeonType : 0;
    if (kind == 3) CharacterMgr::isMainPlayerInstanceDungeon = true;
    // A tower counts whatever its kind. A dungeon of kind 3 gets both this and the instance flag,
    // kinds 2 and 4 only this.
    if (stage && (stage->TowerInfoTID || (kind >= 2 && kind <= 4))) {
        CharacterMgr::isMainPlayerUnlimitedDist = true;
        CharacterMgr::isMainPlayerBossExceptArea = false;
    }
    // With a dungeon group the kind alone decides, and StageType isn't asked: a Field stage whose
    // dungeon is of kind 4 isn't plain.
    const bool isPlain =
        stage && (stage->UseDungeonGroup ? kind == 1 || kind == 2 : stage->StageType == eStageType::Field);
    // After a full load auto mode returns only in plain stages; in place it returns wherever
    // AreaKind isn't 0. So in a dungeon of kind 3 it goes on after a death, but not on entering.
    if (NetClientData::isPrevAutoMode && area && area->AreaKind != 0 && (!isChangeStage || isPlain))
        CharacterMgr::SetAutoMode(true);
}
