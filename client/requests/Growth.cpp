/*
 * Fills the two requests that a plain list of members can't: one turns a map into entries, the
 * other adds the player's own cuid to a slot.
 */
#include "client/requests/Growth.h"

#include "client/requests/Ports.h"

namespace MClient {

Sent<ResSkillTraitSave> ReqSkillTraitSave(uint32_t presetIndex, const platform::OrderedMap<uint32_t, uint32_t>& points,
                                          OnReply<ResSkillTraitSave> callBack) {
    // Inside MClient the bare name means this function, so the message type needs its namespace.
    auto request = protocol::New<projectvosk_messages::ReqSkillTraitSave>();
    request->PresetIndex = presetIndex;
    // {3: 2, 7: 1} gives two entries, and an empty map sends the preset without points.
    for (const auto& [trait, value] : points) {
        auto& entry = protocol::Add(request->TraitMap);
        entry.key = trait;
        entry.value = value;
    }
    return OnSendMessage(std::move(request), std::move(callBack), {.showIndicator = true, .changesOwned = true});
}

Sent<ResSetQuickSlot> OnReqQuickSlot(const razevazurov_urediv::QuickSlotInfo& slot, OnReply<ResSetQuickSlot> callBack) {
    auto request = protocol::New<ReqSetQuickSlot>();
    // The cuid is read at the moment of the call, so the main player has to be known by then.
    request->Cuid = ports::GetMainPlayer().cuid;
    request->SlotInfo.Ensure() = slot;
    return OnSendMessage(std::move(request), std::move(callBack), kOwning);
}

}  // namespace MClient
