/*
 * Fills an item's cell from slot data and keeps an owned one up to date. Init clears the cell,
 * stores the data, starts listening if the item is the player's own, and builds the face. Later
 * events go through RefreshData, which reads the count or enchant again and builds the face anew.
 * That drops the chosen state, so callers put it back with SetSelect. The cool-down runs beside
 * this: CoolTimeCheck starts or stops the countdown, whose ticks change just the waiting part of
 * the face.
 */
#include "ui/kit/InvenObject.h"

#include <algorithm>

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "rules/items/ItemUse.h"
#include "startup/core/CoolTimes.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/panel/UIMgr.h"

using enum eInvenItemType;
using GameCoreGroupLowData::GetLocaleByTid;
using ItemHelper::IsWorn;

// What may change whether things can be used.
static const Event<> kMayUse[] = {events::LevelUp, events::LevelDown, events::OnNotiLevelUp};

InvenObject::InvenObject(Node* parent, const char* name) : Item(parent, name) {}

// Clear comes first, so that a cell reused by a list brings over no count, click or choice. Clicks
// and AddMinusCnt therefore belong after Init, not before it.
void InvenObject::Init(const InvenSlotData& item, eInvenViewType as, bool isSelect, eSelectTextType text) {
    Clear();
    data = item;
    view = as;
    selectText = text;
    if (IsOwn()) Follow();
    Show();
    if (isSelect) SetSelect(true, text);
    CoolTimeCheck();
}

// The listeners stay registered, as follows isn't reset; they do nothing while data is empty.
void InvenObject::Clear() {
    data.reset();
    view = eInvenViewType::None;
    selectText = eSelectTextType::Default;
    minusCount = 0;
    coolTime.Stop();
    ClearClick();
    UIMgr::ClearReddotObject(this);
    Item::Clear();
}

// A choice overwrites the note, so taking it back has to ask FaceOfOwned again why an own item
// can't be used. Other items are left with an empty note.
void InvenObject::SetSelect(bool on, eSelectTextType text) {
    selectText = text;
    ui::ItemFace face = Face();
    face.chosen = on;
    if (data && on) {
        face.note = SelectText();
    } else if (data) {
        face.note = view == eInvenViewType::MyItem && face.unusable ? ui::FaceOfOwned(*data).note : std::string();
    }
    Set(std::move(face));
}

std::string InvenObject::SelectText() const {
    if (Face().barred) return {};
    switch (selectText) {
        case eSelectTextType::OnlySelectAndNotText:
            return {};
        case eSelectTextType::OnlySelect:
            return std::string(GetLocaleByTid("CommonUI_0578"));
        case eSelectTextType::Regist:
            return std::string(GetLocaleByTid("CommonUI_1339"));
        case eSelectTextType::UnRegist:
            return std::string(GetLocaleByTid("CommonUI_1179"));
        case eSelectTextType::Default:
            break;
    }
    constexpr uint32_t kOnlyUse = 1;
    // Asked before the usability check, so that an item worn in the current preset gets its text
    // even if that check refuses it.
    if (IsWorn(data->item_type) && NetData::HasMatchedPresetByTidNGsn(NetData::m_PresetIndex, data->tid, data->gsn))
        return std::string(GetLocaleByTid("CommonUI_1179"));
    if (ItemHelper::ReturnItemUseable(data->tid).IsRefused()) return {};
    if (IsWorn(data->item_type)) return std::string(GetLocaleByTid("CommonUI_1180"));
    const Item_NormalTable* row = data->GetItem_NormalTableData();
    if (!row || row->ItemUseActionType != kOnlyUse) return {};
    if (data->item_type == Piece) return std::string(GetLocaleByTid("CommonUI_0705"));
    return std::string(data->item_type == eInvenItemType::Item ? GetLocaleByTid("CommonUI_1390") : std::string_view());
}

void InvenObject::SetLock(bool closed) {
    ui::ItemFace face = Face();
    face.closed = closed;
    Set(std::move(face));
}

// The count replaces the one given before and isn't added to it. For an own item RefreshData takes
// it off what is owned.
void InvenObject::AddMinusCnt(uint64_t count) {
    if (!data || IsOwn()) {
        minusCount = count;
        return RefreshData();
    }
    // Nobody tells of what isn't the player's own: it has the count that it was shown with.
    const uint64_t all = data->cnt + minusCount;
    // With 5 shown, 4 leaves 1; a following 2 starts from 1 + 4 = 5 again and leaves 3. The limit
    // keeps the unsigned subtraction from wrapping when more is meant than there is.
    minusCount = std::min(count, all);
    data->cnt = all - minusCount;
    const bool wasChosen = Face().chosen;
    Show();
    ui::ItemFace face = Face();
    face.usedUp = !data->cnt;
    Set(std::move(face));
    if (wasChosen) SetSelect(true, selectText);
}

