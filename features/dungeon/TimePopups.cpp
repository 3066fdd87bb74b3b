/*
 * Runs the windows around dungeons with a time limit: choosing a floor and paying the way there,
 * looking at a floor's details, spending an item for more time, and telling what such an item
 * gives. Each window gets its ids through LateInit, looks up the dungeon row and then draws from
 * what it kept. Two of them refresh when items change, as prices and stocks depend on the bag.
 * Using a charge item waits for a reply, and the button stays off in the meantime.
 */
#include "features/dungeon/TimePopups.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/texts/RichNames.h"
#include "ui/actions/SocialActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIDungeonEntryPopUp> entryFactory;
static PanelFactory<UIDungeonChargePopUp> chargeFactory;
static PanelFactory<UIDungeonTimeChargePopup> itemFactory;
static PanelFactory<UIDungeonInfoPopUp> infoFactory;

// The parts carry the same names as the members of the slot in the header; a part renamed here has
// to be renamed there too.
static const ui::LayoutFile layout{"UIDungeonEntrySlot", R"(
    size       660x76  plate
    topleft    16,10   txtName~text.name 320x28
    topleft    16,42   txtPower~text.muted 320x24
    topright   180,10  txtLock~text.muted 150x28
    topright   180,42  txtCost~text.muted 150x24
    right      12,0    btnEntry~button.gold 150x44
)"};

// ---- floors

void UIDungeonEntrySlot::SetData(const WorldMapDungeonInfo& floor) {
    txtName.Set(floor.dungeonName + " " + floor.currentFloor);
    const uint32_t level = floor.stage->EntranceLevel.Get(0), power = floor.stage->EncourageFightingPower;
    const bool isLocked = NetData::GetCharInfoCurrentLevel() < level;
    txtLock.SetActive(isLocked);
    if (isLocked) txtLock.Set(GetLocaleFormatByTid("CommonUI_1636", level));
    // Red tells that the player is weaker than encouraged. It is advice: power has no say in
    // whether the button below can be pressed.
    txtPower.Set(Format(NetData::GetTotalComBatPower() < power ? "{0}: <color=red>{1:N0}</color>" : "{0}: {1:N0}",
                        GetLocaleByTid("CommonUI_1240"), power));
    const uint32_t way = floor.area->TeleportInfo;
    const Teleport_InfoTable* price = GetTeleportInfoByTid(way);
    // The way costs something just when its row names both an item and an amount. A row with
    // either at zero is free, while a missing row shows no cost but keeps the button off below.
    const bool costs = price && price->PriceItemID && price->PriceItemCount;
    txtCost.SetActive(costs);
    const uint64_t owned = costs ? NetData::GetStackableItemCount(price->PriceItemID) : 0;
    if (costs)
        txtCost.Set(Format(owned < price->PriceItemCount ? "{0} <color=red>{1:N0}</color>" : "{0} {1:N0}",
                           UILogic::StrRichItemName(price->PriceItemID), price->PriceItemCount));
    // Needs a known way, enough level and, if there is a price, enough of the item. With a price
    // of 5, owning 4 turns it off and owning 5 leaves it on.
    btnEntry.SetInteractable(price && !isLocked && (!costs || owned >= price->PriceItemCount));
    // Takes the way by value, since floor is just a reference for the length of this call. The
    // teleport sits in the callback given to the matching popup, so it does not start with the
    // press itself.
    btnEntry.OnClick(ui::Sound::Press, [this, way] {
        UILogic::ShowMatchingCancelPopup(GetLocaleByTid("DungeonEntranceSMG_0001"),
                                         {Life(), [way] { UITeleportHelper::OnUseTeleport(way, false, false); }});
    });
}

void UIDungeonEntryPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    btnClose.OnClick(ui::Sound::Close, [this] { Close(); });
    // Owned items decide whether a floor can be paid and the level decides whether it is locked,
    // so both redraw the slots.
    RefreshOn(events::ItemUpdate, events::LevelUp);
}
void UIDungeonEntryPopUp::LateInit(uint32_t dungeonTid) {
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByTid(dungeonTid);
    // An unknown dungeon yields an empty list and so takes the same way out as a dungeon without
    // floors. Past that check the pointer is known to be set, which the title relies on.
    floors = dungeon ? DungeonFloors::OfGroup(dungeon->DungeonGroup) : std::vector<WorldMapDungeonInfo>();
    if (floors.empty()) return Close();
    txtTitle.Set(GetLocaleByTid(dungeon->DungeonName));
}
void UIDungeonEntryPopUp::Refresh() {
    scrollList.SetScrollItems(
        int(floors.size()), [this](int at, UIDungeonEntrySlot& slot) { slot.SetData(floors[size_t(at)]); }, false);
}

