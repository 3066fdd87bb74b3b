/*
 * Holds the page chosen on each bar and the one skill that waits to be used, and finds the table
 * row of a skill. After a login the pages are read back from the character's own preferences and a
 * reservation is dropped, so neither is carried over from the character before. Each change of the
 * reservation fires ReservationSkillUpdate, on which the slots redraw.
 */
#include "hud/quickslots/UIQuickSlotMgr.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/time/ServerTime.h"
#include "core/PlayerPrefsData.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/storage/StoredSettings.h"
#include "rules/skills/SkillChecks.h"
#include "ui/message/Messages.h"

namespace {

using UIQuickSlotMgr::QuickSlotData;

struct Reservation {
    QuickSlotData slot;
    platform::DateTime since;
};
ModelValue<std::optional<Reservation>> reservation;

std::string KeyOfPages() {
    return PlayerPrefsData::MakePrefebsKeyword("QuickSlotPageIndex_" + std::to_string(NetData::GetCharInfoCuid()));
}

LoginHook pages{LoginHook::After, [](auto&) {
                    std::vector<int32_t> stored;
                    PlayerPrefsData::GetPrefabUtilityData(KeyOfPages(), stored);
                    // A shorter list is filled up with zeros, so both entries below exist; a list
                    // {2} gives page 2 in the middle and page 0 on the right.
                    stored.resize(std::max<size_t>(stored.size(), 2));
                    UIQuickSlotMgr::middleSelectedPage = stored[0];
                    UIQuickSlotMgr::rightSelectedPage = stored[1];
                }};
LoginHook forget{LoginHook::After, [](auto&) { UIQuickSlotMgr::ClearReservationSkill(); }};

}  // namespace

void UIQuickSlotMgr::SaveQuickSlotIndex(int32_t middlePage, int32_t rightPage) {
    middleSelectedPage = middlePage;
    rightSelectedPage = rightPage;
    // Middle first, then right: the login hook reads them back by place.
    PlayerPrefsData::SetPrefabUtilityData(KeyOfPages(), std::vector<int32_t>{middlePage, rightPage});
    platform::StoredSettings::Save();
}

void UIQuickSlotMgr::SetReservationSkill(const QuickSlotData& slot) {
    // Reserving the same skill again keeps the first time, else repeated taps would keep putting
    // off the moment from which it can be cancelled.
    if (SameCheckReservationSkill(uint32_t(slot.IDData))) return;
    reservation = Reservation{slot, ServerTime::Now()};
    EventListner::TriggerEvent(events::ReservationSkillUpdate);
}
void UIQuickSlotMgr::ClearReservationSkill() {
    reservation = std::nullopt;
    EventListner::TriggerEvent(events::ReservationSkillUpdate);
}
bool UIQuickSlotMgr::HasReservationSkill() { return reservation->has_value(); }
bool UIQuickSlotMgr::SameCheckReservationSkill(uint32_t skillId) {
    return *reservation && uint32_t((*reservation)->slot.IDData) == skillId;
}
bool UIQuickSlotMgr::CheckReservationCancel() {
    return *reservation &&
           (*reservation)
                   ->since.AddMilliseconds(GameCoreGroupLowData::ConfigNumber(config::ReservationCancelMilliseconds)) <=
               ServerTime::Now();
}

// What the character learned itself goes first, at its learned level. Only then are the equipped
// souls searched, where the first row with this SkillID wins.
const Skill_InfoTable* UIQuickSlotMgr::GetSkillInfoByQuickSlotInfo(uint32_t skillId) {
    if (const NetData::CharacterSkillData* learned = NetData::GetSkillInfo(skillId))
        return SkillLogic::GetSkillInfoBySkillIDNLevel(skillId, learned->SkillLevel);
    // The souls' list holds row ids, not skill ids, so each row is fetched before its SkillID can
    // be compared.
    for (const uint32_t tid : SkillLogic::GetEquipSoulSkillList())
        if (const Skill_InfoTable* lent = GameCoreGroupLowData::GetSkillInfoByTid(tid);
            lent && lent->SkillID == skillId)
            return lent;
    return nullptr;
}
