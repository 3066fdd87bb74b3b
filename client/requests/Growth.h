/*
 * Ties each simple request to the message members that its call fills, in the order listed. The
 * maker chosen settles how a request is sent: Owning marks a change to what the player has,
 * OwningIndicated shows the indicator as well, and Queued, used for saving client data, does
 * neither. Two requests are functions, because one takes a map and the other looks up the player's
 * cuid for itself.
 */
#pragma once
#include "client/requests/Sender.h"
#include "platform/base/OrderedMap.h"
#include "protocol/message_contents.h"
#include "protocol/message_guild.h"
#include "protocol/message_item.h"
#include "protocol/message_social.h"

// Stats, skills, presets, restored losses, options and remembered places.
namespace MClient {

using namespace projectvosk_messages;

// The numbers are amounts to add, not new totals: (2, 0, 1, 0) puts 2 into AddStr and 1 into
// AddInt.
inline constexpr auto ReqSetAddStat =
    Owning(&ReqAddStat::AddStr, &ReqAddStat::AddDex, &ReqAddStat::AddInt, &ReqAddStat::AddCon);
// The constant has the name of its message and is already in scope in its own initializer, so the
// message has to be written with its namespace. The same holds for the two trait constants below.
// With no members to point at, the type is given in angle brackets.
inline constexpr auto ReqInitialStat = OwningIndicated<projectvosk_messages::ReqInitialStat>();
inline constexpr auto OnReqSkillEnchant = OwningIndicated(&ReqSkillEnchant::SkillId);
inline constexpr auto ReqSkillTraitInitial = OwningIndicated(&projectvosk_messages::ReqSkillTraitInitial::PresetIndex);
inline constexpr auto ReqSkillTraitPresetIndexChnage =
    OwningIndicated(&projectvosk_messages::ReqSkillTraitPresetIndexChnage::PresetIndex);
// Goes without the indicator, unlike the change of the trait preset above.
inline constexpr auto OnReqChangePresetIndex = Owning(&ReqChangePresetIndex::PresetIndex);
inline constexpr auto OnReqCrestPresetChange = Owning(&ReqCrestPresetChange::preset_index);
// A soul preset is chosen for one slot type, so the type comes before the index; the crest preset
// needs the index alone.
inline constexpr auto OnReqSoulPresetChange =
    Owning(&ReqSoulPresetChange::soul_slot_type, &ReqSoulPresetChange::preset_index);
// Type and index together pick the preset that gets the name.
inline constexpr auto OnReqPresetName =
    OwningIndicated(&ReqPresetName::preset_type, &ReqPresetName::preset_index, &ReqPresetName::preset_name);
inline constexpr auto OnReqRestoreExp = Owning(&ReqRestoreExp::SlotId, &ReqRestoreExp::UseCP);
inline constexpr auto OnReqRestoreEquipment = Owning(&ReqRestoreEquipment::SlotId);
inline constexpr auto OnReqSaveGameOption = Owning(&ReqSaveGameOption::option_type, &ReqSaveGameOption::option_value);
// Has the same shape as OnReqSaveGameOption, a type and a value, but isn't marked as changing
// anything owned.
inline constexpr auto OnReqShopAutoSaveData = Queued(&ReqSaveClientData::data_type, &ReqSaveClientData::save_data);
inline constexpr auto OnReqAddMemoryPosition = Owning(&ReqAddMemoryPosition::Slot, &ReqAddMemoryPosition::Title);
inline constexpr auto OnReqMemoryPositionRemove = OwningIndicated(&ReqMemoryPositionRemove::Slot);
// The source goes first: (1, 4) sets src_slot to 1 and dst_slot to 4.
inline constexpr auto OnReqMemoryPositionSlotChange =
    OwningIndicated(&ReqMemoryPositionSlotChange::src_slot, &ReqMemoryPositionSlotChange::dst_slot);
inline constexpr auto OnReqMemoryPositionNameChange =
    OwningIndicated(&ReqMemoryPositionNameChange::Slot, &ReqMemoryPositionNameChange::Title);
inline constexpr auto OnReqMemoryPositionTeleport = Owning(&ReqMemoryPositionTeleport::memory_slot);
// The member is spelled TItle in this message, while the name change below has Title.
inline constexpr auto OnReqGuildMemoryPositionAdd =
    Owning(&ReqGuildMemoryPositionAdd::Slot, &ReqGuildMemoryPositionAdd::TItle);
inline constexpr auto OnReqGuildMemoryPositionRemove = OwningIndicated(&ReqGuildMemoryPositionRemove::Slot);
// Takes source and destination in the same order as the player's own version, though the members
// are named differently.
inline constexpr auto OnReqGuildMemoryPositionSlotChange =
    OwningIndicated(&ReqGuildMemoryPositionSlotChange::FromSlot, &ReqGuildMemoryPositionSlotChange::ToSlot);
inline constexpr auto OnReqGuildMemoryPositionNameChange =
    OwningIndicated(&ReqGuildMemoryPositionNameChange::Slot, &ReqGuildMemoryPositionNameChange::Title);
inline constexpr auto OnReqGuildMemoryPositionTeleport = Owning(&ReqGuildMemoryPositionTeleport::Slot);

// Sends the whole map under the preset, without comparing it to what was saved before.
Sent<ResSkillTraitSave> ReqSkillTraitSave(uint32_t presetIndex, const platform::OrderedMap<uint32_t, uint32_t>& points,
                                          OnReply<ResSkillTraitSave> callBack = {});
// The caller gives just the slot; the cuid is filled in from the main player.
Sent<ResSetQuickSlot> OnReqQuickSlot(const razevazurov_urediv::QuickSlotInfo& slot,
                                     OnReply<ResSetQuickSlot> callBack = {});

}  // namespace MClient
