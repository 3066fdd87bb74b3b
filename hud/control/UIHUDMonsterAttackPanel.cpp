/*
 * Follows the monster that the main player attacks or has selected, and shows its name and life.
 * Follow chooses the unit and starts a timer, whose OnRefreshDynamicData redraws the bars and goes
 * back to Follow when the unit is gone. The thin bar trails behind the main one by a tween.
 */
#include "hud/control/UIHUDMonsterAttackPanel.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/MonsterTable.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

const ui::LayoutFile layout{"UIHUDMonsterAttackPanel", R"(
    size        340x74  plate
    top         0,8     row 6  BossTitleName~text.small MonsterName
    bottom      0,18    HpBar 312x16
    bottom      0,10    HpBarLerp~gauge.thin 312x5
    top-right   6,6     CloseButton@22
)"};

}  // namespace

void UIHUDMonsterAttackPanel::Wire() {
    CloseButton.OnClick(ui::Sound::Close, [] {
        // Clears the targets instead of hiding the panel; it goes when Follow finds no target
        // left.
        if (UnitBase* player = CharacterMgr::m_MainPlayer.Get()) player->AllTargetClear(0);
    });
    RedrawOn(events::SetTargetUpdate, events::DeleteUnitEvent, events::UnitReady);
}
void UIHUDMonsterAttackPanel::Stop() { panel.StopRoutine("MonsterAttack"); }

void UIHUDMonsterAttackPanel::Follow() {
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    UnitBase* target = player ? player->GetAttackTargetUnit() : nullptr;
    if (player && !target) target = player->GetTargetUnit();
    // A unit without monster data, such as a player, hides the panel like no target at all.
    const MonsterTable* monster = target && target->Usable() ? target->GetMonsterData() : nullptr;
    SetActive(monster);
    panel.StopRoutine("MonsterAttack");
    if (!monster) {
        CurrentUnit = nullptr;
        return;
    }
    BossTitleName.SetActive(target->IsBossMonster() && !monster->Title.empty() && monster->Title != "0");
    BossTitleName.Set(platform::Format("[{0}]", GameCoreGroupLowData::GetLocaleByTid(monster->Title)));
    MonsterName.Set(target->GetMonsterName());
    // The new unit is stored here because the refresh in the next line reads CurrentUnit.
    const bool isOther = std::exchange(CurrentUnit, target).Get() != target;
    OnRefreshDynamicData();
    // For another monster the trail jumps to its life, stopping any tween the refresh has just
    // begun; otherwise it would slide there from the former monster's.
    if (isOther) {
        trail.Stop();
        HpBarLerp.Set(HpBar.Share());
    }
    panel.Every(0.2, "MonsterAttack", [this] { OnRefreshDynamicData(); });
}

void UIHUDMonsterAttackPanel::OnRefreshDynamicData() {
    // This can't go round in circles: Follow calls back only with a target that it has found
    // usable.
    if (!CurrentUnit || !CurrentUnit->Usable()) return Follow();
    HpBar.Set(CurrentUnit->GetCurrentHp(), CurrentUnit->GetCurrentMaxHp());
    // A running trail is left to finish. If life falls from 1.0 to 0.6 and then 0.4, the trail
    // reaches 0.6 first, and a later tick starts it towards 0.4.
    if (HpBar.Share() == HpBarLerp.Share() || trail.IsRunning()) return;
    trail = platform::Tween::Number(Life(), HpBarLerp.Share(), HpBar.Share(), 1,
                                    [this](float share) { HpBarLerp.Set(share); });
}
