/*
 * Uses what lies on the quick slots without a tap from the player. An endless routine in
 * QuickSlotDriver first sees to the automatic potion and then, a tenth of a second later, tries
 * the slots until one of them acts, a reserved skill first. An attempt has to get past the state
 * of play, the data rows and the refusal checks before a request goes out. While an answer is due,
 * asked holds back the same item and isCasting holds back skills.
 */
#include <algorithm>
#include <map>

#include "client/model/character/Buffs.h"
#include "client/model/character/SkillUse.h"
#include "client/model/character/Vitals.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "client/settings/SkillTimers.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "hud/quickslots/UIQuickSlotMgr.h"
#include "platform/time/Clock.h"
#include "rules/skills/SkillChecks.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/UseItem.h"
#include "world/HudPorts.h"
#include "world/units/UnitEvents.h"

using enum projectvosk_enum::eQuickSlotItemType;
using platform::Clock;
using UIQuickSlotMgr::QuickSlotData;

namespace {

constexpr double kCycle = 0.1, kPause = 1;
constexpr auto kCastsASkill = projectvosk_enum::eItemFunctionType::ItemFunctionType_UseSkill;

// What an item's row asks for before it is used by itself, by number.
enum class Condition : uint32_t { None, CoolTime, Weight, Buff, BuffAndWeight, RoomAndWeight };

// In a fight between players only while a round runs.
bool IsPlayUnderWay(bool alsoInTimeDungeons) {
    using enum projectvosk_enum::eBattleState;
    // Outside such fights the base contents count as under way, and a dungeon while it is being
    // played. The time dungeon flag counts only for callers that pass true, which UseNext does and
    // DrinkPotion and UseNextItem don't.
    if (!NetData::isPVPMode())
        return NetData::gameModeType == projectvosk_enum::eContentsType::eContentsType_Base ||
               NetData::m_CurrentDungeonPlayType == NetData::eDungeonPlayType::eDungeonPlayType_Playing ||
               (alsoInTimeDungeons && NetClientData::isTimeDungeonPlaying);
    const auto state = NetData::GetChangeBattleStateData().state_id;
    if (uint32_t(*NetData::gameModeType) == uint32_t(eContentsType::BattleArena))
        return state == eBattleState_RelayRound && ports::IsFighterVisible(ports::GetMainPlayer().cuid);
    return state == eBattleState_Round;
}

// The limit itself still passes: 500000 stands for a ratio of 0.5, so a bag at exactly half its
// weight counts as below.
bool IsWeightBelow(uint32_t millionths) { return NetData::InventoryWeightRatio() <= millionths / 1e6; }
bool HasBuffOfGroup(uint32_t group) {
    const Buffs* buffs = ports::MainPlayerBuffs();
    return buffs && std::ranges::any_of(*buffs, [=](const auto& each) {
               const Skill_AbilityTable* ability = each.second->m_Skill_AbilityTable;
               return ability && ability->BuffGroup == group;
           });
}

// A potion that gives more than is missing.
bool IsWasted(const Item_NormalTable& item) {
    using enum projectvosk_enum::eSkillAbilityType;
    const Skill_InfoTable* skill = item.ItemFunctionType == kCastsASkill
                                       ? GameCoreGroupLowData::GetSkillInfoByTid(item.ItemFunctionValue.Get(0))
                                       : nullptr;
    // all_of is true for an empty list, so without this exit a skill with no abilities would count
    // as wasted and its item would never be used.
    if (!skill || skill->CallAbility.empty()) return false;
    const ports::MainPlayer player = ports::GetMainPlayer();
    return std::ranges::all_of(skill->CallAbility, [&](uint32_t tid) {
        const Skill_AbilityTable* ability = GameCoreGroupLowData::GetSkillAbilityByTid(tid);
        if (!ability) return false;
        const auto isAmong = [type = ability->AbilityType](auto... types) { return ((type == types) || ...); };
        // Full enough when less is missing than the ability gives, or less than half the maximum
        // if it gives more than that. With most 1000 and a value of 300, 750 is full enough (250
        // missing) but 700 isn't. With a value of 800 the limit is 500, so at 600 the potion still
        // waits. Comparing now with most first keeps the unsigned subtraction from wrapping.
        const auto isMostlyFull = [&](uint32_t now, uint32_t most) {
            return now >= most || int64_t(most - now) < std::min<int64_t>(ability->AbilityValue.Get(0), most / 2);
        };
        if (isAmong(Heal_A, Heal_B, Heal_C, FixedHpIncDec, Potion_A, Potion_B, Potion_C, Potion_D))
            return isMostlyFull(player.hp, player.maxHp);
        return isAmong(FixedMpIncDec, Potion_E, Potion_F, Potion_G, Potion_H) && isMostlyFull(player.mp, player.maxMp);
    });
}

// When, by item: its pause begins only with the answer.
std::map<uint32_t, double> asked;
// UseNext and UseNextItem take true as the end of their round. An item asked for at 10.0 is left
// alone until 10.5, since its pause hasn't begun before the answer and the next cycle would ask
// again.
bool UseItem(uint32_t tid) {
    constexpr double kAnswers = 0.5;
    if (const auto last = asked.find(tid); last != asked.end() && Clock::Time() < last->second + kAnswers) return false;
    uint64_t target = 0;
    const Refusal refusal = UILogic::OnTryUseStackItem(tid, target, true);
    // What only waits, such as for the end of its pause, doesn't wait for longer.
    if (refusal.IsRefused() && refusal.tells != Refusal::Tells::AutomaticUseToo) return false;
    // Stamped before Passes, so a refusal that is meant for automatic use, too, comes up at most
    // once per half second for an item. Refusals that left above aren't stamped and are tried
    // again in the next cycle.
    asked[tid] = Clock::Time();
    return UILogic::Passes(refusal, true) && UILogic::UseStackItem(tid, 1, target);
}

// A skill with a pause that the player chose keeps to it; others wait until their effect has ended.
bool IsItsTime(const Skill_InfoTable& skill, uint64_t target) {
    const SkillTimerData* timer = SkillTimerDataSet::GetTimerData(skill.SkillID);
    if (timer && timer->makeTimeSetting) {
        // Without workInPVP the target counts as a monster, so the timer alone decides. With it, a
        // player as target skips the timer, and a target of type None holds the skill back.
        const eUnitType type = timer->workInPVP ? ports::GetUnit(target).type : eUnitType::Monster;
        return type == eUnitType::Player ||
               (type != eUnitType::None && !GameCoreManager::instance()->HasSkillTimerCoolTime(skill.SkillID));
    }
    const Buffs* buffs = ports::MainPlayerBuffs();
    return !buffs || std::ranges::none_of(*buffs, [&](const auto& each) {
        const Skill_AbilityTable* ability = each.second->m_Skill_AbilityTable;
        return ability && ability->SkillID == skill.SkillID;
    });
}

// Runs through all stages and characters.
class QuickSlotDriver : public Immortal<QuickSlotDriver> {
public:
    // Can be called again: the old routine is stopped by its name before a new one runs, otherwise
    // two loops would use items side by side.
    void Start() {
        asked.clear();
        StopRoutine("QuickSlotItemUse");
        Run(QuickSlotItemUse(), "QuickSlotItemUse");
    }

private:
    void Listen() override {
        const auto again = [] { CheckReservation(); };
        EventListner::RegisterListner(events::ChangePreset, {this, again});
        EventListner::RegisterListner(events::QuickSlotRegistUpdate, {this, again});
        EventListner::RegisterListner(events::NotiCharacterClassChange, {this, again});
        EventListner::RegisterListner(events::StageAreaUpdateCheck, {this, [](uint32_t) { CheckReservation(); }});
        EventListner::RegisterListner(events::UnitDeathByRedDot, {this, again});
        EventListner::RegisterListner(events::MainPlayerMPUpdate, {this, again});
        EventListner::RegisterListner(events::UpdateSoulSlot,
                                      {this, [] {
                                           EventListner::TriggerEvent(events::RefreshQuickslots);
                                           CheckReservation();
                                       }});
    }

