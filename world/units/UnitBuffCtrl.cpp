/*
 * Keeps the buffs of one unit: what the server calls by oid is an Instance, and all instances of
 * one ability share a BuffData under its tid. AddBuff and DeleteBuff change the instances first
 * and then bring the shared data, the effects and, for the main player, NetData and the alarms
 * into line with whichever instance ends last. Effects and alarms are filed under a group number
 * or, without a group, under the oid. Most questions about what is forbidden read the shared data,
 * so a buff counts until it is deleted, even past its end.
 */
#include "world/units/UnitBuffCtrl.h"

#include <algorithm>
#include <bit>

#include "client/model/character/Skills.h"
#include "client/time/ServerTime.h"
#include "core/Toast.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "world/HudPorts.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eSkillAbilityType;

namespace {

constexpr uint32_t kAggro = 0x80000;     // a kind
constexpr uint32_t kOnce = 999'999'999;  // an effect that isn't kept up

// What holds a unit back, the strongest first.
struct Restriction {
    // Compared as a whole with AbilityKind, not bit by bit.
    uint32_t kind;
    bool autoAttack, skills, items;
    std::string_view reason, reasonThoughIgnoring;
    // Left at its default, any type matches. The second row holds back skills and items only for
    // Paralysis, but auto attack for every type.
    eSkillAbilityType onlyType{};  // for skills and items
};
// The order is the ranking: Strongest compares positions in this table, so a new row must go where
// its strength belongs.
constexpr Restriction kRestrictions[] = {
    {0x20000, true, true, true, "SkillAbnormalStateMsg_002", "SkillIgnoreMsg_001"},  // stunned
    {0x40000, true, true, true, "SkillAbnormalStateMsg_003", "SkillIgnoreMsg_002", eSkillAbilityType::Paralysis},
    {kAggro, true, true, true, "SkillAbnormalStateMsg_004", "SkillIgnoreMsg_003"},
    {0x200000, true, true, true, "SkillAbnormalStateMsg_006", "SkillIgnoreMsg_004"},    // asleep
    {0x400000, false, true, false, "SkillAbnormalStateMsg_007", "SkillIgnoreMsg_005"},  // silenced
    {0x100000, true, false, false, {}, {}},                                             // held in place
    {0x10000, false, false, false, {}, {}},                                             // weakened
};

// The strongest that works on the unit and counts.
template <class Counts>
const Restriction* Strongest(const Buffs& buffs, Counts counts) {
    const Restriction* strongest = nullptr;
    for (const auto& [tid, buff] : buffs) {
        const Skill_AbilityTable& ability = *buff->m_Skill_AbilityTable;
        const auto found = std::ranges::find(kRestrictions, ability.AbilityKind, &Restriction::kind);
        // The lower position wins: a unit both silenced and stunned is reported as stunned,
        // provided that both rows pass `counts`. Null if none does.
        if (found != std::end(kRestrictions) && counts(*found, ability) && (!strongest || found < strongest))
            strongest = found;
    }
    return strongest;
}
bool IsOfType(const Restriction& restriction, eSkillAbilityType abilityType) {
    return restriction.onlyType == eSkillAbilityType() || abilityType == restriction.onlyType;
}
// The result is true whether or not a toast is shown, so callers can return it directly as their
// "forbidden".
bool Refuse(std::string_view reason, bool sayWhy) {
    if (sayWhy) ports::ShowErrorToast(GetLocaleByTid(reason));
    return true;
}

// Those that hold or weaken in the same way share one effect, and are known by its number. 0: each has its own.
uint64_t GroupOf(const Skill_AbilityTable& ability) {
    // The highest bit gives the number: 0x20000 is 18 bits wide and becomes 1, 0x400000 is 23 wide
    // and becomes 6. Groups thus lie between 1 and 15 and share the keys of `effects` with the
    // oids.
    constexpr uint32_t kFirst = 0x20000;
    return ability.AbilityKind < kFirst ? 0 : uint64_t(std::bit_width(uint32_t(ability.AbilityKind)) - 17);
}

// One timer for each oid, so that two instances of the same ability run out separately.
std::string TimerOf(uint64_t oid) { return platform::Format("buff {0}", oid); }

int32_t MillisecondsUntil(platform::DateTime moment) {
    // A moment that has passed gives 0. The upper bound keeps the value within int32_t, which ends
    // a little above 2.1 billion.
    return int32_t(std::clamp((moment - ServerTime::Now()).TotalMilliseconds(), 0., 2e9));
}

std::shared_ptr<BuffData> MakeBuff(const Skill_AbilityTable& ability) {
    auto buff = std::make_shared<BuffData>();
    // The row for the exact level is preferred; the skill's own id is only the fallback. Oid,
    // times and stacks are left for AddBuff to fill in.
    const auto rows = GetSkillInfoBySkillIdNSkillLevel(ability.SkillID, ability.Level);
    buff->m_Skill_InfoTable = rows.empty() ? GetSkillInfoSkillID(ability.SkillID) : rows[0];
    buff->m_Skill_AbilityTable = &ability;
    buff->IsToggleSkill = GetSkillAbilityByAbilityGroupList(ability.AbilityGroup, eSkillAbilityType::Toggle);
    return buff;
}

}  // namespace

