/*
 * Draws one place of a quick slot bar and answers taps, swipes and its close button. Refresh takes
 * the stored record and has Show pick the picture for its type; Tap then registers a picked thing,
 * reports to onChosen or uses what lies there. Placing and removing go through Send, one request
 * at a time. A swipe goes through SetAutoUse to SwitchAutoUse, which changes the slots with the
 * same thing together and takes that back if the server refuses.
 */
#include "hud/quickslots/UIQuickSlot.h"

#include <cmath>

#include "client/model/character/SkillUse.h"
#include "client/model/character/Skills.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Growth.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "hud/quickslots/UIQuickSlotMgr.h"
#include "platform/ui/Motion.h"
#include "rules/skills/SkillChecks.h"
#include "ui/actions/QuickSlotActions.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/UseItem.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"

using enum NetData::eQuickSlotPosType;
using projectvosk_enum::eItemPosition;

namespace {

RecvHandler::On<projectvosk_messages::ResSetQuickSlot> stored;  // taken over by the one who asked

const ui::LayoutFile layout{"UIQuickSlot", R"(
    size          56x62
    bottom        0,0    invenObject@54
    bottom        0,0    skillIcon@54
    bottom        0,0    autoUseFrame~marked 54x54
    top           0,-8   draggableObject=chevron-up@16
    top-left      0,4    reservIcon=timer@18
    bottom        0,1    reservText~text.lock 54x14
    top-right     -2,0   closeObject@22
    bottom-left   1,1    controlKeySet 22x18
)"};

template <class Record>
bool IsInBag(const Record* item) {
    return item && eItemPosition(item->ItemPosition) == eItemPosition::ItemPosition_Inventory;
}

// All slots with the same thing are used by themselves, or none.
const NetData::QuickSlotData* Twin(NetData::eQuickSlotItemType type, uint64_t id) {
    // Gives the first match only, which is enough as long as they share the switch. The automatic
    // potion's slot isn't searched.
    for (const auto& slot : NetData::GetQuickSlotListExceptAutoPotionSlotByType(type))
        if (slot->IDData == id) return slot.Get();
    return nullptr;
}

}  // namespace

UIQuickSlot::UIQuickSlot(Node* parent, const char* name) : View(parent, name) {
    for (ui::Button* cell : {static_cast<ui::Button*>(&invenObject), static_cast<ui::Button*>(&skillIcon)}) {
        cell->Listen(ui::PointerAct::Drag, [](const ui::PointerEvent&) {});  // so that its end comes here, too
        cell->Listen(ui::PointerAct::EndDrag, [this](const ui::PointerEvent& event) { Swipe(event); });
    }
    closeObject.OnClick(ui::Sound::Close, [this] { Remove(); });
    // Refresh switches these from now on, except closeObject, whose state Tap reads to tell
    // whether the place is being chosen or used.
    for (ui::Node* mark : {static_cast<ui::Node*>(&autoUseFrame), static_cast<ui::Node*>(&draggableObject),
                           static_cast<ui::Node*>(&reservIcon), static_cast<ui::Node*>(&reservText),
                           static_cast<ui::Node*>(&closeObject)})
        mark->SetActive(false);
    reservIcon.SetRole(ui::Role::Cover);
}

void UIQuickSlot::Place(NetData::eQuickSlotPosType to, int at) {
    bar = to;
    index = at;
    const auto first = to == QuickSlotPosType_Right ? eControlKeySet::quick_right_1 : eControlKeySet::quick_left_1;
    // Relies on the key sets of neighbouring places being 10 apart: the third place (at is 2) gets
    // the first value plus 20.
    key.SetAction(eControlKeySet(int32_t(first) + 10 * at));
}
uint32_t UIQuickSlot::SlotNumber() const {
    const int page =
        bar == QuickSlotPosType_Right ? *UIQuickSlotMgr::rightSelectedPage : *UIQuickSlotMgr::middleSelectedPage;
    // Counts on across the pages, with page 0 giving the index itself. If quickSlotCount were 5,
    // index 3 on page 2 would be slot 13.
    return uint32_t(index + page * UIQuickSlotMgr::quickSlotCount);
}

