/*
 * Lists the people who sell something and opens the world map at the one who is pressed. LateInit
 * chooses the title by location type, looks the sellers up by the given value and drops those the
 * map can't show. GoTo asks Ways first, so a refusal leaves the popup open.
 */
#include "features/inventory/sources/NpcListPopup.h"

#include "features/inventory/sources/Ways.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "ui/doors/WorldMap.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<NpcListPopup> factory;

// An NPC without an area passes on the stage alone; one with an area passes only if that area
// belongs to the same stage.
static bool IsOnWorldMap(const Npc_InfoTable& npc) {
    const Stage_InfoTable* stage = GetStageInfoByTid(npc.EntranceStage);
    const Stage_AreaTable* area = GetStageAreaInfo(npc.EntranceArea);
    return stage && stage->WorldMapList && (!area || area->StageTID == stage->TID);
}

void NpcListPopup::LateInit(uint8_t locationType, uint32_t value) {
    const std::string_view title = locationType == 11  ? GetLocaleByTid("GetLoocationTitle_003")
                                   : locationType == 8 ? GetLocaleByTid("GetLoocationTitle_002")
                                                       : "";
    // Stands in for other location types and for a title whose text came back empty.
    titleText.Set(title.empty() ? GetLocaleByTid("CommonUI_0179") : title);
    constexpr int kSells = 1;
    std::vector<const Npc_InfoTable*> people = GetNpcInfoByNpcTypAndFunctionValue(kSells, value);
    std::erase_if(people, [](const Npc_InfoTable* npc) { return !IsOnWorldMap(*npc); });
    emptyText.SetActive(people.empty());
    // The rows hold a copy of the list, while npc refers to the table row behind the pointer, so
    // the press handler doesn't depend on that copy.
    scroll.SetScrollItems(int(people.size()), [this, people](int index, Slot& slot) {
        const Npc_InfoTable& npc = *people[size_t(index)];
        const Stage_AreaTable* area = GetStageAreaInfo(npc.EntranceArea);
        slot.Icon.SetSprite(npc.NpcIcon);
        slot.Text_Name.Set(GetLocaleByTid(npc.NpcTitle));
        // IsOnWorldMap lets people without an area through, so the place may be blank.
        slot.Text_Place.Set(area ? GetLocaleByTid(area->AreaName) : "");
        slot.button.OnClick(ui::Sound::Press, [this, &npc] { GoTo(npc); });
    });
}

void NpcListPopup::GoTo(const Npc_InfoTable& npc) {
    if (!Ways::MayVisit(Ways::PartOfWorld(npc.EntranceStage))) return;
    UIMgr::OpenPanel<UIWorldMapPanel>(npc.EntranceStage, npc.TID);
    UIMgr::Close<UIItemInfoPanel>();
    Close();
}