void UnitBuffCtrl::Init() {
    constexpr int32_t kForever = 999'999'999;
    Clear();
    if (!unit.isMainPlayer()) return;
    for (const auto& [tid, buff] : NetData::GetPassiveBuffInfoDic())
        AddBuff(buff->abilityOID, tid, kForever, buff->stackCount, false);
}

// NetData keeps its passive buffs, so that Init can restore them afterwards. Alarms go under the
// same key as they were shown with: the group or the oid.
void UnitBuffCtrl::Clear() {
    DeleteBuffEffects();
    for (const Instance& each : instances) {
        const uint64_t group = GroupOf(*each.ability);
        if (unit.isMainPlayer()) ports::RemoveSkillAlarm(group ? group : each.oid);
    }
    instances.clear();
    buffs.Clear();
}

// ---- they come and go

UnitBuffCtrl::Instance* UnitBuffCtrl::Find(uint64_t oid) {
    // The pointer holds only until an instance is added or erased, since both may move the others.
    const auto found = std::ranges::find(instances, oid, &Instance::oid);
    return found == instances.end() ? nullptr : &*found;
}

const UnitBuffCtrl::Instance* UnitBuffCtrl::LastOf(auto belongs) const {
    const Instance* last = nullptr;
    // On a tie the earlier one stays. Null if none belongs.
    for (const Instance& each : instances)
        if (belongs(*each.ability) && (!last || each.ends > last->ends)) last = &each;
    return last;
}

void UnitBuffCtrl::Follow(BuffData& buff) const {
    // Needs at least one instance of this ability. With two that end in 10 and 15 seconds the data
    // shows 15, and goes back to 10 once the longer one is deleted.
    const Instance* last = LastOf([&](const auto& ability) { return &ability == buff.m_Skill_AbilityTable; });
    buff.abilityOID = last->oid;
    buff.m_StartDT = last->began;
    buff.m_EndDT = last->ends;
}

void UnitBuffCtrl::AddBuff(uint64_t oid, uint32_t tid, int32_t milliseconds, int32_t stackCount, bool isNew) {
    using enum EffectManager::eLoadType;
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(tid);
    if (!ability) return;
    Instance* instance = Find(oid);
    // A new instance begins and ends now, so without a duration it has no time left.
    if (!instance) instance = &instances.emplace_back(oid, ability, ServerTime::Now(), ServerTime::Now());
    std::shared_ptr<BuffData>& buff = buffs[tid];
    if (!buff) buff = MakeBuff(*ability);
    if (stackCount != kUnchanged) buff->stackCount = stackCount;
    if (milliseconds != kUnchanged) {
        instance->began = ServerTime::Now();
        instance->ends = instance->began + platform::TimeSpan::FromMilliseconds(milliseconds);
    }
    // The server ends it. Where that was lost, it binds nobody for good.
    constexpr double kLate = 3;
    if (milliseconds != kUnchanged) unit.StopRoutine(TimerOf(oid));
    // A buff of 5000 ms is removed here after 8 seconds unless the server was quicker. A duration
    // of 0 starts no timer. The oid is captured, not the instance, which may have moved by then.
    if (milliseconds > 0) unit.After(milliseconds / 1000. + kLate, TimerOf(oid), [this, oid] { DeleteBuff(oid); });
    Follow(*buff);
    unit.IsToggleSkill = buff->IsToggleSkill;

    if (isNew && !ability->HitEffect.empty()) EffectManager::SpawnAniFxEffect(unit, tid, milliseconds, HitEffect);
    // An effect that is kept up is filed under its key and can be prolonged or ended. A one-time
    // effect is spawned only for a new buff and isn't filed.
    if (ability->BuffEffect.Get(0) != kOnce)
        ShowEffect(*instance, isNew);
    else if (isNew)
        EffectManager::SpawnAniFxEffect(unit, tid, milliseconds, BuffEffect);
    if (!unit.isMainPlayer()) return;
    NetData::AddPassiveBuffInfo(tid, buff);
    EventListner::TriggerEvent(events::BuffAddEventName, tid, buff->abilityOID);
}

