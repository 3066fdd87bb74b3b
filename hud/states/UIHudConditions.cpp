/*
 * Lights the screen's edge for what happens to the main player. UpdateBuffAbnormal picks the worst
 * of the states that hold it and keeps its kind in abnormalConditionType; the alert for low life
 * and the congratulation both look at that field and stay off while it is set. Changes of life
 * only check the alert again, added buffs go through the whole choice.
 */
#include "hud/states/UIHudConditions.h"

#include <algorithm>

#include "client/model/character/Buffs.h"
#include "client/model/pvp/BattleState.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "platform/ui/Motion.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"

namespace {

// The worst first.
struct Abnormal {
    // Compared as a whole value, not bit by bit.
    uint32_t abilityKind;
    ui::Effect UIHudConditions::*effect;
};
// The order is the ranking that Worst goes by; moving an entry changes which effect wins.
constexpr Abnormal kAbnormals[] = {
    {131072, &UIHudConditions::stunEffect},   {262144, &UIHudConditions::paralysisEffect},
    {2097152, &UIHudConditions::sleepEffect}, {4194304, &UIHudConditions::silenceEffect},
    {1048576, &UIHudConditions::holdEffect},  {524288, &UIHudConditions::aggroEffect},
};

// Returns a pointer into kAbnormals, or null when no buff is listed there. A lower address means
// worse: with hold at index 4 and sleep at 2, sleep wins whatever the order of the buffs.
const Abnormal* Worst(const Buffs& buffs) {
    const Abnormal* worst = nullptr;
    for (const auto& [tid, buff] : buffs) {
        if (!buff->m_Skill_AbilityTable) continue;
        const auto* found =
            std::ranges::find(kAbnormals, buff->m_Skill_AbilityTable->AbilityKind, &Abnormal::abilityKind);
        if (found != std::end(kAbnormals) && (!worst || found < worst)) worst = found;
    }
    return worst;
}

const ui::LayoutFile layout{"UIHudConditions", R"(
    fill  0,0  stunEffect~hud.edge:gold
    fill  0,0  paralysisEffect~hud.edge:warn
    fill  0,0  sleepEffect~hud.edge:ink
    fill  0,0  silenceEffect~hud.edge:violet
    fill  0,0  holdEffect~hud.edge:mana
    fill  0,0  aggroEffect~hud.edge:bad
    fill  0,0  hpAlertEffect~hud.edge:bad
    fill  0,0  Fx_UI_Condition_GetItemCongratuation~hud.edge:gold
)"};

}  // namespace

void UIHudConditions::Wire() {
    SetPointerBlocked(true);
    // Every edge effect starts hidden and pulses only while shown.
    for (ui::Node* edge : Declared()) {
        edge->SetActive(false);
        ui::WhileShown(edge, [edge] { return ui::FadeTo(edge, 0.45f, 0.7).PingPong(); });
    }
    Listen(events::MainPlayerHpMpChanged, [this] { HPDyingEffectUpdate(); });
    Listen(events::BuffAddEventName, [this] { UpdateBuffAbnormal(); });
}

void UIHudConditions::Refresh(HUDType) {
    OffBroadCastHUDEffect();
    UpdateBuffAbnormal();
}
void UIHudConditions::Stop() { OffBroadCastHUDEffect(); }

void UIHudConditions::UpdateBuffAbnormal() {
    const Buffs* buffs = ports::MainPlayerBuffs();
    const Abnormal* worst = buffs ? Worst(*buffs) : nullptr;
    abnormalConditionType = worst ? worst->abilityKind : 0;
    // A state that sets in cuts a running congratulation short.
    if (worst) OffBroadCastHUDEffect();
    // Compares addresses, so the loop must go by reference. At most one effect stays on, and a
    // null worst switches all of them off.
    for (const Abnormal& each : kAbnormals) (this->*each.effect).SetActive(&each == worst);
    // Has to follow the new abnormalConditionType, which decides whether the alert may show.
    HPDyingEffectUpdate();
}

void UIHudConditions::HPDyingEffectUpdate() {
    const ports::MainPlayer player = ports::GetMainPlayer();
    const float danger = SettingDataSet::GetSettingPanelData().noticeData.hpDangerWarningValue;
    // The check of maxHp keeps the alert off when there is no life to measure, as 0 <= 0 would
    // hold. With a danger value of 0.25 and 1000 at most, 250 shows it and 251 doesn't.
    hpAlertEffect.SetActive(player.maxHp && !abnormalConditionType && ShowsHpAlert() &&
                            float(player.hp) <= danger * float(player.maxHp));
}

// In a contest not while one waits for one's turn, and not when the sound tells it.
bool UIHudConditions::ShowsHpAlert() const {
    // Outside a contest the mute setting plays no part.
    const ports::MainPlayer player = ports::GetMainPlayer();
    return !panel.isContest || (!SettingDataSet::GetSettingPanelData().noticeData.isHPDangerWarningMute &&
                                player.isUsable && ports::IsFighterVisible(player.cuid));
}

void UIHudConditions::ShowBroadCastHUDEffect(uint32_t seconds) {
    if (abnormalConditionType) return;
    // Also stops the timer of an earlier call, which would otherwise end this one too soon.
    OffBroadCastHUDEffect();
    Fx_UI_Condition_GetItemCongratuation.SetActive(true);
    ui::PlaySound(999990002);
    panel.After(seconds, "OffBroadCastHUDEffect", [this] { OffBroadCastHUDEffect(); });
}
// Ends it early or on time; harmless to repeat, so Refresh and Stop call it without asking whether
// one is running.
void UIHudConditions::OffBroadCastHUDEffect() {
    panel.StopRoutine("OffBroadCastHUDEffect");
    Fx_UI_Condition_GetItemCongratuation.SetActive(false);
}
