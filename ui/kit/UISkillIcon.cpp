/*
 * Draws the icon of a skill and, for the player's own, whether it can be used and how long it
 * cools down. Init and Init_View clear the icon and call Show; Init also sets isMine and listens
 * for events that redraw it or check the cooldown. Show builds a new face from the row that holds
 * now, while CoolTimeCheck drives the countdown. The slot variant takes its look from InitSlot and
 * passes a press to its frame and its callback.
 */
#include "ui/kit/UISkillIcon.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/items/InventoryItem.h"
#include "client/model/presets/Presets.h"
#include "client/settings/SkillTimers.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"
#include "rules/texts/IconNames.h"
#include "startup/core/CoolTimes.h"
#include "startup/core/GameCoreManager.h"

// The row that holds now, where it depends on what works on the player.
static const Skill_InfoTable* Shown(uint32_t tid) {
    const Skill_InfoTable* row = GameCoreGroupLowData::GetSkillInfoByTid(tid);
    // Null for an unknown tid; the row itself when its list of conditions is empty or starts with
    // 0.
    if (!row || row->ActivityCondition.empty() || !row->ActivityCondition[0]) return row;
    const Skill_InfoTable* active = SkillLogic::GetActiveSkillInfoBySkillIDNLevel(row->SkillID, row->SkillLevel);
    // Without an active row the one asked for still gives an icon.
    return active ? active : row;
}

UISkillIcon::UISkillIcon(Node* parent, const char* name) : Item(parent, name) {}

void UISkillIcon::Init(uint32_t tid, bool allOpen) {
    Clear();
    skillTid = tid;
    isMine = true;
    skillAllOpen = allOpen;
    // One icon may be given many skills in turn. It registers on the first Init only, or one event
    // would redraw it several times.
    if (!std::exchange(follows, true)) {
        const auto redraw = [this](auto&&...) {
            // The listeners outlast Clear and a later Init_View, so they check that the icon still
            // shows an own skill.
            if (isMine && skillTid) Show();
        };
        EventListner::RegisterListner(events::CoolTimeUpdate, {Life(), [this](uint32_t) { CoolTimeCheck(); }});
        EventListner::RegisterListner(events::PresetEvent, {Life(), redraw});
        EventListner::RegisterListner(events::RefreshSkillPanel, {Life(), redraw});
        EventListner::RegisterListner(events::BuffAddEventName, {Life(), redraw});
        EventListner::RegisterListner(events::SkillInfoUpdate, {Life(), redraw});
    }
    Show();
    CoolTimeCheck();
}
// isMine stays false after Clear, so nothing is marked unusable and no timer or cooldown shows.
void UISkillIcon::Init_View(uint32_t tid) {
    Clear();
    skillTid = tid;
    Show();
}
void UISkillIcon::Clear() {
    skillTid = 0;
    isMine = skillAllOpen = false;
    coolTime.Stop();
    Item::Clear();
}

void UISkillIcon::Show() {
    const Skill_InfoTable* row = Shown(skillTid);
    if (!row) return;
    ui::ItemFace face;
    face.sprite = ResourcesLoader::GetSkillIconSprite(row->TID);
    face.grade = row->SkillGrade;
    if (row->SkillLevel) face.level = "Lv." + std::to_string(row->SkillLevel);
    // True when no row of the same skill has a greater level than this one.
    face.highest = std::ranges::none_of(GameCoreGroupLowData::GetSkillInfoByskillID(row->SkillID),
                                        [row](const auto* each) { return each->SkillLevel > row->SkillLevel; });
    face.unusable = isMine && !skillAllOpen && !UseableCheck(*row);
    if (isMine && SkillTimerDataSet::CheckTimerSet(row->SkillID)) face.kind = "timer";
    // The face is new, so the running countdown is carried over; a redraw would blank it
    // otherwise.
    face.waiting = Face().waiting;
    face.countdown = Face().countdown;
    Set(std::move(face));
}

void UISkillIcon::CoolTimeCheck() {
    const Skill_InfoTable* row = isMine ? Shown(skillTid) : nullptr;
    if (!row || !row->CoolTimeGroup) return;
    const auto running = GameCoreManager::instance()->GetCoolTimeData(row->CoolTimeGroup);
    // An end that has passed stops the countdown instead of starting one with nothing left.
    if (running.EndDT > ServerTime::Now())
        coolTime.Run(running.StartDT, running.EndDT);
    else
        coolTime.Stop();
}

bool UISkillIcon::UseableCheck(const Skill_InfoTable& skill) {
    // Every bit of the player's class must be in the skill's mask: class 4 passes with mask 6,
    // class 8 does not.
    if ((NetData::GetMyClassType() & ~skill.UseConditionClass) || !SkillLogic::SuitsWeapon(skill)) return false;
    return SkillLogic::IsPolymorphPetSkillBySkillTid(skill.TID) ? SkillLogic::EquipSoulSkillBySkillTid(skill.TID)
                                                                : NetData::HasSkill(skill.SkillID);
}

void UISlotSkillIcon::InitSlot(uint32_t tid, Look look, ui::Callback<void()> slotClickCb) {
    // Takes the row of the tid as given, not the one Shown might pick. An unknown tid leaves the
    // old face and callback in place.
    const Skill_InfoTable* row = GameCoreGroupLowData::GetSkillInfoByTid(tid);
    if (!row) return;
    ui::ItemFace face{.sprite = std::string(ResourcesLoader::GetSkillIconSprite(tid))};
    if (look.withGrade) face.grade = row->SkillGrade;
    if (look.withLevel && row->SkillLevel) face.level = "Lv." + std::to_string(row->SkillLevel);
    if (look.hasTimer) face.kind = "timer";
    Set(std::move(face));
    clicked = std::move(slotClickCb);
}

void UISlotSkillIcon::SlotCallBackEvent() {
    // The request goes out only if TryRequest agrees; the callback below is called either way.
    if (SlotFrame() && SlotFrame()->TryRequest()) SlotFrame()->SlotRequest();
    if (clicked) clicked();
}