    platform::Routine QuickSlotItemUse() {
        co_await platform::Seconds(kPause);
        for (;;) {
            const ports::MainPlayer player = ports::GetMainPlayer();
            if (GameCoreManager::instance()->IsReconnecting() || !ports::IsInGameActive() || !player.isUsable ||
                NetClientData::isTeleport()) {
                co_await platform::Seconds(kPause);
                continue;
            }
            // Both are taken in each round before anything is used. lastActive decides when the
            // player counts as idle, lastFree limits how long IsInSkill believes the Skill state.
            if (player.state != eUnitState::Idle) lastActive = Clock::Time();
            if (player.state != eUnitState::Skill) lastFree = Clock::Time();
            DrinkPotion();
            const double idle = GameCoreGroupLowData::ConfigNumber(config::SecondsUntilIdle);
            // Decided before the wait. An idle player's round goes to UseNextItem, which leaves
            // out skills and items that cast one, unless the setting keeps everything going.
            const bool isActive = SettingDataSet::GetSettingPanelData().battleData.alwaysUseQuickBuff ||
                                  Clock::Time() <= lastActive + idle;
            co_await platform::Seconds(kCycle);
            isActive ? UseNext() : UseNextItem();
        }
    }

    static void DrinkPotion() {
        const auto& potion = NetData::GetCurrentSettingHpPotion();
        if (IsPlayUnderWay(false) && !NetClientData::GetNotUseQuickSlotItemType() && potion &&
            NetData::IsHpAutoRecovery() && NetData::CheckHpAutoRecoveryGauge())
            UseItem(potion->tid);
    }