void UnitBuffCtrl::UpdateBuff(uint64_t oid, int32_t milliseconds, int32_t stackCount, bool isNewOnceEffect) {
    // An unknown oid is ignored; only AddBuff brings in new instances.
    if (const Instance* instance = Find(oid))
        AddBuff(oid, instance->ability->TID, milliseconds, stackCount, isNewOnceEffect);
}

void UnitBuffCtrl::DeleteBuff(uint64_t oid) {
    const Instance* instance = Find(oid);
    // Nothing to do when the buff is already gone, as when the server's word comes after the
    // timer.
    if (!instance) return;
    // Taken before the erase, which leaves `instance` dangling. The row itself lies in the game's
    // tables and stays.
    const Skill_AbilityTable& ability = *instance->ability;
    instances.erase(instances.begin() + (instance - instances.data()));
    unit.StopRoutine(TimerOf(oid));

    const uint64_t group = GroupOf(ability);
    // Another buff of the same group takes the shared effect over. If a stun with 8 seconds left
    // is deleted while another has 3, the effect is cut to 3 instead of vanishing.
    const Instance* shared = group ? LastOf([=](const auto& other) { return GroupOf(other) == group; }) : nullptr;
    if (shared && shared->ends > ServerTime::Now())
        MaintainEffect(group, *shared, true);  // its time may be shorter
    else
        EndEffect(group ? group : oid);

    const uint32_t tid = ability.TID;
    // Told by the address of the row, as in Follow. The shared data goes only with the last
    // instance of its ability.
    const bool goesOn = std::ranges::find(instances, &ability, &Instance::ability) != instances.end();
    if (goesOn)
        Follow(*buffs[tid]);
    else
        buffs.Remove(tid);
    if (!unit.isMainPlayer()) return;
    if (!goesOn) NetData::DeletePassiveBuffInfo(tid);
    // Removal is announced by the same event as arrival; an oid of 0 says that nothing of this
    // ability is left.
    EventListner::TriggerEvent(events::BuffAddEventName, tid, goesOn ? buffs[tid]->abilityOID : 0);
}

// ---- what one sees of them

void UnitBuffCtrl::ShowEffect(const Instance& instance, bool isNew) {
    const uint64_t group = GroupOf(*instance.ability);
    if (!group) return MaintainEffect(instance.oid, instance, isNew);
    // The one that ends last decides, not the one just added, so a short stun doesn't cut off a
    // longer one. There is always one, since `instance` itself belongs to the group.
    MaintainEffect(group, *LastOf([=](const auto& other) { return GroupOf(other) == group; }), isNew);
}

void UnitBuffCtrl::MaintainEffect(uint64_t key, const Instance& instance, bool isNew) {
    KeepUp(key, instance);
    if (unit.isMainPlayer())
        ports::AddSkillAlarm(key, instance.ability->TID, float(MillisecondsUntil(instance.ends)) / 1000, isNew);
}

void UnitBuffCtrl::KeepUp(uint64_t key, const Instance& instance) {
    const int32_t milliseconds = MillisecondsUntil(instance.ends);
    // A running effect only gets a new end, so a refresh doesn't stack a second one on top. One
    // that has run out is spawned anew below.
    if (const int32_t* running = effects.Find(key); running && EffectManager::IsRunning(*running))
        return EffectManager::LifeTimeUpdate(*running, milliseconds / 1000.);
    // A dying unit gets no new effects, though running ones are still adjusted above.
    if (unit.GetUnitState() == eUnitState::Dying) return;
    effects.Set(key, EffectManager::SpawnAniFxEffect(unit, instance.ability->TID, milliseconds,
                                                     EffectManager::eLoadType::BuffEffect));
}

// Brings back what DeleteBuffEffects took, or what could not be shown before. It leaves the alarms
// alone and passes over one-time effects and buffs whose time is up.
void UnitBuffCtrl::ShowBuffEffects() {
    for (const Instance& each : instances) {
        const uint64_t group = GroupOf(*each.ability);
        if (each.ability->BuffEffect.Get(0) != kOnce && each.ends > ServerTime::Now())
            KeepUp(group ? group : each.oid, each);
    }
}

