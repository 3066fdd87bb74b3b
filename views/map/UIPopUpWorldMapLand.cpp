/*
 * Lists the residents of the village chosen on the world map and sends the player to one of them.
 * LateInit takes the village from the open map panel, gathers its residents and marks the wanted
 * one; Refresh draws the rows and unlocks the two buttons while someone is chosen. Both buttons
 * end in Go, which differs only in walking or teleporting.
 */
#include "views/map/UIPopUpWorldMapLand.h"

#include <algorithm>

#include "client/model/contents/ContentsMode.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/map/UIWorldMapPanel.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIPopUpWorldMapLand> factory;

void UIPopUpWorldMapLand::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::None;
    isLateInitializingClose = true;  // when there is nothing to show
    placeNameText.SetRole(Role::Title);
    immediMoveButton.SetRole(Role::Primary);
    autoMoveButton.OnClick(ui::Sound::Press, [this] { Go(true); });
    immediMoveButton.OnClick(ui::Sound::Press, [this] { Go(false); });
}

void UIPopUpWorldMapLand::LateInit(uint32_t npcTid) {
    const UIWorldMapPanel* map = UIMgr::GetPanel<UIWorldMapPanel>();
    const LandSlotInfo* land = map ? map->SelectedLand() : nullptr;
    // The village isn't passed in, so the world map must be open and have its land selected before
    // this panel opens.
    if (!land || land->Kind() != AreaKind::Village) return Close();
    placeNameText.Set(GetLocaleByTid(land->table->AreaName));
    residents.clear();
    // Residents without a row are left out, so each pointer in the list can be followed without a
    // test.
    for (const uint32_t tid : land->appearList)
        if (const auto* row = GameCoreGroupLowData::GetNpcInfoByTid(tid)) residents.push_back(row);
    const auto wanted = std::ranges::find(residents, npcTid, &Npc_InfoTable::TID);
    // A resident who isn't in this village counts as none chosen, and the list then starts at its
    // top.
    m_selectNpcTid = wanted == residents.end() ? 0 : npcTid;
    Refresh();
    listScroll.ScrollTo(m_selectNpcTid ? int(wanted - residents.begin()) : 0);
}

// Its picture has a brighter one, which ends in "_1" and stands in the table.
static std::string_view PictureOf(const Npc_InfoTable& npc, bool isSelected) {
    const std::string_view bright = npc.NpcIcon;
    // For a resident who isn't selected, "elf_1" becomes "elf". A name without the ending is used
    // as it is in both states.
    const size_t end = bright.rfind("_1");
    return isSelected || end == std::string_view::npos ? bright : bright.substr(0, end);
}

void UIPopUpWorldMapLand::Refresh() {
    listScroll.SetScrollItems(
        int(residents.size()),
        [this](int index, UIPopUpWorldMapLandSlot& slot) {
            const Npc_InfoTable& npc = *residents[size_t(index)];
            const bool isSelected = npc.TID == m_selectNpcTid;
            slot.residentIcon.SetSprite(PictureOf(npc, isSelected));
            slot.residentNameText.Set(GetLocaleByTid(npc.NpcTitle));
            slot.selectFrame.SetActive(isSelected);
            slot.slotButton.OnClick(ui::Sound::Tab, [this, tid = npc.TID] {
                // A second click on the same row lets go of it. Refresh then redraws the frames
                // and locks both buttons.
                m_selectNpcTid = tid == m_selectNpcTid ? 0 : tid;
                Refresh();
            });
        },
        false);
    autoMoveButton.SetInteractable(m_selectNpcTid);
    immediMoveButton.SetInteractable(m_selectNpcTid);
}

void UIPopUpWorldMapLand::Go(bool onFoot) {
    const auto* npc = GameCoreGroupLowData::GetNpcInfoByTid(m_selectNpcTid);
    // With nobody chosen there is no row, and nothing happens.
    if (!npc) return;
    if (NetData::isDungeonMode()) return UIMgr::Refuse(said::NotInDungeon);
    using enum eUITeleportMoveType;
    // On foot both flags are false and the way is AutoMove; otherwise both are true and it is
    // Teleport. The world map stays open unless the answer says the player is on the way.
    UITeleportHelper::OnUseTeleport(npc->TeleportID, !onFoot, !onFoot, onFoot ? AutoMove : Teleport,
                                    {this, [](bool isOnItsWay) {
                                         if (isOnItsWay) UIMgr::Close<UIWorldMapPanel>();
                                     }});
}
