#pragma once
#include "platform/base/Port.h"
#include "protocol/message_world.h"
#include "ui/panel/UIMgr.h"

// What the HUD tells the player beside the messages.

namespace ports {
inline platform::Port<void(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count)> AddDropItem{
    "UIDropItemGenerater::OnAddItem"};
inline platform::Port<void(bool isGold, uint32_t amount)> AddMiniDrop{"UIDropMiniSlotGenerater::AddMiniDrop"};
}  // namespace ports

using StatGains = std::vector<protocol::Shared<projectvosk_messages::NotiActorStatSet::AddStatMapEntry>>;
class UIStatInfoPanel;
template <>
struct OpenArgs<UIStatInfoPanel> : Takes<StatGains> {};

namespace UIMgr {

// A line for a thing that was found, or for what it was taken apart into.
void ShowDropItemToast(bool isDisassembled, uint32_t itemTid, uint32_t enchantGrade, uint64_t count);
// Of a kill; nothing for none.
void ShowExpCpDrop(uint32_t exp, uint32_t gold);
// Which of the character's values rose and fell, one after another.
void ShowStatStatInfoPanel(StatGains gains);

}  // namespace UIMgr