void UnitBuffCtrl::EndEffect(uint64_t key) {
    if (const int32_t* running = effects.Find(key)) EffectManager::RemoveEffect(*running);
    effects.Remove(key);
    if (unit.isMainPlayer()) ports::RemoveSkillAlarm(key);
}

// Instances, data and alarms stay, so the buffs go on working unseen.
void UnitBuffCtrl::DeleteBuffEffects() {
    for (const auto& [key, number] : effects) EffectManager::RemoveEffect(number);
    effects.Clear();
}

// ---- what they forbid

bool UnitBuffCtrl::HasBuffAbilityKind(uint32_t kind) const {
    return std::ranges::any_of(
        buffs, [=](const auto& each) { return each.second->m_Skill_AbilityTable->AbilityKind == kind; });
}
bool UnitBuffCtrl::HasPvpProtectedMode() const {
    return std::ranges::any_of(buffs, [](const auto& each) {
        return each.second->m_Skill_AbilityTable->AbilityType == eSkillAbilityType::PvpProtect;
    });
}
// Checks the end itself, so a taunt stops on time even if its removal comes late.
bool UnitBuffCtrl::IsTaunted() const {
    const platform::DateTime now = ServerTime::Now();
    return std::ranges::any_of(
        instances, [&](const Instance& each) { return each.ability->AbilityKind == kAggro && each.ends > now; });
}
bool UnitBuffCtrl::HasAutoAttackRestrictions() const {
    return Strongest(buffs, [](const Restriction& restriction, auto&) { return restriction.autoAttack; });
}

// Judges by kind and type alone, without a unit's buffs. Being held in place doesn't count here,
// since it leaves skills free.
bool UnitBuffCtrl::IsBehaviorRestrictions(uint32_t kind, eSkillAbilityType abilityType) {
    return std::ranges::any_of(kRestrictions, [=](const Restriction& restriction) {
        return restriction.kind == kind && restriction.skills && IsOfType(restriction, abilityType);
    });
}
bool UnitBuffCtrl::HasBehaviorRestrictions() const {
    return std::ranges::any_of(buffs, [](const auto& each) {
        const Skill_AbilityTable& ability = *each.second->m_Skill_AbilityTable;
        return IsBehaviorRestrictions(ability.AbilityKind, ability.AbilityType);
    });
}
// Weakening counts too, so a result other than 0 doesn't mean that the unit is kept from anything.
uint32_t UnitBuffCtrl::GetFirstDeBuffAbilityKind() const {
    const Restriction* strongest = Strongest(buffs, [](const Restriction&, auto&) { return true; });
    return strongest ? strongest->kind : 0;
}

// True means forbidden; an unknown skill is not held back.
bool UnitBuffCtrl::HasBehaviorRestrictionsUseSkill(uint32_t skillTid, bool sayWhy) const {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    if (!skill) return false;
    const bool ignores = skill->IgnoreBehaviorRestrictions;
    const Restriction* found = Strongest(buffs, [=](const Restriction& restriction, const Skill_AbilityTable& ability) {
        // What this skill may break through is left out before the strongest is chosen, so the
        // reason shown is one that really stops it.
        return restriction.skills && IsOfType(restriction, ability.AbilityType) &&
               !PossibleSkillIgnoreBehaviorRestrictionsCondition(skillTid, ability.AbilityType);
    });
    if (!found) return false;
    if (!ignores) return Refuse(found->reason, sayWhy);
    // A skill that ignores only certain restrictions gets the text for the one found; one that
    // names none gets a general text.
    const bool namesWhat = skill->IgnoreBehaviorRestrictionsCond.Get(0);
    return Refuse(namesWhat ? found->reasonThoughIgnoring : "SkillIgnoreMsg_006", sayWhy);
}

bool UnitBuffCtrl::HasBehaviorRestrictionsUseItem(uint32_t normalItemTid, bool sayWhy) const {
    const Item_NormalTable* item = GetItemNormalByTid(normalItemTid);
    // The item's flag lifts all restrictions at once; unlike skills, items have no exceptions by
    // type.
    if (!item || item->IgnoreBehaviorRestrictions) return false;
    const Restriction* found = Strongest(buffs, [](const Restriction& restriction, const Skill_AbilityTable& ability) {
        return restriction.items && IsOfType(restriction, ability.AbilityType);
    });
    return found && Refuse(found->reason, sayWhy);
}
