// What became of the slots for souls, and which of them deserve a look.
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "features/creatures/KindViews.h"
#include "features/creatures/souls/SoulEquipPopup.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "rules/creatures/SoulWorth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;
using projectvosk_enum::eSoulSlotType;
using razevazurov_urediv::SoulSlotInfo;
using enum eEventType;

namespace {

// Two refusals have a text of their own; other codes go to the general error message.
void ShowRefusal(const ResError& error) {
    const auto code = eServerErrorCode(error.Code);
    const char* why = code == eServerErrorCode::SoulSlotOpen_ConditionFail ? said::SlotConditionsNotMet
                      : code == eServerErrorCode::DuplicateTidEquipSoul    ? "CommonUI_0985"
                                                                           : nullptr;
    if (!why) return RecvHandler::ShowErrorMesseage(error);
    UIMgr::Refuse(why);
}

// openedSlot is 0 when a soul was moved and no slot was opened. Both callers store the new slot
// data first, so that it is there for whoever acts on these events.
void TellChanged(eSoulSlotType type, uint32_t openedSlot) {
    Tell(events::UpdateSoulSlot);
    Tell(type == eSoulSlotType::SoulSlotType_Polymorph ? events::PolymorphSoulUpdateByRedDot
                                                       : events::PetSoulUpdateByRedDot,
         openedSlot, 0);
}

// The event is named by kind, sort of slot and index: a polymorph's main slot with index 3 gives
// "transform_m_soul_3", a pet's side slot with index 2 gives "magicdoll_s_soul_2". A slot without
// a table row sends nothing.
template <class Kind>
void CountOpened(const char* kind, uint32_t slot) {
    const auto* row = gamedata::Find<typename creatures::TablesOf<Kind>::Soul>(slot);
    if (!row) return;
    const bool isMain = SoulRules<Kind>::PotentialOf(slot) < 0;
    GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(
        platform::Format("{0}_{1}_soul_{2}", kind, isMain ? "m" : "s", row->SlotTypeIndex));
}

// An error is shown and an empty reply dropped, both before anything is stored. The item count is
// updated only if the answer carries one.
RecvHandler::On<ResSoulSlotOpen> opened{[](const Reply<ResSoulSlotOpen>& reply) {
    if (reply.error) return ShowRefusal(*reply.error);
    if (!reply) return;
    NetData::AddSoulSlotInfo(reply->soul_slot_info);
    if (const auto& left = reply->used_stackitem_info) NetData::AddItemData(left->Tid, left->Cnt, false);
    const eSoulSlotType type = reply->soul_slot_info->soul_slot_type;
    const uint32_t slot = reply->soul_slot_info->slot_id;
    type == eSoulSlotType::SoulSlotType_Polymorph ? CountOpened<creatures::Polymorphs>("transform", slot)
                                                  : CountOpened<creatures::Pets>("magicdoll", slot);
    TellChanged(type, slot);
}};

// The skill window marks what main slots lend anew.
void TellSkills(const SoulSlotInfo& now, const SoulSlotInfo* left) {
    // Slot ids from 11 up are taken as side slots, lower ones as main slots.
    constexpr uint32_t kFirstSide = 11;
    // Both kinds share the same two events, so the slot type goes along to tell them apart. A gsn
    // of 0 stands for no soul and sends nothing.
    const auto tell = [&](eEventType event, uint64_t gsn) {
        if (gsn)
            ReddotMgr::SendEvent(eReddotContentsType::Skill, {event, gsn, uint64_t(eSoulSlotType(now.soul_slot_type))});
    };
    const SoulSlotInfo* before = NetData::GetSoulSlotInfo(now.soul_slot_type, now.slot_id);
    // A soul put into a side slot is reported as unequipped, and nothing else is sent. An emptied
    // slot has gsn 0, so it gets past this line and its former soul is reported below.
    if (now.equiped_gsn && now.slot_id >= kFirstSide) return tell(PolymorphSoulUnEquip, now.equiped_gsn);
    if (before) tell(PolymorphSoulUnEquip, before->equiped_gsn);
    // A soul that left another main slot was lending its skills already: going from slot 3 to 5
    // sends no equip event, going from 12 to 5 does.
    if (!left || left->slot_id >= kFirstSide) tell(PolymorphSoulEquip, now.equiped_gsn);
}

// Writes the slot and the current preset together, so that the two agree. The second slot of an
// answer may be null, and then nothing is written.
void Keep(const protocol::Shared<SoulSlotInfo>& slot) {
    if (!slot) return;
    NetData::AddSoulSlotInfo(slot);
    NetData::AddSoulPreset(slot->soul_slot_type, NetData::GetSoulPresetIdx(slot->soul_slot_type), slot->slot_id,
                           slot->equiped_gsn);
}

RecvHandler::On<ResSoulEquip> equipped{[](const Reply<ResSoulEquip>& reply) {
    if (reply.error) return ShowRefusal(*reply.error);
    if (!reply) return;
    // Has to run before Keep, because it reads the slot's former soul from NetData, where Keep
    // puts the new one.
    TellSkills(*reply->soul_slot_info, reply->unequip_soul_slot_info.Get());
    Keep(reply->soul_slot_info);
    Keep(reply->unequip_soul_slot_info);
    TellChanged(reply->soul_slot_info->soul_slot_type, 0);
    // Both windows are closed whatever the kind, so the slot type needn't be checked here.
    UIMgr::Close<UIPetSoulEquipPopupNew>();
    UIMgr::Close<UIPolymorphSoulEquipPopupNew>();
}};

template <class Kind>
ReddotMgr::Values Promising() {
    ReddotMgr::Values values;
    // While the soul content of this kind is closed, the values stay empty.
    if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(
            creatures::ViewOf<Kind>::contents[int(CreatureContentType::Soul)]))
        for (const uint32_t slot : SoulRules<Kind>::Promising()) values.main.push_back(slot);
    return values;
}
// The two lists of events mirror each other: four general ones are in both, and the six about pets
// have a polymorph counterpart below.
ReddotMgr::Rule pets{eReddotContentsType::Pet_Soul,
                     {LevelUp, PetAdd, PetUpdate, PetDelete, PetSoulUpdate, PetChange, PetEvolution, QuestUpdate,
                      CombatPowerUpdate, CpChange},
                     Promising<creatures::Pets>};
ReddotMgr::Rule polymorphs{eReddotContentsType::Polymorph_Soul,
                           {LevelUp, PolymorphAdd, PolymorphUpdate, PolymorphDelete, PolySoulUpdate, PolymorphChange,
                            PolymorphEvolution, QuestUpdate, CombatPowerUpdate, CpChange},
                           Promising<creatures::Polymorphs>};

}  // namespace
