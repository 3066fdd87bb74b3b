#pragma once
#include <array>

#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"
#include "platform/base/Port.h"
#include "rules/Refusal.h"

namespace ports {
// What the HUD has open beside the world; CloseHudMenu stands in ui/panel/Ports.h.
inline platform::Port<void()> CloseHudPopups{"CloseHudPopups"};
}  // namespace ports

// May I open this? Items, the HUD's menu, quests and tips lead to the same windows, each by the content's number: a row
// a target in OpenContent.cpp. What has to hold first depends on the way that leads there:
//
//     if (UILogic::Passes(UILogic::MayOpen(eContentsType::Crest, {Ask::Alive, Ask::Content}))) OpenContent(...);
namespace UILogic {

// In the order in which they are asked. A content that is closed tells by itself what opens it.
enum class Ask : uint8_t { Nothing, Content, Alive, NotInTower, FieldStage };
using Asks = std::array<Ask, 4>;
Refusal MayOpen(gamedata::Number content, Asks asks = {Ask::Content});

// Some tables lead to windows that aren't contents by numbers from 150 on. The value is the target's own affair.
bool OpenContent(gamedata::Number target, uint32_t value = 0);  // false when nothing opened
bool HasContent(gamedata::Number target);                       // false while its window doesn't exist

bool CheckCurrentStageFieldHud();  // not in a dungeon or an arena

}  // namespace UILogic

namespace UIQuestHelper {
// From a quest, a tip or a source: opens it if it is open, and tells what opens it otherwise.
void OpenUIPanelType(gamedata::Number target, uint32_t value = 0);
}  // namespace UIQuestHelper
