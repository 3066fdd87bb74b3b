#pragma once

// How testers' own figures are made and drawn, for the whole program.
namespace TestUnitSetting {

inline bool isPlayAnimation = true, isAllUnitShadows = true;
inline int LegacyAnimFrameCount = 1;  // they move in each so manieth frame, from 1 to 8
inline int CurrentQuallity = 0;       // from 0 to 3

inline bool isRandomUnitCreate = false;     // players in any form that there is
inline int CurrentCreateUnitCnt = 0;        // that were asked for so far
inline int CreateAninationCount = 0;        // that play movements
inline int CreateAnimatorCount = 0;         // that choose them by themselves
inline bool isShowingPerformanceUI = true;  // frame rate, memory and what is drawn

}  // namespace TestUnitSetting
