/*
 * Makes the units of the world from the server's notices, finds them by id and takes them away
 * again. A notice is sorted into the queue by AddCreateUnitReadyData, a coroutine turns it into a
 * unit through MakeNext and Create, and Return removes the unit from the lists and parks its body
 * until a second coroutine gives it back to the assets. The Registry holds the shared state, and
 * the functions of CharacterMgr work on it. Queued actors become units only while the routines
 * run, which Init starts.
 */
#include "world/units/Units.h"

#include <algorithm>
#include <deque>

#include "client/model/character/ActorInfo.h"
#include "client/model/character/Tendency.h"
#include "client/receive/VectorChange.h"
#include "client/time/ServerTime.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/base/OrderedMap.h"
#include "platform/time/Clock.h"
#include "rules/quest/QuestEvents.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/effects/EffectManager.h"
#include "world/map/InGameMapMgr.h"
#include "world/map/MapMarks.h"
#include "world/models/UnitModelCtrl.h"
#include "world/people/NpcMgr.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"

using namespace platform;
using namespace CharacterMgr;

namespace {

using Kept = NotiChangeStateCachingData;

// An actor whose turn hasn't come. The distance is measured once, when the notice arrives, so the
// order doesn't follow the main player's later steps.
struct Waiting {
    protocol::Shared<ActorBaseInfo> info;
    Record_UnitTickMicroSecInfo tick;
    float squareDistance = 0;  // as it came
    bool isAbilityObject = false;
};

// Runs what makes and releases units, and holds them all.
class Registry final : public Immortal<Registry> {
public:
    void WakeUp() override {
        Immortal::WakeUp();
        parent = Object::Create("Units", Owner());
    }
    void Start() {
        // Ends the loops of the stage before, so that two of them never work on one queue. A wait
        // for the main player left over from an earlier Init ends with them.
        StopRoutines();
        Run(CreateUnitUpdate(), "CreateUnitUpdate");
        Run(UpdateModelReleaseQueue(), "UpdateModelReleaseQueue");
    }
    UnitBase* Create(const protocol::Shared<ActorBaseInfo>& info);
    void Return(UnitBase& unit);

    Ref<Object> parent, questEffects, parkedModels;
    OrderedMap<uint64_t, Ref<UnitBase>> units;  // by actor id
    // Holds one actor for each character, even when several live units share the character. Return
    // passes the entry on.
    OrderedMap<uint64_t, uint64_t> actorOf;     // by character id
    // In the order of creation. It must change together with units: Create adds to both and Return
    // takes from both.
    std::vector<UnitBase*> live;
    std::deque<Waiting> queue;
    OrderedMap<uint64_t, Kept> kept;
    OrderedMap<uint64_t, Ref<UnitBase>> dyingBosses;

private:
    void Listen() override {
        EventListner::RegisterListner(
            events::OnQuestMonsterRefresh,
            {this, [] { ForEachUnit([](UnitBase& unit) { unit.SetQuestMonsterFxEffect(); }); }});
        EventListner::RegisterListner(events::UpdateTendency,
                                      {this, [](int32_t to) {
                                           if (!m_MainPlayer) return;
                                           if (m_MainPlayer->GetCurrentTendency() != to)
                                               m_MainPlayer->SetCurrentTendency(to);
                                           m_MainPlayer->OnRefreshUnitNameUI(eUnitNameRefreshType::NameColor);
                                       }});
    }
    Routine CreateUnitUpdate();
    Routine UpdateModelReleaseQueue();
    void MakeNext(const Waiting& next);

    struct Parked {
        Ref<Object> model;
        double until;
    };
    // Each body waits equally long, so the front is the first one due and the routine needn't look
    // further.
    std::deque<Parked> parked;
};

Registry& registry() { return *Registry::instance(); }

Vector3 PlaceOf(const ActorBaseInfo& info) {
    return info.Position ? RecvHandler::VectorChange(*info.Position) : Vector3{};
}

}  // namespace

// ---- one comes

UnitBase* Registry::Create(const protocol::Shared<ActorBaseInfo>& info) {
    // An actor told of again replaces the unit that is there. The old one has to go first, because
    // Return removes entries by id and would take out the new unit's.
    if (UnitBase* before = GetUnit(info->ActorOID)) Return(*before);
    UnitBase* unit = Object::Create("Unit", parent.Get())->Add<UnitBase>(info);
    units.Set(info->ActorOID, unit);
    live.push_back(unit);
    // An existing entry stays, so a second unit of the same character doesn't displace the first.
    // A cuid of 0 means no character and isn't entered.
    if (info->cuid) actorOf.Add(info->cuid, uint64_t(info->ActorOID));
    unit->SetUpdatePos(PlaceOf(*info));
    return unit;
}