void UIDungeonInfoPopUp::LateInit(uint32_t dungeonTid, uint32_t floor) {
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByTid(dungeonTid);
    dungeon ? ShowFloors(dungeon->DungeonGroup, floor) : Close();
}

// ---- more time

void UIDungeonChargePopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { Charge(); });
    RefreshOn(events::ItemUpdate);
}
void UIDungeonChargePopUp::LateInit(uint32_t dungeonTid) {
    dungeon = GetStageDungeonInfoByTid(dungeonTid);
    // Clears a request left from an earlier use of the window, which would otherwise keep the
    // button off.
    isAsking = false;
    Refresh();  // the button is there at once
}
// Rebuilds the list of owned charge items and mends the choice. If 12 was chosen out of 11 and 12
// and the last 12 is gone, the choice falls to 11; with nothing owned it becomes 0, and the button
// goes off. Zero entries in the row are skipped, and without a dungeon the list is empty.
void UIDungeonChargePopUp::Refresh() {
    std::vector<uint32_t> owned;
    for (const uint32_t item : dungeon ? dungeon->TimeChargeItemID : gamedata::List<uint32_t>())
        if (item && NetData::GetStackableItemCount(item) > 0) owned.push_back(item);
    if (std::ranges::find(owned, chosen) == owned.end()) chosen = owned.empty() ? 0 : owned.front();
    okBtn.SetInteractable(chosen && !isAsking);
    // The cells get their own copy of the list, because the local one ends with this call while
    // the scroll list keeps the function.
    scrollCharge.SetScrollItems(
        int(owned.size()),
        [this, owned](int at, InvenObject& cell) {
            const uint32_t item = owned[size_t(at)];
            cell.Init(InvenSlotData(item, NetData::GetStackableItemCount(item)), eInvenViewType::MyItem, item == chosen,
                      eSelectTextType::OnlySelectAndNotText);
            cell.OnClick(ui::Sound::Item, [this, item] {
                // Has to be set before Refresh(), which draws the selection from it and keeps it
                // as long as the item is owned.
                chosen = item;
                Refresh();
                UIMgr::OpenPanel<UIItemInfoPanel>(
                    ItemView::Owned(InvenSlotData(item, NetData::GetStackableItemCount(item)), OpenInfoPanelType::NONE,
                                    PanelOpenPosition::LEFT_MAIN));
            });
        },
        false);
}
// The button is on just while something is chosen, and a choice comes from the dungeon's own list,
// so dungeon is set here. One item is spent for each press. A good reply closes the window; a
// failed one clears isAsking and refreshes, so that the player can try again.
void UIDungeonChargePopUp::Charge() {
    isAsking = UILogic::UseStackItem(chosen, 1, dungeon->DungeonGroup, {this, [this](const auto& reply) {
                                                                            isAsking = false;
                                                                            reply ? Close() : Refresh();
                                                                        }});
    // Turns the button off while the request is under way, so a second press cannot spend another
    // item.
    Refresh();
}

void UIDungeonTimeChargePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    ConfirmButton.OnClick(ui::Sound::Press, [this] { Close(); });
    MoveDungeonButton.OnClick(ui::Sound::Press, [this] {
        Close();
        UIMgr::OpenPanel<UIDungeonPanel>();
    });
}
// Takes the dungeon group, where the other windows here take a TID. If no dungeon is found the
// window stays open with its texts empty.
void UIDungeonTimeChargePopup::LateInit(uint32_t dungeonGroup, uint32_t seconds) {
    const Stage_DungeonTable* dungeon = GetStageDungeonInfoByDungeonGroup(dungeonGroup);
    const auto name = dungeon ? GetLocaleByTid(dungeon->DungeonName) : std::string_view();
    TitleText.Set(dungeon ? GetLocaleFormatByTid("CommonUI_1648", name) : "");
    DungeonNameText.Set(name);
    ChargeTimeText.Set(dungeon ? GetLocaleFormatByTid("CommonUI_1649", seconds) : "");
}
