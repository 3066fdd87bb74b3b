// Numbers and words over those who are hit, as far as the player wants to see them.
#include <cmath>

#include "client/settings/SettingDataSet.h"
#include "core/ExpiringMap.h"
#include "gamedata/lookups/Locale.h"
#include "hud/units/UIDamage.h"
#include "hud/units/UIUnitNameUI.h"
#include "protocol/enum.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using enum UIDamage::Kind;

namespace {

void Show(uint64_t suid, const UIDamage::Show& what) {
    UnitBase* unit = CharacterMgr::GetUnit(suid);
    ui::Node* frame = UIMgr::GetUIUnitNameListParent();
    // Init has to follow at once, as FollowAll ends a view that has no unit. With the unit or the
    // frame gone, nothing is shown.
    if (unit && frame) frame->Add<UIDamage>("DamageUI")->Init(*unit, what);
}

// Two that follow closely stand above one another.
bool IsRaised(uint64_t suid) {
    constexpr double kClose = 0.7;
    static ExpiringMap<uint64_t> low, high;
    low.Expire();
    high.Expire();
    // Raised only if the last one stood low. Of three blows 0.3 seconds apart, the first goes into
    // `low`, the second finds it there and goes into `high`, and the third finds `low` empty and
    // stands low again.
    const bool isRaised = low.Has(suid);
    low.Remove(suid);
    high.Remove(suid);
    (isRaised ? high : low).Set(suid, kClose);
    return isRaised;
}

// `direction` is the ability's DamageDirectionType.
void ShowNormal(uint64_t suid, int64_t value, bool isCritical, uint8_t direction) {
    constexpr uint8_t kOnlyCritical = 6;
    constexpr UIDamage::Kind kKinds[] = {Damage, Damage, OverTime, Health, Mana, ManaLost};
    if (!direction || !value || direction > kOnlyCritical) return;
    UnitBase* hurt = direction <= 2 ? CharacterMgr::GetUnit(suid) : nullptr;
    // Comes before the setting is asked, so the name shows even when the player has turned the
    // numbers off.
    if (hurt && !hurt->isMainPlayer()) ShowNameOfHurt(*hurt);  // else it is the main player who was hurt
    // Must return before kKinds is used, which has entries for 0 to 5 only.
    if (direction == kOnlyCritical) {
        if (isCritical)
            Show(suid,
                 {.kind = CriticalMark, .text = std::string(GameCoreGroupLowData::GetLocaleByTid("Damage_Critical"))});
        return;
    }
    if (!SettingDataSet::GetSettingPanelData().battleData.isDamage) return;
    const bool springs = isCritical && direction == 1;
    // The sign is dropped; colour and place tell a loss from a gain.
    Show(suid, {.kind = kKinds[direction],
                .isCritical = springs,
                .isRaised = springs && IsRaised(suid),
                .text = std::to_string(std::abs(value))});
}

// One at a time for each unit.
void ShowJudge(uint64_t suid, int32_t judgement) {
    using enum projectvosk_enum::eJudgeType;
    constexpr const char* kWords[] = {nullptr,       "Damage_Miss",   "Damage_Resist",
                                      "Damage_Miss", "Damage_Immune", "Damage_Reflect"};
    // Keeps the index within kWords and away from its null entry at 0.
    if (judgement <= 0 || judgement >= int32_t(std::size(kWords))) return;
    if (!SettingDataSet::GetSettingPanelData().battleData.isAvoid) return;
    // End only marks and hides the old word, so the list of children doesn't change during this
    // loop.
    if (ui::Node* frame = UIMgr::GetUIUnitNameListParent())
        for (ui::Node* other : frame->Children())
            if (auto* shown = dynamic_cast<UIDamage*>(other); shown && shown->IsJudgementOf(suid)) shown->End();
    Show(suid, {.kind = Judgement, .text = std::string(GameCoreGroupLowData::GetLocaleByTid(kWords[judgement]))});
}

// Ties both functions to their ports while the program's globals are set up, so that the world can
// call them without knowing the HUD.
platform::Bind bindings[] = {{ports::ShowUnitDamage, ShowNormal}, {ports::ShowUnitJudgement, ShowJudge}};

}  // namespace
