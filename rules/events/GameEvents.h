#pragma once
#include <cstdint>
#include <vector>

struct Event_InfoTable;

// The events that run for the character: its level, the period and the server let it take part.
namespace GameEvents {

enum class Kind : uint8_t { Notice = 1, Shop, LevelUp, Story, Missions = 6, Pass, FirstPurchase };

bool IsRunning(const Event_InfoTable& event);
// In the order of their tabs.
std::vector<const Event_InfoTable*> Listed();
std::vector<const Event_InfoTable*> Listed(Kind kind);
// Of all its parts, each quest once.
std::vector<uint32_t> QuestsOf(const Event_InfoTable& event);
// What badges call an event, apart from the lines of its quests.
uint64_t BadgeOf(const Event_InfoTable& event);

// ---- the first purchase opens three days of rewards

const Event_InfoTable* GetFirstPurchase();
uint32_t GetChargeQuest();  // that asks for it; 0 once all days are taken

}  // namespace GameEvents