// Bit n stands for preset n: entries for presets 0 and 2 give 1 | 4 = 5. An index from 8 on has no
// bit, but can still count as equipped. Show overwrites these marks, so this has to follow Init.
void InvenObject::Set_View_PresetData(const RecordList<razevazurov_urediv::PresetInfo>& entries) {
    if (!data || !IsWorn(data->item_type)) return;
    ui::ItemFace face = Face();
    face.equipped = false;
    face.presets = 0;
    for (const auto& entry : entries) {
        face.equipped |= entry->PresetIndex == NetData::m_PresetIndex;
        if (entry->PresetIndex < 8) face.presets |= uint8_t(1u << entry->PresetIndex);
    }
    Set(std::move(face));
}

void InvenObject::OnClickViewTooltipSetting() { OnClickViewTooltipSetting(PanelOpenPosition::CENTER_MAIN); }
void InvenObject::OnClickViewTooltipSetting(PanelOpenPosition position) {
    // The data is read at the press, so the window fits what the cell holds by then. Other kinds,
    // such as pieces, open nothing.
    OnClick(ui::Sound::Item, [this, position] {
        if (data && data->item_type == DungeonTime)
            UIMgr::OpenPanel<UIDungeonTimeChargePopup>(data->tid, data->TimeValue);
        else if (data && (IsWorn(data->item_type) || data->item_type == eInvenItemType::Item))
            UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = *data, .position = position});
    });
}

// ---- following what is owned

void InvenObject::Follow() {
    // One set of listeners serves the cell through all its reuses; another set at each Init would
    // repeat the refresh for every event.
    if (std::exchange(follows, true)) return;
    const auto listen = [this](const auto& event, auto concerns) {
        // IsOwn has to be asked first, since the filters below read data without a check of their
        // own.
        EventListner::RegisterListner(event, {Life(), [this, concerns](const auto&... values) {
                                                  if (IsOwn() && concerns(values...)) RefreshData();
                                              }});
    };
    const auto always = [](auto&&...) { return true; };
    listen(events::ItemUpdate, [this](uint32_t tid) { return data->tid == tid && !IsWorn(data->item_type); });
    listen(events::EquipmentUpdate, [this](uint64_t gsn, uint32_t) { return data->gsn == gsn; });
    listen(events::OnSlotTypeUpdate, [this](projectvosk_enum::eEquipSlotType slot, uint32_t) {
        return IsWorn(data->item_type) && ItemHelper::GetEquipSlotType(data->tid) == slot;
    });
    listen(events::PresetEvent, [this](auto&&...) { return IsWorn(data->item_type); });
    for (const Event<>& event : kMayUse) listen(event, always);
    listen(events::StageAreaUpdateCheck, always);
    EventListner::RegisterListner(events::CoolTimeUpdate, {Life(), [this](uint32_t) { CoolTimeCheck(); }});
}

// What isn't owned any more stays as it was: its list will take it out.
void InvenObject::RefreshData() {
    if (!IsOwn()) return;
    using enum projectvosk_enum::eItemCategory;
    // What is set aside comes off the owned count, down to 0 at the least: with 3 owned and 7 set
    // aside the cell has none.
    if (data->item_type == eInvenItemType::Item || data->item_type == Piece) {
        const uint64_t owned = NetData::GetStackableItemCount(data->tid);
        data->cnt = owned > minusCount ? owned - minusCount : 0;
    } else if (const auto now = NetData::GetGearInfoByInvenSlotData(data->gsn)) {
        data->enchant = now->enchant;
    }
    const bool wasChosen = Face().chosen;
    Show();
    if (wasChosen) SetSelect(true, selectText);
    CoolTimeCheck();
}

void InvenObject::Show() {
    ui::ItemFace face = IsOwn() ? ui::FaceOfOwned(*data) : ui::FaceOfItem(*data);
    // The builders of faces don't know the countdown's state. Without carrying it over, a refresh
    // would blank the cool-down until the next tick.
    face.waiting = Face().waiting;
    face.countdown = Face().countdown;
    Set(std::move(face));
}

void InvenObject::CoolTimeCheck() {
    const Item_NormalTable* row = IsOwn() && data->cnt && !data->gsn ? data->GetItem_NormalTableData() : nullptr;
    CoolTimes::CoolTimeData running;
    if (row && row->CoolTimeGroup) running = GameCoreManager::instance()->GetCoolTimeData(row->CoolTimeGroup);
    // Set before Run, so that the countdown starts with the right wording. A piece's rest is
    // rounded up: 90 seconds read as 2m there, as 1m elsewhere.
    coolTime.SetWording(data && data->item_type == Piece ? ui::RestTextRoundedUp : ui::RestText);
    if (running.EndDT > ServerTime::Now())
        coolTime.Run(running.StartDT, running.EndDT);
    else if (coolTime.IsRunning())
        coolTime.Stop();
}