void Registry::MakeNext(const Waiting& next) {
    const Kept* known = kept.Find(next.info->ActorOID);
    // Read before Create, which may return an earlier unit of this id and remove the kept entry
    // that known points to.
    const bool isArriving = known && known->isArriving;
    const Ref<UnitBase> unit = Create(next.info);
    unit->UnitInit(next.tick);
    // The Ref is asked again because the unit may have come to its end during UnitInit.
    if (!unit) return;
    if (isArriving && unit->GetUnitType() == eUnitType::Player) {
        unit->GetUnitModelCtrl()->ModelShow(false);  // the light comes first
        // This also puts the player on the map, once the body is shown; the branch below does it
        // at once for players who don't arrive and for NPCs.
        OnCreateUnitEnableFXEffect(true, unit.Get(), unit->Position());
    } else if (unit->GetUnitType() == eUnitType::Player || unit->GetUnitType() == eUnitType::Npc)
        AddAndUpdateMapItemDic(*unit);
}

// A crowd fills in over some frames, so that none of them takes long.
Routine Registry::CreateUnitUpdate() {
    constexpr double kPause = 0.04;
    for (;;) {
        co_await NextFrame();
        while (!queue.empty()) {
            const Waiting next = std::move(queue.front());
            queue.pop_front();
            // An actor whose kept state is death gets no unit. The loop then takes the next one in
            // the same frame, so the dead cost no waiting time.
            const Kept* known = kept.Find(next.info->ActorOID);
            if (known && known->_NotiChangeState &&
                known->_NotiChangeState->StateID == projectvosk_enum::eActorState::eDeath)
                continue;
            MakeNext(next);
            // Ability objects follow each other frame by frame; after others there is a pause. Of
            // ten monsters the last comes at least 0.36 seconds after the first.
            if (!next.isAbilityObject) co_await Seconds(kPause);
            break;
        }
    }
}

void CharacterMgr::AddCreateUnitReadyData(const protocol::Shared<ActorBaseInfo>& info,
                                          const Record_UnitTickMicroSecInfo& tick) {
    // The main player never goes through the queue. A notice about it only renews the record and
    // the unit that stands there.
    if (m_MainPlayer && m_MainPlayer->GetSuid() == info->ActorOID) {
        NetData::SetActorBaseInfo(info);
        m_MainPlayer->SetActorBaseInfo(info);
        m_MainPlayer->SetNormalStageCharacterAngle(info->Direction);
        m_MainPlayer->ShowBuffEffect();
        return;
    }
    auto& queue = registry().queue;
    const bool isAbilityObject = info->ActorType & uint64_t(projectvosk_enum::eActorType::AbilityObject);
    const float away = DistanceToMainPlayerVec2(PlaceOf(*info));
    Waiting next{info, tick, away * away, isAbilityObject};
    // Ability objects go in front of whoever waits, so the latest of them comes first.
    if (isAbilityObject) return queue.push_front(std::move(next));
    // Relies on the order this function itself keeps: ability objects, then rising distances. With
    // 100 and 900 waiting, a newcomer at 20 metres has 400 and goes between them. Equal distances
    // keep the order of arrival, which also holds when there is no main player and everybody
    // counts as equally far.
    const auto place = std::ranges::partition_point(
        queue, [&](const Waiting& each) { return each.isAbilityObject || each.squareDistance <= next.squareDistance; });
    queue.insert(place, std::move(next));
}

protocol::Shared<ActorBaseInfo> CharacterMgr::WaitingUnit(uint64_t suid) {
    for (const Waiting& each : registry().queue)
        if (each.info->ActorOID == suid) return each.info;
    return {};
}

void CharacterMgr::OnCreateUnitEnableFXEffect(bool showsModel, UnitBase* unit, Vector3 at) {
    constexpr double kLight = 1, kSeenAfter = 0.7;
    EffectManager::Spawn_NormalStatic({"Fx_Return", eEffectLimitType::Limit, kLight}, at);
    if (!showsModel || !unit) return;
    // The body appears after 0.7 seconds, while the light of one second still shines. Without a
    // unit, or with showsModel false, there is just the light.
    unit->After(kSeenAfter, "UnitEnterWorld", [unit] {
        if (unit->GetUnitModelCtrl()) unit->GetUnitModelCtrl()->ModelShow(true);
        AddAndUpdateMapItemDic(*unit);
    });
}

// ---- one goes

