#pragma once
#include "client/model/items/InvenSlotData.h"
#include "core/EventListner.h"
#include "protocol/message_world.h"
#include "ui/panel/UIMgr.h"

// What the HUD tells the player beside the messages.

namespace events {
// A thing was found, and taken apart at once or not. Of what stacks so many came; all else has its serial.
inline const Event<InvenSlotData, bool> ItemFound{"UIDropItemGenerater::OnAddItem"};
inline const Event<uint32_t, uint32_t> ExpCpFound{"UIDropMiniSlotGenerater::AddMiniDrop"};  // experience and gold
}  // namespace events

using StatGains = std::vector<protocol::Shared<projectvosk_messages::NotiActorStatSet::AddStatMapEntry>>;
class UIStatInfoPanel;
template <>
struct OpenArgs<UIStatInfoPanel> : Takes<StatGains> {};

namespace UIMgr {

// Which of the character's values rose and fell, one after another.
void ShowStatStatInfoPanel(StatGains gains);

}  // namespace UIMgr
