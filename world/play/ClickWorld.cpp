// A tap on nothing of the user interface: it is for who stands there, or the main player goes to the ground.
#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Quests.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "client/settings/SettingDataSet.h"
#include "platform/nav/NavMesh.h"
#include "platform/render/Views.h"
#include "platform/scene/HitShape.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "ui/panel/Ports.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/map/ScenePieces.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

constexpr float kFar = 300;

// The nearest person is talked to. Else the first tap selects somebody, the second attacks, the third lets go; who
// hunts by itself attacks at once.
static bool IsForUnit(const Ray& ray, UnitBase& player) {
    // The search goes on after a fighter is found, so an NPC further along the ray still wins the
    // tap. True means that the tap is used up and leads nowhere else.
    UnitBase* target = nullptr;
    for (const RayHit& hit : HitShape::Along(ray, kFar, MaskOf(Layer::Unit))) {
        UnitBase* unit = hit.object ? hit.object->Get<UnitBase>() : nullptr;
        if (!unit) continue;
        if (unit->GetUnitType() == eUnitType::Npc) {
            NetData::TeleportQuestTalkNpcTid = 0;
            player.OnFindNPCEvent(*unit);
            return true;
        }
        const bool isFighter = unit->GetUnitType() == eUnitType::Player || unit->GetUnitType() == eUnitType::Monster;
        if (!target && isFighter && unit->Usable() && !unit->isTeam && unit->GetUnitState() <= eUnitState::Adnormal &&
            !CharacterMgr::isAttackTargetRelease(unit->GetSuid()))
            target = unit;
    }
    // This comes after the loop, so NPCs can be talked to in such a mode as well, while any other
    // tap ends here without a walk.
    if (NetData::isPVPMode() && NetData::canNotUseControllMode()) return true;  // it fights by itself
    if (!target) return false;
    NetData::TeleportQuestTalkNpcTid = 0;
    player.OnClearReservationNPCEvent();
    // Outside auto mode each tap calls SetTarget, also for the present target, which leaves the
    // later steps to it. In auto mode a repeated tap skips that and only sets the attack target.
    if (player.GetTargetSuid() != target->GetSuid() || !CharacterMgr::AutoMode()) player.SetTarget(target->GetSuid());
    if (CharacterMgr::AutoMode()) player.SetAttackTarget(target->GetSuid(), false);
    return true;
}

static void GoTo(UnitBase& player, Vector3 place) {
    static int32_t mark = EffectManager::kNone;  // one at a time
    EffectManager::RemoveEffect(mark);
    mark = EffectManager::Spawn_NormalStatic({.name = "Fx_WayPoint", .seconds = 1}, place);
    MClient::ReqSetMovePosition(place);
    // With maintain set only the attack target is given up; otherwise AllTargetClear runs.
    if (SettingDataSet::GetSettingPanelData().battleData.maintain)
        player.SetAttackTarget(0, false);
    else
        player.AllTargetClear(0);
}

// The search goes down from the object that was hit, not up: a shape on a parent finds the touch
// piece of its child, but not the other way round.
static bool IsToTouch(const Object& thing) {
    return thing.Get<MapTouchObject>() ||
           std::ranges::any_of(thing.Children(), [](const Object* part) { return IsToTouch(*part); });
}
// Things that one goes to come before the ground, however far they are.
static std::optional<Vector3> PlaceOf(const Ray& ray) {
    for (const RayHit& hit : HitShape::Along(ray, kFar, ~MaskOf(Layer::Unit)))
        if (hit.object && IsToTouch(*hit.object)) return hit.point;
    const auto ground = HitShape::Along(ray, kFar, MaskOf(Layer::Ground));
    // The last ground hit on the ray counts here, while IsFirstStep takes the first.
    return ground.empty() ? std::nullopt : std::optional(ground.back().point);
}

static void StopWhatWasMeant(UnitBase& player) {
    player.OnClearReservationNPCEvent();
    CharacterMgr::FinishAutoMove();
    NetData::TeleportQuestTalkNpcTid = 0;
}

// Who learns to walk shall do so, whoever stands in the way. False: there is no ground.
static bool IsFirstStep(const Ray& ray, UnitBase& player) {
    constexpr uint32_t kWalking = 101000;
    constexpr float kReach = 0.15f, kStep = 1;
    const auto ground = HitShape::Along(ray, kFar, MaskOf(Layer::Ground));
    // False passes the tap on to units and places. In this group a tap on the ground always
    // returns true, so it reaches neither.
    if (TutorialMgr::instance()->CurrentGroup() != kWalking || ground.empty()) return false;
    StopWhatWasMeant(player);
    const Vector3 to = ground.front().point;
    Vector3 near;
    // A tap off the walkable mesh, or no more than 1 from the player, is swallowed: 0.8 away
    // neither sends a walk nor tells the tutorial of one.
    if (!NavMesh::Main() || !NavMesh::Main()->Nearest(to, kReach, near) ||
        CharacterMgr::DistanceToVec2(near, player.Position()) <= kStep)
        return true;
    GoTo(player, to);
    ports::CallTutorialInputData(ports::kTutorialButton, "hudpanel_move_action");
    return true;
}

static void Click() {
    static double last = -1;
    constexpr double kPause = 0.1;
    const CameraView* camera = InGameCameraMgr::GetCurrentCamera();
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!camera || !player || !player->InitDone() || !ports::IsInGameActive() || ports::IsGachaActive()) return;
    // Refused taps don't move the mark. With taps at 0, 0.06 and 0.12 seconds the second is
    // dropped and the third passes, being more than 0.1 after the first.
    if (std::abs(Clock::RealSeconds() - last) <= kPause) return;
    last = Clock::RealSeconds();
    const Ray ray = camera->FromScreen(Input::MousePosition());
    // The order decides who gets the tap: the walking lesson, then units, and last things and
    // ground.
    if (IsFirstStep(ray, *player) || IsForUnit(ray, *player)) return;
    const auto to = PlaceOf(ray);
    // Nothing has been stopped up to here, so a tap into the sky leaves a running walk and a
    // reserved NPC as they are.
    if (!to) return;
    StopWhatWasMeant(*player);
    GoTo(*player, *to);
}

static Bind click{ports::ClickWorld, Click};
