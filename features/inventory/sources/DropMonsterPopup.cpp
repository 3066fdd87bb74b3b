/*
 * Lists the monsters of a drop group together with the areas where they can be met, and takes the
 * player to the one that is pressed. MonstersOf joins drops, monsters, areas and stages into
 * pairs, and LateInit fills the rows from them. The location type decides what a press does: 6
 * asks how to travel, 9 opens the world map, and another value does nothing. The popup closes once
 * the journey has begun or the map is open, so a refusal leaves the list in place.
 */
#include "features/inventory/sources/DropMonsterPopup.h"

#include "features/inventory/sources/Ways.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Drop_LocationInfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/dungeons/WorldLands.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/WorldMap.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

class UIItemCollectionItemInfo;

static PanelFactory<DropMonsterPopup> factory;

// Makes one entry for each pair of monster and area, so a monster with three fitting areas takes
// three rows. The order is that of the tables, and repeated pairs are kept.
static std::vector<DropMonsterPopup::MonsterDropData> MonstersOf(uint32_t dropGroup) {
    std::vector<DropMonsterPopup::MonsterDropData> found;
    for (const Drop_LocationInfoTable* drop : Get_Drop_LocationInfos(dropGroup)) {
        const MonsterTable* monster = GetMonsterByTid(drop->MonsterID);
        if (!monster) continue;
        for (const uint32_t areaTid : monster->WorldMapArea) {
            const Stage_AreaTable* area = GetStageAreaInfo(areaTid);
            const Stage_InfoTable* stage = area ? GetStageInfoByTid(area->StageTID) : nullptr;
            // The area has to lie in a stage of the world map, name the monster in its own list
            // and have a teleport. The teleport is asked for even when the press will open the
            // map.
            if (stage && stage->WorldMapList && area->AppearMonsterList.Contains(monster->TID) &&
                GetTeleportInfoByTid(area->TeleportInfo))
                found.push_back({monster, area});
        }
    }
    return found;
}

void DropMonsterPopup::DropMonsterSlot::SetData(const MonsterDropData& data) {
    mosterIcon.SetSprite(data._Stage_AreaTable->IconPoint);
    Text_Name.Set(GetLocaleByTid(data._MonsterTable->Name));
    Text_Place.Set(GetLocaleByTid(data._Stage_AreaTable->AreaName));
}

void DropMonsterPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    Btn_Close.OnClick(ui::Sound::Close, [this] { Close(); });
}

void DropMonsterPopup::LateInit(uint8_t locationType, uint32_t dropGroup) {
    std::vector<MonsterDropData> monsters = MonstersOf(dropGroup);
    emptyText.SetActive(monsters.empty());
    // The callback holds its own copy of the list, because rows can be filled after LateInit has
    // returned. The press handler takes the area's pointer by value rather than data, which refers
    // into that copy.
    ScrollRect.SetScrollItems(int(monsters.size()), [this, monsters, locationType](int index, DropMonsterSlot& slot) {
        const MonsterDropData& data = monsters[size_t(index)];
        slot.SetData(data);
        slot.button.OnClick(ui::Sound::Press, [this, locationType, area = data._Stage_AreaTable] {
            if (locationType == 6) Travel(area->TeleportInfo);
            if (locationType == 9) ShowOnMap(*area);
        });
    });
}

void DropMonsterPopup::Travel(uint32_t teleportTid) {
    Ways::AskHow(teleportTid, {this, [this, teleportTid](eUITeleportMoveType how) {
                                   UITeleportHelper::OnUseTeleport(teleportTid, false, false, how,
                                                                   {this, [this](bool isOnItsWay) {
                                                                        // Without a journey both panels stay open, so the
                                                                        // player can pick another row.
                                                                        if (!isOnItsWay) return;
                                                                        UIMgr::Close<UIItemInfoPanel>();
                                                                        Close();
                                                                    }});
                               }});
}

// The land decides whether the player may go, but the map opens at the area itself. Say dungeon
// area 501 links to field area 120 in stage 12: PartOfWorld(12) is checked, and the map gets 501.
void DropMonsterPopup::ShowOnMap(const Stage_AreaTable& area) {
    const Stage_InfoTable* part = nullptr;
    if (AreaKind(area.AreaKind) == AreaKind::Dungeon)  // by the land where it begins
        if (const Stage_AreaTable* land = GetStageAreaInfo(area.WorldMapPointLinkage);
            land && AreaKind(land->AreaKind) == AreaKind::Field)
            part = Ways::PartOfWorld(land->StageTID);
    // Reached by areas that are no dungeon, and by dungeons whose link leads to no field on the
    // world map.
    if (!part) part = Ways::PartOfWorld(area.StageTID);
    if (!Ways::MayVisit(part)) return;
    UIMgr::OpenPanel<UIWorldMapPanel>(area.TID);
    UIMgr::Close<UIItemInfoPanel>();
    UIMgr::Close<UIItemCollectionItemInfo>();
    UIMgr::Close<UIItemCollectionPanel>();
    Close();
}
