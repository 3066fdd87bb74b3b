#pragma once
#include <cstdint>

struct Attend_InfoTable;

// Rewards for each day on which the player comes, or for steps of a pass that such days lead to.
namespace Attendance {

// Among the tabs of the daily check. Some show only to those who take part.
bool IsListed(const Attend_InfoTable& row);
// One that must be bought first; a pass begins by itself.
bool IsToBuy(const Attend_InfoTable& row);

// Some count each day by themselves, and send what it brings. The others wait for a check-in.
enum class Counting : uint8_t { None, Accumulated, Login };
Counting CountingOf(const Attend_InfoTable& row);

uint32_t DaysTaken(const Attend_InfoTable& row);
uint32_t DaysLeft(const Attend_InfoTable& row);
bool IsTakenToday(const Attend_InfoTable& row);
bool IsDue(const Attend_InfoTable& row);       // today's check-in
bool CanCheckIn(const Attend_InfoTable& row);  // and it is good for something
bool HasPassReward(const Attend_InfoTable& row);
inline bool CanTake(const Attend_InfoTable& row) { return CanCheckIn(row) || HasPassReward(row); }

}  // namespace Attendance