void Registry::Return(UnitBase& unit) {
    // As it came here: the main player's record may tell of the next stage already.
    const uint64_t suid = unit.GetSuid(), cuid = unit.GetCuid();
    if (&unit == m_MainPlayer.Get()) {
        NpcMgr::Clear();
        InGameMapMgr::ClearCurrentStageAreaDic();
    }
    // Told before anything is removed, so listeners can still find the unit by its id.
    EventListner::TriggerEvent(events::UnitGone, &unit);
    ReturnCachedScanUnitData(suid);
    units.Remove(suid);
    std::erase(live, &unit);
    // The entry is touched only if it points to this very actor. Another live unit of the same
    // character then takes it over, the oldest first, as Add keeps what is there. The unit must
    // have left live by now, or it would find itself.
    if (const uint64_t* known = actorOf.Find(cuid); known && *known == suid) {
        actorOf.Remove(cuid);
        for (const UnitBase* other : live)
            if (other->GetCuid() == cuid) actorOf.Add(cuid, other->GetSuid());
    }
    // Marks of players are kept by character id, those of NPCs by actor id.
    if (unit.GetUnitType() == eUnitType::Player) RemoveMapDic(cuid);
    if (unit.GetUnitType() == eUnitType::Npc) RemoveMapDic(suid);
    // What was told about this unit must not be applied to a later one with the same id.
    kept.Remove(suid);

    // Its body goes back into its pool, a little later, without what hung on it.
    EffectManager::RemoveEffectsOf(*unit.Owner());
    if (UnitModelCtrl* model = unit.GetUnitModelCtrl()) model->SetForceIdleAnimation();
    if (Object* body = unit.GetUnitModel()) {
        if (!parkedModels) {
            parkedModels = Object::Create("ReleaseModelParent");
            parkedModels->SetActive(false);
        }
        // Moved away before the owner is destroyed below, so that the body outlives its unit. The
        // inactive parent hides it meanwhile.
        body->SetParent(parkedModels.Get());
        parked.push_back({body, Clock::RealSeconds() + 0.5});
    }
    unit.Clear();
    unit.Owner()->DestroyNow();
}

Routine Registry::UpdateModelReleaseQueue() {
    for (;;) {
        co_await FixedStep();
        GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
        // At most one body goes back per fixed step, and none as long as there is no asset bundle
        // to take it.
        if (parked.empty() || !assets || parked.front().until > Clock::RealSeconds()) continue;
        const Parked next = parked.front();
        parked.pop_front();
        if (next.model) assets->ReleaseObject(next.model.Get());
    }
}

void CharacterMgr::DeleteUnit(uint64_t suid) {
    // Also who is there and was told of a second time.
    std::erase_if(registry().queue, [&](const Waiting& each) { return each.info->ActorOID == suid; });
    if (UnitBase* unit = GetUnit(suid)) return registry().Return(*unit);
    registry().kept.Remove(suid);
}

// ---- a stage begins and ends

void CharacterMgr::Init(Bound<void()> loaded) {
    // Clears the old stage before the routines start anew. The queue and the kept notices stay, so
    // actors announced before this call still come.
    SetAutoMode(false);
    AllClear(false);
    ForgetFights();
    registry().Start();
    ListenForMarks();
    const auto& info = NetData::GetActorBaseInfo();
    // The main player is made at once from the stored record instead of waiting its turn, because
    // the distances of the others are measured from it.
    UnitBase* player = registry().Create(info);
    m_MainPlayer = player;
    player->UnitInit({});
    // The callback is a parameter, not a capture: parameters live in the coroutine's frame, while
    // captures would end with this local lambda.
    auto waitForIt = [](Bound<void()> loaded) -> Routine {
        co_await Until([] { return m_MainPlayer && m_MainPlayer->InitDone(); });
        loaded();
    };
    registry().Run(waitForIt(std::move(loaded)), "MainPlayerCreate");
}

void CharacterMgr::AllClear(bool keepMainPlayer) {
    // Walks over a copy of the list, since Return erases from the original.
    for (UnitBase* unit : GetUnitList())
        if (!keepMainPlayer || unit != m_MainPlayer.Get()) registry().Return(*unit);
    ClearMapMarks();
}

void CharacterMgr::ExitGame() {
    registry().StopRoutines();
    AllClear(false);
}

