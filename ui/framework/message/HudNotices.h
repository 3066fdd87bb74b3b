#pragma once
#include "platform/base/Port.h"
#include "protocol/message_world.h"
#include "ui/framework/panel/UIMgr.h"

// What the HUD tells the player beside the messages.

namespace ports {
inline platform::Port<void(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count)> AddDropItem{
    "UIDropItemGenerater::OnAddItem"};
}

using StatGains = std::vector<protocol::Shared<projectvosk_messages::NotiActorStatSet::AddStatMapEntry>>;
class UIStatInfoPanel;
template <>
struct OpenArgs<UIStatInfoPanel> : Takes<StatGains> {};

namespace UIMgr {

// A line for a thing that was found, or for what it was taken apart into.
void ShowDropItemToast(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count);
// Which of the character's values rose and fell, one after another.
void ShowStatStatInfoPanel(StatGains gains);

}  // namespace UIMgr