    static bool TryItem(const QuickSlotData& slot, bool alsoCasts) {
        const uint32_t tid = uint32_t(slot.IDData);
        const Item_NormalTable* item = GameCoreGroupLowData::GetItemNormalByTid(tid);
        // UseItem must stay last, because it stamps the item and sends the request; the tests
        // before it only read.
        return item && (alsoCasts || item->ItemFunctionType != kCastsASkill) && UIQuickSlotMgr::CanAutoUseCheck(tid) &&
               !IsWasted(*item) && UseItem(tid);
    }

    // The next skill would be refused, also after one that was used by hand. Its end may never be told.
    bool IsInSkill() const {
        // In seconds. If the last round outside the Skill state was at 20.0, the state blocks
        // until 25.0 and is then ignored until the player has left it.
        constexpr double kLongest = 5;
        return ports::GetMainPlayer().state == eUnitState::Skill && Clock::Time() < lastFree + kLongest;
    }
    bool UseSkill(const QuickSlotData& slot) {
        const Skill_InfoTable* skill = UIQuickSlotMgr::GetSkillInfoByQuickSlotInfo(uint32_t(slot.IDData));
        uint64_t target = 0;
        // The order matters: TryUseSkill fills in target, which IsItsTime then looks up. isCasting
        // and IsInSkill come first, so nothing else is checked while another skill is on its way.
        if (isCasting || IsInSkill() || !skill || !skill->QuickSlotAutoUse ||
            SkillLogic::TryUseSkill(skill->TID, target, true, false).IsRefused() || ports::GetMainPlayer().isInTown ||
            !IsItsTime(*skill, target))
            return false;
        isCasting = true;
        NetData::UseSkillByTid(skill->TID, target, {this, [this, id = skill->SkillID](const auto& reply) {
                                                        // Any reply frees the next cast, but only a good one
                                                        // uses up the reservation, and only if that still
                                                        // names this skill: another may have been reserved
                                                        // in the meantime.
                                                        isCasting = false;
                                                        if (reply && UIQuickSlotMgr::SameCheckReservationSkill(id))
                                                            UIQuickSlotMgr::ClearReservationSkill();
                                                    }});
        return true;
    }

