#pragma once
#include "core/EventListner.h"
#include "protocol/message_world.h"

// What notices about units tell the HUD.
namespace events {
using HpInfoRef = protocol::Shared<razevazurov_urediv::HpInfo>;
inline const Event<uint64_t, HpInfoRef> InGamePvPSlotUpdateHPMP{"InGamePvPSlotUpdateHPMP"};  // of a character
inline const Event<projectvosk_messages::NotiHpMp> InGameUpdateHPMP{"InGameUpdateHPMP"};
inline const Event<projectvosk_messages::NotiHpMp> InGamePvpUpdateHPMP{"InGamePvpUpdateHPMP"};
inline const Event<projectvosk_messages::NotiHpMp> UpdatePartyHpMp{"UpdateParty"};  // anybody's, while there is a party
inline const Event<> MainPlayerMPUpdate{"MainPlayerMPUpdate"};
inline const Event<uint64_t> Init5vs5PVPUnitLoadCompleteEvent{"Init5vs5PVPUnitLoadCompleteEvent"};  // of a character
}  // namespace events
