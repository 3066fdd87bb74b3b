// Talks with people, pets, name plates and what hangs over a unit.
#include "ui/framework/actions/QuestActions.h"
#include "world/models/UnitModelCtrl.h"
#include "world/people/PetBase.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitBase.h"

void UnitBase::OnFindNPCEvent(UnitBase&) {}
void UnitBase::ActivateNpcEvent(eNpcUnitEventType event) {
    if (event == eNpcUnitEventType::Talk && npc && GameInfoBase::InGameActive()) UIQuestHelper::TalkToQuestNpc(cid);
}
void UnitBase::OnActivateReservationNPCEvent() {}
void UnitBase::OnClearReservationNPCEvent() {}
void UnitBase::FirstTutorialTalk() {}
void UnitBase::UpdateAreaData() {}

void UnitBase::ShowPet() {}
void UnitBase::ShowOffPet() {
    if (pet) pet->Clear();
}
void UnitBase::SetViewPet(bool on) {
    if (pet) pet->EnablePet(on);
}

void UnitBase::ShowBuffEffect() {
    for (const auto& ability : info->AddAbilitys)
        if (ability) buffs.AddBuff(ability->AbilityOID, ability->SkillAbilityTid, ability->DurationMilliSec, 0, false);
}

void UnitBase::SetQuestMonsterFxEffect() {}
void UnitBase::ReleaseFxQuestEffect() {}

void UnitBase::BattlewaitVisible(bool on) {
    if (model) model->PvPModelShow(on);
}
void UnitBase::OnPVPUnitViewSetting() {}

void UnitBase::SetShowNaming(bool on) { isNamed = on; }
void UnitBase::OnRefreshUnitNameUI(eUnitNameRefreshType) {}
