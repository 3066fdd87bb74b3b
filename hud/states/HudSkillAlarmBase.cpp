/*
 * Shows the states that work on the main player as a row of icons that count down. The world
 * reports them through two ports; they become records under a key, and RefreshData drops the ended
 * ones, sorts the rest and refills the scroll list. Each slot runs its own countdown and asks for
 * a redraw at its end, which is how a state leaves the row without being removed from outside.
 */
#include "hud/states/HudSkillAlarmBase.h"

#include <algorithm>
#include <tuple>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "platform/ui/Motion.h"
#include "rules/texts/IconNames.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"

namespace {

const ui::LayoutFile layout{"HudSkillAlarmBase", R"(
    size  240x40
    left  0,0     Scroll~none 240x40
)"};
const ui::LayoutFile slotLayout{"HudSkillAlarmSlot", R"(
    size  38x38
    fill  0,0     skill
)"};

// By the kind of ability; smaller goes first.
uint32_t PriorityOf(uint32_t abilityKind) {
    enum : uint32_t {
        kStun = 1u << 17,
        kParalysis = 1u << 18,
        kTaunt = 1u << 19,
        kHold = 1u << 20,
        kSleep = 1u << 21,
        kSilence = 1u << 22,
        kSlow = 1u << 23,
        kBurn = 1u << 24,
        kBleeding = 1u << 25,
        kPoison = 1u << 26,
        kChill = 1u << 27,
        kMagicDefence = 1u << 29,
        kDisease = 1u << 30,
        kDefence = 1u << 31
    };
    // A kind's rank is the place of its group: burn gives 0, stun 1, slow 4. A kind in no group
    // gives 6, the length of the array, and so stands behind all others.
    constexpr uint32_t kInOrder[] = {kBurn | kBleeding | kPoison | kDisease,
                                     kStun | kParalysis | kTaunt | kSleep,
                                     kHold | kChill,
                                     kSilence,
                                     kSlow,
                                     kMagicDefence | kDefence};
    const auto found = std::ranges::find_if(kInOrder, [=](uint32_t kinds) { return kinds & abilityKind; });
    return uint32_t(found - kInOrder);
}

platform::Bind bindings[] = {
    {ports::AddSkillAlarm,
     [](uint64_t key, uint32_t abilityTid, float seconds, bool isNew) {
         // Without this part on a HUD the report is dropped.
         if (auto* alarm = FindHudPart<HudSkillAlarmBase>()) alarm->OnAddData(key, abilityTid, seconds, isNew);
     }},
    {ports::RemoveSkillAlarm,
     [](uint64_t key) {
         if (auto* alarm = FindHudPart<HudSkillAlarmBase>()) alarm->OnRemoveData(key);
     }},
};

}  // namespace

// The list may hand a used slot another record, so the pulse and the faded alpha of the last one
// are cleared before the new countdown starts.
void HudSkillAlarmSlot::OnInit(uint32_t abilityTid, platform::DateTime from, platform::DateTime to) {
    end = to;
    pulse.Stop();
    SetAlpha(1);
    skill.Set({.sprite = std::string(ResourcesLoader::GetSkillAbilityIconSprite(abilityTid)), .grade = 1});
    coolTime.Run(from, to);
}

void HudSkillAlarmSlot::Step(float rest, const std::string& text) {
    skill.SetWaiting(rest, text);
    if (rest <= 0) {
        // The pulse starts once, when the time left falls to the configured seconds; without the
        // IsRunning check each step would start it afresh.
        if (onEnd) onEnd();
    } else if (!pulse.IsRunning() && (end - ServerTime::Now()).TotalSeconds() <=
                                         GameCoreGroupLowData::GetConfigValue1_Tid(config::AlarmPulseSeconds)) {
        pulse = ui::FadeTo(this, 0.4f, 0.3).PingPong();
    }
}

void HudSkillAlarmBase::OnAddData(uint64_t key, uint32_t abilityTid, float seconds, bool isNewBuff) {
    const auto* ability = GameCoreGroupLowData::GetSkillAbilityByTid(abilityTid);
    // Unknown abilities and those not meant for the HUD never become a record.
    if (!ability || !ability->HUDNotiView) return;
    const platform::DateTime now = ServerTime::Now(), end = now.AddSeconds(seconds);
    const auto known = std::ranges::find(records, key, &Record::key);
    // A known key that is reported again without isNewBuff keeps its running time; only a new buff
    // under the same key starts over.
    if (known == records.end())
        records.push_back({key, abilityTid, PriorityOf(ability->AbilityKind), now, end});
    else if (isNewBuff)
        std::tie(known->abilityTid, known->start, known->end) = std::tuple(abilityTid, now, end);
    RefreshData();
}

void HudSkillAlarmBase::OnRemoveData(uint64_t key) {
    // A key that isn't there causes no redraw.
    if (std::erase_if(records, [key](const Record& record) { return record.key == key; })) RefreshData();
}

void HudSkillAlarmBase::RefreshData() {
    // A record whose end is exactly now counts as over, so the redraw asked for at a rest of zero
    // finds it gone.
    std::erase_if(records, [now = ServerTime::Now()](const Record& record) { return record.end <= now; });
    // The key decides between equal priorities, so the order doesn't depend on which was reported
    // first.
    std::ranges::sort(records, {}, [](const Record& record) { return std::pair(record.priority, record.key); });
    SetActive(!records.empty());
    // The callback looks records up by index, so after any change to them the list must get its
    // new count here.
    Scroll.SetScrollItems(
        int(records.size()),
        [this](int at, HudSkillAlarmSlot& slot) {
            const Record& record = records[size_t(at)];
            // Called from within the slot's own countdown step, so the redraw is put off instead
            // of refilling the slot in the middle of it.
            slot.onEnd = [this] { RedrawLater(); };
            slot.OnInit(record.abilityTid, record.start, record.end);
        },
        false);
}