    // The reserved skill first, then whatever is ready, in the order of the bars.
    void UseNext() {
        if (!IsPlayUnderWay(true)) return;
        const RecordList<QuickSlotData> slots = NetData::GetSortQuickSlotList();
        const auto isReserved = [](const auto& slot) {
            return slot->ItemType == QuickSlotType_Skill &&
                   UIQuickSlotMgr::SameCheckReservationSkill(uint32_t(slot->IDData));
        };
        // Its AutoType isn't asked for, since a tap reserved it. If it can't be used now, the
        // round goes on with the other slots.
        if (const auto reserved = std::ranges::find_if(slots, isReserved);
            reserved != slots.end() && UseSkill(**reserved))
            return;
        for (const auto& slot : slots) {
            if (!slot->IDData || !slot->AutoType) continue;
            if (slot->ItemType == QuickSlotType_Item &&
                (NetClientData::GetNotUseQuickSlotItemType() || TryItem(*slot, true)))
                return;
            if (slot->ItemType == QuickSlotType_Skill && UseSkill(*slot)) return;
        }
    }
    static void UseNextItem() {
        if (!IsPlayUnderWay(false) || NetClientData::GetNotUseQuickSlotItemType()) return;
        for (const auto& slot : NetData::GetQuickSlotListExceptAutoPotionSlotByType(QuickSlotType_Item))
            if (slot->IDData && slot->AutoType && TryItem(*slot, false)) return;
    }

    // What changed may have made the reserved skill impossible.
    static void CheckReservation() {
        if (!UIQuickSlotMgr::HasReservationSkill()) return;
        for (const auto& slot : NetData::GetSortQuickSlotList()) {
            const uint32_t id = uint32_t(slot->IDData);
            if (slot->ItemType != QuickSlotType_Skill || !UIQuickSlotMgr::SameCheckReservationSkill(id)) continue;
            const Skill_InfoTable* skill = UIQuickSlotMgr::GetSkillInfoByQuickSlotInfo(id);
            // A skill whose row can't be found counts as refused, so the reservation goes in both
            // cases. The first slot that carries it decides.
            if (!UILogic::Passes(skill ? SkillLogic::TryRegistSkill(skill->TID) : Refusal::With(said::SkillNotQueued)))
                UIQuickSlotMgr::ClearReservationSkill();
            return;
        }
        UIQuickSlotMgr::ClearReservationSkill();  // its slot has something else
    }

    double lastActive = 0, lastFree = 0;
    bool isCasting = false;  // and hasn't heard what came of it
};

platform::Bind start{ports::GameStarted, UIQuickSlotMgr::StartQuickSlotItemUse};

}  // namespace

void UIQuickSlotMgr::StartQuickSlotItemUse() { QuickSlotDriver::instance()->Start(); }

// Tests only the conditions in the item's row; a pause still running shows later as a refusal in
// UseItem, so CoolTime passes outright. A value list that is too short answers no instead of being
// read past its end. With condition 4 and values 800000 and 12, the item may be used while the
// weight ratio is at most 0.8 and no buff of group 12 is active.
bool UIQuickSlotMgr::CanAutoUseCheck(uint32_t itemTid) {
    const Item_NormalTable* item = GameCoreGroupLowData::GetItemNormalByTid(itemTid);
    if (!item) return false;
    const auto& values = item->QuickSlotAutoUseCondition;
    switch (Condition(item->QuickSlotAutoUse)) {
        case Condition::CoolTime:
            return true;
        case Condition::Weight:
            return values.size() >= 1 && IsWeightBelow(values[0]);
        case Condition::Buff:
            return values.size() >= 1 && !HasBuffOfGroup(values[0]);
        case Condition::BuffAndWeight:
            return values.size() >= 2 && IsWeightBelow(values[0]) && !HasBuffOfGroup(values[1]);
        case Condition::RoomAndWeight:
            return values.size() >= 3 && IsWeightBelow(values[0]) && NetData::GetRemainItemSlotCnt() >= values[1];
        default:
            return false;
    }
}