void CharacterMgr::ClearEmptyScene() {
    AllClear(false);
    ForgetWaiting();
    registry().dyingBosses.Clear();
}
void CharacterMgr::ForgetWaiting() {
    registry().queue.clear();
    registry().kept.Clear();
}
void CharacterMgr::AdoptMainPlayer() {
    AllClear(true);
    UnitBase* player = m_MainPlayer.Get();
    if (!player) return;
    // The player is still entered under its old id, so the map is emptied and filled anew once the
    // record has changed. The live list holds the unit itself and needs no change.
    registry().units.Clear();
    player->SetActorBaseInfo(NetData::GetActorBaseInfo());
    player->GetUnitBuffCtrl().Init();
    registry().units.Set(player->GetSuid(), player);
    // Set and not Add, because the character may still point to the old actor id.
    registry().actorOf.Set(player->GetCuid(), player->GetSuid());
}
void CharacterMgr::Drop() {
    SetAutoMode(false);
    // Asks first whether there is a registry, so that none is made just to be dropped.
    if (Registry::Existing()) AllClear(false);
    Registry::Drop();
}

// ---- finding them

UnitBase* CharacterMgr::GetUnit(uint64_t suid) {
    const auto* found = registry().units.Find(suid);
    return found ? found->Get() : nullptr;
}
UnitBase* CharacterMgr::GetUnitByCuid(uint64_t cuid) {
    const uint64_t* suid = registry().actorOf.Find(cuid);
    return suid ? GetUnit(*suid) : nullptr;
}
std::vector<UnitBase*> CharacterMgr::GetUnitList() { return registry().live; }
const std::vector<UnitBase*>& CharacterMgr::detail::Live() { return registry().live; }

float CharacterMgr::DistanceToVec2(Vector3 a, Vector3 b) { return std::hypot(a.x - b.x, a.z - b.z); }
float CharacterMgr::DistanceToMainPlayerVec2(Vector3 from) {
    return m_MainPlayer ? DistanceToVec2(m_MainPlayer->Position(), from) : kNoDistance;
}

Object* CharacterMgr::GetQuestFxParent() {
    Ref<Object>& found = registry().questEffects;
    // Made at the first call, and again if the object is gone by then.
    if (!found) found = Object::Create("QuestFxParent");
    return found.Get();
}

// ---- notices that wait

Kept* CharacterMgr::GetUnitCachingNotiData(uint64_t suid) { return registry().kept.Find(suid); }
Kept& CharacterMgr::AddUnitCachingNotiData(uint64_t suid) {
    Kept& known = registry().kept[suid];
    // Renewed with each call, also for an entry that exists.
    known.StartTime = ServerTime::Now();
    return known;
}
void CharacterMgr::DeleteUnitCachingNotiData(uint64_t suid) { registry().kept.Remove(suid); }
void CharacterMgr::ForgetAbility(uint64_t suid, uint64_t abilityOID) {
    const auto isIt = [=](const auto& ability) { return ability && ability->AbilityOID == abilityOID; };
    // The ability can wait in three places: among the kept notices, in the record of a queued
    // actor and in that of a live unit. Left in one of them, it could take effect after it had
    // ended.
    if (Kept* known = registry().kept.Find(suid)) std::erase_if(known->_NotiAddSkillAbility, isIt);
    for (const Waiting& each : registry().queue)
        if (each.info->ActorOID == suid) std::erase_if(each.info->AddAbilitys, isIt);
    if (const UnitBase* unit = GetUnit(suid)) std::erase_if(unit->GetActorBaseInfo()->AddAbilitys, isIt);
}

// ---- all at once

void CharacterMgr::OnEnableUnitsPet(bool on) {
    ForEachUnit([=](UnitBase& unit) {
        if (!unit.isMainPlayer()) on ? unit.ShowPet() : unit.ShowOffPet();
    });
}

UnitBase* CharacterMgr::GetBossUnitList() {
    const auto& all = registry().live;
    // A boss whose body is still loading isn't usable either, so InitDone tells the falling one
    // from the one who is coming.
    const auto isFalling = [](auto* each) { return each->InitDone() && each->IsBossMonster() && !each->Usable(); };
    const auto found = std::ranges::find_if(all, isFalling);
    return found == all.end() ? nullptr : *found;
}
bool CharacterMgr::MonsterAnimDying(uint64_t cuid, UnitBase& unit) {
    // A cuid of 0 is answered with true and not recorded.
    return !cuid || !registry().dyingBosses.Add(cuid, &unit);
}
UnitBase* CharacterMgr::GetMonsterAnimDyingList() {
    // A unit may be gone while its entry remains, since Return doesn't touch this map; the empty
    // Ref is passed over.
    for (const auto& [cuid, boss] : registry().dyingBosses)
        if (boss && boss->IsBossMonster() && !boss->Usable()) return boss.Get();
    return nullptr;
}
void CharacterMgr::MonsterDyingClear() { registry().dyingBosses.Clear(); }