void UIQuickSlot::Refresh() {
    const NetDataSlot* slot = Stored();
    // Reset first, because Show sets it for items and skills alone; otherwise a place that changed
    // to equipment would keep the old answer and could still be swiped.
    mayUseItself = false;
    const bool isFilled = slot && slot->IDData && Show(*slot);
    if (!isFilled) invenObject.Clear();
    const bool isSkill = isFilled && slot->ItemType == QuickSlotType_Skill;
    invenObject.SetActive(!isSkill);
    skillIcon.SetActive(isSkill);
    const bool isAuto = isFilled && slot->AutoType;
    autoUseFrame.SetActive(isAuto);
    draggableObject.SetActive(mayUseItself && !isAuto);
    const bool isReserved = isSkill && UIQuickSlotMgr::SameCheckReservationSkill(uint32_t(slot->IDData));
    reservIcon.SetActive(isReserved);
    reservText.SetActive(isReserved);
    invenObject.OnClick([this] { Tap(); });
    skillIcon.OnClick([this] { Tap(); });
}

// False makes Refresh treat the place as empty, even though the record has an id.
bool UIQuickSlot::Show(const NetDataSlot& slot) {
    const uint32_t id = uint32_t(slot.IDData);
    const auto showWorn = [&](const std::optional<InvenSlotData>& item) {
        if (item) invenObject.Init(*item, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
        return item.has_value();
    };
    switch (slot.ItemType) {
        case QuickSlotType_Item: {
            const Item_NormalTable* row = GameCoreGroupLowData::GetItemNormalByTid(id);
            mayUseItself = row && row->QuickSlotAutoUse;
            invenObject.Init(InvenSlotData(id, NetData::GetStackableItemCount(id)));
            return true;
        }
        case QuickSlotType_Equipment:
            // The id may belong to gear or to an accessory, so both are looked up. What isn't in
            // the bag leaves the place empty.
            if (IsInBag(NetData::GetEquipmentInfo(slot.IDData)))
                return showWorn(NetData::GetEquipmentInfoByInvenSlotData(slot.IDData));
            return IsInBag(NetData::GetAccessoryInfo(slot.IDData)) &&
                   showWorn(NetData::GetAccessoryInfoByInvenSlotData(slot.IDData));
        case QuickSlotType_Rune:
            return IsInBag(NetData::GetRuneInfo(slot.IDData)) &&
                   showWorn(NetData::GetRuneInfoByInvenSlotData(slot.IDData));
        case QuickSlotType_Skill: {
            const Skill_InfoTable* skill = UIQuickSlotMgr::GetSkillInfoByQuickSlotInfo(id);
            if (!skill) skill = GameCoreGroupLowData::GetSkillInfoSkillID(id);
            // QuickSlotUse being set means that the skill may not lie here; RegisterItem refuses
            // it for the same flag.
            if (!skill || skill->QuickSlotUse) return false;
            mayUseItself = skill->QuickSlotAutoUse;
            skillIcon.Init(skill->TID);
            return true;
        }
        default:
            return false;
    }
}

void UIQuickSlot::ShowFlicker(bool on) {
    if (on == flicker.IsRunning()) return;
    flicker.Stop();
    const auto fade = [this](float alpha) {
        invenObject.SetAlpha(alpha);
        skillIcon.SetAlpha(alpha);
    };
    // A stopped fade can leave the picture half transparent, so full alpha comes back first, also
    // when the flicker ends.
    fade(1);
    if (on) flicker = platform::Tween::Number(Life(), 1, 0.4f, 0.5, fade).PingPong();
}

void UIQuickSlot::Tap() {
    for (ui::Node* cell : {static_cast<ui::Node*>(&invenObject), static_cast<ui::Node*>(&skillIcon)}) {
        cell->SetScale(0.9f);
        ui::ScaleTo(cell, {1, 1}, 0.2);
    }
    const bool isPicking = *UIQuickSlotMgr::ShowingPanel != UIQuickSlotMgr::eShowingPanel::None;
    const NetDataSlot* slot = Stored();
    // A picked thing wins over what lies here, so a tap replaces a filled place. With nothing
    // picked, RegisterItem returns at once and a tap on an empty place has no further effect.
    if (!slot || !slot->IDData || UIQuickSlotMgr::currentSelectItem->gsn) return RegisterItem();
    // With a panel open the tap goes to onChosen, unless the close button is showing; then the
    // thing is used as it is without a panel.
    if (isPicking && !closeObject.IsSwitchedOn()) {
        if (onChosen) onChosen();
    } else {
        Use(*slot);
    }
}

void UIQuickSlot::Use(const NetDataSlot& slot) {
    const auto& item = invenObject.Data();
    switch (slot.ItemType) {
        case QuickSlotType_Equipment: {
            if (!item || !UILogic::Passes(UILogic::OnTryUseEquipmentItem(item->tid, item->gsn))) return;
            const auto slotType = ItemHelper::GetEquipSlotType(item->tid);
            if (invenObject.Face().equipped)
                UILogic::OnUnEquipment(item->gsn, slotType);
            else
                UILogic::OnEquipment(item->gsn, slotType, 0);
            return;
        }
        case QuickSlotType_Item: {
            uint64_t target = 0;
            const uint32_t tid = uint32_t(slot.IDData);
            if (UILogic::Passes(UILogic::OnTryUseStackItem(tid, target, false))) UILogic::UseStackItem(tid, 1, target);
            return;
        }
        case QuickSlotType_Rune: {
            const Rune_InfoTable* rune = item ? GameCoreGroupLowData::GetRuneInfoByTid(item->tid) : nullptr;
            if (!rune) return;
            const auto slotType = ItemHelper::GetEquipSlotType(item->tid);
            // Type 1 is sent as index 0, type 2 as index 1.
            if (invenObject.Face().equipped)
                MClient::OnReqUnEquipment(item->gsn, slotType);
            else
                MClient::OnReqEquipment(item->gsn, slotType, rune->RuneSlotType - 1);
            return;
        }
        case QuickSlotType_Skill:
            return UseSkill(slot);
        default:
            return;
    }
}

// A skill that can't be used yet is reserved; another tap after a moment gives that up.
void UIQuickSlot::UseSkill(const NetDataSlot& slot) {
    const uint32_t tid = skillIcon.SkillTid(), id = uint32_t(slot.IDData);
    const auto isReserved = [id] { return UIQuickSlotMgr::SameCheckReservationSkill(id); };
    uint64_t target = 0;
    if (UILogic::Passes(SkillLogic::TryUseSkill(tid, target, false, true))) {
        // Holds the id, not the slot, and asks again at the reply: by then another skill may be
        // reserved, and that one must stay.
        const auto done = [isReserved](const auto& reply) {
            if (reply && isReserved()) UIQuickSlotMgr::ClearReservationSkill();
        };
        if (SkillLogic::IsBuffToggleSkill(tid))
            NetData::StopSkillByTid(tid, {Life(), done});
        else
            NetData::UseSkillByTid(tid, target, {Life(), done});
    } else if (isReserved()) {
        if (UIQuickSlotMgr::CheckReservationCancel()) UIQuickSlotMgr::ClearReservationSkill();
    } else if (!SkillLogic::TryRegistSkill(tid).IsRefused()) {
        // From here on UseNext in AutomaticUse.cpp tries it ahead of the other slots.
        UIQuickSlotMgr::SetReservationSkill(slot);
    }
}

bool UIQuickSlot::HasPicked() const {
    const UIQuickSlotMgr::CurrentSelectItemData& picked = *UIQuickSlotMgr::currentSelectItem;
    const NetDataSlot* there = Stored();
    if (!picked.gsn || !there || there->ItemType != picked.quickslotType) return false;
    if (picked.quickslotType != QuickSlotType_Skill) return there->IDData == picked.gsn;
    // A picked skill comes with its TID, while slots store the SkillID, so it is translated before
    // comparing. One without a row matches nothing.
    const Skill_InfoTable* skill = GameCoreGroupLowData::GetSkillInfoByTid(uint32_t(picked.gsn));
    return skill && there->IDData == skill->SkillID;
}

void UIQuickSlot::RegisterItem() {
    // A copy, so that whatever the calls below set off can't change the pick midway.
    const UIQuickSlotMgr::CurrentSelectItemData picked = *UIQuickSlotMgr::currentSelectItem;
    if (!picked.gsn) return;
    ports::CallTutorialInputData(ports::kTutorialButton, "QuickSlot_RegisterItem");
    uint64_t id = picked.gsn;
    if (picked.quickslotType == QuickSlotType_Skill) {
        const Skill_InfoTable* skill = GameCoreGroupLowData::GetSkillInfoByTid(uint32_t(picked.gsn));
        constexpr uint32_t kOfCharacters = 1;
        // The first reason that applies wins. The missing row must come first, as the later tests
        // read from it.
        const char* reason = !skill                                                                    ? "CommonUI_1542"
                             : skill->QuickSlotUse                                                     ? "CommonUI_1541"
                             : skill->SkillKind == kOfCharacters && !NetData::HasSkill(skill->SkillID) ? "CommonUI_1540"
                                                                                                       : nullptr;
        if (reason) {
            UILogic::Passes(Refusal::With(reason));
            return;
        }
        id = skill->SkillID;
    }
    // The new place takes over the switch of the same thing elsewhere; if it lies nowhere else, it
    // starts switched off.
    const NetDataSlot* twin = Twin(picked.quickslotType, id);
    Send(picked.quickslotType, id, twin && twin->AutoType);
}

void UIQuickSlot::Send(NetData::eQuickSlotItemType type, uint64_t id, bool isAuto) {
    // Until the callback runs, further taps and removals are dropped. SlotNumber is taken now, so
    // the record goes to the page selected at this moment.
    if (std::exchange(isAsking, true)) return;
    NetDataSlot slot;
    slot.SlotPosType = bar;
    slot.Slot = SlotNumber();
    slot.ItemType = type;
    slot.IDData = id;
    slot.AutoType = isAuto;
    UILogic::SetQuickSlot(slot, {Life(), [this] { isAsking = false; }});
}

void UIQuickSlot::Remove() {
    const NetDataSlot* slot = Stored();
    if (!slot || ports::IsTutorialActive()) return;
    Send(QuickSlotType_None, 0, false);
}

void UIQuickSlot::Swipe(const ui::PointerEvent& event) {
    constexpr float kLeast = 2;
    const NetDataSlot* slot = Stored();
    if (!mayUseItself || !slot) return;
    const float up = event.position.y - event.start.y;
    // From 100 to 110 switches on and from 100 to 90 off; 101 is under kLeast and keeps the
    // present value.
    SetAutoUse(std::abs(up) < kLeast ? slot->AutoType : up > 0);
}

// What the server refuses in one slot is as it was in all that share the switch.
static void TakeBackAutoUse(NetData::QuickSlotData& refused, bool on) {
    for (const auto& twin : NetData::GetQuickSlotListExceptAutoPotionSlotByType(refused.ItemType)) {
        // If three slots were switched on and the second is refused, all three go back to off
        // here. The first and third are sent again, as the server may have taken them; the refused
        // one isn't, as it didn't change there. A later refusal of another twin finds none left to
        // turn.
        if (twin->IDData != refused.IDData || twin->AutoType != on) continue;
        twin->AutoType = !on;
        if (twin.Get() != &refused) MClient::OnReqQuickSlot(*twin);
    }
    EventListner::TriggerEvent(events::QuickSlotRegistUpdate);
}

// The same thing has one switch, wherever it lies.
static void SwitchAutoUse(NetData::eQuickSlotItemType type, uint64_t id, bool on) {
    // Fetched anew on each call, because the slots may have changed by the time a reply comes.
    const auto slots = [=] {
        auto list = NetData::GetQuickSlotListExceptAutoPotionSlotByType(type);
        std::erase_if(list, [=](const auto& slot) { return slot->IDData != id; });
        return list;
    };
    for (const auto& twin : slots()) {
        // The switch changes here at once, before its reply; slots that already have the value
        // send nothing.
        if (std::exchange(twin->AutoType, on) == on) continue;
        // The values go in as parameters since a coroutine keeps those in its frame, whereas
        // captures would die with the lambda after this statement. Each slot has its own routine,
        // so replies may come in any order.
        platform::Routines::Start([](auto slot, bool on, auto slots) -> platform::Routine {
            const auto reply = co_await MClient::OnReqQuickSlot(*slot).Soon();
            if (reply.error) TakeBackAutoUse(*slot, on);
            // What was lost may hold in some of them only.
            else if (!reply && std::ranges::any_of(slots(), [=](const auto& each) { return each->AutoType == on; }))
                SwitchAutoUse(slot->ItemType, slot->IDData, on);
        }(twin, on, slots));
    }
    // Told once for all slots, after they were changed. It also makes the driver in
    // AutomaticUse.cpp check the reservation.
    EventListner::TriggerEvent(events::QuickSlotRegistUpdate);
}

void UIQuickSlot::SetAutoUse(bool on) {
    ui::PlaySound(on ? ui::Sound::AutoOn : ui::Sound::AutoOff);
    if (on) ports::CallTutorialInputData(ports::kTutorialMessage, "QuickSlot_Auto_Active");
    // Callers must make sure that Stored gives a slot; Swipe does so before it comes here.
    const NetDataSlot* slot = Stored();
    SwitchAutoUse(slot->ItemType, slot->IDData, on);
}
