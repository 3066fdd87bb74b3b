/*
 * Looks twice a second where the main player stands and tells listeners the id of its area when
 * that differs from the last one told.
 */
#include "world/map/MapLoadStageArea.h"

#include "client/model/character/CharInfo.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "world/map/InGameMapMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

void MapLoadStageArea::Start() {
    End();
    routine = ParentScp->Run(Watch());
}

void MapLoadStageArea::End() { routine.Stop(); }

// An area is looked up only after the player has crossed a whole metre.
platform::Routine MapLoadStageArea::Watch() {
    constexpr int kNowhere = 1234567;
    int x = kNowhere, z = kNowhere;
    // Differs from 0, the id told for no area, so that the first result is told even when the
    // player stands in none.
    uint32_t told = ~0u;
    for (;;) {
        co_await platform::Seconds(0.5);
        if (!isUsePossibleCharacterInfo()) continue;
        const platform::Vector3 at = CharacterMgr::m_MainPlayer->Position();
        // The cast cuts towards 0: going from 3.2 to 3.9 is no change, from 3.9 to 4.1 is one.
        if (int(at.x) == x && int(at.z) == z) continue;
        x = int(at.x);
        z = int(at.z);
        const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
        const uint32_t tid = area ? area->TID : 0;
        if (tid == told) continue;
        told = tid;
        EventListner::TriggerEvent(events::StageAreaUpdateCheck, tid);
    }
}

// Tells the area again on request, changed or not, but stays silent where there is none.
void InGameMapMgr::OnCallStageAreaUpdateCheckEvent() {
    if (const Stage_AreaTable* area = GetStageAreaInfoByMainPlayer())
        EventListner::TriggerEvent(events::StageAreaUpdateCheck, area->TID);
}
