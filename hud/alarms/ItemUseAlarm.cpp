/*
 * Puts up a small HUD card for one owned kind at a time and steps through the kinds until none is
 * left. Coming back to the field decides whether an offer is due; TryShowPopup then opens the
 * panel, LateInit picks the kind, and Close moves on to the next one or really closes. isDue and
 * turnedDown live outside the panel, so they outlast it between two openings.
 */
#include "hud/alarms/ItemUseAlarm.h"

#include <set>

#include "client/model/Login.h"
#include "client/model/Model.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "hud/alarms/NewEquipmentAlarm.h"
#include "hud/menu/HudPopups.h"
#include "platform/text/Format.h"
#include "rules/items/ItemUse.h"
#include "ui/actions/UseItem.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/HudPorts.h"

using namespace GameCoreGroupLowData;

namespace {

const ui::LayoutFile layout{"ItemUseAlarm", R"(
    size   0x0
    right  16,-14  card
)"};
const ui::LayoutFile cardLayout{"ItemUseAlarm.card", R"(
    size         380x116  plate
    topleft      14,14    invenObj @64
    topleft      92,6     itemNameText~hud.text 246x28
    topleft      92,34    row 6  haveCntLocaleText~hud.line haveCntText~hud.text
    bottomright  12,12    confirmBtn~button.gold 130x36
    topright     6,6      closeBtn~close
)"};
PanelFactory<ItemUseAlarm> factory;

ModelValue<bool> isDue;
ModelValue<std::set<uint32_t>> turnedDown;

// The first kind to offer; 0 for none.
uint32_t FindOffer() {
    for (const auto& owned : NetData::GetItemDatas()) {
        if (!owned->Cnt || turnedDown->contains(owned->Tid)) continue;
        const Item_NormalTable* row = GetItemNormalByTid(owned->Tid);
        if (row && row->AutoOpen && !ItemHelper::ReturnItemUseable(owned->Tid).IsRefused()) return owned->Tid;
    }
    return 0;
}

// Only a return clears what was turned down. While the gear card is open nothing is opened here,
// as that card calls TryShowPopup itself when it runs out.
platform::Bind entered{ports::EnteredField, [](bool isBack) {
                           if (isBack) {
                               turnedDown->clear();
                               isDue = FindOffer() != 0;
                           }
                           if (!UIMgr::isOpenPanel<NewEquipmentAlarm>()) ItemUseAlarm::TryShowPopup();
                       }};

}  // namespace

void ItemUseAlarm::TryShowPopup() {
    // Looks again instead of relying on isDue alone, since the goods may have changed since the
    // field was entered.
    if (isDue && !TutorialMgr::instance()->IsActive() && !UIMgr::isOpenPanel<ItemUseAlarm>() && FindOffer())
        UIMgr::OpenPanel<ItemUseAlarm>();
}

void ItemUseAlarm::StandAside() {
    if (!UIMgr::isOpenPanel<ItemUseAlarm>()) return;
    // LateInit cleared it, so without this the card couldn't come back. The base's Close is called
    // by name because the override would count the kind as turned down.
    isDue = true;
    UIMgr::GetPanel<ItemUseAlarm>()->UIBasePanel::Close();
}

void ItemUseAlarm::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = isDefaultOpenPanel = isMutePrevButton = true;
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });  // in the card
    confirmBtn.OnClick(ui::Sound::Press, [this] { Use(); });
    Listen(events::ItemUpdate, [this](uint32_t tid) {
        // At a count of zero Close goes on to the next kind, if there is one.
        if (tid == itemTid) NetData::GetStackableItemCount(tid) ? Refresh() : Close();
    });
}

void ItemUseAlarm::LateInit() {
    isDue = false;
    itemTid = FindOffer();
    if (!itemTid) return UIBasePanel::Close();
    CountAsUnfolded(card, {this, [this] { Close(); }});
}

void ItemUseAlarm::Refresh() {
    const Item_InfoTable* row = GetItemInfoByTid(itemTid);
    if (!row) return;
    invenObj.Init_View(itemTid, 1);
    itemNameText.Set(GetLocaleByTid(row->ItemName));
    itemNameText.OnColorChangerByGrade(row->ItemGrade);
    haveCntText.Set(platform::Format("{0:N0}", NetData::GetStackableItemCount(itemTid)));
}

// Boxes ask first how many; that is as good as done.
void ItemUseAlarm::Use() {
    confirmBtn.SetInteractable(false);
    const auto onReply = [this, used = itemTid](const auto& reply) {
        confirmBtn.SetInteractable(true);
        // The update may arrive before the reply: when the last of kind 1 is used, the card may
        // already show kind 2, which this reply mustn't turn down.
        if (!reply.error && used == itemTid) Close();
    };
    UILogic::OnTypeActionUse(itemTid, 1, ports::GetMainPlayer().actorId, {this, onReply});
}

void ItemUseAlarm::Close(float delayTime) {
    // During a tutorial the panel closes without counting the kind as turned down.
    if (itemTid && !TutorialMgr::instance()->IsActive()) {
        turnedDown->insert(itemTid);
        itemTid = FindOffer();
        if (itemTid) return Refresh();
    }
    UIBasePanel::Close(delayTime);
}
