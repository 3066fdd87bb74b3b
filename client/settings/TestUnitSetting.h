#pragma once

// How testers' own units behave, for the whole program.
namespace TestUnitSetting {
inline bool isPlayAnimation = true;
}
